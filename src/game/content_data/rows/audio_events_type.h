#pragma once

#include "game/prelude.h"

namespace game {

// Every sound and piece of narrative music that the game asks for.
NAMED_ENUM(AudioEventsType, None, ButtonOnPurchase, ButtonClaim, ButtonCancel, RecruitmentFolderReveal, GachaCardReveal,
           ButtonUpgrade, GachaCardDuplicate, NewScreen, ButtonWarning, FolderMovement, ButtonSelectSurgery = 20,
           TrayEnterOrExit, ApplyStitch, SurgeryCompleted, DropWoodOnTray, DropGlassOnTray, PlaceMetalPlateOnBone,
           UseLaserIntro, PickUpBone, PlaceBackBone, PickUpMetal, UseApplicatorStart, UseApplicatorLoop,
           UseScalpelStart, UseScalpelLoop, UseLaserLoop, ReleaseTumor, ButtonPause, WrongToolSelected, ToolSelected,
           HealBurnAction, RemoveTumorAction, OperationIdle, GoodFeedback, RemoveMetalAction, RemoveGlassAction,
           RemoveWoodAction, ReleaseMetalInTray, ReleaseWoodInTray, UseSuctionLoop, ButtonSelectHospital = 60,
           CollectDepartmentCash, OperatingRoom, ExaminationRoom, BreakRoom, AmbulanceGarage, Ward, Reception, ICU,
           EmergencyRoom, CleanRoom, DepartmentAlertTriggered, NarrativeNormal = 80, NarrativeGood, NarrativeFunny,
           NarrativeSomethingHappened, NarrativeSomethingSeriousHappened, NarrativeSomeoneDied, NarrativeRelief,
           NarrativeBadNews, NarrativeAnger, NarrativeSurprise, NarrativeAmbient, NarrativeMainTheme, ButtonAccept_A,
           ButtonAccept_B, ButtonAccept_C, ButtonAccept_D, ButtonAccept_E, ButtonAccept_F, ButtonAccept_G,
           ButtonAccept_H, ButtonAccept_I, ButtonAccept_J, QteSuccess, QteFailed, QteDesfibrilatorCharge,
           QteDesfibrilatorDischarge, QteDesfibrilatorButton, QteAlert, QTESlimySound, QTEPlasticCap, QTEPounding,
           QTEPlasticKnobTurning, QTEPlungerPressing, QTEMechanicalSucking, QTEAirMaskSplit, BoostPatientsGenerator,
           BoostBeds, BoostBreakRoomEnergyRegen, QTEIntubationSaliva, QTEIntubationTubeSlide, StaffTransferAirplane,
           CorrectAction, IncorrectAction, MinigameCompleted, StarAchieved, ItemPickedUp, PlacingItem, ResourceConsumed,
           MachineRunning, TrashingItem, ChoppingBoard, UnlockMachnie, Buyoff, SpinReward = 140, SpinTick);

// A group of clips that a scene loads together. NARRATIVE clips are loaded one at a time.
NAMED_ENUM(AudioEventAreaType, COMMON, HOSPITAL, SURGERY, NARRATIVE);

}  // namespace game

#pragma once

#include "game/prelude.h"

namespace game {

// The steps of the guided tutorial. The order matters: several rules work on ranges of steps.
NAMED_ENUM(VodOdoID, None, AcceptNameChangeButton, StoreDepartmentButton, DepartmentSelectionButton, PreEditModeButton,
           RushDepartmentButton, StaffRemovalButton, StaffAddButton, PassiveStaffButton, RushPassiveMissionButton,
           SnippetMissionButton, StaffTrainingButton, StaffInfoButton, MissionStructureButton, QteButton, QteSlider,
           QtePaddle, ResearchTopics, ResearchTree, ResearchNode, ResearchRunning, ResearchClaim, HospitalExpansion,
           EventFirstMissionStart, EventFirstMissionComplete, DepartmentContentUnlocker, EventFirstMissionRewardReady,
           CollectCashMissionButton, SocialLoginHamburgerButton, SocialLoginHudButton, DisasterButton,
           DisasterMissionButton, DisasterTab, HospitalSkinsHamburgerButton, HospitalSkinsHudButton, RecruitmentVodOdo,
           DepartmentSkinGacha, EnergyOpenHambugerButton, EnergyOpenStaffCollectionButton, EnergyOpenStaff, EnergyGive,
           DepartmentUpgradeSelect, DepartmentUpgradeButton, DepartmentUpgradePopup, PerkScreen,
           BuilderConsumableSplash, WorldMapButton, SecondHospitalInMapButton, SecondHospitalStoreButton,
           SecondHospitalStoreTabButton, SecondHospitalStoreItemButton, SecondHospitalChooseHospitalButton,
           StaffTransferWorldMapButton, StaffTransferTabButton, StaffTransferGoToButton,
           StaffTransferFromHospitalButton, StaffTransferToHospitalButton, StaffTransferSelectStaff,
           StaffTransferConfirmTransferButton, StaffTransferFollowJourneyTabButton,
           StaffTransferFollowJourneyRushButton, HRReceiveCV, HRReceiveCVOptional, HROpen, HRTapStaff, HRSeeCV,
           SecondHospitalLockedInMapButton, SecondHospitalAfterRecruit, EventStoreTabButton, EventStoreItemFree,
           AchievementsInGameIntro, OverviewHospital, BuyWardIntro, BuyWardClickStoreButton, BuyWardClickStoreItem,
           StoreCloseButton, BuyWardPlaceAndBuild, IntroductionPatientPathIntro,
           IntroductionPatientPathDepartmentsDescription, IntroductionPatientPathSummary, IntroductionToTaskBar,
           IntroductionToTaskBarStartMission, AssignStaffToWardClickTasksButton, AssignStaffToWardClickClaim,
           AssignStaffToWardClickStaffButton, AssignStaffToWardClickDepartmentStaffSlot,
           AssignStaffToWardClickTrayStaffSlot, AssignStaffToWardClickStaffLeaveButton, ClaimRewardAfterThirdMission,
           IntroductionToPrerequisitesA, IntroductionToPrerequisitesB, IntroductionToPrerequisitesC,
           IntroductionToPrerequisitesD, IntroductionToPrerequisitesE, IntroductionToBreakRoomA,
           IntroductionToBreakRoomB, IntroductionToBreakRoomC, IntroductionToBreakRoomD, IntroductionToBreakRoomE,
           IntroductionToBreakRoomF, IntroductionToBreakRoomG, IntroductionToPassiveMissionA,
           IntroductionToPassiveMissionB, IntroductionToPassiveMissionOpenTaskbar, IntroductionToPassiveMissionRushA,
           IntroductionToPassiveMissionRushB, IntroductionToAmbulanceGarageA, IntroductionToAmbulanceGarageB,
           IntroductionToAmbulanceGarageC, IntroductionToAmbulanceGarageD, IntroductionToStaffRecruitmentA,
           IntroductionToStaffRecruitmentB, IntroductionToStaffRecruitmentD, AssignStaffMemberToAmbulanceGarageA,
           IntroductionToDepartmentUpgrade, IntroductionToMissingDepartment, IntroductionToStaffTrainingA,
           IntroductionToStaffTrainingB, IntroductionToStaffTrainingC, IntroductionToDepartmentsCustomizationA,
           IntroductionToDepartmentsCustomizationB, IntroductionToDepartmentsCustomizationC,
           IntroductionToEnergyConsumablesA, IntroductionToEnergyConsumablesB, IntroductionToEnergyConsumablesC,
           IntroductionToEnergyConsumablesD, IntroductionToEnergyConsumablesE, IntroductionToEnergyConsumablesF,
           IntroductionToEnergyConsumablesA2, IntroductionToWellDeservedMissionA, IntroductionToWellDeservedMissionB);

// The screens that have a help page.
NAMED_ENUM(TutorialId, NarrativeScreen, Surgery, MainHospitalScreen, MissionReel, ManagementMode, StaffCollection,
           StaffMoreInfo, Store, InfoScreen, EpisodeCollection, StaffEnergy, PassiveMissions, None);

}  // namespace game

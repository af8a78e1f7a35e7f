// What the game does by itself when a guided step opens and when it closes.

#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_controller.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/collections/game_item.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/live_events/world/event_hospital.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/mission_screens/disasters/disaster_panel.h"
#include "game/mission_screens/disasters/disaster_progress.h"
#include "game/mission_screens/pop_ups/mission_pop_ups.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/staff_records.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/collection/staff_collection_controller.h"
#include "game/staff/details/staff_more_info_scene_controller.h"
#include "game/staff/details/training_canvas_logic.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/gacha/store_recruitment_controller.h"
#include "game/store/gacha/store_recruitment_scene_model.h"
#include "game/store/store_support.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/qte/qte_elements.h"
#include "game/tutorial/elements/staff_elements.h"
#include "game/tutorial/steps/scripted_actions.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

using enum VodOdoID;
using namespace tutorial;
using Hud = HospitalTopBarButtons;

constexpr float kTiredGuideEnergy = 68;
constexpr int kAmbulanceShopEntryId = 101340;
constexpr const char* kFirstRecruitRewardId = "RI0035";
constexpr const char* kReason = "Tutorial";

// A step that presses a button of the top bar, leads on to another step, or does both in that order.
struct Link {
  VodOdoID step;
  VodOdoID next = None;
  std::optional<Hud> button = {};
};

constexpr Link kLinks[] = {
    {AcceptNameChangeButton, None, Hud::MISSIONS},
    {ResearchTopics, None, Hud::RESEARCH},
    {BuyWardIntro, BuyWardClickStoreButton},
    {BuyWardClickStoreButton, BuyWardClickStoreItem, Hud::SHOP},
    {BuyWardClickStoreItem, BuyWardPlaceAndBuild},
    {IntroductionPatientPathIntro, IntroductionPatientPathDepartmentsDescription},
    {IntroductionPatientPathDepartmentsDescription, IntroductionPatientPathSummary},
    {IntroductionPatientPathSummary, IntroductionToTaskBar},
    {IntroductionToTaskBar, None, Hud::MISSIONS},
    {AssignStaffToWardClickTasksButton, AssignStaffToWardClickClaim},
    {AssignStaffToWardClickStaffButton, AssignStaffToWardClickDepartmentStaffSlot, Hud::EDITMODE},
    {AssignStaffToWardClickDepartmentStaffSlot, AssignStaffToWardClickTrayStaffSlot},
    {AssignStaffToWardClickTrayStaffSlot, AssignStaffToWardClickStaffLeaveButton},
    {AssignStaffToWardClickStaffLeaveButton, IntroductionToPrerequisitesA, Hud::EDITMODE},
    {IntroductionToPrerequisitesA, IntroductionToPrerequisitesB},
    {IntroductionToPrerequisitesB, IntroductionToPrerequisitesC, Hud::MISSIONS},
    {IntroductionToPrerequisitesC, IntroductionToPrerequisitesD},
    {IntroductionToPrerequisitesD, IntroductionToPrerequisitesE},
    {IntroductionToBreakRoomA, IntroductionToBreakRoomB},
    {IntroductionToBreakRoomB, IntroductionToBreakRoomC},
    {IntroductionToBreakRoomC, IntroductionToBreakRoomD, Hud::EDITMODE},
    {IntroductionToBreakRoomD, IntroductionToBreakRoomE},
    {IntroductionToBreakRoomE, IntroductionToBreakRoomF},
    {IntroductionToBreakRoomF, IntroductionToBreakRoomG, Hud::EDITMODE},
    {IntroductionToPassiveMissionA, IntroductionToPassiveMissionB},
    {IntroductionToPassiveMissionOpenTaskbar, IntroductionToPassiveMissionA},
    {IntroductionToPassiveMissionRushA, IntroductionToPassiveMissionRushB},
    {IntroductionToStaffRecruitmentA, IntroductionToStaffRecruitmentB, Hud::SHOP},
    {IntroductionToStaffRecruitmentB, IntroductionToStaffRecruitmentD},
    {IntroductionToEnergyConsumablesA, IntroductionToEnergyConsumablesB},
    {IntroductionToEnergyConsumablesE, IntroductionToEnergyConsumablesF},
    {IntroductionToWellDeservedMissionA, IntroductionToWellDeservedMissionB, Hud::EDITMODE},
};

void Request(VodOdoID step, std::any customData = {}) {
  VodOdoManager::Instance()->RequestVodOdoDisplay(step, {}, {}, {}, std::move(customData));
}

int EnergyItemsHeld() { return ConsumableManager::Instance()->GetEnergyItemAmount(ConsumableType::EnergyNormal); }

// These waits outlive the step's scene.

void WaitFor(std::function<bool()> condition, std::function<void()> action) {
  CoroutineUtils::Start(When(std::move(condition), std::move(action)));
}

template <class Controller>
void WaitForPopup(PopUpSceneIndex index, void (*action)(Controller&)) {
  const auto current = [index]() -> Ref<Controller> {
    const auto popUp = PopUpManager::Instance() ? PopUps().CurrentPopUpController : nullptr;
    return popUp && popUp->popUpIndex == index ? popUp.As<Controller>() : nullptr;
  };
  WaitFor([current] { return bool(current()); }, [current, action] { action(*current()); });
}

Ref<VodOdoSceneController> StepScene() { return OnScreen<VodOdoSceneController>(SceneIndexEnum::VodOdoesScene); }

void WaitForVododoToLoadAndClose() {
  WaitFor([] { return SceneTransitionManager::Instance() && Scenes().IsAvailableForTransition() && StepScene(); },
          [] { StepScene()->RequestVododoClose(); });
}

Ref<StaffCollectionController> StaffCollection() {
  return OnScreen<StaffCollectionController>(SceneIndexEnum::StaffCollectionScene);
}

void WaitForStaffCollection() {
  WaitFor([] { return SceneTransitionManager::Instance() && StaffCollection() && StaffCollection()->IsInitialized; },
          [] {
            StaffCollection()->CustomSpecialSorting(true);
            StaffCollection()->applySorting();
          });
}

// The follow-ups that take more than a line.

void PressEditModeButton() {
  if (!RequireHospital()) return;
  Scenes().CloseAllAditiveScenes();
  PlaySound(AudioEventsType::ButtonUpgrade);
  HospitalTopBarLogic::Instance()->OnButtonClick(Hud::EDITMODE);
  ReportHighlight(HospitalTopBarLogic::Instance()->EditModeButton);
}

void ShowOperatingRoom() {
  Scenes().CloseAllAditiveScenes();
  const auto hospital = RequireHospital();
  const auto place = hospital && hospital->gridLogic
                         ? hospital->gridLogic->GetFirstDepartmentOfType(DepartmentType::OPERATING_ROOM, false)
                         : nullptr;
  if (place) place->currentDepartment->ZoomOutToRoom(-1);
}

Ref<StaffCollectionController> RequireStaffCollection() {
  if (!StaffCollection()) GameLog::LogError("Trying to access the staff collection screen when it isn't open!");
  return StaffCollection();
}

Ref<TrainingCanvasLogic> RequireTrainingPanel() {
  if (const auto screen = OnScreen<StaffMoreInfoSceneController>(SceneIndexEnum::StaffInfoScene))
    return screen->CanvasLogic;
  GameLog::LogError("Trying to access the staff info screen when it isn't open!");
  return nullptr;
}

Ref<DisasterMainCanvasLogic> RequireDisasterPanel() {
  if (const auto screen = OnScreen<SceneController>(SceneIndexEnum::DisasterMainPanel))
    return screen->GetComponentInChildren<DisasterMainCanvasLogic>();
  GameLog::LogError("Trying to open the mission tab when we aren't on the Disaster main view!");
  return nullptr;
}

void OpenGuidesDetails() {
  const auto collection = RequireStaffCollection();
  const auto card = collection ? collection->GetSpecificCreatedCard(kGuideStaffType) : nullptr;
  if (!card) return;
  card->onStaffMoreInfoSceneButtonClick();
  ReportHighlight(card);
}

void TrainDedication() {
  const auto panel = RequireTrainingPanel();
  if (!panel) return;
  panel->OnDedicationCardUsed();
  ReportHighlight(panel->TrainingButtonList().at(1));
}

void OpenWeariestMember() {
  const auto collection = RequireStaffCollection();
  const auto card = collection ? collection->GetStaffWithLessEnergy() : nullptr;
  if (!card) return;
  card->onStaffMoreInfoSceneButtonClick();
  Request(EnergyGive, EnergyItemsHeld());
}

void ResumeQuickTimeEvent() {
  const auto surgery = Scenes().CurrentSceneController.As<BriefSceneController>();
  if (!surgery) return GameLog::LogError("Can't access to the operation scene!");
  surgery->resumeQteFast();
}

// The highest department of the type that the step's first mission asks to upgrade.
Ref<DepartmentObjectLogic> DepartmentToUpgrade(const VodOdoDataEntry& row, DepartmentGridLogic& grid) {
  const auto mission = row.missionrequriementid.empty()
                           ? nullptr
                           : MissionManager::Instance()->missionStatus.Get(row.missionrequriementid[0]);
  const DepartmentType type =
      EnumFromName<DepartmentType>(mission ? mission->missionData->objectiveid : "").value_or(DepartmentType::NONE);
  Ref<DepartmentObjectLogic> highest;
  for (const auto& owned : Profile().DepartmentsOwned) {
    if (owned->Type != type || owned->HospitalId != grid.hospital->hospitalId) continue;
    if (!highest || owned->Level > highest->currentLevel)
      highest = grid.DepartmentAt(grid.GetGridFromRoomNumber(owned->RoomNumber));
  }
  if (!highest) GameLog::LogErrorFormat("No deparment of type: {0} found", type);
  return highest;
}

void FollowUpUpgrade(const VodOdoDataEntry& row) {
  const auto hospital = ActiveHospital();
  const auto department = hospital && hospital->gridLogic ? DepartmentToUpgrade(row, *hospital->gridLogic) : nullptr;
  if (!department) return;
  if (row.godboxid == DepartmentUpgradeSelect) return Request(DepartmentUpgradeButton);

  department->OnSelectionClick();
  const auto menu = DepartmentGroupMenuLogic::Instance();
  if (!menu) return GameLog::LogErrorFormat("DepartmentGroupLogic from {0} is null", hospital->hospitalId);
  const auto upgrade = menu->GetDepartmentButtonOfType(DepartmentGroupMenuButtons::UPGRADE);
  if (!upgrade) return;
  upgrade->OnButtonClick();
  Request(DepartmentUpgradePopup);
}

bool CanAffordAmbulance(const ExtendedTab& departments) {
  if (departments.ExtendedEntries.empty()) return true;
  const auto entries = EntryExtensions::FilterById(departments.ExtendedEntries, kAmbulanceShopEntryId);
  const auto bundle = entries.empty() ? nullptr : EntryExtensions::GetBundleFromEntry(*entries.front());
  if (!bundle) {
    GameTrace::LogError("Entry not found", kAmbulanceShopEntryId);
    return true;
  }
  const store::Price price = store::PriceOf(*bundle);
  return FetchBalanceOf(price.currency) >= price.amount;
}

void FollowUpGarage() {
  PerformHospitalHudButtonClick(Hud::SHOP);
  if (const ExtendedTabs tabs = GameStore::GetStoreTabs(AvailableStores::MAIN_HOSPITAL); !tabs.empty()) {
    const auto tab =
        std::ranges::find_if(tabs, [](const auto& each) { return each->HasFocusID(StoreOfferType::Departments); });
    if (tab == tabs.end()) return;
    if (!CanAffordAmbulance(**tab))
      return VodOdoManager::SetVodOdoSeenDataRange(IntroductionToAmbulanceGarageA, IntroductionToAmbulanceGarageD);
  }
  VodOdoManager::Instance()->StartRoutine(AfterTransitions([] { Request(IntroductionToAmbulanceGarageB); }));
}

// Nothing after this tests the price, and the step that places the room must not wait for some later purchase.
void FollowUpTheatre() {
  constexpr DepartmentType kTheatre = DepartmentType::OPERATING_ROOM;
  const auto hospital = RequireHospital();
  if (!hospital) return;
  int price = 0;
  CurrencyTypes currency{};
  DepartmentsHelper::GetDepartmentCost(kTheatre, Profile().GetOwnedRoomAmount(kTheatre, hospital->hospitalId),
                                       hospital->hospitalId, price, currency);
  if (BalanceOf(currency) >= price) PerformDepartmentPurchase(kTheatre);
  if (!hospital->IsInSelectionState()) Profile().SaveVodOdoSeenData(DepartmentSelectionButton);
}

Routine RevealFirstRecruit() {
  // A reveal that is asked for while a screen loads would be lost.
  co_await WaitUntil([] {
    return !MissionManager::Instance() ||
           (!Scenes().IsLoading() && MissionManager::Instance()->checkForQueuedRecruitmentScene(true));
  });
  if (!MissionManager::Instance()) {
    GameLog::LogError("Mission manager is not available!");
    co_return;
  }
  co_await WaitUntil([] {
    return SceneTransitionManager::Instance() && Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::GachaScene;
  });
  const auto reveal = OnScreen<StoreRecruitmentController>(SceneIndexEnum::GachaScene);
  reveal->SetTutorialMode(true);
  if (const auto model = std::dynamic_pointer_cast<StoreRecruitmentSceneModel>(reveal->sceneModel)) {
    model->onCloseAction.Add(kNoOwner, [] { Request(AssignStaffMemberToAmbulanceGarageA); });
  }
}

void OpenCollectionOnTiredMember() {
  const auto& staff = Profile().StaffOwned;
  const auto tired = std::ranges::find(staff, true, &ProfileStaffData::energyConsumableTutorialTarget);
  std::any member = tired == staff.end() ? std::any() : *tired;
  PerformHamburgerMenuItemClick(Hud::STAFFCOLLECTION);
  Request(IntroductionToEnergyConsumablesD, std::move(member));
}

void FollowUpEnergy() {
  const auto card = std::exchange(VodOdoClickStaffInStaffScreenElement::originalIcon(), nullptr);
  if (!card) return;
  card->onStaffMoreInfoSceneButtonClick();
  if (const int held = EnergyItemsHeld(); held > 0) return Request(IntroductionToEnergyConsumablesE, held);

  const auto onGiven = [] {
    ConsumableManager::Instance()->OnConsumableReceived(ConsumableType::EnergyNormal, 1, {}, {}, true);
    Request(IntroductionToEnergyConsumablesE, 1);
  };
  GameData::Items()
      ->Item(EnumName(ConsumableType::EnergyNormal))
      ->Balance(1, kReason, EnumName(IntroductionToEnergyConsumablesE), "", "", {VodOdoManager::Instance(), onGiven});
}

// What the steps do when they close, by topic. A step belongs to one topic, and the others pass over it.

void AfterBuildingStep(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    case StoreDepartmentButton: return FollowUpTheatre();
    case DepartmentSelectionButton: return PerformPlaceAndBuild(DepartmentType::OPERATING_ROOM);
    case BuyWardClickStoreItem: return PerformDepartmentPurchase(DepartmentType::WARD);
    case BuyWardPlaceAndBuild: ChangeCameraMovementInputState(true); return PerformPlaceAndBuild(DepartmentType::WARD);
    case IntroductionToAmbulanceGarageA: return FollowUpGarage();
    case IntroductionToAmbulanceGarageB: return PerformDepartmentPurchase(DepartmentType::AMBULANCE_DEPT);
    case IntroductionToAmbulanceGarageC: return PerformPlaceAndBuild(DepartmentType::AMBULANCE_DEPT);
    case RushDepartmentButton:
    case IntroductionToAmbulanceGarageD: return PerformCurrentDepartmentBuildRush();
    case DepartmentUpgradeSelect:
    case DepartmentUpgradeButton: return FollowUpUpgrade(row);
    case DepartmentUpgradePopup:
      if (PopUps().CurrentPopUpScene != PopUpSceneIndex::UpgradeConfirmationPopUp) return;
      if (const auto popUp = PopUps().CurrentPopUpController) popUp->ToggleInteraction(true);
      return;
    default: return;
  }
}

void AfterStaffingStep(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    case PreEditModeButton: return PressEditModeButton();
    case StaffRemovalButton: return PerformDepartmentStaffSlotClick(DepartmentType::RECEPTION, 0);
    case AssignStaffToWardClickDepartmentStaffSlot: return PerformDepartmentStaffSlotClick(DepartmentType::WARD, 0);
    case StaffAddButton:
    case IntroductionToBreakRoomD:
    case IntroductionToWellDeservedMissionB: return PerformDepartmentStaffSlotClick(DepartmentType::BREAK_ROOM, 0);
    case IntroductionToStaffRecruitmentB: return SwitchShopTab(StoreOfferType::Recruitment);
    case IntroductionToStaffRecruitmentD:
      GiveReward(1, MissionRewardType::Staff, kFirstRecruitRewardId, EnumName(row.godboxid), kReason);
      CoroutineUtils::Start(RevealFirstRecruit());
      return;
    default: return;
  }
}

void AfterMissionStep(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    case AssignStaffToWardClickTasksButton:
    case IntroductionToPassiveMissionOpenTaskbar:
      // The press at the step's opening is lost if another screen was loading.
      if (!Scenes().IsSceneIndexOnAdditiveStack(SceneIndexEnum::MissionMainScene))
        PerformHospitalHudButtonClick(Hud::MISSIONS);
      return;
    case PassiveStaffButton:
    case IntroductionToPrerequisitesC:
    case IntroductionToPassiveMissionB: return PerformMissionDescriptionStaffSlotClick(0);
    case RushPassiveMissionButton:
    case SnippetMissionButton:
    case IntroductionToTaskBarStartMission:
    case AssignStaffToWardClickClaim:
    case ClaimRewardAfterThirdMission:
    case IntroductionToPrerequisitesE: return PerformMissionDescriptionButtonClick();
    case IntroductionToPassiveMissionRushB:
      PerformMissionDescriptionButtonClick();
      return WaitForPopup<RushPassiveMissionPopUpController>(
          PopUpSceneIndex::RushPassiveMissionPopUp,
          [](RushPassiveMissionPopUpController& popUp) { popUp.SetForceRushForTutorial(true); });
    case VodOdoID::QteButton:
    case VodOdoID::QteSlider:
    case VodOdoID::QtePaddle: return ResumeQuickTimeEvent();
    case EventFirstMissionComplete:
      if (const auto hud = EventHospitalHUDController::Instance()) hud->Show();
      return;
    case DisasterButton:
      if (RequireHospital()) PerformHospitalHudButtonClick(Hud::DISASTER);
      return;
    case DisasterMissionButton:
      if (const auto panel = RequireDisasterPanel()) panel->DisasterUI()->MissionButtonPresenter()->OnSelect();
      return;
    case DisasterTab:
      if (const auto panel = RequireDisasterPanel()) panel->SwitchDisasterPanel(DisasterWindowType::Replay);
      return;
    default: return;
  }
}

void AfterSkinStep(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    case HospitalSkinsHamburgerButton:
      if (PerformHamburgerMenuItemClick(Hud::SKINS)) Request(HospitalSkinsHudButton);
      return;
    case HospitalSkinsHudButton:
      if (RequireHospital()) PerformHospitalHudButtonClick(Hud::SKINS);
      return;
    case IntroductionToDepartmentsCustomizationA:
      if (OpenHamburgerMenu()) Request(IntroductionToDepartmentsCustomizationB);
      return;
    case IntroductionToDepartmentsCustomizationB:
      if (PerformHamburgerMenuItemClick(Hud::SKINS)) Request(IntroductionToDepartmentsCustomizationC);
      return;
    default: return;
  }
}

void AfterTrainingStep(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    case StaffTrainingButton: return OpenGuidesDetails();
    case StaffInfoButton: return TrainDedication();
    case IntroductionToStaffTrainingA:
      VodOdoManager::Instance()->StartRoutine(AfterTransitions([] {
        PerformCloseMissionScene();
        Request(IntroductionToStaffTrainingB);
      }));
      return;
    case IntroductionToStaffTrainingB:
      if (OpenHamburgerMenu()) Request(IntroductionToStaffTrainingC);
      return;
    case IntroductionToStaffTrainingC: PerformHamburgerMenuItemClick(Hud::STAFFCOLLECTION); return;
    default: return;
  }
}

void AfterEnergyStep(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    case EnergyOpenHambugerButton:
      if (OpenHamburgerMenu()) Request(EnergyOpenStaffCollectionButton);
      return;
    case EnergyOpenStaffCollectionButton:
      if (PerformHamburgerMenuItemClick(Hud::STAFFCOLLECTION))
        Request(EnergyOpenStaff, Profile().GetStaffWithLowestEnergy(ActiveHospitalId()));
      return;
    case EnergyOpenStaff: return OpenWeariestMember();
    case IntroductionToEnergyConsumablesB:
    case IntroductionToEnergyConsumablesA2:
      if (OpenHamburgerMenu()) Request(IntroductionToEnergyConsumablesC);
      return;
    case IntroductionToEnergyConsumablesC: return OpenCollectionOnTiredMember();
    case IntroductionToEnergyConsumablesD:
      return WaitFor([] { return SceneTransitionManager::Instance() && Scenes().IsAvailableForTransition(); },
                     FollowUpEnergy);
    case IntroductionToEnergyConsumablesE:
      if (const auto panel = RequireTrainingPanel()) panel->onButtonConsumeEnergyNormal();
      return;
    default: return;
  }
}

}  // namespace

Action VodOdoManager::GetOnOpenAction(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    case StaffRemovalButton: SteOwnedStaffEnergy(kGuideStaffType, false, kTiredGuideEnergy); [[fallthrough]];
    case StaffAddButton: MissionManager::Instance()->CheckInListMissionsForCameraFocus(); return {};
    case CollectCashMissionButton: ShowOperatingRoom(); return {};
    case EnergyOpenStaff: WaitForStaffCollection(); return {};
    case DepartmentUpgradePopup:
      WaitForPopup<PopUpController>(PopUpSceneIndex::UpgradeConfirmationPopUp,
                                    [](PopUpController& popUp) { popUp.ToggleInteraction(false); });
      return {};
    case AssignStaffToWardClickTasksButton:
    case IntroductionToPassiveMissionOpenTaskbar:
      HospitalTopBarLogic::Instance()->OnButtonClick(Hud::MISSIONS);
      WaitForVododoToLoadAndClose();
      return {};
    case ClaimRewardAfterThirdMission:
      // The surgery returns to the mission screen, but a new start does not.
      if (!Scenes().IsSceneIndexOnAdditiveStack(SceneIndexEnum::MissionMainScene))
        PerformHospitalHudButtonClick(Hud::MISSIONS);
      return {};
    case IntroductionToBreakRoomD: FocusCameraOnHospitalDepartment(DepartmentType::BREAK_ROOM, true); return {};
    case BuyWardPlaceAndBuild: return [] { ChangeCameraMovementInputState(false); };
    case AssignStaffToWardClickDepartmentStaffSlot:
      return [] { FocusCameraOnHospitalDepartment(DepartmentType::WARD, true); };
    default: return {};
  }
}

Action VodOdoManager::GetOnCloseAction(RowPtr<VodOdoDataEntry> row) {
  return {this, [this, row] {
            RunFollowUp(*row);
            const auto link = std::ranges::find(kLinks, row->godboxid, &Link::step);
            if (link == std::end(kLinks)) return;
            if (link->button) PerformHospitalHudButtonClick(*link->button);
            if (link->next != None) Request(link->next);
          }};
}

// What a step does when it closes, before its link, if it has one.
void VodOdoManager::RunFollowUp(const VodOdoDataEntry& row) {
  if (row.godboxid == MissionStructureButton) {
    AnalyticsManager::GeneralTutorialStepVorlu("231", "SideMissions", "230", "AssignStaffToBreakRoom",
                                               TimeManager::Now() - _tutorialStepStartTime);
    OpenSideTasks();
    return;
  }
  for (const auto after :
       {AfterBuildingStep, AfterStaffingStep, AfterMissionStep, AfterSkinStep, AfterTrainingStep, AfterEnergyStep}) {
    after(row);
  }
}

Event<bool> VodOdoManager::GetCustomBackTransitionAction(const VodOdoDataEntry& row) {
  return {this, [id = row.godboxid](bool isInitialized) {
            const auto scenes = SceneTransitionManager::Instance();
            if (!isInitialized || !scenes->IsAvailableForTransition()) return;
            const bool isPopUpOpen = PopUps().IsAnyActivePopUp();
            if (id == StaffTransferFollowJourneyRushButton) {
              if (scenes->IsAnyAdditiveSceneActive()) scenes->CloseCurrentAdditiveScene();
              if (isPopUpOpen) PopUps().CloseCurrentPopUp(true);
            } else if (isPopUpOpen && id != DepartmentUpgradePopup) {
              PopUps().CloseCurrentPopUp(true);
            } else if (scenes->IsAnyAdditiveSceneActive()) {
              scenes->CloseCurrentAdditiveScene();
            } else {
              scenes->BackToLastScene();
            }
          }};
}

}  // namespace game

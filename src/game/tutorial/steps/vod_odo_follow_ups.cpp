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
#include "game/content_data/store/data_manager.h"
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
using DepartmentType::AMBULANCE_DEPT, DepartmentType::BREAK_ROOM, DepartmentType::OPERATING_ROOM;
using DepartmentType::RECEPTION, DepartmentType::WARD;
using namespace tutorial;
using Hud = HospitalTopBarButtons;

// The energy level that the guide is set to when StaffRemovalButton opens.
constexpr float kTiredGuideEnergy = 68;
// CanAffordAmbulance looks for this id among the entries of the departments tab, to read the
// garage's price.
constexpr int kAmbulanceShopEntryId = 101340;
constexpr const char* kFirstRecruitRewardId = "RI0035";
// The reason passed along with what the lessons give away: the first recruit and the free energy
// item.
constexpr const char* kReason = "Tutorial";

// The custom data reaches the step's element, which reads it back by its exact type. A value
// stored as another type, such as a long where an int is read, comes back as null.
void Request(VodOdoID step, std::any customData = {}) {
  VodOdoManager::Instance()->RequestVodOdoDisplay(step, {}, {}, {}, std::move(customData));
}

int EnergyItemsHeld() { return ConsumableManager::Instance()->GetEnergyItemAmount(ConsumableType::EnergyNormal); }

// These waits outlive the step's scene.

void WaitFor(std::function<bool()> condition, std::function<void()> action) {
  // Since the wait is not bound to a scene, a manager may be missing while it runs. Conditions
  // that go through the scene or pop-up manager therefore test its Instance first.
  CoroutineUtils::Start(When(std::move(condition), std::move(action)));
}

// Waits for a pop-up that has both the right index and the right class, then hands it to the
// action. It is looked up once for the test and again for the action, so no reference to it is
// held while waiting. The action is a plain function pointer, so a lambda given here cannot
// capture anything.
template <class Controller>
void WaitForPopup(PopUpSceneIndex index, void (*action)(Controller&)) {
  const auto current = [index]() -> Ref<Controller> {
    const auto popUp = PopUpManager::Instance() ? PopUps().CurrentPopUpController : nullptr;
    return popUp && popUp->popUpIndex == index ? popUp.As<Controller>() : nullptr;
  };
  WaitFor([current] { return bool(current()); }, [current, action] { action(*current()); });
}

Ref<VodOdoSceneController> StepScene() { return OnScreen<VodOdoSceneController>(SceneIndexEnum::VodOdoesScene); }

// Closes a step without a tap, once its scene is up and no transition is in the way. The close
// brings on the step's follow-up, as a tap would.
void WaitForVododoToLoadAndClose() {
  WaitFor([] { return SceneTransitionManager::Instance() && Scenes().IsAvailableForTransition() && StepScene(); },
          [] { StepScene()->RequestVododoClose(); });
}

Ref<StaffCollectionController> StaffCollection() {
  return OnScreen<StaffCollectionController>(SceneIndexEnum::StaffCollectionScene);
}

// The sorting has to wait until the collection is initialised. The special order is switched on
// before applySorting, which is what puts it to use.
void WaitForStaffCollection() {
  WaitFor([] { return SceneTransitionManager::Instance() && StaffCollection() && StaffCollection()->IsInitialized; },
          [] {
            StaffCollection()->CustomSpecialSorting(true);
            StaffCollection()->applySorting();
          });
}

// The follow-ups that take more than a line.

void PressEditModeButton() {
  // Does more than Press<Hud::EDITMODE>: it also closes the scenes that lie over the hospital,
  // plays another sound and reports the tap to the highlight sequence.
  if (!RequireHospital()) return;
  Scenes().CloseAllAditiveScenes();
  PlaySound(AudioEventsType::ButtonUpgrade);
  HospitalTopBarLogic::Instance()->OnButtonClick(Hud::EDITMODE);
  ReportHighlight(HospitalTopBarLogic::Instance()->EditModeButton);
}

// Closes whatever lies over the hospital first, so that the camera move can be seen. Without an
// operating room the camera stays where it is.
void ShowOperatingRoom() {
  Scenes().CloseAllAditiveScenes();
  const auto hospital = RequireHospital();
  const auto place =
      hospital && hospital->gridLogic ? hospital->gridLogic->GetFirstDepartmentOfType(OPERATING_ROOM, false) : nullptr;
  if (place) place->currentDepartment->ZoomOutToRoom(-1);
}

// Logs the missing screen here, so that callers need no more than a null test.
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

// The panel is found by searching below the scene's general controller. Null can thus also mean
// that the screen is open but holds no such panel, and that case is not logged.
Ref<DisasterMainCanvasLogic> RequireDisasterPanel() {
  if (const auto screen = OnScreen<SceneController>(SceneIndexEnum::DisasterMainPanel))
    return screen->GetComponentInChildren<DisasterMainCanvasLogic>();
  GameLog::LogError("Trying to open the mission tab when we aren't on the Disaster main view!");
  return nullptr;
}

// The card has to have been created in the open collection; if the guide has none, the step ends
// here without an error.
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

// Opens the member's details before EnergyGive is requested, and hands that step the number of
// energy items held, as an int. Without a card the chain stops.
void OpenWeariestMember() {
  const auto collection = RequireStaffCollection();
  const auto card = collection ? collection->GetStaffWithLessEnergy() : nullptr;
  if (!card) return;
  card->onStaffMoreInfoSceneButtonClick();
  Request(EnergyGive, EnergyItemsHeld());
}

// The time spent is measured from the step's start to now, and is reported before the tab is
// opened.
void FollowUpSideTasks() {
  AnalyticsManager::GeneralTutorialStepVorlu("231", "SideMissions", "230", "AssignStaffToBreakRoom",
                                             TimeManager::Now() - VodOdoManager::Instance()->TutorialStepStartTime());
  OpenSideTasks();
}

// Shared by the three quick-time steps. It needs the surgery to be the current scene, not merely
// to lie somewhere beneath it.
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
  // The mission's objective id is read as the name of a department type. A row without missions,
  // an unknown mission and a name that is no type all end up as NONE.
  const DepartmentType type =
      EnumFromName<DepartmentType>(mission ? mission->missionData->objectiveid : "").value_or(DepartmentType::NONE);
  Ref<DepartmentObjectLogic> highest;
  for (const auto& owned : Profile().DepartmentsOwned) {
    // Rooms in the player's other hospitals are passed over, because their room numbers would be
    // looked up on this hospital's grid.
    if (owned->Type != type || owned->HospitalId != grid.hospital->hospitalId) continue;
    // The comparison is strict, so the first of equals stays: levels 2, 4 and 4 give the second
    // department.
    if (!highest || owned->Level > highest->currentLevel)
      highest = grid.DepartmentAt(grid.GetGridFromRoomNumber(owned->RoomNumber));
  }
  if (!highest) GameLog::LogErrorFormat("No deparment of type: {0} found", type);
  return highest;
}

// Serves two steps in a row. DepartmentUpgradeSelect merely leads on to DepartmentUpgradeButton,
// provided there is a department to upgrade. DepartmentUpgradeButton then opens the upgrade itself
// and leads on to DepartmentUpgradePopup. If a department or a button is missing, the chain ends
// there.
void FollowUpUpgrade(VodOdoID step) {
  const VodOdoDataEntry& row = *Design().VododoDataMap.At(step);
  const auto hospital = ActiveHospital();
  const auto department = hospital && hospital->gridLogic ? DepartmentToUpgrade(row, *hospital->gridLogic) : nullptr;
  if (!department) return;
  if (step == DepartmentUpgradeSelect) return Request(DepartmentUpgradeButton);

  // The department is selected before the menu is fetched, because the upgrade button pressed
  // below acts for the selected department.
  department->OnSelectionClick();
  const auto menu = DepartmentGroupMenuLogic::Instance();
  if (!menu) return GameLog::LogErrorFormat("DepartmentGroupLogic from {0} is null", hospital->hospitalId);
  const auto upgrade = menu->GetDepartmentButtonOfType(DepartmentGroupMenuButtons::UPGRADE);
  if (!upgrade) return;
  upgrade->OnButtonClick();
  // The request follows the press, so the pop-up is on its way when GetOnOpenAction starts to wait
  // for it.
  Request(DepartmentUpgradePopup);
}

// Answers no only if a known price exceeds the balance. Without entries or without a bundle it
// answers yes, so that missing store data does not cost the player the lesson. A balance of 500
// against a price of 500 is enough.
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

// Opens the shop, then takes one of three ways. If the garage is too dear, the whole lesson from A
// to D is marked as seen and is not offered again. If the store has tabs but none for departments,
// the lesson stops here. Otherwise, and also when no tabs have arrived, step B follows.
void FollowUpGarage() {
  PerformHospitalHudButtonClick(Hud::SHOP);
  if (const ExtendedTabs tabs = GameStore::GetStoreTabs(AvailableStores::MAIN_HOSPITAL); !tabs.empty()) {
    const auto tab =
        std::ranges::find_if(tabs, [](const auto& each) { return each->HasFocusID(StoreOfferType::Departments); });
    if (tab == tabs.end()) return;
    if (!CanAffordAmbulance(**tab))
      return VodOdoManager::SetVodOdoSeenDataRange(IntroductionToAmbulanceGarageA, IntroductionToAmbulanceGarageD);
  }
  // Opening the shop is a transition, so step B is requested once that is over.
  VodOdoManager::Instance()->StartRoutine(AfterTransitions([] { Request(IntroductionToAmbulanceGarageB); }));
}

// Nothing after this tests the price, and the step that places the room must not wait for some later purchase.
void FollowUpTheatre() {
  const auto hospital = RequireHospital();
  if (!hospital) return;
  // Both are filled in by the call below. The number of operating rooms already owned in this
  // hospital goes into the cost.
  int price = 0;
  CurrencyTypes currency{};
  DepartmentsHelper::GetDepartmentCost(OPERATING_ROOM,
                                       Profile().GetOwnedRoomAmount(OPERATING_ROOM, hospital->hospitalId),
                                       hospital->hospitalId, price, currency);
  if (BalanceOf(currency) >= price) PerformDepartmentPurchase(OPERATING_ROOM);
  // Outside selection there is no room waiting to be placed, whether the price was too high or the
  // purchase did not start one. The placing step is marked as seen, or IsForAnotherRoom would hold
  // it back until an operating room is bought later on.
  if (!hospital->IsInSelectionState()) Profile().SaveVodOdoSeenData(DepartmentSelectionButton);
}

Routine RevealFirstRecruit() {
  // A reveal that is asked for while a screen loads would be lost.
  co_await WaitUntil([] {
    // A missing manager ends the wait too, so the routine does not poll for ever; the test below
    // tells the two outcomes apart. The queue is not asked while a screen loads.
    return !MissionManager::Instance() ||
           (!Scenes().IsLoading() && MissionManager::Instance()->checkForQueuedRecruitmentScene(true));
  });
  if (!MissionManager::Instance()) {
    GameLog::LogError("Mission manager is not available!");
    co_return;
  }
  // The reveal opens in its own scene, so tutorial mode can be set only after that scene has
  // become the last one on screen.
  co_await WaitUntil([] {
    return SceneTransitionManager::Instance() && Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::GachaScene;
  });
  const auto reveal = OnScreen<StoreRecruitmentController>(SceneIndexEnum::GachaScene);
  reveal->SetTutorialMode(true);
  if (const auto model = std::dynamic_pointer_cast<StoreRecruitmentSceneModel>(reveal->sceneModel)) {
    // The next step hangs on the closing of the reveal, not on its opening, so the player can look
    // at the recruit first.
    model->onCloseAction.Add(kNoOwner, [] { Request(AssignStaffMemberToAmbulanceGarageA); });
  }
}

void OpenCollectionOnTiredMember() {
  const auto& staff = Profile().StaffOwned;
  // Looks for the member marked as the target of the energy lesson. If nobody is marked, an empty
  // value is passed on, and the step's CustomData reads that as null.
  const auto tired = std::ranges::find(staff, true, &ProfileStaffData::energyConsumableTutorialTarget);
  std::any member = tired == staff.end() ? std::any() : *tired;
  PerformHamburgerMenuItemClick(Hud::STAFFCOLLECTION);
  Request(IntroductionToEnergyConsumablesD, std::move(member));
}

void FollowUpEnergy() {
  // Takes the card out of the shared place and leaves null there, so a second run finds nothing
  // and returns.
  const auto card = std::exchange(VodOdoClickStaffInStaffScreenElement::originalIcon(), nullptr);
  if (!card) return;
  card->onStaffMoreInfoSceneButtonClick();
  // A player who holds items uses one of those: with 3 held, step E is told 3. With none, one item
  // is credited first, and step E is told 1.
  if (const int held = EnergyItemsHeld(); held > 0) return Request(IntroductionToEnergyConsumablesE, held);

  // Passed as the callback of the balance change, so step E is not requested ahead of the item
  // that the player needs for it. The consumable manager is told before the request is made.
  const auto onGiven = [] {
    ConsumableManager::Instance()->OnConsumableReceived(ConsumableType::EnergyNormal, 1, {}, {}, true);
    Request(IntroductionToEnergyConsumablesE, 1);
  };
  GameData::Items()
      ->Item(EnumName(ConsumableType::EnergyNormal))
      ->Balance(1, kReason, EnumName(IntroductionToEnergyConsumablesE), "", "", {VodOdoManager::Instance(), onGiven});
}

void FollowUpAmbulanceOffer() {
  // The store closes here, and step C needs the hospital to be placing a garage. If it is not, C
  // and D are marked as seen.
  PerformDepartmentPurchase(AMBULANCE_DEPT);
  // With the builders busy nothing is being placed, and the rest of the lesson must not wait for some later purchase.
  if (const auto hospital = ActiveHospital(); hospital && !hospital->IsInSelectionState())
    VodOdoManager::SetVodOdoSeenDataRange(IntroductionToAmbulanceGarageC, IntroductionToAmbulanceGarageD);
}

void PlaceFirstWard() {
  // Undoes the camera lock from the step's opening. It comes before the build, so the player gets
  // the camera back even if no place is on offer.
  ChangeCameraMovementInputState(true);
  PerformPlaceAndBuild(WARD);
}

// Gives back the interaction that was switched off when DepartmentUpgradePopup opened. If another
// pop-up is in front, or none, there is nothing to release.
void ReleaseUpgradePopUp() {
  if (PopUps().CurrentPopUpScene != PopUpSceneIndex::UpgradeConfirmationPopUp) return;
  if (const auto popUp = PopUps().CurrentPopUpController) popUp->ToggleInteraction(true);
}

// The reward is given before the routine starts, because the routine waits for a queued
// recruitment.
void GiveFirstRecruit() {
  GiveReward(1, MissionRewardType::Staff, kFirstRecruitRewardId, EnumName(IntroductionToStaffRecruitmentD), kReason);
  CoroutineUtils::Start(RevealFirstRecruit());
}

// The press at a step's opening is lost if another screen was loading, and a new start does not return to the missions.
void MakeSureMissionsAreOpen() {
  // The test of the additive stack keeps a mission screen that is already open from being pressed
  // for a second time.
  if (!Scenes().IsSceneIndexOnAdditiveStack(SceneIndexEnum::MissionMainScene))
    PerformHospitalHudButtonClick(Hud::MISSIONS);
}

void OfferFreeRushOfAssignment() {
  PerformMissionDescriptionButtonClick();
  // The rush pop-up need not be there yet right after the press, so the free rush is set on it
  // once it has appeared.
  WaitForPopup<RushPassiveMissionPopUpController>(
      PopUpSceneIndex::RushPassiveMissionPopUp,
      [](RushPassiveMissionPopUpController& popUp) { popUp.SetForceRushForTutorial(true); });
}

void ShowEventHud() {
  if (const auto hud = EventHospitalHUDController::Instance()) hud->Show();
}

void SelectDisasterMission() {
  if (const auto panel = RequireDisasterPanel()) panel->DisasterUI()->MissionButtonPresenter()->OnSelect();
}

void ShowDisasterReplays() {
  if (const auto panel = RequireDisasterPanel()) panel->SwitchDisasterPanel(DisasterWindowType::Replay);
}

void LeaveMissionsForTraining() {
  // The close waits for running transitions, and step B is requested after the mission screen has
  // been told to go.
  VodOdoManager::Instance()->StartRoutine(AfterTransitions([] {
    PerformCloseMissionScene();
    Request(IntroductionToStaffTrainingB);
  }));
}

void OpenCollectionOnWeariestMember() {
  // The member with the lowest energy in the active hospital becomes the step's custom data.
  // Without a hospital nothing was clicked, and the chain stops.
  if (PerformHamburgerMenuItemClick(Hud::STAFFCOLLECTION))
    Request(EnergyOpenStaff, Profile().GetStaffWithLowestEnergy(ActiveHospitalId()));
}

void FollowUpEnergyAfterTransitions() {
  // FollowUpEnergy opens the details scene, so it is put off until the scene manager can take
  // another transition.
  WaitFor([] { return SceneTransitionManager::Instance() && Scenes().IsAvailableForTransition(); }, FollowUpEnergy);
}

void ServeEnergyItem() {
  if (const auto panel = RequireTrainingPanel()) panel->onButtonConsumeEnergyNormal();
}

// The actions that several steps share, with an argument.

template <Hud button>
void Press() {
  // The button is a template argument because the table below holds plain function pointers, which
  // cannot carry one.
  PerformHospitalHudButtonClick(button);
}

template <Hud button>
void PressInHospital() {
  if (RequireHospital()) PerformHospitalHudButtonClick(button);
}

// Slot 0 is the first slot of the first department of the type, so the steps that use this must
// point the player at that one.
template <DepartmentType room>
void TapFirstSlotOf() {
  PerformDepartmentStaffSlotClick(room, 0);
}

void TapMissionSlot() { PerformMissionDescriptionStaffSlotClick(0); }

// Requests the next step itself, and only if the menu was clicked. Given as the row's own next
// step, it would be requested even after a failure.
template <VodOdoID next>
void OpenMenuFor() {
  if (OpenHamburgerMenu()) Request(next);
}

// Conditional in the same way as OpenMenuFor, but it finishes the menu that OpenMenuFor left open
// by choosing the skins.
template <VodOdoID next>
void OpenSkinsFor() {
  if (PerformHamburgerMenuItemClick(Hud::SKINS)) Request(next);
}

// What a step does when it closes: its action, if it has one, and then a request for the next step.
struct FollowUp {
  VodOdoID step;
  // Null for a step that merely leads on to the next.
  void (*action)();
  // None if the chain ends here, or if the action makes the request itself because it depends on a
  // condition or has to wait.
  VodOdoID next = None;
};

// In the order of the steps.
constexpr FollowUp kFollowUps[] = {
    {AcceptNameChangeButton, Press<Hud::MISSIONS>},
    {StoreDepartmentButton, FollowUpTheatre},
    {DepartmentSelectionButton, [] { PerformPlaceAndBuild(OPERATING_ROOM); }},
    {PreEditModeButton, PressEditModeButton},
    {RushDepartmentButton, PerformCurrentDepartmentBuildRush},
    {StaffRemovalButton, TapFirstSlotOf<RECEPTION>},
    {StaffAddButton, TapFirstSlotOf<BREAK_ROOM>},
    {PassiveStaffButton, TapMissionSlot},
    {RushPassiveMissionButton, PerformMissionDescriptionButtonClick},
    {SnippetMissionButton, PerformMissionDescriptionButtonClick},
    {StaffTrainingButton, OpenGuidesDetails},
    {StaffInfoButton, TrainDedication},
    {MissionStructureButton, FollowUpSideTasks},
    {VodOdoID::QteButton, ResumeQuickTimeEvent},
    {VodOdoID::QteSlider, ResumeQuickTimeEvent},
    {VodOdoID::QtePaddle, ResumeQuickTimeEvent},
    {ResearchTopics, Press<Hud::RESEARCH>},
    {EventFirstMissionComplete, ShowEventHud},
    {DisasterButton, PressInHospital<Hud::DISASTER>},
    {DisasterMissionButton, SelectDisasterMission},
    {DisasterTab, ShowDisasterReplays},
    {HospitalSkinsHamburgerButton, OpenSkinsFor<HospitalSkinsHudButton>},
    {HospitalSkinsHudButton, PressInHospital<Hud::SKINS>},
    {EnergyOpenHambugerButton, OpenMenuFor<EnergyOpenStaffCollectionButton>},
    {EnergyOpenStaffCollectionButton, OpenCollectionOnWeariestMember},
    {EnergyOpenStaff, OpenWeariestMember},
    {DepartmentUpgradeSelect, [] { FollowUpUpgrade(DepartmentUpgradeSelect); }},
    {DepartmentUpgradeButton, [] { FollowUpUpgrade(DepartmentUpgradeButton); }},
    {DepartmentUpgradePopup, ReleaseUpgradePopUp},

    {BuyWardIntro, nullptr, BuyWardClickStoreButton},
    {BuyWardClickStoreButton, Press<Hud::SHOP>, BuyWardClickStoreItem},
    {BuyWardClickStoreItem, [] { PerformDepartmentPurchase(WARD); }, BuyWardPlaceAndBuild},
    {BuyWardPlaceAndBuild, PlaceFirstWard},
    {IntroductionPatientPathIntro, nullptr, IntroductionPatientPathDepartmentsDescription},
    {IntroductionPatientPathDepartmentsDescription, nullptr, IntroductionPatientPathSummary},
    {IntroductionPatientPathSummary, nullptr, IntroductionToTaskBar},
    {IntroductionToTaskBar, Press<Hud::MISSIONS>},
    {IntroductionToTaskBarStartMission, PerformMissionDescriptionButtonClick},

    {AssignStaffToWardClickTasksButton, MakeSureMissionsAreOpen, AssignStaffToWardClickClaim},
    {AssignStaffToWardClickClaim, PerformMissionDescriptionButtonClick},
    {AssignStaffToWardClickStaffButton, Press<Hud::EDITMODE>, AssignStaffToWardClickDepartmentStaffSlot},
    {AssignStaffToWardClickDepartmentStaffSlot, TapFirstSlotOf<WARD>, AssignStaffToWardClickTrayStaffSlot},
    {AssignStaffToWardClickTrayStaffSlot, nullptr, AssignStaffToWardClickStaffLeaveButton},
    {AssignStaffToWardClickStaffLeaveButton, Press<Hud::EDITMODE>, IntroductionToPrerequisitesA},
    {ClaimRewardAfterThirdMission, PerformMissionDescriptionButtonClick},
    {IntroductionToPrerequisitesA, nullptr, IntroductionToPrerequisitesB},
    {IntroductionToPrerequisitesB, Press<Hud::MISSIONS>, IntroductionToPrerequisitesC},
    {IntroductionToPrerequisitesC, TapMissionSlot, IntroductionToPrerequisitesD},
    {IntroductionToPrerequisitesD, nullptr, IntroductionToPrerequisitesE},
    {IntroductionToPrerequisitesE, PerformMissionDescriptionButtonClick},

    {IntroductionToBreakRoomA, nullptr, IntroductionToBreakRoomB},
    {IntroductionToBreakRoomB, nullptr, IntroductionToBreakRoomC},
    {IntroductionToBreakRoomC, Press<Hud::EDITMODE>, IntroductionToBreakRoomD},
    {IntroductionToBreakRoomD, TapFirstSlotOf<BREAK_ROOM>, IntroductionToBreakRoomE},
    {IntroductionToBreakRoomE, nullptr, IntroductionToBreakRoomF},
    {IntroductionToBreakRoomF, Press<Hud::EDITMODE>, IntroductionToBreakRoomG},

    {IntroductionToPassiveMissionA, nullptr, IntroductionToPassiveMissionB},
    {IntroductionToPassiveMissionB, TapMissionSlot},
    {IntroductionToPassiveMissionOpenTaskbar, MakeSureMissionsAreOpen, IntroductionToPassiveMissionA},
    {IntroductionToPassiveMissionRushA, nullptr, IntroductionToPassiveMissionRushB},
    {IntroductionToPassiveMissionRushB, OfferFreeRushOfAssignment},

    {IntroductionToAmbulanceGarageA, FollowUpGarage},
    {IntroductionToAmbulanceGarageB, FollowUpAmbulanceOffer},
    {IntroductionToAmbulanceGarageC, [] { PerformPlaceAndBuild(AMBULANCE_DEPT); }},
    {IntroductionToAmbulanceGarageD, PerformCurrentDepartmentBuildRush},
    {IntroductionToStaffRecruitmentA, Press<Hud::SHOP>, IntroductionToStaffRecruitmentB},
    {IntroductionToStaffRecruitmentB, [] { SwitchShopTab(StoreOfferType::Recruitment); },
     IntroductionToStaffRecruitmentD},
    {IntroductionToStaffRecruitmentD, GiveFirstRecruit},

    {IntroductionToStaffTrainingA, LeaveMissionsForTraining},
    {IntroductionToStaffTrainingB, OpenMenuFor<IntroductionToStaffTrainingC>},
    {IntroductionToStaffTrainingC, [] { PerformHamburgerMenuItemClick(Hud::STAFFCOLLECTION); }},
    {IntroductionToDepartmentsCustomizationA, OpenMenuFor<IntroductionToDepartmentsCustomizationB>},
    {IntroductionToDepartmentsCustomizationB, OpenSkinsFor<IntroductionToDepartmentsCustomizationC>},

    {IntroductionToEnergyConsumablesA, nullptr, IntroductionToEnergyConsumablesB},
    {IntroductionToEnergyConsumablesB, OpenMenuFor<IntroductionToEnergyConsumablesC>},
    {IntroductionToEnergyConsumablesC, OpenCollectionOnTiredMember},
    {IntroductionToEnergyConsumablesD, FollowUpEnergyAfterTransitions},
    {IntroductionToEnergyConsumablesE, ServeEnergyItem, IntroductionToEnergyConsumablesF},
    {IntroductionToEnergyConsumablesA2, OpenMenuFor<IntroductionToEnergyConsumablesC>},
    {IntroductionToWellDeservedMissionA, Press<Hud::EDITMODE>, IntroductionToWellDeservedMissionB},
    {IntroductionToWellDeservedMissionB, TapFirstSlotOf<BREAK_ROOM>},
};

}  // namespace

// Much of the work happens right here, while the action is being asked for, and such cases return
// an empty action. The cases that return a lambda leave their work until that action is run.
Action VodOdoManager::GetOnOpenAction(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    // Without the fallback to another member, a player who does not own the guide has nobody's
    // energy changed. The step then shares the camera focus of StaffAddButton.
    case StaffRemovalButton: SteOwnedStaffEnergy(kGuideStaffType, false, kTiredGuideEnergy); [[fallthrough]];
    case StaffAddButton: MissionManager::Instance()->CheckInListMissionsForCameraFocus(); return {};
    case CollectCashMissionButton: ShowOperatingRoom(); return {};
    case EnergyOpenStaff: WaitForStaffCollection(); return {};
    // The pop-up is locked as soon as it appears, so the player cannot use it during the step.
    // ReleaseUpgradePopUp unlocks it when the step closes.
    case DepartmentUpgradePopup:
      WaitForPopup<PopUpController>(PopUpSceneIndex::UpgradeConfirmationPopUp,
                                    [](PopUpController& popUp) { popUp.ToggleInteraction(false); });
      return {};
    case AssignStaffToWardClickTasksButton:
    case IntroductionToPassiveMissionOpenTaskbar:
      // These two steps press the button themselves and then close without a tap. Their follow-up
      // checks that the missions did open and requests the next step.
      HospitalTopBarLogic::Instance()->OnButtonClick(Hud::MISSIONS);
      WaitForVododoToLoadAndClose();
      return {};
    case ClaimRewardAfterThirdMission: MakeSureMissionsAreOpen(); return {};
    case IntroductionToBreakRoomD: FocusCameraOnHospitalDepartment(BREAK_ROOM, true); return {};
    case BuyWardPlaceAndBuild: return [] { ChangeCameraMovementInputState(false); };
    // Handed back to be run later, whereas the break room's step above moves the camera at once.
    case AssignStaffToWardClickDepartmentStaffSlot: return [] { FocusCameraOnHospitalDepartment(WARD, true); };
    default: return {};
  }
}

Action VodOdoManager::GetOnCloseAction(const VodOdoDataEntry& row) {
  // Takes the first row for the step, so a second row for the same step would have no effect. A
  // step without a row gets an empty action.
  const FollowUp* followUp = std::ranges::find(kFollowUps, row.godboxid, &FollowUp::step);
  if (followUp == std::end(kFollowUps)) return {};
  // The table is static, so the pointer into it stays valid for as long as the action is kept.
  return {this, [followUp] {
            // The action comes first, so that the next step is requested after the screen it
            // points at has been asked for.
            if (followUp->action) followUp->action();
            if (followUp->next != None) Request(followUp->next);
          }};
}

Event<bool> VodOdoManager::GetCustomBackTransitionAction(const VodOdoDataEntry& row) {
  // Copies the id, because the handler runs after this call and must not depend on the row
  // reference.
  return {this, [id = row.godboxid](bool isInitialized) {
            const auto scenes = SceneTransitionManager::Instance();
            // A back press is dropped while the scene is not initialised or a transition is
            // running.
            if (!isInitialized || !scenes->IsAvailableForTransition()) return;
            // Read before anything is closed, so that the branch below does not depend on what
            // closing a scene does to the pop-ups.
            const bool isPopUpOpen = PopUps().IsAnyActivePopUp();
            // This step clears both layers with one press. For the other steps a press removes one
            // layer: with a pop-up over an additive scene, the first press closes the pop-up and
            // the second the scene.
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

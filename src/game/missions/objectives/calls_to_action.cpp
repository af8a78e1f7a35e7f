// Where a mission's button leads.

#include "game/app_core/input/input_camera.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/naming.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/rows/remote_config_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/rooms/expansion_floor_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/story/mission_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/research_helper.h"
#include "game/research/screens/research_scene_models.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/staff/transfers/staff_transfer_helper.h"
#include "game/staff/transfers/staff_transfer_panel_controller.h"
#include "game/store/economy/crv_player_data_helper.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/scene/store_scene_model.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/time_management/level/time_management_data_model.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

using namespace mission_support;

namespace {

using Call = CallToActionType;

// The backend ids of the store entries that recruit staff.
constexpr int kRecruitmentEntries[] = {100930, 100933, 101495};

// Used where the goal lies in the hospital view itself, which the mission menu would otherwise
// cover.
void CloseTopScene() { Scenes().CloseCurrentAdditiveScene(); }

// Opens a screen in place of the topmost one.
void Open(std::shared_ptr<SceneModel> model, bool showServerOverlay = false) {
  Scenes().AddSceneAsync(std::move(model),
                         {.closeLastAdditiveScene = true, .showServerLoadingOverlay = showServerOverlay});
}

// Leaves the hospital for a mini-game, which returns to the given menu.
void Play(std::shared_ptr<SceneModel> model, MenuBeforeOperationEnum returnTo) {
  // Set before the load, so the menu to return to is already known when the mini-game starts.
  Scenes().menuBeforeOperation = returnTo;
  Scenes().LoadSceneAsync(model->sceneIndex, model);
}

// ---- The store

void OpenDepartmentStore(const View& view, DepartmentType type) {
  // The fallback of both department guides: GuideToConstruction uses it when no such department is
  // being built, and GuideToUpgrade when the hospital owns none.
  const auto model = StoreModel(view);
  model->highlightOfferToFocus = true;
  model->offerToFocus = ExtendedEntryExtensions::StoreEntryForDepartmentType(type, 1);
  model->SetFocusID(StoreOfferType::Departments);
  Open(model);
}

// Opens the store at the recruitment offers and highlights those whose id is in
// kRecruitmentEntries.
void OpenRecruitmentStore(const View& view) {
  const auto model = StoreModel(view);
  model->highlightOfferToFocus = true;
  for (const auto& tab : GameStore::GetActiveHospitalStoreTabs()) {
    if (!tab->HasFocusID(StoreOfferType::Recruitment)) continue;
    model->offersToFocus =
        Where(tab->ExtendedEntries, [](const auto& entry) { return Holds(kRecruitmentEntries, entry->Id); });
    // Only the first tab with the recruitment focus counts, since a later one would overwrite the
    // offers chosen here. If no tab has it, the store still opens with that focus, but no offers
    // are picked out.
    break;
  }
  model->SetFocusID(StoreOfferType::Recruitment);
  Open(model);
}

void OpenGemStore(const View& view) { Open(StoreModel(view, CurrencyTypes::HardCurrency)); }

void OpenItemStore(const View& view) {
  const auto model = StoreModel(view);
  model->SetFocusID(StoreOfferType::Consumables);
  Open(model);
}

// Shown when a donation asks for more of a research resource than the player has. Nothing is
// donated by it, and the player has to press the mission's button again after getting more.
void OfferResearchResources() {
  const auto model = std::make_shared<ResourcesOfferPopUpModel>();
  model->titleTextKey = "Research/Resources_Offer_Title";
  // Accepting and declining both just close the pop-up. What can be bought comes from the offers
  // inserted below.
  model->onAcceptAction = model->onDeclineAction = PopUpManager::CloseCurrentAction();
  ResearchHelper::InsertResearchOffers(*model);
  PopUps().ShowPopUp(model);
}

// ---- Departments

void GuideToConstruction(const View& view, DepartmentType type) {
  // A department already being built comes first: the camera goes to its site, and the store stays
  // closed so that the player does not buy another.
  if (const auto site = view->gridLogic->GetFirstDepartmentOfTypeInConstruction(type)) {
    CloseTopScene();
    view->gridLogic->ZoomToTargetRoom(site->object->WorldPosition());
    return;
  }
  // A lock is lifted before the store opens, so that a mission does not send the player to a
  // department that is still locked.
  if (Profile().IsDepartmentLocked(type)) Profile().DepartmentLock(type, false);
  OpenDepartmentStore(view, type);
}

void GuideToUpgrade(const View& view, DepartmentType type) {
  const auto owned = Where(Profile().GetDepartmentsbyHospital(view->hospitalId),
                           [type](const auto& department) { return department->Type == type; });
  // This must come before the search for the highest level, because max_element on an empty list
  // returns its end, which cannot be dereferenced.
  if (owned.empty()) return OpenDepartmentStore(view, type);
  // Picks the highest level, and the first of several equals: with levels 2, 4 and 4 it is the
  // first 4.
  const auto& best = *std::ranges::max_element(owned, {}, [](const auto& department) { return department->Level; });
  const auto grid = view->gridLogic;
  // Turns the room number into a grid position and reads the slot there. If there is no slot, the
  // menu still closes but the camera stays where it is.
  const auto slot = ItemOr(grid->departmentContainerList, grid->GetGridFromRoomNumber(best->RoomNumber));
  CloseTopScene();
  if (slot) grid->ZoomToTargetRoom(slot->object->WorldPosition());
}

// Runs as a callback after a tutorial step, when the hospital may have changed, so the view, the
// slot, its department and the room type are each checked. If one is missing, nothing is shown.
void ShowExpansionFloorPrerequisites(const View& view) {
  const auto slot = view ? view->gridLogic->GetFirstDepartmentOfType(DepartmentType::EXPANSION_FLOOR, false) : nullptr;
  if (!slot || !slot->currentDepartment) return;
  if (const auto floor = slot->currentDepartment->roomBehaviour.As<ExpansionFloorRoom>()) {
    floor->ShowFloorPrerequisitesScene();
  }
}

// ---- Mini-games

void Operate(const std::string& objectiveId, const MissionDataEntry& row, MenuBeforeOperationEnum returnTo) {
  // Builds the surgery from the mission's row and from the operations filed under the same
  // entryid, then leaves the hospital for it.
  CloseTopScene();
  const auto model = std::make_shared<OperationMainViewModel>();
  // ParseEnum writes the type straight into the model. An objective id that names no operation
  // ends the call here, before a scene is loaded.
  if (!Constants::ParseEnum(objectiveId, model->operationType)) return;
  if (const auto operations = Design().OperationsForMissionsDataMap.Get(row.entryid)) {
    model->difficulty = row.difficulty;
    model->reputation = MissionManager::GetMissionReputation(row);
    model->operationEntryId = row.entryid;
    model->requiredOperationsID = operations->opentriesid;
    model->requiredOperationsDescriptions = operations->briefdescription;
    model->needsStaffEnergy = MissionManager::needsStaffEnergy(row);
    model->unlockedRewardsImgPath = operations->unlockedcontentimgpath;
    model->unlockedRewardsImgBundles = operations->unlockedcontentimgbundle;
    model->unlockedRewardsDescLocKey = operations->unlockedcontentdesckey;
    model->unlockedContentType = operations->unlockedcontenttype;
  } else {
    GameLog::LogError("Critical error, couldn't find data for mission: " + row.entryid);
  }
  Play(model, returnTo);
}

// Starts a time management level whose id is the mission's own entryid, with the row's
// objectiveamount as the score to reach.
void PlayNurseryLevel(const MissionDataEntry& row, MenuBeforeOperationEnum returnTo) {
  const auto model = TimeManagementDataModel::BeginPlay(row.entryid);
  model->difficulty = row.difficulty;
  model->scoreNeeded = row.objectiveamount;
  // Any one sign is enough for a level to count: a playthrough, a score or a claimed mission. A
  // level with no playthroughs and a score of 0 still counts if its mission was claimed.
  model->UnlockFromLevels([](const std::string& id) {
    return Profile().GetTimeManagementPlaythroughts(id) > 0 || Profile().GetTimeManagementScore(id) > 0 ||
           MissionManager::Instance()->MissionHasBeenClaimed(id);
  });
  Play(model, returnTo);
}

// ---- Other features

void GuideToResearch(const View& view, const std::string& topicId, const RowPtr<MissionDataEntry>& row) {
  // The first press on the tutorial mission only sets the flag and uncovers the hospital. With the
  // flag set, later presses go on to the topics or the node.
  if (MissionManager::isResearchTutorialMission(row) && !Profile().StartedResearchTutorialMission) {
    Profile().StartedResearchTutorialMission = true;
    return CloseTopScene();
  }
  if (!ResearchTopicManager::Instance()->IsResearchTopicActive(topicId)) {
    const auto topics = std::make_shared<ResearchTopicsWindowSceneModel>();
    topics->hospitalMainView = view;
    return Open(topics);
  }
  // An active topic is expected to have a node that is running or waiting for its claim. The
  // details need that node's id, so without one the error is logged and no screen opens.
  const auto node = ResearchNodeManager::Instance()->GetFirstRunningOrWaitingForClaimResearchNode();
  if (!node) {
    GameLog::LogErrorFormat(
        "Unable to open research details. Topic {0} is in progress but there is zero tree nodes in progress", topicId);
    return;
  }
  const auto details = std::make_shared<ResearchDetailSceneModel>();
  details->sceneController = view;
  details->nodeId = node->id;
  // Closes all the additive scenes, where Open would close just the topmost.
  Scenes().AddSceneAsync(details, {.closeAllAdditiveScenes = true});
}

void GoToEventWorld() {
  const auto events = MissionEventManager::Instance();
  // From outside, the press only changes the world. The department menu below is opened when the
  // player is already in the event world.
  if (!events->IsInEventWorld) return events->ChangeGameWorld(true, false);
  const auto menu = DepartmentGroupMenuLogic::Instance();
  if (menu && ActiveHospital()) menu->ToggleDepartmentGroup(true);
  CloseTopScene();
}

// Leads to the world map, by way of the world map button's tutorial if that can still be shown.
void GuideToStaffTransfer() {
  CloseTopScene();
  const auto tutorial = VodOdoManager::Instance();
  if (!tutorial->CanExecuteVodOdo(VodOdoID::StaffTransferWorldMapButton)) {
    return MissionManager::GoToWorldMapAndShowTransferTutorial();
  }
  // The move to the map is handed over as the callback of the tutorial request, so it does not
  // happen at once as in the branch above.
  tutorial->RequestVodOdoDisplay(VodOdoID::StaffTransferWorldMapButton, {},
                                 [] { MissionManager::GoToWorldMapAndShowTransferTutorial(); });
}

// Called when the world map has been set up. The panel opens only if the tutorial for the transfer
// tab cannot run and the first transfer mission is completed, whether or not its prize was taken.
void ShowTransfersUnlessTaught() {
  if (VodOdoManager::Instance()->CanExecuteVodOdo(VodOdoID::StaffTransferTabButton)) return;
  if (StaffTransferHelper::IsStaffTransferFirstMissionInState(MissionStates::CompletedWaitPrize) ||
      StaffTransferHelper::IsStaffTransferFirstMissionInState(MissionStates::Completed)) {
    PopUps().ShowPopUp(std::make_shared<StaffTransferPanelPopUpModel>());
  }
}

// Guards the calls that dereference the row. A missing row is logged with the name of the call,
// and the caller then does nothing.
bool HasRow(const RowPtr<MissionDataEntry>& row, std::string_view call) {
  if (!row) GameLog::LogErrorFormat("Call to {0} call to action without mission data", call);
  return row != nullptr;
}

}  // namespace

// Chooses the button from the objective alone. The result is later passed to
// TriggerCallToActionMethod, which does the actual work.
CallToActionType MissionManager::getCallToActionType(ObjectiveFamily family, const std::string& objectiveId,
                                                     ObjectiveAmountDirection direction) {
  using Family = ObjectiveFamily;
  // Surgery and research are tested before the switch, so their answers win over any case below.
  if (isOperationMission(family)) return Call::Operate;
  if (isResearchMission(family)) return Call::Research;
  switch (family) {
    case Family::Statistics:
    // One family of statistics covers many goals, so here the objective id decides where the
    // button leads.
    case Family::HospitalStatistics: return StatisticManager::getCallToActionType(objectiveId);
    case Family::Multiparameter: return MultiParameterStatisticManager::getCallToActionType(objectiveId);
    case Family::Special: return getSpecialCallToAction(objectiveId);
    // Items whose amount has to go down must be used and not bought, so that direction leads to
    // the staff collection. Otherwise the button leads to the item shop.
    case Family::Items: return direction == ObjectiveAmountDirection::Down ? Call::StaffCollection : Call::ItemShop;
    case Family::Departments:
    case Family::DepartmentsLogic:
    case Family::DepartmentsBought: return Call::BuildShop;
    case Family::MissionStates:
    case Family::Narratives:
    case Family::AllMissionStates: return Call::MissionStates;
    case Family::DepartmentsFinish:
    case Family::DepartmentsFilled:
    case Family::CyclesPerDepartment:
    case Family::CyclesPerDepartmentLogic:
    case Family::StaffInBreakRoom:
    case Family::StaffAssignOnDepartment:
    case Family::StaffAssignOnDepartmentLogic: return Call::Manage;
    case Family::Staff: return Call::RecluitmentShop;
    case Family::Episodes: return Call::Watch;
    case Family::Donation: return Call::Donation;
    case Family::DepartmentsUpgraded: return Call::UpgradeShop;
    case Family::StaffTransfer: return Call::StaffTransfer;
    case Family::TimedEvent: return Call::TimedEvent;
    case Family::TimeManagement: return Call::TimeManagement;
    // Max stands for no destination, and TriggerCallToActionMethod does nothing when it gets it.
    default: GameLog::Log("call to action for ObjectiveFamily " + EnumName(family) + " not found"); return Call::Max;
  }
}

// Owning a certain staff member is met in the recruitment shop, and the login through the info
// menu. What is left are the goals of having someone in a room.
CallToActionType MissionManager::getSpecialCallToAction(const std::string& objectiveId) {
  const auto special = Constants::ParseEnum<SpecialTypes>(objectiveId);
  if (special == SpecialTypes::HasDocMiles || special == SpecialTypes::HasParaJames) return Call::RecluitmentShop;
  if (special == SpecialTypes::FBLogin) return Call::FBLoginInfo;
  // Relies on Max being the last name in SpecialTypes. NurseBarryInBreakRoom is 7 and Max is 8, so
  // the nurse gives Manage, and Max itself gives Max. A new goal has to be added before Max to be
  // recognised.
  return special < SpecialTypes::Max ? Call::Manage : Call::Max;
}

void MissionManager::TriggerCallToActionMethod(CallToActionType type, bool fromNarrative,
                                               const std::string& objectiveId, RowPtr<MissionDataEntry> missionData,
                                               bool disasterMission) {
  // The helpers below use the view without checking it, so a missing hospital has to stop the call
  // here.
  const View view = hospitalController;
  if (!view) {
    GameLog::LogError("_hospitalController is null! check the Hospital initialization for Mission Manager!");
    return;
  }
  // A disaster wins over a narrative, so with both flags set the player comes back to the disaster
  // menu. Only the surgery and the time management level use this value, as they are the calls
  // that leave for a mini-game.
  const auto returnTo = disasterMission ? MenuBeforeOperationEnum::Disaster
                        : fromNarrative ? MenuBeforeOperationEnum::Narrative
                                        : MenuBeforeOperationEnum::Missions;
  switch (type) {
    case Call::BuildShop: return GuideToConstruction(view, Constants::ParseEnum<DepartmentType>(objectiveId));
    case Call::UpgradeShop: return GuideToUpgrade(view, Constants::ParseEnum<DepartmentType>(objectiveId));
    case Call::RecluitmentShop: return OpenRecruitmentStore(view);
    case Call::HardCurrencyShop: return OpenGemStore(view);
    case Call::ItemShop: return OpenItemStore(view);
    case Call::Manage:
    // These goals are met in the hospital itself, so uncovering it is all that is needed.
    case Call::OperateScreen: return CloseTopScene();
    case Call::MissionStates:
      // The camera first tries to focus on something for the listed missions. Only if that finds
      // nothing does it show the whole hospital.
      if (!CheckInListMissionsForCameraFocus()) view->gridLogic->ZoomToWholeHospital();
      return CloseTopScene();
    case Call::Info:
    case Call::FBLoginInfo: CloseTopScene(); return view->ShowHospitalInfoMenu();
    case Call::Watch: {
      const auto episodes = std::make_shared<EpisodeCollectionSceneModel>();
      episodes->HospitalController = view;
      return Open(episodes, true);
    }
    case Call::StaffCollection: {
      const auto staff = std::make_shared<StaffCollectionSceneModel>();
      staff->hospitalController = view;
      return Open(staff, true);
    }
    case Call::SocialMission: return Open(std::make_shared<SocialHubSceneModel>());
    case Call::Research: return GuideToResearch(view, objectiveId, missionData);
    case Call::GoToEventWorld: return GoToEventWorld();
    case Call::StaffTransfer: return GuideToStaffTransfer();
    case Call::Operate:
      // The row is dereferenced in the call, so HasRow has to come first. The same holds for the
      // two cases below.
      if (HasRow(missionData, "operate")) Operate(objectiveId, *missionData, returnTo);
      return;
    case Call::TimeManagement:
      if (HasRow(missionData, "time management")) PlayNurseryLevel(*missionData, returnTo);
      return;
    case Call::Donation:
      if (HasRow(missionData, "donation")) donate(*missionData, disasterMission);
      return;
    // Calls without a case, such as CollectReward and Max, do nothing here.
    default: return;
  }
}

// Only an open mission takes the donation, so that a second press costs nothing.
void MissionManager::donate(const MissionDataEntry& row, bool disasterMission) {
  // Uses hospitalController unchecked, relying on the test at the top of
  // TriggerCallToActionMethod.
  const std::string hospitalId = hospitalController->hospitalId;
  const auto disasters = DisasterManager::Instance();
  const auto current = disasters->GetCurrentDisasterMission(hospitalId);
  // A disaster mission is open only if it is the current one of this hospital, has the same id and
  // is still InList. Other missions are looked up by their id and state alone.
  const bool isOpen = disasterMission
                          ? current && current->id == row.entryid && current->missionState == MissionStates::InList
                          : isInState(row.entryid, {MissionStates::InList});
  // The order matters: donationCallToAction takes the goods, so it must not run unless the mission
  // is open. When it answers false nothing was taken, and the mission stays open for another try.
  if (!isOpen || !donationCallToAction(row.objectiveid, row.objectiveamount, row.entryid)) return;
  // Disaster missions are kept by DisasterManager and the others in this class's list, so each is
  // completed by its own keeper.
  if (disasterMission) {
    disasters->MarkCurrentDisasterMissionAsCompleted(hospitalId);
  } else {
    forceCompleteListMission(row.entryid);
  }
}

// Takes the whole amount or nothing, and answers whether it was taken. When the player has too
// little, it offers a way to get more.
bool MissionManager::donationCallToAction(const std::string& objectiveId, int amount, const std::string& location) {
  const auto takeFrom = [&](const auto& good, auto offerMore) {
    if (!good) return false;
    // Having exactly the amount is enough. With 5 asked, a balance of 5 is taken down to 0, while
    // a balance of 4 stays as it is and brings up the offer.
    if (good->CurrentAmount() < amount) {
      offerMore(good->CurrentAmount());
      return false;
    }
    // The amount is passed as a negative change, with the mission's id as the place where it was
    // spent.
    good->Balance(-amount, CrvPlayerDataHelper::Donation, location, Constants::REASON_DONATION);
    return true;
  };
  switch (const auto type = Constants::ParseEnum<DonationTypes>(objectiveId)) {
    case DonationTypes::Stethoscope:
    case DonationTypes::Bloodbag:
    case DonationTypes::Vaccine: {
      // The two enums are matched by name, so these three goods must be spelled the same in
      // DonationTypes and ResearchResourceType.
      const auto resource = Constants::ParseEnum<ResearchResourceType>(EnumName(type));
      return takeFrom(GameData::Items()->Item(Conventions::ResearchItemId(resource)),
                      [](int) { OfferResearchResources(); });
    }
    case DonationTypes::HardCurrency:
      return takeFrom(GameData::Currencies()->Item(CurrencyTypes::HardCurrency),
                      [this](int) { OpenGemStore(hospitalController); });
    case DonationTypes::SoftCurrency:
      // The top-up is given both the price and the current balance, where the other offers ignore
      // the balance.
      return takeFrom(GameData::Currencies()->Item(CurrencyTypes::SoftCurrency),
                      [amount](int balance) { TopUpManager::Instance()->ShowTopUp(amount, balance, nullptr, false); });
    // An id that is no known donation takes nothing and answers false, so the mission is not
    // completed.
    default: return false;
  }
}

// Both actions are put into the model before the load, since the map takes them from there.
void MissionManager::GoToWorldMapAndShowTransferTutorial() {
  const auto model = std::make_shared<WorldMapSceneModel>();
  // Going back loads the hospital with a new view model, because the map is loaded as a scene of
  // its own and not added on top.
  model->OnBackTransitionAction = [] {
    Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
  };
  model->OnPostInitAction = [] { ShowTransfersUnlessTaught(); };
  Scenes().LoadSceneAsync(SceneIndexEnum::WorldMap, model);
}

// Shows the whole hospital, then the expansion tutorial, and after that the prerequisites of the
// expansion floor. Without a hospital it ends at once.
Routine MissionManager::ShowHospitalExpansionTutorialCoroutine() {
  const View view = hospitalController;
  if (!view) co_return;
  view->inputCameraLogic->ZoomOutToWholeHospital(1.5f);
  // Waits for as long as the camera's zoom takes, so that the tutorial does not point at a
  // hospital that is still moving.
  co_await WaitSeconds(view->inputCameraLogic->zoomToWorldTotalTime);
  // The callback holds its own copy of the view, because it can run after this coroutine has ended
  // and its locals are gone.
  VodOdoManager::Instance()->RequestVodOdoInHospital(VodOdoID::HospitalExpansion,
                                                     {this, [view] { ShowExpansionFloorPrerequisites(view); }});
}

}  // namespace game

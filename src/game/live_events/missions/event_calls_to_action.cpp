/*
 * Turns an event mission's objective into the place where the player can work on it: an info
 * pop-up with a shortcut, a surgery model, or the nursery scene. InfoPopUpFor picks the text and
 * the accept action by the objective's id or family and has InfoPopUp build the model. The pop-up
 * and surgery models go back to the caller, while PlayNurseryLevel loads its scene itself. The
 * shortcuts look up the active hospital only when they run.
 */
#include "game/live_events/missions/event_calls_to_action.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/vorlu_game_config.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/remote_config_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/event_support.h"
#include "game/missions/statistics/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/time_management/level/time_management_data_model.h"

namespace game {

using namespace live;

namespace {

// InfoPopUpFor parses a matching id as a StatisticValues name to find its consumable, so an id
// added here must be one of those names and have a consumable type.
constexpr std::array<std::string_view, 4> kItemUseObjectives{"ItemEnergyGoldSpent", "ItemEnergySilverSpent",
                                                             "ItemEnergyNormalSpent", "TrainingUsed"};

void OpenStaffCollection() {
  const auto model = std::make_shared<StaffCollectionSceneModel>();
  model->hospitalController = ActiveHospital();
  Scenes().AddSceneAsync(model);
}

// The slot is looked up at the press, not when the pop-up is built. With no hospital, no grid or
// no department of that type, the press does nothing.
Action PressStatusButtonOf(DepartmentType type) {
  return {kNoOwner, [type] {
            const auto hospital = ActiveHospital();
            const auto slot =
                hospital && hospital->gridLogic ? hospital->gridLogic->GetFirstDepartmentOfType(type, false) : nullptr;
            if (slot && slot->currentDepartment) slot->currentDepartment->OnStatusButtonClick();
          }};
}

std::shared_ptr<SmallPopUpModel> InfoPopUp(const Action& onAccept, const char* descriptionKey,
                                           std::vector<FormatArg> descriptionParams) {
  const auto model = std::make_shared<SmallPopUpModel>();
  model->showWarningIcons = false;
  model->titleTextKey = Constants::eventInfoPopupTitle;
  model->secondaryTitleKey = Constants::eventInfoPopupSubtitle;
  model->buttonAcceptTextKey = Constants::eventInfoPopupButton;
  model->descriptionTextKey = descriptionKey;
  model->descParam = std::move(descriptionParams);
  // The accept action below closes the pop-up itself; the caller's own step is added after that.
  model->closeOnAccept = false;
  model->onAcceptAction = [] {
    PlaySound(AudioEventsType::ButtonSelectHospital);
    PopUps().CloseCurrentPopUp();
  };
  model->onAcceptAction.Add(onAccept);
  return model;
}

}  // namespace

// The two checks by id come before those by family, so an item or energy objective leads to the
// staff collection whatever its family is. After that the family decides how the id is read: as a
// department type for CyclesPerDepartment, as a staff category for StaffInBreakRoom.
std::shared_ptr<SmallPopUpModel> EventCallsToAction::InfoPopUpFor(const ObjectiveFields& objective,
                                                                  bool nameItemsInPlural) {
  const std::string& id = objective.objectiveid;
  const int amount = objective.objectiveamount;
  const Action openStaff = [] { OpenStaffCollection(); };
  if (id == "StaffAtFullEnergy")
    return InfoPopUp(openStaff, Constants::eventPopupRegenerateEnergyDescription, {amount});
  if (Holds(kItemUseObjectives, id)) {
    const ConsumableType kind =
        StatisticManager::getConsumableTypeForStatisticValue(Constants::ParseEnum<StatisticValues>(id));
    // The 2 or 1 only chooses between the plural and the singular name; the objective's amount
    // goes into the description separately. With an amount of 5 and nameItemsInPlural set, the
    // name is asked for with 2, not 5.
    const std::string name = Constants::GetConsumableLocalizedNameByCategory(kind, nameItemsInPlural ? 2 : 1);
    return InfoPopUp(openStaff, Constants::eventPopupItemUseDescription, {name, amount});
  }
  if (objective.objectivefamily == ObjectiveFamily::CyclesPerDepartment) {
    const auto type = Constants::ParseEnum<DepartmentType>(id);
    const auto description = Design().DepartmentDescriptionsDataMap.Get(type);
    // A department without a description row still gets a name, from its category.
    const std::string name =
        description ? Translate(description->departmentname) : Constants::GetDepartmentLocalizedNameByCategory(type);
    return InfoPopUp(PressStatusButtonOf(type), Constants::eventPopupCyclesPerDepartmentDescription, {name, amount});
  }
  if (objective.objectivefamily == ObjectiveFamily::StaffInBreakRoom) {
    const std::string key = ProfileStaffData::GetLocalizationKeyForStaffCategory(
        Constants::ParseEnum<StaffCategory>(id), Pluralization::One);
    return InfoPopUp(PressStatusButtonOf(DepartmentType::BREAK_ROOM), Constants::eventPopupStaffInBreakRoomDescription,
                     {Translate(key)});
  }
  return nullptr;
}

// SurgeryFor passes one row as objective, needs and rewards, so all three belong to the mission
// that missionId names. The objective's id must be the name of an OperationTypes value.
std::shared_ptr<OperationMainViewModel> EventCallsToAction::Surgery(const std::string& missionId, int difficulty,
                                                                    const ObjectiveFields& objective,
                                                                    const StaffRequirementFields& needs,
                                                                    const MissionRewardFields& rewards,
                                                                    const OperationsForMissionDataEntry& operations) {
  const auto model = std::make_shared<OperationMainViewModel>();
  model->operationType = Constants::ParseEnum<OperationTypes>(objective.objectiveid);
  model->difficulty = difficulty;
  model->reputation = MissionManager::GetMissionReputation(rewards.missionrewardtype, rewards.missionrewardamount);
  model->operationEntryId = missionId;
  model->needsStaffEnergy = MissionManager::needsStaffEnergy(needs.staff, needs.staffenergyrequired);
  model->requiredOperationsID = operations.opentriesid;
  model->requiredOperationsDescriptions = operations.briefdescription;
  model->unlockedRewardsImgPath = operations.unlockedcontentimgpath;
  model->unlockedRewardsImgBundles = operations.unlockedcontentimgbundle;
  model->unlockedRewardsDescLocKey = operations.unlockedcontentdesckey;
  model->unlockedContentType = operations.unlockedcontenttype;
  return model;
}

void EventCallsToAction::PlayNurseryLevel(const std::string& missionId, const std::string& levelId, int difficulty,
                                          int scoreNeeded, const std::function<bool(const std::string&)>& hasMet,
                                          const std::string& logPrefix) {
  // The mission's id goes to BeginPlay and the level's id to missionConfigId; the two must not be
  // swapped. Everything has to be set before LoadSceneAsync, which hands the model to the scene
  // that the model itself names.
  const auto model = TimeManagementDataModel::BeginPlay(missionId, logPrefix);
  model->isEvent = true;
  model->missionConfigId = levelId;
  model->difficulty = difficulty;
  model->scoreNeeded = scoreNeeded;
  model->UnlockFromLevels(hasMet);
  Scenes().LoadSceneAsync(model->sceneIndex, model);
}

}  // namespace game

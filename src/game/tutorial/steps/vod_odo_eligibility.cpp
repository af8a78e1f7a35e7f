// Whether a guided step may show now.

#include "engine/base/text.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/prerequisites/department_prerequisite_validation_logic.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/mission_records.h"
#include "game/staff/slots/staff_slot_controller.h"
#include "game/tutorial/steps/scripted_actions.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

using enum VodOdoID;

// The word that ends a row's missions, and the one that ends its states or stands for any hospital.
constexpr std::string_view kNoMission = "None";
constexpr std::string_view kNothing = "NONE";

// A hospital view that is the current scene decides; otherwise the active hospital does. With
// neither, a row passes only if it is open to any hospital.
bool IsInRequiredHospital(const VodOdoDataEntry& row) {
  if (row.availableinhospital == kNothing) return true;
  auto hospital = Scenes().CurrentSceneController.As<HospitalMainViewController>();
  if (!hospital) hospital = ActiveHospital();
  return hospital && hospital->hospitalId == row.availableinhospital;
}

// True unless the guide occupies the first reception slot. A missing reception or slot counts as
// left too. The state is tested before the member's data is read, so an empty slot does not reach
// currentStaffData.
bool HasBarryLeftReception() {
  const auto slot = tutorial::StaffSlotOf(DepartmentType::RECEPTION, 0);
  return !slot || slot->State != StaffSlotController::SlotState::Occupied ||
         slot->currentStaffData->StaffTypeID != tutorial::kGuideStaffType;
}

// Counts rooms in the default hospital, whichever hospital is active; one room of one of these
// types is enough.
bool OwnsAdvancedDepartment() {
  using enum DepartmentType;
  return std::ranges::any_of(
      std::array{EMERGENCY_ROOM, ICU, CLEAN_ROOM, PLASTIC_SURGERY_ROOM},
      [](DepartmentType type) { return Profile().GetOwnedRoomAmount(type, Design().getDefaultHospitalId()) > 0; });
}

bool HasDressedARoom() {
  return std::ranges::any_of(Profile().OwnedDepartmentSkins.Keys(), [](const std::string& id) {
    // The id is lowered first, so "Default" and "default" are both passed over. Owning another
    // skin is not enough: it must be in use at least once.
    return !Contains(ToLower(id), "default") && Profile().GetUsedDepartmentSkinAmount(id) > 0;
  });
}

// One filled place is enough, in a listed mission with this id; kNoStaff marks a place that is
// still empty.
bool HasChosenStaffFor(const std::string& mission) {
  return std::ranges::any_of(Profile().ListMissions, [&](const auto& record) {
    return record->id == mission && std::ranges::any_of(record->staffIds, [](int id) { return id != kNoStaff; });
  });
}

// A step that places one kind of room must not take over the placing of another.
bool IsForAnotherRoom(VodOdoID id) {
  constexpr std::pair<VodOdoID, DepartmentType> kPlacings[] = {
      {DepartmentSelectionButton, DepartmentType::OPERATING_ROOM},
      {BuyWardPlaceAndBuild, DepartmentType::WARD},
      {IntroductionToAmbulanceGarageC, DepartmentType::AMBULANCE_DEPT}};
  const auto hospital = ActiveHospital();
  for (const auto& [step, room] : kPlacings) {
    // A step in the table is held back unless the hospital is placing exactly its room. While an
    // operating room is being placed, BuyWardPlaceAndBuild gets true here. A step outside the
    // table is not held back at all.
    if (step == id) return !hospital || hospital->selectionTargetRoom != room;
  }
  return false;
}

// Whether the player has already done what the step would teach.
bool HasFulfilledConditionsPreviously(const VodOdoDataEntry& row) {
  const VodOdoID id = row.godboxid;
  // The hospital is tested first because HasBarryLeftReception also answers true when there is
  // none, and the step would then count as done.
  if (id == StaffRemovalButton && tutorial::RequireHospital() && HasBarryLeftReception()) return true;
  // The range relies on the enum keeping the break-room steps A to E next to each other and in
  // order. F and G lie outside it and go on to the mission test below.
  if (id == StaffAddButton || (id >= IntroductionToBreakRoomA && id <= IntroductionToBreakRoomE)) {
    return tutorial::IsStaffSlotInDepartmentOccupied(DepartmentType::BREAK_ROOM, 0);
  }
  if (id == DepartmentContentUnlocker) return OwnsAdvancedDepartment();
  // Here a yes is final, but a no still goes on to the mission test at the end. Steps that return
  // their test directly skip that.
  if (id == IntroductionToAmbulanceGarageA &&
      Profile().GetOwnedRoomAmount(DepartmentType::AMBULANCE_DEPT, Design().getDefaultHospitalId()) > 0)
    return true;
  if (id == IntroductionToDepartmentsCustomizationA && HasDressedARoom()) return true;
  if (id == AssignStaffToWardClickDepartmentStaffSlot)
    return tutorial::IsStaffSlotInDepartmentOccupied(DepartmentType::WARD, 0);
  if (id == IntroductionToPrerequisitesC) return std::ranges::any_of(row.missionrequriementid, HasChosenStaffFor);
  // Counts as done on the hospital's main view, so this step can show on other screens only.
  if (id == IntroductionToEnergyConsumablesA2) return Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView);
  // One completed mission in the list is enough to count the step as done. Either of the two
  // closing words ends the search, so names after it are not asked about.
  for (const std::string& mission : row.missionrequriementid) {
    if (mission == kNoMission || mission == "Completed") break;
    if (MissionManager::Instance()->MissionHasBeenCompleted(mission)) return true;
  }
  return false;
}

// An unknown name is logged and then passes, so that a misspelt row does not block its step for
// good. "None" and an empty list pass as well.
bool CheckVododoRequirementIds(const VodOdoDataEntry& row) {
  return std::ranges::all_of(row.godboxrequirementid, [&](const std::string& name) {
    const auto step = EnumFromName<VodOdoID>(name);
    if (!step) GameLog::LogErrorFormat("The guided step {0} requires the unknown step {1}", row.godboxid, name);
    return !step || step == None || Profile().HasVodOdoBeenSeen(*step);
  });
}

bool canExecuteVodOdoForDepartmentPrerequisites(DepartmentType type, const std::string& hospitalId) {
  const auto department = Design().RoomsTypeDataMap.Get(type);
  // A type without a row in the design data has no prerequisites to test and is refused.
  if (!department) return false;
  DepartmentPrerequisiteValidationLogic validation;
  validation.InitPrerequisitesData(department, 1, hospitalId);
  return validation.AreAllPrerequisitesDone();
}

// Decides for a step whose missions end in "None".
bool HasFulfilledCustomConditions(const VodOdoDataEntry& row) {
  switch (row.godboxid) {
    case MissionStructureButton: return SecondaryMissionManager::Instance()->canShowSecondaryMissions();
    case DepartmentContentUnlocker:
      return canExecuteVodOdoForDepartmentPrerequisites(DepartmentType::EMERGENCY_ROOM,
                                                        Design().getDefaultHospitalId());
    // This path returns before the requirement test at the end of AreMissionsReady, so a step that
    // depends on earlier steps has to ask for it here.
    case BuyWardIntro: return CheckVododoRequirementIds(row);
    default: return true;
  }
}

bool IsMissionInRequiredState(const std::string& mission, const std::string& state, bool checkCompleted) {
  const auto story = MissionManager::Instance();
  const bool wantsCompleted = state == EnumName(MissionStates::Completed);
  const bool running = story->isMissionActive(mission) || PassiveMissionManager::Instance()->isMissionInList(mission) ||
                       SecondaryMissionManager::Instance()->isMissionInList(mission);
  // A mission that none of the three managers lists can match "Completed" alone, and for that it
  // need only have been seen. Even "Any" fails for it, since that word is tested further down.
  if (!running) return wantsCompleted && story->MissionHasBeenSeen(mission);
  if (state == "Any" || state.empty()) return true;
  // For a listed mission, checkCompleted demands real completion, where otherwise having been seen
  // is enough. A miss here still goes on to compare the state's name.
  if (wantsCompleted && (checkCompleted ? story->MissionHasBeenCompleted(mission) : story->MissionHasBeenSeen(mission)))
    return true;
  return tutorial::MissionStateName(mission) == state;
}

// One listed mission in its required state is enough, but the entry mission, if given, must be in
// the list too. If M1 is in its state and the request comes from M3, which is not listed, the
// answer is false.
bool AreMissionsReady(const VodOdoDataEntry& row, const std::string& entryMission, bool checkCompleted) {
  bool anyMatches = false;
  bool comesFromListedMission = entryMission.empty();
  for (size_t i = 0; i < row.missionrequriementid.size(); ++i) {
    const std::string& mission = row.missionrequriementid[i];
    // Either closing word hands the decision over at once. Matches found earlier in the row are
    // dropped, and the entry mission no longer matters.
    if (mission == kNoMission) return HasFulfilledCustomConditions(row);
    // The two lists are paired by index. A mission without a state is skipped, so it also cannot
    // count as the entry mission.
    if (i >= row.missionstatusrequired.size()) {
      GameLog::LogErrorFormat("The guided step {0} names no state for the mission {1}", row.godboxid, mission);
      continue;
    }
    const std::string& state = row.missionstatusrequired[i];
    if (state == kNothing) return HasFulfilledCustomConditions(row);
    anyMatches |= IsMissionInRequiredState(mission, state, checkCompleted);
    comesFromListedMission |= mission == entryMission;
  }
  return anyMatches && comesFromListedMission && CheckVododoRequirementIds(row);
}

}  // namespace

bool VodOdoManager::CanExecuteVodOdo(VodOdoID id, const std::string& entryMission,
                                     RowPtr<VodOdoDataEntry> /*vodOdoData*/, bool checkCompleted) {
  // One step at a time: while a step is requested, no other is admitted.
  if (IsThereAVododoRequested()) return false;
  const auto row = Design().VododoDataMap.Get(id);
  if (!row) {
    GameLog::LogError("There is no godbox data for type: " + EnumName(id));
    return false;
  }
  if (Profile().HasVodOdoBeenSeen(id) || !IsInRequiredHospital(*row) || IsForAnotherRoom(id)) return false;
  // With checkCompleted the caller wants a completed mission to admit the step.
  // HasFulfilledConditionsPreviously would turn the step away for that same completion, so it is
  // left out.
  if (!checkCompleted && HasFulfilledConditionsPreviously(*row)) return false;
  return AreMissionsReady(*row, entryMission, checkCompleted);
}

}  // namespace game

/*
 * Fills the staff cards of a mission, keeps the mission's two bonus totals in step with the chosen
 * staff, and takes that staff out of their departments when the mission starts. The shared state
 * is the mission's own list of staff ids: init binds the base class to it and may clear entries,
 * and every later sum reads it afresh through Members. init has to run first, because it stores
 * the mission, the hospital and the callback that the other methods rely on. Each change of staff
 * ends in setStaffStatsBonuses, which writes the totals and then notifies the owner.
 */
#include "game/mission_screens/panel/mission_staff_controller.h"

#include "game/app_core/util/game_log.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/passive/passive_mission_status.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

// Gives null for a negative id and for an id that the profile no longer knows, so callers need a
// single null test for an empty slot.
std::shared_ptr<ProfileStaffData> MemberOf(int staffId) {
  return staffId >= 0 && Profile().HasStaffProfileDataById(staffId) ? Profile().GetStaffProfileDataByID(staffId)
                                                                    : nullptr;
}

// Puts a dormant mission back in the list with this slot empty, and saves at once. staffId is a
// reference into the mission data, so clearing it changes the mission itself. In any other state
// nothing is touched.
void RepairIfDormant(PassiveMissionStatus& status, int& staffId) {
  if (status.passiveMissionState != PassiveMissionStates::Dormant) return;
  GameLog::LogError("Passive mission in list but is in dormant state, fix the state");
  status.passiveMissionState = PassiveMissionStates::InList;
  staffId = kNoStaff;
  Profile().changePassiveMissionState(status.id, status);
  SaveProfile();
}

}  // namespace

void MissionStaffController::init(std::vector<StaffCategory> categories, std::vector<TrainingItemTypes> stats,
                                  std::shared_ptr<ProfileMissionDataBase> missionData,
                                  std::shared_ptr<PassiveMissionStatus> status,
                                  Ref<HospitalMainViewController> hospitalController, Action onStaffUpdateButtonLogic,
                                  bool canChangeStaff) {
  _missionData = missionData;
  _hospitalController = hospitalController;
  BindTask(std::move(categories), std::move(stats), {missionData, &missionData->staffIds});
  for (int slot = 0; slot < std::ssize(_staffCardsCreated); ++slot) {
    // A card needs both an active slot and an entry in the id list. With three active slots and
    // two ids, the third card is hidden, and the list is not read past its end.
    const bool isUsed = slot < _activeSlots && slot < std::ssize(missionData->staffIds);
    _staffCardsCreated[slot]->SetActive(isUsed);
    if (!isUsed) continue;

    int& staffId = missionData->staffIds[slot];
    StaffSlotSetup setup = SetupForSlot(slot);
    setup.hospitalController = hospitalController;
    setup.currentStaffData = MemberOf(staffId);
    // While the staff is locked, an empty slot of a passive mission still takes input, but a
    // filled one does not.
    setup.hasCollision = canChangeStaff || (status && !setup.currentStaffData);
    // Only an editable mission drops a member who is gone, busy, in transfer or in another
    // hospital. A locked mission keeps its members, since being assigned is their normal state
    // there.
    if (canChangeStaff && !(setup.currentStaffData && IsFree(*setup.currentStaffData))) {
      staffId = kNoStaff;
      setup.currentStaffData = nullptr;
    } else if (status && !setup.currentStaffData) {
      RepairIfDormant(*status, staffId);
    }
    _staffCardsCreated[slot]->initForSelection(std::move(setup));
  }
  // The callback must be stored before the sums, because setStaffStatsBonuses ends by calling it.
  // The owner therefore gets a first update during init.
  onStaffStatsChange = std::move(onStaffUpdateButtonLogic);
  setStaffStatsBonuses();
}

std::string MissionStaffController::HospitalId() const {
  return _hospitalController ? _hospitalController->hospitalId : "";
}

// Without a hospital the last test is skipped, so staff of any hospital qualifies.
bool MissionStaffController::IsFree(const ProfileStaffData& member) const {
  return !MissionManager::isStaffAssigned(member.StaffID) && !member.IsBeingTransfered() &&
         (HospitalId().empty() || HospitalId() == member.InHospitalId);
}

std::vector<std::shared_ptr<ProfileStaffData>> MissionStaffController::Members() const {
  std::vector<std::shared_ptr<ProfileStaffData>> members;
  // The conditional yields a copy of the id list, or an empty list before init, so the loop does
  // not depend on the mission's list staying unchanged.
  for (const int staffId : _missionData ? _missionData->staffIds : std::vector<int>()) {
    if (auto member = MemberOf(staffId)) members.push_back(std::move(member));
  }
  return members;
}

void MissionStaffController::onStaffSelected(int slot, std::shared_ptr<ProfileStaffData> staffData) {
  // The base class handles the change first, so that the sums that follow see the new staff.
  BaseStaffController::onStaffSelected(slot, std::move(staffData));
  setStaffStatsBonuses();
}

void MissionStaffController::clearAllStaff() {
  BaseStaffController::clearAllStaff();
  setStaffStatsBonuses();
}

void MissionStaffController::setStaffStatsBonuses() {
  if (!_missionData) return;
  // Both sums start from zero on each call, so repeated calls do not pile up. Members with skill
  // boosts of 0.1 and 0.05 give 0.15 every time.
  float skill = 0;
  float empathy = 0;
  for (const auto& member : Members()) {
    skill += member->getTrainingStatBoostForCurrentLevel(TrainingItemTypes::Skill);
    empathy += member->getTrainingStatBoostForCurrentLevel(TrainingItemTypes::Empathy);
  }
  _missionData->totalStaffSkillBonusFactor = skill;
  // The perk is added once per mission, not per member, and counts even when no staff is chosen.
  _missionData->totalEmpathySkillBonusFactor =
      empathy + PerksHelper::GetPerkBonus(GamePerks::LowerMissionTimes, HospitalId());
  onStaffStatsChange();
}

void MissionStaffController::OnMissionStart() {
  for (const auto& member : Members()) {
    const auto room = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(member->StaffID);
    // The view comes from the hospital of the member's room, which need not be the one given to
    // init. Members without a department, or whose hospital has no view, are skipped.
    const auto view = room ? HospitalPresenter::GetHospital(room->HospitalId) : nullptr;
    if (view) view->RemoveStaffFromDepartment(room->RoomNumber, member->StaffID);
  }
}

}  // namespace game

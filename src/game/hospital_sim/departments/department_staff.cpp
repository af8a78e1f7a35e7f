/*
 * Keeps a department's staff and the figures that follow from them: the efficiency in percent and
 * the skill and empathy bonus factors. The staff list itself lives in the profile record. Joining
 * and leaving change that record first and then bring the totals, the energy regenerator, the room
 * behaviour, the icons and the analytics into line. The new efficiency is passed to the room
 * behaviour, which may start a working cycle, and is saved in the record. The edit slots are a
 * second way in and out, and their success is judged by what the record holds afterwards.
 */
#include "game/hospital_sim/departments/department_object_logic.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/rooms/room_behaviour_base.h"
#include "game/hospital_sim/staffing/department_edit_staff_logic.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/rooms/department_efficiency_logic.h"
#include "game/hospital_view/rooms/department_population_logic.h"
#include "game/hospital_view/rooms/department_ui_config.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {
namespace {

// What one member able to work adds to the total. Divided by the number of slots, the total
// becomes a percentage.
constexpr float kEfficiencyPerMember = 100;

}  // namespace

int DepartmentObjectLogic::CurrentCharacterNumber() const {
  return profileDepartmentData ? static_cast<int>(profileDepartmentData->StaffData.size()) : 0;
}

int DepartmentObjectLogic::StaffSlots() const {
  return departmentData ? getStaffSlots(*departmentData, currentLevel) : 0;
}

// Judged by this department's own energy consumption, so the same member may be able to work in
// one room and not in another.
bool DepartmentObjectLogic::CanWork(const ProfileStaffData& staff) const {
  return staff.hasEnoughEnergyToBeAssigned(getEnergyConsumption(), false);
}

bool DepartmentObjectLogic::IsHospitalInEditMode() const { return getSceneController()->isInEditMode; }

std::vector<int> DepartmentObjectLogic::GetStaffAssignedToSelectedRoom() const {
  return profileDepartmentData ? profileDepartmentData->StaffData : std::vector<int>();
}

// Both parts of the address are compared, so a room with the same number in another hospital does
// not match.
bool DepartmentObjectLogic::IsStaffAssignedToDepartment(int staffId) const {
  const auto workplace = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId);
  return workplace && workplace->HospitalId == HospitalId() && workplace->RoomNumber == RoomNumber();
}

// Adds to the efficiency total and the bonus factors without clearing them, so it relies on their
// starting at zero; a second call would count the same members twice. UpdateStaffEfficiency and
// refreshCurrentStaffStatsBonusFactor are the versions that can be repeated.
void DepartmentObjectLogic::GetCurrentLevelAndStaffFromProfile() {
  if (!profileDepartmentData) return;
  currentLevel = profileDepartmentData->Level;
  currentPerkLevel = profileDepartmentData->PerkLevel;
  // Walks a copy of the list, because the loop may remove ids from the record as it goes.
  for (const int staffId : GetStaffAssignedToSelectedRoom()) {
    if (const auto staff = Profile().GetStaffProfileDataByID(staffId)) {
      if (CanWork(*staff)) _charTotalEfficiency += kEfficiencyPerMember;
      UpdateBonusFactors(staff, true);
      continue;
    }
    GameLog::LogErrorFormat(
        "[DepartmentObjectLogic] GetCurrentLevelAndStaffFromProfile() profileStaffData null for department {0} in pos "
        "{1}. Will remove the staff that is no longer owned.",
        departmentType, RoomNumber());
    AnalyticsManager::generalErrorTimeOut(getSceneController()->LoadingTime(), "loadMenuHospitalInit");
    // Goes straight to the profile: this id added nothing to the totals, so there is nothing to
    // take back from them.
    ProfileManager::Instance()->RemoveStaffToDepartment(HospitalId(), RoomNumber(), staffId);
  }
}

// ---- Efficiency

void DepartmentObjectLogic::CalculateEfficiency() {
  const int slots = departmentType == DepartmentType::RESEARCH_DEPT ? 0 : StaffSlots();
  currentStaffEfficiency = slots > 0 ? std::floor(_charTotalEfficiency / static_cast<float>(slots)) : 0;
}

// Passes the new figure to the room behaviour. During construction the figure is still worked out
// but goes no further. At 0 the behaviour is told but no cycle is started; anything above 0 puts
// the room into the working state.
void DepartmentObjectLogic::UpdateCurrentEfficiency() {
  if (departmentType == DepartmentType::RESEARCH_DEPT) return;
  CalculateEfficiency();
  if (state == DepartmentState::OnConstruction || !roomBehaviour) return;
  roomBehaviour->UpdateEfficiency(currentStaffEfficiency, currentLevel);
  if (currentStaffEfficiency > 0) StartWorkingCycle(roomBehaviour->OnFastSimulation());
}

void DepartmentObjectLogic::SaveEfficiency() {
  // The efficiency was already floored, so the conversion to a whole number loses nothing.
  if (profileDepartmentData) profileDepartmentData->Efficiency = TruncateToInt(currentStaffEfficiency);
}

// Starts again from zero, so it may be called as often as needed after energy levels change. Ids
// without staff data count as unable to work.
void DepartmentObjectLogic::UpdateStaffEfficiency() {
  if (!profileDepartmentData) return;
  _charTotalEfficiency = 0;
  for (const int staffId : profileDepartmentData->StaffData) {
    const auto staff = Profile().GetStaffProfileDataByID(staffId);
    if (staff && CanWork(*staff)) _charTotalEfficiency += kEfficiencyPerMember;
  }
  if (roomBehaviour) roomBehaviour->checkForEnergyNotifications();
  UpdateCurrentEfficiency();
  SaveEfficiency();
}

void DepartmentObjectLogic::RemoveExhaustedStaff() {
  if (roomBehaviour) roomBehaviour->RemoveExhaustedStaff();
}

// ---- Joining and leaving

bool DepartmentObjectLogic::CanAddCharacterToRoom() const {
  return !IsClosedForWorks() && CurrentCharacterNumber() < StaffSlots();
}

// Energy is checked only for rooms that remove exhausted staff by themselves. Elsewhere a tired
// member may join: they take up a slot but add nothing to the efficiency until they can work.
bool DepartmentObjectLogic::CanAddCharacterToRoom(int staffId) const {
  if (!CanAddCharacterToRoom()) return false;
  return !roomBehaviour || !roomBehaviour->AutoRemoveExhaustedStaff() || roomBehaviour->HasStaffEnoughEnergy(staffId);
}

bool DepartmentObjectLogic::AddCharacterToRoom(int staffId) {
  const auto staff = Profile().GetStaffProfileDataByID(staffId);
  if (!staff || !CanAddCharacterToRoom(staffId)) {
    GameLog::LogWarning("Can't add character to room. Not enough free slots or character has not enough energy!");
    return false;
  }
  // The record is changed first. If the profile refuses, the method leaves before any total, icon
  // or listener has been touched.
  if (!ProfileManager::Instance()->AddStaffToDepartment(HospitalId(), RoomNumber(), staffId)) return false;
  // Called while the efficiency and the bonus factors still have their values from before the
  // change; RemoveStaffToDepartment keeps the same order.
  if (roomBehaviour) roomBehaviour->CacheGeneratedResource();

  // Read after the member was added, so it includes them, and the code takes them to be the last:
  // a third member gives a count of 3 and slot 2.
  const int count = CurrentCharacterNumber();
  if (CanWork(*staff)) _charTotalEfficiency += kEfficiencyPerMember;
  getSceneController()->staffEnergyRegenerator->onStaffAssignedToTask(staff);
  UpdateBonusFactors(staff, true);
  if (roomBehaviour) roomBehaviour->onStaffAdded(staff, count - 1);
  ShowStaffIcon(count - 1, *staff);
  if (const auto figures = PopulationLogicHandler()) figures->OnStaffAdded(count, departmentData);
  UpdateCurrentEfficiency();
  SaveEfficiency();

  // Comes after UpdateCurrentEfficiency because it reports the efficiency with the new member
  // included.
  AnalyticsManager::ManagementAssignStaff(staff->StaffTypeID, fmt::format("{}{}", HospitalId(), RoomNumber()),
                                          currentStaffEfficiency, count);
  ReportStaffMove(*staff, true);
  return true;
}

void DepartmentObjectLogic::RemoveStaffToDepartment(int staffId) {
  if (CurrentCharacterNumber() == 0) return;
  // Gives the slot the member had. A negative answer means that nobody was removed, and nothing
  // else may change then.
  const int slot = ProfileManager::Instance()->RemoveStaffToDepartment(HospitalId(), RoomNumber(), staffId);
  if (slot < 0) return;
  if (roomBehaviour) roomBehaviour->CacheGeneratedResource();

  // May be null for a member who is no longer owned. Their slot is still freed, while the steps
  // that need staff data are skipped.
  const auto staff = Profile().GetStaffProfileDataByID(staffId);
  // A provisional figure, kept from going below zero; the recount further down replaces it.
  if (staff && CanWork(*staff)) _charTotalEfficiency = std::max(_charTotalEfficiency - kEfficiencyPerMember, 0.0f);
  getSceneController()->staffEnergyRegenerator->onStaffUnassignedFromTask(staff);
  UpdateBonusFactors(staff, false);
  if (roomBehaviour && staff) roomBehaviour->onStaffRemoved(staff);
  // The slot is the member's old place, while the count is already the reduced one: when the first
  // of three leaves, this passes slot 0 and count 2.
  if (EfficiencyWidget()) EfficiencyWidget()->HideStaffIcons(slot, CurrentCharacterNumber(), StaffSlots());
  if (const auto figures = PopulationLogicHandler()) figures->OnStaffRemoved(CurrentCharacterNumber());
  // Counted afresh: the member may have joined with energy and be leaving without, or the other way round.
  UpdateStaffEfficiency();
  if (staff) ReportStaffMove(*staff, false);
}

void DepartmentObjectLogic::RemoveStaff() {
  // A copy, since each removal changes the list in the record. Going from last to first means that
  // nobody still seated has to move up: of three members, slot 2 empties first, then 1, then 0.
  const std::vector<int> staffIds = GetStaffAssignedToSelectedRoom();
  for (auto id = staffIds.rbegin(); id != staffIds.rend(); ++id) RemoveStaffToDepartment(*id);
}

bool DepartmentObjectLogic::externalAddCharacterToRoom(int staffId) {
  const auto staff = Profile().GetStaffProfileDataByID(staffId);
  if (!staff || !IsRealRoom()) return false;
  // The current count is also the index of the first free slot: with two members seated, the new
  // one is offered slot 2.
  uiConfig->editStaffLogic->onExternalStaffChange(CurrentCharacterNumber(), staff);
  // The slots may turn the member down, so the answer is read from the record and not assumed.
  return Holds(profileDepartmentData->StaffData, staffId);
}

// A member who is not here, or a room without a record, counts as success, since the wanted result
// already holds.
bool DepartmentObjectLogic::externalRemoveCharacterFromRoom(int staffId) {
  if (!profileDepartmentData) return true;
  const std::vector<int>& staffIds = profileDepartmentData->StaffData;
  const auto place = std::ranges::find(staffIds, staffId);
  if (place == staffIds.end()) return true;
  // A null member stands for emptying the slot. The index is worked out before the call because
  // the call may change the list; the check after it reads the same list by reference and so sees
  // the result.
  uiConfig->editStaffLogic->onExternalStaffChange(static_cast<int>(place - staffIds.begin()), nullptr);
  return !Holds(staffIds, staffId);
}

void DepartmentObjectLogic::ReportStaffMove(const ProfileStaffData& staff, bool entering) const {
  const auto row = staff.DesignRow();
  if (!row) return;
  using enum AnalyticsManager::StaffMovementReason;
  const bool isBreakRoom = DepartmentsHelper::IsLikeType(departmentType, DepartmentType::BREAK_ROOM);
  const auto reason =
      isBreakRoom ? (entering ? BreakRoomEnter : BreakRoomExit) : (entering ? DepartmentEnter : DepartmentExit);
  AnalyticsManager::StaffMoved(staff.StaffTypeID, row->staffrank, TruncateToInt(staff.EnergyCurrentFloat), reason,
                               GetDepartmentAnalyticEventName());
}

void DepartmentObjectLogic::ShowStaffIcon(int slot, const ProfileStaffData& staff) {
  const auto row = staff.DesignRow();
  if (!row || !EfficiencyWidget()) return;
  EfficiencyWidget()->ShowStaffIcon(slot, staff.GetEfficiencyIconPath(), container->GetNewAssetLoader(),
                                    row->staffrank);
}

// ---- Training bonuses

void DepartmentObjectLogic::UpdateBonusFactors(const std::shared_ptr<ProfileStaffData>& staff, bool isStaffAssigned) {
  const DepartmentLogicType kind = departmentData->departmentlogictype;
  if (!staff || kind == DepartmentLogicType::EnergyRegenerator || kind == DepartmentLogicType::Research) return;
  updateCurrentStaffStatsBonusFactor(*staff, isStaffAssigned, TrainingItemTypes::Skill);
  updateCurrentStaffStatsBonusFactor(*staff, isStaffAssigned, TrainingItemTypes::Empathy);
}

void DepartmentObjectLogic::updateCurrentStaffStatsBonusFactor(const ProfileStaffData& profileStaffData,
                                                               bool isStaffAssigned, TrainingItemTypes trainingStat) {
  float& factor =
      trainingStat == TrainingItemTypes::Skill ? currentStaffSkillBonusFactor : currentStaffEmpathyBonusFactor;
  // The boost is the one for the member's present level. If it has changed since they joined,
  // subtracting it would not undo what was added; refreshCurrentStaffStatsBonusFactor rebuilds the
  // sums from zero instead.
  const double boost = profileStaffData.getTrainingStatBoostForCurrentLevel(trainingStat);
  // Rounding to thousandths keeps small float errors from piling up as staff come and go: 0.1 plus
  // 0.05 becomes 150 thousandths, stored as 0.15, and taking 0.05 away leads back to 0.1.
  const double thousandths = std::round((factor + (isStaffAssigned ? boost : -boost)) * 1000);
  factor = std::max(0.0f, static_cast<float>(thousandths / 1000));
  if (uiConfig && IsHospitalInEditMode()) uiConfig->onToggleStaffStatsBoosts(trainingStat, factor, isStaffAssigned);
}

void DepartmentObjectLogic::refreshCurrentStaffStatsBonusFactor() {
  currentStaffSkillBonusFactor = 0;
  currentStaffEmpathyBonusFactor = 0;
  for (const int staffId : GetStaffAssignedToSelectedRoom())
    UpdateBonusFactors(Profile().GetStaffProfileDataByID(staffId), true);
}

void DepartmentObjectLogic::onStaffTrain() {
  if (roomBehaviour) roomBehaviour->onStaffTrain();
}

// ---- Edit mode

void DepartmentObjectLogic::ToggleEditMode(bool enable) {
  // Rooms closed for construction or an upgrade are skipped for switching off as well as for
  // switching on.
  if (!IsRealRoom() || !uiConfig || IsClosedForWorks()) return;
  // A room that opens while it is still being initialised has no slots yet.
  if (!uiConfig->editStaffLogic->departmentObjectLogic) return;
  ShowGroup(&DepartmentUiConfig::roomEditGroup, enable);
  // The room's own button and the edit slots take turns: one is active while the other is not.
  departmentImageButton->SetActive(!enable);
  if (enable) {
    // The slots are prepared for the number of seats at the current level before the bonuses are
    // shown.
    uiConfig->editStaffLogic->initForEditMode(StaffSlots());
    const bool hasStaff = CurrentCharacterNumber() > 0;
    uiConfig->onToggleStaffStatsBoosts(TrainingItemTypes::Skill, currentStaffSkillBonusFactor, hasStaff);
    uiConfig->onToggleStaffStatsBoosts(TrainingItemTypes::Empathy, currentStaffEmpathyBonusFactor, hasStaff);
  } else {
    uiConfig->editStaffLogic->onDisableEditMode();
  }
  uiConfig->onToggleEditMode(enable);
}

void DepartmentObjectLogic::RedrawEditSlots() {
  // Outside edit mode there is nothing to redraw. The second test skips rooms whose slots have not
  // been linked to a department yet, as in ToggleEditMode.
  if (IsHospitalInEditMode() && uiConfig->editStaffLogic->departmentObjectLogic)
    uiConfig->editStaffLogic->setStaffSlots();
}

}  // namespace game

// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_sim/flow/patient_path_helper.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_sim/rooms/daily_grind_room.h"
#include "game/hospital_sim/rooms/room_behaviour_base.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"

namespace game {

void HospitalSimulationManager::Init() {
  Pending("HospitalSimulationManager::Init");
}

void HospitalSimulationManager::StartSimulation() {
  Pending("HospitalSimulationManager::StartSimulation");
}

// The result is a null pointer, so a caller has to test it before reaching through it.
std::shared_ptr<HospitalFlowParameters> HospitalFlowManager::FlowManager(const std::string& hospitalId) {
  Pending("HospitalFlowManager::FlowManager");
  return {};
}

void HospitalFlowManager::Subscribe(Ref<HospitalMainViewController> sceneController) {
  Pending("HospitalFlowManager::Subscribe");
}

void HospitalFlowManager::ResetHospitalsRunningInstances() {
  Pending("HospitalFlowManager::ResetHospitalsRunningInstances");
}

// False here agrees with the empty list from GetPatientPathWarnings; the two answers must stay
// consistent, since a caller may use one to decide whether to read the other.
bool PatientPathHelper::HasPatientPathWarning(const std::string& hospitalId) {
  Pending("PatientPathHelper::HasPatientPathWarning");
  return false;
}

std::vector<RoomDiagnosticWarning> PatientPathHelper::GetPatientPathWarnings(const std::string& hospitalId) {
  Pending("PatientPathHelper::GetPatientPathWarnings");
  return {};
}

// The result is zero, so a caller must not use it as a divisor without a check.
float RoomBehaviourBase::GetWorkingCycleTime() {
  Pending("RoomBehaviourBase::GetWorkingCycleTime");
  return 0;
}

TimeSpan RoomBehaviourBase::GetWorkingCycleTimeLeft() {
  Pending("RoomBehaviourBase::GetWorkingCycleTimeLeft");
  return {};
}

// A bonus of zero adds nothing when it is applied as an extra share of a base amount.
float RoomBehaviourBase::GetTotalBonusPercent() {
  Pending("RoomBehaviourBase::GetTotalBonusPercent");
  return 0;
}

bool RoomBehaviourBase::CanBeRushed() {
  Pending("RoomBehaviourBase::CanBeRushed");
  return false;
}

// Cash generator rooms have an OnFinishedState of their own, which moves to EndCycle and does not
// call this one.
void RoomBehaviourBase::OnFinishedState(bool rushed) {
  Pending("RoomBehaviourBase::OnFinishedState");
}

// The answer is false whatever staffId is passed, so callers take the path for too little energy.
bool RoomBehaviourBase::HasStaffEnoughEnergy(int staffId) {
  Pending("RoomBehaviourBase::HasStaffEnoughEnergy");
  return false;
}

// Cash generator rooms answer this themselves, from their new and banked cycles.
bool RoomBehaviourBase::canDoCollectClick() {
  Pending("RoomBehaviourBase::canDoCollectClick");
  return false;
}

void RoomBehaviourBase::ClearCollectedCash() {
  Pending("RoomBehaviourBase::ClearCollectedCash");
}

void DailyGrindRoom::ChangeRoomStatus(GrindRoomState state) {
  Pending("DailyGrindRoom::ChangeRoomStatus");
}

void DailyGrindRoom::StartNewCycle() {
  Pending("DailyGrindRoom::StartNewCycle");
}

// Returns an empty reference, which a caller has to test before using the controller.
Ref<HospitalMainViewController> DepartmentObjectLogic::getSceneController() {
  Pending("DepartmentObjectLogic::getSceneController");
  return {};
}

// The braces yield the enumerator numbered zero, which is an ordinary value to callers and cannot
// be told from a real answer.
DepartmentLogicType DepartmentObjectLogic::GetDepartmentLogicType() {
  Pending("DepartmentObjectLogic::GetDepartmentLogicType");
  return {};
}

std::string DepartmentObjectLogic::GetDepartmentAnalyticEventName() {
  Pending("DepartmentObjectLogic::GetDepartmentAnalyticEventName");
  return {};
}

bool DepartmentObjectLogic::CanUpgrade() {
  Pending("DepartmentObjectLogic::CanUpgrade");
  return false;
}

bool DepartmentObjectLogic::CanPerkUpgrade() {
  Pending("DepartmentObjectLogic::CanPerkUpgrade");
  return false;
}

// Zero generated and zero capacity from GetTotalResourceCapacity fit together: the amount does not
// exceed the capacity. A caller that shows a fill ratio must handle the zero capacity.
int DepartmentObjectLogic::GetCurrentResourceGenerated() {
  Pending("DepartmentObjectLogic::GetCurrentResourceGenerated");
  return 0;
}

int DepartmentObjectLogic::GetTotalResourceCapacity() {
  Pending("DepartmentObjectLogic::GetTotalResourceCapacity");
  return 0;
}

float DepartmentObjectLogic::getEnergyConsumption() {
  Pending("DepartmentObjectLogic::getEnergyConsumption");
  return 0;
}

void DepartmentObjectLogic::OnSelectionClick() {
  Pending("DepartmentObjectLogic::OnSelectionClick");
}

void DepartmentObjectLogic::OnStatusButtonClick() {
  Pending("DepartmentObjectLogic::OnStatusButtonClick");
}

void DepartmentObjectLogic::OnAttentionButtonClick() {
  Pending("DepartmentObjectLogic::OnAttentionButtonClick");
}

void DepartmentObjectLogic::OnCollectCashButtonClick(bool displayParticles) {
  Pending("DepartmentObjectLogic::OnCollectCashButtonClick");
}

void DepartmentObjectLogic::ZoomOutToRoom(float yShift) {
  Pending("DepartmentObjectLogic::ZoomOutToRoom");
}

// The row comes by reference, so the caller must have found it first. A design table lookup can
// come back null, which is why the users of FloorRow test its result before dereferencing it.
int DepartmentObjectLogic::getStaffSlots(const DepartmentDataEntry& row, int level) {
  Pending("DepartmentObjectLogic::getStaffSlots");
  return 0;
}

int DepartmentObjectLogic::getPoolCapacity(const DepartmentDataEntry& row, int level) {
  Pending("DepartmentObjectLogic::getPoolCapacity");
  return 0;
}

// Zero leaves no level above the first to climb to, in line with CanUpgrade returning false.
int DepartmentObjectLogic::getMaxLevel(const DepartmentDataEntry& row) {
  Pending("DepartmentObjectLogic::getMaxLevel");
  return 0;
}

// Kept apart from getMaxLevel because perks have a level count of their own; zero matches the
// false from CanPerkUpgrade.
int DepartmentObjectLogic::getMaxPerkLevel(const DepartmentDataEntry& row) {
  Pending("DepartmentObjectLogic::getMaxPerkLevel");
  return 0;
}

// This is the enumerator numbered zero. Check the enum before reading it as an empty slot.
DepartmentType DepartmentContainerLogic::GetCurrentRoomType() {
  Pending("DepartmentContainerLogic::GetCurrentRoomType");
  return {};
}

TimeSpan DepartmentContainerLogic::GetCurrentProcessRemainingTime() {
  Pending("DepartmentContainerLogic::GetCurrentProcessRemainingTime");
  return {};
}

void DepartmentContainerLogic::SelectAndBuildRoom() {
  Pending("DepartmentContainerLogic::SelectAndBuildRoom");
}

// One entry point serves both kinds of upgrade, so the flag has to be passed on purpose: true for
// a perk, false for the room level.
void DepartmentContainerLogic::UpgradeRoom(bool isPerkUpgrade) {
  Pending("DepartmentContainerLogic::UpgradeRoom");
}

// Returned by value, so changing the list does not change any assignment.
std::vector<int> DepartmentContainerLogic::GetStaffAssignedToSelectedRoom() {
  Pending("DepartmentContainerLogic::GetStaffAssignedToSelectedRoom");
  return {};
}

void DepartmentContainerLogic::RemoveStaffToDepartment(int staffId) {
  Pending("DepartmentContainerLogic::RemoveStaffToDepartment");
}

void DepartmentContainerLogic::UpdateStaffEfficiency() {
  Pending("DepartmentContainerLogic::UpdateStaffEfficiency");
}

void DepartmentContainerLogic::refreshCurrentStaffStatsBonusFactor() {
  Pending("DepartmentContainerLogic::refreshCurrentStaffStatsBonusFactor");
}

void DepartmentContainerLogic::onStaffTrain() {
  Pending("DepartmentContainerLogic::onStaffTrain");
}

// Only identical types match here: EMPTY is like EMPTY but not like EXPANSION_FLOOR.
bool DepartmentsHelper::IsLikeType(DepartmentType a, DepartmentType b) {
  Pending("DepartmentsHelper::IsLikeType");
  return a == b;
}

bool DepartmentsHelper::IsDepartmentAvailableInHospital(DepartmentType departmentType, const std::string& hospitalId) {
  Pending("DepartmentsHelper::IsDepartmentAvailableInHospital");
  return false;
}

// The row is null, so test it before reading a column such as slotsneeded. The floor manager does
// not come through here; its FloorRow reads the design table directly.
RowPtr<DepartmentDataEntry> DepartmentsHelper::GetDepartmentData(DepartmentType departmentType) {
  Pending("DepartmentsHelper::GetDepartmentData");
  return {};
}

// Both strings are left as the caller passed them, so give them a usable value before the call.
void DepartmentsHelper::GetDepartmentTypeLogicIcon(DepartmentLogicType logicType, std::string& iconPath, std::string& iconBundle) {
  Pending("DepartmentsHelper::GetDepartmentTypeLogicIcon");
}

std::string DepartmentsHelper::GetDepartmentItemName(DepartmentType deptType, int instanceNumber) {
  Pending("DepartmentsHelper::GetDepartmentItemName");
  return {};
}

// Neither price nor currencyType is written. A caller that leaves them uninitialised would read an
// indeterminate price.
void DepartmentsHelper::GetDepartmentCost(DepartmentType depType, int instanceNumber, const std::string& hospitalId, int& price, CurrencyTypes& currencyType) {
  Pending("DepartmentsHelper::GetDepartmentCost");
}

// As with GetDepartmentCost, the two output arguments keep the caller's values, so initialise them
// first.
void DepartmentsHelper::GetUpgradePrice(DepartmentType deptType, int instanceNumber, const std::string& hospitalId, int levelIndex, bool isPerkUpgrade, int& upgradePrice, CurrencyTypes& upgradeCurrencyType) {
  Pending("DepartmentsHelper::GetUpgradePrice");
}

float DepartmentsHelper::GetCurrentLowerCostPerkValue(CurrencyTypes upgradeCurrencyType, const std::string& hospitalId) {
  Pending("DepartmentsHelper::GetCurrentLowerCostPerkValue");
  return 0;
}

std::vector<std::shared_ptr<ProfileDepartmentData>> DepartmentsHelper::GetAllProfileDepartmentsData(const std::string& hospitalId) {
  Pending("DepartmentsHelper::GetAllProfileDepartmentsData");
  return {};
}

// A null result stands for a room number without a record. The floor manager asks ProfileManager
// for its records instead of calling this.
std::shared_ptr<ProfileDepartmentData> DepartmentsHelper::GetProfileDepartmentData(const std::string& hospitalId, int roomNumber) {
  Pending("DepartmentsHelper::GetProfileDepartmentData");
  return {};
}

// HospitalFloorManager takes the size of this list as its floors in progress. An empty list
// therefore means 0: AddExpansionFloor is not refused on that ground, RepairFloors leaves the
// completed count alone, and only completed floors are recreated at load.
std::vector<std::shared_ptr<ProfileDepartmentData>> DepartmentsHelper::GetOwnedDepartmentsOfType(const std::string& hospitalId, DepartmentType departmentType) {
  Pending("DepartmentsHelper::GetOwnedDepartmentsOfType");
  return {};
}

// An empty optional says that there is no state, which keeps that case apart from every real
// GrindRoomState, including the one numbered zero.
std::optional<GrindRoomState> DepartmentsHelper::GetGrindRoomState(const ProfileDepartmentData& departmentData) {
  Pending("DepartmentsHelper::GetGrindRoomState");
  return {};
}

// Zero is also a possible index, so the result cannot signal a room number that was not found.
int DepartmentGridLogic::GetGridFromRoomNumber(int roomNumber) {
  Pending("DepartmentGridLogic::GetGridFromRoomNumber");
  return 0;
}

// The reference is empty, so callers must be ready for a hospital without a matching department.
Ref<DepartmentContainerLogic> DepartmentGridLogic::GetFirstDepartmentOfType(DepartmentType type, bool strict) {
  Pending("DepartmentGridLogic::GetFirstDepartmentOfType");
  return {};
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::GetFirstDepartmentOfTypeInConstruction(DepartmentType type) {
  Pending("DepartmentGridLogic::GetFirstDepartmentOfTypeInConstruction");
  return {};
}

std::vector<Ref<DepartmentObjectLogic>> DepartmentGridLogic::GetDepartmentsInConstruction() {
  Pending("DepartmentGridLogic::GetDepartmentsInConstruction");
  return {};
}

// The types come as strings here, while the neighbouring lookups take a DepartmentType, so the
// compiler will not catch a misspelt one.
std::vector<Ref<DepartmentObjectLogic>> DepartmentGridLogic::GetAllDepartmentsOfTypesInState(const std::vector<std::string>& types, DepartmentState state, const std::string& hospitalId) {
  Pending("DepartmentGridLogic::GetAllDepartmentsOfTypesInState");
  return {};
}

void DepartmentGridLogic::DeselectLastRoom() {
  Pending("DepartmentGridLogic::DeselectLastRoom");
}

void DepartmentGridLogic::ZoomOut() {
  Pending("DepartmentGridLogic::ZoomOut");
}

void DepartmentGridLogic::ZoomOutInstantly() {
  Pending("DepartmentGridLogic::ZoomOutInstantly");
}

void DepartmentGridLogic::ZoomToWholeHospital() {
  Pending("DepartmentGridLogic::ZoomToWholeHospital");
}

void DepartmentGridLogic::ZoomToTargetRoom(Vec3 roomPosition) {
  Pending("DepartmentGridLogic::ZoomToTargetRoom");
}

void DepartmentGridLogic::ZoomOutToTargetRoom(Vec3 roomPosition, bool animated, bool enableInputOnEnd) {
  Pending("DepartmentGridLogic::ZoomOutToTargetRoom");
}

void DepartmentGridLogic::FindRoomByTypeAndZoom(DepartmentType type) {
  Pending("DepartmentGridLogic::FindRoomByTypeAndZoom");
}

// Reports the same name as the overload below, so a message from Pending does not tell which of
// the two was called.
void DepartmentGridLogic::SetTargetRoomForCameraPosition(int roomNumber, bool useZoomOut) {
  Pending("DepartmentGridLogic::SetTargetRoomForCameraPosition");
}

void DepartmentGridLogic::SetTargetRoomForCameraPosition(Ref<DepartmentContainerLogic> container, bool useZoomOut) {
  Pending("DepartmentGridLogic::SetTargetRoomForCameraPosition");
}

Routine HospitalFloorManager::Initialize() {
  Pending("HospitalFloorManager::Initialize");
  return {};
}

bool HospitalFloorManager::AddExpansionFloor(bool saveToProfile, bool onRuntime) {
  Pending("HospitalFloorManager::AddExpansionFloor");
  return false;
}

float GameBoostStatus::localTimeSpan() const {
  Pending("GameBoostStatus::localTimeSpan");
  return 0;
}

float GameBoostStatus::localEffectMultiplier() const {
  Pending("GameBoostStatus::localEffectMultiplier");
  return 0;
}

DateTime GameBoostStatus::startTimeDt() const {
  Pending("GameBoostStatus::startTimeDt");
  return {};
}

DateTime GameBoostStatus::endTime() const {
  Pending("GameBoostStatus::endTime");
  return {};
}

// Expresses the remaining time as a TimeSpan, while timeRemainingSecs gives a plain integer; keep
// the two in agreement.
TimeSpan GameBoostStatus::timeRemaining() const {
  Pending("GameBoostStatus::timeRemaining");
  return {};
}

int64_t GameBoostStatus::timeRemainingSecs() const {
  Pending("GameBoostStatus::timeRemainingSecs");
  return 0;
}

// HasStarted, HasExpired and IsValid are all false together, so a caller must not conclude that a
// boost is running just because it has not expired.
bool GameBoostStatus::HasStarted() const {
  Pending("GameBoostStatus::HasStarted");
  return false;
}

bool GameBoostStatus::HasExpired() const {
  Pending("GameBoostStatus::HasExpired");
  return false;
}

bool GameBoostStatus::IsValid() const {
  Pending("GameBoostStatus::IsValid");
  return false;
}

bool GameBoostStatus::IsTempInstance() const {
  Pending("GameBoostStatus::IsTempInstance");
  return false;
}

// Null is the answer for a boost without a research node, so test it before use.
std::shared_ptr<ResearchNodeStatus> GameBoostStatus::linkedNode() const {
  Pending("GameBoostStatus::linkedNode");
  return {};
}

void GameBoostsManager::startBoostsData() {
  Pending("GameBoostsManager::startBoostsData");
}

// False tells the caller that no boost was started. The node is passed by value, so the call
// shares its ownership while it runs.
bool GameBoostsManager::StartGameBoost(const std::string& boostId, int level, std::shared_ptr<ResearchNodeStatus> linkedResearchNode) {
  Pending("GameBoostsManager::StartGameBoost");
  return false;
}

bool GameBoostsManager::IsGameBoostCompleted(const std::string& boostId) {
  Pending("GameBoostsManager::IsGameBoostCompleted");
  return false;
}

void GameBoostsManager::EndCompletedGameBoost(const std::string& boostId) {
  Pending("GameBoostsManager::EndCompletedGameBoost");
}

// False matches the null from GetActiveGameBoostStatus; a boost reported as active here should
// also be found there.
bool GameBoostsManager::IsBoostActive(const std::string& boostId) {
  Pending("GameBoostsManager::IsBoostActive");
  return false;
}

std::shared_ptr<GameBoostStatus> GameBoostsManager::GetGameBoostById(const std::string& boostId, int level) {
  Pending("GameBoostsManager::GetGameBoostById");
  return {};
}

// An empty vector rather than a null, so callers can loop over the result without a check.
std::vector<std::shared_ptr<GameBoostStatus>> GameBoostsManager::GetActiveGameBoosts() {
  Pending("GameBoostsManager::GetActiveGameBoosts");
  return {};
}

std::shared_ptr<GameBoostStatus> GameBoostsManager::GetActiveGameBoostStatus(const std::string& boostId) {
  Pending("GameBoostsManager::GetActiveGameBoostStatus");
  return {};
}

std::shared_ptr<GameBoostStatus> GameBoostsManager::GetFirstActiveGameBoost(bool researchLinked) {
  Pending("GameBoostsManager::GetFirstActiveGameBoost");
  return {};
}

std::shared_ptr<GameBoostStatus> GameBoostsManager::GetActiveGameBoostStatusByType(GameBoostType gameBoostType, bool researchLinked) {
  Pending("GameBoostsManager::GetActiveGameBoostStatusByType");
  return {};
}

float PerksHelper::GetPerkBonus(GamePerks type, const std::string& hospitalId) {
  Pending("PerksHelper::GetPerkBonus");
  return 0;
}

// Overloaded on the first argument alone: a GamePerks value picks the version above, a
// DepartmentType this one. Both report the same name to Pending.
float PerksHelper::GetPerkBonus(DepartmentType type, const std::string& hospitalId) {
  Pending("PerksHelper::GetPerkBonus");
  return 0;
}

// A discount of zero leaves a price unchanged.
float PerksHelper::GetSupplyDiscountLowerPercent(CurrencyTypes costType, const std::string& hospitalId) {
  Pending("PerksHelper::GetSupplyDiscountLowerPercent");
  return 0;
}

std::string PerksHelper::GetPerkItemNameByPerkId(GamePerks perkId, const std::string& hospitalId) {
  Pending("PerksHelper::GetPerkItemNameByPerkId");
  return {};
}

// Takes the address of the object that Slot refers to, so the pointer is not null and the caller
// must not delete it.
UsedStaffManager* UsedStaffManager::Instance() {
  return &Slot<UsedStaffManager>();
}

// The outcome is in the return value, so a caller must check it before treating the staff member
// as assigned.
bool UsedStaffManager::Add(int staffId, StaffAssignationType assignationType, const std::string& assignationId, const std::string& location, bool reportToSlot) {
  Pending("UsedStaffManager::Add");
  return false;
}

bool UsedStaffManager::Remove(int staffId, StaffAssignationType assignationType) {
  Pending("UsedStaffManager::Remove");
  return false;
}

bool UsedStaffManager::IsBusy(int staffId) const {
  Pending("UsedStaffManager::IsBusy");
  return false;
}

// Narrower than the overload above: busy with this kind of assignment, not busy at all.
bool UsedStaffManager::IsBusy(int staffId, StaffAssignationType assignationType) const {
  Pending("UsedStaffManager::IsBusy");
  return false;
}

// Returns a default record by value, with no separate sign that the staff member has no
// assignment; ask IsBusy for that.
StaffAssignationData UsedStaffManager::GetStaffAsignationData(int staffId) const {
  Pending("UsedStaffManager::GetStaffAsignationData");
  return {};
}

void StaffEnergyRegeneratorManager::init() {
  Pending("StaffEnergyRegeneratorManager::init");
}

void StaffEnergyRegeneratorManager::doUpdateStaffEnergy() {
  Pending("StaffEnergyRegeneratorManager::doUpdateStaffEnergy");
}

void StaffEnergyRegeneratorManager::onStaffAssignedToTask(std::shared_ptr<ProfileStaffData> staff) {
  Pending("StaffEnergyRegeneratorManager::onStaffAssignedToTask");
}

void StaffEnergyRegeneratorManager::onStaffUnassignedFromTask(std::shared_ptr<ProfileStaffData> staff) {
  Pending("StaffEnergyRegeneratorManager::onStaffUnassignedFromTask");
}

void StaffEnergyRegeneratorManager::onStaffMaxEnergyIncreased(std::shared_ptr<ProfileStaffData> staff) {
  Pending("StaffEnergyRegeneratorManager::onStaffMaxEnergyIncreased");
}

void StaffEnergyRegeneratorManager::onStaffEnergyIncreased(std::shared_ptr<ProfileStaffData> staff) {
  Pending("StaffEnergyRegeneratorManager::onStaffEnergyIncreased");
}

void StaffEnergyRegeneratorManager::onNewStaffAdded(std::shared_ptr<ProfileStaffData> staff) {
  Pending("StaffEnergyRegeneratorManager::onNewStaffAdded");
}

}  // namespace game

// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/statistics/statistic_manager.h"
#include "game/missions/story/mission_manager.h"

namespace game {

// The type of the first argument alone picks between the two getIdValue overloads: a
// StatisticValues value lands here, a string in the one below. Neither argument is read, so the
// answer is 0 for each statistic and hospital, which a caller can't tell from a real count of
// zero.
int StatisticManager::getIdValue(StatisticValues type, const std::string& hospitalId) {
  Pending("StatisticManager::getIdValue");
  return 0;
}

// A string literal also ends up here, since it converts to std::string and not to the enum. Both
// overloads hand Pending the same text, so that text alone does not tell which of the two was
// called.
int StatisticManager::getIdValue(const std::string& id, const std::string& hospitalId) {
  Pending("StatisticManager::getIdValue");
  return 0;
}

// The result is ConsumableType::Max whatever statistic comes in. A value-initialised enum would be
// the enumerator with value 0, which could name a real consumable, so callers should compare with
// Max before they use the result as a key or an index.
ConsumableType StatisticManager::getConsumableTypeForStatisticValue(StatisticValues type) {
  Pending("StatisticManager::getConsumableTypeForStatisticValue");
  return ConsumableType::Max;
}

void MissionManager::startMissionData() {
  Pending("MissionManager::startMissionData");
}

void MissionManager::ResetMissions() {
  Pending("MissionManager::ResetMissions");
}

bool MissionManager::TryCheckMissions() {
  Pending("MissionManager::TryCheckMissions");
  return false;
}

// The answer does not depend on fromStartGame, which is not read: a check at start-up and one
// during play both report false.
bool MissionManager::checkMissionsCompletion(bool fromStartGame) {
  Pending("MissionManager::checkMissionsCompletion");
  return false;
}

void MissionManager::checkNewMissionsActivation(bool checkAgainAfterChange) {
  Pending("MissionManager::checkNewMissionsActivation");
}

// False comes back for each hospital id, and checkAgainAfterChange sets off no second pass.
bool MissionManager::checkListedForActivation(const std::string& hospitalId, bool checkAgainAfterChange) {
  Pending("MissionManager::checkListedForActivation");
  return false;
}

void MissionManager::checkMissionActivationByPlayerLevel(int currentLevel) {
  Pending("MissionManager::checkMissionActivationByPlayerLevel");
}

void MissionManager::updateSeasonEpisodeProgress() {
  Pending("MissionManager::updateSeasonEpisodeProgress");
}

bool MissionManager::checkForQueuedSeasonEndPopUp() {
  Pending("MissionManager::checkForQueuedSeasonEndPopUp");
  return false;
}

bool MissionManager::IsSeasonEndPopupQueued() {
  Pending("MissionManager::IsSeasonEndPopupQueued");
  return false;
}

// Neither parameter is used: the record stays as it was, and afterRewardAction is not invoked. A
// caller that puts its next step into the action can't count on that step having run when this
// returns.
void MissionManager::giveListMissionReward(std::shared_ptr<ProfileActiveMissionData> record, Action afterRewardAction) {
  Pending("MissionManager::giveListMissionReward");
}

// The list is returned by value and is empty, not null, so callers can loop over it or take its
// size without a check. The shared pointers it is declared to hold would let a caller change the
// records themselves, not copies.
std::vector<std::shared_ptr<ProfileActiveMissionData>> MissionManager::GetInListMissions(const std::string& hospitalId) {
  Pending("MissionManager::GetInListMissions");
  return {};
}

// Zero agrees with the empty list from GetInListMissions: a count over no records is 0 for each
// hospital. The two should keep agreeing when either of them changes.
int MissionManager::missionsReadyToClaim(const std::string& hospitalId) {
  Pending("MissionManager::missionsReadyToClaim");
  return 0;
}

bool MissionManager::isMissionActive(const std::string& id) {
  Pending("MissionManager::isMissionActive");
  return false;
}

bool MissionManager::MissionHasBeenSeen(const std::string& id) {
  Pending("MissionManager::MissionHasBeenSeen");
  return false;
}

// ProgressiveMissionManager::MissionMeetRequirements asks this about the mission that must come
// first. While this and MissionHasBeenKilled both answer false, that check is decided by the
// passive missions alone: a required id that is not in passiveMissionStatus leaves the progressive
// mission unlisted.
bool MissionManager::MissionHasBeenCompleted(const std::string& id) {
  Pending("MissionManager::MissionHasBeenCompleted");
  return false;
}

// The progressive chain accepts a killed mission as readily as a completed one, so a change of
// this answer can unlock missions in ProgressiveMissionManager too.
bool MissionManager::MissionHasBeenKilled(const std::string& id) {
  Pending("MissionManager::MissionHasBeenKilled");
  return false;
}

// The integer 0 converts to 0.0f, so each record reads as not begun, whatever progress it has
// stored.
float MissionManager::getProgress(const ProfileActiveMissionData& record) {
  Pending("MissionManager::getProgress");
  return 0;
}

std::string MissionManager::getProgressText(const ProfileActiveMissionData& record) {
  Pending("MissionManager::getProgressText");
  return {};
}

// Both record and isEnd are references that the caller owns, and neither is written here. The
// caller must therefore set isEnd before the call, or it reads an indeterminate value afterwards.
// The returned pointer is null and has to be tested before it is dereferenced.
std::shared_ptr<MissionStatus> MissionManager::getBestNarrativeMission(std::shared_ptr<ProfileActiveMissionData>& record, bool& isEnd) {
  Pending("MissionManager::getBestNarrativeMission");
  return {};
}

void MissionManager::countNarrativeShow(std::shared_ptr<ProfileActiveMissionData> record) {
  Pending("MissionManager::countNarrativeShow");
}

bool MissionManager::CheckInListMissionsForCameraFocus() {
  Pending("MissionManager::CheckInListMissionsForCameraFocus");
  return false;
}

bool MissionManager::isOperationMission(ObjectiveFamily family) {
  Pending("MissionManager::isOperationMission");
  return false;
}

bool MissionManager::isResearchMission(ObjectiveFamily family) {
  Pending("MissionManager::isResearchMission");
  return false;
}

bool MissionManager::isSocialMission(StatisticValues statistic) {
  Pending("MissionManager::isSocialMission");
  return false;
}

// The same 0 comes back for each objective family and id, and additionalParams may be empty since
// nothing indexes into it.
int MissionManager::getDataValue(ObjectiveFamily family, const std::string& id, const std::string& hospitalId, const std::vector<std::string>& additionalParams) {
  Pending("MissionManager::getDataValue");
  return 0;
}

// The last three parameters are references, and all of them keep the caller's values: an
// initialAmount of 5 and an objectiveProgress of 3 are still 5 and 3 after the call. The same goes
// for forceSave, so it must be initialised before it is passed in.
bool MissionManager::checkCompletition(const std::string& missionId, const std::string& hospitalId, ObjectiveFamily family, const std::string& objectiveId, ObjectiveAmountType amountType, ObjectiveAmountDirection direction, int amount, int& initialAmount, int& objectiveProgress, bool& forceSave) {
  Pending("MissionManager::checkCompletition");
  return false;
}

// The condition is not dereferenced, so a null row is accepted and gets the same false as a real
// one. Callers can't take false as a sign that a condition was there.
bool MissionManager::checkCondition(const std::string& missionId, const std::string& hospitalId, RowPtr<ConditionDataEntry> condition) {
  Pending("MissionManager::checkCondition");
  return false;
}

// Max comes back here instead of a particular action, for each combination of family, objective
// and direction. Code that passes the result on to TriggerCallToActionMethod has to allow for that
// value.
CallToActionType MissionManager::getCallToActionType(ObjectiveFamily family, const std::string& objectiveId, ObjectiveAmountDirection direction) {
  Pending("MissionManager::getCallToActionType");
  return CallToActionType::Max;
}

void MissionManager::TriggerCallToActionMethod(CallToActionType type, bool fromNarrative, const std::string& objectiveId, RowPtr<MissionDataEntry> missionData, bool disasterMission) {
  Pending("MissionManager::TriggerCallToActionMethod");
}

bool MissionManager::donationCallToAction(const std::string& objectiveId, int amount, const std::string& location) {
  Pending("MissionManager::donationCallToAction");
  return false;
}

// The afterRewardAction callback is not called here, so work that depends on it stays undone.
// ProgressiveMissionManager::CompleteMissionClaim names giveRewards, with an s, which is a
// different method with its own parameter list.
void MissionManager::giveReward(int amount, MissionRewardType rewardType, const std::string& rewardId, const std::string& rewardLocationId, Action afterRewardAction, const std::string& rewardDetailsId, const std::string& rewardReason, bool rewardStaffDuplication, bool isIapReward) {
  Pending("MissionManager::giveReward");
}

void MissionManager::giveLevelUpRewards(int playerLevel) {
  Pending("MissionManager::giveLevelUpRewards");
}

void MissionManager::GiveResearchTreeLevelUpReward(MissionRewardType type, int amount, const std::string& topicId, const std::string& nodeId) {
  Pending("MissionManager::GiveResearchTreeLevelUpReward");
}

void MissionManager::GiveIAPPackageRewards(const std::vector<PackageEntity>& entities) {
  Pending("MissionManager::GiveIAPPackageRewards");
}

// This and ParseRewardId take the same type and text, one for the number and one for the id. Here
// each text gives 0, also one that holds a valid number, so 0 does not mean that the text was
// malformed.
int MissionManager::ParseRewardAmount(MissionRewardType type, const std::string& text) {
  Pending("MissionManager::ParseRewardAmount");
  return 0;
}

// An empty string comes back for each type and text, so callers must be ready for a reward without
// an id.
std::string MissionManager::ParseRewardId(MissionRewardType type, const std::string& text) {
  Pending("MissionManager::ParseRewardId");
  return {};
}

bool MissionManager::checkForQueuedRecruitmentScene(bool closeAllAdditiveScenes) {
  Pending("MissionManager::checkForQueuedRecruitmentScene");
  return false;
}

// The event is returned by reference, so that whoever subscribes and whoever raises it work on one
// object; with a copy, handlers would be added to a temporary and lost. State is declared inside
// the function, which makes it a type of its own, so Slot<State> can't be mixed up with the slot
// of another function that also calls its struct State.
Event<MissionRewardType>& MissionManager::OnGrantedReward() {
  struct State {
    Event<MissionRewardType> value;
  };
  return Slot<State>().value;
}

// False is the answer for empty lists too, so a mission that asks for no staff at all is refused
// like one whose staff is missing.
bool MissionManager::hasStaffAndEnergy(const std::vector<int>& staffIds, const std::vector<std::string>& staff, const std::vector<int>& energyRequired, const std::vector<std::string>& staffStat, const std::vector<int>& staffStatLevel) {
  Pending("MissionManager::hasStaffAndEnergy");
  return false;
}

// False has the opposite weight here: it says that no energy is needed, whereas false from
// hasStaffAndEnergy says that the staff is not ready. A caller that tests both for one mission
// sees no need for energy and still no permission to go on.
bool MissionManager::needsStaffEnergy(const std::vector<std::string>& staff, const std::vector<int>& energyRequired) {
  Pending("MissionManager::needsStaffEnergy");
  return false;
}

// Each staff id counts as free as far as story missions go. Passive missions have their own test,
// PassiveMissionManager::isStaffAssignedToPassiveMission, so code that wants a person who is free
// of both has to ask both.
bool MissionManager::isStaffAssigned(int staffId) {
  Pending("MissionManager::isStaffAssigned");
  return false;
}

// The record is not touched, and false tells the caller that no energy was spent for it.
bool MissionManager::useEnergyForMission(std::shared_ptr<ProfileActiveMissionData> record) {
  Pending("MissionManager::useEnergyForMission");
  return false;
}

// The returned row is null for each staff id, so test it before reading a field. That fits
// isStaffAssigned, which reports nobody as assigned.
RowPtr<MissionDataEntry> MissionManager::getMissionDataOfStaff(int staffId) {
  Pending("MissionManager::getMissionDataOfStaff");
  return {};
}

// The index is neither stored nor checked against a range. Drag tools have a separate entry point,
// RegisterDragToolUsage, with the same parameter, so a mixed-up call would compile without a
// warning.
void MissionManager::RegisterToolUsage(int toolIndex) {
  Pending("MissionManager::RegisterToolUsage");
}

void MissionManager::RegisterDragToolUsage(int toolIndex) {
  Pending("MissionManager::RegisterDragToolUsage");
}

void MissionManager::SetCurrentMissionsToolsUsage() {
  Pending("MissionManager::SetCurrentMissionsToolsUsage");
}

void MissionManager::SetCurrentMissionsDragToolsUsage() {
  Pending("MissionManager::SetCurrentMissionsDragToolsUsage");
}

// Nothing is added to passiveMissionStatus here. ProgressiveMissionManager looks up required
// missions in that map, and an id that is absent from it counts as a requirement not met.
void PassiveMissionManager::startPassiveMissionData() {
  Pending("PassiveMissionManager::startPassiveMissionData");
}

void PassiveMissionManager::ResetMissions() {
  Pending("PassiveMissionManager::ResetMissions");
}

void PassiveMissionManager::onInitHospitalController(Ref<HospitalMainViewController> controller) {
  Pending("PassiveMissionManager::onInitHospitalController");
}

// The caller saves only when a mission was added, so false also means that there is nothing new to
// store.
bool PassiveMissionManager::checkForActivation() {
  Pending("PassiveMissionManager::checkForActivation");
  return false;
}

bool PassiveMissionManager::checkMissionsCompletion() {
  Pending("PassiveMissionManager::checkMissionsCompletion");
  return false;
}

bool PassiveMissionManager::isMissionInList(const std::string& id) {
  Pending("PassiveMissionManager::isMissionInList");
  return false;
}

bool PassiveMissionManager::isMissionActive(const std::string& id) {
  Pending("PassiveMissionManager::isMissionActive");
  return false;
}

std::vector<std::shared_ptr<ProfileProcessingPassiveMissionData>> PassiveMissionManager::GetInListMissions(const std::string& hospitalId) {
  Pending("PassiveMissionManager::GetInListMissions");
  return {};
}

int PassiveMissionManager::missionsReadyToClaim(const std::string& hospitalId) {
  Pending("PassiveMissionManager::missionsReadyToClaim");
  return 0;
}

// Both time spans are output parameters that keep what the caller put in them. Initialise them
// first; a fraction of timePassed over timeTotal would otherwise rest on old values, or divide by
// zero when the total is zero.
void PassiveMissionManager::updatePassiveMissionData(std::shared_ptr<ProfileProcessingPassiveMissionData> passiveMission, TimeSpan& timePassed, TimeSpan& timeTotal) {
  Pending("PassiveMissionManager::updatePassiveMissionData");
}

// This needs no manager instance, since the method is static. False marks the person as free,
// whichever id is given.
bool PassiveMissionManager::isStaffAssignedToPassiveMission(int staffId) {
  Pending("PassiveMissionManager::isStaffAssignedToPassiveMission");
  return false;
}

RowPtr<PassiveMissionEntry> PassiveMissionManager::getPassiveMissionDataOfStaff(int staffId) {
  Pending("PassiveMissionManager::getPassiveMissionDataOfStaff");
  return {};
}

void SecondaryMissionManager::startSecondaryMissionData() {
  Pending("SecondaryMissionManager::startSecondaryMissionData");
}

// Code that asks this first keeps the secondary missions hidden, whatever the other methods of the
// manager return.
bool SecondaryMissionManager::canShowSecondaryMissions() {
  Pending("SecondaryMissionManager::canShowSecondaryMissions");
  return false;
}

void SecondaryMissionManager::checkNewMissionsActivation() {
  Pending("SecondaryMissionManager::checkNewMissionsActivation");
}

bool SecondaryMissionManager::checkMissionsCompletion() {
  Pending("SecondaryMissionManager::checkMissionsCompletion");
  return false;
}

bool SecondaryMissionManager::isMissionInList(const std::string& id) {
  Pending("SecondaryMissionManager::isMissionInList");
  return false;
}

std::vector<std::shared_ptr<ProfileActiveSecondaryMissionData>> SecondaryMissionManager::GetInListMissions(const std::string& hospitalId) {
  Pending("SecondaryMissionManager::GetInListMissions");
  return {};
}

int SecondaryMissionManager::missionsReadyToClaim(const std::string& hospitalId) {
  Pending("SecondaryMissionManager::missionsReadyToClaim");
  return 0;
}

// Secondary records have their own type, so this can't share an overload with the story missions'
// getProgress. The result is 0.0f for each record.
float SecondaryMissionManager::getProgress(const ProfileActiveSecondaryMissionData& record) {
  Pending("SecondaryMissionManager::getProgress");
  return 0;
}

std::string SecondaryMissionManager::getProgressText(const ProfileActiveSecondaryMissionData& record) {
  Pending("SecondaryMissionManager::getProgressText");
  return {};
}

void DailyMissionManager::startDailyMissionData() {
  Pending("DailyMissionManager::startDailyMissionData");
}

void DailyMissionManager::checkNewMissionsActivation() {
  Pending("DailyMissionManager::checkNewMissionsActivation");
}

bool DailyMissionManager::checkMissionsCompletion() {
  Pending("DailyMissionManager::checkMissionsCompletion");
  return false;
}

std::vector<std::shared_ptr<ProfileActiveDailyMissionData>> DailyMissionManager::GetInListMissions(const std::string& hospitalId) {
  Pending("DailyMissionManager::GetInListMissions");
  return {};
}

int DailyMissionManager::MissionsReadyToClaim(const std::string& hospitalId) {
  Pending("DailyMissionManager::MissionsReadyToClaim");
  return 0;
}

// The name is spelled without the second t of "start", unlike the other managers' methods, and
// calls have to match it exactly.
void GrindMissionManager::starGrindMissionData() {
  Pending("GrindMissionManager::starGrindMissionData");
}

void GrindMissionManager::onTryRestoreData() {
  Pending("GrindMissionManager::onTryRestoreData");
}

// The returned record is null, so a room that has just registered must test it before it reads a
// mission from it.
std::shared_ptr<ProfileActiveGrindMissionData> GrindMissionManager::onRegisterGrindRoom(Ref<DailyGrindRoom> room, const std::string& hospitalId) {
  Pending("GrindMissionManager::onRegisterGrindRoom");
  return {};
}

void GrindMissionManager::RemoveGrindRoom(Ref<DailyGrindRoom> room, const std::string& hospitalId) {
  Pending("GrindMissionManager::RemoveGrindRoom");
}

// An empty Ref comes back for each room. The number is passed as text, so in any comparison of
// strings "07" and "7" are different rooms; callers should stick to one form.
Ref<DailyGrindRoom> GrindMissionManager::GetGrindRoom(const std::string& hospitalId, const std::string& roomNumber) {
  Pending("GrindMissionManager::GetGrindRoom");
  return {};
}

void GrindMissionManager::NewMission(DepartmentType departmentType, int secMaxTime, Ref<DailyGrindRoom> room, const std::string& roomNumber) {
  Pending("GrindMissionManager::NewMission");
}

void GrindMissionManager::onMissionDismissed(std::shared_ptr<ProfileActiveGrindMissionData> record) {
  Pending("GrindMissionManager::onMissionDismissed");
}

bool GrindMissionManager::checkMissionsCompletion() {
  Pending("GrindMissionManager::checkMissionsCompletion");
  return false;
}

std::vector<std::shared_ptr<ProfileActiveGrindMissionData>> GrindMissionManager::GetInListMissions(const std::string& hospitalId) {
  Pending("GrindMissionManager::GetInListMissions");
  return {};
}

int GrindMissionManager::missionsReadyToClaim(const std::string& hospitalId) {
  Pending("GrindMissionManager::missionsReadyToClaim");
  return 0;
}

float GrindMissionManager::getProgress(const ProfileActiveGrindMissionData& record) {
  Pending("GrindMissionManager::getProgress");
  return 0;
}

void ProgressiveMissionManager::StartMissionData() {
  Pending("ProgressiveMissionManager::StartMissionData");
}

void ProgressiveMissionManager::ResetMissions() {
  Pending("ProgressiveMissionManager::ResetMissions");
}

bool ProgressiveMissionManager::CheckNewMissionsActivation() {
  Pending("ProgressiveMissionManager::CheckNewMissionsActivation");
  return false;
}

void ProgressiveMissionManager::CheckMissionActivationByPlayerLevel(int level) {
  Pending("ProgressiveMissionManager::CheckMissionActivationByPlayerLevel");
}

std::vector<std::shared_ptr<ProfileActiveProgressiveMissionData>> ProgressiveMissionManager::GetInListMissions(const std::string& hospitalId) {
  Pending("ProgressiveMissionManager::GetInListMissions");
  return {};
}

int ProgressiveMissionManager::MissionsReadyToClaim(const std::string& hospitalId) {
  Pending("ProgressiveMissionManager::MissionsReadyToClaim");
  return 0;
}

float ProgressiveMissionManager::GetProgress(const ProfileActiveProgressiveMissionData& record) {
  Pending("ProgressiveMissionManager::GetProgress");
  return 0;
}

bool ProgressiveMissionManager::IsAnyProgressiveMissionRunning(const std::string& hospitalId) {
  Pending("ProgressiveMissionManager::IsAnyProgressiveMissionRunning");
  return false;
}

void DisasterManager::Init() {
  Pending("DisasterManager::Init");
}

void DisasterManager::onInitHospitalController(Ref<HospitalMainViewController> controller) {
  Pending("DisasterManager::onInitHospitalController");
}

void DisasterManager::RefreshDisasterState(const std::string& hospitalId) {
  Pending("DisasterManager::RefreshDisasterState");
}

// False here goes together with the null pointer from GetCurrentDisasterMission: no active system
// and no current disaster. If one of them changes without the other, callers that test only the
// flag could dereference null.
bool DisasterManager::IsDisasterSystemActive(const std::string& hospitalId) {
  Pending("DisasterManager::IsDisasterSystemActive");
  return false;
}

std::shared_ptr<DisasterMissionStatus> DisasterManager::GetCurrentDisasterMission(const std::string& hospitalId) {
  Pending("DisasterManager::GetCurrentDisasterMission");
  return {};
}

// Unlike CheckForDisasterInQueuePopUp, this takes no hospital id, so its answer can't be tied to
// one hospital by the caller.
bool DisasterManager::HasDisasterPopUpInQueue() {
  Pending("DisasterManager::HasDisasterPopUpInQueue");
  return false;
}

bool DisasterManager::CheckForDisasterInQueuePopUp(const std::string& hospitalId) {
  Pending("DisasterManager::CheckForDisasterInQueuePopUp");
  return false;
}

void DisasterManager::ResetAllDisasters(const std::string& hospitalId) {
  Pending("DisasterManager::ResetAllDisasters");
}

void DisasterManager::WinCurrentDisaster(const std::string& hospitalId) {
  Pending("DisasterManager::WinCurrentDisaster");
}

// There is no hospital id to pass, whereas WinCurrentDisaster takes one, so the caller can't
// choose which hospital's disaster is meant.
void DisasterManager::SetCurrentDisasterWaitingForFailureConfirmation() {
  Pending("DisasterManager::SetCurrentDisasterWaitingForFailureConfirmation");
}

}  // namespace game

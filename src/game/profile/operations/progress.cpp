// The part of the missions, live events, research and tutorials that must survive a restart.

#include "game/missions/passive/passive_mission_status.h"
#include "game/missions/progressive/progressive_mission_status.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/profile_support.h"
#include "game/research/nodes/research_node_status.h"
#include "game/research/topics/research_topic_status.h"

namespace game {

using namespace profile_support;

// Fills in missions the profile has no record of and leaves existing records alone, so saved
// progress is not replaced by fresh states. The map must not hold null statuses, as they are
// dereferenced unchecked.
void LocalProfileData::saveNewMissionData(const ById<MissionStatus>& missionStatus) {
  for (const auto& [id, status] : missionStatus) {
    if (!MissionStates.Contains(id)) changeMissionState(id, *status);
  }
}

// Overwrites the records of the missions passed in, whatever they held. Records whose id is not in
// the map stay untouched.
void LocalProfileData::saveOverrideMissionData(const ById<MissionStatus>& missionStatus) {
  for (const auto& [id, status] : missionStatus) changeMissionState(id, *status);
}

// The single place where both save methods above write a story mission, so a new field that must
// survive a restart has to be copied here as well as added to the record.
void LocalProfileData::changeMissionState(const std::string& id, const MissionStatus& missionStatus) {
  ProfileMissionData& record = RecordAt(MissionStates, id);
  record.missionState = missionStatus.missionState;
  record.repeatTimes = missionStatus.repeatTimes;
  record.SetNextTimeToRepeat(missionStatus.nextTimeToRepeat);
}

// Follows saveNewMissionData: ids already recorded keep their state, and the override method below
// is the way to replace them.
void LocalProfileData::saveNewPassiveMissionData(const ById<PassiveMissionStatus>& missionStatus) {
  for (const auto& [id, status] : missionStatus) {
    if (!PassiveMissionStates.Contains(id)) changePassiveMissionState(id, *status);
  }
}

void LocalProfileData::saveOverridePassiveMissionData(const ById<PassiveMissionStatus>& missionStatus) {
  for (const auto& [id, status] : missionStatus) changePassiveMissionState(id, *status);
}

// Copies the state alone; unlike a story mission, no repeat count or repeat time is taken over.
void LocalProfileData::changePassiveMissionState(const std::string& id, const PassiveMissionStatus& missionStatus) {
  RecordAt(PassiveMissionStates, id).passiveMissionState = missionStatus.passiveMissionState;
}

void LocalProfileData::SaveNewProgressiveMissionData(const ById<ProgressiveMissionStatus>& missionStatus) {
  for (const auto& [id, status] : missionStatus) {
    if (!ProgressiveMissionStates.Contains(id)) ChangeProgressiveMissionState(id, *status);
  }
}

// Replaces the state unconditionally. The check that protects existing records sits in
// SaveNewProgressiveMissionData, so a direct call here overwrites.
void LocalProfileData::ChangeProgressiveMissionState(const std::string& id,
                                                     const ProgressiveMissionStatus& missionStatus) {
  RecordAt(ProgressiveMissionStates, id).missionState = missionStatus.missionState;
}

void LocalProfileData::StepMainNarrativeThread(const std::string& hospitalId) {
  AddToCounter(MainNarrativeThreadByHospital.GetOrAdd(hospitalId));
}

// Sets the step outright instead of adding to it, so the thread can also move backwards.
void LocalProfileData::JumpToMainNarrativeThread(int value, const std::string& hospitalId) {
  MainNarrativeThreadByHospital.Set(hospitalId, value);
}

// Binding by reference is what makes the zero reach the map. The hospitals keep their entries and
// just start again at step 0.
void LocalProfileData::ResetMainNarrativeThread() {
  for (auto& [hospitalId, step] : MainNarrativeThreadByHospital) step = 0;
}

// Episodes count from 1: a hospital without an entry is reported at episode 1, and asking does not
// create the entry.
int LocalProfileData::GetCurrentMissionContainerEpisode(const std::string& hospitalId) const {
  return CurrentMissionContainerEpisodeByHospital.Get(hospitalId, 1);
}

void LocalProfileData::updateCurrentMissionContainerEpisode(const std::string& hospitalId, int currentEpisode) {
  CurrentMissionContainerEpisodeByHospital.Set(hospitalId, currentEpisode);
}

void LocalProfileData::jumpToSeasonEpisode(const std::string& hospitalId, int value) {
  updateCurrentMissionContainerEpisode(hospitalId, value);
}

void LocalProfileData::SaveLastManagementFamily(ObjectiveFamily family) { LastManagementSecondaryMission = {family}; }

// The operation and its time are written together so that the two describe the same mission. The
// time is kept as ticks.
void LocalProfileData::SaveLastOperationSecondaryMissionValues(DateTime value, const std::string& operation) {
  LastOperationTypeSecondaryMission = operation;
  LastOperationSecondaryMissionTimeTicks = value.Ticks();
}

// Hands out a reference, so callers can change the event's record in place but cannot learn from
// the result whether it existed before.
MissionEventProfileData& LocalProfileData::EventRecord(const std::string& eventId) {
  return RecordAt(ProfileMissionEventData, eventId);
}

// Null both when the event has no record and when its list has no mission with this id. Callers
// that must tell the two apart have to look the event up themselves.
std::shared_ptr<ProfileProcessingPassiveMissionData> LocalProfileData::GetEventProcessingPassiveMissionData(
    const std::string& eventId, const std::string& missionId) const {
  const auto event = ProfileMissionEventData.Get(eventId);
  return event ? FindBy(event->ListPassiveMissions, &ProfileMissionDataBase::id, missionId) : nullptr;
}

// Puts the caller's record under the id in place of any earlier one. changeResearchNodeState works
// on records stored here and does not create them.
void LocalProfileData::saveResearchNodeProfileData(const std::string& id,
                                                   std::shared_ptr<ProfileResearchNodeData> nodeData) {
  ListResearchNodes.Set(id, std::move(nodeData));
}

void LocalProfileData::saveResearchTopicProfileData(const std::string& id,
                                                    std::shared_ptr<ProfileResearchTopicData> topicData) {
  ListResearchTopics.Set(id, std::move(topicData));
}

// An unknown id is ignored without a log entry, so the node's record has to be saved before its
// state can change.
void LocalProfileData::changeResearchNodeState(const std::string& id, const ResearchNodeStatus& nodeState) {
  if (const auto node = ListResearchNodes.Get(id)) node->nodeState = nodeState.researchNodeState;
}

// Like the node version, this ignores an id that has no record.
void LocalProfileData::changeResearchTopicState(const std::string& id, const ResearchTopicStatus& topicState) {
  const auto topic = ListResearchTopics.Get(id);
  if (!topic) return;
  topic->state = topicState.state;
  // Counts calls that set Processing, not changes into it: two such calls in a row raise
  // timesActive by two. Call this once per activation.
  if (topic->state == ResearchTopicStates::Processing) AddToCounter(topic->timesActive);
}

// Keyed by the enum's name, so renaming a value would cut it off from flags saved under the old
// name.
void LocalProfileData::SaveVodOdoSeenData(VodOdoID vodOdoID) { VodOdoSeenStates.Set(EnumName(vodOdoID), true); }

void LocalProfileData::RemoveVodOdoSeenData(VodOdoID vodOdoID) { VodOdoSeenStates.Remove(EnumName(vodOdoID)); }

void LocalProfileData::ClearVodOdoSeenData() { VodOdoSeenStates.Clear(); }

bool LocalProfileData::HasVodOdoBeenSeen(VodOdoID vodOdoID) const { return VodOdoSeenStates.Get(EnumName(vodOdoID)); }

void LocalProfileData::SaveTutorialSeenData(const std::string& tutorialID) { TutorialSeenStates.Set(tutorialID, true); }

bool LocalProfileData::HasTutorialBeenSeen(const std::string& tutorialID) const {
  return TutorialSeenStates.Get(tutorialID);
}

// Looks for a true value among the entries, so an entry that holds false does not count as a seen
// tutorial.
bool LocalProfileData::hasSeenAnyTutorial() const { return Holds(TutorialSeenStates.Values(), true); }

// Keeps ShownHighlights free of duplicates. A repeated id is logged as an error and the list stays
// unchanged, so callers should ask HasShownCustomHighlight first.
void LocalProfileData::AddShownHighlight(const std::string& id) {
  if (HasShownCustomHighlight(id)) {
    GameLog::LogError("Adding a custom highlight that was shown before: " + id);
  } else {
    ShownHighlights.push_back(id);
  }
}

bool LocalProfileData::HasShownCustomHighlight(const std::string& id) const { return Holds(ShownHighlights, id); }

// Each index is stored once, so repeated use of a tool does not make the list grow.
void LocalProfileData::SetToolUsage(int toolIdx) {
  if (!Holds(_toolGesturesRegistered, toolIdx)) _toolGesturesRegistered.push_back(toolIdx);
}

void LocalProfileData::SetDragToolUsage(int toolIdx) {
  if (!Holds(_toolDragGesturesRegistered, toolIdx)) _toolDragGesturesRegistered.push_back(toolIdx);
}

// Once the profile has statistics for this operation type, the answer is true for whatever tool is
// asked about, even one never registered. Before that, the registered gestures decide.
bool LocalProfileData::IsToolAlreadyUsed(int toolIdx, OperationTypes type) const {
  return SurgeriesStatistics.Contains(type) || Holds(_toolGesturesRegistered, toolIdx);
}

// Consults the drag list, which SetToolUsage does not touch: a tool that was tapped but never
// dragged still counts as unused here until a surgery of the type is recorded.
bool LocalProfileData::IsDragToolAlreadyUsed(int toolIdx, OperationTypes type) const {
  return SurgeriesStatistics.Contains(type) || Holds(_toolDragGesturesRegistered, toolIdx);
}

}  // namespace game

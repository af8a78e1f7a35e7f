/*
 * Turns what happens in the game's features (tutorial steps, surgeries, missions, staff changes,
 * social actions) into a smaller set of generic events such as LevelStartEvent,
 * LevelCompleteEvent, MilestoneAchievedEvent and TimeElapLoad. The helpers at the top build the
 * level names, so that a start and its matching end report the same name. The methods build their
 * values from their arguments and hand them on without keeping state. Only the tutorial funnel
 * checks read other managers, to tell whether the player is still in the early story.
 */
#include "engine/base/format.h"
#include "game/app_core/util/game_log.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/analytics/game_analytics.h"

namespace game {

namespace {

using MissionType = AnalyticsManager::MissionTypeIdentifier;

// The funnel is open while the main narrative thread is below this value, so thread 14 still
// counts and thread 15 does not.
constexpr int kFirstThreadAfterFunnel = 15;
constexpr int kTutorialCompletedLevel = 4;
constexpr const char* kFunnelMissions[] = {"MI000", "MI001", "MI002", "MI003", "MI014", "MI006",
                                           "MI008", "MI009", "MI010", "MI011", "MI013", "MI021"};
constexpr const char* kFunnelPassiveMission = "MI012";
constexpr const char* kSocialPlatform = "facebook";

// Ties go to the even number, so 2.5 seconds gives 2 and 3.5 seconds gives 4.
int WholeSeconds(TimeSpan span) { return RoundHalfEvenToInt(span.TotalSeconds()); }

// Index "3" and name "intro" give "tutorialStep_3_intro".
std::string StepName(const std::string& index, const std::string& name) { return "tutorialStep_" + index + "_" + name; }

// Start and end of a surgery both use this name. Id "S1" with a type whose suffix is "_grind"
// gives "S1_operation_grind".
std::string SurgeryLevel(const std::string& id, MissionType type) {
  return id + "_operation" + AnalyticsManager::getMissionEventIdSuffix(type);
}

// Only the exact text "NONE" makes the name come from the mission's id and type. Any other
// tracking id is used as it stands, without a type suffix.
std::string MissionLevel(const std::string& id, const std::string& trackingId, MissionType type) {
  return trackingId == "NONE" ? id + "_mission" + AnalyticsManager::getMissionEventIdSuffix(type) : trackingId;
}

// Grind, event and other non-main types all share "secondary"; the suffix in the level name is
// what tells them apart.
std::string MissionDifficulty(MissionType type) { return type == MissionType::Main ? "main" : "secondary"; }

// Main missions have no level id. For the others the family comes first, so objective "7" of a
// family named Build gives "Build_7".
std::string MissionLevelId(MissionType type, ObjectiveFamily family, const std::string& objectiveId) {
  return type == MissionType::Main ? "" : EnumName(family) + "_" + objectiveId;
}

}  // namespace

void AnalyticsManager::GeneralLoadMainMenu(TimeSpan elapsed) { TimeElapLoad(WholeSeconds(elapsed), "mainScreen"); }

void AnalyticsManager::GeneralLoadDownloadSteps(const std::string& downloadStepName, TimeSpan elapsed) {
  TimeElapLoad(WholeSeconds(elapsed), downloadStepName);
}

// Unlike the load times above, this goes out in milliseconds: 1.5 seconds is sent as 1500.
void AnalyticsManager::generalErrorTimeOut(TimeSpan elapsed, const std::string& pointInGame) {
  TimeElapLoad(RoundHalfEvenToInt(elapsed.TotalMilliseconds()), pointInGame);
}

void AnalyticsManager::GeneralTutorialStepVorlu(const std::string& stepIdx, const std::string& stepName,
                                                const std::string& startStepIdx, const std::string& startStepName,
                                                TimeSpan elapsed) {
  const std::string pointInGame = StepName(stepIdx, stepName);
  // Sent before the elapsed time is checked, so a step with an unusable time still counts as
  // reached.
  MilestoneAchievedEvent(pointInGame);
  // A step whose start time was never set has lasted since the year 1.
  if (std::abs(elapsed.TotalSeconds()) > kMaxInt) {
    // Such a span is over 60 billion seconds, while an int ends near 2.1 billion. It is logged and
    // the time event is left out, because WholeSeconds could not hold it.
    return GameLog::LogError("[AnalyticManager] timeElapLoad for " + pointInGame +
                             " has an error in the time elapsed: " + elapsed.ToString());
  }
  // An empty start index means there is no earlier step to measure from, so the span is reported
  // as starting at "SDK-install".
  TimeElapLoad(WholeSeconds(elapsed), pointInGame,
               startStepIdx.empty() ? "SDK-install" : StepName(startStepIdx, startStepName));
}

bool AnalyticsManager::canCheckForTutorialStepVorlu() {
  const auto hospital = ActiveHospital();
  // The hospital is tested first because its id is needed for the lookup. Without an active
  // hospital the answer is false.
  return hospital && ProfileManager::Instance()->GetMainNarrativeThread(hospital->hospitalId) < kFirstThreadAfterFunnel;
}

bool AnalyticsManager::isTutorialStepVorluMissionActive() {
  // The mission managers are asked only while the funnel is open, which also means an active
  // hospital exists.
  if (!canCheckForTutorialStepVorlu()) return false;
  // The search stops at the first active mission. The passive mission is kept by another manager,
  // so it is looked up separately, and only if none of the story missions is active.
  return std::ranges::any_of(kFunnelMissions,
                             [](const char* id) { return MissionManager::Instance()->isMissionActive(id); }) ||
         PassiveMissionManager::Instance()->isMissionInList(kFunnelPassiveMission);
}

std::string AnalyticsManager::getMissionEventIdSuffix(MissionTypeIdentifier missionType) {
  // Indexed by the enum's number, so the order has to follow the declaration of
  // MissionTypeIdentifier. A type added there needs an entry here too, since at() throws for an
  // index past the last of the five.
  static constexpr std::array kSuffixes = {"", "_secondary", "_grind", "_event", "_staffTrainingEvent"};
  return kSuffixes.at(static_cast<size_t>(missionType));
}

void AnalyticsManager::GameSurgeryStart(const std::string& id, int diff, MissionTypeIdentifier missionType,
                                        const std::string& /*type_id*/) {
  // The middle argument, the level id, is left empty at the start of a surgery. The difficulty
  // travels as text.
  LevelStartEvent(SurgeryLevel(id, missionType), {}, std::to_string(diff));
}

void AnalyticsManager::GameSurgeryEnd(const std::string& id, const std::string& type_id, int diff, bool victory,
                                      float speed, float accu, float effi, MissionTypeIdentifier missionType) {
  // The fractions of speed and accu are cut off, not rounded, so 12.9 is sent as 12. The value of
  // effi is passed on as the score without truncation.
  LevelOutcome outcome{.levelName = SurgeryLevel(id, missionType),
                       .difficulty = std::to_string(diff),
                       .score = effi,
                       .speed = TruncateToInt(speed),
                       .turns = TruncateToInt(accu)};
  // Leaves before the level id is set, so only a completed surgery that is not a main one carries
  // type_id.
  if (!victory) return LevelFailedEvent(outcome);
  if (missionType != MissionType::Main) outcome.levelId = type_id;
  LevelCompleteEvent(outcome);
}

void AnalyticsManager::GameMissionStarted(const std::string& id, const std::string& eventTrackingId,
                                          MissionTypeIdentifier missionType, ObjectiveFamily objectiveFamily,
                                          const std::string& objectiveId) {
  // The same helpers serve GameMissionClaim, so a claim can be matched to its start by name as
  // long as id, tracking id and type are the same.
  LevelStartEvent(MissionLevel(id, eventTrackingId, missionType),
                  MissionLevelId(missionType, objectiveFamily, objectiveId), MissionDifficulty(missionType));
}

void AnalyticsManager::GameMissionClaim(const std::string& id, const std::string& eventTrackingId, GroupType /*type*/,
                                        const std::vector<std::string>& /*reward*/,
                                        const std::vector<std::string>& /*amount*/, MissionTypeIdentifier missionType,
                                        bool endedSuccessful, ObjectiveFamily objectiveFamily,
                                        const std::string& objectiveId) {
  LevelOutcome outcome{.levelName = MissionLevel(id, eventTrackingId, missionType),
                       .difficulty = MissionDifficulty(missionType)};
  // A failed mission is reported with name and difficulty but without a level id.
  if (!endedSuccessful) return LevelFailedEvent(outcome);
  outcome.levelId = MissionLevelId(missionType, objectiveFamily, objectiveId);
  LevelCompleteEvent(outcome);
}

void AnalyticsManager::GamePassiveClaim(const std::string& id, const std::string& eventTrackingId,
                                        const std::vector<std::string>& /*reward*/,
                                        const std::vector<std::string>& /*amount*/) {
  // There is no mission type to go by, so a passive mission is named and rated as a main one.
  LevelCompleteEvent({.levelName = MissionLevel(id, eventTrackingId, MissionType::Main), .difficulty = "main"});
}

// Start, failure and completion all take their name from here, which keeps them matched. Id "7"
// gives "progressMission_7".
std::string AnalyticsManager::progressMissionToLevel(const std::string& progressMissionObjectiveId) {
  return Format("progressMission_{0}", progressMissionObjectiveId);
}

void AnalyticsManager::ProgressMissionStart(const std::string& progressMissionObjectiveId) {
  LevelStartEvent(progressMissionToLevel(progressMissionObjectiveId));
}

void AnalyticsManager::ProgressMissionFailed(const std::string& progressMissionObjectiveId, int moves, int movesLeft) {
  LevelFailedEvent(
      {.levelName = progressMissionToLevel(progressMissionObjectiveId), .moves = moves, .movesLeft = movesLeft});
}

void AnalyticsManager::ProgressMissionCompleted(const std::string& progressMissionObjectiveId, int moves) {
  // A completed mission is reported with zero moves left, whatever the player had over; only the
  // failure call takes that number.
  LevelCompleteEvent({.levelName = progressMissionToLevel(progressMissionObjectiveId), .moves = moves, .movesLeft = 0});
}

void AnalyticsManager::narrativeTime(const std::string& /*mission*/, bool /*is_start_nar*/, float total_time,
                                     int /*slides*/, int /*rush_state*/, const std::string& narrativeEntryId) {
  // Entry "12" is timed from "narrativeScene12Start" to "narrativeScene12End". The time is
  // truncated, so 4.9 seconds counts as 4.
  const std::string scene = "narrativeScene" + narrativeEntryId;
  TimeElapLoad(TruncateToInt(total_time), scene + "End", scene + "Start");
}

void AnalyticsManager::GeneralEpisodeSegment(const std::string& id) { MilestoneAchievedEvent("gen_episode_seg_" + id); }

void AnalyticsManager::EventMilestoneAchieved(const std::string& eventId, int milestoneIndex) {
  // The event id alone is the milestone's name, and the index appears only in the second text:
  // event "E5" with index 2 gives "eventMission_E5_Milestone_2".
  MilestoneAchievedEvent(eventId, Format("eventMission_{0}_Milestone_{1}", eventId, milestoneIndex));
}

void AnalyticsManager::ManagementDepartmentBuilt(const std::string& id, const std::string& pos, int iter) {
  // Departments of any id share the milestone name "department_built"; the id is in the second
  // text and the place is passed separately.
  MilestoneAchievedEvent("department_built", "department_built_" + id, -1, pos, iter);
}

void AnalyticsManager::ManagementDepartmentUpgrade(const std::string& id, int iter, int level, const std::string& pos) {
  // The position is part of the name, so two departments with the same id are told apart by where
  // they stand.
  UpgradeEvent(id + "_" + pos, std::to_string(level), "Department upgrade", iter);
}

void AnalyticsManager::ManagementAssignStaff(const std::string& staff_id, const std::string& /*dep_id*/, float effi,
                                             int total_staff) {
  // An assignment is reported as an upgrade of the staff member, with the total staff count in the
  // place where a department upgrade puts its level.
  UpgradeEvent(staff_id, std::to_string(total_staff), staff_id + " assigned.", -1, FormatNumber(effi));
}

void AnalyticsManager::StaffMoved(const std::string& staffName, StaffRank rarityName, int energy,
                                  StaffMovementReason reason, const std::string& location) {
  // EnumName turns the reason into text, which selects the overload below instead of calling this
  // one again.
  StaffMoved(staffName, rarityName, energy, EnumName(reason), location);
}

void AnalyticsManager::StaffMoved(const std::string& staffName, StaffRank rarityName, int energy,
                                  const std::string& reason, const std::string& location) {
  PawnMoved(staffName, reason, {}, {}, std::to_string(energy), {}, location, EnumName(rarityName));
}

void AnalyticsManager::CharactersTraining(const std::string& id, TrainingItemTypes type, int newlevel) {
  LevelUpEvent(std::to_string(newlevel), id, EnumName(type));
}

void AnalyticsManager::ResearchTopicLevelUp(int newLevel, const std::string& researchTopicId) {
  // The prefix keeps research topics apart from the characters and the user, which report through
  // the same event.
  LevelUpEvent(std::to_string(newLevel), "ResearchTopic_" + researchTopicId);
}

void AnalyticsManager::GameBoostStart(const std::string& boostId, GameBoostType gameBoostType, TimeSpan timeUntilEnd,
                                      float effectMultiplier) {
  // The duration is the time left when the call is made, in whole seconds.
  TimedAction(boostId, {}, EnumName(gameBoostType), WholeSeconds(timeUntilEnd), effectMultiplier);
}

void AnalyticsManager::HospitalNameOrLogoUpdate(const std::string& hospitalname, const std::string& logoID) {
  ObjectStateChanged("hospital", "updated", "name change",
                     "hospitalName: " + hospitalname + ", hospitalLogo: " + logoID);
}

void AnalyticsManager::PlayerLevelUp(int newLevel) {
  // Tests for equality, so a call with level 5 sends no tutorial event even if level 4 was never
  // reported. The ordinary level-up event follows in either case.
  if (newLevel == kTutorialCompletedLevel) InstallAttribution::SendEvent("Tutorial_completed");
  LevelUpEvent(std::to_string(newLevel), "User");
}

void AnalyticsManager::PlayerNewUserName(const std::string& playername) {
  ObjectStateChanged("user", "updated", "name change", "userName: " + playername);
}

void AnalyticsManager::PlayerFBLoggedIn() { RegisterEvent(kSocialPlatform); }

void AnalyticsManager::PlayerFBInviteSent() { InviteEvent(kSocialPlatform); }

void AnalyticsManager::PlayerFBShared(const std::string& /*playerID*/) { ShareEvent(kSocialPlatform); }

void AnalyticsManager::MilestoneAchievedForFriendInviteClaim(const std::string& name, int amountOfFriends) {
  MilestoneAchievedEvent(name, Format("social reward invite for {0} invite", amountOfFriends));
}

void AnalyticsManager::MilestoneAchievedForAchievementsInGame(const std::string& title, const std::string& objective,
                                                              int iteration) {
  MilestoneAchievedEvent(title, objective, -1, {}, iteration);
}

}  // namespace game

/*
 * Gives game code one static call per reportable event, so callers need no instance and no
 * knowledge of the channels behind it. The first group takes plain texts, numbers and flags, and
 * the recorder can replay these calls from stored JSON. The later groups take the game's own
 * types, such as staff ranks, objective families and time spans. Ends of levels are the exception
 * to separate parameters: they travel as one LevelOutcome. For the replayable calls, the
 * recorder's table pairs argument names with parameters by position, so a changed signature needs
 * the same change there.
 */
#pragma once

#include "engine/base/date_time.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/staff_enums.h"

namespace game {

// How a level ended. An empty text or list and a number of -1 are left out of the events.
struct LevelOutcome {
  // The recorder rebuilds an outcome from a stored record with FromJson, so the names the fields
  // are stored under must stay stable for older recordings to replay with their values.
  void Describe(Fields& fields);

  std::string levelName;
  std::string levelId;
  std::string difficulty;
  // Zero is a real score and counts as given; only -1 stands for no score, so a default-built
  // outcome claims nothing about the result.
  float score = -1;
  int stars = -1;
  int speed = -1;
  int moves = -1;
  int turns = -1;
  // Of a failure.
  std::string reason;
  // A flag has no spare value for "not given": false covers both a level that was not custom made
  // and a caller that did not say.
  bool customCreated = false;
  std::string creatorId;
  // The SDK's used-object records, as JSON.
  std::vector<Json> objectUsed;
  std::string achievement;
  // The averages and scores are floats but use the same -1 marker as the whole numbers, so an
  // average of 0 is still a given value.
  float avgCombos = -1;
  int movesLeft = -1;
  std::string rating;
  int timeLeft = -1;
  int iteration = -1;
};

// The catalogue of analytics events. Each operation decides which of the maker SDK, the install-attribution service and
// the game-analytics service hear of it. An empty text or list and a number of -1 mean "not given".
class AnalyticsManager {
 public:
  // Passed to the surgery and mission calls below and to getMissionEventIdSuffix, which turns it
  // into text for event ids. A new kind of mission needs a look at that operation too.
  NAMED_MEMBER_ENUM(MissionTypeIdentifier, Main, Secondary, DailyGrind, Event, StaffTrainingEvent);
  // Used by the first StaffMoved overload only; the second takes its reason as free text, for
  // movements that have no entry here.
  NAMED_MEMBER_ENUM(StaffMovementReason, BreakRoomEnter, BreakRoomExit, DepartmentEnter, DepartmentExit,
                    AssignedToResearch, AssignToEventMission, UnassignFromEventMission);

  // The events that the channels know.
  static void LevelStartEvent(const std::string& level, const std::string& levelId = {},
                              const std::string& difficulty = {}, int iteration = -1, bool customCreated = false,
                              const std::string& creatorId = {}, const std::vector<std::string>& activeBooster = {});
  // Takes the whole outcome rather than a row of parameters, so a new detail is added to
  // LevelOutcome without touching the callers. The recorder replays it through its own overload of
  // Calling for the same reason.
  static void LevelCompleteEvent(const LevelOutcome& outcome);
  // Shares the record type with LevelCompleteEvent, and a caller fills in only what it knows; the
  // reason field is meant for this call.
  static void LevelFailedEvent(const LevelOutcome& outcome);
  // All seven parameters are texts, so the compiler cannot notice two that are swapped. The level
  // is a text too, and a caller with a number must convert it first.
  static void LevelUpEvent(const std::string& level, const std::string& objectId, const std::string& skillId = {},
                           const std::string& sourceId = {}, const std::string& sourceUniqueId = {},
                           const std::string& objectUniqueId = {}, const std::string& objectUniqueIdType = {});
  // The iteration stands between texts, so a caller that wants to give an achievement must also
  // fill the places before it, as in UpgradeEvent(id, "3", {}, -1, achievement), where {} and -1
  // leave out the reason and the iteration.
  static void UpgradeEvent(const std::string& upgradeId, const std::string& level, const std::string& reason = {},
                           int iteration = -1, const std::string& achievement = {}, const std::string& key = {});
  static void MilestoneAchievedEvent(const std::string& name, const std::string& milestoneDescription = {},
                                     float score = -1, const std::string& location = {}, int iteration = -1);
  // The time is a bare int whose type carries no unit, unlike the TimeSpan of the start-up calls
  // further down, so a caller holding a TimeSpan has to convert it.
  static void TimeElapLoad(int timeElap, const std::string& pointInGame, const std::string& startPoint = {});
  // Energy and delta are texts here, so that empty can mean "not given"; StaffMoved takes its
  // energy as an int instead.
  static void PawnMoved(const std::string& name, const std::string& reason = {}, const std::string& label = {},
                        const std::string& delta = {}, const std::string& energy = {}, const std::string& kind = {},
                        const std::string& location = {}, const std::string& rarity = {});
  // A multiplier or time of 0 counts as given, since only -1 is left out. On replay a missing
  // number also arrives as -1, the same as the defaults here.
  static void TimedAction(const std::string& timedAction, const std::string& label = {},
                          const std::string& timedObject = {}, int timeToFinish = -1, float effectMultiplier = -1);
  // The first three texts have no default, so each caller must decide on a reason, even if it
  // passes an empty one.
  static void ObjectStateChanged(const std::string& changedObject, const std::string& status, const std::string& reason,
                                 const std::string& changedProperties = {}, const std::string& optionConditions = {},
                                 const std::string& situation = {}, const std::string& allChoiceResults = {},
                                 const std::string& allSelectedChoices = {}, const std::string& involvedParties = {});
  // Nine texts in a row: keep the order exactly, since a swapped price and currency would still
  // compile. Only the product and the transaction must be passed.
  static void IAPPurchasedEvent(const std::string& skuId, const std::string& transactionId,
                                const std::string& token = {}, const std::string& reason = {},
                                const std::string& location = {}, const std::string& localPrice = {},
                                const std::string& localCurrency = {}, const std::string& amazonUserId = {},
                                const std::string& reasonDetails = {});
  // ReportClick is the shorter way in for plain clicks and filters out empty ids before anything
  // is reported.
  static void UIElementClicked(const std::string& element, const std::string& type = {},
                               const std::string& screenName = {}, const std::string& location = {}, int grade = -1);
  static void EquipEvent(const std::string& equippedItem, const std::string& equippedTo = {},
                         const std::string& unequippedFrom = {});
  static void RegisterEvent(const std::string& platform);
  static void InviteEvent(const std::string& platform, const std::string& location = {});
  static void ShareEvent(const std::string& platform, const std::string& location = {}, const std::string& reason = {});
  static void NotificationSentEvent(const std::string& uniqueNotificationId);
  static void NotificationReceivedEvent(const std::string& uniqueNotificationId);
  static void NotificationDismissedEvent(const std::string& uniqueNotificationId);
  // The flag has no default, so the caller has to say whether the notification launched the app; a
  // replayed record without it reports false.
  static void NotificationOpenedEvent(const std::string& uniqueNotificationId, bool didLaunchApp);
  // These three do nothing while the SDK has no game data.
  static void TimeManagementStartEvent(const std::string& level, const std::string& levelId = {}, float speed = -1,
                                       int turns = -1, int score = -1, int iteration = -1);
  // The optional separates "not known" from false for direct callers. A replayed record always
  // hands over a set value, with a missing one read as false.
  static void TimeManagementCompleteEvent(const std::string& level, const std::string& levelId = {}, float speed = -1,
                                          int turns = -1, int score = -1, int iteration = -1,
                                          std::optional<bool> objectUsed = {}, const std::string& rushID = {});
  static void TrackTimeManagementFailedEvent(const std::string& level, const std::string& levelId = {},
                                             float speed = -1, int turns = -1, int score = -1, int iteration = -1);

  // Start-up and the tutorial funnel.
  static void GeneralLoadMainMenu(TimeSpan elapsed);
  static void GeneralLoadDownloadSteps(const std::string& downloadStepName, TimeSpan elapsed);
  static void generalErrorTimeOut(TimeSpan elapsed, const std::string& pointInGame);
  // An empty `startStepIdx` measures from the installation.
  static void GeneralTutorialStepVorlu(const std::string& stepIdx, const std::string& stepName,
                                       const std::string& startStepIdx, const std::string& startStepName,
                                       TimeSpan elapsed);
  // Whether the active hospital's story is still early enough for funnel steps.
  static bool canCheckForTutorialStepVorlu();
  static bool isTutorialStepVorluMissionActive();

  // Missions and surgeries.
  static std::string getMissionEventIdSuffix(MissionTypeIdentifier missionType);
  // The type id comes last here but second in GameSurgeryEnd, so the arguments of one call cannot
  // be copied to the other.
  static void GameSurgeryStart(const std::string& id, int diff, MissionTypeIdentifier missionType,
                               const std::string& type_id);
  // Both ids are texts side by side, so swapping them compiles without a warning.
  static void GameSurgeryEnd(const std::string& id, const std::string& type_id, int diff, bool victory, float speed,
                             float accu, float effi, MissionTypeIdentifier missionType);
  static void GameMissionStarted(const std::string& id, const std::string& eventTrackingId,
                                 MissionTypeIdentifier missionType, ObjectiveFamily objectiveFamily,
                                 const std::string& objectiveId);
  // Also covers missions that did not succeed, which endedSuccessful tells apart. Amounts are
  // passed as texts, in a list of their own beside the rewards.
  static void GameMissionClaim(const std::string& id, const std::string& eventTrackingId, GroupType type,
                               const std::vector<std::string>& reward, const std::vector<std::string>& amount,
                               MissionTypeIdentifier missionType, bool endedSuccessful, ObjectiveFamily objectiveFamily,
                               const std::string& objectiveId);
  static void GamePassiveClaim(const std::string& id, const std::string& eventTrackingId,
                               const std::vector<std::string>& reward, const std::vector<std::string>& amount);
  static std::string progressMissionToLevel(const std::string& progressMissionObjectiveId);
  static void ProgressMissionStart(const std::string& progressMissionObjectiveId);
  // Two adjacent ints: the moves come first and the moves left second. ProgressMissionCompleted
  // takes only the former.
  static void ProgressMissionFailed(const std::string& progressMissionObjectiveId, int moves, int movesLeft);
  static void ProgressMissionCompleted(const std::string& progressMissionObjectiveId, int moves);
  static void narrativeTime(const std::string& mission, bool is_start_nar, float total_time, int slides, int rush_state,
                            const std::string& narrativeEntryId);
  static void GeneralEpisodeSegment(const std::string& id);
  static void EventMilestoneAchieved(const std::string& eventId, int milestoneIndex);

  // The hospital and its staff.
  static void ManagementDepartmentBuilt(const std::string& id, const std::string& pos, int iter);
  static void ManagementDepartmentUpgrade(const std::string& id, int iter, int level, const std::string& pos);
  static void ManagementAssignStaff(const std::string& staff_id, const std::string& dep_id, float effi,
                                    int total_staff);
  // The type of the reason picks the overload: a StaffMovementReason comes here, while a text goes
  // to the one below. The other parameters are the same in both.
  static void StaffMoved(const std::string& staffName, StaffRank rarityName, int energy, StaffMovementReason reason,
                         const std::string& location);
  static void StaffMoved(const std::string& staffName, StaffRank rarityName, int energy, const std::string& reason,
                         const std::string& location);
  static void CharactersTraining(const std::string& id, TrainingItemTypes type, int newlevel);
  static void ResearchTopicLevelUp(int newLevel, const std::string& researchTopicId);
  // The remaining time is a TimeSpan and the multiplier a float, whereas TimedAction expects an
  // int and a float for its similar pair.
  static void GameBoostStart(const std::string& boostId, GameBoostType gameBoostType, TimeSpan timeUntilEnd,
                             float effectMultiplier);
  static void HospitalNameOrLogoUpdate(const std::string& hospitalname, const std::string& logoID);

  // The player.
  static void PlayerLevelUp(int newLevel);
  static void PlayerNewUserName(const std::string& playername);
  static void PlayerFBLoggedIn();
  static void PlayerFBInviteSent();
  static void PlayerFBShared(const std::string& playerID);
  static void MilestoneAchievedForFriendInviteClaim(const std::string& name, int amountOfFriends);
  static void MilestoneAchievedForAchievementsInGame(const std::string& title, const std::string& objective,
                                                     int iteration);
};

// Tells the analytics that an element of the interface was used, unless its id is empty.
void ReportClick(const std::string& elementId);

}  // namespace game

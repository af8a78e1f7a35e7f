/*
 * Works out the state of each in-game achievement from game data rows, the player's statistics and
 * a record in the profile. A state moves from Hidden through Active and ReadyToClaim to Claimed,
 * and a step with a prerequisite is opened only once that prerequisite is claimed.
 * CalculateAndUpdateAchievementState is the centre: listing, claiming and start-up all go through
 * it, and it measures progress as it goes. Many getters therefore also write to the profile.
 * InitializeProfileAchievementsInGame must run first, as the other methods expect the records to
 * exist.
 */
#include "game/meta_screens/achievements/achievements_in_game_helper.h"

#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/achievement_rows.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {

namespace {

using Helper = AchievementsInGameHelper;

// A type of its own for the event, so that Slot can find it by type.
struct StateUpdated {
  Event<> event;
};

int StatisticOf(const AchievementsInGameEntry& row) {
  std::optional<std::string> hospitalId;
  // A row without a hospital passes no id at all, rather than an empty or "none" text that would
  // be taken for one.
  if (!Extensions::IsNullOrEmptyOrNone(row.countinhospitalid)) hospitalId = row.countinhospitalid;
  return Helper::GetStatisticValue(row.objectivefamily, row.objectiveid, hospitalId, row.additionalparams);
}

// A chain that loops has no first step, and a target of 0 no progress; neither can be played.
bool IsPlayable(const RowPtr<AchievementsInGameEntry>& row) {
  // The row must not be null, or the chain would be empty and have no last element.
  const auto top = Helper::GetChainUpFrom(row).back();
  // The chain ends at a first step, at a missing row or before a repeat. Only in the last case
  // does its final row name a prerequisite that exists. If A needs B and B needs A, the chain from
  // A is A, B, and B's prerequisite A is found, so it loops.
  const bool loops = Helper::HasPrerequisite(*top) && Helper::GetAchievementInGameData(top->dependsonachievementid);
  if (!loops && row->objectiveamount > 0) return true;
  GameLog::LogErrorFormat("Skipping achievement {0}: {1}. Check achievement game data config!", row->achievementid,
                          loops ? "its prerequisites form a loop" : "its target is not above 0");
  return false;
}

}  // namespace

void Helper::InitializeProfileAchievementsInGame() {
  // Two passes are needed: working out a state looks up the prerequisite's record, which may
  // belong to a later row, so all records are created first.
  const Rows rows = GetAllAchievementsInGame();
  for (const auto& row : rows) {
    const std::string& id = row->achievementid;
    Profile().AchievementsInGameProgress.Add(
        id, std::make_shared<ProfileAchievementInGameData>(id, StatisticOf(*row), AchievementState::Hidden));
  }
  for (const auto& row : rows) CalculateAndUpdateAchievementState(row->achievementid);
}

void Helper::CalculateAndUpdateAchievementState(const std::string& achievementId) {
  const auto record = GetProfileAchievementInGameData(achievementId);
  // Claimed is final. A claimed achievement is never measured or changed again here.
  if (!record || record->CurrentState == AchievementState::Claimed) return;
  const auto row = GetAchievementInGameData(achievementId);
  if (!row) {
    GameLog::LogErrorFormat("Unable to calculate and update achievement state for {0}: game data not found!",
                            achievementId);
    return;
  }
  // This also protects the recursion below, which would not end on a loop of prerequisites.
  if (!IsPlayable(row)) return;
  if (HasPrerequisite(*row)) {
    // Brings the prerequisite up to date first, and through it the whole chain above.
    CalculateAndUpdateAchievementState(row->dependsonachievementid);
    const auto prerequisite = GetProfileAchievementInGameData(row->dependsonachievementid);
    if (!prerequisite) {
      GameLog::LogErrorFormat(
          "Unable to get dependant profile data with id {0} for achievement {1}! Check achievement game data config!",
          row->dependsonachievementid, achievementId);
      return;
    }
    // With a prerequisite, only Hidden and Active are worked out anew, so a step that is
    // ReadyToClaim stays so. Without one, ReadyToClaim can fall back to Active if the progress is
    // below the target again.
    const bool open =
        record->CurrentState == AchievementState::Hidden || record->CurrentState == AchievementState::Active;
    if (prerequisite->CurrentState != AchievementState::Claimed || !open) return;
  }
  // With a target of 10, a progress of 7 gives Active and 10 gives ReadyToClaim. The call also
  // stores the progress in the record.
  if (GetAchievementCurrentProgress(achievementId, true) < row->objectiveamount) {
    record->CurrentState = AchievementState::Active;
  } else if (record->CurrentState != AchievementState::ReadyToClaim) {
    // The milestone is reported only on the change to ReadyToClaim, not on each later update.
    record->CurrentState = AchievementState::ReadyToClaim;
    AnalyticsManager::MilestoneAchievedForAchievementsInGame(achievementId, row->objectiveid,
                                                             GetAchievementNumberInDependencies(achievementId));
  }
}

void Helper::CalculateAndUpdateListedAchievements() {
  for (const auto& row : GetAchievementsInGameToList()) CalculateAndUpdateAchievementState(row->achievementid);
  // Raised once after the loop, so listeners see all the listed states updated.
  TriggerOnAchievementsStateUpdated();
}

bool Helper::ClaimAchievementReward(const std::string& achievementId) {
  const auto refuse = [&](std::string_view message) {
    GameLog::LogErrorFormat(message, achievementId);
    return false;
  };
  const auto record = GetProfileAchievementInGameData(achievementId);
  if (!record) return refuse("Can't claim achievement id {0} as it couldn't be found in profile.");
  if (record->CurrentState == AchievementState::Claimed)
    return refuse("Can't claim achievement id {0} as it is already claimed.");
  const auto row = GetAchievementInGameData(achievementId);
  if (!row)
    return refuse("Can't claim achievement id {0} as it was not found in game data! Check the config files or ZELT.");

  // Set before the reward is given, so a second claim made meanwhile is refused, and before the
  // loop below, which opens the next steps only if this one is claimed.
  record->CurrentState = AchievementState::Claimed;
  const MissionRewardType type = row->missionrewardtype;
  // The reward's amount and id are both parsed from the same column, in a way that depends on the
  // reward type.
  MissionManager::Instance()->giveReward(MissionManager::ParseRewardAmount(type, row->missionrewardamount), type,
                                         MissionManager::ParseRewardId(type, row->missionrewardamount),
                                         "Achievements Screen", {}, Constants::REASON_ACHIEVEMENT_REWARD);
  for (const auto& next : GetDependantAchievements(achievementId))
    CalculateAndUpdateAchievementState(next->achievementid);
  return true;
}

AchievementState Helper::GetAchievementState(const std::string& achievementId, bool shouldUpdateState) {
  if (shouldUpdateState) CalculateAndUpdateAchievementState(achievementId);
  const auto record = GetProfileAchievementInGameData(achievementId);
  // An achievement without a record counts as Hidden.
  return record ? record->CurrentState : AchievementState::Hidden;
}

int Helper::GetAchievementCurrentProgress(const std::string& achievementId, bool capToTotal) {
  const auto record = GetProfileAchievementInGameData(achievementId);
  const auto row = GetAchievementInGameData(achievementId);
  if (!record || !row) {
    GameLog::LogErrorFormat(record ? "Can't get data of achievement {0}. Not found in game data!"
                                   : "Can't get progress of achievement {0}. Not found in local profile data!",
                            achievementId);
    return 0;
  }
  const int value = StatisticOf(*row);
  // Global progress is the statistic itself and may drop. Local progress counts from the record's
  // InitialAmount.
  if (row->objectiveamounttype == ObjectiveAmountType::Global) {
    record->ObjectiveProgress = value;
  } else {
    // For a downward goal the sign turns a fall into a gain: from 50 to 43 is -7, times -1 gives
    // 7. The saturating arithmetic keeps extreme values from overflowing.
    const int sign = row->objectiveamountdirection == ObjectiveAmountDirection::Down ? -1 : 1;
    const int gained = SaturatingMultiply(SaturatingSubtract(value, record->InitialAmount), sign);
    if (gained >= record->ObjectiveProgress) {
      record->ObjectiveProgress = gained;
    } else {
      // The statistic moved back, so the start is shifted to keep the progress reached. Going up
      // from 50 with 7 stored, a value of 52 gains only 2, so the start becomes 52 - 7 = 45, and
      // the next value, 53, gives 8.
      record->InitialAmount = SaturatingSubtract(value, record->ObjectiveProgress * sign);
    }
  }
  // The cap applies only to the returned value; the record keeps the full progress.
  return capToTotal ? std::min(record->ObjectiveProgress, row->objectiveamount) : record->ObjectiveProgress;
}

float Helper::GetAchievementProgressPercentage(const std::string& achievementId) {
  const auto row = GetAchievementInGameData(achievementId);
  if (!row) {
    GameLog::LogErrorFormat("Can't get progress percentage of achievement {0}. Not found in game data! Returning 0.",
                            achievementId);
    return 0;
  }
  // Avoids dividing by zero or by a negative target. The capped progress below can't exceed the
  // target.
  if (row->objectiveamount <= 0) return 0;
  return Fraction(GetAchievementCurrentProgress(achievementId, true), row->objectiveamount);
}

int Helper::GetStatisticValue(ObjectiveFamily family, const std::string& objectiveId,
                              const std::optional<std::string>& hospitalId,
                              const std::vector<std::string>& additionalParams) {
  const int value = MissionManager::getDataValue(family, objectiveId, hospitalId, additionalParams);
  // This one statistic is counted one lower, but not below 0: 3 gives 2, and both 1 and 0 give 0.
  return objectiveId == Constants::STATISTICVALUES_SEASONCOMPLETED ? std::max(0, value - 1) : value;
}

Helper::Rows Helper::GetAchievementsInGameToList() {
  Rows rows = GetAllAchievementsInGame();
  // The filter updates the states of prerequisites as it runs, so building the list can change the
  // profile.
  std::erase_if(rows, [](const auto& row) { return !IsAchievementInGameGoodToBeListed(row->achievementid); });
  return rows;
}

bool Helper::IsAchievementInGameGoodToBeListed(const std::string& achievementId) {
  const auto row = GetAchievementInGameData(achievementId);
  if (!row || !IsPlayable(row)) return false;
  // A first step can be listed at once; a later one needs its direct prerequisite claimed.
  return !HasPrerequisite(*row) || GetAchievementState(row->dependsonachievementid, true) == AchievementState::Claimed;
}

Helper::Rows Helper::GetAllAchievementsInGame() { return Design().AchievementsInGameDataMap.Values(); }

Helper::Rows Helper::GetDependantAchievements(const std::string& achievementId) {
  Rows rows = GetAllAchievementsInGame();
  // Keeps the direct followers only, not the steps after them.
  std::erase_if(rows, [&](const auto& row) { return row->dependsonachievementid != achievementId; });
  return rows;
}

RowPtr<AchievementsInGameEntry> Helper::GetAchievementInGameData(const std::string& achievementId) {
  return Design().AchievementsInGameDataMap.Get(achievementId);
}

std::shared_ptr<ProfileAchievementInGameData> Helper::GetProfileAchievementInGameData(
    const std::string& achievementId) {
  return Profile().AchievementsInGameProgress.Get(achievementId);
}

// The place equals the length of the chain up to the first step: if C needs B and B needs A, C is
// 3. It returns -1 without game data.
int Helper::GetAchievementNumberInDependencies(const std::string& achievementId) {
  const auto row = GetAchievementInGameData(achievementId);
  if (!row) {
    GameLog::LogErrorFormat(
        "Unable to get achievement {0} for checking its number in dependencies: game data not found!", achievementId);
    return -1;
  }
  if (!HasPrerequisite(*row)) GameLog::LogFormat("1-Number in queue for achievement {0} is {1}", achievementId, 1);
  const Rows chain = GetChainUpFrom(row);
  // A last row that still names a prerequisite means the chain was cut short. This is logged, and
  // the number of rows found is returned all the same.
  if (HasPrerequisite(*chain.back())) {
    GameLog::LogErrorFormat(
        "Getting achievement number in queue of achievements couldn't get parent data with id {0}. Base achievement id "
        "{1}",
        row->dependsonachievementid, achievementId);
  }
  return static_cast<int>(chain.size());
}

Helper::Rows Helper::GetChainUpFrom(RowPtr<AchievementsInGameEntry> row) {
  Rows chain;
  // A null row gives an empty chain. The check for rows already held ends the walk on a loop.
  while (row && !Holds(chain, row)) {
    chain.push_back(row);
    row = HasPrerequisite(*row) ? GetAchievementInGameData(row->dependsonachievementid) : nullptr;
  }
  return chain;
}

bool Helper::HasPrerequisite(const AchievementsInGameEntry& row) {
  return !Extensions::IsNullOrEmptyOrNone(row.dependsonachievementid);
}

bool Helper::IsThereAnyReadyToClaimAchievement() {
  // Reads the stored states without working them out, so the answer is as fresh as the last
  // update.
  return std::ranges::any_of(Profile().AchievementsInGameProgress.Values(),
                             [](const auto& record) { return record->CurrentState == AchievementState::ReadyToClaim; });
}

bool Helper::IsAchievementsInGameFeatureAvailable() {
  const auto row = Design().GeneralDataMap.Get(GeneralDataEntriesId::AchievementsActivateAfterMissionId);
  const auto missions = MissionManager::Instance();
  // Without the setting's row the feature is off. Otherwise the mission it names must have been
  // either killed or completed.
  return row &&
         (missions->MissionHasBeenKilled(row->stringvalue) || missions->MissionHasBeenCompleted(row->stringvalue));
}

Event<>& Helper::OnAchievementsStateUpdated() { return Slot<StateUpdated>().event; }

}  // namespace game

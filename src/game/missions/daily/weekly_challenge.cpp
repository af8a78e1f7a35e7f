// The seven-day challenge that counts the claimed daily missions.

#include "engine/storage/preferences.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/mission_screens/pop_ups/mission_pop_up_models.h"
#include "game/missions/daily/daily_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {

namespace {

constexpr const char* kIsActiveKey = "WeeklyChallengeIsActive";
constexpr const char* kCompletedMissionsKey = "_completedMissions";

// The milestone name doubles as the storage key behind an underscore: the first step is kept under
// "_weeklyChallengeFirstStepPassed". Renaming a milestone would lose the mark that its step was
// paid.
std::string PassedKey(const DailyMissionManager::WeeklyStep& step) { return std::string("_") + step.milestone; }

// Steps count from 1, so 1 to 3 are valid and step 1 is at index 0 of the table.
bool IsStep(int step) { return step >= 1 && step <= std::ssize(DailyMissionManager::kWeeklySteps); }

}  // namespace

// The flag and the count come from the device, but the start time comes from the profile.
void DailyMissionManager::loadWeeklyChallenge() {
  WeeklyChallengeIsActive = Preferences::GetInt(kIsActiveKey) == 1;
  weeklyEventStartTime = Profile().getWeeklyChallengeTime();
  CompletedMissions = Preferences::GetInt(kCompletedMissionsKey);
}

void DailyMissionManager::setWeeklyChallengeActive(bool active) {
  WeeklyChallengeIsActive = active;
  Preferences::SetInt(kIsActiveKey, active ? 1 : 0);
}

void DailyMissionManager::countWeeklyMission() {
  // Stops at 15, the number the last step needs, so further claims leave the count unchanged.
  if (CompletedMissions >= kMaxWeeklyChallengeMissions) return;
  ++CompletedMissions;
  Preferences::SetInt(kCompletedMissionsKey, CompletedMissions);
}

void DailyMissionManager::StartWeeklyChallenge() {
  if (PlayerLevel() < kUnlockLevel) return;
  // Runs before the flag is tested: a challenge that is over clears the flag here, and a new one
  // then starts in the same call.
  CheckWeeklyChallengeEnd();
  if (WeeklyChallengeIsActive) return;
  weeklyEventStartTime = TimeManager::Now();
  // CheckWeeklyChallengeEnd reads the time from the profile, not from the field, so both must be
  // set.
  Profile().SaveWeeklyChallengeTime(weeklyEventStartTime);
  SaveProfile();
  setWeeklyChallengeActive(true);
}

void DailyMissionManager::CheckWeeklyChallengeEnd() {
  // Exactly seven days after the start the challenge still runs; it ends once more time than that
  // has passed.
  if (TimeManager::Now() - Profile().getWeeklyChallengeTime() <= DailyMissionWeeklyDuration) return;
  setWeeklyChallengeActive(false);
  ResetWeeklyChallengeProgress();
}

void DailyMissionManager::ResetWeeklyChallengeProgress() {
  CompletedMissions = 0;
  Preferences::SetInt(kCompletedMissionsKey, 0);
  // Clearing the marks lets the three steps be paid again in the next challenge.
  for (const WeeklyStep& step : kWeeklySteps) Preferences::SetInt(PassedKey(step), 0);
}

TimeSpan DailyMissionManager::WeeklyEventRemainingTime() const {
  const auto clock = TimeManager::Instance();
  // Until the server time is known the challenge is reported as having the longest possible time
  // left, not as ended.
  if (!clock || !clock->IsServerTimeKnown) return TimeSpan::MaxValue();
  // Never negative. Three days after the start four days remain, and after the seventh day the
  // answer is zero.
  return std::max(WeeklyEventEndDate() - clock->CurrentTime(), TimeSpan::Zero());
}

bool DailyMissionManager::IsWeeklyChallengeStepPassed(int step) const {
  // The range test must come first, since it guards the index into the table.
  return IsStep(step) && Preferences::GetInt(PassedKey(kWeeklySteps[step - 1])) == 1;
}

void DailyMissionManager::CheckNeedToReceiveWeeklyChallengeReward(int step) {
  if (!IsStep(step) || IsWeeklyChallengeStepPassed(step)) return;
  const WeeklyStep& reward = kWeeklySteps[step - 1];
  // Step 2 needs 10 missions: with 9 nothing happens, with 10 it pays 7500 cash and 5 gems.
  if (CompletedMissions < reward.missionsNeeded) return;
  OpenWeeklyRewardScene(reward.cash, reward.gems);
  // The step is marked as paid before the currency is given, so a repeated call from then on
  // returns early instead of paying again.
  Preferences::SetInt(PassedKey(reward), 1);
  ReceiveWeeklyReward(reward.cash, reward.gems);
  AnalyticsManager::MilestoneAchievedEvent(reward.milestone);
}

// Shows the amounts and gives nothing itself; ReceiveWeeklyReward does the paying.
void DailyMissionManager::OpenWeeklyRewardScene(int cashValue, int goldenHeartsValue) {
  const auto model = std::make_shared<WeeklyChallengeRewardPopUpModel>();
  model->CashValue = cashValue;
  model->GoldenHeartsValue = goldenHeartsValue;
  PopUps().ShowPopUp(model);
}

void DailyMissionManager::ReceiveWeeklyReward(int cashValue, int heartsValue) {
  const auto missions = MissionManager::Instance();
  missions->giveReward(heartsValue, MissionRewardType::HardCurrency, {}, {}, {}, Constants::REASON_REWARD_MISSION);
  missions->giveReward(cashValue, MissionRewardType::SoftCurrency, {}, {}, {}, Constants::REASON_REWARD_MISSION);
}

}  // namespace game

/*
 * Runs the free wheel: when it unlocks, when the next spin is due, which reward it lands on and
 * how that reward is paid. After its dependencies are ready, Update rereads the time and
 * UpdateState derives the flags and a calendar wake-up from the configuration, the profile's spin
 * history and the clock. GetNextSpinData draws a reward and keeps it, and ConsumeCurrentRewardSpin
 * pays exactly that draw, so the first must be called before the second.
 */
#include "game/store/spin/spin_manager.h"

#include "engine/base/random.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/calendar_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {

namespace {

bool DependenciesAreReady() {
  const auto startUp = InitializationManager::Instance();
  const auto profiles = ProfileManager::Instance();
  const auto clock = TimeManager::Instance();
  const auto missions = MissionManager::Instance();
  return startUp && startUp->VorluConfig && profiles && profiles->IsInitialized && clock && clock->IsServerTimeKnown &&
         missions && missions->isInitialized;
}

// Lets later code index without checks. With two presets, a cycle of 0, 1, 0 passes if both have
// reward sets, whereas 0, 2 fails because index 2 is out of range. An empty cycle fails as well.
bool IsUsable(const SpinConfig& config) {
  const auto hasRewards = [&](int preset) {
    return preset >= 0 && preset < std::ssize(config.rewardPresets) &&
           !config.rewardPresets[preset].availableRewardSets.empty();
  };
  return !config.rewardPresetIndexForSpinNumber.empty() &&
         std::ranges::all_of(config.rewardPresetIndexForSpinNumber, hasRewards);
}

void SetFlag(bool& flag, bool value, const Event<>& changed) {
  if (flag == value) return;
  // Stored before the event is raised, so listeners that read the flag see its new value.
  flag = value;
  changed();
}

std::string TextOr(const std::optional<std::string>& text, const char* fallback) {
  return text && !text->empty() ? *text : fallback;
}

}  // namespace

Routine SpinManager::InitializeWhenReady() {
  co_await WaitUntil(DependenciesAreReady);
  LoadConfig();
  ReadTime();
  UpdateState();
  // Set last, so listeners find the lock and spin flags already worked out.
  SetFlag(isReady, true, onIsReadyChange);
}

void SpinManager::LoadConfig() {
  Config = InitializationManager::Instance()->VorluConfig->spinConfig;
  if (!Config || IsUsable(*Config)) return;
  GameLog::LogError("The wheel stays locked: its cycle is empty or names a preset without rewards.");
  // Without a configuration the requirements are not met and no spin data is produced.
  Config = nullptr;
}

void SpinManager::ReadTime() {
  // While the server time is unknown, the last time read is kept.
  if (const auto clock = TimeManager::Instance(); clock && clock->IsServerTimeKnown)
    _currentTime = clock->CurrentTime();
}

void SpinManager::Update() {
  if (!isReady) return;
  ReadTime();
  UpdateState();
}

void SpinManager::UpdateState() {
  // Unlocking is one-way: once set, the requirements are not checked again. It comes first because
  // the spin flag below depends on it.
  if (!isUnlocked) SetFlag(isUnlocked, MeetsRequirements(), onIsUnlockedChange);
  if (canSpin || _currentTime) SetFlag(canSpin, isUnlocked && TimeToNextSpin() <= TimeSpan::Zero(), onCanSpinChange);
  // A wake-up is needed only while the cooldown is the sole thing missing; otherwise a pending one
  // is cancelled.
  const bool isWaiting = isUnlocked && !canSpin && TimeToNextSpinIsKnown();
  ScheduleWakeUp(isWaiting ? std::optional(NextSpinDateTime()) : std::nullopt);
}

bool SpinManager::MeetsRequirements() const {
  if (!Config || !DependenciesAreReady() || PlayerLevel() < Config->requiredLevel) return false;
  return std::ranges::all_of(Config->requiredCompletedMissions, [](const std::string& id) {
    const auto status = MissionManager::Instance()->missionStatus.Get(id);
    return status &&
           (status->missionState == MissionStates::Completed || status->missionState == MissionStates::Killed);
  });
}

void SpinManager::ScheduleWakeUp(std::optional<DateTime> time) {
  const auto calendar = CalendarManager::Instance();
  // An unchanged time returns early, so frequent updates do not reschedule. Without a calendar the
  // stored time stays as it was, and the next update tries again.
  if (time == _scheduledUpdateTime || !calendar) return;
  calendar->Scheduler.UnscheduleAllForTarget(this);
  if (time) calendar->Scheduler.Schedule({this, &SpinManager::WakeUp}, *time);
  _scheduledUpdateTime = time;
}

void SpinManager::WakeUp() {
  // The wake-up has fired, so it is forgotten before Update; otherwise a request for the same time
  // would pass for one still pending.
  _scheduledUpdateTime.reset();
  Update();
}

TimeSpan SpinManager::TimeToNextSpin() const {
  // An available spin stays available until canSpin is cleared, whatever the clock says.
  if (canSpin) return TimeSpan::Zero();
  // With a last spin at 10:00 and a cooldown of 8 hours, 15:00 gives 3 hours; at 19:00 the
  // difference of minus 1 hour becomes zero. An unknown time gives the maximum, which never counts
  // as due.
  return TimeToNextSpinIsKnown() ? std::max(NextSpinDateTime() - *_currentTime, TimeSpan::Zero())
                                 : TimeSpan::MaxValue();
}

DateTime SpinManager::NextSpinDateTime() const {
  return Config ? Profile().SpinHistory.lastSpinDate + Cooldown() : DateTime::MaxValue();
}

std::optional<SpinData> SpinManager::DataOfSpin(int spinNumber) const {
  if (!Config || spinNumber < 1) return std::nullopt;
  const std::vector<int>& cycle = Config->rewardPresetIndexForSpinNumber;
  const int clamped = ClampSpinNumber(spinNumber, static_cast<int>(cycle.size()));
  // Spin numbers start at 1 and the cycle at 0, hence the subtraction: clamped spin 1 uses the
  // first cycle element, whose value selects the preset.
  return SpinData{Config->rewardPresets[cycle[clamped - 1]], clamped};
}

std::optional<SpinData> SpinManager::GetPreviousSpinData() const {
  std::optional<SpinData> spin = DataOfSpin(Profile().SpinHistory.lastSpinNumber);
  if (spin) spin->rewardIndex = Profile().SpinHistory.lastSpinRewardIndex;
  return spin;
}

const std::optional<SpinData>& SpinManager::GetNextSpinData() {
  // The draw is kept until it is consumed, so repeated calls return the same reward and what is
  // shown matches what is paid.
  if (_nextSpinData) return _nextSpinData;
  _nextSpinData = DataOfSpin(SaturatingAdd(Profile().SpinHistory.lastSpinNumber, 1));
  if (!_nextSpinData) return _nextSpinData;
  const SpinRewardsPreset& preset = _nextSpinData->availableRewardsPreset;
  float total = 0;
  // The probabilities are relative weights and need not add up to 1, since the draw ranges over
  // their sum.
  for (const RewardSet& set : preset.availableRewardSets) total += set.probability;
  _nextSpinData->rewardIndex = PickRewardIndex(preset, Slot<Random>().Range(0.0f, total));
  return _nextSpinData;
}

// Walks the running sum until it reaches the draw. For weights 2, 3 and 5, a draw of 4 passes the
// sum 2 and stops at 5, giving index 1; a draw of 9 gives index 2.
int SpinManager::PickRewardIndex(const SpinRewardsPreset& preset, float draw) {
  const int last = static_cast<int>(preset.availableRewardSets.size()) - 1;
  float sum = 0;
  for (int index = 0; index < last; ++index) {
    sum += preset.availableRewardSets[index].probability;
    if (sum >= draw) return index;
  }
  // The last set takes what remains, so rounding in the sum cannot lead past the end.
  return last;
}

bool SpinManager::ConsumeCurrentRewardSpin() {
  LoadConfig();
  ReadTime();
  const char* error = !_currentTime    ? "Current time is unknown."
                      : !Config        ? "Spin config is not loaded."
                      : !_nextSpinData ? "Next spin data is not set."
                                       : nullptr;
  if (error) {
    GameLog::LogError(error);
    return false;
  }
  // Taking the draw out of the member makes the next GetNextSpinData draw afresh.
  const SpinData spin = *std::exchange(_nextSpinData, std::nullopt);
  SpinHistory& history = Profile().SpinHistory;
  history = {*_currentTime, SaturatingAdd(history.lastSpinNumber, 1), spin.rewardIndex};
  GiveRewards(spin);
  // Saved after both the history and the rewards, so one save covers the whole spin.
  SaveProfile();
  // Has to be cleared before UpdateState, because TimeToNextSpin answers zero while the flag is
  // set and the new cooldown would not count.
  SetFlag(canSpin, false, onCanSpinChange);
  UpdateState();
  return true;
}

void SpinManager::GiveRewards(const SpinData& spin) const {
  SpinAnalyticsConfig analytics;
  for (const SpinAnalyticsConfig& record :
       {spin.RewardSet().analytics, spin.availableRewardsPreset.analytics, Config->analytics}) {
    // The most specific record with either field wins as a whole: reward set, then preset, then
    // configuration. A set that gives only details keeps them and takes the default reason, not
    // the preset's.
    if (!analytics.reason && !analytics.reasonDetails) analytics = record;
  }
  for (const SpinReward& reward : spin.RewardSet().rewards) {
    MissionManager::Instance()->giveReward(reward.amount, reward.type, "", Format("freeSpin{0}", spin.spinNumber), {},
                                           TextOr(analytics.reasonDetails, SpinAnalyticsConfig::DefaultReasonDetails),
                                           TextOr(analytics.reason, SpinAnalyticsConfig::DefaultReason));
  }
}

}  // namespace game

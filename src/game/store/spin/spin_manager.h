#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/remote_config_rows.h"

namespace game {

// One spin of the cycle, with the rewards that it has drawn.
struct SpinData {
  const game::RewardSet& RewardSet() const { return availableRewardsPreset.availableRewardSets.at(rewardIndex); }

  SpinRewardsPreset availableRewardsPreset;
  // From 1 to the length of the cycle.
  int spinNumber = 0;
  int rewardIndex = 0;
};

// Decides when the free wheel may be spun and what it pays.
class SpinManager : public Singleton<SpinManager> {
 public:
  // The first set whose running sum of weights reaches `draw`, or else the last.
  static int PickRewardIndex(const SpinRewardsPreset& preset, float draw);
  static int ClampSpinNumber(int spinNumber, int cycleLength) { return (spinNumber - 1) % cycleLength + 1; }

  // Reads the clock and brings the three flags up to date.
  void Update();
  bool TimeToNextSpinIsKnown() const { return canSpin || (_currentTime && NextSpinDateTimeIsKnown()); }
  bool NextSpinDateTimeIsKnown() const { return Config != nullptr; }
  // The largest span, or the largest date, while it is not known.
  TimeSpan TimeToNextSpin() const;
  DateTime NextSpinDateTime() const;
  bool CooldownIsKnown() const { return Config != nullptr; }
  TimeSpan Cooldown() const { return TimeSpan::FromSeconds(CooldownIsKnown() ? Config->cooldownSeconds : 0); }

  // None before the first spin.
  std::optional<SpinData> GetPreviousSpinData() const;
  // Drawn at the first request and kept until the spin is taken.
  const std::optional<SpinData>& GetNextSpinData();
  // Each pays the next spin and answers whether it could. The second, for an advert, ignores the cooldown.
  bool ConsumeCurrentSpin() { return canSpin && ConsumeCurrentRewardSpin(); }
  bool ConsumeCurrentRewardSpin();

  // Null if it is missing or unusable, which keeps the wheel locked.
  std::shared_ptr<const SpinConfig> Config;
  bool isReady = false;
  bool canSpin = false;
  bool isUnlocked = false;
  Event<> onIsReadyChange, onCanSpinChange, onIsUnlockedChange;

 private:
  void OnAwake() override { StartRoutine(InitializeWhenReady()); }
  void OnUpdate() override { Update(); }
  Routine InitializeWhenReady();
  void LoadConfig();
  void ReadTime();
  void UpdateState();
  bool MeetsRequirements() const;
  void ScheduleWakeUp(std::optional<DateTime> time);
  void WakeUp();
  std::optional<SpinData> DataOfSpin(int spinNumber) const;
  void GiveRewards(const SpinData& spin) const;

  std::optional<SpinData> _nextSpinData;
  std::optional<DateTime> _currentTime;
  std::optional<DateTime> _scheduledUpdateTime;
};

}  // namespace game

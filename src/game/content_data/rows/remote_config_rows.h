#pragma once

#include "engine/base/fields.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/prelude.h"

// The parts of the remote game configuration that belong to single features. Times are in seconds.
namespace game {

// What all nursery levels share.
struct GlobalSettings {
  void Describe(Fields& fields);

  float movementSpeed = 8;
  int maxRushes = 99;
  // The id of the package offered when a buy-off lacks currency.
  std::string buyOff_hcPackage;
  float showRecipeHoldTime = 0.5f;
  float closeRecipeUnpauseTime = 0.5f;
  float failedRequestCloseDelay = 2;
  float animalHappyThreshold = 0.4f;
  float completedActionExtraTimeMultiplier = 1;
};

struct AnimationsData {
  void Describe(Fields& fields);

  std::string name;
  float playingSpeed = 0;
};

struct MachineData {
  void Describe(Fields& fields);

  std::string name;
  float processingTime = 0;
  float burnTime = 0;
};

struct ScoringData {
  void Describe(Fields& fields);

  int scoreBase = 0;
  int scoreMultiplier = 0;
  int scoreBonus = 0;
  int levelTimeLeftMultiplierPerSecond = 0;
  float rushScoreMultiplier = 0;
};

// One nursery level.
struct MissionData {
  void Describe(Fields& fields);

  std::string id;
  // The static orders are played first and in order, then the random ones, shuffled.
  std::vector<std::string> staticOrdersIds;
  std::vector<std::string> randomOrdersIds;
  int maxSimultaneousRequests = 0;
  // A negative value takes the global maximum.
  int overwriteMaxRushes = 0;
  float requestsDelayTime = 0;
  float initRequestDelay = 0;
  float levelTime = 0;
  // What the level introduces.
  std::string tutorial;
  std::string recipe;
  std::string booster;
  // If at least 1, replaces the objective amount of an event mission.
  int objectiveAmount = 0;
  std::vector<std::string> lockedMachines;
  std::vector<std::string> unlockingMachines;
};

struct ActionData {
  void Describe(Fields& fields);

  std::string actionId;
  float expirationTime = 0;
};

struct RequestData {
  void Describe(Fields& fields);

  std::vector<ActionData> actionsIds;
  bool chainWithNextRequest = false;
};

struct OrderData {
  void Describe(Fields& fields);

  std::string id;
  std::vector<RequestData> requests;
};

struct BoosterEntryData {
  void Describe(Fields& fields);

  // The backend name of both the booster's item and the bundle that prices it.
  std::string zeltId;
  std::string locaName;
  std::string locaDescription;
  std::vector<int> shopBundlesID;
};

struct ThrowingActionBoosterData : BoosterEntryData {
  void Describe(Fields& fields);

  float flightSpeed = 40;
  float maxFlightDuration = 0.3f;
};

struct BoosterData {
  void Describe(Fields& fields);

  ThrowingActionBoosterData throwingAction;
  BoosterEntryData actionDrop;
  BoosterEntryData burnRemoval;
  int maxAmountPerBooster = 0;
};

struct FallbackMissionData {
  void Describe(Fields& fields);

  std::string id;
  std::string fallbackID;
};

// The nursery's levels, orders, machines and boosters.
struct TimeManagementConfig {
  void Describe(Fields& fields);
  // For an unknown id, warns and answers the last story level; null if there is none.
  std::shared_ptr<const MissionData> GetMission(std::string_view missionId, bool isEvent) const;

  GlobalSettings globalSettings;
  std::vector<AnimationsData> animationsData;
  std::vector<MachineData> machinesData;
  ScoringData scoringData;
  std::vector<std::shared_ptr<const MissionData>> missionData;
  std::vector<std::shared_ptr<const MissionData>> eventMissionData;
  std::vector<OrderData> orderData;
  BoosterData boosterData;
  std::vector<FallbackMissionData> fallbackMissionData;
};

// The reason given for a spin's rewards.
struct SpinAnalyticsConfig {
  static constexpr const char* DefaultReason = "Free Spin";
  static constexpr const char* DefaultReasonDetails = "Free Spin Reward";
  void Describe(Fields& fields);

  std::optional<std::string> reason;
  std::optional<std::string> reasonDetails;
};

// How the reel moves, in symbols and seconds.
struct SpinAnimationConfig {
  void Describe(Fields& fields);

  float maxSpeed = 30;
  float speedUpDuration = 0.6f;
  float minIdleDuration = 2;
  float slowDownDuration = 5;
  float blurIntensity = 0.16f;
  float initialJerkDistance = 0.5f;
  float initialJerkDuration = 0.2f;
  float stopJerkDistance = 0.5f;
  float stopJerkDuration = 0.2f;
};

struct SpinReward {
  void Describe(Fields& fields);

  MissionRewardType type{};
  int amount = 0;
  // Empty for the picture of the type.
  std::string icon;
};

// Rewards that are paid together.
struct RewardSet {
  void Describe(Fields& fields);

  std::vector<SpinReward> rewards;
  float probability = 0;
  SpinAnalyticsConfig analytics;
};

struct SpinRewardsPreset {
  void Describe(Fields& fields);

  std::vector<RewardSet> availableRewardSets;
  std::string icon;
  SpinAnalyticsConfig analytics;
};

// The free spin wheel.
struct SpinConfig {
  void Describe(Fields& fields);

  int cooldownSeconds = 0;
  std::vector<SpinRewardsPreset> rewardPresets;
  // One entry for each spin of the cycle.
  std::vector<int> rewardPresetIndexForSpinNumber;
  std::optional<SpinAnimationConfig> animationConfig;
  std::vector<std::string> requiredCompletedMissions;
  int requiredLevel = 0;
  SpinAnalyticsConfig analytics;
};

// What must be done before any staff training event starts.
struct StaffEventConfigData {
  void Describe(Fields& fields);

  int minLevelRequired = 0;
  std::string requiredMission;
};

// A seasonal event, which comes before the loop.
struct ConstantEvent {
  void Describe(Fields& fields);

  std::string eventVariant;
  std::string startDate;
  std::string endDate;
};

// The loop of event days and pauses.
struct LoopedEventSystemData {
  void Describe(Fields& fields);

  bool isActive = false;
  int eventDays = 0;
  int downtimeDays = 0;
  std::string startDate;
  std::vector<ConstantEvent> constantEvents;
};

}  // namespace game

/*
 * Names the fields of the remotely configured features: the nursery levels, the free spin wheel
 * and the event settings. The root structs describe their nested parts as single fields, and those
 * parts have a Describe of their own. Apart from these lists, the one piece of logic is the lookup
 * of a nursery level by id.
 */
#include "game/content_data/rows/remote_config_rows.h"

#include "game/app_core/util/game_log.h"

namespace game {

void GlobalSettings::Describe(Fields& fields) {
  FIELDS(fields, movementSpeed, maxRushes, buyOff_hcPackage, showRecipeHoldTime, closeRecipeUnpauseTime,
         failedRequestCloseDelay, animalHappyThreshold, completedActionExtraTimeMultiplier);
}

void AnimationsData::Describe(Fields& fields) { FIELDS(fields, name, playingSpeed); }

void MachineData::Describe(Fields& fields) { FIELDS(fields, name, processingTime, burnTime); }

void ScoringData::Describe(Fields& fields) {
  FIELDS(fields, scoreBase, scoreMultiplier, scoreBonus, levelTimeLeftMultiplierPerSecond, rushScoreMultiplier);
}

void MissionData::Describe(Fields& fields) {
  // The default of overwriteMaxRushes is 0, which is not negative, so a level must state a
  // negative value to use maxRushes of GlobalSettings.
  FIELDS(fields, id, staticOrdersIds, randomOrdersIds, maxSimultaneousRequests, overwriteMaxRushes, requestsDelayTime,
         initRequestDelay, levelTime, tutorial, recipe, booster, objectiveAmount, lockedMachines, unlockingMachines);
}

void ActionData::Describe(Fields& fields) { FIELDS(fields, actionId, expirationTime); }

void RequestData::Describe(Fields& fields) { FIELDS(fields, actionsIds, chainWithNextRequest); }

void OrderData::Describe(Fields& fields) { FIELDS(fields, id, requests); }

void BoosterEntryData::Describe(Fields& fields) { FIELDS(fields, zeltId, locaName, locaDescription, shopBundlesID); }

void ThrowingActionBoosterData::Describe(Fields& fields) {
  // Adds the shared booster columns first. The qualified name keeps the call from recursing into
  // this function.
  BoosterEntryData::Describe(fields);
  FIELDS(fields, flightSpeed, maxFlightDuration);
}

void BoosterData::Describe(Fields& fields) {
  FIELDS(fields, throwingAction, actionDrop, burnRemoval, maxAmountPerBooster);
}

void FallbackMissionData::Describe(Fields& fields) { FIELDS(fields, id, fallbackID); }

void TimeManagementConfig::Describe(Fields& fields) {
  FIELDS(fields, globalSettings, animationsData, machinesData, scoringData, missionData, eventMissionData, orderData,
         boosterData, fallbackMissionData);
}

// Both members are optional, so an absent reason can be told from an empty one.
void SpinAnalyticsConfig::Describe(Fields& fields) { FIELDS(fields, reason, reasonDetails); }

void SpinAnimationConfig::Describe(Fields& fields) {
  FIELDS(fields, maxSpeed, speedUpDuration, minIdleDuration, slowDownDuration, blurIntensity, initialJerkDistance,
         initialJerkDuration, stopJerkDistance, stopJerkDuration);
}

void SpinReward::Describe(Fields& fields) { FIELDS(fields, type, amount, icon); }

void RewardSet::Describe(Fields& fields) { FIELDS(fields, rewards, probability, analytics); }

void SpinRewardsPreset::Describe(Fields& fields) { FIELDS(fields, availableRewardSets, icon, analytics); }

void SpinConfig::Describe(Fields& fields) {
  // Each entry of rewardPresetIndexForSpinNumber is an index into rewardPresets, so the two lists
  // must change together: with 0, 0, 1 the third spin uses the second preset.
  FIELDS(fields, cooldownSeconds, rewardPresets, rewardPresetIndexForSpinNumber, animationConfig,
         requiredCompletedMissions, requiredLevel, analytics);
}

void StaffEventConfigData::Describe(Fields& fields) { FIELDS(fields, minLevelRequired, requiredMission); }

void ConstantEvent::Describe(Fields& fields) { FIELDS(fields, eventVariant, startDate, endDate); }

void LoopedEventSystemData::Describe(Fields& fields) {
  // With 5 event days and 2 downtime days the loop repeats every 7 days.
  FIELDS(fields, isActive, eventDays, downtimeDays, startDate, constantEvents);
}

// Searches one list from the front, so the first of several equal ids wins, and the comparison is
// case-sensitive. The result shares ownership, so a level stays alive for as long as its caller
// holds it. The entries of fallbackMissionData play no part here.
std::shared_ptr<const MissionData> TimeManagementConfig::GetMission(std::string_view missionId, bool isEvent) const {
  // Both choices are members of the same type, so the loop runs over the chosen list itself and
  // copies no vector.
  for (const auto& level : isEvent ? eventMissionData : missionData) {
    // Null entries are skipped, as reading their id would crash.
    if (level && level->id == missionId) return level;
  }
  GameLog::LogWarningFormat("Mission for {0} not found!", missionId);
  // The substitute comes from the story levels even when isEvent is true, so an unknown event id
  // yields a story level. The emptiness test must come first, because back() on an empty vector is
  // undefined.
  return missionData.empty() ? nullptr : missionData.back();
}

}  // namespace game

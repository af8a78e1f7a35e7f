#pragma once

#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/player_records.h"

namespace game {

// Measures, lists and pays the in-game achievements. All their state is in the profile.
class AchievementsInGameHelper {
 public:
  using Rows = std::vector<RowPtr<AchievementsInGameEntry>>;

  // Creates the records that are missing and brings every state up to date.
  static void InitializeProfileAchievementsInGame();
  static void CalculateAndUpdateAchievementState(const std::string& achievementId);
  static void CalculateAndUpdateListedAchievements();
  static bool ClaimAchievementReward(const std::string& achievementId);

  static AchievementState GetAchievementState(const std::string& achievementId, bool shouldUpdateState);
  // Also stores the progress in the record. Local progress never drops.
  static int GetAchievementCurrentProgress(const std::string& achievementId, bool capToTotal);
  static float GetAchievementProgressPercentage(const std::string& achievementId);
  static int GetStatisticValue(ObjectiveFamily family, const std::string& objectiveId,
                               const std::optional<std::string>& hospitalId,
                               const std::vector<std::string>& additionalParams);

  // Of each chain, the claimed steps and the current one.
  static Rows GetAchievementsInGameToList();
  static bool IsAchievementInGameGoodToBeListed(const std::string& achievementId);
  static Rows GetAllAchievementsInGame();
  static Rows GetDependantAchievements(const std::string& achievementId);
  static RowPtr<AchievementsInGameEntry> GetAchievementInGameData(const std::string& achievementId);
  static std::shared_ptr<ProfileAchievementInGameData> GetProfileAchievementInGameData(
      const std::string& achievementId);
  // The place in its chain, from 1.
  static int GetAchievementNumberInDependencies(const std::string& achievementId);
  // The row and its prerequisites, nearest first. It stops short at a missing row and before repeating one.
  static Rows GetChainUpFrom(RowPtr<AchievementsInGameEntry> row);
  static bool HasPrerequisite(const AchievementsInGameEntry& row);

  static bool IsThereAnyReadyToClaimAchievement();
  static bool IsAchievementsInGameFeatureAvailable();

  static Event<>& OnAchievementsStateUpdated();
  static void TriggerOnAchievementsStateUpdated() { OnAchievementsStateUpdated()(); }
};

}  // namespace game

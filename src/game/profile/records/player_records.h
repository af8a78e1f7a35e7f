#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/profile/records/saved_values.h"

namespace game {

// How far the player has come in unlocking and watching one movie episode.
struct ProfileEpisodeMoviesData {
  ProfileEpisodeMoviesData() = default;
  ProfileEpisodeMoviesData(std::string epId, bool isUnlocking)
      : MovieEpisodeID(std::move(epId)), IsUnlockInProgress(isUnlocking) {}

  std::string MovieEpisodeID;
  // Episodes once unlocked with time; these two are kept to convert such saves.
  bool IsUnlockInProgress = false;
  int64_t UnlockingStartTime = kTimeNotSet;
  bool HasBeenWatched = false;
  int TotalPiecesCollected = 0;
  int LastPiecesCollected = 0;  // The total before its last change.
  bool HasShownUnlockedAnimation = false;

  void Describe(Fields& fields);
};

// Bit flags. Listed, Unclaimed and ObjectiveAchieved are combinations.
NAMED_ENUM(AchievementState, None = 0, Hidden = 1, Active = 2, ReadyToClaim = 4, Listed = 6, Unclaimed = 7, Claimed = 8,
           ObjectiveAchieved = 12);

// The progress of one in-game achievement.
struct ProfileAchievementInGameData {
  ProfileAchievementInGameData() = default;
  ProfileAchievementInGameData(std::string id, int initialAmount, AchievementState state)
      : AchievementId(std::move(id)), InitialAmount(initialAmount), CurrentState(state) {}

  std::string AchievementId;
  int InitialAmount = 0;  // The statistic's value from which local progress counts.
  int ObjectiveProgress = 0;
  AchievementState CurrentState = AchievementState::None;

  // The achievement's design row, or null.
  RowPtr<AchievementsInGameEntry> Data() const;

  void Describe(Fields& fields);
};

// How often one conditional tutorial was completed.
struct ConditionalTutorialProfileData {
  std::string id;
  int completeCounter = 0;

  void Describe(Fields& fields);
};

// An invitation sent through the social network.
struct GameRequest {
  std::string request;
  std::vector<std::string> to;

  void Describe(Fields& fields);
};

// The player's identity on the social network. The access token is never kept here.
struct SocialUser {
  std::string facebookUserId;
  std::string name;
  std::vector<GameRequest> invitesSent;
  int invitesConvertedInInstallAmount = 0;

  void Describe(Fields& fields);
};

}  // namespace game

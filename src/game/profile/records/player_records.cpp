/*
 * Lists the saved members of the player's movie, achievement, tutorial and social records. An
 * achievement also looks up its design row by id, on demand, instead of storing it.
 */
#include "game/profile/records/player_records.h"

#include "game/content_data/store/data_manager.h"

namespace game {

void ProfileEpisodeMoviesData::Describe(Fields& fields) {
  FIELDS(fields, MovieEpisodeID, IsUnlockInProgress, UnlockingStartTime, HasBeenWatched, TotalPiecesCollected,
         LastPiecesCollected, HasShownUnlockedAnimation);
}

RowPtr<AchievementsInGameEntry> ProfileAchievementInGameData::Data() const {
  const auto design = DataManager::Instance();
  // Null stands both for an absent data manager and for an id without a row.
  return design ? design->AchievementsInGameDataMap.Get(AchievementId) : nullptr;
}

void ProfileAchievementInGameData::Describe(Fields& fields) {
  FIELDS(fields, AchievementId, InitialAmount, ObjectiveProgress, CurrentState);
  // Computed on reading; with no setter, a stored value has nowhere to go.
  fields.Property<RowPtr<AchievementsInGameEntry>>("Data", [this] { return Data(); }, nullptr);
}

void ConditionalTutorialProfileData::Describe(Fields& fields) { FIELDS(fields, id, completeCounter); }

void GameRequest::Describe(Fields& fields) { FIELDS(fields, request, to); }

void SocialUser::Describe(Fields& fields) {
  FIELDS(fields, facebookUserId);
  // The format has a place for the access token. It stays null, and a stored token is dropped.
  fields.Property<Json>("facebookToken", [] { return Json(); }, nullptr);
  // Listed separately so that the token keeps its place between the user id and the name.
  FIELDS(fields, name, invitesSent, invitesConvertedInInstallAmount);
}

}  // namespace game

// Movie episodes, consumables, training cards, offer stock and time-management levels.

#include "engine/base/clock.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_manager.h"
#include "game/profile/profile_support.h"

namespace game {

using namespace profile_support;

namespace {

// The episode's record; for an unknown id, after logging it, a blank one that belongs to no profile.
std::shared_ptr<ProfileEpisodeMoviesData> Episode(const LocalProfileData& profile, const std::string& id) {
  if (auto episode = profile.MovieEpisodesInGame.Get(id)) return episode;
  GameLog::LogError("[LocalProfileData] Couldn't find movie with ID: " + id);
  // Callers can use the result without a null test. Readers see the default values of the record,
  // and whatever a setter writes to it is lost with it.
  return std::make_shared<ProfileEpisodeMoviesData>();
}

// May return null after logging, so callers test the row before they read it.
RowPtr<MovieEpisodesDataEntry> EpisodeRow(const std::string& id) {
  auto row = Design().MovieEpisodesDataMap.Get(id);
  if (!row) GameLog::LogError("[LocalProfileData] No design data for movie with ID: " + id);
  return row;
}

// Null when the mission has no record yet. The getters below use this lookup so that asking about
// a mission does not add it to the profile.
std::shared_ptr<ProfileTimeManagementMissionData> FindLevel(const LocalProfileData& profile, const std::string& id) {
  return FindBy(profile.listTimeManagementMissions, &ProfileTimeManagementMissionData::missionId, id);
}

// The reference points at the record itself, not at its slot in the list, so it stays valid when
// the list grows, as long as the record is still owned.
ProfileTimeManagementMissionData& FindOrAddLevel(LocalProfileData& profile, const std::string& id) {
  if (const auto level = FindLevel(profile, id)) return *level;
  return *profile.listTimeManagementMissions.emplace_back(
      std::make_shared<ProfileTimeManagementMissionData>(id, 0, "", 0));
}

}  // namespace

// The key is taken from the record, so data must not be null and its id must be filled in
// beforehand.
void LocalProfileData::CreateMovieEpisode(std::shared_ptr<ProfileEpisodeMoviesData> data) {
  MovieEpisodesInGame.Add(data->MovieEpisodeID, data);
}

// Answers for unlocking by waiting; isMovieEpisodeUnlockedWithPieces answers for unlocking by
// pieces. An episode started at 10:00:00 with 3600 seconds to wait is unlocked after 11:00:00, but
// not yet at that exact second. The design row is looked up just for an episode whose unlock is in
// progress, so the others give false without a log about missing design data.
bool LocalProfileData::IsMovieEpisodeUnlocked(const std::string& movieEpisodeID) const {
  const auto episode = Episode(*this, movieEpisodeID);
  const auto row = episode->IsUnlockInProgress ? EpisodeRow(movieEpisodeID) : nullptr;
  return row && DateTime::FromFileTimeUtc(episode->UnlockingStartTime).AddSeconds(row->timeuntilunlockedsecs) <
                    TimeManager::Now();
}

// Moves an episode whose waiting time has passed to the piece system by giving it the full number
// of required pieces, after which isMovieEpisodeUnlockedWithPieces accepts it. An episode that
// already has pieces is skipped, so a converted one with a requirement above 0 is not converted
// twice.
void LocalProfileData::updateMovieEpisodeDataToNewStructure(const MovieEpisodesDataEntry& movieEpData) {
  const std::string& id = movieEpData.movieepisodeid;
  if (!IsMovieEpisodeUnlocked(id) || getMovieEpisodeTotalPiecesCollected(id) != 0) return;
  GameLog::Log("[LocalProfileData] Episode " + id +
               " had been unlocked with previous episode system. Converting to new one.");
  updateMovieEpisodeUnlockProgress(id, movieEpData.episodepiecesrequiredtounlock);
  GameLog::Log(fmt::format("[LocalProfileData] Episode {} after conversion to new episode system. New total pieces {}",
                           id, getMovieEpisodeTotalPiecesCollected(id)));
}

int LocalProfileData::getMovieEpisodeTotalPiecesCollected(const std::string& movieEpisodeID) const {
  return Episode(*this, movieEpisodeID)->TotalPiecesCollected;
}

// Takes the new total, not the number of pieces gained. The old total moves to LastPiecesCollected
// in the same step: with 3 pieces stored and 5 passed in, the last amount becomes 3 and the total
// 5, so the gain can still be worked out.
void LocalProfileData::updateMovieEpisodeUnlockProgress(const std::string& movieEpisodeID, int totalPiecesNewAmount) {
  const auto episode = Episode(*this, movieEpisodeID);
  episode->LastPiecesCollected = std::exchange(episode->TotalPiecesCollected, totalPiecesNewAmount);
  // For an unknown id the write went to the blank record, so there is nothing to save.
  if (MovieEpisodesInGame.Contains(movieEpisodeID)) SaveProfile();
}

// An unknown id reads as 0 pieces, which would satisfy a requirement of 0. The Contains test rules
// that out and also avoids a second log entry for the same id.
bool LocalProfileData::isMovieEpisodeUnlockedWithPieces(const std::string& movieEpisodeID) const {
  const int pieces = getMovieEpisodeTotalPiecesCollected(movieEpisodeID);
  const auto row = MovieEpisodesInGame.Contains(movieEpisodeID) ? EpisodeRow(movieEpisodeID) : nullptr;
  return row && pieces >= row->episodepiecesrequiredtounlock;
}

int LocalProfileData::getMovieEpisodeLastPiecesCollected(const std::string& movieEpisodeID) const {
  return Episode(*this, movieEpisodeID)->LastPiecesCollected;
}

int LocalProfileData::getMovieEpisodesAllPiecesCollected() const {
  int pieces = 0;
  for (const auto& [id, episode] : MovieEpisodesInGame) AddToCounter(pieces, episode->TotalPiecesCollected);
  return pieces;
}

bool LocalProfileData::getMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID) const {
  return Episode(*this, movieEpisodeID)->HasShownUnlockedAnimation;
}

// Changes the record in memory and does not call SaveProfile, unlike
// updateMovieEpisodeUnlockProgress. The same holds for SetMovieEpisodeAsWatched.
void LocalProfileData::setMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID) {
  Episode(*this, movieEpisodeID)->HasShownUnlockedAnimation = true;
}

void LocalProfileData::SetMovieEpisodeAsWatched(const std::string& movieEpisodeID) {
  Episode(*this, movieEpisodeID)->HasBeenWatched = true;
}

bool LocalProfileData::HasWatchedMovieEpisode(const std::string& movieEpisodeID) const {
  return Episode(*this, movieEpisodeID)->HasBeenWatched;
}

std::shared_ptr<ConsumableDescriptor> LocalProfileData::GetConsumableDescriptor(ConsumableType type) {
  // Descriptors of older saves may lack their type.
  RecordAt(ConsumablesMap, type).consumableType = type;
  // Looked up after the type has been written, so the descriptor handed out carries it.
  return ConsumablesMap.Get(type);
}

void LocalProfileData::AddTrainingCard(const std::string& data) { AddToCounter(TrainingItemMap.GetOrAdd(data)); }

// A card has to be in stock before it is used. With a count of 0 the attempt is logged, the count
// does not drop below 0 and no training is recorded as used.
void LocalProfileData::UseTrainingCard(const std::string& data) {
  if (TrainingItemMap.Get(data) == 0) {
    GameLog::LogError("Invalid data entry for owned TrainingCards! DataId: " + data);
    return;
  }
  // The entry stays in the map when its count reaches 0, so the presence of an id does not mean
  // that a card is left.
  AddToCounter(TrainingItemMap.At(data), -1);
  AddTrainingUsed();
}

// Adds up the copies of all cards, not the number of different cards: counts of 2, 0 and 3 give 5.
int LocalProfileData::GetTotalTrainingCardAmount() const {
  int total = 0;
  for (const auto& [id, count] : TrainingItemMap) AddToCounter(total, count);
  return total;
}

// Tests the counts instead of the size of the map, because used-up cards keep their entries.
bool LocalProfileData::IsAnyTrainingCardAvailable() const {
  return std::ranges::any_of(TrainingItemMap.Values(), [](int count) { return count >= 1; });
}

// An end time is kept just for offers that StockOffers knows; for other ids the call does nothing.
void LocalProfileData::SetBoughtOfferEndTimestamp(const std::string& id, DateTime timestamp) {
  if (StockOffers.Contains(id)) StockTimeStamp.Set(id, timestamp);
}

// Falls back to the present moment when the offer is unknown or has no stored end, so callers get
// a date that leaves no time remaining instead of a special value.
DateTime LocalProfileData::GetOfferEndTimestamp(const std::string& id) const {
  const DateTime* end = StockOffers.Contains(id) ? StockTimeStamp.Find(id) : nullptr;
  return end ? *end : Slot<Clock>().Now();
}

// Clears the bought amount but keeps the offer's entry, so end times can still be set and read for
// it. The stored end time is not changed.
void LocalProfileData::ResetStockAmountByOfferId(const std::string& id) {
  if (int* bought = StockOffers.Find(id)) *bought = 0;
}

// Returns the amount after this purchase, so the caller does not have to ask again.
int LocalProfileData::BuyEventStoreItem(const std::string& id) {
  AddToCounter(EventStoreAmountBought.GetOrAdd(id));
  return GetEventStoreItemAmount(id);
}

int LocalProfileData::GetEventStoreItemAmount(const std::string& id) const { return EventStoreAmountBought.Get(id); }

// The score is added to what the mission already has; it does not replace it. A mission without a
// record gets one that starts at 0.
void LocalProfileData::AddTimeManagementScore(const std::string& missionId, int score) {
  AddToCounter(FindOrAddLevel(*this, missionId).score, score);
}

void LocalProfileData::IncreaseLevelCompleteCounter(const std::string& missionId) {
  AddToCounter(FindOrAddLevel(*this, missionId).completedPlaythroughs);
}

void LocalProfileData::AddTimeManagementRequestOrder(const std::string& missionId, const std::string& requestOrder) {
  FindOrAddLevel(*this, missionId).lastRequestOrder = requestOrder;
}

// Unlike the three methods above, this one does not create a record. For an unknown mission
// nothing is counted and the result is 0; for one at 2 playthroughs it stores and returns 3.
int LocalProfileData::IncreaseTimeManagementPlaythroughs(const std::string& missionId) {
  if (const auto level = FindLevel(*this, missionId)) AddToCounter(level->playthroughs);
  return GetTimeManagementPlaythroughts(missionId);
}

int LocalProfileData::GetTimeManagementScore(const std::string& missionId) const {
  const auto level = FindLevel(*this, missionId);
  return level ? level->score : 0;
}

// Counts playthroughs through IncreaseTimeManagementPlaythroughs, apart from the completed ones,
// which have their own counter.
int LocalProfileData::GetTimeManagementPlaythroughts(const std::string& missionId) const {
  const auto level = FindLevel(*this, missionId);
  return level ? level->playthroughs : 0;
}

int LocalProfileData::GetTimeManagementFinishedPlaythroughs(const std::string& missionId) const {
  const auto level = FindLevel(*this, missionId);
  return level ? level->completedPlaythroughs : 0;
}

// Returns a copy, so the text stays valid if the record changes later. A mission without a record
// gives an empty text.
std::string LocalProfileData::GetTimeManagementRequestOrder(const std::string& missionId) const {
  const auto level = FindLevel(*this, missionId);
  return level ? level->lastRequestOrder : "";
}

}  // namespace game

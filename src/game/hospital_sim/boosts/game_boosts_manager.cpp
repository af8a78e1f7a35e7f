/*
 * Keeps boosts in three lists by id and moves them along: GetGameBoostById makes a requested
 * placeholder, StartGameBoost makes it active, EndGameBoost makes it completed, and
 * EndCompletedGameBoost lets it go. The profile holds a record from the start until that last
 * step. startBoostsData must run first; until then, methods that go through CheckInitialized log
 * an error and return an empty or false result. A routine ends the boosts whose time is up.
 */
#include "game/hospital_sim/boosts/game_boosts_manager.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/research_rows.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"

namespace game {
namespace {

constexpr float kSecondsBetweenChecks = 0.5f;
constexpr const char* kEndBeforeInitialization =
    "Trying to call EndGameBoost with id {0} but GameBoostManager is not initialized";

}  // namespace

bool GameBoostsManager::CheckInitialized(std::string_view format, std::string_view subject) const {
  if (!IsInitialized) GameLog::LogErrorFormat(format, subject);
  return IsInitialized;
}

void GameBoostsManager::startBoostsData() {
  activeGameBoosts.Clear();
  requestedGameBoosts.Clear();
  completedGameBoosts.Clear();
  if (Profile().ProfileGameBoostsStatus.empty())
    GameLog::Log("There are no boosts active. Skipping game boosts intialization");
  for (const auto& saved : Profile().ProfileGameBoostsStatus) {
    // The status is a copy of the saved record, so later changes to a restored status do not reach
    // the profile by themselves.
    const auto status = std::make_shared<GameBoostStatus>(*saved);
    // A boost that ran out while the game was closed goes straight to the completed list, without
    // OnGameBoostEnd. One without a design row is in neither list, but its record stays in the
    // profile.
    if (status->boostData) (status->IsValid() ? activeGameBoosts : completedGameBoosts).Set(status->boostId, status);
  }
  // Set before the routine starts, because the methods it calls check this flag.
  IsInitialized = true;
  // This may be called again; without the stop, a second checking loop would run beside the first.
  StopAllRoutines();
  StartRoutine(EndExpiredBoosts());
}

Routine GameBoostsManager::EndExpiredBoosts() {
  while (true) {
    // The list comes as a copy, so EndGameBoost can remove entries from activeGameBoosts during
    // the loop.
    for (const StatusPtr& boost : GetActiveGameBoosts()) {
      if (boost->HasExpired()) EndGameBoost(boost->boostId);
    }
    // A boost can outlast its end by up to about one interval: if it expires 0.1 seconds after a
    // check, it is ended some 0.4 seconds later.
    co_await WaitSeconds(kSecondsBetweenChecks);
  }
}

bool GameBoostsManager::StartGameBoost(const std::string& boostId, int level,
                                       std::shared_ptr<ResearchNodeStatus> linkedResearchNode) {
  if (!CheckInitialized("Trying to call StartBoost with id {0} but GameBoostManager is not initialized", boostId)) {
    return false;
  }
  if (activeGameBoosts.ContainsKey(boostId)) {
    GameLog::LogErrorFormat("Unable to start boost id [{0}] because it's already started", boostId);
    return false;
  }
  // A placeholder is reused, so whoever holds it from GetGameBoostById sees that same object
  // start.
  StatusPtr status = requestedGameBoosts.TryGetValueWithDefaultReturn(boostId);
  if (!status) status = std::make_shared<GameBoostStatus>(boostId, level);
  // Leaves before anything is changed, so a placeholder without a design row stays requested.
  if (!status->boostData) return false;
  requestedGameBoosts.Remove(status->boostId);

  // Replaces the kNotStarted of a placeholder. Time and level must be set before the event and the
  // analytics call, which reads the remaining time.
  status->startTime = TimeManager::Now().ToFileTimeUtc();
  status->level = level;
  status->SetLinkedNode(linkedResearchNode);
  // The profile and the active list share this object, so a later change to it shows in both.
  Profile().ProfileGameBoostsStatus.push_back(status);
  activeGameBoosts.Set(status->boostId, status);
  // Handlers find the boost already active, and what they change in the profile is in place before
  // the save below.
  OnGameBoostStart(status);

  SaveProfile();
  // The multiplier reported is the flat one of the row, not the one for the level.
  AnalyticsManager::GameBoostStart(status->boostId, status->boostData->gameboosttype, status->timeRemaining(),
                                   status->boostData->effectmultiplier);
  return true;
}

bool GameBoostsManager::EndGameBoost(const std::string& boostId) {
  if (!CheckInitialized(kEndBeforeInitialization, boostId) || !activeGameBoosts.ContainsKey(boostId)) return false;
  EndGameBoost(activeGameBoosts[boostId]);
  return true;
}

// Taken by value, so the boost outlives its removal from the active list even if the caller passed
// the list's own entry.
void GameBoostsManager::EndGameBoost(StatusPtr gameBoost) {
  if (!CheckInitialized(kEndBeforeInitialization, gameBoost->boostId) || !gameBoost->boostData) return;
  GameLog::LogFormat("Ending Game Boost: {0}:{1} of type : {2}", gameBoost->boostId, gameBoost->boostData->name,
                     gameBoost->boostData->desc);
  // Both lists are changed before the event, so handlers find the boost completed and no longer
  // active. The profile keeps its record until the claim.
  completedGameBoosts.Set(gameBoost->boostId, gameBoost);
  activeGameBoosts.Remove(gameBoost->boostId);
  OnGameBoostEnd(gameBoost);
}

void GameBoostsManager::EndCompletedGameBoost(const std::string& boostId) {
  // The id may belong to the very status that is let go here.
  const std::string id = boostId;
  // A miss only logs a warning. The profile is still searched below, which also clears a record
  // that is in no list because it has no design row.
  if (!completedGameBoosts.Remove(id)) {
    GameLog::LogWarningFormat(
        "Couldn't find game boost with id: {0} to claim, either this game boost isn't completed or it doesn't exist",
        id);
  }
  auto& allBoosts = Profile().ProfileGameBoostsStatus;
  const auto saved = std::ranges::find(allBoosts, id, &ProfileGameBoostStatus::boostId);
  if (saved != allBoosts.end()) allBoosts.erase(saved);
}

bool GameBoostsManager::IsBoostActive(const std::string& boostId) const {
  return CheckInitialized("Trying to call IsBoostActive with id {0} but GameBoostManager is not initialized",
                          boostId) &&
         activeGameBoosts.ContainsKey(boostId);
}

bool GameBoostsManager::IsBoostActive(GameBoostType gameBoostType, bool researchLinked) const {
  return CheckInitialized("Trying to call IsBoostActive with type {0} but GameBoostManager is not initialized",
                          EnumName(gameBoostType)) &&
         GetActiveGameBoostStatusByType(gameBoostType, researchLinked);
}

GameBoostsManager::StatusPtr GameBoostsManager::GetGameBoostById(const std::string& boostId, int level) {
  if (!CheckInitialized("Trying to call GetGameBoostById with id {0} but GameBoostManager is not initialized",
                        boostId)) {
    return nullptr;
  }
  StatusPtr status;
  // A running or completed boost keeps its own level; the one passed in applies only to a
  // placeholder.
  if (activeGameBoosts.TryGetValue(boostId, status) || completedGameBoosts.TryGetValue(boostId, status)) return status;
  if (!requestedGameBoosts.TryGetValue(boostId, status)) {
    status = std::make_shared<GameBoostStatus>(boostId, level);
    // The constructor sets the current time, which would make a mere offer count as started.
    status->startTime = GameBoostStatus::kNotStarted;
    requestedGameBoosts.Add(boostId, status);
  }
  // There is one placeholder for each id: asking for level 3 after level 2 also changes the object
  // that the first caller holds.
  status->level = level;
  return status;
}

std::vector<GameBoostsManager::StatusPtr> GameBoostsManager::GetActiveGameBoosts() const {
  if (!CheckInitialized("Trying to call GetActiveGameBoosts but GameBoostManager is not initialized")) return {};
  return activeGameBoosts.Items();
}

GameBoostsManager::StatusPtr GameBoostsManager::GetActiveGameBoostStatus(const std::string& boostId) const {
  if (!CheckInitialized("Trying to call GetActiveGameBoostStatus with id {0} but GameBoostManager is not initialized",
                        boostId)) {
    return nullptr;
  }
  return activeGameBoosts.TryGetValueWithDefaultReturn(boostId);
}

GameBoostsManager::StatusPtr GameBoostsManager::GetFirstActiveGameBoost(bool researchLinked) const {
  if (!CheckInitialized("Trying to call GetFirstActiveGameBoost but GameBoostManager is not initialized"))
    return nullptr;
  // A boost whose node id leads to no node status counts as not linked.
  return activeGameBoosts.Find([=](const StatusPtr& boost) { return !researchLinked || boost->linkedNode(); });
}

GameBoostsManager::StatusPtr GameBoostsManager::GetActiveGameBoostStatusByType(GameBoostType gameBoostType,
                                                                               bool researchLinked) const {
  if (!CheckInitialized(
          "Trying to call GetActiveGameBoostStatusByType with type {0} but GameBoostManager is not initialized",
          EnumName(gameBoostType))) {
    return nullptr;
  }
  return activeGameBoosts.Find([=](const StatusPtr& boost) {
    return boost->IsOfType(gameBoostType) && (!researchLinked || boost->linkedNode());
  });
}

}  // namespace game

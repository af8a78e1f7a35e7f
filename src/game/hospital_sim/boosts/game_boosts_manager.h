#pragma once

#include "game/app_core/singleton.h"
#include "game/app_core/util/indexed_list.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

struct GameBoostStatus;
struct ResearchNodeStatus;

// Starts, times and ends the boosts that shorten room cycles. A started boost is saved until it is claimed.
class GameBoostsManager : public Singleton<GameBoostsManager> {
 public:
  using StatusPtr = std::shared_ptr<GameBoostStatus>;

  // Restores the profile's boosts.
  void startBoostsData();
  bool StartGameBoost(const std::string& boostId, int level,
                      std::shared_ptr<ResearchNodeStatus> linkedResearchNode = nullptr);
  bool EndGameBoost(const std::string& boostId);
  void EndGameBoost(StatusPtr gameBoost);
  // Claims a boost that has ended.
  void EndCompletedGameBoost(const std::string& boostId);

  bool IsGameBoostCompleted(const std::string& boostId) const { return completedGameBoosts.ContainsKey(boostId); }
  bool IsBoostActive(const std::string& boostId) const;
  bool IsBoostActive(GameBoostType gameBoostType, bool researchLinked) const;
  bool IsAnyBoostActive() const { return IsInitialized && activeGameBoosts.Count() > 0; }
  bool IsAnyBoostCompletedButNotClaimed() const { return IsInitialized && completedGameBoosts.Count() > 0; }

  // The running or completed boost, else a placeholder.
  StatusPtr GetGameBoostById(const std::string& boostId, int level);
  std::vector<StatusPtr> GetActiveGameBoosts() const;
  StatusPtr GetActiveGameBoostStatus(const std::string& boostId) const;
  // With `researchLinked`, these two look only at boosts that a research node runs.
  StatusPtr GetFirstActiveGameBoost(bool researchLinked) const;
  StatusPtr GetActiveGameBoostStatusByType(GameBoostType gameBoostType, bool researchLinked) const;

  Event<StatusPtr> OnGameBoostStart;
  Event<StatusPtr> OnGameBoostEnd;
  bool IsInitialized = false;

 private:
  // Logs the format, filled with `subject`, when the manager is not initialised.
  bool CheckInitialized(std::string_view format, std::string_view subject = {}) const;
  Routine EndExpiredBoosts();

  IndexedList<StatusPtr> activeGameBoosts;
  IndexedList<StatusPtr> requestedGameBoosts;
  IndexedList<StatusPtr> completedGameBoosts;
};

}  // namespace game

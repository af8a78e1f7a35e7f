#pragma once

#include "game/app_core/singleton.h"
#include "game/content_data/rows/department_enums.h"

namespace game {

struct GameBoostStatus;
struct ResearchNodeStatus;

// Starts, times and ends the boosts that shorten room cycles.
class GameBoostsManager : public Singleton<GameBoostsManager> {
 public:
  void startBoostsData();
  bool StartGameBoost(const std::string& boostId, int level,
                      std::shared_ptr<ResearchNodeStatus> linkedResearchNode = nullptr);
  bool IsGameBoostCompleted(const std::string& boostId);
  void EndCompletedGameBoost(const std::string& boostId);
  bool IsBoostActive(const std::string& boostId);
  // The running or completed boost, else a placeholder.
  std::shared_ptr<GameBoostStatus> GetGameBoostById(const std::string& boostId, int level);
  std::vector<std::shared_ptr<GameBoostStatus>> GetActiveGameBoosts();
  std::shared_ptr<GameBoostStatus> GetActiveGameBoostStatus(const std::string& boostId);
  std::shared_ptr<GameBoostStatus> GetFirstActiveGameBoost(bool researchLinked);
  std::shared_ptr<GameBoostStatus> GetActiveGameBoostStatusByType(GameBoostType gameBoostType, bool researchLinked);

  Event<std::shared_ptr<GameBoostStatus>> OnGameBoostStart;
  Event<std::shared_ptr<GameBoostStatus>> OnGameBoostEnd;
};

}  // namespace game

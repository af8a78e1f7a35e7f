/*
 * Works out a boost's duration, effect and state from its record, its design row and, if it has
 * one, its level calculator. Nothing derived is stored: a change of startTime or level shows in
 * the next call. A placeholder has the greatest date as both start and end, so it has neither
 * started nor expired.
 */
#include "game/hospital_sim/boosts/game_boost_status.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/research/levels/leveled_game_boost.h"
#include "game/research/nodes/research_node_status.h"

namespace game {

GameBoostStatus::GameBoostStatus(const ProfileGameBoostStatus& saved) : ProfileGameBoostStatus(saved) {
  // A saved boost of level 0 gets no calculator and falls back on the flat values of its row.
  if (FetchBoostData() && level > 0) InitializeLevelCalculator();
}

GameBoostStatus::GameBoostStatus(std::string id, int treeLevel) {
  boostId = std::move(id);
  startTime = TimeManager::Now().ToFileTimeUtc();
  level = treeLevel;
  if (FetchBoostData()) InitializeLevelCalculator();
}

bool GameBoostStatus::FetchBoostData() {
  boostData = Design().BoostsDataMap.Get(boostId);
  if (!boostData) GameLog::LogErrorFormat("Unable to fetch info from boostId[{0}]: {1}", boostId, "False");
  return boostData != nullptr;
}

void GameBoostStatus::InitializeLevelCalculator() {
  byLevelDataCalculator = std::make_shared<LeveledGameBoost>(boostId);
}

float GameBoostStatus::localTimeSpan() const {
  if (byLevelDataCalculator) return byLevelDataCalculator->GameBoostTime(level);
  return boostData ? boostData->timespan : 0;
}

float GameBoostStatus::localEffectMultiplier() const {
  if (byLevelDataCalculator) return byLevelDataCalculator->GameBoostPercent(level);
  return boostData ? boostData->effectmultiplier : 0;
}

DateTime GameBoostStatus::startTimeDt() const {
  return IsTempInstance() ? DateTime::MaxValue() : DateTime::FromFileTimeUtc(startTime);
}

DateTime GameBoostStatus::endTime() const {
  // The placeholder is handled first, since adding minutes to the greatest date would leave the
  // range. A 30-minute boost started at 12:00 ends at 12:30.
  return IsTempInstance() ? DateTime::MaxValue() : startTimeDt().AddMinutes(localTimeSpan());
}

TimeSpan GameBoostStatus::timeRemaining() const { return endTime() - TimeManager::Now(); }

// Fractions are cut off: with 0.9 seconds left this gives 0 although HasExpired is still false.
// After the end it turns negative.
int64_t GameBoostStatus::timeRemainingSecs() const { return timeRemaining().Ticks() / kTicksPerSecond; }

bool GameBoostStatus::HasStarted() const { return startTimeDt() <= TimeManager::Now(); }

bool GameBoostStatus::HasExpired() const { return endTime() < TimeManager::Now(); }

bool GameBoostStatus::IsOfType(GameBoostType type) const { return boostData && boostData->gameboosttype == type; }

std::shared_ptr<ResearchNodeStatus> GameBoostStatus::linkedNode() const {
  // Only the id is kept, so the node is looked up at each call.
  return linkedNodeId ? DepartmentsHelper::GetResearchNodeStatus(*linkedNodeId) : nullptr;
}

void GameBoostStatus::SetLinkedNode(const std::shared_ptr<ResearchNodeStatus>& node) {
  linkedNodeId = node ? std::optional(node->id) : std::nullopt;
}

}  // namespace game

#include "engine/base/numbers.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/research_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/shared/mission_staff.h"
#include "game/research/levels/leveled_research_node.h"
#include "game/research/topics/research_topic_manager.h"

namespace game {
namespace {

using Scale = ResearchTreeScale;

// The value of one scale in the row of a level; none, with an error logged, if the table lacks it.
std::optional<float> TableValue(int level, Scale scale, int i) {
  const auto item = [i](const std::vector<float>& values) {
    return i >= 0 && i < std::ssize(values) ? std::optional(values[i]) : std::nullopt;
  };
  std::optional<float> value;
  if (const auto row = Design().TreeLevelScaleDataMap.Get(level)) {
    switch (scale) {
      case Scale::StaffEnergy: value = row->staffenergy; break;
      case Scale::StaffSkillLevel: value = item(row->staffskilllevel); break;
      case Scale::CurrencyCost: value = row->currencycost; break;
      case Scale::ResourceAmountRequired: value = item(row->resourceamountrequired); break;
      case Scale::ReputationReward: value = row->reputationreward; break;
      case Scale::GameBoostPercent: value = item(row->gameboostpercent); break;
      case Scale::GameBoostTime: value = item(row->gameboosttime); break;
    }
  }
  if (!value) GameLog::LogErrorFormat("Tree level {0} has no value {1} for {2}", level, i, scale);
  return value;
}

RowPtr<GameBoostsDataEntry> BoostOrError(const std::string& boostId) {
  auto row = Design().BoostsDataMap.Get(boostId);
  if (!row) GameLog::LogErrorFormat("Coudln't find game boost with id {0}", boostId);
  return row;
}

}  // namespace

void ResearchTreeLevelManager::StartResearchData() {
  for (const auto& [level, row] : Design().TreeLevelScaleDataMap) {
    if (level == TreeLevelScaleDataEntry::LevelRepeatToken || level == TreeLevelScaleDataEntry::StatCapLevelToken)
      continue;
    MaxTreeLevel = std::max(MaxTreeLevel, level);
  }
  for (const auto& [id, row] : Design().ResearchNodesDataMap) {
    LeveledResearchNodes.Set(id, std::make_shared<LeveledResearchNode>(id));
  }
}

float ResearchTreeLevelManager::GetCappedMultiplier(Scale scale, int currentLevel, int i) const {
  const int level = std::min(currentLevel, MaxTreeLevel);
  return level < 1 ? 0 : TableValue(level, scale, i).value_or(0);
}

float ResearchTreeLevelManager::GetRepeatMultiplier(Scale scale, int i) const {
  return TableValue(TreeLevelScaleDataEntry::LevelRepeatToken, scale, i).value_or(0);
}

float ResearchTreeLevelManager::GetMultiplier(Scale scale, int level, int i) const {
  const float capped = GetCappedMultiplier(scale, level, i);
  return level > MaxTreeLevel ? capped + GetRepeatMultiplier(scale, i) * static_cast<float>(level - MaxTreeLevel)
                              : capped;
}

float ResearchTreeLevelManager::GetStatCap(Scale scale, int i) const {
  return TableValue(TreeLevelScaleDataEntry::StatCapLevelToken, scale, i).value_or(kMaxFloat);
}

float LeveledGameBoost::GameBoostPercent(int level) const {
  const auto row = BoostOrError(boostId);
  if (!row) return 0;
  const auto levels = ResearchTreeLevelManager::Instance();
  const int type = static_cast<int>(row->gameboosttype);
  const float added = row->effectmultiplier * levels->GetMultiplier(Scale::GameBoostPercent, level, type);
  return std::min(row->effectmultiplier + added, levels->GetStatCap(Scale::GameBoostPercent, type));
}

float LeveledGameBoost::GameBoostTime(int /*level*/) const {
  const auto row = BoostOrError(boostId);
  return row ? row->timespan : 0;
}

LeveledResearchNode::LeveledResearchNode(const std::string& nodeId) : _row(Design().ResearchNodesDataMap.Get(nodeId)) {
  if (!_row) {
    GameLog::LogErrorFormat("Coudln't find research node with id {0}", nodeId);
    _row = std::make_shared<ResearchNodesDataEntry>();
    return;
  }
  _topic = ResearchTopicManager::Instance()->researchTopicStatus.Get(_row->topicid);
  if (!_topic) GameLog::LogErrorFormat("Topic {0} associated with node {1} couldn't be found.", _row->topicid, nodeId);
}

int LeveledResearchNode::CurrentLevel() const { return _topic ? _topic->treeLevel : 0; }

bool LeveledResearchNode::OnInfiniteScale() const {
  return CurrentLevel() > ResearchTreeLevelManager::Instance()->MaxTreeLevel;
}

RowPtr<TreeLevelScaleDataEntry> LeveledResearchNode::TreeLevelScaleMap() const {
  return Design().TreeLevelScaleDataMap.Get(OnInfiniteScale() ? TreeLevelScaleDataEntry::LevelRepeatToken
                                                              : CurrentLevel());
}

int LeveledResearchNode::Scaled(Scale scale, int base, int i) const {
  const auto levels = ResearchTreeLevelManager::Instance();
  const int added = RoundHalfAwayToInt(levels->GetMultiplier(scale, CurrentLevel(), i) * static_cast<float>(base));
  return std::min(SaturatingAdd(base, added), TruncateToInt(levels->GetStatCap(scale, i)));
}

std::vector<int> LeveledResearchNode::ScaledEach(Scale scale, std::vector<int> values) const {
  for (int i = 0; i < std::ssize(values); ++i) values[i] = Scaled(scale, values[i], i);
  return values;
}

std::vector<int> LeveledResearchNode::StaffEnergyRequired(bool applyPerk) const {
  std::vector<int> energies = ScaledEach(Scale::StaffEnergy, _row->staffenergyrequired);
  if (!applyPerk) return energies;
  for (int& energy : energies) energy = MissionStaff::EnergyNeeded(energy, "");
  return energies;
}

std::vector<int> LeveledResearchNode::StaffSkillLevel() const {
  return ScaledEach(Scale::StaffSkillLevel, _row->staffskilllevelrequired);
}

std::vector<int> LeveledResearchNode::ResourceAmountRequired() const {
  return ScaledEach(Scale::ResourceAmountRequired, _row->resourceamountrequired);
}

int LeveledResearchNode::CurrencyCost() const { return Scaled(Scale::CurrencyCost, _row->currencycost); }

int LeveledResearchNode::ReputationReward() const { return Scaled(Scale::ReputationReward, _row->reputationreward); }

float LeveledResearchNode::GameBoostPercent() const {
  return LeveledGameBoost(_row->boostid).GameBoostPercent(CurrentLevel());
}

float LeveledResearchNode::GameBoostTime() const {
  return LeveledGameBoost(_row->boostid).GameBoostTime(CurrentLevel());
}

}  // namespace game

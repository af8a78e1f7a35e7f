/*
 * Looks up how staff is decorated, by rank through a search and by category through an index. A
 * rank without an entry answers no to each of the yes-or-no questions.
 */
#include "game/staff/lookup/staff_display_config.h"

#include "game/app_core/util/game_log.h"
#include "game/staff/cards/staff_info_config_manager.h"

namespace game {

const StaffDisplayConfig& StaffDisplayConfig::Common() { return StaffInfoConfigManager::Instance()->DisplayConfig; }

PicturePtr StaffDisplayConfig::GetStaffIcon(StaffCategory staffCategory) const {
  const auto index = static_cast<size_t>(staffCategory);
  // With three icons, category 2 gets the last one, while category 3 is logged and gets null.
  if (index < IconPerStaffCategory.size()) return IconPerStaffCategory[index];
  GameLog::LogErrorFormat("No icon for staff category {0}.", staffCategory);
  return nullptr;
}

const StaffDecoConfig* StaffDisplayConfig::GetConfigByRank(StaffRank rank) const {
  const auto found = std::ranges::find(StaffDecorationsByRank, rank, &StaffDecoConfig::Rank);
  // The pointer leads into the vector, so it holds only until the vector changes.
  return found == StaffDecorationsByRank.end() ? nullptr : &*found;
}

bool StaffDisplayConfig::IsSpecialDisplay(StaffRank rank) const {
  const StaffDecoConfig* config = GetConfigByRank(rank);
  return config && config->IsSpecial;
}

bool StaffDisplayConfig::DoesHaveBackgroundSprite(StaffRank rank) const {
  const StaffDecoConfig* config = GetConfigByRank(rank);
  return config && config->BackgroundConfig.Sprite;
}

bool StaffDisplayConfig::DoesHaveCircleSprite(StaffRank rank) const {
  const StaffDecoConfig* config = GetConfigByRank(rank);
  return config && config->CircleConfig.Sprite;
}

}  // namespace game

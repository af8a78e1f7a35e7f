#include "game/research/components.h"

#include "game/research/levels/research_tree_level_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/research/topics/research_topic_manager.h"

namespace game {

void RegisterResearchComponents(ComponentRegistry& registry) {
  registry.AddAll<ResearchNodeManager, ResearchTopicManager, ResearchTreeLevelManager, BoostIndicatorManager>();
}

}  // namespace game

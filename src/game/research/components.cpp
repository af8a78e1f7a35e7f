/*
 * Enters the research component types in the registry it is handed, grouped as managers, topics
 * window, tree window and details screen. It creates no components itself. The list items and
 * cells are registered beside the controllers of their windows, so a new type in this feature
 * needs an entry here too.
 */
#include "game/research/components.h"

#include "game/research/levels/research_tree_level_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/research/screens/research_details_main_canvas_logic.h"
#include "game/research/screens/research_details_scene_controller.h"
#include "game/research/screens/research_node_start_button_logic.h"
#include "game/research/screens/research_resource_controller.h"
#include "game/research/screens/research_staff_controller.h"
#include "game/research/screens/research_topics_window_scene_controller.h"
#include "game/research/screens/research_tree_window_scene_controller.h"
#include "game/research/topics/research_topic_manager.h"

namespace game {

void RegisterResearchComponents(ComponentRegistry& registry) {
  registry.AddAll<ResearchNodeManager, ResearchTopicManager, ResearchTreeLevelManager, BoostIndicatorManager>();
  registry.AddAll<ResearchTopicsWindowSceneController, ResearchTopicListCellItem, ResearchTopicListItem>();
  registry.AddAll<ResearchTreeWindowSceneController, ResearchTreeItem>();
  registry.AddAll<ResearchDetailsSceneController, ResearchDetailsMainCanvasLogic, ResearchStaffController,
                  ResearchResourceController, ResearchResourceItemController, ResearchNodeStartButtonLogic>();
  // This handler goes to StateBehaviours through a static call, so it does not depend on which
  // registry was passed in.
  StateBehaviours::Add<ResearchTreeNodeConnectionStateHandler>();
}

}  // namespace game

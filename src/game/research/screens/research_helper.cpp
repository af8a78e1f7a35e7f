/*
 * Small shared services for the research screens: offers for a pop-up, item lookup by resource
 * type, a picture for a topic, and the bars around the scene. Nothing here keeps state, so the
 * calls can come in any order and the effects land in the passed model or in the bar singletons.
 */
#include "game/research/screens/research_helper.h"

#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/naming.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/store/pop_ups/store_pop_up_models.h"

namespace game {

void ResearchHelper::InsertResearchOffers(ResourcesOfferPopUpModel& model) {
  for (const auto& tab : GameStore::GetStoreTabs(AvailableStores::RESEARCH_STORE)) {
    // Appends after what the model already holds, so a second call on the same model would list
    // the offers twice.
    model.storeEntries.insert(model.storeEntries.end(), tab->ExtendedEntries.begin(), tab->ExtendedEntries.end());
  }
}

PicturePtr ResearchHelper::PictureOfTopic(const std::string& topicId) {
  const PicturePtr own = Picture::Find("research/Topic_" + topicId);
  return own ? own : Picture::Load("staffed/RESEARCH_DEPT");
}

std::shared_ptr<GameItem> ResearchHelper::Item(ResearchResourceType type) {
  return GameData::Items()->Item(Conventions::ResearchItemId(type));
}

std::vector<std::pair<ResearchResourceType, int>> ResearchHelper::ByResourceType(const std::vector<int>& amounts) {
  std::vector<std::pair<ResearchResourceType, int>> needed;
  // The shorter of list and enumeration ends the loop, so surplus amounts are ignored. For
  // example, {0, 5, 0, 2} gives type 1 with 5 and type 3 with 2, in type order.
  for (size_t i = 0; i < std::min(amounts.size(), static_cast<size_t>(ResearchResourceType::MAX)); ++i) {
    if (amounts[i] > 0) needed.emplace_back(static_cast<ResearchResourceType>(i), amounts[i]);
  }
  return needed;
}

void ResearchHelper::SetUpTopBars(Ref<HospitalMainViewController> hospital, std::string_view owner) {
  // Without a hospital neither bar is touched.
  if (!hospital) {
    return GameLog::LogErrorFormat("{0} - Missing HospitalMainViewController. Unable to handle topbar visualization",
                                   owner);
  }
  HospitalTopBarLogic::Instance()->SetButtonGroupActivation(false, false, false, false);
  hospital->DeselectLastRoom();
  PlayerTopBarLogic::Instance()->ToggleResourceItemsInfo(true);
}

}  // namespace game

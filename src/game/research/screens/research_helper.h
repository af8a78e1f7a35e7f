#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"

namespace game {

class GameItem;
class HospitalMainViewController;
class SceneController;
struct ResourcesOfferPopUpModel;

// The research items, their offers, and what the research screens share.
class ResearchHelper {
 public:
  // Adds every store entry that sells research items.
  static void InsertResearchOffers(ResourcesOfferPopUpModel& model);
  static std::shared_ptr<GameItem> Item(ResearchResourceType type);
  // The amounts above 0 of a list that is indexed by resource type.
  static std::vector<std::pair<ResearchResourceType, int>> ByResourceType(const std::vector<int>& amounts);
  // The topic's own picture, or else the laboratory.
  static PicturePtr PictureOfTopic(const std::string& topicId);

  // Puts the hospital's buttons away and the research items into the player's bar. `owner` is for the error message.
  static void SetUpTopBars(Ref<HospitalMainViewController> hospital, std::string_view owner);
};

// The picture for an enumeration's value in a list that has one for each; none if the list is too short.
template <class Enum>
PicturePtr PictureFor(const std::vector<PicturePtr>& pictures, Enum value) {
  const auto index = static_cast<size_t>(value);
  return index < pictures.size() ? pictures[index] : nullptr;
}

}  // namespace game

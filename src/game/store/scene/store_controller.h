#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace game {

struct StoreSceneModel;

enum class CurrencyTypes;
enum class StoreOfferType;

// The store's tabs and their offers.
class StoreContentLogic : public Component {
 public:
  void SetStoreTabFromType(StoreOfferType type);
  void SetStoreTabFromType(CurrencyTypes type);
};

// The store screen.
class StoreController : public SceneController {
 public:
  std::shared_ptr<StoreSceneModel> StoreModel;
  Ref<StoreContentLogic> _storeContentLogic;
};

}  // namespace game

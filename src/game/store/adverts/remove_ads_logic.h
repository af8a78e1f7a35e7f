#pragma once

#include "game/app_core/popups/small_pop_up_controller.h"
#include "game/app_core/singleton.h"

namespace game {

struct RemoveAdsPopUpModel : SmallPopUpModel {
  RemoveAdsPopUpModel() { popUpIndex = PopUpSceneIndex::RemoveAdsPopUp; }
};

// Tells that a purchase removes the adverts, and leads to the store.
class RemoveAdsPopUpController : public SmallPopUpController {
 public:
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnOutsideTap() override { CloseSelf(); }
};

// Shows that pop-up after every interstitial advert.
class RemoveAdsLogic : public Singleton<RemoveAdsLogic> {
 public:
  void Init();
  void Dispose();

 private:
  void ShowPopUp();

  bool _isInitialized = false;
};

}  // namespace game

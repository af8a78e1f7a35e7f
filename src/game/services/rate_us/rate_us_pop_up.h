#pragma once

#include "engine/animation/animator.h"
#include "game/app_core/popups/pop_up_controller.h"

namespace game {

// Asks the player for a rating.
struct RateUsPopUpModel : PopUpModel {
  RateUsPopUpModel() : PopUpModel(PopUpSceneIndex::RateUsPopUp) {}

  std::string secondaryTitleKey;
  bool isError = false;
};

// Five stars. Enough of them open the store page, fewer an e-mail to the makers.
class RateUsPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnStarSelected(int starsAmount);

 private:
  Routine LightStarsAndRate(int starsAmount);
  void Rate(int starsAmount);

  float _timeBetweenStarsAnimations = 0.1f;
  int _starRequiredToStoreRate = 5;
  bool _starsActiveAtStart = false;
  std::vector<Ref<Animator>> _animators;
  Ref<Text> _secondaryTitleLabel;
  std::string _feedbackAddress;
  std::string _storePageUrl;
  bool _executed = false;
};

}  // namespace game

#pragma once

#include "engine/ui/widgets.h"
#include "game/prelude.h"

namespace game {

// The full-screen display of one prize, which other screens embed (template "PrizeScreen") and fill one prize at a
// time.
class MissionCompleteScreenLogic : public Component {
 public:
  struct Prize {
    // Localization terms; the last two may be empty.
    std::string title, subtitle, description;
    std::vector<std::string> descParams;
    int amount = 0;
    bool showAmount = false;
    bool hasPerkBonus = false;
    // What the continue button does; without one it hides the screen.
    Action buttonAction;
  };

  void Describe(Fields& fields) override;
  void Init() { SetActive(false); }
  void ShowPrize(const Prize& prize, PicturePtr rewardIcon);
  // Shows a reward object in place of the picture, and answers it for the caller to fill.
  Ref<Object> ShowPrize(const Prize& prize, const Template& rewardObject, bool usePrefabAsInstance = false,
                        bool keepLocalSize = false);
  void LoadImage(const std::string& imagePath, const std::string& imageBundle);
  void OnContinueClick();
  void StartSunburstAnimation();

 private:
  void Begin(const Prize& prize);
  Routine ShowNextFrame();

  Ref<Image> _rewardIconImage;
  Ref<Text> _rewardTitleText, _rewardAmountText, _rewardAmountPrefix, _rewardMissionNameText, _rewardMissionDescText;
  Ref<Object> _sunburstObj;
  float _sunburstSpinLoopTime = 3;
  Ref<TextGradient> _perkGradient;
  Action _buttonAction;
  bool _sunburstIsAnimated = false;
};

}  // namespace game

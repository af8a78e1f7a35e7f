#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/mission_screens/pop_ups/mission_pop_up_models.h"

namespace game {

class ProportionalCostLogic;

// Offers to finish a running passive mission for a price that falls with the time left.
class RushPassiveMissionPopUpController : public PopUpController {
 public:
  static constexpr const char* c_freeRushKey = "DepartmentMenus/PopUp_FreeOffer";

  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  // Shows the tutorial's arrow, and disables every way out but rushing.
  void SetForceRushForTutorial(bool enabled);

 private:
  void UpdateRushCost(int newCost, CurrencyTypes costType);
  void UpdateProcessCountdown(TimeSpan timeRemaining);
  bool CanAfford() const;
  void OnDoRush();
  void rushAction();
  Routine CheckNetworkConnectionRoutine();

  Ref<Object> _notEnoughCurrencyButton, _rushTutorialArrow;
  Ref<Text> _countDownTimer, _rushProcessCostLabel, _rushProcessCostLabelOnButton;
  Ref<ProportionalCostLogic> _rushProcessCostCalculator;
  std::string _rushProcessConfirmationAcceptText, _closePopUpButtonKey;
  std::vector<Ref<Image>> _costImage;
  std::array<PicturePtr, 2> _currencySprite;  // Hard currency, and any other.
  std::vector<Ref<Button>> _disabledButtonsForRushTutorial;

  std::shared_ptr<RushPassiveMissionPopUpModel> _popUpModel;
  int _rushProcessCost = 0;
  CurrencyTypes _rushProcessCostType = CurrencyTypes::HardCurrency;
  bool _isFreeRush = false;
};

// Tells that a season is complete, and which comes next.
class MissionSeasonEndController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  // Gives a model that came from the debug menu the seasons that the scene names.
  void checkForDebugConfigurationOverride();

 private:
  void onClosePopUpButton();
  Routine ConfigureSeasons();

  Ref<Animator> _animator;
  Ref<Text> _titleSeasonNew;
  Ref<Image> _bannerSeasonNew, _bannedSeasonFinished;
  std::string _debugSeasonFinishedName = "S000";
  std::string _debugSeasonNewName = "S001";
  std::shared_ptr<MissionSeasonEndPopUpModel> _seasonEndModel;
};

// Shows what a step of the weekly challenge has paid.
class WeeklyChallengeRewardPopupController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  Ref<Text> _cashValueText, _goldenheartsTextValue;
};

// One of the three reward boxes of the weekly challenge.
class WeeklyChallengeRewardItem : public Component {
 public:
  void Describe(Fields& fields) override { FIELDS(fields, _rewardBoxClosed, _rewardBoxOpened, _sunburst); }
  void SetLockedState() { Show(false, false); }
  void SetWaitingState();
  void SetOpenedState() { Show(true, false); }

 private:
  void Show(bool isOpen, bool isWaiting);

  Ref<Object> _rewardBoxClosed, _rewardBoxOpened, _sunburst;
};

}  // namespace game

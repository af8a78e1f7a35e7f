/*
 * Declares the two pop-ups that ask the player to agree to a cost for a department: one ends a
 * running construction or upgrade at once, the other starts an upgrade. Both override Describe,
 * which takes the list of fields, and Init, which receives the model through its base type. Each
 * keeps its own kind of model by shared pointer, and its price as an amount with a currency beside
 * it. The model structs are only forward declared here, so code that reads their members needs the
 * header that defines them.
 */
#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/popups/pop_up_controller.h"
#include "game/hospital_view/view_support.h"

namespace engine {
class TextGradient;
}

namespace game {

class ProportionalCostLogic;
struct RushConfirmationPopUpModel;
struct UpgradeConfirmationPopUpModel;

// Finishes a construction or an upgrade now, for a price that falls with the time left.
class RushConfirmationPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  // The story pays for a few of the first constructions.
  bool IsFreeRush() const;
  void UpdateRushCost(int price, CurrencyTypes currency);
  void UpdateProcessCountdown(TimeSpan timeLeft);
  void UpdateButtons();
  void OverrideButtonsConfigurationForFTUE();
  void OnDoRush();
  void Pay();

  Ref<Object> _notEnoughCurrencyButton;
  Ref<Text> _countDownTimer;
  Ref<Text> _rushProcessCostLabel;
  Ref<Text> _rushProcessCostLabelOnButton;
  Ref<ProportionalCostLogic> _rushProcessCostCalculator;
  std::string _rushProcessConfirmationAcceptText;
  std::string _closePopUpButtonKey;
  std::vector<Ref<Image>> _costImage;
  hospital_ui::Pictures _currencySprite;
  // Shared ownership keeps the model alive for as long as this controller, even when the opener
  // lets go of it.
  std::shared_ptr<RushConfirmationPopUpModel> _popUpModel;
  // Amount and currency make one price and must change together. The initialisers keep both
  // defined before a price is worked out.
  int _rushProcessCost = 0;
  CurrencyTypes _rushProcessCostType{};
  bool _isFreeRush = false;
  DateTime _tutorialStepStartTime;
};

// Shows what a department's next level brings and costs, and starts the upgrade.
class UpgradeConfirmationPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

  void OnGoToShop();

 private:
  void UpdateDescriptionText();
  void initializeCycleInfo(int level, int nextLevel);
  void initializePoolInfo(int level, int nextLevel);
  void initializeResearchDepartmentInfo();
  void ShowPriceAndDuration();
  void UpdateButtons();
  void OnDoUpgrade(bool isPerkUpgrade);

  Ref<Image> _roomPicture;
  Ref<Object> _statsContainer;
  Ref<Object> _notEnoughCurrencyButton;
  Ref<Text> _upgradeCostLabel;
  Ref<Text> _upgradeCostLabelOnButton;
  Ref<TextGradient> _upgradeCostGradient;
  Ref<Text> _upgradeTimeCostLabel;
  Ref<TextGradient> _upgradeTimeCostGradient;
  std::vector<Ref<Image>> _upgradeCostImage;
  hospital_ui::Pictures _currencySprite;
  Ref<Text> _currentStaffValue;
  Ref<Text> _upgradedStaffValue;
  Ref<Text> _currentTimeValue;
  Ref<Text> _upgradedTimeValue;
  Ref<Object> _poolCapContainer;
  Ref<Text> _poolCapTitle;
  Ref<Text> _currentPoolCap;
  Ref<Text> _upgradedPoolCap;
  std::string _upgradeConfirmationAcceptText;
  Ref<Object> _researchTopicsContainer;
  Ref<Text> _researchTopicsCurrent;
  Ref<Text> _researchTopicsUpgraded;
  std::shared_ptr<UpgradeConfirmationPopUpModel> _popUpModel;
  // Forms one price with the currency below, so neither should be updated alone.
  int _doUpgradeCost = 0;
  CurrencyTypes upgradeCurrencyType{};
};

}  // namespace game

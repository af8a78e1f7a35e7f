#pragma once

#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/hospital_view/view_support.h"

namespace engine {
class Slider;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class PerkSceneController;
struct PerkSceneModel;

// The page of one perk level: the bonus before and after, the price, the time and the room level that it needs.
class PerkCommonItemHandler : public Component {
 public:
  enum class PerkState { Locked, Unlocked, InProgress, Obtained };

  void Describe(Fields& fields) override;

  // `perkIndex` counts the perk's levels from 0.
  Routine Initialize(RowPtr<PerkEntry> perk, std::shared_ptr<PerkSceneModel> model, int perkIndex,
                     Ref<AssetLoaderAsyncOperation> loader, Ref<PerkSceneController> controller);
  void RefreshButtons();
  void OnRequestUpgrade();
  void OnRequestCurrency();

  // A bonus as it is shown, rounded up: a fraction in per cent, or else the plain number.
  static int ShownBonus(float bonus, bool asPercentage);

  // The tutorial points at these.
  Ref<Text> PerkPreviousPercentageText;
  Ref<Image> PerkPreviousPercentageIcon;
  Ref<Text> PerkNextPercentageText;
  Ref<Image> PerkNextPercentageIcon;
  Ref<Text> PerkUpgradeCost;
  Ref<Text> PerkUpgradeTime;
  Ref<Text> DepartmentLevelRequirementText;
  Ref<Slider> DepartmentLevelRequirementSlider;
  Ref<Object> DepartmentLevelMetIcon;
  Ref<Image> DepartmentIcon;

 private:
  void ShowPriceAndDuration(int perkIndex);
  void ShowBonus(const PerkEntry& perk, int perkIndex);
  void RefreshDepartmentRequirement();
  void DisplayBuyUpgradeButton();
  void UpdateProgress();

  Ref<Text> _perkTitleText;
  Ref<Image> _perkTittleIcon;
  Ref<Text> _perkDescriptionText;
  Ref<Object> _perkLockedButton;
  Ref<TextGradient> _perkUpgradeCostGradient;
  Ref<TextGradient> _perkUpgradeTimeGradient;
  Ref<Image> _costImage;
  hospital_ui::Pictures _currencySprite;
  Ref<Object> _perkUpgradeButton;
  Ref<Object> _perkInProgressButton;
  Ref<Object> _perkObtained;
  Ref<Text> _perkLockedText;
  Ref<Text> _perkInProgressText;
  Ref<Object> _needMoreCurrencyButton;
  Ref<Text> _needMoreCurrencyText;
  int _upgradePrice = -1;
  CurrencyTypes _upgradeCurrencyType{};
  Ref<PerkSceneController> _controller;
  std::shared_ptr<PerkSceneModel> _perkSceneModel;
  PerkState _perkState = PerkState::Locked;
  int _levelRequirement = 0;
  bool _previousPerkObtained = false;
};

}  // namespace game

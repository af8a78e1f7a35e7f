/*
 * Declares the entries of the skin store: a base for one hospital skin with its price, ownership
 * and buttons, and a variant for a department skin. A tab creates an entry, calls Init with its
 * data row and the screen, and later calls RefreshDisplay to bring it up to date. The variant
 * overrides refresh, selection, preview and apply, so a tab can hold either kind through
 * references to the base.
 */
#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class SkinSceneController;

// A hospital skin on the skins screen, to buy, preview and apply.
class SkinItemController : public Component {
 public:
  void Describe(Fields& fields) override;
  // Not virtual. The variant's Init takes another row type and hides this one, so it has to be
  // called on the concrete type, as the tabs do right after instantiating the item.
  void Init(RowPtr<SkinDataEntry> skinData, Ref<SkinSceneController> parentController);
  virtual void RefreshDisplay();
  bool IsSelected() const { return _isSelected; }
  // The tabs call this with false on their items other than the chosen one, so a selection on one
  // tab also clears the others.
  void SetIsSelected(bool selected);
  void ResetOfferInformation();

  virtual void OnSkinSelected();
  void OnCancelSkinSelected();
  void OnConfirmBuyTap();
  void OnNotEnoughCurrencyTap();
  virtual void OnPreviewSkinTap();
  virtual void OnApplySkinTap();

 protected:
  virtual bool IsOwned() const { return _ownedAmount > 0; }
  virtual void InternalUIRefresh();
  void ShowPictures(const std::string& name, const std::string& bundle, const std::string& iconName,
                    const std::string& iconBundle);

  Ref<Text> _skinNameText;
  Ref<Object> _currentlyActive;
  Ref<Object> _noMoreSlots;
  Ref<Object> _notAvailableContainer;

  Ref<SkinSceneController> _parentController;
  // Also the name of the skin's bundle.
  std::string _departmentSkinId;
  int _ownedAmount = 0;
  int _maxCapAmount = 0;
  bool _isAvailable = false;

 private:
  void _SelectThisSkin(bool selected);
  // False if the skin has no bundle.
  bool ShowPrice();
  bool CanAfford() const;
  void ShowAffordability(bool shown);

  Ref<Image> _skinImage;
  Ref<Image> _skinIconImage;
  Color _skinImageCurrentColor{0.5f, 0.5f, 0.5f, 1};
  Color _skinImageNormalColor{1, 1, 1, 1};
  Ref<Object> _alreadyOwnedContainer;
  Ref<Text> _skinOwnedText;
  Ref<Object> _confirmationApplyObj;
  Ref<Object> _applyButton;
  Ref<Object> _notOwnedContainer;
  Ref<Text> _skinPriceText;
  std::vector<Ref<Image>> _currencyImages;
  PicturePtr _hardCurrencySprite;
  PicturePtr _softCurrencySprite;
  Ref<Text> _quantityValue;
  Ref<Text> _amountToBuy;
  Ref<Button> _skinSelectionButton;
  Ref<Object> _skinConfirmationObj;
  Ref<Object> _skinConfirmationCanBuyBg;
  Ref<Text> _skinConfirmationPriceText;
  Ref<Object> _skinConfirmationCannotBuyBg;
  Ref<Text> _notEnoughCurrencyText;
  Ref<Object> _skinHighlightObj;
  bool _isHighlighted = false;

  RowPtr<SkinDataEntry> _skinData;
  int _cost = 0;
  CurrencyTypes _costType = CurrencyTypes::SoftCurrency;
  bool _isSelected = false;
  bool _isCurrentlyActive = false;
};

// A department skin, which is won elsewhere and sent to a room from here. Its owned amount counts the rooms that wear
// it, and its cap the copies.
class DepartmentSkinItemController : public SkinItemController {
 public:
  void Init(RowPtr<SkinDepartmentEntry> skinData, Ref<SkinSceneController> parentController);
  void RefreshDisplay() override;
  void OnSkinSelected() override;
  void OnPreviewSkinTap() override;
  void OnApplySkinTap() override;

 private:
  // Tests the copies, not the rooms: with 2 copies and no room wearing the skin, _ownedAmount is 0
  // and _maxCapAmount is 2, so the skin is owned although the base's test would say it is not.
  bool IsOwned() const override { return _maxCapAmount > 0; }
  void InternalUIRefresh() override;
  int RoomsThatFit() const;

  RowPtr<SkinDepartmentEntry> _skinDepartmentData;
  bool _availableForPurchase = true;
};

}  // namespace game

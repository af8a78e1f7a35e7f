#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/item_enums.h"
#include "game/store/offers/offer_states.h"

namespace game {

// One offer of a pop-up. It buys its bundle directly, without the store's purchase flow.
class StoreOfferPopUpItem : public Component {
 public:
  void Describe(Fields& fields) override;
  void init(std::shared_ptr<ExtendedEntry> entry, Ref<PopUpController> popUpController);
  void onOfferClick();

 protected:
  virtual bool isActiveOnScene() const { return IsActiveAndEnabled(); }
  virtual void configureOfferData() = 0;
  virtual void showOffer();
  virtual void checkOfferState();
  virtual void processOfferPurchase();
  // Takes the entry's bundle, price, name and picture; answers false if it has no bundle.
  bool TakeBundle();

  Ref<Object> _offerContainer, _offerHighlightObj;
  Ref<Text> _offerNameText, _offerPriceText, _quantityValue, _descriptionText;
  Ref<Image> _offerImage, _offerCurrencyImage;
  Ref<PopUpController> _popUpController;
  std::shared_ptr<ExtendedEntry> _entry;
  std::shared_ptr<GameBundle> _bundle;
  std::string _titleKey;
  int _amount = 0;
  int _cost = 0;
  CurrencyTypes _costType = CurrencyTypes::SoftCurrency;
  StoreOfferState _offerState = StoreOfferState::Buyable;
  bool _isHighlighted = false;

 private:
  void OnUpdate() override;

  bool _isPromoted = false;
};

class StoreOfferPopUpItemConsumable : public StoreOfferPopUpItem {
 public:
  void Describe(Fields& fields) override;

 private:
  void configureOfferData() override;
  void processOfferPurchase() override;
  void OnDisable() override;
  void RefreshOwnedAmount();

  Ref<Object> _offerDurationContainer, _offerEffectAmountContainer;
  Ref<Text> _offerDurationText, _offerEffectAmountText;
  Ref<Image> _offerDurationImage, _offerEffectAmountImage;
  std::shared_ptr<GameItem> _item;
  ConsumableType _consumableType{};
};

// A bundle of one research resource.
class ResourceOfferPopUpItem : public StoreOfferPopUpItem {
 protected:
  void configureOfferData() override;
  void showOffer() override;
  void processOfferPurchase() override;
};

// A box of research resources.
class ResourceGachaOfferPopUpItem : public ResourceOfferPopUpItem {
 private:
  void configureOfferData() override;
  void showOffer() override;
  void processOfferPurchase() override;
};

// Base of the pop-ups that sell a few entries. Lacking currency, they lead to the store and come back afterwards.
class OfferPopUpController : public PopUpController {
 public:
  void Init(std::shared_ptr<PopUpModel> model) override;
  void onNotEnoughCurrencyForOffer(CurrencyTypes currency) override;

 private:
  std::shared_ptr<PopUpModel> _model;
};

// Sells a consumable where it is needed.
class StoreOfferPopUpController : public OfferPopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void setOfferCurrentAmountOwned(int amount);

 private:
  std::vector<Ref<StoreOfferPopUpItem>> offerItems;
  Ref<Text> offerCurrentAmountOwned;
};

// Sells research resources.
class ResourcesOfferPopUpController : public OfferPopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;

 private:
  std::vector<Ref<StoreOfferPopUpItem>> _resourceOfferItems, _resourceGachaOfferItems;
};

}  // namespace game

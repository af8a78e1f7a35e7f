#pragma once

#include "game/time_management/pop_ups/scaling_panel.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class ExtendedEntry;
struct Package;

// One package on offer.
class TimeManagementNotEnoughCurrencySlot : public Component {
 public:
  void Describe(Fields& fields) override;
  void Setup(const ExtendedEntry& entry, const Package& package, std::string productId, std::string price);
  void OnBuyButton() { onBuy(*this); }

  // The product's id in the platform's store.
  std::string iapId;
  Event<TimeManagementNotEnoughCurrencySlot&> onBuy;

 private:
  Ref<Text> _itemNameText, _priceText, _amountText;
  Ref<Image> _icon;
};

// A panel that offers packages of hard currency to a player who cannot pay.
class TimeManagementNotEnoughCurrencyPopup : public nursery::ScalingPanel {
 public:
  void Describe(Fields& fields) override;
  // Each id is a package's number, as text.
  void Init(const std::vector<std::string>& packagesId);
  // An action, if given, runs at the close in place of `onClosed`.
  void Show(Action onThisClose, bool hideCurrencyContainer);
  void Close() { StartHiding(); }
  void OnClose();

 private:
  void OnStart() override { UpdateData(); }
  void OnEnable() override;
  void OnDisable() override;
  void UpdateData();
  void UpdateCurrencyAmount(int balance);
  // Answers whether there are any offers.
  bool TryUpdatePackagesInfo();
  bool TryUpdateSlot(size_t index, const ExtendedEntry& entry, const Package& package);
  void OnBuy(TimeManagementNotEnoughCurrencySlot& slot);

  Template _slotPrefab;
  Ref<Object> _slotsContainer, hardCurrencyContainer, _stateInitialized, _stateNotInitialized;
  Ref<Text> hardCurrencyText;
  std::vector<std::string> _packagesId;
  std::vector<Ref<TimeManagementNotEnoughCurrencySlot>> _slots;
};

}  // namespace game

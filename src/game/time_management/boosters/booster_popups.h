#pragma once

#include "game/time_management/boosters/booster_cards.h"
#include "game/time_management/pop_ups/scaling_panel.h"

namespace engine {
class Button;
}  // namespace engine

namespace game::nursery {

// Lets the player equip boosters before the level. Only accepting goes on.
class TimeManagementBoosterPopup : public ScalingPanel {
 public:
  void Describe(Fields& fields) override;
  void Init();
  void UpdateBoosterEntries();
  void Show();
  // Without cleaning, the cards still work when it is shown again.
  void Close(bool doClean);

  Ref<Object> GetAcceptButton() const;
  Ref<UIBoosterItem> GetBoosterButton(BoosterType type) const;
  void SetAcceptButtonInteractable(bool value);
  void SetBoosterButtonInteractable(BoosterType type, bool value);

  Action onAccept;
  // With the ids of the booster's bundles.
  Event<const std::vector<int>&> onGetMore;

 private:
  void OnAccept();
  void OnClose();
  void OnButtonClick(UIBoosterItem& card);
  void GetMore(BoosterType type);
  void Clean();

  Ref<Button> closeButton;
  Template boosterItemPrefab;
  Ref<Object> boosterContainer;
  Ref<BoosterIcons> boosterIcons;
  Ref<UIGoldHearts> uiGoldHearts;
  std::vector<Ref<UIBoosterItem>> boosterButtons;
};

// Sells the bundles of one booster.
class TimeManagementBoosterShopPopup : public ScalingPanel {
 public:
  void Describe(Fields& fields) override;
  void Show(std::vector<int> bundlesID);
  // An action, if given, runs at the close in place of `onClosed`.
  void Close(Action onThisClose);

  // With the ids of all the bundles on offer.
  Event<const std::vector<int>&> onNotEnoughCurrency;

 private:
  void OnCreate() override;
  void OnHidden() override;
  void BuildEntries();
  void OnButtonClick(int bundleID);
  void OnBuyResolve();
  void OnClose();

  Template boosterShopItemPrefab;
  Ref<Object> boosterContainer, shopNotInitializedText;
  Ref<BoosterIcons> boosterIcons;
  std::vector<int> bundleIDs;
  bool processingPurchase = false;
};

// Deals one card for each equipped booster, and then closes.
class BoostersEquippedPopup : public Component {
 public:
  void Describe(Fields& fields) override;
  void Show();
  void PlayAnimation();

  Action onClosed;

 private:
  void OnAnimationDone();

  Ref<BoosterIcons> boosterIcons;
  Template cardPrefab;
  Ref<Object> container;
  int pendingAnimations = 0;
};

}  // namespace game::nursery

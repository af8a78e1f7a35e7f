/*
 * Runs three popups: one to choose boosters, one to buy bundles, and one that deals out the
 * equipped cards as a short show. The first creates a card per booster in Init, takes each card's
 * state from the manager and turns clicks into equipping, unequipping or a request for bundles.
 * The shop builds its entries at each Show, lets one purchase run at a time and removes the
 * entries once hidden. The last counts finished cards and closes itself. They reach the boosters
 * through the manager singleton, which has to exist by then.
 */
#include "game/time_management/boosters/booster_popups.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/time_management/pop_ups/hard_currency.h"

namespace game::nursery {

namespace {

using State = UIBoosterItem::ButtonState;

// Dereferenced without a check, unlike in IsBoosterEquipped.
TimeManagementBoosterManager& Manager() { return *TimeManagementBoosterManager::Instance(); }

// The order decides: a lock hides everything else, and an empty stock comes before being equipped,
// so an equipped booster with none left shows GET_MORE.
State StateOf(const TimeManagementBooster& booster) {
  if (!Manager().IsBoosterUnlocked(booster.Type)) return State::LOCKED;
  if (booster.GetCurrentAmount() <= 0) return State::GET_MORE;
  return Manager().IsEquiped(booster.Type) ? State::ACTIVE : State::USE;
}

}  // namespace

void TimeManagementBoosterPopup::Describe(Fields& fields) {
  ScalingPanel::Describe(fields);
  FIELDS(fields, closeButton, boosterItemPrefab, boosterContainer, boosterIcons, uiGoldHearts);
  METHODS(fields, OnAccept, OnClose);
}

// Adds cards to whatever the list already holds, so Clean has to come between two calls.
void TimeManagementBoosterPopup::Init() {
  for (const TimeManagementBooster& booster : Manager().Boosters()) {
    const auto card = boosterButtons.emplace_back(Instantiate<UIBoosterItem>(boosterItemPrefab, boosterContainer));
    card->Initialize(booster, *boosterIcons);
    card->onClick.Add(this, &TimeManagementBoosterPopup::OnButtonClick);
  }
  // Initialize sets no state but ACTIVE; this pass gives the cards the rest.
  UpdateBoosterEntries();
}

// Rereads amounts and states, and can be repeated whenever they may have changed. It also turns
// flipped cards back to the front. Boosters without a card are skipped.
void TimeManagementBoosterPopup::UpdateBoosterEntries() {
  for (const TimeManagementBooster& booster : Manager().Boosters()) {
    const auto card = GetBoosterButton(booster.Type);
    if (!card) continue;
    card->Initialize(booster, *boosterIcons);
    card->SetButtonState(StateOf(booster));
  }
}

void TimeManagementBoosterPopup::Show() {
  StartShowing();
  uiGoldHearts->ToggleVisiblityOnOverlay(true);
}

// Without doClean the cards stay listed and connected, so GetBoosterButton keeps finding them.
void TimeManagementBoosterPopup::Close(bool doClean) {
  StartHiding();
  if (doClean) Clean();
}

void TimeManagementBoosterPopup::OnAccept() {
  if (IsAnimating()) return;
  // Listeners run before Close empties the list, so they can still look up the cards.
  onAccept();
  uiGoldHearts->ToggleVisiblityOnOverlay(false);
  Close(true);
}

void TimeManagementBoosterPopup::OnClose() {
  if (!IsAnimating()) Close(true);
}

void TimeManagementBoosterPopup::Clean() {
  // The list is emptied first and the cards are disconnected from the taken copy, so no lookup
  // returns a card that is being let go.
  for (const auto& card : std::exchange(boosterButtons, {})) card->onClick.RemoveAll(this);
}

// The manager and the card are changed together, so the card needs no full refresh. A LOCKED card
// matches no branch.
void TimeManagementBoosterPopup::OnButtonClick(UIBoosterItem& card) {
  if (card.State() == State::USE) {
    Manager().EquipBooster(card.Type());
    card.SetButtonState(State::ACTIVE);
  } else if (card.State() == State::ACTIVE) {
    Manager().UnequipBooster(card.Type());
    card.SetButtonState(State::USE);
  } else if (card.State() == State::GET_MORE) {
    GetMore(card.Type());
  }
}

void TimeManagementBoosterPopup::GetMore(BoosterType type) {
  const TimeManagementBooster* booster = Manager().GetBooster(type);
  // Listeners get the ids of the bundles that contain this booster, the kind of list the shop's
  // Show takes.
  if (booster && !IsAnimating()) onGetMore(booster->ShopBundlesID);
}

Ref<Object> TimeManagementBoosterPopup::GetAcceptButton() const { return closeButton->object; }

Ref<UIBoosterItem> TimeManagementBoosterPopup::GetBoosterButton(BoosterType type) const {
  const auto found = std::ranges::find_if(boosterButtons, [type](const auto& card) { return card->Type() == type; });
  return found == boosterButtons.end() ? nullptr : *found;
}

void TimeManagementBoosterPopup::SetAcceptButtonInteractable(bool value) { closeButton->interactable = value; }

void TimeManagementBoosterPopup::SetBoosterButtonInteractable(BoosterType type, bool value) {
  if (const auto card = GetBoosterButton(type)) card->SetInteractable(value);
}

void TimeManagementBoosterShopPopup::Describe(Fields& fields) {
  ScalingPanel::Describe(fields);
  FIELDS(fields, boosterShopItemPrefab, boosterContainer, boosterIcons, shopNotInitializedText);
  METHODS(fields, OnClose);
}

void TimeManagementBoosterShopPopup::OnCreate() {
  // Releases the purchase lock on a refusal; while it is set, OnButtonClick ignores every entry.
  ListenToRefusals({this, [this] { processingPurchase = false; }});
}

void TimeManagementBoosterShopPopup::Show(std::vector<int> bundlesID) {
  // Stored first, because BuildEntries reads the list and onNotEnoughCurrency hands it on later.
  bundleIDs = std::move(bundlesID);
  BuildEntries();
  StartShowing();
}

void TimeManagementBoosterShopPopup::BuildEntries() {
  const auto bundles = GameData::Bundles();
  shopNotInitializedText->SetActive(!bundles);
  if (!bundles) return GameLog::LogError("GameData not initialized, cannot display booster packages!");
  for (const int id : bundleIDs) {
    const auto bundle = bundles->Find(id);
    if (!bundle) continue;
    // Only the first item and the first price are shown, and front() on an empty list would be
    // undefined, so such bundles are left out.
    if (bundle->Items.empty() || bundle->Prices.empty()) {
      GameLog::LogErrorFormat("Booster bundle {0} has no content or no price", id);
      continue;
    }
    const auto entry = Instantiate<UIBoosterShopItem>(boosterShopItemPrefab, boosterContainer);
    entry->Initialize(id, bundle->Name(), bundle->Items.front().Amount, bundle->Prices.front().Value,
                      boosterIcons->GetBundleBoosterIcon(id));
    entry->onClick.Add(this, &TimeManagementBoosterShopPopup::OnButtonClick);
  }
}

void TimeManagementBoosterShopPopup::OnButtonClick(int bundleID) {
  if (IsAnimating() || processingPurchase) return;
  const auto bundle = GameData::Bundles()->Find(bundleID);
  // Compared with the same first price that the entry shows: with a price of 50, a balance of 49
  // ends here and 50 goes on to buy. Listeners receive the whole list on offer, not just the
  // chosen bundle.
  if (!bundle || bundle->Prices.empty() || HardCurrencyBalance() < bundle->Prices.front().Value)
    return onNotEnoughCurrency(bundleIDs);
  // Set before the call, so that an answer arriving during it is not overwritten.
  processingPurchase = true;
  Manager().BuyBoosterBundle(bundleID, {this, &TimeManagementBoosterShopPopup::OnBuyResolve});
}

void TimeManagementBoosterShopPopup::OnBuyResolve() {
  processingPurchase = false;
  // The player may have closed the shop while the purchase was running.
  if (IsShown()) Close({});
}

void TimeManagementBoosterShopPopup::Close(Action onThisClose) {
  StartHiding();
  // An empty action also replaces a callback left from an earlier close.
  customOnClosed = onThisClose;
}

void TimeManagementBoosterShopPopup::OnClose() {
  if (!IsAnimating()) Close({});
}

// The entries go only now, so they remain visible while the panel is closing, and the next Show
// starts with an empty container.
void TimeManagementBoosterShopPopup::OnHidden() {
  boosterContainer->DestroyChildren();
  ScalingPanel::OnHidden();
}

void BoostersEquippedPopup::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, boosterIcons, cardPrefab, container);
}

void BoostersEquippedPopup::Show() {
  SetActive(true);
  PlayAnimation();
}

// With two cards the count rises to 3, the call at the end takes it to 2, and each finished card
// takes one more. Without cards that call reaches 0 and closes the popup at once. A call during a
// running show is ignored.
void BoostersEquippedPopup::PlayAnimation() {
  if (pendingAnimations > 0) return;
  // One more than there are cards, so that it also closes without any.
  pendingAnimations = 1;
  // Cards start half a second apart: at 0.3, 0.8 and 1.3 seconds.
  float delay = 0.3f;
  for (const TimeManagementBooster& booster : Manager().Boosters()) {
    if (!Manager().IsEquiped(booster.Type)) continue;
    const Ref<Object> slot = Object::Create("Slot", container);
    slot->AddComponent<RectTransform>();
    const auto card = Instantiate<UIBoosterEquippedItemCard>(cardPrefab, slot);
    // Connected before the animation starts, since a missed completion would keep the count above
    // zero and the popup open.
    card->onAnimationComplete.Add(this, &BoostersEquippedPopup::OnAnimationDone);
    card->Initialize(booster.Type, *boosterIcons);
    card->PlayAnimation(delay);
    delay += 0.5f;
    ++pendingAnimations;
  }
  OnAnimationDone();
}

// The slots are removed and the popup is inactive before onClosed fires, and the count is back at
// 0, so a listener may call Show again.
void BoostersEquippedPopup::OnAnimationDone() {
  --pendingAnimations;
  if (pendingAnimations > 0) return;
  container->DestroyChildren();
  SetActive(false);
  onClosed();
}

}  // namespace game::nursery

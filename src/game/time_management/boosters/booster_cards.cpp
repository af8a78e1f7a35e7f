/*
 * Fills the booster widgets from booster data and an icon table, and runs their small animations.
 * The selectable card's look combines three things: its button state, the interactable flag set
 * from outside, and the angle of its turn. Its state is decided by the popup that owns it, apart
 * from the equipped case. The shop entry only displays and remembers its bundle, the dealt card
 * plays one clip and reports its end, and the hearts counter follows the currency's change event.
 */
#include "game/time_management/boosters/booster_cards.h"

#include "engine/animation/clip_player.h"
#include "engine/assets/localization.h"
#include "engine/base/random.h"
#include "engine/ui/widgets.h"
#include "game/time_management/pop_ups/hard_currency.h"

namespace game::nursery {

void BoosterIcons::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, boosterIcons, boosterBundleIcons);
}

// Returns a copy. A type without an entry gets default sprites with null pictures, and of
// duplicate entries the first wins.
BoosterIcons::BoosterSprites BoosterIcons::SpritesOf(BoosterType type) const {
  const auto found = std::ranges::find(boosterIcons, type, &BoosterSprites::type);
  return found == boosterIcons.end() ? BoosterSprites() : *found;
}

PicturePtr BoosterIcons::GetBundleBoosterIcon(int bundleID) const {
  const auto found = std::ranges::find(boosterBundleIcons, bundleID, &BoosterBundleSprites::id);
  return found == boosterBundleIcons.end() ? nullptr : found->icon;
}

void UIBoosterItem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, amountValue, boosterName, boosterDescription, icon, background, useButtonGO, activateButtonGO,
         getMoreButtonGO, card, front, back, canvasGroup);
  METHODS(fields, OnButtonClick, OnInfoButtonClick, OnInfoButtonCancel);
}

// Can run again on a card in use, which also turns it back to its front. Only the equipped state
// is set here; otherwise the previous state stays until the caller uses SetButtonState.
void UIBoosterItem::Initialize(const TimeManagementBooster& booster, const BoosterIcons& icons) {
  type = booster.Type;
  object->name = EnumName(type);
  amountValue->SetText(fmt::format("x{}", booster.GetCurrentAmount()));
  icon->SetPicture(icons.GetBoosterIcon(type));
  background->SetPicture(icons.GetBoosterBackground(type));
  boosterName->SetText(Translate(booster.LocaName));
  boosterDescription->SetText(Translate(booster.LocaDescription));
  if (IsBoosterEquipped(type)) SetButtonState(ButtonState::ACTIVE);
  // The running turn has to stop before the reset, or its next step would overwrite the angle set
  // below.
  turn.Cancel();
  isFlipped = false;
  SetTurn(0);
}

// At most one of the three buttons is visible. LOCKED shows none and fades the card to half.
void UIBoosterItem::SetButtonState(ButtonState newState) {
  state = newState;
  useButtonGO->SetActive(state == ButtonState::USE);
  activateButtonGO->SetActive(state == ButtonState::ACTIVE);
  getMoreButtonGO->SetActive(state == ButtonState::GET_MORE);
  canvasGroup->alpha = state == ButtonState::LOCKED ? 0.5f : 1;
  // Input and greying depend on the state as well, so they are worked out again with the unchanged
  // flag.
  SetInteractable(interactable);
}

// The flag is remembered even while the card is LOCKED and takes effect once the state changes. An
// ACTIVE card is not greyed when disabled, so an equipped booster still stands out.
void UIBoosterItem::SetInteractable(bool value) {
  interactable = value;
  canvasGroup->interactable = interactable && state != ButtonState::LOCKED;
  canvasGroup->greyed = !interactable && state != ButtonState::ACTIVE;
}

// Turns from 0 to 180 degrees or back in half a second. A request during a turn is dropped,
// because isFlipped changes only at the end and would give the wrong starting angle.
void UIBoosterItem::RotateCard() {
  if (turn.IsRunning()) return;
  const float from = isFlipped ? 180 : 0;
  turn = Tween::Value(this, from, 180 - from, 0.5f, [this](float degrees) { SetTurn(degrees); })
             .SetEase(Ease::OutSine)
             .OnComplete(this, [this] { isFlipped = !isFlipped; });
}

// The sides swap at 90 degrees, when the card is edge-on and the change cannot be seen.
void UIBoosterItem::SetTurn(float degrees) {
  card->SetAngles({0, degrees, 0});
  front->SetActive(degrees < 90);
  back->SetActive(degrees >= 90);
}

void UIBoosterShopItem::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, amountValue, boosterName, priceText, icon);
  METHODS(fields, OnButtonClick);
}

void UIBoosterShopItem::Initialize(int bundle, const std::string& locaTitle, int amountOfItem, int cost,
                                   PicturePtr iconSprite) {
  bundleId = bundle;
  object->name = locaTitle;
  amountValue->SetText(fmt::format("x{}", amountOfItem));
  priceText->SetText(std::to_string(cost));
  icon->SetPicture(std::move(iconSprite));
  boosterName->SetText(Translate(locaTitle));
}

void UIBoosterEquippedItemCard::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, icon, background, canvasGroup, animation);
}

// Each card gets its own tilt and stays invisible until Play has waited out its delay.
void UIBoosterEquippedItemCard::OnCreate() {
  object->SetAngles({0, 0, Slot<Random>().Range(-15.0f, 15.0f)});
  canvasGroup->alpha = 0;
}

void UIBoosterEquippedItemCard::Initialize(BoosterType type, const BoosterIcons& icons) {
  icon->SetPicture(icons.GetBoosterIcon(type));
  background->SetPicture(icons.GetBoosterBackground(type));
}

// The completion event fires only after the clip has stopped; BoostersEquippedPopup counts these
// events to know when it may close.
Routine UIBoosterEquippedItemCard::Play(float delay) {
  co_await WaitSeconds(delay);
  canvasGroup->alpha = 1;
  animation->Play();
  co_await WaitWhile([this] { return animation->IsPlaying(); });
  onAnimationComplete();
}

void UIGoldHearts::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, heartsText, hudContainer, overlayContainer);
}

// Without a currency the text keeps its initial content and nothing is listened to.
void UIGoldHearts::OnCreate() {
  const auto currency = HardCurrency();
  if (!currency) return;
  heartsText->SetText(std::to_string(HardCurrencyBalance()));
  currency->OnBalanceChanged.Add(this,
                                 [this] { heartsText->SetText(std::to_string(HardCurrencyBalanceAfterUpdate())); });
}

}  // namespace game::nursery

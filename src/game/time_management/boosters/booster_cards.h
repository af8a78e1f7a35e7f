/*
 * Declares the widgets that show boosters and the icon table they draw from. A popup creates a
 * widget, calls Initialize with the data and the icons, and listens to its event. The widgets do
 * not equip, spend or buy anything themselves: clicks are passed on, and the listener changes the
 * manager and then the card.
 */
#pragma once

#include "engine/animation/tween.h"
#include "engine/graphics/picture.h"
#include "game/time_management/boosters/booster_manager.h"

namespace engine {
class CanvasGroup;
class ClipPlayer;
class Image;
class Text;
}  // namespace engine

namespace game::nursery {

// The pictures of the boosters and of their bundles. A lookup without an entry gives none.
class BoosterIcons : public Component {
 public:
  struct BoosterSprites {
    void Describe(Fields& fields) { FIELDS(fields, type, icon, background); }

    BoosterType type{};
    PicturePtr icon, background;
  };
  struct BoosterBundleSprites {
    void Describe(Fields& fields) {
      // The data names this field "bundle", unlike the member.
      fields.Add("bundle", id);
      FIELDS(fields, icon);
    }

    int id = 0;
    PicturePtr icon;
  };

  void Describe(Fields& fields) override;
  // A missing entry yields a null picture here, not an error.
  PicturePtr GetBoosterIcon(BoosterType type) const { return SpritesOf(type).icon; }
  PicturePtr GetBoosterBackground(BoosterType type) const { return SpritesOf(type).background; }
  PicturePtr GetBundleBoosterIcon(int bundleID) const;

 private:
  BoosterSprites SpritesOf(BoosterType type) const;

  std::vector<BoosterSprites> boosterIcons;
  std::vector<BoosterBundleSprites> boosterBundleIcons;
};

// A booster to choose before the level, with its description on the back.
class UIBoosterItem : public Component {
 public:
  // What a click means to TimeManagementBoosterPopup: USE equips, ACTIVE unequips, GET_MORE asks
  // for the booster's bundles, and LOCKED does nothing.
  enum class ButtonState { USE, ACTIVE, GET_MORE, LOCKED };

  void Describe(Fields& fields) override;
  void Initialize(const TimeManagementBooster& booster, const BoosterIcons& icons);
  void SetButtonState(ButtonState newState);
  void SetInteractable(bool value);
  ButtonState State() const { return state; }
  BoosterType Type() const { return type; }

  // Hands over the card itself, so that the listener can read its type and state and set the new
  // state directly.
  Event<UIBoosterItem&> onClick;

 private:
  void OnButtonClick() { onClick(*this); }
  void OnInfoButtonClick() { RotateCard(); }
  void OnInfoButtonCancel() { RotateCard(); }
  void RotateCard();
  void SetTurn(float degrees);

  Ref<Text> amountValue, boosterName, boosterDescription;
  Ref<Image> icon, background;
  Ref<Object> useButtonGO, activateButtonGO, getMoreButtonGO, card, front, back;
  Ref<CanvasGroup> canvasGroup;
  ButtonState state = ButtonState::USE;
  BoosterType type{};
  // The side shown at rest; during a turn it still holds the side the turn started from.
  bool isFlipped = false;
  // The caller's wish, kept apart from the state so that leaving LOCKED does not lose it.
  bool interactable = true;
  // Kept so that RotateCard can refuse a second turn and Initialize can cancel a running one.
  Tween turn;
};

// A bundle in the booster shop.
class UIBoosterShopItem : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(int bundle, const std::string& locaTitle, int amountOfItem, int cost, PicturePtr iconSprite);

  // Carries the bundle's id, as given to Initialize.
  Event<int> onClick;

 private:
  void OnButtonClick() { onClick(bundleId); }

  Ref<Text> amountValue, boosterName, priceText;
  Ref<Image> icon;
  int bundleId = 0;
};

// An equipped booster, dealt onto the screen as the level starts.
class UIBoosterEquippedItemCard : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(BoosterType type, const BoosterIcons& icons);
  // Returns at once; the wait and the clip go on in the routine. Connect to onAnimationComplete
  // before calling it, so that the end is not missed.
  void PlayAnimation(float delay) { StartRoutine(Play(delay)); }

  Action onAnimationComplete;

 private:
  void OnCreate() override;
  Routine Play(float delay);

  Ref<Image> icon, background;
  Ref<CanvasGroup> canvasGroup;
  Ref<ClipPlayer> animation;
};

// The hard-currency counter, which can be lifted above the pop-ups' shade.
class UIGoldHearts : public Component {
 public:
  void Describe(Fields& fields) override;
  // The counter is moved between two parents, so whoever lifts it to the overlay has to put it
  // back with false.
  void ToggleVisiblityOnOverlay(bool toggle) { object->SetParent(toggle ? overlayContainer : hudContainer); }

 private:
  void OnCreate() override;

  Ref<Text> heartsText;
  Ref<Object> hudContainer, overlayContainer;
};

}  // namespace game::nursery

/*
 * Declares what the player sees of one incubator's request: the bubble with its action icons, the
 * time bar and the baby's figure. UIRequest receives a whole request through Show and keeps its
 * animations in one queue, while a UIAction tracks the press and countdown of a single
 * RequestAction. Nothing here changes a station directly. The results leave through events, which
 * the incubator subscribes to and passes on.
 */
#pragma once

#include "engine/ui/pointer.h"
#include "game/time_management/commands/commands.h"
#include "game/time_management/requests/order_request.h"

namespace engine {
class CutoutRig;
class Image;
class RectTransform;
class Text;
}  // namespace engine

namespace game::nursery {

class TMVFXParticleManager;

// The three moods of a baby's figure.
class ChildSkeletonAnimations : public Component {
 public:
  void Describe(Fields& fields) override;
  // The three public methods differ only in the name they hand to Play, so a new mood needs both a
  // name below and a method here.
  void PlayHappyAnimation() { Play(happyAnimation); }
  void PlayNeutralAnimation() { Play(neutralAnimation); }
  void PlaySadAnimation() { Play(sadAnimation); }

 private:
  void Play(const std::string& animation);

  std::string happyAnimation, neutralAnimation, sadAnimation;
};

// The icon of one wanted item, with its countdown. Holding it asks for the recipe.
class UIAction : public Component, public PointerHandler {
 public:
  struct ActionIcon {
    void Describe(Fields& fields) { FIELDS(fields, actionId, icon); }

    std::string actionId;
    PicturePtr icon;
  };
  struct ColorSettings {
    void Describe(Fields& fields) { FIELDS(fields, threshold, color); }

    float threshold = 0;
    Color color;
  };

  void Describe(Fields& fields) override;
  void Init(RequestActionPtr shown, float holdTime);
  void SetTime(float fraction);
  void StartCountdown();
  // Clears the flag alone: the fraction last given to SetTime is not reset here.
  void StopCountdown() { isActive = false; }
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent&) override { isButtonPressed = false; }
  // Leaving the icon ends the press just as a release does, so a finger that slides off no longer
  // counts as holding it.
  void OnPointerExit(const PointerEvent&) override { isButtonPressed = false; }

  Action onActionPressed;
  RequestActionPtr action;

 private:
  void OnUpdate() override;

  std::vector<ActionIcon> actionIcons;
  std::vector<ColorSettings> tresholds;
  Ref<Image> icon, timer;
  bool isActive = false;
  bool isButtonPressed = false;
  float buttonPressTime = 0;
  float actionHoldTime = 0;
};

// The speech bubble above an incubator, and the baby below it.
class UIRequest : public Component {
 public:
  struct TimeLimitStepConfig {
    void Describe(Fields& fields) { FIELDS(fields, color, minTimeLeft); }

    Color color;
    float minTimeLeft = 0;
  };
  enum class Mood { Happy, Neutral, Sad };

  void Describe(Fields& fields) override;
  // The incubator forwards these three values unchanged from its own Init.
  void Init(float holdTime, float closeDelay, float animalHappyThreshold);
  // A request that arrives while the bubble is animating waits for the animation.
  void Show(OrderRequestPtr shown);
  // Incubator::requestFieldAvaiable is the opposite of this, so an incubator counts as available
  // only once the queue has finished.
  bool IsAnimating() const { return animations.isProccessing(); }
  // The rectangle of the action's icon, or null.
  Ref<RectTransform> GetUIAction(const RequestAction& action) const;
  // Moves only the goal, by default to 71.1. The current backgroundSize is not touched here.
  void GrowToFullHeight() { requestBgSizeGoalYSize = requestBgSizeFullYSize; }

  // The incubator relays onActionShowed to its own event of that name, and from there it reaches
  // RequestAction::NotifyOnShowed.
  Action onRequestCompleteAnimationFinished, onBgSizeSettled, onActionShowed;
  // Hands over the action itself; the incubator reads the needed item from it and passes on that
  // item's name.
  Event<RequestAction&> onActionClicked;
  Mood activeStep = Mood::Happy;

 private:
  void OnUpdate() override;
  void AddIcon(const RequestActionPtr& action);
  void ResizeBackground();
  void UpdateTimeBar();
  void FinishAction(RequestAction& action);
  void OnRequestEnded();
  void OnAnimationsComplete();

  std::vector<std::string> childsSkins;
  Ref<Text> loadingAnimationText;
  float loadingAnimationTime = 0.4f;
  float requestFadeInTime = 0.3f;
  float actionFadeInTime = 0.3f;
  Ref<TMVFXParticleManager> tmVFXManager;
  Ref<RectTransform> requestBg, actionContainer;
  float requestBgSizeIncrease = 47.7f;
  Vec2 requestBgSizeInitialSize{0};
  float requestBgSizeFullYSize = 71.1f;
  float requestBgAdjustSpeed = 200;
  float requestBgAdjustYSpeed = 50;
  float requestBgSizeGoalYSize = 0;
  Template actionIconPrefab;
  Ref<ChildSkeletonAnimations> childSkeletonAnimations;
  Ref<CutoutRig> skeletonAnimation;
  Ref<Image> timerBar;
  std::vector<TimeLimitStepConfig> timeLimitSteps;

  // The second pointer is for a request that came during an animation, so the one on display is
  // not replaced halfway.
  OrderRequestPtr request, delayedRequest;
  std::vector<Ref<UIAction>> uiActions;
  CommandQueue animations;
  Vec2 backgroundSize{0};
  bool isClosing = false;
  float actionHoldTime = 0;
  float failedActionCloseDelay = 0;
};

}  // namespace game::nursery

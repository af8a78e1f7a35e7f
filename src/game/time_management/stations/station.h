#pragma once

#include "engine/animation/animator.h"
#include "game/time_management/items/resources.h"

namespace engine {
class SpriteRenderer;
}  // namespace engine

namespace game::nursery {

class UICheckmark;

// A piece of furniture that the nurse can be sent to.
class Station : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void stopAnimator() { stationAnimator->speed = 0; }
  virtual bool CanPickupResource() const { return AvailableResource() != Resource::NONE; }
  virtual bool CanPutResource(Resource) const { return false; }
  virtual Resource AvailableResource() const { return Resource::NONE; }
  virtual void OnLevelStarted() {}

  void SetPause(bool paused);
  // A locked station is grey and takes no visits.
  void SetLocked(bool locked);
  bool IsLocked() const { return isLocked; }
  PicturePtr GetSprite() const;

  // Raised when the nurse begins to use it.
  Event<Station&> onStationInteraction;
  StationNames stationName = StationNames::NONE;
  Ref<Animator> stationAnimator;
  Ref<Object> usePosition, tutorialArrowContainer;
  Ref<UICheckmark> checkmark;
  bool toUnlockAtStart = false;

 protected:
  // These do nothing without an animator.
  void Trigger(const std::string& name);
  void PlayState(const std::string& name);

  bool isPaused = false;
  bool isLocked = false;

 private:
  Color greyOutColor;
  Ref<Object> lockedIcon;
};

// A station that answers a use when the nurse's animation has ended.
class Machine : public Station {
 public:
  void Describe(Fields& fields) override;
  void startNotifyTimer(float duration, bool success);
  void notifyFail();
  // What a buy-off does to it.
  virtual void InstantFinishWorking();
  // Makes the working animation last as long as the work.
  void MatchAnimationToProcessingTime(float clipLength = kClipLength);

  // With what the nurse now carries.
  Event<Resource, Machine&> onInteractionSucceed;
  Event<Machine&> onInteractionFailed, onInstantFinished, onAnimationFinished;
  bool usedByPlayer = false;
  float processingTime = 10;

 protected:
  // The seconds of a working or burning animation at its own speed.
  static constexpr float kClipLength = 10;

  void checkTimers();
  virtual void notifySuccess() = 0;
  // Shows the item of a station that supplies one, or leaves that to its animation.
  void UpdateSupplyView(SpriteRenderer& view, bool playAnim, bool appearDuringAnimation);

  bool animationOnPickup = false, animationOnPlacing = false, animationOnProduced = false;
  bool animationSpeedByProcessingTime = false, burnSpeedByProcessingTime = false;
  bool resourceAvaiable = false;

 private:
  float usingTime = 3;
  bool successTimer = false, failTimer = false;
};

// A machine that shows a progress timer.
class ITimedMachine {
 public:
  virtual ~ITimedMachine() = default;
  // In the machine's own space; none if the scene gave no place.
  virtual std::optional<Vec2> GetTimerPoint() const = 0;
};

// A machine that spoils a finished item that is left in it.
class IResourceBurningMachine {
 public:
  virtual ~IResourceBurningMachine() = default;
  virtual bool BurningResourcesEnabled() const = 0;
  virtual void SetBurningResourcesEnabled(bool enabled) = 0;
};

// Tells the machine above the animator that the state was left.
class NotifyAnimationFinished : public StateBehaviour {
 public:
  void OnStateExit(Animator& animator, const AnimatorStateInfo& state) override;
};

}  // namespace game::nursery

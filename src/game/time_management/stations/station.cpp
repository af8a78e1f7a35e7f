/*
 * Keeps a station's pause, lock and animation in step, and gives machines a countdown that ends a
 * use in success or failure. startNotifyTimer only arms the countdown and raises
 * onStationInteraction; it moves on when a subclass calls checkTimers, which then calls
 * notifySuccess or notifyFail.
 */
#include "game/time_management/stations/station.h"

#include "engine/graphics/sprite_renderer.h"
#include "game/time_management/character/character_widgets.h"

namespace game::nursery {

void Station::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, stationName, greyOutColor, usePosition);
  OPTIONAL_FIELDS(fields, lockedIcon, stationAnimator, checkmark, tutorialArrowContainer);
}

void Station::SetPause(bool paused) {
  isPaused = paused;
  // The pause is recorded even without an animator. The test has to come before stopAnimator,
  // whose base version dereferences the animator.
  if (!stationAnimator) return;
  if (paused) {
    stopAnimator();
  } else {
    stationAnimator->speed = 1;
  }
}

void Station::SetLocked(bool locked) {
  isLocked = locked;
  // Inactive sprites under the animator are coloured too, so one that the animation shows later
  // already has the right colour.
  auto sprites = GetComponents<SpriteRenderer>();
  if (stationAnimator)
    std::ranges::copy(stationAnimator->GetComponentsInChildren<SpriteRenderer>(Search::IncludeInactive),
                      std::back_inserter(sprites));
  for (const auto& sprite : sprites) sprite->color = locked ? greyOutColor : Color::White();
  if (lockedIcon) lockedIcon->SetActive(locked);
}

PicturePtr Station::GetSprite() const {
  const auto renderer = GetComponentInChildren<SpriteRenderer>();
  return renderer ? renderer->sprite : nullptr;
}

void Station::Trigger(const std::string& name) {
  if (stationAnimator) stationAnimator->SetTrigger(name);
}

void Station::PlayState(const std::string& name) {
  if (stationAnimator) stationAnimator->PlayAt(name, 0);
}

void Machine::Describe(Fields& fields) {
  Station::Describe(fields);
  FIELDS(fields, animationOnPickup, animationOnPlacing, animationOnProduced, animationSpeedByProcessingTime,
         burnSpeedByProcessingTime, processingTime);
}

void Machine::startNotifyTimer(float duration, bool success) {
  usingTime = duration;
  usedByPlayer = true;
  successTimer = success;
  failTimer = !success;
  onStationInteraction(*this);
}

void Machine::checkTimers() {
  if (!successTimer && !failTimer) return;
  usingTime -= Time().delta;
  if (usingTime > 0) return;
  // The outcome is copied and the flags cleared before the call, so a listener can start a new
  // timer without having it wiped here.
  const bool succeeded = successTimer;
  usedByPlayer = successTimer = failTimer = false;
  if (succeeded) {
    notifySuccess();
  } else {
    notifyFail();
  }
}

void Machine::notifyFail() {
  usedByPlayer = false;
  onInteractionFailed(*this);
}

void Machine::InstantFinishWorking() {
  successTimer = failTimer = false;
  Trigger("Rushed");
}

void Machine::MatchAnimationToProcessingTime(float clipLength) {
  // A 10 second clip with a processing time of 4 runs at speed 2.5. The test for zero guards the
  // division.
  if (stationAnimator && processingTime > 0) stationAnimator->SetFloat("AnimSpeed", clipLength / processingTime);
}

void Machine::UpdateSupplyView(SpriteRenderer& view, bool playAnim, bool appearDuringAnimation) {
  const bool shownByAnimation = playAnim && appearDuringAnimation;
  view.SetActive(resourceAvaiable && !shownByAnimation);
  // If the animation brings the item in, it plays when there is an item and the view stays hidden.
  // Otherwise it plays only once the item is gone.
  if (shownByAnimation ? resourceAvaiable : playAnim && !resourceAvaiable) PlayState("InProgress");
}

void NotifyAnimationFinished::OnStateExit(Animator& animator, const AnimatorStateInfo&) {
  // Looks no further than the direct parent of the animator's object.
  const Ref<Object> parent = animator.object->Parent();
  if (const auto machine = parent ? parent->GetComponent<Machine>() : nullptr) machine->onAnimationFinished(*machine);
}

}  // namespace game::nursery

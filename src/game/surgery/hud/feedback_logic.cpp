/*
 * Plays feedback animations from small pools, so that a new one can start while an earlier one
 * still runs. OnCreate fills each pool, the Show methods call Play, and Play picks a copy and
 * hands the timing to coroutines on the owning component. Bad feedback also switches on a shared
 * overlay.
 */
#include "game/surgery/hud/feedback_logic.h"

#include "engine/animation/animator.h"
#include "game/app_core/util/game_log.h"

namespace game {

void FeedbackLogic::QTEAnimationObject::Describe(Fields& fields) {
  FIELDS(fields, animationLength);
  OPTIONAL_FIELDS(fields, animator);
}

void FeedbackLogic::QTEAnimationObject::Initialize(Ref<Component> runner, int clonesToMake) {
  coroutineRunner = runner;
  // The pool stays empty in this case, and Play then returns without doing anything.
  if (!animator) return GameLog::LogWarning("Unable to initialize. Animator is null");
  animator->SetActive(false);
  // The original is the first entry, so the pool holds clonesToMake + 1 animators.
  animatorsPool = {animator};
  for (int number = 1; number <= clonesToMake; ++number) {
    const Ref<Object> copy = InstantiateInactive(animator, animator->object->Parent());
    copy->name = fmt::format("{}_{}", animator->object->name, number);
    animatorsPool.push_back(copy->GetComponent<Animator>());
  }
}

void FeedbackLogic::QTEAnimationObject::Play(bool endless, Action onReady) {
  // A second endless request is dropped while one is looping.
  if (animatorsPool.empty() || (doingEndlessAnim && endless)) return;
  const Ref<Animator> last = animatorsPool[animatorIndex];
  const bool idle = !last->IsActiveSelf() || last->CurrentState().normalizedTime <= 0;
  // Moves on when the current copy is busy or holds the endless loop, which must be left to
  // finish. In a pool of 3, index 2 wraps to 0.
  if (!idle || doingEndlessAnim == animatorIndex) animatorIndex = (animatorIndex + 1) % animatorsPool.size();

  // Has to read the old index before the next line overwrites it.
  if (doingEndlessAnim) coroutineRunner->StartRoutine(FinishLoop(animatorsPool[*doingEndlessAnim]));
  doingEndlessAnim = endless ? std::optional(animatorIndex) : std::nullopt;
  coroutineRunner->StartRoutine(PlayOn(animatorsPool[animatorIndex], endless, onReady));
}

Routine FeedbackLogic::QTEAnimationObject::PlayOn(Ref<Animator> entry, bool endless, Action onReady) {
  entry->SetActive(false);
  co_await NextFrame();
  entry->SetActive(true);
  // An endless play also reports ready after one length, but its copy stays on until FinishLoop
  // ends it.
  co_await WaitSeconds(animationLength);
  onReady();
  if (!endless) entry->SetActive(false);
}

Routine FeedbackLogic::QTEAnimationObject::FinishLoop(Ref<Animator> entry) {
  // Repeat drops the completed loops, so the copy goes off near the end of a pass: at 3.4 it waits
  // until about 3.9.
  co_await WaitUntil([entry] { return Repeat(entry->CurrentState().normalizedTime, 1) >= 0.9f; });
  entry->SetActive(false);
}

void FeedbackLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, poolAmount, genericGoodQTEContent, genericBadQTEContent, onTimeQTEContent, tooEarlyQTEContent,
         tooLateQTEContent, badTextureObj);
}

void FeedbackLogic::OnCreate() {
  for (QTEAnimationObject* content :
       {&genericGoodQTEContent, &genericBadQTEContent, &onTimeQTEContent, &tooEarlyQTEContent, &tooLateQTEContent}) {
    content->Initialize(this, poolAmount);
  }
  badTextureObj->SetActive(false);
}

void FeedbackLogic::ShowWithOverlay(QTEAnimationObject& content) {
  badTextureObj->SetActive(true);
  content.Play(false, {this, [this] { badTextureObj->SetActive(false); }});
}

// Passes no callback, so the overlay stays on until one from ShowWithOverlay hides it.
void FeedbackLogic::ShowEndlessBadFeedback() {
  badTextureObj->SetActive(true);
  genericBadQTEContent.Play(true, {});
}

}  // namespace game

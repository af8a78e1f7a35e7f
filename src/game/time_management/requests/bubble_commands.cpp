/*
 * Runs the steps of a bubble's animation. A step begins in execute() and ends with
 * notifySuccess(): at once, after enough time has added up in Update(), or when another object's
 * event arrives. The steps that wait for an event subscribe in execute() and unsubscribe in
 * preNotifyClean().
 */
#include "game/time_management/requests/bubble_commands.h"

#include "engine/graphics/particle_system.h"
#include "engine/ui/widgets.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/widgets/progress.h"

namespace game::nursery {

// A dot takes a quarter of the whole time, and execute() starts half a dot in. With 2 seconds the
// dots come at 0.25, 0.75 and 1.25, and the text goes at 1.75.
void DisplayRequestLoadingCommand::Update() {
  timePassed += Time().delta;
  if (timePassed < stepAnimationTime) return;
  timePassed -= stepAnimationTime;
  ++step;
  if (step <= 3) return animatedText->SetText(std::string(step, '.'));
  animatedText->SetActive(false);
  notifySuccess();
}

FadeInCommand::FadeInCommand(Ref<CanvasGroup> group, float seconds, bool startTransparent, Ref<UIRequest> bubble)
    : action(group), uiRequest(bubble), totalTime(seconds) {
  if (action && startTransparent) action->alpha = 0;
}

void FadeInCommand::execute() {
  action->SetActive(true);
  action->alpha = animationTime = 0;
}

void FadeInCommand::Update() {
  animationTime += Time().delta;
  action->alpha = Progress(animationTime, totalTime);
  if (animationTime < totalTime) return;
  if (uiRequest) uiRequest->onActionShowed();
  notifySuccess();
}

FadeOutCommand::FadeOutCommand(Ref<CanvasGroup> group, float seconds, bool startOpaque)
    : action(group), totalTime(seconds) {
  if (action && startOpaque) action->alpha = 1;
}

// The group wins over the image. isValid() requires one of the two.
Ref<Object> FadeOutCommand::Faded() const { return action ? action->object : image->object; }

float& FadeOutCommand::Alpha() const { return action ? action->alpha : image->color.a; }

void FadeOutCommand::execute() {
  Faded()->SetActive(true);
  Alpha() = 1;
  animationTime = 0;
}

void FadeOutCommand::Update() {
  animationTime += Time().delta;
  Alpha() = 1 - Progress(animationTime, totalTime);
  if (animationTime < totalTime) return;
  Faded()->SetActive(false);
  notifySuccess();
}

void PlayUIVFXCommand::execute() {
  vfxManager->onParticlesFinished.Add(this, [this](const Ref<ParticleSystem>& ended) {
    if (ended.Hash() == pSystem.Hash()) notifySuccess();
  });
  pSystem = vfxManager->SetParticleAtObjectPosition(vfxPrefab, parent, true, true);
  // Comes after the effect is placed, because a listener may destroy the object that gave the
  // position.
  onCommandStarted();
}

void PlayUIVFXCommand::preNotifyClean() { vfxManager->onParticlesFinished.RemoveAll(this); }

void SetActiveCommand::execute() {
  gObject->SetActive(value);
  notifySuccess();
}

void SpawnActionsCommand::execute() {
  request->onBgSizeSettled.Add(this, &SpawnActionsCommand::notifySuccess);
  // UIRequest::Show() has already queued a fade for each icon, which made it transparent, so
  // nothing pops up here.
  for (const auto& icon : actions) icon->SetActive(true);
  request->GrowToFullHeight();
}

}  // namespace game::nursery

#include "game/time_management/requests/bubble_commands.h"

#include "engine/graphics/particle_system.h"
#include "engine/ui/widgets.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/widgets/progress.h"

namespace game::nursery {

void DisplayRequestLoadingCommand::Update() {
  timePassed += Time().delta;
  if (timePassed < stepAnimationTime) return;
  timePassed -= stepAnimationTime;
  if (++step <= 3) return animatedText->SetText(std::string(step, '.'));
  animatedText->SetActive(false);
  notifySuccess();
}

FadeInCommand::FadeInCommand(Ref<CanvasGroup> group, float seconds, Ref<UIRequest> bubble)
    : action(group), uiRequest(bubble), totalTime(seconds) {
  if (action) action->alpha = 0;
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

void FadeOutCommand::execute() {
  action->SetActive(true);
  action->alpha = 1;
  animationTime = 0;
}

void FadeOutCommand::Update() {
  animationTime += Time().delta;
  action->alpha = 1 - Progress(animationTime, totalTime);
  if (animationTime < totalTime) return;
  action->SetActive(false);
  notifySuccess();
}

void PlayUIVFXCommand::execute() {
  vfxManager->onParticlesFinished.Add(this, [this](const Ref<ParticleSystem>& ended) {
    if (ended.Hash() == pSystem.Hash()) notifySuccess();
  });
  pSystem = vfxManager->SetParticleAtObjectPosition(vfxPrefab, parent, true, true);
  onCommandStarted();
}

void PlayUIVFXCommand::preNotifyClean() { vfxManager->onParticlesFinished.RemoveAll(this); }

void SetActiveCommand::execute() {
  gObject->SetActive(value);
  notifySuccess();
}

void SpawnActionsCommand::execute() {
  request->onBgSizeSettled.Add(this, &SpawnActionsCommand::notifySuccess);
  for (const auto& icon : actions) icon->SetActive(true);
  request->GrowToFullHeight();
}

}  // namespace game::nursery

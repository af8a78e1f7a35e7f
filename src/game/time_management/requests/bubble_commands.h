#pragma once

#include "game/time_management/requests/ui_request.h"

namespace engine {
class CanvasGroup;
class Image;
class ParticleSystem;
}  // namespace engine

namespace game::nursery {

// Counts up to three dots, then hides them.
class DisplayRequestLoadingCommand : public BaseCommand, public IUpdateCommand {
 public:
  DisplayRequestLoadingCommand(Ref<Text> text, float animationTime)
      : animatedText(text), stepAnimationTime(animationTime * 0.25f) {}
  bool isValid() override { return bool(animatedText); }
  void execute() override { timePassed = stepAnimationTime / 2; }
  void Update() override;

 private:
  Ref<Text> animatedText;
  float stepAnimationTime;
  float timePassed = 0;
  int step = 0;
};

// Fades a group in. `startTransparent` hides it from the moment the command is made. A bubble, if given, is told of the
// end.
class FadeInCommand : public BaseCommand, public IUpdateCommand {
 public:
  FadeInCommand(Ref<CanvasGroup> group, float seconds, bool startTransparent, Ref<UIRequest> bubble);
  bool isValid() override { return bool(action); }
  void execute() override;
  void Update() override;

 private:
  Ref<CanvasGroup> action;
  Ref<UIRequest> uiRequest;
  float totalTime;
  float animationTime = 0;
};

// Fades a group or an image out and switches it off. `startOpaque` shows a group from the moment the command is made.
class FadeOutCommand : public BaseCommand, public IUpdateCommand {
 public:
  FadeOutCommand(Ref<CanvasGroup> group, float seconds, bool startOpaque = false);
  FadeOutCommand(Ref<Image> picture, float seconds) : image(picture), totalTime(seconds) {}
  bool isValid() override { return action || image; }
  void execute() override;
  void Update() override;

 private:
  Ref<Object> Faded() const;
  float& Alpha() const;

  Ref<CanvasGroup> action;
  Ref<Image> image;
  float totalTime;
  float animationTime = 0;
};

// Plays an effect at an object, and waits for it to end.
class PlayUIVFXCommand : public BaseCommand {
 public:
  PlayUIVFXCommand(Ref<TMVFXParticleManager> manager, Template effect, Ref<Object> at)
      : vfxManager(manager), vfxPrefab(std::move(effect)), parent(at) {}
  bool isValid() override { return vfxManager && vfxPrefab; }
  void execute() override;
  void preNotifyClean() override;

  Action onCommandStarted;

 private:
  Ref<TMVFXParticleManager> vfxManager;
  Template vfxPrefab;
  Ref<Object> parent;
  Ref<ParticleSystem> pSystem;
};

class SetActiveCommand : public BaseCommand {
 public:
  SetActiveCommand(Ref<Object> target, bool active) : gObject(target), value(active) {}
  bool isValid() override { return bool(gObject); }
  void execute() override;

 private:
  Ref<Object> gObject;
  bool value;
};

// Makes room for the icons, and waits for the bubble to grow around them.
class SpawnActionsCommand : public BaseCommand {
 public:
  SpawnActionsCommand(std::vector<Ref<UIAction>> icons, Ref<UIRequest> bubble)
      : actions(std::move(icons)), request(bubble) {}
  bool isValid() override { return !actions.empty() && request; }
  void execute() override;
  void preNotifyClean() override { request->onBgSizeSettled.RemoveAll(this); }

 private:
  std::vector<Ref<UIAction>> actions;
  Ref<UIRequest> request;
};

}  // namespace game::nursery

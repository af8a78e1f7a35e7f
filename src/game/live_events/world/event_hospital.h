#pragma once

#include "engine/audio/audio_clip.h"
#include "game/app_core/singleton.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

class AutoFadeInAudioSource;
class EventMilestoneRewardsController;
class ToggleEnabledState;

// The scene of the event world. It has no rooms of its own, and borrows what it needs from the active hospital.
class EventHospitalMainViewController : public HospitalMainViewController {
 public:
  void Describe(Fields& fields) override;
  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  Routine OnDispose() override;
  void OnFocus() override;
  void OnBackTransition() override;
  void PlayHospitalMusic(bool isAfterNarrative) override;

 private:
  // The hospitals' own clean-up is not for this view.
  void OnDestroy() override {}
  void ShowTopBars(const std::string& eventHospitalId);

  Ref<AutoFadeInAudioSource> _introSfx;
  // The music comes from the bundle of the event's theme.
  std::string _tuneName, _tuneBundle;
  AudioClipPtr _tune;
};

// Opens and closes the panel of milestone rewards in the event world.
class EventHospitalHUDController : public Singleton<EventHospitalHUDController> {
 public:
  static constexpr float AFTER_VODODO_WAIT_TIME = 3;

  void Describe(Fields& fields) override;
  void Show();
  void Hide();
  void Toggle();
  // Keeps the panel as it is for a while.
  void LockForXSeconds();

 private:
  void OnAwake() override;

  Ref<ToggleEnabledState> toggle;
  Ref<EventMilestoneRewardsController> rewardsController;
  bool interactionLocked = false;
};

// Gives a text the term "<prefix>.<id of the current event>".
class EventAutoTranslateBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  void Translate(const std::string& eventId);

 private:
  void OnStart() override;

  std::string localizationKeyPrefix;
  Ref<Text> textField;
};

// Leaves on the one of its children that is named after the latest event's base id.
class EventThemeSwitch : public Component {
 public:
  void Refresh();

 private:
  void OnEnable() override { Refresh(); }
};

}  // namespace game

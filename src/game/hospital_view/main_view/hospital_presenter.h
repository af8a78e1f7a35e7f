#pragma once

#include "game/app_core/scenes/scene_controller.h"

namespace game {

class HospitalMainViewController;

// Keeps every owned hospital loaded and shows the active one. The hospitals outlive it: each load of the hospital
// scene makes a new presenter, which hands the scene's steps to the same views.
class HospitalPresenter : public SceneController {
 public:
  void Describe(Fields& fields) override;

  // Null when no hospital is active.
  static Ref<HospitalMainViewController> GetActiveHospital();
  // Null, with an error logged, for an id that is not registered.
  static Ref<HospitalMainViewController> GetHospital(const std::string& hospitalId);
  static OrderedMap<std::string, Ref<HospitalMainViewController>>& RunningHospitals();
  static Ref<Camera> MainCameraForScene();
  static Ref<Camera> MainUiCameraForScene();

  static void ActivateHospital(const std::string& hospitalId, bool enablePresentation);
  // Shows or hides a hospital, which keeps running either way.
  static void ManageHospitalPresentation(Ref<HospitalMainViewController> view, bool state);
  static void ToggleRunningHospitals(bool state);
  static void ActivateHospitalUI();
  static void DisableHospitalUI();
  // False while the hospital scene initialises.
  static bool InitSequenceReady();
  // Destroys the hospitals and forgets them, before a restart.
  static void Reset();
  static void ResetSharedInitializationFlag();
  static Event<>& OnHospitalActivated();

  Routine InitSequence(std::shared_ptr<SceneModel> model) override;
  Routine OnPostLoading() override;
  void SceneShown() override;
  Routine OnDispose() override;
  void PlayWorldUiVfx(Ref<Object> target, AttractorType attractor, bool forceSingleInstance) override;
  void PlayUiVfx(Ref<RectTransform> target, AttractorType attractor, bool forceSingleInstance) override;
  void OnBackTransition() override;
  void OnFocus() override;
  void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {}) override;

 private:
  void OnStart() override { StartRoutine(Start()); }
  Routine Start();
  static void RegisterHospitals();
  static void SharedInitialization();

  std::string _hospitalsScene;
  bool _presenterStarted = false;
};

// Null and empty while no hospital is active.
inline Ref<HospitalMainViewController> ActiveHospital() { return HospitalPresenter::GetActiveHospital(); }
std::string ActiveHospitalId();

}  // namespace game

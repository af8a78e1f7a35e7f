/*
 * Loads the hospital views once, keeps them in a record that outlives each presenter, and decides
 * which of them is seen. Start loads and registers the views, activates the last opened one and
 * then sets _presenterStarted, for which InitSequence waits before it prepares the views and
 * starts the simulation. Later scene calls, such as focus and effects, are passed to the active
 * hospital. A presenter that is created again finds the container in the record and skips the
 * loading, until Reset clears everything.
 */
#include "game/hospital_view/main_view/hospital_presenter.h"

#include "engine/graphics/camera.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/clock/hospital_simulation_manager.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/staff/tray/staff_tray_manager.h"

namespace game {
namespace {

constexpr const char* kContainerTag = "HospitalPresenter";

// What outlives each presenter.
struct Hospitals {
  Event<> onHospitalActivated;
  // Keyed by hospital id, filled by RegisterHospitals and emptied by Reset.
  OrderedMap<std::string, Ref<HospitalMainViewController>> running;
  Ref<Camera> mainCamera;
  Ref<Camera> mainUiCamera;
  // Also serves as the sign that the views are loaded: Start loads the scene only while this is
  // empty.
  Ref<Object> container;
  std::string activeHospitalId;
  bool sharedInitialization = false;
  // False again from the start of each InitSequence until its last step.
  bool initSequenceReady = false;
};

Hospitals& Shared() { return Slot<Hospitals>(); }

// The references are empty until the first Start has finished, hence the test.
void SwitchSharedCameras(bool on) {
  for (const Ref<Camera>& camera : {Shared().mainCamera, Shared().mainUiCamera}) {
    if (camera) camera->SetEnabled(on);
  }
}

}  // namespace

void HospitalPresenter::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _hospitalsScene);
}

// Returns an empty reference quietly when no hospital is active, so callers can use it as a test.
// GetHospital logs an error instead.
Ref<HospitalMainViewController> HospitalPresenter::GetActiveHospital() {
  return Shared().running.Get(Shared().activeHospitalId);
}

Ref<HospitalMainViewController> HospitalPresenter::GetHospital(const std::string& hospitalId) {
  const auto view = Shared().running.Get(hospitalId);
  if (!view) GameLog::LogErrorFormat("There is no running hospital with the id [{0}]", hospitalId);
  return view;
}

OrderedMap<std::string, Ref<HospitalMainViewController>>& HospitalPresenter::RunningHospitals() {
  return Shared().running;
}

Ref<Camera> HospitalPresenter::MainCameraForScene() { return Shared().mainCamera; }

Ref<Camera> HospitalPresenter::MainUiCameraForScene() { return Shared().mainUiCamera; }

bool HospitalPresenter::InitSequenceReady() { return Shared().initSequenceReady; }

Event<>& HospitalPresenter::OnHospitalActivated() { return Shared().onHospitalActivated; }

void HospitalPresenter::ActivateHospital(const std::string& hospitalId, bool enablePresentation) {
  // The old hospital has to leave its modes before the id changes, because closing the preview or
  // the skin choice does nothing in a view that is no longer active.
  if (const auto left = GetActiveHospital(); left && left->hospitalId != hospitalId) left->LeaveModes();
  Shared().activeHospitalId = hospitalId;
  Profile().SaveLatestHospitalOpened(hospitalId);
  // Without presentation only the id and the profile change; the views stay as they are and the
  // event is not raised.
  if (!enablePresentation) return;
  for (const auto& [id, view] : Shared().running) {
    view->SetActive(true);
    ManageHospitalPresentation(view, id == hospitalId);
  }
  Shared().onHospitalActivated();
}

// An unseen hospital is hidden and not deactivated, so it stays active while out of sight.
void HospitalPresenter::ManageHospitalPresentation(Ref<HospitalMainViewController> view, bool state) {
  view->object->hidden = !state;
  // All hospitals stand in the same place, so a second camera would draw the shown one twice.
  view->mainCameraForScene->SetEnabled(state && view == GetActiveHospital());
}

// With true, every view is unhidden, but ManageHospitalPresentation still turns on only the active
// hospital's camera.
void HospitalPresenter::ToggleRunningHospitals(bool state) {
  for (const auto& [id, view] : Shared().running) {
    view->SetActive(true);
    ManageHospitalPresentation(view, state);
  }
}

void HospitalPresenter::ActivateHospitalUI() { HospitalTopBarLogic::Instance()->SetActive(true); }

void HospitalPresenter::DisableHospitalUI() { DepartmentGroupMenuLogic::Instance()->ToggleDepartmentGroup(false); }

// The container is destroyed before the record is replaced, since the record holds the reference
// to it. The replacement also drops the subscribers of onHospitalActivated, and the next Start
// loads the hospitals again.
void HospitalPresenter::Reset() {
  Destroy(Shared().container);
  Shared() = {};
  HospitalFlowManager::ResetHospitalsRunningInstances();
}

void HospitalPresenter::ResetSharedInitializationFlag() { Shared().sharedInitialization = false; }

Routine HospitalPresenter::Start() {
  _presenterStarted = false;
  if (!Shared().container) {
    co_await Slot<World>().LoadScene(_hospitalsScene, LoadMode::Additive);
    // Can only run after the scene has loaded, because it finds the container by its tag.
    RegisterHospitals();
    std::string firstId = Profile().LatestHospitalOpened;
    // The saved id may match none of the registered views, in which case the default hospital is
    // opened.
    if (!Shared().running.Contains(firstId)) {
      GameLog::LogWarningFormat("The last opened hospital [{0}] does not exist. Opening the default one.", firstId);
      firstId = Design().getDefaultHospitalId();
    }
    ActivateHospital(firstId, true);
  }

  CoroutineUtils::Start(StaffTrayManager::Instance()->Init());
  // Runs for each new presenter, even when nothing had to be loaded, since the camera and effect
  // pool are members of the presenter itself.
  const auto view = GetActiveHospital();
  UICameraForScene = view->UICameraForScene;
  VfxPoolForScene = view->VfxPoolForScene;
  Shared().mainCamera = view->mainCameraForScene;
  Shared().mainUiCamera = view->UICameraForScene;
  _presenterStarted = true;
}

void HospitalPresenter::RegisterHospitals() {
  const Ref<Object> container = Shared().container = FindWithTag(kContainerTag);
  KeepAcrossLoads(container);
  // Inactive objects are included so that a hospital stored inactive in the scene is registered
  // too.
  for (const auto& view : container->GetComponentsInChildren<HospitalMainViewController>(Search::IncludeInactive)) {
    if (view->hospitalId.empty()) continue;
    Shared().running.Set(view->hospitalId, view);
    Profile().CreateNewHospital(view->hospitalId);
  }
}

Routine HospitalPresenter::InitSequence(std::shared_ptr<SceneModel> model) {
  Shared().initSequenceReady = false;
  sceneModel = model;
  // Loading in Start takes time, and before it ends there may be no registered views and no active
  // hospital.
  co_await WaitUntil([this] { return _presenterStarted; });
  SwitchSharedCameras(true);
  SharedInitialization();
  const auto simulation = HospitalSimulationManager::Instance();
  simulation->Init();

  // The views are prepared one after the other, hidden ones included, and each is shown or hidden
  // as soon as it is ready.
  for (const Ref<HospitalMainViewController>& view : Shared().running.Values()) {
    co_await view->InitSequence(model);
    ManageHospitalPresentation(view, view == GetActiveHospital());
  }

  // The simulation starts only after every view is prepared, and not a second time if it is
  // already running.
  if (!simulation->onSimulation) simulation->StartSimulation();
  GetActiveHospital()->Setup();
  ActivateHospitalUI();
  GetActiveHospital()->OnFocus();
  Shared().initSequenceReady = true;
}

// Prepares the bars and the menu that the hospitals share. The flag lets this happen once, until
// Reset or ResetSharedInitializationFlag clears it.
void HospitalPresenter::SharedInitialization() {
  if (Shared().sharedInitialization) return;
  DepartmentGroupMenuLogic::Instance()->Init();
  HospitalTopBarLogic::Instance()->Init();
  PlayerTopBarLogic::Instance()->Init();
  PlayerTopBarLogic::Instance()->ConsumablesRegistration(true);
  CoroutineUtils::Start(HospitalFloorManager::Instance()->Initialize());
  Shared().sharedInitialization = true;
}

Routine HospitalPresenter::OnPostLoading() {
  co_await GetActiveHospital()->OnPostLoading();
  // Set only once the view's own work after loading is done; OnDispose clears it again.
  GetActiveHospital()->checkMissionsFlag = true;
}

void HospitalPresenter::SceneShown() { GetActiveHospital()->ShowSplashOnDemand(); }

Routine HospitalPresenter::OnDispose() {
  // A restart forgets the hospitals before it leaves the scene.
  if (GetActiveHospital()) co_await GetActiveHospital()->OnDispose();
  // The hospital is looked up again because Reset may have emptied the record during the wait
  // above.
  const auto view = GetActiveHospital();
  if (!view) co_return;
  // The view is only hidden and stays in the record, ready for the next presenter.
  ManageHospitalPresentation(view, false);
  SwitchSharedCameras(false);
  view->checkMissionsFlag = false;
  DisableHospitalUI();
}

void HospitalPresenter::OnFocus() {
  if (const auto view = GetActiveHospital()) view->OnFocus();
}

void HospitalPresenter::OnBackTransition() {
  GetActiveHospital()->OnBackTransition();
  SwitchSharedCameras(false);
}

void HospitalPresenter::PlayWorldUiVfx(Ref<Object> target, AttractorType attractor, bool forceSingleInstance) {
  GetActiveHospital()->PlayWorldUiVfx(target, attractor, forceSingleInstance);
}

void HospitalPresenter::PlayUiVfx(Ref<RectTransform> target, AttractorType attractor, bool forceSingleInstance) {
  GetActiveHospital()->PlayUiVfx(target, attractor, forceSingleInstance);
}

void HospitalPresenter::ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) {
  if (const auto view = GetActiveHospital()) view->ToggleCamerasOnOff(state, camerasToIgnore);
}

// Gives an empty string when no hospital is active, so callers need no null test.
std::string ActiveHospitalId() {
  const auto hospital = ActiveHospital();
  return hospital ? hospital->hospitalId : "";
}

}  // namespace game

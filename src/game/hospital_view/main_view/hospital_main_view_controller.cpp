/*
 * Runs the main scene of one hospital, from loading to disposal. InitSequence does the one-time
 * work and ends by setting IsInitialized, which the back key and the camera switching test before
 * they act. Setup then binds the shared bars and managers to this controller, and OnPostLoading
 * picks what the player meets first: a due narrative, or music, splash screens and a follow-up
 * screen. OnFocus brings the counters, billboard and queued pop-ups up to date whenever the
 * hospital regains the foreground. Game boosts and new floors arrive as events, which set a flag
 * for the next focus or shift the stored room indexes.
 */
#include "game/hospital_view/main_view/hospital_main_view_controller.h"

#include "engine/graphics/camera.h"
#include "game/app_core/input/input_camera.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/splash/hospital_splash_screens.h"
#include "game/backend_bridge/splash/requests.h"
#include "game/backend_bridge/startup/vorlu_events_listener.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/audio/scene_sounds.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/grid/hospital_floor_manager.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_view/adverts/billboard_ui_config.h"
#include "game/hospital_view/decorations/seasonal_decorations_manager.h"
#include "game/hospital_view/main_view/hospital_logo_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/skins/skin_loaders.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/mission_screens/main/mission_main_scene_model.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/screens/boost_indicator_manager.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/social/social_user_manager.h"
#include "game/store/adverts/remove_ads_logic.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

// Shared by Setup and OnFocus, so that both leave the player's top bar in the same state: resource
// items hidden, hospital and reputation counters shown.
void ShowHospitalCounters() {
  const auto topBar = PlayerTopBarLogic::Instance();
  topBar->ToggleResourceItemsInfo(false);
  topBar->ToggleHospitalInfo(true);
  topBar->ToggleReputationInfo(true);
  topBar->ToggleTopBar(true);
}

// Both conditions must hold before OpenFollowUp or OnFocus restarts the step's clock.
// OnPostLoading tests only the second one when it sets the first start time.
bool IsMeasuringTutorialSteps() {
  return AnalyticsManager::canCheckForTutorialStepVorlu() && AnalyticsManager::isTutorialStepVorluMissionActive();
}

// An extra builder, once bought, stays for good.
void KeepBoughtBuilder() {
  const auto builder = Profile().GetConsumableDescriptor(ConsumableType::BuilderConsumable);
  // With none collected, the descriptor and the manager stay untouched. The descriptor itself is
  // used without a null check, so the profile must have an entry for the builder.
  if (builder->collected <= 0) return;
  builder->isPermament = true;
  ConsumableManager::Instance()->endBuilderEffect = 1;
  ConsumableManager::Instance()->isBuilderActive = true;
}

}  // namespace

void HospitalMainViewController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  fields.Add("_hospitalId", hospitalId);
  fields.Optional("mainCameraForScene", mainCameraForScene);
  fields.Optional("_inputCameraLogic", inputCameraLogic);
  fields.Optional("_gridLogic", gridLogic);
  fields.Optional("_staffEnergyRegenerator", staffEnergyRegenerator);
  OPTIONAL_FIELDS(fields, _hudSkinPreviewMode, _hudDepartmentSkinChooseMechanic, _loader, _sceneMusicController);
  FIELDS(fields, AudioAreasUsedInScene, _buildAlertTitle, _buildAlertDescription, _buildSpaceAlertTitle,
         _buildSpaceAlertDescription, _buildAlertAcceptText, _buildAlertDeclineText, _buildAlertWarningText);
  METHODS(fields, ClosePreviewMode, CloseDepartmentSkinChooseMechanic);
}

// Heavy loading happens once per controller. The steps are ordered: the limits are read before the
// grid loads, and the skin loaders run after it, so that they also find what the grid has created
// below this object.
Routine HospitalMainViewController::InitSequence(std::shared_ptr<SceneModel> model) {
  // A hospital that has already been built needs only its sounds again. Going further would repeat
  // the subscriptions and the grid's loading.
  if (IsInitialized) {
    co_await AudioManager::Instance()->LoadSFXForScene(AudioAreasUsedInScene);
    co_return;
  }

  _loadingTimeWatcher.Start();
  sceneModel = model;
  // The cast gives null when the scene was opened with another kind of model, which is why
  // OpenFollowUp and OpensAScreenOnArrival test hospitalModel before reading it.
  hospitalModel = std::dynamic_pointer_cast<HospitalMainViewModel>(model);
  inputCameraLogic->Init(hospitalId);
  InputManager::Instance()->SetDragThresholdForHospital();
  HospitalFlowManager::Subscribe(this);
  staffEnergyRegenerator->init();
  // Stopping here leaves IsInitialized false, so the back key does nothing and ToggleCamerasOnOff
  // goes no further than the base class.
  if (!ReadGeneralValues()) co_return;
  HospitalFloorManager::Instance()->OnNewHospitalFloorAdded.AddUnique(
      this, &HospitalMainViewController::OnNewHospitalFloorAdded);

  KeepBoughtBuilder();  // Before the rooms load, since it shortens their countdowns.
  SeasonalDecorationsManager::Instance()->FindRunningSeason();  // Floors and covers dress as they load.
  co_await gridLogic->Init(this, hospitalModel);
  // Inactive children are included because a skin part that is hidden now would otherwise lack its
  // controller when it is shown later.
  for (const auto& loader : GetComponentsInChildren<SkinCompositeLoader>(Search::IncludeInactive))
    loader->Initialize(this);
  co_await AudioManager::Instance()->LoadSFXForScene(AudioAreasUsedInScene);

  HospitalLogoController::RefreshLogoOf(hospitalId);
  // May stay null for a hospital without a billboard, so Setup and OnFocus check it before use.
  billboardUiConfig = GetComponentInChildren<BillboardUiConfig>(Search::IncludeInactive);
  ShowPart(_hudSkinPreviewMode, false);
  ShowPart(_hudDepartmentSkinChooseMechanic, false);
  // The start and the end of a boost share one handler, which only raises a flag. The camera moves
  // at the next OnFocus, not while another screen may be covering the hospital.
  GameBoostsManager::Instance()->OnGameBoostStart.Add(this, &HospitalMainViewController::HandleGameBoostStatusUpdate);
  GameBoostsManager::Instance()->OnGameBoostEnd.Add(this, &HospitalMainViewController::HandleGameBoostStatusUpdate);
  _loadingTimeWatcher.Stop();
  GameLog::Log("HospitalMainViewController ready! Time elapsed: " + _loadingTimeWatcher.Elapsed().ToString());
  // Set only after all the loading above has been awaited, so a true value means that the grid and
  // the skin loaders have been through their initialization.
  IsInitialized = true;

  HandleQueuedPopups(false, false);
}

// Reads the limits from the design data. A missing limit is logged and the member keeps its
// earlier value, 1 by default, so play goes on with one construction or upgrade at a time. Only a
// missing MainMissionHidingAttentionIcon returns false, which makes InitSequence give up.
bool HospitalMainViewController::ReadGeneralValues() {
  const auto& values = Design().GeneralDataMap;
  if (const auto limit = values.Get(GeneralDataEntriesId::PlayerConstructionLimit)) {
    _playerConstructionLimit = limit->intvalue;
  } else {
    GameLog::LogErrorFormat(
        "PlayerConstructionLimit entry doesn's exist in GeneralDataMap! _playerConstructionLimit: {0}",
        _playerConstructionLimit);
  }
  if (const auto limit = values.Get(GeneralDataEntriesId::PlayerUpgradeLimit)) {
    playerUpgradeLimit = limit->intvalue;
  } else {
    GameLog::LogErrorFormat("PlayerUpgradeLimit entry doesn's exist in GeneralDataMap! _playerUpgradeLimit: {0}",
                            playerUpgradeLimit);
  }
  if (values.Contains(GeneralDataEntriesId::MainMissionHidingAttentionIcon)) return true;
  GameLog::LogError("Missing MainMissionHidingAttentionIcon entry in General Data");
  return false;
}

void HospitalMainViewController::Setup() {
  // Taken from the scene's camera before anything else, because the Init call below and later zoom
  // calculations go through this reference.
  inputCameraLogic = mainCameraForScene->GetComponent<InputCamera>();
  hospitalInfoMenuLogic = HospitalInfoLogic::Instance();
  // The menu is one shared instance, so it has to be told which hospital it now describes.
  hospitalInfoMenuLogic->Init(this);
  inputCameraLogic->Init(hospitalId);
  InputManager::Instance()->SetDragThresholdForHospital();
  PlayerTopBarLogic::Instance()->Init();
  ShowHospitalCounters();
  VFXManager::Instance()->InitForScene(VfxPoolForScene);
  HospitalLogoController::RefreshLogoOf(hospitalId);
  HighlightManager::Instance()->Init();
  SeasonalDecorationsManager::Instance()->Init(this);
  ResearchNodeManager::Instance()->AssignHospitalController(this);
  GrindMissionManager::Instance()->onTryRestoreData();
  PassiveMissionManager::Instance()->onInitHospitalController(this);
  DisasterManager::Instance()->onInitHospitalController(this);
  VFXManager::Instance()->InitForScene(VfxPoolForScene);
  if (billboardUiConfig) {
    billboardUiConfig->Setup(this);
    billboardUiConfig->RefreshBillboard();
  }
  HospitalTopBarLogic::Instance()->updateReadyToClaimIcons(hospitalId);
  HospitalTopBarLogic::Instance()->updateListMissionCount();
  RemoveAdsLogic::Instance()->Init();
  // Only starts the loading of the season pictures. Setup returns before they have arrived, so
  // readers of MissionSeasonBanner and MissionSeasonBackground must accept null or the previous
  // picture.
  onMissionSeasonChange();
}

// Runs the arrival steps in order, waiting for a narrative or follow-up screen to be added before
// the tutorial requests at the end. Both guards come first because several hospitals can be loaded
// while just one is active, and the steps below change shared bars and managers.
Routine HospitalMainViewController::OnPostLoading() {
  if (!Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView)) co_return;
  if (ActiveHospital() != this) co_return;

  const auto topBar = HospitalTopBarLogic::Instance();
  MissionManager::Instance()->checkMissionsCompletion(true);
  PlayerTopBarLogic::Instance()->onPostLoadingCurrentScene();
  topBar->RefreshDisasterNotification();
  topBar->ToggleCancelButton(false);
  // A mission that claims the camera keeps it; zooming out as well would undo that focus at once.
  if (!MissionManager::Instance()->CheckInListMissionsForCameraFocus()) gridLogic->ZoomOutInstantly();

  std::shared_ptr<MissionStatus> mission;
  std::shared_ptr<ProfileActiveMissionData> record;
  bool isEndNarrative = false;
  // The call fills the three locals above, which are meaningful only when it returns true. A
  // narrative takes the place of the music, the splash screens and the follow-up, so none of those
  // competes with it.
  if (topBar->hasBestNarrative(mission, record, isEndNarrative)) {
    co_await topBar->DisplayNarrativeScreen(mission, record, isEndNarrative);
  } else {
    PlayHospitalMusic(false);
    if (InitializationManager::ShowVorluSplashScreens) ShowInitialSplashScreens();
    co_await OpenFollowUp();
  }

  if (Profile().InitializeFTUE) ProfileManager::Instance()->SetProfileForFTUE();
  if (AnalyticsManager::isTutorialStepVorluMissionActive()) tutorialStepStartTime = TimeManager::Now();
  BoostIndicatorManager::Instance()->UpdateShowResearchButton();
  SocialUserManager::Instance()->StartRefreshingFriendListPerInterval();
  ApplovinSdkController::Instance()->RequestRewardedAd();

  const auto tutorial = VodOdoManager::Instance();
  // Asked again before the second request instead of being stored, since the first request can
  // itself change the answer.
  if (CanRequestVodOdo())
    tutorial->RequestVodOdoDisplay(VodOdoID::AssignStaffToWardClickTasksButton, {}, {}, {}, {}, true);
  if (CanRequestVodOdo())
    tutorial->RequestVodOdoDisplay(VodOdoID::ClaimRewardAfterThirdMission, "MI002", {}, {}, {}, true);
  SetBuilderStatus(0);
}

// The reward routines are started and not awaited, so arrival continues while they run. The two
// checks are independent: a player who came with both a notification reward and a deeplink reward
// gets both requests.
void HospitalMainViewController::ShowInitialSplashScreens() {
  HospitalSplashScreens::CallInitialSplashScreens();
  const auto listener = VorluEventsListener::Instance();
  if (listener->ReceivedNotificationReward()) {
    CoroutineUtils::Start(Requests::RemotePushSplashScreen(listener->ReceivedNotificationRewardData().data));
  }
  if (listener->ReceivedDeeplinkReward()) CoroutineUtils::Start(Requests::DeeplinkSplashScreen(true));
}

// Returns the player to the screen from which a video or a mini-game was started.
Routine HospitalMainViewController::OpenFollowUp() {
  // The episode collection takes precedence over the menu recorded in menuBeforeOperation, and the
  // return keeps a second screen from opening on top of it.
  if (hospitalModel && hospitalModel->ShowEpisodeCollectionOnLoad) {
    const auto model = std::make_shared<EpisodeCollectionSceneModel>();
    model->HospitalController = this;
    co_await Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = true});
    co_return;
  }

  if (Scenes().menuBeforeOperation == MenuBeforeOperationEnum::Disaster) {
    // In an event hospital the disaster button is not pressed, yet the recorded origin is still
    // cleared below.
    if (IsNotEventHospital()) HospitalTopBarLogic::Instance()->OnButtonClick(HospitalTopBarButtons::DISASTER);
  } else if (Scenes().menuBeforeOperation == MenuBeforeOperationEnum::Missions) {
    const auto model = std::make_shared<MissionMainSceneModel>();
    model->sceneController = this;
    co_await Scenes().AddSceneAsync(model, {.closeLastAdditiveScene = true});
  } else {
    checkForHospitalTutorial();
  }
  // Cleared once handled, otherwise the next arrival would open the same screen again.
  Scenes().menuBeforeOperation = MenuBeforeOperationEnum::None;
  if (IsMeasuringTutorialSteps()) tutorialStepStartTime = TimeManager::Now();
}

// Predicts, without opening anything, whether OnPostLoading will put a screen over the hospital.
// It repeats the conditions of OpenFollowUp and adds the narrative, so a new kind of follow-up has
// to be added in both places.
bool HospitalMainViewController::OpensAScreenOnArrival() const {
  const MenuBeforeOperationEnum origin = Scenes().menuBeforeOperation;
  if (origin == MenuBeforeOperationEnum::Disaster || origin == MenuBeforeOperationEnum::Missions) return true;
  if (hospitalModel && hospitalModel->ShowEpisodeCollectionOnLoad) return true;
  return HospitalTopBarLogic::Instance()->IsNarrativeDue();
}

void HospitalMainViewController::ShowSplashOnDemand() {
  GameLog::Log("[SPLASH ON DEMAND]Show form View Controller");
  HospitalSplashScreens::ShowSplashScreenOnDemand();
}

// Can run many times in one visit, so its steps refresh state and do not assume a first call. The
// base class is told last, after the hospital's own interface is up to date.
void HospitalMainViewController::OnFocus() {
  HospitalTopBarLogic::Instance()->OnHospitalFocus(selectionStateActivated, isInEditMode);
  // The hospital is also focused when a pop-up closes over another screen, which keeps its own counters.
  if (!Scenes().IsAnyAdditiveSceneActive() && !IsShowingSkins()) {
    ShowHospitalCounters();
    PlayerTopBarLogic::Instance()->toggleTrainingCardsInfo(false);
    PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, false);
  }
  GodVoiceControlerLogic::Instance()->onHospitalFocus();
  if (billboardUiConfig) {
    billboardUiConfig->RefreshBillboard();
    billboardUiConfig->StartPresentationUpdate();
  }
  // The second argument marks this pass as caused by a change of focus, unlike the pass at the end
  // of InitSequence, which passes false for both.
  HandleQueuedPopups(false, true);
  if (IsMeasuringTutorialSteps()) tutorialStepStartTime = TimeManager::Now();
  if (_zoomOutCameraBecauseOfGameBoostStarted && gridLogic) gridLogic->ZoomToWholeHospital();
  // Cleared even when there was no grid to zoom, so one boost change causes at most one zoom.
  // Several changes before a focus also merge into one.
  _zoomOutCameraBecauseOfGameBoostStarted = false;
  BoostIndicatorManager::Instance()->UpdateShowResearchButton();
  AchievementsInGameHelper::CalculateAndUpdateListedAchievements();
  SceneController::OnFocus();
}

// The hospitals that wait hidden leave the back key to the active one.
void HospitalMainViewController::OnUpdate() {
  // Both parts are needed: the controller must be the one registered under its id, and that id
  // must not be the active one. An unregistered controller therefore keeps updating.
  const bool isWaiting = HospitalPresenter::RunningHospitals().Get(hospitalId) == this && !IsActiveHospital(hospitalId);
  if (!isWaiting) SceneController::OnUpdate();
}

// Closes one layer per press, from the topmost down: pop-up, additive screen, info menu, edit
// mode, skin modes. With a pop-up over an open screen, the first press closes the pop-up and the
// second the screen. The order must follow what lies on top, or a press would close something
// hidden. Nothing happens before loading is complete or during a transition.
void HospitalMainViewController::OnBackTransition() {
  if (!IsInitialized || !Scenes().IsAvailableForTransition()) return;
  if (PopUps().IsAnyActivePopUp()) {
    PopUps().CloseCurrentPopUp(true);
  } else if (Scenes().IsAnyAdditiveSceneActive()) {
    Scenes().CloseCurrentAdditiveScene();
  } else if (hospitalInfoMenuLogic && hospitalInfoMenuLogic->IsActive()) {
    hospitalInfoMenuLogic->OnBackButton();
  } else if (isInEditMode) {
    ToggleEditMode();
  } else if (IsShowingSkins()) {
    LeaveModes();
  }
}

// Waits for the end of the frame, then leaves the modes and the selection before the base class
// disposes of the scene. A hospital that is not active skips this, so it does not disturb the
// state of the one on screen.
Routine HospitalMainViewController::OnDispose() {
  co_await EndOfFrame();
  if (ActiveHospital() == this) {
    LeaveModes();
    DeselectLastRoom();
  }
  co_await SceneController::OnDispose();
}

void HospitalMainViewController::OnDestroy() {
  // The logic may already be gone when the scene is destroyed, hence the null check that Setup
  // does without.
  if (const auto removeAds = RemoveAdsLogic::Instance()) removeAds->Dispose();
  HospitalSplashScreens::UnsubscribeFromVorluSplashSDKEvents();
}

void HospitalMainViewController::ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) {
  SceneController::ToggleCamerasOnOff(state, camerasToIgnore);
  if (!IsInitialized) return;
  if (inputCameraLogic) inputCameraLogic->SetEnabled(state);
  // Input stays as it is while a pop-up or another screen is open; activating it then would let
  // touches reach the hospital underneath.
  if (!PopUps().IsAnyActivePopUp() && !Scenes().IsAnyAdditiveSceneActive()) {
    InputManager::Instance()->ActivateInput();
  }
}

void HospitalMainViewController::ToggleHospitalCamera(bool enable, bool ignoreUiCamera) {
  // The ignored list is how the interface camera keeps its present state while the others are
  // switched.
  ToggleCamerasOnOff(enable, ignoreUiCamera ? std::vector{UICameraForScene} : std::vector<Ref<Camera>>());
}

bool HospitalMainViewController::IsSceneCameraEnabled() {
  return mainCameraForScene && mainCameraForScene->IsEnabled();
}

// Plays an effect that travels from an object in the hospital to the matching counter in the top
// bar. If the bar has no attractor of that type, a warning is logged and nothing plays.
void HospitalMainViewController::PlayWorldUiVfx(Ref<Object> target, AttractorType attractor, bool forceSingleInstance) {
  const auto& attractors = HospitalTopBarLogic::Instance()->CurrencyVfxAttractors;
  const auto found = std::ranges::find(attractors, attractor, &UIVfXAttractor::Type);
  if (found == attractors.end()) return GameLog::LogWarningFormat("The top bar has no attractor for {0}", attractor);
  const InputCamera& camera = *inputCameraLogic;
  // The camera's depth as a fraction of its range. With limits of 10 and 50, a depth of 20 gives
  // (20 - 10) / (50 - 10) = 0.25. The result is not clamped, and the two limits must differ.
  const float zoom =
      (camera.object->WorldPosition().z - camera.minZDistance) / (camera.maxZDistance - camera.minZDistance);
  VFXManager::Instance()->PlayWorldUIVfx(UIVfXAttractor::AttractorToVFXid(attractor), target, found->Attractor,
                                         UICameraForScene, true, forceSingleInstance, zoom);
}

// The argument has no effect here; it exists for overrides of this virtual method.
void HospitalMainViewController::PlayHospitalMusic(bool /*isAfterNarrative*/) { _sceneMusicController->PlayMusic(); }

void HospitalMainViewController::onMissionSeasonChange() { StartRoutine(LoadSeasonImages()); }

Routine HospitalMainViewController::LoadSeasonImages() {
  const auto season = MissionManager::Instance()->currentSeasonData;
  if (!season) {
    GameLog::Log("[HospitalMainViewController] Tried to cache the season images, but current season is set to null");
    co_return;
  }
  // Each loader is created on first use and then reused, because GetNewAssetLoader adds another
  // component with every call.
  if (!_seasonBannerLoader) _seasonBannerLoader = GetNewAssetLoader();
  if (!_seasonBackgroundLoader) _seasonBackgroundLoader = GetNewAssetLoader();
  _seasonBannerLoader->Init(season->imgpathmissionsbanner, AssetLoaderAsyncOperation::NULL_AB_NAME);
  _seasonBackgroundLoader->Init(season->imgpathmissionsbackground, AssetLoaderAsyncOperation::NULL_AB_NAME);
  // Both loads run side by side, and neither picture is replaced until both are done, so the
  // banner and the background change together.
  co_await WaitUntil([this] { return _seasonBannerLoader->IsDone && _seasonBackgroundLoader->IsDone; });
  // A result that is not a picture leaves the earlier one in place, so the screens keep something
  // to show.
  if (const auto banner = _seasonBannerLoader->LoadedObject.As<Picture>()) MissionSeasonBanner = banner;
  if (const auto background = _seasonBackgroundLoader->LoadedObject.As<Picture>()) MissionSeasonBackground = background;
}

// Static, so it can be called without a hospital at hand. The model's own scene index serves for
// an ordinary hospital and is replaced only in the event world.
void HospitalMainViewController::GoToHospital() {
  const auto model = std::make_shared<HospitalMainViewModel>();
  if (InEventWorld()) model->sceneIndex = SceneIndexEnum::EventHospital;
  Scenes().LoadSceneAsync(model->sceneIndex, model);
}

Ref<AssetLoaderAsyncOperation> HospitalMainViewController::GetNewAssetLoader() {
  // The component belongs to the scene object and lives as long as it does, so callers should keep
  // the loader they receive.
  return object->AddComponent<AssetLoaderAsyncOperation>();
}

// A new floor comes first in the grid, which moves every other room on by one row.
void HospitalMainViewController::OnNewHospitalFloorAdded(const std::string& grownHospitalId, int /*departmentSlots*/,
                                                         int departmentsByRow) {
  // The event reports the growth of any hospital, and the indexes below belong to this one alone.
  if (grownHospitalId != hospitalId) return;
  // With 4 departments in a row, rooms at indexes 2 and 5 move to 6 and 9. Without the shift,
  // finishing a room would look for an index that is no longer in the list, and the room would go
  // on counting towards the limit.
  for (int& index : _roomIndexesUnderContruction) index += departmentsByRow;
  for (int& index : _roomIndexesUnderUpgrading) index += departmentsByRow;
}

}  // namespace game

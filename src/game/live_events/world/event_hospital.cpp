/*
 * Runs the scene of the event world, along with its reward panel and the texts and themes that
 * follow the latest event. InitSequence wires the managers, sound, camera and top bars.
 * OnPostLoading refreshes the missions and departments, takes the focus and starts the music.
 * OnFocus puts the event tokens on the player's bar and OnDispose takes them off again. In the
 * reward panel, Show and Hide share one lock flag, which a claimed reward sets for a while.
 */
#include "game/live_events/world/event_hospital.h"

#include "engine/graphics/camera.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_camera.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/app_core/widgets/panel_switches.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/audio/scene_sounds.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/menu/department_group_menu_logic.h"
#include "game/live_events/departments/event_department_logic.h"
#include "game/live_events/event_support.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/rewards/event_milestone_rewards.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/services/platform/social_manager.h"
#include "game/tutorial/highlights/highlight_manager.h"
#include "game/tutorial/hints/god_voice_controler_logic.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

using namespace live;

void EventHospitalMainViewController::Describe(Fields& fields) {
  HospitalMainViewController::Describe(fields);
  FIELDS(fields, _introSfx, _tuneName, _tuneBundle);
}

Routine EventHospitalMainViewController::InitSequence(std::shared_ptr<SceneModel> model) {
  // The flag is set only near the end of a full run, so once the scene is ready another call does
  // nothing.
  if (IsInitialized) co_return;
  _loadingTimeWatcher.Start();
  // There may be no active hospital, which is why each use of it below is checked first.
  const auto active = ActiveHospital();
  hospitalInfoMenuLogic = HospitalInfoLogic::Instance();
  if (active) staffEnergyRegenerator = active->staffEnergyRegenerator;

  // Both pointers share one object: hospitalModel is the same model seen as its derived type. It
  // becomes null if the caller passes a model of another type.
  sceneModel = model ? model : std::make_shared<HospitalMainViewModel>();
  sceneModel->sceneIndex = SceneIndexEnum::EventHospital;
  hospitalModel = std::dynamic_pointer_cast<HospitalMainViewModel>(sceneModel);
  // A surgery, or the end of its story, shows the hospital that it came from.
  HospitalPresenter::ToggleRunningHospitals(false);

  // The latest event may be null, so its status is read only behind the check.
  const auto event = Events().LatestEvent();
  const std::string eventHospitalId = event ? Design().getEventHospitalId(event->status->Id) : "";
  inputCameraLogic->Init(eventHospitalId);
  if (active) hospitalInfoMenuLogic->Init(active);
  GodVoiceControlerLogic::Instance()->Init(this);
  // A missing entry is only logged: playerUpgradeLimit keeps the value it had and loading goes on.
  if (const auto limit = Design().GeneralDataMap.Get(GeneralDataEntriesId::PlayerUpgradeLimit)) {
    playerUpgradeLimit = limit->intvalue;
  } else {
    GameLog::LogErrorFormat("PlayerUpgradeLimit entry doesn's exist in GeneralDataMap! _playerUpgradeLimit: {0}",
                            playerUpgradeLimit);
  }

  // The steps above run without waiting; all that follows needs the profile to be ready.
  co_await WaitUntil([] { return ProfileManager::Instance()->IsInitialized; });
  co_await AudioManager::Instance()->LoadSFXForScene(AudioAreasUsedInScene);
  // The clip arrives through the callback, which keeps it in _tune. PlayHospitalMusic tests _tune,
  // so without a clip the scene merely has no tune to start.
  co_await AssetLoaderAsyncOperation::LoadAsset<AudioClip>(_tuneName, _tuneBundle, true,
                                                           {this, [this](AudioClipPtr clip) { _tune = clip; }});
  VFXManager::Instance()->InitForScene(VfxPoolForScene);
  ShowTopBars(eventHospitalId);
  mainCameraForScene->object->SetWorldPosition({0, 0, inputCameraLogic->maxZDistance});
  // A missing entry ends the sequence here. IsInitialized then stays false, and the research,
  // social, highlight and boost steps below do not run.
  if (!Design().GeneralDataMap.Contains(GeneralDataEntriesId::MainMissionHidingAttentionIcon)) {
    GameLog::LogError("Missing MainMissionHidingAttentionIcon entry in General Data");
    co_return;
  }

  InputManager::Instance()->SetDragThresholdForHospital();
  onMissionSeasonChange();
  ResearchNodeManager::Instance()->AssignHospitalController(this);
  GameLog::Log("Social manager init!");
  SocialManager::Instance()->Init();
  GameLog::Log("Social manager login!");
  SocialManager::Instance()->login();
  GameLog::Log("Highlight manager init!");
  HighlightManager::Instance()->Init();

  _loadingTimeWatcher.Stop();
  GameLog::Log("HospitalMainViewController ready! Time elapsed: " + _loadingTimeWatcher.Elapsed().ToString());
  // The boost handlers are added on the same path that sets this flag. A later call stops at the
  // check at the top, so it cannot add them a second time.
  IsInitialized = true;
  GameBoostsManager::Instance()->OnGameBoostStart.Add(this,
                                                      &EventHospitalMainViewController::HandleGameBoostStatusUpdate);
  GameBoostsManager::Instance()->OnGameBoostEnd.Add(this,
                                                    &EventHospitalMainViewController::HandleGameBoostStatusUpdate);
  inputCameraLogic->ZoomOutToWholeHospital();
}

// Fills the hospital bar for this event, hides both of its offer buttons and then shows the
// player's bar. InitSequence calls it after the profile is ready.
void EventHospitalMainViewController::ShowTopBars(const std::string& eventHospitalId) {
  const auto hospitalBar = HospitalTopBarLogic::Instance();
  hospitalBar->updateReadyToClaimIcons(eventHospitalId);
  hospitalBar->updateListMissionCount();
  hospitalBar->TogglePopUpOfferButton(false);
  hospitalBar->ToggleSpecialOfferButton(false);
  PlayerTopBarLogic::Instance()->ConsumablesRegistration(true);
  PlayerTopBarLogic::Instance()->ToggleTopBar(true);
}

// Brings missions and departments up to date before the view takes the focus. The base class's
// routine must finish before the music starts.
Routine EventHospitalMainViewController::OnPostLoading() {
  MissionEventMissionManager::Instance()->checkMissionsCompletion();
  EventDepartmentGridLogic::Instance()->TriggerAllDepartmentsVisualStateUpdate();
  // The hospital that was left has emptied the queue of hints, and the next check of the missions is a while off.
  MissionManager::Instance()->updateGodVoices();
  OnFocus();
  co_await HospitalMainViewController::OnPostLoading();
  PlayHospitalMusic(false);
}

// Undoes the token display that OnFocus switched on, before the base class disposes of the rest.
Routine EventHospitalMainViewController::OnDispose() {
  PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::EVENT_TOKENS, false);
  co_await HospitalMainViewController::OnDispose();
}

// The tokens are switched on last, after the base class has done its own work on gaining focus.
void EventHospitalMainViewController::OnFocus() {
  PlayerTopBarLogic::Instance()->ToggleTopBar(true);
  DepartmentGroupMenuLogic::Instance()->ToggleDepartmentGroup(false);
  HospitalMainViewController::OnFocus();
  PlayerTopBarLogic::Instance()->ToggleTopBarObject(PlayerTopBarButtons::EVENT_TOKENS, true);
}

// The panel may not exist, and it is closed only while the hospital is uncovered. Hide itself
// still does nothing during the lock after a claim. The base class's transition runs in every
// case.
void EventHospitalMainViewController::OnBackTransition() {
  const auto hud = EventHospitalHUDController::Instance();
  if (hud && MissionEventManager::IsHospitalUncovered()) hud->Hide();
  HospitalMainViewController::OnBackTransition();
}

// Ignores the narrative flag. The intro sound is started only when it is silent, so a repeated
// call does not restart it.
void EventHospitalMainViewController::PlayHospitalMusic(bool /*isAfterNarrative*/) {
  if (_tune) _sceneMusicController->PlayMusic(_tune);
  if (!_introSfx->IsPlaying()) _introSfx->PlayFadeIn();
}

void EventHospitalHUDController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, toggle, rewardsController);
  METHODS(fields, Show, Hide, Toggle);
}

// Ties the lock to the claiming of a reward, so the panel cannot be opened or closed right after a
// claim.
void EventHospitalHUDController::OnAwake() {
  rewardsController->AssignOnRewardClaimCb({this, &EventHospitalHUDController::LockForXSeconds});
}

// Opens the panel and, if the current event has rewards waiting, requests the tutorial step for
// them. The step is requested even when the panel was already open.
void EventHospitalHUDController::Show() {
  if (interactionLocked) return;
  // ToggleState flips the panel, so the test keeps a second Show from closing it. Hide needs the
  // opposite test for the same reason.
  if (!toggle->IsActive()) toggle->ToggleState();
  if (!Events().CurrentEvent || !Events().CurrentEvent->rewardsManager->HasPendingRewards()) return;
  // The step is handed the claiming of the first available reward as its callback.
  VodOdoManager::Instance()->RequestVodOdoDisplay(
      VodOdoID::EventFirstMissionRewardReady, {},
      {rewardsController, &EventMilestoneRewardsController::ClaimFirstAvailableReward});
}

void EventHospitalHUDController::Hide() {
  if (!interactionLocked && toggle->IsActive()) toggle->ToggleState();
}

// Needs no test of the lock, since both Show and Hide make it themselves.
void EventHospitalHUDController::Toggle() {
  if (toggle->IsActive()) return Hide();
  Show();
}

// Cancelling the earlier call makes the wait start afresh. With a wait of 3 seconds, a lock at 0
// and another at 2 free the panel at 5; without the cancelling, the first call would free it at 3.
void EventHospitalHUDController::LockForXSeconds() {
  interactionLocked = true;
  CancelDelayedCalls();
  CallLater(AFTER_VODODO_WAIT_TIME, [this] { interactionLocked = false; });
}

void EventAutoTranslateBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, localizationKeyPrefix);
  // The text may be left unset in the scene; Translate then looks for one on the same object.
  OPTIONAL_FIELDS(fields, textField);
}

// Without any event the text stays as the scene has it.
void EventAutoTranslateBehaviour::OnStart() {
  if (const auto event = Events().LatestEvent()) Translate(event->status->Id);
}

// The text found on the first call is kept for later ones. Other code may call this with the id of
// another event.
void EventAutoTranslateBehaviour::Translate(const std::string& eventId) {
  if (!textField) textField = GetComponent<Text>();
  WriteLabel(textField, TranslateForEvent(localizationKeyPrefix, eventId));
}

// Until the manager is ready, or when there is no event, the pointer is null and every child is
// switched off. The null test comes first in the condition, so the status is not read then. If
// several children bear the base id, all of them are shown.
void EventThemeSwitch::Refresh() {
  const auto event = IsEventManagerReady() ? Events().LatestEvent() : nullptr;
  for (const Ref<Object>& theme : object->Children()) theme->SetActive(event && theme->name == event->status->baseId);
}

}  // namespace game

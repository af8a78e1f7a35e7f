/*
 * Runs a machine that offers a timed boost in return for watching an advert. Start draws a first
 * state, waits for a hospital to stand in, subscribes to events and then starts UpdateTimer, which
 * keeps _internalState in step with the boost, its cooldown and the supply of adverts.
 * UpdateVisualState turns that state into labels and visible groups. A click opens a popup whose
 * callbacks save the advert's start and, at its finish, run StartGameBoost. The new boost comes
 * back through _currentBoost, which the loop and the event handler share.
 */
#include "game/hospital_view/adverts/vending_machine_ui_config.h"

#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/app_core/util/constants.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/profile/local_profile_data.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/services/social/social_user_manager.h"
#include "game/store/adverts/advert_pop_up_models.h"

namespace game {
namespace {

constexpr float kRefreshSeconds = 0.5f;

TimeSpan AdvertCooldown() { return TimeSpan(Profile().GetBreakRoomVideoAdsCooldown().Ticks()); }

}  // namespace

void VendingMachineUiConfig::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _mainContainer, _states, _activeLabel, _notAvailableLabel, _gameBoostId, _gameBoostLevel, _button);
  METHODS(fields, OnVendingMachineClick);
}

Routine VendingMachineUiConfig::Start() {
  // The state is still NotAvailable here, so this hides the container until a real state is known.
  UpdateVisualState();
  SetActive(IsAvailable());
  const auto hospital = ActiveHospital();
  const bool isLocked = hospital && (hospital->isInPreviewMode || hospital->isInChooseDepartmentSkinMechanic);
  // During a preview or a skin choice the state is settled at once, ahead of the wait below, and
  // the button stays off.
  if (isLocked) {
    FetchBoost();
    _internalState = !IsAvailable() ? State::NotAvailable : _currentBoost->IsValid() ? State::Active : State::Idle;
    UpdateVisualState();
  }
  EnableInteractiveItems(!isLocked);

  co_await WaitUntil([] { return ActiveHospital() && HospitalPresenter::InitSequenceReady(); });
  // Called by hand because a hospital is already active by now; the event subscribed to next
  // covers later changes.
  MoveToActiveHospital();
  HospitalPresenter::OnHospitalActivated().Add(this, &VendingMachineUiConfig::MoveToActiveHospital);
  SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic().Add(
      this, &VendingMachineUiConfig::OnDepartmentSkinChooseMechanic);
  SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic().Add(
      this, &VendingMachineUiConfig::OnCancelDepartmentSkinChooseMechanic);
  FetchBoost();
  GameBoostsManager::Instance()->OnGameBoostStart.Add(
      this, &VendingMachineUiConfig::GameBoostsManager_HandleOnGameBoostStart);
  StartRoutine(UpdateTimer());
}

void VendingMachineUiConfig::MoveToActiveHospital() {
  const auto active = ActiveHospital();
  if (!active || active == _hospitalController) return;
  // Without this the hospital left behind could still switch the button on and off by its preview
  // mode.
  if (_hospitalController) _hospitalController->OnToggleHospitalPreviewMode.RemoveAll(this);
  _hospitalController = active;
  active->OnToggleHospitalPreviewMode.Add(this, &VendingMachineUiConfig::OnPreviewMode);
  object->SetParent(active->object);
}

void VendingMachineUiConfig::FetchBoost() {
  _currentBoost = GameBoostsManager::Instance()->GetGameBoostById(_gameBoostId, _gameBoostLevel);
}

Routine VendingMachineUiConfig::UpdateTimer() {
  while (true) {
    co_await WaitWhile(IsMergeActive);
    if (_internalState != State::NotAvailable && !ApplovinSdkController::Instance()->IsRewardAdAvailable()) {
      _internalState = State::NoAdAvailable;
    }
    // Without a boost nothing is drawn, since the Active state reads _currentBoost, and the wait
    // shrinks to one frame so that the fetch below comes sooner.
    if (_currentBoost) UpdateVisualState();
    co_await (_currentBoost ? WaitSeconds(kRefreshSeconds) : NextFrame());

    if (!IsAvailable()) {
      _internalState = State::NotAvailable;
      co_await NextFrame();
    }
    UpdateStateFromBoost();
  }
}

void VendingMachineUiConfig::UpdateStateFromBoost() {
  if (!_currentBoost) FetchBoost();
  if (!_currentBoost) return;
  const auto boosts = GameBoostsManager::Instance();
  // A temp instance takes its state from the advert: Idle once the cooldown is zero and the
  // profile reports an advert available, otherwise InAdCooldown.
  if (_currentBoost->IsTempInstance()) {
    const bool isReady = AdvertCooldown() == TimeSpan::Zero() && Profile().IsBreakRoomVideoAdAvailable();
    _internalState = isReady ? State::Idle : State::InAdCooldown;
  } else if (_currentBoost->IsValid()) {
    _internalState = State::Active;
  } else if (boosts->IsGameBoostCompleted(_gameBoostId)) {
    boosts->EndCompletedGameBoost(_gameBoostId);
    // Dropping the ended boost makes the next call fetch it anew.
    _currentBoost = nullptr;
  }
}

void VendingMachineUiConfig::UpdateVisualState() {
  if (_internalState == State::InAdCooldown) {
    _notAvailableLabel->SetText(IsAvailable() ? Constants::formatTime(AdvertCooldown(), true) : "");
  } else if (_internalState == State::Active && _currentBoost->timeRemainingSecs() >= 0) {
    _activeLabel->SetText(Constants::formatTime(_currentBoost->timeRemaining(), true));
  } else if (_internalState == State::NotAvailable) {
    _notAvailableLabel->SetText("");
  }
  _mainContainer->SetActive(_internalState != State::NotAvailable);
  // Group i belongs to state i + 1: Idle (1) shows _states[0] and NoAdAvailable (4) shows
  // _states[3], while NotAvailable (0) matches none.
  for (size_t i = 0; i < _states.size(); ++i) _states[i]->SetActive(i + 1 == static_cast<size_t>(_internalState));
}

// Draws at once instead of leaving the change to the loop, which may still be waiting.
void VendingMachineUiConfig::GameBoostsManager_HandleOnGameBoostStart(std::shared_ptr<GameBoostStatus> boost) {
  if (boost->boostId != _gameBoostId) return;
  _currentBoost = boost;
  _internalState = State::Active;
  UpdateVisualState();
}

void VendingMachineUiConfig::OnVendingMachineClick() {
  if (!IsAvailable()) return;
  GameLog::Log("Clicked Vending Machine");
  const auto model = std::make_shared<VideoAdRewardedGameBoostPopUpModel>();
  model->SceneController = _hospitalController;
  model->GameBoostId = _gameBoostId;
  model->GameBoostLevel = _gameBoostLevel;
  // The popup asks later, so self is tested before use and an empty reference answers false.
  model->IsAvailable = [self = Ref(this)] { return self && self->IsAvailable(); };
  model->OnAdStartCb = {this, &VendingMachineUiConfig::OnAdStart};
  model->GetCooldownCb = AdvertCooldown;
  model->GetRewardsGivenCb = [] { return 0; };
  model->OnAdFinishCb = {this, &VendingMachineUiConfig::OnAdFinish};
  PopUps().ShowPopUp(model);
}

void VendingMachineUiConfig::OnAdStart() { Profile().SaveBreakRoomVideoAdStart(); }

// Brings the boost in after the advert, in a fixed order: focus, connection, start, fetch, save.
// The finish is saved last, so a routine that stops during the waits, or finds the boost already
// started, leaves it unsaved.
Routine VendingMachineUiConfig::StartGameBoost() {
  const auto boosts = GameBoostsManager::Instance();
  if (boosts->GetGameBoostById(_gameBoostId, _gameBoostLevel)->HasStarted()) {
    GameLog::LogWarningFormat("Unable to start boost [{0}] if it is one already running", _gameBoostId);
    co_return;
  }
  GameLog::LogFormat("[{0}] - Waiting for app focus!", object->name);
  co_await WaitUntil([] { return Slot<World>().IsFocused(); });
  co_await NextFrame();

  GameLog::LogFormat("[{0}] - Waiting for connection test!", object->name);
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  // Tests at least once, then repeats while the server is offline, with the overlay up throughout.
  do {
    co_await WebRequestManager::Instance()->connectionTest();
  } while (WebRequestManager::Instance()->ServerIsOffline);
  InitializationManager::Instance()->HideServerLoadingOverlay();

  GameLog::LogFormat("[{0}] - Starting boost: {1}", object->name, _gameBoostId);
  boosts->StartGameBoost(_gameBoostId, _gameBoostLevel);
  FetchBoost();
  Profile().SaveBreakRoomVideoAdFinish();
}

void VendingMachineUiConfig::EnableInteractiveItems(bool enable) {
  if (_button) _button->interactable = enable;
}

}  // namespace game

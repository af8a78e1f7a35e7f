/*
 * Opens, fills and closes the settings side menu, and handles its buttons. Init binds a hospital's
 * controller and has to come first, since nearly all the figures and the camera switch go through
 * that pointer; showMenu then rebinds to the active hospital, loads the figures and opens the
 * canvas. Opening and closing both pass through ToggleMenu, which keeps canvas, camera and input
 * in step and then raises the static event. The request for more apps is answered later, through
 * the advert callbacks hooked up in OnAwake. A separate small component at the end shows the
 * player's id elsewhere and shares no state with the menu.
 */
#include "game/meta_screens/settings/hospital_info_logic.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/base/device.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/flow/hospital_flow_manager.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/pop_ups/name_pop_up_models.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/meta_support.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/missions/statistics/statistic_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/services/consent/didomi_sdk_controller.h"
#include "game/services/platform/social_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game {

namespace {

constexpr const char* c_playerIdKey = "SettingsMenu/Label_PlayerID";
constexpr const char* c_deviceIdKey = "SettingsMenu/Label_DeviceID";
constexpr const char* c_dmVersionKey = "SettingsMenu/Label_DMVersion";
constexpr const char* c_gameVersionKey = "SettingsMenu/Label_GameVersion";
constexpr const char* c_maxReputationLevel = "StaffInfo/Staff_Info_Training_Max_Level";

// A type of its own, so that Slot looks this event up by a key that no other Event<bool> uses.
struct CanvasToggled {
  Event<bool> event;
};

// An empty id means that the tap is heard but not reported to analytics.
void Click(const std::string& analyticsId = {}) {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  if (!analyticsId.empty()) AnalyticsManager::UIElementClicked(analyticsId);
}

std::string Statistic(StatisticValues type, const std::string& hospitalId = {}) {
  return meta::Amount(StatisticManager::getIdValue(type, hospitalId));
}

}  // namespace

Event<bool>& HospitalInfoLogic::OnHospitalInfoCanvasToggled() { return Slot<CanvasToggled>().event; }

void HospitalInfoLogic::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, HospitalInfoCanvas, HospitalInfoAnimator, ReputationRankValue, HospitalNameValueText,
         HospitalLogoValue, TotalCashValue, NumberOfRoomsValue, NumberOfStaffValue, NumberOfPatientDischargedValue,
         NumberOfPatientLostValue, NumberOfCurrentPatientsContainer, NumberOfCurrentPatientsValue,
         NumberOfCurrentBedsContainer, NumberOfCurrentBedsValue, _playerHospitalTitleText, _defaultHospitalNameText,
         _playerHospitalChangeText, _playerHospitalCancelText, _contactUsUrl, _termsOfUseUrl, _creditsGroup,
         _playerIdLabel, _deviceIdLabel, _DMLabel, _gameVersionLabel, ToggleMusic, ToggleSfx, _tutorialButton);
  METHODS(fields, OnBackButton, OnToggleMusic, OnToggleSfx, ToggleCredits, OnContactUsButton, OnMoreAppsButtonOnClick,
          OnFacebookClick, OnTermsOfUseButton, OnPrivacyPolicyButton, OnAchievementButton, OnTutorialListButton,
          OnHospitalNameChangeButton, OnCopyDeviceID, OnCopyPlayerID);
}

// Both callbacks carry an ad type, so the handlers have to filter for MoreApps themselves. They
// are what completes the request made in RequestMoreAppsIfOnline.
void HospitalInfoLogic::OnAwake() {
  AdvertisementCallbacks& adverts = Nexaro::Instance()->AdvertisementCallbacks;
  adverts.OnAdAvailable.Add(this, &HospitalInfoLogic::OnAdAvailable);
  adverts.OnAdNotAvailable.Add(this, &HospitalInfoLogic::OnAdNotAvailable);
}

void HospitalInfoLogic::Init(Ref<HospitalMainViewController> controller) {
  _sceneController = controller;
  HospitalInfoCanvas->SetEnabled(false);
  controller->IsHospitalView = true;  // The scene may have been left with the menu open.
  controller->ToggleHospitalCamera(false, true);
}

bool HospitalInfoLogic::IsActive() const { return HospitalInfoCanvas->IsEnabled(); }

void HospitalInfoLogic::showMenu() {
  // Every hospital binds the menu as it loads, so the last of them need not be the one on screen.
  if (const auto active = ActiveHospital()) _sceneController = active;
  // Has to follow the rebinding above, because the hospital id for the figures is read from
  // _sceneController.
  InitializeData();
  ToggleMenu(true);
  PlayerTopBarLogic::Instance()->ToggleHospitalInfo(false);
  // Comes last, after ToggleMenu has set the visibility of the tutorial button, so that nothing in
  // this method overrides what the gating decides.
  ApplyStoryGating(*this);
}

// Goes back one level for each press: with the credits open only they close and the menu stays. In
// that case ToggleCredits also plays its own click and reports SETT_005, in addition to the
// INFO_001 sent below.
void HospitalInfoLogic::OnBackButton() {
  PlaySound(AudioEventsType::ButtonAccept_B);
  if (_creditsGroup->IsActiveSelf()) {
    ToggleCredits(false);
  } else {
    PlayerTopBarLogic::Instance()->ToggleHospitalInfo(true);
    ToggleMenu(false);
  }
  AnalyticsManager::UIElementClicked("INFO_001");
  _sceneController->IsHospitalView = true;
}

// The camera gets the opposite of the menu, so the hospital camera is switched off while the menu
// is open. Settings are read again at each opening, which picks up changes made elsewhere in the
// meantime.
void HospitalInfoLogic::ToggleMenu(bool enable) {
  HospitalInfoCanvas->SetEnabled(enable);
  _sceneController->ToggleHospitalCamera(!enable, true);
  const auto input = InputManager::Instance();
  if (enable) {
    HospitalInfoAnimator->Restart();
    if (_sceneController->gridLogic) _sceneController->gridLogic->ZoomOutInstantly();
    input->DeactivateInput(true);
    InitializeSettings();
    TutorialManager::Instance()->RequestTutorialOnScreenLoad(TutorialId::InfoScreen);
  } else if (!input->IsInputActive()) {
    // Reached only if input is still off, so input that something else has already switched on is
    // not activated a second time.
    input->ActivateInput();
  }
  // Raised last, so that listeners find the canvas, the camera and the input already in their new
  // state.
  OnHospitalInfoCanvasToggled()(enable);
}

// Setting a switch can fire its change handler, and those handlers flip the sound instead of
// setting it. Without the flag, a profile with music off and a switch that stands at on would turn
// the music back on just by opening the menu. The flag therefore goes down before the first
// SetIsOn and up again after the last step.
void HospitalInfoLogic::InitializeSettings() {
  _isInitialized = false;
  ToggleMusic->SetIsOn(Profile().IsMusicEnabled);
  ToggleSfx->SetIsOn(Profile().IsSfxEnabled);
  _playerIdLabel->SetText(Format(Translate(c_playerIdKey), Nexaro::Instance()->GetNexaroUserId()));
  _deviceIdLabel->SetText(Format(Translate(c_deviceIdKey), Nexaro::Instance()->GetDeviceId()));
  _DMLabel->SetText(Format(Translate(c_dmVersionKey), InitializationManager::Instance()->AbVersion));
  _gameVersionLabel->SetText(Format(Translate(c_gameVersionKey), InitializationManager::GameVersion()));
  _tutorialButton->SetActive(TutorialManager::Instance()->EnableDisplayTutorial);
  _isInitialized = true;
}

// At the top level there is no next level to look up, so a fixed text replaces the progress.
// Otherwise a player at level 4 with 350 reputation, where the row of level 5 asks for 500, sees
// 350/500. If that row is missing, the label keeps the text it had.
void HospitalInfoLogic::InitializeData() {
  if (ReputationHandler::PlayerIsAtMaxLevel()) {
    ReputationRankValue->SetText(Translate(c_maxReputationLevel));
  } else if (const auto next = Design().PlayerLevelDataMap.Get(PlayerLevel() + 1)) {
    ReputationRankValue->SetText(meta::Amounts(ReputationHandler::GetReputation(), next->levelreputationrequirement));
  }
  const std::string& hospitalId = _sceneController->hospitalId;
  TotalCashValue->SetText(meta::Amount(Profile().SoftCurrencyData.currency_collected));
  // Staff and rooms are asked for with this hospital's id, while the two patient figures below are
  // asked for without one.
  NumberOfStaffValue->SetText(Statistic(StatisticValues::TotalStaff, hospitalId));
  NumberOfRoomsValue->SetText(Statistic(StatisticValues::TotalDepartments, hospitalId));
  NumberOfPatientLostValue->SetText(Statistic(StatisticValues::FailedOperations));
  NumberOfPatientDischargedValue->SetText(Statistic(StatisticValues::PatientsDischarged));

  // There are no flow figures in an event world, and a hospital may have no flow manager. Both
  // containers are then hidden, so that numbers from an earlier opening do not stay on show.
  const auto flow = InEventWorld() ? nullptr : HospitalFlowManager::FlowManager(hospitalId);
  NumberOfCurrentPatientsContainer->SetActive(flow != nullptr);
  NumberOfCurrentBedsContainer->SetActive(flow != nullptr);
  if (flow) {
    NumberOfCurrentPatientsValue->SetText(meta::Amounts(flow->CurrentPatients, flow->TotalPatients));
    NumberOfCurrentBedsValue->SetText(meta::Amounts(flow->OccupiedBeds, flow->TotalBeds));
  }
  RefreshHospitalCustomInfo();
}

// Also runs when a new name is accepted in the name pop-up, which is why it is kept apart from
// InitializeData. A hospital without a name of its own gets the translated default text, and a
// logo id without a row leaves the present picture in place.
void HospitalInfoLogic::RefreshHospitalCustomInfo() {
  const std::string name = HospitalHelper::GetHospitalName(_sceneController->hospitalId, true);
  HospitalNameValueText->SetText(name.empty() ? Translate(_defaultHospitalNameText) : name);
  const auto logo = Design().HospitalLogoDataMap.Get(HospitalHelper::GetLogoId(_sceneController->hospitalId));
  if (logo) LoadPicture(HospitalLogoValue, logo->stringvalue);
}

void HospitalInfoLogic::OnHospitalNameChangeButton() {
  const auto model = std::make_shared<ChooseHospitalSettingPopUpModel>();
  // Gives the pop-up a way back into this menu's public methods, such as
  // DisplayHospitalNameChange.
  model->HospitalInfo = this;
  PopUps().ShowPopUp(model);
  Click();
}

// The target need not be the hospital whose figures are showing. Accepting calls
// RefreshHospitalCustomInfo, which reads the bound hospital again, so the visible name changes
// only if that is the one renamed. Button and title texts are handed over as keys, not as
// translated text.
void HospitalInfoLogic::DisplayHospitalNameChange(const std::string& targetHospitalId) {
  const auto model = std::make_shared<HospitalNamePopUpModel>();
  model->HospitalId = targetHospitalId;
  model->buttonAcceptTextKey = _playerHospitalChangeText;
  model->buttonDeniedTextKey = _playerHospitalCancelText;
  model->titleTextKey = _playerHospitalTitleText;
  model->DefaultHospitalName = HospitalHelper::GetDefaultHospitalName(targetHospitalId);
  model->EnableNameChange = true;
  model->onAcceptAction = {this, &HospitalInfoLogic::RefreshHospitalCustomInfo};
  PopUps().ShowPopUp(model);
}

// AudioManager is told to flip, not which value to take, so each call has to stand for one real
// change by the player. The guard drops the calls that come from InitializeSettings.
void HospitalInfoLogic::OnToggleMusic() {
  if (!_isInitialized) return;
  AudioManager::Instance()->ToggleMusic();
  Click("SETT_003");
}

// Guarded for the same reason as OnToggleMusic.
void HospitalInfoLogic::OnToggleSfx() {
  if (!_isInitialized) return;
  AudioManager::Instance()->ToggleSfx();
  Click("SETT_002");
}

// Opening and closing the credits sound the same and report the same id.
void HospitalInfoLogic::ToggleCredits(bool toggle) {
  _creditsGroup->SetActive(toggle);
  Click("SETT_005");
}

void HospitalInfoLogic::OnContactUsButton() {
  Nexaro::Instance()->ShowHelpCenterWebview(_contactUsUrl);
  Click("SETT_006");
}

void HospitalInfoLogic::OnMoreAppsButtonOnClick() {
  // The overlay counts its shows, so a check that is cut short must give its own back.
  if (_connectionCheck.IsRunning()) InitializationManager::Instance()->HideServerLoadingOverlay();
  // IsRunning has to be asked before Stop. Counting the overlay's shows over two quick taps: the
  // first makes 1, the second gives it back to 0, the new check makes 1 again and its end returns
  // to 0. Without the hide above, the count would stay at 1 and the overlay would remain.
  _connectionCheck.Stop();
  _connectionCheck = StartRoutine(RequestMoreAppsIfOnline());
  Click("SETT_007");
}

// Waits for the connection test before reading ServerIsOffline, so the flag reflects this test and
// not an older one. When online it only sends the request; the result arrives in OnAdAvailable or
// OnAdNotAvailable.
Routine HospitalInfoLogic::RequestMoreAppsIfOnline() {
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  co_await WebRequestManager::Instance()->connectionTest();
  if (WebRequestManager::Instance()->ServerIsOffline) {
    const auto model = std::make_shared<InternetNotConnectedPopUpModel>();
    model->onDeclineAction = [] {
      PopUps().CloseCurrentPopUp();
      PopUps().CloseCurrentPopUp();
    };
    PopUps().ShowPopUp(model);
  } else {
    Nexaro::Instance()->RequestMoreApps();
  }
  // Stands after both branches, so the show at the top is matched whether the test found a
  // connection or not.
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

// Second half of the more-apps request: the adverts are played only once they are reported as
// ready.
void HospitalInfoLogic::OnAdAvailable(EnumAdType adType) {
  if (adType == EnumAdType::MoreApps) Nexaro::Instance()->PlayMoreApps();
}

// Tells the player that there is nothing to show, since the tap would otherwise have no visible
// result. Other ad types are left alone.
void HospitalInfoLogic::OnAdNotAvailable(EnumAdType adType) {
  if (adType != EnumAdType::MoreApps) return;
  const auto& keys = Localization::Constants();
  const auto model = std::make_shared<PopUpModel>(PopUpSceneIndex::BasePopUp);
  model->titleTextKey = keys.NoMoreGamesAvailableTitle;
  model->descriptionTextKey = keys.NoMoreGamesAvailableDescription;
  model->buttonAcceptTextKey = keys.ConfirmKey;
  PopUps().ShowPopUp(model);
}

void HospitalInfoLogic::OnFacebookClick() {
  Scenes().AddSceneAsync(std::make_shared<SocialHubSceneModel>(), {.closeLastAdditiveScene = true});
}

void HospitalInfoLogic::OnTermsOfUseButton() { Slot<Device>().OpenUrl(_termsOfUseUrl); }

// Opens the consent tool's own preferences instead of a web page, unlike the terms of use.
void HospitalInfoLogic::OnPrivacyPolicyButton() { DidomiSdkController::Instance()->ShowPreferences(); }

void HospitalInfoLogic::OnAchievementButton() {
  SocialManager::Instance()->showAchievements();
  Click();
}

void HospitalInfoLogic::OnTutorialListButton() {
  Scenes().AddSceneAsync(std::make_shared<TutorialListSceneModel>());
  Click();
}

// Copies the bare id and not the label's text, which has the translated caption around it.
void HospitalInfoLogic::OnCopyDeviceID() { Slot<Device>().SetClipboard(Nexaro::Instance()->GetDeviceId()); }

void HospitalInfoLogic::OnCopyPlayerID() { Slot<Device>().SetClipboard(Nexaro::Instance()->GetNexaroUserId()); }

void PlayerIdTappableBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _playerIdLabel);
  METHODS(fields, OnCopyPlayerID);
}

void PlayerIdTappableBehaviour::OnCopyPlayerID() { Slot<Device>().SetClipboard(_playerId); }

void PlayerIdTappableBehaviour::OnStart() { StartRoutine(ShowWhenKnown()); }

// Asks once a frame, without a time limit, until both the social user id and the player id are
// there. As _playerId starts out empty, the loop runs at least once. The group is made invisible
// meanwhile and its own alpha is remembered, so a group laid out at 0.8 goes to 0 and then back to
// 0.8.
Routine PlayerIdTappableBehaviour::ShowWhenKnown() {
  const auto group = object->GetOrAddComponent<CanvasGroup>();
  const float alpha = std::exchange(group->alpha, 0.0f);
  while (SocialManager::Instance()->UserId().empty() || _playerId.empty()) {
    _playerId = Nexaro::Instance()->GetNexaroUserId();
    co_await NextFrame();
  }
  // No wait lies between showing the group and setting the text, so the label's earlier text is
  // not seen.
  group->alpha = alpha;
  _playerIdLabel->SetText(Format(Translate(c_playerIdKey), _playerId));
}

}  // namespace game

/*
 * Shows and hides the pause menu and passes on what its buttons do. Resume and exit go to the
 * owner through actions, while the music and sound switches go to `AudioManager`. `Init` has to
 * run first: it hides the menu, copies the profile's settings into the switches and then lets
 * their handlers act.
 */
#include "game/time_management/pop_ups/pause_screen_logic.h"

#include "engine/ui/widgets.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/time_management/items/resources.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game::nursery {

namespace {

void PlayClick() { TMAudioManager::PlaySFX(AudioEventsType::ButtonSelectSurgery); }

}  // namespace

void TimeManagementPauseScreenLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, pauseObj, pauseCanvas, ToggleMusic, ToggleSfx);
  OPTIONAL_FIELDS(fields, tutorialButton, DebugButton);
  METHODS(fields, OnResumeButton, OnExitButton, OnToggleMusic, OnToggleSfx);
}

void TimeManagementPauseScreenLogic::Init() {
  ToggleMenu(false);
  // Without a profile manager the switches keep the state they already have.
  if (ProfileManager::Instance()) {
    ToggleMusic->SetIsOn(Profile().IsMusicEnabled);
    ToggleSfx->SetIsOn(Profile().IsSfxEnabled);
  }
  const auto tutorials = TutorialManager::Instance();
  if (tutorialButton) tutorialButton->SetActive(tutorials && tutorials->EnableDisplayTutorial);
  if (DebugButton) DebugButton->SetActive(false);
  // Set last, so that a handler raised by `SetIsOn` above returns early instead of flipping the
  // setting that was just read.
  _isInitialized = true;
}

void TimeManagementPauseScreenLogic::ToggleMenu(bool enable) {
  pauseObj->SetActive(enable);
  pauseCanvas->SetEnabled(enable);
}

void TimeManagementPauseScreenLogic::OnResumeButton() {
  PlayClick();
  // Runs while the menu is still up, so a handler that asks `isToggled` gets true.
  onResume();
  ToggleMenu(false);
}

void TimeManagementPauseScreenLogic::OnExitButton() {
  PlayClick();
  onExit();
}

void TimeManagementPauseScreenLogic::OnToggleMusic() {
  if (!_isInitialized || !AudioManager::Instance()) return;
  AudioManager::Instance()->ToggleMusic();
  PlayClick();
}

void TimeManagementPauseScreenLogic::OnToggleSfx() {
  if (!_isInitialized || !AudioManager::Instance()) return;
  AudioManager::Instance()->ToggleSfx();
  // Comes after the switch, so the click is requested under the new setting.
  PlayClick();
}

}  // namespace game::nursery

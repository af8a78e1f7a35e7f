/*
 * Opens and closes the pause menu and passes its buttons on to the scene controller and the audio
 * manager. Init must run before the buttons are used, since it stores the controller and brings
 * both sound switches in line with the profile.
 */
#include "game/surgery/screens/pause_screen_logic.h"

#include "engine/ui/widgets.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"
#include "game/tutorial/pages/tutorial_manager.h"

namespace game {
namespace {

void Click(const char* elementId) {
  PlaySound(AudioEventsType::ButtonSelectSurgery);
  AnalyticsManager::UIElementClicked(elementId);
}

}  // namespace

void PauseScreenLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, pauseObj, pauseCanvas, ToggleMusic, ToggleSfx, _gameObjectsToDeactivateByMainThread);
  OPTIONAL_FIELDS(fields, tutorialButton);
  METHODS(fields, OnResumeButton, OnExitButton, OnToggleMusic, OnToggleSfx);
}

void PauseScreenLogic::Init(Ref<BriefSceneController> controller) {
  ToggleMenu(false);
  _sceneController = controller;
  // Set without notification, because a change event would reach OnToggleMusic and flip the
  // setting just read.
  ToggleMusic->SetIsOnWithoutNotify(Profile().IsMusicEnabled);
  ToggleSfx->SetIsOnWithoutNotify(Profile().IsSfxEnabled);
  for (const auto& elements : _gameObjectsToDeactivateByMainThread) elements->TryToDeactivate();
  if (tutorialButton) tutorialButton->SetActive(TutorialManager::Instance()->EnableDisplayTutorial);
}

void PauseScreenLogic::ToggleMenu(bool on) {
  pauseObj->SetActive(on);
  pauseCanvas->SetEnabled(on);
}

void PauseScreenLogic::OnResumeButton() {
  Click("PAUS_001");
  ToggleMenu(false);
  _sceneController->resumeOperation();
}

// Leaves the menu open and lets the controller decide what happens next.
void PauseScreenLogic::OnExitButton() {
  Click("PAUS_002");
  _sceneController->OnTryToExitOperation();
}

void PauseScreenLogic::OnToggleMusic() {
  // Flips the setting without passing the switch's position, so the two agree only because Init
  // started them equal. The same holds for the effects switch.
  AudioManager::Instance()->ToggleMusic();
  Click("PAUS_004");
}

void PauseScreenLogic::OnToggleSfx() {
  AudioManager::Instance()->ToggleSfx();
  Click("PAUS_003");
}

}  // namespace game

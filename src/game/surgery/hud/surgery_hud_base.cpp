/*
 * Joins the life counter, pause button, blackout and feedback of a surgery HUD to the scene that
 * runs the operation. InitLife has to come first: it stores the scene and sets up the life label,
 * to which the life and error calls are then forwarded.
 */
#include "game/surgery/hud/surgery_hud_base.h"

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/hud/feedback_logic.h"
#include "game/surgery/hud/life_label_logic.h"

namespace game {

void SurgeryHudBase::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, lifeLabelLogic, blackOutImage, _pauseButton, _lifeObject, _lifeAnimator, _timeBar, _feedbackLogic);
  METHODS(fields, showPauseScreen);
}

void SurgeryHudBase::InitLife(Ref<BriefSceneController> scene) {
  // The scene is stored before the pause button appears, because showPauseScreen calls through it
  // without a test.
  _sceneController = scene;
  _lifeObject->SetActive(true);
  _pauseButton->SetActive(true);
  lifeLabelLogic->Init(*scene, {}, {scene, &BriefSceneController::ShowFailOperationScreen},
                       {scene, &BriefSceneController::OnLiveLow});
  _lifeAnimator->SetTrigger("Start");
  _lifeAnimator->SetBool("IsTimeOut", false);
}

void SurgeryHudBase::RefreshLife(Ref<BriefSceneController> scene) { lifeLabelLogic->RefreshLifePoints(*scene); }

// Overwrites both counts instead of adding to them, and leaves the other HUD as it was.
void SurgeryHudBase::TakeLifeFrom(const SurgeryHudBase& other) {
  lifeLabelLogic->forceCurrentLife(other.GetRemainingLifePoints());
  lifeLabelLogic->forceErrorCount(other.getErrors());
}

int SurgeryHudBase::GetRemainingLifePoints() const { return lifeLabelLogic->getRemainingLife(); }

int SurgeryHudBase::getErrors() const { return lifeLabelLogic->getErrors(); }

void SurgeryHudBase::AddToErrorCount() { lifeLabelLogic->increaseErrorCount(); }

// Nothing here limits how often life is lost, so a caller that wants a cooldown must test for it
// first. The animation is triggered even by the hit that ends life.
bool SurgeryHudBase::Damage() {
  _lifeAnimator->SetTrigger("Mistake");
  return lifeLabelLogic->damageLife();
}

// Touches only the alpha, so the image keeps its tint.
void SurgeryHudBase::setBlackOutAlpha(float alpha) { blackOutImage->color.a = alpha; }

void SurgeryHudBase::showPauseScreen() {
  PlaySound(AudioEventsType::ButtonPause);
  _sceneController->pauseOperation();
  AnalyticsManager::UIElementClicked("HUDD_001");
}

void SurgeryHudBase::ShowTooEarlyBadFeedback() { _feedbackLogic->ShowTooEarlyBadFeedback(); }

void SurgeryHudBase::ShowTooLateBadFeedback() { _feedbackLogic->ShowTooLateBadFeedback(); }

}  // namespace game

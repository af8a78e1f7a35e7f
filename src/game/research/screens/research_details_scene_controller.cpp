/*
 * Takes the research details scene from opening to closing and leaves the node's own content to
 * the canvas in _uiLogic. InitSequence gives the canvas its model, OnFocus refreshes it, and
 * OnDispose switches it off and ends its campaign subscription. The base class takes part in each
 * step: first on focus, last on opening, leaving and closing.
 */
#include "game/research/screens/research_details_scene_controller.h"

#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/scene_sounds.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/research/screens/research_details_main_canvas_logic.h"
#include "game/research/screens/research_helper.h"
#include "game/store/consumables/consumable_manager.h"

namespace game {

void ResearchDetailsSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _uiLogic, _sceneIntroAnimator, _onBackTransitionClickSfx);
}

Routine ResearchDetailsSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  _researchModel = std::dynamic_pointer_cast<ResearchDetailSceneModel>(model);
  // A null model or one of another type is replaced by a default one, because the lines below read
  // through the pointer.
  if (!_researchModel) _researchModel = std::make_shared<ResearchDetailSceneModel>();
  Scenes().ToggleLastSceneCamera(this, false);
  if (_uiLogic) {
    _uiLogic->Init(this, _researchModel);
  } else {
    GameLog::LogError("ResearchDetailsMainCanvasLogic is unassigned, null reference error.");
  }
  ResearchHelper::SetUpTopBars(_researchModel->sceneController, "ResearchDetailSceneModel");
  _sceneIntroAnimator->SetEnabled(true);
  co_await SceneController::InitSequence(_researchModel);
}

void ResearchDetailsSceneController::OnFocus() {
  SceneController::OnFocus();
  _uiLogic->UpdateResearchNodeRequirementStatus();
  PlayerTopBarLogic::Instance()->ToggleResourceItemsInfo(true);
}

void ResearchDetailsSceneController::OnBackTransition() {
  if (_backTransitionDisabled) return;
  _onBackTransitionClickSfx->PlaySFX();
  SceneController::OnBackTransition();
}

Routine ResearchDetailsSceneController::OnDispose() {
  _uiLogic->SetActive(false);
  // Undoes the Add in the canvas's Init; without it the end of a campaign would still call a
  // canvas that has been closed.
  ConsumableManager::Instance()->campaignEndAction.Remove(_uiLogic,
                                                          &ResearchDetailsMainCanvasLogic::SetRewardWithBonuses);
  ToggleTopBarInteractions(true);
  co_await SceneController::OnDispose();
}

void ResearchDetailsSceneController::ToggleTopBarInteractions(bool enable) {
  // Does nothing before InitSequence has set the model, or when the model carries no
  // sceneController.
  if (_researchModel && _researchModel->sceneController) PlayerTopBarLogic::Instance()->ToggleButtons(enable);
}

}  // namespace game

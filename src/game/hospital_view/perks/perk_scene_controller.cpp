/*
 * Runs the perk screen from its opening to its closing. InitSequence first makes sure that the
 * department has a perk, then builds one page after another under a loading overlay. From then on
 * the scroll view leads: each page change updates the title, the progress toggles and the next
 * button. Input is switched off after loading and restored on disposal, and the page callback is
 * removed on the way out.
 */
#include "game/hospital_view/perks/perk_scene_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/page_view.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/perks/perk_common_item_handler.h"
#include "game/hospital_view/perks/perk_scene_model.h"
#include "game/profile/records/hospital_records.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

void PerkSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _progressStepsParent, _perkScreenTitleLabel, _buttonNext, _buttonPrevious, _perkParent, _loader,
         _perkDisplayPrefab, _perkScroll);
  METHODS(fields, onButtonPressed);
}

Routine PerkSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  sceneModel = model;
  _perksSceneModel = std::dynamic_pointer_cast<PerkSceneModel>(model);
  // Checked before anything else, since the rest of the setup reads the model and the perk row
  // without testing them.
  if (!FindPerk()) {
    GameLog::LogWarning("The perk screen needs a department that has a perk");
    object->hidden = true;
    // Closing has to wait for running transitions, so it gets a routine of its own and this one
    // can end at once.
    StartRoutine(CloseWhenPossible());
    co_return;
  }
  // Inactive toggles are collected too, because resetProgressSteps decides which of them are
  // shown.
  _progressSteps = _progressStepsParent->GetComponentsInChildren<Toggle>(Search::IncludeInactive);
  DisplayCurrentPerkLevel(1);
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  // The overlay stays up until every page has finished loading.
  co_await LoadPerks();
  InitializationManager::Instance()->HideServerLoadingOverlay();
  // Comes after LoadPerks because it passes on the list of finished pages.
  VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::PerkScreen, {}, {}, {}, _instancedPerkViews);
  IsInitialized = true;
}

// Besides answering, it stores the perk row and the department's name for the rest of the screen.
// A missing description is no failure: the name then stays empty.
bool PerkSceneController::FindPerk() {
  if (!_perksSceneModel || !_perksSceneModel->DepartmentData || !_perksSceneModel->DepartmentLogic) return false;
  _perksData =
      Design().PerkEntriesDataMap.Get(Design().GetPerkIDforDepartmentType(_perksSceneModel->DepartmentData->Type));
  if (!_perksData) return false;
  if (const auto description = Design().DepartmentDescriptionsDataMap.Get(_perksData->departmenttype)) {
    _departmentName = Translate(description->departmentname);
  }
  return true;
}

Routine PerkSceneController::CloseWhenPossible() {
  co_await TransitionsOver();
  Scenes().CloseAdditiveScene(this);
}

// Each page is awaited before the next is created, so the list keeps the order of the perk levels.
// The scroll view's buttons and callback are attached only once all pages exist.
Routine PerkSceneController::LoadPerks() {
  for (int index = 0; index < std::ssize(_perksData->perkvalues); ++index) {
    const auto page = Instantiate<PerkCommonItemHandler>(_perkDisplayPrefab, _perkParent);
    co_await page->Initialize(_perksData, _perksSceneModel, index, _loader, this);
    _instancedPerkViews.push_back(page);
  }
  _perkScroll->SetButtons(_buttonNext, _buttonPrevious);
  _perkScroll->onPageChange.Add(this, &PerkSceneController::OnPageChange);
  resetProgressSteps();
  // Kept so that OnPageChange can notice when the number of pages differs from the one after
  // loading.
  _initialPages = _perkScroll->PageCount();
}

void PerkSceneController::DisplayCurrentPerkLevel(int level) {
  _perkScreenTitleLabel->SetText(_departmentName + " | " +
                                 Format(Translate(Localization::Constants().PerkLevelTitle), level));
}

// Pages count from 0 and the title from 1, so page 2 is titled as level 3.
void PerkSceneController::OnPageChange(int page) {
  DisplayCurrentPerkLevel(page + 1);
  if (_perkScroll->PageCount() != _initialPages) resetProgressSteps();
  // Guards the index below: with three toggles, page 3 is the first to be refused.
  if (page >= std::ssize(_progressSteps)) {
    return GameLog::LogErrorFormat("You have :{0} steps in the UI, and are trying to access: {1}!",
                                   _progressSteps.size(), page);
  }
  _progressSteps[page]->SetIsOn(true);
  refreshFinalButton(page);
}

// Shows as many toggles as there are pages: five toggles and three pages leave 0 to 2 visible. It
// also marks the first one and sets the next button as for page 0.
void PerkSceneController::resetProgressSteps() {
  for (int page = 0; page < std::ssize(_progressSteps); ++page)
    _progressSteps[page]->SetActive(page < _perkScroll->PageCount());
  if (!_progressSteps.empty()) _progressSteps[0]->SetIsOn(true);
  refreshFinalButton(0);
}

// The last page has nothing after it: with three pages the button disappears on page 2, and with a
// single page at once.
void PerkSceneController::refreshFinalButton(int page) { _buttonNext->SetActive(page != _perkScroll->PageCount() - 1); }

void PerkSceneController::onButtonPressed() { PlaySound(AudioEventsType::ButtonAccept_G); }

// Paired with ActivateInput in OnDispose; dropping either one would leave input in the wrong
// state.
Routine PerkSceneController::OnPostLoading() {
  InputManager::Instance()->DeactivateInput(true);
  co_return;
}

Routine PerkSceneController::OnDispose() {
  InputManager::Instance()->ActivateInput();
  co_await SceneController::OnDispose();
}

// An open pop-up takes the back action first, and the screen stays. Only without one does the
// screen unhook its page callback and close the additive scene.
void PerkSceneController::OnBackTransition() {
  if (PopUps().IsAnyActivePopUp()) return PopUps().CloseCurrentPopUp(true);
  PlaySound(AudioEventsType::ButtonSelectHospital);
  _perkScroll->onPageChange.RemoveAll(this);
  if (Scenes().IsAnyAdditiveSceneActive()) Scenes().CloseCurrentAdditiveScene();
}

}  // namespace game

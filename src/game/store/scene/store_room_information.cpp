/*
 * Builds the screen that explains a department: a heading, a description and one numbered item per
 * step, each with a picture loaded in the background. The controller passes the model's department
 * type to the extended handler, which looks up the design row and creates a step handler for each
 * step. Every component checks its references once on creation and stores the result in
 * _missingRef, which turns its later initialization into a no-op. The panel starts transparent and
 * fades in once the items have been laid out.
 */
#include "game/store/scene/store_room_information.h"

#include "engine/ui/canvas.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/store/store_support.h"

namespace game {

namespace {

// One entry of the check below: whether the reference is set, and the name and type to log if it
// is not.
struct Reference {
  bool isSet;
  std::string_view name;
  std::string_view type;
};

// Logs each reference that is not set, and answers whether there was one.
bool AnyMissing(std::initializer_list<Reference> references) {
  bool missing = false;
  for (const auto& [isSet, name, type] : references) {
    if (!isSet) GameLog::LogErrorFormat("Missing {0} {1}", name, type);
    // Accumulates instead of returning early, so one run logs all the gaps: with the first and
    // third of three references unset, two errors appear and the answer is true.
    missing |= !isSet;
  }
  return missing;
}

}  // namespace

void DepartmentStepDescriptionHandler::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _stepNumber, _stepImage, _stepDesc);
  // The loading indicator is optional, so it is left out of the check in OnCreate.
  OPTIONAL_FIELDS(fields, _loadingLoop);
}

void DepartmentStepDescriptionHandler::OnCreate() {
  _missingRef = AnyMissing({{bool(_stepNumber), "Step Number", "Text"},
                            {bool(_stepImage), "Step Image", "Image"},
                            {bool(_stepDesc), "Step Desc", "Text"}});
}

void DepartmentStepDescriptionHandler::Init(int step, const DepartmentDescriptionEntry& row) {
  if (_missingRef) return;
  // Steps count from 0 here and from 1 on screen. For a row with three descriptions, steps 0 to 2
  // pass and show as 1 to 3, while step 3 is logged and leaves the item unfilled.
  if (step < 0 || step >= std::ssize(row.stepdesckeys)) {
    return GameLog::LogErrorFormat(
        "Given step if larger than the number of available steps in {0}, step: {1}, length: {2}",
        "DepartmentDescriptionEntry", step, row.stepdesckeys.size());
  }
  _stepNumber->SetText(std::to_string(step + 1));
  store::WriteTerm(_stepDesc, row.stepdesckeys[step]);
  // Pictures are a separate list that may be shorter than the descriptions. The number and text
  // are already written by now, so such a step merely goes without its picture.
  if (step >= std::ssize(row.stepimagename))
    return GameLog::LogErrorFormat("Step {0} of {1} has no picture", step, row.departmenttype);
  StartRoutine(LoadStepImage(row.stepimagename[step], row.stepimagebundle));
}

Routine DepartmentStepDescriptionHandler::LoadStepImage(std::string assetName, std::string bundle) {
  ShowPart(_loadingLoop);
  // A clear colour hides the image while its asset loads; white then shows the picture untinted.
  _stepImage->color = Color::Clear();
  co_await AssetLoaderAsyncOperation::LoadAssetOntoImage(_stepImage, assetName, bundle);
  _stepImage->color = Color::White();
  ShowPart(_loadingLoop, false);
}

void DepartmentExtendedDescriptionHandler::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _departmentName, _departmentDescription, _stepsContainer, _stepItemPrefab);
}

void DepartmentExtendedDescriptionHandler::OnCreate() {
  _missingRef = AnyMissing({{bool(_departmentName), "Department Name", "Text"},
                            {bool(_departmentDescription), "Department Description", "Text"},
                            {bool(_stepsContainer), "Step Container", "Object"},
                            {bool(_stepItemPrefab), "Step Item Prefab", "Template"}});
}

void DepartmentExtendedDescriptionHandler::Init(DepartmentType type) {
  if (_missingRef) return;
  const auto row = Design().DepartmentDescriptionsDataMap.Get(type);
  if (!row)
    return GameLog::LogErrorFormat("Couldn't find a {0} for the given type: {1}", "DepartmentDescriptionEntry", type);
  store::WriteTerm(_departmentName, row->departmentname);
  store::WriteTerm(_departmentDescription, row->departmentdescription);
  // The count comes from stepcount, not from the length of the description list, so each item
  // checks its own index.
  for (int step = 0; step < row->stepcount; ++step) {
    Instantiate<DepartmentStepDescriptionHandler>(_stepItemPrefab, _stepsContainer)->Init(step, *row);
  }
}

void StoreRoomInformationController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _descriptionHandler, _backButtonObj, _stepContainer, _containerPanel);
}

void StoreRoomInformationController::OnCreate() {
  _missingRef = AnyMissing({{bool(_descriptionHandler), "Description Handler", "DepartmentExtendedDescriptionHandler"},
                            {bool(_backButtonObj), "Back Button Obj", "Object"},
                            {bool(_stepContainer), "Step Container", "RectTransform"},
                            {bool(_containerPanel), "_containerPanel", "CanvasGroup"}});
  // Invisible from the start, so the unfilled panel does not show before InitializeData fades it
  // in.
  if (_containerPanel) _containerPanel->alpha = 0;
}

Routine StoreRoomInformationController::InitSequence(std::shared_ptr<SceneModel> model) {
  const auto room = std::dynamic_pointer_cast<StoreRoomInformationSceneModel>(model);
  // A model of another type makes the cast null and ends the routine here, as does a screen that
  // is already initialized.
  if (IsInitialized || _missingRef || !room) co_return;
  sceneModel = room;
  co_await InitializeData(room->departmentType);
  IsInitialized = true;
}

Routine StoreRoomInformationController::InitializeData(DepartmentType type) {
  _descriptionHandler->Init(type);
  // Lets the frame that created the step items finish before the layout is rebuilt, so the panel
  // fades in with the items in place.
  co_await EndOfFrame();
  _stepContainer->RebuildLayout();
  co_await store::FadeIn(_containerPanel);
}

void StoreRoomInformationController::OnBackTransition() {
  // Hiding the back button also blocks this transition, so leaving is possible only while the
  // button is active.
  if (!_backButtonObj || !_backButtonObj->IsActiveSelf()) return;
  PlaySound(AudioEventsType::ButtonAccept_A);
  SceneController::OnBackTransition();
}

}  // namespace game

/*
 * Runs the hospital panel that starts a single surgery of a chosen category. Open binds the
 * buttons, locks them by the player's progress in the main story and shows the panel, which takes
 * over camera and input. A tapped button reports its category to the menu, which closes the panel
 * and loads the operation scene with a model describing the surgery. ToggleMenu is the common way
 * in and out, so camera and input change hands together.
 */
#include "game/surgery/free_play/surgery_menu_logic.h"

#include "engine/animation/animator.h"
#include "engine/input/input.h"
#include "engine/ui/widgets.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_main_view_model.h"

namespace game {
namespace {

// Finds the analytics id by a linear search. A type outside the table, such as NONE, logs an error
// and still gets a usable fallback id.
const char* ElementIdOf(OperationTypes type) {
  using enum OperationTypes;
  constexpr std::pair<OperationTypes, const char*> kIds[] = {{Stitch, "SURG_002"},  {Polyp, "SURG_003"},
                                                             {BoneFix, "SURG_004"}, {ObjectRemoval, "SURG_005"},
                                                             {Tumor, "SURG_006"},   {Brain, "SURG_007"}};
  for (const auto& [category, id] : kIds) {
    if (category == type) return id;
  }
  GameLog::LogError("Unknown operation type entry for analytics!! type: " + EnumName(type));
  return "SURG_000";
}

}  // namespace

void SurgeryButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, buttonType, button, newSurgeryIcon, lockedIcon);
  METHODS(fields, OnButtonClick);
}

// Clears the icon on each opening, because showSurgeryMenu skips locked buttons and would leave an
// old icon on them.
void SurgeryButtonLogic::Init(Ref<SurgeryMenuLogic> menu) {
  _controller = menu;
  ToggleNewSurgeryIcon(false);
}

void SurgeryButtonLogic::ToggleLockedState(bool on) {
  lockedIcon->SetActive(on);
  button->interactable = !on;
}

void SurgeryButtonLogic::OnButtonClick() { _controller->OnButtonClick(buttonType); }

void SurgeryMenuLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, openButton, surgeryMenuCanvas, surgeryMenuAnimator, buttonsConfiguration);
  METHODS(fields, Open, OnBackButton);
}

void SurgeryMenuLogic::OnUpdate() {
  // An open popup keeps the Back key to itself, so one press doesn't close the panel beneath it
  // too.
  if (IsActive() && Slot<Input>().KeyWentDown(Key::Back) && !PopUps().IsAnyActivePopUp()) OnBackButton();
  const auto hospital = ActiveHospital();
  // Without an active hospital the open button keeps its last state.
  if (!hospital) return;
  const int thread = Profile().MainNarrativeThreadByHospital.Get(hospital->hospitalId);
  // One reached category is enough: with minimums 5 and 9, thread 6 shows the button. An empty
  // configuration hides it.
  openButton->SetActive(std::ranges::any_of(
      buttonsConfiguration, [thread](const auto& entry) { return thread >= entry.minMainThreadToActive; }));
}

void SurgeryMenuLogic::Open() {
  // Must come before showing, since ToggleMenu needs _hospital for the camera and the buttons need
  // their controller.
  Init(ActiveHospital());
  showSurgeryMenu(false);
}

void SurgeryMenuLogic::Init(Ref<HospitalMainViewController> hospital) {
  _hospital = hospital;
  ShowPanel(false);
  Scenes().ToggleLastSceneCamera(_hospital, false);
  for (const auto& entry : buttonsConfiguration) entry.button->Init(this);
}

// Locks or opens each category by the story thread. With thread 6 and minimums 5, 6 and 9, the
// first is open, the second is open and marked new, and the third is locked. Forcing opens them
// all, but the new icon still needs an exact match.
void SurgeryMenuLogic::showSurgeryMenu(bool forceShowAllSurgeries) {
  const int thread = BriefSceneController::MainThread();
  for (const auto& [button, minThread] : buttonsConfiguration) {
    const bool locked = !forceShowAllSurgeries && thread < minThread;
    button->ToggleLockedState(locked);
    if (locked) continue;
    button->SetActive(true);
    button->ToggleNewSurgeryIcon(thread == minThread);
  }
  ToggleMenu(true);
}

void SurgeryMenuLogic::ShowPanel(bool show) {
  surgeryMenuCanvas->SetEnabled(show);
  surgeryMenuAnimator->SetActive(show);
}

void SurgeryMenuLogic::ToggleMenu(bool enable) {
  ShowPanel(enable);
  Scenes().ToggleLastSceneCamera(_hospital, !enable);
  const auto input = InputManager::Instance();
  if (enable) {
    input->DeactivateInput(true);
  } else if (!input->IsInputActive()) {
    input->ActivateInput();
  }
}

bool SurgeryMenuLogic::IsActive() const { return surgeryMenuCanvas->IsActiveSelf(); }

void SurgeryMenuLogic::OnDisable() {
  // The canvas is tested first because IsActive dereferences it. ToggleMenu uses the input manager
  // unchecked, so a missing one has to stop the call here, as does a quitting world.
  if (surgeryMenuCanvas && IsActive() && !Slot<World>().IsQuitting() && InputManager::Instance()) ToggleMenu(false);
}

void SurgeryMenuLogic::OnBackButton() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  ToggleMenu(false);
  AnalyticsManager::UIElementClicked("SURG_001");
}

void SurgeryMenuLogic::OnButtonClick(OperationTypes buttonType) {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  const auto model = std::make_shared<OperationMainViewModel>();
  model->operationType = buttonType;
  // Free-play surgeries share one difficulty, taken from the design data rather than from the
  // player's progress.
  model->difficulty = Design().GeneralValue(GeneralDataEntriesId::DefaultGrindingOpDifficulty).intvalue;
  model->isGrindingSurgery = true;
  // Camera and input are handed back before the scene load begins, by the same path as the back
  // button.
  ToggleMenu(false);
  Scenes().menuBeforeOperation = MenuBeforeOperationEnum::Surgeries;
  Scenes().LoadSceneAsync(SceneIndexEnum::OperationScene, model);
  AnalyticsManager::UIElementClicked(ElementIdOf(buttonType));
}

}  // namespace game

/*
 * Answers taps on the player top bar. A button component plays the click sound and passes its type
 * to PlayerTopBarLogic::OnButtonClick, which shows a pop-up, goes through OpenStore or does
 * nothing. The pop-up helpers build a model from the active hospital, the profile or the research
 * offers and hand it to the pop-up manager. OpenStore moves a store that is already on screen to
 * the right tab, or else clears other screens away and starts AddStore, a routine that loads the
 * store scene. A button needs the controller that Init gives it before its first tap.
 */
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/department_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/rooms/cash_limiter_room.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/pop_ups/department_pop_up_models.h"
#include "game/meta_screens/rank/rank_pop_ups.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/research/screens/research_helper.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/scene/store_content_logic.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

using enum PlayerTopBarButtons;

namespace {

// The active hospital's last department of this type or its beach twin; null if it has none.
Ref<DepartmentObjectLogic> LastDepartmentLike(DepartmentType type) {
  Ref<DepartmentObjectLogic> last;
  const auto hospital = ActiveHospital();
  if (!hospital || !hospital->gridLogic) return last;
  for (const auto& slot : hospital->gridLogic->departmentContainerList) {
    const auto department = slot->currentDepartment;
    // The loop runs on after a match, so with several matching departments the one latest in the
    // container list wins. A container may hold no department, hence the null check.
    if (department && DepartmentsHelper::IsLikeType(department->departmentType, type)) last = department;
  }
  return last;
}

void ShowReception() {
  const auto reception = LastDepartmentLike(DepartmentType::RECEPTION);
  if (!reception) return;
  const auto model = std::make_shared<DepartmentInfoPopUpModel>();
  // Only a reception that regenerates energy changes the index; otherwise the model keeps the one
  // it was built with.
  if (reception->GetDepartmentLogicType() == DepartmentLogicType::EnergyRegenerator)
    model->popUpIndex = PopUpSceneIndex::RoomInfoRegenerator;
  model->CurrentDepartmentData = reception->profileDepartmentData;
  model->CurrentDepartmentConfigData = reception->departmentData;
  model->CurrentDepartmentObjectLogic = reception;
  model->HospitalController = ActiveHospital();
  model->CalledFromPlayerTab = true;
  model->onCloseAction = [] { AnalyticsManager::UIElementClicked("INPU_001"); };
  PopUps().ShowPopUp(model);
}

// Like the reception's pop-up, this does nothing when the hospital has no matching department or
// no hospital is active.
void ShowWard() {
  const auto ward = LastDepartmentLike(DepartmentType::WARD);
  if (!ward) return;
  const auto model = std::make_shared<DepartmentBedsPopUpModel>();
  model->CurrentDepartmentObjectLogic = ward;
  model->CurrentDepartmentConfigData = ward->departmentData;
  model->CurrentDepartmentLimiterLogic = ward->roomBehaviour.As<CashLimiterRoom>();
  model->CalledFromPlayerTab = true;
  PopUps().ShowPopUp(model);
}

void ShowResourceOffers() {
  const auto model = std::make_shared<ResourcesOfferPopUpModel>();
  model->titleTextKey = "Research/Resources_Offer_Title";
  model->onDeclineAction = PopUpManager::CloseCurrentAction();
  ResearchHelper::InsertResearchOffers(*model);
  PopUps().ShowPopUp(model);
}

void ShowNextRank() {
  const auto model = std::make_shared<NextRankPopUpModel>();
  model->CurrentPlayerRankAndLevel = Profile().PlayerRankAndLevel;
  model->CurrentReputation = ReputationHandler::GetReputation();
  PopUps().ShowPopUp(model);
}

// Everything but HARD_CURRENCY maps to the soft currency, EVENT_TOKENS included, so callers must
// deal with the tokens before they ask.
CurrencyTypes CurrencyOf(PlayerTopBarButtons button) {
  return button == HARD_CURRENCY ? CurrencyTypes::HardCurrency : CurrencyTypes::SoftCurrency;
}

// Runs as a routine because the scene loads asynchronously. The button is taken by value, so it
// stays valid across the wait.
Routine AddStore(PlayerTopBarButtons button) {
  const auto model = StoreModel(ActiveHospital());
  if (button == EVENT_TOKENS) {
    // Event tokens have a store section of their own and no single offer to focus; the currencies
    // set both a section and an offer.
    model->SetFocusID(StoreOfferType::EventStore);
  } else {
    model->SetFocusID(EnumName(CurrencyOf(button)));
    model->offerToFocus = GameStore::GetCurrencyEntryToFocus(CurrencyOf(button));
  }
  co_await Scenes().AddSceneAsync(model, {.showServerLoadingOverlay = true});
  // The overlay was requested with the scene, and it is taken down here only once the scene has
  // been added.
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

}  // namespace

void PlayerTopBarLogic::OnButtonClick(PlayerTopBarButtons button) {
  switch (button) {
    case PATIENTS: return ShowReception();
    case BEDS: return ShowWard();
    case SOFT_CURRENCY:
    case HARD_CURRENCY:
      AnalyticsManager::UIElementClicked(button == SOFT_CURRENCY ? "TBAR_001" : "TBAR_002");
      return OpenStore(button);
    case EVENT_TOKENS: return OpenStore(button);
    case RESOURCE_VACCINE:
    case RESOURCE_STETHOSCOPE:
    case RESOURCE_BLOODBAG: return ShowResourceOffers();
    case NEXT_RANK: return ShowNextRank();
    // These types have no action of their own. There is no default case, so a new button type also
    // does nothing until it gets a case here.
    case REPUTATION:
    case HR_CVS:
    case MAX: return;
  }
}

void PlayerTopBarLogic::OpenStore(PlayerTopBarButtons button) {
  // Checked before anything else, so that a tap during a transition leaves the tray, the pop-up
  // and the mission screen as they are.
  if (!Scenes().IsAvailableForTransition()) return;
  const auto top = Scenes().GetLastSceneControllerOnScreen();
  // With the store already on top, only its tab changes, so a second store is never stacked on the
  // first. The tokens' tab leaves offerToFocus untouched; for a currency the offer is set before
  // the tab is switched.
  if (const auto store = top.As<StoreController>()) {
    if (button == EVENT_TOKENS) return store->ContentLogic->SetStoreTabFromType(StoreOfferType::EventStore);
    store->StoreModel->offerToFocus = GameStore::GetCurrencyEntryToFocus(CurrencyOf(button));
    return store->ContentLogic->SetStoreTabFromType(CurrencyOf(button));
  }
  // From here on a new store scene will be added, so whatever would stay open around it is closed
  // first: the mission screen, then the staff tray, then the hiring pop-up. Other pop-ups are left
  // alone.
  if (Scenes().GetLastSceneIndexOnScreen() == SceneIndexEnum::MissionMainScene) top->OnBackTransition();
  const auto tray = StaffTrayManager::Instance();
  if (ActiveHospital() && tray && tray->IsTrayShown()) tray->hideTray();
  if (PopUps().CurrentPopUpScene == PopUpSceneIndex::HR_HiringPopUp) PopUps().CloseCurrentPopUp();
  StartRoutine(AddStore(button));
}

void PlayerTopBarButtonLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, buttonType);
  METHODS(fields, OnButtonClick);
}

void PlayerTopBarButtonLogic::OnButtonClick() {
  // The sound comes before the dispatch, so it is also heard for types that OnButtonClick ignores.
  PlaySound(AudioEventsType::ButtonSelectHospital);
  _controller->OnButtonClick(buttonType);
}

void PlayerTopBarButtonLogic::ToggleButton(bool toggle) {
  // Changes only whether the button reacts, not whether it is visible. An object without a Button
  // component is passed over.
  if (const auto button = GetComponent<Button>()) button->interactable = toggle;
}

}  // namespace game

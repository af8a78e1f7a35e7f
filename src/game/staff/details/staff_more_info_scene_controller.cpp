/*
 * Runs the screen that shows one staff member and lets the player train them or restore their
 * energy. InitSequence reads the model, hands the member to the training panel, listens to the
 * energy items and fades the canvas in; OnUpdate then drives the panel's refreshes until OnDispose
 * removes the listeners. The panel calls back for what lies outside it, such as store scenes and
 * pop-ups. The static helpers pass a changed stat or energy value on to the member's room or to
 * the keeper of idle energy.
 */
#include "game/staff/details/staff_more_info_scene_controller.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/extensions.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/staffing/staff_energy_regenerator_manager.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/hospital_records.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/collection/staff_collection_scene_model.h"
#include "game/staff/details/training_canvas_logic.h"
#include "game/staff/staff_support.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/pop_ups/store_pop_up_models.h"
#include "game/store/scene/store_scene_model.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"

namespace game {

using namespace staff_ui;

namespace {

// The keeper that restores the member's energy; null unless the member is idle.
Ref<StaffEnergyRegeneratorManager> IdleEnergyKeeperOf(const ProfileStaffData& staff) {
  // A busy member or one placed in a room yields null, and so does the lack of an active hospital.
  // Callers treat null as nothing to do.
  if (UsedStaffManager::Instance()->IsBusy(staff.StaffID)) return nullptr;
  if (ProfileManager::Instance()->IsStaffAssignedToAnyDepartment(staff.StaffID)) return nullptr;
  const auto hospital = ActiveHospital();
  return hospital ? hospital->staffEnergyRegenerator : nullptr;
}

}  // namespace

void StaffMoreInfoSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _mainCanvasGroup, _fadeDuration);
  fields.Add("_canvasLogic", CanvasLogic);
}

void StaffMoreInfoSceneController::OnStart() {
  // The canvas stays invisible until InitSequence fades it in. The check keeps a later OnStart
  // from hiding a screen that is already set up.
  if (!IsInitialized) _mainCanvasGroup->alpha = 0;
}

Routine StaffMoreInfoSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  // A second call must do nothing, or the energy listeners below would be added twice.
  if (IsInitialized) co_return;
  auto own = std::dynamic_pointer_cast<StaffMoreInfoSceneModel>(model);
  // A missing model or one of another type is replaced by a default one, so the code below can
  // read its fields without checks.
  if (!own) own = std::make_shared<StaffMoreInfoSceneModel>();
  sceneModel = own;
  _hospitalController = own->hospitalController ? own->hospitalController : ActiveHospital();
  Scenes().ToggleLastSceneCamera(this, false);
  PlayerTopBarLogic::Instance()->toggleTrainingCardsInfo(true);
  PlayerTopBarLogic::Instance()->ToggleResourceItemsInfo(false);
  CanvasLogic->Init(this, own->staffId);

  // The panel hears of each balance change in the energy items, so its counts follow purchases and
  // uses. OnDispose walks the same list to undo this.
  for (const ConsumableType type : TrainingCanvasLogic::kEnergyItems) {
    if (const auto item = GameData::Items()->Item(type))
      item->OnBalanceChanged.Add(CanvasLogic, &TrainingCanvasLogic::updateOwnedAmounts);
  }
  OverrideButtonsConfigurationForFTUE();
  IsInitialized = true;
  // The fade has to begin from zero, whether or not OnStart has already run.
  _mainCanvasGroup->alpha = 0;
  _mainCanvasGroup->interactable = true;
  Extensions::DisplayHideWholeUIWithFade(_mainCanvasGroup, true, _fadeDuration);
}

Routine StaffMoreInfoSceneController::OnDispose() {
  for (const ConsumableType type : TrainingCanvasLogic::kEnergyItems) {
    // The items belong to the game data and not to this screen, so the panel's listeners are taken
    // off before the base class disposes of the scene.
    if (const auto item = GameData::Items()->Find(type)) item->OnBalanceChanged.RemoveAll(CanvasLogic);
  }
  co_await SceneController::OnDispose();
}

void StaffMoreInfoSceneController::OnUpdate() {
  if (!IsInitialized) return;
  SceneController::OnUpdate();
  // This check runs each frame, while the energy refresh below waits for its cycle.
  CanvasLogic->checkForForceTrainingStateRefresh();
  _updateEnergyInfoElapsedTime += Time().delta;
  if (_updateEnergyInfoElapsedTime < _updateEnergyInfoCycle) return;
  // The remainder is dropped, so the cycle of 3 is a minimum. With frames of 0.4 the eighth brings
  // the sum to 3.2, the refresh runs, and counting restarts from 0 and not from 0.2.
  _updateEnergyInfoElapsedTime = 0;
  // Idle energy is brought up to date first, so that the panel shows the new value in the same
  // cycle.
  UpdateIdleEnergy(_hospitalController);
  CanvasLogic->checkForEnergyInfoUpdate();
}

void StaffMoreInfoSceneController::OnFocus() {
  // The card pools must be read again before checkAvailableUpgrades, which compares them with the
  // cost of the next level. Cards gained on a screen above this one count at once that way.
  CanvasLogic->resetTrainingCardsData();
  CanvasLogic->checkAvailableUpgrades();
  CanvasLogic->updateAllEnergyOwned();
  PlayerTopBarLogic::Instance()->toggleTrainingCardsInfo(true);
  OverrideButtonsConfigurationForFTUE();
  SceneController::OnFocus();
}

void StaffMoreInfoSceneController::OnBackTransition() {
  PlaySound(AudioEventsType::ButtonSelectHospital);
  SceneController::OnBackTransition();
}

// The panel calls this at the end of checkAvailableUpgrades, after it has set its buttons, so that
// the story gating is applied on top of the usual button states.
void StaffMoreInfoSceneController::OverrideButtonsConfigurationForFTUE() { ApplyStoryGating(*this); }

void StaffMoreInfoSceneController::onNotEnoughEnergyConsumable(ConsumableType consumableType) {
  const auto model = std::make_shared<StoreOfferPopUpModel>();
  model->HospitalController = _hospitalController;
  model->titleTextKey = "StaffInfo/Staff_Info_Energy_Offer_Title";
  ConsumablesHelper::InsertConsumableOffers(*model, consumableType);
  // Either way out of the pop-up refreshes the energy buttons. Declining also closes the pop-up,
  // which is added after the refresh.
  model->onForceCloseAction = {CanvasLogic, &TrainingCanvasLogic::updateEnergyButtonsState};
  model->onDeclineAction = model->onForceCloseAction;
  model->onDeclineAction.Add(PopUpManager::CloseCurrentAction());
  PopUps().ShowPopUp(model);
}

void StaffMoreInfoSceneController::onGetMoreTrainingCards() {
  // The store receives the name of the enum value as its focus ID. With no entry passed, no single
  // offer is singled out.
  loadStoreScene(EnumName(ConsumableType::TrainingCardBox), nullptr);
}

void StaffMoreInfoSceneController::onGetMoreCash() {
  loadStoreScene(EnumName(CurrencyTypes::SoftCurrency),
                 GameStore::GetCurrencyEntryToFocus(CurrencyTypes::SoftCurrency));
}

void StaffMoreInfoSceneController::loadStoreScene(std::string storeTabToShow,
                                                  std::shared_ptr<ExtendedEntry> offerToFocus) {
  const auto model = StoreModel(_hospitalController);
  model->SetFocusID(std::move(storeTabToShow));
  model->offerToFocus = std::move(offerToFocus);
  Scenes().AddSceneAsync(model);
}

// The result is false both when the hospital is not found and when the room does not take the
// member. The caller in the training panel logs either case as the same error.
bool StaffMoreInfoSceneController::addStaffToDepartment(const std::string& hospitalId, int roomNumber, int staffId) {
  const auto hospital = HospitalPresenter::GetHospital(hospitalId);
  return hospital && hospital->addStaffToRoom(hospitalId, roomNumber, staffId);
}

void StaffMoreInfoSceneController::checkDepartmentStateAfterTrainingStatChange(int staffId) {
  // A busy member brings nothing to a room at the moment, so the room's figures are left alone.
  if (UsedStaffManager::Instance()->IsBusy(staffId)) return;
  const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId);
  const auto hospital = department ? HospitalPresenter::GetHospital(department->HospitalId) : nullptr;
  if (!hospital || !hospital->gridLogic) return;
  for (const auto& container : hospital->gridLogic->departmentContainerList) {
    // Containers are matched by room number within the hospital of the member's department, since
    // the department record itself is not the object that holds the running figures.
    if (container->RoomNumber() != department->RoomNumber) continue;
    container->UpdateStaffEfficiency();
    container->refreshCurrentStaffStatsBonusFactor();
    container->onStaffTrain();
  }
}

void StaffMoreInfoSceneController::checkStaffStateAfterTrainingStatChange(
    const std::shared_ptr<ProfileStaffData>& staffData, TrainingItemTypes trainingStat) {
  // Dedication is the stat that raises maximum energy: the panel shows its boost added to
  // EnergyBaseFloat. The other stats give the keeper nothing to do.
  if (trainingStat != TrainingItemTypes::Dedication) return;
  if (const auto keeper = IdleEnergyKeeperOf(*staffData)) keeper->onStaffMaxEnergyIncreased(staffData);
}

void StaffMoreInfoSceneController::checkStaffStateAfterEnergyRecovery(
    const std::shared_ptr<ProfileStaffData>& staffData) {
  // Expects the energy to have been raised already, as onEnergyRecovered does just before this
  // call.
  if (const auto keeper = IdleEnergyKeeperOf(*staffData)) keeper->onStaffEnergyIncreased(staffData);
}

}  // namespace game

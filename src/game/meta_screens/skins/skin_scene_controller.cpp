/*
 * Runs the skin store: it fills tabs with skins, switches between them, and hides its canvas while
 * the hospital shows a preview or lets the player choose rooms for a department skin. The first
 * tab is loaded by InitSequence and later ones by SetStoreTab; both go through SetContentAsActive,
 * which awaits the tab's own Init. Events of the room choice hide and restore the canvas, and
 * going back is routed by the mode that the hospital is in. The hospital reference is read again
 * on focus, because both modes act on it.
 */
#include "game/meta_screens/skins/skin_scene_controller.h"

#include "engine/animation/animator.h"
#include "engine/base/text.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/time/web_request_manager.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/meta_screens/skins/skin_item_controller.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/services/adverts/applovin_sdk_controller.h"

namespace game {

void SkinStoreScrollViewLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _viewType, _offersParentObject, _offerPrefab);
  METHODS(fields, OnScrollValueChanged);
}

Routine SkinStoreScrollViewLogic::Init(std::shared_ptr<SkinSceneModel> /*model*/,
                                       Ref<SkinSceneController> contentLogic) {
  // Not on this tab, which may be switched off before the check has hidden its overlay again.
  CoroutineUtils::Start(CheckNetworkConnectionRoutine(contentLogic));
  // The items are made once and kept, so coming back to a tab only renews what they show. Making
  // them again would list the skins twice.
  if (_isInitialized) {
    RefreshItems();
    co_return;
  }
  _isInitialized = true;
  _contentLogic = contentLogic;
  CreateItems();
}

void SkinStoreScrollViewLogic::CreateItems() {
  if (_viewType == SkinStoreTabsType::Hospital) {
    for (const auto& [id, row] : Design().SkinDataDataMap) {
      if (row->availableinhospitalid != ActiveHospitalId()) continue;
      const auto item = Instantiate<SkinItemController>(_offerPrefab, _offersParentObject);
      item->Init(row, _contentLogic);
      Place(item, id, Profile().OwnedSkins.Contains(id));
    }
    return;
  }
  // The department tabs follow the hospital's in the order of the categories.
  const auto category = static_cast<DepartmentSkinCategory>(static_cast<int>(_viewType) - 1);
  for (const auto& [id, row] : Design().SkinDepartmentDataMap) {
    // The view type is one ahead of the category: a tab whose view type has the value 3 shows the
    // rows of category 2.
    if (row->departmentskincategory != category) continue;
    const auto item = Instantiate<DepartmentSkinItemController>(_offerPrefab, _offersParentObject);
    item->Init(row, _contentLogic);
    Place(item, id, Profile().OwnedDepartmentSkins.Contains(id));
  }
}

void SkinStoreScrollViewLogic::Place(const Ref<SkinItemController>& item, const std::string& skinId, bool owned) {
  item->object->name = skinId;
  // Moves owned skins to the front, with the default one first. If Default, A and B are owned and
  // are placed in that order, A goes to index 1 and B then pushes it to 2, giving Default, B, A
  // and after them the skins that are not owned.
  if (owned) item->object->SetSiblingIndex(Contains(skinId, "Default") || Contains(skinId, "DEFAULT") ? 0 : 1);
  _instancedOfferObjects.push_back(item);
}

void SkinStoreScrollViewLogic::RefreshItems() {
  for (const auto& item : _instancedOfferObjects) {
    if (item) item->RefreshDisplay();
  }
}

// A null argument matches no item and so clears the selection of the whole tab, which SetStoreTab
// relies on when it changes tabs.
void SkinStoreScrollViewLogic::UnselectAllElements(Ref<SkinItemController> theSelectedItem) {
  for (const auto& item : _instancedOfferObjects) {
    if (item != theSelectedItem) item->SetIsSelected(false);
  }
}

Routine SkinStoreScrollViewLogic::CheckNetworkConnectionRoutine(Ref<SkinSceneController> screen) {
  InitializationManager::Instance()->ShowServerLoadingOverlay();
  co_await WebRequestManager::Instance()->connectionTest();
  // The player may have left the screen during the test. The popup is then skipped, since its
  // decline action needs the screen, but the overlay below is hidden either way.
  if (screen && WebRequestManager::Instance()->ServerIsOffline) {
    const auto model = std::make_shared<InternetNotConnectedPopUpModel>();
    model->onDeclineAction = {screen, [screen] {
                                PopUps().CloseCurrentPopUp();
                                screen->OnBackTransition();
                              }};
    model->onReconnectAction = [] { ApplovinSdkController::Instance()->RequestRewardedAd(); };
    PopUps().ShowPopUp(model);
  }
  InitializationManager::Instance()->HideServerLoadingOverlay();
}

Routine SkinStoreScrollViewLogic::UpdateVisibleAtEndOfFrame() {
  co_await EndOfFrame();
  for (const auto& item : _instancedOfferObjects) {
    // Only the canvas is switched. The item's object stays active, so its rectangle can still be
    // tested after the next scroll and the canvas turned on again.
    item->GetComponent<Canvas>()->SetEnabled(Extensions::IsVisibleFrom(RectOf(item), _contentLogic->UICameraForScene));
  }
}

void SkinSceneController::Describe(Fields& fields) {
  SceneController::Describe(fields);
  FIELDS(fields, _skinSceneMainCanvas, _sceneAnimator, _storeTabsToggleList, _storeTabsContentList, _loadingContentObj);
  METHODS(fields, SetStoreTabFromButton);
}

Routine SkinSceneController::InitSequence(std::shared_ptr<SceneModel> model) {
  if (IsInitialized) co_return;
  _sceneAnimator->SetEnabled(false);
  HospitalController = ActiveHospital();
  sceneModel = model;
  _skinSceneModel = std::dynamic_pointer_cast<SkinSceneModel>(model);
  // The model has to be a SkinSceneModel, as the tab to open first is read from it.
  _lastTabType = _skinSceneModel->storeInitTab;
  // IsInitialized is still false, so a toggle handler that leads to SetStoreTab returns at once,
  // and the tab is loaded only by the call below.
  _storeTabsToggleList.at(static_cast<size_t>(*_lastTabType))->SetIsOn(true);
  co_await SetContentAsActive(*_lastTabType);
  _sceneAnimator->SetEnabled(true);
  // Set last, because ListenOnceShown waits for it and SetStoreTab refuses to change tabs before
  // it.
  IsInitialized = true;
}

Routine SkinSceneController::ListenOnceShown() {
  co_await WaitUntil([this] { return IsInitialized && Scenes().IsAvailableForTransition(); });
  ExecuteOnLoadAction();
  SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic().Add(
      this, &SkinSceneController::ActivateChooseDepartmentSkinMechanicOnHospital);
  SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic().Add(
      this, &SkinSceneController::ComeBackFromChooseDepartmentSkinMechanicOnHospital);
}

// Runs when the screen is first shown, on focus and after either hospital mode, so the parts of
// the top bar that this screen does without are turned off again each time.
void SkinSceneController::ExecuteOnLoadAction() {
  HospitalController = ActiveHospital();
  const auto bar = PlayerTopBarLogic::Instance();
  if (!HospitalController || !bar) return;
  bar->ToggleHospitalInfo(false);
  bar->ToggleReputationInfo(false);
  bar->ToggleTrainingCardsInfoOnly(false);
  bar->ToggleResourceItemsInfo(false);
}

void SkinSceneController::OnFocus() {
  SceneController::OnFocus();
  ExecuteOnLoadAction();
}

// Going back ends a running preview or room choice first, and leaves the screen only if there is
// neither. The department preview is ended in addition to whichever branch follows.
void SkinSceneController::OnBackTransition() {
  if (SkinDepartmentsNotifier::IsInPreviewMode())
    SkinDepartmentsNotifier::ToggleSkinPreview(false, "", ActiveHospitalId());
  if (HospitalController && HospitalController->isInPreviewMode) {
    // This call is a toggle, so the mode has to be checked first: calling it outside the preview
    // would start one.
    HospitalController->TogglePreviewMode();
    ComeBackFromPreviewMode();
  } else if (HospitalController && HospitalController->isInChooseDepartmentSkinMechanic) {
    // The canvas is not restored here, unlike in the preview branch. The handler of the cancel
    // event does that.
    HospitalController->CloseDepartmentSkinChooseMechanic();
  } else {
    SceneController::OnBackTransition();
  }
}

void SkinSceneController::SetStoreTab(SkinStoreTabsType tabType, bool force) {
  // A request during a load is dropped, not queued, since two loads would share one waiting flag
  // and one loading object.
  if (_waitingForLoadingContent || !IsInitialized || tabType == _lastTabType) return;
  UnselectOtherSkins(nullptr);
  _lastTabType = tabType;
  const auto& toggle = _storeTabsToggleList.at(static_cast<size_t>(tabType));
  if (!force && !toggle->IsOn()) return;
  // Matters for a forced change, where the toggle may still be off: it is turned on without its
  // handler asking for the tab a second time.
  toggle->SetIsOnWithoutNotify(true);
  PlaySound(AudioEventsType::ButtonAccept_F);
  StartRoutine(SetContentAsActive(tabType));
}

Routine SkinSceneController::SetContentAsActive(SkinStoreTabsType tabType) {
  for (const auto& toggle : _storeTabsToggleList) toggle->interactable = false;
  // Both lists are indexed by the number of the tab type, so their entries have to be in the order
  // of the enum. A list that is too short makes at() throw.
  const auto asked = _storeTabsContentList.at(static_cast<size_t>(tabType));
  for (const auto& list : _storeTabsContentList) list->SetActive(list == asked);
  _waitingForLoadingContent = true;
  _loadingContentObj->SetActive(true);
  // The tab starts its connection check without awaiting it, so the loading object can go away
  // before the check has answered.
  co_await asked->Init(_skinSceneModel, this);
  _loadingContentObj->SetActive(false);
  _waitingForLoadingContent = false;
  for (const auto& toggle : _storeTabsToggleList) toggle->interactable = true;
}

// Relies on SetContentAsActive leaving one list active. The result is null if none is.
Ref<SkinStoreScrollViewLogic> SkinSceneController::GetCurrentContent() const {
  const auto shown = std::ranges::find_if(_storeTabsContentList, [](const auto& list) { return list->IsActiveSelf(); });
  return shown == _storeTabsContentList.end() ? nullptr : *shown;
}

void SkinSceneController::UnselectOtherSkins(Ref<SkinItemController> theSelectedItem) {
  for (const auto& list : _storeTabsContentList) list->UnselectAllElements(theSelectedItem);
}

void SkinSceneController::ActivatePreviewModeOnHospital() {
  _skinSceneMainCanvas->SetActive(false);
  if (!HospitalController)
    return GameLog::LogError("No hospital main view controller found to perform Preview mode of the skin.");
  HospitalController->TogglePreviewMode();
}

void SkinSceneController::ComeBackFromPreviewMode() {
  _skinSceneMainCanvas->SetActive(true);
  const std::string& hospitalId = HospitalController->hospitalId;
  // The preview may have dressed the hospital in a skin that was not applied, so the one stored in
  // the profile is put back.
  SkinComponentsNotifier::TriggerSkinPreview(Profile().GetHospitalSkinId(hospitalId), hospitalId);
  ExecuteOnLoadAction();
}

void SkinSceneController::ActivateChooseDepartmentSkinMechanicOnHospital() {
  _skinSceneMainCanvas->SetActive(false);
  // The event comes once for each kind of room that the skin fits.
  if (!HospitalController->isInChooseDepartmentSkinMechanic) HospitalController->ToggleChooseDepartmentSkinMechanic();
}

void SkinSceneController::ComeBackFromChooseDepartmentSkinMechanicOnHospital() {
  _skinSceneMainCanvas->SetActive(true);
  ExecuteOnLoadAction();
  // A department item counts the rooms that wear its skin, and the choice may have changed that
  // number.
  if (const auto list = GetCurrentContent()) list->RefreshItems();
}

}  // namespace game

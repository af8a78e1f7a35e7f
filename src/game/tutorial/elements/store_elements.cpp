/*
 * Leads the player through the store during tutorial steps. When a tab's entries appear, a
 * listener may request the step that belongs to that tab. One step shows a copy of the tab bar
 * reduced to the tabs that matter, and another waits for the store's entries and aims its pointer
 * at one of them, or at an offer it inserts. The pointer step works on the live store behind it,
 * so it spreads its work over several frames and checks again that the store is still there.
 */
#include "game/tutorial/elements/store_elements.h"

#include "engine/assets/localization.h"
#include "engine/base/format.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/maker_sdk/nexaro_tracking.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/scene/store_content_logic.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_entry_presenter.h"
#include "game/store/scene/store_tab_presenters.h"
#include "game/store/scene/store_tabs.h"
#include "game/tutorial/steps/vod_odo_element.h"
#include "game/tutorial/steps/vod_odo_manager.h"
#include "game/tutorial/steps/vod_odo_pointer.h"
#include "game/tutorial/steps/vod_odo_scene_controller.h"
#include "game/tutorial/tutorial_support.h"

namespace game {
namespace {

// Null unless the store scene is on screen, so callers must test the result.
Ref<StoreContentLogic> StoreContent() {
  const auto store = tutorial::OnScreen<StoreController>(SceneIndexEnum::StoreScene);
  return store ? store->ContentLogic : nullptr;
}

// Counts every regular hospital except the default one, so a third hospital answers true as well.
// No active hospital, or an event hospital, answers false.
bool IsInSecondHospital() {
  const std::string id = ActiveHospitalId();
  return !id.empty() && !HospitalHelper::IsEventHospital(id) && id != HospitalHelper::GetDefaultHospitalId();
}

// Only the first entry is asked for its tab, so the entries must all belong to the same one. At
// most one step is requested, and the event store is tried before recruitment.
void RequestStepOfTab(const StoreEntryInstances& entries) {
  const std::shared_ptr<ExtendedTab> tab = entries.empty() ? nullptr : entries.front().ZeltStoreEntry->ParentTab();
  if (!tab) return;
  const auto steps = VodOdoManager::Instance();
  if (tab->HasFocusID(StoreOfferType::EventStore) && MissionEventManager::Instance()->HasPlayedAnyEvent() &&
      steps->CanExecuteVodOdo(VodOdoID::EventStoreItemFree)) {
    steps->RequestVodOdoDisplay(VodOdoID::EventStoreItemFree);
  } else if (tab->HasFocusID(StoreOfferType::Recruitment) && IsInSecondHospital()) {
    steps->RequestVodOdoDisplay(VodOdoID::SecondHospitalStoreItemButton);
  }
}

}  // namespace

void VodOdoSingleStoreTabDisplay::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _availableStores, useActiveHospitalStore, _toggleHighlight, _toggleArrow);
  OPTIONAL_FIELDS(fields, _tabsPresenter);
}

void VodOdoSingleStoreTabDisplay::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  // The presenter is optional; without it the step is only what the base class makes of it.
  if (!_tabsPresenter) return;
  // Builds the tabs, so it has to come before the loop that goes through them.
  _tabsPresenter->Initialize(useActiveHospitalStore ? GameStore::GetActiveHospitalStore() : _availableStores);
  // Tabs are matched by the name of this step's own id, so a tab takes part by listing that name
  // among its focus ids.
  const std::string step = EnumName(sceneController->VodOdoModel->VodOdoData->godboxid);
  bool hasTab = false;
  for (const Ref<StoreTab>& tab : _tabsPresenter->InstantiatedStoreTabs) {
    if (tab->HasAnyFocusID({step})) {
      tab->ToggleHighlight(_toggleHighlight);
      tab->ToggleArrow(_toggleArrow);
      tab->Toggle()->onValueChanged.Add(this, &VodOdoSingleStoreTabDisplay::OnInteraction);
      // A matching tab counts only if it is active, since the player could not tap it otherwise.
      // One active match among several is enough to keep the step open.
      hasTab |= tab->IsActiveSelf();
      continue;
    }
    tab->Toggle()->interactable = false;
    const auto group = tab->CanvasGroup();
    // Other tabs are made invisible and deaf to taps, not deactivated, so that they keep their
    // place in the bar and the remaining ones do not shift.
    group->alpha = 0;
    group->interactable = false;
    group->blocksRaycasts = false;
  }
  if (!hasTab) CloseWhenPossible();
}

void VodOdoStoreEntryPresenterFinder::Describe(Fields& fields) {
  VodOdoElement::Describe(fields);
  FIELDS(fields, _customHandler, _injectIntoScrollRect, _setAsFirstInShop);
}

void VodOdoStoreEntryPresenterFinder::Initialize(Ref<VodOdoSceneController> sceneController) {
  VodOdoElement::Initialize(sceneController);
  _canvasGroup = object->GetOrAddComponent<CanvasGroup>();
  // The step stays invisible until FindEntry() has placed the pointer, which may take many frames.
  _canvasGroup->alpha = 0;
  StartRoutine(FindEntry());
}

// A tab without entries has not been filled yet. An inserted offer can go into whichever tab is
// open, but an existing entry is looked for only once the tab of its offer type is current.
bool VodOdoStoreEntryPresenterFinder::IsTabReady() const {
  const Ref<StoreTab> tab = StoreTabBasePresenter::CurrentTab();
  if (!tab || StoreTabEntriesPresenter::GetEntriesInstances(tab).empty()) return false;
  return _injectIntoScrollRect || tab->HasAnyFocusID({EnumName(_customHandler->DefinedOffer._tabType)});
}

Routine VodOdoStoreEntryPresenterFinder::FindEntry() {
  co_await WaitUntil([this] { return IsTabReady(); });
  // Held by value because found points into it and is still used after the copy has been inserted
  // or the entry moved.
  const StoreEntryInstances entries =
      StoreTabEntriesPresenter::GetEntriesInstances(StoreTabBasePresenter::CurrentTab());
  const auto found = std::ranges::find_if(entries, [this](const auto& each) {
    // When inserting, the first visible entry serves only to find the parent for the copy.
    // Otherwise the handler picks the entry that is to be framed.
    return _injectIntoScrollRect ? each.Presenter->IsActiveAndEnabled()
                                 : _customHandler->MatchesEntry(*each.ZeltStoreEntry);
  });
  if (found != entries.end() && _injectIntoScrollRect) {
    _copyInstance = Instantiate(_customHandler->object, found->Instance->Parent());
    _copyInstance->hidden = false;
    _copyInstance->SetAsFirstSibling();
    // No entry is passed on, so the store is not scrolled; the copy already stands first.
    co_await CopyPosition(_copyInstance, nullptr);
  } else if (found != entries.end()) {
    if (_setAsFirstInShop) found->Instance->SetAsFirstSibling();
    co_await CopyPosition(found->Instance, found->ZeltStoreEntry);
  }
  // Also without the entry, when the pointer offers its plain way on.
  _canvasGroup->alpha = 1;
}

// Both arguments are taken by value, since the routine outlives the call and needs them after its
// wait. If the store or the pointer is missing it ends early, and FindEntry() still makes the step
// visible.
Routine VodOdoStoreEntryPresenterFinder::CopyPosition(Ref<Object> source, std::shared_ptr<ExtendedEntry> entryToFocus) {
  const auto content = StoreContent();
  if (!content) co_return;
  const auto pointer = GetComponentInChildren<VodOdoPointer>();
  if (!pointer || !RectOf(source)) {
    GameLog::LogError("Source or target rectTranform is null");
    co_return;
  }
  // Covers the store while it scrolls and settles; it is lifted once the pointer is in place.
  content->ToggleLoadingCanvas(true);
  if (entryToFocus)
    content->FocusOffer(StoreTabEntriesPresenter::GetEntriesInstances(StoreTabBasePresenter::CurrentTab()),
                        *entryToFocus, true);
  // Reordering and scrolling take effect in the layout by the end of the frame. Pointing sooner
  // could aim at the old position.
  co_await EndOfFrame();
  // The store may have been closed during the wait, so the earlier test no longer holds.
  if (!content) {
    GameLog::LogError("StoreScene controller not found");
    co_return;
  }
  pointer->PointAt(source);
  content->ToggleLoadingCanvas(false);
}

void VodOdoStoreEntryPresenterFinder::OnInteraction() {
  // The copy hangs among the store's entries and not under this step, so it would stay in the shop
  // after the step has closed.
  Destroy(_copyInstance);
  VodOdoElement::OnInteraction();
}

// The handler is a free function and needs no object; the listener is passed as the key by which
// OnDisable() removes it again. The two must stay paired, or entries would request steps for a
// disabled listener.
void StoreVodOdoListener::OnEnable() { StoreTabEntriesPresenter::AfterEntriesDisplay().Add(this, &RequestStepOfTab); }

void StoreVodOdoListener::OnDisable() { StoreTabEntriesPresenter::AfterEntriesDisplay().RemoveAll(this); }

void BuilderConsumableVodOdoController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, explanationText, explanationLocKey);
}

void BuilderConsumableVodOdoController::OnStart() {
  const float share = ConsumableManager::GetConsumableRewardEffectAmount(ConsumableType::BuilderConsumable);
  // The effect is a fraction and the text wants a percentage: 0.25 is written as 25.
  explanationText->SetText(Format(Translate(explanationLocKey), share * 100));
}

}  // namespace game

/*
 * Runs the store's tabs and arranges the entries they show. Init sets up the tabs and switches one
 * on; after that, the events around the display of entries drive the work. Before a display the
 * tabs are locked and the loading object is shown, and afterwards both are undone and the offers
 * named in the scene model are brought into view. The events and the entries are shared between
 * stores, so several methods first check that theirs is the newest. EntrySortHandler listens for
 * the end of the same display, moves locked and sold-out entries to the back and hides event
 * offers that have timed out.
 */
#include "game/store/scene/store_content_logic.h"

#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "engine/ui/widgets.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/backend_bridge/store/store_offer.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/offers/department_info_displays.h"
#include "game/store/offers/limited_info_displays.h"
#include "game/store/offers/offer_states.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_entry_presenter.h"
#include "game/store/scene/store_scene_model.h"
#include "game/store/scene/store_tabs.h"
#include "game/store/store_support.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

namespace {

// The entry's offer and its info display, if that is a T.
template <class T>
Ref<T> InfoDisplayOf(const StoreTabBasePresenter::EntryInstance& entry) {
  // A missing presenter, a missing handler and an info display of another type all end in null, so
  // callers need only one check.
  const auto display = entry.Presenter ? entry.Presenter->DisplayHandler : nullptr;
  return display ? display->OfferInfoDisplay.As<T>() : nullptr;
}

}  // namespace

void StoreContentLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _storeTabsPresenter, _storeTabEntriesPresenter, _loadingContentObj, _scrollView);
  fields.Add("_currencyVfxAttractors", CurrencyVfxAttractors);
}

void StoreContentLogic::OnEnable() {
  StoreTab::OnStoreTabSelected().Add(this, &StoreContentLogic::OnStoreTabSelected);
  StoreTabEntriesPresenter::BeforeEntriesDisplay().Add(this, &StoreContentLogic::BeforeEntriesDisplay);
  StoreTabEntriesPresenter::AfterEntriesDisplay().Add(this, &StoreContentLogic::AfterEntriesDisplay);
}

void StoreContentLogic::OnDisable() {
  StoreTab::OnStoreTabSelected().RemoveAll(this);
  StoreTabEntriesPresenter::BeforeEntriesDisplay().RemoveAll(this);
  StoreTabEntriesPresenter::AfterEntriesDisplay().RemoveAll(this);
}

Routine StoreContentLogic::Init(std::shared_ptr<StoreSceneModel> model, Ref<StoreController> controller) {
  _currentStoreModel = model;
  SceneController = controller;
  _storeTabsPresenter->Initialize(model->storeToShow);
  InitializationManager::Instance()->HideServerLoadingOverlay();
  // Shown before the tab is selected, because the end of that tab's display hides it again.
  ToggleLoadingCanvas(true);
  DisplayTabContent(model->focusID);
  // Cleared only after the first tab has been switched on, so that this selection is neither heard
  // nor reported as a click.
  _isInitializing = false;
  co_return;
}

void StoreContentLogic::OnStoreTabSelected(Ref<StoreTab> tab) {
  // The event is shared, so a store lying under another one also hears the selections made in the
  // upper store.
  if (!_storeTabEntriesPresenter->IsInNewestStore()) return;
  if (tab->HasAnyFocusID({EnumName(StoreOfferType::Currencies), EnumName(StoreOfferType::Cash)})) {
    _storeTabEntriesPresenter->SwitchGridLayoutSettingsForGoldenHeartsTab();
  } else {
    _storeTabEntriesPresenter->SwitchGridLayoutSettingsToDefault();
  }
  _scrollView->StopMovement();
  _scrollView->SetOffset(Vec2(0));
  // The layout and the scroll position are reset for each selection that gets this far. The sound
  // and the report are skipped while entries load, during Init, and for a tab that is off.
  if (_waitingForLoadingContent || _isInitializing || !tab->Toggle()->IsOn()) return;
  PlaySound(AudioEventsType::ButtonAccept_F);
  ReportClick(tab->Tab->GetAnalytic("setTab"));
}

void StoreContentLogic::SetStoreTabFromType(const std::string& focusID) {
  for (const auto& tab : _storeTabsPresenter->InstantiatedStoreTabs)
    tab->Toggle()->SetIsOn(tab->HasAnyFocusID({focusID}));
  SceneController->DeactivateObjectsByMainThread();
}

void StoreContentLogic::DisplayTabContent(const std::string& focusID) {
  for (const auto& tab : _storeTabsPresenter->InstantiatedStoreTabs) {
    if (tab->HasAnyFocusID({focusID})) tab->Toggle()->SetIsOn(true);
  }
}

// A store that was opened over this one has taken all entries with it, so the selected tab is built again.
void StoreContentLogic::OnUpdate() {
  // This runs on every update but gets past the check only while no entries exist and this store
  // is the newest. Once the selected tab has entries again, the rebuilding stops.
  if (!StoreTabEntriesPresenter::EntryInstances().empty() || !_storeTabEntriesPresenter->IsInNewestStore()) return;
  for (const auto& tab : _storeTabsPresenter->InstantiatedStoreTabs) tab->Select(tab->Toggle()->IsOn());
}

void StoreContentLogic::BeforeEntriesDisplay() {
  ToggleTabs(false);
  ToggleLoadingCanvas(true);
}

void StoreContentLogic::AfterEntriesDisplay(const StoreEntryInstances& entries) {
  // Both are undone before the check below, since a covered store hears BeforeEntriesDisplay too
  // and would otherwise stay locked.
  ToggleLoadingCanvas(false);
  ToggleTabs(true);
  if (!_currentStoreModel || !_storeTabEntriesPresenter->IsInNewestStore()) return;
  StoreSceneModel& model = *_currentStoreModel;
  // The offer is forgotten only once it has been found, so it waits for a later display if this
  // tab doesn't hold it. The offers in offersToFocus are kept and focused again after each
  // display; if several are found, the last active one decides the scroll position.
  if (model.offerToFocus && FocusOffer(entries, *model.offerToFocus, model.highlightOfferToFocus))
    model.offerToFocus = nullptr;
  for (const auto& entry : model.offersToFocus) {
    if (entry) FocusOffer(entries, *entry, model.highlightOfferToFocus);
  }
}

bool StoreContentLogic::FocusOffer(const StoreEntryInstances& entries, const ExtendedEntry& entry, bool highlight) {
  const auto found =
      std::ranges::find_if(entries, [&](const auto& each) { return each.ZeltStoreEntry->Id == entry.Id; });
  if (found == entries.end()) return false;
  if (highlight && found->Presenter && found->Presenter->DisplayHandler)
    found->Presenter->DisplayHandler->ToggleHighlight(true);

  const auto grid = _scrollView->content->GetComponent<Layout>();
  // Without a grid, or with the entry hidden, there is no place to scroll to. The answer is still
  // true, because the entry was found.
  if (!grid || !found->Instance->IsActiveSelf()) return true;
  int before = 0;
  // Hidden siblings are not counted, so they don't shift the column worked out below.
  for (const Ref<Object>& sibling : found->Instance->Parent()->Children()) {
    if (sibling == found->Instance) break;
    before += sibling->IsActiveSelf();
  }
  // The cells fill one column after another. With 2 rows and 5 active siblings ahead, the entry is
  // in column 5 / 2 = 2. The lower bound of 1 prevents a division by zero.
  const int column = before / std::max(grid->rows, 1);
  // With cells 300 wide and a gap of 20, column 2 starts at 320 * 2 = 640. If the view can scroll
  // by only 500, the offset becomes 500, so that it does not run past the end.
  _scrollView->SetOffset(
      {std::min((grid->cell.x + grid->gap.x) * static_cast<float>(column), _scrollView->Range().x), 0});
  return true;
}

void StoreContentLogic::RefreshSoldOut() {
  if (!_storeTabEntriesPresenter->IsInNewestStore()) return;
  for (const auto& [tab, entries] : StoreTabEntriesPresenter::EntryInstances()) {
    for (const auto& entry : entries) {
      if (const auto display = InfoDisplayOf<StoreOfferSoldOutInfoDisplay>(entry)) display->CheckIfSoldOut();
    }
  }
}

void StoreContentLogic::ToggleLoadingCanvas(bool loading) {
  // OnStoreTabSelected reads this flag to stay quiet while entries load, so it has to change
  // together with the visible object.
  _waitingForLoadingContent = loading;
  _loadingContentObj->SetActive(loading);
}

void StoreContentLogic::ToggleTabs(bool interactable) {
  for (const auto& tab : _storeTabsPresenter->InstantiatedStoreTabs) tab->Toggle()->interactable = interactable;
}

void StoreContentLogic::FireTabsVodOdoes() {
  const auto guide = VodOdoManager::Instance();
  const auto pointAt = [&](VodOdoID step, StoreOfferType tab) {
    // The tab is captured by value, because the action may run after this method has returned and
    // its locals are gone.
    guide->RequestVodOdoDisplay(step, {}, {this, [this, tab] { DisplayTabContent(EnumName(tab)); }});
  };
  const auto recruitment = _storeTabsPresenter->GetTabOfType(StoreOfferType::Recruitment);
  const std::string hospitalId = ActiveHospitalId();
  // The recruitment step needs a visible tab and an active hospital that is neither an event
  // hospital nor the default one.
  if (recruitment && recruitment->IsActiveSelf() && !hospitalId.empty() &&
      !HospitalHelper::IsEventHospital(hospitalId) && hospitalId != HospitalHelper::GetDefaultHospitalId()) {
    // If the tab's step cannot run, the step that follows recruiting is saved as seen. The request
    // below is made in either case.
    if (!guide->CanExecuteVodOdo(VodOdoID::SecondHospitalStoreTabButton) &&
        !Profile().HasVodOdoBeenSeen(VodOdoID::SecondHospitalAfterRecruit)) {
      Profile().SaveVodOdoSeenData(VodOdoID::SecondHospitalAfterRecruit);
    }
    pointAt(VodOdoID::SecondHospitalStoreTabButton, StoreOfferType::Recruitment);
  }
  if (Profile().HasEarnedCurrencyInLifetime(CurrencyTypes::EventTokens)) {
    pointAt(VodOdoID::EventStoreTabButton, StoreOfferType::EventStore);
  }
}

void EntrySortHandler::OnEnable() {
  StoreTabEntriesPresenter::AfterEntriesDisplay().Add(this, &EntrySortHandler::Sort);
}

void EntrySortHandler::OnDisable() { StoreTabEntriesPresenter::AfterEntriesDisplay().RemoveAll(this); }

// Each match is moved to the very end, so later passes land behind earlier ones. From A
// (prerequisites), B (free), C (room cap), D (prerequisites), the first pass makes B C A D and the
// second B A D C. An entry with both locks moves twice and ends among the room cap ones.
void EntrySortHandler::Sort(const StoreEntryInstances& entries) {
  using Department = StoreOfferDepartmentInfoDisplay;
  for (const auto lock : {&Department::PrerequisitesLockDisplay, &Department::RoomCapLockDisplay}) {
    for (const auto& entry : entries) {
      const auto department = InfoDisplayOf<Department>(entry);
      const Ref<LockDisplay> display = department ? (*department).*lock : nullptr;
      if (display && display->IsLocked()) entry.Instance->SetAsLastSibling();
    }
  }
  for (const auto& entry : entries) {
    const auto limits = InfoDisplayOf<StoreOfferEventInfoDisplay>(entry);
    if (!limits || !entry.ZeltStoreEntry->Offer->IsEventStoreOffer) continue;
    // Timing out is checked first, so an event offer that is also sold out is hidden rather than
    // moved.
    if (limits->TimeOut) {
      entry.Instance->SetActive(false);
    } else if (limits->SoldOut) {
      entry.Instance->SetAsLastSibling();
    }
  }
}

}  // namespace game

/*
 * Shows the content of the selected store tab: a grid of entry cells and, where the tab has one, a
 * special offer. Both presenters listen for the tab selection while enabled and react only in the
 * newest store. The current tab, the cells by tab and the two display events live in one shared
 * slot, so they are common to all presenters. Grid cells are created at need and then reused,
 * while the special cell is rebuilt at each display.
 */
#include "game/store/scene/store_tab_presenters.h"

#include "engine/graphics/screen.h"
#include "engine/scene/world.h"
#include "engine/ui/layout.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/store/offers/limited_info_displays.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_entry_presenter.h"
#include "game/store/scene/store_tabs.h"

namespace game {

namespace {

// State shared by the presenters through Slot. The cells are grouped by tab, so switching tabs can
// hide one group and show another.
struct ShownEntries {
  Ref<StoreTab> currentTab;
  OrderedMap<Ref<StoreTab>, StoreEntryInstances> byTab;
  Event<const StoreEntryInstances&> before;
  Event<const StoreEntryInstances&> after;
};

// A cell whose template lacks a StoreEntryPresenter counts as not sellable, which spares callers a
// separate null test.
bool IsSellable(const StoreTabBasePresenter::EntryInstance& entry) {
  return entry.Presenter && entry.Presenter->IsValid;
}

}  // namespace

Ref<StoreTab>& StoreTabBasePresenter::CurrentTab() { return Slot<ShownEntries>().currentTab; }

void StoreTabBasePresenter::OnEnable() {
  StoreTab::OnStoreTabSelected().Add(this, [this](Ref<StoreTab> tab) {
    if (IsInNewestStore()) DisplayContent(tab);
  });
}

void StoreTabBasePresenter::OnDisable() { StoreTab::OnStoreTabSelected().RemoveAll(this); }

bool StoreTabBasePresenter::IsInNewestStore() const {
  const auto stores = FindObjectsOfType<StoreController>();
  // The last controller found is taken as the newest. Without any controller, the presenter acts
  // on selections itself.
  return stores.empty() || stores.back() == GetComponentInParent<StoreController>();
}

StoreTabBasePresenter::EntryInstance StoreTabBasePresenter::CreateEntryInstance(
    const std::shared_ptr<ExtendedEntry>& entry, const Template& cell, Ref<Object> parent) {
  const Ref<Object> instance = Instantiate(cell, parent);
  const auto presenter = instance->GetComponent<StoreEntryPresenter>();
  if (presenter) presenter->Initialize(entry);
  return {instance, presenter, entry};
}

OrderedMap<Ref<StoreTab>, StoreEntryInstances>& StoreTabEntriesPresenter::EntryInstances() {
  return Slot<ShownEntries>().byTab;
}

Event<const StoreEntryInstances&>& StoreTabEntriesPresenter::BeforeEntriesDisplay() {
  return Slot<ShownEntries>().before;
}

Event<const StoreEntryInstances&>& StoreTabEntriesPresenter::AfterEntriesDisplay() {
  return Slot<ShownEntries>().after;
}

void StoreTabEntriesPresenter::Describe(Fields& fields) {
  StoreTabBasePresenter::Describe(fields);
  FIELDS(fields, _tabEntriesPivot, _storeEntryBasePrefab, _gridLayoutGroup, _defaultCell, _singleRowCell);
}

void StoreTabEntriesPresenter::ResetContent() {
  for (const auto& [tab, entries] : EntryInstances()) {
    for (const EntryInstance& entry : entries) Destroy(entry.Instance);
  }
  // Emptied along with the destroyed objects, so that no tab keeps references to them and the next
  // display creates its cells anew.
  EntryInstances().Clear();
}

void StoreTabEntriesPresenter::DisplayContent(Ref<StoreTab> tab) { CoroutineUtils::Start(DisplayEntries(tab)); }

Routine StoreTabEntriesPresenter::DisplayEntries(Ref<StoreTab> tab) {
  // Listeners get the cells as they stood before this display adds any.
  BeforeEntriesDisplay()(EntryInstances().Get(tab));
  for (const auto& [other, entries] : EntryInstances()) {
    if (other == tab) continue;
    for (const EntryInstance& entry : entries) ShowPart(entry.Instance, false);
  }
  const bool created = ShowCellsOf(tab);
  // Runs after ShowCellsOf, so cells created just now are displayed together with the reused ones.
  for (const EntryInstance& entry : EntryInstances().Get(tab)) {
    if (IsSellable(entry)) entry.Presenter->Display();
  }
  // New cells get the rest of their frame before listeners of the later event run; a tab whose
  // cells all exist goes on at once.
  if (created) co_await EndOfFrame();
  // Until this point CurrentTab still names the tab displayed before, also during the wait above.
  CurrentTab() = tab;
  AfterEntriesDisplay()(EntryInstances().Get(tab));
}

// Matches entries to cells by id. If a tab lists entries 1, 2 and 3 and has cells for 1 and 2,
// those two are reactivated when sellable, a cell for 3 is added, and the answer is true.
bool StoreTabEntriesPresenter::ShowCellsOf(const Ref<StoreTab>& tab) {
  bool created = false;
  // A reference into the shared map, so cells added below are kept for the next display.
  StoreEntryInstances& cells = GetEntriesInstances(tab);
  for (const auto& entry : tab->Tab->ExtendedEntries) {
    const auto cell =
        std::ranges::find_if(cells, [&](const auto& each) { return each.ZeltStoreEntry->Id == entry->Id; });
    if (cell == cells.end()) {
      cells.push_back(CreateEntryInstance(entry, _storeEntryBasePrefab, _tabEntriesPivot));
      created = true;
    } else if (IsSellable(*cell)) {
      cell->Instance->SetActive(true);
    }
  }
  return created;
}

void StoreTabEntriesPresenter::SwitchGridLayoutSettingsForGoldenHeartsTab() {
  _gridLayoutGroup->rows = 1;
  _gridLayoutGroup->cell = _singleRowCell;
  _gridLayoutGroup->align = _gridLayoutGroup->valign = Align::Center;
  _gridLayoutGroup->Invalidate();
}

// The two rows share what a taller window adds.
void StoreTabEntriesPresenter::SwitchGridLayoutSettingsToDefault() {
  _gridLayoutGroup->rows = 2;
  // Half the extra height goes to each row: a window 100 units taller than the reference makes
  // each cell 50 taller, and a lower window shrinks them likewise.
  _gridLayoutGroup->cell = _defaultCell + Vec2(0, (Screen::Size().y - Screen::kReferenceHeight) / 2);
  _gridLayoutGroup->align = _gridLayoutGroup->valign = Align::Start;
  _gridLayoutGroup->Invalidate();
}

void StoreTabSpecialEntryPresenter::Describe(Fields& fields) {
  StoreTabBasePresenter::Describe(fields);
  FIELDS(fields, _specialEntryContainer, _specialEntryPivot, _specialEntryBasePrefab);
}

void StoreTabSpecialEntryPresenter::OnEnable() {
  StoreTabBasePresenter::OnEnable();
  // When a special offer runs out, the cell is rebuilt from whatever special entry the current tab
  // then has.
  StoreOfferSpecialInfoDisplay::OnSpecialOfferTimeEnds().Add(this, &StoreTabSpecialEntryPresenter::DisplaySpecialEntry);
}

void StoreTabSpecialEntryPresenter::OnDisable() {
  StoreTabBasePresenter::OnDisable();
  StoreOfferSpecialInfoDisplay::OnSpecialOfferTimeEnds().RemoveAll(this);
}

void StoreTabSpecialEntryPresenter::ResetContent() {
  ShowPart(SpecialEntryInstance.Instance, false);
  // The exchange empties the member first, so it never keeps a reference to the destroyed cell.
  Destroy(std::exchange(SpecialEntryInstance, {}).Instance);
}

void StoreTabSpecialEntryPresenter::DisplayContent(Ref<StoreTab> tab) {
  // Must be set before DisplaySpecialEntry, which takes the tab from here because the timer event
  // passes none.
  CurrentTab() = tab;
  _specialEntryContainer->SetActive(tab->HasSpecialEntry());
  if (tab->HasSpecialEntry()) DisplaySpecialEntry();
}

void StoreTabSpecialEntryPresenter::DisplaySpecialEntry() {
  const auto entry = CurrentTab() ? CurrentTab()->Tab->SpecialEntry() : nullptr;
  if (!entry) return;
  ResetContent();
  SpecialEntryInstance = CreateEntryInstance(entry, _specialEntryBasePrefab, _specialEntryPivot);
  if (IsSellable(SpecialEntryInstance)) SpecialEntryInstance.Presenter->Display();
}

}  // namespace game

/*
 * Builds a store's tab bar and announces which tab is chosen. StoreTabsPresenter creates one
 * button per tab and joins them in a toggle group; switching a button on raises the shared
 * selection event, which the content presenters listen to. Tabs that do not meet their
 * requirements are hidden but stay in the list.
 */
#include "game/store/scene/store_tabs.h"

#include "engine/ui/canvas.h"
#include "engine/ui/toggle.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/profile/local_profile_data.h"
#include "game/store/store_support.h"

namespace game {

namespace {

struct TabEvents {
  Event<Ref<StoreTab>> selected;
};

}  // namespace

Event<Ref<StoreTab>>& StoreTab::OnStoreTabSelected() { return Slot<TabEvents>().selected; }

void StoreTab::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _stickers);
  OPTIONAL_FIELDS(fields, _name, _sticker, _highlight, _arrow);
}

void StoreTab::Initialize(std::shared_ptr<ExtendedTab> tab) {
  // Returns before Tab is set, which is why the queries below test Tab for null.
  if (!_name) return GameLog::LogError("Trying to set the name for a null text component in the shop tab object");
  Tab = std::move(tab);
  object->name = "Tab_" + Tab->Name;
  store::WriteTerm(_name, Tab->LabelKey);
  for (const auto& [focusID, picture] : _stickers) {
    // Each matching focus id starts a load, so a tab that matches several stickers requests
    // several pictures.
    if (Tab->HasFocusID(focusID)) LoadPicture(_sticker, picture, "");
  }
  // A hidden tab returns before its toggle is connected, so it does not raise the selection event
  // through it.
  if (!MeetTabRequirements()) return SetActive(false);
  Toggle()->onValueChanged.AddUnique(this, &StoreTab::Select);
}

bool StoreTab::MeetTabRequirements() const {
  if (!Tab || Tab->ExtendedEntries.empty()) return false;
  // Max stands for no condition; with another currency, the player must have earned some of it at
  // least once.
  return Tab->AvailableIfEarned == CurrencyTypes::Max || Profile().HasEarnedCurrencyInLifetime(Tab->AvailableIfEarned);
}

void StoreTab::Select(bool isOn) {
  // Toggles also report being switched off. Ignoring that keeps a change from one tab to another
  // to a single selection event.
  if (!isOn) return;
  OnStoreTabSelected()(this);
  ToggleHighlight(false);
}

void StoreTab::ToggleHighlight(bool shown) { ShowPart(_highlight, shown); }

void StoreTab::ToggleArrow(bool shown) { ShowPart(_arrow, shown); }

bool StoreTab::HasAnyFocusID(const std::vector<std::string>& focusIDs) const {
  return Tab && Tab->HasAnyFocusID(focusIDs);
}

bool StoreTab::HasSpecialEntry() const { return Tab && Tab->HasSpecialEntry(); }

// The engine prefix is needed because inside this class the plain name means this method, not the
// type.
Ref<Toggle> StoreTab::Toggle() const { return GetComponent<engine::Toggle>(); }

// Adds the component on first use, so the tab template need not carry one.
Ref<CanvasGroup> StoreTab::CanvasGroup() const { return object->GetOrAddComponent<engine::CanvasGroup>(); }

void StoreTabsPresenter::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _storeTabPrefab, _storeTabsPivot);
}

void StoreTabsPresenter::Initialize(AvailableStores store) {
  InstantiatedStoreTabs.clear();
  const auto group = object->GetOrAddComponent<ToggleGroup>();
  for (const auto& tab : GameStore::GetStoreTabs(store)) {
    const auto button = Instantiate<StoreTab>(_storeTabPrefab, _storeTabsPivot);
    button->Initialize(tab);
    button->Toggle()->SetGroup(group);
    InstantiatedStoreTabs.push_back(button);
  }
}

Ref<StoreTab> StoreTabsPresenter::GetTabOfType(const std::string& focusID) const {
  for (const auto& tab : InstantiatedStoreTabs) {
    if (tab->HasAnyFocusID({focusID})) return tab;
  }
  return nullptr;
}

}  // namespace game

/*
 * Keeps the shop as one model of tabs plus a flat list of their entries, and searches it. The
 * component's coroutine waits for the SDK and the collections, then Build replaces the model from
 * the backend's shop. Build makes the tabs first, then links the special-offers tabs to the tabs
 * that show them, then flattens the entries. The tab and entry queries read that same slot, so a
 * result belongs to the build it came from.
 */
#include "game/backend_bridge/store/game_store.h"

#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/extensions.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/startup/vorlu_sdk_initializer.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/meta_screens/hospitals/hospital_helper.h"

namespace game {
namespace {

struct BuiltStore {
  ExtendedTabs tabs;
  ExtendedEntries entries;
};

// One shared instance, which Build empties and refills in place; a reference to its lists must not
// be kept across a build.
BuiltStore& Model() { return Slot<BuiltStore>(); }

void LinkSpecialTab(const std::shared_ptr<ExtendedTab>& special) {
  if (!special->SpecialOffersTabInfo) {
    return GameLog::LogErrorFormat("Special Store Tab {0}: bad configuration {1}", special->Name, *special);
  }
  const std::string& focusID = special->SpecialOffersTabInfo->TabToFocusID;
  // Without a target focus id the special tab is linked to nothing, and this is not logged as an
  // error.
  if (Extensions::IsNullOrEmptyOrNone(focusID)) return;
  for (const auto& tab : Model().tabs) {
    // If two special tabs name the same focus id, the one linked last replaces the earlier link.
    if (tab->HasFocusID(focusID)) tab->SpecialEntriesTab = special;
  }
}

// What an entry's bundle gives, if that is one thing of this kind.
std::optional<GameBundleItem> SoleContent(const ExtendedEntry& entry, GameBundleItemType kind) {
  // Looks the bundle up directly and not through GetBundleFromEntry, so a missing one just gives
  // no content and logs nothing.
  const auto bundle = ExtendedEntryExtensions::IsBundle(entry) ? GameData::Bundles()->Find(entry.Id) : nullptr;
  if (!bundle || bundle->Items.size() != 1 || bundle->Items.front().Type != kind) return std::nullopt;
  return bundle->Items.front();
}

bool SellsOnly(const ExtendedEntry& entry, CurrencyTypes currencyType) {
  const auto content = SoleContent(entry, GameBundleItemType::CURRENCY);
  const auto currency = content ? content->Currency() : nullptr;
  return currency && currency->CurrencyType() == currencyType;
}

std::shared_ptr<const Package> PackageOf(const ExtendedEntry& entry) {
  // The type is tested first because GetPackageFromEntry would log an error for a bundle's id.
  return ExtendedEntryExtensions::IsPackage(entry) ? EntryExtensions::GetPackageFromEntry(entry) : nullptr;
}

}  // namespace

void GameStore::OnStart() { CoroutineUtils::Start(Initialize()); }

Routine GameStore::Initialize() {
  // Making the entries looks up their bundles, so building before the collections are filled would
  // log errors and leave offers without their gacha or consumable data.
  co_await WaitUntil([] { return VorluSDKInitializer::IsReady() && GameData::FetchReady(); });
  Build(Nexaro::Instance()->GameData.Shop);
}

std::vector<std::shared_ptr<StoreOffer>> GameStore::FindItemOffers(
    std::string_view focusID, const std::function<bool(const std::string&)>& passes) {
  std::vector<std::shared_ptr<StoreOffer>> offers;
  for (const auto& tab : GetStoreTabs(AvailableStores::MAIN_HOSPITAL | AvailableStores::BEACH_HOSPITAL)) {
    if (!tab->HasFocusID(focusID)) continue;
    for (const auto& entry : tab->ExtendedEntries) {
      // An entry without an offer is skipped before its bundle is looked up, since the result is a
      // list of offers.
      const auto content = entry->Offer ? SoleContent(*entry, GameBundleItemType::ITEM) : std::nullopt;
      const auto item = content ? content->Item() : nullptr;
      if (item && passes(item->Name())) offers.push_back(entry->Offer);
    }
  }
  return offers;
}

void GameStore::Build(const Shop& shop) {
  // Clears the slot and binds to it at once. The steps below need this order: GetStoreTabs and
  // LinkSpecialTab read the tabs through the same slot.
  BuiltStore& model = Model() = {};
  for (const auto& tab : shop.Tabs) model.tabs.push_back(ExtendedTab::Make(*tab));
  for (const auto& special : GetStoreTabs(AvailableStores::SPECIAL_OFFER)) LinkSpecialTab(special);
  // An entry listed in two tabs appears here twice, once for each tab.
  for (const auto& tab : model.tabs) std::ranges::copy(tab->ExtendedEntries, std::back_inserter(model.entries));
}

ExtendedTabs GameStore::GetStoreTabs(AvailableStores possibleIds) {
  ExtendedTabs tabs;
  for (const auto& tab : Model().tabs) {
    // The stores are bit flags, so one shared flag is enough. A tab without flags, or a request
    // without any, matches nothing.
    if ((static_cast<int>(tab->Stores) & static_cast<int>(possibleIds)) > 0) tabs.push_back(tab);
  }
  return tabs;
}

AvailableStores GameStore::GetActiveHospitalStore() {
  const auto hospital = ActiveHospital();
  if (!hospital) return {};
  // Tested before the hospital's id, so in the event world the id plays no part.
  if (InEventWorld()) return AvailableStores::EVENT_HOSPITAL;
  return hospital->hospitalId == HospitalHelper::GetDefaultHospitalId() ? AvailableStores::MAIN_HOSPITAL
                                                                        : AvailableStores::BEACH_HOSPITAL;
}

std::shared_ptr<ExtendedTab> GameStore::GetTabFromFocusID(std::string_view focusID) {
  for (const auto& tab : Model().tabs) {
    if (tab->HasFocusID(focusID)) return tab;
  }
  return nullptr;
}

std::shared_ptr<ExtendedEntry> GameStore::GetCurrencyEntryToFocus(CurrencyTypes currency) {
  // Only the first tab whose focus id is the currency's name is searched; if it sells no bundle of
  // that currency alone, the answer is null.
  const auto tab = GetTabFromFocusID(EnumName(currency));
  if (!tab) return nullptr;
  for (const auto& entry : tab->ExtendedEntries) {
    if (SellsOnly(*entry, currency)) return entry;
  }
  return nullptr;
}

ExtendedEntries GameStore::GetOffersForSkuId(std::string_view skuId) {
  ExtendedEntries offers;
  for (const auto& entry : Model().entries) {
    if (const auto package = PackageOf(*entry); package && package->packageId == skuId) offers.push_back(entry);
  }
  return offers;
}

std::shared_ptr<ExtendedEntry> GameStore::GetEntryByPackageId(int packageId) {
  for (const auto& entry : Model().entries) {
    // The first match in tab order wins when several tabs list the same package.
    if (const auto package = PackageOf(*entry); package && package->id == packageId) return entry;
  }
  return nullptr;
}

}  // namespace game

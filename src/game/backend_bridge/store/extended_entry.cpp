/*
 * Turns plain shop entries into entries that carry a decoded offer and know their tab, and answers
 * questions about what they sell. Make copies the entry, reads its storeOffer property and lets
 * the offer set itself up. The filters return new lists that share the same entry objects. Lookups
 * by content go from the entry's id to the bundle or package of the same id, and the store
 * searches start from the tabs of the active hospital.
 */
#include "game/backend_bridge/store/extended_entry.h"

#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/maker_sdk/nexaro.h"

namespace game {
namespace {

// Dereferences each entry before asking the predicate, so the list must hold no null pointers.
template <class Predicate>
ExtendedEntries EntriesWhere(const ExtendedEntries& entries, Predicate keeps) {
  return Where(entries, [&](const auto& entry) { return keeps(*entry); });
}

// Null for a package without any lookup, so that a package entry does not log a missing bundle.
std::shared_ptr<GameBundle> BundleOf(const ExtendedEntry& entry) {
  return ExtendedEntryExtensions::IsBundle(entry) ? EntryExtensions::GetBundleFromEntry(entry) : nullptr;
}

ExtendedEntries EntriesOfActiveTab(StoreOfferType focusID) {
  // The first tab with the focus id decides, even if its entry list is empty; later tabs are not
  // looked at.
  for (const auto& tab : GameStore::GetActiveHospitalStoreTabs()) {
    if (tab->HasFocusID(focusID)) return tab->ExtendedEntries;
  }
  return {};
}

}  // namespace

std::shared_ptr<ExtendedEntry> ExtendedEntry::Make(const Entry& entry, const std::shared_ptr<ExtendedTab>& parentTab) {
  auto made = std::make_shared<ExtendedEntry>();
  static_cast<Entry&>(*made) = entry;
  // Held weakly, because the tab owns its entries and a strong pointer back would keep both alive
  // for ever.
  made->_parentTab = parentTab;
  try {
    ReadJson(entry.properties["storeOffer"], made->Offer);
    // Setup reads the type and id of the entry it is given, so the base part has to be copied
    // before this.
    if (made->Offer) made->Offer->Setup(made);
  } catch (const FormatError& error) {
    // An unreadable offer costs the entry its offer data, not its place in the tab: the entry is
    // still returned.
    GameLog::LogError(error.what());
  }
  return made;
}

std::shared_ptr<GameBundle> EntryExtensions::GetBundleFromEntry(const Entry& entry) {
  auto bundle = GameData::Bundles()->Find(entry.Id);
  if (!bundle) GameLog::LogError("Critical error, bundle associated to shop entry cannot be found");
  return bundle;
}

std::shared_ptr<const Package> EntryExtensions::GetPackageFromEntry(const Entry& entry) {
  const PackagesHelper& helper = Nexaro::Instance()->Packages;
  auto package = helper.GetPackageById(entry.Id);
  // While the helper holds no packages at all, a failed lookup is expected and stays out of the
  // log.
  if (!package && !helper.Packages.empty()) {
    GameLog::LogError("Critical error, package IAP associated to shop entry cannot be found");
  }
  return package;
}

std::optional<SalePrerequisites> EntryExtensions::GetSalePrerequisites(const Entry& entry) {
  try {
    return FromJson<std::optional<SalePrerequisites>>(entry.properties["salePrerequisites"]);
  } catch (const FormatError& error) {
    GameLog::LogError(std::string("Coulnd't parse SalePrerequisites properties: ") + error.what());
    return std::nullopt;
  }
}

ExtendedEntries EntryExtensions::FilterById(const ExtendedEntries& entries, int id) {
  return EntriesWhere(entries, [id](const ExtendedEntry& entry) { return entry.Id == id; });
}

ExtendedEntries EntryExtensions::ContainsId(const ExtendedEntries& entries, int id) {
  return EntriesWhere(entries, [id](const ExtendedEntry& entry) {
    const auto bundle = BundleOf(entry);
    return bundle && Holds(bundle->Items, id, &GameBundleItem::Id);
  });
}

ExtendedEntries EntryExtensions::DistinctById(const ExtendedEntries& entries) {
  std::set<int> seen;
  // insert reports true just for the first entry with an id, so of the ids 4, 7, 4 the second 4 is
  // dropped.
  return EntriesWhere(entries, [&seen](const ExtendedEntry& entry) { return seen.insert(entry.Id).second; });
}

bool ExtendedEntryExtensions::ContainsGacha(const ExtendedEntry& entry) {
  const auto bundle = BundleOf(entry);
  return bundle && GameBundleExtensions::ItemOfType(*bundle, GameBundleItemType::GACHA);
}

std::shared_ptr<ExtendedEntry> ExtendedEntryExtensions::StoreEntryForDepartmentType(DepartmentType targetType,
                                                                                    int instance) {
  for (const auto& entry : EntriesOfActiveTab(StoreOfferType::Departments)) {
    const auto bundle = BundleOf(*entry);
    std::string hospitalId;
    DepartmentType type{};
    int number = 0;
    // The parser fills type and number from the bundle's name; a bundle whose name does not fit is
    // passed over, not treated as an error.
    if (!bundle || !Parser::MatchesDepartmentInfo(bundle->Name(), hospitalId, type, number)) continue;
    if (type == targetType && number == instance) return entry;
  }
  return nullptr;
}

std::shared_ptr<ExtendedEntry> ExtendedEntryExtensions::StoreEntryForRecruitmentType(int /*instance*/) {
  const ExtendedEntries entries = EntriesOfActiveTab(StoreOfferType::Recruitment);
  return entries.empty() ? nullptr : entries.front();
}

}  // namespace game

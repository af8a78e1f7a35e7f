/*
 * Decodes the backend's shop tabs and works out which special offer is current. Make copies a tab,
 * reads its properties with a fallback for each unreadable one, and makes its entries with the new
 * tab as their parent. A special-offers tab also carries a SpecialOffersTabInfo, which counts
 * whole cycles from a start date. An ordinary tab reaches that tab through SpecialEntriesTab,
 * which the store links after all tabs are made, and uses the cycle count to pick one entry.
 */
#include "game/backend_bridge/store/extended_tab.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/store/data_manager.h"

namespace game {
namespace {

template <class T>
T PropertyOr(const Tab& tab, std::string_view name, T fallback) {
  try {
    // A null property takes the fallback silently; one of the wrong form takes it with a logged
    // error.
    return tab.properties[name].IsNull() ? fallback : FromJson<T>(tab.properties[name]);
  } catch (const FormatError& error) {
    GameLog::LogErrorFormat("Store tab {0}, {1}: {2}", tab.Name, name, error.what());
    return fallback;
  }
}

OrderedMap<std::string, std::string> TextMapOf(const Json& value) {
  OrderedMap<std::string, std::string> map;
  for (const auto& [name, text] : value.Members()) {
    // A single value that is not text discards the whole map, including the names already read.
    if (!text.IsString()) return {};
    map.Set(name, text.Text());
  }
  return map;
}

}  // namespace

void SpecialOffersTabInfo::Describe(Fields& fields) { FIELDS(fields, TabToFocusID, StartingDateOffers, DaysPerOffer); }

DateTime SpecialOffersTabInfo::SpecialOffersTabStartDateTime() {
  // The zero date doubles as "not worked out yet": a parsed start is kept for later calls, while a
  // failure is tried, and logged, again on the next call.
  if (_start != DateTime()) return _start;
  const auto dayChange = Design().GeneralDataMap.Get(GeneralDataEntriesId::ChangeDayTime);
  if (!dayChange) {
    GameLog::LogError("ChangeDayTime entry doesn's exist in GeneralDataMap!");
  } else if (const auto start = DateTime::Parse(StartingDateOffers + " " + dayChange->stringvalue)) {
    _start = *start;
  } else {
    GameLog::LogErrorFormat("Unreadable start of the special offers: {0} {1}", StartingDateOffers,
                            dayChange->stringvalue);
  }
  return _start;
}

int SpecialOffersTabInfo::TotalSpecialOffersCycles() {
  if (DaysPerOffer <= 0) return 0;
  const TimeSpan elapsed = TimeManager::Now() - SpecialOffersTabStartDateTime();
  // The fraction is cut off: with 3 days per offer, 7.5 days after the start give 2.5 and so 2
  // cycles. The max turns the negative count before the start into 0.
  return std::max(TruncateToInt(static_cast<float>(elapsed.TotalDays()) / static_cast<float>(DaysPerOffer)), 0);
}

DateTime SpecialOffersTabInfo::CurrentSpecialOfferStartDateTime() {
  // With 3 days per offer and 2 whole cycles behind it, the current offer began 6 days after the
  // start.
  return SpecialOffersTabStartDateTime().AddDays(static_cast<double>(TotalSpecialOffersCycles()) * DaysPerOffer);
}

std::shared_ptr<ExtendedTab> ExtendedTab::Make(const Tab& tab) {
  auto made = std::make_shared<ExtendedTab>();
  static_cast<Tab&>(*made) = tab;
  made->LabelKey = tab.properties["label"].Text();
  made->AvailableIfEarned = PropertyOr(tab, "activeIfEarnedCurrencyInLifetime", CurrencyTypes::Max);
  for (const Entry& entry : tab.Entries) made->ExtendedEntries.push_back(ExtendedEntry::Make(entry, made));
  for (std::string& id : PropertyOr<std::vector<std::string>>(tab, "focusIDs", {})) {
    // Drops repeated ids and keeps the first of each, in the backend's order.
    if (!made->HasFocusID(id)) made->FocusIDs.push_back(std::move(id));
  }
  for (const auto store : PropertyOr<std::vector<AvailableStores>>(tab, "availableInStore", {}))
    made->Stores = made->Stores | store;
  made->Analytics = TextMapOf(tab.properties["analytics"]);
  made->SpecialOffersTabInfo = PropertyOr<std::shared_ptr<game::SpecialOffersTabInfo>>(tab, "specialOfferTab", nullptr);
  return made;
}

bool ExtendedTab::HasAnyFocusID(const std::vector<std::string>& focusIDs) const {
  return std::ranges::any_of(focusIDs, [this](const std::string& id) { return HasFocusID(id); });
}

bool ExtendedTab::HasSpecialEntry() const {
  const auto special = SpecialEntriesTab.lock();
  return special && !special->ExtendedEntries.empty();
}

std::shared_ptr<ExtendedEntry> ExtendedTab::SpecialEntry() const {
  if (!HasSpecialEntry()) return nullptr;
  const auto special = SpecialEntriesTab.lock();
  // The link is set just for tabs that have a SpecialOffersTabInfo, which is why it is used here
  // without a null test.
  const auto cycles = static_cast<size_t>(special->SpecialOffersTabInfo->TotalSpecialOffersCycles());
  // The entries repeat in turn: with 3 entries, cycle 7 shows index 1. HasSpecialEntry has ruled
  // out a size of zero.
  return special->ExtendedEntries[cycles % special->ExtendedEntries.size()];
}

}  // namespace game

#pragma once

#include "engine/base/date_time.h"
#include "game/backend_bridge/store/extended_entry.h"

namespace game {

// How a special-offers tab rotates its entries, one for each cycle of days on the server's clock.
class SpecialOffersTabInfo {
 public:
  // The zero date, with an error logged, while the general value ChangeDayTime is missing.
  DateTime SpecialOffersTabStartDateTime();
  // The whole cycles since the start; 0 before it, and for a cycle without length.
  int TotalSpecialOffersCycles();
  DateTime CurrentSpecialOfferStartDateTime();
  TimeSpan DaysForSpecialOfferCycle() const { return TimeSpan::FromDays(DaysPerOffer); }
  void Describe(Fields& fields);

  // The focus id of the tabs that show the current entry.
  std::string TabToFocusID;
  std::string StartingDateOffers;
  int DaysPerOffer = 0;

 private:
  DateTime _start;
};

// A shop tab with its properties read.
class ExtendedTab : public Tab {
 public:
  // A property that is unreadable is logged and left at its default.
  static std::shared_ptr<ExtendedTab> Make(const Tab& tab);

  bool HasFocusID(std::string_view focusID) const { return Holds(FocusIDs, focusID); }
  template <NamedEnum E>
  bool HasFocusID(E value) const {
    return HasFocusID(EnumName(value));
  }
  bool HasAnyFocusID(const std::vector<std::string>& focusIDs) const;

  bool HasSpecialEntry() const;
  // The linked special-offers tab's entry of the current cycle; null if there is none.
  std::shared_ptr<ExtendedEntry> SpecialEntry() const;
  bool HasManyEntries() const { return ExtendedEntries.size() > 1; }
  std::string GetAnalytic(std::string_view analyticName) const { return Analytics.Get(analyticName); }

  // The tab is offered only once this currency has been earned; Max means always.
  CurrencyTypes AvailableIfEarned = CurrencyTypes::Max;
  std::vector<std::string> FocusIDs;
  std::string LabelKey;
  game::ExtendedEntries ExtendedEntries;
  std::weak_ptr<ExtendedTab> SpecialEntriesTab;
  // Only a special-offers tab has this.
  std::shared_ptr<game::SpecialOffersTabInfo> SpecialOffersTabInfo;
  AvailableStores Stores{};
  OrderedMap<std::string, std::string> Analytics;
};

}  // namespace game

#pragma once

#include "game/backend_bridge/store/extended_tab.h"

namespace game {

using ExtendedTabs = std::vector<std::shared_ptr<ExtendedTab>>;

// The backend's shop as tabs and entries. The component builds the model once the collections are filled; until then
// every query finds nothing.
class GameStore : public Component {
 public:
  // The tabs that any of these stores shows, in the backend's order.
  static ExtendedTabs GetStoreTabs(AvailableStores possibleIds);
  // No flag while no hospital is active.
  static AvailableStores GetActiveHospitalStore();
  static ExtendedTabs GetActiveHospitalStoreTabs() { return GetStoreTabs(GetActiveHospitalStore()); }
  static std::shared_ptr<ExtendedTab> GetTabFromFocusID(std::string_view focusID);

  // The entry to highlight for a player who needs more of a currency.
  static std::shared_ptr<ExtendedEntry> GetCurrencyEntryToFocus(CurrencyTypes currency);
  // Every entry that sells this product of the platform's store.
  static ExtendedEntries GetOffersForSkuId(std::string_view skuId);
  static std::shared_ptr<ExtendedEntry> GetEntryByPackageId(int packageId);

  // The offers, in the hospitals' tabs with this focus id, of a bundle that gives one item whose name passes the test.
  static std::vector<std::shared_ptr<StoreOffer>> FindItemOffers(std::string_view focusID,
                                                                 const std::function<bool(const std::string&)>& passes);

  // Replaces the model.
  static void Build(const Shop& shop);

 private:
  void OnStart() override;
  static Routine Initialize();
};

}  // namespace game

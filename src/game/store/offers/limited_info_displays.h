#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/store/offers/store_offer_info_display.h"

namespace game {

class StaffInfoCard;
class StockDisplay;

// One staff member, sold until the player has them.
class StoreOfferStaffInfoDisplay : public StoreOfferSoldOutInfoDisplay {
 public:
  void Describe(Fields& fields) override;
  bool CheckIfSoldOut() override;

  Action OnPurchaseSuccess;

 private:
  void OnInitialize() override;
  void OnValidEntryPurchase() override;

  Ref<StaffInfoCard> _staffInfoCard;
  RowPtr<StaffDataEntry> _staffData;
};

// Adds a limit of time and of stock to the display of what is sold.
class StoreOfferLimitedInfoDisplay : public StoreOfferSoldOutInfoDisplay {
 public:
  void Describe(Fields& fields) override;
  void ShowInfo() override;
  bool CheckIfSoldOut() override;

  bool TimeOut = false;

 protected:
  // Answers whether there is a time limit.
  virtual bool StartTimer() = 0;
  void OnValidEntryPurchase() override;

  Ref<LimitedTimeDisplay> _limitedTimeDisplay;

 private:
  void OnInitialize() override;
  void SetDynamicValues() override { CheckIfSoldOut(); }

  Ref<StockDisplay> _stockDisplay;
  // Unless the scene names one, the first other display below this one.
  Ref<StoreOfferInfoDisplay> _storeOfferInfoDisplay;
  bool _hasStockLimit = false;
};

// An offer with dates of its own.
class StoreOfferEventInfoDisplay : public StoreOfferLimitedInfoDisplay {
 private:
  bool StartTimer() override;
};

// An offer that gives way to the next one at the end of its tab's cycle.
class StoreOfferSpecialInfoDisplay : public StoreOfferLimitedInfoDisplay {
 public:
  static Event<>& OnSpecialOfferTimeEnds();

 private:
  bool StartTimer() override;
  void OnValidEntryPurchase() override;
};

}  // namespace game

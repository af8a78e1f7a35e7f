#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Canvas;
class Text;
}  // namespace engine

namespace game {

class StaffInfoCard;
class TimeManagementNotEnoughCurrencyPopup;
struct ProfileStaffData;

// Lists the active hospital's tired staff, and refills them all for one price.
class StaffStatisticsController : public Component {
 public:
  void Describe(Fields& fields) override;
  Routine Initialize(Ref<TimeManagementNotEnoughCurrencyPopup> offerPanel);
  // Members of one kind share a card.
  void initializeStaffCard(int staffId, RowPtr<StaffDataEntry> staffData, const ProfileStaffData& staff, bool isOwned);
  void RefillStaffEnergy();

 private:
  int RefillPrice() const;

  Ref<Object> _contentAnchor;
  Ref<Object> _emptyNote;
  Ref<Text> costText;
  Ref<Text> costAmount;
  Template _staffCardsPrefab;
  Ref<Canvas> _mainCanvas;
  Ref<Object> refillButton;

  Ref<TimeManagementNotEnoughCurrencyPopup> currencyPopup;
  int totalPrice = 0;
  float totalEnergyMissing = 0;
  OrderedMap<std::string, Ref<StaffInfoCard>> _staffCardsCreated;  // By staff type.
};

}  // namespace game

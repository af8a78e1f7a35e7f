/*
 * Fills the staff panel of the welcome-back pop-up and sells one refill for all tired staff.
 * Initialize builds the cards and sums the missing energy on the way, then turns that sum into a
 * price, and the button shows only for a price above zero. RefillStaffEnergy later charges the
 * price that was stored then, so the two must run in that order. The cards are kept by staff type,
 * which lets the refill find the ones to update.
 */
#include "game/meta_screens/welcome_back/staff_statistics_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/item_properties.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/welcome_back/positive_login_pop_up_controller.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/collection/staff_sorter_logic.h"
#include "game/store/economy/crv_player_data_helper.h"
#include "game/time_management/pop_ups/time_management_not_enough_currency_popup.h"

namespace game {

namespace {

// The bundle whose price for energy the refill follows.
constexpr int kEnergyBundleId = 4657;

// Asks the profile anew on each call, so a refill works on those who lack energy at the tap, not
// on the list from which the cards were made.
auto TiredStaff() { return Profile().GetStaffCharactersWithoutMaxEnergy(ActiveHospitalId()); }

}  // namespace

void StaffStatisticsController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _contentAnchor, _emptyNote, costText, costAmount, _staffCardsPrefab, _mainCanvas, refillButton);
  METHODS(fields, RefillStaffEnergy);
}

Routine StaffStatisticsController::Initialize(Ref<TimeManagementNotEnoughCurrencyPopup> offerPanel) {
  currencyPopup = offerPanel;
  _contentAnchor->DestroyChildren();
  _staffCardsCreated.Clear();
  auto tired = TiredStaff();
  // Being stable, the sort keeps staff of equal rarity in the order in which the profile gave
  // them.
  std::ranges::stable_sort(
      tired, [](const auto& x, const auto& y) { return StaffSorterLogic::RaritySorting(*x, *y, true) < 0; });
  for (const auto& staff : tired) {
    if (const auto row = staff->DesignRow()) initializeStaffCard(staff->StaffID, row, *staff, true);
  }
  _emptyNote->SetActive(_staffCardsCreated.empty());

  co_await EndOfFrame();
  // Must follow the loop above, which adds up totalEnergyMissing.
  totalPrice = RefillPrice();
  costText->SetText(TryTranslate("General/LVL_Refill").value_or("Refill"));
  costAmount->SetText(std::to_string(totalPrice));
  refillButton->SetActive(totalPrice > 0);
}

void StaffStatisticsController::initializeStaffCard(int staffId, RowPtr<StaffDataEntry> staffData,
                                                    const ProfileStaffData& staff, bool isOwned) {
  // Added before the check for an existing card, so that each member counts towards the price. Two
  // members of one type who lack 10 and 20 add 30 but share a single card.
  totalEnergyMissing += staff.EnergyMaximumFloat - staff.EnergyCurrentFloat;
  if (_staffCardsCreated.Contains(staff.StaffTypeID)) return;
  const auto card = Instantiate<StaffInfoCard>(_staffCardsPrefab, _contentAnchor);
  card->SetActive(true);
  card->SetStaffInfo(staffId, staffData, isOwned, false, _mainCanvas, true);
  _staffCardsCreated.Add(staff.StaffTypeID, card);
}

int StaffStatisticsController::RefillPrice() const {
  const auto shop = PositiveLoginPopUpController::GetPositiveLoginDataByHospitalId();
  const auto bundle = GameData::Bundles()->Find(kEnergyBundleId);
  const auto item = bundle && !bundle->Items.empty() ? bundle->Items.front().Item() : nullptr;
  const auto consumable = item ? GameItemExtensions::ConsumableInfo(*item) : nullptr;
  // Stays 0 when any link from bundle to consumable is missing. A positive value therefore proves
  // that the bundle exists, which the check of its prices below relies on.
  const float energy = consumable ? consumable->EffectAmount * static_cast<float>(bundle->Items.front().Amount) : 0;
  if (!shop || energy <= 0 || bundle->Prices.empty()) {
    GameLog::LogErrorFormat("Offering no refill: the shop data or the energy bundle {0} is missing or incomplete.",
                            kEnergyBundleId);
    return 0;
  }
  // Charges the missing energy at the bundle's rate, times refillDiscount, rounded down. With 300
  // missing, a bundle of 100 energy for 20 and a factor of 0.5, the price is 0.5 * 300 * 20 / 100
  // = 30. A result below 1 becomes 0, which hides the button.
  return FloorToInt(shop->refillDiscount * totalEnergyMissing * static_cast<float>(bundle->Prices.front().Value) /
                    energy);
}

void StaffStatisticsController::RefillStaffEnergy() {
  const auto gems = GameData::Currencies()->Item(CurrencyTypes::HardCurrency);
  // Leaves before anything is charged or refilled.
  if (gems->CurrentAmount() < totalPrice) return currencyPopup->Show({}, false);
  gems->Balance(-totalPrice, CrvPlayerDataHelper::PositiveLoginRefill, Constants::POSITIVE_LOGIN_POPUP);
  const auto grid = ActiveHospital()->gridLogic;
  for (const auto& staff : TiredStaff()) {
    if (staff->isAtFullEnergy()) continue;
    Profile().regenerateStaffEnergyAll(staff);
    // A member without a department has no efficiency to update.
    if (const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staff->StaffID)) {
      grid->departmentContainerList.at(grid->GetGridFromRoomNumber(department->RoomNumber))->UpdateStaffEfficiency();
    }
    if (const auto card = _staffCardsCreated.Get(staff->StaffTypeID)) card->SetEnergyInfo(false, true);
  }
  refillButton->SetActive(false);
}

}  // namespace game

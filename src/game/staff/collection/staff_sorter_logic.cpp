/*
 * Supplies the three-way comparisons by which staff cards, tray slots and profile records are
 * ordered. Each one compares a main key through Compare and, on a tie, hands over to a further
 * comparison until the type ids decide. Categories and ranks are turned into numbers by their
 * position in a table, so the tables define the order. Owned staff are measured by their profile
 * values and the rest by their data row, which lets both kinds stand in one list.
 */
#include "game/staff/collection/staff_sorter_logic.h"

#include "game/content_data/rows/staff_rows.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/cards/staff_info_shower.h"
#include "game/staff/slots/staff_slot_controller.h"

namespace game {

namespace {

// Lowest first. What a list lacks sorts below all that it has.
constexpr StaffCategory c_staffSortingValues[] = {StaffCategory::AUXILIARY, StaffCategory::PARAMEDIC,
                                                  StaffCategory::SURGEON,   StaffCategory::DOCTOR,
                                                  StaffCategory::NURSE,     StaffCategory::SPECIALIST};
constexpr StaffRank c_staffRankValues[] = {StaffRank::NONE, StaffRank::SILVER, StaffRank::GOLD, StaffRank::DIAMOND,
                                           StaffRank::SEASONAL};

// Gives the position in the table, or -1 if the member is not there: among the categories SURGEON
// gives 2 and SPECIALIST 5.
template <class T, size_t N>
int ValueIn(const T (&order)[N], T member) {
  const T* found = std::ranges::find(order, member);
  return found == std::end(order) ? -1 : static_cast<int>(found - order);
}

// For 5 and 2 the result is -1 with higherFirst, so x leads, and 1 without it. Booleans work too,
// with true as the higher value. A result of 0 tells the caller to try its next key.
template <class T>
int Compare(T x, T y, bool higherFirst) {
  if (x == y) return 0;
  return (x > y) == higherFirst ? -1 : 1;
}

// The direction is fixed, so specialists lead, then nurses, and auxiliaries come last among the
// listed categories.
int CompareCategories(const StaffDataEntry& x, const StaffDataEntry& y) {
  return Compare(ValueIn(c_staffSortingValues, x.staffcategory), ValueIn(c_staffSortingValues, y.staffcategory), true);
}

// A type that is not owned has no current energy, so the row's dedication takes its place.
float EnergyOf(const std::shared_ptr<ProfileStaffData>& owned, const RowPtr<StaffDataEntry>& row) {
  return owned ? owned->EnergyCurrentFloat : row->dedication;
}

}  // namespace

// Descending puts the owned staff first. Within each group the names run upwards in both
// directions.
int StaffSorterLogic::availabilitySorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending) {
  const int order = Compare(x.card->ProfileData != nullptr, y.card->ProfileData != nullptr, isDescending);
  return order != 0 ? order : nameSorting(x, y);
}

int StaffSorterLogic::categorySorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending) {
  const int order = CompareCategories(*x.row, *y.row);
  return order != 0 ? order : energySorting(x, y, isDescending);
}

int StaffSorterLogic::energySorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending) {
  const int order = Compare(EnergyOf(x.card->ProfileData, x.row), EnergyOf(y.card->ProfileData, y.row), isDescending);
  return order != 0 ? order : nameSorting(x, y);
}

int StaffSorterLogic::raritySorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending) {
  const int order =
      Compare(ValueIn(c_staffRankValues, x.row->staffrank), ValueIn(c_staffRankValues, y.row->staffrank), isDescending);
  return order != 0 ? order : nameSorting(x, y);
}

int StaffSorterLogic::statsSorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending) {
  const int order = Compare(getTotalStatsForStaff(x), getTotalStatsForStaff(y), isDescending);
  return order != 0 ? order : nameSorting(x, y);
}

// Compares type ids and takes no direction, so ties look the same whichever way the main key runs.
// Cards are keyed by that id in their map, so two different cards do not compare as equal.
int StaffSorterLogic::nameSorting(const StaffCardPair& x, const StaffCardPair& y) {
  return x.row->stafftypeid.compare(y.row->stafftypeid);
}

// Without a profile the total is the sum of the row's three stats: 10, 20 and 30 give 60.
float StaffSorterLogic::getTotalStatsForStaff(const StaffCardPair& pair) {
  const auto& owned = pair.card->ProfileData;
  return owned ? owned->getTotalStats() : pair.row->skill + pair.row->empathy + pair.row->dedication;
}

// Passing false puts the slots for which the answer is no in front, whatever isDescending says. An
// idle member with energy 10 thus comes before a busy one with 90; energy counts only between
// slots in the same state.
int StaffSorterLogic::energySorting(const StaffSlotController& x, const StaffSlotController& y, bool isDescending) {
  if (const int order = Compare(x.IsStaffBusy(), y.IsStaffBusy(), false)) return order;
  if (const int order = Compare(x.IsStaffWorking(), y.IsStaffWorking(), false)) return order;
  const int order = Compare(EnergyOf(x.currentStaffData, x.currentStaffConfigData),
                            EnergyOf(y.currentStaffData, y.currentStaffConfigData), isDescending);
  return order != 0 ? order : nameSorting(x, y);
}

// Both slots must hold a staff member, because their config rows are dereferenced.
int StaffSorterLogic::categorySorting(const StaffSlotController& x, const StaffSlotController& y, bool isDescending) {
  const int order = CompareCategories(*x.currentStaffConfigData, *y.currentStaffConfigData);
  return order != 0 ? order : energySorting(x, y, isDescending);
}

int StaffSorterLogic::nameSorting(const StaffSlotController& x, const StaffSlotController& y) {
  return x.currentStaffConfigData->stafftypeid.compare(y.currentStaffConfigData->stafftypeid);
}

// Goes by total stats and does not look at the rank. The direction applies to that key alone; ties
// always put the higher maximum energy first.
int StaffSorterLogic::RaritySorting(const ProfileStaffData& x, const ProfileStaffData& y, bool isDescending) {
  const int order = Compare(x.getTotalStats(), y.getTotalStats(), isDescending);
  return order != 0 ? order : EnergySorting(x, y);
}

// Uses the maximum energy, unlike the card and slot versions, which use the current value, so the
// order does not shift as energy is spent.
int StaffSorterLogic::EnergySorting(const ProfileStaffData& x, const ProfileStaffData& y) {
  const int order = Compare(x.EnergyMaximumFloat, y.EnergyMaximumFloat, true);
  return order != 0 ? order : NameSorting(x, y);
}

int StaffSorterLogic::NameSorting(const ProfileStaffData& x, const ProfileStaffData& y) {
  return x.StaffTypeID.compare(y.StaffTypeID);
}

}  // namespace game

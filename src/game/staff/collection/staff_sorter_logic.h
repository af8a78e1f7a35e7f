#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/prelude.h"

namespace game {

class IStaffInfoShower;
class StaffSlotController;
struct ProfileStaffData;

struct StaffCardPair {
  RowPtr<StaffDataEntry> row;
  Ref<IStaffInfoShower> card;
};

// The orders of the staff lists. Each comparison is negative when `x` comes first, and ends in the names.
class StaffSorterLogic {
 public:
  static int availabilitySorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending);
  // The direction applies only within a category, to the energy.
  static int categorySorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending);
  static int energySorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending);
  static int raritySorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending);
  static int statsSorting(const StaffCardPair& x, const StaffCardPair& y, bool isDescending);
  static int nameSorting(const StaffCardPair& x, const StaffCardPair& y);
  static float getTotalStatsForStaff(const StaffCardPair& pair);

  // For the tray: idle members first, then working ones, then busy ones.
  static int energySorting(const StaffSlotController& x, const StaffSlotController& y, bool isDescending);
  static int categorySorting(const StaffSlotController& x, const StaffSlotController& y, bool isDescending);
  static int nameSorting(const StaffSlotController& x, const StaffSlotController& y);

  // By total stats, then by maximum energy.
  static int RaritySorting(const ProfileStaffData& x, const ProfileStaffData& y, bool isDescending);
  static int EnergySorting(const ProfileStaffData& x, const ProfileStaffData& y);
  static int NameSorting(const ProfileStaffData& x, const ProfileStaffData& y);
};

}  // namespace game

#pragma once

#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

class SmallPopUpModel;
struct OperationMainViewModel;
struct TimeManagementDataModel;

// Where the missions of both kinds of event lead.
struct EventCallsToAction {
  // The pop-up that tells how to meet an objective in the player's own hospital; null if there is none for it.
  static std::shared_ptr<SmallPopUpModel> InfoPopUpFor(const ObjectiveFields& objective, bool nameItemsInPlural);

  // The part of a surgery's model that every event mission fills alike.
  template <class Row>
  static std::shared_ptr<OperationMainViewModel> SurgeryFor(const Row& row,
                                                            const OperationsForMissionDataEntry& operations) {
    return Surgery(row.entryid, row.difficulty, row, row, row, operations);
  }

  // Opens the nursery. `hasMet` tells whether the player knows an event level, and with it its recipe and booster.
  static void PlayNurseryLevel(const std::string& missionId, const std::string& levelId, int difficulty,
                               int scoreNeeded, const std::function<bool(const std::string&)>& hasMet,
                               const std::string& logPrefix);

 private:
  static std::shared_ptr<OperationMainViewModel> Surgery(const std::string& missionId, int difficulty,
                                                         const ObjectiveFields& objective,
                                                         const StaffRequirementFields& needs,
                                                         const MissionRewardFields& rewards,
                                                         const OperationsForMissionDataEntry& operations);
};

}  // namespace game

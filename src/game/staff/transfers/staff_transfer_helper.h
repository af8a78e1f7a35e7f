#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/scenes/scene_model.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

enum class CurrencyTypes;
enum class MissionStates;
struct StaffBeingTransferedData;

NAMED_ENUM(AirplaneRoutes, None, MainToSecond, SecondToMain);

// Opens the screen on which a transfer is started.
struct StaffTransferSceneModel : SceneModel {
  StaffTransferSceneModel() : SceneModel(SceneIndexEnum::StaffTransferScene) {}
};

// The rules of moving staff between hospitals. A transfer lasts from its start until it is claimed.
class StaffTransferHelper {
 public:
  using Transfer = std::shared_ptr<StaffBeingTransferedData>;

  static bool IsStaffTransferFeatureAvailable();
  static bool IsStaffTransferFirstMissionInState(MissionStates desiredState);
  static int GetMaxSimultaneousStaffTransfers();

  static std::vector<Transfer> GetActiveStaffTransfers(bool includeReadyToClaim);
  static Transfer GetStaffBeingTransferedData(int transferId);
  static std::vector<Transfer> GetStaffTransfersByRoute(AirplaneRoutes route);
  static AirplaneRoutes GetStaffTransferRoute(int transferId);
  // Zero or less once it has arrived; nothing for an unknown transfer.
  static std::optional<TimeSpan> GetRemainingTime(int transferId);
  static bool IsAnyStaffTransferReadyToClaim();
  static void MarkStaffTransferAsClaimed(int transferId);

  // These take staff type ids. Costs are in soft currency and durations in minutes.
  static bool IsStaffInTransit(const std::string& staffConfigurationId);
  static RowPtr<StaffTransferCostEntry> GetStaffTransferCostData(const std::string& staffConfigurationId);
  static int GetStaffTransferCost(const std::string& staffConfigurationId);
  static int GetStaffTransferTimeDuration(const std::string& staffConfigurationId);
  static int GetTotalStaffTransferCost(const std::vector<std::string>& staffConfigurationIds);
  static int GetTotalStaffTransferDuration(const std::vector<std::string>& staffConfigurationIds);

  static void GetStaffTransferRushCostPerHour(int& price, CurrencyTypes& currencyType);
  static int GetStaffTransferRushCost(float minutesRemaining);

  // Both carry the transfer's id. A claimed transfer is still in the profile when its event is raised.
  static Event<int>& OnNewTransferStarted();
  static Event<int>& OnTransferClaimed();
  static void TriggerOnNewTransferStarted(int transferId) { OnNewTransferStarted()(transferId); }
  static void TriggerOnTransferClaimed(int transferId) { OnTransferClaimed()(transferId); }
};

}  // namespace game

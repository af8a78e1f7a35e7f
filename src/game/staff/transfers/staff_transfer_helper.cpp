/*
 * Answers questions about staff transfers from the profile's StaffInTransfer list and the design
 * data, and holds the events for their start and claim. It keeps no copy of the transfers, so each
 * answer reflects the profile at the time of the call. Lookups that find nothing give a null,
 * None, an empty optional or a cost of 0, so callers have to tell such results from real ones.
 */
#include "game/staff/transfers/staff_transfer_helper.h"

#include "engine/base/numbers.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/general_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/mission_records.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/lookup/staff_helper.h"

namespace game {

namespace {

// Reached through Slot by the two accessors at the end, which return references so that
// subscribers and senders share the same events.
struct TransferEvents {
  Event<int> started;
  Event<int> claimed;
};

// The origin alone decides the route: any origin other than the default hospital counts as
// SecondToMain.
AirplaneRoutes RouteOf(const StaffBeingTransferedData& transfer) {
  return transfer.OriginHospitalId == HospitalHelper::GetDefaultHospitalId() ? AirplaneRoutes::MainToSecond
                                                                             : AirplaneRoutes::SecondToMain;
}

}  // namespace

// Needs two unlocked hospitals and a first transfer mission that has got as far as one of the
// states listed. A mission without a record matches none of them, so the feature stays closed.
bool StaffTransferHelper::IsStaffTransferFeatureAvailable() {
  constexpr MissionStates kOpeningStates[] = {MissionStates::InList, MissionStates::CompletedWaitPrize,
                                              MissionStates::Completed, MissionStates::Killed};
  return HospitalHelper::GetAmountOfUnlockedHospitals() >= 2 &&
         std::ranges::any_of(kOpeningStates, IsStaffTransferFirstMissionInState);
}

bool StaffTransferHelper::IsStaffTransferFirstMissionInState(MissionStates desiredState) {
  const std::string& missionId = Design().GeneralValue(GeneralDataEntriesId::FirstStaffTransferMissionId).stringvalue;
  // An empty id is not looked up; it gives the same false answer as a mission without a record.
  const auto record = missionId.empty() ? nullptr : Profile().MissionStates.Get(missionId);
  if (!record) return false;
  GameLog::LogFormat("Staff Transfer available: stafftransfermission state -> {0}", record->missionState);
  return record->missionState == desiredState;
}

int StaffTransferHelper::GetMaxSimultaneousStaffTransfers() {
  const auto entry = Design().GeneralDataMap.Get(GeneralDataEntriesId::DefaultMaxStaffTransfers);
  // Without a design entry the limit is 3.
  return entry ? entry->intvalue : 3;
}

std::vector<StaffTransferHelper::Transfer> StaffTransferHelper::GetActiveStaffTransfers(bool includeReadyToClaim) {
  // A copy of the list, so the filtering leaves the profile's list alone. The entries still refer
  // to the profile's own records, and changes made through them are seen there.
  std::vector<Transfer> transfers = Profile().StaffInTransfer;
  if (!includeReadyToClaim) std::erase_if(transfers, [](const Transfer& transfer) { return transfer->HasArrived(); });
  return transfers;
}

StaffTransferHelper::Transfer StaffTransferHelper::GetStaffBeingTransferedData(int transferId) {
  return Profile().FindStaffTransfer(transferId);
}

std::vector<StaffTransferHelper::Transfer> StaffTransferHelper::GetStaffTransfersByRoute(AirplaneRoutes route) {
  // Filters a copy, for the same reason as in GetActiveStaffTransfers.
  std::vector<Transfer> transfers = Profile().StaffInTransfer;
  std::erase_if(transfers, [route](const Transfer& transfer) { return RouteOf(*transfer) != route; });
  return transfers;
}

AirplaneRoutes StaffTransferHelper::GetStaffTransferRoute(int transferId) {
  const Transfer transfer = GetStaffBeingTransferedData(transferId);
  return transfer ? RouteOf(*transfer) : AirplaneRoutes::None;
}

// Empty for an unknown id, which differs from a transfer that has arrived: once the arrival time
// has passed, the result is negative.
std::optional<TimeSpan> StaffTransferHelper::GetRemainingTime(int transferId) {
  const Transfer transfer = GetStaffBeingTransferedData(transferId);
  if (!transfer) return std::nullopt;
  return transfer->GetArrivalTime() - TimeManager::Now();
}

// A claimed transfer can still be in the list, so having arrived is not enough.
bool StaffTransferHelper::IsAnyStaffTransferReadyToClaim() {
  return std::ranges::any_of(Profile().StaffInTransfer, [](const Transfer& transfer) {
    return transfer->HasArrived() && !transfer->HasBeenClaimed;
  });
}

// Sets the flag on the profile's own record and leaves it in the list. An unknown id is ignored.
void StaffTransferHelper::MarkStaffTransferAsClaimed(int transferId) {
  if (const Transfer transfer = GetStaffBeingTransferedData(transferId)) transfer->HasBeenClaimed = true;
}

bool StaffTransferHelper::IsStaffInTransit(const std::string& staffConfigurationId) {
  // Spares the staff lookup in the common case that nobody is travelling.
  if (Profile().StaffInTransfer.empty()) return false;
  // Transfers list members by StaffID, so the configuration id has to be turned into the profile's
  // record first. A member the player does not have is not in transit.
  const auto staff = StaffHelper::GetProfileStaffData(staffConfigurationId);
  return staff && std::ranges::any_of(Profile().StaffInTransfer, [&](const Transfer& transfer) {
           return Holds(transfer->StaffTransferedIds, staff->StaffID);
         });
}

// Goes from the member's row to its rank, and from the rank to the cost entry. If either is
// missing, this logs an error and returns null, which the cost and duration getters turn into 0.
RowPtr<StaffTransferCostEntry> StaffTransferHelper::GetStaffTransferCostData(const std::string& staffConfigurationId) {
  const auto row = StaffHelper::GetStaffData(staffConfigurationId);
  const auto cost = row ? Design().StaffTransferCostConfigDataMap.Get(row->staffrank) : nullptr;
  if (!cost) GameLog::LogErrorFormat("No transfer cost for staff '{0}'.", staffConfigurationId);
  return cost;
}

int StaffTransferHelper::GetStaffTransferCost(const std::string& staffConfigurationId) {
  const auto cost = GetStaffTransferCostData(staffConfigurationId);
  return cost ? cost->softcurrencycost : 0;
}

int StaffTransferHelper::GetStaffTransferTimeDuration(const std::string& staffConfigurationId) {
  const auto cost = GetStaffTransferCostData(staffConfigurationId);
  return cost ? cost->timeperstaff : 0;
}

// An id listed twice is counted twice, and one without a cost entry adds 0: costs of 100 and 250
// plus an unknown id give 350.
int StaffTransferHelper::GetTotalStaffTransferCost(const std::vector<std::string>& staffConfigurationIds) {
  int total = 0;
  for (const std::string& id : staffConfigurationIds) total += GetStaffTransferCost(id);
  return total;
}

// Durations add up instead of running side by side: members taking 30 and 45 need 75 together.
int StaffTransferHelper::GetTotalStaffTransferDuration(const std::vector<std::string>& staffConfigurationIds) {
  int total = 0;
  for (const std::string& id : staffConfigurationIds) total += GetStaffTransferTimeDuration(id);
  return total;
}

void StaffTransferHelper::GetStaffTransferRushCostPerHour(int& price, CurrencyTypes& currencyType) {
  // Both results are set before the lookup, so without the bundle the caller gets a price of 0 in
  // hard currency rather than unset values.
  price = 0;
  currencyType = CurrencyTypes::HardCurrency;
  if (const auto bundle = GameData::Bundles()->Item("RushStaffTransferPerHour"))
    bundle->BundlePrice(price, currencyType);
}

int StaffTransferHelper::GetStaffTransferRushCost(float minutesRemaining) {
  int pricePerHour = 0;
  CurrencyTypes currency{};
  GetStaffTransferRushCostPerHour(pricePerHour, currency);
  // Charges by the minute and rounds up, so a started fraction costs a whole unit: 45 minutes at
  // 50 per hour come to 37.5 and cost 38.
  return CeilToInt(minutesRemaining / 60 * static_cast<float>(pricePerHour));
}

Event<int>& StaffTransferHelper::OnNewTransferStarted() { return Slot<TransferEvents>().started; }

Event<int>& StaffTransferHelper::OnTransferClaimed() { return Slot<TransferEvents>().claimed; }

}  // namespace game

/*
 * Keeps the energy of staff members, derives their training levels from points and tells whether
 * they are travelling. The maximum energy is the design row's base plus the boost of the
 * Dedication level, so new Dedication points reach it only when the maximum is recomputed.
 * Regeneration rests on a stored start time: checkForEnergyRegenerationUpdate turns the time since
 * then into energy and moves the start forward. A travelling member holds just a transfer id, and
 * the profile is asked for the transfer itself.
 */
#include "game/profile/records/staff_records.h"

#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/local_profile_data.h"

namespace game {

namespace {

// Takes dedication before empathy, while the ProfileStaffData constructor takes empathy first. All
// are floats, so swapped arguments would compile unnoticed. Any other stat gives 0.
float PointsOf(TrainingItemTypes stat, float skill, float dedication, float empathy) {
  switch (stat) {
    case TrainingItemTypes::Skill: return skill;
    case TrainingItemTypes::Dedication: return dedication;
    case TrainingItemTypes::Empathy: return empathy;
    default: return 0;
  }
}

float BasePointsOf(const StaffDataEntry& row, TrainingItemTypes stat) {
  return PointsOf(stat, row.skill, row.dedication, row.empathy);
}

}  // namespace

void StaffTransferData::Describe(Fields& fields) { FIELDS(fields, TransferId); }

StaffBeingTransferedData::StaffBeingTransferedData(int transferId, int64_t transferStartTime, int transferDuration,
                                                   std::string originHospitalId, std::string destinationHospitalId,
                                                   std::vector<int> staffTransferedIds)
    : TransferId(transferId),
      TransferStartTime(transferStartTime),
      TransferDuration(transferDuration),
      OriginHospitalId(std::move(originHospitalId)),
      DestinationHospitalId(std::move(destinationHospitalId)),
      StaffTransferedIds(std::move(staffTransferedIds)) {}

// Judged by the clock at each call, with no stored flag. At the exact arrival time the group has
// arrived.
bool StaffBeingTransferedData::IsBeingTransfered() const { return TimeManager::Now() < GetArrivalTime(); }

DateTime StaffBeingTransferedData::GetArrivalTime() const {
  return DateTime::FromFileTimeUtc(TransferStartTime).AddMinutes(TransferDuration);
}

void StaffBeingTransferedData::Describe(Fields& fields) {
  FIELDS(fields, TransferId, TransferStartTime, TransferDuration, OriginHospitalId, DestinationHospitalId,
         StaffTransferedIds, HasBeenClaimed);
  // Listed for reading only, since the answer follows from the start time, the duration and the
  // clock.
  fields.Property<bool>("HasArrived", [this] { return HasArrived(); }, nullptr);
}

ProfileStaffData::ProfileStaffData(int staffId, std::string staffType, float skill, float empathy, float dedication,
                                   std::string hospitalId)
    : StaffID(staffId),
      StaffTypeID(std::move(staffType)),
      Skill(skill),
      Empathy(empathy),
      Dedication(dedication),
      InHospitalId(std::move(hospitalId)) {
  // Needs StaffTypeID and Dedication to be set already, as the design row and the boost depend on
  // them. Without a design row the maximum and the current energy both stay 0.
  initializeStaffEnergy(true);
}

RowPtr<StaffDataEntry> ProfileStaffData::DesignRow() const {
  return Design().StaffConfigurationDataMap.Get(StaffTypeID);
}

void ProfileStaffData::initializeStaffEnergy(bool resetCurrentEnergy) {
  if (const auto row = DesignRow()) {
    EnergyBaseFloat = row->energybase;
    // Leaves the current energy alone, because the check below decides about it.
    updateStaffEnergyMax(false);
  }
  // Also runs without a design row, then against the maximum already held. A current energy of 80
  // drops to 70 under a maximum of 70, but stays 80 under one of 120.
  if (resetCurrentEnergy || EnergyMaximumFloat < EnergyCurrentFloat) EnergyCurrentFloat = EnergyMaximumFloat;
}

void ProfileStaffData::updateStaffEnergyMax(bool resetCurrentEnergy) {
  // Only the Dedication boost counts here. Without a reset the current energy can end up above a
  // lowered maximum until initializeStaffEnergy caps it.
  EnergyMaximumFloat = EnergyBaseFloat + getTrainingStatBoostForCurrentLevel(TrainingItemTypes::Dedication);
  if (resetCurrentEnergy) EnergyCurrentFloat = EnergyMaximumFloat;
}

void ProfileStaffData::updateEnergy(float amount) {
  // Also happens while energy is already regenerating, so the part of a cycle that has passed is
  // lost: spending 50 seconds into a 60-second cycle means waiting 60 more.
  if (amount < 0) EnergyRegenerationStartTime = TimeManager::Now().ToFileTimeUtc();
  const float before = EnergyCurrentFloat;
  EnergyCurrentFloat = Clamp(before + amount, 0.0f, EnergyMaximumFloat);
  // Only the step that reaches the maximum goes on to be counted. With a maximum of 100, adding 10
  // to 95 counts once, and adding 10 again changes nothing and stops here.
  if (!isAtFullEnergy() || EnergyCurrentFloat == before) return;
  if (const auto hospital = Profile().FindHospitalOrWarn(InHospitalId)) hospital->AddStaffRegenerated();
}

bool ProfileStaffData::hasEnoughEnergyToBeAssigned(float energyToConsume, bool requireMinimumEnergyAmount) const {
  // Nothing is spent, so even a member at 0 energy will do.
  if (energyToConsume >= 0) return true;
  // For a cost of -30, a member with 20 energy is refused when the minimum is required and
  // accepted otherwise.
  return requireMinimumEnergyAmount ? EnergyCurrentFloat >= -energyToConsume : EnergyCurrentFloat > 0;
}

float ProfileStaffData::getSecondsUntilFullEnergyRegeneration(float secondsPerRegenerationCycle,
                                                              float amountToRegeneratePerCycle) const {
  if (isAtFullEnergy() || EnergyRegenerationStartTime == kTimeNotSet) return -1;
  const TimeSpan elapsed = TimeManager::Now() - DateTime::FromFileTimeUtc(EnergyRegenerationStartTime);
  // The time for the missing energy, less the time already passed. With 40 of 100 energy,
  // 60-second cycles and 5 energy each, that is 60 * 60 / 5 = 720 seconds, or 620 after 100 of
  // them. It falls below 0 when the cycles due have not been added yet. The amount per cycle must
  // not be 0.
  return (EnergyMaximumFloat - EnergyCurrentFloat) * secondsPerRegenerationCycle / amountToRegeneratePerCycle -
         static_cast<float>(elapsed.TotalSeconds());
}

float ProfileStaffData::getSecondsForFullEnergyRegeneration(float secondsPerRegenerationCycle,
                                                            float amountToRegeneratePerCycle) const {
  // Counts from empty, whatever the current energy: a maximum of 100 at 5 energy per 60 seconds
  // takes 1200 seconds.
  return EnergyMaximumFloat * secondsPerRegenerationCycle / amountToRegeneratePerCycle;
}

bool ProfileStaffData::checkForEnergyRegenerationUpdate(DateTime currentTime, float secondsPerRegenerationCycle,
                                                        float amountToRegeneratePerCycle) {
  // Leaves the start time as it is; the next spending sets a new one.
  if (isAtFullEnergy()) return false;
  if (EnergyRegenerationStartTime == kTimeNotSet) {
    GameLog::LogError("checkForEnergyRegenerationTotalProgress(): staff " + StaffTypeID +
                      " with EnergyRegenerationStartTime -1. Will force to current time to avoid further issues.");
    // The first cycle counts from now, so this call adds no energy.
    EnergyRegenerationStartTime = currentTime.ToFileTimeUtc();
    return false;
  }
  const DateTime start = DateTime::FromFileTimeUtc(EnergyRegenerationStartTime);
  if (currentTime < start) {
    GameLog::EnergyLog("checkForEnergyRegenerationTotalProgress(): probably cheating, reset the start time");
    // With a start in the future, no energy would come until the clock caught up with it.
    EnergyRegenerationStartTime = currentTime.ToFileTimeUtc();
    return false;
  }
  const auto elapsed = static_cast<float>((currentTime - start).TotalSeconds());
  // Also keeps a cycle length of 0 out of the division below. The start time stays put, so short
  // waits add up over several calls.
  if (secondsPerRegenerationCycle <= 0 || elapsed < secondsPerRegenerationCycle) return false;

  // After 150 seconds of 60-second cycles this gives 2: two amounts are added and the start moves
  // on by 120 seconds, which leaves 30 for the next cycle.
  const auto cycles = static_cast<float>(TruncateToInt(elapsed / secondsPerRegenerationCycle));
  updateEnergy(cycles * amountToRegeneratePerCycle);
  // The part of a cycle that has already passed counts toward the next one.
  EnergyRegenerationStartTime = start.AddSeconds(cycles * secondsPerRegenerationCycle).ToFileTimeUtc();
  // True even when the maximum cut off part of the added energy.
  return true;
}

bool ProfileStaffData::IsBeingTransfered() const {
  // TransferData alone does not mean that the member is travelling: a transfer that is not found
  // or has arrived gives false.
  const auto transfer = TransferData ? Profile().FindStaffTransfer(TransferData->TransferId) : nullptr;
  return transfer && transfer->IsBeingTransfered();
}

float ProfileStaffData::getTotalCollectedPointsForTrainingStat(TrainingItemTypes trainingType) const {
  return PointsOf(trainingType, Skill, Dedication, Empathy);
}

float ProfileStaffData::getBasePointsForTrainingStat(TrainingItemTypes trainingType) const {
  const auto row = DesignRow();
  return row ? BasePointsOf(*row, trainingType) : 0;
}

int ProfileStaffData::getCurrentLevelForTrainingStat(TrainingItemTypes trainingStat) const {
  // Every overload ends in the one with the two point outputs, so the level is worked out in one
  // place.
  return getCurrentLevelForTrainingStat(DesignRow(), trainingStat);
}

int ProfileStaffData::getCurrentLevelForTrainingStat(const RowPtr<StaffDataEntry>& staffDataEntry,
                                                     TrainingItemTypes trainingStat) const {
  float remaining = 0;
  float untilNext = 0;
  return getCurrentLevelForTrainingStat(staffDataEntry, trainingStat, remaining, untilNext);
}

int ProfileStaffData::getCurrentLevelForTrainingStat(const RowPtr<StaffDataEntry>& staffDataEntry,
                                                     TrainingItemTypes trainingStat, float& pointsRemainingForNextLevel,
                                                     float& pointsUntilNextLevel) const {
  // Cleared first, so that a caller without a design row reads 0 and not its own old values.
  pointsRemainingForNextLevel = pointsUntilNextLevel = 0;
  if (!staffDataEntry) return 0;
  return Design().getCurrentTrainingStatLevelByStaffType(*staffDataEntry, trainingStat,
                                                         getTotalCollectedPointsForTrainingStat(trainingStat),
                                                         pointsRemainingForNextLevel, pointsUntilNextLevel);
}

int ProfileStaffData::getBaseLevelForTrainingStat(TrainingItemTypes trainingStat) const {
  return getBaseLevelForTrainingStat(DesignRow(), trainingStat);
}

int ProfileStaffData::getBaseLevelForTrainingStat(const RowPtr<StaffDataEntry>& staffDataEntry,
                                                  TrainingItemTypes trainingStat) const {
  if (!staffDataEntry) return 0;
  // The same calculation as for the current level, but from the row's points instead of the
  // collected ones, so training never changes the result.
  return Design().getCurrentTrainingStatLevelByStaffType(*staffDataEntry, trainingStat,
                                                         BasePointsOf(*staffDataEntry, trainingStat));
}

float ProfileStaffData::getTrainingStatBoostForCurrentLevel(TrainingItemTypes trainingStat) const {
  const auto row = DesignRow();
  if (!row) return 0;
  // The row found above is passed on, so the level and its boost come from the same row and it is
  // looked up once.
  return Design().getTrainingStatBoostForLevel(*row, trainingStat, getCurrentLevelForTrainingStat(row, trainingStat));
}

std::string ProfileStaffData::GetEfficiencyIconPath() const {
  const auto row = DesignRow();
  return row ? row->efficiencyiconassetname : "";
}

std::string ProfileStaffData::GetLocalizationKeyForStaffCategory(StaffCategory staffCat,
                                                                 LocalizationConstants::Pluralization pluralization) {
  // In the order of StaffCategory.
  static constexpr const char* kNames[] = {"Nurse",   "Auxiliary", "Doctor",     "Paramedic",
                                           "Surgeon", "All",       "Specialist", "PlasticSurgeon"};
  const auto index = static_cast<size_t>(staffCat);
  // A category beyond the list gives an empty key. A new one needs its name at the matching
  // position, or the later names would shift.
  if (index >= std::size(kNames)) return "";
  const std::string key = std::string("StaffInfo/Category_") + kNames[index];
  // The singular has no suffix: a nurse gives "StaffInfo/Category_Nurse", and the other forms add
  // an underscore and their enum name.
  return pluralization == LocalizationConstants::Pluralization::One ? key : key + "_" + EnumName(pluralization);
}

void ProfileStaffData::Describe(Fields& fields) {
  FIELDS(fields, StaffID, StaffTypeID, Efficiency, Skill, Empathy, Dedication, EnergyBaseFloat, EnergyMaximumFloat,
         EnergyCurrentFloat, EnergyRegenerationStartTime, InHospitalId, TransferData);
  // Older saves held the energies as whole numbers.
  fields.Property<int>("EnergyBase", nullptr, [this](int energy) { SetEnergyBase(energy); });
  // With no getter, the old names are only read and new saves hold just the float members.
  fields.Property<int>("EnergyMaximum", nullptr, [this](int energy) { SetEnergyMaximum(energy); });
  fields.Property<int>("EnergyCurrent", nullptr, [this](int energy) { SetEnergyCurrent(energy); });
}

}  // namespace game

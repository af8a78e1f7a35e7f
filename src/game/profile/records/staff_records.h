#pragma once

#include "game/content_data/localization/localization_constants.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/profile/records/saved_values.h"

namespace game {

// A travelling staff member's reference to its transfer.
struct StaffTransferData {
  StaffTransferData() = default;
  explicit StaffTransferData(int transferId) : TransferId(transferId) {}

  int TransferId = 0;

  void Describe(Fields& fields);
};

// A group of staff on its way from one hospital to another.
struct StaffBeingTransferedData {
  StaffBeingTransferedData() = default;
  StaffBeingTransferedData(int transferId, int64_t transferStartTime, int transferDuration,
                           std::string originHospitalId, std::string destinationHospitalId,
                           std::vector<int> staffTransferedIds);

  int TransferId = 0;
  int64_t TransferStartTime = 0;  // A UTC file time.
  int TransferDuration = 0;       // Minutes.
  std::string OriginHospitalId;
  std::string DestinationHospitalId;
  std::vector<int> StaffTransferedIds;
  bool HasBeenClaimed = false;

  bool IsBeingTransfered() const;
  bool HasArrived() const { return !IsBeingTransfered(); }
  DateTime GetArrivalTime() const;

  void Describe(Fields& fields);
};

// One staff member that the player owns, with the energy rules that every feature uses.
struct ProfileStaffData {
  // For reading from a save, which keeps the stored energy.
  ProfileStaffData() = default;
  // A new member, at full energy.
  ProfileStaffData(int staffId, std::string staffType, float skill, float empathy, float dedication,
                   std::string hospitalId);

  int StaffID = 0;
  std::string StaffTypeID;
  float Efficiency = 100;
  // The training points collected.
  float Skill = 0;
  float Empathy = 0;
  float Dedication = 0;
  float EnergyBaseFloat = 0;
  float EnergyMaximumFloat = 0;
  float EnergyCurrentFloat = 0;
  int64_t EnergyRegenerationStartTime = 0;  // A UTC file time, or kTimeNotSet.
  std::string InHospitalId;
  std::shared_ptr<StaffTransferData> TransferData;
  bool energyConsumableTutorialTarget = false;  // The tutorial of energy items points at this member. Not saved.
  bool autoRemoved = false;                     // A room took the member out for lack of energy. Not saved.

  void SetEnergyBase(int energy) { EnergyBaseFloat = static_cast<float>(energy); }
  void SetEnergyMaximum(int energy) { EnergyMaximumFloat = static_cast<float>(energy); }
  void SetEnergyCurrent(int energy) { EnergyCurrentFloat = static_cast<float>(energy); }

  // Takes the base energy from the design row and recomputes the maximum, which also caps the current energy.
  void initializeStaffEnergy(bool resetCurrentEnergy);
  void updateStaffEnergyMax(bool resetCurrentEnergy);
  bool isAtFullEnergy() const { return EnergyCurrentFloat >= EnergyMaximumFloat; }
  // Adds or spends energy, within 0 and the maximum. Spending restarts the regeneration clock.
  void updateEnergy(float amount);
  // Costs are negative. Without requireMinimumEnergyAmount any energy above 0 will do.
  bool hasEnoughEnergyToBeAssigned(float energyToConsume, bool requireMinimumEnergyAmount) const;

  // -1 when the member is full or not regenerating.
  float getSecondsUntilFullEnergyRegeneration(float secondsPerRegenerationCycle,
                                              float amountToRegeneratePerCycle) const;
  float getSecondsForFullEnergyRegeneration(float secondsPerRegenerationCycle, float amountToRegeneratePerCycle) const;
  // Adds the energy of the whole cycles since the regeneration started, and answers whether there were any.
  bool checkForEnergyRegenerationUpdate(DateTime currentTime, float secondsPerRegenerationCycle,
                                        float amountToRegeneratePerCycle);

  // Whether the member has set off and not yet arrived.
  bool IsBeingTransfered() const;

  float getTotalStats() const { return Skill + Empathy + Dedication; }
  float getTotalCollectedPointsForTrainingStat(TrainingItemTypes trainingType) const;
  float getBasePointsForTrainingStat(TrainingItemTypes trainingType) const;
  int getCurrentLevelForTrainingStat(TrainingItemTypes trainingStat) const;
  int getCurrentLevelForTrainingStat(const RowPtr<StaffDataEntry>& staffDataEntry,
                                     TrainingItemTypes trainingStat) const;
  int getCurrentLevelForTrainingStat(const RowPtr<StaffDataEntry>& staffDataEntry, TrainingItemTypes trainingStat,
                                     float& pointsRemainingForNextLevel, float& pointsUntilNextLevel) const;
  // The level that the design row's points alone give.
  int getBaseLevelForTrainingStat(TrainingItemTypes trainingStat) const;
  int getBaseLevelForTrainingStat(const RowPtr<StaffDataEntry>& staffDataEntry, TrainingItemTypes trainingStat) const;
  float getTrainingStatBoostForCurrentLevel(TrainingItemTypes trainingStat) const;

  std::string GetEfficiencyIconPath() const;
  static std::string GetLocalizationKeyForStaffCategory(StaffCategory staffCat,
                                                        LocalizationConstants::Pluralization pluralization);
  void CalculateStaffEfficiency() { Efficiency = 100; }

  // The design row of the member's type, or null.
  RowPtr<StaffDataEntry> DesignRow() const;

  void Describe(Fields& fields);
};

}  // namespace game

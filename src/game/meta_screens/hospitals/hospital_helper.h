#pragma once

#include "game/content_data/rows/rows_fwd.h"

namespace game {

struct ProfileHospitalData;

// Lookups of hospitals by id.
class HospitalHelper {
 public:
  static std::string GetDefaultHospitalId();
  static RowPtr<HospitalDataEntry> GetHospitalData(const std::string& hospitalId);
  static RowPtr<HospitalDataEntry> GetHospitalDataByHistoricalNumber(int historicNumber);
  static std::vector<RowPtr<HospitalDataEntry>> GetAllHospitals(bool includeEventHospitals);
  static std::shared_ptr<ProfileHospitalData> GetHospitalProfileData(const std::string& hospitalId);
  static bool IsEventHospital(const std::string& hospitalId);
  static bool IsHospitalLocked(const std::string& hospitalId);
  static int GetAmountOfUnlockedHospitals();

  // The player's name for the hospital, else its default name or nothing.
  static std::string GetHospitalName(const std::string& hospitalId, bool canReturnDefaultName = true);
  static std::string GetDefaultHospitalName(const std::string& hospitalId);
  static std::string GetLogoId(const std::string& hospitalId);
  static std::vector<std::string> GetOccupiedLogoIds();
  static RowPtr<HospitalLogoDataEntry> GetFirstUnusedHospitalLogo();
  static RowPtr<HospitalLogoDataEntry> GetOwnedHospitalLogoData(const std::string& hospitalId);
  static void DisplayHospitalNameChange(const std::string& hospitalId, Action onAccept);
  static void TriggerOnHospitalInfoChanged(const std::string& hospitalId);
  static Event<const std::string&>& OnHospitalInfoChanged();

  // Loads the hospital view, or the event hospital while in the event world.
  static void GoToHospital();
};

}  // namespace game

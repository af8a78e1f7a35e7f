#include "game/meta_screens/hospitals/hospital_helper.h"

#include "game/content_data/store/data_manager.h"

namespace game {

std::string HospitalHelper::GetDefaultHospitalId() { return DataManager::Instance()->getDefaultHospitalId(); }

std::vector<RowPtr<HospitalDataEntry>> HospitalHelper::GetAllHospitals(bool includeEventHospitals) {
  std::vector<RowPtr<HospitalDataEntry>> hospitals;
  for (const auto& [id, row] : DataManager::Instance()->HospitalEntriesData) {
    if (includeEventHospitals || !row->iseventhospital) hospitals.push_back(row);
  }
  return hospitals;
}

}  // namespace game

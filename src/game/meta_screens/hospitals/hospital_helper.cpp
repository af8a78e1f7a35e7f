/*
 * Answers questions about hospitals by joining the design rows from Design() with the player's own
 * records from Profile(), both looked up by hospital id. Names and logos come from the player's
 * record first and fall back to design data when the record has none. Nothing is cached, so each
 * call reads the current rows and records. The one piece of state held here is the event for
 * changed hospital info, which lives in a Slot and is shared by those who listen and those who
 * raise it.
 */
#include "game/meta_screens/hospitals/hospital_helper.h"

#include "engine/assets/localization.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/pop_ups/name_pop_up_models.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/profile/local_profile_data.h"

namespace game {

namespace {

// A type of its own around the event, so that Slot finds this event by type and does not mix it up
// with another of the same signature.
struct HospitalInfoChanged {
  Event<const std::string&> event;
};

}  // namespace

std::string HospitalHelper::GetDefaultHospitalId() { return Design().getDefaultHospitalId(); }

RowPtr<HospitalDataEntry> HospitalHelper::GetHospitalData(const std::string& hospitalId) {
  return Design().HospitalEntriesData.Get(hospitalId);
}

// Scans the rows in map order and takes the first match, so of two rows with the same number the
// earlier one wins. Null if none matches.
RowPtr<HospitalDataEntry> HospitalHelper::GetHospitalDataByHistoricalNumber(int historicNumber) {
  for (const auto& [id, row] : Design().HospitalEntriesData) {
    if (row->historicorder == historicNumber) return row;
  }
  return nullptr;
}

// The order is that of the design map. HospitalNavigatorController keeps a position in this list
// between calls, so the order has to stay stable.
std::vector<RowPtr<HospitalDataEntry>> HospitalHelper::GetAllHospitals(bool includeEventHospitals) {
  std::vector<RowPtr<HospitalDataEntry>> rows;
  for (const auto& [id, row] : Design().HospitalEntriesData) {
    if (includeEventHospitals || !row->iseventhospital) rows.push_back(row);
  }
  return rows;
}

// Null means that the player has no record of the hospital. Each miss logs a warning, also when it
// comes through GetHospitalName or GetOwnedHospitalLogoData.
std::shared_ptr<ProfileHospitalData> HospitalHelper::GetHospitalProfileData(const std::string& hospitalId) {
  auto record = Profile().FindHospital(hospitalId);
  if (!record) GameLog::LogWarning("No hospital owned with id '" + hospitalId + "'.");
  return record;
}

// An id without a row counts as an event hospital, after an error is logged.
bool HospitalHelper::IsEventHospital(const std::string& hospitalId) {
  if (const auto row = GetHospitalData(hospitalId)) return row->iseventhospital;
  GameLog::LogError("Couldn't find hospital data with id '" + hospitalId +
                    "'. Is this hospital missing in the configuration?");
  return true;
}

bool HospitalHelper::IsHospitalLocked(const std::string& hospitalId) { return Profile().IsHospitalLocked(hospitalId); }

// Event hospitals are left out before counting: with five ordinary rows, two of them locked, the
// result is 3, however many event hospitals there are.
int HospitalHelper::GetAmountOfUnlockedHospitals() {
  return CountIf(GetAllHospitals(false), [](const auto& row) { return !IsHospitalLocked(row->hospitalid); });
}

std::string HospitalHelper::GetHospitalName(const std::string& hospitalId, bool canReturnDefaultName) {
  const auto record = GetHospitalProfileData(hospitalId);
  if (record && !record->HospitalName.empty()) return record->HospitalName;
  // Without leave to use the default, a known hospital gives an empty string. An unknown id goes
  // on to GetDefaultHospitalName, which also returns an empty string but logs the error.
  if (!canReturnDefaultName && GetHospitalData(hospitalId)) return {};
  return GetDefaultHospitalName(hospitalId);
}

std::string HospitalHelper::GetDefaultHospitalName(const std::string& hospitalId) {
  if (const auto row = GetHospitalData(hospitalId)) return Translate(row->namelocalizedkey);
  GameLog::LogError("Couldn't find data for hospitalId '" + hospitalId +
                    "'. Are you missing to upload the config data?");
  return {};
}

// The fallback logo is only proposed, not written to a record, so two hospitals without a logo get
// the same one until a record takes it. Empty when every logo is taken.
std::string HospitalHelper::GetLogoId(const std::string& hospitalId) {
  if (const auto logo = GetOwnedHospitalLogoData(hospitalId)) return logo->logoid;
  if (const auto logo = GetFirstUnusedHospitalLogo()) return logo->logoid;
  GameLog::LogError("No unused logo data found to instantiate for hospitalId '" + hospitalId +
                    "'. Check configuration.");
  return {};
}

// Holds one entry per owned hospital, so an id can occur twice or be empty.
std::vector<std::string> HospitalHelper::GetOccupiedLogoIds() {
  std::vector<std::string> ids;
  for (const auto& record : Profile().HospitalsOwned) ids.push_back(record->LogoId);
  return ids;
}

// With logos A, B and C in map order and A and C taken, this gives B. The occupied ids are
// gathered once before the loop.
RowPtr<HospitalLogoDataEntry> HospitalHelper::GetFirstUnusedHospitalLogo() {
  const auto occupied = GetOccupiedLogoIds();
  for (const auto& [id, logo] : Design().HospitalLogoDataMap) {
    if (!Holds(occupied, id)) return logo;
  }
  return nullptr;
}

RowPtr<HospitalLogoDataEntry> HospitalHelper::GetOwnedHospitalLogoData(const std::string& hospitalId) {
  const auto record = GetHospitalProfileData(hospitalId);
  return record ? Design().HospitalLogoDataMap.Get(record->LogoId) : nullptr;
}

// Fills the model completely before showing it. This method neither stores a new name nor raises
// OnHospitalInfoChanged; what follows an accepted change is up to the pop-up and onAccept.
void HospitalHelper::DisplayHospitalNameChange(const std::string& hospitalId, Action onAccept) {
  const auto& keys = Localization::Constants();
  auto model = std::make_shared<HospitalNamePopUpModel>();
  model->HospitalId = hospitalId;
  model->buttonAcceptTextKey = keys.ChangeKey;
  model->buttonDeniedTextKey = keys.CancelKey;
  model->titleTextKey = keys.HospitalNamePopupTitle;
  model->DefaultHospitalName = GetDefaultHospitalName(hospitalId);
  model->EnableNameChange = true;
  model->onAcceptAction = onAccept;
  PopUps().ShowPopUp(model);
}

void HospitalHelper::TriggerOnHospitalInfoChanged(const std::string& hospitalId) {
  OnHospitalInfoChanged()(hospitalId);
}

// Returned by reference, so that listeners join the very event that TriggerOnHospitalInfoChanged
// raises.
Event<const std::string&>& HospitalHelper::OnHospitalInfoChanged() { return Slot<HospitalInfoChanged>().event; }

void HospitalHelper::GoToHospital() {
  Scenes().LoadSceneAsync(InEventWorld() ? SceneIndexEnum::EventHospital : SceneIndexEnum::HospitalMainView,
                          std::make_shared<HospitalMainViewModel>());
}

}  // namespace game

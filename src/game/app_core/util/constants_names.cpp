// The names and colours that Constants looks up in the profile and the design data.

#include "engine/assets/localization.h"
#include "engine/base/text.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/names/naming.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

// Jumps from one occurrence of the piece's first character to the next and compares the full piece
// there. That first character has to match exactly; letter case is ignored only in the comparison
// that follows. `piece` must not be empty, because its first character is read unconditionally.
size_t FindIgnoringCase(std::string_view text, std::string_view piece, size_t from = 0) {
  for (size_t at = text.find(piece[0], from); at != text.npos; at = text.find(piece[0], at + 1)) {
    if (EqualsIgnoreCase(text.substr(at, piece.size()), piece)) return at;
  }
  return text.npos;
}

bool HasPlaceholder(std::string_view text, std::string_view placeholder) {
  return FindIgnoringCase(text, placeholder) != text.npos;
}

// Replaces each occurrence from left to right and resumes behind the inserted value, so a value
// that contains the placeholder itself is not expanded again and cannot keep the loop running.
std::string Fill(std::string_view text, std::string_view placeholder, std::string_view value) {
  std::string filled(text);
  for (size_t at = 0; (at = FindIgnoringCase(filled, placeholder, at)) != filled.npos; at += value.size()) {
    filled.replace(at, placeholder.size(), value);
  }
  return filled;
}

// The name is looked up only if the placeholder occurs. An empty id removes the placeholder from
// the text instead of leaving it visible.
std::string FillHospitalName(std::string_view text, std::string_view placeholder, const std::string& hospitalId) {
  if (!HasPlaceholder(text, placeholder)) return std::string(text);
  return Fill(text, placeholder, hospitalId.empty() ? "" : HospitalHelper::GetHospitalName(hospitalId, true));
}

// A number without a row gives an empty id, which FillHospitalName turns into a removed
// placeholder.
std::string HospitalNumbered(int historicalNumber) {
  const auto row = HospitalHelper::GetHospitalDataByHistoricalNumber(historicalNumber);
  return row ? row->hospitalid : "";
}

}  // namespace

const std::array<DepartmentType, 5> Constants::InvalidDepartmentsForStaffAsignment{
    DepartmentType::EMPTY, DepartmentType::COVERED, DepartmentType::NONE, DepartmentType::RESEARCH_DEPT,
    DepartmentType::EXPANSION_FLOOR};

// Each step works on the result of the one before: player name, then the given hospital, then one
// of the active or numbered identifiers. If none of those occurs, the text from the second step is
// returned and the default-hospital text in `numbered` is dropped.
std::string Constants::ParsePlayerAndHospitalName(const std::string& hospitalId, std::string_view input) {
  const std::string withPlayer = Fill(input, PLAYER_STRING_IDENTIFIER, Profile().PlayerName);
  const std::string withHospital = FillHospitalName(withPlayer, HOSPITAL_STRING_IDENTIFIER, hospitalId);
  std::string numbered;
  return TryParseHospitalNameWithNumberedIdentifier(withHospital, numbered) ? numbered : withHospital;
}

// Handles one kind of identifier per call, the first found in the order active, second, first;
// other kinds in the same text stay as they are. `parsedString` is written in every case. False
// means that only the plain identifier was tried, with the default hospital.
bool Constants::TryParseHospitalNameWithNumberedIdentifier(std::string_view input, std::string& parsedString) {
  if (HasPlaceholder(input, HOSPITAL_STRING_IDENTIFIER_ACTIVE)) {
    const auto active = ActiveHospital();
    parsedString = FillHospitalName(input, HOSPITAL_STRING_IDENTIFIER_ACTIVE, active ? active->hospitalId : "");
  } else if (HasPlaceholder(input, HOSPITAL_STRING_IDENTIFIER_NUMBERED_2)) {
    parsedString = FillHospitalName(input, HOSPITAL_STRING_IDENTIFIER_NUMBERED_2, HospitalNumbered(2));
  } else if (HasPlaceholder(input, HOSPITAL_STRING_IDENTIFIER_NUMBERED_1)) {
    parsedString = FillHospitalName(input, HOSPITAL_STRING_IDENTIFIER_NUMBERED_1, HospitalNumbered(1));
  } else {
    parsedString = FillHospitalName(input, HOSPITAL_STRING_IDENTIFIER, HospitalHelper::GetDefaultHospitalId());
    return false;
  }
  return true;
}

// Gives the opening tag alone, for example "<color=#78FF96FF>" for CashLimiter, so closing it is
// up to the caller. A type that is not in the table gives an empty text and no tag.
std::string Constants::GetColorForDepartmentVariableInfo(DepartmentLogicType departmentLogicType) {
  using enum DepartmentLogicType;
  constexpr std::pair<DepartmentLogicType, const char*> kColors[] = {
      {PatientGenerator, "#FFAF46FF"}, {CashGenerator, "#46D7FFFF"},   {SecondaryCashGenerator, "#FFDC6AFF"},
      {CashLimiter, "#78FF96FF"},      {EnergyRegenerator, "#ab50e4"}, {ContentUnlocker, "#FF4F85FF"},
      {Research, "#ab50e4"},           {ExpansionFloor, "#FFFF00"}};
  for (const auto& [logic, color] : kColors) {
    if (logic == departmentLogicType) return fmt::format("<color={}>", color);
  }
  return "";
}

std::string Constants::GetDepartmentLocalizedNameByCategory(DepartmentType deptCategory) {
  const auto row = Design().RoomsTypeDataMap.Get(deptCategory);
  return row ? Translate(row->namelocalizedkey) : "";
}

// The amount takes part in choosing the key, so the name can depend on it. An empty key is not
// passed to Translate.
std::string Constants::GetConsumableLocalizedNameByCategory(ConsumableType consumableCategory, int amount) {
  const std::string key = Naming::Utilitary::GetConsumableName(consumableCategory, true, amount);
  return key.empty() ? "" : Translate(key);
}

}  // namespace game

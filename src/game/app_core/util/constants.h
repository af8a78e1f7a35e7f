#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace engine {
class Text;
}

namespace game {

enum class ConsumableType;
enum class DepartmentLogicType;
enum class DepartmentType;

// Fixed texts that features share, and how durations, amounts and names are shown to the player.
struct Constants {
  static constexpr const char* PLAYER_STRING_IDENTIFIER = "{playerName}";
  static constexpr const char* HOSPITAL_STRING_IDENTIFIER = "{hospitalName}";
  static constexpr const char* HOSPITAL_STRING_IDENTIFIER_NUMBERED_1 = "{hospitalName1}";
  static constexpr const char* HOSPITAL_STRING_IDENTIFIER_NUMBERED_2 = "{hospitalName2}";
  static constexpr const char* HOSPITAL_STRING_IDENTIFIER_ACTIVE = "{ActiveHospital}";
  static constexpr const char* MAIN_HOSPITAL_ID = "MAIN_HOSPITAL";
  static constexpr const char* BEACH_HOSPITAL_ID = "BEACH_HOSPITAL";
  static constexpr const char* EVENT_HOSPITAL_ID = "EVENT_HOSPITAL";
  static constexpr const char* TARGET_NONE = "NONE";
  static constexpr const char* TARGET_Any = "Any";
  static constexpr const char* START_TAB = "START_TAB_";
  static constexpr const char* STATISTICVALUES_SEASONCOMPLETED = "SeasonsCompleted";
  static constexpr const char* EFFICIENCY_SUFFIX = "%";
  static constexpr const char* COLOR_TEXT_SUFFIX = "</color>";
  static constexpr const char* c_videoFormatExtension = ".mp4";
  static constexpr const char* eventPopupRegenerateEnergyDescription = "event/regenerateStaffEnergy/description";
  static constexpr const char* eventPopupStaffInBreakRoomDescription = "event/staffInBreakRoom/description";
  static constexpr const char* eventPopupItemUseDescription = "event/itemUse/description";
  static constexpr const char* eventPopupCyclesPerDepartmentDescription = "event/cyclesPerDepartment/description";
  static constexpr const char* eventInfoPopupTitle = "event/infoPopup/title";
  static constexpr const char* eventInfoPopupSubtitle = "event/infoPopup/subtitle";
  static constexpr const char* eventInfoPopupButton = "event/infoPopup/button";

  static constexpr int MAX_STAFF_FOR_DEPARTMENTS = 3;
  static constexpr int MAX_STAFF_FOR_RESEARCH = 3;
  static constexpr int MAX_STAFF_FOR_MISSIONS = 9;
  static constexpr int MAX_OPERATIONS_FOR_GRINDING = 3;
  static constexpr int ADDITIONAL_LIFES_PER_HYPOTERMY = 2;
  static constexpr int MANAGEMENT_SECONDARY_MISSIONS_TO_SAVE = 1;
  static constexpr int REQUEST_RETRY_LIMIT = 3;
  static constexpr float ENDPOINT_TIME_LIMIT = 60;

  // Where a balance change or an analytics event happened.
  static constexpr const char* HIGHLIGHT_TRAY = "TRAY";
  static constexpr const char* ZELT_DATA_MIGRATION = "DataMigration";
  static constexpr const char* ZELT_STORE = "Store";
  static constexpr const char* ZELT_REWARD = "Reward";
  static constexpr const char* ZELT_RECRUIT = "Recruit";
  static constexpr const char* ZELT_STAFFSCREEN = "StaffScreen";
  static constexpr const char* ZELT_INITIALIZATION = "Initialization";
  static constexpr const char* ZELT_CONSUMABLEUSE = "ConsumableUse";
  static constexpr const char* ZELT_ITEMUSE = "Item Used";
  static constexpr const char* ZELT_DEBUG = "DebugScreen";
  static constexpr const char* ZELT_DEPARTMENTS = "Departments";
  static constexpr const char* ZELT_MISSIONSCREEN = "MissionScreen";
  static constexpr const char* ZELT_INFOSCREEN = "InfoScreen";
  static constexpr const char* ZELT_RESEARCHSCREEN = "ResearchScreen";
  static constexpr const char* ZELT_POPUPOFFER = "PopupOfferScreen";
  static constexpr const char* ZELT_EVENT_SCREEN = "EventScreen";
  static constexpr const char* ZELT_HOSPITAL = "Hospital";
  static constexpr const char* ZELT_HOSPITAL_VENDING = "Hospital vending machine";
  static constexpr const char* ZELT_DISASTER_REPLAY_SCREEN = "Disaster Replay Screen";
  static constexpr const char* ZELT_HR_SCREEN = "HrScreen";
  static constexpr const char* ZELT_STORE_SCREEN = "Store";
  static constexpr const char* ZELT_SURGERY = "Surgery";
  static constexpr const char* ZELT_TIME_MANAGMENT_MINIGAME = "Time Management";
  static constexpr const char* POSITIVE_LOGIN_POPUP = "Positive Login Popup";

  // Why a balance changed.
  static constexpr const char* REASON_NORMAL_IAP = "Normal IAP";
  static constexpr const char* REASON_SPLASH_IAP = "Splash Package IAP";
  static constexpr const char* REASON_CANCEL = "Cancelled";
  static constexpr const char* REASON_DEPARTMENT = "Department";
  static constexpr const char* REASON_DEPARTMENT_PERK = "Department Perk";
  static constexpr const char* REASON_HOSPITAL_EXPANSION = "Hospital Expansion";
  static constexpr const char* REASON_CONSUMABLE = "Consumable";
  static constexpr const char* REASON_REWARD_VIDEO = "Reward Video";
  static constexpr const char* REASON_REWARD_MISSION = "Mission Reward";
  static constexpr const char* REASON_REWARD_PROGRESS_MISSION = "Progress Mission Reward";
  static constexpr const char* REASON_ALERT_SURGERY_MISSION = "Alert Surgery Reward";
  static constexpr const char* REASON_REWARD_LEVEL_UP = "LevelUp Reward";
  static constexpr const char* REASON_TRAINING_CARD = "Training Card";
  static constexpr const char* REASON_HOSPITAL_LOGO_UPDATE = "Hospital logo update";
  static constexpr const char* REASON_DEPARTMENT_UPGRADE = "Department upgrade";
  static constexpr const char* REASON_DEPARTMENT_UPGRADE_PERK = "Department perk upgrade";
  static constexpr const char* REASON_DEPARTMENT_CONSTRUCTION = "Department construction";
  static constexpr const char* REASON_RUSH_PASSIVE_MISSION = "Passive Mission";
  static constexpr const char* REASON_RUSH_DISCHARGE = "Patient discharged";
  static constexpr const char* REASON_STAFF_UPGRADE = "Staff Member";
  static constexpr const char* REASON_STAFF_PURCHASE_NORMAL = "Gacha staff member Normal";
  static constexpr const char* REASON_STAFF_PURCHASE_PREMIUM = "Gacha staff member Premium";
  static constexpr const char* REASON_STAFF_PURCHASE_DUPLICATE = " duplicate";
  static constexpr const char* REASON_TRAINING_PURCHASE_NORMAL = "Gacha training card Normal";
  static constexpr const char* REASON_TRAINING_PURCHASE_PREMIUM = "Gacha training card Premium";
  static constexpr const char* REASON_RESEARCH = "Research";
  static constexpr const char* REASON_STAFF_POPUPOFFER = "Staff Popup Offer";
  static constexpr const char* REASON_UNIQUE_STAFF = "Unique Staff Member";
  static constexpr const char* REASON_RESEARCH_REWARD = "Research Reward";
  static constexpr const char* REASON_DONATION = "Donation Mission";
  static constexpr const char* REASON_MILESTONE_REWARD = "Milestone Reward";
  static constexpr const char* REASON_MOVED_TO_ANOTHER_HOSPITAL = "Move to another hospital";
  static constexpr const char* REASON_EVENT_STORE = "Event Store Item";
  static constexpr const char* REASON_EVENT_MISSION_REWARD = "Event Mission Reward";
  static constexpr const char* REASON_EVENT_REWARD_GIVEN = "Event Mission Milestone Reward";
  static constexpr const char* REASON_ACHIEVEMENT_REWARD = "Game Achievements Reward";
  static constexpr const char* REASON_GACHA_SKINS = "Gacha Skins";
  static constexpr const char* REASON_PREMIUM_GACHA_SKINS = "Premium Gacha Skins";
  static constexpr const char* REASON_LOGO_AND_NAME_CHANGE = "Logo and name change";
  static constexpr const char* REASON_LOGO__CHANGE = "Logo change";
  static constexpr const char* REASON_NAME_CHANGE = "Name change";
  static constexpr const char* REASON_DETAIL_TIME_MANAGEMENT = "Timed Mission";
  static constexpr const char* REASON_BOOSTER_ADD = "Booster Add";
  static constexpr const char* REASON_BOOSTER_USE = "Booster Used";
  static constexpr const char* REASON_BOOSTER_BUY = "Booster Buy";
  static constexpr const char* REASON_TOP_UP = "Reason Top Up";

  // The kinds of department that never take staff.
  static const std::array<DepartmentType, 5> InvalidDepartmentsForStaffAsignment;

  // Saved maps. Get(key) answers 0, or the earliest date, for a missing key and adds nothing.
  using IntDictionary = OrderedMap<std::string, int>;
  using LongDictionary = OrderedMap<std::string, int64_t>;
  using DateTimeDictionary = OrderedMap<std::string, DateTime>;

  enum class TimeFormatLevelOfDetail { Days, Hours, Minutes, Seconds };

  // At most two units: "1d 5h", "3h", "5m 30s", "4.5s". `showSeconds` keeps the "0s" after whole minutes.
  static std::string formatTime(TimeSpan duration, bool showSeconds = false, bool showMilliseconds = false);
  static void formatTimeAndSetText(const Ref<Text>& textToUse, TimeSpan duration, bool showSeconds = false,
                                   bool showMilliseconds = false);
  // Every unit from the given one down, each followed by a blank: "1d 05h 03m 09s ".
  static std::string formatTimeCustom(TimeSpan duration, TimeFormatLevelOfDetail maxLevelOfDetail);
  static void localizeTimeSymbols();

  // "12,345" in the player's number format.
  static std::string GetCultureLocalizedAmount(int amount);
  // Halves go away from zero.
  static int RoundToClosestInt(float value);

  // Fills in the player's name, the hospital's, and one kind of numbered hospital placeholder.
  static std::string ParsePlayerAndHospitalName(const std::string& hospitalId, std::string_view input);
  // Fills in the last of {hospitalName1}, {hospitalName2} and {ActiveHospital} that occurs and answers true; with none
  // of them, fills {hospitalName} with the default hospital's name and answers false.
  static bool TryParseHospitalNameWithNumberedIdentifier(std::string_view input, std::string& parsedString);

  // An opening colour tag, or nothing.
  static std::string GetColorForDepartmentVariableInfo(DepartmentLogicType departmentLogicType);
  static std::string GetDepartmentLocalizedNameByCategory(DepartmentType deptCategory);
  static std::string GetConsumableLocalizedNameByCategory(ConsumableType consumableCategory, int amount);

  // Takes a name in any case, a number, or names joined by commas. Anything else is logged and gives the value 0.
  template <NamedEnum T>
  static T ParseEnum(std::string_view value) {
    return static_cast<T>(ParseEnumValue(value, EnumTableOf(T())).value_or(0));
  }
  // The same, answering whether the text was understood.
  template <NamedEnum T>
  static bool ParseEnum(std::string_view value, T& result) {
    const std::optional<int> parsed = ParseEnumValue(value, EnumTableOf(T()));
    result = static_cast<T>(parsed.value_or(0));
    return parsed.has_value();
  }

  // A member of a JSON object, or a default T if it is absent.
  template <class T>
  static T GetDataValueForKey(const Json& dict, std::string_view key) {
    return dict.Has(key) ? FromJson<T>(dict[key]) : T();
  }

  static Vec3 closestPointOnLine(Vec3 start, Vec3 end, Vec3 point);
  static Vec2 closestPointOnLine(Vec2 start, Vec2 end, Vec2 point);
  // If the segments meet, also tells how far along each, from 0 to 1.
  static bool hasLineIntersection(Vec2 startLine1, Vec2 endLine1, Vec2 startLine2, Vec2 endLine2, float& line1Movement,
                                  float& line2Movement);

  static void changeLayersRecursively(const Ref<Object>& object, Layer layer) { object->SetLayerRecursively(layer); }
  // The children stay attached until the end of the frame.
  static void RemoveAllChildren(const Ref<Object>& parent);

  // A salted digest of the texts. The salt is a setting.
  static std::string createHash(const std::vector<std::string>& values);
  static bool checkHash(const std::vector<std::string>& values, std::string_view hash);
  static std::string ByteArrayToString(std::span<const uint8_t> bytes);

 private:
  static std::optional<int> ParseEnumValue(std::string_view value, const EnumTable& table);
};

struct StringUtil {
  // "512 B", "1.5 MB".
  static std::string BytesToString(int64_t bytes);
};

// Digests of a text, in upper-case hexadecimal.
struct Hash {
  static std::string CreateSHA1(std::string_view input);
  static std::string CreateSHA256(std::string_view rawData);
};

}  // namespace game

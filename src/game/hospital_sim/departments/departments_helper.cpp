/*
 * Answers questions about departments from the design tables and the player's profile: backend
 * names, prices, staff and energy, efficiency, saved records and the research room. The functions
 * keep no state of their own; they read shared managers, and several turn a failed lookup into a
 * fallback value and a log entry. Names link the parts: type and instance give an item name, which
 * leads to the bundle for building and to the table of upgrade costs. Efficiency builds on a count
 * of the staff who have enough energy, and the research answers start from the one current node.
 */
#include "game/hospital_sim/departments/departments_helper.h"

#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/parser.h"
#include "game/backend_bridge/store/extended_entry.h"
#include "game/backend_bridge/store/extended_tab.h"
#include "game/backend_bridge/store/game_store.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/boosts/game_boost_status.h"
#include "game/hospital_sim/boosts/game_boosts_manager.h"
#include "game/hospital_sim/boosts/perks_helper.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/departments/level_tables.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/profile/local_profile_data.h"
#include "game/research/nodes/research_node_manager.h"
#include "game/research/nodes/research_node_status.h"
#include "game/research/screens/boost_indicator_manager.h"

namespace game {
namespace {

using DepartmentPtr = std::shared_ptr<ProfileDepartmentData>;

// Each kind with its beach twin. The plastic-surgery rooms are deliberately absent, and so like nothing.
constexpr auto kTwins = [] {
  using enum DepartmentType;
  // EMPTY is paired with itself so that two empty slots count as alike. A new kind of room needs a
  // row here before IsLikeType can match it, even with itself.
  return std::to_array<std::pair<DepartmentType, DepartmentType>>({
      {AMBULANCE_DEPT, BEACH_AMBULANCE_DEPT},
      {EXAMINATION_ROOM, BEACH_EXAMINATION_ROOM},
      {OPERATING_ROOM, BEACH_OPERATING_ROOM},
      {WARD, BEACH_WARD},
      {PHARMACY, BEACH_PHARMACY},
      {COVERED, BEACH_COVERED},
      {RECEPTION, BEACH_RECEPTION},
      {MRI, BEACH_MRI},
      {BREAK_ROOM, BEACH_BREAK_ROOM},
      {EXPANSION_FLOOR, BEACH_EXPANSION_FLOOR},
      {ICU, BEACH_ICU},
      {CLEAN_ROOM, BEACH_CLEAN_ROOM},
      {EMERGENCY_ROOM, BEACH_EMERGENCY_ROOM},
      {RESEARCH_DEPT, BEACH_RESEARCH_DEPT},
      {EMPTY, EMPTY},
  });
}();

// The list holds the profile's own records, not copies, so a change made through a result changes
// the profile.
template <class Test>
std::vector<DepartmentPtr> OwnedDepartments(Test test) {
  std::vector<DepartmentPtr> found;
  for (const DepartmentPtr& department : Profile().DepartmentsOwned) {
    if (test(*department)) found.push_back(department);
  }
  return found;
}

int CountStaffAbleToWork(const ProfileDepartmentData& department) {
  return CountIf(department.StaffData, [&](int staffId) {
    const auto staff = Profile().GetStaffProfileDataByID(staffId);
    const float consumption = DepartmentsHelper::GetEnergyConsumption(department.Level, department.Type);
    // Someone whose id has no profile counts as unable to work, and so does one short of the
    // energy that this level of the room takes.
    return staff && staff->hasEnoughEnergyToBeAssigned(consumption, true);
  });
}

bool HasNoEfficiency(const ProfileDepartmentData& department) {
  return department.Type == DepartmentType::EXPANSION_FLOOR || department.Type == DepartmentType::RESEARCH_DEPT;
}

// Only a positive start time means works under way; 0 and negative values mean none.
bool IsClosedForWorks(const ProfileDepartmentData& department) {
  return department.ConstructionStartTime > 0 || department.UpgradeStartTime > 0;
}

// The node that is running or waiting for its claim, if any.
std::shared_ptr<ResearchNodeStatus> CurrentResearch() {
  const auto node = ResearchNodeManager::Instance()->GetFirstRunningOrWaitingForClaimResearchNode();
  // The manager's node supplies just its id; state and progress come from the status record under
  // that id. The result is null without a node, so callers check it.
  return node ? DepartmentsHelper::GetResearchNodeStatus(node->id) : nullptr;
}

std::shared_ptr<GameBoostStatus> BoostOf(const ResearchNodeStatus& node) {
  if (!node.researchNodeData) return nullptr;
  return GameBoostsManager::Instance()->GetGameBoostById(node.researchNodeData->boostid, node.Level());
}

}  // namespace

// Both types must stand in the same row, in either column: WARD matches BEACH_WARD and itself, but
// not BEACH_ICU.
bool DepartmentsHelper::IsLikeType(DepartmentType a, DepartmentType b) {
  return std::ranges::any_of(kTwins, [=](const auto& twins) {
    return (a == twins.first || a == twins.second) && (b == twins.first || b == twins.second);
  });
}

bool DepartmentsHelper::IsDepartmentAvailableInHospital(DepartmentType departmentType, const std::string& hospitalId) {
  const auto* hospitals = Design().DepartmentsHospitalAvailability.Find(departmentType);
  return hospitals && Holds(*hospitals, hospitalId);
}

RowPtr<DepartmentDataEntry> DepartmentsHelper::GetDepartmentData(DepartmentType departmentType) {
  auto row = Design().RoomsTypeDataMap.Get(departmentType);
  if (!row) GameLog::LogErrorFormat("Data content for room type {0} doesn't exist!", departmentType);
  return row;
}

void DepartmentsHelper::GetDepartmentTypeLogicIcon(DepartmentLogicType logicType, std::string& iconPath,
                                                   std::string& iconBundle) {
  const auto row = Design().DeparmentLogicTypeIconDataMap.Get(logicType);
  // A type without a row still fills both outputs, with an empty path and the bundle name NONE.
  iconPath = row ? row->iconpath : "";
  iconBundle = row ? row->iconbundle : "NONE";
}

// ---- Names and prices

int DepartmentsHelper::GetInstanceUnderWorks(const std::shared_ptr<ProfileDepartmentData>& room) {
  // A finished floor leaves no record to count.
  if (room->Type == DepartmentType::EXPANSION_FLOOR)
    return Profile().GetOwnedRoomAmount(room->Type, room->HospitalId) - 1;
  // A saved instance of 0 is valid, and a negative one means that none was saved, so the room's
  // present place among its kind is used.
  return room->WorksInstance >= 0 ? room->WorksInstance : Profile().GetDepartmentInstanceNumber(room);
}

std::string DepartmentsHelper::GetDepartmentItemName(DepartmentType deptType, int instanceNumber) {
  // WARD at instance 0 gives MAIN_WARD_1. A type that the default hospital lacks gets no prefix,
  // since names such as BEACH_WARD already carry theirs. The result is the key for items and
  // upgrade costs, so its form must match theirs.
  const bool isMain = IsDepartmentAvailableInHospital(deptType, HospitalHelper::GetDefaultHospitalId());
  return Format("{0}{1}_{2}", isMain ? MainHospitalPrefix : "", EnumName(deptType), instanceNumber + 1);
}

std::shared_ptr<GameBundle> DepartmentsHelper::GetDepartmentBundle(DepartmentType deptType, int instanceNumber) {
  const std::string name = GetDepartmentItemName(deptType, instanceNumber);
  if (const auto item = GameData::Items()->Find(name)) return item->Bundle();
  GameTrace::LogError("Game item for department not found", name, deptType, instanceNumber);
  return nullptr;
}

void DepartmentsHelper::GetDepartmentCost(DepartmentType depType, int instanceNumber, const std::string& hospitalId,
                                          int& price, CurrencyTypes& currencyType) {
  price = -1;
  currencyType = CurrencyTypes::SoftCurrency;
  const auto bundle = GetDepartmentBundle(depType, instanceNumber);
  if (!bundle) return;
  bundle->BundlePrice(price, currencyType);  // This takes a promotion's price where there is one.
  // The perk's reduction is taken from the promotion's price, so the two add up; the -1 for a
  // missing bundle never gets this far.
  price = Reduced(price, PerksHelper::GetPerkBonus(GamePerks::LowerDepartmentBuildCost, hospitalId));
}

void DepartmentsHelper::GetUpgradePrice(DepartmentType deptType, int instanceNumber, const std::string& hospitalId,
                                        int levelIndex, bool isPerkUpgrade, int& upgradePrice,
                                        CurrencyTypes& upgradeCurrencyType) {
  // These defaults stand when the item has no cost entry or the chosen list is empty, and the
  // reduction below is applied to them too.
  upgradePrice = 1;
  upgradeCurrencyType = CurrencyTypes::SoftCurrency;
  const auto costs = Design().DepartmentUpgradeCosts.Get(GetDepartmentItemName(deptType, instanceNumber));
  if (const auto* prices = !costs          ? nullptr
                           : isPerkUpgrade ? &costs->Perks
                                           : &costs->Upgrades;
      prices && !prices->empty()) {
    const PriceAmount cost = EntryAt(*prices, levelIndex);
    upgradePrice = cost.Price;
    upgradeCurrencyType = cost.CurrencyType();
  }
  upgradePrice = Reduced(upgradePrice, GetCurrentLowerCostPerkValue(upgradeCurrencyType, hospitalId));
}

float DepartmentsHelper::GetCurrentLowerCostPerkValue(CurrencyTypes upgradeCurrencyType,
                                                      const std::string& hospitalId) {
  if (upgradeCurrencyType == CurrencyTypes::HardCurrency) return 0;
  return PerksHelper::GetPerkBonus(GamePerks::LowerDepartmentBuildCost, hospitalId);
}

bool DepartmentsHelper::HasStoreOffer(DepartmentType departmentType, const std::string& hospitalId, int instance,
                                      std::vector<std::shared_ptr<StoreOffer>>& offers,
                                      std::string_view filterByParentTab) {
  offers = GameStore::FindItemOffers(filterByParentTab, [&](const std::string& name) {
    std::string itemHospitalId;
    DepartmentType itemType{};
    int itemInstance = 0;
    // The three parsed values are compared only after the name has matched, since they mean
    // nothing otherwise. A room whose instance number is 0 in the price functions is asked for as
    // 1 here.
    return Parser::MatchesDepartmentInfo(name, itemHospitalId, itemType, itemInstance) && itemType == departmentType &&
           itemHospitalId == hospitalId && itemInstance == instance;
  });
  return !offers.empty();
}

// ---- Staff

int DepartmentsHelper::GetStaffSlotsAmount(DepartmentType departmentType, int level) {
  const auto row = Design().RoomsTypeDataMap.Get(departmentType);
  if (row) return DepartmentObjectLogic::getStaffSlots(*row, level);
  GameLog::LogErrorFormat("GetStaffSlots: Couldn't get department data for department type '{0}'.", departmentType);
  return 0;
}

float DepartmentsHelper::GetEnergyConsumption(int departmentLevel, DepartmentType departmentType) {
  if (departmentLevel < 1) {
    GameLog::LogErrorFormat("GetEnergyConsumption(): Trying to retrieve config for invalid level = {0}",
                            departmentLevel);
    return 0;
  }
  const auto row = GetDepartmentData(departmentType);
  if (!row) return -1;
  // Levels count from 1 and the list from 0, so level 3 reads entry 2. A list too short for the
  // level gives -1, like a missing row, whereas a level below 1 gives 0.
  if (departmentLevel <= std::ssize(row->staffenergyconsumption))
    return row->staffenergyconsumption[departmentLevel - 1];
  GameLog::LogErrorFormat(
      "Staffenergyconsumption for room type {0} is invalid for index {1}. Check department properties in Virtual "
      "Goods/Items in ZELT!",
      departmentType, departmentLevel - 1);
  return -1;
}

bool DepartmentsHelper::HasEnoughStaffEnergyForWorkingState(const ProfileDepartmentData& departmentData) {
  // One person with enough energy suffices, however many slots the room has.
  return CountStaffAbleToWork(departmentData) > 0;
}

float DepartmentsHelper::GetDepartmentTotalEfficiency(const ProfileDepartmentData& departmentData) {
  // This is a sum, not a share: each able person adds 100, so three make 300.
  // GetDepartmentCalculatedEfficiency turns it into a percentage.
  return HasNoEfficiency(departmentData) ? 0 : 100 * static_cast<float>(CountStaffAbleToWork(departmentData));
}

float DepartmentsHelper::GetDepartmentCalculatedEfficiency(const ProfileDepartmentData& departmentData) {
  if (HasNoEfficiency(departmentData) || IsClosedForWorks(departmentData)) return 0;
  if (!Design().RoomsTypeDataMap.Contains(departmentData.Type)) {
    GameLog::LogErrorFormat(
        "GetDepartmentCalculatedEfficiency: Couldn't get department data for department type '{0}'.",
        departmentData.Type);
    return 0;
  }
  const int slots = GetStaffSlotsAmount(departmentData.Type, departmentData.Level);
  GameLog::LogFormat("GetDepartmentCalculatedEfficiency: slots amount: {0}, dep type: {1}, level {2}", slots,
                     departmentData.Type, departmentData.Level);
  // Two able people in three slots give 200 / 3, rounded down to 66. The test for no slots avoids
  // a division by zero.
  return slots == 0 ? 0 : std::floor(GetDepartmentTotalEfficiency(departmentData) / static_cast<float>(slots));
}

// ---- The profile's records

std::vector<DepartmentPtr> DepartmentsHelper::GetAllProfileDepartmentsData(const std::string& hospitalId) {
  // Rooms still under construction or upgrade are included; EMPTY records are the ones left out.
  return OwnedDepartments([&](const ProfileDepartmentData& each) {
    return each.Type != DepartmentType::EMPTY && (hospitalId.empty() || each.HospitalId == hospitalId);
  });
}

DepartmentPtr DepartmentsHelper::GetProfileDepartmentData(const std::string& hospitalId, int roomNumber) {
  return Profile().FindDepartment(hospitalId, roomNumber);
}

std::vector<DepartmentPtr> DepartmentsHelper::GetOwnedDepartmentsOfType(const std::string& hospitalId,
                                                                        DepartmentType departmentType) {
  // The type must match exactly, so asking for WARD does not find BEACH_WARD, and an empty
  // hospital id is no wildcard here.
  return OwnedDepartments(
      [&](const ProfileDepartmentData& each) { return each.Type == departmentType && each.HospitalId == hospitalId; });
}

std::optional<GrindRoomState> DepartmentsHelper::GetGrindRoomState(const ProfileDepartmentData& departmentData) {
  const GrindRoomState* state = Profile().GrindState.Find(std::to_string(departmentData.RoomNumber));
  // The caller gets a copy, so changing it leaves the saved state as it was.
  return state ? std::optional(*state) : std::nullopt;
}

// ---- Research

std::optional<ResearchDepartmentState> DepartmentsHelper::GetResearchDepartmentState(
    const ProfileDepartmentData& departmentData) {
  if (departmentData.Type != DepartmentType::RESEARCH_DEPT) return std::nullopt;
  // The record stores the enum's number, so its values must keep their order or saved rooms would
  // change state. A number outside the enum passes the cast.
  return static_cast<ResearchDepartmentState>(departmentData.SpecialState);
}

bool DepartmentsHelper::IsResearchDepartmentBlocked(const ProfileDepartmentData& roomProfileData) {
  const auto state = GetResearchDepartmentState(roomProfileData);
  // Other kinds of room, and a research room closed for works, are never blocked.
  if (!state || IsClosedForWorks(roomProfileData)) return false;
  const auto node = CurrentResearch();
  switch (*state) {
    case ResearchDepartmentState::StartCycle:
    // Without a current node the room is blocked here, since no boost can be active; in the two
    // cases below, a missing node means it is not blocked.
    case ResearchDepartmentState::Idle: return !IsAnyResearchBoostActive();
    case ResearchDepartmentState::Cycling:
      return node && node->researchNodeState == ResearchNodeStates::CompletedWaitPrize;
    case ResearchDepartmentState::EndCycle: return node && node->IsResearchCompleted();
  }
  return false;
}

std::shared_ptr<ResearchNodeStatus> DepartmentsHelper::GetResearchNodeStatus(const std::string& nodeDataId) {
  return ResearchNodeManager::Instance()->researchNodeStatus.Get(nodeDataId);
}

bool DepartmentsHelper::IsAnyResearchBoostActive() {
  const auto node = CurrentResearch();
  // A node that only waits for its claim does not count: it must be running, and its boost must
  // still be valid.
  const auto boost = node && node->IsResearchRunning() ? BoostOf(*node) : nullptr;
  return boost && boost->IsValid();
}

int DepartmentsHelper::GetResearchStaffSlots() {
  const auto node = BoostIndicatorManager::Instance() ? CurrentResearch() : nullptr;
  if (!node) return 0;
  BoostOf(*node);  // Makes the boost known to its manager.
  return node->IsResearchRunningOrWaiting() ? static_cast<int>(node->staffNeeded.size()) : 0;
}

}  // namespace game

#include "game/content_data/store/row_relations.h"

#include "engine/base/text.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/rows/surgery_rows.h"
#include "game/hospital_sim/departments/departments_helper.h"

namespace game {
namespace {

// Each of these three answers the kinds of id, as words, of which a value must be one; none if it may be anything.
std::string_view KindsOfObjectiveId(ObjectiveFamily family) {
  using enum ObjectiveFamily;
  switch (family) {
    case Statistics:
    case HospitalStatistics: return "StatisticValues";
    case Multiparameter: return "MultiParameterStatisticValues";
    case Items: return "ConsumableType";
    case Departments:
    case DepartmentsFinish:
    case DepartmentsBought:
    case DepartmentsFilled:
    case DepartmentsUpgraded:
    case CyclesPerDepartment:
    case StaffAssignOnDepartment: return "DepartmentType";
    case DepartmentsLogic:
    case CyclesPerDepartmentLogic:
    case StaffAssignOnDepartmentLogic: return "DepartmentLogicType";
    case Staff:
    case StaffInBreakRoom: return "StaffCategory";
    case Surgeries:
    case SurgeriesNotGrind:
    case SurgeriesSucceed: return "OperationTypes";
    case MissionStates: return "MissionStates";
    case AllMissionStates: return "MissionStates PassiveMissionStates";
    case Special: return "SpecialTypes";
    case Conditions: return "ConditionTypes";
    case Donation: return "DonationTypes";
    case Episodes: return "episode";
    case Narratives: return "mission";
    case ResearchPercent:
    case ResearchTreeLevel:
    case ResearchActive: return "topic";
    case StaffTransfer:
    case TimedEvent:
    case TimeManagement:
    case None: break;
  }
  return "";
}

std::string_view KindsOfReward(MissionRewardType type) {
  using enum MissionRewardType;
  switch (type) {
    case Staff: return "staff reward";
    case TrainingCardEntry: return "trainingCard reward";
    case EpisodePiece: return "episodePiece";
    case DepartmentUnlock: return "DepartmentType";
    case HospitalSkin: return "skin";
    case DepartmentSkin: return "departmentSkin";
    default: return "";
  }
}

std::string_view KindsOfPrize(ItemTypeEnum type) {
  using enum ItemTypeEnum;
  switch (type) {
    case StaffCard: return "staff";
    case TrainingItem: return "trainingCard";
    case ConsumableItem: return "ConsumableType";
    case CurrencyType: return "CurrencyTypes";
    case ResearchResourceType: return "ResearchResourceType";
    case DepartmentSkin: return "departmentSkin";
    case HospitalSkin: return "skin";
    case DepartmentUnlock: return "DepartmentType";
    case DirectTrainingCardItem:
    case DepartmentInstance:
    case Gacha: return "item";
    case Max: break;
  }
  return "";
}

// The fields that hold the kinds of a row's rewards, and those that hold their amounts.
constexpr std::pair<const char*, const char*> kRewardFields[] = {{"missionrewardtype", "missionrewardamount"},
                                                                 {"missionRewardType", "missionRewardAmount"},
                                                                 {"rewardstype", "rewardsamount"},
                                                                 {"rewardtypes", "rewardamounts"},
                                                                 {"rewardtypes", "rewards"}};

// The same for what a row measures.
constexpr std::pair<const char*, const char*> kObjectiveFields[] = {
    {"objectivefamily", "objectiveid"}, {"objectiveFamily", "objectiveId"}, {"conditionfamily", "conditionid"}};

constexpr int kRoomsPerFloorNumber = 100;

// The ground floor is the ambulance's, and the ambulance stands nowhere else: a room that breaks this is dropped when
// its hospital is loaded.
bool MayStandOn(DepartmentType type, int floor) {
  return DepartmentsHelper::IsLikeType(type, DepartmentType::AMBULANCE_DEPT) ? floor == 1 : floor > 1;
}

class RelationCheck {
 public:
  RelationCheck(const std::vector<CheckedRow>& rows, const KnownIds& ids, ContentCheck& check)
      : _rows(rows), _ids(ids), _check(check) {}

  void Run() {
    for (const CheckedRow& row : _rows) {
      CheckTitleAndCondition(row);
      CheckObjectives(row);
      CheckRequiredStates(row);
      CheckRewards(row);
    }
    CheckWaiting();
    for (const auto& [where, row] : RowsOf<ConditionDataEntry>(_rows)) CheckEpisode(where, row);
    for (const auto& [where, season] : _seasons) {
      for (int episode = season.minimumepisodenumber; episode <= season.maximumepisodenumber; ++episode)
        _check.Require(where, "text", fmt::format("{}{:02}", season.episodetitlelocbase, episode));
    }
    for (const auto& [where, row] : RowsOf<RewardInstancesEntry>(_rows)) CheckPrizes(where, row);
    for (const auto& [where, row] : RowsOf<StaffDataEntry>(_rows)) CheckStaff(where, row);
    for (const auto& [where, row] : RowsOf<OperationsMainDataEntry>(_rows)) {
      if (row.time <= 0) _check.Report(where, "time is missing");
    }
    for (const auto& [where, row] : _hospitals) CheckStartingRooms(where, row);
    for (const auto& [where, row] : _departments) {
      if (row.departmenttype == DepartmentType::COVERED) continue;  // A free slot, which is never built.
      CheckFloors(where, row);
      CheckInstances(where, row);
    }
  }

 private:
  template <class Row>
  using Placed = std::vector<std::pair<std::string, Row>>;

  void Require(std::string_view where, std::string_view field, std::string_view kinds, const std::string& id) {
    const auto has = [&](const std::string& kind) { return _ids.Contains(kind) && _ids.At(kind).contains(id); };
    if (kinds.empty() || std::ranges::any_of(Split(kinds, ' '), has)) return;
    _check.Report(where, fmt::format("{} names the missing {} \"{}\"", field, Replace(kinds, " ", " or "), id));
  }

  // Calls `visit` with each value of the first field that is one of the enumeration, and the second field's beside it.
  template <class Enum>
  static void ForEachPair(const CheckedRow& row, const char* first, const char* second, auto visit) {
    if (!row.fields.Has(first) || !row.fields.Has(second)) return;
    const std::vector<std::string> kinds = ValuesOf(row.fields[first]), values = ValuesOf(row.fields[second]);
    for (size_t i = 0; i < std::min(kinds.size(), values.size()) && !NamesNothing(kinds[i]); ++i) {
      if (const std::optional<Enum> kind = EnumFromText<Enum>(kinds[i])) visit(*kind, values[i]);
    }
  }

  // ---- Missions

  void CheckTitleAndCondition(const CheckedRow& row) {
    const auto require = [&](const char* field) {
      if (row.fields.Has(field) && std::ranges::all_of(ValuesOf(row.fields[field]), NamesNothing))
        _check.Report(row.where, fmt::format("{} is missing", field));
    };
    if (row.type == "MissionDataEntry" || row.type == "PassiveMissionEntry") require("conditionid");
    if (row.type == "MissionDataEntry" && !row.fields["appearsinlist"].AsBool()) return;
    require(row.type == "PassiveMissionEntry" ? "title" : "missiontitle");
    require("missionTitle");
  }

  void CheckObjectives(const CheckedRow& row) {
    for (const auto& [families, ids] : kObjectiveFields) {
      ForEachPair<ObjectiveFamily>(row, families, ids, [&](ObjectiveFamily family, const std::string& id) {
        Require(row.where, ids, KindsOfObjectiveId(family), id);
      });
    }
    if (row.type == "GrindMissionsDataEntry")
      Require(row.where, "objectiveid", "OperationTypes", row.fields["objectiveid"].Text());
  }

  void CheckRequiredStates(const CheckedRow& row) {
    if (!row.fields.Has("missionstatusrequired")) return;
    for (const std::string& state : ValuesOf(row.fields["missionstatusrequired"])) {
      if (state != "Any" && !NamesNothing(state))
        Require(row.where, "missionstatusrequired", "MissionStates PassiveMissionStates", state);
    }
  }

  void CheckEpisode(const std::string& where, const ConditionDataEntry& condition) {
    const int episode = condition.containerepisode;
    const auto holdsIt = [episode](const auto& season) {
      return season.second.minimumepisodenumber <= episode && episode <= season.second.maximumepisodenumber;
    };
    if (episode > 0 && std::ranges::none_of(_seasons, holdsIt))
      _check.Report(where, fmt::format("no season holds episode {}", episode));
  }

  // Of a ring of missions that wait for each other, the one that closes it is reported.
  void CheckWaiting() {
    OrderedMap<std::string, const CheckedRow*> conditions;
    for (const CheckedRow& row : _rows) {
      if (row.fields.Has("missionidssucceed")) conditions.Add(row.fields["entryid"].Text(), &row);
    }
    // Each event has mission ids of its own.
    using Mission = std::pair<std::string, std::string>;
    std::map<Mission, std::vector<std::string>> awaited;
    for (const CheckedRow& row : _rows) {
      const CheckedRow* condition = conditions.Get(row.fields["conditionid"].Text());
      if (!condition) continue;
      const Mission mission{row.fields["eventid"].Text(), row.fields["entryid"].Text()};
      std::vector<std::string> open = ValuesOf(condition->fields["missionidssucceed"]);
      std::ranges::copy(ValuesOf(condition->fields["missionidsinprogress"]), std::back_inserter(open));
      awaited[mission] = open;

      std::set<std::string> reached;
      while (!open.empty()) {
        const std::string id = open.back();
        open.pop_back();
        const bool isNew = reached.insert(id).second;
        if (isNew) std::ranges::copy(awaited[{mission.first, id}], std::back_inserter(open));
      }
      if (reached.contains(mission.second)) _check.Report(row.where, "the mission waits for itself");
    }
  }

  // ---- Rewards

  void CheckRewards(const CheckedRow& row) {
    for (const auto& [types, amounts] : kRewardFields) {
      ForEachPair<MissionRewardType>(row, types, amounts, [&](MissionRewardType type, const std::string& amount) {
        if (type == MissionRewardType::None || type == MissionRewardType::Max) return;
        if (!KindsOfReward(type).empty()) return Require(row.where, amounts, KindsOfReward(type), amount);
        if (!ParseInt(amount))
          _check.Report(row.where, fmt::format("the amount \"{}\" of {} is not a whole number", amount, type));
      });
    }
  }

  void CheckPrizes(const std::string& where, const RewardInstancesEntry& reward) {
    // What an event pays in place of a duplicate is read as kinds of reward.
    const bool isCompensation = std::ranges::any_of(_rows, [&](const CheckedRow& row) {
      return !reward.rewardid.empty() && row.fields["rewardinstanceidonduplicate"].Text() == reward.rewardid;
    });
    for (size_t i = 0; i < std::min(reward.itemidarray.size(), reward.itemtypeenumarray.size()); ++i) {
      const auto type = EnumFromText<ItemTypeEnum>(reward.itemtypeenumarray[i]).value_or(ItemTypeEnum::Max);
      Require(where, "itemidarray", isCompensation ? "MissionRewardType" : KindsOfPrize(type), reward.itemidarray[i]);
    }
  }

  // ---- Staff and rooms

  void CheckStaff(const std::string& where, const StaffDataEntry& staff) {
    Require(where, "stafftypeid", "item", staff.stafftypeid);
    if (staff.efficiency <= 0) _check.Report(where, "efficiency is missing");
    if (staff.energybase <= 0) _check.Report(where, "energybase is missing");
  }

  int WidthOf(DepartmentType type) const {
    for (const auto& [where, department] : _departments) {
      if (department.departmenttype == type) return std::max(department.slotsneeded, 1);
    }
    return 1;
  }

  void CheckStartingRooms(const std::string& where, const HospitalDataEntry& hospital) {
    const int slotsPerFloor = ItemOr(hospital.defaultdimensions, 1);
    const int floors = slotsPerFloor > 0 ? hospital.defaultdimensions[0] / slotsPerFloor : 0;
    std::set<int> taken;
    for (size_t i = 0; i < std::min(hospital.departmenttypename.size(), hospital.deptroomtouse.size()); ++i) {
      const auto type = EnumFromText<DepartmentType>(hospital.departmenttypename[i]).value_or(DepartmentType::NONE);
      if (type == DepartmentType::NONE) continue;
      const int room = hospital.deptroomtouse[i], end = room + WidthOf(type);
      const int floor = room / kRoomsPerFloorNumber, position = room % kRoomsPerFloorNumber;
      const auto report = [&](const char* problem) {
        _check.Report(where, fmt::format("the {} at {} {}", type, room, problem));
      };
      if (floor < 1 || floor > floors || position < 1 || position + WidthOf(type) - 1 > slotsPerFloor) {
        report("is outside the grid");
      } else if (!MayStandOn(type, floor)) {
        report("may not stand on that floor");
      } else if (taken.lower_bound(room) != taken.lower_bound(end)) {
        report("shares a slot with another room");
      }
      for (int slot = room; slot < end; ++slot) taken.insert(slot);
    }
  }

  void CheckFloors(const std::string& where, const DepartmentDataEntry& department) {
    const std::vector<int>& floors = department.maxminfloor;
    if (floors.size() != 2 || floors[0] < floors[1])
      return _check.Report(where, "maxminfloor must be the highest floor, then the lowest");
    if (department.departmenttype == DepartmentType::EXPANSION_FLOOR) return;
    for (const int floor : floors) {
      if (!MayStandOn(department.departmenttype, floor))
        return _check.Report(where, fmt::format("maxminfloor allows floor {}, where the room may not stand", floor));
    }
  }

  // Each room that may be built is bought as an item of its own.
  void CheckInstances(const std::string& where, const DepartmentDataEntry& department) {
    const bool isMain = !_hospitals.empty() && std::ranges::any_of(_availability, [&](const auto& each) {
      return each.second.departmenttype == department.departmenttype &&
             Holds(each.second.availableinhospitalids, _hospitals.front().second.hospitalid);
    });
    const std::string_view prefix = isMain ? DepartmentsHelper::MainHospitalPrefix : "";
    for (size_t number = 1; number <= department.reputationlimits.size(); ++number)
      Require(where, "reputationlimits", "item", fmt::format("{}{}_{}", prefix, department.departmenttype, number));
  }

  const std::vector<CheckedRow>& _rows;
  const KnownIds& _ids;
  ContentCheck& _check;
  const Placed<DepartmentDataEntry> _departments = RowsOf<DepartmentDataEntry>(_rows);
  const Placed<DepartmentsAvailabilityEntry> _availability = RowsOf<DepartmentsAvailabilityEntry>(_rows);
  const Placed<HospitalDataEntry> _hospitals = RowsOf<HospitalDataEntry>(_rows);
  const Placed<MissionSeasonsEntry> _seasons = RowsOf<MissionSeasonsEntry>(_rows);
};

}  // namespace

std::vector<std::string> ValuesOf(const Json& field) {
  if (!field.IsArray()) return {field.AsString()};
  std::vector<std::string> values;
  for (const Json& item : field.Items()) values.push_back(item.AsString());
  return values;
}

bool NamesNothing(std::string_view value) {
  return value.empty() || EqualsIgnoreCase(value, "NONE") || value == "missingAsset";
}

void CheckRowRelations(const std::vector<CheckedRow>& rows, const KnownIds& ids, ContentCheck& check) {
  RelationCheck(rows, ids, check).Run();
}

}  // namespace game

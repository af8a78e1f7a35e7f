/*
 * Checks that the content about departments fits together: values and prices for the levels, rooms
 * that require others, and mission objectives that a player can meet in time. The constructor
 * first gathers kinds of room, shop offers, story missions and the highest player level into
 * indexes. Run then goes through the rows and reports each problem together with the place it
 * comes from. The requirements between rooms are gathered during that run, and must be complete
 * before the objectives are checked, because the search for an obstacle follows them from room to
 * room.
 */
#include "game/content_data/store/room_check.h"

#include "engine/base/text.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/hospital_sim/departments/departments_helper.h"

namespace game {
namespace {

// Splits a prerequisite id into the department type before it and the room's number after it, so
// an id that ends in _INSTANCE_2 speaks for the second room of its type.
constexpr std::string_view kInstanceMark = "_INSTANCE_";

// The n-th room of a kind in a hospital, from 1.
using RoomNumber = std::pair<DepartmentType, int>;

// What the checks need to know of one department type. The level counts stay 0 if no row gives
// them, and then no values or prices are demanded.
struct Kind {
  std::string where;
  DepartmentDataEntry row;
  std::string itemPrefix;
  int levels = 0;
  int perkLevels = 0;
};

// What must be so before an offer is sold; the story counts alone if it is given.
struct Sale {
  int playerLevel = 0;
  int storyMissions = 0;
};

// Holds only the rooms that are required directly; longer chains are followed through RequiredBy.
struct Requirement {
  std::string where;
  std::vector<RoomNumber> rooms;
};

struct StoryMission {
  std::string where;
  std::string hospital;
  bool isMain = false;
  std::vector<std::string> succeeds;  // These must have been claimed.
  std::vector<std::string> awaits;    // These must at least be open.
  std::set<std::string> unlocks;      // The rooms that it unlocks.
};

class RoomCheck {
 public:
  // The rows and the check are kept by reference and must outlive this object. The backend data is
  // a member with its own initializer, so it is ready before the body reads the offers.
  RoomCheck(const std::vector<CheckedRow>& rows, ContentCheck& check) : _rows(rows), _check(check) {
    ReadKinds();
    ReadOffers();
    ReadStory();
    for (const auto& [where, row] : RowsOf<PlayerLevelEntry>(rows)) _highestLevel = std::max(_highestLevel, row.level);
  }

  void Run() {
    for (const CheckedRow& row : _rows) {
      if (row.fields.Has("maxlevel")) CheckLevels(row);
    }
    for (const auto& [type, kind] : _kinds) CheckPrices(kind);
    // This loop has to finish before the objectives are checked, or ObstacleTo would miss the
    // demands of rows not yet read.
    for (const auto& [where, row] : RowsOf<DepartmentPrerequisitesEntry>(_rows)) ReadRequirement(where, row);
    for (const CheckedRow& row : _rows) {
      // Objective fields come in two spellings, and a row is checked for each spelling it uses.
      for (const auto& [family, id, amount, counting] :
           {std::array{"objectivefamily", "objectiveid", "objectiveamount", "objectiveamounttype"},
            std::array{"objectiveFamily", "objectiveId", "objectiveAmount", "objectiveAmountType"}}) {
        if (!row.fields.Has(family) || !row.fields.Has(amount)) continue;
        // An unknown family becomes None, which ends the room checks early. An unknown way of
        // counting is treated as Local.
        CheckObjective(
            row,
            {EnumFromText<ObjectiveFamily>(row.fields[family].AsString()).value_or(ObjectiveFamily::None),
             row.fields[id].AsString(), row.fields[amount].AsInt(),
             EnumFromText<ObjectiveAmountType>(row.fields[counting].AsString()).value_or(ObjectiveAmountType::Local)});
      }
    }
  }

 private:
  struct Objective {
    ObjectiveFamily family;
    std::string id;
    int amount;
    ObjectiveAmountType counting;
  };

  // ---- Reading

  void ReadKinds() {
    // Highest level by the id of the logic row. Departments are joined to it through their
    // logicentryid.
    std::map<std::string, int> levels;
    for (const CheckedRow& row : _rows) {
      if (row.fields.Has("maxlevel")) levels[row.fields["entryid"].Text()] = row.fields["maxlevel"].AsInt();
    }
    const auto hospitals = RowsOf<HospitalDataEntry>(_rows);
    std::set<DepartmentType> inMainHospital;
    for (const auto& [where, row] : RowsOf<DepartmentsAvailabilityEntry>(_rows)) {
      // The first hospital row is taken as the main hospital. Only types available there get the
      // prefix in their item names.
      if (!hospitals.empty() && Holds(row.availableinhospitalids, hospitals.front().second.hospitalid))
        inMainHospital.insert(row.departmenttype);
    }
    for (const auto& [where, row] : RowsOf<DepartmentDataEntry>(_rows)) {
      const std::string prefix(inMainHospital.contains(row.departmenttype) ? DepartmentsHelper::MainHospitalPrefix
                                                                           : "");
      // The lookup gives 0 levels when no row with a maxlevel has this id.
      _kinds.Add(row.departmenttype, {where, row, prefix, levels[row.logicentryid]});
    }
    for (const auto& [where, row] : RowsOf<PerkEntry>(_rows)) {
      // Needs the kinds to be in place already. The number of perk values is the number of perk
      // levels that must have a price.
      if (Kind* kind = _kinds.Find(row.departmenttype)) kind->perkLevels = static_cast<int>(row.perkvalues.size());
    }
    for (const auto& [where, hospital] : hospitals) {
      std::map<DepartmentType, int> standing;
      for (const std::string& name : hospital.departmenttypename) {
        // A hospital lists a type once for every room it starts with, so the inner count rises
        // with each mention, and the largest count over the hospitals is kept. Two mentions in one
        // hospital and one in another give 2.
        if (const auto type = EnumFromText<DepartmentType>(name))
          _standing[*type] = std::max(_standing[*type], ++standing[*type]);
      }
    }
  }

  void ReadOffers() {
    for (const auto& [name, tab] : _backend["shop"].Members()) {
      std::set<std::string> offered;
      for (const Json& entry : tab["entries"].Items()) {
        const std::string& bundle = entry["bundle"].Text();
        // The set is made anew for each tab, so a bundle may appear in several tabs, but only once
        // in each.
        if (!bundle.empty() && !offered.insert(bundle).second)
          _check.Report(_places.Get("shop." + name), fmt::format("the tab {} offers {} twice", name, bundle));
        // The conditions of a sale are read from salePrerequisites where the entry has it, and
        // from properties otherwise.
        const Json& needs = entry[entry.Has("salePrerequisites") ? "salePrerequisites" : "properties"];
        const Sale sale{FromJson<int>(needs["MinimumLevel"]), FromJson<int>(needs["MinimumNarrativeThread"])};
        _sales.Add(bundle, sale);
        // The items inside a bundle are sold on the bundle's conditions, so each is recorded with
        // the same Sale.
        for (const auto& [item, amount] : _backend["bundles"][bundle]["gives"].Members()) _sales.Add(item, sale);
      }
    }
  }

  void ReadStory() {
    OrderedMap<std::string, ConditionDataEntry> conditions;
    for (auto& [where, row] : RowsOf<ConditionDataEntry>(_rows)) conditions.Add(row.entryid, row);
    for (const auto& [where, row] : RowsOf<MissionDataEntry>(_rows)) {
      StoryMission mission{where, row.availableinhospitalid, row.grouptype == GroupType::Main};
      // A mission whose condition is not found keeps empty lists, and so counts as one that waits
      // for no other.
      if (const ConditionDataEntry* condition = conditions.Find(row.conditionid)) {
        mission.succeeds = condition->missionidssucceed;
        mission.awaits = condition->missionidsinprogress;
      }
      // The two lists run in parallel, so the shorter one sets the limit. For a DepartmentUnlock
      // reward, the amount field holds the name of the department and not a number.
      for (size_t i = 0; i < std::min(row.missionrewardtype.size(), row.missionrewardamount.size()); ++i) {
        if (EnumFromText<MissionRewardType>(row.missionrewardtype[i]) == MissionRewardType::DepartmentUnlock)
          mission.unlocks.insert(row.missionrewardamount[i]);
      }
      _story.Add(row.entryid, std::move(mission));
    }
  }

  // ---- Levels and prices

  void CheckLevels(const CheckedRow& row) {
    const int levels = row.fields["maxlevel"].AsInt();
    for (const auto& [name, values] : row.fields.Members()) {
      // Each array in a row with a maxlevel is taken as one value per level. A new array field
      // with another meaning would need an exception here.
      if (!values.IsArray()) continue;
      // Nothing leaves the last level.
      const int needed = name == "upgradedelayssecs" ? levels - 1 : levels;
      const int given = static_cast<int>(values.Items().size());
      if (given < needed)
        _check.Report(row.where, fmt::format("{} has values for {} of {} levels", name, given, levels));
      if (name.ends_with("lapsesecs") &&
          std::ranges::any_of(values.Items(), [](const Json& value) { return value.AsDouble() <= 0; }))
        _check.Report(row.where, fmt::format("{} has a cycle that takes no time", name));
    }
  }

  // Builds the catalogue name from the prefix, the type and the room's number. The type must be a
  // known kind, so callers look it up first.
  std::string ItemOf(RoomNumber room) const {
    return fmt::format("{}{}_{}", _kinds.At(room.first).itemPrefix, room.first, room.second);
  }

  void CheckPrices(const Kind& kind) {
    const int consumptions = static_cast<int>(kind.row.staffenergyconsumption.size());
    if (consumptions < kind.levels) {
      _check.Report(kind.where,
                    fmt::format("staffenergyconsumption has values for {} of {} levels", consumptions, kind.levels));
    }
    // There is one reputation limit for each room that can be built, so three limits mean that the
    // items numbered 1 to 3 are looked up.
    for (int number = 1; number <= std::ssize(kind.row.reputationlimits); ++number) {
      const std::string name = ItemOf({kind.row.departmenttype, number});
      const Json& item = _backend["items"][name];
      if (item.IsNull()) continue;  // Reported elsewhere.
      // The costs may stand on the item itself or under its properties.
      const Json& costs = (item.Has("DepartmentCosts") ? item : item["properties"])["DepartmentCosts"];
      const std::string where = fmt::format("{}, {}", _places.Get("items." + name), name);
      // Upgrades are measured against the levels of the department, and perks against the number
      // of perk values.
      for (const auto& [list, levels] : {std::pair("Upgrades", kind.levels), {"Perks", kind.perkLevels}}) {
        const std::vector<Json>& prices = costs[list].Items();
        if (std::ssize(prices) < levels)
          _check.Report(where, fmt::format("{} has prices for {} of {} levels", list, prices.size(), levels));
        for (const Json& price : prices) {
          const std::string currency = price["Currency"].AsString();
          if (!EnumFromText<CurrencyTypes>(currency)) _check.Report(where, fmt::format("no currency \"{}\"", currency));
        }
      }
    }
  }

  // ---- Rooms that require others

  // Adds a row's demands to those read before. The one that closes a ring is reported.
  void ReadRequirement(const std::string& where, const DepartmentPrerequisitesEntry& row) {
    const size_t mark = row.prerequisiteid.find(kInstanceMark);
    const auto type = EnumFromText<DepartmentType>(row.prerequisiteid.substr(0, mark));
    // Without the mark, the substring above is the whole id. Such a row, or one with an unknown
    // type, is left out of the requirements.
    if (mark == std::string::npos || !type) return;
    // A number that cannot be read counts as the first room.
    const RoomNumber room{*type, ParseInt(row.prerequisiteid.substr(mark + kInstanceMark.size())).value_or(1)};
    Requirement& requirement = _requirements[room];
    requirement.where = where;
    // The list ends at the first entry that names nothing; entries after it are not read.
    for (size_t i = 0; i < row.departmentsrequired.size() && !NamesNothing(row.departmentsrequired[i]); ++i) {
      const auto needed = EnumFromText<DepartmentType>(row.departmentsrequired[i]);
      const Kind* kind = needed ? _kinds.Find(*needed) : nullptr;
      if (!kind) continue;
      const int level = ItemOr(row.departmentslevelrequired, i), amount = ItemOr(row.departmentsamountrequired, i);
      if (level > kind->levels)
        _check.Report(where,
                      fmt::format("requires a {} of level {}, and {} is the highest", *needed, level, kind->levels));
      // A demand for a level is met by a single room, so it points to room 1. A demand for an
      // amount points to the last room needed: an amount of 3 without a level gives room 3, and
      // RequiredBy adds the two before it. If both are 0, nothing is required.
      if (level > 0 || amount > 0) requirement.rooms.emplace_back(*needed, level > 0 ? 1 : amount);
    }
    // Walks everything that the room needs, directly or through others. The room itself is not
    // marked at the start, so finding it among the reached ones means that the chain leads back to
    // it. Marking each room once also makes the walk end when there is a ring.
    std::set<RoomNumber> reached;
    for (std::vector<RoomNumber> open = requirement.rooms; !open.empty();) {
      const RoomNumber next = open.back();
      open.pop_back();
      if (!reached.insert(next).second || StandsFromTheStart(next)) continue;
      std::ranges::copy(RequiredBy(next), std::back_inserter(open));
    }
    if (reached.contains(room) && !StandsFromTheStart(room)) _check.Report(where, "the room requires itself");
  }

  // If a hospital begins with two rooms of a type, rooms 1 and 2 stand and room 3 does not.
  bool StandsFromTheStart(RoomNumber room) const {
    const auto standing = _standing.find(room.first);
    return standing != _standing.end() && standing->second >= room.second;
  }

  std::vector<RoomNumber> RequiredBy(RoomNumber room) const {
    const auto found = _requirements.find(room);
    std::vector<RoomNumber> rooms = found == _requirements.end() ? std::vector<RoomNumber>() : found->second.rooms;
    // A later room also needs the one before it, even if no row says so.
    if (room.second > 1) rooms.emplace_back(room.first, room.second - 1);
    return rooms;
  }

  // ---- What missions ask for

  void CheckObjective(const CheckedRow& row, const Objective& objective) {
    using enum ObjectiveFamily;
    if (objective.family != None && objective.amount <= 0) _check.Report(row.where, "objectiveamount is missing");
    // For these families the amount is a number of rooms to have. The families in usesRoom need
    // just one room to work in, whatever their amount means.
    const bool asksForRooms = Holds(std::array{Departments, DepartmentsFinish, DepartmentsBought}, objective.family);
    const bool usesRoom =
        Holds(std::array{DepartmentsFilled, DepartmentsUpgraded, CyclesPerDepartment, StaffAssignOnDepartment},
              objective.family);
    if (!asksForRooms && !usesRoom) return;
    if (objective.counting == ObjectiveAmountType::Local && objective.family != CyclesPerDepartment &&
        objective.family != StaffAssignOnDepartment)
      _check.Report(row.where,
                    "a Local count passes over the rooms that stand already: objectiveamounttype must be Global");

    const auto type = EnumFromText<DepartmentType>(objective.id);
    const Kind* kind = type ? _kinds.Find(*type) : nullptr;
    if (!kind) return;
    // A floor may be asked for but not worked in. Either way the search for obstacles is skipped
    // for it.
    if (kind->row.departmentlogictype == DepartmentLogicType::ExpansionFloor) {
      if (usesRoom) _check.Report(row.where, fmt::format("{} is a floor, where nobody works", *type));
      return;
    }
    // For this family the amount is the level to reach, so it is compared with the highest level
    // and not with a number of rooms.
    if (objective.family == DepartmentsUpgraded && objective.amount > kind->levels)
      _check.Report(row.where, fmt::format("asks for a {} of level {}, and {} is the highest", *type, objective.amount,
                                           kind->levels));
    // An objective for three departments looks at the third room, whose chain includes the first
    // two. An upgrade to level 3 looks only at room 1.
    const int rooms = asksForRooms ? objective.amount : 1;
    if (const auto [room, problem] = ObstacleTo({*type, rooms}, row.fields["entryid"].AsString()); !problem.empty()) {
      // The first mission that it blocks is enough.
      if (_obstacles.insert(room).second)
        _check.Report(row.where, "asks for a room that cannot be built by then: " + problem);
    }
  }

  // The room that cannot be built before the mission is claimed, and why, if there is one.
  std::pair<RoomNumber, std::string> ObstacleTo(RoomNumber wanted, const std::string& mission) const {
    // Starts from the wanted room and goes on to those it requires, returning the first one that
    // cannot be had. An empty text in the result means that no obstacle was found.
    std::set<RoomNumber> reached;
    for (std::vector<RoomNumber> open = {wanted}; !open.empty();) {
      const RoomNumber room = open.back();
      open.pop_back();
      const Kind* kind = _kinds.Find(room.first);
      // Unknown kinds, rooms already looked at and rooms that stand from the start need no
      // purchase.
      if (!kind || !reached.insert(room).second || StandsFromTheStart(room)) continue;
      const std::string item = ItemOf(room);
      const Sale* sale = _sales.Find(item);
      if (!sale) return {room, fmt::format("nothing sells {}", item)};
      // The room's own limit always applies, and the player level of the sale only if the sale
      // names no story missions. With a limit of 5 and a sale level of 8 the room opens at 8; if
      // the sale also asks for 3 missions, the limit of 5 is what remains.
      const int level = std::max(ItemOr(kind->row.reputationlimits, room.second - 1),
                                 sale->storyMissions > 0 ? 0 : sale->playerLevel);
      if (level > _highestLevel)
        return {room, fmt::format("{} opens at level {}, and {} is the highest", item, level, _highestLevel)};
      // Outside the story there is no order to compare with, so for such a row the search ends
      // after the sale and the level.
      if (!_story.Contains(mission)) continue;
      const int before = StoryMissionsBefore(mission);
      // A sale after 7 missions blocks a mission that at most 5 others can precede.
      if (sale->storyMissions > before)
        return {room, fmt::format("{} is sold after {} missions of the story, and {} can come before", item,
                                  sale->storyMissions, before)};
      if (kind->row.initiallylocked && !IsUnlockedBefore(room.first, mission))
        return {room, fmt::format("no mission that can come before unlocks {}", room.first)};
      std::ranges::copy(RequiredBy(room), std::back_inserter(open));
    }
    return {};
  }

  // Whether a mission only opens once the other has been claimed.
  bool ComesAfter(const std::string& later, const std::string& earlier) const {
    std::set<std::string> reached;
    for (std::vector<std::string> open = {later}; !open.empty();) {
      const StoryMission* mission = _story.Find(open.back());
      open.pop_back();
      if (!mission) continue;
      // Only missions that must have been claimed count here. If C awaits B, and B needs A
      // claimed, then C comes after A but not after B, since B may still be open when C starts.
      if (Holds(mission->succeeds, earlier)) return true;
      for (const auto* ids : {&mission->succeeds, &mission->awaits}) {
        for (const std::string& id : *ids) {
          // Each id is followed once, so missions that refer to each other do not keep the loop
          // running.
          if (reached.insert(id).second) open.push_back(id);
        }
      }
    }
    return false;
  }

  // Counts the most main missions of the same hospital that a player could have finished by then:
  // all except the mission itself and those that open only after it. In a chain A, B, C, D where
  // each needs the one before claimed, C has 2. The mission must be in the story.
  int StoryMissionsBefore(const std::string& mission) const {
    const std::string& hospital = _story.At(mission).hospital;
    return CountIf(_story, [&](const auto& entry) {
      return entry.second.isMain && entry.second.hospital == hospital && entry.first != mission &&
             !ComesAfter(entry.first, mission);
    });
  }

  // Unlike the count above, this accepts a mission of whichever hospital or group, as long as it
  // can be claimed earlier.
  bool IsUnlockedBefore(DepartmentType type, const std::string& mission) const {
    return std::ranges::any_of(_story, [&](const auto& entry) {
      return entry.second.unlocks.contains(EnumName(type)) && entry.first != mission &&
             !ComesAfter(entry.first, mission);
    });
  }

  const std::vector<CheckedRow>& _rows;
  ContentCheck& _check;
  // Merged once when the check is built, since the offers, the bundles and the item prices are all
  // read from it.
  const Json _backend = Slot<Content>().MergeJson("backend");
  const OrderedMap<std::string, std::string> _places = Slot<Content>().PlacesOf("backend");
  OrderedMap<DepartmentType, Kind> _kinds;
  std::map<DepartmentType, int> _standing;  // How many a hospital begins with.
  OrderedMap<std::string, Sale> _sales;     // By item.
  std::map<RoomNumber, Requirement> _requirements;
  OrderedMap<std::string, StoryMission> _story;
  std::set<RoomNumber> _obstacles;
  int _highestLevel = 0;
};

}  // namespace

// The checker is a temporary, so its indexes and the list of blocked rooms already reported last
// for this one call.
void CheckRooms(const std::vector<CheckedRow>& rows, ContentCheck& check) { RoomCheck(rows, check).Run(); }

}  // namespace game

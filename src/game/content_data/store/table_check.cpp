/*
 * Reads the game's tables and backend files through the codecs, keeps a JSON copy of each row they
 * announce, and reports what is malformed or names something that does not exist. CheckTables is
 * the way in: it runs TableCheck once, then looks at the common texts and the sprite dictionaries.
 * Inside TableCheck the order counts, because reading fills the rows, the rows yield the known
 * ids, and only then can references between tables be judged. CheckingRowContext links the codecs
 * to the checks by turning their callbacks into reports and stored rows.
 */
#include "game/content_data/store/table_check.h"

#include "engine/assets/asset_bundle.h"
#include "engine/assets/localization.h"
#include "engine/assets/web_request.h"
#include "engine/base/text.h"
#include "game/app_core/util/dictionaries.h"
#include "game/content_data/localization/localization_constants.h"
#include "game/content_data/rows/department_rows.h"
#include "game/content_data/rows/json_game_data.h"
#include "game/content_data/rows/narrative_rows.h"
#include "game/content_data/rows/remote_config_rows.h"
#include "game/content_data/rows/row_reading.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/rows/table_assets.h"
#include "game/content_data/store/room_check.h"
#include "game/content_data/store/screen_check.h"
#include "game/content_data/store/table_rules.h"
#include "game/content_data/store/table_sources.h"
#include "game/store/economy/store_pictures.h"

namespace game {
namespace {

// Empty pieces are dropped, so an empty rule gives no words and the loops over it do nothing.
std::vector<std::string> Words(std::string_view text) { return Split(text, ' ', SplitOptions::RemoveEmpty); }

// Reports what goes wrong while one file is read, and collects its rows.
class CheckingRowContext : public RowContext {
 public:
  // Holds references to the check and the row list, so both must outlive the context.
  CheckingRowContext(const std::string& file, ContentCheck& check, std::vector<CheckedRow>& rows)
      : RowContext(file), _check(check), _rows(rows) {}

  void Problem(std::string_view reason) override { _check.Report(Where(), reason); }
  void UnknownMember(std::string_view name) override { Problem(fmt::format("unknown key \"{}\"", name)); }
  void Uses(std::string_view kind, std::string_view name) override { _check.Require(Where(), kind, name); }
  // Called for a row once its codec has read it. The place is taken now, because the later checks
  // run long after this context is gone.
  void RowRead(const std::type_info& type, const std::function<Json()>& fields) override {
    // The rules spell a field as the tables do, also where the profile stores it with capitals.
    Json row = fields();
    for (Json::Member& field : row.Members()) {
      // Only names that start with a capital are changed, so "departmentId" stays as it is. The
      // cast is needed because std::isupper is undefined for negative char values.
      if (std::isupper(static_cast<unsigned char>(field.name.front()))) field.name = ToLower(field.name);
    }
    _rows.push_back({TypeName(type), Where(), std::move(row)});
  }

 private:
  ContentCheck& _check;
  std::vector<CheckedRow>& _rows;
};

// The value itself is thrown away. What counts is what the codec tells the context on the way:
// problems, unknown members, used names and rows.
template <class T>
void ReadAndDrop(const Json& json, FieldContext& context) {
  T value;
  Codec<T>::Read(json, value, context);
}

// Checks one record that is no row.
template <class T>
void CheckRecord(ContentCheck& check, const Json& json, const std::string& where) {
  // A plain CheckingContext, unlike CheckingRowContext, has no row list to fill, so nothing read
  // here ends up among the rows of TableCheck.
  CheckingContext context(check, where);
  // A FormatError ends the reading of this record alone. It becomes a report, and the caller goes
  // on with its next record.
  try {
    ReadAndDrop<T>(json, context);
  } catch (const FormatError& error) {
    check.Report(where, error.what());
  }
}

// The department items of the catalogue carry two records of the design data.
void ReadBackendFile(const Json& file, FieldContext& context) {
  if (const Json* data = file["config"].Find("GameData")) ReadAndDrop<JSONGameData::GameData>(*data, context);
  for (const auto& [name, item] : file["items"].Members()) {
    // The two records may stand on the item itself or one level down in its "properties", so both
    // places are searched.
    for (const Json* properties : {&item, &item["properties"]}) {
      if (const Json* costs = properties->Find("DepartmentCosts")) ReadAndDrop<DepartmentCosts>(*costs, context);
      if (const Json* row = properties->Find("PrerequisitesData")) {
        // The catalogue holds a single row here, while the codec expects a list, so the row is
        // wrapped in an array of one.
        ReadAndDrop<RowList<DepartmentPrerequisitesEntry>>(Json::Array({*row}), context);
      }
    }
  }
}

// One pass over all content. It is built for a single Run, since the rows, the ids and the set of
// missing things only grow.
class TableCheck {
 public:
  // The known ids start with the names of enumerations, and reading adds the rest.
  explicit TableCheck(ContentCheck& check) : _check(check), _ids(EnumerationNames()) {
    for (const std::string& name : AssetBundleManifest().GetAllAssetBundles()) {
      const auto bundle = std::make_shared<AssetBundle>(name);
      _bundles.GetOrAdd(name).push_back(bundle);
      // A bundle with a variant is filed twice: "rooms.hd" is found as "rooms.hd" and also, beside
      // its sister variants, as "rooms". Both entries share one AssetBundle object.
      if (Contains(name, '.')) _bundles.GetOrAdd(Split(name, '.').front()).push_back(bundle);
    }
  }

  // Ids of all tables are collected before any reference is checked, as a row may name one from a
  // table read later. CheckConfiguration comes after CollectIds because it asks for missions and
  // box contents, and it adds the order and machine ids itself.
  void Run() {
    ReadEverything();
    for (const RowRule& rule : RowRules()) CollectIds(rule);
    CheckConfiguration();
    CheckRowRelations(_rows, _ids, _check);
    CheckRooms(_rows, _check);
    CheckScreens(_rows, _ids, _check);
    // A row whose type has no rule does not reach CheckRow. The special checks at the end of
    // CheckRow therefore work only for types that have a rule, even if that rule is otherwise
    // empty.
    for (const RowRule& rule : RowRules()) {
      for (const CheckedRow& row : _rows) {
        if (row.type == rule.type) CheckRow(row, rule);
      }
    }
    CheckEpisodeEnds();
    for (const RequiredIds& required : RequiredIdRules()) {
      // Ids that the game's code needs are demanded only when the kind that needs them is present
      // at all. Content without that kind is not blamed for lacking them.
      if (!_ids.Contains(required.neededBy)) continue;
      for (const std::string& id : required.ids) RequireId("the tables", "the game", required.kind, id);
    }
  }

 private:
  void ReadEverything() {
    for (const TableSource& table : TableSources()) {
      ReadTable(table.asset, AssetBundle(table.bundle).LoadAsset(table.asset, AssetType::Table), table.read);
    }
    // This table is loaded from Resources and not from a bundle, so it is read apart from the list
    // of sources.
    ReadTable("ABPackagesData", Resources::Load("tables/ABPackagesData", AssetType::Table),
              &ReadAndDrop<tables::ABPackagesData>);
    ReadFiles(Slot<Content>().List("backend", ".json"), [this](const Json& file, FieldContext& context) {
      // Gachas are entered as items, so a reference of kind "item" may name either. Bundles are a
      // kind of their own. The names are taken before the records are read, because a FormatError
      // from there would skip the rest of this file.
      for (const auto& [section, kind] : {std::pair("items", "item"), {"gachas", "item"}, {"bundles", "bundle"}}) {
        for (const auto& [name, good] : file[section].Members()) _ids.GetOrAdd(kind).insert(name);
      }
      ReadBackendFile(file, context);
    });
  }

  void ReadTable(std::string_view name, const Asset& asset, void (*read)(const Json&, FieldContext&)) {
    const auto table = asset.As<TableAsset>();
    // A missing table is reported and the others are still read. References to its ids will then
    // be reported as missing too.
    if (!table) return _check.Report(name, "the table is missing");
    ReadFiles(table->files, read);
  }

  void ReadFiles(const std::vector<std::string>& files, const std::function<void(const Json&, FieldContext&)>& read) {
    for (const std::string& file : files) {
      // A new context for each file lets every report name the file it belongs to.
      CheckingRowContext context(file, _check, _rows);
      try {
        // Parsing happens inside the try as well, so a FormatError from it is reported like one
        // from a codec. Rows read before the error stay in the list and are checked later.
        read(Slot<Content>().ReadJson(file), context);
      } catch (const FormatError& error) {
        context.Problem(error.what());
      }
    }
  }

  // The key of a rule has the form "field+field kind", where the extra fields and the kind are
  // optional. With "eventid+entryid mission", a row of event e1 and entry m1 has the key "e1+m1"
  // and adds "m1" to the missions. The same m1 in event e2 is no repetition.
  void CollectIds(const RowRule& rule) {
    const std::vector<std::string> words = Words(rule.key);
    if (words.empty()) return;
    OrderedMap<std::string, std::string> firstPlaces;
    for (const CheckedRow& row : _rows) {
      if (row.type != rule.type) continue;
      std::vector<std::string> key;
      for (const std::string& field : Split(words[0], '+')) key.push_back(row.fields[field].AsString());
      // Only the last part must be filled, since it alone becomes the id. The parts before it
      // merely narrow where the id has to be unique.
      if (key.back().empty()) _check.Report(row.where, words[0] + " is empty");
      if (!firstPlaces.Add(Join(key, "+"), row.where)) {
        _check.Report(row.where, fmt::format("{} repeats that of {}", words[0], firstPlaces.At(Join(key, "+"))));
      }
      // Without a second word the key is checked for repetition, but its ids are not offered to
      // references.
      if (words.size() > 1) _ids.GetOrAdd(words[1]).insert(key.back());
    }
  }

  // Rules are small texts of words: "field=kind" for references, "field@bundlefield" for assets,
  // and "a|b|c" for lists that belong together.
  void CheckRow(const CheckedRow& row, const RowRule& rule) {
    for (const std::string& word : Words(rule.references)) {
      const std::vector<std::string> parts = Split(word, '=');
      for (const std::string& value : ValuesOf(FieldOf(row, parts[0]))) RequireId(row.where, parts[0], parts[1], value);
    }
    for (const std::string& word : Words(rule.assets)) {
      const std::vector<std::string> parts = Split(word, '@');
      // The part after the @ names the field that holds the bundles. With "icon@" that part is
      // empty, and the bundle "None" is used, which Exists takes to mean Resources.
      CheckAssets(row, parts[0],
                  parts[1].empty() ? std::vector<std::string>{"None"} : ValuesOf(FieldOf(row, parts[1])));
    }
    for (const std::string& word : Words(rule.parallel)) {
      // Equal lengths fall together in the set. Lists of 3, 3 and 2 entries leave {2, 3}, and more
      // than one length is a problem.
      std::set<size_t> lengths;
      for (const std::string& field : Split(word, '|')) lengths.insert(FieldOf(row, field).Items().size());
      if (lengths.size() > 1) _check.Report(row.where, Replace(word, "|", ", ") + " differ in length");
    }
    if (row.type == "GeneralDataEntry") CheckGeneralValue(row);
    if (row.type == "ABPackagesEntry") CheckPackage(row);
    if (row.type == "ProgressiveMissionDataEntry") CheckTimedMissionTexts(row);
    if (row.type == "ResearchNodesDataEntry") CheckResearchAncestors(row);
    // Goes by the field and not by the type, so a new table with videos is covered once it has a
    // rule.
    if (row.fields.Has("filenamebase")) CheckVideo(row);
    if (row.type == "ResearchTopicDataEntry") CheckNeededRooms(row);
  }

  static const Json& FieldOf(const CheckedRow& row, std::string_view name) {
    if (const Json* field = row.fields.Find(name)) return *field;
    // A field that the row lacks is a mistake in the rules, not in the content. A logic_error is
    // not caught by the handlers for FormatError, so it leaves CheckTables instead of becoming a
    // report.
    throw std::logic_error(fmt::format("A rule names the field {}, which {} lacks", name, row.type));
  }

  // The common gate for references. Values that name nothing pass, and a kind that nobody has
  // filled makes any other id count as missing.
  void RequireId(std::string_view where, std::string_view field, std::string_view kind, const std::string& id) {
    if (NamesNothing(id)) return;
    const std::set<std::string>* known = _ids.Find(kind);
    // Texts are looked up in the translations, as they have no entry in the known ids. The
    // conditional covers the whole test, so the null check on known belongs to its second branch.
    if (kind == "text" ? Translations::HasTerm(id) : known && known->contains(id)) return;
    ReportMissing(where, field, fmt::format("{} \"{}\"", kind, id));
  }

  // Only the first row that names it is reported.
  void ReportMissing(std::string_view where, std::string_view field, const std::string& what) {
    // The text includes the kind, so a missing item "x" does not silence a missing mission "x".
    if (_missing.insert(what).second) _check.Report(where, fmt::format("{} names the missing {}", field, what));
  }

  // One bundle serves all values of the field, or each has its own.
  void CheckAssets(const CheckedRow& row, const std::string& field, const std::vector<std::string>& bundles) {
    const std::vector<std::string> assets = ValuesOf(FieldOf(row, field));
    // With no bundle named there is nowhere to look, so the loop does not run. The same test keeps
    // bundles.size() - 1 from wrapping around below.
    for (size_t i = 0; i < assets.size() && !bundles.empty(); ++i) {
      // The last bundle serves the assets that are left over. Three assets with one bundle use
      // indexes 0, 0, 0, and with two bundles 0, 1, 1.
      const std::string& bundle = bundles[std::min(i, bundles.size() - 1)];
      // Mood pictures are written without their folder, so it is put in front for the lookup. The
      // report shows the name as the table has it.
      const std::string folder = field.ends_with("moodasset") ? NarrativeCharactersAssetsEntry::kPictureFolder : "";
      if (NamesNothing(assets[i]) || Exists(folder + assets[i], bundle)) continue;
      ReportMissing(row.where, field, fmt::format("asset \"{}\" of bundle \"{}\"", assets[i], bundle));
    }
  }

  bool Exists(const std::string& asset, const std::string& bundle) const {
    if (bundle == "None") return bool(Resources::Load(asset));
    // One variant that holds the asset is enough, even if its sisters lack it.
    return std::ranges::any_of(_bundles.Get(bundle),
                               [&](const auto& variant) { return bool(variant->LoadAsset(asset)); });
  }

  // All general values share one table, so what stringvalue refers to depends on the id of the
  // row. An empty kind means that the value is no reference. Otherwise "a,b" demands both a and b.
  void CheckGeneralValue(const CheckedRow& row) {
    const std::string_view kind = KindOfGeneralValue(row.fields["generaldataentriesid"].Text());
    if (kind.empty()) return;
    for (const std::string& id : Split(row.fields["stringvalue"].Text(), ','))
      RequireId(row.where, "stringvalue", kind, id);
  }

  void CheckPackage(const CheckedRow& row) {
    for (const std::string& name : ValuesOf(row.fields["ablist"])) {
      // The list holds names without their common start: prefix "ui_" and name "shop" ask for
      // "ui_shop". A name without its variant is found too, thanks to the double filing in the
      // constructor.
      const std::string bundle = row.fields["abprefix"].Text() + name;
      if (!_bundles.Contains(bundle)) _check.Report(row.where, "ablist names the missing bundle \"" + bundle + "\"");
    }
  }

  // Their keys are made from the row's id.
  void CheckTimedMissionTexts(const CheckedRow& row) {
    for (const char* part : {"title", "desc", "sucdesc"}) {
      // For the id "m7" this asks for "MissionList/m7.title", "MissionList/m7.desc" and
      // "MissionList/m7.sucdesc".
      RequireId(row.where, "entryid", "text", fmt::format("MissionList/{}.{}", row.fields["entryid"].Text(), part));
    }
  }

  // Names or numbers.
  void CheckNeededRooms(const CheckedRow& topic) {
    for (const std::string& type : ValuesOf(topic.fields["departmenttypeunlock"])) {
      if (!NamesNothing(type) && !EnumFromText<DepartmentType>(type))
        ReportMissing(topic.where, "departmenttypeunlock", fmt::format("DepartmentType \"{}\"", type));
    }
  }

  // Walks up from the node's parents with a stack. The node is not entered at the start, so
  // finding it among its ancestors proves a circle. If A needs B and B needs A, the walk from A
  // collects B and then A.
  void CheckResearchAncestors(const CheckedRow& node) {
    std::set<std::string> ancestors;
    for (std::vector<std::string> open = ValuesOf(node.fields["nodedependencyid"]); !open.empty();) {
      const std::string id = open.back();
      open.pop_back();
      // An id seen before is not followed again, which ends the walk even inside a circle.
      if (!ancestors.insert(id).second) continue;
      for (const CheckedRow& row : _rows) {
        if (row.type != node.type || row.fields["entryid"].Text() != id) continue;
        std::ranges::copy(ValuesOf(row.fields["nodedependencyid"]), std::back_inserter(open));
      }
    }
    // Only nodes on the circle itself are reported, not those that merely depend on it.
    if (ancestors.contains(node.fields["entryid"].Text())) _check.Report(node.where, "the node is its own ancestor");
  }

  // What else the remote configuration and the boxes name.
  void CheckConfiguration() {
    // The backend files are checked here as one merged object. The places are kept beside it,
    // under paths such as "gachas." plus the name, so that a report can still point to the source.
    const Json backend = Slot<Content>().MergeJson("backend");
    const auto places = Slot<Content>().PlacesOf("backend");
    for (const auto& [name, box] : backend["gachas"].Members())
      CheckBox(fmt::format("{}, {}", places.Get("gachas." + name), name), box);
    for (const auto& [name, promotion] : backend["promotions"].Members()) {
      for (const Json& asset : promotion["assets"].Items())
        CheckAddress(fmt::format("{}, {}", places.Get("promotions." + name), name), asset["value"].AsString());
    }
    const Json& config = backend["config"];
    const auto placeOf = [&](const std::string& member) {
      return fmt::format("{}: {}", places.Get("config." + member), member);
    };
    const Json& loop = config["loopedEventSystemData"];
    // An event that is switched off may have any number of days. An active one needs at least one.
    if (FromJson<bool>(loop["isActive"]) && FromJson<int>(loop["eventDays"]) <= 0)
      _check.Report(placeOf("loopedEventSystemData"), "an event takes no days");
    // These records are no rows, so they were not looked at while the tables were read. Here their
    // form is checked, and the missions they name are checked further down.
    CheckRecord<TimeManagementConfig>(_check, config["timeManagementData"], placeOf("timeManagementData"));
    CheckRecord<SpinConfig>(_check, config["spinConfig"], placeOf("spinConfig"));
    CheckRecord<StaffEventConfigData>(_check, config["staffEventConfigData"], placeOf("staffEventConfigData"));
    CheckRecord<LoopedEventSystemData>(_check, config["loopedEventSystemData"], placeOf("loopedEventSystemData"));
    CheckRecord<DailyMissionConfigData>(_check, config["dailyMissionConfigData"], placeOf("dailyMissionConfigData"));
    RequireId(placeOf("staffEventConfigData"), "requiredMission", "mission",
              config["staffEventConfigData"]["requiredMission"].AsString());
    for (const std::string& mission : ValuesOf(config["spinConfig"]["requiredCompletedMissions"]))
      RequireId(placeOf("spinConfig"), "requiredCompletedMissions", "mission", mission);

    const Json& nursery = config["timeManagementData"];
    // Orders and machines are defined in the configuration, so CollectIds cannot find them. They
    // have to be entered before the levels below refer to them.
    for (const Json& order : nursery["orderData"].Items()) _ids.GetOrAdd("order").insert(order["id"].AsString());
    for (const Json& machine : nursery["machinesData"].Items())
      _ids.GetOrAdd("machine").insert(machine["name"].AsString());
    // Pairs a field of a level with the kind of id that it lists.
    constexpr std::pair<const char*, const char*> kReferences[] = {{"staticOrdersIds", "order"},
                                                                   {"randomOrdersIds", "order"},
                                                                   {"lockedMachines", "machine"},
                                                                   {"unlockingMachines", "machine"}};
    for (const char* levels : {"missionData", "eventMissionData"}) {
      for (const Json& level : nursery[levels].Items()) {
        const std::string where =
            fmt::format("{}: the nursery's level {}", places.Get("config.timeManagementData"), level["id"].AsString());
        for (const auto& [field, kind] : kReferences) {
          for (const std::string& id : ValuesOf(level[field])) RequireId(where, field, kind, id);
        }
      }
    }
  }

  // What a box says that it holds, and how likely that is.
  void CheckBox(const std::string& where, const Json& box) {
    // Adds up the weights by name, since a name may be drawn in several entries. With weights a 1
    // and b 3 the total is 4, so content that consists of a has a real chance of 25%.
    std::map<std::string, double> chances;
    double all = 0;
    for (const Json& draw : box["draws"].Items()) {
      // The code below reads elements 0 and 2, so entries of another size are left out of the sum.
      if (draw.Items().size() != 3) continue;
      chances[draw.Items()[0].AsString()] += draw.Items()[2].AsDouble();
      all += draw.Items()[2].AsDouble();
    }
    for (const Json& content : box["gachaInfo"]["GachaTooltip"]["GachaTooltipItems"].Items()) {
      const std::string id = content["GachaItemCollectionID"].AsString();
      RequireId(where, "GachaItemCollectionID", "boxContent", id);
      for (const CheckedRow& row : _rows) {
        if (row.type != "GachaItemCollectionEntry" || row.fields["gachaitemcollectionid"].Text() != id) continue;
        double drawn = 0;
        // Staff that the box does not draw adds zero here.
        for (const std::string& member : ValuesOf(row.fields["stafftoshow"])) drawn += chances[member];
        const double shown = content["Percentage"].AsDouble(), real = all > 0 ? 100 * drawn / all : 0;
        // Half a percent leaves room for rounding: 33 shown for 33.3 passes, 35 does not. Content
        // of which nothing is drawn under these names is not compared.
        if (drawn > 0 && std::abs(shown - real) > 0.5)
          _check.Report(where, fmt::format("{} is shown as {}% likely, and drawn in {:.1f}%", id, shown, real));
      }
    }
  }

  // A download that the content folder itself stands in for.
  void CheckAddress(const std::string& where, const std::string& address) {
    const std::string_view root = LocalWeb::kContentUrl;
    // Addresses elsewhere are not looked at. For the others the root and the character after it
    // are cut off, which leaves a path inside the content folder.
    if (address.starts_with(root) && !Slot<Content>().Exists(address.substr(root.size() + 1)))
      _check.Report(where, fmt::format("nothing is at {}", address));
  }

  void CheckVideo(const CheckedRow& row) {
    const std::string name = row.fields["filenamebase"].Text();
    // The slash ties the name to the start of a file or folder name, while its end stays open.
    // "intro" is thus met by "server/intro.mp4" and also by "server/intro_small.mp4".
    const auto isIt = [&](const std::string& path) { return Contains(path, "/" + name); };
    if (!name.empty() && std::ranges::none_of(_downloads, isIt))
      _check.Report(row.where, fmt::format("no video \"{}\" below server/", name));
  }

  // An episode ends only when all its missions have, so one that its last mission does not wait for would look optional
  // and then stop the story without a word.
  void CheckEpisodeEnds() {
    // First the conditions by id, then the condition of each mission, so that the walk below can
    // go from a mission to those it waits for. The pointers lead into _rows, which must not grow
    // while they are in use.
    OrderedMap<std::string, const CheckedRow*> conditions, conditionOfMission;
    for (const CheckedRow& row : _rows) {
      if (row.type == "ConditionDataEntry") conditions.Add(row.fields["entryid"].Text(), &row);
    }
    OrderedMap<std::string, std::vector<const CheckedRow*>> episodes;
    for (const CheckedRow& row : _rows) {
      if (row.type != "MissionDataEntry" && row.type != "PassiveMissionEntry") continue;
      const CheckedRow* condition = conditions.Get(row.fields["conditionid"].Text());
      if (!condition) continue;
      conditionOfMission.Add(row.fields["entryid"].Text(), condition);
      // The key joins hospital and episode, because episode numbers may repeat between hospitals.
      // Missions outside an episode are not grouped, but their conditions are already stored, so a
      // chain may lead through them.
      if (const int episode = condition->fields["containerepisode"].AsInt(); episode > 0)
        episodes.GetOrAdd(fmt::format("{} {}", row.fields["availableinhospitalid"].Text(), episode)).push_back(&row);
    }
    for (auto missions : episodes.Values()) {
      // Assignments are in a table of their own, so the last mission is the last story row.
      std::ranges::stable_partition(missions, [](const CheckedRow* row) { return row->type == "PassiveMissionEntry"; });
      const std::string last = missions.back()->fields["entryid"].Text();
      std::set<std::string> awaited;
      // Follows the conditions backwards from the last mission. If m3 waits for m2 and m2 for m1,
      // all three are awaited, and any other mission of the episode is reported. The last one is
      // in the set from the start, so it does not report itself.
      for (std::vector<std::string> open = {last}; !open.empty();) {
        const std::string id = open.back();
        open.pop_back();
        const bool isNew = awaited.insert(id).second;
        // Following only new ids keeps missions that wait for each other from looping forever.
        if (const CheckedRow* condition = conditionOfMission.Get(id); condition && isNew)
          std::ranges::copy(ValuesOf(condition->fields["missionidssucceed"]), std::back_inserter(open));
      }
      for (const CheckedRow* mission : missions) {
        if (!awaited.contains(mission->fields["entryid"].Text()))
          _check.Report(mission->where, fmt::format("its episode's last mission, {}, does not wait for it", last));
      }
    }
  }

  ContentCheck& _check;
  // Filled by ReadEverything and only read afterwards. CheckEpisodeEnds relies on that for its
  // pointers.
  std::vector<CheckedRow> _rows;
  std::set<std::string> _missing;
  KnownIds _ids;
  // Listed once at construction, since CheckVideo searches it for each row with a video.
  const std::vector<std::string> _downloads = Slot<Content>().List("server");
  // A name without a variant stands for all of its variants.
  OrderedMap<std::string, std::vector<std::shared_ptr<AssetBundle>>> _bundles;
};

void CheckCommonTexts(ContentCheck& check) {
  const LocalizationConstants keys;
  // Turning the constants into JSON lets the loop visit them by name, so a new one is checked
  // without a change here.
  const Json all = ToJson(keys);
  for (const auto& [name, value] : all.Members()) {
    const std::string& key = value.Text();
    // A key with a brace still needs its arguments, and the other three are left out by name. None
    // of them is looked up as it stands.
    const bool isPartOfKey = Contains(key, '{') || key == keys.LocalizationPluralSuffix || key == keys.DownloadAskKey ||
                             key == keys.DownloadOptOutKey;
    if (!isPartOfKey && !Translations::HasTerm(key))
      check.Report("LocalizationConstants", "missing text \"" + key + "\"");
  }
}

template <class Dictionary>
void CheckDictionary(ContentCheck& check, std::string_view name) {
  const std::string file = fmt::format("dictionaries/{}.json", name);
  // A dictionary that does not exist is passed over without a report.
  if (Slot<Content>().Exists(file)) CheckRecord<Dictionary>(check, Slot<Content>().ReadJson(file), file);
}

}  // namespace

void CheckTables(ContentCheck& check) {
  TableCheck(check).Run();
  CheckCommonTexts(check);
  CheckDictionary<SpriteByNameDictionary>(check, "SpriteByName");
  CheckDictionary<SpriteByMissionRewardTypeDictionary>(check, "SpriteByMissionRewardType");
  CheckDictionary<CurrencySpriteConfig>(check, "CurrencySpriteConfig");
  CheckDictionary<ConsumableTypeIcons>(check, "ConsumableTypeIcons");
  // Shares its type with the dictionary above. Only the file differs.
  CheckDictionary<ConsumableTypeIcons>(check, "ConsumableEffectIcons");
}

}  // namespace game

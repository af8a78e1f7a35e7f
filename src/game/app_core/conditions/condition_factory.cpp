/*
 * Turns a JSON description into a tree of conditions to be tested later. Deserialize() chooses a
 * reader by the kind of value and its members, and is called again for nested conditions;
 * comparisons get their operands from the data-source reader. Each reader captures what it needs
 * in a function, so mission states and numbers are looked up when the condition is evaluated, not
 * when it is read.
 */
#include "game/app_core/conditions/conditions.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/story/mission_status.h"

namespace game::Conditions {
namespace {

using Condition = std::shared_ptr<ICondition>;

// A condition that is one expression over what its reader captured.
class ExpressionCondition : public ICondition {
 public:
  explicit ExpressionCondition(std::function<bool()> test) : _test(std::move(test)) {}
  bool Evaluate() const override { return _test(); }

 private:
  std::function<bool()> _test;
};

Condition MakeCondition(std::function<bool()> test) { return std::make_shared<ExpressionCondition>(std::move(test)); }

// An empty list is false for both of these.
Condition AllOf(std::vector<Condition> list) {
  // The check for an empty list is needed because all_of answers true for one, while any_of below
  // already answers false. Both stop at the first condition that settles the result, so later ones
  // may not be evaluated.
  return MakeCondition([list] { return !list.empty() && std::ranges::all_of(list, &ICondition::Evaluate); });
}

Condition AnyOf(std::vector<Condition> list) {
  return MakeCondition([list] { return std::ranges::any_of(list, &ICondition::Evaluate); });
}

struct Comparison {
  std::string_view symbol;
  bool (*holds)(int, int);
};

constexpr Comparison kComparisons[] = {
    {"==", [](int a, int b) { return a == b; }}, {"!=", [](int a, int b) { return a != b; }},
    {"<", [](int a, int b) { return a < b; }},   {"<=", [](int a, int b) { return a <= b; }},
    {">", [](int a, int b) { return a > b; }},   {">=", [](int a, int b) { return a >= b; }},
};

const Json& Required(const Json& object, std::string_view member) {
  // A member that is present but null counts as missing too.
  if (object[member].IsNull()) throw FormatError(fmt::format("Required member is missing: {}.", member));
  return object[member];
}

Condition ReadStateCondition(const Json& data) {
  if (!data["type"].IsString()) throw FormatError("Type is not a string.");
  const std::string& type = data["type"].Text();
  if (type.empty()) throw FormatError("Type is empty.");
  // Checked before the other members, so that an unknown type is reported as such and not as a
  // missing id.
  if (type != "missionStatus" && type != "tutorialStatus") {
    throw FormatError(fmt::format("Not supported condition type: '{}'.", type));
  }

  const std::string id = Required(data, type == "missionStatus" ? "missionId" : "tutorialId").AsString();
  const auto state = FromJson<MissionStates>(Required(data, "state"));
  // The id and state have been read by now, so a malformed tutorial condition fails on reading,
  // while a well-formed one is accepted and throws when it is evaluated.
  if (type == "tutorialStatus") {
    return MakeCondition(
        [id]() -> bool { throw std::logic_error("The state of tutorial " + id + " cannot be evaluated."); });
  }
  return MakeCondition([id, state] {
    // The manager is looked up at each evaluation, so the condition can be read before there is
    // one. Without a manager or a status for the mission the answer is false, whatever state was
    // asked for.
    const auto missions = MissionManager::Instance();
    const auto status = missions ? missions->missionStatus.Get(id) : nullptr;
    return status && status->missionState == state;
  });
}

}  // namespace

Condition ConditionFactory::Deserialize(const Json& data) {
  // A bare array means the same as "and".
  if (data.IsArray()) return AllOf(ReadList(data));
  if (data.IsBool()) throw FormatError("Required object.");
  if (!data.IsObject()) throw FormatError("Not supported serialization format.");

  // The first member found in this order decides: an object with both "and" and "not" is read as
  // "and", and the other is ignored.
  if (data.Has("type")) return ReadStateCondition(data);
  if (data.Has("and")) return AllOf(ReadList(data["and"]));
  if (data.Has("or")) return AnyOf(ReadList(data["or"]));
  if (data.Has("not")) return MakeCondition([inner = Deserialize(data["not"])] { return !inner->Evaluate(); });
  if (data.Has("const")) {
    if (!data["const"].IsBool()) throw FormatError("Required boolean type.");
    return MakeCondition([value = data["const"].AsBool()] { return value; });
  }
  return ReadComparison(data);
}

std::vector<Condition> ConditionFactory::ReadList(const Json& data) {
  if (!data.IsArray()) throw FormatError(fmt::format("Argument is not a conditions list: {}.", data.Dump()));
  std::vector<Condition> list;
  for (const Json& item : data.Items()) list.push_back(Deserialize(item));
  return list;
}

Condition ConditionFactory::ReadComparison(const Json& data) {
  for (const Comparison& comparison : kComparisons) {
    if (!data.Has(comparison.symbol)) continue;
    const std::vector<Json>& operands = data[comparison.symbol].Items();
    if (operands.size() != 2) throw FormatError("Math compare require array with two data sources.");

    // Fetched for the first comparison and then kept. The weak pointer does not keep the container
    // alive; if it is gone by now, the conversion throws std::bad_weak_ptr.
    if (!_dataSourceFactory) _dataSourceFactory = std::shared_ptr(_diContainer)->Get<DataSourceFactory>();
    const auto a = _dataSourceFactory->Deserialize(operands[0]);
    const auto b = _dataSourceFactory->Deserialize(operands[1]);
    // The sources are captured, not their values: {">=": ["playerLevel", 5]} is false at level 4
    // and turns true at level 5 without being read again.
    return MakeCondition([a, b, holds = comparison.holds] { return holds(a->GetValue(), b->GetValue()); });
  }
  throw FormatError(fmt::format("Invalid condition description: {}.", data.Dump()));
}

}  // namespace game::Conditions

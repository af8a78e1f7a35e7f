/*
 * Reads whole-number expressions from JSON and computes them on demand. Deserialize() reduces a
 * string or an object to a name and an argument, and Build() makes the source for them, going back
 * to Deserialize() for the two operands of an operator. The result is a tree with constants and
 * figures of the player at its leaves, which each GetValue() walks afresh.
 */
#include "game/app_core/conditions/conditions.h"
#include "game/profile/local_profile_data.h"

namespace game::Conditions {
namespace {

using Source = std::shared_ptr<IIntDataSource>;

class ConstIntDataSource : public IIntDataSource {
 public:
  explicit ConstIntDataSource(int value) : _value(value) {}
  int GetValue() const override { return _value; }

 private:
  int _value;
};

class PlayerLevelDataSource : public IIntDataSource {
 public:
  int GetValue() const override { return PlayerLevel(); }
};

// Counts owned departments; NONE means any kind and an empty id any hospital.
class DepartmentsDataSource : public IIntDataSource {
 public:
  DepartmentsDataSource(DepartmentType department, std::string hospitalId)
      : _department(department), _hospitalId(std::move(hospitalId)) {}

  int GetValue() const override {
    return CountIf(Profile().DepartmentsOwned, [this](const auto& owned) {
      // Both filters have to match, so with neither given all owned departments are counted.
      return (_department == DepartmentType::NONE || owned->Type == _department) &&
             (_hospitalId.empty() || owned->HospitalId == _hospitalId);
    });
  }

 private:
  DepartmentType _department;
  std::string _hospitalId;
};

// Computed in 64 bits and cut to 32, so that an overflow wraps around.
struct Operator {
  std::string_view symbol;
  std::string_view name;
  int64_t (*apply)(int64_t, int64_t);
};

constexpr Operator kOperators[] = {
    {"+", "add", [](int64_t a, int64_t b) { return a + b; }},
    {"-", "subtract", [](int64_t a, int64_t b) { return a - b; }},
    {"*", "multiply", [](int64_t a, int64_t b) { return a * b; }},
    {"/", "divide", [](int64_t a, int64_t b) { return b == 0 ? 0 : a / b; }},
};

class IntTransformDataSource : public IIntDataSource {
 public:
  IntTransformDataSource(Source a, Source b, const Operator& op) : _a(std::move(a)), _b(std::move(b)), _op(op) {}

  int GetValue() const override {
    // Kept in a variable so that the left source is evaluated before the right one; C++ leaves the
    // order of a call's arguments open.
    const int first = _a->GetValue();
    // 2147483647 + 1 is computed as 2147483648 and cut to -2147483648.
    return static_cast<int>(_op.apply(first, _b->GetValue()));
  }

 private:
  Source _a, _b;
  // Refers to an entry of kOperators, which lasts as long as the program, so the source may
  // outlive the factory.
  const Operator& _op;
};

std::string OptionalText(const Json& object, std::string_view member) {
  const Json* value = object.Find(member);
  if (value && !value->IsString())
    throw FormatError(fmt::format("Required argument is not a string: {}.", value->Dump()));
  return value ? value->Text() : "";
}

Source ReadDepartments(const Json& value) {
  if (!value.IsObject()) throw FormatError("Required object.");
  const std::string typeName = OptionalText(value, "departmentType");
  // A missing name means any kind, while an unknown one leaves this empty and is refused below.
  const auto type = typeName.empty() ? DepartmentType::NONE : EnumFromName<DepartmentType>(typeName);
  if (!type) throw FormatError("Invalid department type: " + typeName);
  return std::make_shared<DepartmentsDataSource>(*type, OptionalText(value, "hospitalId"));
}

}  // namespace

Source DataSourceFactory::Deserialize(const Json& data) const {
  if (data.IsInteger()) return std::make_shared<ConstIntDataSource>(FromJson<int>(data));
  // A bare name gets an empty object as its argument, so "departments" alone counts those of any
  // kind in any hospital.
  if (data.IsString()) return Build(data.Text(), Json::Object());
  if (!data.IsObject()) throw FormatError("Not supported serialization format.");
  // Here the whole object is the argument: {"type": "departments", "hospitalId": "H1"} reads the
  // same as {"departments": {"hospitalId": "H1"}}.
  if (data.Has("type")) return Build(data["type"].AsString(), data);

  // The first name found in this order decides, and other members are ignored.
  for (const char* name : {"+", "-", "*", "/", "playerLevel", "departments"}) {
    if (data.Has(name)) return Build(name, data[name]);
  }
  throw FormatError(fmt::format("Invalid data source description: {}.", data.Dump()));
}

Source DataSourceFactory::Build(const std::string& name, const Json& value) const {
  if (name == "playerLevel") return std::make_shared<PlayerLevelDataSource>();
  if (name == "departments") return ReadDepartments(value);

  const auto op = std::ranges::find(kOperators, name, &Operator::symbol);
  if (op == std::end(kOperators)) throw FormatError(fmt::format("Not supported data source type: {}.", name));
  if (value.Items().size() != 2) {
    throw FormatError(fmt::format("Math {} operation require array with two data sources.", op->name));
  }
  // Reading the first operand in its own statement makes the left one's errors come first. As an
  // example of nesting, {"-": [{"*": ["playerLevel", 2]}, 3]} gives 7 at level 5.
  const Source first = Deserialize(value.Items()[0]);
  return std::make_shared<IntTransformDataSource>(first, Deserialize(value.Items()[1]), *op);
}

}  // namespace game::Conditions

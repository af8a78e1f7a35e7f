#include "engine/base/fields.h"

#include "engine/base/date_time.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"

namespace engine {
namespace {

// Reads up to N numbers from a list or a text, or from an object with these member names.
template <size_t N>
void ReadParts(const Json& json, float* parts, const std::array<std::string_view, N>& names) {
  if (json.IsObject()) {
    for (const auto& [name, value] : json.Members()) {
      const auto found = std::ranges::find(names, ToLower(name));
      if (found != names.end()) parts[found - names.begin()] = value.AsFloat();
    }
    return;
  }
  const std::vector<Json> items = ItemsOf(json);
  if (items.size() > N) throw FormatError(fmt::format("{} has more than {} numbers", json.Dump(), N));
  for (size_t i = 0; i < (items.size() == 1 ? N : items.size()); ++i) parts[i] = items[i % items.size()].AsFloat();
}

template <size_t N>
Json WriteParts(const float* parts, const std::array<std::string_view, N>& names) {
  Json object = Json::Object();
  for (size_t i = 0; i < N; ++i) object.Set(names[i], parts[i]);
  return object;
}

template <class T>
T Parsed(std::optional<T> value, const Json& json, std::string_view what) {
  if (!value) throw FormatError(fmt::format("{} is not {}", json.Dump(), what));
  return *value;
}

constexpr std::array<std::string_view, 2> kXy{"x", "y"};
constexpr std::array<std::string_view, 3> kXyz{"x", "y", "z"};
constexpr std::array<std::string_view, 4> kXyzw{"x", "y", "z", "w"};
constexpr std::array<std::string_view, 4> kRectParts{"x", "y", "width", "height"};
constexpr std::array<std::string_view, 4> kRgba{"r", "g", "b", "a"};

}  // namespace

void FieldContext::UnknownMember(std::string_view) {}
void FieldContext::Uses(std::string_view, std::string_view) {}
void FieldContext::AfterReading(const Fields&, const Json&) {}
Tracked* FieldContext::ReadReference(const Json&, Caster, const std::type_info&) { return nullptr; }
Json FieldContext::WriteReference(Tracked*) { return {}; }
void FieldContext::ReadBindings(const Json&, EventBase&, ArgumentReader) {}
Json FieldContext::WriteBindings(const EventBase&) { return {}; }

Fields::Fields(Wanted wanted) : _wanted(wanted) { _fields.reserve(24); }

Fields::~Fields() = default;

void Fields::AddField(std::string_view name, void* value, const Type* type, bool required) {
  _fields.push_back({name, value, type, required});
}

Fields::Accessors& Fields::AddProperty(std::string_view name) {
  _fields.push_back({.name = name, .property = static_cast<int>(_properties.size())});
  return _properties.emplace_back();
}

Event<const Json&>& Fields::NewMethod(std::string_view name) {
  _methods.push_back({name, {}});
  return _methods.back().call;
}

const Fields::Field* Fields::Find(std::string_view name) const {
  auto found = std::ranges::find(_fields, name, &Field::name);
  if (found == _fields.end()) {
    found = std::ranges::find_if(_fields, [name](const Field& field) { return EqualsIgnoreCase(field.name, name); });
  }
  return found != _fields.end() ? &*found : nullptr;
}

const Fields::BoundMethod* Fields::FindMethod(std::string_view name) const {
  // From the end, so that a derived class's method hides its base's.
  const auto found = std::ranges::find(_methods.rbegin(), _methods.rend(), name, &BoundMethod::name);
  return found != _methods.rend() ? &*found : nullptr;
}

void Fields::ReadField(const Field& field, const Json& value, FieldContext& context) const {
  try {
    if (field.type) {
      field.type->read(value, field.value, context);
    } else if (const auto& read = _properties[field.property].read) {
      read(value, context);
    }
  } catch (const FormatError& error) {
    throw FormatError(fmt::format("{}: {}", field.name, error.what()));
  }
}

void Fields::Read(const Json& object, FieldContext& context) const {
  for (const auto& [name, value] : MembersOf(object)) {
    if (const Field* field = Find(name)) {
      ReadField(*field, value, context);
    } else {
      context.UnknownMember(name);
    }
  }
  context.AfterReading(*this, object);
}

Json Fields::Write(FieldContext& context) const {
  Json object = Json::Object();
  object.Members().reserve(_fields.size());
  for (const Field& field : _fields) {
    if (field.type) {
      object.Members().push_back({std::string(field.name), field.type->write(field.value, context)});
    } else if (const auto& write = _properties[field.property].write) {
      object.Members().push_back({std::string(field.name), write(context)});
    }
  }
  return object;
}

std::vector<Json> ItemsOf(const Json& value) {
  if (value.IsArray() || value.IsNull()) return value.Items();
  if (value.IsObject()) throw FormatError("a list was expected");
  if (!value.IsString()) return {value};
  constexpr std::string_view kSeparators = " ,\t\r\n";
  std::vector<Json> items;
  const std::string_view text = value.Text();
  for (size_t start = text.find_first_not_of(kSeparators); start != text.npos;) {
    const size_t end = text.find_first_of(kSeparators, start);
    items.emplace_back(text.substr(start, end - start));
    start = text.find_first_not_of(kSeparators, end);
  }
  return items;
}

const std::vector<Json::Member>& MembersOf(const Json& value) {
  if (!value.IsObject() && !value.IsNull()) throw FormatError("a record was expected");
  return value.Members();
}

int ReadEnum(const Json& value, const EnumTable& table) {
  return value.IsString() ? Parsed(table.Parse(value.Text()), value, fmt::format("a {}", table.typeName))
                          : value.AsInt();
}

std::optional<Color> Palette::Parse(std::string_view text) const {
  if (const size_t slash = text.find('/'); slash != text.npos) {
    const std::optional<Color> color = Parse(text.substr(0, slash));
    const std::optional<float> alpha = ParseFloat(text.substr(slash + 1));
    return color && alpha ? std::optional(color->WithAlpha(*alpha)) : std::nullopt;
  }
  const Color* named = colors.Find(text);
  return named ? *named : Color::Parse(text);
}

void Codec<bool>::Read(const Json& json, bool& value, FieldContext&) {
  if (!json.IsNull()) value = json.AsBool();
}
Json Codec<bool>::Write(const bool& value, FieldContext&) { return value; }

void Codec<float>::Read(const Json& json, float& value, FieldContext&) {
  if (!json.IsNull()) value = json.AsFloat();
}
Json Codec<float>::Write(const float& value, FieldContext&) { return value; }

void Codec<double>::Read(const Json& json, double& value, FieldContext&) {
  if (!json.IsNull()) value = json.AsDouble();
}
Json Codec<double>::Write(const double& value, FieldContext&) { return value; }

void Codec<std::string>::Read(const Json& json, std::string& value, FieldContext&) {
  if (json.IsArray() || json.IsObject()) throw FormatError("a text was expected");
  value = json.AsString();
}
Json Codec<std::string>::Write(const std::string& value, FieldContext&) { return value; }

void Codec<Json>::Read(const Json& json, Json& value, FieldContext&) { value = json; }
Json Codec<Json>::Write(const Json& value, FieldContext&) { return value; }

void Codec<DateTime>::Read(const Json& json, DateTime& value, FieldContext&) {
  if (!json.IsNull()) value = Parsed(DateTime::Parse(json.Text()), json, "a date");
}
Json Codec<DateTime>::Write(const DateTime& value, FieldContext&) { return value.ToIso(); }

void Codec<TimeSpan>::Read(const Json& json, TimeSpan& value, FieldContext&) {
  if (!json.IsNull()) value = Parsed(TimeSpan::Parse(json.Text()), json, "a duration");
}
Json Codec<TimeSpan>::Write(const TimeSpan& value, FieldContext&) { return value.ToString(); }

void Codec<Vec2>::Read(const Json& json, Vec2& value, FieldContext&) { ReadParts(json, &value[0], kXy); }
Json Codec<Vec2>::Write(const Vec2& value, FieldContext&) { return WriteParts(&value[0], kXy); }

void Codec<Vec3>::Read(const Json& json, Vec3& value, FieldContext&) { ReadParts(json, &value[0], kXyz); }
Json Codec<Vec3>::Write(const Vec3& value, FieldContext&) { return WriteParts(&value[0], kXyz); }

void Codec<Vec4>::Read(const Json& json, Vec4& value, FieldContext&) { ReadParts(json, &value[0], kXyzw); }
Json Codec<Vec4>::Write(const Vec4& value, FieldContext&) { return WriteParts(&value[0], kXyzw); }

void Codec<Vec2i>::Read(const Json& json, Vec2i& value, FieldContext&) {
  Vec2 real = value;
  ReadParts(json, &real[0], kXy);
  value = {RoundHalfEvenToInt(real.x), RoundHalfEvenToInt(real.y)};
}
Json Codec<Vec2i>::Write(const Vec2i& value, FieldContext&) { return Json::Object({{"x", value.x}, {"y", value.y}}); }

void Codec<Rect>::Read(const Json& json, Rect& value, FieldContext&) {
  float parts[] = {value.x, value.y, value.width, value.height};
  ReadParts(json, parts, kRectParts);
  value = {parts[0], parts[1], parts[2], parts[3]};
}
Json Codec<Rect>::Write(const Rect& value, FieldContext&) {
  const float parts[] = {value.x, value.y, value.width, value.height};
  return WriteParts(parts, kRectParts);
}

void Codec<Color>::Read(const Json& json, Color& value, FieldContext&) {
  if (json.IsString()) {
    const Palette* palette = FindSlot<Palette>();
    value = Parsed(palette ? palette->Parse(json.Text()) : Color::Parse(json.Text()), json, "a colour");
    return;
  }
  float parts[] = {value.r, value.g, value.b, value.a};
  ReadParts(json, parts, kRgba);
  value = {parts[0], parts[1], parts[2], parts[3]};
}
Json Codec<Color>::Write(const Color& value, FieldContext&) {
  const float parts[] = {value.r, value.g, value.b, value.a};
  return WriteParts(parts, kRgba);
}

}  // namespace engine

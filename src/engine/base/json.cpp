/*
 * Stores, converts, edits, compares and prints JSON values. A value is a kind plus separate fields
 * for integer, real, text, items and members; constructors fill the field their kind uses and
 * leave the others at their defaults, which lookups and comparison rely on. The numeric
 * conversions try the value's own number first and its text second, and end in ThrowNot when
 * neither fits. Printing walks the tree through DumpTo, which leaves strings to AppendQuoted and
 * reals to AppendReal.
 */
#include "engine/base/json.h"

#include "engine/base/format.h"
#include "engine/base/text.h"

namespace engine {
namespace {

void AppendQuoted(std::string& out, std::string_view text) {
  // A stray byte would make the whole JSON text unreadable.
  std::string repaired;
  // Plain ASCII skips the repair and its copy. The first other byte repairs the whole text at
  // once, and the loop must stop there because `text` then views `repaired`.
  for (const char character : text) {
    if (static_cast<unsigned char>(character) < 0x80) continue;
    text = repaired = EncodeUtf8(DecodeUtf8(text));
    break;
  }
  out += '"';
  for (const char character : text) {
    switch (character) {
      case '"': out += "\\\""; break;
      case '\\': out += "\\\\"; break;
      case '\n': out += "\\n"; break;
      case '\r': out += "\\r"; break;
      case '\t': out += "\\t"; break;
      case '\b': out += "\\b"; break;
      case '\f': out += "\\f"; break;
      default:
        // The cast matters where char is signed: a UTF-8 byte such as 0xC3 would be negative and
        // pass for a control character.
        if (static_cast<unsigned char>(character) < 0x20) {
          out += fmt::format("\\u{:04x}", static_cast<int>(character));
        } else {
          out += character;
        }
    }
  }
  out += '"';
}

// Always with a fraction or an exponent. JSON has no number for what is not finite, so that is written as text.
template <class Real>
void AppendReal(std::string& out, Real value) {
  if (!std::isfinite(value)) return AppendQuoted(out, std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity");
  const std::string text = ShortestText(value);
  out += text;
  // A text such as 3 becomes 3.0, so that parsing gives a real again and not an integer.
  if (text.find_first_of(".eE") == text.npos) out += ".0";
}

[[noreturn]] void ThrowNot(const Json& value, std::string_view what) {
  throw FormatError(fmt::format("{} is not {}", Utf8Substring(value.Dump(), 0, 60), what));
}

}  // namespace

Json::Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(bool value) : _kind(Kind::Bool), _integer(value) {}
Json::Json(int value) : _kind(Kind::Integer), _integer(value) {}
Json::Json(int64_t value) : _kind(Kind::Integer), _integer(value) {}
// A double holds any float exactly, and the kind remembers to print it as a float: 0.1f comes out
// as 0.1, without a double's extra digits.
Json::Json(float value) : _kind(Kind::Float), _real(value) {}
Json::Json(double value) : _kind(Kind::Double), _real(value) {}
Json::Json(std::string value) : _kind(Kind::String), _text(std::move(value)) {}
Json::Json(std::string_view value) : _kind(Kind::String), _text(value) {}
// A null pointer gives a null value; the empty text stands in because a std::string must not be
// built from a null pointer.
Json::Json(const char* value) : _kind(value ? Kind::String : Kind::Null), _text(value ? value : "") {}
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
// The source keeps its kind after a move, so a moved-from value must not be taken for null.
Json& Json::operator=(Json&&) noexcept = default;
Json::~Json() = default;

// Through a copy, because `other` may be a part of this value.
Json& Json::operator=(const Json& other) { return *this = Json(other); }

Json Json::Array(std::initializer_list<Json> items) {
  Json array;
  array._kind = Kind::Array;
  array._items = items;
  return array;
}

Json Json::Object() { return Object({}); }

Json Json::Object(std::initializer_list<Member> members) {
  Json object;
  object._kind = Kind::Object;
  object._members = members;
  return object;
}

// Only a FormatError becomes an empty result; others, such as running out of memory, still reach
// the caller.
std::optional<Json> Json::TryParse(std::string_view text) {
  try {
    return Parse(text);
  } catch (const FormatError&) {
    return std::nullopt;
  }
}

std::string Json::Dump() const {
  std::string out;
  DumpTo(out);
  return out;
}

void Json::DumpTo(std::string& out) const {
  switch (_kind) {
    case Kind::Null: out += "null"; break;
    case Kind::Bool: out += _integer ? "true" : "false"; break;
    case Kind::Integer: out += fmt::format_int(_integer).c_str(); break;
    case Kind::Float: AppendReal(out, static_cast<float>(_real)); break;
    case Kind::Double: AppendReal(out, _real); break;
    case Kind::String: AppendQuoted(out, _text); break;
    case Kind::Array:
      out += '[';
      for (const Json& item : _items) {
        // Only the first item lies at the start of the vector, so each later one gets a comma
        // before it.
        if (&item != _items.data()) out += ',';
        item.DumpTo(out);
      }
      out += ']';
      break;
    case Kind::Object:
      out += '{';
      for (const Member& member : _members) {
        if (&member != _members.data()) out += ',';
        AppendQuoted(out, member.name);
        out += ':';
        member.value.DumpTo(out);
      }
      out += '}';
      break;
  }
}

bool Json::AsBool() const {
  if (IsBool()) return _integer != 0;
  if (const std::optional<bool> truth = ParseBool(_text)) return *truth;
  // Numbers are tested unrounded, so 0.5 counts as true.
  if (IsNumber() || ParseInt(_text)) return AsDouble() != 0;
  ThrowNot(*this, "true or false");
}

int Json::AsInt() const {
  const int64_t number = AsInt64();
  if (!std::in_range<int>(number)) ThrowNot(*this, "a 32-bit integer");
  return static_cast<int>(number);
}

int64_t Json::AsInt64() const {
  if (IsInteger() || IsBool()) return _integer;
  // Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4. The bound lies inside the int64
  // range, and NaN and the infinities fail the test, so the cast has nothing to clamp.
  if (IsNumber() && std::abs(_real) < 9e18) return SaturatingCast<int64_t>(RoundHalfEven(_real));
  if (const std::optional<int64_t> number = ParseInt64(_text)) return *number;
  ThrowNot(*this, "an integer");
}

float Json::AsFloat() const {
  const double number = AsDouble();
  // The language defines no result for casting a double beyond float's range, so 1e39 becomes
  // infinity here and -1e39 its negative. NaN fails the comparison and passes through the cast.
  return std::abs(number) > 3.4028235677973366e38 ? (number > 0 ? kInfinity : -kInfinity) : static_cast<float>(number);
}

double Json::AsDouble() const {
  if (IsInteger() || IsBool()) return static_cast<double>(_integer);
  if (IsNumber()) return _real;
  if (const std::optional<double> number = ParseDouble(_text)) return *number;
  // Reads back the words that AppendReal writes for values that are not finite.
  if (_text == "NaN") return std::numeric_limits<double>::quiet_NaN();
  if (_text == "Infinity" || _text == "-Infinity") return _text[0] == '-' ? -HUGE_VAL : HUGE_VAL;
  ThrowNot(*this, "a number");
}

std::string Json::AsString() const { return IsString() || IsNull() ? _text : Dump(); }

const Json* Json::Find(std::string_view name) const {
  const auto found = std::ranges::find(_members, name, &Member::name);
  return found != _members.end() ? &found->value : nullptr;
}

// Without std::as_const this would pick the same overload and call itself without end.
Json* Json::Find(std::string_view name) { return const_cast<Json*>(std::as_const(*this).Find(name)); }

const Json& Json::operator[](std::string_view name) const {
  // One shared null outlives the call, so a chain such as value["a"]["b"] gives null even when "a"
  // is missing.
  static const Json kNull;
  const Json* found = Find(name);
  return found ? *found : kNull;
}

Json& Json::Set(std::string_view name, Json value) {
  if (IsNull()) _kind = Kind::Object;
  if (!IsObject()) ThrowNot(*this, "an object");
  if (Json* found = Find(name)) {
    *found = std::move(value);
  } else {
    // Growing the vector may move the members, so pointers and references from earlier lookups do
    // not survive an added name.
    _members.push_back({std::string(name), std::move(value)});
  }
  return *this;
}

bool Json::Remove(std::string_view name) {
  return std::erase_if(_members, [name](const Member& member) { return member.name == name; }) > 0;
}

void Json::Push(Json value) {
  if (IsNull()) _kind = Kind::Array;
  if (!IsArray()) ThrowNot(*this, "a list");
  _items.push_back(std::move(value));
}

// Recurses where both sides have the name: {"a":1,"b":{"c":2}} merged with {"b":{"d":3}} gives
// {"a":1,"b":{"c":2,"d":3}}. A null in `other` replaces the old value; it does not remove the
// member.
void Json::Merge(Json other) {
  if (IsArray() && other.IsArray()) {
    std::ranges::move(other._items, std::back_inserter(_items));
  } else if (IsObject() && other.IsObject()) {
    for (Member& member : other._members) {
      if (Json* found = Find(member.name)) {
        found->Merge(std::move(member.value));
      } else {
        _members.push_back(std::move(member));
      }
    }
  } else {
    *this = std::move(other);
  }
}

bool Json::operator==(const Json& other) const {
  if (IsNumber() && other.IsNumber() && _kind != other._kind) {
    // A double is narrowed before it meets a float, so 0.1f equals 0.1; as doubles the two would
    // differ. An integer and a double compare as doubles, so 1 equals 1.0.
    return _kind == Kind::Float || other._kind == Kind::Float ? AsFloat() == other.AsFloat()
                                                              : AsDouble() == other.AsDouble();
  }
  const auto matched = [&](const Member& member) {
    // Has comes first because operator[] answers null for a missing name, which would match a
    // member that really is null.
    return other.Has(member.name) && other[member.name] == member.value;
  };
  // Member order does not count, but item order does. A NaN value is unequal even to itself.
  return _kind == other._kind && _integer == other._integer && _real == other._real && _text == other._text &&
         _items == other._items && _members.size() == other._members.size() && std::ranges::all_of(_members, matched);
}

}  // namespace engine

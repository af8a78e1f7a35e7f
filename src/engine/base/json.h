#pragma once

namespace engine {

// Text or data that does not have the expected form.
class FormatError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// A JSON value. Objects keep their members in order, integers keep all 64 bits, and a float prints as the shortest
// text that reads back as the same float.
class Json {
 public:
  enum class Kind { Null, Bool, Integer, Float, Double, String, Array, Object };
  struct Member;

  Json();
  Json(std::nullptr_t);
  Json(bool value);
  Json(int value);
  Json(int64_t value);
  Json(float value);
  Json(double value);
  Json(std::string value);
  Json(std::string_view value);
  Json(const char* value);
  Json(const void*) = delete;
  Json(const Json&);
  Json(Json&&) noexcept;
  Json& operator=(const Json&);
  Json& operator=(Json&&) noexcept;
  ~Json();

  static Json Array(std::initializer_list<Json> items = {});
  static Json Object();
  static Json Object(std::initializer_list<Member> members);

  // Throws FormatError, naming the line.
  static Json Parse(std::string_view text);
  static std::optional<Json> TryParse(std::string_view text);
  // Compact text, with everything beyond ASCII unchanged.
  std::string Dump() const;

  Kind GetKind() const { return _kind; }
  bool IsNull() const { return _kind == Kind::Null; }
  bool IsBool() const { return _kind == Kind::Bool; }
  bool IsInteger() const { return _kind == Kind::Integer; }
  bool IsNumber() const { return _kind >= Kind::Integer && _kind <= Kind::Double; }
  bool IsString() const { return _kind == Kind::String; }
  bool IsArray() const { return _kind == Kind::Array; }
  bool IsObject() const { return _kind == Kind::Object; }

  // These convert between numbers, truth values and their texts, and throw FormatError where that makes no sense.
  bool AsBool() const;
  int AsInt() const;
  int64_t AsInt64() const;
  float AsFloat() const;
  double AsDouble() const;
  // A string's text, "" for null, and the JSON text of anything else.
  std::string AsString() const;
  // A string's text, otherwise "".
  const std::string& Text() const { return _text; }

  // The items of an array and the members of an object; empty for other kinds.
  const std::vector<Json>& Items() const { return _items; }
  std::vector<Json>& Items() { return _items; }
  const std::vector<Member>& Members() const { return _members; }
  std::vector<Member>& Members() { return _members; }

  const Json* Find(std::string_view name) const;
  Json* Find(std::string_view name);
  bool Has(std::string_view name) const { return Find(name) != nullptr; }
  // The member, or null.
  const Json& operator[](std::string_view name) const;
  // Adds or replaces a member, making a null value an object first. Answers this value, for chaining.
  Json& Set(std::string_view name, Json value);
  bool Remove(std::string_view name);
  // Appends an item, making a null value an array first.
  void Push(Json value);
  // Joins objects member by member and arrays end to end; anything else is replaced.
  void Merge(Json other);

  bool operator==(const Json& other) const;

 private:
  void DumpTo(std::string& out) const;

  Kind _kind = Kind::Null;
  int64_t _integer = 0;
  double _real = 0;
  std::string _text;
  std::vector<Json> _items;
  std::vector<Member> _members;
};

struct Json::Member {
  std::string name;
  Json value;
};

}  // namespace engine

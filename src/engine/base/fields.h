#pragma once

#include "engine/base/enum_names.h"
#include "engine/base/event.h"
#include "engine/base/geometry.h"
#include "engine/base/json.h"
#include "engine/base/ordered_map.h"

// In a Describe: list members, and methods that scenes may bind, under their own names (up to 85 at a time).
#define FIELDS(fields, ...) ENGINE_EACH(ENGINE_FIELD, fields, __VA_ARGS__)
#define OPTIONAL_FIELDS(fields, ...) ENGINE_EACH(ENGINE_OPTIONAL_FIELD, fields, __VA_ARGS__)
#define METHODS(fields, ...) ENGINE_EACH(ENGINE_METHOD, fields, __VA_ARGS__)

#define ENGINE_FIELD(fields, name) fields.Add(#name, name);
#define ENGINE_OPTIONAL_FIELD(fields, name) fields.Optional(#name, name);
#define ENGINE_METHOD(fields, name) fields.Method(#name, this, &std::remove_pointer_t<decltype(this)>::name);
#define ENGINE_EACH(step, fields, ...)                        \
  do {                                                        \
    ENGINE_SCAN3(ENGINE_EACH_NEXT(step, fields, __VA_ARGS__)) \
  } while (false)
#define ENGINE_EACH_NEXT(step, fields, first, ...) \
  step(fields, first) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(step, fields, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_NEXT
#define ENGINE_PARENS ()
#define ENGINE_SCAN3(...) ENGINE_SCAN2(ENGINE_SCAN2(ENGINE_SCAN2(ENGINE_SCAN2(__VA_ARGS__))))
#define ENGINE_SCAN2(...) ENGINE_SCAN1(ENGINE_SCAN1(ENGINE_SCAN1(ENGINE_SCAN1(__VA_ARGS__))))
#define ENGINE_SCAN1(...) ENGINE_SCAN0(ENGINE_SCAN0(ENGINE_SCAN0(ENGINE_SCAN0(__VA_ARGS__))))
#define ENGINE_SCAN0(...) __VA_ARGS__

namespace engine {

class DateTime;
class Fields;
class TimeSpan;

// What reading and writing a value may ask of its surroundings. This plain one serves JSON records; scenes and the
// content check have their own.
class FieldContext {
 public:
  using ArgumentReader = Json (*)(void* const* arguments);

  virtual ~FieldContext() = default;

  // Told of a member that no field takes. Records skip it.
  virtual void UnknownMember(std::string_view name);
  // Told of each picture, text, sound, template or other content that a value names, so that it can be checked.
  virtual void Uses(std::string_view kind, std::string_view name);
  // Told of each described value after its members were read.
  virtual void AfterReading(const Fields& fields, const Json& value);
  virtual Tracked* ReadReference(const Json& value, Caster caster, const std::type_info& type);
  virtual Json WriteReference(Tracked* target);
  virtual void ReadBindings(const Json& value, EventBase& event, ArgumentReader firstArgument);
  virtual Json WriteBindings(const EventBase& event);
};

// How a type is read from and written to a value. Specialise it for a type that needs its own form.
template <class T>
struct Codec;

// The list that a type's `void Describe(Fields&)` fills, once, for loading, saving, cloning and checking alike.
class Fields {
 public:
  struct Type {
    void (*read)(const Json&, void*, FieldContext&);
    Json (*write)(const void*, FieldContext&);
    bool isReference;
  };
  struct Field {
    std::string_view name;
    void* value = nullptr;
    const Type* type = nullptr;  // Null for a property.
    bool required = false;
    int property = -1;
  };
  struct BoundMethod {
    std::string_view name;
    Event<const Json&> call;
  };
  // Collecting methods costs allocations, so only those who call them ask.
  enum class Wanted { Values, Methods };

  explicit Fields(Wanted wanted = Wanted::Values);
  ~Fields();

  // A scene must bind every Ref that is added this way. `name` must outlive the list: pass a literal.
  template <class T>
  void Add(std::string_view name, T& value) {
    AddField(name, &value, &kTypeOf<T>, true);
  }
  // A Ref that a scene may leave unbound.
  template <class T>
  void Optional(std::string_view name, T& value) {
    AddField(name, &value, &kTypeOf<T>, false);
  }
  // A member that goes through functions; either may be nullptr, for one that is only read or only written.
  template <class T, class Get, class Set>
  void Property(std::string_view name, Get get, Set set) {
    Accessors& accessors = AddProperty(name);
    if constexpr (!std::is_null_pointer_v<Get>) {
      accessors.write = [get](FieldContext& context) { return Codec<T>::Write(get(), context); };
    }
    if constexpr (!std::is_null_pointer_v<Set>) {
      accessors.read = [set](const Json& json, FieldContext& context) {
        T value{};
        Codec<T>::Read(json, value, context);
        set(std::move(value));
      };
    }
  }

  // A method, of no or one parameter, that scenes and animation events may call by name.
  template <class Owner, class Class, class Result, class... Parameter>
  void Method(std::string_view name, Owner* owner, Result (Class::*method)(Parameter...)) {
    AddMethod<Parameter...>(name, owner, method);
  }
  template <class Owner, class Class, class Result, class... Parameter>
  void Method(std::string_view name, Owner* owner, Result (Class::*method)(Parameter...) const) {
    AddMethod<Parameter...>(name, owner, method);
  }

  // Reads the members of an object: by exact name, otherwise ignoring case. Missing members keep their values.
  void Read(const Json& object, FieldContext& context) const;
  Json Write(FieldContext& context) const;
  void ReadField(const Field& field, const Json& value, FieldContext& context) const;

  const Field* Find(std::string_view name) const;
  const BoundMethod* FindMethod(std::string_view name) const;
  const std::vector<Field>& All() const { return _fields; }

 private:
  struct Accessors {
    std::function<void(const Json&, FieldContext&)> read;
    std::function<Json(FieldContext&)> write;
  };

  template <class T>
  static constexpr Type kTypeOf{
      [](const Json& json, void* value, FieldContext& context) {
        Codec<T>::Read(json, *static_cast<T*>(value), context);
      },
      [](const void* value, FieldContext& context) { return Codec<T>::Write(*static_cast<const T*>(value), context); },
      std::is_base_of_v<Handle, T>};

  template <class... Parameter, class Owner, class Function>
  void AddMethod(std::string_view name, Owner* owner, Function method) {
    static_assert(sizeof...(Parameter) <= 1, "A bindable method takes at most one argument");
    if (_wanted != Wanted::Methods) return;
    NewMethod(name).Add(kNoOwner, [owner, method]([[maybe_unused]] const Json& argument) {
      (owner->*method)(ReadArgument<std::remove_cvref_t<Parameter>>(argument)...);
    });
  }
  template <class T>
  static T ReadArgument(const Json& argument) {
    T value{};
    FieldContext context;
    if (!argument.IsNull()) Codec<T>::Read(argument, value, context);
    return value;
  }
  void AddField(std::string_view name, void* value, const Type* type, bool required);
  Accessors& AddProperty(std::string_view name);
  Event<const Json&>& NewMethod(std::string_view name);

  Wanted _wanted;
  std::vector<Field> _fields;
  std::vector<Accessors> _properties;
  std::vector<BoundMethod> _methods;
};

template <class T>
concept Described = requires(T& value, Fields& fields) { value.Describe(fields); };

// The items of an array; a text is split at spaces and commas, and null has none.
std::vector<Json> ItemsOf(const Json& value);
// The members of an object; null has none.
const std::vector<Json::Member>& MembersOf(const Json& value);
int ReadEnum(const Json& value, const EnumTable& table);

// The theme's named colours, which a colour field takes beside "#RRGGBB[AA]"; "ink/0.5" sets the alpha.
struct Palette {
  std::optional<Color> Parse(std::string_view text) const;
  OrderedMap<std::string, Color> colors;
};

#define ENGINE_DECLARE_CODEC(Type)                                  \
  template <>                                                       \
  struct Codec<Type> {                                              \
    static void Read(const Json& json, Type& value, FieldContext&); \
    static Json Write(const Type& value, FieldContext&);            \
  }
ENGINE_DECLARE_CODEC(bool);
ENGINE_DECLARE_CODEC(float);
ENGINE_DECLARE_CODEC(double);
ENGINE_DECLARE_CODEC(std::string);
ENGINE_DECLARE_CODEC(Json);
ENGINE_DECLARE_CODEC(DateTime);
ENGINE_DECLARE_CODEC(TimeSpan);
// Vectors are read from "1 2", [1, 2] or {"x": 1, "y": 2}; a single number fills every part.
ENGINE_DECLARE_CODEC(Vec2);
ENGINE_DECLARE_CODEC(Vec2i);
ENGINE_DECLARE_CODEC(Vec3);
ENGINE_DECLARE_CODEC(Vec4);
ENGINE_DECLARE_CODEC(Rect);
ENGINE_DECLARE_CODEC(Color);

template <class T>
  requires std::is_integral_v<T>
struct Codec<T> {
  static void Read(const Json& json, T& value, FieldContext&) {
    if (json.IsNull()) return;
    const int64_t number = json.AsInt64();
    if (!std::in_range<T>(number)) throw FormatError(json.Dump() + " is out of range");
    value = static_cast<T>(number);
  }
  static Json Write(T value, FieldContext&) { return static_cast<int64_t>(value); }
};

// Enumerations are written as numbers and read by name or number.
template <class T>
  requires std::is_enum_v<T>
struct Codec<T> {
  static void Read(const Json& json, T& value, FieldContext&) {
    if (json.IsNull()) return;
    if constexpr (NamedEnum<T>) {
      value = static_cast<T>(ReadEnum(json, EnumTableOf(value)));
    } else {
      value = static_cast<T>(json.AsInt());
    }
  }
  static Json Write(T value, FieldContext&) { return static_cast<int>(value); }
};

template <Described T>
struct Codec<T> {
  static void Read(const Json& json, T& value, FieldContext& context) {
    Fields fields;
    value.Describe(fields);
    fields.Read(json, context);
  }
  static Json Write(const T& value, FieldContext& context) {
    Fields fields;
    const_cast<T&>(value).Describe(fields);
    return fields.Write(context);
  }
};

template <class T>
struct Codec<std::optional<T>> {
  static void Read(const Json& json, std::optional<T>& value, FieldContext& context) {
    value.reset();
    if (!json.IsNull()) Codec<T>::Read(json, value.emplace(), context);
  }
  static Json Write(const std::optional<T>& value, FieldContext& context) {
    return value ? Codec<T>::Write(*value, context) : Json();
  }
};

template <class T>
struct Codec<std::shared_ptr<T>> {
  using Plain = std::remove_const_t<T>;
  static void Read(const Json& json, std::shared_ptr<T>& value, FieldContext& context) {
    std::shared_ptr<Plain> made(json.IsNull() ? nullptr : new Plain());
    if (made) Codec<Plain>::Read(json, *made, context);
    value = std::move(made);
  }
  static Json Write(const std::shared_ptr<T>& value, FieldContext& context) {
    return value ? Codec<Plain>::Write(*value, context) : Json();
  }
};

template <class T>
struct Codec<std::vector<T>> {
  static void Read(const Json& json, std::vector<T>& value, FieldContext& context) {
    if (!json.IsArray()) {
      Json items = Json::Array();
      items.Items() = ItemsOf(json);
      return Read(items, value, context);
    }
    value.clear();
    for (const Json& item : json.Items()) {
      T read{};
      Codec<T>::Read(item, read, context);
      value.push_back(std::move(read));
    }
  }
  static Json Write(const std::vector<T>& value, FieldContext& context) {
    Json items = Json::Array();
    for (const T& item : value) items.Push(Codec<T>::Write(item, context));
    return items;
  }
};

template <class T, size_t N>
struct Codec<std::array<T, N>> {
  static void Read(const Json& json, std::array<T, N>& value, FieldContext& context) {
    const std::vector<Json> items = ItemsOf(json);
    if (items.size() > N) throw FormatError("too many items");
    for (size_t i = 0; i < items.size(); ++i) Codec<T>::Read(items[i], value[i], context);
  }
  static Json Write(const std::array<T, N>& value, FieldContext& context) {
    Json items = Json::Array();
    for (const T& item : value) items.Push(Codec<T>::Write(item, context));
    return items;
  }
};

// A map is an object; enumeration keys are written as names.
template <class Key, class Value>
struct Codec<OrderedMap<Key, Value>> {
  static void Read(const Json& json, OrderedMap<Key, Value>& map, FieldContext& context) {
    map.Clear();
    for (const auto& [name, item] : MembersOf(json)) {
      Key key{};
      Codec<Key>::Read(name, key, context);
      Codec<Value>::Read(item, map.GetOrAdd(key), context);
    }
  }
  static Json Write(const OrderedMap<Key, Value>& map, FieldContext& context) {
    Json object = Json::Object();
    for (const auto& [key, value] : map) {
      if constexpr (NamedEnum<Key>) {
        object.Members().push_back({EnumName(key), Codec<Value>::Write(value, context)});
      } else {
        object.Members().push_back({Codec<Key>::Write(key, context).AsString(), Codec<Value>::Write(value, context)});
      }
    }
    return object;
  }
};

// In a scene: "#id" for that object or its component of this type, and "." for the object being described.
template <class T>
struct Codec<Ref<T>> {
  static void Read(const Json& json, Ref<T>& value, FieldContext& context) {
    value = Ref<T>::From(context.ReadReference(json, &CastTo<T>, typeid(T)));
  }
  static Json Write(const Ref<T>& value, FieldContext& context) { return context.WriteReference(value.Target()); }
};

// In a scene: "Method; Method(argument); #id:Method". Without an argument a method gets the event's first, if simple.
template <class... Args>
struct Codec<Event<Args...>> {
  static void Read(const Json& json, Event<Args...>& event, FieldContext& context) {
    context.ReadBindings(json, event, []([[maybe_unused]] void* const* arguments) -> Json {
      using First = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<Args..., std::nullptr_t>>>;
      if constexpr (std::is_arithmetic_v<First> || std::is_enum_v<First> || std::is_same_v<First, std::string> ||
                    std::is_same_v<First, Vec2>) {
        FieldContext plain;
        return Codec<First>::Write(*static_cast<const First*>(arguments[0]), plain);
      }
      return {};
    });
  }
  static Json Write(const Event<Args...>& event, FieldContext& context) { return context.WriteBindings(event); }
};

// Reads into an existing value, whose members keep what the JSON does not give. Throws FormatError naming the member.
template <class T>
void ReadJson(const Json& json, T& value) {
  FieldContext context;
  Codec<T>::Read(json, value, context);
}

template <class T>
T FromJson(const Json& json) {
  T value{};
  ReadJson(json, value);
  return value;
}

template <class T>
Json ToJson(const T& value) {
  FieldContext context;
  return Codec<T>::Write(value, context);
}

}  // namespace engine

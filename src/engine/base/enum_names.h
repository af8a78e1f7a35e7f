#pragma once

// Declares an enumeration whose values know their names. A value may be given as a number, a shift, or earlier names
// joined by |. NAMED_ENUM is for namespace scope and NAMED_MEMBER_ENUM for the inside of a class.
#define NAMED_ENUM(Name, ...) ENGINE_NAMED_ENUM(inline, Name, __VA_ARGS__)
#define NAMED_MEMBER_ENUM(Name, ...) ENGINE_NAMED_ENUM(friend, Name, __VA_ARGS__)

#define ENGINE_NAMED_ENUM(linkage, Name, ...)                             \
  enum class Name { __VA_ARGS__ };                                        \
  [[maybe_unused]] linkage const ::engine::EnumTable& EnumTableOf(Name) { \
    static const ::engine::EnumTable table(#Name, #__VA_ARGS__);          \
    return table;                                                         \
  }                                                                       \
  static_assert(true)

namespace engine {

// The names and values of one enumeration, in order of declaration.
class EnumTable {
 public:
  struct Entry {
    std::string_view name;
    int value;
  };

  EnumTable(std::string_view typeName, std::string_view declaration);
  ~EnumTable();

  std::string NameOf(int value) const;
  std::optional<int> ValueOf(std::string_view name, bool ignoreCase) const;
  // A name in any case, a number, or several joined by commas or |.
  std::optional<int> Parse(std::string_view text) const;

  std::string_view typeName;
  std::vector<Entry> entries;
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { EnumTableOf(value); };

// The value's name, or its number if it has none. `fmt::format("{}", value)` prints the same.
template <NamedEnum E>
std::string EnumName(E value) {
  return EnumTableOf(value).NameOf(static_cast<int>(value));
}

// The value of exactly this name.
template <NamedEnum E>
std::optional<E> EnumFromName(std::string_view name, bool ignoreCase = false) {
  const std::optional<int> value = EnumTableOf(E()).ValueOf(name, ignoreCase);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

// The value of a name in any case, a number, or a list of flags.
template <NamedEnum E>
std::optional<E> EnumFromText(std::string_view text) {
  const std::optional<int> value = EnumTableOf(E()).Parse(text);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <NamedEnum E>
std::vector<E> EnumValues() {
  std::vector<E> values;
  for (const auto& entry : EnumTableOf(E()).entries) values.push_back(static_cast<E>(entry.value));
  return values;
}

}  // namespace engine

template <engine::NamedEnum E>
struct fmt::formatter<E> : fmt::formatter<std::string_view> {
  auto format(E value, fmt::format_context& context) const {
    return fmt::formatter<std::string_view>::format(engine::EnumName(value), context);
  }
};

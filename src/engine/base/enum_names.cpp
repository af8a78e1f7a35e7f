#include "engine/base/enum_names.h"

#include "engine/base/text.h"

namespace engine {
namespace {

std::string_view Trimmed(std::string_view text) {
  const size_t first = text.find_first_not_of(" ()");
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" ()") - first + 1);
}

// The value of an initialiser in the declaration.
int Evaluate(std::string_view expression, const EnumTable& table) {
  if (const size_t bar = expression.find('|'); bar != expression.npos) {
    return Evaluate(expression.substr(0, bar), table) | Evaluate(expression.substr(bar + 1), table);
  }
  if (const size_t shift = expression.find("<<"); shift != expression.npos) {
    return Evaluate(expression.substr(0, shift), table) << Evaluate(expression.substr(shift + 2), table);
  }
  if (const std::optional<int> earlier = table.ValueOf(Trimmed(expression), false)) return *earlier;
  return std::stoi(Replace(Trimmed(expression), "'", ""), nullptr, 0);
}

}  // namespace

EnumTable::EnumTable(std::string_view name, std::string_view declaration) : typeName(name) {
  while (!IsBlank(declaration)) {
    const std::string_view item = declaration.substr(0, declaration.find(','));
    declaration.remove_prefix(std::min(declaration.size(), item.size() + 1));
    const size_t equals = item.find('=');
    const int value = equals != item.npos ? Evaluate(item.substr(equals + 1), *this)
                      : entries.empty()   ? 0
                                          : entries.back().value + 1;
    entries.push_back({Trimmed(item.substr(0, equals)), value});
  }
}

EnumTable::~EnumTable() = default;

std::string EnumTable::NameOf(int value) const {
  const auto found = std::ranges::find(entries, value, &Entry::value);
  return found != entries.end() ? std::string(found->name) : std::to_string(value);
}

std::optional<int> EnumTable::ValueOf(std::string_view name, bool ignoreCase) const {
  auto found = std::ranges::find(entries, name, &Entry::name);
  if (found == entries.end() && ignoreCase) {
    found = std::ranges::find_if(entries, [&](const Entry& entry) { return EqualsIgnoreCase(entry.name, name); });
  }
  return found != entries.end() ? std::optional(found->value) : std::nullopt;
}

std::optional<int> EnumTable::Parse(std::string_view text) const {
  if (const std::optional<int> single = ValueOf(text, true)) return single;
  if (const std::optional<int> number = ParseInt(text)) return number;
  int flags = 0;
  for (const std::string& name : Split(Replace(text, "|", ","), ',')) {
    const std::optional<int> flag = ValueOf(Trim(name), true);
    if (!flag) return std::nullopt;
    flags |= *flag;
  }
  return IsBlank(text) ? std::nullopt : std::optional(flags);
}

}  // namespace engine

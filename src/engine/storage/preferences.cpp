/*
 * Keeps numbers and texts as marked strings in one section of the shared Storage. Read strips the
 * mark and gives nothing if it is not the expected one, which the getters turn into the default.
 * Setting and deleting change the store's data; writing it to disk is left to Storage.
 */
#include "engine/storage/preferences.h"

#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/storage/storage.h"

namespace engine {
namespace {

constexpr std::string_view kSection = "preferences";
// A stored value begins with its kind.
constexpr std::string_view kNumber = "i:";
constexpr std::string_view kText = "s:";

// A stored "i:42" read as a number gives "42", and read as a text gives nothing.
std::optional<std::string> Read(std::string_view key, std::string_view kind) {
  const std::optional<std::string> stored = Slot<Storage>().Data().Get(kSection, key);
  if (!stored || !stored->starts_with(kind)) return std::nullopt;
  return stored->substr(kind.size());
}

void Write(std::string_view key, std::string_view kind, std::string_view value) {
  Slot<Storage>().Data().Set(kSection, key, std::string(kind).append(value));
}

}  // namespace

int Preferences::GetInt(std::string_view key, int defaultValue) {
  return ParseInt(Read(key, kNumber).value_or("")).value_or(defaultValue);
}

void Preferences::SetInt(std::string_view key, int value) { Write(key, kNumber, std::to_string(value)); }

std::string Preferences::GetString(std::string_view key, std::string_view defaultValue) {
  return Read(key, kText).value_or(std::string(defaultValue));
}

void Preferences::SetString(std::string_view key, std::string_view value) { Write(key, kText, value); }

// Ignores the kind, so a key that holds a text is present although GetInt gives the default for
// it.
bool Preferences::HasKey(std::string_view key) { return Slot<Storage>().Data().Get(kSection, key).has_value(); }

void Preferences::DeleteKey(std::string_view key) { Slot<Storage>().Data().Erase(kSection, key); }

void Preferences::Save() { Slot<Storage>().RetrySoon(); }

}  // namespace engine

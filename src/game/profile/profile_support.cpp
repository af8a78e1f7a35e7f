/*
 * Cleans stored profile text while parsing it, and passes item grants on to the backend's item
 * collection.
 */
#include "game/profile/profile_support.h"

#include "game/app_core/time/time_manager.h"
#include "game/backend_bridge/collections/game_data.h"

namespace game::profile_support {
namespace {

// A null among narrative rows stands for an id without a row, and a null social user for having logged out.
void DropNulls(Json& value) {
  // Nulls go before the descent, so only the remaining items are visited: [null, {"a": null}]
  // becomes [{}].
  std::erase_if(value.Items(), [](const Json& item) { return item.IsNull(); });
  for (Json& item : value.Items()) DropNulls(item);
  std::erase_if(value.Members(),
                [](const Json::Member& member) { return member.value.IsNull() && member.name != "SocialUser"; });
  for (auto& [name, member] : value.Members()) {
    if (name != "narrativesArray" && !(name.ends_with("Narratives") && member.IsArray())) DropNulls(member);
  }
}

}  // namespace

Json ParseStoredJson(std::string_view text) {
  Json json = Json::Parse(text);
  // A text that is just null parses without error but holds no profile, so it is reported like
  // malformed text.
  if (json.IsNull()) throw FormatError("the text is null");
  DropNulls(json);
  return json;
}

bool GrantItem(const std::string& itemName, const std::string& reason, const std::string& location,
               const std::string& reasonDetails, std::function<void()> onConfirmed) {
  const auto item = GameData::Items()->Find(itemName);
  if (!item) return false;
  // True means only that the request was made. The outcome arrives through onConfirmed, which is
  // dropped unused when the item is unknown.
  item->Balance(1, reason, location, reasonDetails, {}, {ProfileManager::Instance(), std::move(onConfirmed)});
  return true;
}

}  // namespace game::profile_support

/*
 * Hands out two picture dictionaries, each parsed from its JSON file at the first request and kept
 * for later ones.
 */
#include "game/app_core/util/dictionaries.h"

#include "engine/base/content.h"
#include "game/content_data/rows/mission_enums.h"

namespace game {
namespace {

// The slot depends on the type alone: a second path for the same dictionary type would return the
// data already loaded.
template <class Dictionary>
Dictionary& Loaded(std::string_view path) {
  auto& dictionary = Slot<std::optional<Dictionary>>();
  if (!dictionary) dictionary = FromJson<Dictionary>(Slot<Content>().ReadJson(path));
  return *dictionary;
}

}  // namespace

SpriteByNameDictionary& SpritesByName() { return Loaded<SpriteByNameDictionary>("dictionaries/SpriteByName.json"); }

SpriteByMissionRewardTypeDictionary& SpritesByMissionRewardType() {
  return Loaded<SpriteByMissionRewardTypeDictionary>("dictionaries/SpriteByMissionRewardType.json");
}

}  // namespace game

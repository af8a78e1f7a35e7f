#pragma once

#include "engine/graphics/picture.h"
#include "game/prelude.h"

namespace game {

enum class MissionRewardType;

// A map of maps whose inner maps appear on first access.
template <class T1, class T2, class T3>
class MultiKeyDictionary : public OrderedMap<T1, OrderedMap<T2, T3>> {
 public:
  OrderedMap<T2, T3>& operator[](const T1& key) { return this->GetOrAdd(key); }
  bool ContainsKey(const T1& key1, const T2& key2) const {
    const auto* inner = this->Find(key1);
    return inner && inner->Contains(key2);
  }
};

// Authored pairs with a default for missing keys: {"_defaultValue": ..., "_data": [{"key": ..., "value": ...}]}.
template <class Key, class Value>
class ScriptableDictionary {
 public:
  struct Pair {
    void Describe(Fields& fields) { FIELDS(fields, key, value); }
    Key key{};
    Value value{};
  };

  void Describe(Fields& fields) { FIELDS(fields, _data, _defaultValue); }

  Value Get(const Key& key) { return Get(key, _defaultValue); }
  Value Get(const Key& key, Value defaultValue) {
    Initialize();
    return _map->Get(key, std::move(defaultValue));
  }

  // Throws at a repeated key, once; the pairs before it stay usable.
  void Initialize() {
    if (_map) return;
    _map.emplace();
    for (const Pair& pair : _data) {
      if (!_map->Add(pair.key, pair.value)) throw FormatError("An item with the same key has already been added.");
    }
  }

 private:
  std::vector<Pair> _data;
  Value _defaultValue{};
  std::optional<OrderedMap<Key, Value>> _map;
};

using SpriteByNameDictionary = ScriptableDictionary<std::string, PicturePtr>;
using SpriteByMissionRewardTypeDictionary = ScriptableDictionary<MissionRewardType, PicturePtr>;

// The game's two picture dictionaries, read from content/dictionaries at first use.
SpriteByNameDictionary& SpritesByName();
SpriteByMissionRewardTypeDictionary& SpritesByMissionRewardType();

}  // namespace game

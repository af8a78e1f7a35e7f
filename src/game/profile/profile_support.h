#pragma once

// What the source files of this folder share. Not for other folders.

#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_manager.h"

namespace game::profile_support {

// The record stored under the key, which is made first when there is none.
template <class Key, class Record>
Record& RecordAt(OrderedMap<Key, std::shared_ptr<Record>>& records, const std::type_identity_t<Key>& key) {
  auto& record = records.GetOrAdd(key);
  if (!record) record = std::make_shared<Record>();
  return *record;
}

// Parses a stored text. Nulls where a record or a collection belongs are dropped, so that they read as absent and no
// list or map of the profile ever holds a null record. Throws FormatError.
Json ParseStoredJson(std::string_view text);

// Asks the backend for one of an item, and answers false when it has no such item.
bool GrantItem(const std::string& itemName, const std::string& reason, const std::string& location,
               const std::string& reasonDetails, std::function<void()> onConfirmed);

}  // namespace game::profile_support

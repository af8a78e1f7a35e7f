#pragma once

#include "engine/assets/asset.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

// Reads every file of a table into what `describe` lists. A malformed file or row is logged and skipped.
void ReadTableFiles(const TableAsset& asset, const std::function<void(Fields&)>& describe);

// None if the asset is missing or is no table.
template <class Table>
std::optional<Table> ReadTable(const Asset& asset) {
  const auto files = asset.As<TableAsset>();
  if (!files) return std::nullopt;
  Table table;
  ReadTableFiles(*files, [&table](Fields& fields) { table.Describe(fields); });
  return table;
}

void LogDuplicateRow(const std::type_info& row, std::string_view key);

// Adds a value that comes from a Row, unless its key is taken: that is logged, and the first stays.
template <class Row, class Map, class Key, class Value>
bool AddOnce(Map& map, const Key& key, Value value) {
  if (map.Add(key, std::move(value))) return true;
  LogDuplicateRow(typeid(Row), fmt::format("{}", key));
  return false;
}

// Clears the map and adds each row under its `key` member.
template <class Map, class Row, class Key>
void IndexRows(Map& map, const RowList<Row>& rows, Key key) {
  map.Clear();
  for (const auto& row : rows) AddOnce<Row>(map, (*row).*key, row);
}

}  // namespace game

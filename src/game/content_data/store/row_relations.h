#pragma once

#include "engine/base/content.h"
#include "game/prelude.h"

namespace game {

// A row as the content check has read it.
struct CheckedRow {
  std::string type;
  std::string where;
  Json fields;
};

// The ids that exist, by kind. An enumeration's name is the kind of its values' names.
using KnownIds = OrderedMap<std::string, std::set<std::string>>;

// A field's value as text, or all of them if it is an array.
std::vector<std::string> ValuesOf(const Json& field);
bool NamesNothing(std::string_view value);

// The rows of one type, each with its place.
template <class Row>
std::vector<std::pair<std::string, Row>> RowsOf(const std::vector<CheckedRow>& rows) {
  std::vector<std::pair<std::string, Row>> found;
  const std::string type = TypeName(typeid(Row));
  for (const CheckedRow& row : rows) {
    if (row.type == type) found.emplace_back(row.where, FromJson<Row>(row.fields));
  }
  return found;
}

// The rules that the table of rules cannot say: those in which one field decides what another may hold, or that take
// several rows.
void CheckRowRelations(const std::vector<CheckedRow>& rows, const KnownIds& ids, ContentCheck& check);

}  // namespace game

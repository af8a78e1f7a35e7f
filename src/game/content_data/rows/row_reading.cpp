/*
 * Turns a JSON list into single rows and hands them one by one to a callback. Groups are unfolded
 * by recursion, which passes the merged defaults down. A faulty item is reported with its file
 * and, where known, its row, and reading goes on with the next.
 */
#include "game/content_data/rows/row_reading.h"

namespace game {

void RowContext::ReadRows(const Json& list, const std::function<void(const Json&)>& read) {
  // A null list means no rows and is not a fault; other values that are not arrays are reported.
  if (!list.IsNull()) ReadGroup(list, Json::Object(), read);
}

void RowContext::ReadGroup(const Json& list, const Json& defaults, const std::function<void(const Json&)>& read) {
  if (!list.IsArray()) return Problem("a list of rows must be an array");
  for (const Json& item : list.Items()) {
    if (!item.IsObject()) {
      Problem("a row must be an object, not " + item.Dump());
      continue;
    }
    const Json* group = item.Find("rows");
    Json row = group ? item["defaults"] : item;
    // Only absent names are filled in, so the innermost value wins: outer defaults a=1, b=1 around
    // a row with b=2 give a=1, b=2.
    for (const auto& [name, value] : defaults.Members()) {
      if (!row.Has(name)) row.Set(name, value);
    }
    if (group) {
      ReadGroup(*group, row, read);
      continue;
    }
    _row = &row;
    try {
      read(row);
    } catch (const std::exception& error) {
      Problem(error.what());
    }
    // The pointer refers to a local of this loop pass, so it must not outlive it, yet Problem
    // above still needs it to name the row.
    _row = nullptr;
  }
}

void RowContext::Problem(std::string_view reason) { LogError(fmt::format("{}: {}; skipped", Where(), reason)); }

std::string RowContext::Where() const {
  if (!_row || _row->Members().empty()) return _file;
  const Json* id = _row->Find("entryid");
  if (!id) id = _row->Find("id");
  return fmt::format("{}, row {}", _file, (id ? *id : _row->Members().front().value).AsString());
}

}  // namespace game

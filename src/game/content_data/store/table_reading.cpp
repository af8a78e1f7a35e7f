/*
 * Fills a table from its JSON files through one shared field list, and words the log entry for a
 * repeated key.
 */
#include "game/content_data/store/table_reading.h"

#include "engine/base/content.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/row_reading.h"

namespace game {

void ReadTableFiles(const TableAsset& asset, const std::function<void(Fields&)>& describe) {
  Fields fields;
  describe(fields);
  for (const std::string& file : asset.files) {
    RowContext context(file);
    try {
      fields.Read(Slot<Content>().ReadJson(file), context);
    } catch (const FormatError& error) {
      // Caught per file, so a malformed one does not keep the files after it from being read.
      context.Problem(error.what());
    }
  }
}

void LogDuplicateRow(const std::type_info& row, std::string_view key) {
  GameLog::LogError(fmt::format("[DataManager] A second {} has the key {}; the first stays.", TypeName(row), key));
}

}  // namespace game

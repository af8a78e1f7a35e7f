#pragma once

#include "game/prelude.h"

namespace game {

// A table asset that DataManager loads.
struct TableSource {
  const char* asset;
  const char* bundle;
  // Reads one of its files and drops the rows; for the content check.
  void (*read)(const Json& file, FieldContext& context);
};

// In the order of loading.
std::vector<TableSource> TableSources();

}  // namespace game

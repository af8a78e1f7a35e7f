#pragma once

#include "game/content_data/rows/general_data_entries_id.h"
#include "game/prelude.h"

namespace game {

// A single design value. Each id uses one or two of the three value fields.
struct GeneralDataEntry {
  std::string generaldataentriesid;  // A GeneralDataEntriesId name, in its exact case.
  int intvalue = 0;
  std::string stringvalue;
  float floatvalue = 0;
  std::string description;

  void Describe(Fields& fields);
};

}  // namespace game

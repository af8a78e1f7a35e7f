/*
 * Lists the columns of a general data row, each under its member's name.
 */
#include "game/content_data/rows/general_rows.h"

namespace game {

void GeneralDataEntry::Describe(Fields& fields) {
  FIELDS(fields, generaldataentriesid, intvalue, stringvalue, floatvalue, description);
}

}  // namespace game

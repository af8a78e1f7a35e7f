/*
 * Lists the columns of a download package, with prefix and bundle names kept apart.
 */
#include "game/content_data/rows/package_rows.h"

namespace game {

void ABPackagesEntry::Describe(Fields& fields) {
  FIELDS(fields, packageid, abprefix, ablist, askdescriptionidoverride, optoutdescriptionidoverride);
}

}  // namespace game

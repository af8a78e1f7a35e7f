/*
 * Reads the packages on offer from JSON text and finds them by either of their two ids.
 */
#include "game/maker_sdk/data/packages.h"

#include "game/maker_sdk/json_helper.h"

namespace game {

void PackageEntity::Describe(Fields& fields) { FIELDS(fields, id, type, amount); }

void Package::Describe(Fields& fields) {
  FIELDS(fields, id, packageId, discountLabel, displayName, displayDescription, properties);
  fields.Add("imageUrl", ImageUrl);
  fields.Add("items", Entities);
}

void PackagesHelper::Refresh(std::string_view text) {
  // The list is replaced only once the whole text has been read, so an exception on the way leaves
  // the earlier packages and the flag as they were.
  Packages = JsonHelper::ReadEach<Package>(Json::Parse(text));
  _received = true;
}

std::shared_ptr<const Package> PackagesHelper::GetPackageById(int id) const {
  const auto found = std::ranges::find(Packages, id, &Package::id);
  return found == Packages.end() ? nullptr : *found;
}

// Searches by the textual id, not the numeric one. The first match wins, and null means there is
// none.
std::shared_ptr<const Package> PackagesHelper::GetPackageByPackageId(std::string_view packageId) const {
  const auto found = std::ranges::find(Packages, packageId, &Package::packageId);
  return found == Packages.end() ? nullptr : *found;
}

}  // namespace game

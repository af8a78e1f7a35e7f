#pragma once

#include "game/maker_sdk/data/catalogue.h"

namespace game {

// One reward line of a package.
struct PackageEntity {
  GameDataType Type() const { return GameDataTypeOf(type); }
  void Describe(Fields& fields);

  int id = 0;
  std::string type;
  int amount = 0;
};

// What a real-money purchase gives.
struct Package {
  void Describe(Fields& fields);

  int id = 0;
  std::string packageId;  // The platform store's product id.
  std::string discountLabel;
  std::string ImageUrl;
  std::string displayName;
  std::string displayDescription;
  std::vector<PackageEntity> Entities;
  Json properties;
};

// The real-money packages as they were last received.
class PackagesHelper {
 public:
  // Throws FormatError, changing nothing, if the text is not JSON.
  void Refresh(std::string_view text);
  bool WasReceived() const { return _received; }

  std::shared_ptr<const Package> GetPackageById(int id) const;
  std::shared_ptr<const Package> GetPackageByPackageId(std::string_view packageId) const;

  std::vector<std::shared_ptr<const Package>> Packages;

 private:
  bool _received = false;
};

}  // namespace game

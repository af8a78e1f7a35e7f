#pragma once

#include "game/prelude.h"

namespace game {

// Bundles that are sized, offered and downloaded together.
struct ABPackagesEntry {
  std::string packageid;
  std::string abprefix;  // Put in front of every name of `ablist`.
  std::vector<std::string> ablist;
  std::string askdescriptionidoverride;
  std::string optoutdescriptionidoverride;

  void Describe(Fields& fields);
};

}  // namespace game

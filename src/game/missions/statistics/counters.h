#pragma once

#include "game/profile/local_profile_data.h"

namespace game::Statistics {

// A counter that both the profile and each hospital keep. An empty id reads the first; an unknown hospital has 0.
inline int ReadCounter(const std::string& hospitalId, int playerWide, int ProfileHospitalData::* ofHospital) {
  if (hospitalId.empty()) return playerWide;
  const auto hospital = Profile().FindHospital(hospitalId);
  return hospital ? (*hospital).*ofHospital : 0;
}

}  // namespace game::Statistics

#pragma once

#include "game/content_data/rows/mission_fields.h"
#include "game/prelude.h"

namespace game {

NAMED_ENUM(AchievementRank, NORMAL, SILVER, GOLD);
NAMED_ENUM(RateUsConfigurationId, MinPlayerLevelRequired, MissionCompletedRequired);

// An achievement of the platform's social service, granted by a mission.
struct AchievementEntry {
  std::string achievementid;
  std::string achievementname;
  std::string triggermission;
  std::string description;
  std::string googleplayid;
  std::string appleid;

  void Describe(Fields& fields);
};

// An achievement of the game's own list.
struct AchievementsInGameEntry : ObjectiveFields {
  std::string achievementid;
  MissionRewardType missionrewardtype{};
  std::string missionrewardamount;
  std::string countinhospitalid;  // Empty or "None" counts all hospitals.
  std::vector<std::string> additionalparams;
  std::string dependsonachievementid;  // Listed only once that one is claimed.
  AchievementRank achievementrank{};
  std::string namekey;
  std::string desckey;

  void Describe(Fields& fields);
};

// The icon of a chain of achievements, under the id of its first.
struct AchievementsInGameIconsEntry {
  std::string baseachievementid;
  std::string iconpath;
  std::string iconbundle;

  void Describe(Fields& fields);
};

// A condition of the rate-us prompt: a player level or a mission id.
struct RateUsEntry {
  RateUsConfigurationId rateusconfigurationid{};
  std::string configvalue;

  void Describe(Fields& fields);
};

}  // namespace game

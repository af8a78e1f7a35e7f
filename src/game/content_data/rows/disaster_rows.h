#pragma once

#include "game/content_data/rows/mission_fields.h"
#include "game/content_data/rows/narrative_rows.h"
#include "game/prelude.h"

namespace game {

// The first two are minutes in `floatvalue`, the last a player level in `intvalue`.
NAMED_ENUM(DisasterGeneralDataEntriesId, disasterPreparationDuration, interDisasterColdown, levelToUnlock);

// A timed crisis: a chain of missions with a reward for finishing them in time.
struct DisasterDataEntry {
  std::string id;
  int duration = 0;  // Hours.
  int reputationthreshold = 0;
  std::vector<std::string> missionids;
  std::vector<std::string> rewardtypes;
  std::vector<std::string> rewardamounts;
  std::string titlekey;
  std::string descriptionkey;
  std::string successdescriptionkey;
  std::string failuredescriptionkey;
  int replaycost = 0;  // Hard currency.
  std::vector<std::string> innarrative;
  std::vector<std::string> outsuccessnarrative;
  std::vector<std::string> outfailurenarrative;
  std::string availableinhospitalid;

  void Describe(Fields& fields);
};

// One mission of a disaster.
struct DisasterMissionDataEntry : ObjectiveFields, StaffRequirementFields, MissionRewardFields {
  std::string entryid;
  std::string missiontitle;
  std::string missiondescription;
  std::string successdescription;
  std::string successtitle;
  MissionGraphic missiongraphic{};
  int difficulty = 0;
  std::string eventtrackingid;

  void Describe(Fields& fields);
};

// A setting shared by all disasters.
struct GeneralDisasterDataEntry {
  DisasterGeneralDataEntriesId disastergeneraldataentriesid{};
  int intvalue = 0;
  std::string stringvalue;
  float floatvalue = 0;

  void Describe(Fields& fields);
};

}  // namespace game

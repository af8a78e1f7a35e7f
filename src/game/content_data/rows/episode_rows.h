#pragma once

#include "game/prelude.h"

namespace game {

// A video episode that is unlocked with collected pieces.
struct MovieEpisodesDataEntry {
  std::string movieepisodeid;
  std::string description;
  std::string pathtovideo;
  std::string filenamebase;
  std::string filenameendsuffix;
  float timeuntilunlockedsecs = 0;
  std::string episodetitlelockey;
  std::string episodepostertitlelockey;
  std::string episodeassetpath;
  int episodepiecesrequiredtounlock = 0;
  float totaldurationseconds = 0;

  void Describe(Fields& fields);
};

// A short video shown after a mission's end narrative.
struct MovieEpisodeSnippetsDataEntry {
  std::string movieepisodesnippetid;
  std::string description;
  std::string pathtovideo;
  std::string filenamebase;
  float totaldurationseconds = 0;

  void Describe(Fields& fields);
};

// The episode pieces that a reward brings the player up to.
struct MovieEpisodesRewardsEntry {
  std::string rewardinstanceid;
  std::string movieepisodeid;
  int totalepisodepiecescollected = 0;

  void Describe(Fields& fields);
};

}  // namespace game

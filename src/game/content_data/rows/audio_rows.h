#pragma once

#include "game/content_data/rows/audio_events_type.h"
#include "game/prelude.h"

namespace game {

// The clip of one audio event.
struct AudioConfigurationEntry {
  AudioEventsType audioeventstype{};
  std::string audioassetname;
  std::string assetbundlename;
  AudioEventAreaType audioeventareatype{};
  float secondstowaitbetweenplays = 0;

  void Describe(Fields& fields);
};

// An audio bundle that is fetched with the tables.
struct AudioABConfigurationEntry {
  AudioEventAreaType audioeventareatype{};
  std::string assetbundlename;
  std::string audioassetentry;

  void Describe(Fields& fields);
};

}  // namespace game

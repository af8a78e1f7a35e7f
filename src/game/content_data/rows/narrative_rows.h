#pragma once

#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/narrative_enums.h"
#include "game/prelude.h"

namespace game {

// One screen of dialogue.
struct NarrativeDataEntry {
  std::string entryid;
  std::vector<std::string> screentext;  // The keys of the lines, shown one after another.
  NarrativeCharacters narrativecharacters{};
  NarrativeCharacterMood narrativecharactermood{};
  NarrativeBackgoundType narrativebackgoundtype{};
  NarrativeSceneDirection narrativescenedirection{};
  AudioEventsType audioeventstype{};

  void Describe(Fields& fields);
};

// One screen of a disaster's dialogue.
struct DisasterNarrativeDataEntry : NarrativeDataEntry {};

// One screen of a live event's dialogue.
struct EventNarrativeDataEntry : NarrativeDataEntry {};

// A character's name and its picture in each mood.
struct NarrativeCharactersAssetsEntry {
  static constexpr const char* kPictureFolder = "Narrative/CharactersV2/";

  NarrativeCharacters narrativecharacters{};
  std::string namelocalizedkey;
  std::string happymoodasset;
  std::string normalmoodasset;
  std::string sadmoodasset;
  std::string angrymoodasset;
  std::string surprisedmoodasset;
  std::string darkmoodasset;
  std::string depressedmoodasset;

  void Describe(Fields& fields);
};

}  // namespace game

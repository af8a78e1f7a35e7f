#include "game/content_data/rows/narrative_rows.h"

namespace game {

// The profile stores these rows under the names below. Tables spell them in lower case, which reads the same.
void NarrativeDataEntry::Describe(Fields& fields) {
  fields.Add("Entryid", entryid);
  fields.Add("Screentext", screentext);
  fields.Add("NARRATIVECHARACTERS", narrativecharacters);
  fields.Add("NARRATIVECHARACTERMOOD", narrativecharactermood);
  fields.Add("NARRATIVEBACKGOUNDTYPE", narrativebackgoundtype);
  fields.Add("NARRATIVESCENEDIRECTION", narrativescenedirection);
  fields.Add("AUDIOEVENTSTYPE", audioeventstype);
}

void NarrativeCharactersAssetsEntry::Describe(Fields& fields) {
  FIELDS(fields, narrativecharacters, namelocalizedkey, happymoodasset, normalmoodasset, sadmoodasset, angrymoodasset,
         surprisedmoodasset, darkmoodasset, depressedmoodasset);
}

}  // namespace game

/*
 * Lists the members of the audio event and audio bundle rows for a Fields object, one FIELDS call
 * per row.
 */
#include "game/content_data/rows/audio_rows.h"

namespace game {

void AudioConfigurationEntry::Describe(Fields& fields) {
  FIELDS(fields, audioeventstype, audioassetname, assetbundlename, audioeventareatype, secondstowaitbetweenplays);
}

void AudioABConfigurationEntry::Describe(Fields& fields) {
  FIELDS(fields, audioeventareatype, assetbundlename, audioassetentry);
}

}  // namespace game

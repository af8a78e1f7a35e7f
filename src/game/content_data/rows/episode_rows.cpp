/*
 * Lists the members of the episode, snippet and episode reward rows for a Fields object, each row
 * in a single FIELDS call.
 */
#include "game/content_data/rows/episode_rows.h"

namespace game {

void MovieEpisodesDataEntry::Describe(Fields& fields) {
  FIELDS(fields, movieepisodeid, description, pathtovideo, filenamebase, filenameendsuffix, timeuntilunlockedsecs,
         episodetitlelockey, episodepostertitlelockey, episodeassetpath, episodepiecesrequiredtounlock,
         totaldurationseconds);
}

// Snippets share no base with episodes, so a member that both have, such as pathtovideo, is listed
// in each.
void MovieEpisodeSnippetsDataEntry::Describe(Fields& fields) {
  FIELDS(fields, movieepisodesnippetid, description, pathtovideo, filenamebase, totaldurationseconds);
}

void MovieEpisodesRewardsEntry::Describe(Fields& fields) {
  FIELDS(fields, rewardinstanceid, movieepisodeid, totalepisodepiecescollected);
}

}  // namespace game

#include "game/content_data/rows/general_rows.h"

#include "game/app_core/scenes/scene_model.h"

#include "game/content_data/rows/achievement_rows.h"
#include "game/content_data/rows/audio_rows.h"
#include "game/content_data/rows/episode_rows.h"
#include "game/content_data/rows/package_rows.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/splash_screen_rows.h"

namespace game {

void GeneralDataEntry::Describe(Fields& fields) {
  FIELDS(fields, generaldataentriesid, intvalue, stringvalue, floatvalue, description);
}

void MovieEpisodesDataEntry::Describe(Fields& fields) {
  FIELDS(fields, movieepisodeid, description, pathtovideo, filenamebase, filenameendsuffix, timeuntilunlockedsecs,
         episodetitlelockey, episodepostertitlelockey, episodeassetpath, episodepiecesrequiredtounlock,
         totaldurationseconds);
}

void MovieEpisodeSnippetsDataEntry::Describe(Fields& fields) {
  FIELDS(fields, movieepisodesnippetid, description, pathtovideo, filenamebase, totaldurationseconds);
}

void MovieEpisodesRewardsEntry::Describe(Fields& fields) {
  FIELDS(fields, rewardinstanceid, movieepisodeid, totalepisodepiecescollected);
}

void RewardInstancesEntry::Describe(Fields& fields) {
  FIELDS(fields, rewardid, itemidarray, itemtypeenumarray, amountarray);
}

void GachaItemCollectionEntry::Describe(Fields& fields) {
  FIELDS(fields, gachaitemcollectionid, itemimagepaths, itemamount, stafftoshow, isstaff, customstaffrank);
}

void FriendInviteRewardsEntry::Describe(Fields& fields) {
  FIELDS(fields, friendinviterewardsid, friendsinvitedamount, rewardtypes, rewardamounts);
}

void PositiveLoginAdsData::Describe(Fields& fields) { FIELDS(fields, hospitalId, bonusCashByPercents, maxAdsPerDay); }

void PositiveLoginShopData::Describe(Fields& fields) { FIELDS(fields, refillDiscount, hcPackagesIds); }

void AchievementEntry::Describe(Fields& fields) {
  FIELDS(fields, achievementid, achievementname, triggermission, description, googleplayid, appleid);
}

void AchievementsInGameEntry::Describe(Fields& fields) {
  ObjectiveFields::Describe(fields);
  FIELDS(fields, achievementid, missionrewardtype, missionrewardamount, countinhospitalid, additionalparams,
         dependsonachievementid, achievementrank, namekey, desckey);
}

void AchievementsInGameIconsEntry::Describe(Fields& fields) { FIELDS(fields, baseachievementid, iconpath, iconbundle); }

void RateUsEntry::Describe(Fields& fields) { FIELDS(fields, rateusconfigurationid, configvalue); }

void PlayerLevelEntry::Describe(Fields& fields) {
  FIELDS(fields, level, levelreputationrequirement, rewardtypes, rewards, refillstaff, surgeryunlocked);
}

void PlayerRankEntry::Describe(Fields& fields) {
  FIELDS(fields, rankid, ranklevelrequirement, ranknamekey, rankassetpath, rankbigassetpath);
}

void PlayerLevelSurgeryEntry::Describe(Fields& fields) { FIELDS(fields, surgeryid, titlekey, imagepath, imagebundle); }

void SplashScreensEntry::Describe(Fields& fields) { FIELDS(fields, splashscreenid, sceneindexenum, enabled); }

void AudioConfigurationEntry::Describe(Fields& fields) {
  FIELDS(fields, audioeventstype, audioassetname, assetbundlename, audioeventareatype, secondstowaitbetweenplays);
}

void AudioABConfigurationEntry::Describe(Fields& fields) {
  FIELDS(fields, audioeventareatype, assetbundlename, audioassetentry);
}

void ABPackagesEntry::Describe(Fields& fields) {
  FIELDS(fields, packageid, abprefix, ablist, askdescriptionidoverride, optoutdescriptionidoverride);
}

}  // namespace game

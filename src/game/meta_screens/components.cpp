/*
 * Adds the component classes of the meta screens to the registry it is given, one AddAll call per
 * group of related screens. The includes above provide the class definitions, and the function
 * keeps no state of its own.
 */
#include "game/meta_screens/components.h"

#include "game/meta_screens/achievements/achievements_in_game_scene_controller.h"
#include "game/meta_screens/episodes/episode_collection_scene_controller.h"
#include "game/meta_screens/episodes/episode_info_card.h"
#include "game/meta_screens/hospitals/hospital_navigator_controller.h"
#include "game/meta_screens/notifications/hospital_balloon.h"
#include "game/meta_screens/notifications/in_game_notification_listeners.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/rank/rank_pop_ups.h"
#include "game/meta_screens/rank/rank_up_slots.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/skins/department_skins_group_menu_logic.h"
#include "game/meta_screens/skins/skin_item_controller.h"
#include "game/meta_screens/skins/skin_scene_controller.h"
#include "game/meta_screens/social/friend_invite_rewards.h"
#include "game/meta_screens/social/social_hub_controller.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/meta_screens/video/media_player.h"
#include "game/meta_screens/video/video_scene_controller.h"
#include "game/meta_screens/welcome_back/mission_statistics_controller.h"
#include "game/meta_screens/welcome_back/positive_login_pop_up_controller.h"
#include "game/meta_screens/welcome_back/staff_statistics_controller.h"
#include "game/meta_screens/world_map/announcement_pop_ups.h"
#include "game/meta_screens/world_map/hospital_actions.h"
#include "game/meta_screens/world_map/hospital_panels.h"
#include "game/meta_screens/world_map/hospital_value_labels.h"
#include "game/meta_screens/world_map/world_map_scene_controller.h"

namespace game {

// A new component of these screens needs its header above and its name in one of the groups.
// Shared bases such as SceneController and PopUpController are not listed, only the classes built
// on them.
void RegisterMetaScreensComponents(ComponentRegistry& registry) {
  registry
      .AddAll<HospitalTopBarLogic, HospitalTopBarButtonLogic, HospitalTopBarContainerButtonLogic, WorldMapButtonLogic,
              HudSceneFilter, PlayerTopBarLogic, PlayerTopBarButtonLogic, BuilderConsumableTopBarController>();
  registry.AddAll<PlayerRankView, RankPopUpController, NextRankPopUpController, RankUpSlot, RankUpRewardSlot,
                  RankUpSurgerySlot>();
  // Small groups share a call; the grouping is for the reader, since all calls go to the same
  // registry.
  registry.AddAll<HospitalInfoLogic, PlayerIdTappableBehaviour, HospitalNavigatorController>();
  // The achievements listener stands with the notifications rather than with the achievements
  // screen below.
  registry.AddAll<InGameNotificationAchievementsListener, InGameNotificationFriendInvitesListener,
                  HospitalBalloonNotificationController, HospitalBalloonIconCarouselController>();
  // The map's scene controller is registered along with the panels, value labels and buttons for
  // its hospitals.
  registry.AddAll<WorldMapSceneController, WorldMapHospitalIconController, HRButtonBehaviour,
                  HospitalGroupCanvasController, HospitalSummaryInfoController, HospitalEventSummaryInfoController,
                  HospitalRequirementsController, HospitalInfoPopUpController, HospitalBedsValueGetterBehaviour,
                  HospitalPatientsValueGetterBehaviour, HospitalStaffValueGetterBehaviour,
                  HospitalPerksValueGetterBehaviour, HospitalShowInfoBehaviour, HospitalShowPerksBehaviour,
                  HospitalGoToBehaviour, WorldMapUnlockedController, NewSecondHospitalController>();
  registry.AddAll<PositiveLoginPopUpController, PositiveLoginCashController, MissionStatisticsController,
                  PositiveLoginMissionTab, StaffStatisticsController>();
  // The scene and the item it instantiates for each row are both components and are both listed.
  // The colour configuration is not: it has a Describe too, but is a plain struct held as a field
  // of the item.
  registry.AddAll<AchievementsInGameSceneController, AchievementInGameItemController>();
  // The skin scene is listed with its item and button controllers, so a change to that screen's
  // set of components touches this one call.
  registry
      .AddAll<SkinSceneController, SkinStoreScrollViewLogic, SkinItemController, DepartmentSkinItemController,
              DepartmentSkinsGroupMenuLogic, DepartmentSkinButtonController, DepartmentSkinCancelButtonController>();
  // Friend lists and invite rewards belong to the social hub's group, including the helper for
  // reward items.
  registry
      .AddAll<SocialHubController, FacebookInviteFriendsPopUpController, FriendListCanvasLogic, FriendItemEntryLogic,
              FriendInviteRewardsCanvasLogic, FriendInviteRewardsItemEntryLogic, RewardItemHelper>();
  // EpisodeRewardPopUpController has no include of its own because it is declared in the header of
  // the collection scene. The video scene is in the same group, as choosing an episode in the
  // collection leads to it.
  registry.AddAll<EpisodeCollectionSceneController, EpisodeRewardPopUpController, EpisodeInfoCard, VideoSceneController,
                  MediaPlayer>();
}

}  // namespace game

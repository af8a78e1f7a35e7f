#include "game/meta_screens/components.h"

#include "game/meta_screens/hospitals/hospital_navigator_controller.h"
#include "game/meta_screens/notifications/in_game_notification_listeners.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/rank/rank_pop_ups.h"
#include "game/meta_screens/rank/rank_up_slots.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/skins/department_skins_group_menu_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/meta_screens/video/media_player.h"

namespace game {

void RegisterMetaScreensComponents(ComponentRegistry& registry) {
  registry.Add<HospitalNavigatorController>();
  registry.Add<DepartmentSkinsGroupMenuLogic>();
  registry
      .AddAll<HospitalTopBarLogic, HospitalTopBarButtonLogic, HospitalTopBarContainerButtonLogic, WorldMapButtonLogic,
              HudSceneFilter, PlayerTopBarLogic, PlayerTopBarButtonLogic, BuilderConsumableTopBarController>();
  registry.AddAll<PlayerRankView, RankPopUpController, NextRankPopUpController, RankUpSlot, RankUpRewardSlot,
                  RankUpSurgerySlot>();
  registry.AddAll<HospitalInfoLogic, PlayerIdTappableBehaviour>();
  registry.AddAll<InGameNotificationAchievementsListener, InGameNotificationFriendInvitesListener>();
  registry.AddAll<MediaPlayer>();
}

}  // namespace game

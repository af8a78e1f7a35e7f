#include "game/meta_screens/components.h"

#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/meta_screens/video/media_player.h"

namespace game {

void RegisterMetaScreensComponents(ComponentRegistry& registry) {
  registry.AddAll<HospitalTopBarLogic, PlayerTopBarLogic, PlayerRankView, HospitalInfoLogic, MediaPlayer>();
}

}  // namespace game

/*
 * Small helpers for screens: they format amounts, start live-event switches and convert positions
 * between objects.
 */
#include "game/meta_screens/meta_support.h"

#include "engine/ui/widgets.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/util/constants.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/player_level_rows.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/world/hide_show_on_mission_event_state.h"
#include "game/profile/local_profile_data.h"
#include "game/tutorial/gating/elements_to_deactivate_by_main_thread.h"

namespace game {

std::string meta::Amount(int amount) { return Constants::GetCultureLocalizedAmount(amount); }

// Each side is formatted on its own, so 3 and 10 give "3/10", without spaces.
std::string meta::Amounts(int part, int whole) { return Amount(part) + "/" + Amount(whole); }

void meta::InitEventSwitches(const Ref<Object>& root) {
  // The search includes inactive objects, since a switch may sit on an object that is hidden at
  // this point.
  for (const auto& element : root->GetComponentsInChildren<HideShowOnMissionEventState>(Search::IncludeInactive)) {
    if (!element->initializeOnStart) element->Init();
  }
}

// Takes the centre of the object's rectangle through world space into the frame's local space. The
// frame must exist whenever the object does.
Vec2 meta::PositionWithin(const Ref<Object>& frame, const Ref<Object>& object) {
  return object ? Vec2(frame->WorldToLocal(RectOf(object)->WorldCenter())) : Vec2(0);
}

}  // namespace game

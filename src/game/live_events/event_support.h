#pragma once

#include "engine/assets/localization.h"
#include "engine/base/text.h"
#include "game/app_core/input/input_manager.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/profile/profile_manager.h"

namespace game {

enum class AudioEventsType;

// Short forms of the steps that all of this folder takes. Not for other folders.
namespace live {

inline MissionEventManager& Events() { return *MissionEventManager::Instance(); }
inline void BlockGestures() { InputManager::Instance()->DeactivateInput(true); }

bool IsEventManagerReady();
bool IsServerTimeKnown();

// "E001" for "E00120240301".
inline std::string BaseIdOf(const std::string& eventId) { return eventId.substr(0, 4); }
// The text "<prefix>.<event id>", or the one that all runs of that event share.
std::string TranslateForEvent(const std::string& prefix, const std::string& eventId);

}  // namespace live

}  // namespace game

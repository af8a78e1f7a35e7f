/*
 * Tells whether the event manager and the server clock are ready, and finds the text for one run
 * of an event.
 */
#include "game/live_events/event_support.h"

#include "engine/ui/widgets.h"
#include "game/content_data/audio/audio_manager.h"

namespace game {

bool live::IsEventManagerReady() { return MissionEventManager::Instance() && Events().Initialized; }

bool live::IsServerTimeKnown() { return TimeManager::Instance() && TimeManager::Instance()->IsServerTimeKnown; }

std::string live::TranslateForEvent(const std::string& prefix, const std::string& eventId) {
  const std::optional<std::string> dated = TryTranslate(prefix + "." + eventId);
  // E00120240301 without a text of its own falls back to the one for E001.
  return dated ? *dated : Translate(prefix + "." + BaseIdOf(eventId));
}

}  // namespace game

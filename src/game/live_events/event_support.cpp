#include "game/live_events/event_support.h"

#include "engine/ui/widgets.h"
#include "game/content_data/audio/audio_manager.h"

namespace game {

void live::Write(const Ref<Text>& label, const std::string& text) {
  if (label) label->SetText(text);
}

void live::PlaySound(AudioEventsType sound) { AudioManager::Instance()->PlaySFX(sound); }

bool live::IsEventManagerReady() { return MissionEventManager::Instance() && Events().Initialized; }

bool live::IsServerTimeKnown() { return TimeManager::Instance() && TimeManager::Instance()->IsServerTimeKnown; }

std::string live::TranslateForEvent(const std::string& prefix, const std::string& eventId) {
  const std::optional<std::string> dated = TryTranslate(prefix + "." + eventId);
  return dated ? *dated : Translate(prefix + "." + BaseIdOf(eventId));
}

}  // namespace game

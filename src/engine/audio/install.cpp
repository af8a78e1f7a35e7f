#include "engine/audio/install.h"

#include "engine/audio/audio_source.h"
#include "engine/audio/video_player.h"
#include "engine/audio/voice.h"
#include "engine/base/content.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/world.h"

namespace engine {

void InstallAudio() {
  Slot<ComponentRegistry>().AddAll<AudioSource, LoopingMusicPlayer, VideoPlayer>();
  Slot<World>().On(Phase::Input).Add(kNoOwner, [] { AdvanceAudioTime(Time().unscaledDelta); });
  Slot<ContentCheck>().AddKind("sound", [](std::string_view name) { return AudioClip::Find(name) != nullptr; });
}

}  // namespace engine

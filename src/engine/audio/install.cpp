/*
 * Registers the audio components, drives the sound clock from frame time, passes pauses on to the
 * output and lets the content check look up sounds.
 */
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
  World& world = Slot<World>();
  world.On(Phase::Input).Add(kNoOwner, [] {
    // A stopped clock also holds back snapshot fades and music fades, which are computed from it.
    if (!Slot<World>().IsPaused()) AdvanceAudioTime(Time().unscaledDelta);
  });
  world.pauseChanged.Add(kNoOwner, [](bool paused) {
    // There is no output to pause without a sound device.
    if (const auto& output = Slot<MediaDevices>().audio) output->SetPaused(paused);
  });
  Slot<ContentCheck>().AddKind("sound", [](std::string_view name) { return AudioClip::Find(name) != nullptr; });
}

}  // namespace engine

/*
 * Plays the shipped sounds through AudioManager and looks at its named sources and mixers to see
 * what is heard. Clips become available by area or by narrative event, and a queued effect has a
 * source of its own. The cases advance time themselves, so loops and fades are checked at set
 * moments.
 */
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/content_fixture.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

using Area = AudioEventAreaType;
using Sound = AudioEventsType;

class AudioTest : public ContentFixture {
 protected:
  AudioTest() : ContentFixture(Files::Shipped) {
    Start();
    LoadTables();
    // HOSPITAL is left out, and the first case relies on that for its unavailable event.
    Await(Audio().LoadSFXForScene({Area::COMMON, Area::SURGERY}));
  }

  static AudioManager& Audio() { return *AudioManager::Instance(); }
  static AudioSource& Source(std::string_view name) { return *FindObject(name)->GetComponent<AudioSource>(); }
  static float Level(std::string_view mixer) { return *AudioMixer::Named(mixer)->GetFloat(AudioMixer::kMasterVolume); }
};

TEST_F(AudioTest, EveryEventHasAClipInItsArea) {
  Audio().PlaySFX(Sound::CollectDepartmentCash);
  EXPECT_THAT(log, Contains(HasSubstr("event CollectDepartmentCash has not been made available")));
  EXPECT_FALSE(Source("_sfxAudioSource").IsPlaying());

  Await(Audio().LoadSFXForScene({Area::COMMON, Area::HOSPITAL, Area::SURGERY}));
  for (const Sound sound : EnumValues<Sound>()) {
    if (sound == Sound::None) continue;
    // Narrative music comes through its own loader, so it has to be fetched before its clip is
    // looked up.
    if (Data().SfxForNarrative.Contains(sound)) Await(Audio().LoadMusicForNarrative(sound));
    EXPECT_TRUE(Audio().GetClipForAudioEventType(sound)) << EnumName(sound);
  }
}

TEST_F(AudioTest, APlainEffectEndsALoopAfterItsPassButAQueuedLoopGoesOn) {
  Audio().PlaySFX(Sound::UseSuctionLoop, true);
  Seconds(2.5f);
  Audio().PlaySFX(Sound::UseScalpelStart, false, Sound::UseScalpelLoop, true);
  Seconds(0.35f);
  // The first source is still busy after 0.35 seconds and silent 3 seconds later, while the queued
  // loop runs on until it is stopped.
  EXPECT_TRUE(Source("_sfxAudioSource").IsPlaying());
  Seconds(3);
  EXPECT_FALSE(Source("_sfxAudioSource").IsPlaying());
  EXPECT_TRUE(Source("_sfxAudioSourceQueued").IsPlaying());
  Audio().StopCurrentSFX();
  EXPECT_FALSE(Source("_sfxAudioSourceQueued").IsPlaying());
}

TEST_F(AudioTest, ASingleFrameEffectPlaysOnceAFrame) {
  // A request that is dropped queues nothing, which shows whether it played.
  const auto play = [] {
    Source("_sfxAudioSourceQueued").Stop();
    Audio().PlaySFX(Sound::ButtonClaim, false, Sound::ButtonCancel, false, true);
    return Source("_sfxAudioSourceQueued").IsPlaying();
  };
  EXPECT_TRUE(play());
  EXPECT_FALSE(play());
  Frames(2);
  EXPECT_TRUE(play());
}

TEST_F(AudioTest, NarrativeMusicReplacesTheScenesAndFadesOverASecond) {
  const AudioClipPtr music = AudioClip::Find("music/hospital");
  Audio().PlayMusic(music);
  Await(Audio().LoadMusicForNarrative(Sound::NarrativeGood));
  // The scene asks for its music again while the narrative plays, and must not be heard.
  Audio().PlayMusic(music, false, false);
  EXPECT_FALSE(Audio().IsPlayingAudio(music));

  Audio().StopMusicForNarrative();
  Seconds(0.5f);
  EXPECT_NEAR(Source("_narrativeAudioSource").volume, 0.5f, 0.05f);
  // New narrative music arrives halfway through the fade. The old fade has to be dropped, or the
  // volume would not be back at 1 a second later.
  Await(Audio().LoadMusicForNarrative(Sound::NarrativeAnger));
  Seconds(1);
  EXPECT_EQ(Source("_narrativeAudioSource").volume, 1);

  Audio().StopMusicForNarrative();
  Seconds(1.1f);
  EXPECT_FALSE(Source("_narrativeAudioSource").IsPlaying());
  EXPECT_FALSE(Audio().GetClipForAudioEventType(Sound::NarrativeAnger));
}

TEST_F(AudioTest, TheEndOfAnAdvertDoesNotSwitchMutedMusicOn) {
  managers->AddComponent<ProfileManager>();
  Audio().ToggleMusic();
  Audio().ToggleAudio(true);
  EXPECT_EQ(Level("Sfx"), -80);
  // Lifting the advert's mute brings back the effects only. Music stays at -80, the muted level,
  // because the player's own switch is still off.
  Audio().ToggleAudio(false);
  EXPECT_EQ(Level("Sfx"), 0);
  EXPECT_EQ(Level("Music"), -80);
  EXPECT_FALSE(Profile().IsMusicEnabled);
  Audio().ToggleMusic();
  EXPECT_EQ(Level("Music"), 0);
}

}  // namespace
}  // namespace game

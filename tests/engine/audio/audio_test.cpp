/*
 * Checks playback against two clocks that the tests move by hand. Run moves the world, from which
 * sources, fades and the video take their time, and Ear draws samples from an AudioOutput as a
 * device would. Tests that listen put the output and an opener of steady sounds into the
 * MediaDevices slot before anything plays. As a steady sound has one value, the last sample heard
 * shows the gain directly. The other tests show that time passes without any device.
 */
#include "engine/assets/install.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/install.h"
#include "engine/audio/media_devices.h"
#include "engine/audio/media_length.h"
#include "engine/audio/video_player.h"
#include "engine/base/build_info.h"
#include "engine/base/content.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A sound that holds one value throughout, so that what is heard shows the gain.
struct Steady : SoundReader {
  Steady(double seconds, float value) : length(std::llround(seconds * kRate)), value(value) {}
  size_t Read(std::span<Vec2> frames) override {
    // The last read is short and later ones give zero frames, which marks the end.
    const size_t count = std::min(frames.size(), length - next);
    std::ranges::fill(frames.first(count), Vec2(value));
    next += count;
    return count;
  }
  void Seek(int64_t frame) override { next = frame; }

  size_t length;
  float value;
  size_t next = 0;
};

// Listens to an output, and notes the largest step from one sample to the next: a click.
struct Ear {
  // Returns the last sample, which is the level at the end of the stretch. The last value is kept
  // between calls, so a jump from one stretch to the next counts as a step too. Only the left
  // channel is looked at.
  float After(double seconds) {
    std::vector<Vec2> frames(std::llround(seconds * SoundReader::kRate));
    output->Mix(frames);
    for (const Vec2& frame : frames)
      largestStep = std::max(largestStep, std::abs(frame.x - std::exchange(last, frame.x)));
    return last;
  }

  std::shared_ptr<AudioOutput> output = std::make_shared<AudioOutput>();
  float last = 0;
  float largestStep = 0;
};

class AudioTest : public testing::Test {
 protected:
  AudioTest() {
    Provide(std::make_shared<Content>(std::string(SourceFolder()) + "/tests/fixtures"));
    InstallAssets();
    InstallAudio();
    half = AudioClip::FromContent("half_second.ogg");
    quarter = AudioClip::FromContent("quarter_second.ogg");
  }
  // Quits the world while the slots and clips still exist, as members are destroyed after this
  // body.
  ~AudioTest() override { Slot<World>().Quit(); }

  template <class T>
  static Ref<T> Make() {
    return Object::Create("Player")->AddComponent<T>();
  }
  // Steps of an eighth of a second are exact in binary, so positions can be compared for equality.
  // Other lengths are rounded up to whole steps.
  static void Run(float seconds) {
    for (; seconds > 0; seconds -= 0.125f) Slot<World>().RunFrame(0.125f);
  }

  Slots slots;
  AudioClipPtr half;
  AudioClipPtr quarter;
};

TEST_F(AudioTest, LengthsComeFromHeadersAndACutFileIsSafe) {
  EXPECT_EQ(half->Length(), 0.5f);
  EXPECT_EQ(quarter->Length(), 0.25f);
  EXPECT_FALSE(AudioClip::FromContent("red_then_blue.mp4"));
  for (const std::string& file : Slot<Content>().List("")) {
    const std::string bytes = Slot<Content>().Read(file).value();
    // Every fixture is cut at every length and given to each parser, also to the one for the other
    // format. A damaged header must not yield a length beyond 1.2 seconds or more than two
    // movements.
    for (size_t size = 0; size < bytes.size(); ++size) {
      const std::string cut = bytes.substr(0, size);
      ASSERT_LE(std::max(SoundLength(cut).value_or(0), VideoLength(cut).value_or(0)), 1.2) << file << size;
      ASSERT_LE(SoundMovements(cut).size(), 2) << file << size;
    }
  }
}

TEST_F(AudioTest, ASourceKeepsTimeWithoutADevice) {
  const auto source = Make<AudioSource>();
  source->clip = half;
  source->loop = true;
  source->Play();
  // Two full rounds of 0.5 seconds and 0.125 of a third. With the loop off, the clip then plays to
  // 0.375 and ends at exactly 0.5.
  Run(1.125f);
  EXPECT_EQ(source->Position(), 0.125f);
  source->loop = false;
  Run(0.25f);
  EXPECT_TRUE(source->IsPlaying());
  Run(0.125f);
  EXPECT_FALSE(source->IsPlaying());

  // Starts one second ahead, so 1.25 seconds later the position is 0.25.
  source->PlayScheduled(AudioTime() + 1);
  Run(1.25f);
  EXPECT_EQ(source->Position(), 0.25f);
  source->PlayOneShot(half);
  // The clip had 0.25 seconds left and has ended, but the one-shot is at 0.375 of 0.5 and keeps
  // the source playing. Deactivating the source ends that too.
  Run(0.375f);
  EXPECT_TRUE(source->IsPlaying());
  source->SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, MusicFollowsItsIntroMixerAndPauseWithoutAClick) {
  Ear ear;
  Slot<MediaDevices>() = {ear.output,
                          [](std::string bytes) { return std::make_unique<Steady>(*SoundLength(bytes), 0.5f); }};
  // Moves the world and the output by the same time, and divides by the value of the steady sound
  // to get the gain.
  const auto heardAfter = [&](float seconds) {
    Run(seconds);
    return ear.After(seconds) / 0.5f;
  };
  const auto player = Make<LoopingMusicPlayer>();
  player->output = "Music/Stage";
  // Fades in over 0.25 seconds, so the gain is one half after 0.125. Intro and loop together last
  // 0.75 seconds, so sound after two more seconds shows that the second clip repeats.
  player->Play({quarter, half}, 0.25f);
  EXPECT_EQ(heardAfter(0.125f), 0.5f);
  EXPECT_EQ(heardAfter(2), 1);

  // Halfway through, Music is at -5 dB and its child Stage at -15 dB. They add up to -20 dB, a
  // gain of 0.1, so the transition is even in decibels and not in gain.
  FromJson<AudioSnapshot>("Music:-10 Music/Stage:-30 Sfx:-80").TransitionTo(0.5f);
  EXPECT_FLOAT_EQ(heardAfter(0.25f), 0.1f);
  FromJson<AudioSnapshot>("default").TransitionTo(0);
  EXPECT_EQ(heardAfter(0.125f), 1);

  const double pausedAt = AudioTime();
  Slot<World>().SetPaused(true);
  EXPECT_EQ(heardAfter(1), 0);
  EXPECT_EQ(AudioTime(), pausedAt);
  Slot<World>().SetPaused(false);
  EXPECT_EQ(heardAfter(0.125f), 1);

  // Computed plainly, -80 dB would leave a gain of 0.0001; here it has to be complete silence.
  AudioMixer::Named("Music")->SetFloat("MasterVolume", -80);
  EXPECT_EQ(heardAfter(0.125f), 0);
  AudioMixer::Named("Music")->SetFloat("MasterVolume", 0);
  EXPECT_EQ(heardAfter(0.125f), 1);
  player->Stop();
  EXPECT_EQ(heardAfter(0.25f), 0);
  // Covers all the changes above, also those without a transition time. An abrupt stop would be a
  // step of 0.5.
  EXPECT_LT(ear.largestStep, 0.001f);
}

TEST_F(AudioTest, EachStartHasTheNextTakeAndMovement) {
  std::vector<size_t> sizes;
  Slot<MediaDevices>() = {std::make_shared<AudioOutput>(), [&](const std::string& bytes) {
                            // The sizes tell which bytes each start was given: the third start
                            // gets the first ones again.
                            sizes.push_back(bytes.size());
                            return std::make_unique<Steady>(0.5, 0.5f);
                          }};
  const auto source = Make<AudioSource>();
  source->clip = AudioClip::FromContent("two_movements.ogg");
  for (const float beginning : {0.0f, 0.25f, 0.0f}) {
    source->Play();
    EXPECT_EQ(source->Position(), beginning);
  }
  EXPECT_EQ(sizes[0], sizes[2]);
  EXPECT_NE(sizes[0], sizes[1]);
}

TEST_F(AudioTest, TheSameSoundTwiceAtOnceIsNoLouder) {
  Ear ear;
  Slot<MediaDevices>() = {ear.output, [](const std::string&) { return std::make_unique<Steady>(0.5, 0.2f); }};
  const auto source = Make<AudioSource>();
  source->PlayOneShot(half);
  // Both shots start at the same world time, so they count as one. After a frame has passed, the
  // same clip adds to the level.
  source->PlayOneShot(half);
  EXPECT_FLOAT_EQ(ear.After(0.01), 0.2f);
  Run(0.125f);
  source->PlayOneShot(half);
  EXPECT_FLOAT_EQ(ear.After(0.01), 0.4f);
}

TEST(AudioOutputTest, APileOfSoundsIsTurnedDownAndTheLevelReturns) {
  Ear ear;
  ear.output->Start({.sound = std::make_unique<Steady>(1, 0.1f), .loop = true});
  // A looped sound without any frames must not keep the mixer rewinding forever.
  ear.output->Start({.sound = std::make_unique<Steady>(0, 1), .loop = true});
  // Five times 0.6 and the loop's 0.1 make 3.1, which is turned down to about 0.95. The five end
  // after 0.2 seconds, and the loop is then heard at its own level again.
  for (int i = 0; i < 5; ++i) ear.output->Start({.sound = std::make_unique<Steady>(0.2, 0.6f)});
  EXPECT_NEAR(ear.After(0.1), 0.95f, 0.001f);
  EXPECT_FLOAT_EQ(ear.After(1), 0.1f);
}

TEST_F(AudioTest, AVideoPreparesPausesEndsAndFailsWithoutADecoder) {
  std::vector<std::string> events;
  const auto video = Make<VideoPlayer>();
  // Playback starts from this event, so Prepare alone does not make the player play.
  video->prepareCompleted.Add(video, &VideoPlayer::Play);
  video->endReached.Add(video, [&] { events.push_back("end"); });
  video->errorReceived.Add(video, [&](const std::string& error) { events.push_back(error); });
  video->url = "red_then_blue.mp4";
  video->Prepare();
  EXPECT_FALSE(video->IsPlaying());
  Run(0.75f);
  video->Pause();
  Run(2);
  // Preparing took 0.25 of the first 0.75 seconds, and the two seconds of pause add nothing.
  EXPECT_EQ(video->Position(), 0.5);
  video->Play();
  Run(2);

  for (const char* url : {"missing.mp4", "half_second.ogg"}) {
    video->Stop();
    video->url = url;
    video->Play();
    Run(0.25f);
  }
  EXPECT_THAT(events, ElementsAre("end", HasSubstr("404"), HasSubstr("not an MP4")));
}

}  // namespace
}  // namespace engine

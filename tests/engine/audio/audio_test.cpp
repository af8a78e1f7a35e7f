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

struct RecordingOutput : AudioOutput {
  std::shared_ptr<const Samples> Decode(const std::filesystem::path&) override { return std::make_shared<Samples>(); }
  int Start(Voice voice) override {
    voices[++lastId] = voice;
    return lastId;
  }
  void Adjust(int id, float gain, bool) override { voices.at(id).gain = gain; }
  void Stop(int id) override { voices.erase(id); }

  std::map<int, Voice> voices;
  int lastId = 0;
};

class AudioTest : public testing::Test {
 protected:
  AudioTest() {
    Provide(std::make_shared<Content>(std::string(SourceFolder()) + "/tests/fixtures"));
    InstallAssets();
    InstallAudio();
    half = AudioClip::FromContent("half_second.ogg");
    quarter = AudioClip::FromContent("quarter_second.wav");
  }
  ~AudioTest() override { Slot<World>().Quit(); }

  template <class T>
  static Ref<T> Make() {
    return Object::Create("Player")->AddComponent<T>();
  }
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
    for (size_t size = 0; size < bytes.size(); ++size) {
      const std::string cut = bytes.substr(0, size);
      ASSERT_LE(std::max(SoundLength(cut).value_or(0), VideoLength(cut).value_or(0)), 1.2) << file << size;
    }
  }
}

TEST_F(AudioTest, ASourceKeepsTimeWithoutADevice) {
  const auto source = Make<AudioSource>();
  source->clip = half;
  source->loop = true;
  source->Play();
  Run(1.125f);
  EXPECT_EQ(source->Position(), 0.125f);
  source->loop = false;
  Run(0.25f);
  EXPECT_TRUE(source->IsPlaying());
  Run(0.125f);
  EXPECT_FALSE(source->IsPlaying());

  source->PlayScheduled(AudioTime() + 1);
  Run(1.25f);
  EXPECT_EQ(source->Position(), 0.25f);
  source->PlayOneShot(half);
  Run(0.375f);
  EXPECT_TRUE(source->IsPlaying());
  source->SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, MusicFadesInThroughItsMixerAndSnapshot) {
  const auto output = std::make_shared<RecordingOutput>();
  Slot<MediaDevices>().audio = output;
  const auto player = Make<LoopingMusicPlayer>();
  player->output = "Music/Stage";
  player->Play({quarter, half}, 0.25f);
  ASSERT_EQ(output->voices.size(), 2u);
  const AudioOutput::Voice& loop = output->voices.at(2);
  EXPECT_TRUE(loop.loop);
  EXPECT_EQ(loop.position, -0.25);
  Run(0.125f);
  EXPECT_EQ(loop.gain, 0.5f);

  FromJson<AudioSnapshot>("Music:-10 Music/Stage:-30 Sfx:-80").TransitionTo(0.5f);
  Run(0.25f);
  EXPECT_FLOAT_EQ(loop.gain, 0.1f);
  FromJson<AudioSnapshot>("default").TransitionTo(0);
  Run(0.125f);
  EXPECT_EQ(loop.gain, 1);
  AudioMixer::Named("Music")->SetFloat("MasterVolume", -80);
  Run(0.125f);
  EXPECT_EQ(loop.gain, 0);
  player->Stop();
  EXPECT_TRUE(output->voices.empty());
}

TEST_F(AudioTest, AVideoPreparesPausesEndsAndFailsWithoutADecoder) {
  std::vector<std::string> events;
  const auto video = Make<VideoPlayer>();
  video->prepareCompleted.Add(video, &VideoPlayer::Play);
  video->endReached.Add(video, [&] { events.push_back("end"); });
  video->errorReceived.Add(video, [&](const std::string& error) { events.push_back(error); });
  video->url = "red_then_blue.mp4";
  video->Prepare();
  EXPECT_FALSE(video->IsPlaying());
  Run(0.625f);
  video->Pause();
  Run(2);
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

#include <thread>

#include "engine/base/build_info.h"
#include "engine/base/content.h"
#include "engine/desktop/desktop_media.h"
#include "support/temp_folder.h"

namespace engine {
namespace {

Content Fixtures() { return Content(std::string(SourceFolder()) + "/tests/fixtures"); }

double SecondsOf(const Samples& samples) {
  return static_cast<double>(samples.values.size()) / Samples::kChannels / Samples::kRate;
}

TEST(VideoDecoderTest, GivesThePictureOfATimeAndTheSound) {
  EXPECT_FALSE(OpenVideoDecoder(std::make_shared<std::string>("not a video")));
  const auto decoder = OpenVideoDecoder(std::make_shared<std::string>(Fixtures().Read("red_then_blue.mp4").value()));
  ASSERT_TRUE(decoder);
  std::vector<uint8_t> pixels(decoder->Width() * decoder->Height() * 4);
  const auto nameAt = [&](size_t index) {
    const bool red = pixels[index] > 200;
    const bool blue = pixels[index + 2] > 200;
    return std::string(red && blue ? "white" : red ? "red" : blue ? "blue" : "dark");
  };
  EXPECT_TRUE(decoder->DecodePicture(0, pixels));
  EXPECT_EQ(nameAt(0), "red");
  EXPECT_EQ(nameAt(pixels.size() - 4), "white");
  EXPECT_FALSE(decoder->DecodePicture(0.05, pixels));
  EXPECT_TRUE(decoder->DecodePicture(5, pixels));
  EXPECT_EQ(nameAt(0), "blue");
  EXPECT_NEAR(SecondsOf(*decoder->DecodeSound()), 1, 0.1);
}

TEST(SoundDeviceTest, DecodesAndLoopsWithoutAGap) {
  setenv("SDL_AUDIODRIVER", "none-such", 1);
  EXPECT_FALSE(OpenSoundDevice());

  // This driver writes what would be heard to a file.
  const testing_support::TempFolder folder;
  const Content recordings(folder.Path());
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", recordings.PathOf("heard").c_str(), 1);
  const auto device = OpenSoundDevice();
  unsetenv("SDL_AUDIODRIVER");
  ASSERT_TRUE(device);
  EXPECT_NEAR(SecondsOf(*device->Decode(Fixtures().PathOf("half_second.ogg"))), 0.5, 0.02);
  EXPECT_FALSE(device->Decode(Fixtures().PathOf("missing.ogg")));

  device->Start({.samples = std::make_shared<Samples>(Samples{{2, 4, 6, 8}}), .gain = 0.5f, .loop = true});
  const std::string twoPasses("\1\0\2\0\3\0\4\0\1\0\2\0\3\0\4\0", 16);
  const auto wasHeard = [&] { return recordings.Read("heard").value_or("").find(twoPasses) != std::string::npos; };
  for (int i = 0; i < 5000 && !wasHeard(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_TRUE(wasHeard());
}

}  // namespace
}  // namespace engine

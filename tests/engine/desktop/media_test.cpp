/*
 * Checks the desktop decoders and sound device with real media from the fixtures. Sounds are read
 * into stereo float frames at SoundReader::kRate, and these samples serve as the reference, both
 * for seeking and for what the device puts out. Openers return null for data or drivers they
 * cannot use.
 */
#include <thread>

#include "engine/base/build_info.h"
#include "engine/base/content.h"
#include "engine/desktop/desktop_media.h"
#include "support/temp_folder.h"

namespace engine {
namespace {

Content Fixtures() { return Content(std::string(SourceFolder()) + "/tests/fixtures"); }

// Reads with a single call, so Read has to fill the buffer unless the sound ends. Anything beyond
// two seconds is not returned.
std::vector<glm::vec2> RestOf(SoundReader& sound) {
  std::vector<glm::vec2> frames(2 * SoundReader::kRate);
  frames.resize(sound.Read(frames));
  return frames;
}

TEST(VideoDecoderTest, GivesThePictureOfATimeAndTheSound) {
  EXPECT_FALSE(OpenVideoDecoder(std::make_shared<std::string>("not a video")));
  const auto decoder = OpenVideoDecoder(std::make_shared<std::string>(Fixtures().Read("red_then_blue.mp4").value()));
  ASSERT_TRUE(decoder);
  std::vector<uint8_t> pixels(decoder->Width() * decoder->Height() * 4);
  // Takes the offset of a pixel's first byte, four bytes to a pixel. The threshold of 200 leaves
  // room for the losses of video compression.
  const auto nameAt = [&](size_t index) {
    const bool red = pixels[index] > 200;
    const bool blue = pixels[index + 2] > 200;
    return std::string(red && blue ? "white" : red ? "red" : blue ? "blue" : "dark");
  };
  EXPECT_TRUE(decoder->DecodePicture(0, pixels));
  EXPECT_EQ(nameAt(0), "red");
  EXPECT_EQ(nameAt(pixels.size() - 4), "white");
  // False means that the picture has not changed since the last call. A time past the end, as
  // below, gives the last picture.
  EXPECT_FALSE(decoder->DecodePicture(0.05, pixels));
  EXPECT_TRUE(decoder->DecodePicture(5, pixels));
  EXPECT_EQ(nameAt(0), "blue");
  EXPECT_NEAR(RestOf(*decoder->OpenSound()).size(), SoundReader::kRate, 4000);
}

TEST(SoundReaderTest, ReadsEverySampleFromAnyPlace) {
  EXPECT_FALSE(OpenSoundReader("not a sound"));
  const auto sound = OpenSoundReader(Fixtures().Read("half_second.ogg").value());
  const std::vector<glm::vec2> whole = RestOf(*sound);
  ASSERT_EQ(whole.size(), SoundReader::kRate / 2u);
  // After a seek, the rest must equal the tail of the whole reading sample for sample, also from a
  // place in the middle.
  for (const int first : {0, 12345}) {
    sound->Seek(first);
    EXPECT_EQ(RestOf(*sound), std::vector(whole.begin() + first, whole.end()));
  }
}

TEST(SoundDeviceTest, PlaysWhatIsMixedOrIsAbsent) {
  setenv("SDL_AUDIODRIVER", "none-such", 1);
  EXPECT_FALSE(OpenSoundDevice());

  // This driver writes what would be heard to a file.
  const testing_support::TempFolder folder;
  const Content recordings(folder.Path());
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", recordings.PathOf("heard").c_str(), 1);
  const auto device = OpenSoundDevice();
  // Removed before the check that may leave the test, so that the disk driver is not left set for
  // others.
  unsetenv("SDL_AUDIODRIVER");
  ASSERT_TRUE(device);

  const std::string file = Fixtures().Read("half_second.ogg").value();
  const std::vector<glm::vec2> frames = RestOf(*OpenSoundReader(file));
  // The first 1000 frames as raw bytes, 8000 in all. Finding them unchanged in the recording shows
  // that the device neither converts nor scales a single sound.
  const std::string_view bytes(reinterpret_cast<const char*>(frames.data()), 1000 * sizeof(glm::vec2));
  device->Start({.sound = OpenSoundReader(file)});
  // Searches the whole recording, since silence may come before the sound.
  const auto wasHeard = [&] { return recordings.Read("heard").value_or("").find(bytes) != std::string::npos; };
  for (int i = 0; i < 5000 && !wasHeard(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_TRUE(wasHeard());
}

}  // namespace
}  // namespace engine

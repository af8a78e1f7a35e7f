/*
 * Reads stereo frames from a Vorbis file by giving vorbisfile callbacks over a string in memory.
 * Opening hands the library this object's address, and each later read or seek comes back through
 * the callbacks to the shared byte position.
 */
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include "engine/desktop/desktop_media.h"

namespace engine {
namespace {

// Decodes an Ogg Vorbis file held in memory, so that a long piece costs neither a wait nor its decoded size.
class VorbisReader final : public SoundReader {
 public:
  explicit VorbisReader(std::string bytes) : _bytes(std::move(bytes)) {}
  // The open file keeps a pointer to this object, so it must stay at one address.
  VorbisReader(const VorbisReader&) = delete;
  VorbisReader& operator=(const VorbisReader&) = delete;
  ~VorbisReader() override { ov_clear(&_file); }

  bool Open() {
    const ov_callbacks source{.read_func = &ReadBytes, .seek_func = &SeekByte, .tell_func = &TellByte};
    // Nothing here resamples, so a file of another rate is refused.
    return ov_open_callbacks(this, &_file, nullptr, 0, source) == 0 && ov_info(&_file, -1)->rate == kRate;
  }

  size_t Read(std::span<glm::vec2> frames) override {
    size_t done = 0;
    while (done < frames.size()) {
      float** channels = nullptr;
      // One call may give fewer frames than asked, hence the loop. Zero is the end and a negative
      // count an error; both leave a short read.
      const long count = ov_read_float(&_file, &channels, static_cast<int>(frames.size() - done), nullptr);
      if (count <= 0) break;
      // Mono goes to both sides; of more than two channels the first two are heard.
      const float* right = channels[ov_info(&_file, -1)->channels > 1 ? 1 : 0];
      for (long i = 0; i < count; ++i) frames[done++] = {channels[0][i], right[i]};
    }
    return done;
  }

  // A frame past the end is moved to the end, since vorbisfile refuses such a position.
  void Seek(int64_t frame) override { ov_pcm_seek(&_file, std::min<int64_t>(frame, ov_pcm_total(&_file, -1))); }

 private:
  static size_t ReadBytes(void* buffer, size_t size, size_t count, void* reader) {
    auto& self = *static_cast<VorbisReader*>(reader);
    const size_t copied = self._bytes.copy(static_cast<char*>(buffer), size * count, self._position);
    self._position += copied;
    return copied / size;
  }

  static int SeekByte(void* reader, ogg_int64_t offset, int origin) {
    auto& self = *static_cast<VorbisReader*>(reader);
    if (origin == SEEK_CUR) offset += static_cast<int64_t>(self._position);
    if (origin == SEEK_END) offset += std::ssize(self._bytes);
    // The end itself is allowed, but nothing beyond it, where the string's copy in ReadBytes would
    // throw.
    if (offset < 0 || offset > std::ssize(self._bytes)) return -1;
    self._position = static_cast<size_t>(offset);
    return 0;
  }

  static long TellByte(void* reader) { return static_cast<long>(static_cast<VorbisReader*>(reader)->_position); }

  std::string _bytes;
  size_t _position = 0;
  OggVorbis_File _file{};
};

}  // namespace

std::unique_ptr<SoundReader> OpenSoundReader(std::string bytes) {
  auto reader = std::make_unique<VorbisReader>(std::move(bytes));
  return reader->Open() ? std::move(reader) : nullptr;
}

}  // namespace engine

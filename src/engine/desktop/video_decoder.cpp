extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <cstring>

#include "engine/desktop/desktop_media.h"

namespace engine {
namespace {

// One deleter for all the FFmpeg types, chosen by overload. Most of the free functions want the
// address of a pointer so that they can null it; here that is just the parameter.
struct Release {
  void operator()(AVIOContext* input) const {
    // FFmpeg may have replaced the buffer given to it in Open, so the one freed is the one the
    // context holds now. The context does not free it itself.
    av_free(input->buffer);
    avio_context_free(&input);
  }
  void operator()(AVFormatContext* format) const { avformat_close_input(&format); }
  void operator()(AVCodecContext* codec) const { avcodec_free_context(&codec); }
  void operator()(AVPacket* packet) const { av_packet_free(&packet); }
  void operator()(AVFrame* frame) const { av_frame_free(&frame); }
  void operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
  void operator()(SwrContext* resampler) const { swr_free(&resampler); }
};
template <class T>
using Owned = std::unique_ptr<T, Release>;

// The frames of one stream of an MP4 file held in memory.
class StreamReader {
 public:
  explicit StreamReader(std::shared_ptr<const std::string> bytes) : _bytes(std::move(bytes)) {}
  // The input context calls back with this object's address, so a copy would leave it pointing at
  // the wrong reader.
  StreamReader(const StreamReader&) = delete;
  StreamReader& operator=(const StreamReader&) = delete;

  bool Open(AVMediaType type) {
    constexpr int kBufferSize = 1 << 16;
    auto* buffer = static_cast<uint8_t*>(av_malloc(kBufferSize));
    _input.reset(avio_alloc_context(buffer, kBufferSize, 0, this, &Read, nullptr, &Seek));
    AVFormatContext* format = avformat_alloc_context();
    // Set before opening, this makes FFmpeg read through the callbacks and leave the input context
    // for its owner to free.
    format->pb = _input.get();
    // On failure this call has already freed the format context, so _format takes ownership only
    // after success.
    if (avformat_open_input(&format, nullptr, av_find_input_format("mp4"), nullptr) < 0) return false;
    _format.reset(format);
    const AVCodec* decoder = nullptr;
    // Passing the decoder in also limits the choice to streams that FFmpeg can decode.
    const int index = av_find_best_stream(format, type, -1, -1, &decoder, 0);
    if (index < 0) return false;
    _stream = format->streams[index];
    _codec.reset(avcodec_alloc_context3(decoder));
    return avcodec_parameters_to_context(_codec.get(), _stream->codecpar) >= 0 &&
           avcodec_open2(_codec.get(), decoder, nullptr) >= 0;
  }

  // None after the last frame.
  Owned<AVFrame> Next() {
    Owned<AVFrame> frame(av_frame_alloc());
    int result = 0;
    // The decoder asks for more input with EAGAIN, and one packet need not yield a frame. Packets
    // are fed until a frame comes out or the decoder reports its end or an error.
    while ((result = avcodec_receive_frame(_codec.get(), frame.get())) == AVERROR(EAGAIN)) {
      const Owned<AVPacket> packet(av_packet_alloc());
      if (av_read_frame(_format.get(), packet.get()) < 0) {
        // When the file has no more packets, an empty one tells the decoder to hand out the frames
        // it still holds. After those it reports the end.
        if (avcodec_send_packet(_codec.get(), nullptr) < 0) return nullptr;
      } else if (packet->stream_index == _stream->index) {
        avcodec_send_packet(_codec.get(), packet.get());
      }
    }
    return result < 0 ? nullptr : std::move(frame);
  }

  double TimeOf(const AVFrame& frame) const {
    // Timestamps count in units of the stream's time base: 25600 at 1/12800 of a second is 2
    // seconds.
    return static_cast<double>(frame.best_effort_timestamp) * av_q2d(_stream->time_base);
  }

 private:
  static int Read(void* reader, uint8_t* buffer, int size) {
    auto& self = *static_cast<StreamReader*>(reader);
    // Asked for 65536 bytes at a time, a file of 100000 gives 65536, then 34464, then the end. The
    // count is negative if Seek went past the end, which also reads as the end.
    const int64_t count = std::min<int64_t>(size, std::ssize(*self._bytes) - self._position);
    if (count <= 0) return AVERROR_EOF;
    std::memcpy(buffer, self._bytes->data() + self._position, static_cast<size_t>(count));
    self._position += count;
    return static_cast<int>(count);
  }

  static int64_t Seek(void* reader, int64_t offset, int origin) {
    auto& self = *static_cast<StreamReader*>(reader);
    // This is a question about the length, not a move, so the position stays.
    if (origin & AVSEEK_SIZE) return std::ssize(*self._bytes);
    // FFmpeg turns relative seeks into absolute ones before calling, so only SEEK_SET has to be
    // handled, with or without the force flag.
    if ((origin & ~AVSEEK_FORCE) != SEEK_SET || offset < 0) return AVERROR(EINVAL);
    return self._position = offset;
  }

  std::shared_ptr<const std::string> _bytes;
  int64_t _position = 0;
  // Members are destroyed in reverse order, so the codec and the format go before the input they
  // read through.
  Owned<AVIOContext> _input;
  Owned<AVFormatContext> _format;
  Owned<AVCodecContext> _codec;
  AVStream* _stream = nullptr;
};

// A sound that was decoded as a whole.
class DecodedSound final : public SoundReader {
 public:
  size_t Read(std::span<glm::vec2> out) override {
    const size_t count = std::min(out.size(), frames.size() - _next);
    std::ranges::copy(std::span(frames).subspan(_next, count), out.begin());
    _next += count;
    return count;
  }
  // Stopping at the end keeps _next within the frames, without which the unsigned subtraction in
  // Read would wrap.
  void Seek(int64_t frame) override { _next = std::min(static_cast<size_t>(frame), frames.size()); }

  std::vector<glm::vec2> frames;

 private:
  size_t _next = 0;
};

// Decodes pictures one ahead of the time asked for, and the sound in one go through a separate
// reader. Both readers share the file's bytes but have positions of their own, so opening the
// sound does not disturb the pictures.
class Mp4Decoder final : public VideoDecoder {
 public:
  explicit Mp4Decoder(std::shared_ptr<const std::string> bytes) : _bytes(bytes), _pictures(bytes) {}

  bool Open() {
    // The first picture is decoded at once because it gives the size. It stays in _next for
    // DecodePicture, and a file without a picture fails to open.
    if (!_pictures.Open(AVMEDIA_TYPE_VIDEO) || !(_next = _pictures.Next())) return false;
    _width = _next->width;
    _height = _next->height;
    return true;
  }

  int Width() const override { return _width; }
  int Height() const override { return _height; }

  std::unique_ptr<SoundReader> OpenSound() override {
    StreamReader sound(_bytes);
    if (!sound.Open(AVMEDIA_TYPE_AUDIO)) return nullptr;
    auto decoded = std::make_unique<DecodedSound>();
    // Left without settings: the first swr_convert_frame takes them from the two frames it is
    // given.
    const Owned<SwrContext> resampler(swr_alloc());
    while (const Owned<AVFrame> frame = sound.Next()) {
      // A new frame each time has no buffer yet, so the resampler allocates one that fits the
      // output.
      const Owned<AVFrame> converted(av_frame_alloc());
      converted->format = AV_SAMPLE_FMT_FLT;
      converted->sample_rate = SoundReader::kRate;
      av_channel_layout_default(&converted->ch_layout, 2);
      // A failure here ends the sound early but keeps what was converted so far.
      if (swr_convert_frame(resampler.get(), converted.get(), frame.get()) < 0) break;
      // The packed float format interleaves left and right, which is the layout of a vec2, and
      // nb_samples counts such pairs.
      const auto* first = reinterpret_cast<const glm::vec2*>(converted->data[0]);
      decoded->frames.insert(decoded->frames.end(), first, first + converted->nb_samples);
    }
    return decoded;
  }

  // Writes the latest picture due by the given time, as tightly packed RGBA. It returns false and
  // leaves the pixels alone if no new one is due. Time only moves forward, as frames passed are
  // gone.
  bool DecodePicture(double seconds, std::span<uint8_t> pixels) override {
    Owned<AVFrame> due;
    while (_next && _pictures.TimeOf(*_next) <= seconds) due = std::exchange(_next, _pictures.Next());
    if (!due) return false;
    // The call either returns the old scaler or frees it and makes another, so ownership is given
    // up first. A later frame of another size is still scaled to the first one's.
    _scaler.reset(sws_getCachedContext(_scaler.release(), due->width, due->height,
                                       static_cast<AVPixelFormat>(due->format), _width, _height, AV_PIX_FMT_RGBA,
                                       SWS_BILINEAR, nullptr, nullptr, nullptr));
    // The scaler writes past the end of a row, so it gets a padded frame of its own.
    if (!_scaler || sws_scale_frame(_scaler.get(), _rgba.get(), due.get()) < 0) return false;
    const size_t rowSize = static_cast<size_t>(_width) * 4;
    for (int row = 0; row < _height; ++row) {
      // Rows in the padded frame start linesize bytes apart, which can exceed the width times 4,
      // so they are copied one by one. The span must hold width times height times 4 bytes.
      std::memcpy(pixels.subspan(rowSize * static_cast<size_t>(row), rowSize).data(),
                  _rgba->data[0] + row * _rgba->linesize[0], rowSize);
    }
    return true;
  }

 private:
  std::shared_ptr<const std::string> _bytes;
  StreamReader _pictures;
  // The first picture not yet due, or null after the last.
  Owned<AVFrame> _next;
  Owned<SwsContext> _scaler;
  // Starts without a buffer; the first scaling allocates it and later ones reuse it.
  Owned<AVFrame> _rgba{av_frame_alloc()};
  int _width = 0;
  int _height = 0;
};

}  // namespace

std::unique_ptr<VideoDecoder> OpenVideoDecoder(std::shared_ptr<const std::string> bytes) {
  // This level holds for the whole process, not just for this decoder.
  av_log_set_level(AV_LOG_QUIET);
  auto decoder = std::make_unique<Mp4Decoder>(std::move(bytes));
  return decoder->Open() ? std::move(decoder) : nullptr;
}

}  // namespace engine

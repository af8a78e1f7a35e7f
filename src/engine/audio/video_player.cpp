/*
 * Takes a video from its address to the screen, driven by OnUpdate. Prepare starts the fetch,
 * FinishPreparing reads the length and opens a decoder once the bytes are there, and from then on
 * Advance moves the position that Draw shows. A known length is what marks the video as prepared.
 */
#include "engine/audio/video_player.h"

#include "engine/assets/web_request.h"
#include "engine/audio/audio_mixer.h"
#include "engine/audio/media_length.h"
#include "engine/audio/voice.h"
#include "engine/base/text.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/screen.h"
#include "engine/scene/world.h"

namespace engine {

// Defined here because the header only declares the types that the unique pointers must be able to
// delete.
VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Describe(Fields& fields) {
  Renderer::Describe(fields);
  FIELDS(fields, url, mute);
}

void VideoPlayer::Prepare() {
  // Without a length IsPlaying is false, which lets OnUpdate reach FinishPreparing. `_playing` is
  // left alone, so a Play during the fetch takes effect once the length is known.
  _length.reset();
  _position = 0;
  _voice.reset();
  _preparing = true;
  if (url.starts_with('/')) {
    _request.reset();
  } else {
    _request = WebRequest::Get(Contains(url, "://") ? url : fmt::format("{}/{}", LocalWeb::kContentUrl, url));
  }
}

void VideoPlayer::Play() {
  if (!IsPrepared() && !_preparing) Prepare();
  _playing = _shown = true;
}

void VideoPlayer::Pause() {
  _playing = false;
  // The position stays, and Advance starts a new voice from there.
  _voice.reset();
}

void VideoPlayer::Stop() {
  Pause();
  _shown = _preparing = false;
  _request.reset();
  _decoder.reset();
  _picture.reset();
  _length.reset();
  _position = 0;
}

void VideoPlayer::OnDisable() {
  Renderer::OnDisable();
  Stop();
}

void VideoPlayer::OnUpdate() {
  if (IsPlaying()) {
    Advance();
  } else if (_preparing && (!_request || _request->IsDone())) {
    FinishPreparing();
  }
}

void VideoPlayer::FinishPreparing() {
  _preparing = false;
  const auto request = std::exchange(_request, nullptr);
  if (request && request->HasError()) return Fail(request->Error());
  const auto bytes = std::make_shared<std::string>(request ? request->Body() : LocalWeb::FileResponse("/", url).body);
  _length = VideoLength(*bytes);
  if (!_length) return Fail("it is not an MP4 video");
  if (const auto& openVideo = Slot<MediaDevices>().openVideo) {
    _decoder = openVideo(bytes);
    if (!_decoder) return Fail("it cannot be decoded");
    _picture = std::make_shared<Texture>(_decoder->Width(), _decoder->Height());
  }
  prepareCompleted();
}

void VideoPlayer::Fail(std::string_view reason) {
  // Stopping comes first, so that a handler may prepare again without having that undone.
  Stop();
  errorReceived(fmt::format("Cannot play {}: {}", url, reason));
}

// The voice keeps the time, heard or not, so that picture and sound stay together.
void VideoPlayer::Advance() {
  const float gain = mute ? 0 : 1;
  if (!_voice) {
    std::unique_ptr<SoundReader> sound = _decoder && Slot<MediaDevices>().audio ? _decoder->OpenSound() : nullptr;
    // The start is set back by what was already played: at clock time 100 and position 12 it is
    // 88.
    _voice = std::make_unique<Voice>(std::move(sound), Length(), AudioTime() - _position, gain, false);
  }
  _voice->Adjust(gain, false);
  _position = _voice->Position();
  if (!_voice->HasEnded()) return;
  // The voice is dropped before the event, as a handler may stop or prepare the player anew.
  Pause();
  endReached();
}

void VideoPlayer::Draw(DrawList& list) {
  if (!_shown) return;
  const Vec2 screen = Screen::Size();
  list.SetTransform(Mat4(1));
  list.DrawBox({0, 0, screen.x, screen.y}, {.color = Color::Black()});
  if (!_decoder) return;
  const std::span<Pixel> pixels = _picture->Raw();
  if (_decoder->DecodePicture(_position, {reinterpret_cast<uint8_t*>(pixels.data()), pixels.size_bytes()})) {
    _picture->Apply();
  }
  // A 1280x720 picture on a 1080x1920 screen becomes 607.5 high and begins at 656.25.
  const float height = screen.x * _picture->Size().y / _picture->Size().x;
  list.DrawPicture(*_picture, {0, (screen.y - height) / 2, screen.x, height});
}

}  // namespace engine

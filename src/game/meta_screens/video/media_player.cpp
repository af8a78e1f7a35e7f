#include "game/meta_screens/video/media_player.h"

#include "engine/audio/video_player.h"
#include "engine/base/device.h"
#include "game/app_core/time/time_manager.h"
#include "game/profile/local_profile_data.h"

namespace game {
namespace {

constexpr int kSortingOrder = 1;

void SetWatching(bool watching) {
  Slot<Device>().screenMaySleep = !watching;
  if (const auto clock = TimeManager::Instance()) clock->CanCheckConnection = !watching;
}

}  // namespace

Ref<MediaPlayer> MediaPlayer::Instance() { return Slot<Ref<MediaPlayer>>(); }

void MediaPlayer::OnCreate() {
  if (Instance()) return Destroy(object);
  Slot<Ref<MediaPlayer>>() = this;
  KeepAcrossLoads(object);

  _player = object->AddComponent<VideoPlayer>();
  _player->sortingOrder = kSortingOrder;
  _player->errorReceived.Add(this, [this](const std::string& message) { ErrorReceived(message); });
  _player->prepareCompleted.Add(this, [this] { StartRoutine(StartPlayback()); });
  _player->endReached.Add(this, [this] {
    EndReached();
    Stop();
  });
}

void MediaPlayer::PlayNew(const std::string& url, Action callback) {
  _callback = std::move(callback);
  _player->mute = !Profile().IsMusicEnabled;
  if (_player->url == url) _player->Stop();
  _player->url = url;
  _player->Prepare();
}

Routine MediaPlayer::StartPlayback() {
  Play();
  while (!IsPlaying()) co_await NextFrame();
  std::exchange(_callback, {})();
}

void MediaPlayer::Play() {
  _player->Play();
  SetWatching(true);
}

void MediaPlayer::Pause() {
  _player->Pause();
  SetWatching(false);
}

void MediaPlayer::Stop() {
  Pause();
  _player->Stop();
}

bool MediaPlayer::IsPlaying() const { return _player->IsPlaying(); }

double MediaPlayer::Time() const { return _player->Position(); }

}  // namespace game

/*
 * Plays a clip on request by handing its state to a Playback and advancing that only while a flag
 * is set. Both ways of playing meet in Begin, while rewinding and disabling go through Stop.
 */
#include "engine/animation/clip_player.h"

#include "engine/animation/playback.h"

namespace engine {

ClipPlayer::ClipPlayer() : _playback(std::make_unique<Playback>()) {}
ClipPlayer::~ClipPlayer() = default;

void ClipPlayer::Describe(Fields& fields) {
  AnimationPlayer::Describe(fields);
  FIELDS(fields, playOnEnable);
  METHODS(fields, Play, PlayClip, Stop);
}

void ClipPlayer::Play() {
  if (!States().empty()) Begin(States().front());
}

void ClipPlayer::PlayClip(const std::string& name) {
  if (const StatePtr state = RequireState(name)) Begin(state);
}

void ClipPlayer::Begin(StatePtr state) {
  // Set before Start, whose first pose may run code that calls Stop. Setting it afterwards would
  // undo that stop.
  _playing = true;
  _playback->Start(object, state, state->clip.loop);
}

void ClipPlayer::Stop() {
  _playing = false;
  _playback->Stop();
}

void ClipPlayer::Rewind() { Stop(); }

void ClipPlayer::OnEnable() {
  AnimationPlayer::OnEnable();
  if (playOnEnable) Play();
}

void ClipPlayer::OnDisable() {
  AnimationPlayer::OnDisable();
  Stop();
}

void ClipPlayer::Animate(float seconds) {
  if (!_playing) return;
  _playback->Advance(seconds * _playback->State()->speed);
  if (_playback->HasFinished()) _playing = false;
}

}  // namespace engine

/*
 * Animates a figure of sprites through a Playback, with a queue of animations to follow the
 * current one. Each sprite's first colour and picture name are noted once, and tints and looks are
 * worked out from those notes, not from what the sprites show now. Animate falls back on the first
 * state whenever nothing is playing.
 */
#include "engine/animation/cutout_rig.h"

#include "engine/animation/playback.h"
#include "engine/graphics/sprite_renderer.h"

namespace engine {

// A sprite as the scene gave it.
struct CutoutRig::Part {
  Ref<SpriteRenderer> renderer;
  Color color;
  std::string picture;
};

CutoutRig::CutoutRig() : _playback(std::make_unique<Playback>()) {}
CutoutRig::~CutoutRig() = default;

void CutoutRig::Describe(Fields& fields) {
  AnimationPlayer::Describe(fields);
  FIELDS(fields, looks);
  fields.Add("look", _look);
}

void CutoutRig::OnCreate() {
  // Noted before the look below replaces any picture.
  Parts();
  if (!_look.empty()) SetLook(_look);
}

std::vector<CutoutRig::Part>& CutoutRig::Parts() {
  if (!_parts.empty()) return _parts;
  for (const Ref<SpriteRenderer>& renderer : GetComponentsInChildren<SpriteRenderer>(Search::IncludeInactive)) {
    _parts.push_back({renderer, renderer->color, renderer->sprite ? renderer->sprite->name : ""});
  }
  return _parts;
}

float CutoutRig::SetAnimation(const std::string& name, bool loop) {
  const StatePtr state = RequireState(name);
  // An unknown name leaves the current animation and the queue as they were.
  if (!state) return 0;
  _queue.clear();
  _playback->Start(object, state, loop);
  return state->clip.length;
}

void CutoutRig::AddAnimation(const std::string& name, bool loop) {
  if (!_playback->State()) {
    SetAnimation(name, loop);
  } else if (const StatePtr state = RequireState(name)) {
    _queue.push_back({state, loop});
  }
}

std::string CutoutRig::CurrentAnimation() const { return _playback->State() ? _playback->State()->name : ""; }

void CutoutRig::SetTint(Color tint) {
  _tint = tint;
  for (const Part& part : Parts()) {
    // Starts from the noted colour, so tints do not pile up: halving twice still gives half.
    if (part.renderer) part.renderer->color = part.color * tint;
  }
}

void CutoutRig::SetLook(const std::string& look) {
  _look = look;
  const std::string variables = looks.Get(look, look);
  for (const Part& part : Parts()) {
    // A sprite that the game fills, such as a carried item, has no picture in the scene.
    if (!part.renderer || part.picture.empty()) continue;
    // Drops the variables the picture came with: "arm?skin=red" becomes "arm", ready for those of
    // the look.
    const std::string plain = part.picture.substr(0, part.picture.find('?'));
    if (PicturePtr picture = Picture::Find(plain + "?" + variables)) part.renderer->sprite = std::move(picture);
  }
}

void CutoutRig::Rewind() {
  _queue.clear();
  _playback->Stop();
}

void CutoutRig::Animate(float seconds) {
  if (States().empty()) return;
  if (!_playback->State()) _playback->Start(object, States().front(), true);
  // Taken before advancing: at 2.3 passes it is 3, so a looping animation gives way to the queue
  // at the end of its third pass.
  const float passEnd = std::floor(_playback->NormalizedTime()) + 1;
  _playback->Advance(seconds * _playback->State()->speed);
  if (_queue.empty() || !(_playback->HasFinished() || _playback->NormalizedTime() >= passEnd)) return;
  // Copied and removed first, since Start may run code that changes the queue.
  const Queued next = _queue.front();
  _queue.pop_front();
  _playback->Start(object, next.state, next.loop);
}

}  // namespace engine

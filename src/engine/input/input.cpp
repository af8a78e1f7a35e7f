#include "engine/input/input.h"

namespace engine {
namespace {

// How far one notch of the wheel spreads the two fingers, which are shown this far from the pointer.
constexpr float kPinchPerNotch = 40;
constexpr float kPinchReach = 150;
// A pinch is played out over a few frames, so that zooming glides.
constexpr float kPinchSharePerFrame = 0.3f;
constexpr float kLeastPinchStep = 2;

}  // namespace

std::span<const Touch> Input::Touches() const { return _touchesCaptured ? std::span<const Touch>() : _touches; }

bool Input::KeyWentDown(Key key) const { return captures == 0 && std::ranges::count(_keys, key) > 0; }

void Input::ConsumeKey(Key key) { std::erase(_keys, key); }

void Input::PointerDown(Vec2 position) { _pointerChanges.push_back({TouchPhase::Began, position}); }

void Input::PointerMove(Vec2 position) { _pointerChanges.push_back({TouchPhase::Moved, position}); }

void Input::PointerUp(Vec2 position) { _pointerChanges.push_back({TouchPhase::Ended, position}); }

void Input::PointerCancel() {
  _pointerChanges.push_back(
      {TouchPhase::Canceled, _pointerChanges.empty() ? _position : _pointerChanges.back().position});
}

void Input::Wheel(float notches) { _fedWheel += notches; }

void Input::KeyDown(Key key) {
  _fedKeys.push_back(key);
  if (key != Key::Back) _fedText += static_cast<char>(key);
}

void Input::TypeText(std::string_view text) { _fedText += text; }

bool Input::IsIdle() const {
  return _pointerChanges.empty() && _fedKeys.empty() && _fedText.empty() && _fedWheel == 0 && _pinchLeft == 0;
}

void Input::BeginFrame(float seconds) {
  _keys = std::exchange(_fedKeys, {});
  _typed = std::exchange(_fedText, {});
  _wheel = std::exchange(_fedWheel, 0);
  _touches.clear();
  // The game sees a touch from its start to its end, or not at all.
  if (!_held) _touchesCaptured = captures > 0;
  AdvancePointer(seconds);
  AdvancePinch(seconds);
}

void Input::ConsumeWheel() {
  _wheel = 0;
  _pinchLeft = 0;
  if (!_pointer) _touches.clear();
}

void Input::AdvancePointer(float seconds) {
  const Vec2 before = _position;
  std::optional<TouchPhase> edge;
  while (!edge && !_pointerChanges.empty()) {
    const PointerChange change = _pointerChanges.front();
    const bool isEdge = change.phase != TouchPhase::Moved && (change.phase == TouchPhase::Began) != _held;
    // The last stretch of a drag gets a frame of its own before the release.
    if (isEdge && _held && _position != before) break;
    _pointerChanges.pop_front();
    _position = change.position;
    if (isEdge) edge = change.phase;
  }

  _pointer.reset();
  if (!edge && !_held) return;
  if (edge) _held = edge == TouchPhase::Began;
  const Vec2 delta = edge == TouchPhase::Began ? Vec2(0) : _position - before;
  const TouchPhase phase = edge.value_or(delta == Vec2(0) ? TouchPhase::Stationary : TouchPhase::Moved);
  _pointer = Touch{0, phase, _position, delta, seconds};
  _touches.push_back(*_pointer);
}

void Input::AdvancePinch(float seconds) {
  _pinchLeft = _pointer ? 0 : _pinchLeft + _wheel * kPinchPerNotch;
  if (_pinchLeft == 0) return;

  float step =
      std::copysign(std::clamp(std::abs(_pinchLeft) * kPinchSharePerFrame, kLeastPinchStep, kPinchReach), _pinchLeft);
  if (std::abs(_pinchLeft - step) < kLeastPinchStep || std::abs(step) > std::abs(_pinchLeft)) step = _pinchLeft;
  _pinchLeft -= step;
  _touches.push_back({1, TouchPhase::Moved, _position - Vec2(kPinchReach, 0), {-step / 2, 0}, seconds});
  _touches.push_back({2, TouchPhase::Moved, _position + Vec2(kPinchReach, 0), {step / 2, 0}, seconds});
}

}  // namespace engine

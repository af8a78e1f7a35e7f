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

std::span<const Touch> Input::Touches() const { return touchesCaptured_ ? std::span<const Touch>() : touches_; }

bool Input::KeyWentDown(Key key) const { return captures == 0 && std::ranges::count(keys_, key) > 0; }

void Input::ConsumeKey(Key key) { std::erase(keys_, key); }

void Input::PointerDown(Vec2 position) { pointerChanges_.push_back({TouchPhase::Began, position}); }

void Input::PointerMove(Vec2 position) { pointerChanges_.push_back({TouchPhase::Moved, position}); }

void Input::PointerUp(Vec2 position) { pointerChanges_.push_back({TouchPhase::Ended, position}); }

void Input::PointerCancel() {
  pointerChanges_.push_back(
      {TouchPhase::Canceled, pointerChanges_.empty() ? position_ : pointerChanges_.back().position});
}

void Input::Wheel(float notches) { fedWheel_ += notches; }

void Input::KeyDown(Key key) {
  fedKeys_.push_back(key);
  if (key != Key::Back) fedText_ += static_cast<char>(key);
}

void Input::TypeText(std::string_view text) { fedText_ += text; }

bool Input::IsIdle() const {
  return pointerChanges_.empty() && fedKeys_.empty() && fedText_.empty() && fedWheel_ == 0 && pinchLeft_ == 0;
}

void Input::BeginFrame(float seconds) {
  keys_ = std::exchange(fedKeys_, {});
  typed_ = std::exchange(fedText_, {});
  wheel_ = std::exchange(fedWheel_, 0);
  touches_.clear();
  // The game sees a touch from its start to its end, or not at all.
  if (!held_) touchesCaptured_ = captures > 0;
  AdvancePointer(seconds);
  AdvancePinch(seconds);
}

void Input::ConsumeWheel() {
  wheel_ = 0;
  pinchLeft_ = 0;
  if (!pointer_) touches_.clear();
}

void Input::AdvancePointer(float seconds) {
  const Vec2 before = position_;
  std::optional<TouchPhase> edge;
  while (!edge && !pointerChanges_.empty()) {
    const PointerChange change = pointerChanges_.front();
    const bool isEdge = change.phase != TouchPhase::Moved && (change.phase == TouchPhase::Began) != held_;
    // The last stretch of a drag gets a frame of its own before the release.
    if (isEdge && held_ && position_ != before) break;
    pointerChanges_.pop_front();
    position_ = change.position;
    if (isEdge) edge = change.phase;
  }

  pointer_.reset();
  if (!edge && !held_) return;
  if (edge) held_ = edge == TouchPhase::Began;
  const Vec2 delta = edge == TouchPhase::Began ? Vec2(0) : position_ - before;
  const TouchPhase phase = edge.value_or(delta == Vec2(0) ? TouchPhase::Stationary : TouchPhase::Moved);
  pointer_ = Touch{0, phase, position_, delta, seconds};
  touches_.push_back(*pointer_);
}

void Input::AdvancePinch(float seconds) {
  pinchLeft_ = pointer_ ? 0 : pinchLeft_ + wheel_ * kPinchPerNotch;
  if (pinchLeft_ == 0) return;

  float step =
      std::copysign(std::clamp(std::abs(pinchLeft_) * kPinchSharePerFrame, kLeastPinchStep, kPinchReach), pinchLeft_);
  if (std::abs(pinchLeft_ - step) < kLeastPinchStep || std::abs(step) > std::abs(pinchLeft_)) step = pinchLeft_;
  pinchLeft_ -= step;
  touches_.push_back({1, TouchPhase::Moved, position_ - Vec2(kPinchReach, 0), {-step / 2, 0}, seconds});
  touches_.push_back({2, TouchPhase::Moved, position_ + Vec2(kPinchReach, 0), {step / 2, 0}, seconds});
}

}  // namespace engine

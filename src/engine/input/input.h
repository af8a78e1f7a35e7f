#pragma once

#include "engine/base/geometry.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

// A finger on the screen during one frame. Positions are screen points, y up.
struct Touch {
  int fingerId = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position{0};
  Vec2 deltaPosition{0};
  float deltaTime = 0;
};

// Each has the value of the control character that stands for it in the typed text.
enum class Key : char {
  SelectAll = 1,
  Left,
  Right,
  Home,
  End,
  Delete,
  Backspace = '\b',
  Enter = '\n',
  Back = '\x1b',
};

// The touches and keys of the current frame, reached as Slot<Input>(). The mouse is touch 0, reported in every frame
// in which its button is held, and the wheel is a pinch of two more fingers unless a widget takes it.
class Input {
 public:
  // What the game reads. While an exclusive canvas shows, there are no touches and no keys.
  std::span<const Touch> Touches() const;
  int TouchCount() const { return static_cast<int>(Touches().size()); }
  // True for the whole frame in which the key went down, unless it was consumed.
  bool KeyWentDown(Key key) const;
  void ConsumeKey(Key key);
  Vec2 PointerPosition() const { return _position; }

  // What the window, or whoever plays in its place, feeds. It shows in the next frames, in order: a press and its
  // release never share a frame.
  void PointerDown(Vec2 position);
  void PointerMove(Vec2 position);
  void PointerUp(Vec2 position);
  // Ends a press without a tap, as when the window loses the focus.
  void PointerCancel();
  // Positive notches zoom in, or scroll up.
  void Wheel(float notches);
  void KeyDown(Key key);
  void TypeText(std::string_view text);
  // Whether everything fed so far has been reported.
  bool IsIdle() const;

  // What the interface reads.
  void BeginFrame(float seconds);
  const std::optional<Touch>& Pointer() const { return _pointer; }
  float WheelNotches() const { return _wheel; }
  void ConsumeWheel();
  // Like KeyWentDown, but also for an exclusive canvas.
  bool KeyWentDownForOverlay(Key key) const { return std::ranges::count(_keys, key) > 0; }
  // The characters typed in this frame, and in their places the keys other than Back.
  const std::string& TypedText() const { return _typed; }

  // The number of exclusive canvases showing.
  int captures = 0;

 private:
  struct PointerChange {
    TouchPhase phase;
    Vec2 position;
  };

  void AdvancePointer(float seconds);
  void AdvancePinch(float seconds);

  std::deque<PointerChange> _pointerChanges;
  std::vector<Key> _fedKeys;
  std::string _fedText;
  float _fedWheel = 0;

  Vec2 _position{0};
  bool _held = false;
  bool _touchesCaptured = false;
  std::optional<Touch> _pointer;
  std::vector<Touch> _touches;
  std::vector<Key> _keys;
  std::string _typed;
  float _wheel = 0;
  float _pinchLeft = 0;
};

}  // namespace engine

#pragma once

#include "engine/animation/curve.h"

// Clips and states as they are once read; docs/animation-and-assets.md gives their written form.
namespace engine {

// What a track moves. Field is a field of a component, written "Type.field".
NAMED_ENUM(TrackKind, X, Y, Z, RotationX, RotationY, Rotation, ScaleX, ScaleY, Scale, Alpha, Color, Picture, Active,
           Field);

// One property of one object over a stretch of a clip.
struct AnimationTrack {
  // Numbers and colours blend; a text holds until the next key.
  using Value = std::variant<float, Color, std::string>;

  Value At(float seconds) const;

  std::string target;  // names of objects, each below the one before, joined by slashes; empty for the player's own
  TrackKind kind = TrackKind::X;
  std::string field;
  Keys keys;
  std::vector<Value> values;
  float start = 0;
  float length = 0;
  int passes = 1;
};

struct AnimationEvent {
  float time = 0;
  std::string call;
};

struct AnimationClip {
  std::string name;
  float length = 0;
  bool loop = false;
  std::vector<AnimationTrack> tracks;  // in order of start
  std::vector<AnimationEvent> events;  // in order of time
};

// A test of an animator's parameters: it holds when all the terms of one alternative do.
struct AnimatorCondition {
  enum class Comparison { Equal, NotEqual, Above, Below };
  struct Term {
    bool Holds(float value) const;

    std::string parameter;
    Comparison comparison = Comparison::NotEqual;
    float operand = 0;
  };

  AnimatorCondition() = default;
  // Throws FormatError.
  explicit AnimatorCondition(std::string_view text);

  bool IsEmpty() const { return alternatives.empty(); }
  bool Mentions(std::string_view parameter) const;

  std::vector<std::vector<Term>> alternatives;
};

struct AnimatorTransition {
  std::string to;
  AnimatorCondition when;
  float exitTime = 0;  // in passes of the clip
};

struct AnimationState {
  std::string name;
  AnimationClip clip;
  int layer = 0;
  float speed = 1;
  std::string speedParameter;
  // Leaves what earlier states changed, in place of putting it back.
  bool keep = false;
  // Enters the state from any other when it becomes true.
  AnimatorCondition entry;
  // The state lasts only while `entry` holds.
  bool lastsWhileTrue = false;
  std::vector<AnimatorTransition> transitions;
  std::vector<Json> behaviours;
  std::string onEnter;
  std::string onExit;
};

using AnimationStates = std::vector<std::shared_ptr<const AnimationState>>;

}  // namespace engine

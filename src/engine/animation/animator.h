#pragma once

#include "engine/animation/animation_player.h"
#include "engine/base/slot.h"

namespace engine {

class Animator;

// Where an animator stands.
struct AnimatorStateInfo {
  bool IsName(std::string_view other) const { return name == other; }

  std::string name;
  float length = 0;          // in seconds
  float normalizedTime = 0;  // passes played; it goes on rising after 1
  bool loop = false;
};

// Code attached to a state, as <State behaviour="Name"> or <Behaviour type="Name" setting="..."/>. Each animator has
// instances of its own. Register a subclass with StateBehaviours::Add<T>().
class StateBehaviour : public Tracked {
 public:
  virtual void Describe(Fields&) {}
  virtual void OnStateEnter(Animator& /*animator*/, const AnimatorStateInfo& /*state*/) {}
  virtual void OnStateUpdate(Animator& /*animator*/, const AnimatorStateInfo& /*state*/) {}
  virtual void OnStateExit(Animator& /*animator*/, const AnimatorStateInfo& /*state*/) {}
};

// The state behaviours that content can name.
class StateBehaviours {
 public:
  template <class T>
  static void Add() {
    Slot<StateBehaviours>()._makers.GetOrAdd(TypeName(typeid(T))) = []() -> StateBehaviour* { return new T(); };
  }
  // Null for an unknown name.
  static std::shared_ptr<StateBehaviour> Make(std::string_view name);

 private:
  OrderedMap<std::string, StateBehaviour* (*)()> _makers;
};

// A state machine of animations, driven by named parameters. Parameters need no declaration, and one that no state
// listens to is ignored. What is asked takes effect in the frame's animation step, also when asked while inactive.
// Disabling the component pauses it; deactivating its object resets it, unless `keepState` is set.
class Animator : public AnimationPlayer {
 public:
  Animator();
  ~Animator() override;
  void Describe(Fields& fields) override;

  void SetTrigger(const std::string& name);
  void ResetTrigger(const std::string& name);
  void SetBool(const std::string& name, bool value);
  void SetInteger(const std::string& name, int value);
  void SetFloat(const std::string& name, float value);
  float GetFloat(const std::string& name) const;

  // Goes to a state, unless it is already there.
  void Play(const std::string& state);
  // Plays a state from a share of its length, also if it is already there.
  void PlayAt(const std::string& state, float normalizedTime);
  // Plays the layer's current state again.
  void Restart(int layer = 0, float normalizedTime = 0);

  AnimatorStateInfo CurrentState(int layer = 0) const;
  // Whether the layer will change state in the next animation step.
  bool IsInTransition(int layer = 0) const;
  // False while its object is inactive.
  bool IsReady() const { return IsActiveInHierarchy(); }

  bool keepState = false;

 protected:
  void OnDisable() override;
  void Animate(float seconds) override;
  void Rewind() override;

 private:
  class Machine;
  struct Parameter {
    float value = 0;
    bool isTrigger = false;
    int setAt = 0;  // orders the settings
  };

  void SetParameter(const std::string& name, float value, bool isTrigger);
  Parameter ParameterOf(const std::string& name) const;
  const std::vector<std::shared_ptr<Machine>>& Machines() const;
  std::shared_ptr<Machine> MachineOf(int layer) const;

  OrderedMap<std::string, Parameter> _parameters;
  int _settings = 0;
  mutable std::vector<std::shared_ptr<Machine>> _machines;
  mutable bool _machinesMade = false;
};

}  // namespace engine

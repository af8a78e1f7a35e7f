/*
 * Runs one state machine for each layer of the player's states. The setters and Play only record
 * what is wanted; the machines act on it in Animate, where a request goes first, then entry
 * conditions, then transitions, then the end of a held condition. Parameters carry a rising number
 * that tells when they were set, which orders the entry conditions and lets each machine remember
 * the triggers it has used. Callbacks may reset a machine in the middle of a change, so it looks
 * at its current state again after calling them.
 */
#include "engine/animation/animator.h"

#include "engine/animation/playback.h"
#include "engine/base/log.h"

namespace engine {
namespace {

// Bounds the changes of state in one step, since transitions may form a circle.
constexpr int kMostChangesInAStep = 8;

}  // namespace

std::shared_ptr<StateBehaviour> StateBehaviours::Make(std::string_view name) {
  const auto make = Slot<StateBehaviours>()._makers.Get(name);
  return std::shared_ptr<StateBehaviour>(make ? make() : nullptr);
}

// The states of one layer, of which one is current.
class Animator::Machine {
 public:
  Machine(Animator& animator, int layerIndex) : layer(layerIndex), _animator(animator) {}

  // Takes the animator's states, none of them entered yet.
  void Reset() {
    _playback.Stop();
    // A null current state is also how a change in progress notices the reset.
    _current = nullptr;
    _request.reset();
    _nodes.clear();
    for (const StatePtr& state : _animator.States()) {
      if (state->layer == layer) _nodes.push_back(MakeNode(state));
    }
  }

  // A later request replaces one that has not been served yet.
  void Request(const std::string& state, float normalizedTime) { _request = {NodeNamed(state), normalizedTime}; }

  // The state that is current, or will be once the request is served.
  std::string Destination() const { return _request ? _request->node->state->name : Info().name; }

  AnimatorStateInfo Info() const {
    if (_nodes.empty()) return {};
    // Before the first step this tells of the first state, where the layer starts unless something
    // else is asked for.
    const AnimationState& state = *(_current ? _current : _nodes.front())->state;
    return {state.name, state.clip.length, _playback.NormalizedTime(), state.clip.loop};
  }

  // Looks for a change by the same rules as Settle, but uses no trigger up, so asking has no
  // effect on the outcome.
  bool WillChange() const { return _request || (_current && NextChange()); }

  void Advance(float seconds) {
    if (_nodes.empty()) return;
    if (!_current && !_request) _request = {_nodes.front()};
    // Settling first lets parameters set since the last step show in this one; settling again
    // after the playback lets a clip that has just ended move on without waiting a step.
    Settle();
    // The copy keeps the node alive if a callback resets the machine.
    const NodePtr node = _current;
    if (!node) return;
    const Parameter rate = _animator.ParameterOf(node->state->speedParameter);
    // A parameter that was never set counts as 1, since its value of 0 would stop the state. A
    // speed of 2 with the parameter at 0.5 plays at the normal rate.
    _playback.Advance(seconds * node->state->speed * (rate.setAt > 0 ? rate.value : 1));
    if (node == _current) Notify(*node, &StateBehaviour::OnStateUpdate);
    Settle();
  }

  const int layer;

 private:
  struct Node {
    StatePtr state;
    AnimatorCondition entry;
    bool lastsWhileTrue = false;
    std::vector<std::shared_ptr<StateBehaviour>> behaviours;
    // Its entry condition has led here, and has to turn false before it does so again.
    bool served = false;
  };
  using NodePtr = std::shared_ptr<Node>;
  using Terms = std::vector<AnimatorCondition::Term>;

  // `cause` points at the terms that led here, inside the condition of a node or transition, and
  // is null if no condition did.
  struct Change {
    NodePtr node;
    float normalizedTime = 0;
    const Terms* cause = nullptr;
  };

  NodePtr MakeNode(const StatePtr& state) const {
    auto node = std::make_shared<Node>(state, state->entry, state->lastsWhileTrue);
    // A state without a condition gets its own name as one, so that setting a parameter "Walk" can
    // lead to the state "Walk". If a condition in the layer already mentions that name, the
    // parameter has another use and the state is left without.
    if (node->entry.IsEmpty() && !IsListenedTo(state->name)) {
      node->entry.alternatives = {{{state->name}}};
      node->lastsWhileTrue = true;
    }
    for (const Json& settings : state->behaviours) {
      // The states are shared and constant, so what belongs to one animator, such as its
      // behaviours, lives in the node.
      node->behaviours.push_back(StateBehaviours::Make(settings["type"].Text()));
      ReadJson(settings, *node->behaviours.back());
    }
    return node;
  }

  bool IsListenedTo(std::string_view parameter) const {
    return std::ranges::any_of(_animator.States(), [&](const StatePtr& state) {
      const auto mentions = [&](const AnimatorTransition& transition) { return transition.when.Mentions(parameter); };
      return state->layer == layer &&
             (state->entry.Mentions(parameter) || std::ranges::any_of(state->transitions, mentions));
    });
  }

  NodePtr NodeNamed(std::string_view name) const {
    const auto found = std::ranges::find_if(_nodes, [&](const NodePtr& node) { return node->state->name == name; });
    return found == _nodes.end() ? nullptr : *found;
  }

  // Each layer uses a trigger up for itself.
  Parameter Read(const std::string& name) const {
    Parameter parameter = _animator.ParameterOf(name);
    // A trigger is recognised as used by the number of its setting. One set as number 3 and used
    // reads as 0 until it is set again, which gives it a higher number.
    if (parameter.isTrigger && _usedTriggers.Get(name) == parameter.setAt) parameter.value = 0;
    return parameter;
  }

  // The first alternative that holds, or null.
  const Terms* Holding(const AnimatorCondition& condition) const {
    for (const Terms& terms : condition.alternatives) {
      if (std::ranges::all_of(terms, [&](const auto& term) { return term.Holds(Read(term.parameter).value); })) {
        return &terms;
      }
    }
    return nullptr;
  }

  bool HasTrigger(const Terms& terms) const {
    return std::ranges::any_of(terms, [&](const auto& term) { return Read(term.parameter).isTrigger; });
  }

  int LastSetAt(const Terms& terms) const {
    // A group of terms counts as brought about when the last of its parameters was set: settings 2
    // and 5 give 5.
    int last = 0;
    for (const auto& term : terms) last = std::max(last, Read(term.parameter).setAt);
    return last;
  }

  // Entry conditions are served in the order in which they were brought about, so the last one asked for stays.
  std::optional<Change> NextEntry() const {
    std::optional<Change> first;
    for (const NodePtr& node : _nodes) {
      const Terms* terms = Holding(node->entry);
      // A condition may hold although none of its parameters was ever set, for instance one that
      // wants a value of 0. That does not count as asking for the state.
      if (!terms || LastSetAt(*terms) == 0) continue;
      // A condition without a trigger can hold for many steps, so it leads to its state once. A
      // trigger is used up instead, and may therefore start the current state again.
      if (!HasTrigger(*terms) && (node->served || node == _current)) continue;
      // Of conditions brought about at 3 and 7, the one at 3 is served now and the other in the
      // next round of Settle, which leaves the layer in the state of 7.
      if (!first || LastSetAt(*terms) < LastSetAt(*first->cause)) first = {node, 0, terms};
    }
    return first;
  }

  std::optional<Change> NextChange() const {
    if (std::optional<Change> entry = NextEntry()) return entry;
    for (const AnimatorTransition& transition : _current->state->transitions) {
      const Terms* terms = Holding(transition.when);
      // The exit time is counted in passes, so 1 means after one full pass. A transition whose
      // destination is not in this layer is passed over.
      if ((terms || transition.when.IsEmpty()) && _playback.NormalizedTime() >= transition.exitTime) {
        const NodePtr next = NodeNamed(transition.to);
        if (next) return Change{next, 0, terms};
      }
    }
    if (_held && !Holding(_current->entry)) return Change{Fallback()};
    return std::nullopt;
  }

  // Where a state goes whose condition has ended: to another whose condition lasts, or to the first.
  NodePtr Fallback() const {
    // If "Walk" was entered, then "Run" took over and has now ended, this finds "Walk" again as
    // long as its condition still holds.
    for (const NodePtr& node : _nodes) {
      if (node->lastsWhileTrue && node->served && Holding(node->entry)) return node;
    }
    return _nodes.front();
  }

  void Settle() {
    // Changes beyond the limit wait for the next Settle. The activity test stops the loop when a
    // callback has deactivated the animator.
    for (int i = 0; i < kMostChangesInAStep && _animator.IsActiveAndEnabled(); ++i) {
      for (const NodePtr& node : _nodes) {
        const Terms* terms = Holding(node->entry);
        // The mark lasts while the condition holds and drops when it fails. A condition that turns
        // true while its state is already current is marked too, so it does not pull the layer
        // back after the state is left.
        node->served = terms && !HasTrigger(*terms) && (node->served || node == _current);
      }
      // Taken out before it is served, so that a request made by a callback during the change is
      // kept for the next round.
      std::optional<Change> change = std::exchange(_request, std::nullopt);
      if (!change && _current) change = NextChange();
      if (!change) return;
      Make(*change);
    }
  }

  // A callback that deactivates the object resets the machine, which ends the change.
  void Make(const Change& change) {
    // Done before the callbacks, for two reasons: a trigger still unused would cause the same
    // change again, and a reset could free the terms that `cause` points at.
    if (change.cause) {
      for (const auto& term : *change.cause) _usedTriggers.Set(term.parameter, Read(term.parameter).setAt);
    }
    if (const NodePtr left = _current) {
      Notify(*left, &StateBehaviour::OnStateExit);
      CallFromAnimation(_animator.object, left->state->onExit);
      if (_current != left) return;
    }
    const NodePtr node = _current = change.node;
    // Evaluated afresh, because the triggers are used up by now and the exit callbacks may have
    // set parameters.
    const Terms* terms = Holding(node->entry);
    node->served = terms && !HasTrigger(*terms);
    // A state reached by Play while its condition is false is not held, and so does not end at
    // once.
    _held = node->lastsWhileTrue && node->served;
    _playback.Start(_animator.object, node->state, node->state->clip.loop, change.normalizedTime);
    // Tested before each call, since the one before may have reset the machine.
    if (_current == node) Notify(*node, &StateBehaviour::OnStateEnter);
    if (_current == node) CallFromAnimation(_animator.object, node->state->onEnter);
  }

  void Notify(const Node& node, void (StateBehaviour::*step)(Animator&, const AnimatorStateInfo&)) {
    for (const auto& behaviour : node.behaviours) {
      Guarded("a state behaviour", [&] { (*behaviour.*step)(_animator, Info()); });
    }
  }

  Animator& _animator;
  std::vector<NodePtr> _nodes;
  NodePtr _current;
  // The current state ends with its entry condition.
  bool _held = false;
  std::optional<Change> _request;
  OrderedMap<std::string, int> _usedTriggers;
  Playback _playback;
};

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::Describe(Fields& fields) {
  AnimationPlayer::Describe(fields);
  FIELDS(fields, keepState);
  METHODS(fields, SetTrigger, ResetTrigger, Play);
}

void Animator::SetParameter(const std::string& name, float value, bool isTrigger) {
  Parameter& parameter = _parameters.GetOrAdd(name);
  // Setting a bool or number to the value it already has keeps its place in the order, so code may
  // do so every frame. A trigger gets a new number each time, and so does the first setting of any
  // parameter, even to 0.
  if (isTrigger || parameter.setAt == 0 || parameter.value != value) parameter = {value, isTrigger, ++_settings};
}

Animator::Parameter Animator::ParameterOf(const std::string& name) const { return _parameters.Get(name); }

void Animator::SetTrigger(const std::string& name) { SetParameter(name, 1, true); }

void Animator::ResetTrigger(const std::string& name) { SetParameter(name, 0, true); }

void Animator::SetBool(const std::string& name, bool value) { SetParameter(name, value ? 1 : 0, false); }

void Animator::SetInteger(const std::string& name, int value) { SetParameter(name, static_cast<float>(value), false); }

void Animator::SetFloat(const std::string& name, float value) { SetParameter(name, value, false); }

float Animator::GetFloat(const std::string& name) const { return ParameterOf(name).value; }

void Animator::Play(const std::string& name) {
  const StatePtr state = RequireState(name);
  // Compares with the destination and not the current state, so repeated calls before the next
  // step do not replace the request already made.
  if (state && MachineOf(state->layer)->Destination() != name) PlayAt(name, 0);
}

void Animator::PlayAt(const std::string& name, float normalizedTime) {
  if (const StatePtr state = RequireState(name)) MachineOf(state->layer)->Request(name, normalizedTime);
}

void Animator::Restart(int layer, float normalizedTime) {
  // If a request is waiting, its state is the one that is played, from the time given here.
  if (const auto machine = MachineOf(layer)) machine->Request(machine->Destination(), normalizedTime);
}

AnimatorStateInfo Animator::CurrentState(int layer) const {
  const auto machine = MachineOf(layer);
  return machine ? machine->Info() : AnimatorStateInfo();
}

bool Animator::IsInTransition(int layer) const {
  const auto machine = MachineOf(layer);
  return machine && machine->WillChange();
}

// The states are known only once the scene has set all fields, so the machines are made at first need.
const std::vector<std::shared_ptr<Animator::Machine>>& Animator::Machines() const {
  if (_machinesMade) return _machines;
  _machinesMade = true;
  for (const StatePtr& state : States()) {
    // Machines outlive a Rewind, so on a later run only layers that have none yet get one.
    if (std::ranges::find(_machines, state->layer, &Machine::layer) == _machines.end()) {
      _machines.push_back(std::make_shared<Machine>(const_cast<Animator&>(*this), state->layer));
      _machines.back()->Reset();
    }
    for (const AnimatorTransition& transition : state->transitions) {
      const auto isDestination = [&](const StatePtr& to) {
        return to->name == transition.to && to->layer == state->layer;
      };
      // Only reported, since the machine passes over such a transition when it runs.
      if (std::ranges::none_of(States(), isDestination)) {
        LogError(fmt::format("{}: \"{}\" leads to \"{}\", which is no state of its layer", object->Path(), state->name,
                             transition.to));
      }
    }
  }
  return _machines;
}

std::shared_ptr<Animator::Machine> Animator::MachineOf(int layer) const {
  const auto found = std::ranges::find(Machines(), layer, &Machine::layer);
  // A machine stays even if the states have changed and none uses its layer any more, so the layer
  // is looked up among the states as well.
  const bool inUse = std::ranges::find(States(), layer, &AnimationState::layer) != States().end();
  return inUse && found != _machines.end() ? *found : nullptr;
}

void Animator::OnDisable() {
  AnimationPlayer::OnDisable();
  if (!keepState && !IsActiveInHierarchy()) Rewind();
}

void Animator::Rewind() {
  // The counter of settings is not reset: the machines keep their used triggers, and a number
  // given out twice would make a new trigger look used.
  _parameters.Clear();
  for (const auto& machine : _machines) machine->Reset();
  _machinesMade = false;
}

void Animator::Animate(float seconds) {
  // Goes by index and tests again in each round, because a callback may deactivate the animator or
  // cause machines to be added, which can move the vector's contents.
  for (size_t i = 0; i < Machines().size() && IsActiveAndEnabled(); ++i) _machines[i]->Advance(seconds);
}

}  // namespace engine

/*
 * Merges the states that a scene gives in three fields into one list, and enters the player with
 * the AnimationRunner while it is enabled. Setting a field reads all three sources again;
 * subclasses then look states up by name, and Advance hands each active player its time, scaled by
 * its own speed.
 */
#include "engine/animation/animation_player.h"

#include "engine/animation/animation_library.h"
#include "engine/animation/runners.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"

namespace engine {

// The three ways of giving states. A later one replaces the state of its name, so a scene can amend a controller.
struct AnimationPlayer::Sources {
  void Read() {
    AnimationLibrary& library = Slot<AnimationLibrary>();
    states.clear();
    if (!controller.empty()) Add(library.Controller(controller));
    if (!shortStates.empty()) Add(library.ShortStates(shortStates));
    if (!records.IsNull()) Add(library.States(records));
  }

  // States match by name and layer, so two layers may use the same name. A replaced state keeps
  // its place in the list, which matters because an animator's layer starts in its first state.
  void Add(const AnimationStates& added) {
    for (const StatePtr& state : added) {
      const auto same = std::ranges::find_if(
          states, [&](const StatePtr& old) { return old->name == state->name && old->layer == state->layer; });
      if (same == states.end()) {
        states.push_back(state);
      } else {
        *same = state;
      }
    }
  }

  std::string controller;
  std::string shortStates;
  Json records;
  AnimationStates states;
};

AnimationPlayer::AnimationPlayer() : _sources(std::make_unique<Sources>()) {}
AnimationPlayer::~AnimationPlayer() = default;

void AnimationPlayer::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, speed);
  const auto addSource = [&]<class T>(std::string_view name, T& source) {
    fields.Property<T>(
        name, [&source] { return source; },
        [this, &source](T value) {
          // A real change rebuilds the list from all sources in their fixed order, so the order in
          // which the fields are set does not affect the result.
          if (value == source) return;
          source = std::move(value);
          _sources->Read();
        });
  };
  addSource("controller", _sources->controller);
  addSource("states", _sources->shortStates);
  addSource("State", _sources->records);
}

const std::vector<AnimationPlayer::StatePtr>& AnimationPlayer::States() const { return _sources->states; }

AnimationPlayer::StatePtr AnimationPlayer::FindState(std::string_view name) const {
  const auto found = std::ranges::find(States(), name, &AnimationState::name);
  return found == States().end() ? nullptr : *found;
}

AnimationPlayer::StatePtr AnimationPlayer::RequireState(std::string_view name) const {
  StatePtr state = FindState(name);
  if (!state) LogWarning(fmt::format("{} has no animation state \"{}\"", object->Path(), name));
  return state;
}

float AnimationPlayer::ClipLength(std::string_view name) const {
  if (const StatePtr state = FindState(name)) return state->clip.length;
  // A state's name wins over a clip's; among clips, the first in the list counts.
  for (const StatePtr& state : States()) {
    if (state->clip.name == name) return state->clip.length;
  }
  return 0;
}

void AnimationPlayer::OnEnable() { Slot<AnimationRunner>().players.push_back(this); }

void AnimationPlayer::OnDisable() { std::erase(Slot<AnimationRunner>().players, Ref(this)); }

void AnimationRunner::Advance(float seconds) {
  // Walks a copy, since an animation may enable or disable players and so change the list. The
  // test then leaves out those that an earlier one has disabled.
  for (const Ref<AnimationPlayer>& player : std::vector(players)) {
    if (player && player->IsActiveAndEnabled()) {
      Guarded("an animation", [&] { player->Animate(seconds * player->speed); });
    }
  }
}

}  // namespace engine

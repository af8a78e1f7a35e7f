/*
 * Builds the level start, complete and failed events. A caller gets a builder from one of the
 * functions at the end, which fix the event name, and then chains the optional values onto it.
 * LevelEvent holds the shared setters and returns the concrete type, so a chain never loses the
 * setters of its own event.
 */
#pragma once

#include "game/maker_sdk/nexaro_tracking.h"

// The nursery's tracking events. Levels, orders, requests and actions are all reported as levels.
namespace game::TMTracking {

// The values that all three events can carry.
template <class Self>
struct LevelEvent : NexaroTracking::Builder<Self> {
  // Taking the level here means that no event can be built without it.
  LevelEvent(std::string_view eventName, const std::string& level)
      : NexaroTracking::Builder<Self>(eventName, Json::Object({{"level", level}})) {}

  // The base depends on the template parameter, so With is found only through `this->`.
  Self& AddLevelId(std::string_view levelId) { return this->With("levelId", levelId); }
  Self& AddSpeed(float speed) { return this->With("speed", speed); }
  Self& AddTurns(int turns) { return this->With("turns", turns); }
  Self& AddScore(int score) { return this->With("score", score); }
  Self& AddIteration(int iteration) { return this->With("iteration", iteration); }
};

struct BaseTimeManagementStart : LevelEvent<BaseTimeManagementStart> {
  using LevelEvent::LevelEvent;
};

struct BaseTimeManagementComplete : LevelEvent<BaseTimeManagementComplete> {
  using LevelEvent::LevelEvent;
  // Can follow a shared setter, as in TimeManagementComplete("a").AddTurns(3).AddObjectUsed(true).
  BaseTimeManagementComplete& AddObjectUsed(bool objectUsed) { return With("objectUsed", objectUsed); }
};

struct BaseTimeManagementFailed : LevelEvent<BaseTimeManagementFailed> {
  using LevelEvent::LevelEvent;
};

inline BaseTimeManagementStart TimeManagementStart(const std::string& level) { return {"levelStart", level}; }
inline BaseTimeManagementComplete TimeManagementComplete(const std::string& level) { return {"levelComplete", level}; }
inline BaseTimeManagementFailed TimeManagementFailed(const std::string& level) { return {"levelFailed", level}; }

}  // namespace game::TMTracking

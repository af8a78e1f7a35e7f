#pragma once

#include "game/content_data/rows/remote_config_rows.h"
#include "game/prelude.h"

namespace engine {
class ParticleSystem;
}  // namespace engine

namespace game::nursery {

class CharacterManager;
class Incubator;
class TimeManagementRequests;
class TMVFXParticleManager;

// Flies thrown items to their stations.
class BoosterThrowAnimationManager : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(const TimeManagementConfig& config);
  // A copy of `icon` flies. `onComplete` follows when the trail has gone too.
  void ThrowResource(Vec2 from, Vec2 to, Ref<Object> icon, Action onHitTarget = {}, Action onComplete = {});

 private:
  struct ThrowResourceData {
    void Place() const;
    // Answers whether the flight is over.
    bool Advance(float seconds);

    Ref<Object> container, icon;
    Ref<ParticleSystem> particles;
    float time = 0, duration = 0;
    Vec2 startPosition{0}, targetPosition{0}, controlPosition{0};
    Action onHitTarget, onComplete;
  };

  void OnUpdate() override;

  Ref<TMVFXParticleManager> tmVFXParticleManager;
  Ref<Object> container;
  float moveSpeed = 10;
  float maxDuration = 0.3f;
  std::list<ThrowResourceData> _resources;
};

// The buy-off: the nurse turns into a sparkle that serves each baby, nearest first, and comes back.
class BuyoffAnimationManager : public Component {
 public:
  void Describe(Fields& fields) override;
  void StartBuyoffRoutine();
  bool animationActive() const { return _animationActive; }

  // True when a flight starts, false when it ends.
  Event<bool> onStartBuyoffRoutine;
  bool paused = false;

 private:
  void OnUpdate() override;
  void PlanRoute();
  void TurnToTarget(float fraction);
  void EndFlight();

  Ref<CharacterManager> characterManager;
  Ref<TimeManagementRequests> tmRequests;
  float flightSpeed = 3, rotationSpeed = 3;
  // One point for each incubator still to visit, and then the way back.
  std::deque<Vec2> pathPositions;
  std::deque<Ref<Incubator>> incubators;
  Ref<Object> particleTransform;
  bool _animationActive = false;
};

}  // namespace game::nursery

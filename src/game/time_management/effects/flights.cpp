/*
 * Moves two kinds of effects frame by frame: thrown items, and the sparkle of a buy-off. Each
 * throw is a list entry with its own copy of the icon, flown along a curve, and it stays listed
 * until its particles have died out. The buy-off plans a round trip over the incubators that have
 * a request, then follows it point by point and finishes each incubator's actions on arrival. Its
 * two queues run in step, the route holding one point more than there are incubators: the way
 * home.
 */
#include "game/time_management/effects/flights.h"

#include "engine/graphics/particle_system.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/effects/particles.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/widgets/progress.h"

namespace game::nursery {

void BoosterThrowAnimationManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, tmVFXParticleManager, container, moveSpeed, maxDuration);
}

void BoosterThrowAnimationManager::Initialize(const TimeManagementConfig& config) {
  const ThrowingActionBoosterData& booster = config.boosterData.throwingAction;
  // Without a booster id, the speed and time limit already set stay in force.
  if (booster.zeltId.empty()) return;
  moveSpeed = booster.flightSpeed;
  maxDuration = booster.maxFlightDuration;
}

void BoosterThrowAnimationManager::ThrowResource(Vec2 from, Vec2 to, Ref<Object> icon, Action onHitTarget,
                                                 Action onComplete) {
  ThrowResourceData& flight = _resources.emplace_front();
  flight.container = Instantiate(tmVFXParticleManager->throwResourceVFXPrefab, container);
  flight.particles = flight.container->GetComponentInChildren<ParticleSystem>();
  // At speed 10 and a limit of 0.3, a distance of 2 takes 0.2 seconds, and one of 6 takes 0.3
  // instead of 0.6.
  flight.duration = moveSpeed > 0 ? std::min(maxDuration, glm::distance(from, to) / moveSpeed) : maxDuration;
  flight.startPosition = from;
  flight.targetPosition = to;
  // The curve bends towards the corner with the higher y: from (0, 0) to (4, 3) that is (0, 3), so
  // the item rises first; from (0, 3) to (4, 0) it is (4, 3), so it drops last.
  flight.controlPosition = from.y < to.y ? Vec2(from.x, to.y) : Vec2(to.x, from.y);
  flight.onHitTarget = onHitTarget;
  flight.onComplete = onComplete;
  flight.icon = Instantiate(icon, flight.container);
  if (const auto animator = flight.icon->GetComponent<Animator>()) animator->SetEnabled(false);
  flight.icon->position = {0, 0, -2};
  flight.icon->rotation = kNoRotation;
  flight.particles->Play();
  flight.Place();
}

void BoosterThrowAnimationManager::ThrowResourceData::Place() const {
  if (!container) return;
  const float t = Progress(time, duration);
  container->SetWorldPosition(
      {startPosition * ((1 - t) * (1 - t)) + controlPosition * (2 * t * (1 - t)) + targetPosition * (t * t), -2});
}

bool BoosterThrowAnimationManager::ThrowResourceData::Advance(float seconds) {
  time += seconds;
  Place();
  if (time < duration) return false;
  if (icon) icon->SetActive(false);
  // The action is taken out before it runs, since this point is reached again each frame until the
  // trail is gone; so it runs once.
  std::exchange(onHitTarget, {})();
  if (particles) particles->Stop();
  if (particles && particles->ParticleCount() > 0) return false;
  onComplete();
  Destroy(container);
  return true;
}

void BoosterThrowAnimationManager::OnUpdate() {
  _resources.remove_if([](ThrowResourceData& flight) { return flight.Advance(Time().smoothDelta); });
}

void BuyoffAnimationManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, characterManager, tmRequests, flightSpeed, rotationSpeed);
}

void BuyoffAnimationManager::StartBuyoffRoutine() {
  particleTransform = characterManager->particleObject;
  onStartBuyoffRoutine(true);
  PlanRoute();
  characterManager->StartFadeOut();
  characterManager->buyoffParticleSystem->Play();
  TurnToTarget(1);
  _animationActive = true;
}

void BuyoffAnimationManager::PlanRoute() {
  const auto pointOf = [](const Ref<Incubator>& incubator) {
    return Vec2(incubator->buyoffFlightPosition->WorldPosition());
  };
  std::vector<Ref<Incubator>> left = tmRequests->incubators;
  std::erase_if(left, [](const auto& incubator) { return !incubator->request; });
  const Vec2 home = particleTransform->WorldPosition();
  for (Vec2 here = home; !left.empty();) {
    // With home at 0 and babies at 5, -2 and 1 on a line, the order is 1, -2, 5, and then home.
    const auto nearest = std::ranges::min_element(
        left, {}, [&](const auto& incubator) { return glm::distance(here, pointOf(incubator)); });
    here = pathPositions.emplace_back(pointOf(*nearest));
    incubators.push_back(*nearest);
    left.erase(nearest);
  }
  pathPositions.push_back(home);
}

void BuyoffAnimationManager::TurnToTarget(float fraction) {
  const Vec2 way = pathPositions.front() - Vec2(particleTransform->WorldPosition());
  // The sparkle points up at angle 0: a way straight up gives 90 - 90 = 0, and one to the right
  // gives -90.
  const float angle = std::atan2(way.y, way.x) * kRadToDeg - 90;
  particleTransform->SetAngles({0, 0, LerpAngle(particleTransform->Angles().z, angle, fraction)});
}

void BuyoffAnimationManager::OnUpdate() {
  if (!_animationActive || paused) return;
  const Vec2 position =
      MoveTowards(Vec2(particleTransform->WorldPosition()), pathPositions.front(), flightSpeed * Time().delta);
  particleTransform->SetWorldPosition({position, 0});
  TurnToTarget(rotationSpeed * Time().delta);
  if (glm::distance(position, pathPositions.front()) > 0.1f) return;
  pathPositions.pop_front();
  // Only the point at home has no incubator, so an empty route ends the flight; otherwise the
  // front incubator belongs to the point just reached.
  if (pathPositions.empty()) return EndFlight();
  incubators.front()->RushFinishAllActions();
  incubators.pop_front();
}

void BuyoffAnimationManager::EndFlight() {
  _animationActive = false;
  characterManager->buyoffParticleSystem->Stop();
  characterManager->StartFadingIn();
  particleTransform->position = Vec3(0);
  onStartBuyoffRoutine(false);
}

}  // namespace game::nursery

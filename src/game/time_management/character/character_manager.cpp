/*
 * Turns taps on stations into a queue of visits for the nurse, and holds the state that those
 * visits work on: her carried item, facing, animation speed and fade. A tap builds a visit command
 * and enters it both in the queue and in a map by station. The visit's outcome events take it out
 * of the map again and remove the station's check mark. The queue advances only while she is
 * active and not paused, but a fade runs on regardless.
 */
#include "game/time_management/character/character_manager.h"

#include "engine/animation/cutout_rig.h"
#include "engine/graphics/particle_system.h"
#include "engine/graphics/sprite_renderer.h"
#include "game/time_management/character/character_widgets.h"
#include "game/time_management/character/pathfinding.h"
#include "game/time_management/character/visit_commands.h"
#include "game/time_management/effects/flights.h"
#include "game/time_management/effects/particles.h"

namespace game::nursery {

void CharacterManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, movement_speed, maxMoveInteractQuequed, fadeTime, runAnimationName, idleAnimationName,
         actionNotPossibleName, actionPossibleName, pathFinding, tmFVXParticleManager, boosterThrowAnimationManager,
         particleObject, resourceIcons, carriedResourceIcon, skeletonAnimation);
}

void CharacterManager::OnStart() {
  PlayIdle();
  SetEquippedResource(Resource::NONE);
  buyoffParticleSystem = tmFVXParticleManager->SetParticleAtObjectPosition(tmFVXParticleManager->buyoffParticlePrefab,
                                                                           particleObject, false, false);
}

void CharacterManager::OnUpdate() {
  UpdateFade();
  if (isActive && !isPaused) characterCommandsQueue.Update();
}

// fadeTime is a rate, not a length: at the default 10, alpha goes from 1 to 0 in a tenth of a
// second. If both flags are set, the fade-out runs first and the fade-in follows from 0.
void CharacterManager::UpdateFade() {
  if (!IsFading()) return;
  if (isFadingOut) {
    AlphaValue = std::max(AlphaValue - Time().delta * fadeTime, 0.0f);
    isFadingOut = AlphaValue > 0;
  } else {
    AlphaValue = std::min(AlphaValue + Time().delta * fadeTime, 1.0f);
    isFadingIn = AlphaValue < 1;
    if (!isFadingIn) onFadeInComplete();
  }
  carriedResourceIcon->color = Color::White().WithAlpha(AlphaValue);
  skeletonAnimation->SetTint(carriedResourceIcon->color);
}

void CharacterManager::ProcessStationTouched(Ref<Station> station) {
  if (!isActive || isPaused || !station || station->IsLocked()) return;
  executeMovement(station);
  characterCommandsQueue.startProccessing();
}

void CharacterManager::ProcessStationSwiped(Ref<Station> station) {
  if (!isActive || isPaused || !station) return;
  // This copy of the pointer keeps the command alive after the queue and the map have let go of
  // it.
  const CommandPtr visit = stationCommands.Get(station.Get());
  // isBusy is set only while a station is being used, so a visit that is still walking can be
  // cancelled.
  if (!visit || (isBusy && visit == characterCommandsQueue.currentCommand())) return;
  std::erase(characterCommandsQueue.commandList, visit);
  visit->abort();
}

void CharacterManager::executeMovement(const Ref<Station>& station) {
  // A tap is ignored when the queue is full or the station already has a visit waiting.
  if (QueuedInteractions() >= maxMoveInteractQuequed || stationCommands.Contains(station.Get())) return;
  const CommandPtr visit = MakeVisit(this, station);
  for (auto* outcome : {&visit->onSuccess, &visit->onFail, &visit->onAbort}) {
    // However the visit ends, the station can be tapped again and loses its mark.
    outcome->Add(this, [this, station] {
      stationCommands.Remove(station.Get());
      TurnStationCheckMarkOff(*station);
    });
  }
  stationCommands.Set(station.Get(), visit);
  characterCommandsQueue.pushCommand(visit);
  TurnStationCheckMarkOn(*station);
}

void CharacterManager::SetPause(bool paused) {
  if (isPaused == paused) return;
  isPaused = paused;
  SetTimeScale(prePauseAnimationSpeed);
}

// The wanted speed is stored even during a pause, and SetPause applies it at the end. A call with
// 2 while paused leaves the rig at 0, and it resumes at 2.
void CharacterManager::SetTimeScale(float scale) {
  prePauseAnimationSpeed = scale;
  skeletonAnimation->speed = isPaused ? 0 : scale;
}

void CharacterManager::SetDirection(float dx) {
  if (dx != 0) object->scale.x = dx > 0 ? -1 : 1;
}

std::vector<Vec2> CharacterManager::getPathToStation(const Ref<Station>& station) {
  if (!station || station->IsLocked()) return {};
  const Vec2 destination = station->usePosition->WorldPosition();
  std::vector<Vec2> path = pathFinding->FindPath(object->WorldPosition(), destination);
  // The path finder stops at a cell's centre, so the exact place of use is added. If it finds no
  // way, this is the only point and she walks straight there.
  path.push_back(destination);
  return path;
}

void CharacterManager::SetEquippedResource(Resource item) {
  _equippedResource = item;
  carriedResourceIcon->sprite = resourceIcons->GetResourceIcon(item);
  // Sent last, so that a listener who reads equippedResource() gets the new item.
  onResourceEquiped(item);
}

void CharacterManager::PlayRun() {
  skeletonAnimation->SetAnimation(runAnimationName, true);
  SetTimeScale(walkAnimationSpeed);
}

void CharacterManager::PlayIdle() {
  skeletonAnimation->SetAnimation(idleAnimationName, true);
  SetTimeScale(1);
}

float CharacterManager::PlayAction(bool possible, bool thenIdle) {
  const float speed = possible ? actionPossibleAnimationSpeed : actionNotPossibleAnimationSpeed;
  const float duration = skeletonAnimation->SetAnimation(possible ? actionPossibleName : actionNotPossibleName, false);
  SetTimeScale(speed);
  if (thenIdle) skeletonAnimation->AddAnimation(idleAnimationName, false);
  if (const auto animator = carriedResourceIcon->GetComponent<Animator>(); animator && !possible) {
    animator->SetFloat("AnimSpeed", speed);
    animator->SetTrigger("ActionInvalid");
  }
  // The clip's length at the chosen speed: 1.2 seconds at speed 2 give 0.6. A speed of 0 gives 0
  // instead of a division by zero.
  return speed > 0 ? duration / speed : 0;
}

void CharacterManager::TurnStationCheckMarkOn(const Station& station) {
  if (!station.checkmark) return;
  activeCheckMarks.push_back(station.checkmark);
  station.checkmark->Show();
  station.checkmark->SetSize(GetCheckMarkSize(activeCheckMarks.size() - 1), false);
}

void CharacterManager::TurnStationCheckMarkOff(const Station& station) {
  if (!station.checkmark) return;
  station.checkmark->Hide();
  // The mark must leave the list before the others are resized, because SetSize on it would cancel
  // the hiding just begun.
  std::erase(activeCheckMarks, station.checkmark);
  UpdateOtherCheckMarksSize();
}

void CharacterManager::UpdateOtherCheckMarksSize() {
  std::erase_if(activeCheckMarks, [](const auto& mark) { return !mark; });
  for (size_t i = 0; i < activeCheckMarks.size(); ++i) activeCheckMarks[i]->SetSize(GetCheckMarkSize(i), true);
}

// With the default limit of 4, the marks measure 1, 0.875, 0.75 and 0.625 from the first visit to
// the fourth.
float CharacterManager::GetCheckMarkSize(size_t index) const {
  return 1 - 0.5f * static_cast<float>(index) / static_cast<float>(maxMoveInteractQuequed);
}

}  // namespace game::nursery

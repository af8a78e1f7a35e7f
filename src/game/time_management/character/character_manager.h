#pragma once

#include "game/time_management/commands/commands.h"
#include "game/time_management/stations/incubator.h"

namespace engine {
class CutoutRig;
class ParticleSystem;
}  // namespace engine

namespace game::nursery {

class BoosterThrowAnimationManager;
class Pathfinding;
class TMVFXParticleManager;

// The nurse. She visits the tapped stations in order, and carries one item at most.
class CharacterManager : public Component {
 public:
  void Describe(Fields& fields) override;
  void ProcessStationTouched(Ref<Station> station);
  // Cancels the station's visit, unless she is already using it.
  void ProcessStationSwiped(Ref<Station> station);
  void SetPause(bool paused);
  void SetDirection(Incubator::Direction direction) {
    SetDirection(direction == Incubator::Direction::RIGHT ? 1.0f : -1.0f);
  }
  void SetDirection(float dx);
  void StartFadeOut() { isFadingOut = true; }
  void StartFadingIn() { isFadingIn = true; }
  bool IsFading() const { return isFadingOut || isFadingIn; }
  // The way points, ending at the station's place of use; none for a missing or locked station.
  std::vector<Vec2> getPathToStation(const Ref<Station>& station);

  Resource equippedResource() const { return _equippedResource; }
  void SetEquippedResource(Resource item);
  int QueuedInteractions() const { return static_cast<int>(characterCommandsQueue.commandList.size()); }
  int MaxQueuedInteractions() const { return maxMoveInteractQuequed; }
  bool HasVisits() const { return !stationCommands.empty(); }

  void PlayRun();
  void PlayIdle();
  // Answers the seconds that the animation takes.
  float PlayAction(bool possible, bool thenIdle);
  void SetTimeScale(float scale);

  float movement_speed = 3;
  float walkAnimationSpeed = 1, actionPossibleAnimationSpeed = 1, actionNotPossibleAnimationSpeed = 1;
  Ref<BoosterThrowAnimationManager> boosterThrowAnimationManager;
  Ref<SpriteRenderer> carriedResourceIcon;
  // The buy-off's flying effect, and the object that carries it.
  Ref<ParticleSystem> buyoffParticleSystem;
  Ref<Object> particleObject;
  Action goToFinalPathPoint, onFadeInComplete;
  Event<Resource> onResourceEquiped;
  bool movementActive = false;
  // While she is using a station.
  bool isBusy = false;
  // While the level is being played.
  bool isActive = false;

 private:
  void OnStart() override;
  void OnUpdate() override;
  void UpdateFade();
  void executeMovement(const Ref<Station>& station);
  void TurnStationCheckMarkOn(const Station& station);
  void TurnStationCheckMarkOff(const Station& station);
  void UpdateOtherCheckMarksSize();
  float GetCheckMarkSize(size_t index) const;

  int maxMoveInteractQuequed = 4;
  float fadeTime = 10;  // Alpha a second.
  std::string runAnimationName, idleAnimationName, actionNotPossibleName, actionPossibleName;
  Ref<Pathfinding> pathFinding;
  Ref<TMVFXParticleManager> tmFVXParticleManager;
  Ref<ResourcesIcons> resourceIcons;
  Ref<CutoutRig> skeletonAnimation;

  Resource _equippedResource = Resource::NONE;
  OrderedMap<Station*, CommandPtr> stationCommands;
  CommandQueue characterCommandsQueue;
  std::vector<Ref<UICheckmark>> activeCheckMarks;
  bool isFadingOut = false, isFadingIn = false;
  float AlphaValue = 1;
  bool isPaused = false;
  float prePauseAnimationSpeed = 1;
};

}  // namespace game::nursery

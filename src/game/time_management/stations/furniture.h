#pragma once

#include "game/time_management/requests/order_request.h"
#include "game/time_management/stations/station.h"

namespace engine {
class Collider2D;
class ParticleSystem;
}  // namespace engine

namespace game::nursery {

class TimeManagementRequests;

// A shelf for one item.
class Storage : public Machine {
 public:
  void Describe(Fields& fields) override;
  Resource AvailableResource() const override { return storedResource; }
  bool CanPutResource(Resource item) const override { return item != Resource::NONE && !CanPickupResource(); }
  bool tryPickResource() const { return CanPickupResource(); }
  // If it has one, the next use is a swap.
  bool CheckIfHasItem() { return willSwapItems = CanPickupResource(); }
  bool PlaceResource(Resource item);

 private:
  void OnUpdate() override;
  void notifySuccess() override;

  Ref<SpriteRenderer> producedResourceView;
  Ref<ResourcesIcons> resourceSprites;
  Resource storedResource = Resource::NONE, resourceToStore = Resource::NONE;
  bool willSwapItems = false;
};

// Takes whatever the nurse carries.
class TrashBin : public Machine {
 public:
  bool CanPutResource(Resource item) const override { return canThrowResource(item); }
  static bool canThrowResource(Resource item) { return item != Resource::NONE; }
  // A failure is reported at once.
  void throwResource(bool success, float duration);

 private:
  void OnUpdate() override { checkTimers(); }
  void notifySuccess() override;
};

// With its booster, drops an item that a baby is waiting for after every third request.
class ActionDropMachine : public Machine {
 public:
  void Describe(Fields& fields) override;
  void OnLevelStarted() override;
  void InstantFinishWorking() override {}
  void stopAnimator() override {}
  bool tryPickResource(Resource carried);
  // NONE while nothing lies there.
  Resource DroppedResource() const { return resourceAvaiable ? currentResource : Resource::NONE; }

  bool isGamePaused = false;

 private:
  void OnStart() override;
  void OnUpdate() override;
  void notifySuccess() override;
  void OnRequestFinished(OrderRequest& request);
  // The items worth dropping, one for each action. The first is remembered in case none is left at the landing.
  std::vector<Resource> DroppableResources();
  void Land();

  Ref<TimeManagementRequests> tmRequests;
  std::vector<Resource> resourcesPool;
  Ref<SpriteRenderer> producedResourceView;
  float minimumTimeLeft = 15;
  Ref<ResourcesIcons> resourceSprites;
  Ref<Collider2D> interactionCollider;
  Ref<ParticleSystem> dropParticles;

  bool boosterEnabled = false;
  bool resourceDropping = false;
  float timeToProduce = 0;
  Resource currentResource = Resource::NONE, fallbackResource = Resource::NONE;
  int completedRequestCount = 0;
};

}  // namespace game::nursery

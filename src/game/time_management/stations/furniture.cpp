/*
 * Runs three simple stations: a shelf that keeps one item, a bin, and a machine that drops a
 * wanted item as a booster. An interaction has two steps: a first call checks or records what is
 * meant, and notifySuccess later changes the state and tells the listeners. The drop machine also
 * listens to finished requests, counts them, waits out its processing time and then opens its
 * collider for the pickup.
 */
#include "game/time_management/stations/furniture.h"

#include "engine/graphics/particle_system.h"
#include "engine/graphics/physics.h"
#include "engine/graphics/sprite_renderer.h"
#include "game/app_core/util/extensions.h"
#include "game/time_management/boosters/booster_manager.h"
#include "game/time_management/requests/time_management_requests.h"

namespace game::nursery {

namespace {

constexpr float kDropClipLength = 11;
// Drops are considered at counts of 3, 6, 9 and so on.
constexpr int kRequestsPerDrop = 3;

}  // namespace

void Storage::Describe(Fields& fields) {
  Machine::Describe(fields);
  FIELDS(fields, producedResourceView, resourceSprites);
}

bool Storage::PlaceResource(Resource item) {
  // Only notes the item. The shelf itself changes in notifySuccess, so storedResource still holds
  // the old item until then.
  resourceToStore = item;
  return true;
}

void Storage::OnUpdate() {
  if (!isPaused) checkTimers();
}

void Storage::notifySuccess() {
  // Raised before the shelf changes, so listeners get the old item. An empty shelf sends NONE and
  // then keeps the new item; a shelf with A sends A and ends up empty; a swap of A for B sends A
  // and then keeps B.
  onInteractionSucceed(storedResource, *this);
  storedResource = storedResource == Resource::NONE || willSwapItems ? resourceToStore : Resource::NONE;
  willSwapItems = false;
  producedResourceView->SetActive(storedResource != Resource::NONE);
  producedResourceView->sprite = resourceSprites->GetResourceIcon(storedResource);
}

void TrashBin::throwResource(bool success, float duration) {
  startNotifyTimer(duration, success);
  if (success) {
    Trigger("Used");
  } else {
    onInteractionFailed(*this);
  }
}

void TrashBin::notifySuccess() {
  if (!onInteractionSucceed) return;
  // NONE, because a bin gives nothing back.
  onInteractionSucceed(Resource::NONE, *this);
  PlayState("InProgress");
}

void ActionDropMachine::Describe(Fields& fields) {
  Machine::Describe(fields);
  FIELDS(fields, tmRequests, resourcesPool, producedResourceView, minimumTimeLeft, resourceSprites, interactionCollider,
         dropParticles);
}

// The collider stays off until Land, so there is nothing to touch before an item lies there.
void ActionDropMachine::OnStart() { interactionCollider->SetEnabled(false); }

void ActionDropMachine::OnLevelStarted() {
  if (animationSpeedByProcessingTime) MatchAnimationToProcessingTime(kDropClipLength);
  boosterEnabled = IsBoosterEquipped(BoosterType::ACTION_DROP);
  if (boosterEnabled) tmRequests->onRequestFinished.Add(this, &ActionDropMachine::OnRequestFinished);
}

// A droppable action also means that the level is not over.
void ActionDropMachine::OnRequestFinished(OrderRequest& request) {
  // One rushed action is enough to leave the whole request out of the count.
  if (std::ranges::any_of(request.actions, &RequestAction::wasRushed)) return;
  ++completedRequestCount;
  // The count goes up even when no drop follows. If the third request finds an earlier drop not
  // yet collected, or nothing worth dropping, the next chance is the sixth.
  if (completedRequestCount % kRequestsPerDrop != 0 || resourceDropping || DroppableResources().empty()) return;
  resourceDropping = true;
  timeToProduce = processingTime;
  Trigger("BoosterDrop");
}

std::vector<Resource> ActionDropMachine::DroppableResources() {
  std::vector<Resource> items;
  for (const auto& action : tmRequests->GetCurrentActions()) {
    const Resource item = action->getNeededResource();
    // The limit is strict: with the default of 15, an action with exactly 15 left is passed over.
    // Two actions that want the same item add it twice, which doubles its chance in the random
    // choice.
    if (!action->IsClosed() && action->RemainingTime() > minimumTimeLeft && Holds(resourcesPool, item))
      items.push_back(item);
  }
  if (!items.empty()) fallbackResource = items.front();
  return items;
}

void ActionDropMachine::OnUpdate() {
  if (isLocked || !boosterEnabled || isGamePaused) return;
  // Once landed, resourceAvaiable stops the countdown, so Land runs once for each drop.
  if (resourceDropping && !resourceAvaiable) {
    timeToProduce -= Time().delta;
    if (timeToProduce <= 0) Land();
  }
  checkTimers();
}

void ActionDropMachine::Land() {
  resourceAvaiable = true;
  dropParticles->Play();
  // The needs are read again, since they may have changed during the fall. With none left, the
  // item remembered earlier is used.
  const std::vector<Resource> items = DroppableResources();
  currentResource = items.empty() ? fallbackResource : MyExtensions::GetRandom(items);
  producedResourceView->sprite = resourceSprites->GetResourceIcon(currentResource);
  interactionCollider->SetEnabled(true);
  UpdateSupplyView(*producedResourceView, animationOnProduced, true);
}

bool ActionDropMachine::tryPickResource(Resource carried) {
  if (carried != Resource::NONE || !resourceAvaiable || isLocked) return false;
  Trigger("Used");
  return true;
}

void ActionDropMachine::notifySuccess() {
  onInteractionSucceed(currentResource, *this);
  // Clearing both flags allows the next drop; until the pickup, resourceDropping blocks it.
  resourceAvaiable = resourceDropping = false;
  interactionCollider->SetEnabled(false);
  UpdateSupplyView(*producedResourceView, animationOnPickup, false);
}

}  // namespace game::nursery

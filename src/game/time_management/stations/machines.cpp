/*
 * Drives the machines that supply or convert items, and the sound they share. A passive machine
 * refills its one item after each pickup. An active machine goes from a chosen recipe through work
 * to a finished item, which may then burn. For both, a try method only prepares the interaction,
 * and notifySuccess carries it out. The manager listens to the active machines and keeps a list of
 * those at work, which decides when the sound starts and stops.
 */
#include "game/time_management/stations/machines.h"

#include "engine/graphics/sprite_renderer.h"
#include "game/time_management/widgets/progress.h"

namespace game::nursery {

namespace {

// The point is optional in the scene data, so a missing one gives no value instead of a position.
std::optional<Vec2> PlaceOf(const Ref<Object>& point) {
  return point ? std::optional(Vec2(point->position)) : std::nullopt;
}

}  // namespace

void PassiveMachine::Describe(Fields& fields) {
  Machine::Describe(fields);
  FIELDS(fields, producedResource, producedResourceView, resourceSprites, forceFinalResoucePosition);
  OPTIONAL_FIELDS(fields, timerPosition);
}

// A machine without a refill time shows its item from the beginning; the others stay empty until
// the first refill ends.
void PassiveMachine::OnCreate() { producedResourceView->SetActive(processingTime <= 0 || resourceAvaiable); }

void PassiveMachine::OnStart() {
  if (animationSpeedByProcessingTime) MatchAnimationToProcessingTime();
  producedResourceView->sprite = resourceSprites->GetResourceIcon(producedResource);
}

void PassiveMachine::OnLevelStarted() {
  isStarted = true;
  // The level's own time may have arrived after the start step.
  if (animationSpeedByProcessingTime) MatchAnimationToProcessingTime();
  ForceRefill();
}

void PassiveMachine::ForceRefill() {
  // A locked machine refills without the pickup animation. With no processing time there is
  // nothing to wait for, and the item is simply there.
  if (processingTime > 0) return StartProducing(!isLocked && animationOnPickup);
  resourceAvaiable = true;
}

void PassiveMachine::StartProducing(bool animated) {
  timeToProduce = processingTime;
  resourceAvaiable = false;
  UpdateSupplyView(*producedResourceView, animated, false);
  onProduceStarted(*this);
}

void PassiveMachine::OnUpdate() {
  if (isPaused || !isStarted || isLocked) return;
  // Must come before the early return: a pickup leaves resourceAvaiable true until its hand-over,
  // so the pending timer would otherwise never be checked.
  checkTimers();
  if (resourceAvaiable) return;
  timeToProduce -= Time().delta;
  // The time counts down but progress counts up: with 5 to process and 2 left, it reports 3 of 5.
  onProduceProgress(*this, Progress(processingTime - timeToProduce, processingTime));
  if (timeToProduce > 0) return;
  onProduceCompleted(*this);
  resourceAvaiable = true;
  UpdateSupplyView(*producedResourceView, animationOnProduced, true);
}

bool PassiveMachine::tryPickResource(Resource carried) {
  // The nurse needs empty hands. The refill does not begin here but in notifySuccess, once the
  // item has been handed over.
  if (carried != Resource::NONE || !resourceAvaiable || isLocked) return false;
  timeToProduce = processingTime;
  UpdateSupplyView(*producedResourceView, animationOnPickup, false);
  Trigger("Used");
  return true;
}

void PassiveMachine::notifySuccess() {
  onInteractionSucceed(producedResource, *this);
  StartProducing(animationOnPickup);
}

void PassiveMachine::InstantFinishWorking() {
  Machine::InstantFinishWorking();
  resourceAvaiable = true;
  UpdateSupplyView(*producedResourceView, false, false);
  onInstantFinished(*this);
}

void PassiveMachine::ForceResourceOnFinalPosition() {
  producedResourceView->object->position = forceFinalResoucePosition;
  PlayState(WAITING_STATE);
  // Clears a trigger that is still waiting, so it cannot pull the animator out of the state just
  // set.
  if (stationAnimator) stationAnimator->ResetTrigger("Rushed");
}

std::optional<Vec2> PassiveMachine::GetTimerPoint() const { return PlaceOf(timerPosition); }

void ActiveMachine::Describe(Fields& fields) {
  Machine::Describe(fields);
  FIELDS(fields, resources, burnsResources, burnTime, dontShowOnReady, producedResourceView, resourceSprites,
         useDifferentTutorialArrowPositionWhenResourceReady, tutorialArrowPositionNoProducedResource,
         tutorialArrowPositionProducedResourceReady);
  OPTIONAL_FIELDS(fields, producedResourceOnAnimation, sourceResourceOnAnimation, timerPosition);
}

void ActiveMachine::OnStart() {
  SetBurningResourcesEnabled(burningResourcesEnabled);
  processingTimeLeft = processingTime;
  UpdateView();
}

void ActiveMachine::SetBurningResourcesEnabled(bool enabled) {
  burningResourcesEnabled = enabled;
  // Both are needed: a machine that never burns its items stays that way whatever the level or a
  // tutorial enables.
  if (stationAnimator) stationAnimator->SetBool("CanBurnResource", burnsResources && enabled);
}

// Returns a pointer into resources, so that list must not change while the result is in use. A
// recipe with a blocked output is skipped, and a later one with the same input can still match.
const ActiveMachine::ResourcesOutcome* ActiveMachine::RecipeFor(Resource item) const {
  if (busy || isLocked) return nullptr;
  for (const ResourcesOutcome& recipe : resources) {
    if (recipe.input == item && !Holds(blockedResources, recipe.output)) return &recipe;
  }
  return nullptr;
}

bool ActiveMachine::tryProcessResource(Resource item) {
  const ResourcesOutcome* recipe = RecipeFor(item);
  if (!recipe) return false;
  // From here on, the next notifySuccess starts the work.
  processingTo = recipe->output;
  if (sourceResourceOnAnimation) sourceResourceOnAnimation->sprite = GetResourceIcon(recipe->input);
  if (producedResourceOnAnimation) producedResourceOnAnimation->sprite = GetResourceIcon(recipe->output);
  return true;
}

bool ActiveMachine::CanSwapResources(Resource item) {
  // More than a question: on success it also selects the recipe and marks the swap. An empty
  // machine stops at the first test and selects nothing.
  return willSwapItems = producedResource != Resource::NONE && tryProcessResource(item);
}

bool ActiveMachine::tryPickResource() {
  if (!CanPickupResource()) return false;
  // Stops the burning as soon as the pickup is accepted, so the item cannot burn before it is
  // handed over.
  burnTimerRunning = false;
  return true;
}

// Covers three cases. Placing into an empty machine starts the work and hands over NONE.
// Collecting hands over the finished item. A swap starts the new work but hands over the old item.
// With no processing time, placing into an empty machine finishes inside StartProccessing, so the
// result is handed over in this same call.
void ActiveMachine::notifySuccess() {
  const bool hadItem = producedResource != Resource::NONE;
  if (processingTo != Resource::NONE) StartProccessing();
  const Resource handed = producedResource;
  onInteractionSucceed(handed, *this);
  if (handed != Resource::NONE) {
    // Ends the burn countdown for an item taken in time. For a burned item UpdateBurning has
    // already sent this event.
    if (handed != Resource::BURNED_RESOURCE && burnsResources) onBurnCompleted(*this);
    producedResource = Resource::NONE;
    UpdateView();
  } else if (hadItem ? animationOnPickup : animationOnPlacing) {
    UpdateView(animationOnPickup);
  }
  TriggerUseAnimations(hadItem);
}

void ActiveMachine::TriggerUseAnimations(bool hadItem) {
  if (!hadItem) {
    if (animationOnPlacing || burnTimeLeft > 0) Trigger("Used");
    return;
  }
  if (animationOnPickup || burnTimeLeft > 0) Trigger("Collected");
  // After a swap both triggers fire, because busy shows that new work has begun. After a plain
  // pickup only the first can.
  if (animationOnPlacing && busy) Trigger("Used");
}

void ActiveMachine::StartProccessing() {
  busy = true;
  processingTimeLeft = processingTime;
  // In a swap the old item must survive until notifySuccess has handed it over.
  if (!willSwapItems) producedResource = Resource::NONE;
  willSwapItems = false;
  // The times come from the level and the tutorials, after the start step.
  if (animationSpeedByProcessingTime) MatchAnimationToProcessingTime();
  // The test for a positive burnTime also keeps the division from dividing by zero.
  if (burnSpeedByProcessingTime && stationAnimator && burnTime > 0)
    stationAnimator->SetFloat("BurnSpeed", kClipLength / burnTime);
  UpdateView();
  onWorkStarted(*this);
  // Finishes work without a duration at once. In a swap this does nothing yet, as the old item is
  // still there, and the next update completes it.
  if (processingTime <= 0) UpdateWork();
}

void ActiveMachine::OnUpdate() {
  if (isPaused) return;
  checkTimers();
  UpdateWork();
  UpdateBurning();
}

void ActiveMachine::UpdateWork() {
  // A busy machine that still holds an item is in the middle of a swap; its work waits until the
  // old item is gone.
  if (!busy || producedResource != Resource::NONE) return;
  processingTimeLeft -= Time().delta;
  onWorkProgress(*this, Progress(processingTime - processingTimeLeft, processingTime));
  if (processingTimeLeft > 0) return;
  busy = false;
  // Emptying processingTo matters: otherwise the later pickup would start the same work again. The
  // item is set before the events, so their listeners already find it available.
  producedResource = std::exchange(processingTo, Resource::NONE);
  burnTimeLeft = burnTime;
  burnTimerRunning = true;
  UpdateView();
  onWorkCompleted(*this);
  if (burnsResources) onBurnStarted(*this, burningResourcesEnabled);
}

void ActiveMachine::UpdateBurning() {
  if (!burnsResources || !burningResourcesEnabled || !burnTimerRunning) return;
  // With burnTime 10 and 4 left, the code below reports 6 of 10. A burned item is excluded, so it
  // burns only once.
  if (producedResource == Resource::NONE || producedResource == Resource::BURNED_RESOURCE) return;
  burnTimeLeft -= Time().delta;
  onBurnProgress(*this, Progress(burnTime - burnTimeLeft, burnTime));
  if (burnTimeLeft > 0) return;
  producedResource = Resource::BURNED_RESOURCE;
  UpdateView();
  burnTimerRunning = false;
  onBurnCompleted(*this);
}

void ActiveMachine::UpdateView(bool playAnimation) {
  const bool hasItem = producedResource != Resource::NONE;
  // With dontShowOnReady, a good item leaves the view as it was; an empty machine or a burned item
  // still updates it.
  if (!hasItem || producedResource == Resource::BURNED_RESOURCE || !dontShowOnReady) {
    producedResourceView->SetActive(hasItem);
    if (hasItem) producedResourceView->sprite = GetResourceIcon(producedResource);
  }
  if (playAnimation) PlayState("InProgress");
  if (useDifferentTutorialArrowPositionWhenResourceReady && tutorialArrowContainer) {
    tutorialArrowContainer->position = {
        hasItem ? tutorialArrowPositionProducedResourceReady : tutorialArrowPositionNoProducedResource, 0};
  }
}

void ActiveMachine::InstantFinishWorking() {
  Machine::InstantFinishWorking();
  // Everything in the machine is dropped, including a recipe chosen but not yet started, so a late
  // notifySuccess finds nothing to begin.
  resourceAvaiable = busy = burnTimerRunning = false;
  processingTimeLeft = burnTimeLeft = -1;
  producedResource = processingTo = Resource::NONE;
  UpdateView();
  onInstantFinished(*this);
}

bool ActiveMachine::IsOnProducedResourcesList(Resource item) const {
  // Looks at all recipes, including those whose output is blocked in this level.
  return Holds(resources, item, &ResourcesOutcome::output);
}

std::optional<Vec2> ActiveMachine::GetTimerPoint() const { return PlaceOf(timerPosition); }

void MachineManager::Init(const std::vector<Ref<Station>>& levelStations) {
  stations = levelStations;
  for (const auto& station : stations) {
    const auto machine = station.As<ActiveMachine>();
    if (!machine) continue;
    machine->onWorkStarted.Add(this, &MachineManager::OnWorkStarted);
    machine->onWorkCompleted.Add(this, &MachineManager::OnWorkStopped);
    // An instant finish skips onWorkCompleted, so without this the machine would stay on the list
    // and the sound would go on.
    machine->onInstantFinished.Add(this, &MachineManager::OnWorkStopped);
  }
}

void MachineManager::SetLevelStarted() {
  for (const auto& station : stations) station->OnLevelStarted();
}

void MachineManager::OnWorkStarted(Machine& machine) {
  // Tested before the machine is added, so only the first one starts the sound. If A and B
  // overlap, B joins silently, and the sound ends when the last of them stops.
  if (!IsSoundPlaying()) TMAudioManager::PlayAmbience(AudioEventsType::MachineRunning, true);
  activeMachinesProcessing.emplace_back(&machine);
}

void MachineManager::OnWorkStopped(Machine& machine) {
  // An idle machine can be finished instantly too. Without this check it would stop an ambience
  // that no machine had started.
  if (!Holds(activeMachinesProcessing, &machine)) return;
  std::erase(activeMachinesProcessing, &machine);
  if (!IsSoundPlaying()) TMAudioManager::StopCurrentAmbience();
}

}  // namespace game::nursery

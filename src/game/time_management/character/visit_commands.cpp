/*
 * Builds a station visit out of small commands that share the nurse and the station. Either she
 * throws the carried item from where she stands, or she walks over, and both ways end in the same
 * interaction step. That step asks the station whether the use is possible, plays the matching
 * animation and passes its length to the station's timer. The station's success or failure event
 * then ends the step, and a success also settles what she carries.
 */
#include "game/time_management/character/visit_commands.h"

#include "engine/base/numbers.h"
#include "engine/graphics/sprite_renderer.h"
#include "game/time_management/boosters/booster_manager.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/effects/flights.h"
#include "game/time_management/stations/furniture.h"
#include "game/time_management/stations/machines.h"

namespace game::nursery {

namespace {

using Sound = AudioEventsType;

class VisitCommand : public BaseCommand {
 public:
  VisitCommand(Ref<CharacterManager> who, Ref<Station> where) : character(who), station(where) {}

 protected:
  // Such a machine hands its product straight back, so the nurse has to be there.
  bool IsInstantMachine() const {
    const auto machine = station.As<ActiveMachine>();
    return machine && machine->processingTime <= 0;
  }

  Ref<CharacterManager> character;
  Ref<Station> station;
};

// Decides whether the item can be thrown; failing here leaves the visit to the sequence that
// walks. A station with something to pick up rules out a throw, and so does an empty hand.
class CheckIfCharacterCanInteractUsingThrowCommand : public VisitCommand {
 public:
  using VisitCommand::VisitCommand;

  void execute() override {
    const Resource item = character->equippedResource();
    const bool canThrow = !character->isBusy && IsBoosterEquipped(BoosterType::ACTION_THROWING) &&
                          item != Resource::NONE && !station->CanPickupResource() && station->CanPutResource(item) &&
                          !IsInstantMachine();
    if (canThrow) {
      notifySuccess();
    } else {
      notifyFail();
    }
  }
};

// Succeeds at once without waiting for the flight to end, so the interaction starts while the item
// is in the air.
class CharacterPlayThrowAnimationCommand : public VisitCommand {
 public:
  using VisitCommand::VisitCommand;

  void execute() override {
    SpriteRenderer& carried = *character->carriedResourceIcon;
    const Vec3 target = station->object->WorldPosition();
    character->SetDirection(target.x - carried.object->WorldPosition().x);
    character->boosterThrowAnimationManager->ThrowResource(carried.object->WorldPosition(), target, carried.object);
    // Only the picture goes; the equipped resource stays set, because the interaction step still
    // reads it.
    carried.sprite = nullptr;
    notifySuccess();
  }
};

class CharacterMoveToCommand : public VisitCommand, public IUpdateCommand {
 public:
  using VisitCommand::VisitCommand;

  void execute() override {
    const std::vector<Vec2> path = character->getPathToStation(station);
    // Happens when the station is missing or locked by the time she sets out.
    if (path.empty()) return notifyFail();
    targetPositions.assign(path.begin(), path.end());
    character->SetDirection(path.front().x - character->object->WorldPosition().x);
    character->movementActive = true;
    character->PlayRun();
    // Drops the way points in between, so that she heads straight for the last one.
    character->goToFinalPathPoint.Add(this, [this] { targetPositions = {targetPositions.back()}; });
  }

  void Update() override {
    if (!character->movementActive) return;
    const Vec3 from = character->object->WorldPosition();
    const Vec3 target(targetPositions.front(), 0);
    // Movement left over at a way point is not carried on: with a step of 0.3 and a point 0.2
    // away, she stops there for this frame.
    const Vec3 to = MoveTowards(from, target, character->movement_speed * Time().delta);
    character->object->SetWorldPosition(to);
    character->SetDirection(to.x - from.x);
    if (to != target) return;
    // The last point is never popped, so front() and back() stay valid while she moves.
    if (targetPositions.size() < 2) return notifySuccess();
    targetPositions.pop_front();
  }

  void preNotifyClean() override {
    character->movementActive = false;
    // The handler holds a pointer to this command, so it must not outlive the walk.
    character->goToFinalPathPoint.RemoveAll(this);
    character->PlayIdle();
  }

 private:
  std::deque<Vec2> targetPositions;
};

class CharacterInteractWithStationCommand : public VisitCommand {
  using Self = CharacterInteractWithStationCommand;

 public:
  using VisitCommand::VisitCommand;

  void execute() override {
    // From here on a swipe can't cancel this visit.
    character->isBusy = true;
    const Resource item = character->equippedResource();
    if (const auto supply = station.As<PassiveMachine>())
      return Begin(&Self::OnTaken, supply->tryPickResource(item), false);
    if (const auto drop = station.As<ActionDropMachine>())
      return Begin(&Self::OnTaken, drop->tryPickResource(item), false);
    if (const auto machine = station.As<ActiveMachine>()) return Use(*machine, item);
    if (const auto shelf = station.As<Storage>()) return Use(*shelf, item);
    if (const auto bin = station.As<TrashBin>()) return Use(*bin, item);
    if (const auto incubator = station.As<Incubator>()) return Use(*incubator, item);
    notifyFail();
  }

  // Takes this command off the station's events, which later visits to the same station use too.
  // The incubator has its own events and is handled separately. The speed goes back to 1 because
  // PlayAction may have changed it.
  void preNotifyClean() override {
    character->isBusy = false;
    if (const auto machine = station.As<Machine>()) {
      machine->onInteractionSucceed.RemoveAll(this);
      machine->onInteractionFailed.RemoveAll(this);
    }
    if (const auto incubator = station.As<Incubator>()) incubator->onInteractionSucceed.RemoveAll(this);
    character->SetTimeScale(1);
  }

 private:
  using Handler = void (Self::*)(Resource);

  void Use(ActiveMachine& machine, Resource item) {
    if (item == Resource::NONE) return Begin(&Self::OnTaken, machine.tryPickResource(), true);
    // Chosen before the item goes in, since that call may change what the machine answers.
    const Handler handler = machine.CanSwapResources(item) ? &Self::OnSwapped : &Self::OnPlaced;
    Begin(handler, machine.tryProcessResource(item), true);
  }

  void Use(Storage& shelf, Resource item) {
    if (item == Resource::NONE) return Begin(&Self::OnTaken, shelf.tryPickResource(), true);
    const Handler handler = shelf.CheckIfHasItem() ? &Self::OnSwapped : &Self::OnPlaced;
    Begin(handler, shelf.PlaceResource(item), true);
  }

  void Use(TrashBin& bin, Resource item) {
    TMAudioManager::PlaySFX(Sound::TrashingItem);
    Listen(bin, &Self::OnTaken);
    const bool possible = bin.canThrowResource(item);
    // Takes the place of startNotifyTimer for a bin, with the same two facts: whether the use is
    // possible and how long the animation lasts.
    bin.throwResource(possible, Animate(possible, true));
  }

  void Use(Incubator& incubator, Resource item) {
    character->SetDirection(incubator.faceDirection);
    incubator.onInteractionSucceed.Add(this, &Self::OnServed);
    incubator.onInteractionFailed.Add(this, &Self::notifyFail);
    // The action is kept until OnServed. With an empty hand, no request or no open action for the
    // item, it stays null and the use counts as not possible.
    if (item != Resource::NONE && incubator.request) actionToFinish = incubator.request->FindOpenAction(item);
    const bool possible = actionToFinish != nullptr;
    incubator.startNotifyTimer(Animate(possible, false), possible);
  }

  void Listen(Machine& machine, Handler handler) {
    machine.onInteractionSucceed.Add(this, [this, handler](Resource item, Machine&) { (this->*handler)(item); });
    machine.onInteractionFailed.Add(this, &Self::notifyFail);
  }

  // The station has already been asked when this runs. Listening comes before the timer, so that
  // an outcome raised at once, as could happen with a length of 0, would still be heard.
  void Begin(Handler handler, bool possible, bool thenIdle) {
    Machine& machine = *station.As<Machine>();
    Listen(machine, handler);
    machine.startNotifyTimer(Animate(possible, thenIdle), possible);
  }

  // Answers the seconds that the nurse takes.
  float Animate(bool possible, bool thenIdle) {
    TMAudioManager::PlaySFX(possible ? SoundOfUse() : Sound::IncorrectAction);
    return character->PlayAction(possible, thenIdle);
  }

  Sound SoundOfUse() const {
    // The station's name counts only for an ActiveMachine; other kinds fall through to the default
    // sound.
    switch (station.As<ActiveMachine>() ? station->stationName : StationNames::NONE) {
      case StationNames::STORAGE: return Sound::PlacingItem;
      case StationNames::WASHER: return Sound::ChoppingBoard;
      case StationNames::TRASH_CAN: return Sound::TrashingItem;
      default: return Sound::ResourceConsumed;
    }
  }

  void OnTaken(Resource item) {
    TMAudioManager::PlaySFX(Sound::ItemPickedUp);
    Finish(item);
  }

  void OnPlaced(Resource product) {
    TMAudioManager::PlaySFX(Sound::PlacingItem);
    // An instant machine reports its product in the same event, so it goes straight into her hand.
    // With others her hand is empty afterwards.
    if (IsInstantMachine()) {
      OnTaken(product);
    } else {
      Finish(Resource::NONE);
    }
  }

  void OnSwapped(Resource item) {
    TMAudioManager::PlaySFX(Sound::PlacingItem);
    Finish(item);
  }

  void OnServed() {
    // The field is emptied before the call, so the action can't be finished twice from here.
    if (const RequestActionPtr action = std::exchange(actionToFinish, nullptr)) action->Finish(false);
    Finish(Resource::NONE);
  }

  // The hand is updated before the success is reported, so whatever follows from that already sees
  // the new item.
  void Finish(Resource carried) {
    character->SetEquippedResource(carried);
    notifySuccess();
  }

  RequestActionPtr actionToFinish;
};

template <class... Steps>
CommandPtr MakeSequence(const Ref<CharacterManager>& character, const Ref<Station>& station) {
  return std::make_shared<SequenceCommand>(std::vector<CommandPtr>{std::make_shared<Steps>(character, station)...});
}

}  // namespace

// The throw comes first and the walk is the fallback. Each sequence gets an interaction command of
// its own, so the two share no listeners or pending action.
CommandPtr MakeVisit(Ref<CharacterManager> character, Ref<Station> station) {
  using Interact = CharacterInteractWithStationCommand;
  return std::make_shared<AlternativeCommand>(std::vector{
      MakeSequence<CheckIfCharacterCanInteractUsingThrowCommand, CharacterPlayThrowAnimationCommand, Interact>(
          character, station),
      MakeSequence<CharacterMoveToCommand, Interact>(character, station)});
}

}  // namespace game::nursery

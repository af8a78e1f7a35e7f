/*
 * Plays a nursery level by tapping through a Player, choosing each move from the live state of the
 * level. A turn waits out a reaction time, deals with a pop-up button if the level is paused or
 * the characters are inactive, and otherwise asks for the next station to tap. With empty hands
 * that station comes from the oldest unfinished wish, and with an item in hand from where the item
 * can go. No plan is kept between turns, so a turn without a good move just ends and the next one
 * looks afresh.
 */
#include "support/nurse.h"

#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/level/buyoff.h"
#include "game/time_management/level/time_management_scene_controller.h"
#include "game/time_management/level/touch_manager.h"
#include "game/time_management/pop_ups/level_complete_popup.h"
#include "game/time_management/requests/time_management_requests.h"
#include "game/time_management/stations/machines.h"
#include "game/time_management/tutorial/time_management_tutorial_manager.h"

namespace testing_support {
namespace {

using namespace game;
using namespace game::nursery;
using Level = TimeManagementSceneController;

constexpr const char* kScene = "TimeManagementMinigameScene";
// About as long as a person takes to see what to do next.
constexpr float kReactionSeconds = 0.4f;
// At 0.4 s or more a turn, this allows about 800 simulated seconds before a level counts as stuck.
constexpr int kMostTurns = 2000;

template <class Test>
Ref<Station> FirstStation(const Level& level, Test test) {
  const auto found = std::ranges::find_if(level.stations, test);
  return found == level.stations.end() ? nullptr : *found;
}

// For each open wish, in order of arrival: its ingredients and then the item itself.
std::vector<std::vector<Resource>> Wishes(const Level& level) {
  std::vector<std::vector<Resource>> wishes;
  for (const auto& action : level.tmRequests->GetCurrentActions()) {
    if (action->isFinished) continue;
    // A path of A, B to the wished item C becomes the chain A, B, C, so the next step is always
    // one place to the right.
    wishes.push_back(*level.resourcesPaths->GetPathToResource(action->getNeededResource()));
    wishes.back().push_back(action->getNeededResource());
  }
  return wishes;
}

bool IsWorking(const Ref<Station>& station) {
  const auto machine = station.As<ActiveMachine>();
  return machine && machine->IsBusy();
}

Ref<Station> WhereToTake(const Level& level, Resource item) {
  if (const auto cot = FirstStation(level, [&](const auto& station) {
        return station.template As<Incubator>() && station->CanPutResource(item);
      }))
    return cot;
  for (const auto& chain : Wishes(level)) {
    const auto step = std::ranges::find(chain, item);
    // The distance to the end is 0 if the chain lacks the item and 1 if the item is the wish
    // itself; neither has a next step. Carrying A in A, B, C gives 3, and the nurse heads for the
    // producer of B.
    if (chain.end() - step < 2) continue;
    const Ref<Station> next = level.tutorialManager->GetStationForResource(step[1]);
    // A busy machine means waiting with the item in hand. Going on with the search could end at
    // the trash can.
    return IsWorking(next) ? nullptr : next;
  }
  return FirstStation(level, [](const auto& station) { return station->stationName == StationNames::TRASH_CAN; });
}

// Goes on with the oldest wish from the furthest point it has reached.
Ref<Station> WhereToFetch(const Level& level) {
  const auto wishes = Wishes(level);
  if (wishes.empty()) return nullptr;
  for (auto item = wishes.front().rbegin(); item != wishes.front().rend(); ++item) {
    const Ref<Station> producer = level.tutorialManager->GetStationForResource(*item);
    if (producer->AvailableResource() == *item) return producer;
    // A later step is already being made, so fetching an earlier ingredient would start the same
    // work twice.
    if (IsWorking(producer)) break;
  }
  return nullptr;
}

Ref<Station> NextStation(const Level& level) {
  // Comes before the test of isPaused, so that a tutorial's pause still lets the nurse go to the
  // first station left enabled.
  if (level.isPausedByTutorial)
    return FirstStation(level, [&](const auto& station) { return !level.touchManager->IsDisabled(station); });
  if (level.isPaused || level.characterManager->HasVisits()) return nullptr;
  const Resource carried = level.characterManager->equippedResource();
  return carried == Resource::NONE ? WhereToFetch(level) : WhereToTake(level, carried);
}

}  // namespace

void OpenNurseryLevel(Player& player, const std::string& missionId) {
  MissionManager::Instance()->TriggerCallToActionMethod(CallToActionType::TimeManagement, false, missionId,
                                                        Design().MissionDataMap.At(missionId));
  player.Until(kScene);
}

void TakeNurseryTurn(Player& player) {
  player.Wait(kReactionSeconds);
  const Level& level = *Level::Current();
  if (level.isPaused || !level.characterManager->isActive) {
    // A panel in motion moves its buttons too, so the turn is given up until it rests.
    if (std::ranges::any_of(FindObjectsOfType<ScalingPanel>(), [](const auto& panel) { return panel->IsAnimating(); }))
      return;
    for (const char* button : {"NextMessage", "CloseRecipe", "StartShift", "UseBooster", "Resume"}) {
      if (player.CanTap(button)) return player.Tap(button);
    }
  }
  if (!level.characterManager->isActive) return;
  if (const Ref<Station> station = NextStation(level)) {
    player.Tap(player.PointOf(station->object, station->object->LocalToWorld({0, 0.6f, 0})));
  } else if (level.isPausedByTutorial && level.tmBuyoff->waitingForBuyoff) {
    player.Tap("Buyoff");
  }
}

void PlayNurseryToResults(Player& player) {
  player.Until(kScene);
  const auto results = Level::Current()->levelCompletePopup;
  for (int turn = 0; !results->IsShown(); ++turn) {
    if (turn == kMostTurns) throw PlayError("The nursery level never ended");
    TakeNurseryTurn(player);
  }
  player.WaitFor([&] { return !results->IsCounting(); }, "the results to be counted");
}

void PlayNursery(Player& player) {
  PlayNurseryToResults(player);
  player.Tap("CloseResults");
  player.WaitFor([] { return !Level::Current(); }, "the nursery to close");
}

}  // namespace testing_support

/*
 * Sends a player through the game, partly along planned ways and partly by random input. The
 * constructor hooks OnFrame into the player; there frames are counted, new screens noticed, and
 * Stopped thrown once the budget in _framesLeft runs out. Attempt sets that budget, catches the
 * exception and clears the budget again, so Wander and FindsWayHome can be broken off deep inside
 * nested calls. Fumble sets no budget, but fills fumbledFrames, from which OnFrame and IsInARut
 * judge how familiar a screen is.
 */
#include "support/explorer.h"

#include "game/app_core/startup/initialization_manager.h"
#include "support/director.h"
#include "support/hospital_facts.h"
#include "support/nurse.h"
#include "support/shortcuts.h"

namespace testing_support {
namespace {

using namespace game;

// A screen that has had this many frames of random input stops every second walk that comes by.
constexpr float kFamiliarFrames = 200;
// In frames. Range leaves out its upper end, as its use for indices below shows, so a drawn walk
// starts with 1 to 2499.
constexpr int kLongestWalk = 2500;
// Enough to play a surgery or a nursery level to its end.
constexpr int kLongestWayHome = 30'000;

// The buttons that lead from the hospital to what the story seldom does. A name that ends in * is any that starts so.
const std::vector<std::vector<const char*>> kErrands = {
    {"HudResearch", "Topic008", "008.001", "Add"},
    {"HudMap", "Map_BEACH_HOSPITAL", "MapGoTo"},
    {"HudMap", "Map_MAIN_HOSPITAL", "MapGoTo"},
    {"HudMap", "TransferStaff", "NewTransfer", "Add"},
    {"HudMap", "MapHiring", "TabAll"},
    {"EventIcon", "Tent_Theatre", "Add"},
    {"EventIcon", "HudStore"},
    {"EventIcon", "HudMissions"},
    {"EventIcon", "HudMenu", "HudStaff"},
    {"HudTrainingEvent"},
    {"HudDisaster"},
    {"HudEdit"},
    {"HudMissions", "TasksTab"},
    {"HudStore", "Tab_Recruitment", "Offer_LocalApplicants", "ConfirmPurchase"},
    {"HudMenu", "HudStaff", "StaffDetailsButton"},
    {"HudMenu", "HudSkins"},
    {"HudMenu", "HudEpisodes", "Watch"},
    {"HudMenu", "HudAchievements"},
    {"HudMenu", "HudSocial"},
    {"HudMenu", "HudSettings"},
    {"HudMenu", "HudSkins", "Select*", "Preview"},
    {"HudMenu", "HudSkins", "SkinTab1", "Select*", "Apply"},
    {"HudSurgery", "Category*"},
    {"HudStore", "Rooms", "Offer_*", "ConfirmPurchase"},
    {"BarCash", "Rooms", "Offer_*", "ConfirmPurchase"},
};

bool IsMiniGame(std::string_view screen) {
  return screen == "OperationScene" || screen == "TimeManagementMinigameScene";
}

}  // namespace

void SitThroughStartUp(Player& player) {
  const auto turn = [&] {
    // On nine frames out of ten this just reports readiness, which gives the game time to react
    // between taps.
    if (IsGameReady() || Time().frame % 10 != 0) return IsGameReady();
    for (const char* button : {"AgeAccept", "ConsentAgree", "GamesSignInAccept", "KeepLocal", "AcceptButton"}) {
      if (player.CanTap(button)) player.Tap(button);
    }
    return false;
  };
  player.WaitFor(turn, "the start-up", 90);
}

Explorer::Explorer(Player& player, uint64_t seed) : _player(player), _random(seed) {
  // The hook holds this object's address, so the Explorer must stay in place until its destructor
  // takes the hook out.
  player.afterFrame = [this] { OnFrame(); };
}

void Explorer::OnFrame() {
  // Comes before the countdown, which may throw, so the caller's hook sees the last frame of a
  // walk too.
  if (afterFrame) afterFrame();
  const std::string top = _player.Top();
  if (_isFumbling) ++fumbledFrames[top];
  // The exchange stands left of the && so that _top follows the screen on every frame, not just
  // while wandering; IsInARut relies on it.
  if (std::exchange(_top, top) != top && _isWandering) {
    const auto known = fumbledFrames.find(top);
    const float familiarity = known == fumbledFrames.end() ? 0 : static_cast<float>(known->second) / kFamiliarFrames;
    if (IsMiniGame(top)) {
      // Replaces the budget, even a nearly spent one, so a mini-game may outlast the walk that led
      // to it.
      _framesLeft = _random.Range(1, kLongestWalk);
    } else if (_random.Value() * (1 + familiarity) < 1) {
      // After 200 fumbled frames familiarity is 1 and the draw succeeds half the time; after 600
      // it is 3, and a quarter of the time. The walk then has at most 89 frames left, and min
      // keeps it from growing longer.
      _framesLeft = std::min(*_framesLeft, _random.Range(1, 90));
    }
  }
  if (_framesLeft && --*_framesLeft <= 0) throw Stopped();
}

bool Explorer::Attempt(int frames, const std::function<void()>& action) {
  _framesLeft = frames;
  bool isDone = false;
  try {
    SitThroughStartUp(_player);
    action();
    isDone = true;
  } catch (const Stopped&) {
  } catch (const LedAway&) {
  } catch (const PlayError&) {
    // Random input leaves the game in states that the Director has no plan for.
  }
  // With the budget gone, frames run after this point can't throw Stopped outside the try block.
  _framesLeft.reset();
  _isWandering = false;
  _player.Release();
  return isDone;
}

void Explorer::RunErrand() {
  Director director(_player);
  // Draws 0 to 13: four in fourteen go on with the story, one tries the live event, two start
  // works first and two try the nursery. The rest, and those whose button can't be tapped, follow
  // a way from kErrands.
  const int choice = _random.Range(0, 14);
  if (choice < 4) {
    // Left by an exception alone, such as Stopped from OnFrame.
    for (;;) {
      director.PlayNext();
      _player.Frames();
    }
  }
  director.screens.GoHome();
  if (choice == 4 && _player.CanTap("EventIcon")) return director.JoinLiveEvent();
  // The story is too slow a way into the nursery.
  if (choice >= 12 && _player.CanTap("HudSurgery")) {
    OpenNurseryLevel(_player, fmt::format("mission_{}", _random.Range(1, 11)));
    return PlayNursery(_player);
  }
  if (choice == 5 || choice == 6) BeginWorksThatEndSoon(director.screens);
  FollowAWay(director.screens);
  // The next one begins wherever that one has led, with whatever it has left half done.
  if (_random.Range(0, 2) == 0) FollowAWay(director.screens);
}

void Explorer::BeginWorksThatEndSoon(Navigator& screens) {
  const auto rooms = Where(Rooms(), [](const auto& room) { return room->CanUpgrade(); });
  if (rooms.empty()) return;
  const auto room = rooms[_random.Range(0, std::ssize(rooms))];
  _player.Tap(SideOf(_player, *room));
  screens.Open("RoomUpgrade", "UpgradeConfirmationPopUp");
  screens.Press("AcceptButton");
  _player.Wait(1);
  // The upgrade may not have begun, or the room may be gone after the wait; then there is no
  // process to shorten.
  if (!room || room->state != DepartmentState::Upgrading) return;
  // Leaves 2 to 14 seconds, so the works end during the walk: with 100 left and 10 drawn it skips
  // 90. With 5 left the difference is negative, and max makes it 0.
  _player.Skip(std::max(0.0, room->container->GetCurrentProcessRemainingTime().TotalSeconds() - _random.Range(2, 15)));
}

void Explorer::FollowAWay(Navigator& screens) {
  // Just the first button must be in reach now, and none of the first names ends in *, so CanTap
  // can take them literally.
  const auto open = Where(kErrands, [&](const auto& way) { return _player.CanTap(way[0]); });
  if (open.empty()) return;
  for (std::string_view name : open[_random.Range(0, std::ssize(open))]) {
    if (!name.ends_with('*')) {
      screens.Press(name);
      continue;
    }
    name.remove_suffix(1);
    // Press waits for its button, but the list below is a single look, so the screen gets time to
    // appear first.
    _player.Wait(1);
    const auto fitting =
        Where(InspectInterface().buttons, [&](const auto& each) { return each.name.starts_with(name); });
    if (fitting.empty()) return;
    const ReachableButton& button = fitting[_random.Range(0, std::ssize(fitting))];
    // Several buttons may share a name; passing the object as the limit makes Press take the one
    // that was drawn.
    screens.Press(button.name, button.object);
  }
  _player.Wait(1);
}

bool Explorer::IsInARut() const {
  int all = 0;
  for (const auto& [screen, frames] : fumbledFrames) all += frames;
  // With 1200 frames in all, a screen is in a rut from 201 on. The contains check comes first
  // because at throws for a screen that was never fumbled.
  return fumbledFrames.contains(_top) && fumbledFrames.at(_top) > all / 6;
}

void Explorer::Wander() {
  _isWandering = true;
  Attempt(_random.Range(1, kLongestWalk), [this] { RunErrand(); });
}

void Explorer::Fumble(int frames) {
  _isFumbling = true;
  _player.Monkey(frames);
  _isFumbling = false;
}

bool Explorer::FindsWayHome() {
  const auto goHomeAndTap = [this] {
    Navigator screens(_player);
    screens.GoHome();
    // Seeing the hospital is not enough: the missions must open, which shows that it still
    // answers.
    screens.Open("HudMissions", "MissionMainScene");
  };
  // Where the Navigator knows no way out, a person would try this and that.
  for (int tries = 0; tries < 12; ++tries) {
    // The scene is looked at anew on each try, since the fumbling in between may have led into or
    // out of a mini-game.
    if (Attempt(IsMiniGame(_player.Scenes().front()) ? kLongestWayHome : kLongestWalk, goHomeAndTap)) return true;
    Fumble(200);
  }
  return false;
}

}  // namespace testing_support

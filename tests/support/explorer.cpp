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
    if (IsGameReady() || Time().frame % 10 != 0) return IsGameReady();
    for (const char* button : {"AgeAccept", "ConsentAgree", "GamesSignInAccept", "AcceptButton"}) {
      if (player.CanTap(button)) player.Tap(button);
    }
    return false;
  };
  player.WaitFor(turn, "the start-up", 90);
}

Explorer::Explorer(Player& player, uint64_t seed) : player_(player), random_(seed) {
  player.afterFrame = [this] { OnFrame(); };
}

void Explorer::OnFrame() {
  if (afterFrame) afterFrame();
  const std::string top = player_.Top();
  if (isFumbling_) ++fumbledFrames[top];
  if (std::exchange(top_, top) != top && isWandering_) {
    const auto known = fumbledFrames.find(top);
    const float familiarity = known == fumbledFrames.end() ? 0 : static_cast<float>(known->second) / kFamiliarFrames;
    if (IsMiniGame(top)) {
      framesLeft_ = random_.Range(1, kLongestWalk);
    } else if (random_.Value() * (1 + familiarity) < 1) {
      framesLeft_ = std::min(*framesLeft_, random_.Range(1, 90));
    }
  }
  if (framesLeft_ && --*framesLeft_ <= 0) throw Stopped();
}

bool Explorer::Attempt(int frames, const std::function<void()>& action) {
  framesLeft_ = frames;
  bool isDone = false;
  try {
    SitThroughStartUp(player_);
    action();
    isDone = true;
  } catch (const Stopped&) {
  } catch (const LedAway&) {
  } catch (const PlayError&) {
    // Random input leaves the game in states that the Director has no plan for.
  }
  framesLeft_.reset();
  isWandering_ = false;
  player_.Release();
  return isDone;
}

void Explorer::RunErrand() {
  Director director(player_);
  const int choice = random_.Range(0, 14);
  if (choice < 4) {
    for (;;) {
      director.PlayNext();
      player_.Frames();
    }
  }
  director.screens.GoHome();
  if (choice == 4 && player_.CanTap("EventIcon")) return director.JoinLiveEvent();
  // The story is too slow a way into the nursery.
  if (choice >= 12 && player_.CanTap("HudSurgery")) {
    OpenNurseryLevel(player_, fmt::format("mission_{}", random_.Range(1, 11)));
    return PlayNursery(player_);
  }
  if (choice == 5 || choice == 6) BeginWorksThatEndSoon(director.screens);
  FollowAWay(director.screens);
  // The next one begins wherever that one has led, with whatever it has left half done.
  if (random_.Range(0, 2) == 0) FollowAWay(director.screens);
}

void Explorer::BeginWorksThatEndSoon(Navigator& screens) {
  const auto rooms = Where(Rooms(), [](const auto& room) { return room->CanUpgrade(); });
  if (rooms.empty()) return;
  const auto room = rooms[random_.Range(0, std::ssize(rooms))];
  player_.Tap(SideOf(player_, *room));
  screens.Open("RoomUpgrade", "UpgradeConfirmationPopUp");
  screens.Press("AcceptButton");
  player_.Wait(1);
  if (!room || room->state != DepartmentState::Upgrading) return;
  player_.Skip(std::max(0.0, room->container->GetCurrentProcessRemainingTime().TotalSeconds() - random_.Range(2, 15)));
}

void Explorer::FollowAWay(Navigator& screens) {
  const auto open = Where(kErrands, [&](const auto& way) { return player_.CanTap(way[0]); });
  if (open.empty()) return;
  for (std::string_view name : open[random_.Range(0, std::ssize(open))]) {
    if (!name.ends_with('*')) {
      screens.Press(name);
      continue;
    }
    name.remove_suffix(1);
    player_.Wait(1);
    const auto fitting =
        Where(InspectInterface().buttons, [&](const auto& each) { return each.name.starts_with(name); });
    if (fitting.empty()) return;
    const ReachableButton& button = fitting[random_.Range(0, std::ssize(fitting))];
    screens.Press(button.name, button.object);
  }
  player_.Wait(1);
}

bool Explorer::IsInARut() const {
  int all = 0;
  for (const auto& [screen, frames] : fumbledFrames) all += frames;
  return fumbledFrames.contains(top_) && fumbledFrames.at(top_) > all / 6;
}

void Explorer::Wander() {
  isWandering_ = true;
  Attempt(random_.Range(1, kLongestWalk), [this] { RunErrand(); });
}

void Explorer::Fumble(int frames) {
  isFumbling_ = true;
  player_.Monkey(frames);
  isFumbling_ = false;
}

bool Explorer::FindsWayHome() {
  const auto goHomeAndTap = [this] {
    Navigator screens(player_);
    screens.GoHome();
    screens.Open("HudMissions", "MissionMainScene");
  };
  // Where the Navigator knows no way out, a person would try this and that.
  for (int tries = 0; tries < 12; ++tries) {
    if (Attempt(IsMiniGame(player_.Scenes().front()) ? kLongestWayHome : kLongestWalk, goHomeAndTap)) return true;
    Fumble(200);
  }
  return false;
}

}  // namespace testing_support

/*
 * Steers a Player by what the interface shows, polling in small steps of game time. Press, Await
 * and Open rest on WaitFor, which deals with pop-ups and lessons while it waits and throws LedAway
 * when a story scene or a reload has spoilt the plan. GoHome uses the same handlers but leaves
 * whatever else is open, until the hospital stays calm. _wasInterrupted is shared between them:
 * WaitFor sets it and GoHome clears it, so after a LedAway the caller should go home before trying
 * again.
 */
#include "support/navigator.h"

#include "engine/base/text.h"
#include "engine/graphics/screen.h"
#include "engine/ui/widgets.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "support/nurse.h"
#include "support/surgeon.h"

namespace testing_support {
namespace {

using namespace game;

constexpr const char* kHospital = "HospitalMainView";
constexpr const char* kLesson = "VodOdoesScene";
constexpr float kStep = 0.1f;

// Tap points and the player's taps count y from opposite edges: on a screen 1000 high, 200 becomes
// 800.
Vec2 Flipped(Vec2 point) { return {point.x, Screen::Size().y - point.y}; }

// The climb starts at the object itself, so an object counts as inside itself. Press with a button
// as its own limit depends on that.
bool IsInside(Ref<Object> object, const std::function<bool(Ref<Object>)>& test) {
  for (; object; object = object->Parent()) {
    if (test(object)) return true;
  }
  return false;
}

bool IsWithin(Ref<Object> object, Ref<Object> whole) {
  return IsInside(object, [&](Ref<Object> each) { return each == whole; });
}

// A button of that very name or text comes before one that only lies inside such an object.
std::optional<Vec2> FindButton(std::string_view name, Ref<Object> within) {
  std::optional<Vec2> inside;
  for (const ReachableButton& button : InspectInterface().buttons) {
    if (within && !IsWithin(button.object, within)) continue;
    if (button.name == name || button.text == name) return Flipped(button.tapPoint);
    // Just the first such button is kept, and the loop goes on, as an exact match may still
    // follow.
    if (!inside && IsInside(button.object, [&](Ref<Object> each) { return each->name == name; }))
      inside = Flipped(button.tapPoint);
  }
  return inside;
}

// Finds active list entries even when they are scrolled out of sight, where FindButton has no
// button to offer.
Ref<Object> FindInList(std::string_view name, Ref<Object> within) {
  for (const Ref<ScrollView>& list : FindObjectsOfType<ScrollView>()) {
    for (const Ref<RectTransform>& each : list->GetComponentsInChildren<RectTransform>()) {
      if (each->object->name != name || !each->object->IsActiveInHierarchy()) continue;
      if (!within || IsWithin(each->object, within)) return each->object;
    }
  }
  return nullptr;
}

}  // namespace

// The lesson is asked for first, since Top would name the screen beneath it.
std::string Navigator::Front() const {
  const auto scenes = SceneTransitionManager::Instance();
  return scenes && scenes->IsSceneIndexOnAdditiveStack(SceneIndexEnum::VodOdoesScene) ? kLesson : _player.Top();
}

void Navigator::Look() {
  const std::string top = Front();
  if (_player.IsBusy()) return;
  screensSeen.insert(top);
  // What is still moving into place is no flaw.
  if (const std::vector<std::string> problems = InspectInterface().problems; !problems.empty()) {
    _player.Wait(0.7f);
    for (const std::string& problem : InspectInterface().problems) {
      // A lesson's bubble may lie over the texts of the screen that it explains.
      if (top == kLesson && Contains(problem, " overlaps ")) continue;
      // Counts only what was wrong both before and after the wait, so a text that overlapped in
      // mid-slide is dropped.
      if (std::ranges::count(problems, problem) > 0) flaws.insert(fmt::format("{}: {}", top, problem));
    }
  }
  const char* folder = std::getenv("CURAVALE_SHOTS");
  // Each lesson step gets a picture of its own, other screens one per chapter. The insertion comes
  // before the file name is made, so the numbers start at 001.
  if (folder && _pictured.insert(top == kLesson ? std::to_string(_lessons) : chapter + top).second)
    _player.Shot(fmt::format("{}/{:03}_{}_{}.png", folder, _pictured.size(), chapter, top));
}

// The order of the names is their priority, not the order on screen, and at most one button is
// tapped.
bool Navigator::TapAny(std::initializer_list<const char*> buttons) {
  const std::vector<ReachableButton> reachable = InspectInterface().buttons;
  for (const char* name : buttons) {
    const auto found = std::ranges::find(reachable, name, &ReachableButton::name);
    if (found == reachable.end()) continue;
    _player.Tap(Flipped(found->tapPoint));
    return true;
  }
  return false;
}

// A lesson leaves one thing to tap.
void Navigator::FollowLesson() {
  const std::vector<ReachableButton> buttons = InspectInterface().buttons;
  if (buttons.empty()) return;
  ++_lessons;
  if (buttons.back().name == "StepLost") flaws.insert(fmt::format("A lesson in {} points at nothing", chapter));
  _player.Tap(Flipped(buttons.back().tapPoint));
}

bool Navigator::HandleInterruption() {
  if (_player.IsBusy()) return false;
  static const std::set<std::string> kComeUnasked = {
      kLesson,           "TutorialScene",          "RankUpPopUpScene",
      "SeasonEndsPopUp", "PositiveLoginPopUp",     "DisasterStartPopUp",
      "SpinPopUp",       "DisasterFailPopUp",      "TutorialConfirmationPopUp",
      "EventStart",      "BaseSmallPopUpNotClose", "EventEnd"};
  const std::string top = Front();
  // Answers false if there is no CloseButton, which leaves the screen to the caller's other means.
  if (_player.CanTap("Outside") && _player.CanTap("BackendAction")) return TapAny({"CloseButton"});
  if (TapAny({"AdvertClose", "GamesAchievementsClose"})) return true;
  if (!kComeUnasked.contains(top)) return false;
  _player.Wait(0.6f);
  // The screen changed or has nothing to tap yet. True sends the caller round its loop again
  // instead of on to LeaveScreen.
  if (Front() != top || InspectInterface().buttons.empty()) return true;
  Look();
  if (top == kLesson) {
    FollowLesson();
  } else {
    TapAny({"CollectCash", "Spin", "AcceptButton", "Continue", "CloseButton", "CollectPrizes"});
  }
  return true;
}

bool Navigator::HandleStoryScene() {
  const std::string top = Front();
  if (top == "OperationScene") {
    screensSeen.insert(top);
    PlaySurgery(_player);
    // Counted after the play returns, so a surgery broken off by an exception is left out.
    ++surgeries;
  } else if (Slot<World>().ActiveScene()->name == "TimeManagementMinigameScene") {
    screensSeen.insert(top);
    PlayNursery(_player);
    ++nurseryLevels;
  } else if (top == "MissionNarrativeScene") {
    // The first tap completes the line.
    TapAny({"NextLine"});
    _player.Wait(0.4f);
    if (Front() == top) Look();
    TapAny({"EndDialogue"});
  } else if (top == "PlayerNamePopUp" || top == "HospitalNamePopUp") {
    _player.Wait(0.5f);
    _player.Tap("NameInput");
    // A name that is already filled in and accepted stays as it is.
    if (!_player.CanTap("AcceptButton")) _player.Type("Robin");
    Look();
    _player.Tap("AcceptButton");
  } else {
    return false;
  }
  return true;
}

void Navigator::LeaveScreen() {
  const std::string top = Front();
  _player.Wait(0.6f);
  // The wait may have brought another screen, so everything is checked again before anything gets
  // closed.
  if (Front() != top || _player.IsBusy() || HandleInterruption()) return;
  if (TapAny({"OpenBox"})) return _player.Wait(3);
  Look();
  if (top == kHospital) {
    TapAny({"CloseTray", "HudCancel", "HudEdit", "CloseButton"}) ? void() : _player.Back();
  } else if (top == "EventHospital" && _player.CanTap("LeaveEvent")) {
    // The map's back button would lead to the showground again.
    try {
      // Being led away does no harm here, as GoHome's loop looks afresh at whatever is in front.
      for (const char* button : {"LeaveEvent", "Map_MAIN_HOSPITAL", "MapGoTo"}) Press(button);
    } catch (const LedAway&) {
    }
  } else if (!TapAny({"ConfirmHospital", "PurchaseCancel", "Skip", "CloseButton", "Continue", "BackButton",
                      "AcceptButton"})) {
    _player.Back();
  }
}

void Navigator::GoHome() {
  const float deadline = Time().now + 900;
  // Longer than the backend waits before it opens a screen of its own.
  for (int calm = 0; calm < 5;) {
    // Five calm looks in a row take 1.25 seconds; a single busy or foreign one sets the count back
    // to 0.
    _player.Wait(0.25f);
    if (Time().now > deadline) throw PlayError("There is no way back to the hospital: " + _player.Screen().Dump());
    const bool isBusy = _player.IsBusy();
    const bool isHome = !isBusy && Front() == kHospital && _player.CanTap("HudMissions");
    calm = isHome ? calm + 1 : 0;
    if (!isHome && !isBusy && !HandleInterruption() && !HandleStoryScene()) LeaveScreen();
  }
  // From here on WaitFor grants its full limit again.
  _wasInterrupted = false;
  Look();
}

void Navigator::WaitFor(const std::function<bool()>& condition, std::string_view what, float limit) {
  // Each interruption sets waited back to 0, so an endless row of them would never time out. After
  // 300 seconds they are no longer handled, and the limit can take effect.
  const float deadline = Time().now + 300;
  // The condition is not asked while the player is busy, though busy steps count towards the
  // limit.
  for (float waited = 0; _player.IsBusy() || !condition(); _player.Wait(kStep)) {
    // The first tap after the tutorial may start the full download, which reloads the hospital and forgets the tap.
    const auto scenes = SceneTransitionManager::Instance();
    _wasInterrupted |= scenes && scenes->IsSceneRequestedForLoadingNow(SceneIndexEnum::HospitalMainView);
    if (Time().now < deadline && HandleInterruption()) {
      _wasInterrupted = true;
      waited = 0;
    } else if (!_player.IsBusy() && HandleStoryScene()) {
      throw LedAway();
    } else if ((waited += kStep) > (_wasInterrupted ? 3 : limit)) {
      if (_wasInterrupted) throw LedAway();
      throw PlayError(fmt::format("Waited in vain for {}: {}", what, _player.Screen().Dump()));
    }
  }
}

void Navigator::ScrollTowards(Ref<Object> target) {
  // The target must lie in a ScrollView, as whatever FindInList returns does.
  const Vec2 middle = CentreOf(target->GetComponentInParent<ScrollView>()->object);
  // One drag covers at most 300 across and 150 up or down. An entry 400 away takes several, which
  // Press makes on its later looks.
  const Vec2 way = glm::clamp(middle - CentreOf(target), Vec2(-300, -150), Vec2(300, 150));
  if (glm::length(way) < 20) return;
  // The finger rests before it lifts, so that the list does not fly on.
  _player.Drag({middle, middle + way, middle + way}, 0.5f);
}

void Navigator::Press(std::string_view name, Ref<Object> within) {
  std::optional<Vec2> point;
  int misses = 0;
  const auto standsStill = [&] {
    // Keeps the last look in before and the new one in point. Two looks less than 4 apart mean the
    // button has stopped: a jump from 200 to 350 is still a slide.
    const std::optional<Vec2> before = std::exchange(point, FindButton(name, within));
    // Scrolling starts at the ninth miss, which gives a screen time to build up, and stays off
    // while a pop-up or lesson covers the list.
    if (!point && ++misses > 8 && _player.PopUps().empty() && Front() != kLesson) {
      if (const Ref<Object> hidden = FindInList(name, within)) ScrollTowards(hidden);
    }
    return point && before && glm::distance(*point, *before) < 4;
  };
  WaitFor(standsStill, fmt::format("the button {}", name));
  // WaitFor returns normally only once standsStill held, so point has a value.
  _player.Tap(*point);
}

void Navigator::Await(std::string_view screen) {
  WaitFor([&] { return Front() == screen; }, screen);
  // A second check after a pause keeps a screen that merely flashes by from passing as the one
  // awaited.
  _player.Wait(0.8f);
  WaitFor([&] { return Front() == screen; }, screen);
  Look();
}

void Navigator::Open(std::string_view button, std::string_view screen) {
  const std::string from = Front();
  Press(button);
  // The first download of content takes a tap for itself, and shows the hospital anew.
  int calmSteps = 0;
  while (Front() == from && from != screen && calmSteps < 30) {
    _player.Wait(kStep);
    // Busy time doesn't count: the second press needs 30 idle steps in a row, about 3 seconds, on
    // an unchanged screen. A button that leads to the same screen skips the loop.
    calmSteps = _player.IsBusy() ? 0 : calmSteps + 1;
  }
  if (calmSteps == 30) Press(button);
  Await(screen);
}

}  // namespace testing_support

#pragma once

#include "support/player.h"

namespace testing_support {

// Thrown when a lesson or a story scene has led the player away from the screen that was being used.
struct LedAway {};

// Finds its way about the screens as a patient person would: it reads dialogues, follows lessons, plays the surgery or
// nursery level that opens, turns offers down, and scrolls to what is out of sight.
class Navigator {
 public:
  explicit Navigator(Player& player) : _player(player) {}

  // Deals with whatever is open until the plain hospital has been in front for a while.
  void GoHome();
  // Taps the button of that name, or the one inside the object of that name. A `within` limits the search.
  void Press(std::string_view name, engine::Ref<engine::Object> within = nullptr);
  // Waits for a screen, and looks it over.
  void Await(std::string_view screen);
  void Open(std::string_view button, std::string_view screen);
  // Runs until the condition holds, dealing with what interrupts meanwhile.
  void WaitFor(const std::function<bool()>& condition, std::string_view what, float limit = 10);

  // Every scene and pop-up that has been in front.
  std::set<std::string> screensSeen;
  // What they showed amiss: raw keys, clipped or overlapping texts, lessons that point at nothing.
  std::set<std::string> flaws;
  int surgeries = 0;
  int nurseryLevels = 0;
  // Names the pictures, which are kept if CURAVALE_SHOTS names a folder.
  std::string chapter;

 private:
  // A lesson lies even over a pop-up.
  std::string Front() const;
  // Each answers whether there was something to do.
  bool HandleInterruption();
  bool HandleStoryScene();
  bool TapAny(std::initializer_list<const char*> buttons);
  void FollowLesson();
  void LeaveScreen();
  void ScrollTowards(engine::Ref<engine::Object> target);
  void Look();

  Player& _player;
  int _lessons = 0;
  bool _wasInterrupted = false;  // Since the player was last at home.
  std::set<std::string> _pictured;
};

}  // namespace testing_support

#pragma once

#include "support/navigator.h"

namespace testing_support {

// Waits for the end of the start-up, answering whichever of the first start's questions come.
void SitThroughStartUp(Player& player);

// Plays at random, but deep in the game: random input alone seldom leaves the first few screens, so now and then the
// Director leads the way, and is stopped in the middle of what it was doing.
class Explorer {
 public:
  // It takes the player's `afterFrame`.
  Explorer(Player& player, uint64_t seed);
  ~Explorer() { _player.afterFrame = nullptr; }

  // Goes on with the story or sets out on an errand, and stops at a random moment, sooner on an unfamiliar screen.
  void Wander();
  // Random input.
  void Fumble(int frames);
  // Whether the screen in front has had more than its share of it.
  bool IsInARut() const;
  // Whether the hospital can still be reached from here, and answers a tap.
  bool FindsWayHome();

  // How many frames of random input each scene and pop-up has had.
  std::map<std::string, int> fumbledFrames;
  // Called after every frame.
  std::function<void()> afterFrame;

 private:
  struct Stopped {};

  void OnFrame();
  void RunErrand();
  void BeginWorksThatEndSoon(Navigator& screens);
  void FollowAWay(Navigator& screens);
  // Answers whether the action came to its end within that many frames.
  bool Attempt(int frames, const std::function<void()>& action);

  Player& _player;
  engine::Random _random;
  std::optional<int> _framesLeft;
  bool _isFumbling = false;
  bool _isWandering = false;
  std::string _top;
};

}  // namespace testing_support

#pragma once

#include "support/player.h"

namespace testing_support {

// What is wrong at this moment, each in a sentence; docs/testing.md lists the rules.
using Breaches = std::set<std::string>;
void CheckStaff(Breaches& breaches);
void CheckRooms(Breaches& breaches);
void CheckMissions(Breaches& breaches);
void CheckScreens(const Player& player, Breaches& breaches);

// Holds the game to its rules while it is played. It looks every tenth frame, unless the game is starting or loading;
// since much is settled a little later, a breach counts only once it has lasted.
class Referee {
 public:
  static constexpr int kFramesBetweenLooks = 10;
  static constexpr int kFramesOfGrace = 200;

  // It runs after the player's present `afterFrame`.
  explicit Referee(Player& player);
  ~Referee() { _player.afterFrame = _others; }

  // Waits until what is wrong now has passed or counts, and takes the breaches so far.
  Breaches Verdict();
  // Quits and starts again at once, and counts whatever that loses or changes.
  void Restart();

  Breaches breaches;
  // Off while a service may fail: then errors are rightly logged, and the wallet may lag.
  bool servicesAreSound = true;

 private:
  bool CanLook() const;
  void Look();
  void ReadLog();
  void CheckClaims(Breaches& found);
  void CheckClock(Breaches& found);

  Player& _player;
  std::function<void()> _others;
  int _frames = 0;
  size_t _linesRead = 0;
  // What is wrong, and for how many frames it has been.
  std::map<std::string, int> _suspicions;
  std::string _claimant;
  std::set<std::string> _claimed;
  engine::DateTime _simulationTime;
};

}  // namespace testing_support

#pragma once

#include "engine/base/date_time.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/ui/inspection.h"
#include "game/prelude.h"
#include "support/temp_folder.h"

namespace app {
class Application;
}

namespace testing_support {

using engine::Vec2;

NAMED_ENUM(StartingPoint,
           New,           // Nothing saved, and no frame run yet.
           TutorialDone,  // In the main hospital, just after the guided first missions.
           LateGame);     // In a grown hospital, with every feature unlocked and money to spend.

// What the Player throws when it cannot do as it was asked. The message says what is on the screen.
class PlayError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Runs the real game headless on a simulated clock, and acts only as a person can: it taps what is visible and not
// covered. Its points are those of a screenshot: from the top left, and 1280x720 in a 16:9 window.
class Player {
 public:
  struct Options {
    StartingPoint from = StartingPoint::New;
    std::string dataFolder;  // Empty for a temporary one. A folder that holds a game is continued.
    uint64_t seed = 1;
    bool development = false;
    bool echoLog = false;             // Also set by the environment variable CURAVALE_LOG.
    bool decodeVideo = false;         // Otherwise a video keeps its length but is black in pictures.
    std::string window = "1280x720";  // In pixels. The environment variable CURAVALE_WINDOW overrides it.
    engine::DateTime time{2027, 3, 10, 12, 0, 0, engine::DateTimeKind::Utc};
    int timeZone = 0;  // Hours east of Greenwich.
  };

  explicit Player(Options options);
  explicit Player(StartingPoint from = StartingPoint::New) : Player(Options{.from = from}) {}
  ~Player();

  void Frames(int count = 1);
  void Wait(float seconds);
  // Runs until the condition holds, or throws after `limit` simulated seconds.
  void WaitFor(const std::function<bool()>& condition, std::string_view what, float limit = 30);
  // Runs until this scene or pop-up is on top and nothing is loading.
  void Until(std::string_view scene, float limit = 60);
  // Jumps the clock, as if the machine had slept.
  void Skip(double seconds);

  // Taps the button with this name, the end of its path ("Row2/Buy"), or else this text, waiting a few seconds for it.
  // Failing those, it taps where an object of the world with that name is seen.
  void Tap(std::string_view target);
  void Tap(Vec2 point);
  void Drag(const std::vector<Vec2>& path, float seconds);
  // A drag in pieces, for gestures that follow what the game shows.
  void Press(Vec2 point);
  void MoveTo(Vec2 point);
  void Release();
  void Zoom(float notches);
  void Type(std::string_view text);
  void Back();
  // Random taps, drags, zooms and keys, some of them faster than a screen can answer.
  void Monkey(int frames);
  // Puts the window away for a while, and brings it back.
  void Minimise(double seconds);

  // Gives the window a size in pixels, such as "1024x768".
  void Resize(std::string window);

  // Sets the device's time zone, in hours east of Greenwich.
  void SetTimeZone(int hours);

  // Quits properly and starts again, `away` seconds later.
  void Restart(double away = 0);
  // Starts again without any warning to the game.
  void KillAndRestart();
  // `behaviour` is "ok", "fail" or "silent".
  void Service(std::string_view name, std::string_view behaviour);

  // Bottom to top.
  std::vector<std::string> Scenes() const;
  std::vector<std::string> PopUps() const;
  // The top pop-up, or else the top scene.
  std::string Top() const;
  // Whether a scene or pop-up is loading or closing.
  bool IsBusy() const;
  // Whether a text containing this can be read now.
  bool Sees(std::string_view text) const;
  bool CanTap(std::string_view target) const;
  // Where an object is seen, or a point of the world through the camera that sees that object.
  Vec2 PointOf(engine::Ref<engine::Object> object) const;
  Vec2 PointOf(engine::Ref<engine::Object> seenLike, engine::Vec3 world) const;
  // The balance of a currency or the amount of an item, by its name in the catalogue.
  int Amount(std::string_view name) const;
  engine::Json Screen() const;
  engine::Json State() const;
  void Shot(const std::string& file) const;

  struct LogLine {
    engine::LogLevel level;
    std::string text;
  };
  // The warnings and worse since the start, or since the list was last cleared.
  std::vector<LogLine> log;
  // The texts of those at this level or above.
  std::vector<std::string> Logged(engine::LogLevel least) const;
  // Called after every frame.
  std::function<void()> afterFrame;
  // How many points the hand strays from where it aims.
  float unsteadiness = 0;

 private:
  void Launch();
  void Relaunch(double away);
  void RunFrame(double seconds);
  void Settle();
  Vec2 Stray() const;
  void SizeScreen() const;
  void AddToAlbum();
  void MakeRandomMove();
  Vec2 ChooseButton(const std::vector<engine::ReachableButton>& buttons);
  std::optional<Vec2> FindButton(std::string_view target) const;
  [[noreturn]] void Fail(std::string_view problem) const;

  Options _options;
  std::optional<TempFolder> _temporary;
  std::unique_ptr<app::Application> _application;
  engine::Random _monkey;
  std::map<std::string, int> _monkeyTaps;
  Vec2 _pointer{0};
};

// Answers the age, consent and sign-in questions of a first start.
void AnswerFirstQuestions(Player& player);
// Waits through a start or restart, and closes whatever greets the player in the hospital.
void ReachHospital(Player& player);
// Takes a new game to a starting point.
void ReachStartingPoint(Player& player, StartingPoint point);

}  // namespace testing_support

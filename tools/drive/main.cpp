// Plays the game without hands: reads a command a line, and answers each with one line of JSON.

#include <CLI/CLI.hpp>

#include "engine/base/text.h"
#include "providers/local/backend/local_backend.h"
#include "support/director.h"
#include "support/nurse.h"
#include "support/recorder.h"
#include "support/referee.h"
#include "support/surgeon.h"

namespace {

using namespace engine;
using providers::LocalBackend;
using testing_support::Player;
using testing_support::PlayError;
using testing_support::Recorder;
using testing_support::Referee;
using testing_support::StartingPoint;

constexpr const char* kHelp = R"(Commands, one a line; points are screenshot pixels:
  screen | state | check | shot FILE.png
  tap NAME | tap "TEXT" | tap X Y | drag X1 Y1 X2 Y2 ... SECONDS | zoom N | type TEXT | back
  wait SECONDS | until SCENE | skip SECONDS
  operate | nurse | story MISSION
  resize WIDTHxHEIGHT | restart [SECONDS AWAY] | service NAME ok|fail|silent | monkey FRAMES
  clock SECONDS | deeplink TOKEN | push CURRENCY AMOUNT | error login|logout|authentication|sync|lock)";

// The rest of a line, without the quotes around it.
class Arguments {
 public:
  // The words are split before the quotes are taken off, and text must stay declared before words
  // for that. The input "Next page" in quotes gives the text Next page, but its two words keep
  // their quote marks.
  explicit Arguments(std::string rest) : text(std::move(rest)), words(Split(text, ' ', SplitOptions::RemoveEmpty)) {
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
  }

  // A missing argument becomes a PlayError, which Serve turns into a failed answer, so commands
  // can read their words without counting them first.
  const std::string& Word(size_t index) const {
    if (index >= words.size()) throw PlayError("An argument is missing");
    return words[index];
  }
  float Number(size_t index) const {
    const std::optional<float> number = ParseFloat(Word(index));
    // Infinity and NaN do parse as floats in many readers, so they are refused here before they
    // can reach a coordinate or a waiting time.
    if (!number || !std::isfinite(*number)) throw PlayError(fmt::format("\"{}\" is not a number", Word(index)));
    return *number;
  }
  Vec2 Point(size_t index) const { return {Number(index), Number(index + 1)}; }
  // Exactly two numeric words make a point, which is how tap tells a place on the screen from a
  // name or a text.
  bool IsPoint() const { return words.size() == 2 && ParseFloat(words[0]) && ParseFloat(words[1]); }

  std::string text;
  std::vector<std::string> words;
};

// Reads at least two points and then the seconds. With seven words, the loop adds the point at
// words 4 and 5, stops at three points, and takes word 6 as the time. A stray sixth word is read
// as half of a point, and the missing time then throws.
void Drag(Player& player, const Arguments& arguments) {
  std::vector<Vec2> path{arguments.Point(0), arguments.Point(2)};
  while (path.size() * 2 + 1 < arguments.words.size()) path.push_back(arguments.Point(path.size() * 2));
  player.Drag(path, arguments.Number(path.size() * 2));
}

Json Check(Referee& referee) {
  const testing_support::Breaches breaches = referee.Verdict();
  // This "ok" is merged over the one Serve starts with, so a breach makes the whole command fail.
  return Json::Object({{"ok", breaches.empty()}, {"breaches", ToJson(std::vector(breaches.begin(), breaches.end()))}});
}

void SendError(std::string_view kind) {
  using providers::SdkError;
  // Each row holds the word typed in the command, the message sent to the game and the error code
  // sent with it. Some rows share a code and differ only in the message.
  constexpr std::tuple<std::string_view, std::string_view, SdkError> kErrors[] = {
      {"login", "LoginFailed", SdkError::SocialLoginServerError},
      {"logout", "LogoutFailed", SdkError::SocialLoginServerError},
      {"authentication", "AuthenticationError", SdkError::InvalidVorluTokenError},
      {"sync", "UserDataSyncError", SdkError::UserDataServerError},
      {"lock", "UserDataLockError", SdkError::UserDataServerError},
  };
  for (const auto& [name, message, error] : kErrors) {
    if (name == kind) return LocalBackend::Current().Send(message, error);
  }
  throw PlayError(fmt::format("The backend has no error \"{}\"", kind));
}

// What happens on the server's side. Answers whether the command is one of those.
bool RunOnBackend(Player& player, std::string_view command, const Arguments& arguments) {
  LocalBackend& backend = LocalBackend::Current();
  if (command == "clock") {
    // The offset is replaced, not added to: "clock 60" given twice still leaves 60 seconds.
    backend.clockOffset = TimeSpan::FromSeconds(arguments.Number(0));
    // The game asks for the time a second after its window comes back.
    player.Minimise(0);
    // Longer than the second the game takes to ask, so the new time can arrive before the command
    // is answered.
    player.Wait(1.5f);
  } else if (command == "deeplink") {
    backend.OpenDeepLink(arguments.Word(0));
  } else if (command == "push") {
    // An unknown currency is refused before anything is sent, so a mistyped name shows up as an
    // error in the answer.
    if (!backend.Content().goods.Contains(arguments.Word(0)))
      throw PlayError("There is no currency " + arguments.Word(0));
    // The amount loses its fraction: 2.9 is pushed as 2.
    backend.ReceivePush(arguments.Word(0), TruncateToInt(arguments.Number(1)));
  } else if (command == "error") {
    SendError(arguments.Word(0));
  } else {
    return false;
  }
  // Lets the game run on a little, so that the answer comes after it has had frames in which to
  // react.
  player.Frames(2);
  return true;
}

// Queries return their own JSON, which is merged into the answer; every other command returns an
// empty object and counts as done unless it throws. Backend commands are tried before the table of
// player actions.
Json Run(Player& player, Referee& referee, std::string_view command, const Arguments& arguments) {
  if (command == "check") return Check(referee);
  // There is no return here: the flag only tells the referee, and the command itself runs from the
  // table below. Nothing here sets the flag back, so it holds for the rest of the session, even
  // after "service NAME ok".
  if (command == "service") referee.servicesAreSound = false;
  if (command == "screen") return player.Screen();
  if (command == "state") return player.State();
  if (RunOnBackend(player, command, arguments)) return Json::Object();
  // The actions capture this call's arguments by reference, so the table is built anew for each
  // command and must not outlive it.
  const OrderedMap<std::string, std::function<void()>> actions = {
      {"tap",
       [&] {
         if (arguments.IsPoint()) return player.Tap(arguments.Point(0));
         player.Tap(arguments.text);
       }},
      {"drag", [&] { Drag(player, arguments); }},
      {"zoom", [&] { player.Zoom(arguments.Number(0)); }},
      {"type", [&] { player.Type(arguments.text); }},
      {"back", [&] { player.Back(); }},
      {"wait", [&] { player.Wait(arguments.Number(0)); }},
      {"until", [&] { player.Until(arguments.Word(0)); }},
      {"skip", [&] { player.Skip(arguments.Number(0)); }},
      {"shot", [&] { player.Shot(arguments.text); }},
      {"resize", [&] { player.Resize(arguments.Word(0)); }},
      {"restart", [&] { player.Restart(arguments.words.empty() ? 0 : arguments.Number(0)); }},
      {"operate", [&] { testing_support::OperateUntilScore(player); }},
      {"nurse", [&] { testing_support::PlayNurseryToResults(player); }},
      {"story", [&] { testing_support::Director(player).PlayThrough(arguments.Word(0)); }},
      {"service", [&] { player.Service(arguments.Word(0), arguments.Word(1)); }},
      {"monkey", [&] { player.Monkey(TruncateToInt(arguments.Number(0))); }},
  };
  if (!actions.Contains(command)) throw PlayError(fmt::format("Unknown command \"{}\"", command));
  actions.At(command)();
  return Json::Object();
}

// Answers whether every command went well.
bool Serve(Player& player) {
  // One referee watches the whole session, so what it has gathered carries over from command to
  // command.
  Referee referee(player);
  bool allWell = true;
  for (std::string line; std::getline(std::cin, line);) {
    line = Trim(line);
    // Blank lines and lines starting with # get no answer, so a script may hold comments, but
    // whoever reads the answers must not count on one for these.
    if (line.empty() || line.starts_with('#')) continue;
    // Without a space, find gives npos and the whole line is the command; the rest is then an
    // empty string.
    const std::string command = line.substr(0, line.find(' '));
    Json answer = Json::Object({{"ok", true}});
    try {
      answer.Merge(Run(player, referee, command, Arguments(Trim(line.substr(command.size())))));
    } catch (const std::exception& exception) {
      // A failed command does not end the session: its error goes into the answer and the next
      // line is read.
      answer.Set("ok", false).Set("error", exception.what());
    }
    // An exception the game logged fails the command even when nothing was thrown to this loop.
    // Logged errors are only listed and leave "ok" as it is.
    if (!player.Logged(LogLevel::Exception).empty()) answer.Set("ok", false);
    std::vector<std::string> errors = player.Logged(LogLevel::Error);
    // Only neighbouring repeats are merged, since the list keeps its logged order: A, A, B, A
    // becomes A, B, A. At most the first 20 are then kept.
    errors.erase(std::unique(errors.begin(), errors.end()), errors.end());
    errors.resize(std::min<size_t>(errors.size(), 20));
    if (!errors.empty()) answer.Set("logged", ToJson(errors));
    // Clearing the log here makes each answer report only what was logged since the one before it.
    player.log.clear();
    allWell &= answer["ok"].AsBool();
    // endl flushes, so a program waiting at the other end of a pipe gets each answer at once.
    std::cout << answer.Dump() << std::endl;
  }
  return allWell;
}

}  // namespace

// The try block covers the whole function, so a failure while the player is being set up also ends
// with a message and a failing status.
int main(int argc, char** argv) try {
  const std::map<std::string, StartingPoint> startingPoints = {{"new", StartingPoint::New},
                                                               {"tutorial-done", StartingPoint::TutorialDone},
                                                               {"late-game", StartingPoint::LateGame}};
  Player::Options settings{.decodeVideo = true};
  std::string from = "new";
  std::string recording;
  CLI::App options("Plays Curavale headless, by commands on standard input.", "curavale-drive");
  options.footer(kHelp);
  options.add_option("--data-dir", settings.dataFolder, "Where the game is saved (default: a temporary folder)");
  options.add_option("--seed", settings.seed, "Seeds the game's random numbers and the monkey");
  // The check limits the value to the map's keys, and the default is one of them, so the later
  // lookup with at() finds an entry.
  options.add_option("--from", from, "Where the game stands at first")->check(CLI::IsMember(startingPoints));
  options.add_option("--window", settings.window, "The window's size in pixels (default: 1280x720)");
  options.add_option("--record", recording, "Record what would be heard, and list the sounds in FILE.json");
  options.add_flag("--dev", settings.development, "Allow the debug menu");
  options.add_flag("--log", settings.echoLog, "Copy the whole log to standard error");
  // On a bad option or a request for help, this macro prints the text and returns from main before
  // a Player is made.
  CLI11_PARSE(options, argc, argv);
  settings.from = startingPoints.at(from);
  Player player(settings);
  if (!recording.empty())
    player.afterFrame = [recorder = std::make_shared<Recorder>(recording)] { recorder->Listen(); };
  // The exit status sums up the session: one failed command is enough to make it a failure, though
  // the commands after it still run.
  return Serve(player) ? EXIT_SUCCESS : EXIT_FAILURE;
} catch (const std::exception& exception) {
  std::cerr << exception.what() << '\n';
  return EXIT_FAILURE;
}

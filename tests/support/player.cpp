/*
 * Runs the game frame by frame on a simulated clock and turns requests into pointer, wheel and key
 * input. Gestures and waits end in RunFrame, which advances the clock, runs the world and calls
 * the afterFrame hook. Named taps go through the interface inspection to find a reachable point,
 * then through the same Press and Release as any other tap. Points are those of a screenshot, with
 * y down, and are flipped where they meet the engine. Launch builds a fresh application from the
 * stored options, so a restart carries on with the same folder, window and time zone.
 */
#include "support/player.h"

#include <fstream>

#include "app/application.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/desktop/desktop.h"
#include "engine/desktop/desktop_media.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "engine/storage/store.h"
#include "engine/ui/canvas_walk.h"
#include "engine/ui/pointer_router.h"
#include "engine/ui/rect_transform.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "providers/local/local_providers.h"

namespace testing_support {

using namespace game;

namespace {

constexpr double kFrameSeconds = 1.0 / 60;
constexpr float kPatienceSeconds = 8;
// Null when the variable is unset, which turns the album off.
const char* const kAlbum = std::getenv("CURAVALE_ALBUM");

// Between a screenshot's points and the screen's, which have y up.
Vec2 Flipped(Vec2 point) { return {point.x, engine::Screen::Size().y - point.y}; }

Json RectangleOf(const Rect& rect) {
  // The top left corner in a screenshot is the left edge and the highest y of the screen. On a
  // screen 720 high, a rectangle from y 100 to 150 starts at 570.
  const Vec2 corner = Flipped({rect.x, rect.Max().y});
  return Json::Array({RoundHalfAwayToInt(corner.x), RoundHalfAwayToInt(corner.y), RoundHalfAwayToInt(rect.width),
                      RoundHalfAwayToInt(rect.height)});
}

bool IsNamed(const Object& object, std::string_view target) {
  // The slash put before the target makes it match whole names: "Row2/Buy" fits "List/Row2/Buy"
  // but not "List/BigRow2/Buy".
  return object.name == target || (Contains(target, '/') && object.Path().ends_with(fmt::format("/{}", target)));
}

bool IsOnCanvas(const Object& object) { return bool(object.GetComponent<RectTransform>()); }

// The wallet and the inventory as the game last received them, by name.
Json Holdings() {
  Json wallet = Json::Object();
  Json inventory = Json::Object();
  for (const auto& currency : Nexaro::Instance()->PlayerData.Wallet.Currencies)
    wallet.Set(currency.name, currency.currentBalance);
  for (const auto& item : Nexaro::Instance()->PlayerData.Inventory.Items) inventory.Set(item.name, item.amount);
  return Json::Object({{"wallet", wallet}, {"inventory", inventory}});
}

}  // namespace

Player::Player(Options options) : _options(std::move(options)), _monkey(_options.seed) {
  // The environment can switch the echo on but never off.
  _options.echoLog |= std::getenv("CURAVALE_LOG") != nullptr;
  if (const char* window = std::getenv("CURAVALE_WINDOW")) _options.window = window;
  if (_options.dataFolder.empty()) _options.dataFolder = _temporary.emplace().Path();
  // Asked before the launch, because the running game may write this file itself.
  const bool continues = std::filesystem::exists(std::filesystem::path(_options.dataFolder) / Store::kFileName);
  Launch();
  if (_options.from == StartingPoint::New) return;
  if (continues) {
    // A continued game is only led to its hospital; the starting point asked for is not played out
    // again.
    ReachHospital(*this);
  } else {
    ReachStartingPoint(*this, _options.from);
  }
}

Player::~Player() {
  // There is no application if a relaunch failed after dropping the old one.
  if (_application) _application->Quit();
}

void Player::Launch() {
  const auto record = [this](LogLevel level, std::string_view text) {
    if (_options.echoLog) std::cerr << text << '\n';
    // Milder lines are only echoed, so Logged cannot return them whatever level it is given. The
    // list lives in the Player and carries over from one launch to the next.
    if (level >= LogLevel::Warning) log.push_back({level, std::string(text)});
  };
  // The recorder of log lines holds `this`, so the Player must stay where it is while the
  // application lives. The seed goes up with each launch: a restart gets different luck, yet the
  // same run can be repeated from the same first seed.
  _application = std::make_unique<app::Application>(
      app::Settings{_options.dataFolder, _options.development, record, _options.seed++, _options.time});
  // Devices, time zone and screen size are set again at each launch, and before Start, so that the
  // game finds them in place from the beginning.
  Slot<MediaDevices>().openVideo = _options.decodeVideo ? OpenVideoDecoder : nullptr;
  SetTimeZone(_options.timeZone);
  SizeScreen();
  _application->Start();
}

void Player::SetTimeZone(int hours) {
  _options.timeZone = hours;
  // Keeps the present UTC time and changes only the offset, so no simulated time passes.
  Slot<Clock>().Simulate(Slot<Clock>().UtcNow(), TimeSpan::FromHours(hours));
}

void Player::SizeScreen() const {
  const std::vector<std::string> sides = Split(_options.window, 'x');
  // Anything but two whole numbers around one "x" leaves a zero here, which the check below
  // refuses: "1280" alone gives 0 by 0.
  const int width = sides.size() == 2 ? ParseInt(sides[0]).value_or(0) : 0;
  const int height = sides.size() == 2 ? ParseInt(sides[1]).value_or(0) : 0;
  if (width <= 0 || height <= 0) throw PlayError(fmt::format("\"{}\" is not a window size", _options.window));
  engine::Screen::Resize(width, height);
}

void Player::Resize(std::string window) {
  _options.window = std::move(window);
  SizeScreen();
  Frames(2);
}

// Keeps a picture of what is in front, and a list of its problems, unless the album has one with the same buttons
// and the same longest text.
void Player::AddToAlbum() {
  if (!kAlbum || IsBusy()) return;
  const InterfaceView view = InspectInterface();
  // The set sorts the names and drops repeats, so the order in which buttons are found does not
  // make a new look.
  std::set<std::string> marks;
  for (const ReachableButton& button : view.buttons) marks.insert(button.name);
  if (!view.texts.empty())
    marks.insert(std::ranges::max(view.texts, {}, [](const VisibleText& each) { return each.text.size(); }).text);
  const size_t look = std::hash<std::string>()(Join(std::vector(marks.begin(), marks.end()), " "));
  // The low 16 bits of the hash end the name as four hex digits, so 255 becomes "00ff".
  const std::string stem = fmt::format("{}/{}-{:04x}", kAlbum, Top(), look & 0xffff);
  if (std::filesystem::exists(stem + ".png")) return;
  Shot(stem + ".png");
  if (!view.problems.empty()) std::ofstream(stem + ".txt") << Join(view.problems, "\n") << '\n';
}

void Player::Relaunch(double away) {
  // The time has to be read while the old game still runs, since the next line ends it. Launch
  // then starts the new clock from it.
  _options.time = Slot<Clock>().UtcNow().AddSeconds(away);
  _application.reset();
  Launch();
}

void Player::Restart(double away) {
  _application->Quit();
  Relaunch(away);
}

// Quit is left out, so the game gets no chance to save on the way down.
void Player::KillAndRestart() { Relaunch(0); }

void Player::RunFrame(double seconds) {
  // The clock moves before the world runs, so the frame already sees its new time. The hook comes
  // last and sees the finished frame.
  Slot<Clock>().Advance(TimeSpan(std::llround(seconds * kTicksPerSecond)));
  Slot<World>().RunFrame(static_cast<float>(seconds));
  if (afterFrame) afterFrame();
}

void Player::Frames(int count) {
  while (count-- > 0) RunFrame(kFrameSeconds);
}

// Rounds up to whole frames: 0.5 s is 30 frames, and 0.01 s is still one.
void Player::Wait(float seconds) { Frames(CeilToInt(seconds / kFrameSeconds)); }

void Player::WaitFor(const std::function<bool()>& condition, std::string_view what, float limit) {
  // The condition is tested before the first frame, so one that already holds costs no time, and
  // once more after the last frame before giving up. A limit of 30 s is 1800 frames.
  for (int left = CeilToInt(limit / kFrameSeconds); !condition(); --left) {
    if (left == 0) Fail(fmt::format("Waited {} s in vain for {}", limit, what));
    Frames();
  }
}

void Player::Until(std::string_view scene, float limit) {
  WaitFor([&] { return !IsBusy() && Top() == scene; }, scene, limit);
  if (kAlbum) Wait(0.5f);  // Lets it finish springing up.
  AddToAlbum();
}

void Player::Skip(double seconds) {
  // The whole span passes in one long frame, so an hour away costs a single update. The two
  // ordinary frames after it let the game react.
  RunFrame(seconds);
  Frames(2);
}

void Player::Settle() {
  // Runs at least one frame even if the input is idle, so the game has had a chance to see the
  // event just sent.
  do {
    Frames();
  } while (!Slot<Input>().IsIdle());
}

// A slow wander with a little tremor on it.
Vec2 Player::Stray() const {
  const float now = Time().now;
  const Vec2 wander{std::sin(now * 2.3f), std::cos(now * 3.1f)}, tremor{std::sin(now * 47), std::cos(now * 53)};
  // The weights add up to 1, so on each axis the point strays by no more than `unsteadiness`; at 0
  // the aim is exact.
  return unsteadiness * (0.8f * wander + 0.2f * tremor);
}

void Player::Press(Vec2 point) {
  // The picture is taken first, because the press may change the screen.
  AddToAlbum();
  if (_options.echoLog) {
    const Ref<Object> target = PointerRouter::PressTarget(Slot<PointerRouter>().Hit(WidgetMap(), Flipped(point)));
    std::cerr << fmt::format("<player> frame {}, {}: presses {}\n", Time().frame, Top(),
                             target ? target->Path() : "nothing");
  }
  // The pointer is remembered with its stray and in the engine's coordinates, so that Release
  // lifts it exactly where it last was.
  Slot<Input>().PointerDown(_pointer = Flipped(point + Stray()));
  Settle();
}

void Player::MoveTo(Vec2 point) {
  Slot<Input>().PointerMove(_pointer = Flipped(point + Stray()));
  Frames();
}

void Player::Release() {
  Slot<Input>().PointerUp(_pointer);
  Settle();
}

void Player::Tap(Vec2 point) {
  Press(point);
  Frames(2);
  Release();
  Frames(2);
}

std::optional<Vec2> Player::FindButton(std::string_view target) const {
  const std::vector<ReachableButton> buttons = InspectInterface().buttons;
  // Each test goes through all the buttons before the next, looser one is tried. For "Buy", a
  // button whose whole text is "Buy" wins over an earlier one that says "Buy all".
  const std::function<bool(const ReachableButton&)> tests[] = {
      [&](const ReachableButton& button) { return IsNamed(*button.object, target); },
      [&](const ReachableButton& button) { return button.text == target; },
      [&](const ReachableButton& button) { return Contains(button.text, target); },
  };
  for (const auto& test : tests) {
    const auto found = std::ranges::find_if(buttons, test);
    if (found != buttons.end()) return Flipped(found->tapPoint);
  }
  return std::nullopt;
}

bool Player::CanTap(std::string_view target) const { return FindButton(target).has_value(); }

void Player::Tap(std::string_view target) {
  // Like a person, it waits for the button to appear and to stop moving.
  std::optional<Vec2> before;
  // Looks every second frame, about 240 times in 8 s.
  for (int left = CeilToInt(kPatienceSeconds / kFrameSeconds); left > 0; left -= 2) {
    const std::optional<Vec2> point = FindButton(target);
    // The button must be seen in two looks running, less than 4 points apart, with nothing
    // loading. One that slides 10 points between looks is left until it slows down.
    if (point && before && glm::distance(*point, *before) < 4 && !IsBusy()) return Tap(*point);
    before = point;
    if (!point) {
      for (const Ref<Component>& each : FindObjectsOfType<Component>()) {
        const Object& object = *each->object;
        // Objects on a canvas are passed over: if one is no reachable button, a person could not
        // tap it either.
        if (IsNamed(object, target) && object.IsShown() && !IsOnCanvas(object)) return Tap(PointOf(each->object));
      }
    }
    Frames(2);
  }
  Fail(fmt::format("Nothing called \"{}\" can be tapped", target));
}

void Player::Drag(const std::vector<Vec2>& path, float seconds) {
  // An empty path throws here, before anything is pressed. A path of one point has no legs and
  // becomes a press and a release.
  Press(path.at(0));
  const int frames = std::max(1, RoundHalfAwayToInt(seconds / kFrameSeconds));
  const int legs = static_cast<int>(path.size()) - 1;
  for (int frame = 1; frame <= frames && legs > 0; ++frame) {
    // Each leg gets an equal share of the frames, whatever its length. With three points and 4
    // frames, frame 1 is at 0.5, halfway along the first leg, and frame 3 at 1.5, halfway along
    // the second.
    const float along = static_cast<float>(frame * legs) / static_cast<float>(frames);
    // The last frame lands exactly on the number of legs, so it is held to the last leg and ends
    // on its far point.
    const int leg = std::min(FloorToInt(along), legs - 1);
    MoveTo(Lerp(path[leg], path[leg + 1], along - static_cast<float>(leg)));
  }
  Release();
}

void Player::Zoom(float notches) {
  Slot<Input>().Wheel(notches);
  Settle();
}

void Player::Type(std::string_view text) {
  Slot<Input>().TypeText(text);
  Settle();
}

void Player::Back() {
  AddToAlbum();
  if (_options.echoLog) std::cerr << fmt::format("<player> frame {}, {}: goes back\n", Time().frame, Top());
  Slot<Input>().KeyDown(Key::Back);
  Settle();
}

// The less often a button has been tapped on this screen, the likelier it is, which leads on to every corner.
Vec2 Player::ChooseButton(const std::vector<ReachableButton>& buttons) {
  const std::string screen = Top() + "/";
  const auto luck = [&](const ReachableButton& button) {
    // The smallest lot wins. A draw of 0.2 for a button tapped four times counts as 1.0 and loses
    // to a draw of 0.5 for a fresh one. The list must not be empty.
    return _monkey.Value() * static_cast<float>(1 + _monkeyTaps[screen + button.name]);
  };
  std::vector<float> lots;
  std::ranges::transform(buttons, std::back_inserter(lots), luck);
  const ReachableButton& chosen = buttons[std::ranges::min_element(lots) - lots.begin()];
  ++_monkeyTaps[screen + chosen.name];
  return Flipped(chosen.tapPoint);
}

void Player::MakeRandomMove() {
  const auto anywhere = [this] { return Vec2{_monkey.Value(), _monkey.Value()} * engine::Screen::Size(); };
  const int choice = _monkey.Range(0, 100);
  // The interface is inspected only for choices below 68. If it shows no buttons, such a choice
  // falls through to a tap anywhere.
  const std::vector<ReachableButton> buttons =
      choice < 68 ? InspectInterface().buttons : std::vector<ReachableButton>();
  if (!buttons.empty() && choice < 10) {
    // Two taps before the screen can answer the first: on one button, or on two.
    const Vec2 first = ChooseButton(buttons);
    // Both points are chosen before the first press, so the second tap goes where its button was,
    // even if the first has changed the screen.
    for (const Vec2& point : {first, choice < 5 ? first : ChooseButton(buttons)}) {
      Press(point);
      Release();
    }
  } else if (!buttons.empty() && choice < 12) {
    // Goes back while the finger is still down, and lifts it up to some frames later, when the
    // pressed button may be gone.
    Press(ChooseButton(buttons));
    Back();
    Frames(_monkey.Range(0, 20));
    Release();
  } else if (!buttons.empty()) {
    Tap(ChooseButton(buttons));
  } else if (choice < 80) {
    Tap(anywhere());
  } else if (choice < 90) {
    Drag({anywhere(), anywhere()}, _monkey.Range(0.05f, 0.6f));
  } else if (choice < 92) {
    Zoom(_monkey.Range(-3.0f, 3.0f));
  } else if (choice < 94) {
    // Holds characters that escaping, formatting and markup treat specially, besides a letter
    // outside ASCII.
    Type("Zoë \"\\{0}<b>");
  } else if (choice < 95) {
    Minimise(_monkey.Range(1, 600));
  } else {
    Back();
  }
}

void Player::Monkey(int frames) {
  while (frames > 0) {
    const int before = Time().frame;
    MakeRandomMove();
    Frames(_monkey.Range(0, 30));
    // Charges the frames the move really took, its settling included, so the last move may run
    // past the number asked for.
    frames -= Time().frame - before;
    if (Slot<World>().IsQuitRequested()) Restart();
  }
}

void Player::Minimise(double seconds) {
  World& world = Slot<World>();
  // Lets go of any held pointer first, so that no press lasts through the time away.
  Slot<Input>().PointerCancel();
  world.SetFocused(false);
  world.SetPaused(true);
  Skip(seconds);
  world.SetPaused(false);
  world.SetFocused(true);
  Frames(2);
}

void Player::Service(std::string_view name, std::string_view behaviour) {
  if (!providers::SetService(name, behaviour))
    Fail(fmt::format("No service \"{}\" can be set to \"{}\"", name, behaviour));
}

std::vector<std::string> Player::Scenes() const {
  std::vector<std::string> names{Slot<World>().ActiveScene()->name};
  const auto manager = SceneTransitionManager::Instance();
  if (!manager || !manager->IsAnyAdditiveSceneActive()) return names;
  // Inactive controllers are searched too, so a scene on the stack counts even while its
  // controller is switched off.
  for (const Ref<SceneController>& controller : FindObjectsOfType<SceneController>(Search::IncludeInactive)) {
    const SceneIndexEnum index = controller->SceneIndex();
    if (manager->IsSceneIndexOnAdditiveStack(index)) names.push_back(EnumName(index));
  }
  return names;
}

std::vector<std::string> Player::PopUps() const {
  std::vector<std::string> names;
  for (const Ref<PopUpController>& popUp : FindObjectsOfType<PopUpController>())
    names.push_back(EnumName(popUp->popUpIndex));
  return names;
}

bool Player::IsBusy() const {
  const auto scenes = SceneTransitionManager::Instance();
  const auto popUps = PopUpManager::Instance();
  // A manager that does not exist yet counts as idle, which lets this be asked from the first
  // frame on.
  return Slot<World>().IsLoading() || (scenes && !scenes->IsAvailableForTransition()) ||
         (popUps && popUps->IsAnyPopUpRequestedForLoadingNow());
}

std::string Player::Top() const {
  const auto popUps = PopUpManager::Instance();
  // The name returned here is what Until compares with, and it also labels album pictures and the
  // monkey's tap counts.
  if (popUps && popUps->CurrentPopUpController) return EnumName(popUps->CurrentPopUpController->popUpIndex);
  const auto scenes = SceneTransitionManager::Instance();
  if (scenes && scenes->IsAnyAdditiveSceneActive()) return EnumName(scenes->GetLastSceneIndexOnScreen());
  return Slot<World>().ActiveScene()->name;
}

bool Player::Sees(std::string_view text) const {
  return std::ranges::any_of(InspectInterface().texts,
                             [&](const VisibleText& each) { return Contains(each.text, text); });
}

Vec2 Player::PointOf(Ref<Object> object) const { return PointOf(object, object->WorldPosition()); }

Vec2 Player::PointOf(Ref<Object> seenLike, Vec3 world) const {
  std::vector<Ref<Camera>> cameras = Camera::All();
  std::erase_if(cameras, [&](const Ref<Camera>& each) { return !each->cullingMask.Contains(seenLike->layer); });
  const Ref<Camera> main = Camera::Main();
  // Without a camera that draws the object's layer, its position is taken to be a screen point
  // already.
  if (cameras.empty()) return Flipped(world);
  // The main camera is preferred if it draws the layer; otherwise the last in the list is used.
  return Flipped((std::ranges::count(cameras, main) ? main : cameras.back())->WorldToScreenPoint(world));
}

int Player::Amount(std::string_view name) const {
  const Json holdings = Holdings();
  // The wallet is asked first, so a currency hides an item of the same name. A name found in
  // neither gives 0.
  const Json& amount = holdings[holdings["wallet"].Has(name) ? "wallet" : "inventory"][name];
  return amount.IsNull() ? 0 : amount.AsInt();
}

Json Player::Screen() const {
  const InterfaceView view = InspectInterface();
  Json texts = Json::Array();
  Json buttons = Json::Array();
  for (const VisibleText& text : view.texts) {
    if (!text.shaded) texts.Push(text.text);
  }
  for (const ReachableButton& button : view.buttons) {
    buttons.Push(Json::Object({{"name", button.name}, {"text", button.text}, {"rectangle", RectangleOf(button.rect)}}));
  }
  return Json::Object({{"scenes", ToJson(Scenes())},
                       {"popups", ToJson(PopUps())},
                       {"texts", texts},
                       {"buttons", buttons},
                       {"problems", ToJson(view.problems)}});
}

Json Player::State() const {
  // The profile is null until its manager exists.
  return Holdings().Set("profile", ProfileManager::Instance() ? ToJson(Profile()) : Json());
}

void Player::Shot(const std::string& file) const {
  if (!SaveScreenshot(file)) throw PlayError(file + " cannot be written");
}

std::vector<std::string> Player::Logged(LogLevel least) const {
  std::vector<std::string> texts;
  for (const LogLine& line : log) {
    if (line.level >= least) texts.push_back(line.text);
  }
  return texts;
}

void Player::Fail(std::string_view problem) const {
  std::vector<std::string> buttons;
  for (const ReachableButton& button : InspectInterface().buttons) {
    buttons.push_back(button.text.empty() ? button.name : fmt::format("{} ({})", button.name, button.text));
  }
  const std::vector<std::string> errors = Logged(LogLevel::Error);
  // Only the first error is quoted, as later ones are often its consequences. The rest stay in the
  // log.
  throw PlayError(fmt::format("{}. On top: {}. Buttons: {}.{}", problem, Top(), Join(buttons, ", "),
                              errors.empty() ? "" : " First error: " + errors.front()));
}

}  // namespace testing_support

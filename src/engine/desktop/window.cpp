#include <malloc.h>
#include <sys/utsname.h>

#include <csignal>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/device.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/desktop/desktop.h"
#include "engine/desktop/frame_painter.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

using SteadyClock = std::chrono::steady_clock;

constexpr int kMostFramesASecond = 60;
// The frames that a minimised game still gets, for its services to answer and its save to be written.
constexpr int kFramesToComeToRest = 10;
constexpr auto kLookWhileMinimised = std::chrono::milliseconds(100);

// Keeps SDL's video running.
class Video {
 public:
  Video() {
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_VSYNC, "1");
    const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // Without a display SDL falls back to a driver that shows nothing, which helps only those who ask for it.
    const std::string_view driver = started ? SDL_GetCurrentVideoDriver() : "";
    if (started && (SDL_GetHint(SDL_HINT_VIDEODRIVER) || (driver != "offscreen" && driver != "dummy"))) return;
    if (started) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw std::runtime_error("There is no display to open the game's window on.");
  }
  Video(const Video&) = delete;
  Video& operator=(const Video&) = delete;
  ~Video() { SDL_QuitSubSystem(SDL_INIT_VIDEO); }
};

// Makes the closing of the terminal a request to quit, which SDL does for SIGINT and SIGTERM only. A game that was
// started to outlive its terminal, as by nohup, still does.
class QuitOnHangUp {
 public:
  QuitOnHangUp() : _before(std::signal(SIGHUP, [](int) { std::raise(SIGTERM); })) {
    if (_before == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
  }
  QuitOnHangUp(const QuitOnHangUp&) = delete;
  QuitOnHangUp& operator=(const QuitOnHangUp&) = delete;
  ~QuitOnHangUp() { std::signal(SIGHUP, _before); }

 private:
  void (*_before)(int);
};

template <class T>
T* Required(T* made) {
  if (!made) throw std::runtime_error(fmt::format("The game's window cannot be opened: {}.", SDL_GetError()));
  return made;
}

// The reference size, in whole halves larger on a display that has the room.
SDL_Window* OpenWindow(const std::string& title) {
  const Vec2 reference(Screen::kReferenceWidth, Screen::kReferenceHeight);
  float scale = 1;
  if (SDL_Rect room; SDL_GetDisplayUsableBounds(0, &room) == 0) {
    const float fit = std::min(static_cast<float>(room.w) / reference.x, static_cast<float>(room.h) / reference.y);
    const float withFrame = fit * 0.9f;
    scale = withFrame < 1 ? withFrame : std::floor(withFrame * 2) / 2;
  }
  const Vec2i size = reference * scale;
  // Nothing uses a depth buffer, and Mesa's software drawing is faster without one.
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  return SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                          SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

// SDL's own software renderer tears large pictures and can crash on them, so it serves only a display that shows
// nothing.
SDL_Renderer* OpenRenderer(SDL_Window* window) {
  SDL_Renderer* renderer = Required(SDL_CreateRenderer(window, -1, 0));
  SDL_RendererInfo info{};
  SDL_GetRendererInfo(renderer, &info);
  if ((info.flags & SDL_RENDERER_ACCELERATED) || std::string_view(SDL_GetCurrentVideoDriver()) == "dummy")
    return renderer;
  SDL_DestroyRenderer(renderer);
  throw std::runtime_error("This display has no OpenGL, which the game needs; Mesa's software drawing will do.");
}

void SetIcon(SDL_Window* window) {
  constexpr int kSide = 128;
  const PicturePtr picture = Picture::Find("icon");
  Bitmap icon = picture ? picture->Rasterize(kSide, kSide) : Bitmap();
  if (!icon.IsEmpty()) SDL_SetWindowIcon(window, SurfaceOver(icon).get());
}

std::string FirstLineOf(const char* file) {
  std::ifstream stream(file);
  std::string line;
  std::getline(stream, line);
  return Trim(line);
}

// Addresses come from remote configuration, which must not get to open files or start programs.
void OpenInBrowser(const std::string& url) {
  if (!url.starts_with("https://") && !url.starts_with("http://") && !url.starts_with("mailto:")) return;
  if (SDL_OpenURL(url.c_str()) != 0) LogWarning(fmt::format("Cannot open {}: {}", url, SDL_GetError()));
}

void DescribeMachine(Device& device) {
  if (const Owned<SDL_Locale, SDL_free> locales{SDL_GetPreferredLocales()}; locales && locales->language) {
    if (std::strlen(locales->language) == 2) device.language = locales->language;
  }
  const std::string maker = FirstLineOf("/sys/class/dmi/id/sys_vendor");
  const std::string product = FirstLineOf("/sys/class/dmi/id/product_name");
  if (!maker.empty() && !product.empty()) device.model = Split(maker, ' ').front() + " " + product;
  if (utsname system; uname(&system) == 0)
    device.operatingSystem = fmt::format("{} {}", system.sysname, system.release);
  device.memoryMegabytes = SDL_GetSystemRAM();
}

// The keys of a text field, which repeat while they are held.
std::optional<Key> EditingKeyOf(const SDL_Keysym& key) {
  switch (key.sym) {
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP:
    case SDLK_HOME: return Key::Home;
    case SDLK_DOWN:
    case SDLK_END: return Key::End;
  }
  // Some layouts type letters with Ctrl and Alt together.
  if (key.sym == SDLK_a && (key.mod & KMOD_CTRL) && !(key.mod & KMOD_ALT)) return Key::SelectAll;
  return std::nullopt;
}

// The clipboard's first line, without the control characters that would act as keys.
std::string TextToPaste() {
  std::string text = Split(Owned<char, SDL_free>(SDL_GetClipboardText()).get(), '\n').front();
  std::erase_if(text, [](unsigned char character) { return character < ' '; });
  return text;
}

// A window beside the one being typed in is still watched. Told that it had lost the focus, the game would stop its
// clock behind a spinner at the next check of the time.
void SetInSight(bool inSight) {
  Slot<World>().SetPaused(!inSight);
  Slot<World>().SetFocused(inSight);
}

}  // namespace

struct Window::State {
  explicit State(const std::string& title)
      : window(Required(OpenWindow(title))), renderer(OpenRenderer(window.get())), painter(renderer.get()) {}

  void Handle(const SDL_Event& event);
  void HandleWindowEvent(const SDL_WindowEvent& event);
  void HandleKey(const SDL_KeyboardEvent& event);
  void MeasureScreen();
  bool IsMinimised() const { return SDL_GetWindowFlags(window.get()) & SDL_WINDOW_MINIMIZED; }
  void SleepWhileMinimised() const;
  Vec2 ToScreen(int x, int y) const;

  Video video;
  QuitOnHangUp quitOnHangUp;
  Owned<SDL_Window, SDL_DestroyWindow> window;
  Owned<SDL_Renderer, SDL_DestroyRenderer> renderer;
  FramePainter painter;
  TimeSpan lastFrame = Slot<Clock>().Monotonic();
  SteadyClock::time_point frameDue = SteadyClock::now();
  int framesPaused = 0;
};

void Window::State::Handle(const SDL_Event& event) {
  Input& input = Slot<Input>();
  switch (event.type) {
    case SDL_QUIT: return Slot<World>().RequestQuit();
    case SDL_WINDOWEVENT: return HandleWindowEvent(event.window);
    case SDL_MOUSEMOTION: return input.PointerMove(ToScreen(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT) input.PointerDown(ToScreen(event.button.x, event.button.y));
      if (event.button.button == SDL_BUTTON_X1) input.KeyDown(Key::Back);
      return;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT) input.PointerUp(ToScreen(event.button.x, event.button.y));
      return;
    case SDL_MOUSEWHEEL: return input.Wheel(event.wheel.preciseY);
    case SDL_KEYDOWN: return HandleKey(event.key);
    case SDL_TEXTINPUT: return input.TypeText(event.text.text);
    case SDL_RENDER_DEVICE_RESET: return painter.ForgetTextures();
  }
}

void Window::State::HandleWindowEvent(const SDL_WindowEvent& event) {
  // Being uncovered, shown, moved or resized may each have cost the window its picture.
  painter.ForgetPicture();
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_DISPLAY_CHANGED: return MeasureScreen();
    case SDL_WINDOWEVENT_MINIMIZED: return SetInSight(false);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
    case SDL_WINDOWEVENT_FOCUS_GAINED: return SetInSight(true);
    case SDL_WINDOWEVENT_FOCUS_LOST: return Slot<Input>().PointerCancel();
  }
}

void Window::State::HandleKey(const SDL_KeyboardEvent& event) {
  Input& input = Slot<Input>();
  const SDL_Keycode key = event.keysym.sym;
  const bool isEnter = key == SDLK_RETURN || key == SDLK_KP_ENTER;
  if (const std::optional<Key> editing = EditingKeyOf(event.keysym)) return input.KeyDown(*editing);
  if (event.repeat) return;

  if (key == SDLK_F11 || (isEnter && (event.keysym.mod & KMOD_ALT))) {
    const bool isFull = SDL_GetWindowFlags(window.get()) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(window.get(), isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
  } else if (isEnter) {
    input.KeyDown(Key::Enter);
  } else if (key == SDLK_ESCAPE) {
    input.KeyDown(Key::Back);
  } else if (key == SDLK_v && (event.keysym.mod & KMOD_CTRL)) {
    input.TypeText(TextToPaste());
  }
}

void Window::State::MeasureScreen() {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer.get(), &width, &height);
  float dpi = 0;
  const bool known = SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window.get()), nullptr, &dpi, nullptr) == 0 && dpi > 0;
  if (!known) return Screen::Resize(width, height);
  Screen::Resize(width, height, dpi);
}

void Window::State::SleepWhileMinimised() const {
  while (IsMinimised() && !SDL_QuitRequested()) std::this_thread::sleep_for(kLookWhileMinimised);
}

Vec2 Window::State::ToScreen(int x, int y) const {
  Vec2i size;
  SDL_GetWindowSize(window.get(), &size.x, &size.y);
  return Vec2(x, size.y - y) / Vec2(size) * Screen::Size();
}

Window::Window(const std::string& title) : _state(std::make_unique<State>(title)) {
  // Pixels come and go in blocks of megabytes. Taken from the heap, they leave holes that are never given back.
  mallopt(M_MMAP_THRESHOLD, 256 << 10);
  SDL_SetWindowMinimumSize(_state->window.get(), 640, 360);
  SetIcon(_state->window.get());
  _state->MeasureScreen();

  Device& device = Slot<Device>();
  DescribeMachine(device);
  device.urlOpened.Add(this, [](const std::string& url) { OpenInBrowser(url); });
  device.clipboardSet.Add(this, [](const std::string& text) { SDL_SetClipboardText(text.c_str()); });

  Slot<World>().On(Phase::Input).Add(this, [this] { PumpEvents(); });
  Slot<World>().On(Phase::Draw).Add(this, [this] { Present(); });
}

Window::~Window() = default;

float Window::WaitForNextFrame() {
  _state->framesPaused = Slot<World>().IsPaused() ? _state->framesPaused + 1 : 0;
  if (_state->framesPaused > kFramesToComeToRest) _state->SleepWhileMinimised();

  const int framesASecond = std::clamp(Slot<Device>().targetFrameRate, 1, kMostFramesASecond);
  const SteadyClock::duration interval = SteadyClock::duration(std::chrono::seconds(1)) / framesASecond;
  // A late frame is not made up for by a rush of short ones.
  _state->frameDue = std::max(_state->frameDue + interval, SteadyClock::now());
  std::this_thread::sleep_until(_state->frameDue);
  const TimeSpan now = Slot<Clock>().Monotonic();
  return static_cast<float>((now - std::exchange(_state->lastFrame, now)).TotalSeconds());
}

void Window::PumpEvents() {
  for (SDL_Event event; SDL_PollEvent(&event);) _state->Handle(event);
  const bool maySleep = Slot<Device>().screenMaySleep;
  if (maySleep && !SDL_IsScreenSaverEnabled()) SDL_EnableScreenSaver();
  if (!maySleep && SDL_IsScreenSaverEnabled()) SDL_DisableScreenSaver();
}

void Window::Present() {
  if (_state->IsMinimised()) return;
  const bool hasChanged = _state->painter.Paint();
  if (hasChanged) SDL_RenderPresent(_state->renderer.get());
}

}  // namespace engine

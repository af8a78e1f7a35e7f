#include <SDL2/SDL.h>

#include <csignal>

#include "engine/base/device.h"
#include "engine/graphics/screen.h"
#include "engine/input/input.h"
#include "support/graphics_fixture.h"

namespace engine {
namespace {

class WindowTest : public GraphicsFixture {
 protected:
  WindowTest() {
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "dummy", SDL_HINT_OVERRIDE);
    window.emplace("Test");
    Frames(1);
  }

  static void Send(SDL_Event event) {
    SDL_PushEvent(&event);
    Frames(1);
  }
  static void SendToWindow(SDL_WindowEventID what) {
    Send({.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(what)}});
  }

  std::optional<Window> window;
};

TEST_F(WindowTest, TheMouseIsATouchInScreenPointsAtAnySize) {
  SDL_SetWindowSize(SDL_GetWindowFromID(1), 800, 600);
  Frames(1);
  EXPECT_EQ(Screen::Size(), Vec2(1280, 960));
  Send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 200, .y = 150}});
  Slot<Input>().BeginFrame(0.01f);
  ASSERT_EQ(Slot<Input>().TouchCount(), 1);
  EXPECT_THAT(Slot<Input>().Touches()[0].position, IsNear(Vec2(320, 720)));
}

TEST_F(WindowTest, MinimisingPausesAndASignalQuits) {
  const World& world = Slot<World>();
  SendToWindow(SDL_WINDOWEVENT_FOCUS_LOST);
  EXPECT_TRUE(!world.IsPaused() && world.IsFocused());
  SendToWindow(SDL_WINDOWEVENT_MINIMIZED);
  EXPECT_TRUE(world.IsPaused() && !world.IsFocused());
  SendToWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
  EXPECT_TRUE(!world.IsPaused() && world.IsFocused());

  EXPECT_FALSE(world.IsQuitRequested());
  std::raise(SIGTERM);
  Frames(1);
  EXPECT_TRUE(world.IsQuitRequested());
}

TEST_F(WindowTest, ClosingTheTerminalQuits) {
  std::raise(SIGHUP);
  Frames(1);
  EXPECT_TRUE(Slot<World>().IsQuitRequested());
}

TEST_F(WindowTest, EditingKeysAndPastedTextArriveInOrder) {
  SDL_SetClipboardText("pas\bted\nsecond line");
  Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_a}}});
  Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_a, .mod = KMOD_LCTRL}}});
  Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_v, .mod = KMOD_LCTRL}}});
  Send({.key = {.type = SDL_KEYDOWN, .repeat = 1, .keysym = {.sym = SDLK_LEFT}}});
  Slot<Input>().BeginFrame(0.01f);
  EXPECT_EQ(Slot<Input>().TypedText(),
            fmt::format("{}pasted{}", static_cast<char>(Key::SelectAll), static_cast<char>(Key::Left)));
}

TEST_F(WindowTest, CopiedTextReachesTheClipboard) {
  Slot<Device>().SetClipboard("player 7");
  char* text = SDL_GetClipboardText();
  EXPECT_STREQ(text, "player 7");
  SDL_free(text);
}

}  // namespace
}  // namespace engine

/*
 * Drives a real Window on SDL's dummy video driver, so no display is needed. Tests push SDL events
 * or raise signals and run a frame, in which the window takes them in and passes them to the
 * input, the world or the device. Typed text and touches are then read after a further BeginFrame
 * of the Input. The painting test looks at the renderer's pixels directly.
 */
#include <SDL2/SDL.h>

#include <csignal>

#include "engine/base/device.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/input/input.h"
#include "support/graphics_fixture.h"

namespace engine {
namespace {

class WindowTest : public GraphicsFixture {
 protected:
  WindowTest() {
    // Must come before the window is made, and overrides a driver named in the environment.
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

  // Each window of the process gets a new id.
  static SDL_Window* TheWindow() {
    // Needs an open window; without one the search would not end.
    Uint32 id = 1;
    while (!SDL_GetWindowFromID(id)) ++id;
    return SDL_GetWindowFromID(id);
  }

  std::optional<Window> window;
};

TEST_F(WindowTest, TheMouseIsATouchInScreenPointsAtAnySize) {
  SDL_SetWindowSize(TheWindow(), 800, 600);
  Frames(1);
  // The window's 800 by 600 are scaled by 1.6. The click at 200, 150 thus lies 320 from the left
  // and 240 from the top, which is 720 from the bottom, where screen points start.
  EXPECT_EQ(Screen::Size(), Vec2(1280, 960));
  Send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 200, .y = 150}});
  Slot<Input>().BeginFrame(0.01f);
  ASSERT_EQ(Slot<Input>().TouchCount(), 1);
  EXPECT_THAT(Slot<Input>().Touches()[0].position, IsNear(Vec2(320, 720)));
}

TEST_F(WindowTest, MinimisingPausesAndASignalQuits) {
  const World& world = Slot<World>();
  // Losing the focus alone changes nothing; only minimising pauses the world and takes its focus.
  SendToWindow(SDL_WINDOWEVENT_FOCUS_LOST);
  EXPECT_TRUE(!world.IsPaused() && world.IsFocused());
  SendToWindow(SDL_WINDOWEVENT_MINIMIZED);
  EXPECT_TRUE(world.IsPaused() && !world.IsFocused());
  SendToWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
  EXPECT_TRUE(!world.IsPaused() && world.IsFocused());

  EXPECT_FALSE(world.IsQuitRequested());
  // Without the window's handler this would end the test process. The request to quit shows after
  // the next frame.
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
  // Of the pasted text only the first line arrives, without its control character.
  SDL_SetClipboardText("pas\bted\nsecond line");
  // A plain letter key adds no text by itself. With Ctrl the same key selects all, and a held
  // arrow key counts again with each repeat.
  Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_a}}});
  Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_a, .mod = KMOD_LCTRL}}});
  Send({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_v, .mod = KMOD_LCTRL}}});
  Send({.key = {.type = SDL_KEYDOWN, .repeat = 1, .keysym = {.sym = SDLK_LEFT}}});
  Slot<Input>().BeginFrame(0.01f);
  EXPECT_EQ(Slot<Input>().TypedText(),
            fmt::format("{}pasted{}", static_cast<char>(Key::SelectAll), static_cast<char>(Key::Left)));
}

TEST_F(WindowTest, AFrameIsPaintedOnlyIfItWouldShowSomethingNew) {
  // The large shape lies between the other two in depth, so it covers "hidden" while "seen" stays
  // in front.
  Load(R"(<Camera screenSpace="true"/><Shape name="hidden" size="9 9" position="300 300 2"/>
          <Shape size="400 400" position="300 300 1"/><Sprite name="seen" size="9 9" position="300 300 0"/>)");
  const auto texture = std::make_shared<Texture>(Bitmap(2, 2, {255, 0, 0, 255}));
  Named<SpriteRenderer>("seen")->sprite = texture;
  // Leaves a mark in the corner, which painting removes.
  const auto paintsNextFrame = [renderer = SDL_GetRenderer(TheWindow())] {
    const SDL_Rect corner{0, 0, 1, 1};
    // A clip left over from painting could keep the mark from being drawn.
    SDL_RenderSetClipRect(renderer, nullptr);
    SDL_SetRenderDrawColor(renderer, 0, 255, 0, 255);
    SDL_RenderFillRect(renderer, &corner);
    Frames(1);
    Pixel pixel;
    SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
    return pixel.g == 0;
  };
  SDL_Event uncovered{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_EXPOSED}};
  const struct {
    std::function<void()> happen;
    int frames;
  } changes[] = {{[] { FindObject("seen")->position.x += 1; }, 1},
                 {[&] { texture->Apply(); }, 1},
                 // A driver may have the window's new buffers ready only for a later frame.
                 {[&] { SDL_PushEvent(&uncovered); }, 3}};
  // Lets the paints caused by loading pass, so that each change is judged alone.
  Frames(5);
  for (const auto& change : changes) {
    change.happen();
    for (int frame = 0; frame < change.frames; ++frame) EXPECT_TRUE(paintsNextFrame());
    // Moving what is fully covered must not cause a paint.
    FindObject("hidden")->position.x += 1;
    EXPECT_FALSE(paintsNextFrame());
  }
}

TEST_F(WindowTest, CopiedTextReachesTheClipboard) {
  Slot<Device>().SetClipboard("player 7");
  char* text = SDL_GetClipboardText();
  EXPECT_STREQ(text, "player 7");
  // SDL hands over ownership of the text, which has to be released with its own function.
  SDL_free(text);
}

}  // namespace
}  // namespace engine

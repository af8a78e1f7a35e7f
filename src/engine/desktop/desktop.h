#pragma once

#include "engine/base/ref.h"
#include "engine/graphics/bitmap.h"

namespace engine {

// The game's window. While it exists it joins every frame of the World: at Phase::Input it passes on the mouse, the
// keys, pause and loss of focus (both: minimised) and quit (closed, SIGINT, SIGTERM, SIGHUP), and at Phase::Draw it
// shows the frame. It also fills in the Device and serves its requests. F11 and Alt+Enter switch to full screen. A
// headless run simply makes none.
class Window : public Tracked {
 public:
  // Throws std::runtime_error, with a sentence for the player, if there is no display or no OpenGL.
  explicit Window(const std::string& title);
  ~Window() override;

  // Sleeps until the next frame is due, which is not while the window is minimised, and answers the seconds since the
  // last call.
  float WaitForNextFrame();

 private:
  struct State;

  void PumpEvents();
  void Present();

  std::unique_ptr<State> _state;
};

// What the screen shows now, one pixel to a point. Needs no window and no display.
Bitmap CaptureScreen();
// Writes that as a PNG file; false if it cannot.
bool SaveScreenshot(const std::filesystem::path& file);

}  // namespace engine

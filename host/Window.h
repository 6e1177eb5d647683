#pragma once

#include <SDL.h>

#include <memory>

#include "engine/Director.h"
#include "engine/sdl/SdlCanvas.h"

namespace kelvara {

/// The window that shows the game. It passes mouse and keyboard input on to the director.
class Window {
 public:
  /// `size` is the screen size of the device to imitate; the window is scaled to suit the desktop.
  Window(Director& director, const char* title, Size size);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  bool isOpen() const { return canvas_ != nullptr; }
  /// Shows a message box of the system, for when the game itself can't show one.
  void tell(const char* text);
  /// Handles all input since the last call.
  void handleEvents();

 private:
  void handle(const SDL_Event& event);
  void pressKey(const SDL_Keysym& key);
  void fit();
  /// From the window's points to those of the design area.
  Point toDesign(int x, int y) const;

  Director& director_;
  std::shared_ptr<SDL_Window> window_;
  std::unique_ptr<SdlCanvas> canvas_;
};

}  // namespace kelvara

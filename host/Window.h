#pragma once

#include <SDL.h>

#include <memory>

#include "engine/Director.h"
#include "engine/sdl/SdlCanvas.h"

namespace kelvara {

/// The window that shows the game, and the way from mouse and keyboard to its director.
class Window {
 public:
  Window(Director& director, const char* title);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  bool isOpen() const { return canvas_ != nullptr; }
  /// Hands over what has happened since the last call.
  void handleEvents();

 private:
  void handle(const SDL_Event& event);
  void pressKey(const SDL_Keysym& key);
  void fit();
  /// From the window's points to those of the design area.
  Point toDesign(int x, int y) const;

  Director& director_;
  SDL_Window* window_ = nullptr;
  std::unique_ptr<SdlCanvas> canvas_;
};

}  // namespace kelvara

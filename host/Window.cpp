#include "host/Window.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/TextInput.h"

namespace kelvara {

Window::Window(Director& director, const char* title) : director_(director) {
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  // As large as the design area, or what the screen has room for.
  SDL_Rect screen{0, 0, 640, 960};
  SDL_GetDisplayUsableBounds(0, &screen);
  const float scale =
      std::min({1.0f, static_cast<float>(screen.h - 40) / 960, static_cast<float>(screen.w) / 640});
  window_ = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                             static_cast<int>(640 * scale), static_cast<int>(960 * scale),
                             SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  SDL_Renderer* renderer =
      window_ ? SDL_CreateRenderer(window_, -1, SDL_RENDERER_PRESENTVSYNC) : nullptr;
  if (!renderer) {
    log("No window: {}", SDL_GetError());
    return;
  }
  canvas_ =
      std::make_unique<SdlCanvas>(std::shared_ptr<SDL_Renderer>(renderer, SDL_DestroyRenderer));
  director_.setCanvas(canvas_.get());
  fit();
  SDL_StartTextInput();
}

Window::~Window() {
  if (canvas_) director_.setCanvas(nullptr);
  canvas_.reset();
  if (window_) SDL_DestroyWindow(window_);
}

void Window::fit() {
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(window_, &width, &height);
  director_.setFrameSize({static_cast<float>(width), static_cast<float>(height)});
  canvas_->setView(director_.visibleArea(), width, height);
}

Point Window::toDesign(int x, int y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(window_, &width, &height);
  const Rect area = director_.visibleArea();
  return {area.x + area.width * static_cast<float>(x) / static_cast<float>(width),
          area.y + area.height * (1 - static_cast<float>(y) / static_cast<float>(height))};
}

void Window::handleEvents() {
  for (SDL_Event event; SDL_PollEvent(&event);) handle(event);
}

void Window::handle(const SDL_Event& event) {
  TouchDispatcher& touches = director_.touches();
  switch (event.type) {
    case SDL_QUIT:
      return director_.end();
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT)
        touches.began(toDesign(event.button.x, event.button.y));
      return;
    case SDL_MOUSEMOTION:
      if (touches.isDown()) touches.moved(toDesign(event.motion.x, event.motion.y));
      return;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT && touches.isDown())
        touches.ended(toDesign(event.button.x, event.button.y));
      return;
    case SDL_TEXTINPUT:
      if (TextInput* input = director_.textInput()) input->insertText(event.text.text);
      return;
    case SDL_KEYDOWN:
      return pressKey(event.key.keysym);
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) fit();
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) director_.enterBackground();
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) director_.enterForeground();
      return;
    default:
      return;
  }
}

void Window::pressKey(const SDL_Keysym& key) {
  TextInput* input = director_.textInput();
  if (key.sym == SDLK_ESCAPE || key.sym == SDLK_AC_BACK) return director_.pressBack();
  if (!input) return;
  if (key.sym == SDLK_BACKSPACE) return input->deleteBackward();
  if (key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER) return input->insertText("\n");
  if (key.sym == SDLK_v && (key.mod & KMOD_CTRL)) {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    if (text) input->insertText(text.get());
  }
}

}  // namespace kelvara

#include "host/Window.h"

#include <algorithm>
#include <cstring>

#include "base/Log.h"
#include "engine/TextInput.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {
constexpr int kTitleBar = 40, kLine = 40;
constexpr float kWheelStep = 60;     // points for a notch
constexpr float kUsualLines = 1440;  // the most that a screen has, unless it is a high-DPI one

/// Every field is tapped before it is typed into. So a press ends what the input method is
/// composing, which was meant for the previous field, and makes it show its next words below the
/// line that was pressed.
void composeBelow(int x, int y) {
  SDL_StopTextInput();
  SDL_StartTextInput();
  const SDL_Rect line{x, y - kLine / 2, 1, kLine};
  SDL_SetTextInputRect(&line);
}
}  // namespace

Window::Window(Director& director, const char* title, Size size) : director_(director) {
  // Without a display, SDL would otherwise choose a driver that shows nothing.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
  // By default the screen would stay lit and unlocked for as long as the game is open, minimised or
  // not, and KDE's desktop would lose its effects.
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  // The input method shows what is being composed: the fields don't.
  SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  if (SDL_Rect room; SDL_GetDisplayUsableBounds(0, &room) == 0) {
    const float width = static_cast<float>(room.w), height = static_cast<float>(room.h);
    // X11 counts real pixels: on a high-DPI screen the game would open at half the usual size.
    const float sharpness = std::max(1.0f, std::min(width, height) / kUsualLines);
    size = size * std::min({sharpness, width / size.width, (height - kTitleBar) / size.height});
  }
  window_ = {SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              static_cast<int>(size.width), static_cast<int>(size.height),
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN),
             SDL_DestroyWindow};
  SDL_Renderer* renderer =
      window_ ? SDL_CreateRenderer(window_.get(), -1, SDL_RENDERER_PRESENTVSYNC) : nullptr;
  if (!renderer) {
    log("No window: {}", SDL_GetError());
    return;
  }
  // Textures may outlive this object. They hold the renderer, and that needs its window.
  canvas_ = std::make_unique<SdlCanvas>(std::shared_ptr<SDL_Renderer>(
      renderer, [window = window_](SDL_Renderer* old) { SDL_DestroyRenderer(old); }));
  director_.setCanvas(canvas_.get());
  SDL_ShowWindow(window_.get());  // not before: the renderer may have replaced it
  fit();
  SDL_StartTextInput();
}

Window::~Window() {
  if (canvas_) director_.setCanvas(nullptr);
}

void Window::tell(const char* text) {
  log("{}", text);  // not every desktop can show a box
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, SDL_GetWindowTitle(window_.get()), text,
                           window_.get());
}

void Window::fit() {
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(window_.get(), &width, &height);
  if (width <= 0 || height <= 0) return;
  director_.setFrameSize({static_cast<float>(width), static_cast<float>(height)});
  canvas_->setView(director_.visibleArea(), width, height);
}

Point Window::toDesign(int x, int y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(window_.get(), &width, &height);
  return director_.toDesign({static_cast<float>(x), static_cast<float>(y)},
                            {static_cast<float>(width), static_cast<float>(height)});
}

void Window::handleEvents() {
  for (SDL_Event event; SDL_PollEvent(&event);) handle(event);
}

void Window::handle(const SDL_Event& event) {
  TouchDispatcher& touches = director_.touches();
  switch (event.type) {
    case SDL_QUIT:
      return UICommon::leaveGame();
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      // Not at once: that would drop typed letters that are still in the event queue.
      director_.post([x = event.button.x, y = event.button.y] { composeBelow(x, y); });
      return touches.began(toDesign(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
      if (touches.isDown()) touches.moved(toDesign(event.motion.x, event.motion.y));
      return;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT && touches.isDown())
        touches.ended(toDesign(event.button.x, event.button.y));
      return;
    case SDL_MOUSEWHEEL:
      return touches.wheel(toDesign(event.wheel.mouseX, event.wheel.mouseY),
                           event.wheel.preciseY * kWheelStep);
    case SDL_TEXTINPUT:
      if (TextInput* input = director_.textInput()) input->insertText(event.text.text);
      return;
    case SDL_KEYDOWN:
      return pressKey(event.key.keysym);
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) fit();
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) director_.enterBackground();
      if (event.window.event == SDL_WINDOWEVENT_RESTORED ||
          event.window.event == SDL_WINDOWEVENT_MAXIMIZED)
        director_.enterForeground();
      return;
    default:
      return;
  }
}

void Window::pressKey(const SDL_Keysym& key) {
  if (key.sym == SDLK_ESCAPE || key.sym == SDLK_AC_BACK) return director_.pressBack();
  TextInput* input = director_.textInput();
  if (!input) return;
  if (key.sym == SDLK_BACKSPACE) return input->deleteBackward();
  if (key.sym == SDLK_TAB) return input->endInput();  // or a password would go into the name field
  if (key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER) return input->insertText("\n");
  if (key.sym == SDLK_v && (key.mod & KMOD_CTRL)) {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    // Only the first line: a line feed would act as the return key.
    if (text) input->insertText({text.get(), std::strcspn(text.get(), "\r\n")});
  }
}

}  // namespace kelvara

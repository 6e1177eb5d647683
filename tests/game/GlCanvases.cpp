#include "tests/game/GlCanvases.h"

#include "engine/Textures.h"

/// Ignores the memory that the graphics driver leaks.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium\nleak:_mesa"; }

namespace kelvara {

GlCanvases::GlCanvases() {
  // Makes the driver draw on this thread, so that drawing counts towards its time.
  setenv("LP_NUM_THREADS", "0", true);
  SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  SDL_SetHintWithPriority(SDL_HINT_RENDER_DRIVER, "opengles2", SDL_HINT_OVERRIDE);
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  // Never unloaded, since the driver would leave memory behind.
  SDL_GL_LoadLibrary(nullptr);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  for (SDL_Window*& window : windows_)
    window = SDL_CreateWindow("", 0, 0, kWidth, kHeight, SDL_WINDOW_OPENGL);
  canvases_[Sdl] = std::make_unique<SdlCanvas>(std::shared_ptr<SDL_Renderer>(
      SDL_CreateRenderer(windows_[Sdl], -1, SDL_RENDERER_ACCELERATED), SDL_DestroyRenderer));
  contexts_[Sdl] = SDL_GL_GetCurrentContext();
  // Textures can be deleted in either context.
  SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
  contexts_[Gles] = SDL_GL_CreateContext(windows_[Gles]);
  canvases_[Gles] = GlesCanvas::create();
  canvases_[Gles]->setView({0, 0, kWidth, kHeight}, kWidth, kHeight);
}

GlCanvases::~GlCanvases() {
  TextureCache::instance().forget(*this);
  select(Gles);
  canvases_[Gles].reset();
  SDL_GL_DeleteContext(contexts_[Gles]);
  canvases_[Sdl].reset();
  for (SDL_Window* window : windows_) SDL_DestroyWindow(window);
}

BatchCanvas& GlCanvases::select(Which which) {
  selected_ = which;
  SDL_GL_MakeCurrent(windows_[which], contexts_[which]);
  return *canvases_[which];
}

RetainRef<Texture> GlCanvases::makeTexture(const Picture& picture, PixelFormat format,
                                           std::string_view file) {
  const Which selected = selected_;
  const RetainRef<Pair> pair = makeRef<Pair>(picture.width, picture.height);
  for (const Which which : {Sdl, Gles})
    pair->of[which] = select(which).makeTexture(picture, format, file);
  select(selected);
  return pair;
}

}  // namespace kelvara

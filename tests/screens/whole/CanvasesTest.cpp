#include "base/Files.h"
#include "engine/Gallery.h"
#include "engine/Textures.h"
#include "screens/battle/effects/GameEffectManager.h"
#include "tests/game/GlCanvases.h"
#include "tests/screens/battle/BattleGame.h"

namespace kelvara {
namespace {

void showGallery(BattleGame& game) {
  game.stage.director().runScene(Gallery::create());
  game.stage.run(0.8f);
}

void showMainScreen(BattleGame& game) {
  game.open(LayerId::Main);
  game.stage.run(1.5f);
}

void showBlow(BattleGame& game) {
  startFirstBattle();
  awaitBattle(game);
  EXPECT_TRUE(tapUntil(game, [&] {
    return game.show().engine()->getCurrentTurn() >= 7 && GameEffectManager::instance().isWaiting();
  }));
  game.stage.run(0.12f);
}

/// The largest difference in a colour.
int difference(const Picture& one, const Picture& other) {
  int most = 0;
  for (size_t i = 0; i < one.rgba.size(); ++i)
    most = std::max(most, std::abs(one.rgba[i] - other.rgba[i]));
  return most;
}

/// Sets state that a host may have left behind.
void disturbOpenGl() {
  for (const GLenum feature : {GL_CULL_FACE, GL_DEPTH_TEST, GL_STENCIL_TEST, GL_SCISSOR_TEST})
    glEnable(feature);
  glStencilFunc(GL_NEVER, 0, 0);
  glScissor(0, 0, 1, 1);
  glViewport(0, 0, 1, 1);
  glColorMask(GL_FALSE, GL_TRUE, GL_FALSE, GL_TRUE);
  glBlendEquation(GL_FUNC_SUBTRACT);
  glActiveTexture(GL_TEXTURE1);
  glBindBuffer(GL_ARRAY_BUFFER, 77);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 78);
}

TEST(Canvases, GiveTheSamePicture) {
  constexpr std::pair<const char*, void (*)(BattleGame&)> kScenes[] = {
      {"gallery", showGallery}, {"main", showMainScreen}, {"battle", showBlow}};
  GlCanvases canvases;
  TextureCache::instance().setCanvas(&canvases);
  std::filesystem::create_directories(BUILD_DIR "/pictures");
  for (const auto& [name, show] : kScenes) {
    BattleGame game;
    show(game);
    const auto draw = [&](GlCanvases::Which which) {
      canvases.select(which);
      if (which == GlCanvases::Gles) disturbOpenGl();
      game.stage.director().draw(canvases);
      return canvases.picture();
    };
    const Picture sdl = draw(GlCanvases::Sdl), gles = draw(GlCanvases::Gles);
    EXPECT_LE(difference(sdl, gles), 3) << name;
    saveFile(BUILD_DIR "/pictures/opengl-" + std::string(name) + ".png", encodePicture(gles));
  }
}

/// A host's OpenGL context, without a display.
struct Context {
  Context() : window(SDL_CreateWindow("", 0, 0, 640, 960, SDL_WINDOW_OPENGL)) {
    SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
    context = SDL_GL_CreateContext(window);
  }
  ~Context() {
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
  }
  /// Replaces the context with one in which the host has objects. Returns one of its textures.
  GLuint lose() {
    SDL_GL_DeleteContext(context);
    context = SDL_GL_CreateContext(window);
    glCreateProgram();
    GLuint textures[1000];
    glGenTextures(std::size(textures), textures);
    for (const GLuint texture : textures) glBindTexture(GL_TEXTURE_2D, texture);
    return textures[0];
  }
  SDL_Window* window;
  SDL_GLContext context;
};

TEST(Canvases, ABattleGoesOnInAnotherContext) {
  const GlCanvases driver;
  Context context;
  auto canvas = GlesCanvas::create();
  canvas->setView({0, 0, 640, 960}, 640, 960);
  TextureCache::instance().setCanvas(canvas.get());
  {
    BattleGame game;
    showBlow(game);
    const auto draw = [&] {
      game.stage.director().draw(*canvas);
      return canvas->picture().rgba;
    };
    const auto before = draw();
    const GLuint hosts = context.lose();
    ASSERT_TRUE(canvas->renew());
    EXPECT_TRUE(draw() == before);
    EXPECT_TRUE(glIsTexture(hosts));
  }
  const GLuint hosts = context.lose();
  canvas.reset();  // without having been told of the loss
  EXPECT_TRUE(glIsTexture(hosts));
}

// The next context gives its textures the same names.
TEST(Canvases, ATextureThatOutlivesItsContextTakesNoneOfTheNext) {
  const auto makeRed = [](GlCanvases& canvases) {
    Picture red(1, 1);
    red.rgba = {255, 0, 0, 255};
    return canvases.select(GlCanvases::Gles).makeTexture(red);
  };
  RetainRef<Texture> old;
  {
    GlCanvases canvases;
    old = makeRed(canvases);
  }
  GlCanvases canvases;
  const RetainRef<Texture> texture = makeRed(canvases);
  old = nullptr;
  BatchCanvas& canvas = canvases.select(GlCanvases::Gles);
  canvas.begin();
  canvas.quad(texture, {{{0, 0}}, {{9, 0}}, {{9, 9}}, {{0, 9}}}, Blend::Normal);
  canvas.present();
  EXPECT_EQ(*canvas.picture().at(0, GlCanvases::kHeight - 1), 255);
}

}  // namespace
}  // namespace kelvara

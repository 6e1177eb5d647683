// The frame with the most quads in ten battles of eight against eight.

#include <cmath>
#include <map>

#include "bench/FullBattle.h"
#include "bench/Times.h"
#include "engine/NullCanvas.h"
#include "engine/sdl/SdlCanvas.h"
#include "engine/sdl/SoftwareCanvas.h"
#include "tests/game/GlCanvases.h"
#include "tests/screens/battle/BattleGame.h"

namespace kelvara {
namespace {

constexpr int kWidth = 640, kHeight = 960;
constexpr int kBattles = 10, kTurns = 21;

struct QuadCounter : NullCanvas {
  void begin() override { quads = 0; }
  void quad(const Texture*, const Vertex (&)[4], Blend) override { ++quads; }
  int quads = 0;
};

/// Makes every texture twice, for the game's canvas and for a renderer of its own, and records a
/// frame as calls to that renderer.
class BareSdl : public Canvas {
 public:
  explicit BareSdl(Canvas& games) : games_(games) {}
  ~BareSdl() override {
    TextureCache::instance().forget(*this);
    SDL_DestroyRenderer(renderer_);
    SDL_FreeSurface(surface_);
  }

  RetainRef<Texture> makeTexture(const Picture& picture, PixelFormat format,
                                 std::string_view file) override {
    RetainRef<Texture> texture = games_.makeTexture(picture, format, file);
    SDL_Texture*& twin = twins_[texture];
    if (twin) SDL_DestroyTexture(twin);  // of an earlier texture at this address
    SDL_Surface* pixels = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<uint8_t*>(picture.rgba.data()), picture.width, picture.height, 32,
        picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    twin = SDL_CreateTextureFromSurface(renderer_, pixels);
    SDL_FreeSurface(pixels);
    SDL_SetTextureScaleMode(twin, SDL_ScaleModeLinear);
    return texture;
  }

  void quad(const Texture* texture, const Vertex (&corners)[4], Blend blend) override {
    Call& call = calls_.emplace_back(
        Call{.texture = texture ? twins_.at(texture) : nullptr,
             .blend = blend == Blend::Normal ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_ADD,
             .clip = pixelsOf(clips_.back())});
    // Snapped to whole pixels, like the game's own quads: SDL draws those faster.
    const bool upright = corners[0].at.y == corners[1].at.y && corners[0].at.x == corners[3].at.x;
    const auto place = [&](float pixel) { return upright ? std::floor(pixel + 0.501f) : pixel; };
    std::ranges::transform(corners, call.corners, [&](const Vertex& c) {
      return SDL_Vertex{{place(c.at.x), place(kHeight - c.at.y)}, {c.r, c.g, c.b, c.a}, {c.u, c.v}};
    });
  }
  void clip(const Rect& area) override { clips_.push_back(clips_.back().intersection(area)); }
  void unclip() override { clips_.pop_back(); }

  void drawAgain() const {
    constexpr int kCorners[] = {0, 1, 3, 1, 2, 3};
    SDL_RenderClear(renderer_);
    for (const Call& call : calls_) {
      if (SDL_RectEmpty(&call.clip)) continue;
      SDL_RenderSetClipRect(renderer_, &call.clip);
      if (call.texture)
        SDL_SetTextureBlendMode(call.texture, call.blend);
      else
        SDL_SetRenderDrawBlendMode(renderer_, call.blend);
      SDL_RenderGeometry(renderer_, call.texture, call.corners, 4, kCorners, 6);
    }
    SDL_RenderPresent(renderer_);
  }

 private:
  struct Call {
    SDL_Texture* texture;
    SDL_BlendMode blend;
    SDL_Rect clip;
    SDL_Vertex corners[4];
  };
  static SDL_Rect pixelsOf(const Rect& area) {
    return {static_cast<int>(area.x), static_cast<int>(kHeight - area.y - area.height),
            static_cast<int>(area.width), static_cast<int>(area.height)};
  }

  Canvas& games_;
  SDL_Surface* surface_ =
      SDL_CreateRGBSurfaceWithFormat(0, kWidth, kHeight, 32, SDL_PIXELFORMAT_ARGB8888);
  SDL_Renderer* renderer_ = SDL_CreateSoftwareRenderer(surface_);
  std::map<const Texture*, SDL_Texture*> twins_;  // destroyed with their renderer
  std::vector<Rect> clips_{{0, 0, kWidth, kHeight}};
  std::vector<Call> calls_;
};

struct Moment {
  int quads = 0, battle = 0, frame = 0;
  auto operator<=>(const Moment&) const = default;
};

void openBattle(Game& game, int number) {
  startReplay(fullBattle(number), ReplayOrigin::Settings);
  game.settle();
}

Moment busiestMoment() {
  static Moment busiest;
  if (busiest.quads > 0) return busiest;  // the search takes its time
  QuadCounter counter;
  for (int battle = 0; battle < kBattles; ++battle) {
    BattleGame game;
    openBattle(game, battle);
    const BattleShow& show = game.show();
    for (int frame = 0; !show.hasEnded(); ++frame) {
      game.stage.frame();
      game.stage.director().draw(counter);
      busiest = std::max(busiest, {counter.quads, battle, frame});
    }
  }
  return busiest;
}

/// Stops one frame before the moment.
void playTo(const Moment& moment, Game& game) {
  openBattle(game, moment.battle);
  for (int frame = 0; frame < moment.frame; ++frame) game.stage.frame();
}

/// Against bare SDL drawing the same quads from prepared vertices. The aim is at most 1.5 times as
/// long. Both use the software renderer, which spends most of the time on pixels, so the game's own
/// share is printed too.
TEST(Speed, BusiestBattleFrame) {
  const Moment busiest = busiestMoment();
  const std::unique_ptr<Canvas> canvas = makeSoftwareCanvas(kWidth, kHeight);
  BareSdl bare(*canvas);
  BattleGame game(Game::Veteran, Stage::With);
  TextureCache::instance().setCanvas(&bare);
  playTo(busiest, game);

  // The frame moves on once, and can then be drawn again and again.
  const double moving = microseconds([&] { game.stage.frame(); });
  Director& director = game.stage.director();
  director.draw(bare);
  QuadCounter counter;
  std::vector<double> ours, yardstick, ratios, walking;
  for (int turn = 0; turn < kTurns; ++turn) {
    ours.push_back(moving + microseconds([&] { director.draw(*canvas); }));
    yardstick.push_back(microseconds([&] { bare.drawAgain(); }));
    ratios.push_back(ours.back() / yardstick.back());
    walking.push_back(microseconds([&] { director.draw(counter); }));
  }
  fmt::print(
      "{} quads: {:.0f} us, of which {:.0f} are not SDL's; bare SDL {:.0f} us; ratio {:.2f}\n",
      counter.quads, median(ours), moving + median(walking), median(yardstick), median(ratios));
}

/// `GlesCanvas` against `SdlCanvas`, on the same OpenGL ES driver. The aim is at most 1.2 times as
/// long.
TEST(Speed, BusiestBattleFrameOnOpenGl) {
  const Moment busiest = busiestMoment();
  GlCanvases canvases;
  TextureCache::instance().setCanvas(&canvases);
  BattleGame game;
  playTo(busiest, game);
  game.stage.frame();
  const auto draw = [&](GlCanvases::Which which) {
    canvases.select(which);
    return microseconds([&] {
      game.stage.director().draw(canvases);
      glFinish();
    });
  };
  draw(GlCanvases::Sdl);  // labels make their textures when first drawn
  draw(GlCanvases::Gles);
  std::vector<double> ours, yardstick, ratios;
  for (int turn = 0; turn < kTurns; ++turn) {
    ours.push_back(draw(GlCanvases::Gles));
    yardstick.push_back(draw(GlCanvases::Sdl));
    ratios.push_back(ours.back() / yardstick.back());
  }
  fmt::print("{} quads on OpenGL ES: {:.0f} us; SDL {:.0f} us; ratio {:.2f}\n", busiest.quads,
             median(ours), median(yardstick), median(ratios));
}

}  // namespace
}  // namespace kelvara

#pragma once

#include <cstdint>
#include <functional>

#include "engine/Layer.h"
#include "engine/Skeleton.h"
#include "engine/Sprite.h"
#include "ui/kit/GameButton.h"
#include "ui/kit/TouchPriority.h"

namespace kelvara {

/// Takes every touch while a request is pending, except on the question whether to leave the game.
/// Quick replies show nothing; after a moment a dark veil with a spinner fades in.
class WebRequireLayer : public Layer {
 public:
  WebRequireLayer();
  static WebRequireLayer* create() { return make<WebRequireLayer>(); }
  bool init();
  void onEnter() override;
  void onExit() override;
  bool onTouchBegan(const Touch&) override { return true; }

 private:
  void exec(float dt);

  Sprite *veil_ = nullptr, *spinner_ = nullptr;
  float elapsed_ = 0;  // seconds since the entry
};

/// The same for the login, which always takes a while: the veil and its animation appear at once.
class LoginWebRequireLayer : public Layer {
 public:
  LoginWebRequireLayer();
  static LoginWebRequireLayer* create() { return make<LoginWebRequireLayer>(); }
  bool init();
  void onEnter() override;
  void onExit() override;
  bool onTouchBegan(const Touch&) override { return true; }

 private:
  Sprite* veil_ = nullptr;
  Armature* animation_ = nullptr;
};

/// Shows one of these layers while requests are pending.
class WebRequireSign {
 public:
  /// The layers open as children of `scene`.
  WebRequireSign(Node& scene, int z) : scene_(scene), z_(z) {}
  void start(int32_t typeId);
  /// Calls `then` at once or, after the login, when its layer has gone.
  void end(int32_t typeId, const std::function<void()>& then);

 private:
  void endLoading(const std::function<void()>& then);

  Node& scene_;
  const int z_;
  RetainRef<WebRequireLayer> wait_ = WebRequireLayer::create();
  RetainRef<LoginWebRequireLayer> loading_ = LoginWebRequireLayer::create();
  int waits_ = 0;          // pending requests for which `wait_` is shown
  float loadingTime_ = 0;  // seconds since the login request was sent
};

/// A button that can be pressed while the game waits.
class WebRequireButton : public GameButton {
 public:
  WebRequireButton() { setTouchPriority(touch::kWait - 1); }
  static WebRequireButton* create() { return make<WebRequireButton>(); }
  static WebRequireButton* create(NineSlice* background) { return create(nullptr, background); }
  static WebRequireButton* create(Node* title, NineSlice* background) {
    return make<WebRequireButton>(title, background);
  }
  static WebRequireButton* create(std::string_view title, std::string_view font, float size) {
    return create(Label::create(title, font, size), nullptr);
  }
};

}  // namespace kelvara

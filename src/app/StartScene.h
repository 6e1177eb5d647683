#pragma once

#include <functional>

#include "engine/Scene.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

constexpr const char* kPermissionAnswered = "RequestPermissionCallBack";

/// The first scene, also after every restart. It shows the privacy agreement until the player has
/// accepted it once, then starts the channel's SDKs, loads the tables and opens the game scene.
class StartScene : public Scene {
 public:
  /// Null when "config/ClientConfig.json" names no servers for the region.
  static StartScene* createScene();
  ~StartScene() override;
  bool init();
  void onEnter() override;

 private:
  void requestPermission();
  void onRequestPermissionCallBack();
  void startLogo();
};

/// The privacy agreement. Disagreeing ends the game.
class UIPrivacyPolicy : public ScreenLayer {
 public:
  bool init(std::function<void()> agreed);

 private:
  void showContent();
};

}  // namespace kelvara

#pragma once

#include <functional>

#include "engine/Scene.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

constexpr const char* kPermissionAnswered = "RequestPermissionCallBack";

/// The first scene, and again after every restart: it reads all files, has the privacy agreement
/// accepted once, starts the host's kits and makes way for the game scene.
class StartScene : public Scene {
 public:
  /// Null when the settings of the client can't be read.
  static StartScene* createScene();
  ~StartScene() override;
  bool init();
  void onEnter() override;

 private:
  void requestPermission();
  void onRequestPermissionCallBack();
  void startLogo();
};

/// The privacy agreement. A player who disagrees leaves the game.
class UIPrivacyPolicy : public ScreenLayer {
 public:
  bool init(std::function<void()> agreed);

 private:
  void showContent();
};

}  // namespace kelvara

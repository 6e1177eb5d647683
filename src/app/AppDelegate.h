#pragma once

#include "engine/Director.h"

namespace kelvara {

/// The game as an application. The host program creates it after the director and the services.
class AppDelegate : public Application {
 public:
  AppDelegate();
  ~AppDelegate() override;
  AppDelegate(const AppDelegate&) = delete;
  AppDelegate& operator=(const AppDelegate&) = delete;

  /// Runs the start scene. False when "config/ClientConfig.json" names no servers for the region.
  bool launch();

  void onEnterBackground() override;
  void onEnterForeground() override;
  void onResize() override;
  void onEnd() override;
};

}  // namespace kelvara

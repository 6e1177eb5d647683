#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <span>
#include <string>

#include "engine/Stage.h"
#include "model/ClientInfoManager.h"
#include "net/ClientManager.h"
#include "net/WebClient.h"
#include "tests/engine/Samples.h"
#include "ui/kit/Texts.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

/// The game scene as a player has it, with the texts of the sample data and the screens of a test.
struct GameStage {
  /// Tuesday, 14 November 2023, 12:30 in the local time zone.
  static int64_t startTime();

  explicit GameStage(Stage::Pictures pictures = Stage::Without,
                     std::span<const ScreenRow> screens = {},
                     std::span<const FrameRow> frames = {});
  ~GameStage();

  LoginScene& scene() { return *LoginScene::getLoginScene(); }

  /// Waits for the message box with this text and answers it: with the button of `key`, or without
  /// one by a tap. False when no such box comes.
  bool answer(const std::string& text, const char* key = nullptr);

  /// Lets a moment pass for touches only, so that the next tap isn't dropped as a hasty one.
  void look() { stage.director().touches().passTime(1); }

  /// Saves the screen in the folder "pictures" of the build, to be looked at.
  void photograph(const std::string& name);

  static constexpr float kBoxMoves = 0.2f;  // seconds that a box takes to grow or shrink

  Samples files;
  Installed<TextStrings> textTables;
  Installed<ClientInfoManager> player;
  Installed<ClientManager> client;
  Installed<WebClient> web;
  Installed<ServerClock> serverClock;
  Stage stage;
  int restarts = 0;
};

}  // namespace kelvara

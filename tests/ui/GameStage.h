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
  explicit GameStage(Stage::Pictures pictures = Stage::Without,
                     std::span<const ScreenRow> screens = {}, std::span<const FrameRow> frames = {})
      : stage(pictures) {
    files.files->setSearchPaths({files.path("."), BUILD_DIR "/art", PROJECT_DIR "/sample/data"});
    TextStrings::init();
    stage.clock().now = 1'700'000'000;
    UICommon::setStartScene([this, screens, frames] {
      ++restarts;
      return LoginScene::createScene(screens, frames);
    });
    stage.director().runScene(LoginScene::createScene(screens, frames));
    stage.run(0.3f);
  }
  ~GameStage() { UICommon::setStartScene({}); }

  LoginScene& scene() { return *LoginScene::getLoginScene(); }

  /// Waits for the message box with this text and answers it: with the button of `key`, or without
  /// one by a tap. False when no such box comes.
  bool answer(const std::string& text, const char* key = nullptr) {
    if (!stage.runUntil([&] { return stage.shows(text); })) return false;
    stage.run(kBoxMoves);
    if (key && !stage.tap(str(key))) return false;
    if (!key) stage.tap(10, 10);
    stage.run(kBoxMoves);
    return true;
  }

  /// Into the folder "pictures" of the build, to be looked at.
  void photograph(const std::string& name) {
    std::filesystem::create_directories(BUILD_DIR "/pictures");
    EXPECT_TRUE(stage.picture(BUILD_DIR "/pictures/" + name + ".png")) << name;
  }

  static constexpr float kBoxMoves = 0.2f;  // seconds in which a box has grown or shrunk

  Samples files;
  Installed<TextStrings> texts;
  Installed<ClientInfoManager> player;
  Installed<ClientManager> client;
  Installed<WebClient> web;
  Installed<ServerClock> serverClock;
  Stage stage;
  int restarts = 0;
};

}  // namespace kelvara

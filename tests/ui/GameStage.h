#pragma once

#include <gtest/gtest.h>

#include <span>
#include <string_view>

#include "config/TextStrings.h"
#include "engine/Stage.h"
#include "model/ClientInfoManager.h"
#include "net/ClientManager.h"
#include "net/WebClient.h"
#include "tests/engine/Samples.h"
#include "ui/LoginScene.h"

namespace kelvara {

/// The game scene as a player has it, with the texts of the sample data and the screens of a test.
struct GameStage {
  explicit GameStage(Stage::Pictures pictures = Stage::Without,
                     std::span<const ScreenRow> screens = {}, std::span<const FrameRow> frames = {})
      : stage(pictures) {
    files.files->setSearchPaths({files.path("."), BUILD_DIR "/art", PROJECT_DIR "/sample/data"});
    TextStrings::init();
    stage.clock().now = 1'700'000'000;
    stage.director().runScene(LoginScene::createScene(screens, frames));
    stage.run(0.1f);
  }

  LoginScene& scene() { return *LoginScene::getLoginScene(); }

  Samples files;
  Installed<TextStrings> texts;
  Installed<ClientInfoManager> player;
  Installed<ClientManager> client;
  Installed<WebClient> web;
  Stage stage;
};

}  // namespace kelvara

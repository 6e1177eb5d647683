#include "tests/game/GameStage.h"

#include <ctime>

namespace kelvara {

int64_t GameStage::startTime() {
  std::tm local{
      .tm_min = 30, .tm_hour = 12, .tm_mday = 14, .tm_mon = 10, .tm_year = 123, .tm_isdst = -1};
  return std::mktime(&local);
}

GameStage::GameStage(Stage::Pictures pictures, std::span<const ScreenRow> screens,
                     std::span<const FrameRow> frames)
    : stage(pictures) {
  files.files->setSearchPaths({files.path("."), BUILD_DIR "/art", PROJECT_DIR "/sample/data"});
  files.files->setWritablePath(files.path("written"));
  TextStrings::init();
  stage.clock().now = startTime();
  UICommon::setStartScene([this, screens, frames] {
    ++restarts;
    return LoginScene::createScene(screens, frames);
  });
  stage.director().runScene(LoginScene::createScene(screens, frames));
  stage.run(0.3f);
}

GameStage::~GameStage() { UICommon::setStartScene({}); }

bool GameStage::answer(const std::string& text, const char* key) {
  if (!stage.runUntil([&] { return stage.shows(text); })) return false;
  stage.run(kBoxMoves);
  look();
  if (key && !stage.tap(str(key))) return false;
  if (!key) stage.tap(10, 10);
  stage.run(kBoxMoves);
  return true;
}

void GameStage::photograph(const std::string& name) {
  std::filesystem::create_directories(BUILD_DIR "/pictures");
  EXPECT_TRUE(stage.picture(BUILD_DIR "/pictures/" + name + ".png")) << name;
}

}  // namespace kelvara

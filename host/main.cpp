#include <cstdio>
#include <memory>

#include "base/Files.h"
#include "base/Settings.h"
#include "config/ConfigManager.h"
#include "engine/CurlHttp.h"
#include "engine/Gallery.h"
#include "engine/Sprite.h"
#include "engine/sdl/MixerSound.h"
#include "host/DesktopHost.h"
#include "host/Window.h"
#include "net/ClientManager.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UIUtil.h"

namespace kelvara {

namespace {

std::string playerFolder() {
  const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", "kelvara"), SDL_free);
  return folder ? folder.get() : "./";
}

/// Seconds since the last call; waits when that is less than a frame.
float nextFrame(uint64_t& last) {
  const auto seconds = [&] {
    return static_cast<float>(SDL_GetPerformanceCounter() - last) /
           static_cast<float>(SDL_GetPerformanceFrequency());
  };
  const float early = Director::kFrameInterval - seconds();
  if (early > 0.001f) SDL_Delay(static_cast<uint32_t>(early * 1000));
  const float passed = seconds();
  last = SDL_GetPerformanceCounter();
  return passed;
}

/// The game, or null when it can't start.
Scene* game() {
  if (!ClientManager::instance().init()) return nullptr;
  ConfigManager::instance().loadConfig("");
  return LoginScene::createScene();
}

/// Shows all of the scene, between wallpapers where the screen has other proportions.
void show(Director& director, Scene* scene) {
  UIUtil::lazyInit();
  scene->setScale(UIUtil::_sceneScale);
  director.runScene(scene);
  const bool vertical = UIUtil::_bWallVertical;
  for (const int side : {1, 2})
    director.setWallpaper(side, Sprite::create(vertical ? "UI/Common/w1.png" : "UI/Common/w2.png"),
                          vertical, UIUtil::_sceneScale);
}

int play(bool gallery, Size screen) {
  Installed<Files> files;
  files->setResourcePath(GAME_RESOURCES);
  files->setWritablePath(playerFolder());
  Installed<Settings> settings(files->writablePath() + "settings");
  Installed<Director> director;
  Installed<Http, CurlHttp> http(
      [&](std::function<void()> work) { director->post(std::move(work)); });
  Installed<Sound, MixerSound> sound;
  Installed<Host, DesktopHost> host(files->writablePath() + "device.key");
  Window window(*director, "Kelvara", screen);
  if (!window.isOpen()) return 1;

  Scene* first = gallery ? Gallery::create() : game();
  if (!first) {
    window.tell("The game can't start: config/ClientConfig.json names no servers.");
    return 1;
  }
  show(*director, first);
  for (uint64_t last = SDL_GetPerformanceCounter(); !director->hasEnded();) {
    window.handleEvents();
    director->frame(nextFrame(last));
  }
  return settings->flush() ? 0 : 1;
}

}  // namespace

}  // namespace kelvara

/// With the word "gallery": everything that the engine can draw, on one page. With a size such as
/// "540x1170": on the screen of such a device.
int main(int count, char** words) {
  bool gallery = false;
  kelvara::Size screen = kelvara::Director::kDesignSize;
  for (int i = 1; i < count; ++i) {
    if (int x, y; std::sscanf(words[i], "%4dx%4d", &x, &y) == 2 && x > 0 && y > 0)
      screen = {static_cast<float>(x), static_cast<float>(y)};
    gallery |= std::string_view(words[i]) == "gallery";
  }
  return kelvara::play(gallery, screen);
}

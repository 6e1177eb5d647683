#include <memory>

#include "base/Files.h"
#include "base/Settings.h"
#include "engine/CurlHttp.h"
#include "engine/Gallery.h"
#include "engine/sdl/MixerSound.h"
#include "host/DesktopHost.h"
#include "host/Window.h"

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

int play() {
  Installed<Files> files;
  files->setResourcePath(GAME_RESOURCES);
  files->setWritablePath(playerFolder());
  Installed<Settings> settings(files->writablePath() + "settings");
  Installed<Director> director;
  Installed<Http, CurlHttp> http(
      [&](std::function<void()> work) { director->post(std::move(work)); });
  Installed<Sound, MixerSound> sound;
  Installed<Host, DesktopHost> host(files->writablePath() + "device.key");
  Window window(*director, "Kelvara");
  if (!window.isOpen()) return 1;

  director->runScene(Gallery::create());
  for (uint64_t last = SDL_GetPerformanceCounter(); !director->hasEnded();) {
    window.handleEvents();
    director->frame(nextFrame(last));
  }
  return settings->flush() ? 0 : 1;
}

}  // namespace

}  // namespace kelvara

int main() { return kelvara::play(); }

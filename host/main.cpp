#include <fcntl.h>
#include <sys/file.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>

#include "app/AppDelegate.h"
#include "base/Log.h"
#include "base/Settings.h"
#include "config/TextStrings.h"
#include "engine/CurlHttp.h"
#include "engine/Gallery.h"
#include "engine/sdl/MixerSound.h"
#include "host/DesktopHost.h"
#include "host/Veteran.h"
#include "host/Window.h"
#include "server/GameServer.h"
#include "server/LocalFiles.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

struct Options {
  bool gallery = false, veteran = false;
  std::string data;  // the absolute path of a folder that stands in for the sample
  Size screen = Director::kDesignSize;
};

/// Makes `folder` absolute. False, with a message, when it doesn't hold a game.
bool findGame(std::string& folder) {
  std::error_code unknown;
  for (const char* file : {"config/ClientConfig.json", "config/CardBaseInfo.xml",
                           "fonts/TextStrings.xml", "UI/Common/btn_h58S.png"}) {
    if (std::filesystem::is_regular_file(folder + "/" + file, unknown)) continue;
    std::fprintf(stderr, "%s doesn't hold the game's files: there is no %s in it.\n",
                 folder.c_str(), file);
    return false;
  }
  folder = std::filesystem::canonical(folder).string();
  return true;
}

/// Each kind of player has a separate folder for each `--data` folder. When it can't be made, the
/// current folder is used, and `trouble` says so.
std::string playerFolder(const Options& options, std::string& trouble) {
  std::string name = options.veteran ? "kelvara-veteran" : "kelvara";
  if (!options.data.empty()) name += "-data" + options.data;
  const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", name.c_str()),
                                                          SDL_free);
  if (folder) return folder.get();
  std::string here = std::filesystem::current_path().string() + "/";
  trouble = fmt::format("{}. Your progress is kept in {} instead. ", SDL_GetError(), here);
  log("{}", trouble);
  return here;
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

/// Of two games in one folder, the last to write would undo the other's progress. The lock lasts as
/// long as the process. If none can be had, the game runs without one.
bool isAloneIn(const std::string& folder) {
  const int lock = open((folder + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  return lock < 0 || flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

int play(const Options& options) {
  Installed<Files, LocalFiles> files;
  files->sample = GAME_RESOURCES;
  files->setResourcePath(options.data.empty() ? files->sample : options.data);
  std::string trouble;  // until the player can be told
  files->setWritablePath(playerFolder(options, trouble));
  if (!isAloneIn(files->writablePath())) {
    log("The game is running already.");
    return 1;
  }
  Installed<Settings> settings(files->writablePath() + "settings");
  // The one region that asks for no identity card.
  if (settings->get(stored::kRegion) == stored::kUnset)
    settings->set(stored::kRegion, Region::Overseas);
  Installed<Host, DesktopHost> host(files->writablePath() + "device.key");
  Installed<Director> director;
  Installed<Http, CurlHttp> http(
      [&](std::function<void()> work) { director->post(std::move(work)); });
  Installed<Sound, MixerSound> sound;
  Window window(*director, "Kelvara", options.screen);
  if (!window.isOpen()) return 1;

  TextStrings::init();  // the server reads the tables, and some of them refer to texts
  if ((TextStrings::getString("CONFIRM") + TextStrings::getString("CANCEL")).empty()) {
    window.tell("The game can't start: fonts/TextStrings.xml can't be read, or lacks its texts.");
    return 1;
  }
  GameServer server;
  files->serverUrl = server.url();
  server.keepIn(files->writablePath() + "server.accounts", [&](const std::string& text) {
    log("{}", text);
    director->post([&trouble, text] { trouble += text; });
  });
  server.with([&](GameWorld& world) {
    world.asksForRealName = true;
    world.player.globalRanking = 1;
    if (options.veteran) adoptVeteran(world);
  });

  AppDelegate application;
  if (options.gallery) {
    director->runScene(Gallery::create());
  } else if (!application.launch()) {
    window.tell("The game can't start: config/ClientConfig.json names no servers for this region.");
    return 1;
  }
  for (uint64_t last = SDL_GetPerformanceCounter(); !director->hasEnded();) {
    window.handleEvents();
    director->frame(nextFrame(last));
    if (!trouble.empty() && LoginScene::getLoginScene()) UICommon::tell(std::exchange(trouble, ""));
  }
  return settings->flush() ? 0 : 1;
}

}  // namespace

}  // namespace kelvara

/// Runs the game. With "--veteran": as a player who has unlocked everything. With "--data" and a
/// folder: with the game's files from there, which are only read. With a size such as "540x1170":
/// on the screen of such a device. With "gallery": shows everything that the engine can draw, on
/// one page.
int main(int count, char** words) {
  kelvara::Options options;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    if (word == "--veteran") {
      options.veteran = true;
    } else if (word == "--data" && i + 1 < count) {
      options.data = words[++i];
      if (!kelvara::findGame(options.data)) return 1;
    } else if (word == "gallery") {
      options.gallery = true;
    } else if (int x, y; std::sscanf(words[i], "%4dx%4d", &x, &y) == 2 && x > 0 && y > 0) {
      options.screen = {static_cast<float>(x), static_cast<float>(y)};
    } else {
      std::fprintf(stderr, "Usage: %s [--veteran] [--data DIR] [WIDTHxHEIGHT] [gallery]\n",
                   words[0]);
      return 2;
    }
  }
  return kelvara::play(options);
}

#include <SDL.h>
#include <unistd.h>

#include <cstdio>
#include <memory>

#include "base/Files.h"
#include "base/Log.h"
#include "config/TextStrings.h"
#include "server/GameServer.h"

/// The local server by itself, at the address that the sample's files name: for a game in another
/// program, such as a Java application. Its orders need no payment.
int main() {
  using namespace kelvara;
  constexpr int kPort = 8000;
  Files::instance().setResourcePath(GAME_RESOURCES);
  TextStrings::init();  // some tables refer to texts
  GameServer server(kPort);
  if (!server.isOpen()) {
    std::fprintf(stderr, "Another program is using port %d.\n", kPort);
    return 1;
  }
  server.with([](GameWorld& world) {
    world.givesAway = true;
    world.player.globalRanking = 1;
  });
  const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", "kelvara-server"),
                                                          SDL_free);
  if (folder)
    server.keepIn(folder.get() + std::string("accounts"),
                  [](const std::string& trouble) { log("{}", trouble); });
  else
    log("{}, so the players' progress won't be kept.", SDL_GetError());
  std::printf("The server is running at %s. Press Ctrl+C to stop it.\n", server.url().c_str());
  std::fflush(stdout);
  pause();  // everything worth keeping is in the file
}

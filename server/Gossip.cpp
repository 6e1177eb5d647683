#include "server/Gossip.h"

#include "config/CommonConfig.h"

namespace kelvara {

void Gossip::start(GameWorld& world) {
  const DateTime now = world.now();
  notices = {
      {.kind = NoticeKind::CardDrawn,
       .name = "Isolde",
       .card = {.id = 30, .level = 1, .stars = 1},
       .time = now.addMinutes(-9)},
      {.kind = NoticeKind::ArenaTopTen, .number = 3, .name = "Tamsin", .time = now.addMinutes(-4)},
  };
  say({.name = "Isolde", .playerId = 2001, .icon = 4, .text = "Who joins the boss?"},
      now.addMinutes(-7));
  say({.name = "Tamsin", .playerId = 2002, .icon = 9, .text = "Count me in!"}, now.addMinutes(-6));
}

void Gossip::say(ChatMessage line, const DateTime& time) {
  line.serial = newestLine() + 1;
  line.time = time.toLongTimeString();
  chat.push_back(std::move(line));
  if (std::ssize(chat) > CommonConfig::instance().ChatMaxCache) chat.erase(chat.begin());
}

}  // namespace kelvara

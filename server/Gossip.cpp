#include "server/Gossip.h"

#include "config/Tables.h"
#include "server/Rivals.h"

namespace kelvara {

void Gossip::start(GameWorld& world) {
  const DateTime now = world.now();
  const BattlePlayerInfo second = rival(2), third = rival(3);
  notices = {
      {.kind = NoticeKind::CardDrawn,
       .name = second.name,
       .card = {.id = 30, .level = 1, .stars = 1},
       .time = now.addMinutes(-9)},
      {.kind = NoticeKind::ArenaTopTen,
       .number = 3,
       .name = third.name,
       .time = now.addMinutes(-4)},
  };
  say({.name = second.name,
       .playerId = second.playerId,
       .icon = second.icon,
       .text = "Who joins the boss?"},
      now.addMinutes(-7));
  say({.name = third.name, .playerId = third.playerId, .icon = third.icon, .text = "Count me in!"},
      now.addMinutes(-6));
}

void Gossip::say(ChatMessage line, const DateTime& time) {
  line.serial = newestLine() + 1;
  line.time = time.toLongTimeString();
  chat.push_back(std::move(line));
  if (std::ssize(chat) > common().ChatMaxCache) chat.erase(chat.begin());
}

}  // namespace kelvara

#include "net/messages/ReplayMessages.h"
#include "server/Answers.h"
#include "server/Replays.h"

namespace kelvara {

namespace {

int32_t levelReplays(GameWorld& world, const MessageGetStoryBattleReplay& request,
                     MessageReturnGetStoryBattleReplay& reply) {
  reply.replays = world.state<Replays>().levels[request.level][request.kind];
  return 0;
}

int32_t arenaReplays(GameWorld& world, const MessageGetCompeteReplay&,
                     MessageReturnGetCompeteReplay& reply) {
  reply.replays = world.state<Replays>().arena;
  return 0;
}

int32_t entireReplays(GameWorld& world, const MessageGetEntireCompeteReplay&,
                      MessageReturnGetEntireCompeteReplay& reply) {
  reply.replays = world.state<Replays>().entire;
  return 0;
}

const Answers kAnswers{answer<levelReplays>, answer<arenaReplays>, answer<entireReplays>};

}  // namespace

}  // namespace kelvara

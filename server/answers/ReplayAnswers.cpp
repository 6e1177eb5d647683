#include "net/messages/ReplayMessages.h"
#include "server/Answers.h"
#include "server/Replays.h"

namespace kelvara {

namespace {

void levelReplays(GameWorld& world, const MessageGetStoryBattleReplay& request,
                  MessageReturnGetStoryBattleReplay& reply) {
  reply.replays = world.state<Replays>().levels[request.level][request.kind];
}

void arenaReplays(GameWorld& world, const MessageGetCompeteReplay&,
                  MessageReturnGetCompeteReplay& reply) {
  reply.replays = world.state<Replays>().arena;
}

void entireReplays(GameWorld& world, const MessageGetEntireCompeteReplay&,
                   MessageReturnGetEntireCompeteReplay& reply) {
  reply.replays = world.state<Replays>().entire;
}

const Answers kAnswers{answer<levelReplays>, answer<arenaReplays>, answer<entireReplays>};

}  // namespace

}  // namespace kelvara

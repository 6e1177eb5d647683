#include "net/messages/SmashRogMessages.h"
#include "server/Answers.h"
#include "server/Rankings.h"

// Smash and rog rank the players of all servers by the furthest floor that they have cleared.

namespace kelvara {

namespace {

/// The floor of the best rival.
constexpr int64_t kBestFloor = 60;

void smashRanking(GameWorld& world, const MessageSmashRank&, MessageReturnSmashRank& reply) {
  reply.rows = globalTopTen(world, world.role().smash.progress, kBestFloor);
}

void rogRanking(GameWorld& world, const MessageRogRank&, MessageReturnRogRank& reply) {
  reply.rows = globalTopTen(world, world.role().rog.progress, kBestFloor);
}

const Answers kAnswers{answer<smashRanking>, answer<rogRanking>};

}  // namespace

}  // namespace kelvara

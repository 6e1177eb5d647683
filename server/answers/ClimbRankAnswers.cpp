#include "net/messages/SmashRogMessages.h"
#include "server/Answers.h"
#include "server/Rankings.h"

// Smash and rog rank the players of all servers by the furthest floor that they have cleared.

namespace kelvara {

namespace {

/// The floor of the best rival.
constexpr int64_t kBestFloor = 60;

int32_t smashRanking(GameWorld& world, const MessageSmashRank&, MessageReturnSmashRank& reply) {
  reply.rows = globalTopTen(world, world.role().smash.progress, kBestFloor);
  return 0;
}

int32_t rogRanking(GameWorld& world, const MessageRogRank&, MessageReturnRogRank& reply) {
  reply.rows = globalTopTen(world, world.role().rog.progress, kBestFloor);
  return 0;
}

const Answers kAnswers{answer<smashRanking>, answer<rogRanking>};

}  // namespace

}  // namespace kelvara

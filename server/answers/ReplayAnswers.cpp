#include "net/messages/ReplayMessages.h"
#include "server/Answers.h"
#include "server/Replays.h"

namespace kelvara {

namespace {

struct Replays {
  static constexpr const char* kName = "replays";
  std::map<int32_t, std::map<int32_t, std::vector<BattleReplay>>> levels;  // then by difficulty
  std::vector<BattleCompeteReplay> arena;
  std::vector<BattleEntireCompeteReplay> entire;

  static bool fields(auto& self, auto& io) { return io(self.levels, self.arena, self.entire); }
};

template <class Replay>
void putFirst(std::vector<Replay>& list, const Replay& replay, size_t most) {
  list.insert(list.begin(), replay);
  if (list.size() > most) list.pop_back();
}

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

void keepReplay(GameWorld& world, int32_t level, int32_t difficulty, const BattleReplay& replay) {
  putFirst(world.state<Replays>().levels[level][difficulty], replay, 3);
}

void keepReplay(GameWorld& world, const BattleCompeteReplay& replay) {
  putFirst(world.state<Replays>().arena, replay, 10);
}

void keepReplay(GameWorld& world, const BattleEntireCompeteReplay& replay) {
  putFirst(world.state<Replays>().entire, replay, 10);
}

}  // namespace kelvara

#include "server/Replays.h"

namespace kelvara {

namespace {

template <class Replay>
void putFirst(std::vector<Replay>& list, const Replay& replay, size_t most) {
  list.insert(list.begin(), replay);
  if (list.size() > most) list.pop_back();
}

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

#pragma once

#include "model/BattleReplay.h"
#include "net/Message.h"

// Recorded battles.

namespace kelvara {

template <class Replay>
struct ReplaysReply {
  std::vector<Replay> replays;
};

struct MessageReturnGetStoryBattleReplay : ReplaysReply<BattleReplay> {
  static constexpr int32_t typeId = 451;
};
struct MessageGetStoryBattleReplay {
  static constexpr int32_t typeId = 450;
  using Reply = MessageReturnGetStoryBattleReplay;
  int32_t level = 0;
  int32_t kind = 0;  // the difficulty, or 3 for floors of the tower
};

struct MessageReturnGetCompeteReplay : ReplaysReply<BattleCompeteReplay> {
  static constexpr int32_t typeId = 453;
};
struct MessageGetCompeteReplay {
  static constexpr int32_t typeId = 452;
  using Reply = MessageReturnGetCompeteReplay;
};

struct MessageReturnGetEntireCompeteReplay : ReplaysReply<BattleEntireCompeteReplay> {
  static constexpr int32_t typeId = 455;
};
struct MessageGetEntireCompeteReplay {
  static constexpr int32_t typeId = 454;
  using Reply = MessageReturnGetEntireCompeteReplay;
};

using ReplayMessages =
    Types<MessageGetStoryBattleReplay, MessageGetCompeteReplay, MessageGetEntireCompeteReplay>;

}  // namespace kelvara

#include "ui/scene/StartBattle.h"

#include "base/Log.h"
#include "model/Player.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr const char* kFirstBattle = "config/FirstBattle.xml";

void enterBattle(ReplayMode::Code mode) {
  client().replays.replayMode = mode;
  UICommon::enterLayer(LayerId::None, LayerId::Battle);
}

}  // namespace

void startBattle(int32_t type) {
  client().setCurrentBattleType(type);
  enterBattle(ReplayMode::Live);
}

void startReplay(const BattleReplay& replay, int32_t origin) {
  ReplayLaunch& replays = client().replays;
  replays.replay = replay;
  replays.replayOrigin = origin;
  enterBattle(ReplayMode::Replay);
}

void startFirstBattle() {
  BattleReplay& replay = client().replays.replay;
  replay = {};
  if (!replay.load(kFirstBattle)) log("{} is incomplete", kFirstBattle);
  enterBattle(ReplayMode::FirstBattle);
}

}  // namespace kelvara

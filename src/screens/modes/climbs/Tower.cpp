#include "screens/modes/climbs/Tower.h"

#include "config/LevelInfoManager.h"
#include "model/Player.h"
#include "net/messages/TowerMessages.h"
#include "screens/campaign/ReplayLayer.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr ClimbLook kLook{.layer = LayerId::Tower,
                          .title = "tlt_tower",
                          .background = "UI/BackGround/tgt.jpg",
                          .wall = "UI/Tower/img_tower.png",
                          .slot = towerSlot,
                          .progressX = 140,
                          .rankX = 410};
constexpr int kRankingZ = 32;

constexpr Element stageButton(int id, const char* key, float x) {
  return button(id, key, {x, 220})
      .look("UI/Common/btn_h57L_blue.png")
      .size({150, 57})
      .spends()
      .hidden();
}

int32_t floorCount() { return static_cast<int32_t>(TowerInfoManager::instance().floors().size()); }

std::string progressText(const RoleBase& base) {
  return fmt::format("{}{}/{}", str("TOWER_PROGRESS"), base.towerFloor, floorCount());
}

}  // namespace

// --- The floors

TowerLayer::TowerLayer() : ClimbLayer(kLook) {}

void TowerLayer::onEnter() {
  ClimbLayer::onEnter();
  layout();
}

void TowerLayer::layout() {
  const RoleBase& base = player();
  showFloors({.rows = (floorCount() + 1) / 2 + 1,
              .floorsHigh = std::max(base.towerTopFloor, 2) + 2,
              .floor = std::min(base.towerFloor, floorCount() - 2)});
  elements_.setText(Progress, progressText(base));
  elements_.setText(Reset, str("TOWER_RESET", towerResetsLeft(base, DateTime::now())));
  ranking_.close();
}

void TowerLayer::onBattleClick() {
  const TowerInfo* next = nextTowerFloor(player());
  if (!next) return;
  if (storyUnlock(role(), next)) return UICommon::enterLayer(selfId(), LayerId::TowerBattle);
  const auto* level = LevelInfoManager::instance().getLevelInfo(next->StoryLock);
  if (!level) return;
  UICommon::tell(str("TOWER_UNLOCK_TIP", level->name));
}

void TowerLayer::onResetClick() {
  UICommon::ask(str("TOWER_RESET_TIP"), this, [this] {
    send(MessageTowerReset{}, this, [this](auto& reply) {
      player() = reply.base;
      if (isOnStage()) layout();
    });
  });
}

void TowerLayer::onRankClick() {
  if (!ranking_.get())
    ranking_.open(this, make<SceneLevelRankLayer>(SceneLevelRankLayer::Tower), kRankingZ);
  ranking_.get()->sendUpdate();
}

// --- The next floor

void TowerBattle::build() {
  static constexpr auto kButtons =
      table(button(FirstFight, "FIGHT", {320, 220})
                .look("UI/Common/btn_h57L_yellow.png")
                .size({150, 57})
                .spends(),
            stageButton(Fight, "FIGHT", 140), stageButton(One, "TOWER_BATTLE_ONE", 320),
            stageButton(Ten, "", 500), cornerButton(Replay, "REPLAY").touch(touch::kStage));
  elements_.build(this, kButtons);
  for (const Id fight : {FirstFight, Fight}) elements_.onClick(fight, [this] { onFight(); });
  elements_.onClick(One, [this] { onOneBattle(); });
  elements_.onClick(Ten, [this] { onTenBattle(); });
  elements_.onClick(Replay, [this] { onReplayClick(); });
  schedule(&TowerBattle::updateCount);
}

void TowerBattle::showNextFloor() {
  const RoleBase& base = player();
  const TowerInfo* next = nextTowerFloor(base);
  if (!next) return;
  showStage(*next, {next->name, next->icon}, progressText(base));
  showRewards(shownRewards(base, *next, DateTime::now()));
  updateCount(0);
  elements_.setVisible(FirstFight, !isBelowBestFloor(base));
  for (const Id button : {Fight, One, Ten}) elements_.setVisible(button, isBelowBestFloor(base));
}

void TowerBattle::updateCount(float) {
  // In every frame: the server clears as many floors as the energy of that moment allows.
  if (const TowerInfo* next = nextTowerFloor(player()))
    elements_.setText(Ten, str("TOWER_BATTLE_TEN", quickClearCount(player(), *next)));
}

void TowerBattle::onFight() {
  if (nextTowerFloor(player())) startBattle(BattleType::Tower);
}

void TowerBattle::onReplayClick() {
  const TowerInfo* next = nextTowerFloor(player());
  if (!next) return;
  client().setCurrentBattleType(BattleType::Tower);
  client().replays.replayLevelId = next->Floor;
  UICommon::enterLayer(selfId(), LayerId::Replay, ReplayLayer::kNewList);
}

template <class Request>
void TowerBattle::quickClear() {
  send(Request{}, this, [this](const TowerSweepReply& reply) {
    GeneralRewardsReturn all;
    for (const GeneralRewardsReturn& floor : reply.rewards) all.add(floor);
    endQuickClear(reply.base, all, {FirstFight, Fight, One, Ten});
  });
}

void TowerBattle::onOneBattle() {
  const TowerInfo* next = nextTowerFloor(player());
  if (next && checkAP(*next)) quickClear<MessageTowerOne>();
}

void TowerBattle::onTenBattle() {
  const TowerInfo* next = nextTowerFloor(player());
  if (next && checkAP(*next) && quickClearCount(player(), *next) > 0) quickClear<MessageTowerTen>();
}

}  // namespace kelvara

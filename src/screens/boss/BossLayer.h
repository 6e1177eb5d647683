#pragma once

#include <optional>

#include "config/WeekWindows.h"
#include "screens/boss/BossRules.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/kit/Send.h"

namespace kelvara {

struct BossKind;

/// A boss's page in the event hub: the boss, its clock, the player's standing, and the fights.
class BossLayer : public TitledLayer {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

 protected:
  explicit BossLayer(const BossKind& kind);

 private:
  WindowTurn currentWindow() const;
  void renew();
  /// Fetches the player's standing, which no fight begins without.
  void fetch(const ReplyHandler& refusal);
  void enterEvent();
  void showBoss(int32_t id);
  void refresh();
  void execEvent(float dt);

  void onClickLineup();
  void onClickFight();
  void onClickFightTest();
  void fight(int32_t battleType);
  /// Shows why a fight is refused and, if the deck is at fault, which cards the boss excludes.
  void refuse(const char* key);

  const BossKind& kind_;
  BossShowInfo boss_;
  WindowTurn window_;
  std::optional<BossStanding> standing_;  // none until the server has sent it
  PopupSlot<Node> lineup_;
};

struct DailyBossLayer : BossLayer {
  DailyBossLayer();
};

struct GuildBossLayer : BossLayer {
  GuildBossLayer();
};

}  // namespace kelvara

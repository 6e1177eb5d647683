#pragma once

#include "ui/kit/ReturnLayer.h"

// The pages of the invitation screen, which shows only the first two.

namespace kelvara {

/// For each level, the next reward for the friends who have reached it.
class InviteLevelLayer : public TitledLayer {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void showContent();
  void onBtnReceive(int32_t level);
};

/// The player's own code, and a field for a friend's until one has been entered.
class InviteCodeLayer : public TitledLayer {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void updateBg();
  void onBtnCommit();

  Elements input_;
};

/// The player's share of what the friends have paid.
class InviteBonusLayer : public TitledLayer {
 public:
  bool init() override;
  void layout();

 private:
  void onBtnReceivce();
};

/// The link to download the game, to copy or to scan.
class InviteQuickMarkLayer : public TitledLayer {
 public:
  bool init() override;
};

}  // namespace kelvara

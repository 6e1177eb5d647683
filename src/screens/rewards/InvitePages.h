#pragma once

#include "ui/kit/ReturnLayer.h"

// The pages of the invitation screen. It shows the first two.

namespace kelvara {

/// For each level, the next reward for the friends who have reached it.
class InviteLevelLayer : public TitledLayer {
 public:
  InviteLevelLayer() : TitledLayer("tlt_invite_level") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void showContent();
  void onBtnReceive(int32_t level);
};

/// The player's own code, and a field for that of a friend until one was entered.
class InviteCodeLayer : public TitledLayer {
 public:
  InviteCodeLayer() : TitledLayer("tlt_invite_key") {}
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
  InviteBonusLayer() : TitledLayer("tlt_invite_level") {}
  bool init() override;
  void layout();

 private:
  void onBtnReceivce();
};

/// Where the game can be downloaded, to copy and to scan.
class InviteQuickMarkLayer : public TitledLayer {
 public:
  InviteQuickMarkLayer() : TitledLayer("tlt_invite_url") {}
  bool init() override;
};

}  // namespace kelvara

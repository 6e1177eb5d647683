#pragma once

#include <vector>

#include "screens/main/MainButtons.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

struct MessageReturnGetEventRewardInfo;
struct MessageReturnMainLayerRequest;

/// The player's home: the buttons to all that the bottom frame doesn't lead to, and their badges.
/// They wait beside the screen until the server has told which events are open.
class MainLayer : public ScreenLayer {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;

  /// Marks the strategies that the pieces held would make.
  void refreshCanExchangeNumber();

 private:
  struct Entrance {
    const MainButton* row;
    GameButton* button;          // a child
    Label* countdown = nullptr;  // its child
  };

  std::vector<Entrance> addButtons(std::span<const MainButton> rows, const char* family);
  /// Null for a button that the player doesn't have.
  GameButton* button(MainButton::Name name) const;
  void onClick(const MainButton& row);

  void stopAnimate();
  /// Slides the buttons in, once in a visit.
  void startAnimate();
  void showBadges();
  void showRewardBadge();
  void initTutorial();
  void execEvent(float dt);
  void checkRewardLogin();

  void askForNews();
  void onWebMainLayerNotify(const MessageReturnMainLayerRequest& reply);
  void onWebActivityInfo(const MessageReturnGetEventRewardInfo& reply);
  void checkPurchase();

  std::vector<Entrance> bottom_, top_;
  QuickEventShow events_;  // as they ran at the entry
  bool slidIn_ = false, observesPurchases_ = false;
  PopupSlot<Node> loginReward_, chat_;
};

}  // namespace kelvara

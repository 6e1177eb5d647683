#pragma once

#include <map>
#include <vector>

#include "model/RewardEvent.h"
#include "screens/main/MainButtons.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

struct MessageReturnGetEventRewardInfo;
struct MessageReturnMainLayerRequest;

/// The main screen: buttons, with badges, to everything that the bottom frame doesn't lead to. They
/// wait outside the screen until the server has said which events are open.
class MainLayer : public ScreenLayer {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;

  /// Shows how many strategies the player has enough pieces for.
  void refreshCanExchangeNumber();

 private:
  struct Entrance {
    const MainButton* row;
    GameButton* button;          // a child
    Label* countdown = nullptr;  // its child
  };

  std::vector<Entrance> addButtons(std::span<const MainButton> rows, const char* family);
  GameButton* button(MainButton::Name name) const;
  void onClick(const MainButton& row);

  void stopAnimate();
  /// Slides the buttons in, once per visit.
  void startAnimate();
  void showBadges();
  void showRewardBadge();
  void initTutorial();
  /// Shows the buttons that the player has now, without gaps.
  void execEvent(float dt);
  /// False for the button of an event that isn't open.
  bool updateCountdown(Entrance& entrance) const;
  void checkRewardLogin();

  void askForNews();
  void onWebMainLayerNotify(const MessageReturnMainLayerRequest& reply);
  void onWebActivityInfo(const MessageReturnGetEventRewardInfo& reply);
  void checkPurchase();

  std::vector<Entrance> bottom_, top_;
  QuickEventShow events_;
  std::map<int32_t, EventReward> rewardEvents_;  // as the server last listed them
  bool slidIn_ = false, observesPurchases_ = false;
  PopupSlot<Node> loginReward_, chat_;
};

}  // namespace kelvara

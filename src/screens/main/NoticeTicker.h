#pragma once

#include "screens/main/NoticeQueue.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The line that scrolls through the bottom frame: the server's notices, or tips when there are
/// none. It polls for notices in the background, but only while the player is active.
class NoticeTicker : public ScreenLayer {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;

  /// Shows a notice next, instead of the one that was to follow.
  void setNotice(const Notice& notice);

 private:
  static constexpr float kPollPause = 120.1f;  // seconds

  void exec(float dt);
  void updateTips();
  void setTip(const std::string& text);
  void onClickTips(const std::string& link);
  void execNotice(float dt);
  void receive(const std::vector<Notice>& notices);

  NoticeQueue queue_;
  float sincePoll_ = kPollPause;
  bool mayPoll_ = true;
  float endX_ = 0;  // where the line has left the window; 0 without a line
  PopupSlot<Node> card_;
};

}  // namespace kelvara

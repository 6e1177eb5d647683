#pragma once

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The page on which a guild is founded, with a flag and a name.
class GuildCreateLayer : public ScreenLayer {
 public:
  bool init();

 private:
  void onBtnFlag();
  void onBtnCreate();

  int32_t flag_ = 1001;  // a card id
  PopupSlot<Node> picker_;
};

}  // namespace kelvara

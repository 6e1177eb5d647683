#pragma once

#include "screens/guild/GuildPage.h"

namespace kelvara {

class ShopCommonLayer;

/// Hosts the guild's shop while the guild screen is open.
class GuildShopLayer : public GuildPage {
 public:
  void onEnter() override;
  void onExit() override;
  void layout() override;

 private:
  ShopCommonLayer* shop_ = nullptr;  // a child
};

}  // namespace kelvara

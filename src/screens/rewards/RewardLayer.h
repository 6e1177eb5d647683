#pragma once

#include <vector>

#include "ui/widgets/TabbedLayer.h"

namespace kelvara {

class RewardPage;

/// Where the permanent rewards are claimed. It opens on the first page that has something to claim.
class RewardLayer : public TabbedLayer {
 public:
  RewardLayer() : TabbedLayer(LayerId::Reward, LayerId::Main) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void add(RewardPage* page, const char* labelKey);
  /// Puts a dot on every tab with something to claim. Returns the first of them, or -1.
  int initNotification();

  std::vector<RewardPage*> rewardPages_;
  Elements dots_;
  PopupSlot<Node> calendar_;
};

}  // namespace kelvara

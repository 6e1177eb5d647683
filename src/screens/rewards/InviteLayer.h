#pragma once

#include "ui/widgets/TabbedLayer.h"

namespace kelvara {

/// What the player gets for inviting friends, and the invitation codes.
class InviteLayer : public TabbedLayer {
 public:
  InviteLayer() : TabbedLayer(LayerId::Invite, LayerId::Menu) {}
  bool init() override;
  void onEnter() override;
};

}  // namespace kelvara

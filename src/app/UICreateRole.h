#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Asks a player without a role to name one, then starts the first battle. It can't be closed.
class UICreateRole : public ModalLayer {
 public:
  bool init();

 private:
  void onMask() override {}
  void onBtnConfirm();
};

}  // namespace kelvara

#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// A player without a role names one, and goes on to the first battle. There is no other way out.
class UICreateRole : public ModalLayer {
 public:
  bool init();

 private:
  void onMask() override {}
  void onBtnConfirm();
};

}  // namespace kelvara

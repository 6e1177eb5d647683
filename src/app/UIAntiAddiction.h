#pragma once

#include <functional>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Asks for the name and the number of an adult's identity card, and stays until the agent server
/// has verified them. The third failure restarts the game.
class UIAntiAddiction : public ModalLayer {
 public:
  static UIAntiAddiction* create(std::function<void()> verified) {
    return make<UIAntiAddiction>(std::move(verified));
  }
  bool init(std::function<void()> verified);

 private:
  void onMask() override {}
  void onBtnConfirm();
  void onReply(const std::string& body);

  std::function<void()> verified_;
  int failures_ = 0;
};

}  // namespace kelvara

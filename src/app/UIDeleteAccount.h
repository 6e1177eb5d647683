#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Explains what deleting the account means, and asks a player who agrees for the password.
class UIDeleteAccount : public ModalLayer {
 public:
  bool init();
};

/// Takes the password, has the account deleted and starts the game over.
class UIDeleteAccountConfirm : public ModalLayer {
 public:
  bool init();

 private:
  void onBtnConfirm();
  void onDeleteAccountResponse(const std::string& body);
};

}  // namespace kelvara

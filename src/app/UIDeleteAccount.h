#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Tells what the deletion of the account means; a player who agrees is asked for the password.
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

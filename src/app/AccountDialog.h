#pragma once

#include <functional>

#include "model/SocialRecords.h"
#include "ui/kit/PopupSlot.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// Asks for the name and the password of an account, to log in or to make a new one.
class AccountDialog : public ScreenLayer {
 public:
  enum Kind {
    Login,
    Remembered,  // a login that offers the accounts of this device
    Register,
    Bind,  // a registration that keeps the guest's role
  };
  /// `confirmed` hears only what meets the rules; `switched` that the player wants the other
  /// dialog.
  bool init(Kind kind, std::function<void(const Account&)> confirmed,
            std::function<void()> switched);

  void closeAccountList() { accounts_.close(); }
  bool registers() const { return kind_ == Register || kind_ == Bind; }

 private:
  void onConfirm();
  void onBtnSwitchAccount();
  void fillIn(const Account& account);

  Kind kind_ = Login;
  std::function<void(const Account&)> confirmed_;

  PopupSlot<Node> accounts_;
};

}  // namespace kelvara

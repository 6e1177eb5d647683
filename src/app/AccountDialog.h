#pragma once

#include <functional>

#include "model/SocialRecords.h"
#include "ui/kit/PopupSlot.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// Asks for an account's name and password, to log in or to register.
class AccountDialog : public ScreenLayer {
 public:
  enum Kind {
    Login,
    Remembered,  // a login that offers the accounts of this device
    Register,
    Bind,  // a registration that keeps the guest's role
  };
  /// `confirmed` is only called with input that meets the rules. `switched` is called when the
  /// player wants to register instead of logging in, or the reverse.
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

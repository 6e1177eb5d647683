#pragma once

#include "model/SocialRecords.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// One mail, whose id is the parameter, with what is attached to it.
class MailDetailLayer : public ReturnLayer {
 public:
  MailDetailLayer() : ReturnLayer(LayerId::MailDetail, LayerId::Mail, "tlt_mail") {}
  /// BACK from the recharge screen passes no parameter: the mail stays the same.
  void setParam(const ScreenParam& param) override {
    if (param != ScreenParam{}) param_ = param;
  }
  ScreenParam getParam() const override { return param_; }
  void onEnter() override;
  void onExit() override;

 private:
  void updateMailDetail();
  void showButtons(const Mail& mail);
  void showAttachment(const GeneralRewards& attachment);
  void markRead();
  void onReceive();
  void onDelete();
  /// Null when the player has no such mail (any more).
  Mail* mail() const;

  ScreenParam param_;
};

}  // namespace kelvara

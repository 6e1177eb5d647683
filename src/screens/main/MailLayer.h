#pragma once

#include "model/SocialRecords.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The player's mailbox.
class MailLayer : public ReturnLayer {
 public:
  MailLayer() : ReturnLayer(LayerId::Mail, LayerId::Main, "tlt_mail") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void fetch();
  void updateMail();
  void receiveAll();

  CellList::Place place_ = CellList::ToTop;  // where the next `fill` leaves the list
};

/// When it was sent, as list and detail show it.
std::string sendingTime(const Mail& mail);

}  // namespace kelvara

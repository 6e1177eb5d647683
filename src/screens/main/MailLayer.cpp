#include "screens/main/MailLayer.h"

#include <utility>

#include "model/Player.h"
#include "net/messages/MailMessages.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Mails, ReceiveAll, Envelope, Time, Subject, Open };

constexpr auto kScreen = table(list(Mails, {18, 180}, {604, 548}, {.cell = {604, 139}}).noBounce(),
                               cornerButton(ReceiveAll, "MAIL_RECEIVE_ALL").z(2));

constexpr auto kRow = shadowed(
    kBlack, picture("UI/ActivityMenu/img_paper604X134.png", {0, 3})
                .anchor({0, 0})
                .holding(picture(Envelope, {70, 67.5f}), text(Time, 18, {145, 40}).anchor({0, 0}),
                         text(Subject, 22, {145, 75}).anchor({0, 0}).fit({250, 36}),
                         button(Open, "MAIL_BTN", {500, 67})
                             .look("UI/Common/btn_h57L_blue.png", "UI/Common/btn_h57LG.png")
                             .textSize(28)
                             .inList()));

std::vector<Mail>& mails() { return role().mails; }

void showRow(Elements& row, const Mail& mail) {
  row.setPicture(Envelope, mail.state == Mail::kUnread ? "UI/Common/img_mail.png"
                                                       : "UI/Common/img_mail_open.png");
  row.setText(Time, sendingTime(mail));
  row.setText(Subject, mail.title);
  row.onClick(Open, [&mail] { UICommon::enterLayer(LayerId::Mail, LayerId::MailDetail, mail.id); });
}

}  // namespace

std::string sendingTime(const Mail& mail) {
  return str("MAILTIME", mail.time.month, mail.time.day, mail.time.hour, mail.time.minute);
}

bool MailLayer::init() {
  elements_.build(this, kScreen);
  elements_.onClick(ReceiveAll, [this] {
    if (!mails().empty())
      UICommon::ask(str("MAIL_RECEIVE_ALL_CONFIRM"), this, [this] { receiveAll(); });
  });
  return true;
}

void MailLayer::onEnter() {
  ReturnLayer::onEnter();
  if (std::exchange(client().notices.mailNeedsFetch, false))
    fetch();
  else
    updateMail();
}

void MailLayer::onExit() {
  elements_.list(Mails)->clear();
  ReturnLayer::onExit();
}

void MailLayer::fetch() {
  send(MessageGetMail{}, this, [this](auto& reply) {
    mails() = reply.mails;
    place_ = CellList::ToTop;
    updateMail();
  });
}

void MailLayer::updateMail() {
  if (isOnStage())
    elements_.fill(Mails, mails(), kRow, showRow, std::exchange(place_, CellList::Keep));
}

void MailLayer::receiveAll() {
  send(MessageReceiveAllMails{}, this, [this](auto& reply) {
    Overlays::grantRewards(reply.base, reply.rewards, RewardOccasion::AllMails);
    mails() = reply.mails;
    updateMail();
  });
}

}  // namespace kelvara

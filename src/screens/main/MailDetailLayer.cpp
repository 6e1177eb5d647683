#include "screens/main/MailDetailLayer.h"

#include <algorithm>
#include <cmath>

#include "model/Player.h"
#include "net/messages/MailMessages.h"
#include "screens/main/MailLayer.h"
#include "ui/kit/Send.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id { Subject, Time, Scroll, Body, Delete, Receive, Panel, Icons };

constexpr Element action(Id id, const char* key) {
  return button(id, key, {530, 205}).look("UI/Common/btn_h57L_blue.png");
}

constexpr auto kScreen = shadowed(
    kBlack, table(picture("UI/Common/img_paper588X300.png", {320, 565})
                      .holding(text(Subject, 25, {294, 233}).fit({260, 36}).colour(kGold),
                               text(Time, 16, {490, 225}),
                               list(Scroll, {40, 23}, {510, 180})
                                   .noBounce()
                                   .holding(text(Body, 22, {5, 0}).anchor({0, 0}).wrap({500, 0}))),
                  picture("UI/Common/img_line303X2.png", {320, 627}),
                  action(Delete, "MAIL_DELETE").spends(), action(Receive, "MAIL_RECEIVE").hidden(),
                  frame("UI/Common/img_cntBg9.png", {320, 340}, {580, 140}).id(Panel).hidden(),
                  group(Icons, {325, 390})));

constexpr float kTextMargin = 5;

}  // namespace

Mail* MailDetailLayer::mail() const {
  const auto* id = std::get_if<int64_t>(&param_);
  return id ? role().getMail(*id) : nullptr;
}

void MailDetailLayer::onEnter() {
  ReturnLayer::onEnter();
  elements_.build(this, kScreen);
  elements_.onClick(Receive, [this] { onReceive(); });
  elements_.onClick(Delete, [this] { onDelete(); });
  if (mail() && mail()->state == Mail::kUnread) markRead();
  updateMailDetail();
}

void MailDetailLayer::onExit() {
  elements_.clear();
  ReturnLayer::onExit();
}

void MailDetailLayer::updateMailDetail() {
  const Mail* shown = mail();
  if (!shown || !isOnStage()) return;
  showButtons(*shown);
  elements_.setText(Subject, shown->title);
  elements_.setText(Time, sendingTime(*shown));
  elements_.setText(Body, shown->text);
  const float height = elements_[Body]->contentSize().height;
  CellList* scroll = elements_.list(Scroll);
  scroll->setContentHeight(std::trunc(height + 2 * kTextMargin));
  elements_[Body]->setPositionY(scroll->contentSize().height - height - kTextMargin);
  showAttachment(shown->attachment);
}

void MailDetailLayer::showButtons(const Mail& mail) {
  elements_.setVisible(Receive, mail.canReceive());
  elements_.setVisible(Delete, !mail.canReceive());
}

void MailDetailLayer::showAttachment(const GeneralRewards& attachment) {
  elements_.put(Icons, nullptr);
  if (!attachment.items.empty()) elements_.setVisible(Panel, true);
  addRewardRow(elements_[Icons], attachment, {.popupParent = this, .touchPriority = 0});
}

void MailDetailLayer::markRead() {
  send(MessageReadMail{mail()->id}, this, [this](auto& reply) {
    Mail* read = mail();
    if (!read || read->id != reply.mail) return;
    read->state = reply.state;
    if (isOnStage()) showButtons(*read);
  });
}

void MailDetailLayer::onReceive() {
  if (!mail()) return;
  send(MessageReceiveMail{mail()->id}, this, [this](auto& reply) {
    Mail* received = mail();
    if (!received || received->id != reply.mail) return;
    received->state = reply.state;
    received->clearAttachment();
    Overlays::grantRewards(reply.base, reply.rewards);
    updateMailDetail();
  });
}

void MailDetailLayer::onDelete() {
  if (!mail()) return;
  send(MessageDeleteMail{mail()->id}, this, [this](auto& reply) {
    if (!mail() || mail()->id != reply.mail) return;
    role().removeMail(reply.mail);
    if (isOnStage() && !UICommon::isLeaving())
      UICommon::enterLayer(LayerId::MailDetail, LayerId::Mail);
  });
}

}  // namespace kelvara

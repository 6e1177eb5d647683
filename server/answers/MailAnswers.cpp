#include <algorithm>

#include "net/messages/MailMessages.h"
#include "server/Answers.h"
#include "server/Gossip.h"

namespace kelvara {

namespace {

GeneralRewardsReturn takeAttachment(GameWorld& world, Mail& mail) {
  mail.state = Mail::kReceived;
  return grant(world, std::exchange(mail.attachment, {}));
}

void listMails(GameWorld& world, const MessageGetMail&, MessageReturnGetMail& reply) {
  reply.mails = world.role().mails;
}

void readMail(GameWorld& world, const MessageReadMail& request, MessageReturnReadMail& reply) {
  Mail* mail = world.role().getMail(request.mail);
  if (!mail) refuse("E_MAIL_NOT_FOUND"_code);
  mail->state = std::max(mail->state, Mail::kRead);
  reply = {mail->id, mail->state};
}

void receiveMail(GameWorld& world, const MessageReceiveMail& request,
                 MessageReturnReceiveMail& reply) {
  Mail* mail = world.role().getMail(request.mail);
  if (!mail) refuse("E_MAIL_NOT_FOUND"_code);
  if (!mail->canReceive()) refuse("E_MAIL_ATTACHMENT_NOT_FOUND"_code);
  const GeneralRewardsReturn rewards = takeAttachment(world, *mail);
  reply = {mail->id, mail->state, rewards};
}

void receiveAll(GameWorld& world, const MessageReceiveAllMails&,
                MessageReturnReceiveAllMails& reply) {
  for (Mail& mail : world.role().mails)
    if (mail.canReceive()) reply.rewards.add(takeAttachment(world, mail));
  reply.mails = world.role().mails;
}

void deleteMail(GameWorld& world, const MessageDeleteMail& request,
                MessageReturnDeleteMail& reply) {
  if (!world.role().getMail(request.mail)) refuse("E_MAIL_NOT_FOUND"_code);
  world.role().removeMail(request.mail);
  reply.mail = request.mail;
}

void listNotices(GameWorld& world, const MessageGetNotice&, MessageReturnGetNotice& reply) {
  reply.notices = world.state<Gossip>().notices;
}

void chat(GameWorld& world, const MessageChatRequest& request, MessageReturnChatRequest& reply) {
  Gossip& gossip = world.state<Gossip>();
  if (request.action == MessageChatRequest::Send) {
    const RoleBase& sender = world.base();  // not whoever the line names
    gossip.say({.name = sender.name,
                .playerId = sender.playerId,
                .icon = sender.headIcon,
                .text = request.line.text,
                .filtered = request.line.filtered},
               world.now());
  }
  reply.lines = gossip.chat;
}

const Answers kAnswers{answer<listMails>,  answer<readMail>,   answer<receiveMail>,
                       answer<receiveAll>, answer<deleteMail>, answer<listNotices>,
                       answer<chat>};

}  // namespace

}  // namespace kelvara

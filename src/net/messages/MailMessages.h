#pragma once

#include "model/SocialRecords.h"
#include "net/messages/SharedReplies.h"

// Mail, the notices of the ticker, and the chat.

namespace kelvara {

struct MessageReturnGetMail {
  static constexpr int32_t typeId = 311;
  std::vector<Mail> mails;
};
struct MessageGetMail {
  static constexpr int32_t typeId = 310;
  using Reply = MessageReturnGetMail;
};

struct MessageReturnReceiveMail {
  static constexpr int32_t typeId = 313;
  int64_t mail = 0;
  int32_t state = 0;  // `Mail::state` from now on
  GeneralRewardsReturn rewards;
  RoleBase base;
};
/// Claims the attachment of a mail.
struct MessageReceiveMail {
  static constexpr int32_t typeId = 312;
  using Reply = MessageReturnReceiveMail;
  int64_t mail = 0;
};

struct MessageReturnReadMail {
  static constexpr int32_t typeId = 315;
  int64_t mail = 0;
  int32_t state = 0;
};
struct MessageReadMail {
  static constexpr int32_t typeId = 314;
  using Reply = MessageReturnReadMail;
  int64_t mail = 0;
};

struct MessageReturnDeleteMail {
  static constexpr int32_t typeId = 317;
  int64_t mail = 0;
};
struct MessageDeleteMail {
  static constexpr int32_t typeId = 316;
  using Reply = MessageReturnDeleteMail;
  int64_t mail = 0;
};

struct MessageReturnReceiveAllMails {
  static constexpr int32_t typeId = 319;
  RoleBase base;
  std::vector<Mail> mails;
  GeneralRewardsReturn rewards;
};
struct MessageReceiveAllMails {
  static constexpr int32_t typeId = 318;
  using Reply = MessageReturnReceiveAllMails;
};

struct MessageReturnGetNotice {
  static constexpr int32_t typeId = 51;
  std::vector<Notice> notices;
};
struct MessageGetNotice {
  static constexpr int32_t typeId = 50;
  using Reply = MessageReturnGetNotice;
};

struct MessageReturnChatRequest {
  static constexpr int32_t typeId = 913;
  std::vector<ChatMessage> lines;
};
struct MessageChatRequest {
  static constexpr int32_t typeId = 912;
  using Reply = MessageReturnChatRequest;
  enum Action : int32_t { Fetch, Send };
  Action action = Fetch;
  ChatMessage line;  // to send
};

using MailMessages = Types<MessageGetMail, MessageReceiveMail, MessageReadMail, MessageDeleteMail,
                           MessageReceiveAllMails, MessageGetNotice, MessageChatRequest>;

}  // namespace kelvara

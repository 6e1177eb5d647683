#include "net/messages/AccountMessages.h"
#include "net/messages/GuildMessages.h"
#include "net/messages/InviteMessages.h"
#include "net/messages/MailMessages.h"
#include "net/messages/MainMessages.h"
#include "tests/net/MessageKinds.h"

namespace kelvara {

INSTANTIATE_TEST_SUITE_P(Player, EveryMessage,
                         testing::Values(kindsOf(AccountMessages{}), kindsOf(GuildMessages{}),
                                         kindsOf(InviteMessages{}), kindsOf(MailMessages{}),
                                         kindsOf(MainMessages{})));

}  // namespace kelvara

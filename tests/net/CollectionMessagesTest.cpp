#include "net/messages/BlessMessages.h"
#include "net/messages/CardMessages.h"
#include "net/messages/DeckMessages.h"
#include "net/messages/PurchaseMessages.h"
#include "net/messages/RewardMessages.h"
#include "net/messages/ShopMessages.h"
#include "tests/net/MessageKinds.h"

namespace kelvara {

INSTANTIATE_TEST_SUITE_P(Collection, EveryMessage,
                         testing::Values(kindsOf(BlessMessages{}), kindsOf(CardMessages{}),
                                         kindsOf(DeckMessages{}), kindsOf(PurchaseMessages{}),
                                         kindsOf(RewardMessages{}), kindsOf(ShopMessages{})));

}  // namespace kelvara

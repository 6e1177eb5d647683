#include "net/messages/ArenaMessages.h"
#include "net/messages/BattleMessages.h"
#include "net/messages/BossMessages.h"
#include "net/messages/CampaignMessages.h"
#include "net/messages/ReplayMessages.h"
#include "net/messages/SmashRogMessages.h"
#include "net/messages/TowerMessages.h"
#include "tests/net/MessageKinds.h"

namespace kelvara {

INSTANTIATE_TEST_SUITE_P(Fight, EveryMessage,
                         testing::Values(kindsOf(ArenaMessages{}), kindsOf(BattleMessages{}),
                                         kindsOf(BossMessages{}), kindsOf(CampaignMessages{}),
                                         kindsOf(ReplayMessages{}), kindsOf(SmashRogMessages{}),
                                         kindsOf(TowerMessages{})));

}  // namespace kelvara

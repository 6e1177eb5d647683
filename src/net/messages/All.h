#pragma once

#include "net/messages/AccountMessages.h"
#include "net/messages/ArenaMessages.h"
#include "net/messages/BattleMessages.h"
#include "net/messages/BlessMessages.h"
#include "net/messages/BossMessages.h"
#include "net/messages/CampaignMessages.h"
#include "net/messages/CardMessages.h"
#include "net/messages/DeckMessages.h"
#include "net/messages/GuildMessages.h"
#include "net/messages/InviteMessages.h"
#include "net/messages/MailMessages.h"
#include "net/messages/MainMessages.h"
#include "net/messages/PurchaseMessages.h"
#include "net/messages/ReplayMessages.h"
#include "net/messages/RewardMessages.h"
#include "net/messages/ShopMessages.h"
#include "net/messages/SmashRogMessages.h"
#include "net/messages/TowerMessages.h"

// All requests of the protocol. Each names its reply, so these are covered too.

namespace kelvara {

using AllMessages =
    decltype(AccountMessages{} + ArenaMessages{} + BattleMessages{} + BlessMessages{} +
             BossMessages{} + CampaignMessages{} + CardMessages{} + DeckMessages{} +
             GuildMessages{} + InviteMessages{} + MailMessages{} + MainMessages{} +
             PurchaseMessages{} + ReplayMessages{} + RewardMessages{} + ShopMessages{} +
             SmashRogMessages{} + TowerMessages{});

}  // namespace kelvara

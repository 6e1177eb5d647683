#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "base/DateTime.h"
#include "model/Deck.h"

namespace kelvara {

struct VipConfig;

/// The player's account: identity, levels, currencies, energies, counters. Nearly every reply that
/// changes one of them carries a fresh record.
struct RoleBase {
  std::string account;
  std::string name;
  int32_t playerId = 0;

  int32_t vipLevel = 0;
  int32_t level = 0, exp = 0;
  int32_t headIcon = 0;  // configuration of the card on the portrait
  int32_t hp = 0;        // in battle
  int32_t deckCost = 0;  // limit on the total cost of a deck's cards
  int32_t deckSlots = 0;

  int32_t gold = 0;
  int32_t money = 0;  // rubies
  int32_t honor = 0;
  int32_t token = 0;
  int32_t tiger = 0, jade = 0, dragon = 0;  // currencies of the boss, weekend and expedition shops
  int32_t crystal = 0;
  int32_t apPill = 0, ppPill = 0;

  int16_t ap = 0;
  int32_t pp = 0;
  DateTime apTime, ppTime;                 // when the last point regenerated
  DateTime apBuyTime, ppBuyTime;           // when the last refill was bought
  int32_t apBuyCount = 0, ppBuyCount = 0;  // refills bought on that day

  DateTime createTime;
  DateTime monthCardEnd, seasonCardEnd;
  DateTime arenaRefreshTime;  // when the player can fight in the arena again

  int32_t tutorialProgress = 0;
  int32_t firstBattle = 0;  // 0 until the scripted battle of a new player was entered
  int32_t totalLoginDays = 0;
  int32_t loginDays = 0;  // this month

  int32_t towerFloor = 0, towerTopFloor = 0;
  int32_t towerResetCount = 0;  // on the day of the last reset
  DateTime towerResetTime;
  int32_t guildInstanceChances = 0;
  int32_t guildInstanceResetCount = 0;  // selects the price of the next refill

  int16_t extraCardBag = 0;    // slots beyond those of the VIP level
  int32_t extraDeckCount = 0;  // beyond the four free ones
  int32_t vipRecharge = 0;     // a tenth of the rubies recharged
  int32_t hideVip = 0;
  int32_t inviteEntered = 0;  // not 0 once another player's code was entered
  int32_t botState = 0;
  int32_t moneyCardDraws = 0;
  int32_t blessValue = 0;

  // For the server only, kept as received.
  int32_t misc1 = 0, misc2 = 0, misc4 = 0;
  std::string miscText;
  DateTime miscTime1, miscTime2, miscTime3, miscTime4;

  /// How many decks the player may use.
  int32_t deckCount() const { return 4 + std::clamp(extraDeckCount, 0, 36); }
  /// How many slots of each deck the player may use.
  int32_t openSlots() const { return std::clamp(deckSlots, 0, kDeckSlots); }

  static bool fields(auto& self, auto& io) {
    return io(self.account, self.playerId, self.name, self.vipLevel, self.level, self.headIcon,
              self.exp, self.hp, self.deckCost, self.deckSlots, self.gold, self.money, self.honor,
              self.misc1, self.apPill, self.token, self.extraCardBag, self.ap, self.apTime,
              self.apBuyTime, self.apBuyCount, self.createTime, self.monthCardEnd,
              self.seasonCardEnd, self.miscTime1, self.arenaRefreshTime, self.tutorialProgress,
              self.totalLoginDays, self.loginDays, self.firstBattle, self.botState, self.misc4,
              self.vipRecharge, self.inviteEntered, self.moneyCardDraws, self.pp, self.ppTime,
              self.ppBuyTime, self.ppBuyCount, self.ppPill, self.miscText, self.misc2,
              self.towerFloor, self.towerTopFloor, self.towerResetCount, self.towerResetTime,
              self.miscTime2, self.guildInstanceChances, self.miscTime3,
              self.guildInstanceResetCount, self.extraDeckCount, self.tiger, self.jade, self.dragon,
              self.crystal, self.hideVip, self.blessValue, self.miscTime4);
  }
  bool operator==(const RoleBase&) const = default;
};

/// What the player's VIP level allows.
const VipConfig& vipOf(const RoleBase& player);

}  // namespace kelvara

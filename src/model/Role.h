#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "model/ActivityRecords.h"
#include "model/Card.h"
#include "model/Deck.h"
#include "model/Items.h"
#include "model/ModeInfo.h"
#include "model/Progress.h"
#include "model/RoleBase.h"
#include "model/SocialRecords.h"

namespace kelvara {

/// The player's whole state, as the server sends it at login.
struct Role {
  RoleBase base;
  DeckInfo decks;

  PVPEventInfo pvpEvent;
  BossEventInfo bossEvent;
  GuildBossEventInfo guildBossEvent;
  ExpeditionInfo expedition;
  SmashInfo smash;
  RogInfo rog;
  PlayerActivityInfo activity;
  PlayerInviteInfo invite;
  EntireCompeteInfo entireCompete;
  std::map<int32_t, DailyRankInfo> dailyRanks;  // by kind of arena

  std::map<int64_t, Card> cards;           // by unique id
  std::map<int64_t, Strategy> strategies;  // by unique id
  std::map<int32_t, StrategyPiece> strategyPieces;
  std::map<int32_t, CardPiece> cardPieces;
  std::map<int32_t, CardEvolvePill> evolvePills;
  std::map<int32_t, FestivalMoney> festivalMoney;
  std::map<int32_t, InscriptionInfo> inscriptions;
  std::map<int32_t, RuneInfo> runes;
  std::map<int32_t, SkinInfo> skins;
  std::set<int32_t> guideCards;  // every card configuration ever owned

  std::map<int32_t, LevelProcess> levelProgress;
  std::map<int32_t, CampaignProcess> campaignProgress;
  std::map<int32_t, DailyEventProcess> dailyEventProgress;
  std::map<int32_t, PlayerVipLevelProcess> vipLevelProgress;
  std::map<std::string, int32_t> payCounts;  // purchases by product
  std::map<int32_t, Progress> rewardProgress;
  std::vector<EventRewardProgress> eventRewardProgress;
  std::vector<Mail> mails;

  // For what the player doesn't have, these return an all-zero card, 0 or null.
  Card getCard(int64_t uid) const;
  int32_t getPayCount(const std::string& productId) const;
  const Progress* getRewardProgress(int32_t id) const;
  const EventRewardProgress* getEventRewardProgress(int32_t id) const;
  const PlayerVipLevelProcess* getVipLevelProcess(int32_t id) const;
  const DailyRankInfo* getCompeteInfo(int32_t kind) const;
  const Mail* getMail(int64_t id) const;

  void updateGuideCard(int32_t cardId) { guideCards.insert(cardId); }
  void setVipLevelProcess(const PlayerVipLevelProcess& progress);
  void setCompeteInfo(int32_t kind, const DailyRankInfo& info) { dailyRanks[kind] = info; }
  Mail* getMail(int64_t id);
  /// Removes only the first mail with that id.
  void removeMail(int64_t id);
  int32_t calcMailUnreadCount() const;

  static bool fields(auto& self, auto& io) {
    return io(self.base, self.decks, self.pvpEvent, self.bossEvent, self.guildBossEvent,
              self.expedition, self.smash, self.rog, self.activity, self.invite, self.entireCompete,
              self.cards, self.strategies, self.strategyPieces, self.cardPieces, self.evolvePills,
              self.festivalMoney, self.inscriptions, self.runes, self.skins, self.levelProgress,
              self.campaignProgress, self.dailyEventProgress, self.payCounts, self.guideCards,
              self.mails, self.rewardProgress, self.eventRewardProgress, self.vipLevelProgress,
              self.dailyRanks);
  }
  bool operator==(const Role&) const = default;
};

/// The player's cards with these unique ids, in this order. Skips 0 and cards no longer owned.
std::vector<Card> heldCards(const Role& role, const std::vector<int64_t>& uids);

}  // namespace kelvara

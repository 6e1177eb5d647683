#include "model/ModeInfo.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/BossConfig.h"
#include "config/Tables.h"

namespace kelvara {
namespace {

/// Resets a record except for the named members.
template <class Record, class... Members>
void clearAllBut(Record& record, Members... kept) {
  Record fresh;
  ((fresh.*kept = std::move(record.*kept)), ...);
  record = std::move(fresh);
}

float pointsFactor(const BossShowInfo& boss, const std::vector<Card>& cards) {
  const float each = static_cast<float>(boss.effectParam) / 100;
  float factor = 1;
  const auto addFor = [&](int64_t times) {
    for (; times > 0; --times) factor += each;
  };
  for (const Card& card : cards) {
    addFor(std::ranges::count(boss.specialCards, card.id));
    addFor(std::ranges::count(boss.specialForces, card.getCountry()));
    addFor(boss.specialSex == (card.isFemale() ? 1 : 2));
  }
  return factor;
}

}  // namespace

bool RogInfo::haveRogCards(int32_t cardId) const { return findBy(cards, &Card::id, cardId); }

bool RogInfo::getRogCardInfo(int32_t cardId, Card& card) const {
  const Card* lent = findBy(cards, &Card::id, cardId);
  if (lent) card = *lent;
  return lent;
}

bool RogInfo::getRogStrategyInfo(int32_t strategyId, Strategy& strategy) const {
  if (!tables().getStrategyConfig(strategyId)) return false;
  strategy.id = strategyId;
  strategy.level = tables().getStrategyMaxLevel();
  return true;
}

std::vector<Card> RogInfo::cardsOf(const Deck& deck) const {
  std::vector<Card> found;
  for (const int64_t id : deck.cards)
    if (const Card* card = findBy(cards, &Card::id, id)) found.push_back(*card);
  return found;
}

Strategy RogInfo::getPlayerCurrentStrategyInfo() const {
  Strategy strategy;
  getRogStrategyInfo(static_cast<int32_t>(getPlayerCurrentDeck().strategy), strategy);
  return strategy;
}

bool EntireCompeteInfo::IsDeckEmpty() const { return std::ranges::all_of(decks, &Deck::isEmpty); }

void DailyRankInfo::clear() { clearAllBut(*this, &DailyRankInfo::rewardKey); }

int32_t DailyRankInfo::getBattlePlayerPts(int32_t index) const {
  return index >= 0 && index < std::ssize(points) ? points[index] : 0;
}

const BattlePlayerInfo& DailyRankInfo::getBattlePlayerInfo(int32_t index) const {
  static const BattlePlayerInfo nobody;
  return index >= 0 && index < getOpponentCount() ? opponents[index] : nobody;
}

float PVPEventInfo::calcPtsParam(int32_t combo) {
  return std::min(1 + 0.05f * static_cast<float>(combo - 1), 1.5f);
}

int32_t PVPEventInfo::calcPts(const BattlePlayerInfo& opponent) {
  return opponent.calcPower() / 30 + 400;
}

void BossEventInfo::clear() { clearAllBut(*this, &BossEventInfo::highScore); }

float BossEventInfo::calcPtsParam(const BattlePlayerInfo& deck, int32_t bossId) {
  BossShowInfo boss;
  BossShowInfoManager::instance().getBossShowInfo(bossId, boss);
  return pointsFactor(boss, deck.cards);
}

void GuildBossEventInfo::clear() {
  clearAllBut(*this, &GuildBossEventInfo::guildPoints, &GuildBossEventInfo::serverWord3,
              &GuildBossEventInfo::boss);
}

float GuildBossEventInfo::CalcPtsParam(const BattlePlayerInfo& deck, int32_t bossId) {
  BossShowInfo boss;
  BossShowInfoManager::instance().getGuildBossShowInfo(bossId, boss);
  return pointsFactor(boss, deck.cards);
}

void ExpeditionInfo::clear() { clearAllBut(*this, &ExpeditionInfo::decks); }

bool ExpeditionInfo::getCardAtkHP(int32_t cardId, float& attack, float& hp) const {
  const Card* wounded = findBy(woundedCards, &Card::id, cardId);
  if (!wounded) return false;
  attack = std::min(attack, wounded->attack);
  hp = std::min(hp, wounded->hp);
  return true;
}

void ExpeditionInfo::processPlayerCard(std::vector<Card>& cards) const {
  for (Card& card : cards) getCardAtkHP(card.id, card.attack, card.hp);
}

}  // namespace kelvara

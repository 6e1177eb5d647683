#include "screens/boss/BossRules.h"

#include "base/Lookup.h"

namespace kelvara {

namespace {

const char* deckRefusal(const std::vector<Card>& deck, const BossShowInfo& boss) {
  return BossShowInfoManager::checkDeck(deck, boss) ? nullptr : "E_BOSSEVENT_DECK_ERROR";
}

}  // namespace

BossStanding standingOf(const BossEventInfo& info) {
  return {.rank = info.rank,
          .chancesLeft = info.chancesLeft,
          .testCount = info.testCount,
          .points = info.points,
          .figure = info.highScore,
          .totalDamage = info.totalDamage};
}

BossStanding standingOf(const GuildBossEventInfo& info) {
  return {.rank = info.rank,
          .chancesLeft = info.chancesLeft,
          .testCount = info.testCount,
          .points = info.points,
          .figure = info.guildPoints,
          .guildBoss = info.boss};
}

int32_t shownBossId(const BossConfig& event) {
  const int32_t present = event.getNowBoss().bossid;
  return present != 0 ? present : event.getNextBoss().bossid;
}

bool hasRank(const BossStanding& standing, const BossConfig& event) {
  return standing.chancesLeft < event.maxfight && standing.rank >= 1;
}

int32_t testFightsLeft(const BossStanding& standing, const BossConfig& event) {
  return static_cast<int32_t>(event.testPrices.size()) - standing.testCount;
}

float partLeft(const BossInfo& boss) {
  if (boss.maxHp < 1 || boss.hp >= boss.maxHp) return 1;
  return static_cast<float>(boss.hp) / static_cast<float>(boss.maxHp);
}

const char* fightRefusal(const BossStanding& standing, const std::vector<Card>& deck,
                         const BossShowInfo& boss) {
  return standing.chancesLeft <= 0 ? "BOSSEVENT_NOT_ENOUGH_CHANCE" : deckRefusal(deck, boss);
}

const char* testFightRefusal(const BossStanding& standing, const std::vector<Card>& deck,
                             const BossShowInfo& boss, const BossConfig& event, int64_t money) {
  const int32_t* price = findAt(event.testPrices, standing.testCount);
  if (!price) return "E_BOSSEVENT_NOT_ENOUGH_FIGHTTEST";
  return money < *price ? "E_NOT_ENOUGH_MONEY" : deckRefusal(deck, boss);
}

}  // namespace kelvara

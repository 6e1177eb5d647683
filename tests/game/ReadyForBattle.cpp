#include "tests/game/ReadyForBattle.h"

#include "config/BossConfig.h"
#include "config/ExpeditionManager.h"
#include "config/SmashRog.h"
#include "server/Battles.h"
#include "server/Calendar.h"
#include "server/Guilds.h"

namespace kelvara {

namespace {

/// Up to four of the player's cards, each of which satisfies a rule.
std::vector<int64_t> cardsThat(const Role& role, auto keepsRule) {
  std::vector<int64_t> uids;
  for (const auto& [uid, card] : role.cards)
    if (uids.size() < 4 && keepsRule(std::vector{card})) uids.push_back(uid);
  return uids;
}

void prepare(GameWorld& world, BattleType::Code type) {
  Role& role = world.role();
  if (type == BattleType::Boss || type == BattleType::BossTest) {
    BossShowInfo boss;
    BossShowInfoManager::instance().getBossShowInfo(
        BossConfigManager::instance().config->getNowBoss().bossid, boss);
    role.decks.decks[0].cards = cardsThat(
        role, [&](const auto& cards) { return BossShowInfoManager::checkDeck(cards, boss); });
  } else if (type == BattleType::Expedition) {
    const auto& countries = ExpeditionManager::instance().getBattleFieldInfo(0)->countries;
    role.expedition.decks[0].cards = cardsThat(role, [&](const auto& cards) {
      return ExpeditionManager::checkDeckCardCountry(cards, countries);
    });
  } else if (type == BattleType::Smash) {
    role.smash.levelId = SmashManager::instance().randSmashId(0);
  } else if (type == BattleType::Rog) {
    role.rog.levelId = RogManager::instance().randRogId(0);
    lendDeck(role);
  } else if (type == BattleType::EntireCompete) {
    role.entireCompete.joined = 1;
  } else if (type >= BattleType::GuildBoss && type <= BattleType::GuildInstance) {
    joinGuild(world);
  }
}

}  // namespace

void readyForBattle(Game& game, BattleType::Code type) {
  if (type == BattleType::Weekend)
    game.setTime(5, 12);
  else if (type == BattleType::Boss || type == BattleType::BossTest)
    game.setTime(2, 12);
  else
    game.setTime(2, 19);  // the guild's boss is there, and every event that lasts for days
  game.arrange([type](GameWorld& world) { prepare(world, type); });

  ClientInfoManager& client = *game.player;
  client.guildInstance.value2 = game.server.with(weekOf);
  client.setCurrentBattleType(type);
  BattleLaunch& battle = client.battle;
  // Of the next four ids only the mode's own is set, so a request with the wrong one is refused.
  const auto firstOf = [type](auto... modes) { return ((type == modes) || ...) ? 1 : 0; };
  battle.levelId = firstOf(BattleType::Story);
  battle.vipStageId = firstOf(BattleType::VipStage);
  battle.guildInstanceLevel = firstOf(BattleType::GuildInstance);
  battle.guildBossId = firstOf(BattleType::GuildBoss, BattleType::GuildBossTest)
                           ? GuildBossConfigManager::instance().config->getNowBoss().bossid
                           : 0;
  battle.difficulty = 0;
  battle.campaignId = 1101;
  battle.expeditionLevel = 101;
  battle.smashLevelId = client.role.smash.levelId;
  battle.rogLevel = client.role.rog.levelId;
  battle.competeType = 1;
  battle.opponent = 2;
}

void lendDeck(Role& role) {
  if (!role.rog.cards.empty()) return;
  for (const int64_t uid : role.decks.decks[0].cards) {
    Card lent = role.getCard(uid);
    lent.uid = 0;
    role.rog.cards.push_back(lent);
    role.rog.decks[0].cards.push_back(lent.id);
  }
}

void makeMighty(GameWorld& world) {
  Role& role = world.role();
  for (auto& [uid, card] : role.cards) card.makeInfo(card.id, 90, 5);
  role.decks.decks[0].cards = {101, 102, 103, 104, 105, 106, 107, 108};
  role.base.hp = 50'000;
}

}  // namespace kelvara

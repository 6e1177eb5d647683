#include <set>

#include "config/CompeteConfig.h"
#include "config/PVPConfig.h"
#include "config/SmashRog.h"
#include "config/StageConfig.h"
#include "net/messages/ArenaMessages.h"
#include "net/messages/ReplayMessages.h"
#include "net/messages/SmashRogMessages.h"
#include "server/Battles.h"
#include "server/Guilds.h"
#include "server/Rivals.h"
#include "server/TimedEvents.h"
#include "tests/game/Directly.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/screens/battle/Battles.h"
#include "ui/scene/StartBattle.h"

namespace kelvara {
namespace {

/// Sends requests straight to the server, mostly without screens.
class ServerBattles : public testing::Test {
 protected:
  /// The reply; its result code is in `code`.
  template <class Request>
  typename Request::Reply ask(const Request& request) {
    const auto [result, reply] = askDirectly(game.server, request);
    code = result;
    return reply;
  }

  template <class Start>
  BattleOutcome play(const Start& start) {
    const auto reply = ask(start);
    EXPECT_EQ(code, 0) << "the server refuses request " << Start::typeId;
    return playOut(planBattle(start, reply, game.serverRole()));
  }

  template <class Start, class End>
  typename End::Reply fight(const Start& start, End end) {
    end.outcome = play(start);
    auto reply = ask(end);
    EXPECT_EQ(code, 0) << "the server refuses request " << End::typeId;
    return reply;
  }

  const BattleLaunch& ready(BattleType::Code type, bool mighty = true) {
    if (mighty) game.arrange(makeMighty);
    readyForBattle(game, type);
    return game.player->battle;
  }

  Game game;
  int32_t code = 0;
};

TEST_F(ServerBattles, ALevelCostsEnergyAndItsFirstVictoryGivesMore) {
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    world.role().levelProgress.clear();
    world.role().decks.decks[0].strategy = 201;
    world.base().tutorialProgress = 3;
  });
  ask(MessageBattleStart{.level = 2});
  EXPECT_EQ(code, "E_LEVEL_UNLOCK"_code);
  ask(MessageBattleStart{.level = 1, .difficulty = 1});
  EXPECT_EQ(code, "E_LEVEL_UNCOMPLETE"_code);

  const auto first = fight(MessageBattleStart{.level = 1}, MessageBattleEnd{.level = 1});
  EXPECT_EQ(first.base.ap, 55);
  EXPECT_EQ(first.base.tutorialProgress, 4);
  EXPECT_EQ(first.rewards.money, 5);
  EXPECT_THAT(first.progress.cleared, testing::ElementsAre(1, 0, 0));
  const auto second = fight(MessageBattleStart{.level = 1}, MessageBattleEnd{.level = 1});
  EXPECT_EQ(second.rewards.money, 0);
  EXPECT_GE(second.rewards.gold, 160);
  EXPECT_EQ(second.progress.chancesLeft, 8);
  EXPECT_EQ(ask(MessageGetStoryBattleReplay{1, 0}).replays.size(), 2u);
  EXPECT_EQ(ask(MessageGetStoryBattleReplay{1, 1}).replays.size(), 0u);

  game.arrange([](GameWorld& world) {
    joinGuild(world).guild.welfare = {0, 500, 2000};
    world.role().levelProgress[1].cleared = {1, 1, 1};
  });
  const auto asMember = fight(MessageBattleStart{.level = 1}, MessageBattleEnd{.level = 1});
  EXPECT_EQ(std::pair(asMember.rewards.goldRatio, asMember.rewards.expRatio),
            std::pair(1.1f, 1.15f));
  const auto explored = ask(MessageBattleExplore{.level = 1, .count = 4});
  EXPECT_EQ(explored.rewards.exp, 120) << "the reply gives the guild's 15% bonus separately";
  EXPECT_EQ(explored.base.gold, asMember.base.gold + explored.rewards.gold * 11 / 10);
}

TEST_F(ServerBattles, OnlyTheTrueEndOfTheRunningBattleCounts) {
  const struct {
    void (*forge)(MessageBattleEnd&);
    int32_t code;
  } cases[] = {
      {[](MessageBattleEnd& end) { end.outcome.result = BattleOutcome::Lost; },
       "E_BATTLE_RESULT_VALID_FAIL"_code},
      {[](MessageBattleEnd& end) { end.outcome.rolls.rolls[5] = 0; }, "E_BATTLE_VALID_FAIL"_code},
      {[](MessageBattleEnd& end) { end.level = 2; }, "E_BATTLE_VALID_FAIL"_code},
      {[](MessageBattleEnd& end) { end.outcome.result = BattleOutcome::GivenUp; }, 0},
  };
  ready(BattleType::Story);
  for (const auto& each : cases) {
    const MessageBattleEnd honest{.level = 1, .outcome = play(MessageBattleStart{.level = 1})};
    MessageBattleEnd forged = honest;
    each.forge(forged);
    code = -1;
    send(forged, &game.scene(), onCode(each.code, [&] { code = each.code; }));
    game.settle();
    EXPECT_EQ(code, each.code);
    ask(honest);
    EXPECT_EQ(code, "E_BATTLE_VALID_FAIL"_code)
        << "only the first result of a battle counts, even if it is refused";
  }
  EXPECT_EQ(game.serverRole().base.gold, game.role().base.gold);
}

TEST_F(ServerBattles, AClockThatWasAheadStopsNeitherEnergyNorRests) {
  constexpr int64_t kNineHours = 9 * 3600;  // from Berlin to Los Angeles
  constexpr int32_t kFreeForAll = 1;
  game.arrange(makeMighty);
  ask(MessageJoinCompete{kFreeForAll});
  const MessageCompeteStart duel{kFreeForAll, 2};
  play(duel);
  play(MessageBattleStart{.level = 1});
  const RoleBase before = game.serverRole().base;
  game.passTime(-kNineHours);
  game.arrange([](GameWorld&) {});
  ask(duel);
  EXPECT_EQ(code, 0);
  game.passTime(3600);
  game.arrange([](GameWorld&) {});
  EXPECT_GT(game.role().base.ap, before.ap);
  EXPECT_GE(game.role().base.pp, before.pp - 1);
}

TEST_F(ServerBattles, ABattleOutlastsARestartOfTheServer) {
  ready(BattleType::Boss);
  const MessageBossEnd end{.outcome = play(MessageBossStart{})};
  game.server.with([](GameWorld& world) { world.loadStates(world.saveStates()); });
  const auto reply = ask(end);
  EXPECT_EQ(code, 0);
  EXPECT_GT(reply.info.totalDamage, 0);
  EXPECT_EQ(reply.info.chancesLeft, 9);
}

TEST_F(ServerBattles, ARefusalLeavesThePlayerAsTheClientKnowsThem) {
  ready(BattleType::DailyEvent);
  game.arrange([](GameWorld& world) { world.base().ap = 0, world.base().apTime = world.now(); });
  startBattle(BattleType::DailyEvent);
  game.settle();
  EXPECT_EQ(game.sent<MessageCampaignStart>().size(), 1u);
  EXPECT_NE(game.layer(), LayerId::Battle);
  EXPECT_EQ(game.serverRole(), game.role());
}

TEST_F(ServerBattles, ABattleCountsForTheTaskOfTheDay) {
  static constexpr int32_t kStoryTask = 101;
  ready(BattleType::Story);
  game.player->battle.levelId = 2;
  startBattle(BattleType::Story);
  finishBattle(game);
  const auto deeds = [](GameWorld& world) { return world.state<TimedEvents>().counts[kStoryTask]; };
  EXPECT_EQ(game.server.with(deeds), 1);
}

TEST_F(ServerBattles, CampaignsAndVipStagesUseUpTheDaysChances) {
  ready(BattleType::DailyEvent);
  const auto campaign =
      fight(MessageCampaignStart{.campaign = 1101}, MessageCampaignEnd{.campaign = 1101});
  EXPECT_EQ(campaign.rewards.gold, 6000);
  EXPECT_EQ(campaign.progress.unlockedCount, 1);
  const auto again =
      fight(MessageCampaignStart{.campaign = 1101}, MessageCampaignEnd{.campaign = 1101});
  EXPECT_THAT(game.serverRole().campaignProgress, testing::IsEmpty())
      << "the server stores no floor that the client doesn't know of";
  EXPECT_EQ(again.progress.chancesLeft, campaign.progress.chancesLeft - 1);
  // The reply can't name a new floor, so the campaign stays on the one that the client knows.
  EXPECT_EQ(ask(MessageCampaignStart{.campaign = 1101}).setup.opponent.name, "Foreman 1");
  game.arrange([](GameWorld& world) {
    world.role().campaignProgress[1101] = {.id = 1101, .nextFloor = 1, .time = world.now()};
  });
  EXPECT_EQ(ask(MessageCampaignStart{.campaign = 1101}).setup.opponent.name, "Foreman 2");

  for (int32_t times = 1; times <= 3; ++times)
    EXPECT_EQ(
        fight(MessageVipLevelStart{.stage = 1}, MessageVipLevelEnd{.stage = 1}).progress[1].times,
        times);
  ask(MessageVipLevelStart{.stage = 1});
  EXPECT_EQ(code, "E_VIPLEVEL_CHANCE_NOT_ENOUGH"_code);
  game.setTime(3, 12);
  ask(MessageVipLevelStart{.stage = 1});
  EXPECT_EQ(code, 0);
  ask(MessageCampaignStart{.campaign = 1101});
  EXPECT_EQ(code, "E_NOT_OPENED"_code);
}

TEST_F(ServerBattles, VictoriesOverOtherPlayersBringPlacesAndPoints) {
  ready(BattleType::Arena);
  const auto arena = fight(MessageCompeteStart{1, 0}, MessageCompeteEnd{.type = 1});
  EXPECT_THAT(arena.info.points, testing::ElementsAre(47, 50, 53));
  EXPECT_EQ(ask(MessageGetCompeteReplay{}).replays.at(0).name, rival(54).name);
  ask(MessageCompeteStart{1, 0});
  EXPECT_EQ(code, "E_PVP_ALREAD_CD"_code);

  ready(BattleType::EntireCompete);
  EXPECT_GE(fight(MessageEntireCompeteStart{}, MessageEntireCompeteEnd{}).info.points, 25);

  ask(MessagePVPStart{});
  EXPECT_EQ(code, "E_EVENT_CLOSE"_code);
  ready(BattleType::Weekend);
  const auto first = fight(MessagePVPStart{}, MessagePVPEnd{});
  const auto second = fight(MessagePVPStart{}, MessagePVPEnd{});
  EXPECT_FLOAT_EQ(second.rewards.ptsRatio, 1.05f);
  EXPECT_EQ(second.info.points, first.rewards.points + second.rewards.points * 105 / 100);
}

TEST_F(ServerBattles, RivalsInTheGreatArenaKeepTheirPoints) {
  ready(BattleType::EntireCompete);
  MessageEntireCompeteEnd end{.outcome = play(MessageEntireCompeteStart{})};
  end.outcome.result = BattleOutcome::GivenUp;
  const EntireCompeteInfo info = ask(end).info;
  EXPECT_EQ(info.enemyPoints, info.opponents.at(0).tail);
}

TEST_F(ServerBattles, AMarkIsPaidOnceByTheVictoryThatPassesIt) {
  Installed<PVPConfigManager> match(PVPConfigManager::instance());
  Installed<SmashManager> smash(SmashManager::instance());
  Installed<RogManager> rog(RogManager::instance());
  GeneralRewards prize;
  prize.pushToken(7);
  for (SpecialReward* rules :
       {&match->config->reward, &smash->config->reward, &rog->config->reward})
    rules->points = {{1, prize}};
  for (const int32_t tokens : {7, 0}) {
    const int32_t guard = ready(BattleType::Smash).smashLevelId;
    EXPECT_EQ(fight(MessageSmashStart{}, MessageSmashEnd{.level = guard}).rewards.token, tokens);
    const int32_t rover = ready(BattleType::Rog).rogLevel;
    EXPECT_EQ(fight(MessageRogStart{}, MessageRogEnd{.level = rover}).rewards.token, tokens);
    ready(BattleType::Weekend);
    EXPECT_EQ(fight(MessagePVPStart{}, MessagePVPEnd{}).rewards.token, tokens);
    ask(MessageSmashReset{});  // so that the first floor can be won again
    ask(MessageRogReset{});
  }

  ready(BattleType::Expedition);
  game.arrange([](GameWorld& world) { world.role().expedition.totalStars = 4; });
  for (const auto& [level, emblems] : {std::pair{101, 10 + 30}, {102, 20}})
    EXPECT_EQ(fight(MessageExpeditionStart{0, level}, MessageExpeditionEnd{.level = level})
                  .rewards.dragon,
              emblems);
}

TEST_F(ServerBattles, BossesOfTheGuildKeepTheirWoundsButNotThoseOfATest) {
  ready(BattleType::GuildInstance);
  const int32_t week = game.player->guildInstance.value2;
  const auto test =
      fight(MessageGuildBossStart{4, true}, MessageGuildBossEnd{.boss = 4, .test = true});
  EXPECT_GT(test.rewards.points, 0);
  EXPECT_EQ(test.info.boss.hp, test.info.boss.maxHp);
  const auto earnest = fight(MessageGuildBossStart{4}, MessageGuildBossEnd{.boss = 4});
  EXPECT_LT(earnest.info.boss.hp, test.info.boss.hp);
  EXPECT_EQ(earnest.info.points, earnest.rewards.points);

  const MessageGuildInstanceStart start{.progress = week, .stage = 1};
  const auto vault = fight(start, MessageGuildInstanceEnd{.progress = week, .stage = 1});
  EXPECT_GT(vault.damage, 0);
  EXPECT_EQ(vault.info.getHpByConfigId(1),
            GuildInstanceConfig::instance().getInstanceById(1)->baseHP - vault.damage);
}

TEST_F(ServerBattles, BossesAreFoughtForTheRoundsOfTheirRecords) {
  const auto roundsOf = [&](const auto& start) {
    return planBattle(start, ask(start), game.serverRole()).boss.limitTurn;
  };
  ready(BattleType::GuildInstance);
  const int32_t week = game.player->guildInstance.value2;
  EXPECT_EQ(roundsOf(MessageGuildInstanceStart{.progress = week, .stage = 1}), 15);
  EXPECT_EQ(roundsOf(MessageGuildBossStart{4}), 20);
  ready(BattleType::Boss);
  EXPECT_EQ(roundsOf(MessageBossStart{}), 20);
}

TEST_F(ServerBattles, AClimbGoesUpWithAVictoryAndARunEndsWithADefeat) {
  const auto lost =
      fight(MessageRogStart{}, MessageRogEnd{.level = ready(BattleType::Rog, false).rogLevel});
  EXPECT_EQ(lost.info.runState, 1);
  ask(MessageRogStart{});
  EXPECT_EQ(code, "E_CAMPAIGN_NEED_RESET"_code);

  EXPECT_EQ(
      fight(MessageSmashStart{}, MessageSmashEnd{.level = ready(BattleType::Smash).smashLevelId})
          .info.progress,
      1);
  EXPECT_EQ(fight(MessageTowerStart{}, MessageTowerEnd{.level = 1}).base.towerTopFloor, 1);
  EXPECT_EQ(ask(MessageTowerStart{}).setup.opponent.name, "Keeper 2");
}

TEST_F(ServerBattles, TheFallenOfAnExpeditionStayDownUntilTheyAreHealed) {
  ready(BattleType::Expedition, false);
  const MessageExpeditionStart start{0, 101};
  EXPECT_THAT(fight(start, MessageExpeditionEnd{.level = 101}).info.woundedCards,
              testing::Contains(testing::Field(&Card::hp, 0)));
  ask(start);
  EXPECT_EQ(code, "E_EXPEDITION_DEAD"_code);

  game.arrange([](GameWorld& world) { world.role().expedition.clear(); });
  ready(BattleType::Expedition);
  EXPECT_EQ(fight(start, MessageExpeditionEnd{.level = 101}).info.totalStars, 1);
  ask(start);
  EXPECT_EQ(code, "E_BATTLE_ALREADY_CLEAR"_code);
}

TEST_F(ServerBattles, RivalsHaveNamesOfTheirOwnAndDecksThatTheArenaAdmits) {
  std::set<std::string> names;
  for (int32_t place = 1; place <= kRivals; ++place) {
    const int32_t type = 1 + place % 4;
    const auto admits = [=](const auto& deck) {
      return CompeteConfig::checkCompeteDeck(deck, type);
    };
    const BattlePlayerInfo side = rival(place, admits);
    names.insert(side.name);
    EXPECT_TRUE(side.cards.size() >= 3 && admits(side.cards)) << place;
  }
  EXPECT_EQ(std::ssize(names), kRivals);
}

TEST_F(ServerBattles, TheBetterARivalsPlaceTheDearerIsTheirDeck) {
  int32_t better = INT32_MAX;
  for (int32_t place = 1; place <= kRivals; ++place) {
    int32_t cost = 0;
    for (const Card& card : rival(place).cards) cost += card.getCost();
    EXPECT_LE(cost, better) << place;
    better = cost;
  }
}

}  // namespace
}  // namespace kelvara

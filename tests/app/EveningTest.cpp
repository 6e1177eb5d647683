#include "config/BossConfig.h"
#include "config/ExpeditionManager.h"
#include "config/LevelInfoManager.h"
#include "config/SpecialLevelShow.h"
#include "config/StageConfig.h"
#include "config/Tables.h"
#include "model/ClimbRules.h"
#include "model/GrowthRules.h"
#include "net/messages/All.h"
#include "server/Calendar.h"
#include "server/ShopCatalogue.h"
#include "server/TimedEvents.h"
#include "tests/app/PlainPlayer.h"

// The sample data as a game: how far a player gets in an evening, and that nothing is out of reach.

namespace kelvara {
namespace {

// --- The first battle of each mode, with what it takes to start it, also after a defeat

using Won = std::optional<bool>;  // nothing when the server refuses
constexpr int32_t kWeakest = 2;   // of three opponents

Won tower(PlainPlayer& player) {
  return player.fight(MessageTowerStart{}, MessageTowerEnd{.level = 1});
}

Won arena(PlainPlayer& player) {
  constexpr int32_t kFreeForAll = 1;
  player.ask(MessageJoinCompete{kFreeForAll});
  if (player.role().base.arenaRefreshTime.getTime_t() > DateTime::now().getTime_t())
    player.wait(common().PVPIntervalMinute * 60);
  return player.fight(MessageCompeteStart{kFreeForAll, kWeakest},
                      MessageCompeteEnd{kFreeForAll, kWeakest});
}

Won weekend(PlainPlayer& player) {
  return player.fight(MessagePVPStart{kWeakest}, MessagePVPEnd{kWeakest});
}

template <int32_t id>
Won campaign(PlainPlayer& player) {
  return player.fight(MessageCampaignStart{.campaign = id}, MessageCampaignEnd{.campaign = id});
}

/// Only the damage counts against a boss, so earning its first reward is treated as a victory.
Won boss(PlainPlayer& player) {
  BossShowInfo today;
  BossShowInfoManager::instance().getBossShowInfo(
      BossConfigManager::instance().config->getNowBoss().bossid, today);
  player.field(player.bestDeck(
      [&](const Card& card) { return BossShowInfoManager::checkDeck({card}, today); }));
  if (!player.fight(MessageBossStart{}, MessageBossEnd{})) return {};
  return player.role().base.tiger > 0;
}

Won expedition(PlainPlayer& player) {
  const ExpeditionBattleField& road = *ExpeditionManager::instance().getBattleFieldInfo(0);
  player.ask(MessageUpdateExpeditionDeck{{player.bestDeck([&](const Card& card) {
    return ExpeditionManager::checkDeckCardCountry({card}, road.countries) &&
           ExpeditionManager::checkDeckCardLive(player.role(), {card});
  })}});
  const int32_t mile = road.levels.front();
  return player.fight(MessageExpeditionStart{0, mile}, MessageExpeditionEnd{0, mile});
}

Won rog(PlainPlayer& player) {
  const RogInfo& run = player.role().rog;
  if (run.runState == kRunOver) player.ask(MessageRogReset{});
  const auto [offered, picks] = player.ask(MessageRogGetCard{}).value();
  std::vector<Card> cards;
  for (const int32_t id : offered) cards.push_back(lentCard(run, id));
  std::vector<int32_t> ids;
  for (const Card& card : PlainPlayer::strongest(cards, RogManager::getRogPlayerCost(0), picks))
    ids.push_back(card.id);
  player.ask(MessageRogSelectCard{ids});
  player.ask(MessageRogUpdateDeck{.deck = {.cards = {ids.begin(), ids.end()}}});
  return player.fight(MessageRogStart{}, MessageRogEnd{.level = run.levelId});
}

Won smash(PlainPlayer& player) {
  const SmashInfo& run = player.role().smash;
  if (run.runState == kRunOver) player.ask(MessageSmashReset{});
  player.ask(MessageSmashGet{});
  return player.fight(MessageSmashStart{}, MessageSmashEnd{.level = run.levelId});
}

Won greatArena(PlainPlayer& player) {
  player.ask(MessageUpdateEntireCompeteDeck{.deck = player.bestDeck()});
  player.ask(MessageJoinEntireCompete{});
  return player.fight(MessageEntireCompeteStart{kWeakest}, MessageEntireCompeteEnd{kWeakest});
}

struct Mode {
  const char* name;
  int32_t level;  // that opens it
  int byMinute;
  Won (*firstBattle)(PlainPlayer&);
};

struct Evening : testing::TestWithParam<uint32_t> {};
INSTANTIATE_TEST_SUITE_P(Luck, Evening, testing::Range(0u, 800'000u, 100'000u));

TEST_P(Evening, APlainPlayerWinsTheStory) {
  PlainPlayer player(GetParam());
  while (player.nextStage() <= PlainPlayer::kStages)
    ASSERT_TRUE(player.minutes() < 90 && player.playOn()) << "stage " << player.nextStage();
  EXPECT_LE(player.defeats(), 6);
}

TEST_P(Evening, OpensEveryModeAndWinsItsFirstBattleWithinThreeTries) {
  PlainPlayer player(GetParam());
  const CommonConfig& opens = common();
  const Mode modes[] = {
      {"tower", 6, 10, tower},  // after the tutorial
      {"arena", opens.OpenDailyrank, 30, arena},
      {"weekend match", opens.OpenEvent, 45, weekend},
      {"gold mine", opens.OpenEvent, 45, campaign<1101>},
      {"old school", opens.OpenEvent, 45, campaign<1104>},
      {"boss", opens.OpenBoss, 60, boss},
      {"expedition", opens.OpenExpedition, 90, expedition},
      {"lost roads", opens.RogLevel, 120, rog},
      {"stairs", opens.SmashLevel, 150, smash},
      {"great arena", opens.EntireLevel, 180, greatArena},
  };
  const RoleBase& base = player.role().base;
  for (const Mode& mode : modes) {
    SCOPED_TRACE(mode.name);
    while (base.level < mode.level)
      ASSERT_TRUE(player.minutes() < mode.byMinute && player.playOn()) << "level " << base.level;
    Won won = false;
    for (int tries = 0; tries < 3 && won == false; ++tries) won = mode.firstBattle(player);
    EXPECT_EQ(won, true);
  }
  // The currencies of the modes' shops: some of each has been earned.
  EXPECT_THAT(
      (std::array{base.token, base.honor, base.jade, base.tiger, base.dragon, base.crystal}),
      testing::Each(testing::Gt(0)));
}

TEST(SampleGame, AllPiecesOfTheStoryMakeACard) {
  Game game;
  for (const auto& [id, level] : LevelInfoManager::instance().levels())
    for (const LevelDifficulty& difficulty : level.difficulties)
      for (const GeneralRewardInfo& reward : rewardsOf(difficulty, true).items)
        if (reward.type == RewardType::CardPiece) {
          EXPECT_GT(piecesNeeded(reward.cardPiece.id), 0) << id;
        }
}

TEST(SampleGame, TheShopsSellEveryStrategyRuneAndSkin) {
  Game game;
  game.arrange([](GameWorld& world) {
    world.role() = world.newcomer;
    for (const auto& [shop, articles] : shopCatalogue().goods)
      for (const GoodsInfo& article : articles) grant(world, article.goods);
  });
  const Role& role = game.role();
  const auto& all = tables().all();
  for (const StrategyConfig& strategy : all.strategies)
    EXPECT_THAT(role.strategies, testing::Contains(testing::Pair(
                                     testing::_, testing::Field(&Strategy::id, strategy.id))));
  for (const auto& [id, rune] : all.runes) EXPECT_TRUE(id == 0 || role.runes.contains(id)) << id;
  for (const auto& [id, skin] : all.skins) EXPECT_TRUE(role.skins.contains(id)) << id;
}

TEST(SampleGame, MostTimedEventsRunAtAnyHourOfAnyWeek) {
  Game game;
  for (int hour = 0; hour < kWeekHours; ++hour) {
    game.setTime(7 * (1 + hour) + hour / 24, hour % 24);  // each in a week of its own
    const DateTime now = DateTime::now();
    QuickEventShow quick;
    SpecialLevelShow::instance().getAllQuickEventShow(quick);
    using enum QuickEventShow::Event;
    std::vector running{isInProggress(SmashManager::instance(), now),
                        isInProggress(RogManager::instance(), now)};
    for (const auto event : {DailyBoss, GuildBoss, WeekendPvp, SlotShop, Expedition, ExchangeShop})
      running.push_back(quick.events[event].running);
    for (const auto& [id, event] : LevelInfoManager::instance().workdayEvents())
      running.push_back(event.windows.isIn(hour));
    game.server.with([&](GameWorld& world) {
      running.push_back(isRunning(world, GuildInstanceConfig::instance()));
      for (const auto& [type, event] : timedEvents(world))
        if (type < EventReward::Activities) running.push_back(now.isIn(event.start, event.end));
    });
    EXPECT_GT(std::ranges::count(running, true), std::ranges::count(running, false))
        << "hour " << hour << ": " << testing::PrintToString(running);
  }
}

}  // namespace
}  // namespace kelvara

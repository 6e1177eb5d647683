#include "base/Surroundings.h"
#include "config/Tables.h"
#include "net/ErrorKeys.h"
#include "net/messages/BossMessages.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "screens/boss/BossRules.h"
#include "screens/deck/LineupLayer.h"
#include "server/Guilds.h"
#include "server/Rivals.h"
#include "tests/game/Directly.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/screens/battle/Battles.h"
#include "tests/screens/cards/Collection.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::SizeIs;

// In the sample data, the daily boss can be fought from 12 to 23 o'clock, the guild boss on
// Wednesday and Saturday from 19 to 21.
constexpr int kTuesday = 1, kWednesday = 2, kThursday = 3, kSaturday = 5;

void openPage(Game& game, int page = HubPage::DailyBoss) {
  if (game.layer() == LayerId::WorkdayEvent) game.open(LayerId::Mail);
  openers::setEventPage(page);
  game.open(LayerId::WorkdayEvent);
}

void scrollDown(Game& game) { game.all<CellList>().back()->setContentOffset({0, 0}); }

bool showsCommonBackground(Game& game) {
  const RetainRef<Texture> common = TextureCache::instance().load("UI/Common/img_cmnBg.png");
  for (Node* frame : game.scene().children())
    for (Node* node : frame->children())
      if (auto* sprite = dynamic_cast<Sprite*>(node); sprite && sprite->texture() == common)
        return sprite->isVisible();
  return false;
}

TEST(BossRules, RefuseInTheirOrder) {
  const char *chance = "BOSSEVENT_NOT_ENOUGH_CHANCE", *deck = "E_BOSSEVENT_DECK_ERROR";
  const char *count = "E_BOSSEVENT_NOT_ENOUGH_FIGHTTEST", *money = "E_NOT_ENOUGH_MONEY";
  const struct {
    int32_t chances, bought, money, card;
    const char *fight, *test;
  } cases[] = {{1, 1, 10, 1, nullptr, nullptr}, {0, 1, 10, 1, chance, nullptr},
               {0, 1, 10, 301, chance, deck},   {1, 1, 9, 301, deck, money},
               {1, 2, 0, 301, deck, count},     {1, -1, 99, 1, nullptr, count}};
  Game game;
  BossConfig event;
  event.testPrices = {0, 10};
  BossShowInfo boss;
  boss.abandonCards = {301};
  for (const auto& each : cases) {
    const BossStanding standing{.chancesLeft = each.chances, .testCount = each.bought};
    const std::vector cards{makeCard(each.card, 1, 1)};
    EXPECT_STREQ(fightRefusal(standing, cards, boss), each.fight);
    EXPECT_STREQ(testFightRefusal(standing, cards, boss, event, each.money), each.test);
  }
}

TEST(BossRules, ARankCountsAfterTheFirstFight) {
  BossConfig event;
  event.maxfight = 10;
  EXPECT_FALSE(hasRank({.rank = 3, .chancesLeft = 10}, event));
  EXPECT_TRUE(hasRank({.rank = 3, .chancesLeft = 9}, event));
  EXPECT_FALSE(hasRank({.rank = 0, .chancesLeft = 9}, event));
}

TEST(BossRules, TheBarIsFullUnlessTheBossIsHurt) {
  EXPECT_EQ(partLeft({.hp = 50, .maxHp = 200}), 0.25f);
  EXPECT_EQ(partLeft({.hp = 300, .maxHp = 200}), 1);
  EXPECT_EQ(partLeft({.hp = -1, .maxHp = 0}), 1);
}

TEST(DailyBoss, AFightAndAPaidTestFightReturnWithTheNewStanding) {
  Game game(Stage::With);
  readyForBattle(game, BattleType::Boss);
  openPage(game);
  EXPECT_TRUE(game.shows(str("PVP_NO_RANK")));
  EXPECT_FALSE(game.shows(strf("BOSS_EVENT_ABANDON_DESC", "")))
      << "\"Banned:\" never appears without a name";
  game.tap(str("LINEUP"));
  EXPECT_THAT(game.all<LineupLayer>(), SizeIs(1));
  game.tap(str("COMMON_CLOSE"));

  game.tap(str("FIGHT"));
  finishBattle(game);
  const BossEventInfo fought = game.serverRole().bossEvent;
  ASSERT_GT(fought.points, 0);
  EXPECT_EQ(fought.highScore, fought.points);
  EXPECT_THAT(game.texts(),
              IsSupersetOf({str("BOSS_CHANCE_LEFT", 9), std::to_string(fought.rank),
                            std::to_string(fought.points), std::to_string(fought.totalDamage)}));
  game.photograph("boss-daily");

  const auto money = game.role().base.money;
  game.tap(str("BOSS_EVENT_FIGHTTEST", 3));
  game.cancel(strf("BOSS_EVENT_FIGHTTEST_HINT", 0, 1));
  for (const int bought : {0, 1}) {
    game.tap(str("BOSS_EVENT_FIGHTTEST", 3 - bought));
    game.confirm(strf("BOSS_EVENT_FIGHTTEST_HINT", 10 * bought, bought + 1));
    finishBattle(game);
  }
  EXPECT_EQ(game.role().base.money, money - 10);
  EXPECT_EQ(game.role().bossEvent.points, fought.points);
  EXPECT_THAT(game.texts(),
              IsSupersetOf({str("BOSS_CHANCE_LEFT", 9), str("BOSS_EVENT_FIGHTTEST", 1)}));

  game.setTime(kThursday, 12);
  openPage(game);
  EXPECT_TRUE(game.shows(str("BOSS_CHANCE_LEFT", 10)));
  game.tap(str("LASTTOP10"));
  scrollDown(game);
  EXPECT_FALSE(game.shows(game.role().base.name)) << "the player didn't fight last week";
  game.tap(str("BOSS_CURRENT_RNK"));
  scrollDown(game);
  EXPECT_TRUE(game.shows(str("BOSS_ALL_PTS", fought.points)));
  game.photograph("boss-last");

  game.passTime(7 * 24 * 3600);
  game.tap(str("BOSS_WEEK_RNK"));
  scrollDown(game);
  EXPECT_TRUE(game.shows(str("BOSS_ALL_PTS", fought.points)));
}

TEST(DailyBoss, TheLevelLocksBeforeTheHourDoes) {
  Game game(Stage::With);
  game.setTime(kWednesday, 11);
  openPage(game);
  EXPECT_THAT(game.texts(), IsSupersetOf({str("EVENT_DISABLE"), std::string("Murk")}));
  game.photograph("boss-locked");

  const int32_t level = common().OpenBoss;
  game.role().base.level = level - 1;
  openPage(game);
  EXPECT_TRUE(game.shows(str("BOSS_OPEN_LEVEL", level)));
  EXPECT_FALSE(isEnabled(game, "FIGHT"));
}

TEST(DailyBoss, TellsWhyItDoesNotFight) {
  Game game;
  readyForBattle(game, BattleType::Boss);
  openPage(game);
  game.arrange([](GameWorld& world) {
    world.base().money = 9;
    BossEventInfo& info = world.role().bossEvent;
    info.chancesLeft = 0;
    info.testCount = 1;
    info.points = 5'000'000'000;
  });
  openPage(game);
  EXPECT_TRUE(game.shows("5000000000"));
  game.tap(str("FIGHT"));
  game.dismiss(str("BOSSEVENT_NOT_ENOUGH_CHANCE"));
  game.tap(str("BOSS_EVENT_FIGHTTEST", 2));
  game.dismiss(str("E_NOT_ENOUGH_MONEY"));
  EXPECT_EQ(game.layer(), LayerId::WorkdayEvent);
}

TEST(DailyBoss, TheFightsOfAnotherDayAreRefusedOnlyOnce) {
  Game game;
  readyForBattle(game, BattleType::Boss);
  openPage(game);
  game.arrange([](GameWorld& world) { world.role().bossEvent.chancesLeft = 0; });
  openPage(game);
  game.passTime(7 * 24 * 3600);  // the same boss is back
  game.tap(str("FIGHT"));
  game.dismiss(str("BOSSEVENT_NOT_ENOUGH_CHANCE"));
  EXPECT_TRUE(game.shows(str("BOSS_CHANCE_LEFT", 10)));
  game.tap(str("FIGHT"));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(DailyBoss, ItsButtonsOutlastTheWindowAndTheServerRefusesThen) {
  Game game;
  readyForBattle(game, BattleType::Boss);
  openPage(game);
  game.setTime(kWednesday, 23, 1);
  game.stage.run(1);
  const Node* clock = game.stage.find(str("EVENT_MAIN_TIME_OVER"));
  ASSERT_NE(clock, nullptr);
  EXPECT_EQ(clock->colour(), kGreen);
  game.tap(str("FIGHT"));
  game.dismiss(str("E_EVENT_CLOSE"));
  openPage(game);
  EXPECT_TRUE(game.shows(str("EVENT_DISABLE")));
  EXPECT_TRUE(game.shows("Lull")) << "after closing time the page shows tomorrow's boss";
}

TEST(DailyBoss, TellsOfARefusedDeckWhomItDoesNotAdmit) {
  constexpr int64_t kOfOakenmar = 125;
  Game game;
  game.setTime(kThursday, 12);
  game.arrange([](GameWorld& world) { world.role().decks.decks[0].cards = {kOfOakenmar}; });
  openPage(game);
  game.tap(str("FIGHT"));
  EXPECT_THAT(game.texts(),
              testing::Contains(testing::AllOf(testing::StartsWith(str("E_BOSSEVENT_DECK_ERROR")),
                                               testing::HasSubstr(str("BOSS_SPECIAL_FORCE_2")))));
}

struct SecondLanguage : Surroundings {
  int32_t language() const override { return 2; }
};

TEST(DailyBoss, ItsNameIsTranslated) {
  Game game;
  game.setTime(kWednesday, 12);
  const Installed<Surroundings, SecondLanguage> language;
  openPage(game);
  EXPECT_TRUE(game.shows("Ye Murk"));
}

TEST(DailyBoss, WithoutARecordIsNamelessAndHasNoLineup) {
  Game game;
  game.setTime(kWednesday, 12);
  const Installed<BossShowInfoManager> none;
  openPage(game);
  EXPECT_TRUE(game.shows(strf("BOSS_EVENT_SPECIAL_DESC", 5)));
  EXPECT_FALSE(game.shows("Murk"));
  game.tap(str("LINEUP"));
  EXPECT_THAT(game.all<LineupLayer>(), SizeIs(0));
}

TEST(DailyBoss, HidesTheCommonBackgroundAndLeavesItAsTheNextScreenWantsIt) {
  Game game;
  for (const int next : {LayerId::Mail, LayerId::Main}) {
    openPage(game);
    EXPECT_FALSE(showsCommonBackground(game));
    game.tap(str("RULE"));
    EXPECT_FALSE(showsCommonBackground(game));
    game.tap(str("BACK"));
    game.open(next);
    EXPECT_EQ(showsCommonBackground(game), next == LayerId::Mail);
  }
}

TEST(DailyBoss, IsSilentAboutARefusalUntilThePlayerWantsToFight) {
  Game game;
  readyForBattle(game, BattleType::Boss);
  game.server.refuseNext("E_EVENT_CLOSE"_code);
  openPage(game);
  EXPECT_FALSE(game.shows(str("E_EVENT_CLOSE")));
  EXPECT_TRUE(game.shows("Murk"));
  game.server.refuseNext("E_EVENT_CLOSE"_code);
  game.tap(str("FIGHT"));
  game.dismiss(str("E_EVENT_CLOSE"));
  game.tap(str("FIGHT"));
  EXPECT_EQ(game.layer(), LayerId::WorkdayEvent) << "the player sees their chances first";
  game.tap(str("FIGHT"));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(DailyBoss, WithoutItsTableIsClosedAndHasNoRewards) {
  Game game;
  game.setTime(kWednesday, 12);
  const Installed<BossConfigManager> none;
  openPage(game);
  EXPECT_THAT(game.texts(), IsSupersetOf({str("EVENT_DISABLE"), str("EVENT_MAIN_TIME_OVER")}));
  game.tap(str("RULE"));
  EXPECT_FALSE(game.shows(str("PVP_REWARD_REWARD")));
  EXPECT_FALSE(game.shows(TextStrings::getTitle("tlt_bonus2")));
}

TEST(DailyBoss, ItsRulesAndRankingsOpenOnTheWeek) {
  Game game(Stage::With);
  const BossConfig& event = *BossConfigManager::instance().config;
  openPage(game);
  game.tap(str("RULE"));
  EXPECT_THAT(game.texts(), IsSupersetOf({event.weekdesc, TextStrings::getTitle("tlt_bonus2")}));
  game.photograph("boss-week-rules");
  game.tap(str("BOSS_CURRENT_AWD"));
  EXPECT_THAT(game.texts(), IsSupersetOf({event.eventdesc, str("BOSS_WEEK_AWD")}));
  game.photograph("boss-rules");
  game.tap(str("BACK"));

  game.tap(str("TOP10"));
  EXPECT_TRUE(game.shows(rival(1).name));
  std::vector<std::pair<int, int>> requests;
  for (const int seconds : {0, 20, 45}) {
    game.passTime(seconds);
    game.tap(str("BOSS_WEEK_RNK"));
    game.tap(str("BOSS_CURRENT_RNK"));
    requests.emplace_back(game.sent<MessageBossWeekTop10>().size(),
                          game.sent<MessageBossTop10>().size());
  }
  EXPECT_THAT(requests, ElementsAre(std::pair(1, 1), std::pair(2, 1), std::pair(3, 2)));
  game.tap(str("BACK"));
  game.tap(str("BOSS_SHOP"));
  EXPECT_EQ(game.player->shop.shopKind, ShopKind::Boss);
}

TEST(DailyBoss, ARankingThatWasRefusedIsNotAskedForAgainAtOnce) {
  Game game;
  openPage(game);
  game.server.refuseNext("E_EVENT_CLOSE"_code);
  game.tap(str("LASTTOP10"));
  game.dismiss(str("E_EVENT_CLOSE"));
  game.passTime(20);
  game.tap(str("BOSS_CURRENT_RNK"));
  EXPECT_TRUE(game.shows(rival(1).name));
  game.tap(str("BOSS_WEEK_RNK"));
  EXPECT_FALSE(game.shows(rival(1).name));
  EXPECT_THAT(game.sent<MessageBossLastWeekTop10>(), SizeIs(1));
}

struct LateFight : testing::TestWithParam<std::tuple<BattleType::Code, bool>> {};

TEST_P(LateFight, CountsAfterItsHoursButNotAfterMidnight) {
  const auto [type, counts] = GetParam();
  const bool isGuild = type == BattleType::GuildBoss;
  Game game;
  readyForBattle(game, type);
  openPage(game, isGuild ? HubPage::GuildBoss : HubPage::DailyBoss);
  game.server.with([](GameWorld& world) { world.role().guildBossEvent.boss.hp = 10; });
  const int32_t money = game.role().base.money;
  game.tap(str("FIGHT"));
  awaitBattle(game);
  counts ? game.setTime(kWednesday, 23, 30) : game.setTime(kThursday, 0, 30);
  skipBattle(game);

  const Role role = game.serverRole();
  const auto hasScored = [](const auto& info) { return info.points > 0 && info.rank > 0; };
  EXPECT_EQ(isGuild ? hasScored(role.guildBossEvent) : hasScored(role.bossEvent), counts);
  EXPECT_EQ(role.bossEvent.totalDamage > 0, counts && !isGuild);
  EXPECT_EQ(role.base.money, money + (isGuild && counts ? 100 : 0))
      << "only killing the guild boss before midnight earns money";
}

INSTANTIATE_TEST_SUITE_P(Boss, LateFight,
                         testing::Combine(testing::Values(BattleType::Boss, BattleType::GuildBoss),
                                          testing::Bool()));

TEST(GuildBoss, ATestFightIsPaidAndLeavesNoWounds) {
  Game game;
  readyForBattle(game, BattleType::GuildBossTest);
  game.player->battle.guildBossId = 0;
  openPage(game, HubPage::GuildBoss);
  const auto money = game.role().base.money;
  for (const int bought : {0, 1}) {
    game.tap(str("BOSS_EVENT_FIGHTTEST", 3 - bought));
    game.confirm(strf("BOSS_EVENT_FIGHTTEST_HINT", 10 * bought, bought + 1));
    finishBattle(game);
  }
  EXPECT_EQ(game.role().base.money, money - 10);
  EXPECT_THAT(game.texts(),
              IsSupersetOf({str("BOSS_CHANCE_LEFT", 10), str("BOSS_EVENT_FIGHTTEST", 1),
                            str("PVP_NO_RANK"), std::string("100000 / 100000")}));
}

TEST(GuildBoss, WithoutItsTableHasNoClockAndNoKillRow) {
  Game game;
  readyForBattle(game, BattleType::GuildBoss);
  const Installed<GuildBossConfigManager> none;
  openPage(game, HubPage::GuildBoss);
  game.stage.run(1);
  EXPECT_TRUE(game.shows(str("EVENT_DISABLE")));
  EXPECT_FALSE(game.shows(str("EVENT_MAIN_TIME_OVER")));
  game.tap(str("RULE"));
  EXPECT_FALSE(game.shows(str("BOSS_KILL_REWARD")));
}

TEST(GuildBoss, ALongNameEndsBesideThePortrait) {
  Game game;
  game.arrange([](GameWorld& world) { joinGuild(world); });
  game.setTime(kSaturday, 20);
  const Installed<Surroundings, SecondLanguage> language;
  openPage(game, HubPage::GuildBoss);
  const Rect portrait = game.sprites("UI/ActivityMenu/img_bos5.png").at(0)->worldBox();
  const Node* name = game.stage.find("Ye Four in One");
  ASSERT_NE(name, nullptr);
  EXPECT_GT(name->worldBox().x, portrait.x + portrait.width);
}

TEST(GuildBoss, ItsRankingsAreForMembers) {
  Game game;
  const int32_t refusal = "E_GUILD_NOT_HAS_GUILD"_code;
  EXPECT_EQ(askDirectly(game.server, MessageGuildBossTop10{}).first, refusal);
  EXPECT_EQ(askDirectly(game.server, MessageGuildBossLastTop10{}).first, refusal);
}

TEST(GuildBoss, ItsPageOpensWithTheWindowAndItsButtonsOutlastIt) {
  Game game;
  game.arrange([](GameWorld& world) { joinGuild(world); });
  game.setTime(kTuesday, 12);
  openPage(game, HubPage::GuildBoss);
  EXPECT_TRUE(game.shows("100000 / 100000")) << "the next boss is shown at full health";
  const auto showsAt = [&](int day, int hour, int second, const std::string& text) {
    return game.runUntil(
        [&] {
          const bool shown = game.shows(text);
          game.setTime(day, hour);
          game.passTime(second);
          return shown;
        },
        2);
  };
  EXPECT_TRUE(showsAt(kTuesday, 18, -61, str("EVENT_MAIN_TIME_WAIT", 25, 1, 1)));
  EXPECT_FALSE(isEnabled(game, "FIGHT"));
  EXPECT_TRUE(showsAt(kWednesday, 19, 2, str("EVENT_MAIN_TIME", 1, 59, 58)));
  game.settle();
  EXPECT_FALSE(game.shows(str("EVENT_DISABLE")));
  EXPECT_TRUE(showsAt(kWednesday, 21, 0, str("EVENT_MAIN_TIME", 0, 0, 0)));
  EXPECT_TRUE(showsAt(kWednesday, 21, 1, str("EVENT_MAIN_TIME_OVER")));
  EXPECT_TRUE(isEnabled(game, "FIGHT"));
}

TEST(GuildBoss, NeedsAGuildAndKeepsItsWounds) {
  Game game(Stage::With);
  readyForBattle(game, BattleType::GuildBoss);
  game.player->battle.guildBossId = game.guild->guild.id = 0;
  openPage(game);
  game.tap(str("GUILD_BOSSEVENT"));
  game.dismiss(str("E_GUILD_NOT_HAS_GUILD"));
  game.guild->guild.id = 1;
  game.tap(str("GUILD_BOSSEVENT"));
  game.server.with([](GameWorld& world) { return world.role().guildBossEvent.boss.hp /= 4; });
  game.tap(str("FIGHT"));
  finishBattle(game);
  const GuildBossEventInfo fought = game.serverRole().guildBossEvent;
  EXPECT_LT(fought.boss.hp, 25'000);
  EXPECT_GT(fought.boss.hp, 20'000) << "earlier damage isn't dealt a second time";
  EXPECT_TRUE(game.shows(fmt::format("{} / 100000", fought.boss.hp)));
  EXPECT_NEAR(game.sprites("UI/ActivityMenu/img_bosHp.png").at(0)->contentSize().width,
              205 * (fought.boss.hp / 1e5), 0.01);
  game.photograph("boss-guild");

  game.tap(str("RULE"));
  scrollDown(game);
  EXPECT_TRUE(game.shows(str("BOSS_KILL_REWARD")));
  game.photograph("boss-guild-rules");
  game.tap(str("BACK"));
  game.tap(str("TOP10"));
  EXPECT_TRUE(game.shows(rival(1).name));
  game.tap(str("BACK"));
  game.setTime(kThursday, 12);
  game.tap(str("LASTTOP10"));
  scrollDown(game);
  EXPECT_THAT(game.texts(),
              IsSupersetOf({game.role().base.name, str("PVP_ALL_PTS", fought.guildPoints)}));
  game.photograph("boss-guild-last");
  game.tap(str("BACK"));
  game.tap(str("BACK"));
  EXPECT_TRUE(game.shows(str("BOSS_SHOP")));
}

}  // namespace
}  // namespace kelvara

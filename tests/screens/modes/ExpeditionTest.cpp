#include "config/EnemyLineup.h"
#include "config/Tables.h"
#include "model/Energy.h"
#include "net/ErrorKeys.h"
#include "net/messages/TowerMessages.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "screens/deck/LineupLayer.h"
#include "screens/modes/expedition/ExpeditionDeckNode.h"
#include "screens/modes/expedition/ExpeditionPages.h"
#include "screens/modes/expedition/ExpeditionRules.h"
#include "screens/modes/expedition/ExpeditionSceneScrollLayer.h"
#include "tests/game/Directly.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/screens/battle/Battles.h"
#include "tests/screens/cards/Collection.h"
#include "ui/widgets/EventClock.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// The first battlefield has the levels 101 to 106 with 12 stars, for the countries 1 and 2. The
// veteran owns card n under the unique id 100 + n.
constexpr int64_t kWhole = 113, kDead = 114, kWounded = 115, kSpare = 125, kForeign = 101;
constexpr float kWoundedHp = 77;

void wound(Role& role, int64_t uid, float hp) {
  role.expedition.woundedCards.emplace_back(role.getCard(uid)).hp = hp;
}

void afterABadFight(GameWorld& world) {
  makeMighty(world);
  Role& role = world.role();
  std::erase_if(role.cards, [](const auto& owned) {
    return !std::set{kWhole, kDead, kWounded, kSpare, kForeign}.contains(owned.first);
  });
  role.decks.decks[0].cards = {kSpare, kDead, kForeign};
  role.expedition.decks = {Deck{.cards = {kWhole, kDead, kWounded}},
                           Deck{.name = "Thorns", .extraWord = 7, .cards = {kSpare}},
                           Deck{.strategy = 201, .cards = {kWhole, 999}}};
  role.cards[kWhole].attack = role.cards[kWhole].hp = 20'000;
  wound(role, kDead, 0);
  wound(role, kWounded, kWoundedHp);
}

Point slot(int index) {
  return {128.0f * static_cast<float>(index % 4 + 1), index < 4 ? 525.0f : 335.0f};
}

const ExpeditionLevelInfo& level(int32_t id) {
  return *ExpeditionManager::instance().getLevelInfo(id);
}

struct Expedition : Game {
  explicit Expedition(Stage::Pictures pictures = Stage::Without) : Game(pictures) {
    arrange(afterABadFight);
  }

  void openPage() {
    openers::setEventPage(HubPage::Expedition);
    open(LayerId::WorkdayEvent);
  }
  void openMap() {
    openPage();
    tap(125, 310);  // the first battlefield
    stage.run(1);
  }
  void tapLevel(size_t index) {
    const Point head = all<ExpeditionMapIcon>().at(index)->toWorld({0, 70});
    tap(head.x, head.y);
  }
  void openLevel() {
    openMap();
    tapLevel(0);
  }
  bool showsDeck() { return !all<ExpeditionDeckNode>().empty(); }
  std::vector<int64_t> deck() { return all<ExpeditionDeckNode>().at(0)->deck().toDeck().cards; }
};

TEST(Expedition, WoundsGoIntoTheBattleWithTheDeckThatWasSavedFirst) {
  Expedition game(Stage::With);
  const auto stored = game.role().expedition.decks;
  game.openLevel();
  game.photograph("expedition-level");
  EXPECT_EQ(cardIcon(game, kWounded)->card().hp, kWoundedHp);
  EXPECT_EQ(cardIcon(game, kDead), nullptr);

  game.stage.drag(slot(2), slot(6));
  game.stage.run(1);
  game.tap(str("FIGHT"));
  const auto saves = game.sent<MessageUpdateExpeditionDeck>();
  ASSERT_THAT(saves, SizeIs(1));
  EXPECT_THAT(saves[0].decks[0].cards, ElementsAre(kWhole, 0, 0, 0, 0, 0, kWounded, 0));
  EXPECT_EQ(saves[0].decks[1], (Deck{.name = "Thorns", .cards = {kSpare}}));
  EXPECT_EQ(saves[0].decks[2], stored[2]);

  finishBattle(game);
  const auto& fought = game.player->replays.replay.playerInfoDown.cards;
  ASSERT_THAT(fought, SizeIs(2));
  EXPECT_EQ(fought[1].hp, kWoundedHp);
  EXPECT_EQ(game.layer(), LayerId::ExpeditionScene);
  EXPECT_TRUE(game.shows("1/12"));
  EXPECT_THAT(game.all<ExpeditionMapIcon>(), SizeIs(2));
  EXPECT_EQ(game.role().expedition, game.serverRole().expedition);
}

TEST(Expedition, TheEnemysCardsLeadNoPlayerAwayFromTheirDeck) {
  Expedition game;
  game.openLevel();
  game.tap(str("EXPEDITION_ENEMY_LINEUP"));
  game.tap("Maris");
  game.tap(str("CARD_PIECE_DROP_PLACE"));
  EXPECT_FALSE(isEnabled(game, "GOTO_CARD_SHOP"));
}

TEST(Expedition, ADoubleTapOnALevelOnlyOpensIt) {
  Expedition game;
  game.openMap();
  const Point head = game.all<ExpeditionMapIcon>().at(0)->toWorld({0, 70});
  for (int taps = 0; taps < 2; ++taps) {
    game.stage.tap(head);
    game.stage.run(0.1f);
  }
  game.settle();
  ASSERT_TRUE(game.showsDeck());
  EXPECT_TRUE(game.all<PickerLayer>().empty());
}

TEST(Expedition, RecoveryHealsTheDeckForThePriceOfItsNumber) {
  Expedition game;
  game.arrange([](GameWorld& world) { world.role().expedition.heals = 2; });
  const int32_t money = game.role().base.money;
  game.openLevel();
  game.tap(str("EXPEDITION_RECOVER", 1));
  game.cancel(strf("EXPEDITION_RECOVER_HINT", 80, 3));
  game.tap(str("EXPEDITION_RECOVER", 1));
  game.confirm(strf("EXPEDITION_RECOVER_HINT", 80, 3));

  ASSERT_THAT(game.sent<MessageExpeditionRecover>(), SizeIs(1));
  EXPECT_THAT(game.sent<MessageExpeditionRecover>()[0].cards, ElementsAre(kWhole, kWounded));
  EXPECT_EQ(game.role().base.money, money - 80);
  EXPECT_EQ(cardIcon(game, kWounded)->card().hp, game.role().getCard(kWounded).hp);
  game.tap(str("EXPEDITION_RECOVER", 0));
  game.dismiss(str("EXPEDITION_RECOVER_HINT2"));
}

TEST(Expedition, NobodyPaysForHealingTheWoundsOfLastWeek) {
  Expedition game;
  const int32_t money = game.role().base.money;
  game.openLevel();
  game.setTime(7, 12);
  game.tap(str("EXPEDITION_RECOVER", 3));
  game.confirm(strf("EXPEDITION_RECOVER_HINT", 20, 1));
  EXPECT_EQ(cardIcon(game, kWounded)->card().hp, game.role().getCard(kWounded).hp);
  EXPECT_TRUE(game.shows(str("EXPEDITION_RECOVER", 3)));
  EXPECT_EQ(game.role().base.money, money);
}

TEST(Expedition, ThePickerOffersTheLivingOfTheCountriesAndBackSavesOnlyChanges) {
  Expedition game(Stage::With);
  game.openLevel();
  game.tap(slot(4).x, slot(4).y);
  game.photograph("expedition-picker");
  EXPECT_EQ(cardIcon(game, kForeign), nullptr);
  EXPECT_EQ(cardIcon(game, kWounded)->card().hp, kWoundedHp);
  EXPECT_TRUE(game.shows(str("DEAD")));
  chooseFilter(game, "SORT_WORD_QUN");
  EXPECT_EQ(cardIcon(game, kSpare), nullptr);
  game.tap(str("BACK"));
  game.tap(slot(4).x, slot(4).y);
  EXPECT_EQ(cardIcon(game, kSpare), nullptr) << "the filter stays for the next slot";
  chooseFilter(game, "SORT_WORD_ALL");
  game.tap(cardIcon(game, kSpare));
  game.tap(str("INTO_DECK"));

  game.server.refuseNext("E_EVENT_CLOSE"_code);
  game.tap(str("BACK"));
  game.dismiss(str("E_EVENT_CLOSE"));
  ASSERT_TRUE(game.showsDeck());
  EXPECT_THAT(game.role().expedition.decks[0].cards, SizeIs(3));
  game.tap(str("BACK"));
  EXPECT_FALSE(game.showsDeck());
  EXPECT_THAT(game.serverRole().expedition.decks[0].cards,
              ElementsAre(kWhole, 0, kWounded, 0, kSpare, 0, 0, 0));

  game.tapLevel(0);
  game.tap(str("BACK"));
  EXPECT_FALSE(game.showsDeck());
  EXPECT_THAT(game.sent<MessageUpdateExpeditionDeck>(), SizeIs(2));
}

TEST(Expedition, ADeckThatIsRefusedAgainHoldsNobodyAndIsForgotten) {
  Expedition game;
  game.openLevel();
  const std::vector<int64_t> stored = game.deck();
  game.stage.drag(slot(2), slot(6));
  game.stage.run(1);
  for (const char* way : {"FIGHT", "BACK"}) {
    EXPECT_NE(game.deck(), stored);
    game.server.refuseNext("E_EVENT_CLOSE"_code);
    game.tap(str(way));
    game.dismiss(str("E_EVENT_CLOSE"));
  }
  EXPECT_FALSE(game.showsDeck());
  game.tapLevel(0);
  EXPECT_EQ(game.deck(), stored);

  game.stage.drag(slot(2), slot(6));
  game.stage.run(1);
  game.server.refuseNext("E_EVENT_CLOSE"_code);
  game.tap(str("BACK"));
  game.dismiss(str("E_EVENT_CLOSE"));
  EXPECT_TRUE(game.showsDeck()) << "a new edit is not lost with its first refusal";
}

TEST(Expedition, AChangedDeckIsSavedBeforeTheGameEnds) {
  for (const bool isSilent : {false, true}) {
    Expedition game;
    game.openLevel();
    game.stage.drag(slot(2), slot(6));
    game.stage.run(1);
    game.http->setHeld(isSilent);
    UICommon::leaveGame();
    if (isSilent) UICommon::leaveGame();  // the player insists
    EXPECT_TRUE(game.runUntil([&] { return game.stage.director().hasEnded(); }, 1));
    EXPECT_EQ(game.serverRole().expedition.decks[0].cards.at(6), kWounded);
  }
}

TEST(Expedition, ALoadedDeckLosesItsDeadAndMustKeepToTheCountries) {
  Expedition game(Stage::With);
  game.openLevel();
  game.tap(str("LOAD_DECK"));
  game.tap(str("E_DECK_DEFAULT_NAME", 2));  // which is empty
  EXPECT_EQ(game.deck()[0], kWhole);
  game.tap(str("LOAD_DECK"));
  game.tap(shownDeckName(game.role().decks.decks[0].name, 0));
  EXPECT_THAT(game.deck(), ElementsAre(kSpare, 0, kForeign, 0, 0, 0, 0, 0));
  game.tap(str("FIGHT"));
  game.dismiss(str("E_EXPEDITION_COUNTRY_ERROR"));
  EXPECT_THAT(game.sent<MessageUpdateExpeditionDeck>(), IsEmpty());

  game.tap(str("EXPEDITION_ENEMY_LINEUP"));
  game.photograph("expedition-enemy");
  EXPECT_THAT(game.all<LineupLayer>(), SizeIs(1));
  EXPECT_EQ(game.all<CardSprite>().back()->card().id, kUnknownCard);
}

TEST(Expedition, ALoadedDeckWithASoldCardIsSavedWithItsStrategyAndStartTurn) {
  Expedition game;
  constexpr int64_t kSold = 999;
  game.arrange([](GameWorld& world) { world.role().decks.decks[1].cards = {kWhole, kSold}; });
  game.openLevel();
  game.tap(str("LOAD_DECK"));
  game.tap(str("E_DECK_DEFAULT_NAME", 2));
  EXPECT_FALSE(isEnabled(game, "STRATEGY_AI"));
  game.tap(game.all<StrategySprite>().at(0));
  game.tapInRow(nameOf(game.role().strategies.at(203)), str("SELECT_STRATEGY"));
  game.tap(str("STRATEGY_AI"));
  game.tap(str("SET_AI_BTN_LABEL", 8));
  game.tap(str("FIGHT"));
  finishBattle(game);

  const Deck saved = game.serverRole().expedition.decks[0];
  EXPECT_THAT(saved.cards, ElementsAre(kWhole, kSold, 0, 0, 0, 0, 0, 0));
  EXPECT_EQ(saved.strategy, 203);
  EXPECT_EQ(saved.strategyStartTurn, 8);
  EXPECT_TRUE(game.shows("1/12"));
}

TEST(Expedition, TheServerRefusesWhatTheScreensWouldNotAsk) {
  Expedition game;
  const auto code = [&](const auto& request) { return askDirectly(game.server, request).first; };
  EXPECT_EQ(code(MessageUpdateExpeditionDeck{{Deck{.cards = {kWhole, kWhole}}}}),
            "E_UPDATE_DECK_ERROR"_code);
  game.arrange([](GameWorld& world) { world.base().money = 19; });
  EXPECT_EQ(code(MessageExpeditionRecover{{kWounded}}), "E_NOT_ENOUGH_MONEY"_code);
  game.arrange([](GameWorld& world) { world.role().expedition.heals = 3; });
  EXPECT_EQ(code(MessageExpeditionRecover{{kWounded}}), "E_EXPEDITION_OVER_RECOVER"_code);
  EXPECT_THAT(game.serverRole().expedition.woundedCards, SizeIs(2));
}

TEST(Expedition, TheFirstReasonAgainstAFightOrARecoveryIsTold) {
  Expedition game;
  Role& role = game.role();
  const auto fight = [&](std::vector<int64_t> cards) {
    return whyNoFight(role, level(101), {.cards = std::move(cards)});
  };
  EXPECT_EQ(fight({0, kWounded}), nullptr);
  EXPECT_STREQ(fight({kDead}), "E_EXPEDITION_DEAD");
  EXPECT_STREQ(fight({kDead, kForeign}), "E_EXPEDITION_COUNTRY_ERROR");
  role.base.pp = 0;
  EXPECT_STREQ(fight({kDead, kForeign}), "E_NOT_ENOUGH_PP");
  EXPECT_STREQ(fight({0, 0}), "CURRENT_DECK_EMPTY");

  const Deck deck{.cards = {0, kWounded}};
  role.base.money = 20;
  EXPECT_EQ(whyNoRecover(role, deck), nullptr);
  role.expedition.heals = 1;
  EXPECT_STREQ(whyNoRecover(role, deck), "E_NOT_ENOUGH_MONEY");
  role.expedition.heals = 3;
  EXPECT_STREQ(whyNoRecover(role, deck), "E_EXPEDITION_OVER_RECOVER");
  role.cards[kWounded].hp = kWoundedHp + 0.7f;
  EXPECT_STREQ(whyNoRecover(role, deck), "EXPEDITION_RECOVER_HINT2");
}

TEST(ExpeditionMap, ShowsTheLevelsUpToTheNextAndScrollsThere) {
  struct Case {
    int32_t last;
    size_t icons, cleared;
    float height, offset;
    const char* stars;
  };
  for (const Case& each :
       {Case{-1, 1, 0, 1280, 0, "0/12"}, Case{201, 1, 0, 1280, 0, "0/12"},
        Case{102, 3, 2, 1280, -200, "2/12"}, Case{106, 6, 6, 1460, -500, "12/12"}}) {
    SCOPED_TRACE(each.last);
    Game game;
    game.role().expedition.lastLevel[0] = each.last;
    game.open(LayerId::ExpeditionScene);
    game.stage.run(1);
    const auto* map = game.all<ExpeditionSceneScrollLayer>().at(0);
    EXPECT_THAT(game.all<ExpeditionMapIcon>(), SizeIs(each.icons));
    EXPECT_THAT(game.sprites("UI/Scene/btn_msnHed2_2.png"), SizeIs(each.cleared));
    EXPECT_EQ(map->contentSize().height, each.height);
    EXPECT_EQ(map->contentOffset().y, each.offset);
    EXPECT_TRUE(game.shows(each.stars));
  }
}

TEST(ExpeditionMap, TellsOfClearedLevelsAndOfPPAndLeadsBackToItsPage) {
  Expedition game(Stage::With);
  game.arrange([](GameWorld& world) { world.role().expedition.lastLevel[0] = 104; });
  const int32_t cap = tables().getVipConfig(game.role().base.vipLevel).ppMax;
  game.role().base.pp = cap - 2;
  game.role().base.ppTime = DateTime::now().addSeconds(-1000);
  EXPECT_EQ(Energy::pp(game.role().base).secondsToFull(DateTime::now()), 6200);
  game.openMap();
  game.photograph("expedition-map");
  EXPECT_TRUE(game.shows(fmt::format("{}/{}", cap - 2, cap)));
  game.tapLevel(3);
  game.dismiss(str("EXPEDITION_ALREADY_CLEAR"));
  EXPECT_FALSE(game.showsDeck());

  game.passTime(6200);
  game.stage.run(1.1f);
  EXPECT_TRUE(game.shows(fmt::format("{}/{}", cap, cap)));
  EXPECT_TRUE(game.shows("00:00:00"));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::WorkdayEvent);
  EXPECT_TRUE(game.shows("6/12"));
}

TEST(ExpeditionPage, OpensBattlefieldsOnlyInItsWindowAndFromItsLevel) {
  Expedition game(Stage::With);
  game.openPage();
  game.photograph("expedition-page");
  EXPECT_TRUE(game.shows(str("EXPEDITION_NO_RANK")));
  game.tap(515, 310);  // the third battlefield
  EXPECT_EQ(game.layer(), LayerId::ExpeditionScene);
  EXPECT_TRUE(game.shows(level(301).name));

  Installed<CommonConfig> common(CommonConfig::instance());
  common->OpenExpedition = game.role().base.level + 1;
  game.server.refuseNext("E_EVENT_CLOSE"_code);
  game.openMap();
  EXPECT_FALSE(game.shows(str("E_EVENT_CLOSE")));
  EXPECT_TRUE(game.shows(str("EXPEDITION_OPEN_LEVEL", game.role().base.level + 1)));

  common->OpenExpedition = game.role().base.level;
  game.open(LayerId::Mail);
  game.setTime(6, 23);
  game.openMap();
  EXPECT_TRUE(game.shows(str("EVENT_DISABLE")));
  EXPECT_FALSE(game.shows("0/12"));
  game.tap(str("TOP10"));
  game.dismiss(str("E_EVENT_CLOSE"));
  EXPECT_EQ(game.layer(), LayerId::Main);

  game.openPage();
  game.setTime(7, 0);
  game.stage.run(3);
  EXPECT_TRUE(game.shows("0/12"));
  game.tap(515, 310);
  EXPECT_EQ(game.layer(), LayerId::ExpeditionScene);
}

TEST(ExpeditionPage, TheClockCountsToTheStartAndToTheEnd) {
  Game game;
  const DateTime start = DateTime::now(), end = start.addHours(5);
  const auto at = [&](const DateTime& now) { return eventClockText({false, start, end}, now); };
  EXPECT_EQ(at(start.addHours(-30).addSeconds(-309)), str("EVENT_MAIN_TIME_WAIT", 30, 5, 9));
  EXPECT_EQ(at(start), str("EVENT_MAIN_TIME", 5, 0, 0));
  EXPECT_EQ(at(end), str("EVENT_MAIN_TIME", 0, 0, 0));
  EXPECT_EQ(at(end.addSeconds(1)), str("EVENT_MAIN_TIME_OVER"));
}

TEST(ExpeditionPage, EachOfItsPagesComesBack) {
  Expedition game(Stage::With);
  game.arrange([](GameWorld& world) { world.role().expedition.totalStars = 37; });
  game.openPage();
  const std::pair<const char*, std::string> pages[] = {
      {"EVENT_HELP", tables().getHelpConfig("Expedition").contents.at(0).title},
      {"RULE", ExpeditionManager::instance().eventdesc},
      {"TOP10", "37"},
      {"LASTTOP10", "36"}};
  for (const auto& [key, shown] : pages) {
    game.tap(str(key));
    game.photograph(std::string("expedition-") + key);
    EXPECT_TRUE(game.shows(shown)) << key;
    EXPECT_FALSE(game.shows(str("CHALLENGE"))) << key;
    game.tap(str("BACK"));
  }
  game.tap(str("EXPEDITION_SHOP"));
  EXPECT_EQ(game.player->shop.shopKind, ShopKind::Expedition);
  game.tap(str("BACK"));
  EXPECT_TRUE(game.shows(str("CHALLENGE")));

  const Ranking few = rankingOf(ExpeditionRanking{{{.name = "Ash"}, {.name = "Elm"}}, {9}});
  EXPECT_EQ(few.rows.at(0).points, 9);
  EXPECT_EQ(few.rows.at(1).points, std::nullopt);
}

TEST(ExpeditionPage, ANewWeekKeepsTheDecksAndRemembersTheStars) {
  Expedition game;
  game.arrange([](GameWorld& world) { world.role().expedition.totalStars = 37; });
  game.openPage();
  game.open(LayerId::Mail);
  game.setTime(8, 12);
  send(MessageExpeditionStart{}, &game.scene(), onCode("E_LEVEL_ERROR"_code, [] {}));
  game.settle();
  game.openPage();
  EXPECT_THAT(game.role().expedition.woundedCards, IsEmpty())
      << "a new week heals all wounds, even if its first request is refused";
  EXPECT_EQ(game.role().expedition.decks[1].name, "Thorns");
  EXPECT_FALSE(game.shows("37"));
  game.tap(str("LASTTOP10"));
  EXPECT_TRUE(game.shows("37"));
}

}  // namespace
}  // namespace kelvara

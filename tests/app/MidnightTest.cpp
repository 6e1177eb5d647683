#include "app/Purchasing.h"
#include "host/DesktopHost.h"
#include "net/messages/CardMessages.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "screens/modes/expedition/ExpeditionSceneScrollLayer.h"
#include "server/Calendar.h"
#include "server/Guilds.h"
#include "server/TimedEvents.h"
#include "tests/app/Launch.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Rewards.h"
#include "tests/screens/cards/Collection.h"
#include "ui/scene/StartBattle.h"
#include "ui/widgets/ItemSprite.h"

// A new day begins while the game runs, while it sleeps, or because the device has travelled.

namespace kelvara {
namespace {

/// The veteran on the main screen.
struct Evening : Launch {
  explicit Evening(int weekday = 1) {
    setTime(weekday, 12);
    rememberVeteran();
    startToLogin();
    tapEnter();
  }
  void sleep(int64_t seconds = 24 * 3600) {
    stage.director().enterBackground();
    passTime(seconds);
    stage.director().enterForeground();
  }
};

TEST(Midnight, APaymentThatIsReportedThenLeavesWhatWasBegun) {
  Evening game;
  const Installed<Host, DesktopHost> desktop(game.files.path("key"));
  readyForBattle(game, BattleType::Story);
  startBattle(BattleType::Story);
  game.settle();
  game.sleep();
  Purchasing::purchase(*ProductManager::instance().getProduct("ruby60"));
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 60, 60));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(Midnight, AChangedDeckIsSavedBeforeTheNewDayBegins) {
  constexpr void (*kWays[])(Evening&) = {[](Evening& game) { game.tap("Shop"); },
                                         [](Evening& game) {
                                           game.stage.drag({269, 865}, {269, 400});  // more energy
                                           game.settle();
                                           game.tap(str("CONFIRM"));
                                           game.dismiss(str("E_AFK"));
                                         }};
  for (const auto leave : kWays) {
    Evening game;
    game.arrange([](GameWorld& world) { world.base().ap = 0, world.base().apTime = world.now(); });
    game.open(LayerId::EditPlayerDeck);
    game.stage.drag({128, 575}, {512, 385});  // the first card to the last place
    game.settle();
    game.sleep(13 * 3600);  // too short to regain all energy
    leave(game);
    EXPECT_EQ(game.serverRole().decks.decks[0].cards.back(), 101);
    game.open(LayerId::Main);
    game.dismiss(str("E_AFK"));
    game.awaitGameScene();
    EXPECT_EQ(game.layer(), LayerId::Update);
  }
}

TEST(Nap, EnergyThatHasGrownBackCountsAtOnce) {
  Evening game(5);
  game.arrange([](GameWorld& world) { world.base().pp = 0, world.base().ppTime = world.now(); });
  game.openPage(HubPage::Weekend);
  game.sleep(3 * 3600);
  game.tap(str("CHALLENGE"));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(Midnight, AChangedDefenceCanStillBeSaved) {
  Evening game;
  game.server.with([](GameWorld& world) { world.role().decks.defensiveDeck = {}; });
  game.open(LayerId::Compete);
  game.tap(str("DEFENSIVE_DECK"));
  game.tap(str("LOAD_DECK"));
  game.tap(str("E_DECK_DEFAULT_NAME", 1));
  game.sleep();
  game.stage.run(1);
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("SAVE_DEFDECK_SUCCESS"));
  EXPECT_FALSE(game.serverRole().decks.defensiveDeck.isEmpty());
}

/// Opens the silver event, with that many chances left today.
void openSilver(Game& game, int32_t chances) {
  game.arrange([&](GameWorld& world) {
    world.role().dailyEventProgress[0] = {
        .chancesLeft = chances, .unlockedCount = 1, .time = world.now()};
  });
  game.openPage(HubPage::Silver);
}

TEST(Midnight, OnlyThenDoesARefusalAskForNewChances) {
  const struct {
    const char *refusal, *button;
    void (*open)(Game&);  // with nothing left for today
  } cases[] = {{"SCENE_CHANCE_NOT_ENOUGH", "CONDITION_NONE",
                [](Game& game) {
                  game.arrange([](GameWorld& world) {
                    world.role().levelProgress[1] = {.id = 1, .cleared = {1}, .time = world.now()};
                  });
                  openers::showStoryLevel(1);
                  game.settle();
                }},
               {"EVENT_CHANCE_NOT_ENOUGH", "CHALLENGE", [](Game& game) { openSilver(game, 0); }},
               {"E_BATTLE_CHANCE_NOT_ENOUGH", "START",
                [](Game& game) {
                  openSilver(game, 1);
                  game.tapInRow("I", str("CHALLENGE"));
                  game.tap(str("ONEKEY_EVENT"));
                  game.confirm(strf("ONEKEY_EVENT_COMFIRM", 9));
                  skipRewards(game);
                }},
               {"BOSSEVENT_NOT_ENOUGH_CHANCE", "FIGHT",
                [](Game& game) {
                  game.openPage(HubPage::DailyBoss);
                  game.arrange([](GameWorld& world) { world.role().bossEvent.chancesLeft = 0; });
                  game.open(LayerId::Mail);
                  game.openPage(HubPage::DailyBoss);
                }},
               {"E_GUILD_INSTANCE_CHANCE_NOT_ENOUGH", "FIGHT",
                [](Game& game) {
                  game.arrange([](GameWorld& world) { joinGuild(world); });
                  game.open(LayerId::GuildOpen);
                  game.tap(str("GUILD_INSTANCE"));
                  game.stage.run(0.5f);
                  game.arrange([](GameWorld& world) { world.base().guildInstanceChances = 0; });
                  game.tapInRow("Tide Vault", str("FIGHT"));
                }},
               {"E_VIPLEVEL_CHANCE_NOT_ENOUGH", "FIGHT",
                [](Game& game) {
                  game.arrange([](GameWorld& world) {
                    world.role().vipLevelProgress[2] = {.id = 2, .times = 3, .stamp = dayOf(world)};
                  });
                  game.open(LayerId::VipLevelDetail, int64_t{2});
                }},
               {"E_ENTIRE_COMPETE_NOT_ENOUGH", "CHALLENGE", [](Game& game) {
                  game.arrange([](GameWorld& world) {
                    EntireCompeteInfo& info = world.role().entireCompete;
                    info.joined = 1, info.battlesToday = 10, info.time = world.now();
                  });
                  game.open(LayerId::EntireCompete);
                }}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.refusal);
    Evening game(0);
    each.open(game);
    const auto requestsOfATap = [&] {
      const size_t before = game.server.received().size();
      game.tap(str(each.button));
      game.dismiss(str(each.refusal));
      return game.server.received().size() - before;
    };
    EXPECT_EQ(requestsOfATap(), 0u);
    game.passTime(24 * 3600);
    EXPECT_EQ(requestsOfATap(), 1u);
  }
}

void buyDeck(Game& game) {
  game.tap(str("E_DECK_DEFAULT_NAME", 5));
  game.confirm(strf("E_BUY_EXTRA_DECK_CONFIRM", 100));
}

void changeSkin(Game& game) {
  game.tap(cardIcon(game, 101));
  game.tap(175, 620);  // the card's art
  game.tap(str("CARD_REMOVE"));
  game.confirm(strf("SKIN_REMOVE_CONFIRM", 200));
  skipRewards(game);
  game.tap(str("SKIN"));
  game.tap(game.all<SkinSprite>().at(0));
  game.tap(str("CARD_CHANGE"));
  game.tap(str("CARD_CLOSE"));
}

TEST(Midnight, WhatIsPaidForAboveAChangedDeckLeavesItsChanges) {
  for (const auto pay : {buyDeck, changeSkin}) {
    Evening game;
    game.arrange([](GameWorld& world) {
      world.role().cards.at(101).makeInfo(10, 1, 5, 0, 0, 1);
      world.base().crystal = 20'000;
    });
    game.open(LayerId::SmashBattle);
    game.tap(str("MODIFY_DECK"));
    game.stage.drag({128, 565}, {512, 375});  // the first card to the last place
    game.settle();
    game.sleep();
    pay(game);
    game.tap(str("BACK"));
    EXPECT_EQ(game.serverRole().decks.decks[0].cards.back(), 101);
    game.tap(str("BACK"));
    game.dismiss(str("E_AFK"));
    game.awaitGameScene();
    EXPECT_EQ(game.layer(), LayerId::Update);
  }
}

TEST(Midnight, HealingAnExpeditionLeavesTheChangesOfItsDeck) {
  constexpr int64_t kWounded = 113, kWhole = 115;
  Evening game;
  game.arrange([](GameWorld& world) {
    ExpeditionInfo& expedition = world.role().expedition;
    expedition.decks[0].cards = {kWounded, kWhole};
    expedition.woundedCards.emplace_back(world.role().getCard(kWounded)).hp = 1;
  });
  game.openPage(HubPage::Expedition);
  game.tap(125, 310);  // the first battlefield
  game.stage.run(1);
  const Point head = game.all<ExpeditionMapIcon>().at(0)->toWorld({0, 70});
  game.tap(head.x, head.y);
  game.stage.drag({128, 525}, {512, 335});  // the first card to the last place
  game.settle();
  game.sleep();
  game.tap(str("EXPEDITION_RECOVER", 3));
  game.confirm(strf("EXPEDITION_RECOVER_HINT", 20, 1));
  game.tap(str("BACK"));
  EXPECT_EQ(game.serverRole().expedition.decks[0].cards.back(), kWounded);
}

TEST(Midnight, WinningAllCostsWhatThePlayerWasTold) {
  Evening game(6);  // the event runs on the next day too
  openSilver(game, 1);
  game.tapInRow("I", str("CHALLENGE"));
  game.passTime(12 * 3600);
  const int32_t money = game.role().base.money;
  game.tap(str("ONEKEY_EVENT"));
  game.confirm(strf("ONEKEY_EVENT_COMFIRM", 9));
  skipRewards(game);
  EXPECT_EQ(game.role().base.money, money - 9);
  EXPECT_TRUE(game.shows(strf("RESIDUE_CHANCE", "3/4")));
}

TEST(Midnight, ATaskOfYesterdayMakesRoomForThatOfToday) {
  Evening game;
  game.server.with([](GameWorld& world) { countDeed(world, MessageBuyCard::typeId); });
  game.open(LayerId::Activity);
  game.passTime(24 * 3600);
  game.tapInRow("New faces", str("REWARD_RECEIVE"));
  game.dismiss(str("E_REWARD_CANNOT_RECEIVE"));
  game.tapInRow("New faces", str("REWARD_TO_GO"));
  EXPECT_EQ(game.layer(), LayerId::BuyCard);
}

TEST(Midnight, InAnotherTimeZoneTheServerIsAskedForItsTime) {
  const auto moveTo = [](const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
  };
  moveTo("CET-1");
  Evening game;
  game.sleep(60);
  game.open(LayerId::Mail);
  EXPECT_EQ(game.layer(), LayerId::Mail);
  game.server.with([](GameWorld& world) { world.time = world.now(); });
  const int hour = DateTime::now().hour;
  moveTo("EST5");
  game.sleep(60);
  game.open(LayerId::Menu);
  game.open(LayerId::Main);
  game.dismiss(str("E_AFK"));
  game.awaitGameScene();
  game.closeNews();
  game.tapEnter();
  EXPECT_EQ(DateTime::now().hour, hour);
  moveTo("UTC0");
}

}  // namespace
}  // namespace kelvara

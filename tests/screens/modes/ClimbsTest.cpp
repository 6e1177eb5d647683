#include "config/LevelInfoManager.h"
#include "config/Tables.h"
#include "engine/TableView.h"
#include "net/ErrorKeys.h"
#include "net/messages/DeckMessages.h"
#include "net/messages/SmashRogMessages.h"
#include "net/messages/TowerMessages.h"
#include "screens/deck/EditPlayerDeckLayer.h"
#include "screens/modes/climbs/ClimbViews.h"
#include "screens/modes/climbs/RogDeckLayer.h"
#include "screens/modes/climbs/RogOffers.h"
#include "server/Replays.h"
#include "tests/game/Directly.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Rewards.h"
#include "tests/game/WithReply.h"
#include "tests/screens/battle/Battles.h"
#include "ui/kit/Texts.h"
#include "ui/scene/RefillOffers.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/CardSpriteMini.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

struct ClimbGame : Game {
  ClimbGame() : Game(Stage::With) {}

  float scrolled() { return -all<TableView>().at(0)->contentOffset().y; }
  void fight() { tap(str("FIGHT")); }
  /// The foremost widget of a lent card.
  CardSprite* widgetOf(int32_t cardId) {
    CardSprite* found = nullptr;
    for (CardSprite* widget : all<CardSprite>())
      if (widget->card().id == cardId) found = widget;
    return found;
  }
  void tapOffer(int index) { tap(all<RewardIcon>().at(index)->picture()); }
  void putIntoRogDeck(int slot, int32_t cardId) {
    tap(128.0f * static_cast<float>(slot % 4 + 1), slot < 4 ? 520.0f : 330.0f);
    tap(widgetOf(cardId));
    tap(str("INTO_DECK"));
  }
  /// Opens the rog screen on that floor, with two cards that are both in the first deck.
  void openRog(int32_t floor, const std::function<void(RogInfo&)>& change = [](RogInfo&) {}) {
    arrange([&](GameWorld& world) {
      RogInfo& run = world.role().rog;
      run.floor = run.progress = floor;
      run.time = world.now();
      run.cards = {lentCard(run, 1), lentCard(run, 9)};
      run.decks[0].cards = {1, 9};
      change(run);
    });
    open(LayerId::Rog);
  }
};

// --- The tower

TEST(Tower, AQuickClearEndsOnTheNewFloorAndAResetLeadsDownAgain) {
  ClimbGame game;
  game.arrange([](GameWorld& world) {
    world.base().towerFloor = 1, world.base().towerTopFloor = 6, world.base().ap = 10;
    world.base().apTime = world.now();
  });
  game.open(LayerId::Tower);
  game.photograph("tower");
  EXPECT_EQ(game.scrolled(), 184);
  game.fight();
  game.photograph("tower-floor");
  game.tap(str("TOWER_BATTLE_TEN", 3));
  game.tap(str("TOWER_BATTLE_ONE"));
  EXPECT_THAT(game.sent<MessageTowerOne>(), IsEmpty());
  skipRewards(game);
  game.stage.run(1);
  EXPECT_EQ(game.layer(), LayerId::Tower);
  EXPECT_TRUE(game.shows(str("TOWER_PROGRESS") + "4/20"));
  EXPECT_EQ(game.scrolled(), 4 * 184);
  EXPECT_EQ(game.role().evolvePills, game.serverRole().evolvePills);

  game.fight();
  for (const std::string& clear : {str("TOWER_BATTLE_TEN", 0), str("TOWER_BATTLE_ONE")}) {
    game.tap(clear);
    game.dismiss(str("E_NOT_ENOUGH_AP"));
  }
  EXPECT_THAT(game.sent<MessageTowerTen>(), SizeIs(1));
  game.tap(str("BACK"));

  game.tap(str("TOWER_RESET", 2));
  game.confirm(str("TOWER_RESET_TIP"));
  game.stage.run(1);
  EXPECT_EQ(game.scrolled(), 0);
  EXPECT_TRUE(game.shows(str("TOWER_RESET", 1)));
}

TEST(Tower, ClearsAsManyFloorsAsItsButtonSays) {
  ClimbGame game;
  game.arrange([](GameWorld& world) {
    world.base().towerFloor = 1, world.base().towerTopFloor = 12, world.base().ap = 5;
    world.base().apTime = world.now();
  });
  game.open(LayerId::Tower);
  game.fight();
  EXPECT_TRUE(game.shows(str("TOWER_BATTLE_TEN", 1)));
  game.passTime(300);
  game.stage.run(1);
  EXPECT_TRUE(game.shows(str("TOWER_BATTLE_TEN", 2)));
  game.tap(269, 865);  // more energy
  game.confirm(apOffer("RECOVER_AP_USE_MONEY2"));
  game.tap(str("TOWER_BATTLE_TEN", 11));
  skipRewards(game);
  game.stage.run(1);
  EXPECT_TRUE(game.shows(str("TOWER_PROGRESS") + "12/20"));
}

TEST(Tower, ClearingOneFloorUpToTheBestLeavesOnlyTheFight) {
  ClimbGame game;
  game.arrange(
      [](GameWorld& world) { world.base().towerFloor = 5, world.base().towerTopFloor = 6; });
  const int32_t ap = game.role().base.ap - nextTowerFloor(game.role().base)->ap;
  game.open(LayerId::Tower);
  game.fight();
  game.tap(str("TOWER_BATTLE_ONE"));
  skipRewards(game);
  game.stage.run(1);
  EXPECT_EQ(game.role().base.ap, ap);
  EXPECT_EQ(game.scrolled(), 6 * 184);
  game.photograph("tower-best");
  game.fight();
  EXPECT_TRUE(game.shows(nextTowerFloor(game.serverRole().base)->name));
  EXPECT_FALSE(game.shows(str("TOWER_BATTLE_ONE")));
  EXPECT_EQ(askDirectly(game.server, MessageTowerOne{}).first, "E_LEVEL_UNCOMPLETE"_code);
}

TEST(Tower, AFightOpensTheNextFloorUnlessTheStoryLocksIt) {
  ClimbGame game;
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    world.role().levelProgress.erase(2);
  });
  game.open(LayerId::StoryMap);
  const int32_t chapter = game.player->battle.battleFieldId;
  game.open(LayerId::Tower);
  game.tap(str("TOP10"));
  game.tap(str("BACK"));
  game.fight();
  EXPECT_FALSE(game.shows(str("TOWER_BATTLE_ONE")));
  game.fight();
  finishBattle(game);
  EXPECT_TRUE(game.shows(str("TOWER_PROGRESS") + "1/20"));

  game.fight();
  game.dismiss(str("TOWER_UNLOCK_TIP", LevelInfoManager::instance().getLevelInfo(2)->name));
  EXPECT_FALSE(game.shows(str("CONFIRM")));
  EXPECT_EQ(game.layer(), LayerId::Tower);
  for (const auto& [floor, dimmed] : {std::pair{1, true}, {2, true}, {3, false}})
    EXPECT_EQ(towerSlot(game.role(), floor)->dimmed, dimmed) << floor;
  game.open(LayerId::StoryMap);
  EXPECT_EQ(game.player->battle.battleFieldId, chapter) << "the map is where the player left it";
}

TEST(Tower, TheReplaysOfAFloorAreThoseOfTheTower) {
  ClimbGame game;
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    keepReplay(world, 1, 0, {});  // of the story
  });
  game.open(LayerId::Tower);
  game.fight();
  game.tap(str("REPLAY"));
  game.dismiss(str("REPLAY_NONE"));
  game.tap(str("BACK"));
  game.fight();
  finishBattle(game);

  game.tap(str("TOWER_RESET", 2));
  game.confirm(str("TOWER_RESET_TIP"));
  game.fight();
  game.tap(str("REPLAY"));
  game.photograph("replays");
  game.tap(str("MAIL_BTN"));
  finishBattle(game);
  EXPECT_EQ(game.layer(), LayerId::Replay);
  EXPECT_TRUE(game.shows(str("MAIL_BTN"))) << "the list survives a replay";
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::TowerBattle);
}

TEST(Tower, ItsEventReplacesTheResetsAndTheRepeatedRewards) {
  ClimbGame game;
  const TowerConfig& event = *TowerInfoManager::instance().getTowerConfig();
  RoleBase base;
  base.towerTopFloor = base.towerResetCount = 1;
  base.towerResetTime = event.starttime;
  const TowerInfo& floor = *nextTowerFloor(base);
  // The floor gives gold and a pill, but money during the event. Only the pill has an icon.
  for (const auto& [now, resets, icons] : {std::tuple{event.starttime, 2, 0},
                                           {event.endtime, 3, 0},
                                           {event.endtime.addSeconds(1), 2, 1}}) {
    EXPECT_EQ(towerResetsLeft(base, now), resets);
    EXPECT_THAT(shownRewards(base, floor, now), SizeIs(icons));
  }
  base.towerResetCount = 9;
  EXPECT_EQ(towerResetsLeft(base, event.starttime), 0);

  Installed<TowerInfoManager> tower;
  game.files.write("tower.xml",
                   R"(<Tower><Event starttime="2024-01-01" endtime="2024-01-08"/></Tower>)");
  tower->load("tower.xml");
  EXPECT_EQ(&repeatRewards(floor, tower->getTowerConfig()->starttime), &floor.reward)
      << "an event without rewards leaves the floor's own";
}

// --- Smash

TEST(Smash, AFloorIsFoughtOnceAndExploredAfterAReset) {
  ClimbGame game;
  game.arrange(makeMighty);
  game.open(LayerId::Smash);
  const int32_t money = game.role().base.money;
  game.tap(str("SHOP_REFRESH", 5));
  game.confirm(strf("SMASH_REFRESH_TIP", 20));
  game.settle();
  EXPECT_EQ(game.role().base.money, money - 20);
  game.photograph("smash");
  game.fight();
  game.fight();
  finishBattle(game);
  EXPECT_EQ(game.layer(), LayerId::Smash);
  EXPECT_TRUE(game.shows(str("SMASH_PROGRESS") + "1"));

  game.tap(str("TOWER_RESET", 1));
  game.confirm(str("SMASH_RESET_TIP"));
  game.stage.run(1);
  game.fight();
  EXPECT_FALSE(game.shows(str("FIGHT")));
  game.tap(str("EXPLORE"));
  skipRewards(game);
  game.stage.run(1);
  EXPECT_EQ(game.layer(), LayerId::Smash);
  EXPECT_EQ(game.scrolled(), 184);

  game.tap(str("TOWER_RESET", 0));
  game.confirm(str("SMASH_RESET_TIP"));
  game.dismiss(str("E_CAMPAIGN_RESET_ERROR"));
  game.tap(str("TLT_ACTDESC"));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Smash);
}

TEST(Smash, TheStageKeepsItsSecretsAndSwitchesDecks) {
  ClimbGame game;
  game.arrange([](GameWorld& world) {
    SmashInfo& run = world.role().smash;
    run.floor = run.progress = 24, run.levelId = 2000;
    world.role().decks.decks[1].cards = {101};
  });
  game.open(LayerId::Smash);
  EXPECT_TRUE(game.shows("？？"));
  game.fight();
  game.photograph("smash-floor");
  EXPECT_FALSE(game.shows("Guard"));
  std::vector<int32_t> enemies;
  for (CardSpriteMini* head : game.all<CardSpriteMini>()) enemies.push_back(head->card().id);
  EXPECT_THAT(enemies, ElementsAre(2, 5, 9, 0, 0));

  game.tap(62, 900);  // the portrait
  game.tap(str("SWITCH_DECK"));
  EXPECT_FALSE(game.shows(str("E_DECK_DEFAULT_NAME", 2))) << "the player's panel covers the button";
  game.tap(str("COMMON_CLOSE"));
  for (const int emptyThenFilled : {3, 2}) {
    game.tap(str("SWITCH_DECK"));
    game.tap(str("E_DECK_DEFAULT_NAME", emptyThenFilled));
  }
  ASSERT_THAT(game.sent<MessageUpdatePlayerDeck>(), SizeIs(1));
  EXPECT_EQ(game.sent<MessageUpdatePlayerDeck>()[0].decks.defensiveDeck,
            game.role().decks.defensiveDeck);
  EXPECT_EQ(game.role().decks.current, 1u);
  EXPECT_EQ(game.serverRole().decks.current, 1u);
  game.tap(str("MODIFY_DECK"));
  EXPECT_THAT(game.all<EditPlayerDeckNewLayer>(), SizeIs(1));
}

TEST(Climbs, AnotherEnemyStandsInForOneThatHasGoneFromTheTables) {
  ClimbGame game;
  game.arrange([](GameWorld& world) {
    constexpr int32_t kGone = 9999;
    world.role().smash.levelId = world.role().rog.levelId = kGone;
  });
  for (const int layer : {LayerId::Smash, LayerId::Rog}) {
    game.open(layer);
    EXPECT_TRUE(game.shows(str("FIGHT"))) << layer;
  }
}

TEST(Climbs, AnEnemyWithoutHPHasThatOfTheMode) {
  ClimbGame game;
  Installed<CommonConfig> rules(CommonConfig::instance());
  rules->SmashEnemyHP = 4000, rules->RogEnemyHP = 5000;
  Installed<SmashManager> smash;
  Installed<RogManager> rog;
  game.files.write("climb.xml", R"(<Climb><Event endtime="168"/><Level id="1"/></Climb>)");
  smash->load("climb.xml");
  rog->Load("climb.xml");
  game.arrange([](GameWorld& world) { world.role().smash.levelId = world.role().rog.levelId = 1; });
  const auto hpOf = [&](const auto& request) {
    return askDirectly(game.server, request).second.setup.opponent.hp;
  };
  EXPECT_EQ(hpOf(MessageSmashStart{}), 4000);
  EXPECT_EQ(hpOf(MessageRogStart{}), 5000);
}

TEST(Climbs, SmashTellsOfAnEndedRunFirstAndRogOfItsClosedWindow) {
  ClimbGame game;
  Installed<SmashManager> smash(SmashManager::instance());
  Installed<RogManager> rog(RogManager::instance());
  smash->config->endtime = rog->config->endtime = 120;
  game.setTime(6, 12);
  game.arrange(
      [](GameWorld& world) { world.role().smash.runState = world.role().rog.runState = kRunOver; });
  for (const auto& [layer, refusal, refreshes] :
       {std::tuple{+LayerId::Smash, "SMASH_ERROR", 5}, {LayerId::Rog, "SMASH_END", 10}}) {
    game.open(layer);
    game.fight();
    game.dismiss(str(refusal));
    game.tap(str("SHOP_REFRESH", refreshes));
    game.dismiss(str("E_CAMPAIGN_NEED_RESET"));
  }
}

TEST(Climbs, ARunThatHasNotBegunKeepsItsResets) {
  ClimbGame game;
  game.arrange([](GameWorld& world) {
    world.role().smash.progress = world.role().smash.floor = 7;
    world.role().rog.progress = world.role().rog.floor = 7;
  });
  for (const auto& [layer, resets, question] :
       {std::tuple{+LayerId::Smash, 1, "SMASH_RESET_TIP"}, {LayerId::Rog, 3, "ROG_RESET_TIP"}}) {
    game.setTime(6, 23);
    game.open(layer);
    EXPECT_TRUE(game.shows(str("SMASH_PROGRESS") + "7"));
    game.setTime(7, 1);  // a new week, and with it a new run
    game.tap(str("TOWER_RESET", resets));
    game.confirm(str(question));
    game.dismiss(str("E_CAMPAIGN_NONEED_RESET"));
    EXPECT_TRUE(game.shows(str("TOWER_RESET", resets)));
    EXPECT_TRUE(game.shows(str("SMASH_PROGRESS") + "0"));
  }
}

TEST(Climbs, ARefreshIsPaidTheRankingLeadsBackAndANewWeekBeginsOnTheGround) {
  ClimbGame game;
  game.arrange([](GameWorld& world) {
    Role& role = world.role();
    role.smash.floor = role.smash.progress = role.rog.floor = role.rog.progress = 7;
  });
  game.open(LayerId::Rog);
  const int32_t money = game.role().base.money;
  for (int left = 10; left > 0; --left) {
    const int32_t enemy = game.role().rog.levelId;
    game.tap(str("SHOP_REFRESH", left));
    game.confirm(strf("ROG_REFRESH_TIP", 10));
    EXPECT_NE(game.role().rog.levelId, enemy);
  }
  EXPECT_EQ(game.role().base.money, money - 10 * common().RogRefreshMoney);

  for (const auto& [weekday, best] : {std::pair{1, "7"}, {8, "0"}}) {
    game.setTime(weekday, 13);
    for (const auto& [layer, ranking] : {std::pair{103, 105}, {112, 114}}) {
      game.open(layer);
      game.tap(str("TOP10"));
      EXPECT_EQ(game.layer(), ranking);
      game.tap(str("BACK"));
      EXPECT_EQ(game.layer(), layer);
      EXPECT_TRUE(game.shows(str("SMASH_PROGRESS") + best)) << layer;
    }
  }
}

// --- Rog

TEST(Rog, ARunFromTheFirstCardsToTheFirstBlessing) {
  ClimbGame game;
  Installed<CommonConfig> rules(CommonConfig::instance());
  int32_t& level = rules->RogPlayerLevel;
  level = 90;
  game.open(LayerId::Rog);
  game.fight();
  game.tap(320, 880);
  EXPECT_THAT(game.all<RogOfferLayer>(), IsEmpty());

  game.fight();
  for (int index = 0; index < 5; ++index) {
    game.tapOffer(index);
    game.tap(str("SELECT"));
  }
  game.cancel(strf("ROG_SELECT_CARD_COMFIRM", 5));
  game.settle();
  game.photograph("rog-cards");
  game.tapOffer(5);
  EXPECT_FALSE(game.shows(str("SELECT")));
  game.tapOffer(0);
  game.tapOffer(5);
  game.tap(str("SELECT"));
  game.confirm(strf("ROG_SELECT_CARD_COMFIRM", 5));
  game.settle();
  skipRewards(game);
  const RogInfo& run = game.role().rog;
  ASSERT_THAT(run.cards, SizeIs(5));
  EXPECT_FALSE(run.haveRogCards(run.list1[0]));

  game.fight();
  game.fight();
  game.dismiss(str("CURRENT_DECK_EMPTY"));
  game.tap(str("MODIFY_DECK"));
  for (int slot = 0; slot < 5; ++slot) game.putIntoRogDeck(slot, run.cards[slot].id);
  game.photograph("rog-deck");
  level = 1;
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("ROG_UPDATE_DECK_COST_ERROR"));
  EXPECT_TRUE(run.decks[0].isEmpty());
  level = 90;
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("SAVE_DEFDECK_SUCCESS"));
  game.tap(str("BACK"));
  game.fight();
  finishBattle(game);
  ASSERT_EQ(run.floor, 1);

  game.fight();
  game.photograph("rog-inscriptions");
  game.tapOffer(0);
  game.tap(str("CONFIRM"));
  const CardSelectInfo task = blessingTask(run, run.list2[0]);
  const auto card = std::ranges::find_if(
      run.cards, [&](const Card& each) { return !task.disabled.contains(each.id); });
  ASSERT_NE(card, run.cards.end());
  const auto index = card - run.cards.begin();
  game.tap(game.widgetOf(card->id));
  game.tap(str("CONFIRM"));
  EXPECT_EQ(run.cards[index].inscription, run.list2[0]);
  game.fight();
  EXPECT_EQ(game.layer(), LayerId::RogBattle);
}

TEST(Rog, AnInscriptionCanBeGivenUpAndBackSavesTheDeck) {
  ClimbGame game;
  game.openRog(1, [](RogInfo& run) {
    run.decks[1].cards = {9};
    run.levelId = RogManager::instance().randRogId(run.floor);
    run.list2 = {401, 402, 403, 2001, 2061, 2501};
  });
  game.fight();
  game.photograph("rog-two-rows");
  game.tap(str("MODIFY_DECK"));  // the second row of inscriptions reaches down to it
  const Node* editor = game.all<RogDeckLayer>().at(0);
  game.tap(320, 320);  // where that button was, now under the decks
  EXPECT_EQ(game.all<RogDeckLayer>().at(0), editor);
  game.tap(str("BACK"));
  EXPECT_THAT(game.sent<MessageRogUpdateDeck>(), IsEmpty());
  game.tap(str("MODIFY_DECK"));
  EXPECT_FALSE(game.shows(str("E_DECK_DEFAULT_NAME", 3)));
  constexpr std::pair<int32_t, const char*> kRefusals[] = {
      {"E_UPDATE_DECK_COST_ERROR"_code, "ROG_UPDATE_DECK_COST_ERROR"},
      {"E_EVENT_CLOSE"_code, "E_EVENT_CLOSE"}};
  for (const auto& [code, text] : kRefusals) {
    game.tap(str("E_DECK_DEFAULT_NAME", 2));
    game.server.refuseNext(code);
    game.tap(str("BACK"));
    game.dismiss(str(text));
    EXPECT_THAT(game.all<RogDeckLayer>(), SizeIs(1));
    game.tap(str("BACK"));
    EXPECT_THAT(game.all<RogDeckLayer>(), IsEmpty())
        << "a refused deck doesn't keep the player in the editor";
    EXPECT_EQ(game.role().rog.currentDeck, 0);
    game.tap(str("MODIFY_DECK"));
  }
  game.tap(str("E_DECK_DEFAULT_NAME", 2));
  game.server.refuseNext("E_EVENT_CLOSE"_code);
  game.tap(str("BACK"));
  game.dismiss(str("E_EVENT_CLOSE"));
  for (const int deck : {1, 2}) game.tap(str("E_DECK_DEFAULT_NAME", deck));  // chooses it again
  game.tap(str("BACK"));
  EXPECT_THAT(game.all<RogDeckLayer>(), IsEmpty());
  EXPECT_EQ(game.role().rog.currentDeck, 1);
  EXPECT_EQ(game.serverRole().rog.currentDeck, 1);
  game.tap(str("MODIFY_DECK"));
  game.putIntoRogDeck(1, 1);
  game.tap(str("BACK"));
  EXPECT_THAT(game.all<RogDeckLayer>(), IsEmpty());
  EXPECT_THAT(game.serverRole().rog.decks[1].cards, ElementsAre(9, 1, 0, 0, 0, 0, 0, 0));

  game.tap(320, 880);
  game.cancel(str("ROG_GIVEUP_INSCRIPTION_CONFIRM"));
  EXPECT_THAT(game.sent<MessageRogBless>(), IsEmpty());
  game.fight();
  game.tap(320, 880);
  game.confirm(str("ROG_GIVEUP_INSCRIPTION_CONFIRM"));
  game.fight();
  EXPECT_EQ(game.layer(), LayerId::RogBattle);
}

TEST(Rog, RestartsAndTheHighFloorsCostFestivalMoney) {
  ClimbGame game;
  game.openRog(15, [](RogInfo& run) { run.runState = kRunOver, run.resetCount = 3; });
  game.photograph("rog");
  for (const int32_t money : {0, 3}) {
    game.arrange([&](GameWorld& world) { world.role().festivalMoney[0].count = money; });
    game.tap(str("ROG_RESTART", 1));
    game.confirm(strf("ROG_RESTART_COMFIRM", 1));
    if (money == 0) game.dismiss(str("E_FESTIVAL_MONEY0_NOT_ENOUGH"));
  }
  game.fight();
  game.confirm(strf("ROG_EVENT_PAY_COMFIRM", 2));
  game.settle();
  EXPECT_EQ(game.role().festivalMoney[0].count, 0);
  EXPECT_FALSE(game.shows(str("ROG_RESTART", 0)));
  game.fight();
  EXPECT_TRUE(game.shows(str("ROG_SELECT_CARD_INFO", 1)));
  game.tap(320, 880);

  game.passTime(24 * 3600);
  game.open(LayerId::Conquest);
  game.open(LayerId::Rog);
  game.tap(str("TOWER_RESET", 3));
  game.confirm(str("ROG_RESET_TIP"));
  game.settle();
  EXPECT_EQ(game.role().rog.floor, 0);
  EXPECT_THAT(game.role().rog.cards, IsEmpty());
}

TEST(Rog, AnOfferOfFewerCardsThanPicksIsTakenWhole) {
  ClimbGame game;
  game.openRog(5);
  const MessageReturnRogGetCard offer{.cards = {game.role().rog.list1.at(0)}, .count = 2};
  withReply(game, offer, [&] { game.fight(); });
  game.tapOffer(0);
  game.tap(str("SELECT"));
  game.confirm(strf("ROG_SELECT_CARD_COMFIRM", 1));
  EXPECT_THAT(game.sent<MessageRogSelectCard>(), SizeIs(1));
}

TEST(Rog, TheServerLendsOnlyWhatItOffered) {
  ClimbGame game;
  const auto code = [&](const auto& request) { return askDirectly(game.server, request).first; };
  game.openRog(5);
  const std::vector<int32_t> offer = game.role().rog.list1;
  ASSERT_THAT(offer, SizeIs(3));
  EXPECT_EQ(code(MessageRogSelectCard{{1}}), "E_CARD_INFO_ERROR"_code);
  EXPECT_EQ(code(MessageRogSelectCard{offer}), "E_CARD_INFO_ERROR"_code);
  EXPECT_EQ(code(MessageRogBless{1, 401}), "E_LEVEL_ERROR"_code);
  EXPECT_EQ(code(MessageRogUpdateDeck{{.cards = {offer[0]}}, 0}), "E_UPDATE_DECK_ERROR"_code);
  EXPECT_EQ(code(MessageRogUpdateDeck{{.cards = {1, 1}}, 0}), "E_UPDATE_DECK_ERROR"_code);
  EXPECT_EQ(code(MessageRogUpdateDeck{{.cards = {1}}, 6}), "E_UPDATE_DECK_ERROR"_code);
  EXPECT_EQ(code(MessageRogSelectCard{{offer[0]}}), 0);
  EXPECT_EQ(code(MessageRogSelectCard{{offer[1]}}), "E_LEVEL_ERROR"_code);
}

TEST(Rog, ABlessingNamesTheFirstReasonOfEachCard) {
  ClimbGame game;
  Installed<CommonConfig> common(CommonConfig::instance());
  constexpr int32_t kInscription = 401;
  std::map<bool, std::vector<int32_t>> byClash;
  for (const CardConfig& card : tables().all().cards)
    byClash[tables().getBlessConflict(card.id, 5, 0, kInscription)].push_back(card.id);
  const int32_t clashing = byClash[true].at(0), free = byClash[false].at(0);
  const int32_t alone = byClash[false].at(1);
  RogInfo run;
  run.cards = {lentCard(run, clashing), lentCard(run, free), lentCard(run, alone)};
  run.decks[0].cards = run.decks[1].cards = {clashing, free};
  run.decks[2].cards = {alone};  // in a deck with room enough

  const int32_t room =
      RogManager::getRogPlayerCost(0) - tables().calcCost(run.getPlayerCurrentDeckInfo());
  common->InscriptionCost.fill(room);
  EXPECT_THAT(blessingTask(run, kInscription).disabled, ElementsAre(Pair(clashing, 64)));
  common->InscriptionCost.fill(room + 1);
  EXPECT_THAT(blessingTask(run, kInscription).disabled,
              testing::UnorderedElementsAre(Pair(free, 4 + 65536), Pair(clashing, 64)));
}

}  // namespace
}  // namespace kelvara

#include "app/Native.h"
#include "config/Tables.h"
#include "engine/EditBox.h"
#include "net/messages/DeckMessages.h"
#include "net/messages/PurchaseMessages.h"
#include "screens/Openers.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/StrategyDetailLayer.h"
#include "screens/deck/DeckChoices.h"
#include "screens/deck/DeckTabs.h"
#include "screens/deck/DefensiveDeckLayer.h"
#include "screens/deck/EditPlayerDeckLayer.h"
#include "screens/deck/LineupLayer.h"
#include "screens/deck/RogPickers.h"
#include "server/Ledger.h"
#include "tests/model/Wire.h"
#include "tests/screens/cards/Collection.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/ItemSprite.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The veteran's first deck holds the cards 101 to 104. The strategies owned are 201 to 206.

/// Leaves the veteran only one card beyond that deck, so that a picker shows all cards at once.
void fewCards(GameWorld& world) {
  std::erase_if(world.role().cards, [](const auto& owned) { return owned.first > 105; });
}

Point slot(int index, float upperRow = 575) {
  return {128.0f * static_cast<float>(index % 4 + 1), upperRow - (index < 4 ? 0.0f : 190.0f)};
}

std::string deckName(int number) { return str("E_DECK_DEFAULT_NAME", number); }
std::string strategyName(int32_t id) { return tables().getStrategyConfig(id)->name; }

/// The bodies of all requests of a type that the server received, in hexadecimal digits.
std::vector<std::string> bodiesSent(Game& game, int32_t typeId) {
  std::vector<std::string> bodies;
  for (const std::string& bytes : game.server.received()) {
    SocketPackageIn package(bytes);
    if (parseRequestHeader(package).value().typeId != typeId) continue;
    std::string body(package.left(), '\0');
    package.read(body.data(), body.size());
    bodies.push_back(toHex(body));
  }
  return bodies;
}

struct DeckGame : Game {
  DeckGame() : Game(Stage::With) { arrange(fewCards); }

  using Game::tap;
  void tap(Point at) { tap(at.x, at.y); }
  void drag(Point from, Point to) {
    stage.drag(from, to);
    stage.run(1);
  }
  CardSprite* widgetOf(int64_t uid) { return cardIcon(*this, uid); }
  void pickCard(int64_t uid) {
    tap(widgetOf(uid));
    tap(str("INTO_DECK"));
  }
  void removeCard(int64_t uid) {
    tap(widgetOf(uid));
    tap(str("CARD_REMOVE"));
  }
  template <class Popup>
  Popup* show(Popup* popup) {
    scene().addChild(popup, 10);
    settle();
    return popup;
  }
  bool hasEnded() { return stage.director().hasEnded(); }
  template <class Popup>
  bool isOpen() {
    return !all<Popup>().empty();
  }
};

TEST(DeckEditor, SavesOnceAndLeavesOnlyAfterTheReply) {
  DeckGame game;
  game.open(LayerId::EditPlayerDeck);
  game.tap(slot(4));
  EXPECT_EQ(game.layer(), LayerId::CardSelect);
  game.pickCard(105);
  game.drag(slot(0), slot(7));
  game.drag(slot(1), {320, 740});

  game.tap(game.all<StrategySprite>().at(0));
  EXPECT_EQ(game.layer(), LayerId::StrategyDeckSelect);
  game.tapInRow(strategyName(3), str("SELECT_STRATEGY"));
  game.tap(str("STRATEGY_AI"));
  game.photograph("deck-start-turn");
  game.tap(str("SET_AI_BTN_LABEL", 8));
  game.photograph("deck-editor");

  game.http->setHeld(true);
  game.stage.tap("Shop");
  game.stage.run(1);
  EXPECT_EQ(game.layer(), LayerId::EditPlayerDeck);
  game.http->setHeld(false);
  game.settle();
  EXPECT_EQ(game.layer(), LayerId::BuyCard);

  // The current deck's index, the defensive deck, then the forty decks. A deck is a word, its name,
  // cards, strategy and start turn.
  std::string bytes = wire("w0  w-1 h0 w4 q101 q102 q103 q104 q0 w0");
  bytes += wire("w-1 h0 w8 q0 q102 q103 q104 q105 q0 q0 q101 q203 w8");
  for (int deck = 1; deck < 40; ++deck) bytes += wire("w-1 h0 w0 q0 w0");
  EXPECT_THAT(bodiesSent(game, 202), ElementsAre(bytes));
  const Deck saved{
      .strategy = 203, .strategyStartTurn = 8, .cards = {0, 102, 103, 104, 105, 0, 0, 101}};
  EXPECT_EQ(game.role().decks.decks[0], saved);
  EXPECT_EQ(game.serverRole().decks, game.role().decks);

  game.tap(str("BACK"));
  ASSERT_EQ(game.layer(), LayerId::EditPlayerDeck);
  game.tap("Shop");
  EXPECT_EQ(game.sent<MessageUpdatePlayerDeck>().size(), 1u) << "unchanged decks aren't sent again";
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Main) << "BACK leads to the editor only after a save";
}

TEST(DeckEditor, ACardGoesWhereItIsDroppedOnEveryDevice) {
  DeckGame game;
  game.scene().setScale(0.675f);  // as on a tall phone
  game.open(LayerId::EditPlayerDeck);
  const Node* card = game.widgetOf(101);
  const auto onScreen = [&](int index) { return card->parent()->toWorld(slot(index)); };
  for (int from = 0; from < 7; ++from) {
    game.drag(onScreen(from), onScreen(from + 1));
    EXPECT_EQ(card->position(), slot(from + 1));
  }

  TouchDispatcher& touches = game.stage.director().touches();
  touches.began(onScreen(7));
  for (int i = 0; i < 2; ++i) touches.moved(onScreen(2));
  game.stage.director().enterBackground();
  game.stage.director().enterForeground();
  EXPECT_EQ(card->position(), slot(7))
      << "the drag was interrupted, so the card returns to its slot";
}

TEST(DeckEditor, NeitherTheCostNorWhatIsGoneKeepsADeckFromBeingSaved) {
  DeckGame game;
  const Deck dear{.strategy = 998, .cards = {101, 102, 999, 105, 0, 0, 0, 0}};
  game.arrange([&](GameWorld& world) {
    world.base().deckCost = 1;
    world.role().decks.decks[1] = dear;
  });
  game.open(LayerId::EditPlayerDeck);
  game.tap(str("LOAD_DECK"));
  game.tap(deckName(2));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.serverRole().decks.decks[0], dear);
}

TEST(DeckEditor, TheNextSlotOpensAtTheLevelThatItsHintNames) {
  DeckGame game;
  game.arrange([](GameWorld& world) { world.base().level = 7, world.base().deckSlots = 4; });
  const auto levelUp = [](GameWorld& world) {
    GeneralRewards rewards;
    world.base().exp = 0;
    rewards.pushExp(tables().getRoleExp(world.base().level)->exp);
    grant(world, rewards);
  };
  game.arrange(levelUp);
  game.open(LayerId::EditPlayerDeck);
  EXPECT_TRUE(game.shows(str("SLOT_UNLOCK_LEVEL", 9)));
  EXPECT_EQ(game.role().base.deckSlots, 4);
  game.arrange(levelUp);
  EXPECT_EQ(std::pair(game.role().base.level, game.role().base.deckSlots), std::pair(9, 5));
}

TEST(DeckEditor, ACardGoesToGrowOnceTheDecksAreSaved) {
  DeckGame game;
  game.open(LayerId::EditPlayerDeck);
  game.drag(slot(0), slot(7));
  game.tap(slot(7));
  game.server.refuseNext("E_CARD_IN_DECK"_code);
  game.tap(str("GROWUP"));
  game.dismiss(str("E_CARD_IN_DECK"));
  EXPECT_FALSE(game.isOpen<CardDetailLayer>()) << "the card is no longer in that slot";

  game.tap(slot(4));
  game.pickCard(105);
  game.tap(slot(4));
  game.tap(str("GROWUP"));
  EXPECT_EQ(game.layer(), LayerId::CardGrowup);
  EXPECT_THAT(shownCards(game), ElementsAre(105));
  EXPECT_THAT(game.serverRole().decks.decks[0].cards, testing::Contains(105));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::EditPlayerDeck);
  EXPECT_EQ(game.widgetOf(105)->position(), slot(4));
}

TEST(DeckEditor, TheWaysToWhereACardDropsSaveTheDecksFirst) {
  DeckGame game;
  game.arrange([](GameWorld& world) {
    for (const auto& [uid, kind] : {std::pair(101, 8), {102, 10}, {103, 12}})
      world.role().cards[uid].id = kind;
  });
  game.open(LayerId::GuildOpen);
  game.tapInRow("Rooks", str("JOIN"));
  game.passTime(60);
  game.open(LayerId::GuildOpen);
  for (const auto& [index, place, way, screen] :
       {std::tuple(0, "FROM_MESTERY_SHOP", "GOTO_MESTERY_SHOP", LayerId::ShopCommon),
        {1, "FROM_SLOT_SHOP", "GOTO_GET_CARD", LayerId::WorkdayEvent},
        {2, "FROM_GUILD_INSTANCE", "GOTO_GET_CARD", LayerId::Guild}}) {
    game.open(LayerId::EditPlayerDeck);
    game.drag(slot(index), slot(7));
    game.tap(slot(7));
    game.tap(str("CARD_PIECE_DROP_PLACE"));
    game.tapInRow(str(place), str(way));
    EXPECT_EQ(game.layer(), screen);
    EXPECT_EQ(game.serverRole().decks.decks[0].cards.back(), 101 + index) << place;
  }
}

TEST(DeckEditor, ARefusedSaveBringsTheStoredDecksBack) {
  DeckGame game;
  game.open(LayerId::EditPlayerDeck);
  game.removeCard(101);
  game.server.refuseNext("E_CARD_IN_DECK"_code);
  game.open(LayerId::BuyCard);
  game.dismiss(str("E_CARD_IN_DECK"));
  EXPECT_EQ(game.layer(), LayerId::EditPlayerDeck);
  EXPECT_TRUE(game.widgetOf(101));

  game.drag(slot(0), slot(1));
  game.tap(slot(6));
  game.pickCard(105);
  EXPECT_EQ(game.widgetOf(101)->position(), slot(1));
  EXPECT_EQ(game.widgetOf(105)->position(), slot(6));
  EXPECT_THAT(game.role().decks.decks[0].cards, ElementsAre(101, 102, 103, 104));

  game.server.refuseNext("E_CARD_IN_DECK"_code);
  game.tap(str("BACK"));
  game.dismiss(str("E_CARD_IN_DECK"));
  game.drag(slot(0), slot(7));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.serverRole().decks.decks[0].cards.back(), 101)
      << "after a new edit the decks are sent again";
}

TEST(DeckEditor, ARequestThatLeavesUnderTheFingerCostsNoEdits) {
  DeckGame game;
  game.open(LayerId::EditPlayerDeck);
  game.drag(slot(0), slot(7));
  game.http->setHeld(true);
  const auto check = [](float) { send(CheckPurchaseRequest{}, nullptr, onCode(0, [] {})); };
  game.scene().scheduleOnce("check", check, 0.1f);
  const Rect shop = game.stage.find("Shop")->worldBox();
  game.stage.hold({shop.x + shop.width / 2, shop.y + shop.height / 2}, 0.3f);
  game.http->setHeld(false);
  game.stage.run(1);
  game.tap("Shop");
  EXPECT_EQ(game.layer(), LayerId::BuyCard);
  EXPECT_EQ(game.serverRole().decks.decks[0].cards.back(), 101);
}

TEST(DeckEditor, DecksThatWereRefusedHoldNobodyAndReplaceNoNewerOnes) {
  DeckGame game;
  game.arrange([](GameWorld& world) { world.role().decks.decks[1].cards = {101, 999}; });
  game.open(LayerId::EditPlayerDeck);
  game.drag(slot(0), slot(7));
  game.server.refuseNext("E_CARD_IN_DECK"_code);
  game.tap(str("BACK"));
  game.dismiss(str("E_CARD_IN_DECK"));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.sent<MessageUpdatePlayerDeck>().size(), 1u)
      << "the same decks would be refused again";

  game.open(LayerId::Smash);
  game.tap(str("FIGHT"));
  game.tap(str("MODIFY_DECK"));
  game.removeCard(102);
  game.tap(str("BACK"));
  const DeckInfo newer = game.serverRole().decks;
  EXPECT_THAT(newer.decks[0].cards, testing::Not(testing::Contains(102)));
  game.open(LayerId::EditPlayerDeck);
  game.tap(str("BACK"));
  EXPECT_EQ(game.serverRole().decks, newer);
}

TEST(DeckEditor, ThePlayersPanelCoversItsTabs) {
  DeckGame game;
  game.open(LayerId::EditPlayerDeck);
  game.tap(62, 900);   // the portrait
  game.tap(220, 720);  // where the panel covers the second deck's tab
  game.tap(str("COMMON_CLOSE"));
  EXPECT_TRUE(game.widgetOf(101)) << "the first deck is still shown";
}

TEST(DeckEditor, ItsTabsSlideBelowTheButtonThatLoadsADeck) {
  DeckGame game;
  game.open(LayerId::EditPlayerDeck);
  TouchDispatcher& touches = game.stage.director().touches();
  touches.began({400, 710});
  game.stage.frame();
  touches.moved({300, 710});
  touches.ended({300, 710});
  game.tap(str("LOAD_DECK"));
  EXPECT_TRUE(game.isOpen<SelectDeckDlgLayer>());
}

TEST(DeckEditor, SavesBeforeTheGameEndsUnlessThePlayerInsists) {
  for (const bool isPopup : {false, true}) {
    for (const bool insists : {false, true}) {
      DeckGame game;
      game.open(isPopup ? LayerId::SmashBattle : LayerId::EditPlayerDeck);
      if (isPopup) game.tap(str("MODIFY_DECK"));
      game.removeCard(101);
      game.http->setHeld(true);
      game.stage.director().enterBackground();  // the channel asks in a window of its own
      nativeEndGame();
      game.stage.run(1);
      EXPECT_FALSE(game.hasEnded());
      insists ? UICommon::leaveGame() : game.http->setHeld(false);
      EXPECT_TRUE(game.runUntil([&] { return game.hasEnded(); }, 1));
      EXPECT_EQ(game.serverRole().decks == game.role().decks, !insists);
    }
  }
}

TEST(DeckEditor, WhatIsMendedAfterANoticeIsSavedToo) {
  DeckGame game;
  game.open(LayerId::EditPlayerDeck);
  game.tap(str("LOAD_DECK"));
  game.tap(deckName(2));
  UICommon::leaveGame();
  game.dismiss(str("CURRENT_DECK_EMPTY"));
  game.tap(slot(0));
  game.pickCard(105);
  UICommon::leaveGame();
  EXPECT_TRUE(game.runUntil([&] { return game.hasEnded(); }, 1));
  EXPECT_EQ(game.serverRole().decks.decks[0].cards.front(), 105);
}

TEST(DeckEditor, AnEmptyCurrentDeckHoldsThePlayer) {
  DeckGame game;
  game.arrange([](GameWorld& world) { world.base().deckSlots = 5, world.base().level = 9; });
  game.open(LayerId::EditPlayerDeck);
  EXPECT_EQ(game.sprites("UI/EmbattleMenu/img_embLck.png").size(), 3u + 1)
      << "three locked slots and the locked tab";
  EXPECT_EQ(game.player->notices.deckSlotsSeen, 5);
  game.tap(str("LOAD_DECK"));
  game.photograph("deck-chooser");
  game.tap(deckName(2));
  game.photograph("deck-empty");
  for (int attempt = 0; attempt < 2; ++attempt) {
    game.tap(str("BACK"));
    game.dismiss(str("CURRENT_DECK_EMPTY"));
  }
  game.tap(slot(0));
  EXPECT_EQ(game.layer(), LayerId::CardSelect);
  game.open(LayerId::Mail);
  game.dismiss(str("CURRENT_DECK_EMPTY"));
  EXPECT_THAT(game.sent<MessageUpdatePlayerDeck>(), IsEmpty());

  UICommon::leaveGame();
  game.dismiss(str("CURRENT_DECK_EMPTY"));
  EXPECT_FALSE(game.hasEnded());
  UICommon::leaveGame();
  game.stage.run(1);
  EXPECT_TRUE(game.hasEnded()) << "a player who insists may leave";
}

TEST(DeckEditor, ALookAtAnEmptyDeckLosesNoEdits) {
  DeckGame game;
  game.open(LayerId::EditPlayerDeck);
  game.removeCard(101);
  game.tap(deckName(2));
  for (int attempt = 0; attempt < 2; ++attempt) {
    game.tap(str("BACK"));
    game.dismiss(str("CURRENT_DECK_EMPTY"));
  }
  game.tap(deckName(1));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.serverRole().decks.decks[0].cards.front(), 0);
}

TEST(DeckEditor, APlayerWhoLeavesAnEmptyDeckFromItsPickerIsBroughtBack) {
  for (const bool isInUse : {true, false}) {
    DeckGame game;
    game.open(LayerId::EditPlayerDeck);
    isInUse ? game.tap(str("LOAD_DECK")) : game.removeCard(101);
    game.tap(deckName(2));
    game.tap(slot(0));
    ASSERT_EQ(game.layer(), LayerId::CardSelect);
    game.tap(TextStrings::getTitle("tlt_shouye"));
    game.dismiss(str("CURRENT_DECK_EMPTY"));
    ASSERT_EQ(game.layer(), LayerId::EditPlayerDeck) << isInUse;
    game.tap(slot(0));
    game.pickCard(105);
    game.tap(str("BACK"));
    if (!isInUse) game.cancel(str("DECK_MODIFY_INFO"));
    EXPECT_EQ(game.layer(), LayerId::Main);
  }
}

TEST(DeckEditor, HasteNeitherTakesAStrategyOutNorLosesTheNextEdit) {
  DeckGame game;
  game.arrange([](GameWorld& world) { world.role().decks.decks[0].strategy = 206; });
  game.open(LayerId::EditPlayerDeck);
  game.stage.tap(game.all<StrategySprite>().at(0));
  game.stage.run(0.1f);
  game.tap(TextStrings::getTitle("tlt_shouye"));
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.serverRole().decks.decks[0].strategy, 206);

  constexpr Point kHome{64, 50}, kDecks{192, 50};
  for (const Point place : {kDecks, kHome, kDecks}) {
    game.stage.tap(place);
    game.stage.run(0.05f);
  }
  game.settle();
  ASSERT_EQ(game.layer(), LayerId::EditPlayerDeck);
  game.tap(slot(4));
  game.pickCard(105);
  game.tap(str("BACK"));
  EXPECT_THAT(game.serverRole().decks.decks[0].cards, testing::Contains(105));
}

TEST(DeckEditor, AsksWhetherAnotherChangedDeckIsToBeUsed) {
  for (const bool uses : {true, false}) {
    DeckGame game;
    game.open(LayerId::EditPlayerDeck);
    game.tap(deckName(3));
    game.tap(deckName(3));
    game.tap(game.all<EditBox>().at(0));
    game.stage.type("!\n");
    game.photograph("deck-rename");
    game.tap(str("CONFIRM"));
    game.tap(slot(0));
    game.pickCard(105);
    EXPECT_TRUE(game.shows(deckName(3) + "!"));

    game.open(LayerId::Mail);
    UICommon::leaveGame();  // waits for the answer
    uses ? game.confirm(str("DECK_MODIFY_INFO")) : game.cancel(str("DECK_MODIFY_INFO"));
    EXPECT_EQ(game.layer(), LayerId::Mail);
    EXPECT_EQ(game.serverRole().decks.current, uses ? 2u : 0u);
    EXPECT_EQ(game.serverRole().decks.decks[2].name, deckName(3) + "!");
  }
}

TEST(DeckEditor, TheDeckInViewBecomesTheCurrentOneAtATap) {
  DeckGame game;
  game.arrange([](GameWorld& world) { world.role().decks.decks[2].cards = {105}; });
  game.open(LayerId::EditPlayerDeck);
  game.tap(deckName(3));
  game.tap(str("USE_CUR_DECK"));
  EXPECT_FALSE(isEnabled(game, "USE_CUR_DECK"));
  game.tap(str("BACK"));
  EXPECT_EQ(game.serverRole().decks.current, 2u);
}

TEST(DeckEditor, InTheTutorialCardsStayPutAndASaveIsAStep) {
  DeckGame game;
  game.arrange([](GameWorld& world) { world.base().tutorialProgress = 6; });
  game.open(LayerId::EditPlayerDeck);
  game.drag(slot(0), slot(7));
  game.tap(slot(4));
  game.pickCard(105);
  game.open(LayerId::Mail);
  EXPECT_THAT(game.role().decks.decks[0].cards, ElementsAre(101, 102, 103, 104, 105, 0, 0, 0));
  EXPECT_EQ(game.role().base.tutorialProgress, 7);
  EXPECT_EQ(game.serverRole().base.tutorialProgress, 7);
}

TEST(DeckEditor, TheLockedTabSellsTheNextDeck) {
  DeckGame game;
  game.arrange([](GameWorld& world) {
    world.base().extraDeckCount = 3;
    world.role().decks.current = 6;
  });
  const int32_t money = game.role().base.money;
  game.open(LayerId::EditPlayerDeck);
  EXPECT_EQ(game.all<DeckTabs>().at(0)->contentOffset().x, -360);
  game.tap(deckName(8));
  game.confirm(strf("E_BUY_EXTRA_DECK_CONFIRM", 400));
  EXPECT_EQ(game.role().base.money, money - 400);
  EXPECT_EQ(game.all<DeckIndexButton>().size(), 9u);

  game.drag({500, 715}, {100, 715});
  game.tap(deckName(9));
  game.dismiss(strf("E_NOT_ENOUGH_VIP_LEVEL", 4));
  EXPECT_EQ(game.sent<MessageBuyExtraDeck>().size(), 1u);
}

TEST(DeckEditorPopup, PicksInsideItselfAndClosesAfterItsSave) {
  DeckGame game;
  game.arrange([](GameWorld& world) { world.role().decks.decks[0].strategy = 206; });
  auto* button = DeckEditorButton::create();
  backgrounds(button, "UI/Scene/btn_mdyDeck.png");
  Layer* level = Layer::create();
  level->setPosition(0, 95);
  level->addChild(button);
  button->setPosition(180, 57);
  game.show(level);

  game.tap(button);
  game.photograph("deck-popup");
  game.tap(str("BACK"));
  EXPECT_FALSE(game.isOpen<EditPlayerDeckNewLayer>());

  game.tap(button);
  game.tap(game.widgetOf(101));
  game.tap(str("CARD_CHANGE"));
  game.photograph("deck-popup-picker");
  game.pickCard(105);
  game.tap(game.all<StrategySprite>().at(0));
  game.tap(str("REMOVE_STRATEGY"));
  game.drag(slot(3, 565), slot(4, 565));
  game.tap(str("BACK"));
  EXPECT_FALSE(game.isOpen<EditPlayerDeckNewLayer>());
  EXPECT_EQ(game.sent<MessageUpdatePlayerDeck>().size(), 1u);
  EXPECT_EQ(game.role().decks.decks[0], (Deck{.cards = {105, 102, 103, 0, 104, 0, 0, 0}}));
}

TEST(DeckEditorPopup, LeadsNobodyToTheRubyShopWithTheirEdits) {
  DeckGame game;
  game.arrange([](GameWorld& world) { world.base().money = 0; });
  game.open(LayerId::SmashBattle);
  game.tap(str("MODIFY_DECK"));
  game.removeCard(101);
  game.tap(deckName(5));
  game.confirm(strf("E_BUY_EXTRA_DECK_CONFIRM", 100));
  game.dismiss(str("E_NOT_ENOUGH_MONEY"));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::SmashBattle);
  EXPECT_THAT(game.serverRole().decks.decks[0].cards, testing::Not(testing::Contains(101)));
}

TEST(DeckEditorPopup, LeadsNobodyToWhereACardDropsWithTheirEdits) {
  DeckGame game;
  game.open(LayerId::SmashBattle);
  game.tap(str("MODIFY_DECK"));
  game.tap(slot(4, 565));
  longPress(game, game.widgetOf(105));
  game.tap(str("CARD_PIECE_DROP_PLACE"));
  EXPECT_FALSE(isEnabled(game, "GOTO_CARD_SHOP"));
}

TEST(DeckEditorPopup, GoesWithTheVisitToItsStage) {
  DeckGame game;
  game.open(LayerId::SmashBattle);
  game.tap(str("MODIFY_DECK"));
  game.tap(game.widgetOf(101));
  EXPECT_FALSE(game.shows(str("GROWUP"))) << "leaving to train the card would lose the edits";
  game.open(LayerId::Main);
  game.open(LayerId::SmashBattle);
  EXPECT_FALSE(game.isOpen<EditPlayerDeckNewLayer>())
      << "a popup from an earlier visit would save outdated decks";
}

TEST(DefensiveDeck, KeepsTheArenasRuleAndTravelsAlone) {
  DeckGame game;
  game.arrange([](GameWorld& world) {
    world.role().decks.decks[1] = {.strategy = 202, .strategyStartTurn = 6, .cards = {0, 105}};
    world.role().decks.defensiveDeck.cards = {101, 999};
  });
  auto* popup = make<DefensiveDeckLayer>();
  popup->setCompeteType(1);
  popup->setOnReturnCallback([popup] { popup->removeFromParent(); });
  game.show(popup);
  game.removeCard(101);
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  EXPECT_FALSE(game.shows(str("E_COMPETE_DECK_ERROR"))) << "the button is disabled";

  game.tap(str("LOAD_DECK"));
  game.tap(deckName(2));
  game.tap(str("LOAD_DECK"));
  game.tap(deckName(4));
  game.tap(game.all<StrategySprite>().at(0));
  game.tap(str("BACK"));
  game.drag(slot(1, 520), slot(2, 520));
  game.photograph("deck-defensive");
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("SAVE_DEFDECK_SUCCESS"));
  const Deck saved{.strategy = 202, .cards = {0, 0, 105, 0, 0, 0, 0, 0}};
  EXPECT_EQ(game.sent<MessageUpdatePlayerDefDeck>().at(0).decks, DeckInfo{.defensiveDeck = saved});
  EXPECT_EQ(game.role().decks.defensiveDeck, saved);

  ASSERT_FALSE(game.role().getCard(105).isFemale());
  popup->setCompeteType(3);
  game.tap(str("SAVE_DEFENSIVE_DECK"));
  game.dismiss(str("E_COMPETE_DECK_ERROR3"));
  EXPECT_EQ(game.sent<MessageUpdatePlayerDefDeck>().size(), 1u);
  game.tap(str("BACK"));
  EXPECT_FALSE(game.isOpen<DefensiveDeckLayer>());
}

TEST(DeckNode, ItsHostMayOfferTheStartTurn) {
  DeckGame game;
  auto* node = make<DeckNode>();
  node->setDeckInfo({.strategy = 203, .cards = {101}});
  game.show(node);
  const auto opens = [&] {
    node->refreshUI();
    game.tap(str("STRATEGY_AI"));
    return game.shows(str("SET_AI_BTN_LABEL", 8));
  };
  EXPECT_FALSE(opens());
  node->setAIBtn(true);
  EXPECT_TRUE(opens());
  game.tap(str("SET_AI_BTN_LABEL", 8));
  EXPECT_EQ(node->deck().toDeck().strategyStartTurn, 8);
  node->setDeckInfo({.cards = {101}});
  EXPECT_FALSE(opens()) << "without a strategy there is no start turn to choose";
}

TEST(DeckNode, ShowsANewSkinWhenTheDetailCloses) {
  for (const char* way : {"CARD_CLOSE", "CARD_CHANGE"}) {
    DeckGame game;
    game.arrange([](GameWorld& world) {
      world.role().cards[101].makeInfo(10, 1, 5);
      world.role().cards[101].uid = 101;
      addItem(world.role().skins, {1, 1});
    });
    auto* node = make<DeckNode>();
    node->setDeckInfo({.cards = {101}});
    game.show(node);
    game.tap(game.widgetOf(101));
    game.tap(str("SKIN"));
    game.tap(game.all<SkinSprite>().at(0));
    game.tap(str("CARD_CHANGE"));
    game.tap(str(way));
    EXPECT_EQ(game.all<CardSpriteInDeck>().back()->card().skin, 1) << way;
  }
}

TEST(RogDeck, HoldsConfigurationsOfWhatTheRunLends) {
  DeckGame game;
  game.role().rog.cards = {makeCard(1, 1, 1), makeCard(9, 1, 1)};
  auto* node = make<RogDeckNode>();
  node->setDeckInfo({.cards = {1, 101}});
  game.show(node);
  game.tap(slot(1, 525));
  game.pickCard(9);
  game.tap(game.widgetOf(9));
  EXPECT_FALSE(game.shows(str("SKIN"))) << "the card is only lent";
  game.tap(str("CARD_CLOSE"));
  game.drag(slot(0, 525), slot(2, 525));
  game.tap(game.all<StrategySprite>().at(0));
  const int32_t first = game.all<StrategySprite>().at(1)->strategy().id;
  game.tapInRow(strategyName(first), str("SELECT_STRATEGY"));
  EXPECT_EQ(node->deck().toDeck(), (Deck{.strategy = first, .cards = {0, 9, 1, 0, 0, 0, 0, 0}}));
}

TEST(RogDeck, ABlessingIsConfirmedBeforeItIsReported) {
  DeckGame game;
  game.role().rog.cards = {makeCard(9, 1, 1)};
  std::vector<int32_t> blessed;
  auto* picker = RogBlessCardSelectLayer::create();
  picker->initInfo(std::make_shared<CardSelectInfo>(CardSelectInfo{.candidates = {9}}));
  picker->setInscription(401);
  picker->setCallback([&](int32_t cardId) { blessed.push_back(cardId); });
  game.show(picker);
  game.tap(game.widgetOf(9));
  game.photograph("deck-bless");
  game.tap(str("CANCEL"));
  game.tap(game.widgetOf(9));
  game.tap(str("CONFIRM"));
  EXPECT_THAT(blessed, ElementsAre(9));
  EXPECT_FALSE(game.isOpen<RogBlessCardSelectLayer>());
}

TEST(Lineup, ShowsItsOwnCopyOfTheOpponent) {
  DeckGame game;
  auto opponent = std::make_unique<BattlePlayerInfo>();
  opponent->name = "Isolde";
  opponent->strategy = {.id = 2, .level = 4};
  for (int32_t id = 1; id <= 5; ++id) opponent->cards.push_back(makeCard(id, 10, 2));
  Node* lineup = openers::lineup(*opponent);
  opponent.reset();
  game.show(lineup);
  game.photograph("deck-lineup");
  EXPECT_TRUE(game.shows("Isolde"));
  EXPECT_EQ(game.sprites(kSlotFile).size(), 3u);

  game.tap(game.all<StrategySprite>().at(0));
  EXPECT_TRUE(game.isOpen<StrategyDetailLayer>());
  game.tap(kCentre);
  game.tap(game.all<CardSprite>().at(4));
  EXPECT_EQ(game.all<CardDetailLayer>().at(0)->card().id, 5);
  game.tap(str("CARD_CLOSE"));
  game.tap(320, 40);
  EXPECT_FALSE(game.isOpen<LineupLayer>());
}

}  // namespace
}  // namespace kelvara

#include "config/Tables.h"
#include "net/messages/CardMessages.h"
#include "tests/game/Rewards.h"
#include "tests/game/WithReply.h"
#include "tests/screens/cards/Collection.h"

namespace kelvara {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::UnorderedElementsAre;

void pickCard(Game& game, int64_t uid) {
  game.tap(str("SELECT_CARD"));
  game.tap(cardIcon(game, uid));
}

TEST(RecycleHub, OpensAnEntryFromItsLevelOn) {
  Game game(Stage::With);
  game.arrange([&](GameWorld& world) { world.base().level = common().SellCardLevel; });
  game.open(LayerId::Recycle);
  game.photograph("recycle-hub");
  game.tap(TextStrings::getTitle("tlt_sellinscription"));
  game.dismiss(strf("LEVEL_OPEN_TIP", common().SellInscriptionLevel));
  game.stage.drag({320, 600}, {320, 630}, 1);
  game.stage.run(1);
  EXPECT_EQ(game.layer(), LayerId::Recycle);
  game.tap(TextStrings::getTitle("tlt_sellcard"));
  EXPECT_EQ(game.layer(), LayerId::SellCard);
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Recycle);
}

TEST(RecycleHub, TheTopEntryLandsFirst) {
  Game game;
  game.open(LayerId::Recycle);
  game.all<ReturnLayer>().at(0)->setAnimatePosition(0.4f);
  std::vector<int> places;
  for (const Node* entry : game.all<CellList>().at(0)->container()->children())
    places.push_back(static_cast<int>(entry->position().x));
  EXPECT_THAT(places, ElementsAre(307, 376, 496, 616, 736));
}

TEST(CardSale, SellsTenCardsAfterAWarningAboutTheRareOne) {
  Game game(Stage::With);
  ownCards(game, {1, 1, 1, 2, 2, 2, 3, 3, 4, 7, 1, 1});
  game.arrange([](GameWorld& world) {
    world.role().cards[10].stars = 2;
    world.role().cards[11].locked = 1;
    world.role().decks.decks[2].cards = {12};
  });
  const RoleBase before = game.role().base;
  game.open(LayerId::SellCard);
  EXPECT_FALSE(isEnabled(game, "SELL"));
  game.tap(str("SELECT_CARD"));
  game.tap(str("SELECT_ALL"));
  game.tap(str("CONFIRM"));
  game.photograph("card-sale");
  EXPECT_TRUE(game.shows("4400"));
  EXPECT_EQ(game.all<CellList>().at(0)->contentOffset().y, -107);

  game.tap(str("SELL"));
  game.cancel(str("CARD_SELL_HAVE_RARE_CARD"));
  game.tap(str("SELL"));
  game.confirm(str("CARD_SELL_HAVE_RARE_CARD"));
  game.dismiss(strf("SELL_SUCCESS", 4400, game.serverRole().base.token - before.token));
  EXPECT_EQ(game.sent<MessageCardSell>().size(), 1u);
  EXPECT_EQ(game.role().cards.size(), 2u);
  EXPECT_THAT(shownCards(game), IsEmpty());
  EXPECT_EQ(game.role(), game.serverRole());
}

TEST(CardSale, KeepsItsPicksOnlyOnTheWayToThePicker) {
  Game game;
  ownCards(game, {1, 2, 3});
  game.open(LayerId::SellCard);
  for (const int64_t uid : {2, 1}) {
    pickCard(game, uid);
    game.tap(str("CONFIRM"));
  }
  pickCard(game, 3);
  game.tap(str("BACK"));
  EXPECT_THAT(shownCards(game), ElementsAre(2, 1));
  game.tap(str("BACK"));
  game.open(LayerId::SellCard);
  EXPECT_THAT(shownCards(game), IsEmpty());
}

TEST(CardReset, GivesBackWhatTheCardReceived) {
  Game game(Stage::With);
  ownCards(game, {1, 2, 3});
  game.arrange([](GameWorld& world) {
    world.base().crystal = 1'000'000;
    world.role().cards[1].makeInfo(1, 12, 5, 591, 5001);
    world.role().cards[1].evolve = 2;
    world.role().cards[2].level = 5;
    world.role().decks.decks[0].cards = {2};
  });
  const Role before = game.role();
  game.open(LayerId::ResetCardGrowup);
  game.tap(320, 590);
  EXPECT_THAT(shownCards(game), UnorderedElementsAre(1, 2));
  game.tap(cardIcon(game, 2));
  EXPECT_EQ(game.layer(), LayerId::SellCardSelect) << "a card in a deck can't be picked";
  game.tap(cardIcon(game, 1));
  game.tap(str("RESET_GROWUP"));
  game.dismiss(str("E_CARD_REESET_ERROR"));

  for (const auto& [screen, button, cost, question] :
       {std::tuple(LayerId::ResetCardEnchant, "RESET_BLESS", 200, "CARD_RESET_ENCHANT_CONFIRM"),
        {LayerId::ResetCardBless, "RESET_BLESS", 10, "CARD_RESET_BLESS_CONFIRM"},
        {LayerId::ResetCardGrowup, "RESET_GROWUP", 10, "CARD_RESET_GROWUP_CONFIRM"}}) {
    game.open(screen);
    pickCard(game, 1);
    game.photograph("reset-" + std::to_string(screen));
    game.tap(str(button));
    game.confirm(strf(question, cost));
    skipRewards(game);
    EXPECT_THAT(shownCards(game), IsEmpty());
  }
  Card plain = makeCard(1, 1, 5);
  plain.uid = 1;
  EXPECT_EQ(game.role().getCard(1), plain);
  EXPECT_EQ(game.role().base.crystal, before.base.crystal - 220);
  EXPECT_EQ(game.role().runes[5001].count, before.runes.at(5001).count + 1);
  EXPECT_EQ(game.role().evolvePills[2].count, before.evolvePills.at(2).count + 4);
  EXPECT_GT(game.role().cards.size(), before.cards.size());
  EXPECT_EQ(game.role(), game.serverRole());
}

TEST(CardReset, TakesNoAnswerAboutAnotherKind) {
  Game game;
  ownCards(game, {1});
  changeCard(game, 1, [](Card& card) { card.level = 5; });
  game.role().base.crystal = 1'000'000;
  game.open(LayerId::ResetCardGrowup);
  pickCard(game, 1);
  const Role before = game.role();
  game.tap(str("RESET_GROWUP"));
  MessageReturnCardReset reply;
  reply.kind = MessageCardReset::Bless;
  withReply(game, reply, [&] { game.confirm(strf("CARD_RESET_GROWUP_CONFIRM", 0)); });
  EXPECT_TRUE(game.shows(str("WEB_RETRY")));
  EXPECT_EQ(game.role(), before);
}

TEST(CardReset, LooksAtTheCrystalsFirstAndForgetsItsCardAtThePicker) {
  Game game;
  ownCards(game, {1});
  game.arrange([](GameWorld& world) {
    world.base().crystal = 0;
    world.role().cards[1].evolve = 5;
    world.role().cards[1].rune = 5001;
  });
  game.open(LayerId::ResetCardGrowup);
  pickCard(game, 1);
  game.tap(str("RESET_GROWUP"));
  game.dismiss(str("E_NOT_ENOUGH_CRYSTAL"));
  game.tap(str("SELECT_CARD"));
  game.tap(str("BACK"));
  EXPECT_FALSE(isEnabled(game, "RESET_GROWUP"));
}

}  // namespace
}  // namespace kelvara

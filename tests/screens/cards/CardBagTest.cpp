#include "config/Tables.h"
#include "net/messages/BlessMessages.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardScrollView.h"
#include "screens/cards/CardViewLayer.h"
#include "tests/game/Rewards.h"
#include "tests/screens/cards/Collection.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {
namespace {

using ::testing::IsEmpty;

TEST(CardBag, BuildsOnlyTheRowsThatWereSeen) {
  Game game;
  ownCards(game, std::vector<int32_t>(300, 1));
  game.open(LayerId::CardView);
  const CardScrollView* grid = game.all<CardScrollView>().at(0);
  EXPECT_EQ(grid->container()->children().size(), 12u);

  game.stage.drag({320, 220}, {320, 640}, 2);
  game.stage.run(2);
  const float seen = grid->contentOffset().y - grid->minOffset().y + grid->viewSize().height;
  EXPECT_GT(seen, 900);
  EXPECT_EQ(grid->container()->children().size(), 4 * static_cast<size_t>(std::ceil(seen / 180)));
  EXPECT_EQ(cardIcon(game, 1), nullptr) << "cards that have scrolled out of view are hidden";
  EXPECT_THAT(game.all<CardDetailLayer>(), IsEmpty()) << "a drag isn't a tap";
}

TEST(CardBag, KeepsFilterAndPlaceWhileACardIsLookedAtOrGrows) {
  Game game;
  std::vector<int32_t> kinds(40, 1);
  kinds.push_back(10);
  ownCards(game, kinds);
  game.open(LayerId::CardView);
  chooseFilter(game, "SORT_WORD_C");
  game.stage.drag({320, 220}, {320, 640}, 2);
  game.stage.run(2);
  const std::vector<int64_t> before = shownCards(game);

  const int64_t uid = std::ranges::max(before) - 4;
  for (const auto& [button, screen] : {std::pair<const char*, int>{"GROWUP", LayerId::CardGrowup},
                                       {"EVOLVE", LayerId::CardEvolve},
                                       {"COMPOSE_STAR", LayerId::CardCompose},
                                       {"INSCRIPTION_BLESS", LayerId::InscriptionBless},
                                       {"RUNE_ENCHANT", LayerId::RuneEnchant}}) {
    game.tap(cardIcon(game, uid));
    game.tap(str("CARD_CLOSE"));
    game.tap(cardIcon(game, uid));
    game.tap(str(button));
    EXPECT_EQ(game.layer(), screen);
    EXPECT_EQ(shownCards(game), std::vector{uid});
    game.tap(str("BACK"));
    EXPECT_THAT(shownCards(game), ::testing::UnorderedElementsAreArray(before)) << button;
    EXPECT_TRUE(game.shows(str("SORT_WORD_C")));
  }

  game.open(LayerId::CardGuide);
  game.open(LayerId::CardView);
  EXPECT_EQ(shownCards(game).front(), 41);
}

TEST(CardBag, ItsTabsLeadRoundTheFourBags) {
  Game game;
  game.open(LayerId::CardView);
  for (const auto& [x, bag] : {std::pair<float, int>{240, LayerId::CardPieceView},
                               {385, LayerId::InscriptionView},
                               {530, LayerId::RuneView},
                               {95, LayerId::CardView}}) {
    game.tap(x, 710);
    EXPECT_EQ(game.layer(), bag);
  }
}

TEST(CardBag, LocksAndUnlocksThroughTheDetail) {
  Game game(Stage::With);
  game.open(LayerId::CardView);
  game.photograph("card-bag");
  const int64_t uid = shownCards(game).front();
  const CardSprite* icon = cardIcon(game, uid);
  game.tap(icon);
  game.photograph("card-detail");
  game.tap(str("CARD_LOCK"));
  EXPECT_EQ(game.role().getCard(uid).locked, 1);
  ASSERT_EQ(cardIcon(game, uid), icon) << "the list isn't rebuilt";

  game.tap(icon);
  game.tap(str("CARD_UNLOCK"));
  EXPECT_EQ(game.role().getCard(uid).locked, 0);
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(CardBag, GrowsForItsPriceUntilTheLastStep) {
  Game game;
  game.arrange([](GameWorld& world) {
    world.base().extraCardBag = 180;
    world.base().money = 199;
  });
  game.open(LayerId::CardView);
  const std::string question = strf("BUY_BAG_TIP_MONEY", 200, 20);
  game.tap(440, 168);
  game.confirm(question);
  EXPECT_THAT(game.sent<MessageBuyBag>(), IsEmpty());
  game.cancel(str("E_NOT_ENOUGH_MONEY"));

  game.arrange([](GameWorld& world) { world.base().money = 200; });
  const int32_t capacity = bagCapacity(game.role().base) + 20;
  game.tap(440, 168);
  game.confirm(question);
  game.dismiss(strf("BUY_BAG_SUCCESS", capacity));
  EXPECT_TRUE(game.shows(str("CARD_BAG_NUMBER", 36, capacity)));
  EXPECT_EQ(game.role().base.money, 0);

  game.open(LayerId::CardGuide);
  game.open(LayerId::CardView);
  game.tap(440, 168);
  game.dismiss(str("BUY_BAG_FULL"));
}

TEST(CardBag, GrowsWhileItsListSlides) {
  Game game;
  ownCards(game, std::vector<int32_t>(60, 1));
  game.open(LayerId::CardView);
  TouchDispatcher& touches = game.stage.director().touches();
  touches.began({320, 200});
  for (const float y : {250.0f, 300.0f, 350.0f}) {
    game.stage.frame();
    touches.moved({320, y});
  }
  touches.ended({320, 350});
  game.stage.run(0.1f);
  game.tap(440, 168);
  EXPECT_TRUE(UICommon::isShowingMessage());
}

TEST(CardDetail, OffersOnlyTheGrowthThatIsLeft) {
  Game game(Stage::With);
  ownCards(game, {10, 601});
  game.arrange([](GameWorld& world) {
    Card& card = world.role().cards[1];
    card.evolve = common().MaxEvolveTimes;
    card.makeInfo(10, card.getMaxLevel(), 5);
  });
  game.open(LayerId::CardView);
  game.tap(cardIcon(game, 1));
  for (const char* key : {"GROWUP", "EVOLVE", "COMPOSE_STAR"})
    EXPECT_FALSE(isEnabled(game, key)) << key;
  EXPECT_TRUE(isEnabled(game, "INSCRIPTION_BLESS"));
  game.tap(str("SKIN"));
  game.dismiss(str("E_CARD_HAS_NOT_SKIN"));
  game.tap(175, 620);
  game.photograph("card-full-view");
  game.tap(70, 830);  // closes the full view, not the detail below it
  game.tap(str("CARD_CLOSE"));

  game.tap(cardIcon(game, 2));
  EXPECT_TRUE(isEnabled(game, "GROWUP"));
  EXPECT_FALSE(isEnabled(game, "EVOLVE")) << "its rarity is too high";
  game.tap(str("SKIN"));
  game.dismiss(str("E_CARD_CHANGE_SKIN_INVALID"));
}

TEST(CardDetail, PutsASkinOnAndTakesItOff) {
  Game game(Stage::With);
  ownCards(game, {10});
  game.arrange([](GameWorld& world) {
    world.role().cards[1].makeInfo(10, 1, 5);
    addItem(world.role().skins, {1, 1});
    world.base().crystal = 20'000;
  });
  const Card plain = game.role().getCard(1);
  const SkinConfig& skin = *tables().getSkinConfig(1);
  const std::string skill = tables().getSkillConfig(skin.skills.back())->description;
  game.open(LayerId::CardView);
  game.tap(cardIcon(game, 1));
  EXPECT_FALSE(game.shows(skill));

  game.tap(str("SKIN"));
  game.photograph("skin-choice");
  game.tap(game.all<SkinSprite>().at(0));
  game.tap(str("SKIN_EFFECT"));
  game.photograph("skin-detail");
  game.tap(str("CARD_CHANGE"));
  EXPECT_EQ(cardIcon(game, 1)->card().attack, plain.attack + 35);
  EXPECT_EQ(cardIcon(game, 1)->card().hp, plain.hp + 170);
  EXPECT_TRUE(game.shows(skill));
  EXPECT_FALSE(game.shows(str("SKIN")));
  EXPECT_EQ(game.role().skins[1].count, 0);
  game.tap(str("CARD_LOCK"));
  EXPECT_EQ(cardIcon(game, 1)->card().skin, 1) << "the bag shows it too";
  game.tap(cardIcon(game, 1));
  game.tap(str("CARD_UNLOCK"));
  game.tap(cardIcon(game, 1));

  const int32_t cost = common().getRemoveCardSkinCost(skin.rarity);
  game.tap(175, 620);
  game.tap(str("CARD_REMOVE"));
  game.cancel(strf("SKIN_REMOVE_CONFIRM", cost));
  EXPECT_EQ(game.sent<MessageCardChangeSkin>().size(), 1u);
  game.tap(str("CARD_REMOVE"));
  game.confirm(strf("SKIN_REMOVE_CONFIRM", cost));
  game.tap(str("GROWUP"));
  EXPECT_EQ(game.layer(), LayerId::CardView) << "the reward popup covers the button";
  skipRewards(game);
  EXPECT_EQ(game.role().getCard(1), plain);
  EXPECT_EQ(game.role().skins[1].count, 1);
  EXPECT_EQ(game.role().base.crystal, 20'000 - cost);
  EXPECT_TRUE(game.shows(str("SKIN")));
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(CardDetail, EachFormReportsItsOwnButtons) {
  Game game;
  game.open(LayerId::CardGuide);
  const Card card = game.role().getCard(101);
  int result = -1;
  const auto note = [&](int chosen) { result = chosen; };
  const auto check = [&](CardDetailLayer* detail, const char* key, int expected, bool drops) {
    UICommon::getLayer(LayerId::CardGuide)->addChild(detail, DetailPopup::kZ);
    game.tap(str(key));
    EXPECT_EQ(result, expected) << key;
    EXPECT_EQ(game.shows(str("CARD_PIECE_DROP_PLACE")), drops) << key;
    detail->removeFromParent();
  };
  check(cardDetail<CardDetailDeckLayer>(card, note), "CARD_CHANGE", 1, true);
  check(cardDetail<CardEnhanceDetailLayer>(card, note), "CARD_REMOVE", 2, true);
  check(cardDetail<CardDetailSelectLayer>(card, note), "SELECT", 4, false);
  check(cardDetail<SonCardDetailLayer>(card, note), "CARD_REMOVE", 2, false);
  check(cardDetail<CardShowDetailLayer>(card, note), "CARD_CLOSE", 0, false);

  auto* onExpedition = game.stage.show(cardDetail<CardDetailDeckLayer>(card));
  onExpedition->setExpeditionDeck(true);
  EXPECT_FALSE(game.shows(str("GROWUP")));
  EXPECT_TRUE(game.shows(str("SKIN")));
}

}  // namespace
}  // namespace kelvara

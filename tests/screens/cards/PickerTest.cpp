#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardSelectLayer.h"
#include "tests/screens/cards/Collection.h"

namespace kelvara {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

// Four cards of the first country, with rarities 1, 4, 4 and 2; one of the second; a gold card; an
// experience card.
const std::vector<int32_t> kKinds = {1, 10, 10, 4, 13, 411, 401};

std::shared_ptr<CardSelectInfo> record(int32_t mode, int32_t most) {
  auto info = std::make_shared<CardSelectInfo>();
  info->mode = mode;
  info->maxCount = most;
  info->returnLayer = LayerId::CardGuide;
  info->candidates = {1, 2, 3, 4, 5, 6, 7, 99};  // the last is not owned
  return info;
}

TEST(CardFilter, GoesByRarityCountryAndSex) {
  Game game;
  const Card man = makeCard(1, 1, 1), woman = makeCard(14, 1, 1);
  const std::pair<Card, std::vector<int32_t>> cases[] = {
      {man, {1, 5, 9, 11}}, {woman, {1, 6, 10, 11}}, {Card{.id = 9999}, {}}};
  for (const auto& [card, expected] : cases) {
    std::vector<int32_t> passed;
    for (int32_t filter = -1; filter <= 12; ++filter)
      if (passesFilter(card, filter)) passed.push_back(filter);
    EXPECT_EQ(passed, expected) << card.id;
  }
}

TEST(CardPicker, FiltersAndReturnsWithOneTap) {
  Game game(Stage::With);
  ownCards(game, kKinds);
  const auto info = record(CardSelectInfo::PickOne, 1);
  info->disabled[2] = DisableReason::with(DisableReason::OverCost, 3);
  info->inDeck = {4};
  info->locked = {1};
  game.open(LayerId::CardSelect, info);
  EXPECT_EQ(shownCards(game).size(), 7u);
  game.photograph("card-picker");

  chooseFilter(game, "SORT_WORD_S");
  EXPECT_THAT(shownCards(game), ElementsAre(2, 3));
  EXPECT_EQ(info->filter, 4);

  game.tap(cardIcon(game, 2));
  EXPECT_THAT(info->selected, IsEmpty()) << "a disabled card can't be picked";
  longPress(game, cardIcon(game, 2));
  game.tap(str("CARD_CLOSE"));

  game.tap(cardIcon(game, 3));
  EXPECT_THAT(info->selected, ElementsAre(3));
  EXPECT_EQ(game.layer(), LayerId::CardGuide);
}

TEST(CardPicker, TogglesUpToItsLimitAndBackUndoesIt) {
  Game game;
  ownCards(game, kKinds);
  const auto info = record(CardSelectInfo::PickMaterials, 2);
  info->selected = {4, 1};
  game.open(LayerId::ExpCardSelect, info);
  EXPECT_EQ(shownCards(game).front(), 7) << "experience cards come first";

  game.tap(cardIcon(game, 5));
  game.dismiss(str("E_CARDGROWUP_SONMAX", 2));
  game.tap(cardIcon(game, 4));
  game.tap(cardIcon(game, 5));
  EXPECT_THAT(info->selected, ElementsAre(1, 5));
  EXPECT_TRUE(cardIcon(game, 5)->isSelect());
  EXPECT_FALSE(cardIcon(game, 4)->isSelect());
  game.tap(str("BACK"));
  EXPECT_THAT(info->selected, ElementsAre(4, 1));

  game.open(LayerId::ExpCardSelect, info);
  game.tap(cardIcon(game, 1));
  game.tap(str("CONFIRM"));
  EXPECT_THAT(info->selected, ElementsAre(4));
  EXPECT_EQ(game.layer(), LayerId::CardGuide);
}

TEST(CardPicker, SelectAllTakesWhatIsListedAndFreeBeyondTheLimit) {
  Game game(Stage::With);
  ownCards(game, kKinds);
  const auto info = record(CardSelectInfo::PickMaterials, 1);
  info->disabled[3] = DisableReason::InBattle;
  game.open(LayerId::SellCardSelect, info);
  chooseFilter(game, "SORT_WORD_WEI");
  game.tap(str("SELECT_ALL"));
  game.photograph("card-sale-picker");
  game.tap(str("CONFIRM"));
  EXPECT_THAT(info->selected, ::testing::UnorderedElementsAre(1, 2, 4, 6, 7));
  EXPECT_EQ(info->selected.front(), 6) << "gold cards come first";
}

TEST(Picker, APlayerWhoTurnsAwayFromItGivesNothingUp) {
  Game game;
  ownCards(game, kKinds);
  changeCard(game, 1, [](Card& card) { card.level = 5; });
  for (const auto& [screen, select, use] :
       {std::tuple(LayerId::SellCard, "SELECT_CARD", "SELL"),
        {LayerId::SellInscription, "SELECT_INCRIPTION", "SELL"},
        {LayerId::ResetCardGrowup, "SELECT_CARD", "RESET_GROWUP"}}) {
    game.open(screen);
    game.tap(str(select));
    game.tap(str("SELECT_ALL"));
    game.tap(str("CONFIRM"));
    EXPECT_TRUE(isEnabled(game, use)) << screen;
    game.tap(str(select));
    game.tap(str("SELECT_ALL"));
    game.tap(TextStrings::getTitle("tlt_shouye"));
    game.open(screen);
    EXPECT_FALSE(isEnabled(game, use)) << screen;
  }
}

TEST(Picker, ASecondTapInTheSameFrameLeadsNowhereElse) {
  Game game;
  ownCards(game, kKinds);
  const auto info = record(CardSelectInfo::PickMaterials, 2);
  game.open(LayerId::ExpCardSelect, info);
  game.tap(cardIcon(game, 1));
  TouchDispatcher& touches = game.stage.director().touches();
  for (int tap = 0; tap < 2; ++tap) {
    touches.began({320, 172});  // CONFIRM
    touches.ended({320, 172});
  }
  game.settle();
  EXPECT_EQ(game.layer(), LayerId::CardGuide);
  EXPECT_THAT(info->selected, ElementsAre(1));
}

TEST(CardPicker, APickForADeckIsConfirmedInTheDetail) {
  Game game;
  ownCards(game, kKinds);
  const auto info = record(CardSelectInfo::PickForDeck, 1);
  game.open(LayerId::CardSelect, info);
  game.tap(cardIcon(game, 1));
  game.tap(str("CARD_CLOSE"));
  EXPECT_THAT(info->selected, IsEmpty());
  EXPECT_EQ(game.layer(), LayerId::CardSelect);

  game.tap(cardIcon(game, 4));
  game.tap(str("INTO_DECK"));
  EXPECT_THAT(info->selected, ElementsAre(4));
  EXPECT_EQ(game.layer(), LayerId::CardGuide);
}

TEST(CardPicker, AsAPopupCallsBackOnlyWithACard) {
  Game game(Stage::With);
  ownCards(game, kKinds);
  game.open(LayerId::CardGuide);
  const auto info = record(CardSelectInfo::PickForDeck, 1);
  int calls = 0;
  const auto openPopup = [&] {
    auto* popup = make<DeckCardSelectLayer>();
    popup->initInfo(info);
    popup->setCallback([&] { ++calls; });
    UICommon::getLayer(LayerId::CardGuide)->addChild(popup, 10);
  };

  openPopup();
  game.tap(str("BACK"));
  openPopup();
  game.tap(cardIcon(game, 1));
  game.tap(str("CARD_CLOSE"));
  EXPECT_THAT(game.all<PickerLayer>(), IsEmpty());
  EXPECT_EQ(calls, 0);

  openPopup();
  chooseFilter(game, "SORT_WORD_B");
  game.photograph("card-picker-popup");
  game.tap(cardIcon(game, 4));
  game.tap(str("INTO_DECK"));
  EXPECT_EQ(calls, 1);
  EXPECT_THAT(info->selected, ElementsAre(4));
  EXPECT_THAT(game.all<PickerLayer>(), IsEmpty());
  EXPECT_EQ(game.layer(), LayerId::CardGuide);
}

TEST(CardPicker, OpensNoDetailDuringTheTutorial) {
  Game game(Game::Newcomer);
  ownCards(game, kKinds);
  game.open(LayerId::CardSelect, record(CardSelectInfo::PickOne, 1));
  longPress(game, cardIcon(game, 1));
  EXPECT_THAT(game.all<CardDetailLayer>(), IsEmpty());
  EXPECT_EQ(game.layer(), LayerId::CardSelect);
}

}  // namespace
}  // namespace kelvara

#include "config/Tables.h"
#include "engine/Skeleton.h"
#include "model/GrowthRules.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/GrowthScreen.h"
#include "tests/screens/cards/Growing.h"

namespace kelvara {
namespace {

using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::IsEmpty;
using ::testing::UnorderedElementsAre;

// Cards of the sample data. The last three are experience cards, which give 50, 200 and 5000.
constexpr int32_t kBrann = 1, kSinna = 2, kIldra = 4, kOsric = 7, kFinn = 13, kMurk = 603;
constexpr int32_t kPrimer = 401, kManual = 402, kCodex = 404;

void openWith(Game& game, int screen, int64_t uid) {
  enterGrowthScreen(LayerId::CardView, screen, game.role().getCard(uid));
  game.settle();
}

void pickMaterials(Game& game, const std::vector<int64_t>& uids) {
  game.tap(555, 505);
  for (const int64_t uid : uids) game.tap(cardIcon(game, uid));
  game.tap(str("CONFIRM"));
}

TEST(GrowthRules, ExperienceFillsLevelAfterLevelUpToTheTop) {
  Game game;
  struct Case {
    int32_t level, exp, gain, newLevel, newExp;
  };
  // Brann needs 30, 97 and 194 experience for levels 2, 3 and 4.
  for (const Case& c : {Case{1, 0, 29, 1, 29}, Case{1, 10, 20, 2, 0}, Case{1, 0, 130, 3, 3},
                        Case{19, 5, 1'000'000, 20, 0}, Case{20, 0, 50, 20, 0}}) {
    const Card grown = fed({.id = kBrann, .level = c.level, .exp = c.exp}, c.gain);
    EXPECT_EQ(std::pair(grown.level, grown.exp), std::pair(c.newLevel, c.newExp)) << c.gain;
  }
}

TEST(GrowthRules, OneKeyTakesTheHumblestAndStopsAtTheTopLevel) {
  Game game;
  ownCards(game, {kBrann, kIldra, kFinn, kSinna, kManual, kPrimer, kOsric, kSinna, kSinna, kSinna,
                  kSinna, kBrann});
  Role role = game.role();
  role.cards[8].locked = 1;
  role.cards[9].stars = 2;
  role.cards[10].level = 2;
  role.decks.decks[39].cards = {11};
  Card& mother = role.cards[1];
  EXPECT_THAT(oneKeyMaterials(role, mother), ElementsAre(6, 5, 12, 4, 3, 2));

  mother.level = 19;
  mother.exp = neededExp(mother) - 51;
  EXPECT_THAT(oneKeyMaterials(role, mother), ElementsAre(6, 5));
  mother.level = 20;
  EXPECT_THAT(oneKeyMaterials(role, mother), ElementsAre(6));

  ownCards(game, std::vector(12, kBrann));
  EXPECT_EQ(oneKeyMaterials(game.role(), game.role().cards[1]).size(), 9u);
}

TEST(Growth, ACardGoesToItsTopLevelEvolvesAndGainsStars) {
  Game game(Stage::With);
  ownCards(game, {kBrann, kCodex, kCodex, kManual, kBrann, kBrann});
  game.arrange([](GameWorld& world) {
    auto& cards = world.role().cards;
    cards[1].makeInfo(kBrann, 3, 2);
    cards[1].exp = 100;
    cards[4].stars = 2;
    cards[5].makeInfo(kBrann, 2, 4);
    cards[6].stars = 2;
  });
  openWith(game, LayerId::CardGrowup, 1);
  EXPECT_FALSE(isEnabled(game, "GROWUP"));
  game.tap(str("ONEKEY_SELECT"));
  game.photograph("growth-level");
  for (const char* preview : {"10400", "3", "20", "180"}) EXPECT_TRUE(game.shows(preview));
  game.tap(str("GROWUP"));
  game.confirm(str("CARDGROWUP_COMFIRM1", "S"));
  game.cancel(str("CARDGROWUP_COMFIRM2"));
  EXPECT_THAT(game.sent<MessageCardGrowup>(), IsEmpty());
  game.tap(str("GROWUP"));
  game.confirm(str("CARDGROWUP_COMFIRM1", "S"));
  game.confirm(str("CARDGROWUP_COMFIRM2"));
  EXPECT_THAT(game.sent<MessageCardGrowup>().at(0).materials,
              ElementsAre(4, 2, 3, 0, 0, 0, 0, 0, 0));
  EXPECT_THAT(game.sound->heard(), HasSubstr("sound/Growup.mp3"));
  EXPECT_EQ(cardIcon(game, 1)->card().level, 3)
      << "the old level shows until the materials have arrived";
  awaitNotice(game, "E_CARD_MAX_LEVEL");
  EXPECT_THAT(shownCards(game), IsEmpty());

  openWith(game, LayerId::CardEvolve, 1);
  game.photograph("growth-evolve");
  EXPECT_TRUE(game.shows("20/3"));
  game.tap(str("EVOLVE"));
  EXPECT_FALSE(game.shows(str("MAX_LEVEL", 40)));
  EXPECT_FALSE(isEnabled(game, "EVOLVE_DROP")) << "the pill for the next stage isn't shown yet";
  awaitAnimation(game);
  EXPECT_TRUE(game.shows(str("MAX_LEVEL", 40)));

  openWith(game, LayerId::CardCompose, 1);
  game.tap(str("SELECT_SONCARDCOMPOOSE"));
  EXPECT_THAT(shownCards(game), UnorderedElementsAre(5, 6));
  game.tap(cardIcon(game, 5));
  game.photograph("growth-stars");
  EXPECT_TRUE(game.shows("28000"));
  game.tap(str("COMPOSE_STAR"));
  game.confirm(str("CARDCOMPOSE_COMFIRM1"));
  game.confirm(str("CARDCOMPOSE_COMFIRM2"));
  awaitNotice(game, "E_CARD_MAX_STARS");
  EXPECT_THAT(shownCards(game), IsEmpty());

  const Card card = game.role().getCard(1);
  EXPECT_EQ(std::tuple(card.level, card.evolve, card.stars), std::tuple(20, 1, 5));
  EXPECT_EQ(game.role().cards.size(), 2u);
  EXPECT_EQ(game.role(), game.serverRole());
}

TEST(LevelUp, MaterialsSurviveOnlyTheTripToTheirPicker) {
  Game game;
  ownCards(game, {kBrann, kPrimer, kManual, kSinna, kFinn});
  game.arrange([](GameWorld& world) {
    world.role().cards[4].locked = 1;
    world.role().decks.decks[1].cards = {5};
  });
  game.open(LayerId::CardGrowup);
  game.tap(555, 505);
  EXPECT_EQ(game.layer(), LayerId::CardGrowup) << "materials can't be picked without a mother";
  game.tap(str("SELECT_MOTHERCARD"));
  game.tap(cardIcon(game, 1));
  pickMaterials(game, {2, 4, 5});
  pickMaterials(game, {3});
  EXPECT_THAT(shownCards(game), UnorderedElementsAre(1, 2, 3));

  game.tap(cardIcon(game, 2));
  game.tap(str("CARD_REMOVE"));
  EXPECT_THAT(shownCards(game), UnorderedElementsAre(1, 3));
  game.tap(cardIcon(game, 1));
  game.tap(str("CARD_CHANGE"));
  game.tap(str("BACK"));
  EXPECT_THAT(shownCards(game), ElementsAre(1));

  pickMaterials(game, {2});
  game.tap(555, 505);
  game.tap(cardIcon(game, 3));
  game.tap(TextStrings::getTitle("tlt_shouye"));
  game.open(LayerId::CardGrowup);
  EXPECT_THAT(shownCards(game), ElementsAre(1))
      << "leaving the picker for another screen drops the materials";
}

TEST(StarUp, DropsACardThatWasLockedSinceItWasPicked) {
  Game game;
  ownCards(game, {kBrann, kBrann});
  openWith(game, LayerId::CardCompose, 1);
  game.tap(str("SELECT_SONCARDCOMPOOSE"));
  game.tap(cardIcon(game, 2));
  game.open(LayerId::CardView);
  game.tap(cardIcon(game, 2));
  game.tap(str("CARD_LOCK"));
  game.open(LayerId::CardCompose);
  EXPECT_THAT(shownCards(game), ElementsAre(1));
}

TEST(LevelUp, WarnsOfTheRankThatIsUsedUp) {
  for (const auto& [material, rank] : {std::pair(kOsric, "A"), {kCodex, "S"}, {kMurk, "S"}}) {
    Game game;
    ownCards(game, {kBrann, material});
    openWith(game, LayerId::CardGrowup, 1);
    pickMaterials(game, {2});
    game.tap(str("GROWUP"));
    game.cancel(str("CARDGROWUP_COMFIRM1", rank));
  }
}

TEST(LevelUp, TheFilteredBagStillShowsTheCard) {
  Game game;
  std::vector<int32_t> kinds(20, 1);
  kinds[0] = kinds[1] = 10;  // the only ones of rank S
  ownCards(game, kinds);
  game.open(LayerId::CardView);
  chooseFilter(game, "SORT_WORD_S");
  game.tap(cardIcon(game, 1));
  game.tap(str("GROWUP"));
  game.tap(str("ONEKEY_SELECT"));
  game.tap(str("GROWUP"));
  awaitAnimation(game);
  EXPECT_EQ(cardIcon(game, 1)->card(), game.serverRole().getCard(1));
  EXPECT_FALSE(isEnabled(game, "GROWUP"));
  game.tap(str("BACK"));
  EXPECT_THAT(shownCards(game), UnorderedElementsAre(1, 2));
}

TEST(LevelUp, IsAStepOfTheTutorialWhichAsksNothingAboutRareCards) {
  Game game(Game::Newcomer);
  ownCards(game, {kBrann, kCodex});
  game.arrange([](GameWorld& world) { world.base().gold = 100; });
  const int32_t step = game.role().base.tutorialProgress;
  openWith(game, LayerId::CardGrowup, 1);
  game.tap(str("ONEKEY_SELECT"));
  game.tap(str("GROWUP"));
  EXPECT_EQ(game.role().base.tutorialProgress, step + 1);
  EXPECT_EQ(game.role(), game.serverRole());
}

TEST(Growth, LeavingDuringTheAnimationEndsIt) {
  Game game;
  ownCards(game, {kBrann, kCodex});
  changeCard(game, 1, [](Card& card) { card.level = 19; });
  openWith(game, LayerId::CardGrowup, 1);
  game.tap(str("ONEKEY_SELECT"));
  game.tap(str("GROWUP"));
  game.confirm(str("CARDGROWUP_COMFIRM1", "S"));
  game.tap(str("BACK"));
  game.open(LayerId::CardGrowup);
  game.stage.run(3);
  EXPECT_THAT(shownCards(game), IsEmpty()) << "a card at its top level is taken off the screen";
  EXPECT_FALSE(game.shows(str("E_CARD_MAX_LEVEL")));
  EXPECT_TRUE(isEnabled(game, "SELECT_MOTHERCARD"));

  openWith(game, LayerId::CardEvolve, 1);
  game.tap(str("EVOLVE"));
  game.tap(str("BACK"));
  game.open(LayerId::CardEvolve);
  EXPECT_THAT(game.all<Armature>(), IsEmpty());
  EXPECT_TRUE(isEnabled(game, "SELECT_MOTHERCARD"));
  EXPECT_TRUE(isEnabled(game, "EVOLVE"));
}

TEST(Evolve, IsRefusedWithoutPillsAndEndsWithTheLastStage) {
  static constexpr int32_t kPill = 5;
  Game game;
  ConfigTables changed = tables().all();
  changed.evolvePrices[rarityOf({.id = kSinna})][0].pillType = kPill;
  const Installed<ConfigManager> config(changed);
  ownCards(game, {kBrann, kSinna});
  game.arrange([](GameWorld& world) {
    world.role().cards[1].evolve = 6;
    world.role().evolvePills.erase(kPill);
  });
  openWith(game, LayerId::CardEvolve, 2);
  EXPECT_EQ(game.stage.find("0/3")->colour(), kRed);
  game.tap(str("EVOLVE"));
  game.dismiss(str("E_EVOLVE_PILL_NOT_ENOUGH"));
  game.tap(str("EVOLVE_DROP"));
  EXPECT_TRUE(game.shows(str("FROM_BOSS_SHOP")));
  EXPECT_FALSE(game.shows(str("FROM_CARD_SHOP"))) << "the card shop sells card 5, not pill 5";
  game.tap(320, 200);

  openWith(game, LayerId::CardEvolve, 1);
  game.tap(str("EVOLVE"));
  awaitNotice(game, "E_CARD_MAX_EVOLVE");
  EXPECT_FALSE(isEnabled(game, "EVOLVE_DROP"));
  game.tap(str("SELECT_MOTHERCARD"));
  EXPECT_THAT(shownCards(game), ElementsAre(2));
  EXPECT_EQ(game.role(), game.serverRole());
}

TEST(Evolve, HasNothingToSayAboutAnUnknownCard) {
  Game game;
  ownCards(game, {kBrann});
  changeCard(game, 1, [](Card& card) { card.id = 999; });
  openWith(game, LayerId::CardEvolve, 1);
  EXPECT_FALSE(game.shows(str("MAX_LEVEL", 20)));
}

TEST(StarUp, OffersOnlyPairsAndRefusesAClashWithTheInscription) {
  Game game;
  ownCards(game, {kBrann, kBrann, kSinna, kSinna, kIldra, kIldra, kFinn});
  game.arrange([](GameWorld& world) {
    world.role().cards[1].inscription = 401;
    world.role().cards[6].stars = 5;
  });
  ASSERT_TRUE(tables().getBlessConflict(kBrann, 2, 0, 401));
  game.open(LayerId::CardCompose);
  game.tap(str("SELECT_MOTHERCARD"));
  EXPECT_THAT(shownCards(game), UnorderedElementsAre(1, 2, 3, 4));
  game.tap(cardIcon(game, 1));
  game.tap(str("SELECT_SONCARDCOMPOOSE"));
  game.tap(cardIcon(game, 2));
  game.tap(str("COMPOSE_STAR"));
  game.dismiss(str("CARDCOMPOSE_CONFLICT"));
  EXPECT_THAT(game.sent<MessageCardCompose>(), IsEmpty());

  game.tap(str("SELECT_MOTHERCARD"));
  game.tap(cardIcon(game, 3));
  EXPECT_THAT(shownCards(game), ElementsAre(3))
      << "the son is dropped, since the new mother is of another kind";
  game.tap(str("SELECT_SONCARDCOMPOOSE"));
  game.tap(cardIcon(game, 4));
  game.tap(str("COMPOSE_STAR"));
  awaitAnimation(game);
  EXPECT_EQ(cardIcon(game, 3)->card().stars, 2);
}

}  // namespace
}  // namespace kelvara

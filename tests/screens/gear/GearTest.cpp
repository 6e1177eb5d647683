#include "config/Tables.h"
#include "model/GrowthRules.h"
#include "net/messages/BlessMessages.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/CardOffers.h"
#include "screens/gear/BlessPopups.h"
#include "screens/gear/GearDetailLayer.h"
#include "server/Accounts.h"
#include "tests/screens/cards/Growing.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {
namespace {

using ::testing::Contains;
using ::testing::ElementsAre;
using ::testing::FieldsAre;
using ::testing::IsEmpty;
using ::testing::Not;
using ::testing::SizeIs;

constexpr int64_t kMother = 1;

std::vector<int32_t> shownGear(Game& game) {
  std::vector<int32_t> ids;
  for (const ItemSprite* icon : game.all<ItemSprite>()) ids.push_back(icon->id());
  return ids;
}

/// The topmost icon of that item, or null.
ItemSprite* gearIcon(Game& game, int32_t id) {
  ItemSprite* found = nullptr;
  for (ItemSprite* icon : game.all<ItemSprite>())
    if (icon->id() == id) found = icon;
  return found;
}

/// A card with all stars, and skills that clash with inscription 401 and rune 5001, but not with
/// the others that the tests put on.
Card makeMother(int32_t evolve) {
  for (const CardConfig& kind : tables().all().cards) {
    Card card = makeCard(kind.id, 1, kind.maxStar);
    card.uid = kMother;
    card.evolve = evolve;
    const auto clashes = [&card](int32_t id) { return kInscriptionRules.clashes(card, id); };
    if (clashes(401) && clashes(5001) && !clashes(2521) && !clashes(5002)) return card;
  }
  ADD_FAILURE() << "no card in the sample data has the clashes that these tests need";
  return {};
}

/// The text on the button that opens a growth screen, and on the one there that does the work.
std::string growText(int layer) {
  return str(layer == LayerId::RuneEnchant ? "RUNE_ENCHANT" : "INSCRIPTION_BLESS");
}

/// Opens a growth screen with the player's only card, by way of its detail popup.
void openWithMother(Game& game, int layer, int32_t evolve,
                    const std::function<void(Role&, Card&)>& change = {}) {
  game.arrange([&](GameWorld& world) {
    Role& role = world.role();
    role.decks = {};
    role.cards = {{kMother, makeMother(evolve)}};
    role.inscriptions = {{0, {0, 12}}, {401, {401, 1}}, {2521, {2521, 2}}, {2522, {2522, 1}}};
    role.runes = {{0, {0, 2}}, {5001, {5001, 1}}, {5002, {5002, 2}}, {5031, {5031, 1}}};
    if (change) change(role, role.cards[kMother]);
  });
  game.open(LayerId::CardView);
  game.tap(cardIcon(game, kMother));
  game.tap(growText(layer));
}

void tapSelectSon(Game& game) {
  const bool runes = game.layer() == LayerId::RuneEnchant;
  game.tap(str(runes ? "SELECT_RUNE" : "SELECT_SONCARDINSCRIPTION"));
}

void pickSon(Game& game, int32_t id) {
  tapSelectSon(game);
  game.tap(gearIcon(game, id));
}

void tapGrow(Game& game) { game.tap(growText(game.layer())); }

void growAndWait(Game& game) {
  tapGrow(game);
  game.stage.run(3);
}

const Card& mother(Game& game) { return game.role().cards.at(kMother); }

struct Twin {
  const GearKind& kind;
  int screen, bag, catalogue;
  const char *growKey, *rulesKey, *secondRankKey;
  int32_t evolve;
  int32_t clashing, free, tooRare;
  int32_t gold;  // the price of putting `free` on
  std::vector<int32_t> sorted, ofSecondRank;
};

class GearTwins : public ::testing::TestWithParam<Twin> {
 protected:
  const Twin& twin = GetParam();
  std::string named(const char* what) const {
    return (&twin.kind == &kRunes ? "rune-" : "inscription-") + std::string(what);
  }
};

INSTANTIATE_TEST_SUITE_P(Gear, GearTwins,
                         ::testing::Values(Twin{.kind = kInscriptions,
                                                .screen = LayerId::InscriptionBless,
                                                .bag = LayerId::InscriptionView,
                                                .catalogue = LayerId::InscriptionGuide,
                                                .growKey = "INSCRIPTION_BLESS",
                                                .rulesKey = "INSCRIPTION_DESC",
                                                .secondRankKey = "SORT_WORD_INSCRIPTION2",
                                                .evolve = 2,
                                                .clashing = 401,
                                                .free = 2521,
                                                .tooRare = 2522,
                                                .gold = 2000,
                                                .sorted = {0, 401, 2501, 2001, 2061, 11, 402},
                                                .ofSecondRank = {2001, 2061}},
                                           Twin{.kind = kRunes,
                                                .screen = LayerId::RuneEnchant,
                                                .bag = LayerId::RuneView,
                                                .catalogue = LayerId::RuneGuide,
                                                .growKey = "RUNE_ENCHANT",
                                                .rulesKey = "ENCHANT_DESC",
                                                .secondRankKey = "SORT_WORD_RUNE2",
                                                .evolve = 6,
                                                .clashing = 5001,
                                                .free = 5002,
                                                .tooRare = 5031,
                                                .gold = 500'000,
                                                .sorted = {0, 5001, 5061, 5022, 5031, 5071},
                                                .ofSecondRank = {5022, 5031, 5071}}),
                         [](const auto& info) {
                           return &info.param.kind == &kRunes ? "Runes" : "Inscriptions";
                         });

TEST_P(GearTwins, TheBagSortsFiltersAndShowsDetails) {
  Game game(Stage::With);
  game.arrange([&](GameWorld& world) {
    Role& role = world.role();
    role.inscriptions = {{591, {591, 0}}};  // used up
    role.runes = {{5003, {5003, 0}}};
    for (const int32_t id : twin.sorted)
      &twin.kind == &kRunes ? addItem(role.runes, {id, 2}) : addItem(role.inscriptions, {id, 2});
  });
  game.open(LayerId::CardView);
  game.tap(twin.bag == LayerId::RuneView ? 520 : 380, 710);
  ASSERT_EQ(game.layer(), twin.bag);
  EXPECT_EQ(shownGear(game), twin.sorted);
  game.photograph(named("bag"));

  chooseFilter(game, twin.secondRankKey);
  EXPECT_EQ(shownGear(game), twin.ofSecondRank);
  game.tap(gearIcon(game, twin.ofSecondRank[0]));
  EXPECT_TRUE(game.shows(tables().getSkillConfig(twin.ofSecondRank[0])->description));
  game.photograph(named("detail"));
  game.tap(570, 790);  // beside the panel, on the filter button
  EXPECT_FALSE(game.shows(str("SORT_WORD_ALL")));
  game.tap(320, 480);
  EXPECT_THAT(game.all<GearDetailLayer>(), IsEmpty());

  game.open(LayerId::CardView);
  game.open(twin.bag);
  EXPECT_EQ(shownGear(game), twin.sorted);
  EXPECT_TRUE(game.shows(str("INSCRIPTION_RANDOM_NAME")));
  game.tap(gearIcon(game, kRandomGear));
  EXPECT_TRUE(game.shows(str(twin.kind.randomDescriptionKey)));
}

TEST_P(GearTwins, TheCatalogueListsWhatThePlayerLacksToo) {
  Game game(Stage::With);
  game.open(twin.catalogue);
  game.photograph(named("catalogue"));
  chooseFilter(game, twin.secondRankKey);
  EXPECT_THAT(shownGear(game), Contains(twin.ofSecondRank[1]));
  for (const int32_t id : shownGear(game)) EXPECT_EQ(twin.kind.rules.find(id)->rarity, 2);
  game.tap(gearIcon(game, twin.ofSecondRank[1]));
  EXPECT_TRUE(game.shows(tables().getSkillConfig(twin.ofSecondRank[1])->description));
}

TEST_P(GearTwins, MarkedOnesAreRefusedAndAFreeOneIsPutOn) {
  Game game(Stage::With);
  openWithMother(game, twin.screen, twin.evolve);
  EXPECT_FALSE(isEnabled(game, twin.growKey));
  tapSelectSon(game);
  game.photograph(named("picker"));
  for (const auto& [id, key] :
       {std::pair(twin.clashing, "SAMESKILL"), {twin.tooRare, "LOWEVOLVE"}}) {
    EXPECT_TRUE(game.shows(str(key)));
    game.tap(gearIcon(game, id));
    EXPECT_EQ(game.layer(), twin.kind.picker.layerId);
    longPress(game, gearIcon(game, id));
    ASSERT_THAT(game.all<GearDetailLayer>(), SizeIs(1));
    game.tap(320, 480);
  }
  game.tap(gearIcon(game, twin.free));
  ASSERT_EQ(game.layer(), twin.screen);
  game.photograph(named("screen"));
  EXPECT_TRUE(game.shows(std::to_string(twin.gold)));

  const int32_t gold = game.role().base.gold;
  const int32_t promised = twin.kind.rules.costWith(mother(game), twin.free);
  EXPECT_TRUE(game.shows(str("BLESS_COST", promised)));
  growAndWait(game);
  EXPECT_EQ(mother(game).*twin.kind.rules.slot, twin.free);
  EXPECT_EQ(mother(game).getCost(), promised);
  EXPECT_EQ(game.role().base.gold, gold - twin.gold);
  EXPECT_THAT(shownGear(game), IsEmpty());
  EXPECT_FALSE(game.shows(std::to_string(twin.gold))) << "without a selected item the price is 0";
  EXPECT_TRUE(game.role() == game.serverRole());

  game.tap(str(twin.rulesKey));
  EXPECT_EQ(game.layer(), LayerId::HelpPage);
  game.tap(str("BACK"));
  game.tap(cardIcon(game, kMother));
  game.tap(str("CARD_REMOVE"));
  EXPECT_THAT(shownCards(game), IsEmpty());
  game.photograph(named("empty"));
}

TEST(GearPicker, SeveralAreKeptOnBackAndSelectAllIgnoresTheMost) {
  Game game;
  const auto info = pickerRecord(CardSelectInfo::PickSeveral, LayerId::CardGuide, 2);
  info->filter = 8;
  info->candidates = {401, 402, 591, 2001, 7777};
  info->held = {{401, 1}, {402, 1}, {591, 3}, {2001, 1}, {7777, 1}};
  game.open(LayerId::SellInscriptionSelect, info);
  for (const int32_t id : {591, 402, 401}) game.tap(gearIcon(game, id));
  game.dismiss(str("E_INSCRIPTION_SONMAX", 2));
  game.tap(str("BACK"));
  EXPECT_THAT(info->selected, ElementsAre(591, 402));

  game.open(LayerId::SellInscriptionSelect, info);
  EXPECT_TRUE(gearIcon(game, 402)->isSelect());
  game.tap(str("SELECT_ALL"));
  game.tap(str("CONFIRM"));
  EXPECT_THAT(info->selected, ElementsAre(401, 591, 2001, 402));
}

TEST(GearDetail, TheFormToSelectIsAnsweredOnlyByItsButtons) {
  Game game;
  game.open(LayerId::CardGuide);
  std::vector<int> results;
  game.scene().addChild(InscriptionDetailSelectLayer::create(
                            7777, [&results](int result) { results.push_back(result); }),
                        100);
  EXPECT_TRUE(game.shows("??"));
  game.tap(320, 480);
  game.tap(str("CONFIRM"));
  game.tap(str("CANCEL"));
  EXPECT_THAT(results, ElementsAre(DetailResult::Select, DetailResult::Close));
}

TEST(GearBless, TheTenPriceIsMultipliedInSinglePrecision) {
  for (const auto& [factor, price] : {std::pair(0.7f, 7), {9.5f, 95}, {9.99f, 99}})
    EXPECT_EQ(tenBlessPrice(factor), price);
}

/// The question that follows a random bless.
std::string rollQuestion(Game& game) {
  const std::string start = str("BLESS_CONFRIM").substr(0, 7);
  for (const std::string& text : game.texts())
    if (text.starts_with(start) && text.ends_with("?")) return text;
  return "no question";
}

TEST(GearBless, ARollWaitsForItsAnswerAndIsDeclinedOrTaken) {
  Game game(Stage::With);
  openWithMother(game, LayerId::InscriptionBless, 4,
                 [](Role& role, Card&) { role.inscriptions[kRandomGear].count = 2; });
  pickSon(game, kRandomGear);
  EXPECT_TRUE(game.shows(str("BLESS_COST_UNKNOW")));
  game.stage.tap(growText(game.layer()));
  ASSERT_TRUE(game.runUntil([&] { return mother(game).bless == 1; }));
  EXPECT_TRUE(game.stage.tap(str("BLESSTEN")));
  EXPECT_FALSE(UICommon::isShowingMessage());
  EXPECT_TRUE(game.stage.tap(str("BACK")));
  EXPECT_TRUE(UICommon::isShowingMessage()) << "the question doesn't wait for the animation";
  game.stage.run(3);
  EXPECT_EQ(game.layer(), LayerId::InscriptionBless);
  game.photograph("bless-question");
  game.cancel(rollQuestion(game));
  EXPECT_EQ(mother(game).inscription, 0);
  EXPECT_GT(mother(game).lucky, 0);
  EXPECT_THAT(game.sent<MessageConfirmRandomBless>(), IsEmpty());
  EXPECT_TRUE(game.shows(str("BLESS_DAILY_LIMIT_HINT", 1, 30)));
  EXPECT_TRUE(game.role() == game.serverRole());
  ASSERT_THAT(shownGear(game), ElementsAre(kRandomGear));

  growAndWait(game);
  const std::string question = rollQuestion(game);
  UICommon::leaveGame();
  game.stage.run(1);
  EXPECT_FALSE(game.stage.director().hasEnded())
      << "the game first waits for an answer about the roll, which is already paid for";
  game.server.refuseNext("E_CARD_IN_DECK"_code);
  game.confirm(question);
  game.dismiss(str("E_CARD_IN_DECK"));
  game.confirm(question);
  EXPECT_EQ(question, str("BLESS_CONFRIM", colouredInscriptionName(0),
                          colouredInscriptionName(mother(game).inscription)));
  EXPECT_THAT(shownGear(game), IsEmpty());
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(GearBless, OfTenOneIsKept) {
  Game game(Stage::With);
  openWithMother(game, LayerId::InscriptionBless, 6);
  const int32_t money = game.role().base.money;
  game.tap(str("BLESSTEN"));
  game.confirm(strf("BLESSTENCONFIRM", 9));
  const std::vector<int32_t> rolled = shownGear(game);
  ASSERT_THAT(rolled, SizeIs(10));
  game.photograph("bless-ten");
  game.tap(320, 100);
  game.cancel(str("SELECT_INSCRIPTION_GIVEUP"));
  EXPECT_EQ(shownGear(game), rolled);

  const auto takeOne = [&] {
    game.tap(gearIcon(game, rolled[7]));
    game.confirm(strf("SELECT_REWARD_COMFIRM2", kInscriptionRules.find(rolled[7])->name));
  };
  game.server.refuseNext("E_CARD_IN_DECK"_code);
  takeOne();
  game.dismiss(str("E_CARD_IN_DECK"));
  for (int attempt = 0; attempt < 2; ++attempt) game.open(LayerId::Main);
  game.cancel(str("SELECT_INSCRIPTION_GIVEUP"));
  EXPECT_FALSE(game.shows(str("SELECT_INSCRIPTION_GIVEUP")))
      << "the question isn't repeated for the second attempt to leave";
  UICommon::leaveGame();
  game.cancel(str("SELECT_INSCRIPTION_GIVEUP"));
  EXPECT_FALSE(game.stage.director().hasEnded());
  EXPECT_EQ(shownGear(game), rolled) << "the player keeps the results they paid for";
  takeOne();
  EXPECT_THAT(game.all<BlessTenShowLayer>(), IsEmpty());
  EXPECT_EQ(mother(game).inscription, rolled[7]);
  EXPECT_EQ(game.role().base.money, money - 9);
  EXPECT_TRUE(game.role() == game.serverRole());

  game.tap(str("BLESSTEN"));  // two are left
  game.dismiss(str("E_INSCRIPTION_NOT_ENOUGH"));
  EXPECT_THAT(game.sent<MessageBlessTen>(), SizeIs(1));
}

TEST(GearBless, TenCostMoneyAlsoWhenAllAreGivenUp) {
  Game game;
  openWithMother(game, LayerId::InscriptionBless, 6,
                 [](Role& role, Card&) { role.base.money = 8; });
  game.tap(str("BLESSTEN"));
  game.cancel(str("E_NOT_ENOUGH_MONEY"));
  EXPECT_THAT(game.sent<MessageBlessTen>(), IsEmpty());

  game.arrange([](GameWorld& world) { world.base().money = 9; });
  game.tap(str("BLESSTEN"));
  game.confirm(strf("BLESSTENCONFIRM", 9));
  game.tap(320, 50);  // the bottom frame lies under the mask
  game.confirm(str("SELECT_INSCRIPTION_GIVEUP"));
  EXPECT_THAT(game.all<BlessTenShowLayer>(), IsEmpty());
  EXPECT_THAT(game.sent<MessageConfirmBlessTen>(), IsEmpty());
  EXPECT_EQ(mother(game).inscription, 0);
  EXPECT_EQ(game.role().base.money, 0);
  EXPECT_EQ(game.role(), game.serverRole());
}

TEST(GearBless, ALuckyCardChoosesAmongWhatDoesNotClash) {
  Game game(Stage::With);
  openWithMother(game, LayerId::InscriptionBless, 8, [](Role&, Card& card) { card.lucky = 100; });
  game.tap(595, 430);
  EXPECT_THAT(shownGear(game), ::testing::IsSupersetOf({401, 402, 403}));
  game.photograph("bless-conflicts");
  game.tap(320, 100);

  game.tap(str("BLESS"));
  EXPECT_THAT(shownGear(game), Not(Contains(403)));
  game.tap(gearIcon(game, 2523));
  game.confirm(strf("SELECT_REWARD_COMFIRM2", kInscriptionRules.find(2523)->name));
  EXPECT_EQ(mother(game).inscription, 2523);
  EXPECT_FALSE(isEnabled(game, "BLESS"));
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(GearBless, TheDailyLimitEndsAtMidnight) {
  Game game;
  openWithMother(game, LayerId::InscriptionBless, 0,
                 [](Role& role, Card&) { role.base.blessValue = 30; });
  pickSon(game, 2521);
  tapGrow(game);
  game.dismiss(str("BLESS_DAILY_LIMIT", 30));
  game.passTime(24 * 3600);
  growAndWait(game);
  EXPECT_TRUE(game.shows(str("BLESS_DAILY_LIMIT_HINT", 1, 30)));

  game.passTime(24 * 3600);
  game.arrange([](GameWorld& world) { switchTo(world, enrolPlayer(world)); });
  EXPECT_EQ(game.role().base.blessValue, 0) << "a login must not bring yesterday's count";
}

TEST(GearEnchant, TheCardLeavesTheDecksThatCostTooMuchNow) {
  Game game;
  game.settings->set(stored::kSkipAnimations, true);
  openWithMother(game, LayerId::RuneEnchant, 6, [](Role& role, Card& card) {
    role.base.deckCost = card.getCost();
    role.decks.decks[0].cards = role.decks.decks[3].cards = {0, kMother};
  });
  pickSon(game, kRandomGear);
  tapGrow(game);
  game.dismiss(str("BLESS_CARD_OVER_COST"));
  EXPECT_NE(mother(game).rune, 0);
  EXPECT_FALSE(game.role().decks.isCardInDecks(kMother));
  EXPECT_THAT(shownGear(game), ElementsAre(kRandomGear));
  EXPECT_TRUE(game.role() == game.serverRole());
}

TEST(GearEnchant, ANewMotherIsCheckedAgainstThePickedRune) {
  Game game;
  openWithMother(game, LayerId::RuneEnchant, 6, [](Role& role, Card& card) {
    role.cards[2] = card;
    role.cards[2].uid = 2;
    role.cards[2].evolve = 5;
    role.cards[3] = makeCard(13, 1, 1);  // of the country that the rune gives
    role.cards[3].uid = 3;
  });
  pickSon(game, 5002);
  game.tap(str("SELECT_MOTHERCARD"));
  game.tap(cardIcon(game, 2));
  tapGrow(game);
  game.dismiss(str("E_ENCHANT_CARD_INVALID"));
  EXPECT_THAT(game.sent<MessageCardEnchant>(), IsEmpty());

  game.tap(str("SELECT_MOTHERCARD"));
  game.tap(cardIcon(game, 3));
  EXPECT_THAT(shownGear(game), IsEmpty());
  EXPECT_FALSE(isEnabled(game, "RUNE_ENCHANT"));
}

TEST(GearEnchant, TheServerTellsOfARuneThatIsUsedUp) {
  Game game;
  openWithMother(game, LayerId::RuneEnchant, 6);
  pickSon(game, 5002);
  game.arrange([](GameWorld& world) { world.role().runes[5002].count = 0; });
  game.tap(str("BACK"));
  game.open(LayerId::RuneEnchant);
  tapGrow(game);
  game.dismiss(str("E_RUNE_NOT_EXIST"));
}

TEST(GearEnchant, LeavingDuringTheAnimationLocksNothingAndTellsOfTheDecks) {
  Game game;
  openWithMother(game, LayerId::RuneEnchant, 6, [](Role& role, Card& card) {
    role.base.deckCost = card.getCost();
    role.decks.decks[0].cards = {kMother};
  });
  pickSon(game, 5002);
  game.stage.tap(growText(game.layer()));
  ASSERT_TRUE(game.runUntil([&] { return mother(game).rune != 0; }));
  EXPECT_FALSE(isEnabled(game, "SELECT_RUNE"));
  game.tap(str("BACK"));
  game.dismiss(str("BLESS_CARD_OVER_COST"));
  EXPECT_EQ(game.layer(), LayerId::CardView);
  game.open(LayerId::RuneEnchant);
  EXPECT_TRUE(isEnabled(game, "SELECT_RUNE"));
}

TEST(Growth, OneCardGoesThroughAllFiveScreens) {
  constexpr int32_t kBrann = 1, kManualKind = 402, kCodexKind = 404;
  constexpr int64_t kManual = 2, kCodex = 3, kSon = 4, kClashing = 5;
  Game game;
  ownCards(game, {kBrann, kManualKind, kCodexKind, kBrann, kBrann});
  game.arrange([&](GameWorld& world) {
    Role& role = world.role();
    role.decks = {};
    role.base.gold = 10'000'000;
    role.inscriptions = {{kRandomGear, {kRandomGear, 11}}};
    role.runes = {{kRandomGear, {kRandomGear, 1}}};
    Card& card = role.cards[kMother];
    card.evolve = 5;
    card.makeInfo(kBrann, 69, 4);
    card.exp = neededExp(card) - 401;  // the manual gives 400
    role.cards[kManual].stars = 2;
    role.cards[kClashing].inscription = 401;
  });
  const auto openFromBag = [&game](int64_t uid, const char* key) {
    game.tap(cardIcon(game, uid));
    game.tap(str(key));
  };
  const auto goOnWith = [&](int64_t uid, const char* key) {
    game.tap(str("BACK"));
    openFromBag(uid, key);
  };

  game.open(LayerId::CardView);
  openFromBag(kMother, "GROWUP");
  game.tap(str("ONEKEY_SELECT"));
  game.tap(str("GROWUP"));
  game.confirm(str("CARDGROWUP_COMFIRM1", "S"));
  game.confirm(str("CARDGROWUP_COMFIRM2"));
  awaitNotice(game, "E_CARD_MAX_LEVEL");

  goOnWith(kMother, "EVOLVE");
  game.tap(str("EVOLVE"));
  awaitAnimation(game);

  goOnWith(kClashing, "COMPOSE_STAR");
  game.tap(str("SELECT_SONCARDCOMPOOSE"));
  game.tap(cardIcon(game, kSon));
  game.tap(str("COMPOSE_STAR"));
  game.dismiss(str("CARDCOMPOSE_CONFLICT"));
  goOnWith(kMother, "COMPOSE_STAR");  // the son is still selected
  game.tap(str("COMPOSE_STAR"));
  awaitNotice(game, "E_CARD_MAX_STARS");

  goOnWith(kMother, "INSCRIPTION_BLESS");
  pickSon(game, kRandomGear);
  growAndWait(game);
  game.cancel(rollQuestion(game));
  game.tap(str("BLESSTEN"));
  game.confirm(strf("BLESSTENCONFIRM", 9));
  const int32_t kept = shownGear(game).back();
  game.tap(gearIcon(game, kept));
  game.confirm(strf("SELECT_REWARD_COMFIRM2", kInscriptionRules.find(kept)->name));

  goOnWith(kMother, "RUNE_ENCHANT");
  pickSon(game, kRandomGear);
  growAndWait(game);

  EXPECT_THAT(game.sent<MessageCardGrowup>(),
              ElementsAre(FieldsAre(kMother, ElementsAre(kManual, kCodex, 0, 0, 0, 0, 0, 0, 0))));
  EXPECT_THAT(game.sent<MessageCardEvolve>(), ElementsAre(FieldsAre(kMother)));
  EXPECT_THAT(game.sent<MessageCardCompose>(), ElementsAre(FieldsAre(kMother, kSon)));
  EXPECT_THAT(game.sent<MessageCardBless>(), ElementsAre(FieldsAre(kMother, kRandomGear)));
  EXPECT_THAT(game.sent<MessageConfirmRandomBless>(), IsEmpty());
  EXPECT_THAT(game.sent<MessageBlessTen>(), ElementsAre(FieldsAre(kMother)));
  EXPECT_THAT(game.sent<MessageConfirmBlessTen>(), ElementsAre(FieldsAre(kMother, kept)));
  EXPECT_THAT(game.sent<MessageCardEnchant>(), ElementsAre(FieldsAre(kMother, kRandomGear)));
  const Card& card = mother(game);
  EXPECT_EQ(std::tuple(card.level, card.evolve, card.stars, card.inscription),
            std::tuple(70, 6, 5, kept));
  EXPECT_NE(card.rune, 0);
  EXPECT_EQ(game.role(), game.serverRole());
}

}  // namespace
}  // namespace kelvara

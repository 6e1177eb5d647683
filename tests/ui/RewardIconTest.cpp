#include "config/ItemDesc.h"
#include "tests/game/Game.h"
#include "ui/widgets/GuideIcon.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/ItemDetailLayer.h"
#include "ui/widgets/RewardIcon.h"
#include "ui/widgets/RewardPopups.h"

namespace kelvara {
namespace {

using testing::ElementsAre;

constexpr Point kBeside{5, 5}, kIcon{70, 890};

/// A sample reward of that type.
GeneralRewardInfo some(int32_t type, int32_t count = 3) {
  return {.type = type,
          .value = count,
          .card = {.id = 10, .star = 3},
          .strategy = {.id = 1},
          .cardPiece = {.id = 10, .value = count},
          .cardInstance = makeCard(11, 1, 2),
          .strategyInstance = {.id = 2, .level = 9},
          .inscription = {.id = 401, .value = count},
          .cardEvolve = {.type = 1, .value = count},
          .festivalMoney = {.id = 0, .value = count},
          .randomBox = {.type = 1, .count = count},
          .chestBox = {.type = 3},
          .rune = {.id = 5031, .value = count},
          .skin = {.id = 2, .value = count}};
}

class RewardIcons : public testing::Test {
 protected:
  RewardIcon* show(const GeneralRewards& rewards, RewardIcon::Options options = {}) {
    options.popupParent = screen;
    return attach(screen, RewardIcon::create(rewards, options), {20, 940});
  }
  RewardIcon* open(const GeneralRewards& rewards, const RewardIcon::Options& options = {}) {
    RewardIcon* icon = show(rewards, options);
    game.tap(icon->picture());
    return icon;
  }

  Game game{Stage::With};
  Node* screen = game.stage.show(Layer::create());
};

TEST_F(RewardIcons, Captions) {
  const std::string unknown = str("REWARD_ICON_COUNT_UNKNOWN");
  const struct {
    int32_t type, count;
    std::string caption;
  } kCases[] = {{RewardType::Gold, 1500, "X 1500"},
                {RewardType::Gold, -1, unknown},
                {RewardType::Rune, 0, "X 0"},
                {RewardType::RandomBox, -1, unknown},
                {RewardType::Card, 1, "Kaleth"},
                {RewardType::Card, 3, "Kaleth X 3"},
                {RewardType::Card, 0, "Kaleth " + unknown},
                {RewardType::CardPiece, 3, "Kaleth X3"},
                {RewardType::CardInstance, 3, "Sorrel"},
                {RewardType::Strategy, 2, "Inferno X 2"},
                {RewardType::ChestBox, 3, ""},
                {RewardType::Pool, -1, "X ?"},
                {99, 3, "X ?"}};
  for (const auto& [type, count, caption] : kCases)
    for (const bool showText : {true, false})
      EXPECT_EQ(RewardIcon::create(some(type, count), {.showText = showText})->caption(), caption)
          << type;
  EXPECT_FALSE(RewardIcon::create(GeneralRewards{}, {}));
  EXPECT_FALSE(RewardIcon::create({.type = RewardType::Skin, .skin = {.id = 777}}, {})->picture());
}

TEST_F(RewardIcons, EveryKindHasAPicture) {
  for (int32_t type = 0; type <= RewardType::Skin; ++type) {
    RewardIcon* icon = show({{some(type)}});
    icon->setPosition(30 + 120 * static_cast<float>(type % 5),
                      930 - 130 * static_cast<float>(type / 5));
    EXPECT_NE(icon->picture()->contentSize(), Size{}) << type;
  }
  game.photograph("reward-icons");
}

TEST_F(RewardIcons, AnItemsDetailClosesOnItsPanelEvenWithoutTheIcon) {
  const ItemDesc& texts = ItemDesc::instance();
  const std::pair<int32_t, std::string> kCases[] = {
      {RewardType::Ginseng, texts.tiliwanDesc},
      {RewardType::Ganoderma, texts.jingliwanDesc},
      {RewardType::CardEvolvePill, texts.evolvePillDesc[0]},
      {RewardType::FestivalMoney, texts.festivalMoneyDesc[0]}};
  for (const auto& [type, description] : kCases) {
    open({{some(type)}})->removeFromParent();
    game.tap(kBeside.x, kBeside.y);
    EXPECT_TRUE(game.shows(description)) << type;
    game.photograph(fmt::format("item-detail-{}", type));
    game.tap(kCentre.x, kCentre.y);
    EXPECT_TRUE(screen->children().empty());
  }
  EXPECT_EQ(evolvePillDescription(0), "");
  EXPECT_EQ(festivalMoneyDescription(99), "");
}

TEST_F(RewardIcons, ACardsDetailIsSingleAndLeavesWithItsIcon) {
  RewardIcon* icon = open({{some(RewardType::Card)}});
  dynamic_cast<Control*>(icon->picture())->sendEvent(Control::Click);
  EXPECT_EQ(screen->children().size(), 2u);
  icon->removeFromParent();
  EXPECT_TRUE(screen->children().empty());
}

TEST_F(RewardIcons, OfTheOtherDetailsOnlySomeLeaveWithTheirIcon) {
  const std::pair<int32_t, bool> kLeaves[] = {{RewardType::Strategy, true},
                                              {RewardType::Inscription, true},
                                              {RewardType::Rune, false},
                                              {RewardType::Skin, false}};
  for (const auto& [type, leaves] : kLeaves) {
    RewardIcon* icon = open({{some(type)}});
    EXPECT_EQ(screen->children().size(), 2u) << type;
    icon->removeFromParent();
    EXPECT_EQ(screen->children().empty(), leaves) << type;
    screen->removeAllChildren();
  }
}

TEST_F(RewardIcons, TheCallbackComesInPlaceOfACardsDetailButNotOfAStrategys) {
  for (const int32_t type : {RewardType::Card, RewardType::Strategy}) {
    screen->removeAllChildren();
    RewardIcon* icon = show({{some(type)}});
    bool called = false;
    icon->setCallback([&](RewardIcon*) { called = true; });
    game.tap(icon->picture());
    EXPECT_EQ(called, type == RewardType::Card);
    EXPECT_EQ(screen->children().size(), called ? 1u : 2u);
  }
}

TEST_F(RewardIcons, OnlyACardTellsThatItIsHeld) {
  std::vector<int32_t> held;
  for (const int32_t type : {RewardType::Card, RewardType::CardPiece, RewardType::Strategy}) {
    RewardIcon* icon = show({{some(type)}});
    icon->setLongPressCallback([&](RewardIcon* self) {
      EXPECT_EQ(self, icon);
      held.push_back(type);
    });
    game.stage.hold(kIcon, 1.1f);
    screen->removeAllChildren();
  }
  EXPECT_THAT(held, ElementsAre(RewardType::Card));
}

TEST_F(RewardIcons, AChestWithoutAListOpensNothing) {
  RewardIcon* chest = RewardIcon::createTreasure({.popupParent = screen, .title = "Spoils"});
  attach(screen, chest, {20, 940});
  game.stage.tap(kIcon);
  EXPECT_TRUE(game.shows("Spoils"));
  EXPECT_EQ(screen->children().size(), 1u);
}

TEST_F(RewardIcons, ARandomBoxTellsItsChancesWithoutWhatIsLeftOut) {
  RewardIcon::Options options;
  options.boxContent.pushCard({.id = 10}, 1);
  open({{some(RewardType::RandomBox)}}, options);
  game.photograph("random-box");
  EXPECT_TRUE(game.shows("52.63%"));
  EXPECT_FALSE(game.shows("Kaleth"));
  game.tap(kCentre.x, kCentre.y + 100);
  EXPECT_TRUE(game.shows(str("RANDOM_BOX_INFO")));
  game.tap(kBeside.x, kBeside.y);
  EXPECT_FALSE(game.shows(str("RANDOM_BOX_INFO")));
}

TEST_F(RewardIcons, ABoxCoversTheButtonsBesideItsIcon) {
  constexpr int kStart = 0;
  int battles = 0;
  Elements stage(touch::kDeck);
  stage.build(screen, button(kStart, "START", {320, 230}));
  stage.onClick(kStart, [&] { ++battles; });
  for (const int32_t type : {RewardType::RandomBox, RewardType::ChestBox}) {
    open({{some(type)}}, {.touchPriority = stage.band()});
    EXPECT_FALSE(game.all<Popup>().empty());
    game.tap(str("START"));
    EXPECT_TRUE(game.all<Popup>().empty()) << "a tap beside its panel closes it";
  }
  EXPECT_EQ(battles, 0);
}

TEST_F(RewardIcons, AListShowsItsFirstFourInAPopup) {
  GeneralRewards list;
  for (int32_t gold = 1; gold <= 6; ++gold) list.pushGold(gold);
  open(list, {.title = "Spoils"});
  game.photograph("treasure");
  EXPECT_TRUE(game.shows("Spoils") && game.shows("X 4"));
  EXPECT_FALSE(game.shows("X 5"));
  game.tap(kCentre.x, kCentre.y);
  EXPECT_TRUE(game.shows("X 4"));
  game.tap(kBeside.x, kBeside.y);
  EXPECT_FALSE(game.shows("X 4"));
}

TEST_F(RewardIcons, AChoiceFromAChestIsConfirmedFirst) {
  std::vector<int> chosen;
  const auto choose = [&](int32_t type) {
    return chooseFromChest(screen, {{some(type)}}, [&](int index) { chosen.push_back(index); });
  };
  const auto tapIcon = [&](size_t index) { game.tap(game.all<RewardIcon>().at(index)->picture()); };
  const std::string question = strf("SELECT_REWARD_COMFIRM3", "Selka");
  EXPECT_FALSE(choose(RewardType::Gold));

  ASSERT_TRUE(choose(RewardType::ChestBox));
  game.photograph("chest");
  tapIcon(1);
  game.cancel(question);
  tapIcon(1);
  game.confirm(question);
  EXPECT_TRUE(screen->children().empty());

  choose(RewardType::ChestBox);
  tapIcon(1);
  screen->removeAllChildren();
  game.confirm(question);
  choose(RewardType::ChestBox);
  game.tap(kBeside.x, kBeside.y);
  EXPECT_TRUE(screen->children().empty());
  EXPECT_THAT(chosen, ElementsAre(1));
}

TEST_F(RewardIcons, ALongOfferScrollsAndReportsWhatIsTapped) {
  std::vector<int> offers(27, 10), chosen;
  offers.push_back(kFirstInscriptionOffer + 402);
  RewardIconPopupLayer* popup = RewardIconPopupLayer::create();
  popup->setRewardInfo(offers);
  popup->setCallback([&](int offer) { chosen.push_back(offer); });
  screen->addChild(popup);
  EXPECT_TRUE(game.all<InscriptionGuideIcon>().empty());
  game.stage.drag({320, 300}, {320, 600});
  const CellList* grid = game.all<CellList>().at(0);
  EXPECT_GT(grid->contentOffset().y, 0) << "the list can be dragged past its last row";
  game.stage.run(1);
  EXPECT_EQ(grid->contentOffset().y, 0);
  game.photograph("offer");
  game.tap(game.all<InscriptionGuideIcon>().at(0)->picture());
  EXPECT_THAT(chosen, ElementsAre(1000402));
  EXPECT_TRUE(screen->children().empty());
}

}  // namespace
}  // namespace kelvara

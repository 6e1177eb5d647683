#include "config/Tables.h"
#include "model/CardRules.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/StrategyDetailLayer.h"
#include "screens/cards/StrategySelectLayer.h"
#include "tests/game/Game.h"
#include "ui/kit/Furniture.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

/// The strategies are listed as Dewfall (2), Inferno (1) and Snares (4), which opens at level 17.
void ownThree(GameWorld& world) {
  world.base().level = 10;
  world.role().strategies.clear();
  for (const int32_t id : {1, 2, 4})
    world.role().strategies[id] = {.uid = id, .id = id, .level = 9};
}

TEST(StrategyRules, ThePlayersLevelLimitsGrowthBeforeTheTopLevelDoes) {
  const auto why = [](int32_t level, int32_t playerLevel) {
    RoleBase player;
    player.level = playerLevel;
    return whyStrategyCantGrow({.level = level}, player);
  };
  EXPECT_STREQ(why(59, 60), nullptr);
  EXPECT_STREQ(why(60, 60), "STRATEGY_POWERUP_LEVEL_LIMIT");
  EXPECT_STREQ(why(60, 70), "E_STRATEGY_ALREADY_MAX_LEVEL");
}

TEST(StrategyBag, GrowsAStrategyInItsRow) {
  Game game(Stage::With);
  game.arrange(ownThree);
  const int32_t gold = game.role().base.gold;
  const int32_t cost = tables().getStrategyExp(1, 10);
  const int32_t nextCost = tables().getStrategyExp(1, 11);
  game.open(LayerId::StrategyView);
  game.photograph("strategy-bag");
  EXPECT_EQ(std::ranges::count(game.texts(), str("GROWUP")), 2)
      << "the third strategy is still locked";

  game.tapInRow("Inferno", str("GROWUP"));
  game.confirm(strf("STRATEGYGROWUP_COMFIRM0", cost, 10));
  EXPECT_EQ(game.role().base.gold, gold - cost);
  EXPECT_TRUE(game.shows(str("STRATEGYGROWUP_GOLD", nextCost)));
  EXPECT_TRUE(game.role() == game.serverRole());
  game.tapInRow("Inferno", str("GROWUP"));
  game.dismiss(str("STRATEGY_POWERUP_LEVEL_LIMIT"));
  EXPECT_EQ(game.sent<MessageStrategyGrowup>().size(), 1u);

  game.tap(game.all<StrategySprite>().at(0));
  game.photograph("strategy-detail");
  game.tap(90, 200);
  EXPECT_EQ(game.all<StrategyDetailLayer>().size(), 1u)
      << "only a tap on the panel closes the popup";
  game.tap(320, 480);
  EXPECT_THAT(game.all<StrategyDetailLayer>(), IsEmpty());
}

TEST(StrategyPicker, OffersToSelectChangeOrRemoveForADeck) {
  Game game(Stage::With);
  game.arrange(ownThree);
  const auto info = std::make_shared<CardSelectInfo>();
  info->mode = CardSelectInfo::PickForDeck;
  info->returnLayer = LayerId::CardGuide;
  const auto openWith = [&](int64_t present) {
    info->selected = {present};
    game.open(LayerId::StrategyDeckSelect, info);
  };

  openWith(0);
  game.tapInRow("Inferno", str("SELECT_STRATEGY"));
  EXPECT_THAT(info->selected, ElementsAre(1));
  EXPECT_EQ(game.layer(), LayerId::CardGuide);

  openWith(1);
  game.photograph("strategy-picker");
  game.tapInRow("Dewfall", str("CHANGE_STRATEGY"));
  EXPECT_THAT(info->selected, ElementsAre(2));

  openWith(2);
  game.tap(str("REMOVE_STRATEGY"));
  EXPECT_THAT(info->selected, ElementsAre(2));

  openWith(2);
  game.tap(game.all<StrategySprite>().at(0));
  game.tap(320, 480);  // a look at the detail picks nothing
  game.tap(str("BACK"));
  EXPECT_THAT(info->selected, IsEmpty());
}

TEST(StrategyList, VeilsOtherRowsWhenItsOwnerSaysSo) {
  Game game;
  auto* list = StrategyScrollView::create({{.uid = 1, .id = 1}, {.uid = 2, .id = 2}}, 0);
  list->setMarks({.disabled = {{1, 0}}});
  game.stage.show(list);
  const auto veiled = [&] {
    std::vector<int64_t> uids;
    for (const Sprite* veil : game.sprites(kLockBarFile))
      uids.push_back(dynamic_cast<StrategySprite&>(*veil->parent()).strategy().uid);
    return uids;
  };
  EXPECT_THAT(veiled(), ElementsAre(1));
  list->updateDisabled({{2, 0}});
  EXPECT_THAT(veiled(), ElementsAre(2));
}

TEST(StrategyPicker, AddsUpTheExperienceOfMaterials) {
  Game game;
  game.arrange(ownThree);
  const auto info = std::make_shared<CardSelectInfo>();
  info->mode = CardSelectInfo::PickMaterials;
  info->maxCount = 1;
  info->candidates = {1, 2};
  auto* picker = make<StrategySelectLayer>();
  picker->initInfo(info);
  game.stage.show(picker);

  game.tap(game.all<StrategySprite>().at(0));
  EXPECT_TRUE(game.shows(str("CARDGROWUP_EXP", tables().getStrategySupplyExp(2, 9))));
  game.tap(game.all<StrategySprite>().at(1));
  EXPECT_THAT(info->selected, ElementsAre(2));
  EXPECT_TRUE(game.shows(str("E_STRATEGYGROWUP_SONMAX", 1)));
}

}  // namespace
}  // namespace kelvara

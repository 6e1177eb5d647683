#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/ConfigManager.h"
#include "config/ShopLookupInfo.h"

namespace kelvara {
namespace {

TEST(LevelConfig, TheNextStepOfTheBag) {
  TestFiles files{{{"bag", R"(<Any><Bag max="100" costtype="gold" cost="5"/>
    <Bag max="200" costtype="money"/><Bag max="300" costtype="ticket" cost="x"/></Any>)"}}};
  ConfigManager config;
  config.loadBagConfig("bag");
  BagConfig step;
  EXPECT_TRUE(config.getBagConfig(99, step));
  EXPECT_EQ(step, (BagConfig{100, 0, 5}));
  EXPECT_TRUE(config.getBagConfig(100, step));
  EXPECT_EQ(step, (BagConfig{200, 1, 100}));
  EXPECT_TRUE(config.getBagConfig(299, step));
  EXPECT_EQ(step, (BagConfig{300, 2, 100}));
  EXPECT_FALSE(config.getBagConfig(300, step));
}

TEST(LevelConfig, PlayerAndVipLevelsOutsideTheTable) {
  TestFiles files{{
      {"exp", R"(<Any><Level exp="10" ap="1" cost="2" slot="3" hp="4"/><Level exp="20"/></Any>)"},
      {"vip", R"(<Any>
        <VipReward level="2" limit="500" bless10="0.8"><DescText text="b"/><DescText text="a"/></VipReward>
        <VipReward level="1" limit="100" apmax="7" rogdeck="3"/><VipReward level="1" limit="1"/></Any>)"},
  }};
  ConfigManager config;
  EXPECT_EQ(*config.getRoleExp(3), RoleExpConfig{});
  EXPECT_EQ(config.getVipConfig(3), VipConfig{});

  config.loadRoleExp("exp");
  EXPECT_EQ(*config.getRoleExp(-1), (RoleExpConfig{10, 1, 2, 3, 4}));
  EXPECT_EQ(config.getRoleExp(1)->exp, 20);
  EXPECT_EQ(config.getRoleExp(95)->exp, 20);
  EXPECT_EQ(config.getRoleMaxLevel(), 2);

  config.loadVipConfig("vip");
  const VipConfig second = config.getVipConfig(2);
  EXPECT_EQ(second.bless10, 0.8f);
  EXPECT_EQ(second.oneKey, 1);
  EXPECT_EQ(second.texts, (std::vector<std::string>{"b", "a"}));
  EXPECT_EQ(config.getVipConfig(99), second) << "above the table, all have the highest privileges";
  EXPECT_EQ(config.getVipConfig(1).rogDeck, 3);
  EXPECT_EQ(config.getVipLevel(99), 0);
  EXPECT_EQ(config.getVipLevel(100), 1);
  EXPECT_EQ(config.getVipLevel(9999), 2);
}

TEST(GuideConfig, TextsAndCatalogues) {
  TestFiles files{{
      {"tips", R"(<Any><Tips text="Drink water"/></Any>)"},
      {"help", R"(<Any><Help name="deck" title="Decks"><Desc title="Size">
          <a text="Thirty" size="20" pos="1.5" pic="deck.png"/><b text="cards"/></Desc></Help>
        <Help name="deck" title="Other"/><HelpDesc title="List"><Desc title="x"/></HelpDesc></Any>)"},
      {"guide", R"(<Any><Card id="3"/><Rune id="9"/><Card id="1"/><Card id="3"/></Any>)"},
      {"one", R"(<Any><Board title="News"><Content text="Snow" size="1.5"/></Board></Any>)"},
      {"two", R"(<Any><Board title="Olds"/></Any>)"},
  }};
  ConfigManager config;
  EXPECT_EQ(config.getTip(), "");
  config.loadTipsConfig("tips");
  EXPECT_EQ(config.getTip(), "Drink water");

  config.loadHelpConfig("help");
  const HelpConfig decks{"Decks",
                         {{"Size", {{20, 1.5f, "Thirty", "deck.png"}, {0, 0, "cards", ""}}}}};
  EXPECT_EQ(config.getHelpConfig("deck"), decks);
  EXPECT_EQ(config.getHelpConfig("none"), HelpConfig{});
  EXPECT_EQ(config.all().helpDescriptions, (std::vector<HelpConfig>{{"List", {{"x", {}}}}}));

  std::vector<int32_t> ids{5};
  config.loadCardGuide("guide");
  config.getCardGuideList(ids);
  EXPECT_EQ(ids, (std::vector<int32_t>{3, 1, 3}));
  config.getRuneGuideList(ids);
  EXPECT_TRUE(ids.empty());

  config.loadBillboardInfo("one");
  config.loadBillboardInfo("one");
  EXPECT_EQ(config.all().billboards, (std::vector<Billboard>{{"News", {{"Snow", 1.5f}}}}));
  config.loadBillboardInfo("two");
  EXPECT_EQ(config.all().billboards, (std::vector<Billboard>{{"Olds", {}}}));
}

TEST(ShopLookupInfo, TellsCardsFromPills) {
  TestFiles files{{{"shops", R"(<Any><CardShop><c v="12"/><c v="12"/><c v="0"/><c v="-3"/><e v="5"/>
    </CardShop><ExpeditionShop><c v="7"/></ExpeditionShop></Any>)"}}};
  ShopLookupInfo shops;
  EXPECT_TRUE(shops.load("shops"));
  EXPECT_TRUE(shops.isInCardShop(12, 0));
  EXPECT_FALSE(shops.isInCardShop(12, 1));
  EXPECT_TRUE(shops.isInCardShop(5, 2));
  EXPECT_FALSE(shops.isInCardShop(0, 0));
  EXPECT_FALSE(shops.isInCardShop(-3, 0));
  EXPECT_FALSE(shops.isInMesteryShop(12, 0));
  EXPECT_TRUE(shops.isInExpeditionShop(7, 0));

  EXPECT_TRUE(shops.load("missing"));
  EXPECT_EQ(shops, ShopLookupInfo{});
}

}  // namespace
}  // namespace kelvara

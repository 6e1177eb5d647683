#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/CommonConfig.h"
#include "config/ConfigManager.h"

namespace kelvara {
namespace {

TEST(CommonConfigTest, KeepsDefaultsForWhatTheFileLeavesOut) {
  TestFiles files{{{"common", R"(<Any>
      <BlessGold L1="7" L8="9" L9="5"/><Open event="3"/><PVPReward gold="many"/>
      <BindAccount/><SmashExplore/><GameSpeed value="200"/><WikiSite value="w"/>
      <ReplayBlock time="2024-05-06 07:08:09"/>
      <BlessUpgrade><Section id="1" rate="5000"/><Section id="1" rate="1"/>
        <Section id="2" rate="20000"/></BlessUpgrade>
      <APRecoverPrice><apr price="10"/><apr price="20"/></APRecoverPrice>
      <ExtraDeck><deck price="5" vip="1"/><deck price="6" vip="2"/></ExtraDeck></Any>)"}}};
  CommonConfig common;
  EXPECT_TRUE(common.Load("common"));
  EXPECT_EQ(common.getBlessGold(1), 7);
  EXPECT_EQ(common.getBlessGold(3), 0)
      << "a price that an existing BlessGold element leaves out is 0, not the default";
  EXPECT_EQ(common.getBlessGold(8), 9);
  EXPECT_EQ(common.getBlessGold(9), 0);
  EXPECT_EQ(common.OpenEvent, 3);
  EXPECT_EQ(common.OpenStrategy, 0);
  EXPECT_EQ((std::vector{common.PVPRewardGold, common.PVPRewardExp, common.BindAccountLevel}),
            (std::vector{100, 100, 20}));
  EXPECT_FALSE(common.SmashExplore);
  EXPECT_TRUE(common.RogGetInscription);
  EXPECT_EQ(common.GameSpeed, 200);
  EXPECT_EQ(common.WikiSite, "w");
  EXPECT_EQ(common.ReplayBlockTime, DateTime(2024, 5, 6, 7, 8, 9));
  EXPECT_EQ(common.getBlessUpgradeRate(1, 100), 250'000);
  EXPECT_EQ(common.getBlessUpgradeRate(2, 1), 10'000);
  EXPECT_EQ(common.getBlessUpgradeRate(3, 1), 0);
  EXPECT_EQ(common.getApRecoverCost(0), 10);
  EXPECT_EQ(common.getApRecoverCost(7), 20);
  EXPECT_EQ(common.getBuyExtraDeckCost(1), 6);
  EXPECT_EQ(common.getBuyExtraDeckVip(1), 2);
  EXPECT_EQ(common.getBuyExtraDeckCost(2), -1);
  EXPECT_EQ(common.getBuyExtraDeckVip(-1), -1);

  EXPECT_FALSE(common.Load("missing"));
  EXPECT_EQ(common.getBlessGold(3), 5000) << "nothing from the previous file is left";
  EXPECT_EQ(common.getApRecoverCost(0), 0);
  EXPECT_EQ(common.WikiSite, "");
}

TEST(CommonConfigTest, PricesOfCards) {
  TestFiles files{{
      {"cards", R"(<CardRoot><Card ID="1" growexp="2"/></CardRoot>)"},
      {"exp", R"(<Any><GrowType type="2"><Level gold="1"/><Level gold="30"/></GrowType></Any>)"},
      {"skills",
       R"(<SkillRoot><S ID="5" Prototype="507"><V Value="3"/></S><S ID="6"/></SkillRoot>)"},
      {"runes", R"(<Any><RuneList><Rune id="5" rare="2"/><Rune id="6" rare="3"/>
        <Rune id="7" rare="4"/></RuneList></Any>)"},
      {"inscriptions",
       R"(<Any><InscriptionList><Inscription id="8" rare="7"/></InscriptionList></Any>)"},
  }};
  Installed<ConfigManager> config;
  config->loadCardConfig("cards");
  config->loadCardExp("exp");
  config->loadSkillConfig("skills");
  config->loadRuneConfig("runes");
  config->loadInscriptionConfig("inscriptions");
  const CommonConfig common;
  EXPECT_EQ(common.getGrowupGold(1, 1, 3), 3 * config->getCardExp(2, 1).gold);
  EXPECT_GT(common.getGrowupGold(1, 1, 3), 0);
  EXPECT_EQ(common.getGrowupGold(2, 1, 3), 0);
  EXPECT_EQ(common.getRuneCostAdd(5), 2 - 3);
  EXPECT_EQ(common.getRuneCostAdd(6), 3);
  for (const int32_t id : {7, 99}) EXPECT_EQ(common.getRuneCostAdd(id), 0) << id;
  EXPECT_EQ(common.getInscriptionCostAdd(8), 3);
  EXPECT_EQ(common.getInscriptionCostAdd(99), 0);

  EXPECT_EQ(common.getComposeGold(1, 1, 3), 2000 + 4000);
  EXPECT_EQ(common.getComposeGold(4, 3, 5), 40'000 + 80'000);
  EXPECT_EQ(common.getComposeGold(5, 1, 3), 0);
  EXPECT_EQ(common.getComposeGold(1, 3, 3), 0);
  EXPECT_EQ(common.getCardPieceNeed(4), 30);
  EXPECT_EQ(common.getCardPieceNeed(5), 0);
  EXPECT_EQ(common.getResetCardGrowCost(8), 15'000);
  EXPECT_EQ(common.getResetCardGrowCost(10), CommonConfig::kNotForSale);
  EXPECT_EQ(common.getRemoveCardSkinCost(4), CommonConfig::kNotForSale);
}

}  // namespace
}  // namespace kelvara

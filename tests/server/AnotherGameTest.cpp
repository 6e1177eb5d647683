#include <gmock/gmock.h>

#include "config/ChestBoxManager.h"
#include "config/CompeteConfig.h"
#include "config/ConfigManager.h"
#include "server/GameWorld.h"
#include "server/Rivals.h"
#include "server/ServerFile.h"
#include "tests/config/TestFiles.h"

// The local server with the tables of a game other than the sample.

namespace kelvara {
namespace {

using testing::ElementsAre;

TEST(AnotherGame, CardsTakeThePlaceOfGoodsThatItLacks) {
  const TestFiles files{{{"server/Shops.xml", R"(<Shops>
      <Article><Card id="70"/></Article><Article><Card id="5"/></Article>
      <Article><CardPiece id="4" value="9"/><Gold value="8"/></Article>
      <Article><ChestBox type="1"/></Article></Shops>)"}}};
  const Installed<ConfigManager> tables(
      ConfigTables{.cards = {{.id = 70}, {.id = 71}}, .cardGuide = {70, 71}});
  const Installed<ChestBoxManager> noChests;
  const auto file = loadServerFile("server/Shops.xml");
  GeneralRewards goods;
  for (const XmlElement& article : XmlElement(*file).children()) goods.load(article);
  std::vector<std::pair<int32_t, int32_t>> amounts;  // by card id, with 0 for gold
  for (const GeneralRewardInfo& each : goods.items) amounts.emplace_back(each.card.id, each.value);
  EXPECT_THAT(amounts, ElementsAre(std::pair(70, 1), std::pair(71, 1), std::pair(70, 1),
                                   std::pair(0, 8), std::pair(70, 1)));
}

TEST(AnotherGame, ItsNewPlayerHasADeckThatMayFight) {
  const TestFiles files;
  const Installed<ConfigManager> tables(
      ConfigTables{.cards = {{.id = 70, .cost = 11},
                             {.id = 71, .cost = 9},
                             {.id = 72, .cost = 1, .type = CardConfig::Gold},
                             {.id = 73, .cost = 10},
                             {.id = 74, .cost = 8},
                             {.id = 75, .cost = 1}},
                   .roleLevels = {{.cost = 20}}});
  const Role player = GameWorld().newcomer;
  std::vector<int32_t> fielded;
  for (const int64_t uid : player.decks.decks[0].cards) fielded.push_back(player.getCard(uid).id);
  EXPECT_THAT(fielded, ElementsAre(71, 73, 75));
  EXPECT_TRUE(player.guideCards.contains(player.base.headIcon));
}

TEST(AnotherGame, ItsCardsWithoutACountryBreakNoRuleOfTheArena) {
  constexpr int32_t kOneCountry = 2;
  const DeckRule admits = [](const auto& deck) {
    return CompeteConfig::checkCompeteDeck(deck, kOneCountry);
  };
  const Installed<ConfigManager> tables(ConfigTables{
      .cards = {{.id = 70, .cost = 5}, {.id = 71, .country = -1, .cost = 7}, {.id = 72, .cost = 9}},
      .roleLevels = {{}},
      .cardGuide = {70, 71, 72}});
  for (int32_t place = 1; place <= kRivals; ++place)
    EXPECT_TRUE(admits(rival(place, admits).cards)) << place;
}

}  // namespace
}  // namespace kelvara

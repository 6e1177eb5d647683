#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"
#include "server/Rivals.h"
#include "tests/game/Game.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {
namespace {

using testing::ElementsAre;

/// Stands in for the server.
struct {
  Ranking ranking;
  int requests = 0;
} served;

void serve(Node*, const RankingReceiver& then) {
  ++served.requests;
  then(served.ranking);
}

constexpr RankingKind kTwoTabs{
    .tab = {"tlt_rank2", serve, 11, "BOSS_WEEK_RNK"},
    .secondTab = {"tlt_rank1", serve, 61, "BOSS_CURRENT_RNK"},
    .columns = {kPointsColumns, [](int64_t points) { return std::to_string(points); }}};

struct TwoTabs : RankingLayer {
  TwoTabs() : RankingLayer(kTwoTabs) {}
};

TEST(Ranking, EachTabKeepsItsReplyForItsOwnTime) {
  Game game;
  served = {};
  game.scene().addChild(make<TwoTabs>());
  std::vector<int> requests;
  for (const int seconds : {0, 20, 45}) {
    game.passTime(seconds);
    game.tap(str("BOSS_CURRENT_RNK"));
    game.tap(str("BOSS_WEEK_RNK"));
    requests.push_back(served.requests);
  }
  EXPECT_THAT(requests, ElementsAre(2, 3, 5));
}

TEST(Ranking, AcrossServersLeadsToItsRulesAndBack) {
  Game game(Stage::With);
  for (const int layer : {LayerId::Global, LayerId::EntireCompeteRank, LayerId::SmashRank}) {
    game.open(layer);
    EXPECT_TRUE(game.shows(rival(1).name));
    EXPECT_TRUE(game.shows(TextStrings::getTitle("tlt_VIP") + "19"));
    game.photograph("ranking-" + std::to_string(layer));
    game.tap(str("RULE"));
    EXPECT_TRUE(game.shows(str("PVP_REWARD_REWARD")));
    EXPECT_FALSE(game.shows(rival(1).name));
    game.photograph("rules-" + std::to_string(layer));
    game.server.refuseNext("E_EVENT_CLOSE"_code);
    game.tap(str("BACK"));
    game.dismiss(str("E_EVENT_CLOSE"));
    EXPECT_EQ(game.layer(), layer);
    EXPECT_EQ(game.shows(rival(1).name), layer != LayerId::Global)
        << "a screen keeps its old rows, a page starts empty";
  }
}

GeneralRewards someRewards(int count) {
  GeneralRewards gold;
  gold.pushGold(100);
  return {std::vector(count, gold.items.front())};
}

Rules sampleRules() {
  return {.reward = {.ranks = {{11, 999'999, someRewards(2)}, {51, 1'000'000, {}}},
                     .points = {{100, someRewards(4)}}},
          .killReward = someRewards(4)};
}

template <RewardIcons icons>
struct SampleRules : RuleLayer {
  static constexpr RuleKind kKind{.tab = {.rules = sampleRules}, .icons = icons};
  SampleRules() : RuleLayer(kKind) {}
};

TEST(RewardTable, PlacesAsManyIconsAsItsKindShows) {
  const std::pair<ScreenLayer* (*)(), std::vector<float>> cases[] = {
      {screen<SampleRules<RewardIcons::Two>>, {328, 466, 328, 466, 106, 226, 346, 466}},
      {screen<SampleRules<RewardIcons::Three>>, {246, 356, 466, 301, 411, 106, 226, 346, 466}}};
  for (const auto& [create, expected] : cases) {
    Game game;
    game.scene().addChild(create());
    std::vector<float> places;
    for (const RewardIcon* icon : game.all<RewardIcon>()) places.push_back(icon->position().x);
    EXPECT_EQ(places, expected);
    EXPECT_THAT(game.texts(), testing::IsSupersetOf({str("PVP_REWARD_PTS", 100),
                                                     str("PVP_REWARD_RANK1", 11, 999'999),
                                                     str("PVP_REWARD_RANK2", 51)}));
  }
}

}  // namespace
}  // namespace kelvara

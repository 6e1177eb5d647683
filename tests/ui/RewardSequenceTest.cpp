#include <typeindex>

#include "config/Tables.h"
#include "tests/base/TempFolder.h"
#include "tests/game/Rewards.h"
#include "ui/kit/CLabelNumber.h"
#include "ui/scene/RewardItems.h"
#include "ui/scene/RewardMessageNodes.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {
namespace {

using enum RewardOccasion;
using Kinds = std::vector<std::type_index>;

template <class... Panels>
Kinds kinds() {
  return {typeid(Panels)...};
}

Card card(int32_t id) { return {.id = id, .level = 1, .stars = 1}; }

struct RewardSequence : testing::Test {
  explicit RewardSequence(Stage::Pictures pictures = Stage::Without) : game(pictures) {}

  bool show(RewardOccasion occasion, int32_t battleType = BattleType::Story) {
    game.player->battle.battleType = battleType;
    return Overlays::showRewardMessage(before, after, rewards, occasion, nullptr,
                                       [this] { ++ended; });
  }
  Kinds panels() {
    Kinds all;
    for (Node* layer : game.all<RewardMessageLayer>())
      for (Node* panel : layer->children()) all.emplace_back(typeid(*panel));
    return all;
  }
  /// How many panels have been shown so far.
  size_t begun() { return game.all<RewardMessageNode>().size(); }
  void touchAfter(float seconds) {
    game.stage.run(seconds);
    game.stage.tap(5, 5);
  }
  std::string total() { return game.all<CLabelNumber>().back()->text(); }

  Game game;
  Role before = game.role(), after = before;
  GeneralRewardsReturn rewards{.gold = 500, .exp = 120, .points = 20};
  int ended = 0;
};

struct RewardPictures : RewardSequence {
  RewardPictures() : RewardSequence(Stage::With) {}
};

TEST_F(RewardPictures, OccasionAndBattleChooseThePanels) {
  using Item = RewardMessageItemNode;
  using Gold = RewardMessageGoldNode;
  using Level = RewardMessageLevelupNode;
  using List = RewardMessageItemListNode;
  using PlainList = RewardMessageItemListNodeWithoutExp;
  const struct {
    const char* name;
    RewardOccasion occasion;
    int32_t battle;
    size_t cards;
    int32_t ap;
    Kinds panels;
  } cases[] = {
      {"gold", Plain, 0, 1, 0, kinds<Gold, Level, Item>()},
      {"plain-list", OneKeyClear, 0, 7, 0, kinds<PlainList, Level>()},
      {"items", Plain, 0, 1, 10, kinds<Gold, Level, Item, Item>()},
      {"mails", AllMails, 0, 0, 0, kinds<PlainList, Level>()},
      {"list", Explore, 0, 7, 0, kinds<List, Level>()},
      {"won", CampaignWon, BattleType::Campaign, 1, 0,
       kinds<RewardMessageExpGoldNode, Level, Item>()},
      {"lost", BattleLost, BattleType::Story, 0, 0, kinds<RewardMessageExpGoldNode, Level>()},
      {"daily", CampaignLost, BattleType::DailyEvent, 1, 0, kinds<List, Level>()},
      {"match-won", BattleWon, BattleType::Weekend, 1, 0,
       kinds<RewardMessagePVPNode, Gold, Level, Item>()},
      {"match-lost", BattleWonUnpassed, BattleType::Weekend, 0, 0,
       kinds<RewardMessagePVPFailNode, Gold, Level>()},
      {"boss", BattleLost, BattleType::GuildBoss, 1, 0,
       kinds<RewardMessageBossNode, Level, Item>()},
      {"instance", BattleWon, BattleType::GuildInstance, 1, 0,
       kinds<RewardMessageGuildInstanceNode, Level>()},
      {"entire", BattleWon, BattleType::EntireCompete, 1, 0,
       kinds<RewardMessageEntireCompeteNode, Level>()},
  };
  ++after.base.level;
  rewards.goldRatio = 2;
  after.pvpEvent.combo = 4;
  for (const auto& c : cases) {
    rewards.cards.clear();
    while (rewards.cards.size() < c.cards) rewards.cards.push_back(card(1 + rewards.cards.size()));
    rewards.ap = c.ap;
    ASSERT_TRUE(show(c.occasion, c.battle));
    EXPECT_EQ(panels(), c.panels) << c.name;
    game.stage.run(2.8f);
    game.photograph(std::string("reward-panels-") + c.name);
    Overlays::closeRewardMessage();
  }
  EXPECT_EQ(ended, 0);
}

TEST_F(RewardPictures, ASingleThingIsNamed) {
  const std::pair<GeneralRewardsReturn, std::string> cases[] = {
      {{.cards = {card(1)}}, "Brann"},
      {{.strategies = {{.id = 1}}}, "Inferno"},
      {{.strategies = {{.id = 1, .level = 3}}}, "Lv. 3"}};
  for (const auto& [received, name] : cases) {
    rewards = received;
    show(Plain);
    game.stage.run(1);
    EXPECT_THAT(game.texts(), testing::Contains(testing::HasSubstr(name)));
    game.photograph("reward-panels-single");
    Overlays::closeRewardMessage();
  }
}

TEST_F(RewardSequence, UntouchedEachPanelTakesItsTime) {
  ++after.base.level;
  rewards.cards = {card(1), card(2)};
  show(BattleWon);
  game.stage.run(0.1f);
  for (size_t panel = 1; panel <= 4; ++panel) {
    game.stage.run(15.1f);
    EXPECT_EQ(begun(), panel);
    EXPECT_EQ(game.all<RewardMessageNode>().back()->position(), kCentre);
    EXPECT_EQ(ended, 0);
    game.stage.run(0.5f);
  }
  EXPECT_FALSE(showsRewards(game));
  EXPECT_EQ(ended, 1);
}

TEST_F(RewardSequence, ATouchCountsOnlyOnceThePanelStands) {
  ++after.base.level;
  rewards.cards = {card(1), card(2)};
  show(BattleWon);
  for (size_t panel = 1; panel <= 4; ++panel) {
    touchAfter(0.1f);
    touchAfter(0.9f);
    EXPECT_EQ(begun(), panel);
    EXPECT_EQ(ended, 0);
    game.stage.run(0.32f);
  }
  EXPECT_EQ(ended, 1);
}

TEST_F(RewardPictures, BadgesPlayInTurnAndHoldThePanel) {
  rewards.expRatio = rewards.goldRatio = 1.5f;
  const std::string condition = "Keep Queen Mirabella of the Isles alive";
  game.player->display.rewardText = condition;
  show(BattleWonUnpassed);
  game.stage.run(0.1f);
  for (const std::string& badge : {std::string("X 1.5"), std::string("X 1.50"), str("UNPAS")}) {
    EXPECT_FALSE(game.shows(badge));
    touchAfter(0.78f);
    EXPECT_TRUE(game.shows(badge));
  }
  game.stage.run(1);
  EXPECT_EQ(ended, 0);
  game.photograph("reward-panels-badges");
  const Rect text = game.stage.find(condition)->worldBox();
  EXPECT_LT(text.x + text.width, game.sprites("UI/BattleMenu/tag_unPas.png").at(0)->worldBox().x);
  game.tap(5, 5);
  game.stage.run(0.2f);
  EXPECT_EQ(ended, 1);
}

TEST_F(RewardPictures, ATipAfterAVictoryMayHaveMarkup) {
  game.files.write("tips.xml",
                   R"(<T><Tips text="Cards {qx color='249191000'}rest{/qx} too"/></T>)");
  Installed<ConfigManager> config(tables());
  config->loadTipsConfig("tips.xml");
  show(CampaignWon, BattleType::Campaign);
  game.stage.run(1);
  game.photograph("reward-panels-tip");
  EXPECT_TRUE(game.shows("rest"));
}

TEST_F(RewardPictures, APanelOutsideABattleHasNoStampOfACondition) {
  auto* panel =
      make<RewardMessageExpGoldNode>(rewards, true, std::string("No losses"), true, false);
  panel->setPosition(kCentre);
  game.stage.show(panel);
  panel->startMoveIn();
  game.stage.run(0.5f);
  EXPECT_TRUE(panel->isSkippable());
  EXPECT_FALSE(game.shows(str("PAS")));
}

TEST_F(RewardPictures, PointsMayFollowADefeat) {
  auto* panel = make<RewardMessagePVPNode>(10, 12, 2, 1.0f, 0, false);
  panel->setPosition(kCentre);
  game.stage.show(panel);
  EXPECT_EQ(game.sprites("UI/BattleMenu/txt_dft.png").size(), 1u);
  EXPECT_TRUE(game.sprites("UI/BattleMenu/txt_vct.png").empty());
}

TEST_F(RewardSequence, PointsRollUpAndTellOfARewardThatWasReached) {
  for (const auto& [from, effects] : {std::pair(990, 3u), std::pair(1000, 2u)}) {
    before.pvpEvent.points = from;
    after.pvpEvent.points = 1010;
    show(BattleWon, BattleType::Weekend);
    game.stage.run(3);
    EXPECT_TRUE(game.shows("15"));
    EXPECT_EQ(total(), std::to_string(from));
    game.stage.run(2);
    EXPECT_EQ(total(), "1010");
    EXPECT_EQ(game.all<SceneFile>().size(), effects);
    Overlays::closeRewardMessage();
  }
}

TEST_F(RewardSequence, ABossFightCannotBeSkippedBeforeItsTotal) {
  const struct {
    int32_t battle;
    int64_t before;
    float ratio;
    const char *gained, *total;
  } cases[] = {{BattleType::Boss, 70, 1.1f, "1000", "1170"},
               {BattleType::BossTest, 70, 0, "1100", "1100"},
               {BattleType::Boss, 5'000'000'000, 1, "1100", "5000001100"}};
  rewards.points = 1100;
  for (const auto& c : cases) {
    before.bossEvent.points = c.before;
    rewards.ptsRatio = c.ratio;
    show(BattleLost, c.battle);
    touchAfter(4);
    game.stage.run(1);
    ASSERT_TRUE(showsRewards(game));
    EXPECT_EQ(game.all<CLabelNumber>().front()->text(), c.gained);
    EXPECT_EQ(total(), c.total);
    skipRewards(game);
  }
  EXPECT_EQ(ended, 3);
}

TEST_F(RewardSequence, AButtonAfterADefeatLeavesWithoutTheCallback) {
  const std::pair<Point, int> buttons[] = {{{190, 460}, LayerId::CardView},
                                           {{450, 460}, LayerId::StrategyView},
                                           {{450, 310}, LayerId::BuyCard},
                                           {{190, 310}, LayerId::EditPlayerDeck}};
  for (const auto& [place, layer] : buttons) {
    show(BattleLost);
    game.stage.run(1);
    game.tap(place.x, place.y);
    EXPECT_FALSE(showsRewards(game));
    EXPECT_EQ(game.layer(), layer);
  }
  EXPECT_EQ(ended, 0);
}

TEST_F(RewardSequence, NothingToShowHoldsNobodyUp) {
  show(Plain);
  rewards = {};
  EXPECT_FALSE(show(Plain));
  Overlays::grantRewards(after.base, rewards, Plain, nullptr, [this] { ended += 10; });
  EXPECT_EQ(ended, 10);
  skipRewards(game);
  EXPECT_EQ(ended, 11) << "the first sequence still plays to its end";
}

TEST_F(RewardSequence, ReachingItsLevelOpensTheFasterBattle) {
  const int32_t opens = common().OpenSpeed;
  const TempFolder folder;
  Installed<Settings> settings(folder / "settings.json");
  for (const auto& [from, speed] : {std::pair(opens, 1), std::pair(opens - 1, 2)}) {
    before.base.level = from;
    after.base.level = from + 1;
    show(Plain);
    EXPECT_EQ(Settings(folder / "settings.json").get(stored::kBattleSpeed), speed);
    EXPECT_EQ(game.player->battle.speedSetting, speed);
  }
}

TEST_F(RewardSequence, ListsAddUpAndSortWhatPanelsShowAsItCame) {
  const auto& cards = tables().all().cards;
  const auto [plain, rare] = std::ranges::minmax(cards, {}, &CardConfig::rarity);
  const int32_t otherPlain =
      std::find_if(cards.rbegin(), cards.rend(), [rarity = plain.rarity](const CardConfig& c) {
        return c.rarity == rarity;
      })->id;
  ASSERT_GT(otherPlain, plain.id);
  rewards = {.gold = 5, .token = 2, .honor = 3};
  rewards.cards = {card(7), card(7)};
  rewards.strategies = {{.id = 1}};
  rewards.inscriptions = {{8, 1}, {8, 2}};
  rewards.runes = {{9, 1}, {9, 1}};
  rewards.cardPieces = {{plain.id, 1}, {otherPlain, 2}, {rare.id, 3}, {plain.id, 4}};

  const auto listed = [](const GeneralRewards& items) {
    std::string all;
    for (const GeneralRewardInfo& item : items.items) {
      const RewardKind* kind = getRewardKind(item.type);
      all += fmt::format("{}:{} ", kind->tag, kind->count ? kind->count(item) : item.value);
    }
    return all;
  };
  EXPECT_EQ(listed(singleItems(rewards)),
            "Honor:3 Token:2 Card:1 Card:1 Strategy:1 Inscription:1 Inscription:2 CardPiece:1 "
            "CardPiece:2 CardPiece:3 CardPiece:4 Rune:1 Rune:1 ");
  const std::string groups =
      "Strategy:1 Inscription:3 Rune:1 Rune:1 CardPiece:3 CardPiece:2 CardPiece:5 ";
  EXPECT_EQ(listed(listedItems(rewards)), "Honor:3 Token:2 Card:1 Card:1 " + groups);
  EXPECT_EQ(listed(listedItemsWithGold(rewards)), "Gold:5 Honor:3 Token:2 Card:2 " + groups);

  rewards = {.cards = std::vector(23, card(1))};
  show(Explore);
  EXPECT_EQ(game.all<RewardIcon>().size(), 20u);
}

}  // namespace
}  // namespace kelvara

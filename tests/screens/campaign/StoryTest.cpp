#include "config/CommonConfig.h"
#include "config/TowerInfo.h"
#include "model/StoryRules.h"
#include "net/messages/BattleMessages.h"
#include "net/messages/CampaignMessages.h"
#include "net/messages/ReplayMessages.h"
#include "screens/Openers.h"
#include "screens/campaign/SceneDetailPopupLayer.h"
#include "screens/campaign/SceneLevelRankLayer.h"
#include "screens/campaign/SceneScrollLayer.h"
#include "screens/deck/EditPlayerDeckLayer.h"
#include "server/TimedEvents.h"
#include "tests/game/Directly.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Rewards.h"
#include "tests/game/WithReply.h"
#include "tests/screens/battle/Battles.h"
#include "ui/scene/RefillOffers.h"

namespace kelvara {
namespace {

constexpr const char* kStar = "UI/Scene/icn_msnStr.png";
constexpr int32_t kPlayedOnce = 25;

const LevelInfo& level(int32_t id) { return *LevelInfoManager::instance().getLevelInfo(id); }

void tapLevel(Game& game, int32_t id) {
  for (SceneMapIcon* icon : game.all<SceneMapIcon>())
    if (icon->position() == Point(level(id).x, level(id).y))
      return game.tap(icon->children().front());
  ADD_FAILURE() << "level " << id << " is not on the map";
}

void showLevel(Game& game, int32_t id) {
  openers::showStoryLevel(id);
  game.settle();
}

void clearFirstLevel(GameWorld& world) {
  world.role().levelProgress[1] = {
      .id = 1, .cleared = {1, 1, 1}, .chancesLeft = 7, .time = world.now()};
}

TEST(Story, AVictoryGivesAStarOpensTheNextLevelAndCanBeWatched) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    world.role().levelProgress.clear();
  });
  game.open(LayerId::StoryMap);
  EXPECT_FALSE(game.shows(level(2).name));
  const size_t stars = game.sprites(kStar).size();

  tapLevel(game, 1);
  game.tap(str("REPLAY"));
  game.dismiss(str("REPLAY_NONE"));
  game.tap(str("BACK"));
  const auto buttons = game.all<SceneDifficultyButton>();
  ASSERT_EQ(buttons.size(), 3u);
  EXPECT_FALSE(buttons[1]->isEnabled());
  for (const char* winnings : {"280", "70"})  // for the victory and for exploring, added up
    EXPECT_TRUE(game.stage.find(winnings, buttons[0]));
  game.tap(buttons[0]);
  finishBattle(game);
  ASSERT_EQ(game.layer(), LayerId::StoryMap);
  EXPECT_TRUE(game.all<SceneDetailPopupLayer>().empty());
  EXPECT_EQ(game.sprites(kStar).size(), stars + 1);
  EXPECT_TRUE(game.shows(level(2).name));

  tapLevel(game, 1);
  game.tap(str("REPLAY"));
  game.dismiss(str("REPLAY_NONE"));
  game.tap(str("REPLAY_FILTER_1"));
  EXPECT_EQ(std::ranges::count(game.texts(), str("REPLAY_FILTER_1")), 2)
      << "the current filter is one of the choices";
  game.tap(str("REPLAY_FILTER_0"));
  EXPECT_EQ(game.sent<MessageGetStoryBattleReplay>().back().kind, 0);
  game.photograph("story-replays");
  game.tap(str("MAIL_BTN"));
  finishBattle(game);
  EXPECT_EQ(game.layer(), LayerId::StoryMap);
  EXPECT_TRUE(game.shows(str("SCENE_CHANCE", 9, 10))) << "the popup is open again";
}

TEST(Story, HastyTapsOnALevelOnlyOpenIt) {
  Game game;
  game.open(LayerId::StoryMap);
  int opened = 0;
  for (const SceneMapIcon* icon : game.all<SceneMapIcon>()) {
    const Rect head = icon->children().front()->worldBox();
    const Point place{head.x + head.width / 2, head.y + head.height / 2};
    for (const auto& [count, pause] : {std::pair(4, 0.1f), {8, 0.2f}, {2, 0.5f}}) {
      for (int taps = 0; taps < count; ++taps) {
        game.stage.tap(place);
        game.stage.run(pause);
      }
      game.settle();
      ASSERT_EQ(game.layer(), LayerId::StoryMap) << place.x << ", " << place.y;
      if (game.all<SceneDetailPopupLayer>().empty()) continue;  // scrolled out of view
      ++opened;
      game.tap(str("BACK"));
    }
  }
  EXPECT_GT(opened, 0);
}

TEST(Story, ExploringUsesUpTheChancesAndAResetBringsThemBack) {
  Game game;
  game.arrange([](GameWorld& world) {
    clearFirstLevel(world);
    world.base().ap = 27;
  });
  showLevel(game, 1);
  game.tap(str("EXPLORE_TIMES", 5));
  skipRewards(game);
  EXPECT_TRUE(game.shows(str("SCENE_CHANCE", 2, 10)));
  const auto deeds = [](GameWorld& world) { return world.state<TimedEvents>().counts[101]; };
  EXPECT_EQ(game.server.with(deeds), 5) << "each exploration counts towards the daily task";

  game.arrange([](GameWorld& world) { world.base().ap = 100; });
  showLevel(game, 1);
  game.tap(str("EXPLORE_TIMES", 2));
  skipRewards(game);
  game.tap(game.all<SceneDifficultyButton>()[0]);
  game.dismiss(str("SCENE_CHANCE_NOT_ENOUGH"));

  const int32_t money = game.role().base.money,
                resets = resetsLeft(game.role(), 1, DateTime::now());
  game.tap(str("RESET_CHANCE"));
  game.confirm(strf("RESET_PROCESS_MESSAGEBOX", 50, resets));
  EXPECT_TRUE(game.shows(str("EXPLORE_TIMES", 10)));
  EXPECT_EQ(game.role().base.money, money - 50);
  EXPECT_EQ(resetsLeft(game.role(), 1, DateTime::now()), resets - 1);
  EXPECT_EQ(resetsLeft(game.role(), 1, DateTime::now().addDays(1)), resets);
  EXPECT_TRUE(game.role().levelProgress == game.serverRole().levelProgress);
}

TEST(Story, ExploresAsOftenAsItsButtonSays) {
  Game game;
  game.arrange([](GameWorld& world) {
    clearFirstLevel(world);
    world.base().ap = 4, world.base().apTime = world.now();
  });
  showLevel(game, 1);
  game.passTime(300);
  game.stage.run(1);
  game.tap(str("EXPLORE_TIMES", 1));
  skipRewards(game);
  EXPECT_TRUE(game.shows(str("SCENE_CHANCE", 6, 10)));
  game.tap(str("EXPLORE_TIMES", 0));
  game.confirm(apOffer("RECOVER_AP_USE_MONEY"));
  game.tap(str("EXPLORE_TIMES", 6));
  skipRewards(game);
  EXPECT_TRUE(game.shows(str("RESET_CHANCE")));
}

TEST(Story, AfterMidnightTheChancesOfYesterdayAreRefusedOnlyOnce) {
  constexpr void (*kTries[])(Game&) = {
      [](Game& game) {
        game.tap(game.all<SceneDifficultyButton>()[0]);
        game.dismiss(str("SCENE_CHANCE_NOT_ENOUGH"));
      },
      [](Game& game) {
        game.tap(str("RESET_CHANCE"));
        game.confirm(strf("RESET_PROCESS_MESSAGEBOX", 50, resetsLeft(game.role(), 1, {})));
        game.dismiss(str("E_SCENE_NONEED_RESET"));
      }};
  for (const auto tryIt : kTries) {
    Game game;
    game.arrange([](GameWorld& world) {
      clearFirstLevel(world);
      world.role().levelProgress[1].chancesLeft = 0;
    });
    showLevel(game, 1);
    EXPECT_TRUE(game.shows(str("SCENE_CHANCE", 0, 10)));
    game.passTime(24 * 3600);
    tryIt(game);
    EXPECT_TRUE(game.shows(str("SCENE_CHANCE", 10, 10)));
  }
}

TEST(Story, ExploreBranches) {
  Game game;
  const struct {
    std::array<int16_t, 3> cleared;
    int32_t chances, level, vip;
    int16_t ap;
    ExploreStep step;
    int32_t count;
  } cases[] = {
      {{1, 0, 1}, 3, 10, 0, 60, ExploreStep::NotCleared, 3},
      {{1, 0, 0}, 0, 10, 0, 60, ExploreStep::Reset, 0},
      {{1, 1, 1}, 0, 9, 0, 60, ExploreStep::Locked, 0},
      {{1, 1, 1}, 15, 9, 1, 60, ExploreStep::Go, 10},
      {{1, 1, 1}, 3, 10, 0, 4, ExploreStep::NoAP, 0},
  };
  Role role;
  for (const auto& each : cases) {
    role.levelProgress[1] = {.cleared = each.cleared, .chancesLeft = each.chances};
    role.base.level = each.level, role.base.vipLevel = each.vip, role.base.ap = each.ap;
    EXPECT_EQ(exploreStep(role, level(1)), each.step) << &each - cases;
    EXPECT_EQ(exploreCount(role, level(1)), each.count) << &each - cases;
  }
  EXPECT_EQ(exploreCount(role, {.id = 1, .chance = 5}), 3)
      << "a level without exploration data has no energy cost that could limit the count";
}

TEST(Story, TheMapOpensOnTheFurthestLevelAndTurnsToOtherChapters) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    std::erase_if(world.role().levelProgress, [](auto& entry) { return entry.first > 11; });
  });
  game.open(LayerId::StoryMap);
  game.stage.run(1);
  game.photograph("story-map");
  const LevelInfoManager& tables = LevelInfoManager::instance();
  EXPECT_EQ(game.player->battle.battleFieldId, tables.getLevelBattleFieldId(11));
  EXPECT_EQ(game.all<SceneScrollLayer>()[0]->contentOffset().y, std::max(400 - level(11).y, -530));

  game.tap(tables.getBattleFieldInfo(3)->name);
  EXPECT_TRUE(game.shows(level(11).name)) << "a locked chapter can't be opened";
  game.tap(tables.getBattleFieldInfo(0)->name);
  EXPECT_EQ(game.player->battle.battleFieldId, 0);
  EXPECT_EQ(game.player->battle.levelId, 11);

  game.tap(str("TOP10"));
  EXPECT_TRUE(game.shows(str("TOTAL_STAR")));
  game.photograph("story-ranking");
  game.tap(str("BACK"));
  EXPECT_FALSE(game.shows(str("TOTAL_STAR")));
  game.server.refuseNext("E_NOT_OPENED"_code);
  game.tap(str("TOP10"));
  game.dismiss(str("E_NOT_OPENED"));
  EXPECT_TRUE(game.shows(str("TOTAL_STAR"))) << "the earlier ranking stays";
  game.tap(str("BACK"));
  MessageReturnLevelRank towers;
  towers.kind = SceneLevelRankLayer::Tower;
  withReply(game, towers, [&] { game.tap(str("TOP10")); });
  game.tap(str("BACK"));
  game.tap(str("TOP10"));
  EXPECT_EQ(game.sent<MessageLevelRank>().back().kind, towers.kind)
      << "the next request is for the kind of ranking that the server last sent";
  EXPECT_TRUE(TowerInfoManager::instance().getTowerInfo(
      askDirectly(game.server, MessageLevelRank{towers.kind}).second.ranking.ranks[0].floor));
  game.tap(str("BACK"));
  showLevel(game, 2);
  EXPECT_TRUE(game.shows(str("SCENE_AP", level(2).explore->ap)))
      << "a level can be shown while the map is already open";
  game.photograph("story-level");
  game.tap(str("MODIFY_DECK"));
  EXPECT_EQ(game.all<EditPlayerDeckNewLayer>().size(), 1u);
}

TEST(Story, TheTopBarHidesLevelsFromTheFingerButNotTheMap) {
  Game game;
  showLevel(game, 1);
  game.tap(str("BACK"));
  const Point place{static_cast<float>(level(6).x), 935};
  ASSERT_TRUE(game.stage.find(level(5).name));
  game.sound->heard();
  game.tap(place.x, place.y);
  EXPECT_TRUE(game.all<SceneDetailPopupLayer>().empty());
  EXPECT_EQ(game.sound->heard(), "") << "the top bar doesn't click like a button";
  game.stage.drag(place, {place.x, 600});
  EXPECT_LT(game.all<SceneScrollLayer>()[0]->contentOffset().y, -300);
}

TEST(Story, EnergyGrowsBackWhileThePlayerStudiesTheMap) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().ap = 3, world.base().apTime = world.now(); });
  showLevel(game, 1);
  game.passTime(300);
  game.stage.run(1);
  EXPECT_EQ(game.role().base.ap, 4);
  game.passTime(300);
  game.tap(game.all<SceneDifficultyButton>().at(0));  // costs 5, which the bar doesn't show yet
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(Story, ProgressIsAskedForOnceADayAndTheMapShowsWhateverBecomesOfThat) {
  Game game;
  game.arrange(clearFirstLevel);
  const auto visit = [&] {
    game.open(LayerId::Mail);
    game.open(LayerId::StoryMap);
    EXPECT_FALSE(game.all<SceneMapIcon>().empty());
    return game.sent<MessageLevelProcessUpdate>().size();
  };
  const size_t asked = visit();
  EXPECT_EQ(visit(), asked);

  game.passTime(86'400);
  game.server.refuseNext("E_ERROR"_code);
  EXPECT_EQ(visit(), asked + 1);
  EXPECT_FALSE(game.shows(str("E_ERROR")));
  EXPECT_EQ(visit(), asked + 1);

  game.passTime(86'400);
  EXPECT_EQ(visit(), asked + 2);
  EXPECT_EQ(game.role().levelProgress[1].chancesLeft, 10);
}

TEST(Story, AJumpToAnUnknownLevelLeavesTheMapWholeAndThePopupClosed) {
  Game game;
  game.player->battle.battleFieldId = 0;
  showLevel(game, 99'999);
  EXPECT_FALSE(game.all<SceneMapIcon>().empty());
  game.open(LayerId::Menu);
  game.open(LayerId::StoryMap);
  EXPECT_TRUE(game.all<SceneDetailPopupLayer>().empty());
}

TEST(Story, ALevelThatIsPlayedOnceIsClosedAfterItsVictory) {
  Game game;
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    world.role().levelProgress.erase(kPlayedOnce);
  });
  showLevel(game, kPlayedOnce);
  EXPECT_TRUE(game.shows(str("SCENE_ONLY_ONCE")));
  EXPECT_FALSE(game.shows(str("SCENE_CHANCE", 0, 0)));
  game.tap(game.all<SceneDifficultyButton>().at(0));
  finishBattle(game);
  game.stage.run(1);
  game.stage.drag({20, 100}, {20, 700});
  game.stage.run(1);
  tapLevel(game, kPlayedOnce);
  game.dismiss(str("E_BATTLE_ALREADY_CLEAR"));
}

TEST(Story, ALevelCostsAndPaysWhatItShows) {
  Game game;
  game.arrange(makeMighty);
  const int32_t gold = game.role().base.gold;
  showLevel(game, 1);
  game.tap(game.all<SceneDifficultyButton>().at(0));
  finishBattle(game);
  EXPECT_GE(game.role().base.gold - gold,
            winnings(level(1), level(1).difficulties[0], RewardType::Gold));
  for (const auto& [id, level] : LevelInfoManager::instance().levels())
    for (const LevelDifficulty& difficulty : level.difficulties)
      EXPECT_EQ(difficulty.ap, level.explore->ap) << id;
}

TEST(Story, TheDifficultyScreenFights) {
  Game game(Stage::With);
  game.arrange(makeMighty);
  game.player->battle.levelId = 1;
  game.player->setCurrentBattleType(BattleType::Story);
  game.open(LayerId::Difficulty);
  game.tap(level(1).difficulties[1].desc);
  EXPECT_FALSE(game.shows(str("LEVEL_AP_COST")));
  game.tap(level(1).difficulties[0].desc);
  game.photograph("difficulty");
  game.tap(320, 219);
  EXPECT_EQ(game.sent<MessageBattleStart>().at(0).difficulty, 0);
  finishBattle(game);
}

}  // namespace
}  // namespace kelvara

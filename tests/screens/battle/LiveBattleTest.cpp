// Battles against the local server, which replays each one before it accepts the result.

#include "app/Purchasing.h"
#include "base/Host.h"
#include "config/LevelInfoManager.h"
#include "config/Tables.h"
#include "net/ErrorKeys.h"
#include "net/messages/MailMessages.h"
#include "net/messages/MainMessages.h"
#include "net/messages/PurchaseMessages.h"
#include "screens/cards/StrategyDetailLayer.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Rewards.h"
#include "tests/screens/battle/BattleGame.h"
#include "ui/kit/Send.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// The veteran, with a strategy in the deck.
struct LiveGame : BattleGame {
  explicit LiveGame(Stage::Pictures pictures = Stage::Without) : BattleGame(Veteran, pictures) {
    arrange([](GameWorld& world) { world.role().decks.decks[0].strategy = 201; });
  }

  void start(int32_t type) {
    readyForBattle(*this, static_cast<BattleType::Code>(type));
    startBattle(type);
    settle();
  }
};

/// Equal only for battles that took the same course.
auto courseOf(const BattleLogic& battle) {
  std::vector<int32_t> hp;
  for (const BattleCard* card : battle.getPlayerUp()->ownCards) hp.push_back(card->getHP());
  return std::tuple(battle.getCurrentTurn(), battle.getRollsDrawn(),
                    battle.getPlayerDown()->getPlayerHP(), battle.getPlayerUp()->getPlayerHP(), hp);
}

/// The screen to which a battle returns, by `BattleType`.
constexpr int kHomes[] = {LayerId::StoryMap,
                          LayerId::Campaign,
                          LayerId::WorkdayEvent,
                          LayerId::WorkdayEvent,
                          LayerId::Compete,
                          LayerId::Tower,
                          LayerId::WorkdayEvent,
                          LayerId::WorkdayEvent,
                          LayerId::WorkdayEvent,
                          LayerId::WorkdayEvent,
                          LayerId::GuildInstanceDetail,
                          LayerId::ExpeditionScene,
                          LayerId::VipLevelDetail,
                          LayerId::Smash,
                          LayerId::EntireCompete,
                          LayerId::Rog};

struct EveryType : testing::TestWithParam<std::tuple<int, bool>> {};

TEST_P(EveryType, IsAcceptedByTheServerAndLeadsHome) {
  const auto [type, playedOut] = GetParam();
  LiveGame game;
  game.start(type);
  const bool givenUp = !playedOut && (type == BattleType::Story || type == BattleType::Tower);
  ASSERT_NO_FATAL_FAILURE((playedOut ? playBattle : givenUp ? giveUpBattle : skipBattle)(game));
  const bool won = !givenUp && game.show().engine()->isPlayerDownWin();
  const bool againstBoss = type >= BattleType::Boss && type <= BattleType::GuildInstance;
  EXPECT_THAT(game.sound->heard(), HasSubstr(againstBoss ? "BattleEnd"
                                             : won       ? "BattleWin"
                                                         : "BattleFailed"));
  EXPECT_EQ(game.settings->get(stored::kReplay).empty(), givenUp);
  EXPECT_EQ(game.server.received().size(), 2u);

  const Role server = game.serverRole();
  EXPECT_EQ(game.role().base, server.base);
  EXPECT_EQ(game.role().cards, server.cards);
  EXPECT_EQ(game.role().levelProgress, server.levelProgress);
  EXPECT_EQ(game.role().dailyRanks, server.dailyRanks);
  EXPECT_EQ(game.role().pvpEvent, server.pvpEvent);
  EXPECT_EQ(game.role().bossEvent, server.bossEvent);
  EXPECT_EQ(game.role().guildBossEvent, server.guildBossEvent);
  EXPECT_EQ(game.role().expedition, server.expedition);
  EXPECT_EQ(game.role().vipLevelProgress, server.vipLevelProgress);
  EXPECT_EQ(game.role().smash, server.smash);
  EXPECT_EQ(game.role().entireCompete, server.entireCompete);
  EXPECT_EQ(game.role().rog, server.rog);
  if (won)
    EXPECT_EQ(game.role().dailyEventProgress, server.dailyEventProgress);
  else
    EXPECT_TRUE(game.role().dailyEventProgress.empty());

  ASSERT_TRUE(game.runUntil([&] { return showsRewards(game); }, 3));
  leaveBattle(game);
  EXPECT_EQ(game.layer(), kHomes[type]);
}

INSTANTIATE_TEST_SUITE_P(Live, EveryType, testing::Combine(testing::Range(0, 16), testing::Bool()));

TEST(LiveBattle, OneThatIsFoughtOverMidnightCounts) {
  LiveGame game;
  game.start(BattleType::Story);
  game.passTime(24 * 3600);
  game.web->setCameBack();
  playBattle(game);
  EXPECT_EQ(game.sent<MessageBattleEnd>().size(), 1u);
  EXPECT_TRUE(game.runUntil([&] { return showsRewards(game); }, 3));
}

TEST(LiveBattle, ThePlayerDecidesWhenTheStrategyIsCast) {
  LiveGame game(Stage::With);
  game.arrange([](GameWorld& world) { world.role().decks.decks[0].cards = {101, 103}; });
  game.start(BattleType::Tower);
  game.stage.run(0.6f);
  game.photograph("battle-versus");
  awaitBattle(game);
  const BattleLogic& engine = *game.show().engine();
  const auto isAsked = [&] {
    return engine.getNextPhase() == BattleLogic::Strategy && engine.isTurnOfPlayerDown();
  };
  std::vector<int32_t> turns;
  for (const char* answer : {"SKIP_STRATEGY", "CAST_STRATEGY"}) {
    ASSERT_TRUE(game.runUntil(isAsked));
    turns.push_back(engine.getCurrentTurn());
    game.stage.run(3);
    ASSERT_TRUE(isAsked()) << "the battle waits for the answer";
    game.photograph("battle-question");
    game.tap(str(answer));
    game.stage.run(0.5f);
  }
  game.photograph("battle-strategy");
  EXPECT_EQ(turns[1], turns[0] + 2);

  game.tap(str("AUTO_BATTLE"));
  game.tap(str("GIVEUP_BATTLE"));
  const int32_t steps = game.show().steps();
  game.stage.run(3);
  EXPECT_EQ(game.show().steps(), steps);
  game.cancel(str("E_BATTLE_GIVE_UP_CONFIRM"));
  EXPECT_TRUE(game.runUntil([&] { return game.show().steps() > steps; }, 3));

  giveUpBattle(game);
  const BattleOutcome outcome = game.sent<MessageTowerEnd>().at(0).outcome;
  EXPECT_EQ(outcome.result, BattleOutcome::GivenUp);
  EXPECT_THAT(outcome.strategyTurns, ElementsAre(turns[1]));
}

TEST(LiveBattle, AStrategyCastByHandBeforeItsRoundIsAcceptedAndReplayed) {
  LiveGame game;
  game.arrange([](GameWorld& world) { world.role().decks.decks[0].strategyStartTurn = 30; });
  game.start(BattleType::VipStage);
  awaitBattle(game);
  const BattleLogic* engine = game.show().engine();
  ASSERT_TRUE(game.runUntil([&] {
    return engine->getNextPhase() == BattleLogic::Strategy && engine->isTurnOfPlayerDown();
  }));
  const int32_t turn = engine->getCurrentTurn();
  game.stage.run(0.5f);
  game.tap(str("CAST_STRATEGY"));
  ASSERT_TRUE(game.runUntil([&] { return engine->getCurrentTurn() > turn; }));
  skipBattle(game);
  EXPECT_THAT(game.sent<MessageVipLevelEnd>().at(0).outcome.strategyTurns, ElementsAre(turn));
  const auto fought = courseOf(*engine);
  ASSERT_TRUE(game.runUntil([&] { return showsRewards(game); }, 3));
  leaveBattle(game);

  BattleReplay stored;
  ASSERT_TRUE(BattleReplayManager::instance().loadReplay(stored));
  startReplay(stored, ReplayOrigin::Settings);
  playBattle(game);
  EXPECT_EQ(courseOf(*game.show().engine()), fought);
}

TEST(LiveBattle, TheReplayInTheSettingsIsThatOfTheLastBattleWithAnEnd) {
  LiveGame game;
  game.arrange([](GameWorld& world) {
    for (const auto& [uid, card] : world.role().cards)
      world.role().expedition.woundedCards.emplace_back(card).hp = 7;
  });
  game.start(BattleType::Expedition);
  skipBattle(game);
  const auto fought = courseOf(*game.show().engine());
  leaveBattle(game);
  game.start(BattleType::Tower);
  giveUpBattle(game);
  leaveBattle(game);

  game.open(LayerId::Config);
  game.tap(str("OPEN_LAST_REPLAY"));
  EXPECT_EQ(game.sent<ErrorLogRequest>().at(0).playerName, "Rowan");
  EXPECT_FALSE(game.sprites("UI/BackGround/battle06.jpg").empty());
  playBattle(game);
  EXPECT_EQ(courseOf(*game.show().engine()), fought);
  leaveBattle(game);
  EXPECT_EQ(game.layer(), LayerId::Main);
}

struct BossReplay : testing::TestWithParam<int> {};

TEST_P(BossReplay, TakesTheCourseOfTheFight) {
  LiveGame game;
  readyForBattle(game, static_cast<BattleType::Code>(GetParam()));
  game.arrange([](GameWorld& world) {
    for (auto& [uid, card] : world.role().cards) card.makeInfo(card.id, 90, 5);
  });
  startBattle(GetParam());
  skipBattle(game);
  const auto fought = courseOf(*game.show().engine());
  leaveBattle(game);
  game.passTime(24 * 3600);  // another boss is there, or none
  game.open(LayerId::Config);
  game.tap(str("OPEN_LAST_REPLAY"));
  playBattle(game);
  EXPECT_EQ(courseOf(*game.show().engine()), fought);
}

INSTANTIATE_TEST_SUITE_P(Live, BossReplay,
                         testing::Range<int>(BattleType::Boss, BattleType::Expedition));

TEST(LiveBattle, ThatOfTheTutorialCannotBeLeftAndLeadsToTheMainScreen) {
  LiveGame game;
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    world.base().tutorialProgress = 2;
  });
  game.start(BattleType::Story);
  awaitBattle(game);
  game.tap(str("AUTO_BATTLE"));
  EXPECT_FALSE(game.shows(str("GIVEUP_BATTLE")));
  game.stage.tap(str("SKIP_BATTLE"));
  EXPECT_FALSE(game.show().hasEnded());
  EXPECT_FALSE(game.runUntil([&] { return game.shows(str("E_BATTLE_GIVE_UP_CONFIRM")); }, 0.5f));
  const RetainRef<BattleShow> show = game.all<BattleShow>().at(0);
  finishBattle(game);
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.role().base.tutorialProgress, 3);
  EXPECT_EQ(show->owners(), 1) << "the tutorial's callback no longer keeps the battle alive";
}

TEST(LiveBattle, TheGuideStopsItOnlyForAWhile) {
  for (const char* steps : {"", R"(<Info type="2" rx="320" ry="480" rw="300" rh="300"/>)"}) {
    SCOPED_TRACE(steps);
    LiveGame game;
    game.arrange([](GameWorld& world) { world.base().tutorialProgress = 2; });
    std::filesystem::create_directory(game.files.path("config"));
    game.files.write("config/TutorialInfo.xml",
                     fmt::format(R"(<Guide><TutorialBattle id="2"><Event type="101">{}</Event>
                                   </TutorialBattle></Guide>)",
                                 steps));
    game.files.files->setSearchPaths(
        {game.files.path("."), BUILD_DIR "/art", PROJECT_DIR "/sample/data"});
    game.start(BattleType::Story);
    EXPECT_TRUE(game.runUntil([&] {
      game.stage.tap(320, 480);
      return game.show().engine()->getCurrentTurn() > 2;
    }));
  }
}

TEST(LiveBattle, AChaptersLastVictoryAnnouncesTheNextAndRemindsOfTheEnergy) {
  struct Reminders : Host {
    void setNotification(int32_t, bool on, std::string_view text, std::string_view,
                         int64_t) override {
      if (on) planned.emplace_back(text);
    }
    std::vector<std::string> planned;
  };
  LiveGame game;
  Installed<Host, Reminders> reminders;
  constexpr int32_t kLastLevel = 6;
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    std::erase_if(world.role().levelProgress,
                  [](const auto& level) { return level.first >= kLastLevel; });
  });
  readyForBattle(game, BattleType::Story);
  game.arrange([](GameWorld& world) {
    world.base().ap = 20;
    world.base().apTime = world.now();
  });
  game.player->battle.levelId = kLastLevel;
  startBattle(BattleType::Story);
  awaitBattle(game);
  EXPECT_LT(game.role().base.ap, 20);
  EXPECT_THAT(reminders->planned, ElementsAre(str("NOTIFY_AP")));
  playBattle(game);
  EXPECT_EQ(reminders->planned.size(), 2u);
  const std::string banner =
      str("NEW_BATTLE_UNLOCK", LevelInfoManager::instance().getBattleFieldInfo(1)->name);
  EXPECT_TRUE(tapUntil(game, [&] { return game.shows(banner); }, 20));
}

TEST(LiveBattle, AVictoryThatMissesItsConditionSaysSo) {
  LiveGame game;
  game.arrange([](GameWorld& world) {
    makeMighty(world);
    world.role().levelProgress[3].cleared = {1, 1, 0};
  });
  readyForBattle(game, BattleType::Story);
  game.player->battle.levelId = 3;
  game.player->battle.difficulty = 2;  // allows seven cards, and the deck has eight
  startBattle(BattleType::Story);
  awaitBattle(game);
  game.tap(str("AUTO_BATTLE"));
  game.player->battle.speedSetting = 4;
  const auto saysThatAPlayerFell = [&] {
    return !game.sprites("UI/BattleMenu/txt_falCdt2.png").empty();
  };
  EXPECT_TRUE(tapUntil(game, saysThatAPlayerFell, 1200));
  EXPECT_TRUE(tapUntil(game, [&] { return game.shows(str("UNPAS")); }));
  EXPECT_TRUE(game.shows(str("CONDITION_CARD_COUNT_LIMIT", 7)));
}

TEST(LiveBattle, OnlyANormalEndAndTheReplayMarkAStrategyThatWasNeverCast) {
  for (const bool playedOut : {true, false}) {
    LiveGame game;
    game.arrange([](GameWorld& world) { world.role().decks.decks[0].strategy = 0; });
    game.start(BattleType::Smash);
    awaitBattle(game);
    EXPECT_FALSE(game.shows(str("AUTO_BATTLE")))
        << "without a strategy there is nothing to cast automatically";
    (playedOut ? playBattle : skipBattle)(game);
    const std::vector never{99999};
    EXPECT_EQ(game.sent<MessageSmashEnd>().at(0).outcome.strategyTurns,
              playedOut ? never : std::vector<int32_t>());
    BattleReplay stored;
    ASSERT_TRUE(BattleReplayManager::instance().loadReplay(stored));
    EXPECT_EQ(stored.turnsOfStrategy, never);
  }
}

TEST(LiveBattle, TheSpeedGoesRoundUpToWhatThePlayerMayUse) {
  LiveGame game;
  const int32_t cap = tables().getVipConfig(game.role().base.vipLevel).speed;
  game.start(BattleType::Arena);
  awaitBattle(game);
  float slower = 0;
  for (int32_t speed = 1; speed <= cap; ++speed) {
    EXPECT_EQ(game.settings->get(stored::kBattleSpeed), speed);
    ASSERT_GT(game.player->getBattleSpeedRatio(), slower) << speed;
    slower = game.player->getBattleSpeedRatio();
    game.tap("x " + std::to_string(speed));
  }
  const int32_t needed = common().OpenSpeed;
  game.role().base.level = needed - 1;
  game.tap("x 1");
  game.dismiss(strf("LEVEL_OPEN_TIP", needed));
  EXPECT_EQ(game.player->battle.speedSetting, 1);
}

TEST(LiveBattle, AnOpenDetailHoldsTheBattle) {
  LiveGame game;
  game.start(BattleType::Arena);
  awaitBattle(game);
  const BattleShow& show = game.show();
  const CardList& field = show.engine()->getPlayerDown()->fieldCards;
  ASSERT_TRUE(game.runUntil([&] { return !field.empty(); }));
  game.stage.run(0.3f);
  const Node* tappable[] = {show.board().findCardSprite(field.front()),
                            game.all<StrategySprite>().at(0)};
  for (const Node* widget : tappable) {
    game.tap(widget);
    const int32_t steps = show.steps();
    game.stage.run(3);
    EXPECT_EQ(show.steps(), steps);
    widget == tappable[0] ? game.tap(str("CARD_CLOSE")) : game.tap(kCentre.x, kCentre.y);
    EXPECT_TRUE(game.runUntil([&] { return show.steps() > steps; }, 3));
  }
}

TEST(LiveBattle, ADetailFromTheEndCaptionClosesBeforeTheRewards) {
  LiveGame game;
  game.arrange(makeMighty);
  game.start(BattleType::Smash);
  awaitBattle(game);
  game.tap(str("AUTO_BATTLE"));
  game.player->battle.speedSetting = 4;
  ASSERT_TRUE(game.runUntil([&] { return game.show().hasEnded(); }, 300));
  game.stage.tap(game.all<StrategySprite>().at(0));
  game.stage.run(0.1f);
  EXPECT_FALSE(game.all<StrategyDetailLayer>().empty());
  ASSERT_TRUE(game.runUntil([&] { return showsRewards(game); }, 10));
  EXPECT_TRUE(game.all<StrategyDetailLayer>().empty());
}

TEST(LiveBattle, RefusalsLeadAwayFromTheBattle) {
  constexpr struct {
    int32_t type;
    bool atEnd;
    int32_t code;
    const char* told;  // shown before leaving; null: the code's message is shown afterwards
    int layer;
  } kCases[] = {
      {BattleType::Story, false, "E_BATTLE_ALREADY_CLEAR"_code, nullptr, LayerId::Main},
      {BattleType::Story, false, "E_OPS_ID_ERROR"_code, nullptr, LayerId::Battle},
      {BattleType::Campaign, false, "E_NOT_OPENED"_code, "E_NOT_OPENED", LayerId::Main},
      {BattleType::Smash, false, "E_NEEDUPDATE"_code, nullptr, LayerId::Main},
      {BattleType::Boss, false, "E_NOT_ENOUGH_PP"_code, "E_NOT_ENOUGH_PP", LayerId::Main},
      {BattleType::Arena, false, "E_DAILY_RANK_PLAYERERROR"_code, "E_DAILY_RANK_PLAYERERROR",
       LayerId::Main},
      {BattleType::Arena, true, "E_DAILY_RANK_CLOSE"_code, "E_EVENT_CLOSE", LayerId::Main},
      {BattleType::Smash, true, "E_BATTLE_RESULT_VALID_FAIL"_code, "E_BATTLE_RESULT_VALID_FAIL",
       LayerId::Main},
      {BattleType::GuildInstance, true, "E_BATTLE_VALID_FAIL"_code, nullptr,
       LayerId::GuildInstanceDetail}};
  for (const auto& [type, atEnd, code, told, layer] : kCases) {
    SCOPED_TRACE(kErrorKeys[code]);
    LiveGame game;
    if (!atEnd) game.server.refuseNext(code);
    game.start(type);
    if (atEnd) {
      game.server.refuseNext(code);
      skipBattle(game);
    }
    if (told) {
      EXPECT_EQ(game.layer(), LayerId::Battle);
      game.dismiss(str(told));
    } else {
      EXPECT_TRUE(game.shows(str(kErrorKeys[code])));
    }
    EXPECT_EQ(game.layer(), layer);
    EXPECT_EQ(game.sent<ErrorLogRequest>().size(), code == "E_BATTLE_RESULT_VALID_FAIL"_code);
  }
}

TEST(LiveBattle, ABusyTransportLeavesNoDeadScreen) {
  LiveGame game;
  const auto occupy = [] { send(MessageGetMail{}, nullptr, on<MessageGetMail::Reply>([] {})); };
  readyForBattle(game, BattleType::Smash);
  game.open(LayerId::Smash);
  game.http->setHeld(true);
  occupy();
  startBattle(BattleType::Smash);
  game.stage.run(1);
  EXPECT_EQ(game.layer(), LayerId::Smash);
  game.http->setHeld(false);
  game.settle();

  awaitBattle(game);
  game.tap(str("AUTO_BATTLE"));
  game.player->battle.speedSetting = 4;
  game.http->setHeld(true);
  occupy();
  ASSERT_TRUE(game.runUntil([&] { return game.show().hasEnded(); }, 200));
  game.stage.run(3);
  game.http->setHeld(false);
  leaveBattle(game);
  EXPECT_EQ(game.sent<MessageSmashEnd>().size(), 1u);
  EXPECT_EQ(game.layer(), LayerId::Smash);
}

TEST(LiveBattle, ItsEndOvertakesNoRequestThatIsSentAgain) {
  LiveGame game;
  game.arrange(makeMighty);
  send(EditorPurchaseRequest{"1", "ruby60"}, nullptr, onCode(0, [] {}));
  game.start(BattleType::VipStage);
  awaitBattle(game);
  game.tap(str("AUTO_BATTLE"));
  game.player->battle.speedSetting = 4;
  game.server.failNext(GameServer::Fault::Dropped);
  Purchasing::checkPurchase();
  ASSERT_TRUE(game.runUntil([&] { return game.show().hasEnded(); }, 200));
  game.stage.run(3);
  game.confirm(str("WEB_RETRY"));
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 60, 60));
  leaveBattle(game);
  EXPECT_EQ(game.role().base, game.serverRole().base);
}

TEST(LiveBattle, AFullBagOrTheLastDialogueLeadToTheMainScreen) {
  for (const bool fullBag : {true, false}) {
    LiveGame game;
    game.start(BattleType::Weekend);
    skipBattle(game);
    game.player->battle.afterBattleDialogue = true;
    if (fullBag) game.role().base.extraCardBag = -10'000;
    leaveBattle(game);
    EXPECT_EQ(game.layer(), LayerId::Main);
    EXPECT_FALSE(game.player->battle.afterBattleDialogue);
  }
}

}  // namespace
}  // namespace kelvara

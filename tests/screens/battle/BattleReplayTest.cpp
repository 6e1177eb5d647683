// Replays on the screen must show exactly what the engine alone computes.

#include <fmt/format.h>

#include <fstream>

#include "config/Tables.h"
#include "screens/battle/effects/GameEffect.h"
#include "screens/battle/effects/GameEffectManager.h"
#include "tests/screens/battle/BattleGame.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {
namespace {

using Lines = std::vector<std::string>;

BattleReplay storedBattle(const std::string& name) {
  BattleReplay replay;
  if (name == "first") {
    EXPECT_TRUE(replay.load("config/FirstBattle.xml"));
  } else {
    std::ifstream file(PROJECT_DIR "/tests/battle/golden/" + name + ".json");
    EXPECT_TRUE(parseFromJson(replay, std::string(std::istreambuf_iterator<char>(file), {})));
    if (name.ends_with("expedition")) replay.battleType = BattleType::Expedition;
  }
  replay.specialInfo.dialogId = 0;
  return replay;
}

/// One card on each side. The upper one attacks in turn 4, and the next hit kills it.
BattleReplay duel(int32_t lowerSkill, int32_t upperSkill) {
  constexpr int32_t kWithoutSkills = 6;
  BattleReplay replay;
  replay.battleType = BattleType::Expedition;  // where cards keep their wounds
  replay.playerInfoDown = {.hp = 5000, .cards = {makeCard(kWithoutSkills, 60, 1, lowerSkill)}};
  replay.playerInfoUp = {.hp = 5000, .cards = {makeCard(kWithoutSkills, 1, 1, upperSkill)}};
  replay.playerInfoUp.cards[0].hp = 1;
  return replay;
}

std::string lineOf(const GameEvent& event) {
  std::string line = fmt::format("{} {}", event.type, event.value);
  for (const BattleCard* card : event.cards)
    if (card) line += fmt::format(" {}:{}:{}", card->id, card->getAttack(), card->getHP());
  return line;
}

std::string outcomeOf(const BattleLogic& battle) {
  return fmt::format("won {} in turn {}, {}:{} after {} rolls", battle.isPlayerDownWin(),
                     battle.getCurrentTurn(), battle.getPlayerDown()->getPlayerHP(),
                     battle.getPlayerUp()->getPlayerHP(), battle.getRollsDrawn());
}

template <class Kind>
int countBelow(const Node& node) {
  int count = dynamic_cast<const Kind*>(&node) != nullptr;
  for (const Node* child : node.children()) count += countBelow<Kind>(*child);
  return count;
}

void expectCardsAtTheirPlaces(const BattleShow& show, const BattlePlayer& side) {
  const bool upper = !side.isPlayerDown();
  const auto expectAt = [&](const BattleCard* card, Point place, int type) {
    const CardSprite* widget = show.board().findCardSprite(card);
    ASSERT_TRUE(widget && widget->isVisible()) << card->id;
    EXPECT_EQ(widget->position().x, place.x) << card->id << " in state " << card->state;
    EXPECT_EQ(widget->position().y, place.y) << card->id << " in state " << card->state;
    EXPECT_EQ(widget->cardSpriteType(), type) << card->id;
    EXPECT_EQ(widget->opacity(), 255) << card->id << " in state " << card->state;
    EXPECT_FLOAT_EQ(widget->scale(), kBoardCardScale) << card->id << " in state " << card->state;
  };
  for (const BattleCard* card : side.fieldCards)
    if (card->state == BattleCard::OnField)
      expectAt(card, BattleBoard::getFieldPosition(upper, card->position), CardSprite::Field);
  for (const BattleCard* card : side.handCards)
    expectAt(card, BattleBoard::getHandPosition(upper, card->getPositionInHand()),
             CardSprite::Head);
  for (const BattleCard* card : side.tombCards)
    expectAt(card, BattleBoard::getTombPosition(upper), CardSprite::Head);
  for (const BattleCard* card : side.deckCards)
    EXPECT_FALSE(show.board().findCardSprite(card)->isVisible()) << card->id;
}

/// Includes cards that are still moving, but not the dead.
void expectNoUnseenCards(const BattleShow& show, const BattlePlayer& side) {
  for (const BattleCard* card : side.ownCards) {
    const CardSprite* widget = show.board().findCardSprite(card);
    if (card->state == BattleCard::Dead || !widget || !widget->isVisible()) continue;
    ASSERT_TRUE(widget->content()->isVisible()) << card->id << " in state " << card->state;
  }
}

struct BattleOnScreen : testing::TestWithParam<std::tuple<const char*, int>> {};

TEST_P(BattleOnScreen, IsTheBattleOfTheEngineAlone) {
  const auto [name, speed] = GetParam();
  BattleGame game;
  const BattleReplay replay = storedBattle(name);

  // While the screen opens, it already runs the steps before the first turn.
  Lines alone, seen;
  GameEventManager events;
  BattleLogic engine(events);
  startEngine(engine, replay);
  while (!engine.isExtraCardStarted()) engine.execTurn();
  events.setListener([&](const GameEvent& event) { alone.push_back(lineOf(event)); });
  runToEnd(engine);

  game.settings->set(stored::kBattleSpeed, speed);
  startReplay(replay, ReplayOrigin::Settings);
  game.settle();
  GameEventManager::instance().setListener(
      [&, screen = GameEventManager::instance()](const GameEvent& event) {
        seen.push_back(lineOf(event));
        screen.post(event);
      });
  const BattleShow& show = game.show();
  for (int frames = 0; !show.hasEnded(); ++frames) {
    const int32_t mostSteps = show.steps() + !GameEffectManager::instance().isWaiting();
    game.stage.frame();
    ASSERT_LE(show.steps(), mostSteps);
    ASSERT_LT(frames, 100'000);
    expectNoUnseenCards(show, *show.engine()->getPlayerDown());
    expectNoUnseenCards(show, *show.engine()->getPlayerUp());
  }
  EXPECT_EQ(seen, alone);
  EXPECT_EQ(outcomeOf(*show.engine()), outcomeOf(engine));

  game.stage.run(2.2f);
  EXPECT_EQ(countBelow<GameEffect>(show), 0);
  expectCardsAtTheirPlaces(show, *show.engine()->getPlayerDown());
  expectCardsAtTheirPlaces(show, *show.engine()->getPlayerUp());
  leaveBattle(game);
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.settings->get(stored::kReplay), "") << "a replay is not stored again";
}

INSTANTIATE_TEST_SUITE_P(Golden, BattleOnScreen,
                         testing::Combine(testing::Values("first", "01", "02", "03",
                                                          "04-expedition", "05", "06-defence", "07",
                                                          "08-boss", "09", "10"),
                                          testing::Values(1, 4)));

TEST(BattleReplays, EachPhaseIsFollowedByItsDelayOnceTheEffectsAreOver) {
  BattleGame game;
  BattleReplay replay = storedBattle("first");
  replay.specialInfo.dialogId = 987'654;  // unknown, so no dialogue holds up the battle
  game.settings->set(stored::kBattleSpeed, 2);
  startReplay(replay, ReplayOrigin::Settings);
  game.settle();
  const BattleShow& show = game.show();
  EXPECT_FALSE(game.runUntil([&] { return show.hasBegun(); }, 2.1f));
  ASSERT_TRUE(game.runUntil([&] { return show.steps() == 2; }, 0.3f));

  while (show.engine()->getCurrentTurn() < 8) {
    const int32_t steps = show.steps();
    const bool hasDrawn = show.engine()->getCurrentPhase() == BattleLogic::Draw;
    float idle = 0;
    for (; show.steps() == steps; game.stage.frame())
      if (!GameEffectManager::instance().isWaiting()) idle += Director::kFrameInterval;
    ASSERT_NEAR(idle, hasDrawn ? 0.3f : 0.05f, 0.02f) << "after step " << steps;
  }
}

TEST(BattleReplays, WhatIsCastFromTheGraveShowsOnThePlayerWhoIsMeant) {
  constexpr int32_t kFromTheGrave = 3461, kRam = 561, kMendTheWall = 551;
  for (const auto& [cast, sound, isUpper] :
       {std::tuple(kRam, "sound/RockFall.mp3", false), {kMendTheWall, "sound/Heal.mp3", true}}) {
    BattleGame game;
    ConfigTables changed = tables().all();
    changed.skills[kFromTheGrave].values = {100, cast};
    const Installed<ConfigManager> config(changed);
    startReplay(duel(0, kFromTheGrave), ReplayOrigin::Settings);
    awaitBattle(game);
    ASSERT_TRUE(game.runUntil([&] { return game.sound->heard().ends_with(sound); })) << cast;
    EXPECT_TRUE(game.show().engine()->isTurnOfPlayerDown());
    EXPECT_EQ(std::ranges::count_if(game.all<GameEffect>(),
                                    [&](const GameEffect* effect) {
                                      const float y = effect->parent()->worldBox().y;
                                      return isUpper ? y > 850 : y < 110;
                                    }),
              1)
        << cast;
  }
}

TEST(BattleReplays, OnlyADefeatSaysThatTheRoundsAreOver) {
  constexpr int32_t kAnswerBack = 2043;
  for (const int32_t skill : {0, kAnswerBack}) {
    BattleGame game;
    BattleReplay replay = duel(skill, 0);
    replay.boss.limitTurn = 2;
    startReplay(replay, ReplayOrigin::Settings);
    playBattle(game);
    const BattleLogic& engine = *game.show().engine();
    EXPECT_TRUE(engine.isTimeOver());
    EXPECT_EQ(engine.isPlayerDownWin(), skill == kAnswerBack);
    EXPECT_EQ(game.sprites("UI/BattleMenu/txt_falCdt1.png").empty(), engine.isPlayerDownWin());
  }
}

TEST(BattleReplays, TheFirstBattleIsOnlyWatched) {
  BattleGame game(Game::Newcomer, Stage::With);
  startFirstBattle();
  game.settle();
  const BattleShow* show = &game.show();
  const int32_t steps = show->steps();
  game.stage.run(5);
  EXPECT_EQ(show->steps(), steps) << "the battle waits for the dialogue";
  game.photograph("battle-0-dialogue");

  awaitBattle(game);
  EXPECT_EQ(game.player->battle.speedSetting, 2);
  game.stage.run(5);
  EXPECT_EQ(show->engine()->getCurrentTurn(), 1) << "the battle waits for the tutorial";
  game.photograph("battle-1-tutorial");
  for (const char* key : {"SKIP_BATTLE", "AUTO_BATTLE"}) EXPECT_FALSE(game.shows(str(key)));

  for (const int turn : {4, 7, 8, 10}) {
    ASSERT_TRUE(tapUntil(game, [&] {
      return show->engine()->getCurrentTurn() >= turn && GameEffectManager::instance().isWaiting();
    }));
    game.stage.run(0.12f);
    game.photograph(fmt::format("battle-2-turn{:02}", turn));
  }
  ASSERT_TRUE(tapUntil(game, [&] { return show->hasEnded(); }));
  game.stage.run(1.8f);
  game.photograph("battle-3-end");
  EXPECT_THAT(game.sound->heard(), testing::HasSubstr("sound/BattleWin.mp3"));
  leaveBattle(game);
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.player->battle.speedSetting, 1);
  EXPECT_EQ(game.player->replays.replayMode, ReplayMode::Live);
}

TEST(BattleReplays, LeftInTheMiddleOfAnEffectTheyReturnToTheirOrigin) {
  BattleGame game;
  constexpr std::pair<int32_t, int> kOrigins[] = {
      {ReplayOrigin::Arena, LayerId::CompeteReplay},
      {ReplayOrigin::EntireCompete, LayerId::EntireCompeteReplay},
      {ReplayOrigin::LevelRanking, LayerId::Replay},
      {ReplayOrigin::Settings, LayerId::Main},
      {ReplayOrigin::StoryMap, LayerId::StoryMap}};
  game.settings->set(stored::kBattleSpeed, 3);
  game.player->battle.levelId = 1;
  int32_t steps = 30;
  for (const auto& [origin, layer] : kOrigins) {
    EXPECT_FALSE(game.player->story.needGoto);
    startReplay(storedBattle("05"), origin);
    awaitBattle(game);
    const BattleShow* show = &game.show();
    steps += 17;
    ASSERT_TRUE(game.runUntil(
        [&] { return show->steps() > steps && countBelow<GameEffect>(*show) > 1; }, 120));
    auto* skip = dynamic_cast<Control*>(game.stage.find(str("SKIP_BATTLE"))->parent());
    skip->sendEvent(Control::Click);  // twice within a frame, which the stage's touches can't do
    skip->sendEvent(Control::Click);
    EXPECT_EQ(game.player->story.needGoto, origin == ReplayOrigin::StoryMap);
    game.settle();
    EXPECT_EQ(game.layer(), layer);
    EXPECT_FALSE(GameEffectManager::instance().isWaiting());
  }
  EXPECT_TRUE(game.sent<MessageBattleEnd>().empty());
}

}  // namespace
}  // namespace kelvara

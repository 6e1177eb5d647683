#include <fmt/format.h>

#include "base/Files.h"
#include "battle/BattleCard.h"
#include "battle/GameEvent.h"
#include "screens/battle/effects/GameEffectManager.h"
#include "screens/battle/effects/StagedEffects.h"
#include "tests/game/Game.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {
namespace {

/// The board of the effects' test screen, at a speed ratio of 2.
struct Board : Game {
  explicit Board(Stage::Pictures pictures = Stage::Without) : Game(pictures) {
    open(LayerId::EffectTest);
    const auto cards = all<CardSprite>();
    lower.assign(cards.begin(), cards.begin() + 5);
    upper.assign(cards.begin() + 5, cards.end());
    sound->heard();
  }

  /// Doesn't wait for earlier effects to end.
  void play(GameEffectManager::GameEffectData request) {
    effects->clear();
    effects->playEffect(std::move(request));
  }
  void press(const std::string& rows) {
    saveFile(files.path("config/EffectTest.xml"), "<Test>" + rows + "</Test>");
    stage.tap(536, 34);
  }
  Node* above() {
    Node* node = Node::create();
    upper[0]->parent()->addChild(node, 50);
    effects->setAboveEffectNode(node);
    return node;
  }
  /// Whether the HP number on the card has begun to drop.
  static bool showsWound(CardSprite* card) {
    return card->part(CardSprite::Part::HP)->text() !=
           std::to_string(card->battleCard()->getMaxHP());
  }

  Installed<GameEffectManager> effects;
  std::vector<CardSprite*> lower, upper;
};

TEST(Effects, TheBattleWaitsByTheTypeAndItsTargets) {
  const struct {
    int32_t type, value;
    size_t targets;
    float wait;
  } cases[] = {
      {event::CardHitsCard, -1, 1, 0.625f},
      {event::CardHitsCard, -1, 3, 0.625f},  // the closing wait is added once, not per target
      {event::CardHitsCard, -1, 0, 0.375f},
      {event::SkillName, 0, 1, 0.25f},
      {event::StrategyCastRare, 105, 1, 1.875f},
      {event::ChainLeft, -1, 1, 0.15f},
      {event::ChainLeft, -1, 2, 0.001f},
      {event::Splash, 0, 1, 0.125f},
      {event::Splash, -1, 2, 0.375f},
      {event::ConditionMet, -1, 2, 1.205f},
      {500, -1, 2, 2.775f},
      {700, -1, 1, 0.375f},
  };
  Board board;
  for (const auto& [type, value, targets, wait] : cases) {
    board.play({board.lower[0], {board.upper.begin(), board.upper.begin() + targets}, type, value});
    EXPECT_NEAR(board.effects->getWaitTime(), wait, 1e-5) << type << ", targets: " << targets;
  }
}

TEST(Effects, FramesFollowTheBattlesSpeed) {
  Game game;
  for (const auto& [speed, frames] : {std::pair(1, 9), std::pair(2, 3), std::pair(4, 0)}) {
    game.player->battle.speedSetting = speed;
    EXPECT_EQ(GameEffectManager::battleSpeedFrameAdjust(19), frames);
  }
}

TEST(Effects, RequestsTakeTurnsAndSoundOnEveryTarget) {
  Board board;
  GameEffectManager& effects = *board.effects;
  effects.playEffect({nullptr, {board.upper[0], nullptr, board.upper[1]}, event::Heal});
  effects.playEffect({nullptr, {board.upper[0]}, event::Poison});
  effects.playEffect({nullptr, {board.upper[0]}, event::Stun});
  effects.exec(0.37f);
  EXPECT_EQ(board.sound->heard(), "sound/Heal.mp3 sound/Heal.mp3");
  effects.exec(10);
  EXPECT_EQ(board.sound->heard(), "sound/Poison.mp3");
  effects.clear();
  effects.playEffect({nullptr, {board.upper[0]}, event::Fire});
  effects.exec(10);
  EXPECT_EQ(board.sound->heard(), "sound/Fire.mp3");
  EXPECT_FALSE(effects.isWaiting());
}

TEST(Effects, NumbersChangeWithTheBlowOrAtOnceOrNotAtAll) {
  const struct {
    int32_t type, value;
    bool atOnce, inTheEnd;
  } cases[] = {
      {event::CardHitsCard, -1, false, true}, {event::Splash, -1, false, true},
      {event::Fire, -1, true, true},          {event::CardDamaged, -1, true, true},
      {event::SkillCopied, -1, false, false}, {event::WaitChanged, -1, false, false},
      {event::Combo, 1203, false, false},     {event::Combo, -1, true, true},
  };
  Board board;
  for (size_t i = 0; const auto& [type, value, atOnce, inTheEnd] : cases) {
    CardSprite* card = (i < 5 ? board.upper : board.lower)[i % 5];
    ++i;
    card->battleCard()->receiveDamage(card->battleCard()->getHP() - 1);
    board.play({nullptr, {card}, type, value});
    board.stage.run(0.17f);
    EXPECT_EQ(Board::showsWound(card), atOnce) << type;
    board.stage.run(1.5f);
    EXPECT_EQ(Board::showsWound(card), inTheEnd) << type;
  }
}

// The fixture fails this test for any picture or sound that is missing.
TEST(Effects, EveryTypeLeavesTheBoardAsItWas) {
  for (const int32_t speed : {1, 4}) {
    Board board;
    board.player->battle.speedSetting = speed;
    board.above();
    board.effects->preLoadAllEffects();
    CardSprite *acting = board.lower[0], *target = board.upper[1];
    for (int32_t type = 0; type <= 1002; ++type)
      for (const int32_t value : {-1, 1}) {
        if (value < 0 && type >= event::StrategyCastRare && type <= event::StrategyCastPlain)
          continue;
        board.play({acting, {target, board.lower[1]}, type, value});
      }
    board.stage.run(2);
    EXPECT_THAT(board.all<GameEffect>(), testing::IsEmpty());
    for (const CardSprite* card : {acting, target}) {
      EXPECT_EQ(card->content()->position(), Point());
      EXPECT_EQ(card->scale(), 0.375f);
      EXPECT_EQ(card->opacity(), 255);
      EXPECT_EQ(card->z(), 0);
    }
  }
}

TEST(Effects, LargeOnesLieAboveTheCardsAndFaceTheirSide) {
  Board board;
  Node* above = board.above();
  board.play({nullptr, {board.upper[2], board.lower[2]}, 65});
  ASSERT_EQ(above->children().size(), 2u);
  for (const bool isLower : {false, true}) {
    const Node* effect = above->children()[isLower];
    EXPECT_EQ(effect->position(), (isLower ? board.lower : board.upper)[2]->position());
    EXPECT_EQ(static_cast<Sprite*>(effect->children()[0].get())->flipY(), isLower);
  }
  board.play({nullptr, {board.upper[0]}, event::ChainHop, -1});
  EXPECT_EQ(above->children().size(), 2u) << "the boomerang's last hit is drawn on the card itself";
}

TEST(Effects, CardsMayGoInTheMiddleOfAnEffectOrBeforeIt) {
  Board board;
  board.above();
  CardSprite *acting = board.lower[0], *target = board.upper[0];
  const Point rest = acting->content()->position();
  board.play({acting, {target}, event::Fire});
  EXPECT_NE(acting->content()->position(), rest);
  board.play({acting, {target}, event::ConditionMet});
  board.play({acting, {target}, event::Conjured});
  board.effects->playEffect({acting, {target}, event::CardHitsCard});
  acting->removeFromParent();
  EXPECT_EQ(acting->content()->position(), rest);
  target->removeFromParent();
  board.stage.run(2);
  board.effects->exec(10);
  board.stage.run(1);
  EXPECT_THAT(board.all<GameEffect>(), testing::IsEmpty());
}

TEST(Effects, ADeathThatWaitsLongerThanItLivesIsNeverSeen) {
  Board board;
  for (const auto& [tenths, heard] : {std::pair{3, "sound/Die.mp3"}, {12, ""}}) {
    board.upper[0]->addChild(GameEffect::create<GameEffectDie>(board.upper[0], tenths), 10);
    board.stage.run(0.25f);
    EXPECT_EQ(board.sound->heard(), "");
    board.stage.run(1.5f);
    EXPECT_EQ(board.sound->heard(), heard);
  }
}

TEST(Effects, AComboShowsItsDamageForEachHitUpToFive) {
  Board board;
  for (const auto& [code, numbers] : {std::pair{1203, 3}, {1299, 5}, {1200, 0}, {-1, 0}}) {
    const auto& parts = GameEffect::create<GameEffectSkillCombo>(nullptr, code)->children();
    EXPECT_EQ(std::ranges::count(parts, "12", [](Node* part) { return part->text(); }), numbers)
        << code;
  }
}

TEST(Effects, AnAnimationHoldsItsFramesAndEndsAtTheFirstMissingOne) {
  Game game;
  constexpr int kHolds[] = {1, 0, 3};
  Sprite* sprite =
      game.stage.show(createAnimationEffectByPlist("normaldamage", 10, 0.4f, true, kHolds, true));
  std::vector<float> frames;
  game.stage.run(0.1f);
  for (int i = 0; i < 7; ++i, game.stage.run(0.19f))
    frames.push_back(sprite->textureRect().x / sprite->textureRect().width + 1);
  EXPECT_THAT(frames, testing::ElementsAre(1, 2, 3, 3, 3, 4, 1));
}

TEST(EffectTestScreen, PlaysTheLastIdOfItsFile) {
  Board board;
  board.press(R"(<A id="41"/><B id="2"/>)");
  board.press("");
  EXPECT_THAT(board.sound->heard(), testing::ContainsRegex("^[^F]*Heal[^F]*Heal[^F]*$"));
  board.press(R"(<A id="10003"/>)");
  EXPECT_TRUE(board.upper[4]->isAffliction(3));
  board.press(R"(<A id="10016"/>)");
  EXPECT_FALSE(board.upper[4]->isAffliction(3));
}

TEST(Effects, CanBeToldApartInPictures) {
  Board board(Stage::With);
  board.above();
  const int32_t pages[][10] = {{16, 19, 20, 21, 23, 24, 26, 27, 28, 31},
                               {41, 42, 43, 44, 45, 46, 47, 48, 49, 50},
                               {30, 33, 36, 37, 54, 59, 63, 64, 68, 74},
                               {56, 57, 58, 66, 103, 67, 69, 71, 72, 1001}};
  for (const auto& types : pages) {
    for (size_t i = 0; i < 10; ++i)
      board.play({nullptr, {(i < 5 ? board.upper : board.lower)[i % 5]}, types[i], 1});
    board.stage.run(0.24f);
    board.photograph(fmt::format("effects-{}", types[0]));
    EXPECT_EQ(board.all<GameEffect>().size(), 10u);
    for (GameEffect* effect : board.all<GameEffect>()) effect->removeFromParent();
  }
  for (int32_t type = 0; type < 14; ++type) {
    CardSprite* card = (type % 10 < 5 ? board.upper : board.lower)[type % 5];
    card->battleCard()->state = BattleCard::OnField;
    card->battleCard()->receiveAffliction(type, 1);
    card->updateCardIcons();
  }
  board.play({nullptr, {board.upper[0]->parent()}, event::StrategyCastRare, 105});
  board.stage.run(1);
  board.photograph("effects-strategy");
}

}  // namespace
}  // namespace kelvara

#include "battle/BattleCard.h"
#include "battle/BattleLogic.h"
#include "config/Tables.h"
#include "tests/game/Game.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {
namespace {

/// One card of each side, at twice the speed.
class CardInBattle : public testing::Test {
 protected:
  CardInBattle() {
    game.player->battle.speedSetting = 1;
    fighter.state = BattleCard::OnField;
    for (CardSprite* card : {lower, upper})
      game.stage.show(card)->setCardSpriteType(CardSprite::Field);
  }
  size_t layers() const { return lower->content()->children().size(); }

  Game game;
  GameEventManager events;
  BattleLogic logic{events};
  BattlePlayer down{logic, 1}, up{logic, 2};
  Card record{.id = 10, .attack = 100, .hp = 1000, .level = 1, .stars = 1};
  const CardConfig& config = *tables().getCardConfig(record.id);
  BattleCard fighter{record, config, down, true}, foe{record, config, up, true};
  RetainRef<CardSprite> lower = CardSprite::create(&fighter, false);
  RetainRef<CardSprite> upper = CardSprite::create(&foe, false);
};

TEST_F(CardInBattle, ShakesWhenHurtUnlessLiftedOrImmediate) {
  const auto shakes = [&](bool immediate) {
    fighter.receiveDamage(100);
    lower->updateCardValues(immediate);
    game.stage.run(0.02f);
    const bool moved = lower->content()->position().x != 0;
    game.stage.run(1.1f);
    return moved;
  };
  EXPECT_TRUE(shakes(false));
  EXPECT_FALSE(shakes(true));
  lower->setCardActiveState(true);
  upper->setCardActiveState(true);
  EXPECT_FALSE(shakes(false));
  EXPECT_EQ(lower->content()->position(), (Point{0, 20}));
  EXPECT_EQ(upper->content()->position(), (Point{0, -20}));
  EXPECT_EQ(lower->part(CardSprite::Part::HP)->text(), "700");
}

TEST_F(CardInBattle, StrikesTowardsTheOtherSide) {
  lower->playAnimationEffect();
  upper->playAnimationEffect();
  game.stage.run(0.1f);
  EXPECT_GT(lower->content()->position().y, 0);
  EXPECT_EQ(upper->content()->position().y, -lower->content()->position().y);
  lower->playSwingEffect2();
  game.stage.run(0.03f);
  EXPECT_LT(lower->content()->position().y, 0);
}

TEST_F(CardInBattle, StatusIconsComeAndGo) {
  lower->setPosition(kCentre);
  const size_t plain = layers();
  fighter.receiveAffliction(affliction::Bomb, 150);
  fighter.receiveAffliction(affliction::Stun, 1);
  fighter.setShield(10);
  fighter.stealth = 1;
  lower->updateCardIcons();
  lower->updateCardIcons();
  EXPECT_EQ(layers(), plain + 5);
  EXPECT_TRUE(game.shows("50"));

  fighter.resetAttribute(true);
  fighter.stealth = 0;
  lower->updateCardIcons();
  game.stage.run(0.3f);
  EXPECT_EQ(layers(), plain + 2) << "stealth and shield are still breaking";
  game.stage.run(0.7f);
  EXPECT_EQ(layers(), plain + 1) << "the shield takes longer to break";
  game.stage.run(0.2f);
  EXPECT_EQ(layers(), plain);
}

TEST_F(CardInBattle, DiesIntoAHeadAtTheTomb) {
  fighter.state = BattleCard::Dead;
  lower->runActionMoveToDie({600, 0}, 0.5f);
  game.player->battle.speedSetting = 4;  // too late for this move
  const struct {
    int frame;
    float x, width;
    int opacity;
    bool shown, moving;
  } kSamples[] = {{29, 0, 1, 255, true, true},    {33, 0, 1.133f, 255, true, true},
                  {39, 0, 0.9f, 255, true, true}, {44, 350, 1, 85, false, true},
                  {48, 600, 1, 0, true, false},   {60, 600, 1, 255, true, false}};
  int frame = -1;  // the first one only starts the clocks
  for (const auto& sample : kSamples) {
    SCOPED_TRACE(sample.frame);
    for (; frame < sample.frame; ++frame) game.stage.frame();
    EXPECT_NEAR(lower->position().x, sample.x, 1);
    EXPECT_NEAR(lower->content()->scaleX(), sample.width, 0.01);
    EXPECT_NEAR(lower->part(CardSprite::Part::Frame)->opacity(), sample.opacity, 2);
    EXPECT_EQ(lower->content()->isVisible(), sample.shown);
    EXPECT_EQ(lower->isMoving(), sample.moving);
  }
  EXPECT_EQ(lower->cardSpriteType(), CardSprite::Head);

  upper->runActionMoveToDie({600, 0}, 0);
  game.stage.run(0.5f);
  EXPECT_TRUE(upper->content()->isVisible()) << "even if it vanishes and arrives in the same frame";
}

TEST_F(CardInBattle, TakesItsTypeWhenItArrives) {
  lower->setCardSpriteType(CardSprite::Head);
  lower->runActionMoveTo2({100, 100}, false, -1, true, true);
  for (int frame = 0; frame <= 12; ++frame) game.stage.frame();
  EXPECT_NEAR(lower->position().y, 105, 0.1);
  EXPECT_EQ(lower->cardSpriteType(), CardSprite::Head);
  for (int frame = 0; frame < 10 && lower->isMoving(); ++frame) game.stage.frame();
  EXPECT_EQ(lower->position(), (Point{100, 100}));
  EXPECT_EQ(lower->cardSpriteType(), CardSprite::Field);
}

TEST_F(CardInBattle, TheHourglassTurnsBeforeTheWaitChanges) {
  lower->setPosition(kCentre);
  fighter.wait = 12;
  lower->setShowPrepareTurns(true, true);
  lower->startSandClockAnimation();
  game.stage.run(0.2f);
  EXPECT_FALSE(game.shows("9"));
  game.stage.run(0.15f);
  EXPECT_TRUE(game.shows("9"));
}

TEST_F(CardInBattle, AConjuredCardLetsGoAtOnceAndLeavesLater) {
  lower->runActionConjureDestory(0.1f);
  EXPECT_FALSE(lower->battleCard());
  lower->updateCardValues(false);
  game.stage.run(0.3f);
  EXPECT_TRUE(lower->parent());
  game.stage.run(0.1f);
  EXPECT_FALSE(lower->parent());
}

}  // namespace
}  // namespace kelvara

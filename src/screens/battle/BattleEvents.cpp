#include "screens/battle/BattleEvents.h"

#include "config/StrategyConfig.h"
#include "screens/battle/effects/GameEffectManager.h"
#include "screens/battle/effects/StagedEffects.h"
#include "ui/kit/SoundManager.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

namespace {

constexpr int32_t kNoValue = -1;

void playOn(Node* target, Node* source, int32_t type, int32_t value = kNoValue) {
  GameEffectManager::instance().playEffect({source, {target}, type, value});
}

void playStrategyCast(int32_t type, const BattlePlayer& caster, PlayerBar& bar) {
  bar.strategyCastAnchor()->removeAllChildren();
  if (caster.strategy) {
    const int32_t side = caster.isPlayerDown() ? GameEffectStrategyNew::kLowerSide : 0;
    playOn(bar.strategyCastAnchor(), nullptr, type, caster.strategy->config->id + side);
  }
  bar.startGlow();
  SoundManager::instance().playSE("sound/BingFa.mp3");
}

}  // namespace

void playEvent(const GameEvent& event, const BattleLogic& battle, BattleBoard& board,
               PlayerBar& lower, PlayerBar& upper) {
  const int32_t type = event.type;
  if (type > GameEffectManager::lastType()) return;

  const auto barOf = [&](const BattlePlayer* side) -> PlayerBar& {
    return side->isPlayerDown() ? lower : upper;
  };
  const auto playOnCards = [&](CardSprite* source, int32_t value) {
    GameEffectManager::instance().playEffect(source, board.findCardSprites(event.cards), type,
                                             value);
  };
  // Some cards act in the enemy's turn, for example from the grave.
  const BattlePlayer* acting = event.card ? event.card->owner : battle.getPlayerCurrent();
  CardSprite* source = board.findCardSprite(event.card);
  const auto playHitOn = [&](const BattlePlayer* side) {
    playOn(barOf(event.player ? event.player : side).playerAnchor(), source, type);
  };

  switch (type) {
    // Not the enemy of `acting`: an alienated card hits its own player.
    case event::CardHitsPlayer:
    case event::Pierce:
      return playHitOn(battle.getPlayerIdle());
    case event::WallAttack:
      return playHitOn(acting->getEnemyPlayer());
    case event::PlayerHealed:
      return playOn(barOf(acting).panel(), source, type);
    case event::StrategyCastRare:
    case event::StrategyCastFine:
    case event::StrategyCastPlain:
      return playStrategyCast(type, *acting, barOf(acting));
    case event::NewTurn:
      return barOf(acting).endGlow();
    case event::CooldownChanged:
      if (acting->strategy) barOf(acting).startStrategySandClockEffect();
      return;
    case event::CardMoved:
      board.cardMove(event.card);
      return playOnCards(nullptr, kNoValue);
    case event::Conjured:
    case event::ConjuredFromDead:
      board.conjureCard(event.cards);
      return playOnCards(nullptr, kNoValue);
    default:
      if (isHeroCast(type))
        return playOn(barOf(acting).heroCastAnchor(), nullptr, type, event.value);
      return playOnCards(source, event.value);
  }
}

}  // namespace kelvara

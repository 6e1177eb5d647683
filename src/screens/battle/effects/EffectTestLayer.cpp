#include "screens/battle/effects/EffectTestLayer.h"

#include "base/Xml.h"
#include "battle/BattleCard.h"
#include "screens/battle/effects/GameEffect.h"
#include "screens/battle/effects/GameEffectManager.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

namespace {

enum Id { PlayerTarget, HealTarget, CastTarget, Cards, Play };

constexpr auto kBoard =
    table(picture("UI/BackGround/battle01.jpg", {318, 512}),
          picture("UI/BattleMenu/btl_btlInfBg.png", {320, 133}),
          picture("UI/BattleMenu/btl_btlInfBg.png", {320, 886}).scale(1, -1),
          picture("UI/BattleMenu/img_btlBtmBg.png", {320, 38}),
          group(PlayerTarget, {200, 900}).scale(0.6f).z(50), group(HealTarget, {150, 900}),
          group(CastTarget, {0, 0}).z(50), group(Cards, {0, 0}),
          button(Play, "", {536, 34})
              .look("UI/BattleMenu/btn_btlR.png", "UI/BattleMenu/btn_btlRG.png")
              .z(51));

constexpr float kLowerY = 400, kUpperY = 626, kFirstX = 67, kStepX = 126;

/// Ids from here on are afflictions.
constexpr int32_t kAfflictionIds = 10'000;

}  // namespace

bool EffectTestLayer::init() {
  if (!ScreenLayer::init()) return false;
  elements_.build(this, kBoard);
  elements_.onClick(Play, [this] {
    loadId();
    play();
    GameEffectManager::instance().clear();  // nothing here waits: the next press plays at once
  });
  return true;
}

void EffectTestLayer::onEnter() {
  ScreenLayer::onEnter();
  std::vector<Card> cards;
  for (int32_t id = 1; id <= BattlePlayer::kPlaces; ++id) cards.push_back(makeCard(id, 1, 1));
  battle_ = std::make_unique<BattleLogic>(unheard_);
  battle_->initPlayers(cards, cards);
  lowerCards_ = layOut(*battle_->getPlayerDown(), kLowerY);
  upperCards_ = layOut(*battle_->getPlayerUp(), kUpperY);
}

void EffectTestLayer::onExit() {
  elements_[Cards]->removeAllChildren();
  ScreenLayer::onExit();
}

std::vector<CardSprite*> EffectTestLayer::layOut(const BattlePlayer& side, float y) {
  std::vector<CardSprite*> row;
  for (BattleCard* card : side.ownCards) {
    CardSprite* sprite = CardSprite::create(card, false);
    sprite->setScale(kBoardCardScale);
    sprite->setCardSpriteType(CardSprite::Field);
    sprite->setPosition(kFirstX + kStepX * static_cast<float>(row.size()), y);
    elements_[Cards]->addChild(row.emplace_back(sprite));
  }
  return row;
}

void EffectTestLayer::loadId() {
  const auto file = util::load_xml("config/EffectTest.xml");
  for (const XmlElement row : XmlElement(*file).children()) effectId_ = row.number("id");
}

void EffectTestLayer::play() {
  if (std::ssize(lowerCards_) < BattlePlayer::kPlaces) return;  // the tables lack these cards
  GameEffectManager& effects = GameEffectManager::instance();
  CardSprite* const acting = lowerCards_[0];
  const int32_t id = effectId_;
  if (id == event::CardHitsPlayer || id == event::Pierce || id == event::WallAttack) {
    effects.playEffect({acting, {elements_[PlayerTarget]}, id});
  } else if (id == event::PlayerHealed) {
    effects.playEffect({acting, {elements_[HealTarget]}, event::Heal});
  } else if (isHeroCast(id)) {
    effects.playEffect({nullptr, {elements_[CastTarget]}, id});
  } else if (id >= 100 && id <= event::ChainCast) {  // marks
    effects.playEffect(acting, upperCards_, id, -1);
  } else if (id == event::ConditionMet) {
    const auto& row = lowerCards_;
    effects.playEffect({row[2], {row[0], row[1], row[3], row[4]}, id});
  } else if (id >= kAfflictionIds) {
    afflict(id - kAfflictionIds);
  } else {
    effects.playEffect(nullptr, upperCards_, id, -1);
    acting->playAnimationEffect();
    playSwingEffect(upperCards_);
  }
}

void EffectTestLayer::playSwingEffect(const std::vector<CardSprite*>& cards) {
  for (CardSprite* card : cards) card->playSwingEffect();
}

void EffectTestLayer::afflict(int32_t type) {
  for (CardSprite* sprite : upperCards_) {
    BattleCard& card = *sprite->battleCard();
    if (type >= affliction::Count) {
      card.removeAfflictionAll();
    } else {
      card.state = BattleCard::OnField;
      card.receiveAffliction(type, 1);
    }
    sprite->updateCardIcons();
  }
}

}  // namespace kelvara

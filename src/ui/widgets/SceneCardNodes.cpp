#include "ui/widgets/SceneCardNodes.h"

#include <utility>

#include "model/Player.h"
#include "ui/scene/Overlays.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {

bool SceneBuyCardShow::init(const Card& card) {
  show(card, true);
  return true;
}

void SceneBuyCardShow::setOpacity(uint8_t opacity) {
  Sprite::setOpacity(opacity);
  if (card_) card_->setOpacity(opacity);
}

void SceneBuyCardShow::show(const Card& card, bool bigPicture) {
  card_ = CardSprite::create(card, bigPicture);
  if (card_) addChild(card_);
}

void SceneBuyCardShow::showDrawn(const std::vector<Card>& drawn, size_t index, bool bigPicture,
                                 OnClick clicked) {
  if (index < drawn.size()) show(drawn[index], bigPicture);
  if (card_ && clicked)
    card_->onClick([card = drawn[index], clicked = std::move(clicked)] { clicked(card); });
}

bool SceneBuyCardShow1::init(const std::vector<Card>& drawn, OnClick clicked) {
  showDrawn(drawn, 0, true, std::move(clicked));
  if (!client().isTutorialFinished()) Overlays::addTutorialListener(card_);
  return true;
}

bool SceneBuyCardShow10::init(const std::vector<Card>& drawn, size_t index, OnClick clicked) {
  showDrawn(drawn, index, false, std::move(clicked));
  if (card_) card_->setCardSpriteType(CardSprite::Deck);
  return true;
}

std::vector<SceneBinding> SceneBuyCardShow10::bindings(const std::vector<Card>& drawn,
                                                       const OnClick& clicked) {
  std::vector<SceneBinding> all;
  for (int index = 0; index < 10; ++index)
    all.push_back(
        {"crdOut_crd_qut10_" + std::to_string(index + 1),
         loader<SceneBuyCardShow10>(drawn, index, clicked),
         Point{static_cast<float>(76 + index % 5 * 122), static_cast<float>(600 - index / 5 * 200)},
         0.38f});
  return all;
}

}  // namespace kelvara

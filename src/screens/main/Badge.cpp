#include "screens/main/Badge.h"

#include <string>

#include "engine/FontLabel.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Looks.h"

namespace kelvara {

namespace {

constexpr int kTag = 7001;
constexpr Point kMiddle{14, 15};
constexpr Colour kCountColour{234, 240, 196};

Node* makeMark(const Badge& badge, int count) {
  if (badge.mark == Badge::LimitedOffer) return sprite("UI/MainMenu/tag_tLmtShop.png");
  const bool many = badge.mark == Badge::Digit && count > 9;
  Node* label = many ? FontLabel::create("N", badge.manyFont)
                     : FontLabel::create(std::to_string(count), Badge::kFont);
  label->setScale(many ? badge.manyScale : Badge::kTextScale);
  label->setColour(kCountColour);
  return label;
}

}  // namespace

void Badge::show(Node* button, int count) const {
  if (!button) return;
  if (Node* old = button->childByTag(kTag)) old->removeFromParent();
  if (count < 1) return;
  Sprite* dot = sprite(kDotFile);
  dot->setAnchorPoint(0, 0);
  dot->setPosition(place);
  dot->setScale(scale);
  button->addChild(dot, 0, kTag);
  if (mark == Plain) return;
  Node* content = makeMark(*this, count);
  content->setPosition(kMiddle);
  dot->addChild(content);
}

}  // namespace kelvara

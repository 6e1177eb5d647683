#include "ui/widgets/GuideIcon.h"

#include "config/Tables.h"
#include "ui/widgets/CardSpriteMini.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {

bool GuideIcon::init(TouchIcon* picture, int reported, int touchPriority) {
  if (!picture) return true;
  picture_ = attach(this, picture, kIconMiddle);
  picture->setTouchPriority(touchPriority);
  picture->onClick([this, reported] {
    if (callback_) callback_(reported);
  });
  return true;
}

bool UICardGuideIcon::init(int cardId, int nameStyle, bool pieceTag, int touchPriority,
                           Colour nameColour, float fontSize) {
  CardSpriteMini* head = CardSpriteMini::create(
      cardId, pieceTag ? CardSpriteMini::WithPieceTag : CardSpriteMini::WithStars);
  head->setStarsVisible(false);
  GuideIcon::init(head, cardId, touchPriority);

  const CardConfig* config = tables().getCardConfig(cardId);
  if (!config || nameStyle <= NoName) return true;
  Label* name = iconLabel(config->name, fontSize, nameColour);
  if (nameStyle == OnPlate)
    addNamePlate(this, name);
  else  // above a plate that its owner adds
    attach(this, fitted(name, {kPlateRoom.width, 0}), {54, -86})->setZ(1);
  return true;
}

UICardGuideIcon* UICardGuideIcon::createUnknown(int cardId, int nameStyle, bool pieceTag,
                                                int touchPriority, Colour nameColour,
                                                float fontSize) {
  UICardGuideIcon* icon = create(cardId, nameStyle, pieceTag, touchPriority, nameColour, fontSize);
  attach(icon->picture(), sprite("UI/Card/img_headMask.png"), {46, 46});
  return icon;
}

bool InscriptionGuideIcon::init(int id, int touchPriority) {
  return GuideIcon::init(InscriptionSprite::create(id, 1, ItemSprite::Across),
                         kFirstInscriptionOffer + id, touchPriority);
}

}  // namespace kelvara

#include "ui/widgets/CardSpriteMini.h"

#include <fmt/format.h>

#include "config/ConfigManager.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {
constexpr int32_t kUnknownPortrait = 1000;  // those above it belong to no card
}

CardSpriteMini* CardSpriteMini::create(int cardId, int level, int stars, int style) {
  return create(shownCard(cardId, level, stars), style);
}

bool CardSpriteMini::init(const Card& card, int style) {
  card_ = card;
  const CardConfig* config = configOf(card);
  Sprite* ground = sprite(kHeadGroundFile);
  setContentSize(ground->contentSize());
  const Point middle = middleOf(this);
  attach(this, ground, middle)->setVisible(style != Bare);

  const int32_t portrait = config ? config->getPicId() : std::max(card.id, kUnknownPortrait);
  picture_ =
      attach(this, spriteOr(fmt::format("card/Small/{}.png", portrait), kUnknownHeadFile), middle);
  stars_ = attach(this, Node::create());
  if (style == Bare) return true;

  const bool byRarity = config && style != PlainBorder;
  attach(picture_, sprite(byRarity ? borderFile(config->rarity) : kPlainBorderFile),
         middleOf(picture_));
  if (config && style == WithPieceTag)
    attach(picture_, sprite(fmt::format("UI/Card/tag_crdSol{}.png", config->rarity)), {78, 78});
  if (config && style == WithStars) addStarRow(stars_, card.stars, {middle.x, 80}, 0.75f);
  return true;
}

}  // namespace kelvara

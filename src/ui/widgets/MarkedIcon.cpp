#include "ui/widgets/MarkedIcon.h"

#include <algorithm>

#include "base/Lookup.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

struct Stamp {
  int32_t code;
  const char *file, *key;
  float textSize;
  Colour colour = kBlack;
  Point textPlace{0.48f, 0.5f};  // as fractions of the picture's size
};

constexpr Stamp kStamps[] = {
    {DisableReason::InBattle, "UI/Common/img_inbattle.png", "INBATTLE", 24, kWhite},
    {DisableReason::SameCard, "UI/Common/img_samecard.png", "SAMECARD", 18},
    {DisableReason::OverCost, "UI/Common/img_overcost.png", "OVERCOST", 22, kBlack, {0.49f, 0.54f}},
    {DisableReason::LowEvolve, "UI/Enhance/tag_lowEvolve.png", "LOWEVOLVE", 18},
    {DisableReason::SameSkill, "UI/Enhance/tag_samSkl.png", "SAMESKILL", 18},
    {DisableReason::Dead, "UI/Common/img_dead.png", "DEAD", 22},
};

}  // namespace

void MarkedIcon::select(bool selected) {
  if (!selected) return detach(selectMark_);
  if (selectMark_) return;
  selectMark_ = addMark(sprite("UI/Common/selected.png"));
  if (!selectMarkKeepsSize_) selectMark_->setScale(1);
}

Node* MarkedIcon::stamp(int32_t code) {
  const Stamp* row = findBy(kStamps, &Stamp::code, code);
  if (!row) return nullptr;
  Sprite* mark = sprite(row->file);
  const auto [width, height] = mark->contentSize();
  attach(mark, fitted(iconLabel(str(row->key), row->textSize, row->colour, 0), {0.9f * width, 0}),
         {width * row->textPlace.x, height * row->textPlace.y})
      ->setRotation(-15);
  return mark;
}

Node* MarkedIcon::addMark(Node* mark, Point offset) {
  return attach(this, mark, middleOf(this) + offset, scale() == 0 ? 1 : 1 / scale());
}

void MarkedIcon::setStatusMark(Node* mark, Point offset) {
  if (mark && !statusMark_) statusMark_ = addMark(mark, offset);
}

void MarkedIcon::removeStatusMark() { detach(statusMark_); }

void MarkedIcon::showInDeck(bool inDeck) {
  if (!inDeck) return removeStatusMark();
  setStatusMark(stamp(DisableReason::InBattle));
}

void MarkedIcon::setVeiled(bool veiled, const char* file, Point offset) {
  enableClicks(!veiled);
  if (!veiled) {
    detach(veil_);
    removeStatusMark();
  } else if (!veil_) {
    veil_ = attach(this, sprite(file), middleOf(this) + offset);
  }
}

}  // namespace kelvara

#include "screens/cards/RecyclingScreen.h"

#include "model/Player.h"
#include "screens/cards/CardOffers.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {
constexpr auto kFrame =
    table(picture(RecyclingScreen::Background, {320, 447}),
          frame("UI/Common/img_rlBgMsk.png", {0, 140}, {640, 80}).anchor({0, 0}), sideFrames(848));
}  // namespace

RecyclingScreen::RecyclingScreen(const RecyclingKind& kind, CardSelectInfo::Mode mode,
                                 int32_t maxCount, std::span<const Element> table)
    : ReturnLayer(kind.layerId, LayerId::Recycle, kind.titleKey),
      kind_(kind),
      info_(pickerRecord(mode, kind.layerId, maxCount)) {
  elements_.build(this, kFrame);
  elements_.setPicture(Background, kind_.background);
  elements_.build(this, table);
  elements_.onClick(Select, [this] { onSelect(); });
  elements_.onClick(Recycle, [this] { recycle(); });
}

void RecyclingScreen::onEnter() {
  ReturnLayer::onEnter();
  if (std::exchange(client().picker.rechargeVisited, false)) info_->selected.clear();
  refresh();
}

void RecyclingScreen::onExit() {
  if (!std::exchange(toPicker_, false)) info_->selected.clear();
  ReturnLayer::onExit();
}

void RecyclingScreen::refresh() {
  clearOffer(*info_);
  offer(*info_);
  dropUnoffered(*info_);
  showPicks();
  elements_.setEnabled(Recycle, !picks().empty());
}

void RecyclingScreen::onSelect() {
  if (info_->maxCount == 1) info_->selected.clear();  // another one is to take its place
  toPicker_ = true;
  UICommon::enterLayer(kind_.layerId, kind_.picker, info_);
}

void RecyclingScreen::clearPicks() {
  info_->selected.clear();
  refresh();
}

}  // namespace kelvara

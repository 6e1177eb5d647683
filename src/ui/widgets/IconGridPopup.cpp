#include "ui/widgets/IconGridPopup.h"

#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

enum Id { Mask, Grid, CaptionBar, Caption };

constexpr int kColumns = 5, kMostRows = 4;
constexpr float kColumnWidth = 115, kCaptionBarWidth = 282;

auto gridPopup(const IconGridLook& look, int icons) {
  const int rows = std::min((icons + kColumns - 1) / kColumns, kMostRows);
  const float view = look.rowHeight * static_cast<float>(rows) + 10;
  const Point caption{305, view + 65};
  return table(
      mask(Mask),
      panel(kBoxFile, kCentre)
          .size({610, view + 110})
          .holding(list(Grid, {18, 20}, {575, view}, {{kColumnWidth, look.rowHeight}, kColumns})
                       .with(&ElementProperties::bounces, look.bounces),
                   picture("UI/Common/img_txtBg282x35.png", caption).id(CaptionBar),
                   text(Caption, 24, caption).shadow(kBlack)));
}

}  // namespace

void IconGridPopup::onEnter() {
  elements_.clear();
  elements_.setBand(look_.band);
  Popup::onEnter();
  refresh();
}

std::string IconGridPopup::caption() const { return str(look_.captionKey); }

void IconGridPopup::refresh() {
  elements_.clear();
  elements_.build(this, gridPopup(look_, iconCount()));
  elements_.setText(Caption, caption());
  elements_.onClick(Mask, [this] { onClickBG(); });
  const float scale = elements_[Caption]->contentSize().width / kCaptionBarWidth * 1.1f;
  elements_[CaptionBar]->setScale(scale, look_.barScaleY > 0 ? look_.barScaleY : scale);
  elements_.list(Grid)->fill(iconCount(), [this](int index) { return makeCell(index); });
}

Node* IconGridPopup::makeCell(int index) {
  Node* cell = Node::create();
  if (Node* icon = makeIcon(index)) attach(cell, icon, {7, look_.rowHeight - 3});
  return cell;
}

}  // namespace kelvara

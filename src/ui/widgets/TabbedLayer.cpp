#include "ui/widgets/TabbedLayer.h"

#include <algorithm>

#include "ui/kit/Furniture.h"

namespace kelvara {

namespace {

enum Id { Strip, Tab };

constexpr Size kStrip{640, 146};
constexpr float kTabWidth = 138;
constexpr int kPagesZ = 10;

constexpr auto kBackdrop =
    table(picture("UI/ActivityMenu/img_Bg_639X131.png", {0, 960}).anchor({0, 1}),
          group({}).z(1).holding(sideFrames(848)),
          list(Strip, {0, 814}, kStrip, {.sideways = true}).touch(-1));

float leftOf(size_t tab) { return kTabWidth * static_cast<float>(tab); }

Control* addTab(Node* strip, float x, const std::string& labelKey, const std::string& look) {
  const std::string normal = look + "_1.png", lit = look + "_2.png";
  Elements elements;
  elements.build(strip, button(Tab, "", {x, kStrip.height})
                            .look(normal.c_str(), "", lit.c_str())
                            .anchor({0, 1})
                            .still()
                            .inList());
  GameButton* tab = elements.button(Tab);
  tab->setBackground(NineSlice::create(lit), Control::Highlighted);

  const auto [width, height] = tab->contentSize();
  elements.build(tab, text(labelKey.c_str(), 22, {width / 2, height * 0.22f})
                          .fit(roomOn(tab->contentSize()))
                          .anchor({0.5f, 0})
                          .colour({255, 225, 196})
                          .shadow(kBlack));
  return tab;
}

}  // namespace

TabbedLayer::TabbedLayer(int self, int back) : ReturnLayer(self, back) {
  Elements backdrop;
  backdrop.build(this, kBackdrop);
  strip_ = backdrop.list(Strip);
  addChild(pages_, kPagesZ);
}

void TabbedLayer::addPage(Node* page, const std::string& labelKey, const std::string& look) {
  pages_->addLayer(page);
  const int index = static_cast<int>(buttons_.size());
  if (index == 0) pages_->switchTo(0);
  buttons_.push_back(addTab(strip_, leftOf(index), labelKey, look));
  buttons_.back()->onClick([this, index] { setPage(index); });
  strip_->setContentSize(std::max(kStrip.width, leftOf(buttons_.size())), kStrip.height);
}

void TabbedLayer::onEnter() {
  ReturnLayer::onEnter();
  scrollToTab(0);
  selectTab(-1);
}

void TabbedLayer::setPage(int index) {
  selectTab(index);
  pages_->switchTo(index);
}

void TabbedLayer::selectTab(int index) {
  for (int place = 0; auto* button : buttons_) button->setSelected(place++ == index);
}

void TabbedLayer::scrollToTab(int index) {
  strip_->setContentOffset({std::min(kStrip.width - leftOf(index + 1), 0.0f), 0});
}

}  // namespace kelvara

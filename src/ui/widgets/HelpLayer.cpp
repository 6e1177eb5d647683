#include "ui/widgets/HelpLayer.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "config/ConfigManager.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/LabelRichText.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Page, Back, Strip, Heading, Tab };

constexpr Size kView{540, 560};
constexpr auto kPage = table(frame("UI/Common/img_cntBg9Slc.png", {320, 445}, {560, 580})
                                 .holding(list(Page, {10, 10}, kView)),
                             backButton(Back).at({102, 791.5f}).anchor({0.5f, 0.5f}));
constexpr auto kHeading =
    table(picture("UI/Common/img_txtBg210x35.png", {}).anchor({0, 0}).id(Strip),
          text("", 24, {10, 2}).anchor({0, 0}).colour({254, 198, 2}).id(Heading));

constexpr Element kEdge = picture("UI/MainMenu/img_mainFgRL.png", {}).anchor({0, 1}).z(1);
constexpr auto kBackdrop =
    table(picture("UI/ActivityMenu/img_Bg_639X131.png", {0, 960}).anchor({0, 1}),
          kEdge.at({0, 848}), kEdge.at({613, 848}).flipX());
constexpr Rect kTabStrip{0, 814, 640, 146};
constexpr float kTabWidth = 138;

/// Sections one below the other, downwards from the origin of a node.
class Column {
 public:
  void add(const HelpContent& section) {
    if (!section.title.empty()) addHeading(section.title);
    depth_ += 10;
    for (const HelpContentDetail& line : section.details) addLine(line);
    depth_ += 25;
  }
  Node* node() const { return node_; }
  float height() const { return depth_; }

 private:
  static constexpr float kLineRise = 30;

  void addHeading(const std::string& title) {
    Node* row = Node::create();
    Elements heading;
    heading.build(row, kHeading);
    heading.setText(Heading, title);
    const Size size = heading[Heading]->contentSize();
    heading[Strip]->setScaleX(std::max(size.width / 210 * 1.5f, 0.5f));
    place(row, {0, 0}, size.height);
  }
  void addLine(const HelpContentDetail& line) {
    if (line.size > 0 && !line.text.empty()) {
      auto* label = LabelRichText::create(line.text, TextStrings::getFontName(),
                                          static_cast<float>(line.size), {kView.width, 0});
      place(label, {3, kLineRise}, label->contentSize().height + 7);
    }
    if (Sprite* picture = line.pic.empty() ? nullptr : Sprite::create(line.pic)) {
      picture->setAnchorPoint(line.pos, 1);
      place(picture, {line.pos * kView.width, kLineRise}, picture->contentSize().height + 10);
    }
  }
  void place(Node* part, Point offset, float room) {
    part->setPosition(offset.x, offset.y - depth_);
    node_->addChild(part);
    depth_ = std::floor(depth_ + room);
  }

  Node* node_ = Node::create();
  float depth_ = 40;
};

Control* addTab(Node* strip, int index, std::string titleKey) {
  const std::string normal = formatText("UI/Help/btn_help{}_1.png", index + 1);
  const std::string lit = formatText("UI/Help/btn_help{}_2.png", index + 1);
  const Point place{kTabWidth * static_cast<float>(index), kTabStrip.height};
  Elements elements;
  elements.build(
      strip, button(Tab, "", place).look(normal.c_str(), "", lit.c_str()).anchor({0, 1}).still());
  GameButton* tab = elements.button(Tab);
  tab->setBackground(NineSlice::create(lit), Control::Highlighted);

  for (char& c : titleKey) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
  const auto [width, height] = tab->contentSize();
  elements.build(tab, text(titleKey.c_str(), 22, {width / 2, height * 0.22f})
                          .anchor({0.5f, 0})
                          .colour({255, 225, 196})
                          .shadow(kBlack));
  return tab;
}

const std::vector<HelpConfig>& generalHelp() {
  return ConfigManager::instance().tables().helpDescriptions;
}

}  // namespace

bool HelpPageLayer::init() {
  if (!TitledLayer::init()) return false;
  elements_.build(this, kPage);
  elements_.onClick(Back, [this] { onReturn(); });
  return true;
}

void HelpPageLayer::setParam(const ScreenParam& name) {
  if (const auto* text = std::get_if<std::string>(&name))
    help_ = ConfigManager::instance().getHelpConfig(*text);
}

void HelpPageLayer::setInfo(int index) {
  help_ = index >= 0 && index < std::ssize(generalHelp()) ? generalHelp()[index] : HelpConfig{};
}

void HelpPageLayer::showReturnButton(bool shown) { elements_.setVisible(Back, shown); }

void HelpPageLayer::onReturn() {
  if (!returnToHost()) UICommon::enterLayer(selfId(), backId() >= 0 ? backId() : LayerId::Main);
}

void HelpPageLayer::onEnter() {
  TitledLayer::onEnter();
  bar_.clear();
  if (!help_.title.empty()) bar_.build(this, titleBar(help_.title.c_str()));
  showContent();
}

void HelpPageLayer::showContent() {
  Column column;
  for (const HelpContent& section : help_.contents) column.add(section);
  CellList* page = elements_.list(Page);
  page->removeAllChildren();
  page->setContentHeight(column.height());
  column.node()->setPositionY(page->contentSize().height);
  page->addChild(column.node());
}

bool HelpLayer::init() {
  if (!ReturnLayer::init()) return false;
  elements_.build(this, kBackdrop);
  const int count = static_cast<int>(generalHelp().size());

  strip_ = ScrollView::create({kTabStrip.width, kTabStrip.height});
  strip_->setPosition(kTabStrip.x, kTabStrip.y);
  strip_->setDirection(ScrollView::Horizontal);
  strip_->setTouchPriority(-1);
  strip_->setContentSize(std::max(kTabStrip.width, kTabWidth * static_cast<float>(count)),
                         kTabStrip.height);
  addChild(strip_);
  pages_ = MultiplexLayer::create();
  addChild(pages_);

  std::vector<Control*> tabs;
  for (int index = 0; index < count; ++index) {
    auto* page = make<HelpPageLayer>();
    page->setInfo(index);
    page->showReturnButton(false);
    pages_->addLayer(page);
    tabs.push_back(addTab(strip_, index, generalHelp()[index].title));
  }
  tabs_.set(tabs);
  return true;
}

void HelpLayer::onEnter() {
  ReturnLayer::onEnter();
  strip_->setContentOffset({0, 0});
  setPage(0);
}

void HelpLayer::setPage(int index) {
  tabs_.show(index);
  pages_->switchTo(index);
}

}  // namespace kelvara

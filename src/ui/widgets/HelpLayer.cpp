#include "ui/widgets/HelpLayer.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "config/Tables.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/LabelRichText.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Page, Back, Strip, Heading };

constexpr Size kView{540, 560};
constexpr auto kPage =
    table(frame(kBoxFile, {320, 445}, {560, 580}).holding(list(Page, {10, 10}, kView)),
          backButton(Back).at({102, 791.5f}).anchor({0.5f, 0.5f}));
constexpr auto kHeading =
    table(picture("UI/Common/img_txtBg210x35.png", {}).anchor({0, 0}).id(Strip),
          text(Heading, 24, {10, 2}).anchor({0, 0}).fit({520, 0}).colour({254, 198, 2}));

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
      label->setTouchPriority(touch::kControl);  // after the page, so that links don't block drags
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

std::string inCapitals(std::string key) {
  for (char& c : key) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
  return key;
}

const std::vector<HelpConfig>& generalHelp() { return tables().all().helpDescriptions; }

}  // namespace

bool HelpPageLayer::init() {
  elements_.build(this, kPage);
  elements_.onClick(Back, [this] { onReturn(); });
  return true;
}

void HelpPageLayer::setParam(const ScreenParam& name) {
  if (const auto* text = std::get_if<std::string>(&name)) help_ = tables().getHelpConfig(*text);
}

void HelpPageLayer::setInfo(int index) { help_ = valueOr(findAt(generalHelp(), index)); }

void HelpPageLayer::showReturnButton(bool shown) { elements_.setVisible(Back, shown); }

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
  for (int index = 0; index < std::ssize(generalHelp()); ++index) {
    auto* page = make<HelpPageLayer>();
    page->setInfo(index);
    page->showReturnButton(false);
    addPage(page, inCapitals(generalHelp()[index].title),
            fmt::format("UI/Help/btn_help{}", index + 1));
  }
  return true;
}

void HelpLayer::onEnter() {
  TabbedLayer::onEnter();
  setPage(0);
}

}  // namespace kelvara

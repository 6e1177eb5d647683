#include "ui/kit/Elements.h"

#include "config/TextStrings.h"
#include "engine/FontLabel.h"
#include "ui/kit/LabelRichText.h"

namespace kelvara {

namespace {

using Properties = ElementProperties;

std::string textOf(const Properties& e) { return *e.key ? TextStrings::getString(e.key) : ""; }

const char* fontOf(const Properties& e) { return e.font ? e.font : TextStrings::getFontName(); }

Sprite* buildPicture(const Properties& e) {
  Sprite* picture = *e.file ? sprite(e.file) : Sprite::create();
  picture->setFlipX(e.flipX);
  return picture;
}

NineSlice* buildFrame(const Properties& e) {
  NineSlice* frame = NineSlice::create(e.file);
  if (e.size != Size{}) frame->setPreferredSize(e.size);
  return frame;
}

template <class Text>
Label* buildText(const Properties& e) {
  return shadow(make<Text>(textOf(e), fontOf(e), e.textSize, e.size, e.alignX, e.alignY),
                e.shadowColour, e.shadowSize);
}

LabelRichText* buildRichText(const Properties& e) {
  auto* label = LabelRichText::create(textOf(e), fontOf(e), e.textSize, e.size, e.lineSpacing);
  if (e.alignX == AlignX::Centre) label->setAlignmentCenter();
  if (e.alignY == AlignY::Centre) label->setVerticalAlignmentCenter();
  return label;
}

GameButton* buildButton(const Properties& e, int band) {
  GameButton* button = GameButton::create(textOf(e), fontOf(e), e.textSize);
  shadow(button->getTitleLabel(), e.shadowColour, e.shadowSize);
  button->setTitleColour(e.colour);
  backgrounds(button, e.file, e.disabledFile, e.selectedFile);
  if (e.size != Size{}) button->setPreferredSize(e.size);
  button->setTouchPriority(e.touchPriority.value_or(band));
  button->setEnabled(e.enabled);
  button->setZoomsOnTouch(e.zooms);
  button->setEnableTouchMove(e.inList);
  return button;
}

CellList* buildList(const Properties& e, int band) {
  CellList* list = CellList::create(e.size, e.grid);
  list->setBounces(e.bounces);
  list->setTouchPriority(e.touchPriority.value_or(band - 1));
  return list;
}

Node* buildKind(const Properties& e, int band) {
  switch (e.kind) {
    case Properties::Picture:
      return buildPicture(e);
    case Properties::Frame:
      return buildFrame(e);
    case Properties::Text:
      return buildText<Label>(e);
    case Properties::Countdown:
      return buildText<CountdownLabel>(e);
    case Properties::RichText:
      return buildRichText(e);
    case Properties::Title:
      return FontLabel::create(*e.key ? TextStrings::getTitle(e.key) : "", e.font);
    case Properties::Button:
      return buildButton(e, band);
    case Properties::List:
      return buildList(e, band);
    case Properties::Group:
      break;
  }
  return Node::create();
}

Node* buildNode(const Properties& e, int band) {
  Node* node = buildKind(e, band);
  node->setPosition(e.place);
  node->setAnchorPoint(e.anchor);
  node->setScale(e.scale.x, e.scale.y);
  node->setRotation(e.rotation);
  node->setZ(e.z);
  node->setVisible(e.visible);
  node->setColour(e.colour);
  node->setOpacity(e.opacity);
  return node;
}

}  // namespace

void Elements::build(Node* parent, std::span<const Element> table) {
  std::vector<Node*> around = {parent};  // by level
  for (const auto& [element] : table) {
    Node* node = buildNode(element, band_);
    if (element.id) byId_[*element.id] = node;
    if (element.level == 0) outermost_.emplace_back(node);
    around.resize(element.level + 1);
    around.back()->addChild(node);
    around.push_back(node);
  }
}

void Elements::clear() {
  byId_.clear();
  for (Node* node : std::exchange(outermost_, {})) node->removeFromParent();
}

void Elements::fill(int id, int count, std::span<const Element> table, ShowCell show,
                    CellList::Place place) {
  const auto buildCell = [band = band_, table, show = std::move(show)](int index) {
    Node* node = Node::create();
    Elements cell(band);
    cell.build(node, table);
    show(cell, index);
    return node;
  };
  if (CellList* cells = list(id)) cells->fill(count, buildCell, place);
}

void Elements::put(int id, Node* widget) {
  Node* group = (*this)[id];
  if (!group) return;
  group->removeAllChildren();
  if (widget) group->addChild(widget);
}

void Elements::onClick(int id, std::function<void()> handler) {
  if (auto* control = get<Control>(id)) control->onClick(std::move(handler));
}

void Elements::onTouchDown(int id, std::function<void()> handler) {
  if (auto* control = get<Control>(id))
    control->addHandler(Control::TouchDown,
                        [handler = std::move(handler)](Control*, int) { handler(); });
}

void Elements::setText(int id, std::string_view text) {
  if (auto* label = get<Label>(id)) label->setText(text);
  if (auto* label = get<LabelRichText>(id)) label->setText(text);
  if (auto* title = get<FontLabel>(id)) title->setText(text);
  if (auto* button = get<GameButton>(id)) button->setTitle(text);
}

void Elements::setPicture(int id, std::string_view file) {
  auto* picture = get<Sprite>(id);
  if (picture && !picture->setPicture(file)) picture->setTexture(nullptr);
}

void Elements::setVisible(int id, bool visible) {
  if (Node* node = (*this)[id]) node->setVisible(visible);
}

void Elements::setEnabled(int id, bool enabled) {
  if (auto* control = get<Control>(id)) control->setEnabled(enabled);
}

Node* Elements::operator[](int id) const {
  const auto found = byId_.find(id);
  return found == byId_.end() ? nullptr : found->second.get();
}

}  // namespace kelvara

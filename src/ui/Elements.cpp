#include "ui/Elements.h"

#include "config/TextStrings.h"
#include "ui/LabelRichText.h"

namespace kelvara {

namespace {

std::string textOf(const Element& e) { return *e.key ? TextStrings::getString(e.key) : ""; }

std::string fontOf(const Element& e) { return e.file ? e.file : TextStrings::getFontName(); }

Label* buildText(const Element& e, std::string_view font) {
  Label* label = Label::create(textOf(e), font, e.fontSize, e.box, e.alignX, e.alignY);
  if (e.shadowSize > 0) shadow(label, e.shade, e.shadowSize);
  return label;
}

NineSlice* buildFrame(const Element& e) {
  NineSlice* frame = NineSlice::create(e.file);
  if (e.box != Size{}) frame->setPreferredSize(e.box);
  return frame;
}

GameButton* buildButton(const Element& e) {
  GameButton* button = GameButton::create();
  if (*e.key || e.fontSize > 0) {
    Element title = e;
    title.box = {};
    button->setTitle(buildText(title, TextStrings::getFontName()));
    button->setTitleColour(e.tint);
  }
  backgrounds(button, e.file, e.greyFile);
  if (e.box != Size{}) button->setPreferredSize(e.box);
  button->setTouchPriority(e.priority);
  button->setEnabled(e.enabled);
  button->setZoomsOnTouch(e.zooms);
  button->setEnableTouchMove(e.listed);
  return button;
}

Node* buildNode(const Element& e) {
  switch (e.kind) {
    case Element::Picture: {
      Sprite* picture = sprite(e.file);
      picture->setFlipX(e.mirrored);
      return picture;
    }
    case Element::Frame:
      return buildFrame(e);
    case Element::Text:
      return buildText(e, fontOf(e));
    case Element::RichText:
      return LabelRichText::create(textOf(e), fontOf(e), e.fontSize, e.box);
    case Element::Title:
      return FontLabel::create(*e.key ? TextStrings::getTitle(e.key) : "", e.file);
    case Element::Button:
      return buildButton(e);
    case Element::Group:
      break;
  }
  return Node::create();
}

}  // namespace

Node* build(const Element& e) {
  Node* node = buildNode(e);
  node->setPosition(e.place);
  node->setAnchorPoint(e.pivot);
  node->setScale(e.scaleX, e.scaleY);
  node->setVisible(e.shown);
  node->setZ(e.depth);
  if (e.kind != Element::Button) node->setColour(e.tint);
  return node;
}

void Elements::build(Node* parent, std::span<const Element> table) {
  for (const Element& element : table) {
    Node* node = kelvara::build(element);
    if (element.number != Element::kNone) byId_[element.number] = node;
    if (Node* inner = (*this)[element.parent]) {
      inner->addChild(node);
    } else {
      parent->addChild(node);
      roots_.emplace_back(node);
    }
  }
}

void Elements::clear() {
  for (const auto& root : roots_) root->removeFromParent();
  roots_.clear();
  byId_.clear();
}

Node* Elements::operator[](int id) const {
  const auto found = byId_.find(id);
  return found == byId_.end() ? nullptr : found->second.get();
}

void Elements::onClick(int id, std::function<void()> handler) {
  if (auto* control = get<Control>(id)) control->onClick(std::move(handler));
}

void Elements::setText(int id, std::string_view text) {
  if (auto* label = get<Label>(id)) label->setText(text);
  if (auto* title = get<FontLabel>(id)) title->setText(text);
  if (auto* button = get<GameButton>(id)) button->setTitle(text);
}

void Elements::setVisible(int id, bool visible) {
  if (Node* node = (*this)[id]) node->setVisible(visible);
}

void Elements::setEnabled(int id, bool enabled) {
  if (auto* control = get<Control>(id)) control->setEnabled(enabled);
}

}  // namespace kelvara

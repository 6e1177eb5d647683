#include "engine/Button.h"

#include <bit>

#include "engine/Action.h"

namespace kelvara {

namespace {
constexpr int kZoomTag = 0x5a6f6f6d;  // no other action has it
constexpr int kTitleZ = -1, kBackgroundZ = -2;
}  // namespace

Button::Button() { setIgnoresAnchor(false); }

bool Button::init(Node* title, NineSlice* background) {
  if (background) setBackground(background);
  if (title) setTitle(title);
  return true;
}

Button::Look& Button::look(State state) {
  return looks_[std::countr_zero(static_cast<unsigned>(state))];
}

bool Button::shows(const Node* node) const {
  return std::any_of(std::begin(looks_), std::end(looks_), [node](const Look& look) {
    return look.title == node || look.background == node;
  });
}

/// Several states may share a node.
void Button::replace(Node* old, Node* next, int z) {
  if (!shows(old)) removeChild(old);
  if (!next || next->parent() == this) return;
  next->setIgnoresAnchor(false);
  next->setAnchorPoint(0.5f, 0.5f);
  addChild(next, z);
}

void Button::setTitle(Node* title, State state) {
  RetainRef<Node> old = std::exchange(look(state).title, title);
  replace(old, title, kTitleZ);
  layout();
}

void Button::setTitle(std::string_view text, State state) {
  if (auto* label = dynamic_cast<Label*>(title(state))) {
    label->setText(text);
    layout();
  } else {
    setTitle(Label::create(text), state);
  }
}

void Button::setTitleColour(Colour colour, State state) {
  look(state).colour = colour;
  layout();
}

void Button::setBackground(NineSlice* background, State state) {
  RetainRef<NineSlice> old = std::exchange(look(state).background, background);
  if (background && preferredSize_ != Size{}) background->setPreferredSize(preferredSize_);
  if (background) look(state).size = background->contentSize();
  replace(old, background, kBackgroundZ);
  layout();
}

Node* Button::title(State state) const { return look(state).title; }

NineSlice* Button::background(State state) const { return look(state).background; }

Node* Button::shownTitle() const {
  Node* own = title(state());
  return own ? own : title();
}

void Button::setFitsTitle(bool fits) {
  if (fitsTitle_ && !fits) {
    for (const Look& look : looks_) {
      if (look.background) look.background->setPreferredSize(look.size);
    }
  }
  fitsTitle_ = fits;
  layout();
}

void Button::setPreferredSize(Size size) {
  fitsTitle_ = false;
  preferredSize_ = size;
  for (Look& look : looks_) {
    look.size = size;
    if (look.background) look.background->setPreferredSize(size);
  }
  layout();
}

void Button::tint(Node* title, std::optional<Colour> colour) {
  if (const RetainRef<Node> old = std::exchange(tinted_, {})) old->setColour(untinted_);
  if (!title || !colour) return;
  tinted_ = title;
  untinted_ = title->colour();
  title->setColour(*colour);
}

void Button::layout() {
  const Look& own = look(state());
  const Look& normal = look(Normal);
  Node* title = shownTitle();
  NineSlice* background = own.background ? own.background : normal.background;
  for (const Look& look : looks_) {
    if (look.title) look.title->setVisible(look.title == title);
    if (look.background) look.background->setVisible(look.background == background);
  }
  tint(title, own.colour ? own.colour : normal.colour);

  Size size;
  if (title) {
    const Rect box = title->boundingBox();
    size = {box.width, box.height};
  }
  if (background) {
    if (fitsTitle_ && title) {
      constexpr float kMargin = 8;
      background->setPreferredSize(size.width + 2 * kMargin, size.height + 2 * kMargin);
    }
    size = background->contentSize();
  }
  if (title || background) setContentSize(size);

  const Point centre{contentSize().width / 2, contentSize().height / 2};
  if (title) title->setPosition(centre);
  if (background) background->setPosition(centre);
}

void Button::setHighlighted(bool highlighted) {
  Control::setHighlighted(highlighted);
  if (!zooms_) return;
  stopAction(kZoomTag);
  const bool larger = highlighted && isEnabled() && !isSelected();
  runAction(ScaleTo::create(0.05f, larger ? zoomScale_ : 1))->setTag(kZoomTag);
}

bool Button::isTouchInside(const Touch& touch) const {
  if (!zooms_) return Control::isTouchInside(touch);
  const float larger = 1 / scaleX();
  const Size size = contentSize();
  const Point fixed{anchorPoint().x * size.width, anchorPoint().y * size.height};
  return isHit(touch.location, {fixed.x * (1 - larger), fixed.y * (1 - larger), size.width * larger,
                                size.height * larger});
}

void Button::setOpacity(uint8_t opacity) {
  Control::setOpacity(opacity);
  for (const Look& look : looks_) {
    if (look.title) look.title->setOpacity(opacity);
    if (look.background) look.background->setOpacity(opacity);
  }
}

void Button::onExit() {
  Control::onExit();
  // A click that removes the screen would leave the button in the middle of its zoom.
  if (!actionByTag(kZoomTag)) return;
  stopAction(kZoomTag);
  setScale(1);
}

}  // namespace kelvara

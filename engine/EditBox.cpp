#include "engine/EditBox.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/Director.h"
#include "engine/Font.h"
#include "engine/Paint.h"
#include "engine/ScrollView.h"

namespace kelvara {

namespace {

constexpr float kInset = 5;

/// Ends the editing when a touch begins anywhere else, and leaves the touch to others.
class Outside : public Node {
 public:
  bool init(EditBox* box) {
    box_ = box;
    return true;
  }
  void registerWithTouchDispatcher() override {
    Director::instance().touches().add(this, std::numeric_limits<int>::min(), false);
  }
  bool onTouchBegan(const Touch& touch) override {
    if (!box_->isTouchInside(touch)) box_->endEditing();
    return false;
  }

 private:
  EditBox* box_ = nullptr;
};

}  // namespace

bool EditBox::init(Size size, NineSlice* background) {
  label_ = Label::create({}, {}, 24, {}, AlignX::Left);
  outside_ = make<Outside>(this);
  background_ = background;
  if (background) {
    background->setAnchorPoint(0, 0);
    background->setPosition(0, 0);
    addChild(background, -1);
  }
  addChild(label_);
  addChild(outside_);
  setContentSize(size);
  return true;
}

void EditBox::setContentSize(Size size) {
  Control::setContentSize(size);
  if (background_) background_->setPreferredSize(size);
  layout();
}

void EditBox::layout() {
  if (!label_) return;
  const bool empty = text_.empty();
  constexpr Colour kPlaceholder{127, 127, 127};
  label_->setColour(empty ? kPlaceholder : colour_);
  label_->setText(empty       ? placeholder_
                  : password_ ? std::string(countCharacters(text_), '*')
                              : text_);
  const Size size = contentSize();
  const float width = size.width - 2 * kInset;
  const bool severalLines = size.height >= 2 * 1.2f * label_->fontSize();
  label_->setBox(severalLines ? Size{width, 0} : Size{});
  label_->setRoom(empty && !severalLines ? Size{width, 0} : Size{});
  // A text that is too long shows its end while it is typed.
  const bool tooLong = label_->contentSize().width > width;
  const float anchor = tooLong ? (isEditing() ? 1 : 0) : textAnchor_.x;
  label_->setAnchorPoint(anchor, textAnchor_.y);
  label_->setPosition(kInset + anchor * width, textAnchor_.y * size.height);
}

void EditBox::setText(std::string_view text) {
  text_ = std::string(text);
  layout();
}

void EditBox::setFont(std::string_view file, float size) {
  label_->setFont(file);
  label_->setFontSize(size);
  layout();
}

void EditBox::setFontColour(Colour colour) {
  colour_ = colour;
  layout();
}

void EditBox::setBackgroundTint(Colour colour) {
  if (background_) background_->setColour(colour);
}

void EditBox::setPlaceholder(std::string_view text) {
  placeholder_ = text;
  layout();
}

void EditBox::setTextAnchor(Point anchor) {
  textAnchor_ = anchor;
  label_->setAlignment(anchor.x == 0 ? AlignX::Left : AlignX::Centre);
  layout();
}

void EditBox::setPassword(bool hidden) {
  password_ = hidden;
  layout();
}

bool EditBox::isEditing() const {
  return Director::instance().textInput() == static_cast<const TextInput*>(this);
}

void EditBox::startEditing() {
  if (!isOnStage()) return;
  Director::instance().setTextInput(this);
  outside_->setTouchEnabled(true);
  layout();
}

void EditBox::stop() {
  Director::instance().setTextInput(nullptr);
  outside_->setTouchEnabled(false);
  layout();
}

void EditBox::endEditing() {
  if (!isEditing()) return;
  stop();
  if (ended_) ended_();
}

void EditBox::insertText(std::string_view typed) {
  const std::string visible = withoutControls(typed);
  for (std::string_view text = visible; !text.empty();) {
    const std::string_view character = text.substr(0, nextCharacter(text).length);
    text.remove_prefix(character.size());
    if (character == "\n") return endEditing();
    if (mode_ == InputMode::Numeric && (character < "0" || character > "9")) continue;
    if (maxLength_ > 0 && countCharacters(text_) >= maxLength_) continue;
    text_ += character;
  }
  layout();
}

void EditBox::deleteBackward() {
  text_.resize(text_.size() - lastCharacter(text_));
  layout();
}

Keyboard EditBox::keyboard() const {
  if (password_) return Keyboard::Password;
  return mode_ == InputMode::Numeric ? Keyboard::Number : Keyboard::Text;
}

void EditBox::onTouchEnded(const Touch& touch) {
  const RetainRef<EditBox> keep(this);
  Control::onTouchEnded(touch);
  const Point way = touch.location - touch.start;
  const bool taps = std::hypot(way.x, way.y) <= ScrollView::kDragDistance;
  if (taps && isTouchInside(touch)) startEditing();
}

void EditBox::onExit() {
  if (isEditing()) stop();
  Control::onExit();
}

void EditBox::draw(Canvas& canvas, const Affine& toWorld) {
  if (!isEditing()) return;
  const Rect written = label_->boundingBox();
  const float end = text_.empty() ? 0 : label_->end();  // before the placeholder
  // A placeholder that was shrunk is lower than the font.
  const float height = std::min(label_->fontSize(), written.height);
  const Rect caret{written.x + end + 1, written.y, 2, height};
  drawPart(canvas, toWorld, nullptr, {}, caret, {colour_, displayedOpacity()});
}

}  // namespace kelvara

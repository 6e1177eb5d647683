#include "ui/kit/LabelRichText.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Host.h"
#include "base/StringEx.h"
#include "base/Xml.h"
#include "engine/Font.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "ui/kit/Looks.h"
#include "ui/kit/PressTracker.h"

namespace kelvara {

namespace {

constexpr std::string_view kOpen = "{qx", kClose = "{/qx}";

enum class Link { None, Web, Card, Inscription };

struct Style {
  std::string font = {};
  float size = 0;
  Colour colour = kWhite;
  Link type = Link::None;
  std::string link = {};
};

bool isInList(const Node* node) {
  while (node && !(dynamic_cast<const ScrollView*>(node) && node->isTouchEnabled()))
    node = node->parent();
  return node;
}

/// A run of text on one line. A link answers as soon as it is touched; in a list, which the player
/// may want to drag, it waits for the release.
class LabelRichTextChild : public Label {
 public:
  static LabelRichTextChild* create(std::string_view text, const Style& style) {
    return make<LabelRichTextChild>(text, style);
  }
  bool init(std::string_view text, const Style& style) {
    setAnchorPoint(0, 1);
    setColour(style.colour);
    shadow(this, kBlack);
    type_ = style.type;
    link_ = style.link;
    setTouchEnabled(type_ != Link::None);
    return Label::init(text, style.font, style.size, {}, AlignX::Left, AlignY::Top);
  }

  void registerWithTouchDispatcher() override {
    setTouchPriority(parent()->touchPriority());
    Label::registerWithTouchDispatcher();
  }
  bool onTouchBegan(const Touch& touch) override {
    if (!isHit(touch.location)) return false;
    press_.start();
    if (!isInList(this)) open();
    return true;
  }
  void onTouchMoved(const Touch& touch) override { press_.follow(touch); }
  void onTouchEnded(const Touch& touch) override {
    if (isInList(this) && !press_.hasMoved() && isHit(touch.location)) open();
  }

 private:
  void open() {
    if (type_ != Link::Web) {
      if (auto* label = dynamic_cast<LabelRichText*>(parent())) label->execCallBack(link_);
    } else if (link_.starts_with("http://") || link_.starts_with("https://")) {
      Host::instance().openUrl(link_);
    }
  }

  PressTracker press_;
  Link type_ = Link::None;
  std::string link_;
};

/// The length in bytes of the first word, with the space before it. A very long word is split.
size_t wordLength(std::string_view text) {
  constexpr int kLongest = 20;
  size_t end = 0;
  for (int i = 0; i < kLongest && end < text.size() && (i == 0 || text[end] != ' '); ++i)
    end += nextCharacter(text.substr(end)).length;
  return end;
}

/// Lays the pieces out from the top of a box.
class Layout {
 public:
  /// `scale` applies to the sizes that sections name.
  Layout(Node& label, const Style& plain, Size box, float lineSpacing, float scale)
      : label_(label), plain_(plain), box_(box), lineSpacing_(lineSpacing), scale_(scale) {}

  void parseRichText(std::string_view text);
  Size size() const {
    // A box without a height is as high as its text, including a larger word on the last line. In
    // any other box, such a word must neither move nor shrink the text.
    const float lastLine = box_.height > 0 ? plain_.size : std::max(plain_.size, tallest_);
    return {cursor_.y > 0 ? box_.width : cursor_.x, cursor_.y + lastLine};
  }

 private:
  void parseSection(std::string_view section);
  void add(std::string_view text, const Style& style);
  void addRun(std::string_view text, const Style& style);
  void takeLastDown(const Style& style);
  void splitTextChild(std::string_view text, const Style& style);
  size_t lineLength(std::string_view text, const Style& style) const;
  void place(std::string_view text, const Style& style);
  void startLine(const Style& style) {
    cursor_ = {0, cursor_.y + std::max(style.size, std::exchange(tallest_, 0)) + lineSpacing_};
  }

  Node& label_;
  const Style& plain_;
  const Size box_;
  const float lineSpacing_, scale_;
  Point cursor_;       // from the box's top left corner, y down
  Style placed_;       // of the last piece
  float tallest_ = 0;  // size on this line
};

void Layout::parseRichText(std::string_view text) {
  for (size_t open; (open = text.find(kOpen)) != text.npos;) {
    add(text.substr(0, open), plain_);
    text.remove_prefix(open);
    const size_t close = text.find(kClose);
    if (close == text.npos) break;  // markup that never ends is text
    const size_t end = close + kClose.size();
    parseSection(text.substr(0, end));
    text.remove_prefix(end);
  }
  add(text, plain_);
}

Colour parseColor(int value) {
  if (value == 0) return kWhite;
  const auto channel = [](int part) { return static_cast<uint8_t>(part % 1000); };
  return {channel(value / 1'000'000), channel(value / 1000), channel(value)};
}

void Layout::parseSection(std::string_view section) {
  // A section is XML, apart from its brackets and the mixed quotes of careless authors.
  std::string xml(section);
  xml.front() = '<';
  xml.replace(xml.size() - kClose.size(), kClose.size(), "</qx>");
  const size_t end = xml.find('}');
  if (end == xml.npos) return add(section, plain_);
  xml[end] = '>';
  std::replace(xml.begin(), xml.begin() + static_cast<std::ptrdiff_t>(end), '\'', '"');

  pugi::xml_document document;
  const bool isXml = document.load_string(xml.c_str(), pugi::parse_default | pugi::parse_ws_pcdata);
  const XmlElement element = document.document_element();
  if (!isXml || element.child())  // show its text as it was written
    return add(section.substr(end + 1, section.size() - end - 1 - kClose.size()), plain_);
  const std::string text = element.text();
  const int size = element.number("size");
  Style style{element.text("font", plain_.font.c_str()),
              size > 0 ? static_cast<float>(size) * scale_ : std::floor(plain_.size),
              parseColor(element.number("color"))};
  if (element.has("link")) {
    style.type = Link::Web;
    style.link = text;
  } else if (element.has("card")) {
    style.type = Link::Card;
    style.link = element.text("card");
  } else if (element.has("inscription")) {
    style.type = Link::Inscription;
    style.link = element.text("inscription");
  }
  add(text, style);
}

void Layout::add(std::string_view text, const Style& style) {
  if (box_.width < style.size) return;
  for (size_t feed; (feed = text.find('\n')) != text.npos; text.remove_prefix(feed + 1)) {
    addRun(text.substr(0, feed), style);
    startLine(style);
  }
  addRun(text, style);
}

void Layout::addRun(std::string_view text, const Style& style) {
  if (text.empty()) return;
  const float width = Font::of(style.font, style.size).width(text);
  const auto fits = [&](float more) { return cursor_.x + more <= box_.width; };
  if (closesText(nextCharacter(text).code) && !fits(width) && lineLength(text, style) == 0)
    takeLastDown(style);
  if (!fits(width) && !fits(1) && width <= box_.width) startLine(style);
  fits(width) ? place(text, style) : splitTextChild(text, style);
}

/// Moves the last word or ideograph to the next line, which would otherwise begin with punctuation.
void Layout::takeLastDown(const Style& style) {
  Node* last = label_.children().back();
  const std::string text = last->text();
  size_t cut = 0;
  char32_t before = 0;
  for (size_t at = 0; at < text.size();) {
    const Character next = nextCharacter(std::string_view(text).substr(at));
    if (at > 0 && mayEndLine(before, next.code)) cut = at;
    at += next.length;
    before = next.code;
  }
  if (cut == 0 && last->position().x == 0) return;
  cursor_.x = last->position().x;
  last->removeFromParent();
  const Style own = placed_;
  place(text.substr(0, cut), own);
  startLine(style);
  place(text.substr(text[cut] == ' ' ? cut + 1 : cut), own);
}

void Layout::splitTextChild(std::string_view text, const Style& style) {
  for (size_t end; (end = lineLength(text, style)) < text.size();) {
    place(text.substr(0, end), style);
    startLine(style);
    text.remove_prefix(text[end] == ' ' ? end + 1 : end);
  }
  place(text, style);
}

/// How many bytes of the text fit on the line. A word too long for an empty line is split.
size_t Layout::lineLength(std::string_view text, const Style& style) const {
  // ASCII is measured in the font of the plain text; all other characters are treated as square.
  constexpr float kMeasured = 20;
  const Font& font = Font::of(plain_.font, kMeasured);
  size_t end = 0, cut = 0;
  char32_t before = 0;
  for (float reach = cursor_.x; end < text.size();) {
    const Character next = nextCharacter(text.substr(end));
    if (end > 0 && mayEndLine(before, next.code)) cut = end;
    reach += style.size * (next.code < 0x80 ? font.width(text.substr(end, 1)) / kMeasured : 1);
    if (reach + 1 > box_.width && (end > 0 || cursor_.x > 0))
      return cut > 0 || cursor_.x > 0 ? cut : end;
    end += next.length;
    before = next.code;
  }
  return end;
}

void Layout::place(std::string_view text, const Style& style) {
  tallest_ = std::max(tallest_, style.size);
  // Text that is too wide for one picture is split between words: letters are drawn a little
  // narrower than they are measured, and there nobody notices the gap.
  const bool fits = Font::of(style.font, style.size).width(text) <= Label::kLargest;
  while (!text.empty()) {
    const size_t end = fits ? text.size() : wordLength(text);
    auto* piece = LabelRichTextChild::create(text.substr(0, end), style);
    piece->setPosition(cursor_.x, box_.height - cursor_.y);
    label_.addChild(piece);
    cursor_.x += piece->contentSize().width;
    placed_ = style;
    text.remove_prefix(end);
  }
}

}  // namespace

bool LabelRichText::init(std::string_view text, std::string_view font, float size, Size box,
                         float lineSpacing) {
  font_ = font;
  fontSize_ = size;
  box_ = box;
  lineSpacing_ = lineSpacing;
  setText(text);
  return true;
}

void LabelRichText::setText(std::string_view text) {
  text_ = text;
  layOut();
}

void LabelRichText::setRoom(float height) {
  if (height == room_) return;
  room_ = height;
  layOut();
}

void LabelRichText::layOut() {
  float size = fontSize_;
  breakLines(size);
  while (room_ > 0 && contentSize().height > room_ && size > 1) breakLines(--size);
  shift_ = {};
  align();
}

void LabelRichText::breakLines(float size) {
  removeAllChildren();
  const Style plain{font_, size};
  const float scale = size / fontSize_;
  Layout layout(*this, plain, box_, lineSpacing_ * scale, scale);
  layout.parseRichText(text_);
  setContentSize(layout.size());
}

void LabelRichText::execCallBack(const std::string& link) const {
  // The callback may remove the label.
  if (const Callback callback = callback_) callback(link);
}

void LabelRichText::setAlignmentCenter() {
  centred_ = true;
  align();
}

void LabelRichText::setVerticalAlignmentCenter() {
  centredVertically_ = true;
  align();
}

/// Moves the pieces, so that the label itself keeps its place.
void LabelRichText::align() {
  const Size own = contentSize();
  const Point shift{centred_ ? std::max(box_.width - own.width, 0.0f) / 2 : 0,
                    centredVertically_ ? (own.height - box_.height) / 2 : 0};
  for (Node* piece : children()) piece->setPosition(piece->position() + shift - shift_);
  shift_ = shift;
}

std::string withoutMarkup(std::string text) {
  // Backwards, so that each brace is checked against the text that will follow it in the end.
  size_t kept = text.size();
  for (size_t at = text.size(); at-- > 0;) {
    text[--kept] = text[at];
    const std::string_view rest = std::string_view(text).substr(kept);
    if (rest.starts_with(kOpen) || rest.starts_with(kClose.substr(0, 4))) ++kept;
  }
  // "<" would begin a tag in a section, and can't be escaped outside of one: use a lookalike.
  return StringEx::replace_all(text.erase(0, kept), "<", "‹");
}

}  // namespace kelvara

#include "ui/LabelRichText.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Host.h"
#include "base/Xml.h"
#include "engine/Font.h"
#include "engine/Label.h"
#include "ui/Looks.h"

namespace kelvara {

namespace {

constexpr std::string_view kOpen = "{qx", kClose = "{/qx}";

enum class Link { None, Web, Card, Inscription };

struct Style {
  std::string font;
  float size;
  Colour colour = kWhite;
  Link type = Link::None;
  std::string link = {};
};

/// A run of text on one line. A link answers as soon as it is touched.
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

  bool onTouchBegan(const Touch& touch) override {
    if (!isHit(touch.location)) return false;
    if (type_ != Link::Web) {
      if (auto* label = dynamic_cast<LabelRichText*>(parent())) label->execCallBack(link_);
    } else if (link_.starts_with("http://") || link_.starts_with("https://")) {
      Host::instance().openUrl(link_);
    }
    return true;
  }

 private:
  Link type_ = Link::None;
  std::string link_;
};

/// Lays the pieces out from the top of a box.
class Layout {
 public:
  Layout(Node& label, const Style& plain, Size box, float lineSpacing)
      : label_(label), plain_(plain), box_(box), lineSpacing_(lineSpacing) {}

  void parseRichText(std::string_view text);
  Size size() const {
    return cursor_.y > 0 ? Size{box_.width, cursor_.y + plain_.size} : Size{cursor_.x, plain_.size};
  }

 private:
  void parseSection(std::string_view section);
  void add(std::string_view text, const Style& style);
  void split(std::string_view text, const Style& style);
  void place(std::string_view text, const Style& style);
  void startLine(const Style& style) { cursor_ = {0, cursor_.y + style.size + lineSpacing_}; }

  Node& label_;
  const Style& plain_;
  const Size box_;
  const float lineSpacing_;
  Point cursor_;  // from the box's top left corner, y down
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
  // Only its brackets keep a section from being XML, and the mixed quotes of careless authors.
  std::string xml(section);
  xml.front() = '<';
  xml.replace(xml.size() - kClose.size(), kClose.size(), "</qx>");
  const size_t end = xml.find('}');
  if (end == xml.npos) return;
  xml[end] = '>';
  std::replace(xml.begin(), xml.begin() + static_cast<std::ptrdiff_t>(end), '\'', '"');

  pugi::xml_document document;
  if (!document.load_string(xml.c_str(), pugi::parse_default | pugi::parse_ws_pcdata)) return;
  const XmlElement element = document.document_element();
  const std::string text = element.text();
  const int size = element.number("size");
  Style style{element.text("font", plain_.font.c_str()),
              size > 0 ? static_cast<float>(size) : std::floor(plain_.size),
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
  if (text.empty() || box_.width < style.size) return;
  const float width = Font::of(style.font, style.size).width(text);
  if (cursor_.x + width <= box_.width && text.find('\n') == text.npos) {
    place(text, style);
  } else {
    split(text, style);
  }
}

void Layout::split(std::string_view text, const Style& style) {
  const Font& font = Font::of(style.font, style.size);
  const float width = box_.width - 1;
  if (cursor_.x > 0) {
    // Two spaces stand for what is on the line already: the first word can part from it.
    const std::string_view kBefore = "  ";
    const std::string line = std::string(kBefore) + std::string(text);
    const float room = width - cursor_.x + font.width(kBefore);
    const size_t end = font.wrap(line, room).front().size();
    const size_t taken = end - std::min(end, kBefore.size());
    place(text.substr(0, taken), style);
    text.remove_prefix(taken);
    if (text.starts_with(' ') || text.starts_with('\n')) text.remove_prefix(1);
    startLine(style);
  }
  bool first = true;
  for (const std::string_view line : font.wrap(text, width)) {
    if (!std::exchange(first, false)) startLine(style);
    place(line, style);
  }
}

void Layout::place(std::string_view text, const Style& style) {
  if (text.empty()) return;
  auto* piece = LabelRichTextChild::create(text, style);
  piece->setPosition(cursor_.x, box_.height - cursor_.y);
  label_.addChild(piece);
  cursor_.x += piece->contentSize().width;
}

}  // namespace

bool LabelRichText::init(std::string_view text, std::string_view font, float size, Size box,
                         float lineSpacing) {
  text_ = text;
  box_ = box;
  const Style plain{std::string(font), size};
  Layout layout(*this, plain, box, lineSpacing);
  layout.parseRichText(text_);
  setContentSize(layout.size());
  return true;
}

void LabelRichText::execCallBack(const std::string& link) const {
  // It may remove the label.
  if (const Callback callback = callback_) callback(link);
}

void LabelRichText::setAlignmentCenter() {
  const float room = box_.width - contentSize().width;
  if (room > 0) setPositionX(position().x + room / 2);
}

void LabelRichText::setVerticalAlignmentCenter() {
  setPositionY(position().y - (box_.height - contentSize().height) / 2);
}

std::string withoutMarkup(std::string text) {
  for (const std::string_view tag : {kOpen, kClose.substr(0, 4)})
    for (size_t at; (at = text.find(tag)) != text.npos;) text.erase(at, 1);
  return text;
}

}  // namespace kelvara

#include "app/Paragraphs.h"

#include "config/TextStrings.h"
#include "engine/Font.h"

namespace kelvara {

namespace {

constexpr float kGap = 10, kMiddle = 260;
constexpr float kBannerWidth = 282, kBannerMargins = 40;

constexpr Element kBanner = picture("UI/Common/img_txtBg282x35.png", {}).anchor({0.5f, 0});
constexpr float kHeadingSize = 28;
constexpr Element kHeading =
    text("", kHeadingSize, {}).fit({480, 36}).centred().colour({254, 198, 2});

}  // namespace

Paragraphs::Paragraphs(CellList* list) : list_(list), sheet_(Node::create()) {
  list_->addChild(sheet_);
}

Node* Paragraphs::add(Element element, std::string_view text) {
  const Point place = element.properties.place;
  Elements built(list_->touchPriority() + 1);
  built.build(sheet_, element.id(0).at({place.x, -place.y}));
  built.setText(0, text);
  return built[0];
}

float Paragraphs::heading(std::string_view text, float depth) {
  const float height = Font::of(TextStrings::getFontName(), kHeadingSize).lineHeight();
  Node* banner = add(kBanner.at({kMiddle, depth}));
  const Node* title = add(kHeading.at({kMiddle, depth - height / 2}), text);
  banner->setScaleX((title->contentSize().width + kBannerMargins) / kBannerWidth);
  return height;
}

float Paragraphs::contents(const XmlElement& parent, float width, float depth) {
  for (const XmlElement& row : parent.children("Content")) {
    const float size = textSize(row.decimal("size"));
    const std::string paragraph = row.text("text");
    const auto lines = Font::of(TextStrings::getFontName(), size).wrap(paragraph, width);
    // Line by line, since an agreement may be taller than the picture of a single text can be.
    for (const std::string_view line : lines)
      depth += add(text("", size, {2, depth}).anchor({0, 1}), line)->contentSize().height;
    depth += kGap;
  }
  return depth;
}

void Paragraphs::finish(float depth) {
  list_->setContentHeight(depth);
  sheet_->setPositionY(list_->contentSize().height);
}

}  // namespace kelvara

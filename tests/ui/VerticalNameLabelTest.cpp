#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/engine/Samples.h"
#include "ui/kit/VerticalNameLabel.h"

namespace kelvara {
namespace {

using testing::ElementsAre;

TEST(VerticalNameLabel, WritesFromTopToBottom) {
  Samples files;
  const auto heights = [](int style, std::string_view text, Size size) {
    const Node* label = VerticalNameLabel::create(style, text, "fonts/name.fnt");
    EXPECT_EQ(label->contentSize(), size) << text;
    std::vector<std::pair<std::string, float>> lines;
    for (const Node* line : label->children()) {
      lines.emplace_back(line->text(), line->position().y);
    }
    return lines;
  };
  using Line = std::pair<std::string, float>;
  EXPECT_THAT(heights(0, "aЖ", {48, 150}), ElementsAre(Line("a", 125), Line("Ж", 50)));
  EXPECT_THAT(heights(0, "a牌c牌", {48, 200}),
              ElementsAre(Line("a", 175), Line("牌", 125), Line("c", 75), Line("牌", 25)));
  EXPECT_THAT(heights(1, "a牌c", {72, 72}), ElementsAre(Line("a牌", 56), Line("c", 20)));
  EXPECT_THAT(heights(1, "Élan", {72, 72}), ElementsAre(Line("Élan", 36)));
}

TEST(VerticalNameLabel, WritesALongWordAsLargeAsAShortOne) {
  Samples files;
  const auto scale = [](std::string_view word) {
    return VerticalNameLabel::create(VerticalNameLabel::Block, word, "fonts/name.fnt")
        ->children()
        .front()
        ->scaleX();
  };
  EXPECT_EQ(scale("STRATEGIES"), scale("DECK"));
}

}  // namespace
}  // namespace kelvara

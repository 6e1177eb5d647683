#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Host.h"
#include "engine/Font.h"
#include "engine/Stage.h"
#include "ui/LabelRichText.h"
#include "ui/Looks.h"

namespace kelvara {
namespace {

using testing::ElementsAre;

std::vector<std::string> piecesOf(const Node* label) {
  std::vector<std::string> texts;
  for (const Node* piece : label->children()) texts.push_back(piece->text());
  return texts;
}

std::vector<std::string> pieces(std::string_view text, float width = 600) {
  return piecesOf(LabelRichText::create(text, "", 24, {width, 100}));
}

TEST(LabelRichText, SectionsHaveTheirOwnLooks) {
  const Node* label =
      LabelRichText::create("ab{qx color='249191000' size=\"30\"}cd{/qx}ef", "", 24, {600, 100});
  ASSERT_THAT(piecesOf(label), ElementsAre("ab", "cd", "ef"));
  const Node *ab = label->children()[0], *cd = label->children()[1], *ef = label->children()[2];
  EXPECT_EQ(ab->colour(), kWhite);
  EXPECT_EQ(cd->colour(), kGold);
  EXPECT_EQ(ef->colour(), kWhite);
  EXPECT_EQ(cd->position(), (Point{Font::of("", 24).width("ab"), 100}));
  EXPECT_EQ(ef->position().x, cd->position().x + Font::of("", 30).width("cd"));
  EXPECT_EQ(label->contentSize(), (Size{ef->position().x + ef->contentSize().width, 24}));
}

TEST(LabelRichText, BrokenMarkupCostsNoMoreThanItsSection) {
  EXPECT_THAT(pieces("a{qx}b"), ElementsAre("a", "{qx}b"));
  EXPECT_THAT(pieces("a{qx color=1}b{/qx}c"), ElementsAre("a", "c"));
  EXPECT_THAT(pieces("a{qx}1 < 2{/qx}c"), ElementsAre("a", "c"));
  EXPECT_THAT(pieces("a{qx b{/qx}c"), ElementsAre("a", "c"));
  EXPECT_THAT(pieces("a{qx}{/qx}c{/qx}"), ElementsAre("a", "c{/qx}"));
  EXPECT_THAT(pieces("a{qx} {/qx}{qx}&lt;{/qx}"), ElementsAre("a", " ", "<"));
  EXPECT_THAT(pieces("it's{qx font='x\"}hers & Tom's{/qx}"), ElementsAre("it's", "hers & Tom's"));
  EXPECT_THAT(pieces(""), ElementsAre());
  EXPECT_THAT(pieces("abc", 23), ElementsAre());
}

TEST(LabelRichText, BreaksLinesBetweenWords) {
  const Font& font = Font::of("", 24);
  const auto lines = [&](std::string_view text, std::string_view widest) {
    return pieces(text, font.width(widest) + 1.5f);
  };
  EXPECT_THAT(lines("the red fox", "the red"), ElementsAre("the red", "fox"));
  EXPECT_THAT(lines("the {qx}red fox{/qx} ran", "the red"),
              ElementsAre("the ", "red", "fox", " ran"));
  EXPECT_THAT(lines("the {qx}ready{/qx} fox", "the red"), ElementsAre("the ", "ready", "fox"));
  EXPECT_THAT(lines("a {qx}wwwwww{/qx}", "wwww"), ElementsAre("a ", "wwww", "ww"));
  // Ideographs part anywhere; one that is wider than the line stands alone.
  EXPECT_THAT(lines("一{qx}二三四{/qx}五", "一二"), ElementsAre("一", "二", "三四", "五"));
  EXPECT_THAT(pieces("一二", 24), ElementsAre("一", "二"));
  EXPECT_THAT(pieces("a\n\nb\xE4"), ElementsAre("a", "b\xE4"));

  const float width = font.width("the red") + 1.5f;
  const Node* label = LabelRichText::create("the red fox", "", 24, {width, 90}, 3);
  EXPECT_EQ(label->children()[1]->position(), (Point{0, 90 - 27}));
  EXPECT_EQ(label->contentSize(), (Size{width, 27 + 24}));
}

struct Browser : Host {
  void openUrl(std::string_view address) override { opened += address; }
  std::string opened;
};

TEST(LabelRichText, LinksAnswerATouch) {
  Installed<Host, Browser> browser;
  Stage stage;
  const auto tap = [&](std::string_view section) {
    std::string touched;
    auto* label = stage.show(LabelRichText::create(section, "", 24, {600, 100}));
    label->setPosition(10, 500);
    label->setCallback([&](const std::string& link) { touched += link; });
    EXPECT_TRUE(stage.tap(label->children().back()));
    label->removeFromParent();
    return touched + std::exchange(browser->opened, "");
  };
  EXPECT_EQ(tap("see {qx link='1'}https://example.org{/qx}"), "https://example.org");
  EXPECT_EQ(tap("{qx card='1005'}Rowan{/qx}"), "1005");
  EXPECT_EQ(tap("{qx inscription='7'}Fire{/qx}"), "7");
  EXPECT_EQ(tap("{qx link='1'}file:///etc/passwd{/qx}"), "");
  EXPECT_EQ(tap("{qx}Rowan{/qx}"), "");
}

TEST(LabelRichText, NamesCannotWriteMarkup) {
  EXPECT_EQ(withoutMarkup("{qx link='1'}x{/qx}"), "qx link='1'}x/qx}");
  EXPECT_EQ(withoutMarkup("{{qxqx{/{qx{a}"), "qxqx/qx{a}");
}

TEST(LabelRichText, LiesInTheMiddleOfItsBox) {
  auto* label = LabelRichText::create("abc", "", 20, {300, 80});
  label->setPosition(10, 10);
  label->setAlignmentCenter();
  label->setVerticalAlignmentCenter();
  const Node* piece = label->children()[0];
  const float middle = label->position().x + piece->contentSize().width / 2;
  EXPECT_FLOAT_EQ(middle, 10 + 150);
  EXPECT_EQ(label->position().y + piece->position().y - 20 / 2, 10 + 40);
}

}  // namespace
}  // namespace kelvara

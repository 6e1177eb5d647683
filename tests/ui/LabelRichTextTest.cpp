#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Font.h"
#include "tests/game/GameStage.h"
#include "tests/ui/Browser.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/LabelRichText.h"
#include "ui/kit/Looks.h"
#include "ui/scene/UICommon.h"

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
  EXPECT_THAT(pieces("a{qx color=1}b{/qx}c"), ElementsAre("a", "b", "c"));
  EXPECT_THAT(pieces("a{qx}1 < 2{/qx}c"), ElementsAre("a", "1 < 2", "c"));
  EXPECT_THAT(pieces("a{qx}<b>1</b> 2{/qx}c"), ElementsAre("a", "<b>1</b> 2", "c"));
  EXPECT_THAT(pieces("a{qx b{/qx}c"), ElementsAre("a", "{qx b{/qx}", "c"));
  EXPECT_THAT(pieces("a{qx}{/qx}c{/qx}"), ElementsAre("a", "c{/qx}"));
  EXPECT_THAT(pieces("a{qx} {/qx}{qx}&lt;{/qx}"), ElementsAre("a", " ", "<"));
  EXPECT_THAT(pieces("it's{qx font='x\"}hers & Tom's{/qx}"), ElementsAre("it's", "hers & Tom's"));
  EXPECT_THAT(pieces(""), ElementsAre());
  EXPECT_THAT(pieces("abc", 23), ElementsAre());
}

TEST(LabelRichText, BreaksLinesWhereTheyAreFull) {
  // An ideograph is as wide as the font is high, and a line keeps a point free.
  EXPECT_THAT(pieces("一{qx}二三四{/qx}五", 49), ElementsAre("一", "二", "三四", "五"));
  EXPECT_THAT(pieces("一二三", 48.5f), ElementsAre("一", "二", "三"));
  EXPECT_THAT(pieces("一二{qx}三四{/qx}", 48.5f), ElementsAre("一二", "三四"));
  EXPECT_THAT(pieces("一二", 24), ElementsAre("一", "二"));  // wider than its line
  const float w = Font::of("", 20).width("w") * 24 / 20;
  EXPECT_THAT(pieces("w{qx}wwwwww{/qx}", 4.5f * w), ElementsAre("w", "wwww", "ww"));
  EXPECT_THAT(pieces("w wwww wwwwww", 4.5f * w), ElementsAre("w", "wwww", "wwww", "ww"));
  EXPECT_THAT(pieces("ww {qx}www w{/qx}", 5.2f * w), ElementsAre("ww ", "www w"));
  // No line begins with a full stop or a comma.
  EXPECT_THAT(pieces("一二三。四", 73), ElementsAre("一二", "三。四"));
  EXPECT_THAT(pieces("一二{qx}三{/qx}，四五", 73), ElementsAre("一二", "三", "，四", "五"));
  EXPECT_THAT(pieces("一二三{qx}！{/qx}四", 73), ElementsAre("一二", "三", "！", "四"));
  EXPECT_THAT(pieces("a\n\nb\xE4"), ElementsAre("a", "b\xE4"));

  const Node* label = LabelRichText::create("一二三\n四", "", 24, {49, 90}, 3);
  ASSERT_THAT(piecesOf(label), ElementsAre("一二", "三", "四"));
  EXPECT_EQ(label->children()[1]->position(), (Point{0, 90 - 27}));
  EXPECT_EQ(label->contentSize(), (Size{49, 2 * 27 + 24}));
}

TEST(LabelRichText, WhatFollowsALargerWordLiesBelowIt) {
  const Node* label =
      LabelRichText::create("a{qx size='40'}b{/qx}\nc{qx size='50'}d{/qx}", "", 24, {200, 0});
  EXPECT_EQ(label->children()[2]->position(), (Point{0, -41}));
  EXPECT_EQ(label->contentSize().height, 41 + 50);
}

TEST(LabelRichText, ShowsALineThatIsWiderThanAPicture) {
  const std::string line(600, 'w');
  const Node* label = LabelRichText::create(line, "", 24, {20'000, 24});
  EXPECT_EQ(label->contentSize().height, 24);
  std::string shown;
  for (const Node* piece : label->children()) {
    EXPECT_EQ(piece->position().x, Font::of("", 24).width(shown));
    EXPECT_LE(piece->contentSize().width, Label::kLargest);
    shown += piece->text();
  }
  EXPECT_EQ(shown, line);
}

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

TEST(LabelRichText, LinksInPopupsAnswerLikeButtons) {
  Installed<Host, Browser> browser;
  GameStage game(Stage::With);
  const std::string address = "https://example.org";
  Elements popup(touch::kPopup);
  popup.build(
      &game.scene(),
      table(mask(0), list(1, {100, 300}, {400, 200}).holding(richText(2, 24, {0, 0}, {400, 30}))));
  popup.setText(2, "{qx link='1'}" + address + "{/qx}");
  game.stage.drag({150, 315}, {150, 400});
  EXPECT_EQ(browser->opened, "") << "a drag scrolls the list and opens no link";
  EXPECT_TRUE(game.stage.tap(address));
  EXPECT_EQ(std::exchange(browser->opened, ""), address);
  popup.clear();

  UICommon::tell("See {qx link='1'}" + address + "{/qx}");
  game.stage.run(1);
  EXPECT_TRUE(game.stage.tap(address));
  EXPECT_EQ(browser->opened, address);
}

TEST(LabelRichText, ANoticeStaysInItsBox) {
  Installed<Host, Browser> browser;
  GameStage game(Stage::With);
  Elements notice;
  notice.build(&game.scene(), frame("UI/Common/img_cntBg9Slc.png", kCentre, {440, 360})
                                  .holding(richText(0, 24, {20, 20}, {400, 320})));
  notice.setText(0,
                 "Meet {qx card='1005' color='249191000'}Rowan the Warden{/qx} at "
                 "{qx link='1' color='000190240'}https://example.org/ford{/qx}, "
                 "{qx size='32' color='255051000'}today{/qx}! He is "
                 "unbelievablyextraordinarilyincomprehensiblystrong. "
                 "每张牌都有自己的故事，每个故事都有自己的英雄。 {qx size='9'}Never closed");
  game.photograph("rich-text");
  for (const Node* piece : notice[0]->children()) {
    const Rect box = piece->boundingBox();
    EXPECT_TRUE(box.x + box.width <= 400 && box.y >= 0) << piece->text();
  }
  EXPECT_TRUE(game.stage.tap("https://example.org/ford"));
  EXPECT_EQ(browser->opened, "https://example.org/ford");
}

TEST(LabelRichText, ALongMessageEndsAboveTheButtons) {
  Installed<Host, Browser> browser;
  GameStage game;
  const std::string address = "https://example.org";
  std::string text = "The harbour is closed";
  for (int line = 0; line < 12; ++line) text += "\nfrom nine to ten,";
  text += "\nsee {qx size='32' link='1'}" + address + "{/qx}";
  for (const bool asks : {false, true}) {
    asks ? UICommon::ask(text, nullptr, [] {}) : UICommon::tell(text);
    game.stage.run(1);
    const Node* title = game.stage.find(str("MESSAGEBOX_TIP_WORD"));
    const Node* link = game.stage.find(address);
    ASSERT_TRUE(title && link);
    const Rect first = link->parent()->children().front()->worldBox();
    EXPECT_LE(first.y + first.height, title->worldBox().y);
    const Rect panel = title->parent()->worldBox();
    const Node* confirm = game.stage.find(str("CONFIRM"));
    const Rect button = confirm ? confirm->parent()->worldBox() : Rect{};
    EXPECT_GE(link->worldBox().y, std::max(panel.y, button.y + button.height));
    EXPECT_TRUE(game.stage.tap(link));
    EXPECT_EQ(std::exchange(browser->opened, ""), address);
    EXPECT_TRUE(game.answer(address, asks ? "CONFIRM" : nullptr));
  }
}

TEST(LabelRichText, NamesCannotWriteMarkup) {
  EXPECT_EQ(withoutMarkup("{qx link='1'}x{/qx}"), "qx link='1'}x/qx}");
  EXPECT_EQ(withoutMarkup("{{qxqx{/{qx{a}"), "qxqx/qx{a}");
  EXPECT_THAT(pieces("{qx}" + withoutMarkup("<3 Ada") + "{/qx}!"), ElementsAre("‹3 Ada", "!"));
  // This would take minutes if the search started over after each brace that it removes.
  EXPECT_EQ(withoutMarkup(std::string(1'000'000, '{') + "qx"), "qx");
}

TEST(LabelRichText, LiesInTheMiddleOfItsBox) {
  auto* label = LabelRichText::create("abc", "", 20, {300, 80});
  label->setPosition(10, 10);
  label->setAlignmentCenter();
  label->setVerticalAlignmentCenter();
  for (const char* text : {"abc", "one{qx}more{/qx}"}) {
    label->setText(text);
    const Rect first = label->children().front()->worldBox();
    const Rect last = label->children().back()->worldBox();
    EXPECT_FLOAT_EQ((first.x + last.x + last.width) / 2, 10 + 150);
    EXPECT_EQ(first.y + first.height - 20 / 2, 10 + 40);
  }
  EXPECT_EQ(label->position(), (Point{10, 10}));
}

}  // namespace
}  // namespace kelvara

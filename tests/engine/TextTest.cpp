// Labels in TrueType and in painted fonts.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Font.h"
#include "engine/FontLabel.h"
#include "engine/Label.h"
#include "engine/Stage.h"
#include "tests/engine/Samples.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// How many pixels of an area are covered by letters, going by their alpha.
int inked(const Picture& picture, int left, int top, int width, int height) {
  int count = 0;
  for (int y = top; y < top + height; ++y)
    for (int x = left; x < left + width; ++x) count += picture.at(x, y)[3] > 60;
  return count;
}

TEST(Font, AWidthIsThatOfItsParts) {
  const Font& font = Font::of("", 24);
  EXPECT_EQ(font.width("AVATAR"), font.width("AVA") + font.width("TAR"));
  EXPECT_EQ(font.width(""), 0);
  EXPECT_EQ(&Font::of("", 24.2f), &font);
  EXPECT_GT(Font::of("", 48).width("W"), font.width("W") * 1.8f);
}

TEST(Font, OnlySoManyStayOpen) {
  const auto descriptors = [] {
    return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {});
  };
  const Stage stage;
  Font::purge();
  const auto before = descriptors();
  const float width = Font::of("", 24).width("W");
  for (int i = 0; i < 200; ++i) EXPECT_EQ(Font::of(std::to_string(i), 24).width("W"), width);
  EXPECT_EQ(descriptors(), before + 1) << "unknown names share the default font";

  const Font* inUse = &Font::of("", 24);
  for (float size = 1; size < 200; ++size) {
    Font::of("", size).width("W");
    ASSERT_EQ(&Font::of("", 24), inUse);
  }
  EXPECT_LT(descriptors(), before + 100);
}

TEST(Font, KnowsTheScriptsOfPlayers) {
  const Font& font = Font::of("", 24);
  const auto looks = [&](std::string_view text) {
    Picture picture(40, 32);
    font.write(picture, 2, 2, text);
    return picture.rgba;
  };
  for (const char* letter : {"a", "é", "Ж", "Ω", "每", "あ", "한", "م", "ש"})
    EXPECT_NE(looks(letter), looks("\xEE\x80\x80")) << letter << " is drawn as a missing character";
}

TEST(Font, TheGamesOwnDefaultStandsInForThoseOfTheSystem) {
  Samples samples;
  const float before = Font::of("", 24).width("W");
  const char* file = "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf";
  std::filesystem::create_directory(samples.path("fonts"));
  std::filesystem::copy(file, samples.path("fonts/default.ttf"));
  purgeCaches();
  samples.files->purge();
  EXPECT_EQ(Font::of("", 24).width("W"), Font::of(file, 24).width("W"));
  EXPECT_NE(Font::of("", 24).width("W"), before);
}

TEST(Font, WrapsAtSpacesAndBetweenIdeographs) {
  const Font& font = Font::of("", 20);
  const auto wrap = [&](std::string_view text, std::string_view widest) {
    return font.wrap(text, font.width(widest) + 0.5f);
  };
  EXPECT_THAT(wrap("the red fox", "the red"), ElementsAre("the red", "fox"));
  EXPECT_THAT(wrap("the red  fox", "the "), ElementsAre("the", "red ", "fox"));
  EXPECT_THAT(wrap("每张牌都有", "每张"), ElementsAre("每张", "牌都", "有"));
  EXPECT_THAT(wrap("ab 每张", "ab 每"), ElementsAre("ab 每", "张"));
  EXPECT_THAT(wrap("每张牌。都有", "每张牌"), ElementsAre("每张", "牌。都", "有"));
  EXPECT_THAT(wrap("每张牌！）都", "每张牌！"), ElementsAre("每张", "牌！）都"));
  EXPECT_THAT(wrap("wwwww", "ww"), ElementsAre("ww", "ww", "w"));
  EXPECT_THAT(wrap("a\n\nb\n", "wwww"), ElementsAre("a", "", "b", ""));
  EXPECT_THAT(font.wrap("as long as you like", 0), ElementsAre("as long as you like"));
  EXPECT_THAT(font.wrap("abc", 1), ElementsAre("a", "b", "c"));
  EXPECT_THAT(font.wrap("", 50), ElementsAre(""));
}

TEST(Font, ReadsBrokenTextToItsEnd) {
  const Font& font = Font::of("", 20);
  for (const std::string broken : {"\xE6\xAF", "\xFF", "\x80", "\xC0\xAF", "\xF4\x90\x80\x80"}) {
    EXPECT_EQ(font.width(broken), font.width("\uFFFD") * static_cast<float>(broken.size()));
    Picture picture(120, 30);
    font.write(picture, 0, 0, broken + "z");
    EXPECT_GT(inked(picture, 0, 0, 120, 30), 20) << "what follows is still written";
  }
}

TEST(Label, HasItsSizeAfterEveryChange) {
  Label* label = Label::create("One", "", 20);
  const Size one = label->contentSize();
  EXPECT_EQ(one.height, 24);
  label->setText("One One One");
  EXPECT_GT(label->contentSize().width, one.width * 2);
  label->setBox({one.width + 5, 0});
  EXPECT_EQ(label->contentSize(), (Size{one.width + 5, 72}));
  label->setFontSize(10);
  EXPECT_EQ(label->contentSize().height, 24);
  label->setBox({200, 100});
  EXPECT_EQ(label->contentSize(), (Size{200, 100}));
  label->setBox({});
  label->setText("");
  EXPECT_EQ(label->contentSize().width, 0);
}

TEST(Label, ShrinksToItsRoomAndBackAgain) {
  Label* label = Label::create("One", "", 20);
  const Size one = label->contentSize();
  for (const float height : {0.0f, 48.0f}) {
    label->setRoom({one.width * 2, height});
    label->setText("One One One");
    EXPECT_LE(label->contentSize().width, one.width * 2);
    EXPECT_EQ(label->contentSize().height > 24, height > 24)
        << "the text wraps only where there is room for two lines";
    label->setText("OneOneOne");
    EXPECT_LE(label->contentSize().height, 24) << "a word stays whole";
    label->setText("WWWWWWWWWWWWWWWW");
    EXPECT_LE(label->contentSize().width, one.width * 2);
    EXPECT_EQ(label->contentSize().height > 24, height > 24)
        << "a word that would be too small to read is broken where there is room";
    label->setText("One");
    EXPECT_EQ(label->contentSize(), one);
  }
}

TEST(Label, WritesLinesSmallerThatAreTooManyForItsBox) {
  Label* label = Label::create("One\nOne", "", 20, {100, 48}, AlignX::Left);
  const float end = label->end();
  label->setText("One\nOne\nOne");
  EXPECT_LT(label->end(), end);
  label->setText("One");
  EXPECT_EQ(label->end(), end);
}

TEST(Label, ABrokenFontFileIsSaidAndTheDefaultOneUsed) {
  Samples samples;
  samples.write("bad.ttf", "no font at all");
  const float width = Label::create("Hello", "", 20)->contentSize().width;
  EXPECT_EQ(Label::create("Hello", "bad.ttf", 20)->contentSize().width, width);
  EXPECT_EQ(Label::create("Hello!", "bad.ttf", 20)->contentSize().height, 24);
  EXPECT_THAT(samples.log->lines, ElementsAre(HasSubstr("bad.ttf")));
  EXPECT_EQ(Label::create("Hello", "unknown.ttf", 20)->contentSize().width, width);
}

TEST(Label, AlignsWithinItsBoxAndCastsAShadow) {
  Stage stage(Stage::With);
  Label* label = stage.show(Label::create("I", "", 40, {100, 100}));
  label->setAnchorPoint(0, 1);
  label->setPosition(0, 960);
  const auto screen = [&] {
    Picture picture = stage.screen();
    for (int y = 0; y < 100; ++y)
      for (int x = 0; x < 100; ++x) picture.at(x, y)[3] = picture.at(x, y)[0];
    return picture;
  };
  Picture picture = screen();
  EXPECT_GT(inked(picture, 40, 0, 20, 50), 50);
  EXPECT_EQ(inked(picture, 0, 0, 35, 100), 0);
  label->setAlignment(AlignX::Right, AlignY::Bottom);
  picture = screen();
  EXPECT_GT(inked(picture, 80, 50, 20, 50), 50);
  EXPECT_EQ(inked(picture, 0, 0, 100, 50), 0);
  const int plain = inked(picture, 0, 0, 100, 100);
  label->setShadow(1, 3, {200, 0, 0});
  EXPECT_GT(inked(screen(), 0, 0, 110, 110), plain * 5 / 4);
}

class FontLabelTest : public testing::Test {
 protected:
  FontLabelTest() {
    Picture picture(40, 20);
    std::ranges::fill(picture.rgba, 255);
    samples.write("letters.png", encodePicture(picture));
    samples.write("letters.fnt",
                  "info face=\"Two #1 Letters\" size=20 charset=\"\" padding=0,0,0,0\r\n"
                  "common lineHeight=20 base=16 pages=1\r\n"
                  "page id=0 file=\"letters.png\"\r\n"
                  "chars count=2\r\n"
                  "char id=65   x=0  y=0 width=20 height=20 xadvance=20 page=0\r\n"
                  "char id=66   x=20 y=0 width=10 height=10 xoffset=1 yoffset=10 xadvance=12\r\n"
                  "kerning first=66 second=65 amount=-3\r\n");
  }
  Samples samples;
};

TEST_F(FontLabelTest, SkipsWhatTheFontLacks) {
  FontLabel* label = FontLabel::create("AB", "letters.fnt");
  EXPECT_EQ(label->contentSize(), (Size{32, 20}));
  label->setText("A每 B");
  EXPECT_EQ(label->contentSize(), (Size{32, 20}));
  label->setText("A\nBBB");
  EXPECT_EQ(label->contentSize(), (Size{36, 40}));
  label->setText("");
  EXPECT_EQ(label->contentSize(), Size());
}

TEST_F(FontLabelTest, PutsEachGlyphWhereTheFileSays) {
  Stage stage(Stage::With);
  FontLabel* label = stage.show(FontLabel::create("BA", "letters.fnt"));
  label->setAnchorPoint(0, 0);
  EXPECT_EQ(label->contentSize(), (Size{29, 20}));
  EXPECT_EQ(samples.colourAt(stage, 1, 5), kWhite);
  EXPECT_EQ(samples.colourAt(stage, 0, 5), kBlack);
  EXPECT_EQ(samples.colourAt(stage, 8, 15), kBlack);
  EXPECT_EQ(samples.colourAt(stage, 9, 15), kWhite);
}

TEST_F(FontLabelTest, ShrinksToItsRoomAndBackAgain) {
  Stage stage(Stage::With);
  FontLabel* label = stage.show(FontLabel::create("AA", "letters.fnt"));
  label->setAnchorPoint(0, 0);
  label->setRoom(20);
  EXPECT_EQ(label->contentSize(), (Size{20, 10}));
  EXPECT_EQ(samples.colourAt(stage, 19, 9), kWhite);
  EXPECT_EQ(samples.colourAt(stage, 19, 11), kBlack);
  label->setText("A");
  EXPECT_EQ(label->contentSize(), (Size{20, 20}));
}

TEST_F(FontLabelTest, AMissingOrBrokenFontShowsNothing) {
  samples.write("bad.fnt", "info\ncommon lineHeight=20\nchar id=65 width=9\nchar id=B");
  for (const char* file : {"bad.fnt", "missing.fnt"}) {
    samples.log->lines.clear();
    EXPECT_EQ(FontLabel::create("AB", file)->contentSize().width, 0);
    EXPECT_EQ(FontLabel::create("AB", file)->text(), "AB");
    EXPECT_THAT(samples.log->lines, ElementsAre(HasSubstr(file)));
  }
}

}  // namespace
}  // namespace kelvara

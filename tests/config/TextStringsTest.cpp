#include <gtest/gtest.h>

#include "TestFiles.h"
#include "base/Surroundings.h"
#include "config/TextStrings.h"

namespace kelvara {
namespace {

struct Language : Surroundings {
  int32_t language() const override { return chosen; }
  int32_t chosen = 0;
};

TEST(TextStringsTest, SpeaksTheLanguageOfTheSettings) {
  TestFiles files{{
      {"fonts/TextStrings.xml", R"(<Any><strings key="GO" string="Go"/>
        <strings key="GO" string="late"/><strings key="NO" string="No"/>
        <strings key="BLANK" string=""/><other key="X" string="x"/></Any>)"},
      {"fonts/TextStringsT.xml", R"(<Any><strings key="GO" string="early"/>
        <strings key="GO" string="Los"/><strings key="NEW" string="Neu"/></Any>)"},
      {"fonts/titlestrings.xml", R"(<Any><string key="tlt_a" value="Title"/></Any>)"},
      {"fonts/namestrings.xml", R"(<Any><string s="Wolf" t="Lupus"/></Any>)"},
  }};
  Installed<Surroundings, Language> surroundings;
  Installed<TextStrings> texts;
  EXPECT_EQ(TextStrings::getString("GO"), "");
  EXPECT_EQ(TextStrings::getName("Wolf"), "Wolf");

  const struct {
    int32_t language;
    const char *go, *font;
  } cases[] = {{1, "Los", "fonts/VrkFontT.ttf"},
               {0, "Go", "fonts/VrkFont.ttf"},
               {2, "Los", "fonts/VrkFont.ttf"}};
  for (const auto& c : cases) {
    surroundings->chosen = c.language;
    TextStrings::init();
    EXPECT_EQ(TextStrings::getString("GO"), c.go) << c.language;
    EXPECT_STREQ(TextStrings::getFontName(), c.font) << c.language;
    EXPECT_EQ(TextStrings::getString("NO"), "No")
        << "a text without a translation stays in the default language";
    EXPECT_EQ(TextStrings::getString("NEW") + TextStrings::getString("X"), "");
  }
  EXPECT_EQ(TextStrings::getTitle("tlt_a") + TextStrings::getTitle("tlt_b"), "Title");
  EXPECT_EQ(TextStrings::getName("Wolf") + TextStrings::getName("Bear"), "LupusBear");
}

}  // namespace
}  // namespace kelvara

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <clocale>
#include <cstdlib>

#include "base/Format.h"
#include "base/Json.h"
#include "base/Xml.h"
#include "tests/base/LogLines.h"
#include "tests/base/TempFolder.h"

namespace kelvara {
namespace {

struct Item {
  int64_t uid = 0;
  int32_t lucky = 7, skin = 7;
  std::vector<int16_t> turns;
  static bool json(auto& self, auto& io) {
    return io("uid", self.uid, "lucky"_kept, self.lucky, "skin"_orEmpty, self.skin,  //
              "turns", self.turns);
  }
  bool operator==(const Item&) const = default;
};

TEST(Json, ReadsWhatItWrites) {
  const Item item{1LL << 40, 2, 3, {4, 5}};
  const std::string text = createToJson(item);
  EXPECT_EQ(text, R"({"uid":1099511627776,"lucky":2,"skin":3,"turns":[4,5]})");
  Item back;
  EXPECT_TRUE(parseFromJson(back, text));
  EXPECT_EQ(back, item);
  EXPECT_EQ(createToJson(std::vector{0.5f, NAN, INFINITY}), "[0.5,0.0,0.0]");
}

TEST(Json, StopsAtWhatIsMissingOrOfAnotherType) {
  struct Case {
    const char* text;
    bool read;
    Item item;
  };
  const Case cases[] = {
      {R"({"uid":1,"turns":[]})", true, {1, 7, 0, {}}},
      {R"({"uid":1,"lucky":2})", false, {1, 2, 0, {}}},
      {R"({"uid":"1","turns":[]})", false, {}},
      {R"({"uid":1,"turns":[3,"x",4]})", false, {1, 7, 0, {3}}},
      {R"([1])", false, {}},
      {R"({"uid":1)", false, {}},
  };
  for (const Case& c : cases) {
    Item item;
    EXPECT_EQ(parseFromJson(item, std::string_view(c.text)), c.read) << c.text;
    EXPECT_EQ(item, c.item) << c.text;
  }
}

TEST(Json, NestingWithoutEndIsRefused) {
  Item item;
  EXPECT_FALSE(parseFromJson(item, std::string(1'000'000, '[')));
}

constexpr char kRow[] = R"(<a><!-- --><r id="0x1F" big="99999999999" low="-99999999999" no="x"
                           rate="1.5" name="n" on="true"/><s/><r id="-3tail"/></a>)";

void readsRows(XmlElement root) {
  int32_t id = 0, big = 0, low = 0, no = 5, missing = 6;
  float rate = 0;
  std::string name;
  bool on = false;
  const XmlElement row = root.child("r");
  row("id", id, "big", big, "low", low, "no", no, "rate", rate, "name", name, "on", on);
  row("id", id, "missing", missing);
  EXPECT_EQ(id, 31);
  EXPECT_EQ(big, INT32_MAX);
  EXPECT_EQ(low, INT32_MIN);
  EXPECT_EQ(no, 5);
  EXPECT_EQ(missing, 6);
  EXPECT_EQ(rate, 1.5f);
  EXPECT_EQ(name, "n");
  EXPECT_TRUE(on);

  std::vector<int32_t> ids;
  for (XmlElement each : root.children("r")) ids.push_back(each.number("id"));
  EXPECT_EQ(ids, (std::vector<int32_t>{31, -3}));
  int all = 0;
  for (XmlElement each : root.children()) all += each.name()[0] != '\0';
  EXPECT_EQ(all, 3);
}

TEST(Xml, TruthIsWhatEachLibraryMakesOfIt) {
  constexpr char kText[] = R"(<a number="2" word="yes"/>)";
  const auto truths = [](XmlElement element) {
    std::pair<bool, bool> read;
    element("number", read.first, "word", read.second);
    return read;
  };
  tinyxml2::XMLDocument tiny;
  tiny.Parse(kText);
  EXPECT_EQ(truths(tiny), std::pair(true, false));
  pugi::xml_document pugi;
  pugi.load_string(kText);
  EXPECT_EQ(truths(pugi.document_element()), std::pair(false, true));
}

TEST(Xml, ReadsAlikeThroughBothLibraries) {
  tinyxml2::XMLDocument tiny;
  ASSERT_EQ(tiny.Parse(kRow), tinyxml2::XML_SUCCESS);
  readsRows(tiny);
  pugi::xml_document pugi;
  ASSERT_TRUE(pugi.load_string(kRow));
  readsRows(pugi.child("a"));
}

TEST(Xml, AFractionHasAPointInEveryLocale) {
  const TempFolder folder;
  const std::string place = folder / "";
  folder.write("signs", "CHARMAP\n<U002C> /x2c\nEND CHARMAP\n");
  folder.write("numbers", "LC_NUMERIC\ndecimal_point \",\"\nthousands_sep \"\"\nEND LC_NUMERIC\n");
  // `localedef` complains of everything that is missing, but makes the locale.
  std::system(
      ("cd " + place + " && localedef -ci ./numbers -f ./signs ./comma 2>/dev/null").c_str());
  setenv("LOCPATH", place.c_str(), 1);
  ASSERT_TRUE(std::setlocale(LC_NUMERIC, "comma"));
  unsetenv("LOCPATH");
  tinyxml2::XMLDocument document;
  document.Parse(kRow);
  const float rate = XmlElement(document).child("r").decimal("rate");
  std::setlocale(LC_NUMERIC, "C");
  EXPECT_EQ(rate, 1.5f);
}

TEST(Xml, ANumberThatIsReadOnlyInPartIsTold) {
  Installed<Log, LogLines> log;
  tinyxml2::XMLDocument document;
  document.Parse(R"(<a id="1,300" rate="1,5" padded=" 7 " empty=""/>)");
  int32_t id = 0, padded = 0, empty = 0;
  float rate = 0;
  XmlElement{document}("id", id, "rate", rate, "padded", padded, "empty", empty);
  EXPECT_THAT(log->lines,
              testing::ElementsAre(R"(id="1,300" is read as 1)", R"(rate="1,5" is read as 1)"));
}

TEST(Xml, AFileThatIsMissingOrBrokenIsSaidOnce) {
  const TempFolder folder;
  Installed<Log, LogLines> log;
  const std::string missing = folder / "missing.xml";
  const std::string cut = folder.write("cut.xml", "<a><r id='1'/>\n<r id=");
  EXPECT_FALSE(XmlElement(*util::load_xml(missing)));
  EXPECT_FALSE(XmlElement(*util::load_xml(cut)));
  EXPECT_FALSE(util::load_pugixml(missing)->first_child());
  EXPECT_EQ(XmlElement(util::load_pugixml(cut)->child("a")).child("r").number("id"), 1);
  using testing::HasSubstr;
  EXPECT_THAT(log->lines, testing::ElementsAre(HasSubstr(missing), HasSubstr(cut),
                                               HasSubstr(missing), HasSubstr(cut)));
  EXPECT_THAT(log->lines[1], HasSubstr("Line number=2"));
  EXPECT_THAT(log->lines[3], HasSubstr("in line 2"));
}

TEST(Format, NeverFailsOnATemplateFromOutside) {
  Installed<Log, LogLines> log;
  EXPECT_EQ(formatText("{} of {}", 1, "two"), "1 of two");
  EXPECT_EQ(formatText("{} {}", 1), "{} {}");
  EXPECT_EQ(formatText("{", 1), "{");
  EXPECT_EQ(printfText("%d%% %s", 5, "x"), "5% x");
  EXPECT_EQ(printfText("%d %d", 5), "%d %d");
  EXPECT_EQ(printfText("%d", "text"), "%d");
  EXPECT_EQ(printfText("%s%n", "x", 1), "%s%n");
  EXPECT_EQ(log->lines.size(), 5u) << "one for each mismatch";
}

TEST(Format, ATemplateCannotAskForAHugeText) {
  Installed<Log, LogLines> log;
  for (const char* text : {"%999999999d", "%-1000d", "%.999999999d", "%*d", "%%%1$99999d"})
    EXPECT_EQ(printfText(text, 99999, 1), text);
  for (const char* text : {"{:999999999}", "{1:*<1000}", "{:{}}", "{{{:99999}"})
    EXPECT_EQ(formatText(text, 1, 99999), text);
  EXPECT_EQ(log->lines.size(), 9u);
  EXPECT_EQ(printfText("%03d%% 100000 * 2", 7), "007% 100000 * 2");
  EXPECT_EQ(formatText("{{qx color='255051000'}}{:*>3}", 7), "{qx color='255051000'}**7");
}

}  // namespace
}  // namespace kelvara

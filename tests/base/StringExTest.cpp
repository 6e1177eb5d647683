#include <gtest/gtest.h>

#include "base/StringEx.h"

namespace kelvara {
namespace {

using Pieces = std::vector<std::string>;

TEST(StringEx, Splits) {
  struct Case {
    const char *text, *delimiter;
    Pieces all, filled;
  };
  const Case cases[] = {
      {"a,,b,", ",", {"a", "", "b", ""}, {"a", "b"}},
      {"", ",", {""}, {}},
      {"a-b--c", "--", {"a-b", "c"}, {"a-b", "c"}},
      {"ab", "", {"ab"}, {"ab"}},
      {"", "", {""}, {}},
  };
  for (const Case& c : cases) {
    EXPECT_EQ(StringEx::split(c.text, c.delimiter), c.all) << c.text;
    EXPECT_EQ(StringEx::split(c.text, c.delimiter, true), c.filled) << c.text;
  }
}

TEST(StringEx, Joins) {
  EXPECT_EQ(StringEx::join({"a", "", "b"}, ", "), "a, , b");
  EXPECT_EQ(StringEx::join({"a", "", "b"}, ", ", true), "a, b");
  EXPECT_EQ(StringEx::join({}, ","), "");
}

TEST(StringEx, Replaces) {
  EXPECT_EQ(StringEx::replace_all("aaa", "aa", "b"), "ba");
  EXPECT_EQ(StringEx::replace_all("1-2-3", "-", ""), "123");
  EXPECT_EQ(StringEx::replace_all("aaa", "", "b"), "aaa");
}

TEST(StringEx, Trims) {
  for (const auto& [text, trimmed] :
       {std::pair{"  ab \r\n", "ab"}, {"\ta b", "a b"}, {" x ", "x"}, {"\t\r\n ", ""}, {"", ""}})
    EXPECT_EQ(StringEx::trim(text), trimmed);
}

TEST(StringEx, ShortensLargeCounts) {
  for (const auto& [count, text] : {std::pair{99'999, "99999"},
                                    {100'000, "100K"},
                                    {9'999'999, "9999K"},
                                    {10'000'000, "10M"},
                                    {-123'456, "-123456"}})
    EXPECT_EQ(StringEx::getCountString(count), text);
}

}  // namespace
}  // namespace kelvara

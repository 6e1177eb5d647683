#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/WordFilter.h"
#include "tests/base/LogLines.h"

namespace kelvara {
namespace {

TEST(WordFilterTest, MasksEveryBlockedWord) {
  TestFiles files{{{"words", R"(["bc", "ab", "", "aa", "坏"])"}}};
  WordFilter filter;
  filter.load("words");
  const struct {
    const char *written, *shown;
  } cases[] = {
      {"abcab", "*****"},  // words may overlap
      {"aaa", "**a"},      // but not with themselves
      {"坏 ba", "*** ba"}, {"fine", "fine"}, {"", ""},
  };
  for (const auto& c : cases) {
    std::string text = c.written;
    EXPECT_EQ(filter.filterWord(text), c.written != std::string_view(c.shown));
    EXPECT_EQ(text, c.shown);
  }
  filter.cleanUp();
  std::string free = "aaa";
  EXPECT_FALSE(filter.filterWord(free));
  for (const char* broken : {"", "[\"aa\"", "{\"aa\": 1}", "[\"aa\", 1]"}) {
    files["words"] = broken;
    Installed<Log, LogLines> log;
    filter.load("words");
    EXPECT_EQ(log->lines.size(), 1u) << broken;
    std::string text = "aaa";
    EXPECT_FALSE(filter.filterWord(text)) << broken;
  }
}

}  // namespace
}  // namespace kelvara

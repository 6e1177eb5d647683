#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/RandomName.h"

namespace kelvara {
namespace {

TEST(RandomNameTest, JoinsALastAndAFirstName) {
  TestFiles files{{{"config/Lastname.txt", "\xEF\xBB\xBFLi\r\n\r\nWang"}}};
  RandomName names;
  names.load();
  EXPECT_EQ(names.getRandomName(), "");

  files["config/Firstmalename.txt"] = " Bo\n";
  names.load();
  std::set<std::string> seen;
  for (int i = 0; i < 200; ++i) seen.insert(names.getRandomName());
  EXPECT_EQ(seen, (std::set<std::string>{"Li Bo", "Wang Bo"}));
}

}  // namespace
}  // namespace kelvara

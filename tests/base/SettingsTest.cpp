#include <gmock/gmock.h>

#include "base/Settings.h"
#include "tests/base/LogLines.h"
#include "tests/base/TempFolder.h"

namespace kelvara {
namespace {

using namespace stored;

TEST(Settings, OutliveARun) {
  const TempFolder folder;
  const std::string path = folder / "new/settings.json";
  const std::string odd("\"\\\n\0\xFF", 5);  // texts come back byte for byte, even broken ones
  {
    Settings settings(path);
    settings.set(kAutoBattle, true);
    settings.set(kGameSpeed, -150);
    settings.set(kReplay, odd);
    EXPECT_TRUE(settings.flush());
  }
  const Settings settings(path);
  EXPECT_TRUE(settings.get(kAutoBattle));
  EXPECT_EQ(settings.get(kGameSpeed), -150);
  EXPECT_EQ(settings.get(kReplay), odd);
  EXPECT_EQ(settings.get(kLanguage), -1);
  EXPECT_EQ(settings.get(Setting<int32_t>{"auto", 7}), 7) << "a value of another type is ignored";
}

TEST(Settings, AFileThatIsNoneIsKeptAside) {
  for (const std::string text : {"", "{\"speed\":150", "[1]", "{\"speed\":150,\"x\":1.5}"}) {
    const TempFolder folder;
    Installed<Log, LogLines> log;
    Settings settings(folder.write("settings.json", text));
    EXPECT_THAT(log->lines, testing::ElementsAre(testing::HasSubstr("settings.json")));
    EXPECT_EQ(settings.get(kGameSpeed), 100);
    settings.set(kGameSpeed, 2);
    EXPECT_TRUE(settings.flush());
    EXPECT_EQ(folder.read("settings.json"), R"({"speed":2})");
    EXPECT_EQ(folder.read("settings.json.broken"), text);
  }
  const TempFolder folder;
  folder.write("settings.json/file", "");
  Settings settings(folder / "settings.json");
  EXPECT_TRUE(settings.flush());
}

}  // namespace
}  // namespace kelvara

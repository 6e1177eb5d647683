#include "TempFolder.h"
#include "base/Settings.h"

namespace kelvara {
namespace {

TEST(Settings, OutliveARun) {
  const TempFolder folder;
  const std::string path = folder / "new/settings.json";
  const std::string odd("\"\\\n\0\xFF", 5);  // texts come back to the byte, even broken ones
  {
    Settings settings(path);
    settings.set("auto", true);
    settings.set("speed", -150);
    settings.set("replay", odd);
    settings.set("gone", "x");
    settings.remove("gone");
    EXPECT_TRUE(settings.flush());
  }
  const Settings settings(path);
  EXPECT_TRUE(settings.getBool("auto"));
  EXPECT_EQ(settings.getInt("speed", 100), -150);
  EXPECT_EQ(settings.getText("replay"), odd);
  EXPECT_EQ(settings.getText("gone", "missing"), "missing");
  EXPECT_EQ(settings.getInt("auto", 7), 7) << "a value of another type is no answer";
}

TEST(Settings, AFileThatIsNoneIsKeptAside) {
  for (const std::string text : {"", "{\"speed\":100", "[1]", "{\"speed\":100,\"x\":1.5}"}) {
    const TempFolder folder;
    Settings settings(folder.write("settings.json", text));
    EXPECT_EQ(settings.getInt("speed", 1), 1);
    settings.set("speed", 2);
    EXPECT_TRUE(settings.flush());
    EXPECT_EQ(folder.read("settings.json"), R"({"speed":2})");
    EXPECT_EQ(folder.read("settings.json.broken"), text);
  }
}

}  // namespace
}  // namespace kelvara

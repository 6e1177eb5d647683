#include <gmock/gmock.h>

#include "base/Encoding.h"
#include "host/DesktopHost.h"
#include "tests/base/TempFolder.h"

namespace kelvara {
namespace {

namespace fs = std::filesystem;

TEST(DesktopHost, ASecretOpensOnlyWithTheKeyOfItsDevice) {
  TempFolder folder;
  const std::string sealed = DesktopHost(folder / "key").protect("hunter2").value();
  EXPECT_THAT(base64_decode(sealed), testing::Not(testing::HasSubstr("hunter2")));
  EXPECT_EQ(fs::status(folder / "key").permissions(),
            fs::perms::owner_read | fs::perms::owner_write);

  DesktopHost nextRun(folder / "key");
  EXPECT_EQ(nextRun.unprotect(sealed), "hunter2");
  EXPECT_EQ(DesktopHost(folder / "other").unprotect(sealed), std::nullopt);
  for (size_t length = 0; length + 4 <= sealed.size(); ++length)
    EXPECT_EQ(nextRun.unprotect(sealed.substr(0, length)), std::nullopt) << length;
}

TEST(DesktopHost, KeepsAKeyThatItCannotRead) {
  TempFolder folder;
  const std::string key = folder.write("key", "half a key");
  EXPECT_TRUE(DesktopHost(key).protect("hunter2"));
  EXPECT_EQ(folder.read("key.broken"), "half a key");
}

TEST(DesktopHost, ProtectsNothingWithAKeyThatItCannotKeep) {
  TempFolder folder;
  const std::string file = folder.write("file", "no folder");
  EXPECT_EQ(DesktopHost(file + "/key").protect("hunter2"), std::nullopt);
}

}  // namespace
}  // namespace kelvara

#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>
#include <thread>

#include "base/Files.h"
#include "tests/base/LogLines.h"
#include "tests/base/TempFolder.h"

namespace kelvara {
namespace {

TEST(Files, APatchedCopyStandsBeforeTheShippedFile) {
  const TempFolder folder;
  folder.write("shipped/config/a.xml", "old");
  Files files;
  files.setSearchPaths({folder / "patched", folder / "shipped/"});
  EXPECT_EQ(files.read("config/a.xml"), "old");
  EXPECT_EQ(files.read("config/b.xml"), std::nullopt);
  EXPECT_FALSE(files.exists("config")) << "a folder is no file";

  const std::string patched = folder.write("patched/config/a.xml", std::string("n\0w", 3));
  folder.write("patched/config/b.xml", "");
  EXPECT_EQ(files.read("config/b.xml"), "") << "a missing file is looked for again each time";
  files.purge();
  EXPECT_EQ(files.read("config/a.xml"), std::string("n\0w", 3));
  EXPECT_EQ(files.resolve("config/a.xml"), patched);
  EXPECT_EQ(files.resolve(patched), patched);
  EXPECT_EQ(files.resolve(patched + "x"), "");
}

TEST(Files, TheWritablePathIsAbsoluteAndEndsWithASeparator) {
  Files files;
  const std::string here = std::filesystem::current_path().string();
  for (const auto& [given, kept] :
       {std::pair{"", here + "/./"}, {"a", here + "/a/"}, {"/a/", "/a/"}}) {
    files.setWritablePath(given);
    EXPECT_EQ(files.writablePath(), kept);
  }
}

TEST(SaveFile, MakesFoldersForTheOwnerAloneAndReplacesTheWholeFile) {
  const TempFolder folder;
  EXPECT_TRUE(saveFile(folder / "a/b/file", "a long text"));
  EXPECT_TRUE(saveFile(folder / "a/b/file", "short"));
  EXPECT_EQ(folder.read("a/b/file"), "short");
  for (const char* made : {"a", "a/b"}) {
    struct stat info{};
    ASSERT_EQ(stat((folder / made).c_str(), &info), 0);
    EXPECT_EQ(info.st_mode & 0777, 0700u) << made;
  }
  EXPECT_TRUE(checkDirectory(folder / "c/d/")) << "a separator at the end is ignored";
}

TEST(SaveFile, KeepsTheOldFileWhenAStepFails) {
  const TempFolder folder;
  const std::string path = folder.write("file", "old");
  EXPECT_FALSE(saveFile(path, ""));
  EXPECT_FALSE(saveFile(path + "/below", "new")) << "a file is no folder";

  Installed<Log, LogLines> log;  // stderr may be a file, to which the limit below applies
  // Like a full disk, the limit lets only the first bytes be written.
  rlimit usual{};
  getrlimit(RLIMIT_FSIZE, &usual);
  const auto handler = std::signal(SIGXFSZ, SIG_IGN);
  const rlimit small{100, usual.rlim_max};
  setrlimit(RLIMIT_FSIZE, &small);
  const bool saved = saveFile(path, std::string(150, 'x'));
  setrlimit(RLIMIT_FSIZE, &usual);
  std::signal(SIGXFSZ, handler);

  EXPECT_FALSE(saved);
  EXPECT_EQ(log->lines.size(), 1u);
  EXPECT_EQ(folder.read("file"), "old");
  EXPECT_EQ(folder.size(), 1u) << "no temporary file is left behind";
}

TEST(SaveFile, ClearsAwayWhatAKilledSaveLeft) {
  const TempFolder folder;
  const std::string path = folder.write("file", "old");
  const auto dieWhileWriting = [&] {
    const rlimit small{100, 100};
    setrlimit(RLIMIT_FSIZE, &small);
    std::signal(SIGXFSZ, [](int) { std::raise(SIGKILL); });
    saveFile(path, std::string(150, 'x'));
  };
  EXPECT_EXIT(dieWhileWriting(), testing::KilledBySignal(SIGKILL), "");
  EXPECT_EQ(folder.read("file"), "old");
  EXPECT_TRUE(saveFile(path, "new"));
  EXPECT_EQ(folder.size(), 1u);
}

TEST(SaveFile, TwoWritersDoNotMix) {
  const TempFolder folder;
  const std::string a(50'000, 'a'), b(30'000, 'b');
  const auto keepSaving = [&](const std::string& bytes) {
    for (int i = 0; i < 20; ++i) {
      EXPECT_TRUE(saveFile(folder / "file", bytes));
      const std::string found = folder.read("file");
      EXPECT_TRUE(found == a || found == b);
    }
  };
  std::thread other(keepSaving, a);
  keepSaving(b);
  other.join();
}

TEST(StaysBelow, TakesOnlyPathsThatCantLeaveTheirFolder) {
  for (const char* path : {"a", "a/b.png", "a..b/..c", "./a"})
    EXPECT_TRUE(staysBelow(path)) << path;
  for (const char* path : {"", "/a", "..", "../a", "a/../../b", "a/.."})
    EXPECT_FALSE(staysBelow(path)) << path;
  EXPECT_FALSE(staysBelow({"..\0a", 4}));
}

}  // namespace
}  // namespace kelvara

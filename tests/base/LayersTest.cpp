#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <vector>

namespace {

namespace fs = std::filesystem;

/// For each folder, the others that its files may include from.
const std::map<std::string, std::set<std::string>> kMayInclude = {
    {"src/base", {}},
    {"src/config", {"base", "model"}},
    {"src/model", {"base", "config"}},
    {"src/battle", {"base", "config", "model"}},
    {"src/net", {"base", "config", "model", "battle"}},
    {"server", {"base", "config", "model", "battle", "net"}},
    {"engine", {"base"}},
    {"src/ui", {"base", "config", "model", "battle", "net", "engine"}},
    {"src/app", {"base", "config", "model", "battle", "net", "engine", "ui"}},
    {"src/screens", {"base", "config", "model", "battle", "net", "engine", "ui", "app"}},
};

struct Include {
  std::string file, name;

  /// The folder at that depth of the included name.
  std::string folder(int depth) const { return *std::next(fs::path(name).begin(), depth); }
};

std::vector<Include> includesIn(const fs::path& folder) {
  std::vector<Include> includes;
  for (const auto& entry : fs::recursive_directory_iterator(PROJECT_DIR / folder)) {
    if (!entry.is_regular_file()) continue;
    std::ifstream file(entry.path());
    for (std::string line; std::getline(file, line);) {
      if (!line.starts_with("#include ")) continue;
      const size_t start = line.find_first_of("<\"") + 1;
      includes.push_back({entry.path().lexically_relative(PROJECT_DIR),
                          line.substr(start, line.find_first_of(">\"", start) - start)});
    }
  }
  return includes;
}

TEST(Layers, IncludeOnlyWhatLiesBelow) {
  const std::set<std::string> ours = {"base", "config", "model",   "battle", "net",  "server",
                                      "ui",   "app",    "screens", "engine", "host", "tests"};
  for (const auto& [folder, allowed] : kMayInclude)
    for (const Include& include : includesIn(folder)) {
      SCOPED_TRACE(include.file + " includes " + include.name);
      const std::string from = include.folder(0);
      const bool own = from == fs::path(folder).filename() || !ours.contains(from);
      EXPECT_TRUE(own || allowed.contains(from));
      EXPECT_TRUE(!from.starts_with("SDL") || include.file.starts_with("engine/sdl/"));
      EXPECT_TRUE(!from.starts_with("GLES") || include.file.starts_with("engine/gles/"));
    }
}

TEST(Layers, TheKitKnowsNoWidgets) {
  for (const auto& [file, name] : includesIn("src/ui/kit"))
    EXPECT_FALSE(name.starts_with("ui/widgets/")) << file << " includes " << name;
}

TEST(Layers, TheFoldersOfScreensFormNoCircle) {
  // For each folder, the others that it includes from, each with a file that does so.
  std::map<std::string, std::map<std::string, std::string>> needs;
  for (const auto& entry : fs::directory_iterator(fs::path(PROJECT_DIR) / "src/screens")) {
    if (!entry.is_directory()) continue;
    const std::string folder = entry.path().filename();
    for (const Include& include : includesIn(entry.path()))
      if (include.name.starts_with("screens/") && include.folder(1) != folder)
        needs[folder][include.folder(1)] = include.file;
  }
  // Remove the folders that need none of the remaining ones, until only circles, and folders that
  // include from them, are left.
  const auto isLowest = [&](const auto& folder) {
    return std::none_of(folder.second.begin(), folder.second.end(),
                        [&](const auto& needed) { return needs.contains(needed.first); });
  };
  while (std::erase_if(needs, isLowest) > 0) continue;
  for (const auto& [folder, needed] : needs)
    for (const auto& [other, file] : needed)
      EXPECT_FALSE(needs.contains(other)) << file << " includes from screens/" << other;
}

}  // namespace

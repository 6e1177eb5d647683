#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>

namespace {

namespace fs = std::filesystem;

/// Which folders the files of a folder may include from, beside their own.
const std::map<std::string, std::set<std::string>> kMayInclude = {
    {"src/base", {}},
    {"src/config", {"base", "model"}},
    {"src/model", {"base", "config"}},
    {"src/battle", {"base", "config", "model"}},
    {"src/net", {"base", "config", "model", "battle"}},
    {"engine", {"base"}},
    {"src/ui", {"base", "config", "model", "battle", "net", "engine"}},
    {"src/app", {"base", "config", "model", "battle", "net", "engine", "ui"}},
    {"src/screens", {"base", "config", "model", "battle", "net", "engine", "ui", "app"}},
};

TEST(Layers, IncludeOnlyWhatLiesBelow) {
  const std::set<std::string> ours = {"base", "config", "model",   "battle", "net",
                                      "ui",   "app",    "screens", "engine", "host"};
  for (const auto& [folder, allowed] : kMayInclude) {
    std::error_code missing;  // a folder without files yet
    const fs::path root = fs::path(PROJECT_DIR) / folder;
    for (const auto& entry : fs::recursive_directory_iterator(root, missing)) {
      if (!entry.is_regular_file()) continue;
      const std::string path = fs::relative(entry.path(), PROJECT_DIR).string();
      std::ifstream file(entry.path());
      for (std::string line; std::getline(file, line);) {
        if (!line.starts_with("#include ")) continue;
        const size_t start = line.find_first_of("<\"") + 1;
        const std::string name = line.substr(start, line.find_first_of(">\"", start) - start);
        const std::string from = name.substr(0, name.find('/'));
        const bool own = from == fs::path(folder).filename() || !ours.contains(from);
        EXPECT_TRUE(own || allowed.contains(from)) << path << " includes " << name;
        if (name.starts_with("SDL")) {
          EXPECT_TRUE(path.starts_with("engine/sdl/")) << path << " includes " << name;
        }
      }
    }
  }
}

}  // namespace

#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "base/Files.h"
#include "base/Log.h"
#include "engine/Textures.h"

namespace kelvara {

/// Remembers the log.
struct LogLines : Log {
  void write(std::string_view line) override { lines.emplace_back(line); }
  std::vector<std::string> lines;
};

/// A folder of files that a test writes and the engine reads; both go with the test.
class Samples {
 public:
  Samples() {
    std::filesystem::create_directories(folder_);
    files->setSearchPaths({folder_, BUILD_DIR "/art"});
    purgeCaches();
  }
  ~Samples() {
    purgeCaches();
    std::filesystem::remove_all(folder_);
  }

  std::string path(std::string_view file) const { return folder_ + "/" + std::string(file); }
  void write(std::string_view file, std::string_view content) {
    std::ofstream(path(file), std::ios::binary) << content;
  }

  Installed<Files> files;
  Installed<Log, LogLines> log;

 private:
  const std::string folder_ = testing::TempDir() + "samples-" +
                              testing::UnitTest::GetInstance()->current_test_info()->name() +
                              std::to_string(getpid());
};

}  // namespace kelvara

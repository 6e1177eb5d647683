#pragma once

#include <gtest/gtest.h>

#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "base/Files.h"
#include "engine/Stage.h"
#include "engine/Textures.h"
#include "tests/base/LogLines.h"
#include "tests/base/TempFolder.h"

namespace kelvara {

/// Files that a test writes for the engine to read. They are deleted after the test.
class Samples {
 public:
  Samples() {
    files->setSearchPaths({path(""), BUILD_DIR "/art"});
    purgeCaches();
  }
  ~Samples() { purgeCaches(); }

  std::string path(std::string_view file) const { return folder_ / std::string(file); }
  void write(std::string_view file, std::string_view content) {
    std::ofstream(path(file), std::ios::binary) << content;
  }

  /// The colour that the stage shows at a place of the design area.
  Colour colourAt(Stage& stage, int x, int y) const {
    const Picture picture = stage.screen();
    const uint8_t* pixel = picture.at(x, picture.height - 1 - y);
    return {pixel[0], pixel[1], pixel[2]};
  }

  Installed<Files> files;
  Installed<Log, LogLines> log;

 private:
  const TempFolder folder_;
};

}  // namespace kelvara

#include <gtest/gtest.h>

#include "base/Files.h"
#include "engine/Gallery.h"
#include "engine/Stage.h"

namespace kelvara {
namespace {

TEST(Gallery, ShowsEveryKindOfNode) {
  Installed<Files> files;
  files->setSearchPaths({BUILD_DIR "/art/"});
  Stage stage(Stage::With);
  stage.director().runScene(Gallery::create());
  stage.run(0.6f);
  EXPECT_TRUE(stage.shows("Row 1"));
  EXPECT_TRUE(stage.picture(BUILD_DIR "/gallery.png"));
}

}  // namespace
}  // namespace kelvara

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Gallery.h"
#include "tests/engine/Samples.h"

namespace kelvara {
namespace {

// It leaves gallery.png among the pictures of the screens, to be looked at.
TEST(Gallery, FindsAllOfItsSampleArt) {
  Samples samples;
  Stage stage(Stage::With);
  stage.director().runScene(Gallery::create());
  stage.run(0.8f);
  EXPECT_TRUE(stage.picture(BUILD_DIR "/pictures/gallery.png"));
  EXPECT_TRUE(stage.shows("Row 1"));
  EXPECT_THAT(samples.log->lines, testing::IsEmpty());
}

}  // namespace
}  // namespace kelvara

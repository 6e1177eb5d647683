#include <gtest/gtest.h>

#include "engine/Stage.h"
#include "tests/engine/Samples.h"
#include "ui/kit/SkeletonAnimation.h"

namespace kelvara {
namespace {

TEST(SkeletonAnimation, FilesAreReadOnceForEachKind) {
  Samples files;
  Stage stage;
  SkeletonDataCache::purgeSharedSkeletonDataCache();
  const auto readings = [&] { return std::exchange(files.log->lines, {}).size(); };
  const auto* first = stage.show(SkeletonAnimation::createAni("none", 0.24f));
  const size_t once = readings();  // each attempt to read a missing file is logged
  EXPECT_GT(once, 0u);
  EXPECT_NE(stage.show(SkeletonAnimation::createAni("none", 1)), first);
  EXPECT_EQ(readings(), 0u);
  EXPECT_EQ(SkeletonAnimation::createSkin("none", 0.24f), nullptr);
  EXPECT_EQ(readings(), once);
  SkeletonDataCache::purgeSharedSkeletonDataCache();
  stage.run(0.1f);
  SkeletonAnimation::createAni("none", 0.24f);
  EXPECT_EQ(readings(), once);
}

}  // namespace
}  // namespace kelvara

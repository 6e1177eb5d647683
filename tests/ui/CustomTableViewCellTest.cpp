#include <gtest/gtest.h>

#include "tests/engine/Samples.h"
#include "ui/kit/CustomTableViewCell.h"

namespace kelvara {
namespace {

TEST(CustomTableViewCell, ShowsOneOfItsPictures) {
  Samples files;
  CustomTableViewCell* cell = CustomTableViewCell::create();
  cell->setSprite("UI/Common/btn_h41L.png", "UI/Common/btn_h41LG.png");
  for (const bool on : {false, true, false}) {
    if (on != cell->getHeightLightEnable()) cell->setHeightLight(on);
    EXPECT_EQ(cell->children()[0]->isVisible(), !on);
    EXPECT_EQ(cell->children()[1]->isVisible(), on);
  }
}

}  // namespace
}  // namespace kelvara

#include <gtest/gtest.h>

#include "engine/Stage.h"
#include "engine/TableView.h"

namespace kelvara {
namespace {

struct Row : TableCell {
  static Row* create() {
    ++made;
    return make<Row>();
  }
  static inline int made = 0;
  int fills = 0;
};

class TableViewTest : public testing::Test {
 protected:
  TableViewTest() { Row::made = 0; }
  Stage stage;
  int rows = 100, tapped = -1;
  TableView* table = make();
  TableView* make() {
    TableView* table = TableView::create(
        {200, 300}, {.count = [this] { return rows; },
                     .size = [](int) { return Size{200, 50}; },
                     .cell =
                         [this](int) {
                           Row* row = this->table->reuse<Row>();
                           ++row->fills;
                           return row;
                         },
                     .touched = [this](TableCell* cell) { tapped = cell->index(); }});
    return table;
  }
};

TEST_F(TableViewTest, HasOnlyTheRowsThatCanBeSeenAndUsesThemAgain) {
  stage.show(table);
  EXPECT_EQ(table->contentOffset().y, 300 - 5000);
  EXPECT_EQ(Row::made, 6);
  EXPECT_EQ(table->cellAt(93), nullptr);
  ASSERT_NE(table->cellAt(94), nullptr);
  EXPECT_EQ(table->cellAt(94)->position(), (Point{0, 4700}));
  for (float y = -4700; y <= 0; y += 10) table->setContentOffset({0, y});
  EXPECT_LE(Row::made, 8);
  EXPECT_EQ(table->cellAt(0)->index(), 0);
  EXPECT_GT(static_cast<Row*>(table->cellAt(0))->fills, 5);
}

TEST_F(TableViewTest, FillsFromTheTopWhenTold) {
  table->setFillsFromTop(true);
  stage.show(table);
  ASSERT_NE(table->cellAt(0), nullptr);
  EXPECT_EQ(table->cellAt(0)->worldBox(), (Rect{0, 250, 200, 50}));
  EXPECT_EQ(table->cellAt(6), nullptr);
  table->setContentOffset({0, 0});
  EXPECT_EQ(table->cellAt(99)->worldBox(), (Rect{0, 0, 200, 50}));
  EXPECT_EQ(table->cellAt(93), nullptr);
}

TEST_F(TableViewTest, ReloadsKeepTheOffsetAndTheTop) {
  rows = 0;
  stage.show(table);
  rows = 100;
  table->reload();
  EXPECT_EQ(table->contentOffset().y, -4700);
  table->setContentOffset({0, -1000});
  table->reload();
  EXPECT_EQ(table->contentOffset().y, -1000);
  EXPECT_EQ(table->container()->children().size(), 6u);
  rows = 3;
  table->reload();
  EXPECT_EQ(table->contentOffset().y, 150);
  rows = 100;
  table->reload();
  EXPECT_EQ(table->contentOffset().y, -4700) << "a list that showed its top still does";
}

TEST_F(TableViewTest, TellsWhichRowWasTapped) {
  stage.show(table);
  table->setContentOffset({0, 0});
  stage.tap(100, 120);
  EXPECT_EQ(tapped, 2);
  tapped = -1;
  stage.drag({100, 120}, {100, 20});
  stage.tap(100, 320);
  stage.director().touches().began({100, 120});
  stage.director().touches().cancelled();
  stage.director().touches().began({100, 120});
  stage.frame();
  stage.director().touches().moved({100, 80});
  stage.director().touches().ended({100, 80});
  stage.tap(100, 120);
  EXPECT_EQ(tapped, -1) << "only a tap on a list at rest chooses a row";
}

}  // namespace
}  // namespace kelvara

#pragma once

#include <functional>
#include <vector>

#include "engine/ScrollView.h"

namespace kelvara {

/// How cells lie in a list: in rows from the top, in each row from the left.
struct CellGrid {
  Size cell;
  int columns = 1;
  float roomPerRow = 0;   // the content's height for each row, if more than a cell's
  bool sideways = false;  // one row that scrolls left and right
};

/// Rows and grids that scroll. A cell is built when it first comes into sight, and hidden while it
/// is out of sight.
class CellList : public ScrollView {
 public:
  /// The node goes to the lower left corner of its cell.
  using Build = std::function<Node*(int index)>;
  /// `Keep` leaves the content where the player left it, if it still reaches that far. What it
  /// grows by comes below.
  enum Place { ToTop, Keep };

  static CellList* create(Size view, CellGrid grid = {}) { return make<CellList>(view, grid); }
  bool init(Size view, CellGrid grid);

  /// Removes all that the list holds and gives it `count` new cells.
  void fill(int count, Build build, Place place = ToTop);
  /// Removes the cells and stays where it is, for the next `Keep`.
  void clear();
  /// Rebuilds the cells that were built, or one of them, after a change of what they show.
  void refresh();
  void refresh(int index);
  /// For content without cells, such as a long text. It is never lower than the view.
  void setContentHeight(float height, Place place = ToTop);
  /// How far the list is scrolled down.
  float depth() const { return contentOffset().y - minOffset().y; }
  /// Goes there again, or to the end of a list that has become shorter.
  void scrollTo(float depth);
  /// Lets all cells come in from the right, the lower the later.
  void slideIn();
  void setContentOffset(Point offset, bool animated = false) override;
  /// Holds still while the tutorial's finger may point into it.
  bool onTouchBegan(const Touch& touch) override;

  int count() const { return static_cast<int>(cells_.size()); }
  /// Null for a cell that was not built yet.
  Node* cell(int index) const { return index >= 0 && index < count() ? cells_[index] : nullptr; }

 private:
  void showCells();
  /// Builds the cells from `first` to before `end` that are not built yet. The range may reach
  /// beyond the list.
  void buildCells(int first, int end);
  Point placeOf(int index) const;

  CellGrid grid_;
  Build build_;
  std::vector<Node*> cells_;
};

}  // namespace kelvara

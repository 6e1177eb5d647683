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

/// A list or grid that scrolls. A cell is built when it first scrolls into view, and hidden while
/// it is out of view.
class CellList : public ScrollView {
 public:
  /// The node goes to the lower left corner of its cell.
  using Build = std::function<Node*(int index)>;
  /// `Keep` keeps the distance from the top when the list grows, and from its end when it shrinks.
  enum Place { ToTop, Keep };

  static CellList* create(Size view, CellGrid grid = {}) { return make<CellList>(view, grid); }
  bool init(Size view, CellGrid grid);

  /// Replaces everything in the list with `count` new cells.
  void fill(int count, Build build, Place place = ToTop);
  /// Removes the cells, but keeps the scroll position for the next `Keep`.
  void clear();
  /// Rebuilds all cells built so far, or one of them, after what they show has changed.
  void refresh();
  void refresh(int index);
  /// For content without cells, such as a long text. It fills at least the view.
  void setContentHeight(float height, Place place = ToTop);
  /// Slides all cells in from the right, the top one first.
  void slideIn();
  void setContentOffset(Point offset, bool animated = false) override;
  /// Ignores touches while the tutorial is shown, whose finger may point at something in the list.
  bool onTouchBegan(const Touch& touch) override;

  int count() const { return static_cast<int>(cells_.size()); }
  /// Null for a cell that hasn't been built yet.
  Node* cell(int index) const { return index >= 0 && index < count() ? cells_[index] : nullptr; }

 private:
  void showCells();
  /// Builds the missing cells in [first, end). The range may reach beyond the list.
  void buildCells(int first, int end);
  Point placeOf(int index) const;

  CellGrid grid_;
  Build build_;
  std::vector<Node*> cells_;
};

}  // namespace kelvara

#pragma once

#include <functional>
#include <vector>

#include "engine/ScrollView.h"

namespace kelvara {

/// The measures of a list: cells in rows from the top, in each row from the left.
struct CellGrid {
  Size view;
  Size cell;
  int columns = 1;
  Point offset;         // of a cell's node from the lower left corner of the cell
  float rowHeight = 0;  // that the content has room for, when it is not the height of the cells
};

/// Rows and grids that scroll. A cell is built when it first comes into sight and then stays.
class CellList : public ScrollView {
 public:
  /// Null leaves the cell empty.
  using Build = std::function<Node*(int index)>;

  static CellList* create(const CellGrid& grid, Build build) {
    return make<CellList>(grid, std::move(build));
  }
  bool init(const CellGrid& grid, Build build);

  enum Place { ToTop, Keep };
  /// Builds everything anew. `Keep` leaves the content where the player left it, if it still
  /// reaches that far.
  void fill(int count, Place place = ToTop);
  /// Builds all cells at once: for those that change on screen or slide in.
  void buildAll();
  int count() const { return static_cast<int>(cells_.size()); }
  /// Null for a cell that was not built yet.
  Node* cell(int index) const;

  void setContentOffset(Point offset, bool animated = false) override;

 private:
  Rect areaOf(int index) const;
  void build(int index);

  CellGrid grid_;
  Build build_;
  struct Cell {
    Node* node = nullptr;
    bool built = false;
  };
  std::vector<Cell> cells_;
};

}  // namespace kelvara

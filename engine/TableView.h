#pragma once

#include <functional>
#include <vector>

#include "engine/ScrollView.h"

namespace kelvara {

/// A row of a table view. It is reused for other rows, with its members and children.
class TableCell : public Node {
 public:
  static TableCell* create() { return make<TableCell>(); }
  int index() const { return index_; }

 private:
  friend class TableView;
  int index_ = -1;
};

/// How a table view gets its rows from its owner.
struct TableRows {
  std::function<int()> count;
  std::function<Size(int index)> size;
  /// Takes a cell from `TableView::reuse` and fills it.
  std::function<TableCell*(int index)> cell;
  /// A tap on a row; optional.
  std::function<void(TableCell* cell)> touched = {};
};

/// A scroll view that only holds the rows in view.
class TableView : public ScrollView {
 public:
  TableView() { setDirection(Vertical); }
  static TableView* create(Size view, TableRows rows) {
    return make<TableView>(view, std::move(rows));
  }
  bool init(Size view, TableRows rows);

  void setRows(TableRows rows) { rows_ = std::move(rows), reload(); }
  /// Asks for everything again. A table that was scrolled to the top stays there; others keep their
  /// offset. Called on entry if the table was never loaded.
  void reload();
  /// Null when the row isn't in view.
  TableCell* cellAt(int index) const;
  /// A cell that is free, or a new one.
  template <class Cell>
  Cell* reuse() {
    auto* cell = dynamic_cast<Cell*>(freeCell());
    return cell ? cell : Cell::create();
  }

  /// Off by default: row 0 is the lowest. Tables that scroll sideways fill from the left.
  void setFillsFromTop(bool fromTop) { fromTop_ = fromTop; }

  void setContentOffset(Point offset, bool animated = false) override;
  void onTouchEnded(const Touch& touch) override;
  void onEnter() override;

 private:
  TableCell* freeCell();
  void fill();
  void freeRow(size_t shown);
  Point placeOf(int index) const;

  TableRows rows_;
  std::vector<float> starts_;  // of every row along the list, and the end of the last
  std::vector<RetainRef<TableCell>> shown_, free_;
  bool loaded_ = false, fromTop_ = false;
};

}  // namespace kelvara

#include "ui/CellList.h"

#include <algorithm>

namespace kelvara {

bool CellList::init(const CellGrid& grid, Build build) {
  grid_ = grid;
  if (grid_.rowHeight == 0) grid_.rowHeight = grid_.cell.height;
  build_ = std::move(build);
  if (!ScrollView::init(grid.view)) return false;
  setDirection(Vertical);
  setBounces(false);
  setContentSize(grid.view);
  return true;
}

void CellList::fill(int count, Place place) {
  removeAllChildren();
  cells_.assign(count, {});
  const int rows = (count + grid_.columns - 1) / grid_.columns;
  const float height = std::max(grid_.view.height, grid_.rowHeight * static_cast<float>(rows));
  const float top = grid_.view.height - height;
  setContentSize({contentSize().width, height});
  const float y = contentOffset().y;
  setContentOffset({0, place == Keep && y >= top && y <= 0 ? y : top});
}

void CellList::buildAll() {
  for (int i = 0; i < count(); ++i) build(i);
}

Node* CellList::cell(int index) const {
  return index >= 0 && index < count() ? cells_[index].node : nullptr;
}

void CellList::setContentOffset(Point offset, bool animated) {
  ScrollView::setContentOffset(offset, animated);
  const Point now = contentOffset();
  const Rect seen{-now.x, -now.y, grid_.view.width, grid_.view.height};
  for (int i = 0; i < count(); ++i) {
    const Rect common = areaOf(i).intersection(seen);
    if (common.width > 0 && common.height > 0) build(i);
  }
}

Rect CellList::areaOf(int index) const {
  const auto column = static_cast<float>(index % grid_.columns);
  const auto row = static_cast<float>(index / grid_.columns);
  return {column * grid_.cell.width, contentSize().height - grid_.cell.height * (row + 1),
          grid_.cell.width, grid_.cell.height};
}

void CellList::build(int index) {
  Cell& cell = cells_[index];
  if (cell.built) return;
  cell.built = true;
  Node* node = build_(index);
  if (!node) return;
  const Rect area = areaOf(index);
  node->setPosition(Point{area.x, area.y} + grid_.offset);
  node->setAnchorPoint(0, 0);
  addChild(node);
  // `build_` may have filled the list anew.
  if (index < count()) cells_[index].node = node;
}

}  // namespace kelvara

#include "ui/kit/CellList.h"

#include <algorithm>
#include <cmath>

#include "engine/Action.h"
#include "engine/Director.h"

namespace kelvara {

bool CellList::init(Size view, CellGrid grid) {
  grid_ = grid;
  setDirection(Vertical);
  return ScrollView::init(view);
}

void CellList::fill(int count, Build build, Place place) {
  removeAllChildren();
  cells_.assign(std::max(count, 0), nullptr);
  build_ = std::move(build);
  const int rows = (this->count() + grid_.columns - 1) / grid_.columns;
  setContentHeight(std::max(grid_.roomPerRow, grid_.cell.height) * static_cast<float>(rows), place);
}

void CellList::setContentHeight(float height, Place place) {
  setContentSize(viewSize().width, std::max(viewSize().height, height));
  const float top = minOffset().y, y = contentOffset().y;
  setContentOffset({0, place == Keep && y >= top && y <= 0 ? y : top});
}

void CellList::slideIn() {
  buildCells(0, count());
  for (int i = 0; i < count(); ++i) {
    cells_[i]->setPosition(placeOf(i) + Point{Director::kDesignSize.width, 0});
    cells_[i]->runAction(MoveTo::create(0.1f + 0.05f * static_cast<float>(i), placeOf(i)));
  }
}

void CellList::setContentOffset(Point offset, bool animated) {
  ScrollView::setContentOffset(offset, animated);
  if (cells_.empty()) return;
  const float above = contentOffset().y - minOffset().y;  // of the content, out of sight
  const auto firstRow = static_cast<int>(std::floor(above / grid_.cell.height));
  const auto endRow = static_cast<int>(std::ceil((above + viewSize().height) / grid_.cell.height));
  buildCells(firstRow * grid_.columns, endRow * grid_.columns);
}

void CellList::buildCells(int first, int end) {
  for (int i = std::max(first, 0); i < std::min(end, count()); ++i) {
    if (cells_[i]) continue;
    cells_[i] = build_(i);
    cells_[i]->setPosition(placeOf(i));
    addChild(cells_[i]);
  }
}

Point CellList::placeOf(int index) const {
  const int column = index % grid_.columns, row = index / grid_.columns;
  return {grid_.cell.width * static_cast<float>(column),
          contentSize().height - grid_.cell.height * static_cast<float>(row + 1)};
}

}  // namespace kelvara

#include "ui/kit/CellList.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/Action.h"
#include "engine/Director.h"
#include "ui/scene/Overlays.h"

namespace kelvara {

bool CellList::init(Size view, CellGrid grid) {
  grid_ = grid;
  setDirection(grid.sideways ? Horizontal : Vertical);
  return ScrollView::init(view);
}

void CellList::fill(int count, Build build, Place place) {
  clear();
  cells_.assign(std::max(count, 0), nullptr);
  build_ = std::move(build);
  if (grid_.sideways) {
    const float width = grid_.cell.width * static_cast<float>(this->count());
    setContentSize(std::max(viewSize().width, width), viewSize().height);
    return setContentOffset({place == Keep ? std::max(contentOffset().x, minOffset().x) : 0, 0});
  }
  const int rows = (this->count() + grid_.columns - 1) / grid_.columns;
  setContentHeight(std::max(grid_.roomPerRow, grid_.cell.height) * static_cast<float>(rows), place);
}

void CellList::clear() {
  removeAllChildren();
  cells_.clear();
}

void CellList::refresh() {
  for (int i = 0; i < count(); ++i) refresh(i);
}

void CellList::refresh(int index) {
  if (!cell(index)) return;
  const bool isSeen = cells_[index]->isVisible();
  std::exchange(cells_[index], nullptr)->removeFromParent();
  buildCells(index, index + 1);
  cells_[index]->setVisible(isSeen);
}

void CellList::setContentHeight(float height, Place place) {
  const float y = limited(contentOffset()).y, before = contentSize().height;
  setContentSize(viewSize().width, std::max(viewSize().height, height));
  if (place == ToTop) return scrollTo(0);
  const float growth = std::max(contentSize().height - before, 0.0f);
  setContentOffset({0, limited({0, y - growth}).y});
}

void CellList::slideIn() {
  Director::instance().touches().viewChanged();
  buildCells(0, count());
  for (int i = 0; i < count(); ++i) {
    cells_[i]->setPosition(placeOf(i) + Point{Director::kDesignSize.width, 0});
    cells_[i]->runAction(MoveTo::create(0.1f + 0.05f * static_cast<float>(i), placeOf(i)));
  }
  showCells();
}

void CellList::setContentOffset(Point offset, bool animated) {
  ScrollView::setContentOffset(offset, animated);
  showCells();
}

void CellList::showCells() {
  if (cells_.empty()) return;
  const bool sideways = grid_.sideways;
  // How much of the content lies above the view, or to the left of it.
  const float before = sideways ? -contentOffset().x : contentOffset().y - minOffset().y;
  const float view = sideways ? viewSize().width : viewSize().height;
  const float step = sideways ? grid_.cell.width : grid_.cell.height;
  const int columns = sideways ? 1 : grid_.columns;
  const int first = static_cast<int>(std::floor(before / step)) * columns;
  const int end = static_cast<int>(std::ceil((before + view) / step)) * columns;
  buildCells(first, end);
  for (int i = 0; i < count(); ++i)
    if (cells_[i]) cells_[i]->setVisible(i >= first && i < end);
}

bool CellList::onTouchBegan(const Touch& touch) {
  return !Overlays::isTutorialShown() && ScrollView::onTouchBegan(touch);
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
  if (grid_.sideways) return {grid_.cell.width * static_cast<float>(index), 0};
  const int column = index % grid_.columns, row = index / grid_.columns;
  return {grid_.cell.width * static_cast<float>(column),
          contentSize().height - grid_.cell.height * static_cast<float>(row + 1)};
}

}  // namespace kelvara

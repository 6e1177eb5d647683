#include "engine/TableView.h"

#include <algorithm>

#include "engine/Director.h"

namespace kelvara {

bool TableView::init(Size view, TableRows rows) {
  rows_ = std::move(rows);
  return ScrollView::init(view);
}

void TableView::reload() {
  loaded_ = true;
  // Another row, or one with another meaning, may lie below the finger now.
  if (isShown()) Director::instance().touches().viewChanged();
  while (!shown_.empty()) freeRow(shown_.size() - 1);
  const bool wasAtTop = starts_.size() < 2 || contentOffset().y <= minOffset().y;
  const bool sideways = direction() == Horizontal;
  const int count = rows_.count();
  starts_.assign(1, 0);
  for (int i = 0; i < count; ++i) {
    const Size size = rows_.size(i);
    starts_.push_back(starts_.back() + (sideways ? size.width : size.height));
  }
  const Size view = viewSize();
  setContentSize(sideways ? Size{starts_.back(), view.height} : Size{view.width, starts_.back()});
  const Point low = minOffset(), high = maxOffset(), now = contentOffset();
  setContentOffset(
      {std::clamp(now.x, low.x, high.x), wasAtTop ? low.y : std::clamp(now.y, low.y, high.y)});
}

TableCell* TableView::cellAt(int index) const {
  for (TableCell* cell : shown_) {
    if (cell->index_ == index) return cell;
  }
  return nullptr;
}

TableCell* TableView::freeCell() {
  if (free_.empty()) return nullptr;
  const RetainRef<TableCell> cell = free_.back();
  free_.pop_back();
  cell->retain();
  releaseLater(cell);
  return cell;
}

void TableView::freeRow(size_t shown) {
  const RetainRef<TableCell> cell = shown_[shown];
  shown_.erase(shown_.begin() + static_cast<std::ptrdiff_t>(shown));
  cell->removeFromParent();
  cell->index_ = -1;
  free_.push_back(cell);
}

Point TableView::placeOf(int index) const {
  if (direction() == Horizontal) return {starts_[index], 0};
  return {0, fromTop_ ? starts_.back() - starts_[index + 1] : starts_[index]};
}

/// Builds the rows that came into view and frees those that left it.
void TableView::fill() {
  const int count = static_cast<int>(starts_.size()) - 1;
  if (count <= 0) return;
  const bool sideways = direction() == Horizontal;
  float from = sideways ? -contentOffset().x : -contentOffset().y;
  float to = from + (sideways ? viewSize().width : viewSize().height);
  if (fromTop_ && !sideways) {
    from = starts_.back() - std::exchange(to, starts_.back() - from);
  }
  const auto begin = starts_.begin();
  const int first = static_cast<int>(std::upper_bound(begin, starts_.end(), from) - begin) - 1;
  const int end = static_cast<int>(std::lower_bound(begin, starts_.end(), to) - begin);

  for (size_t i = shown_.size(); i-- > 0;) {
    if (shown_[i]->index_ < first || shown_[i]->index_ >= end) freeRow(i);
  }
  for (int i = std::max(first, 0); i < std::min(end, count); ++i) {
    if (cellAt(i)) continue;
    TableCell* cell = rows_.cell(i);
    if (!cell) continue;
    cell->index_ = i;
    cell->setContentSize(rows_.size(i));
    cell->setPosition(placeOf(i));
    shown_.emplace_back(cell);
    addChild(cell);
  }
}

void TableView::setContentOffset(Point offset, bool animated) {
  ScrollView::setContentOffset(offset, animated);
  if (!animated) fill();
}

void TableView::onTouchEnded(const Touch& touch) {
  const bool taps = !isDragging();
  ScrollView::onTouchEnded(touch);
  if (!taps || !rows_.touched) return;
  const auto hit = std::find_if(shown_.begin(), shown_.end(),
                                [&](TableCell* cell) { return cell->isHit(touch.location); });
  if (hit != shown_.end()) rows_.touched(*hit);
}

void TableView::onEnter() {
  ScrollView::onEnter();
  if (!loaded_) reload();
}

}  // namespace kelvara

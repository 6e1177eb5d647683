#pragma once

#include <functional>
#include <vector>

#include "model/CardSelectInfo.h"
#include "ui/kit/CellList.h"
#include "ui/widgets/MarkedIcon.h"

namespace kelvara {

/// The icons of a picker. Its owner sets marks and callbacks and then adds it.
class PickerList : public CellList {
 public:
  using Press = std::function<void(int64_t id)>;

  /// `ids` are in the order of the cells; `band` is the touch priority of the icons.
  bool init(std::vector<int64_t> ids, Size view, CellGrid grid, int band);
  void onEnter() override;

  /// Takes over the marks of a record, and its picks if it wants them shown.
  void setMarks(const CardSelectInfo& info);
  void setNormalPressCallBack(Press press) { press_ = std::move(press); }
  void setLongPressCallBack(Press press) { longPress_ = std::move(press); }
  void updateSelected(std::vector<int64_t> selected);

  const std::vector<int64_t>& ids() const { return ids_; }
  const std::vector<int64_t>& selected() const { return marks_.selected; }

 protected:
  /// An icon with all its marks but that of selection, placed from the lower left corner of its
  /// cell.
  virtual MarkedIcon* buildIcon(int index) = 0;

  /// While the tutorial lasts, it may point at the first `count` icons.
  void offerToTutorial(int count);
  /// Null for an icon that has not scrolled into view yet.
  MarkedIcon* icon(int index) const;
  int band() const { return touchPriority() + 1; }

  CardSelectInfo marks_;

 private:
  Node* buildCell(int index);

  std::vector<int64_t> ids_;
  Press press_, longPress_;
};

template <class Record>
std::vector<int64_t> uidsOf(const std::vector<Record>& records) {
  std::vector<int64_t> uids;
  for (const Record& record : records) uids.push_back(record.uid);
  return uids;
}

}  // namespace kelvara

#include "screens/cards/PickerList.h"

#include "base/Lookup.h"
#include "model/Player.h"
#include "ui/scene/Overlays.h"

namespace kelvara {

bool PickerList::init(std::vector<int64_t> ids, Size view, CellGrid grid, int band) {
  ids_ = std::move(ids);
  setTouchPriority(band - 1);
  return CellList::init(view, grid);
}

void PickerList::onEnter() {
  CellList::onEnter();
  fill(static_cast<int>(ids_.size()), [this](int index) { return buildCell(index); });
}

Node* PickerList::buildCell(int index) {
  const int64_t id = ids_[index];
  MarkedIcon* icon = buildIcon(index);
  icon->setTouchPriority(band());
  icon->enableLongPress(true);
  icon->addHandler(Control::Click | Control::LongPress, [this, id](Control*, int event) {
    if (const Press& press = event == Control::Click ? press_ : longPress_) press(id);
  });
  icon->select(contains(marks_.selected, id));

  Node* cell = Node::create();
  cell->addChild(icon);
  return cell;
}

void PickerList::setMarks(const CardSelectInfo& info) {
  marks_ = info;
  if (!info.showSelected) marks_.selected.clear();
}

void PickerList::updateSelected(std::vector<int64_t> selected) {
  marks_.selected = std::move(selected);
  for (int i = 0; i < count(); ++i)
    if (MarkedIcon* built = icon(i)) built->select(contains(marks_.selected, ids_[i]));
}

void PickerList::offerToTutorial(int count) {
  if (client().isTutorialFinished()) return;
  for (int i = 0; i < count; ++i)
    if (MarkedIcon* built = icon(i)) Overlays::addTutorialListener(built);
}

MarkedIcon* PickerList::icon(int index) const {
  const Node* built = cell(index);
  return built ? static_cast<MarkedIcon*>(built->children().front().get()) : nullptr;
}

}  // namespace kelvara

#include "ui/kit/Tabs.h"

#include <utility>

namespace kelvara {

void Tabs::set(const std::vector<Control*>& tabs, int current) {
  for (const Tab& old : std::exchange(tabs_, {})) old.control->removeHandler(old.handler);
  for (int place = 0; Control * tab : tabs) {
    tabs_.push_back({tab, tab->onClick([this, place] { onClick(place); })});
    ++place;
  }
  show(current);
}

void Tabs::show(int place) {
  current_ = place;
  for (int i = 0; const Tab& tab : tabs_) tab.control->setSelected(i++ == place);
}

void Tabs::onClick(int place) {
  if (place == current_) return;
  show(place);
  chosen_(place);
}

}  // namespace kelvara

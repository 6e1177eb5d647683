#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ScrollView.h"
#include "ui/kit/Elements.h"

namespace kelvara {

/// The tab of one deck. Its position is its top left corner. It is locked until told otherwise.
class DeckIndexButton : public GameButton {
 public:
  static DeckIndexButton* create(int band) { return make<DeckIndexButton>(band); }
  bool init(int band);

  void setDeckName(const std::string& name, int index);
  void setLock(bool locked);
  void setSelected(bool selected) override;

 private:
  Elements elements_;
};

/// The strip of tabs above a deck. Its position is its lower left corner.
class DeckTabs : public ScrollView {
 public:
  /// `tapped` is also called for the tab that is selected already, and for locked ones.
  bool init(std::function<void(int index)> tapped, int band = touch::kDeck);

  /// One tab for each name; those from `firstLocked` on are locked.
  void show(const std::vector<std::string>& names, int selected, size_t firstLocked = SIZE_MAX);
  /// Marks the deck with which the player fights.
  void showFlag(int index);
  /// Scrolls the tab into view, as the last of four.
  void scrollToTab(int index);

 private:
  std::function<void(int)> tapped_;
  std::vector<DeckIndexButton*> tabs_;
  Elements elements_;
};

}  // namespace kelvara

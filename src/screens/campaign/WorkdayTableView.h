#pragma once

#include <set>
#include <vector>

#include "engine/TableView.h"
#include "screens/EventHub.h"

namespace kelvara {

/// The tabs of the event hub. They come and go with their events.
class WorkdayTableView : public TableView {
 public:
  using Touched = std::function<void(int page)>;

  static WorkdayTableView* create(Size view, Touched touched) {
    return make<WorkdayTableView>(view, std::move(touched));
  }
  bool init(Size view, Touched touched);
  void onEnter() override;

  /// Highlights the tab of a page, or none if it has no tab. Returns the page, which for `First` is
  /// that of the first tab.
  int setSelectPage(int page);
  /// For a page without a tab of its own the strip goes to its beginning.
  void scrollToPage(int page);
  void setBadges(std::set<int> pages);

  /// The page of the highlighted tab, or `None`.
  int getSelectPage() const { return getPage(selected_) < 0 ? HubPage::None : selected_; }
  /// These convert between a page and the position of its tab; -1 where there is none.
  int getPage(int page) const;
  int getPageId(int position) const;
  int cellCount() const { return static_cast<int>(pages_.size()); }

 private:
  void updateTabs();
  TableCell* buildTab(int page);

  std::vector<int> pages_;  // from the left
  std::set<int> badges_;
  int selected_ = HubPage::None;  // may have no tab
};

}  // namespace kelvara

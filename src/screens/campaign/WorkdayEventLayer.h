#pragma once

#include <optional>
#include <span>

#include "screens/EventHub.h"
#include "screens/campaign/ExchangeDraft.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

class WorkdayTableView;

/// The rows are in the order of their tabs, from the left.
struct HubPageRow {
  int id;
  ScreenLayer* (*create)();
  const char* tabKey = nullptr;  // null for a page without a tab of its own
  /// For its `setParam`: the type of its timed event, or the id of its weekday event.
  int64_t event = 0;
  bool (*exists)() = nullptr;  // null if it always does
  /// Where the BACK button leads, on a page that has its own.
  int back = HubPage::None;
  int z = 0;
};

struct HubScreenRow {
  HubScreen id;
  ScreenLayer* (*create)();
  /// Where the BACK button leads; `None` means the page that opened it.
  int back = HubPage::None;
  std::optional<int32_t> shopKind = {};
  int z = 0;
};

std::span<const HubPageRow> hubPages();
std::span<const HubScreenRow> hubScreens();

/// The event hub: a strip of tabs, and below it one page or the screen that the page has opened.
class WorkdayEventLayer : public ReturnLayer {
 public:
  WorkdayEventLayer() : ReturnLayer(LayerId::WorkdayEvent, LayerId::Main) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// Chooses the page for the next entry. By default that is the page of the last visit.
  void setPage(int page) { requested_ = page; }
  // These two change neither that choice nor the selected tab.
  void needsLayout(int page);
  void open(HubScreen screen);

  const std::shared_ptr<ExchangeDraft>& exchangeDraft() const { return draft_; }
  /// The page of the event that runs now, or `None`.
  static int getPageFromNowTime();

 private:
  void onTab(int page);
  void show(ScreenLayer* page, int back, int z);
  void initNotification();

  WorkdayTableView* tableView_ = nullptr;  // a descendant
  int pageId_ = HubPage::None;
  int builtPage_ = HubPage::None;
  std::optional<int> requested_;  // kept until the hub is entered or another tab is chosen
  std::shared_ptr<ExchangeDraft> draft_ = std::make_shared<ExchangeDraft>();
};

}  // namespace kelvara

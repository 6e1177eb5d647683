#include "screens/campaign/WorkdayTableView.h"

#include <utility>

#include "base/Lookup.h"
#include "engine/Director.h"
#include "screens/campaign/WorkdayEventLayer.h"
#include "ui/kit/CustomTableViewCell.h"
#include "ui/kit/Elements.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

constexpr Size kTabSize{138, 146};
constexpr int kTabsAtEnd = 3;  // this close to an end, the strip shows that end

enum Id { Name, Badge };

constexpr auto kTab = table(text(Name, 22, {69.5f, 32.12f})
                                .fit(roomOn(kTabSize))
                                .anchor({0.5f, 0})
                                .colour({255, 225, 196})
                                .shadow(kBlack)
                                .z(1),
                            newsDot({95, 105}).id(Badge));

std::string tabPicture(int page, int state) {
  return fmt::format("UI/ActivityMenu/btn_activity{}_{}.png", page + 1, state);
}

}  // namespace

bool WorkdayTableView::init(Size view, Touched touched) {
  const auto onTouch = [this, touched = std::move(touched)](TableCell* cell) {
    touched(getPageId(cell->index()));
  };
  if (!TableView::init(view, {.count = [this] { return cellCount(); },
                              .size = [](int) { return kTabSize; },
                              .cell = [this](int position) { return buildTab(pages_[position]); },
                              .touched = onTouch}))
    return false;
  setDirection(Horizontal);
  setClips(false);
  updateTabs();
  const auto update = [this](float) {
    // A tab must not move away from under a finger.
    if (!Director::instance().touches().isDown()) updateTabs();
  };
  schedule("tabs", update, 1);
  return true;
}

void WorkdayTableView::onEnter() {
  TableView::onEnter();
  updateTabs();
}

void WorkdayTableView::updateTabs() {
  std::vector<int> pages;
  for (const HubPageRow& row : hubPages())
    if (row.tabKey && (!row.exists || row.exists())) pages.push_back(row.id);
  if (pages == pages_) return;
  pages_ = std::move(pages);
  reload();
  scrollToPage(selected_);
}

TableCell* WorkdayTableView::buildTab(int page) {
  auto* cell = reuse<CustomTableViewCell>();
  cell->removeAllChildren();
  cell->setSprite(tabPicture(page, 1), tabPicture(page, 2));
  cell->setCellId(page);
  cell->setHeightLight(page == selected_);
  Elements tab;
  tab.build(cell, kTab);
  tab.setText(Name, str(findBy(hubPages(), &HubPageRow::id, page)->tabKey));
  tab.setVisible(Badge, badges_.contains(page));
  return cell;
}

int WorkdayTableView::setSelectPage(int page) {
  if (page == HubPage::First) page = pages_.front();
  selected_ = page == HubPage::GuildBoss ? HubPage::DailyBoss : page;
  reload();
  return page;
}

void WorkdayTableView::scrollToPage(int page) {
  const int position = getPage(page);
  const auto showUpTo = [this](int end) {
    setContentOffset({viewSize().width - kTabSize.width * static_cast<float>(end), 0});
  };
  if (position < kTabsAtEnd)
    setContentOffset({0, 0});
  else
    showUpTo(std::min(position + kTabsAtEnd, cellCount()));
}

void WorkdayTableView::setBadges(std::set<int> pages) {
  badges_ = std::move(pages);
  reload();
}

int WorkdayTableView::getPage(int page) const {
  const auto tab = std::ranges::find(pages_, page);
  return tab == pages_.end() ? -1 : static_cast<int>(tab - pages_.begin());
}

int WorkdayTableView::getPageId(int position) const {
  return valueOr<int>(findAt(pages_, position), HubPage::None);
}

}  // namespace kelvara

#include "screens/campaign/WorkdayEventLayer.h"

#include <utility>

#include "config/LevelInfoManager.h"
#include "config/SpecialLevelShow.h"
#include "model/CampaignRules.h"
#include "model/Player.h"
#include "screens/campaign/WorkdayTableView.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/Screens.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Strip };

constexpr auto kScreen =
    table(picture("UI/ActivityMenu/img_Bg_640X727.png", {0, 110})
              .anchor({0, 0})
              .z(-1)
              .holding(picture("UI/ActivityMenu/img_Bg_639X131.png", {0, 720}).anchor({0, 0}),
                       group(Strip, {0, 707})),
          sideFrames(848));
constexpr Size kStripSize{640, 131};

WorkdayEventLayer* hub() { return UICommon::getLayer<WorkdayEventLayer>(LayerId::WorkdayEvent); }

/// The ticker is hidden while the hub is open, since the pages would cover part of its letters.
void showTicker(bool shown) {
  if (LoginScene* scene = LoginScene::getLoginScene()) scene->showTicker(shown);
}

/// Whether a weekday event is missing: its page would show another one instead.
bool lacksEvent(const HubPageRow& row) {
  return (row.id == HubPage::Silver || row.id == HubPage::Experience) &&
         !LevelInfoManager::instance().getWorkdayEventInfo(static_cast<int32_t>(row.event));
}

bool isWeekdayEventRunning(int32_t weid) {
  const WorkdayEventInfo* event = LevelInfoManager::instance().getWorkdayEventInfo(weid);
  return event && event->windows.isIn(DateTime::now().getWeekHour());
}

}  // namespace

void EventHub::open(HubScreen screen) {
  if (hub()) hub()->open(screen);
}

void EventHub::openGuildBoss() {
  if (UICommon::checkInGuild() && hub()) hub()->needsLayout(HubPage::GuildBoss);
}

bool WorkdayEventLayer::init() {
  elements_.build(this, kScreen);
  tableView_ = WorkdayTableView::create(kStripSize, [this](int page) { onTab(page); });
  elements_.put(Strip, tableView_);
  return true;
}

void WorkdayEventLayer::onEnter() {
  ReturnLayer::onEnter();
  showTicker(false);
  if (requested_)
    pageId_ = *requested_;
  else if (tableView_->getSelectPage() == HubPage::None)
    pageId_ = HubPage::First;
  pageId_ = tableView_->setSelectPage(pageId_);
  if (std::exchange(requested_, {})) tableView_->scrollToPage(tableView_->getSelectPage());
  needsLayout(pageId_);
}

void WorkdayEventLayer::onExit() {
  page_.close();
  showTicker(true);
  ReturnLayer::onExit();
}

void WorkdayEventLayer::onTab(int page) {
  if (!prepareToLeave({.id = LayerId::WorkdayEvent}) || page == pageId_) return;
  requested_ = {};
  pageId_ = tableView_->setSelectPage(page);
  needsLayout(page);
}

void WorkdayEventLayer::needsLayout(int page) {
  initNotification();  // the last chance of an event may have been used
  page_.close();
  showReturnButton(true);
  builtPage_ = page;
  const HubPageRow* row = findBy(hubPages(), &HubPageRow::id, page);
  if (!row || lacksEvent(*row)) return;
  ScreenLayer* layer = row->create();
  layer->setParam(row->event);
  show(layer, row->back, row->z);
}

void WorkdayEventLayer::open(HubScreen screen) {
  const HubScreenRow& row = *std::ranges::find(hubScreens(), screen, &HubScreenRow::id);
  page_.close();
  if (row.shopKind) client().shop.shopKind = *row.shopKind;
  show(row.create(), row.back == HubPage::None ? builtPage_ : row.back, row.z);
}

void WorkdayEventLayer::show(ScreenLayer* page, int back, int z) {
  showReturnButton(back == HubPage::None);
  if (back != HubPage::None) page->setOnReturnCallback([this, back] { needsLayout(back); });
  page_.open(this, page, z);
}

void WorkdayEventLayer::initNotification() {
  const Notices& notices = client().notices;
  std::set<int> pages;
  if (notices.payEventOpen) pages.insert(HubPage::Pay);
  if (notices.levelEventOpen) pages.insert(HubPage::Level);
  if (notices.festivalEventOpen) pages.insert(HubPage::Festival);
  const std::set<int32_t> playable = playableEvents(role());
  if (playable.contains(kSilverEvent)) pages.insert(HubPage::Silver);
  if (playable.contains(kExperienceEvent)) pages.insert(HubPage::Experience);
  tableView_->setBadges(std::move(pages));
}

int WorkdayEventLayer::getPageFromNowTime() {
  if (const auto show = SpecialLevelShow::instance().getCurrentShow())
    return show->type == EventShow::WeekendPvp ? HubPage::Weekend : HubPage::DailyBoss;
  if (isWeekdayEventRunning(kSilverEvent)) return HubPage::Silver;
  return isWeekdayEventRunning(kExperienceEvent) ? HubPage::Experience : HubPage::None;
}

}  // namespace kelvara

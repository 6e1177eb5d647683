#include "screens/rewards/RewardLayer.h"

#include "screens/rewards/LoginRewardLayer.h"
#include "screens/rewards/RewardPages.h"
#include "screens/rewards/RewardRules.h"
#include "ui/kit/Furniture.h"

namespace kelvara {

namespace {

enum Id { Calendar };

constexpr Element kCalendar = button(Calendar, "MONTH_LOGIN_REWARD", {547, 789}).size({156, 58});
constexpr Element kDot = newsDot({95, 105});
constexpr int kCalendarZ = 20;

struct ListPage {
  int32_t rule;
  const char *labelKey, *titleKey;
};
constexpr ListPage kLists[] = {
    {RewardId::Levels, "TLT_AWDLV", "tlt_awdLv"},
    {RewardId::Stars, "TLT_AWDMSN", "tlt_awdMsn"},
    {RewardId::Recharges, "TLT_AWDPAY", "tlt_awdPay"},
    {RewardId::Collection, "TLT_AWDTUJIAN", "tlt_awdTujian"},
    {RewardId::Draws, "TLT_AWDBUYCARD", "tlt_awdBuyCard"},
    {RewardId::Logins, "TLT_AWDLOGIN", "tlt_awdLogin"},
};

}  // namespace

bool RewardLayer::init() {
  elements_.build(this, kCalendar);
  elements_.onClick(Calendar,
                    [this] { calendar_.open(this, make<LoginRewardLayer>(), kCalendarZ); });
  add(make<RewardDailyLayer>(), "TLT_AWDACV");
  for (const ListPage& row : kLists) {
    if (!isRewardOffered(row.rule)) continue;
    auto* page = make<RewardDetailLayer>();
    page->setTitle(row.titleKey);
    page->setInfo(row.rule);
    add(page, row.labelKey);
  }
  return true;
}

void RewardLayer::add(RewardPage* page, const char* labelKey) {
  page->setOnReceiveCallback([this] { initNotification(); });
  addPage(page, labelKey, "UI/BonusMenu/btn_awd");
  rewardPages_.push_back(page);
}

void RewardLayer::onEnter() {
  TabbedLayer::onEnter();
  if (const int first = initNotification(); first >= 0) {
    scrollToTab(first);
    setPage(first);
  }
}

void RewardLayer::onExit() {
  calendar_.close();
  TabbedLayer::onExit();
}

int RewardLayer::initNotification() {
  dots_.clear();
  int first = -1;
  for (int index = 0; index < std::ssize(rewardPages_); ++index) {
    if (!rewardPages_[index]->hasReceivable()) continue;
    dots_.build(tab(index), kDot);
    if (first < 0) first = index;
  }
  return first;
}

}  // namespace kelvara

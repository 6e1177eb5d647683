#include "screens/rewards/ActivityLayer.h"

#include <algorithm>
#include <iterator>

#include "base/Lookup.h"
#include "config/SpecialLevelShow.h"
#include "model/Player.h"
#include "net/ErrorKeys.h"
#include "net/messages/RewardMessages.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/NotificationManager.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id {
  Rows,
  Ground,
  Name,
  Subtitle,
  Description,
  Status,
  RowButton,
  Level,
  Prize,
  Coin,
  Amount
};

constexpr Element line(Id id, float size, Point place) {
  return text(id, size, place).anchor({0, 0.5f}).z(1);
}
constexpr Element corner(const char* file, Point place) {
  return picture(file, place).anchor({0, 0});
}

constexpr Element kList = list(Rows, {27, 160}, {583, 570}, {.cell = {583, 142}});
constexpr auto kRow = corner("UI/ActivityMenu/img_tskBak.png", {})
                          .id(Ground)
                          .holding(picture("UI/ActivityMenu/img_bakTltBg400x40.png", {205, 115}),
                                   line(Name, 24, {35, 115}).fit({530, 0}));
constexpr Element kButton = button(RowButton, "REWARD_RECEIVE", {493, 70}).textSize(28).inList();

constexpr auto kDaily =
    table(line(Description, 20, {35, 70}).wrap({320, 48}).align(AlignX::Left, AlignY::Centre),
          corner("UI/ActivityMenu/img_wfrTimBg.png", {7, 7}),
          line(Status, 22, {20, 18}).colour({255, 182, 24}).shadow({}, 0), kButton);

constexpr Element kPrizeBox = picture("UI/ActivityMenu/img_xpGldBg136x35.png", {});
constexpr auto kTask = table(kPrizeBox.at({100, 30}), kPrizeBox.at({235, 30}),
                             line(Subtitle, 24, {250, 115}).fit({320, 0}).colour(kLemon),
                             line(Description, 20, {35, 70}).fit({370, 50}));
constexpr Size kBesideSubtitle{210, 32};
constexpr auto kPrize =
    group(Prize, {}).holding(picture(Coin, {60, 30}), line(Amount, 24, {85, 30}).fit({72, 0}));
constexpr float kPrizeStep = 140;
constexpr auto kLock =
    table(picture("UI/Scene/tag_msnLck.png", {500, 70}).z(1),
          corner("UI/ActivityMenu/img_mskBarLck.png", {}).z(2), corner(kLockBarFile, {0, 40}).z(2),
          line(Level, 24, {225, 70}).colour({204, 204, 204}).z(2));

const char* coinOf(int32_t type) {
  if (type == RewardType::Gold) return "UI/Icon/icn_goldS.png";
  if (type == RewardType::Money) return "UI/Icon/icn_moneyS.png";
  return type == RewardType::Exp ? "UI/Icon/icn_expS.png" : nullptr;
}

/// The screens where the tasks are done, by type, starting after `EventReward::Activities`.
constexpr std::array<int, 9> kPlaces = {
    LayerId::StoryMap, LayerId::Compete, LayerId::BuyCard,  LayerId::CardView,    LayerId::CardView,
    LayerId::CardView, LayerId::Tower,   LayerId::GiftShop, LayerId::WorkdayEvent};

void onRedirect(int32_t type) {
  const int* place = findAt(kPlaces, type - EventReward::Activities - 1);
  const int layer = place ? *place : LayerId::Main;
  if (layer == LayerId::WorkdayEvent) openers::setEventPage(HubPage::DailyBoss);
  UICommon::enterLayer(LayerId::Activity, layer);
}

int32_t waitFor(const ActivityInfo& activity) {
  return activityWait(activity, role().activity, DateTime::now());
}

void showWait(Elements& row, int32_t seconds) {
  row.setText(Status, seconds > 0 ? clockText("ACTIVITY_CANNOTGET", seconds)
                                  : str(seconds == 0 ? "ACTIVITY_CANGET" : "ACTIVITY_ALREADYGET"));
  // Setting it again would make the button lose a touch that is on it.
  if (row.button(RowButton)->isEnabled() != (seconds == 0)) row.setEnabled(RowButton, seconds == 0);
}

}  // namespace

bool ActivityLayer::init() {
  elements_.build(this, kList);
  return true;
}

void ActivityLayer::onEnter() {
  ReturnLayer::onEnter();
  sendActivityInfo();
  schedule(&ActivityLayer::exec, 1);
}

void ActivityLayer::onExit() {
  unschedule(&ActivityLayer::exec);
  elements_.list(Rows)->clear();
  ReturnLayer::onExit();
}

void ActivityLayer::sendActivityInfo() {
  send(MessageGetEventRewardInfo{}, this, [this](auto& reply) {
    events_ = reply.events;
    showActivity(CellList::ToTop);
    elements_.list(Rows)->slideIn();
  });
}

void ActivityLayer::showActivity(CellList::Place place) {
  if (!isOnStage()) return;
  daily_ = SpecialLevelShow::instance().activities;
  std::erase_if(daily_, [](const auto& each) { return each.type != ActivityInfo::kOncePerWindow; });
  NotificationManager::notifyActivities(activityWaits(daily_, role().activity, DateTime::now()));

  const std::vector<Task> tasks = openTasks(events_);
  const auto showRow = [this, tasks](Elements& row, int index) {
    if (const ActivityInfo* activity = findAt(daily_, index))
      showDailyActivity(row, *activity);
    else
      showTaskActivity(row, tasks[index - daily_.size()]);
  };
  elements_.fill(Rows, static_cast<int>(daily_.size() + tasks.size()), kRow, showRow, place);
}

void ActivityLayer::showDailyActivity(Elements& row, const ActivityInfo& activity) {
  row.build(row[Ground], kDaily);
  row.setText(Name, activity.name);
  row.setText(Description, activity.text);
  showWait(row, waitFor(activity));
  row.onClick(RowButton, [this, id = activity.id] { onGet(id); });
}

void ActivityLayer::showTaskActivity(Elements& row, const Task& task) {
  const EventRewardInfo& step = task.step;
  row.build(row[Ground], kTask);
  row.setText(Name, task.title);
  row.setText(Subtitle, step.subtitle);
  if (!step.subtitle.empty()) row.get<Label>(Name)->setRoom(kBesideSubtitle);
  row.setText(Description, step.require);
  for (float k = 0; const GeneralRewardInfo& item : step.getRewards()) {
    Elements prize;
    prize.build(row[Ground], kPrize);
    prize[Prize]->setPositionX(kPrizeStep * k++);
    prize.setText(Amount, amountOf(item));
    if (const char* coin = coinOf(item.type)) prize.setPicture(Coin, coin);
  }

  if (player().level < step.unlockLevel) {
    row.build(row[Ground], kLock);
    return row.setText(Level, str("SLOT_UNLOCK_LEVEL", step.unlockLevel));
  }
  row.build(row[Ground], kButton);
  if (step.canReceive) return row.onClick(RowButton, [this, task] { onReceive(task); });
  row.setText(RowButton, str("REWARD_TO_GO"));
  row.onClick(RowButton, [type = task.type] { onRedirect(type); });
}

void ActivityLayer::exec(float) {
  for (int index = 0; index < std::ssize(daily_); ++index)
    if (Elements* row = elements_.row(Rows, index)) showWait(*row, waitFor(daily_[index]));
}

void ActivityLayer::onGet(int32_t activityId) {
  send(MessageActivityGet{activityId}, this, [this](auto& reply) {
    role().activity = reply.activity;
    Overlays::grantRewards(reply.base, reply.rewards);
    showActivity(CellList::Keep);
  });
}

void ActivityLayer::onReceive(const Task& task) {
  send(MessageReceiveEventReward{task.step.type, task.step.param1, 0}, this,
       // It was yesterday's task: they start again every day.
       onCode("E_REWARD_CANNOT_RECEIVE"_code, [this] { sendActivityInfo(); }).thenError(),
       [this, task](auto& reply) {
         Overlays::grantRewards(reply.base, reply.rewards);
         EventReward* event = findIn(events_, task.step.type);
         if (event && task.index < event->rewardInfos.size())
           event->rewardInfos[task.index].received = 1;
         showActivity(CellList::Keep);
       });
}

}  // namespace kelvara

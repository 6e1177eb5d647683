#include "screens/rewards/RewardEventLayer.h"

#include "base/Random.h"
#include "screens/EventHub.h"
#include "screens/rewards/EventRow.h"
#include "screens/rewards/RewardRules.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/SoundManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/TutorialDialogNode.h"

namespace kelvara {

namespace {

enum Id { Scenery, Host, Description, Period, Rows, Row, Help };

constexpr auto kPage =
    table(picture("UI/BackGround/act.jpg", {320, 613})
              .id(Scenery)
              .holding(group(Host, {160, 55}), picture("UI/Common/img_dlgBak.png", {435, 165})
                                                   .holding(text(Description, 24, {210, 100})
                                                                .wrap({270, 171})
                                                                .centred()
                                                                .colour(kBrown)
                                                                .shadow({}, 0))),
          picture("UI/ActivityMenu/img_Bg_640X337.png", {320, 310}), sideFrames(848),
          tableView(Rows, {28.5f, 141}, {583, 310}));
constexpr auto kPeriod =
    picture("UI/Common/img_txtBg279x35.png", {445, 35})
        .holding(text(Period, 20, {15, 15}).anchor(kLeft).fit({255, 0}).colour(kGold));
constexpr auto kRow = table(group(Row, {}));
constexpr EventRowLayout kStepLayout{.left = {20, 28},
                                     .right = {570, 28},
                                     .icons = {19.65f, 89.85f},
                                     .iconStep = 89,
                                     .buttonHeight = 65};

constexpr int32_t kInnkeeper = 109, kGreeting = 1;  // a card, and an animation of its figure
constexpr const char* kVoice = "Innkeeper.mp3";

}  // namespace

bool HostedEventLayer::init() {
  elements_.build(this, kPage);
  elements_.put(Host, host_ = EnmotionCardSprite::create(kInnkeeper));
  elements_.tableView(Rows)->setFillsFromTop(true);
  elements_.setRows(
      Rows, [this] { return static_cast<int>(steps_.size()); }, kEventRowSize, kRow,
      [this](Elements& row, int index) { row.put(Row, makeRow(steps_[index])); });
  return true;
}

void HostedEventLayer::onEnter() {
  EventPageLayer::onEnter();
  SoundManager::instance().playDUB(kVoice);
  if (host_) scheduleOnce(&HostedEventLayer::startAnimation, 1);
}

void HostedEventLayer::startAnimation(float) {
  host_->playOnce(kGreeting);
  scheduleOnce(&HostedEventLayer::startAnimation, static_cast<float>(util::random_int(3, 7)));
}

void HostedEventLayer::say(const std::string& description) {
  elements_.setText(Description, description);
}

void HostedEventLayer::showSteps() {
  steps_ = unclaimedSteps();
  elements_.tableView(Rows)->reload();
}

// --- Pay and level

bool RewardEventLayer::init() {
  if (!HostedEventLayer::init()) return false;
  elements_.build(elements_[Scenery], kPeriod);
  return true;
}

void RewardEventLayer::onEnter() {
  HostedEventLayer::onEnter();
  setTitle(type_ == EventReward::Pay ? "tlt_eventPay" : "tlt_eventLevel");
}

void RewardEventLayer::showEvent(const MessageReturnGetEventRewardInfo2&) {
  const bool isOurs = event_.type == EventReward::Pay || event_.type == EventReward::Level;
  if (const std::string period = periodText(event_); isOurs && !period.empty()) {
    elements_.setText(Period, period);
    say(event_.title);
  }
  showSteps();
}

Node* RewardEventLayer::makeRow(const EventRewardInfo& step) {
  const std::string claimsLeft =
      step.countLimit >= 1 ? strf("ACTIVITY_GIFT_COUNT", step.count, step.countLimit) : "";
  return makeStepRow(step, progressText(step), claimsLeft, kStepLayout);
}

// --- Day after day

bool ContinuousPayLayer::init() {
  if (!HostedEventLayer::init()) return false;
  setTitle("tlt_continuouspay");
  elements_.build(this, cornerButton(Help, "EVENT_HELP"));
  elements_.onClick(Help, [] { EventHub::open(HubScreen::ContinuousPayHelp); });
  return true;
}

void ContinuousPayLayer::showEvent(const MessageReturnGetEventRewardInfo2&) {
  say(event_.title);
  showSteps();
}

Node* ContinuousPayLayer::makeRow(const EventRewardInfo& step) {
  EventRewardInfo unlimited = step;  // whether claims are left is for the server to say
  unlimited.countLimit = 0;
  return makeStepRow(unlimited, step.require, "", kStepLayout);
}

}  // namespace kelvara

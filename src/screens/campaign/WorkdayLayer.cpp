#include "screens/campaign/WorkdayLayer.h"

#include "base/StringEx.h"
#include "config/SpecialLevelShow.h"
#include "model/CampaignRules.h"
#include "model/Player.h"
#include "screens/EventHub.h"
#include "screens/campaign/StoryRequests.h"
#include "ui/kit/Texts.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/widgets/EventClock.h"

namespace kelvara {

namespace {

enum Id { Cards, Tip1, Tip2, Chances, Lock, Time, Ground, Challenge, Name };

constexpr Element tip(Id id, float y, float height) {
  return text(id, 24, {320, y})
      .anchor({0.5f, 1})
      .wrap({480, height})
      .colour({28, 0, 0})
      .shadow({}, 0);
}

constexpr auto kPage =
    table(group(Cards, {}), picture("UI/ActivityMenu/img_titleBg419X46.png", {320, 705}),
          title("tlt_actRule", {320, 705}).scale(0.7f), tip(Tip1, 640, 66), tip(Tip2, 570, 36),
          richText(Chances, 20, {115, 165}, {200, 28}).anchor({0.5f, 0.5f}),
          closedBar(kClosedGround.id(Lock).z(2)),
          text(Time, 24, {240, 664.5f}).anchor(kLeft).fit({360, 0}).shadow(kBlack));

constexpr auto kCard =
    shadowed(kBlack, picture(Ground, {35, 200})
                         .anchor({0, 0})
                         .holding(picture("UI/ActivityMenu/img_txtBg46X249.png", {145, 175}),
                                  picture("UI/ActivityMenu/img_txtBg168X56.png", {90, 40}),
                                  button(Challenge, "CHALLENGE", {90, 50})
                                      .look("UI/Common/btn_h58XS.png", "UI/Common/btn_h58XSG.png"),
                                  text(Name, 30, {130, 160}).anchor({0, 0}).fit({40, 130})));
constexpr float kCardStep = 195;

constexpr int32_t kSilverType = 1, kExperienceType = 4;

}  // namespace

void WorkdayLayer::setParam(const ScreenParam& weid) {
  if (const auto* id = std::get_if<int64_t>(&weid))
    eventInfo_ = LevelInfoManager::instance().getWorkdayEventInfo(static_cast<int32_t>(*id));
}

void WorkdayLayer::onEnter() {
  TitledLayer::onEnter();
  if (!eventInfo_) eventInfo_ = LevelInfoManager::instance().getCurrentWorkdayEventInfo();
  if (eventInfo_) renew();
}

WindowTurn WorkdayLayer::currentWindow() const {
  return SpecialLevelShow::instance().getWorkDayShow(eventInfo_->type).value_or(EventShow{}).window;
}

void WorkdayLayer::renew() {
  window_ = currentWindow();
  updateProcess(this, [this] { enterEvent(); });
}

void WorkdayLayer::enterEvent() {
  if (eventInfo_->type == kSilverType) setTitle("tlt_silver");
  if (eventInfo_->type == kExperienceType) setTitle("tlt_experience");
  elements_.clear();
  elements_.build(this, kPage);
  for (int index = 0; const int32_t id : eventInfo_->campaigns)
    addCampaign(index++, *LevelInfoManager::instance().getCampaignInfo(id));
  elements_.setText(Tip1, eventInfo_->tip1);
  elements_.setText(Tip2, eventInfo_->tip2);
  elements_.setVisible(Lock, !window_.running);
  if (window_.running) elements_.setText(Chances, chancesText(role(), *eventInfo_));
  execEvent();
  schedule(&WorkdayLayer::execEvent, 1);
}

void WorkdayLayer::addCampaign(int index, const CampaignInfo& campaign) {
  Elements card;
  card.build(elements_[Cards], kCard);
  card.setPicture(Ground, fmt::format("UI/ActivityMenu/tag_Bg_difficulty0{}.png", index + 1));
  card[Ground]->setPositionX(card[Ground]->position().x + kCardStep * static_cast<float>(index));
  card.setText(Name, StringEx::replace_all(campaign.name, "\\n", "\n"));
  card.setEnabled(Challenge, window_.running);
  card.onClick(Challenge, [this, id = campaign.id] { onEnterEvent(id); });
}

void WorkdayLayer::execEvent(float) {
  showEventClock(elements_, Time, window_);
  if (hasBegun(window_, currentWindow())) renew();
}

void WorkdayLayer::onEnterEvent(int32_t campaignId) {
  const bool hasChances = chancesLeft(role(), *eventInfo_) != 0;
  if (!hasChances || DateTime::timeSpan(window_.end, DateTime::now()) < 1)
    return refuseForToday(str(hasChances ? "E_EVENT_CLOSE" : "EVENT_CHANCE_NOT_ENOUGH"),
                          [this] { renew(); });
  client().battle.campaignId = campaignId;
  EventHub::open(HubScreen::WeekdayCampaign);
}

}  // namespace kelvara

#include "screens/campaign/CampaignLayer.h"

#include "model/CampaignRules.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "net/ErrorKeys.h"
#include "net/messages/CampaignMessages.h"
#include "screens/campaign/StoryRequests.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id { Title, Chances, CostBox, Cost, Floor, Enemy, Start, Reset, Rewards, Back, OneKey };

constexpr Element box(Point place) {
  return picture("UI/Common/img_txtBg210x35.png", place).anchor({0, 1});
}
constexpr Element inBox(Id id) { return richText(id, 20, {20, 0}, {180, 28}); }
constexpr Element action(Id id, const char* key) {
  return button(id, key, {320, 230}).look("UI/Common/btn_h57M.png").shadow(kBlack).spends();
}

constexpr auto kGround =
    table(picture(kMaskFile, kCentre), picture("UI/ActivityMenu/img_Bg_640X727.png", {320, 473.5f}),
          sideFrames(848),
          picture("UI/ActivityMenu/img_paper460X210.png", {320, 480})
              .anchor({0.5f, 0})
              .holding(text(Floor, 32, {230, 172}).fit({440, 0}).colour(kGold).shadow(kBlack, 2),
                       group(Enemy, {230, 85}).scale(0.5f)),
          action(Reset, "").still().hidden(), action(Start, "START"));

constexpr auto kCampaign =
    table(kTitleGround, title(Title, {320, 793}).fit(kTitleRoom),
          box({50, 730}).holding(inBox(Chances)), box({400, 730}).id(CostBox).holding(inBox(Cost)),
          picture("UI/ActivityMenu/img_titleBg419X46.png", {320, 420})
              .anchor({0.5f, 0})
              .holding(title("tlt_levelbonus", {210, 8}).anchor({0.5f, 0}).scale(0.7f)),
          group(Rewards, {320, 410}));

constexpr auto kInHub = table(backButton(Back).at({102, 791.5f}).anchor({0.5f, 0.5f}),
                              button(OneKey, "ONEKEY_EVENT", {520, 200})
                                  .look("UI/Common/btn_h41SL.png", "UI/Common/btn_h41SLG.png")
                                  .textSize(22));

/// The campaigns are the three grades of the silver event, then those of the experience event.
std::string titleOf(int32_t campaignId) {
  constexpr int32_t kFirst = 1101;
  constexpr const char* kKeys[] = {"tlt_chuzhan", "tlt_jizhan", "tlt_aozhan"};
  const int32_t place = campaignId - kFirst;
  return place >= 0 && place < 2 * std::ssize(kKeys)
             ? TextStrings::getTitle(kKeys[place % std::ssize(kKeys)])
             : "";
}

const WorkdayEventInfo* eventOf(const CampaignInfo& campaign) {
  return LevelInfoManager::instance().getCurrentWorkdayEventInfo(campaign.id);
}

const CampaignFloor* nextFloor(const CampaignInfo& campaign) {
  return findAt(campaign.floors, getNextFloor(role(), campaign.id));
}

}  // namespace

void CampaignLayer::onEnter() {
  ShieldedLayer::onEnter();
  campaign_ = LevelInfoManager::instance().getCampaignInfo(client().battle.campaignId);
  enterCampaign();
}

int32_t CampaignLayer::battleType() const { return client().battle.battleType; }

void CampaignLayer::enterCampaign() {
  elements_.clear();
  elements_.build(this, kGround);
  if (!campaign_) return;
  elements_.build(this, kCampaign);
  elements_.onClick(Start, [this] { onClickBattle(); });
  elements_.onClick(Reset, [this] { onClickReset(); });
  elements_.setText(Title, titleOf(campaign_->id));
  showCosts();
  showFloor();
  showRewards();
}

void CampaignLayer::showCosts() {
  const WorkdayEventInfo* event = eventOf(*campaign_);
  elements_.setVisible(CostBox, event != nullptr);
  if (!event) return;
  elements_.setText(Chances, chancesText(role(), *event));
  elements_.setText(Cost, strf("CAMPAIGN_COST", firstFloor(*campaign_).ap));
}

void CampaignLayer::showFloor() {
  const CampaignFloor* floor = nextFloor(*campaign_);
  elements_.setEnabled(Start, floor != nullptr);
  if (floor) {
    elements_.setText(Floor, floor->name);
    CardSprite* head = CardSprite::create(floor->icon);
    head->setCardSpriteType(CardSprite::Head);
    head->setShowSmallBorder(true, true);
    elements_.put(Enemy, head);
  } else if (campaign_->daycount != 0) {
    // The disabled START button lies on top of the reset button, so its title is what shows.
    elements_.setText(Start, str("RESET"));
    elements_.setVisible(Reset, true);
  }
}

void CampaignLayer::showRewards() {
  addRewardRow(elements_[Rewards], firstFloor(*campaign_).reward,
               {.popupParent = this, .touchPriority = elements_.band()});
}

void CampaignLayer::onClickBattle() {
  const CampaignFloor* floor = nextFloor(*campaign_);
  const WorkdayEventInfo* event = eventOf(*campaign_);
  if (!floor) return UICommon::tell(str("E_CAMPAIGN_NEED_RESET"));
  if (!UICommon::checkAP(floor->ap)) return;
  if (!event) return UICommon::showMessageError("E_CAMPAIGN_ERROR"_code);
  if (chancesLeft(role(), *event) < 1)
    return refuseForToday(str("E_BATTLE_CHANCE_NOT_ENOUGH"),
                          [this] { updateProcess(this, [this] { enterCampaign(); }); });
  startBattle(battleType());
}

void CampaignLayer::onClickReset() {
  send(MessageCampaignReset{campaign_->id}, this, [this](auto& reply) {
    putRecord(role().campaignProgress, reply.progress);
    enterCampaign();
  });
}

int32_t DailyEventCampaignLayer::battleType() const { return BattleType::DailyEvent; }

void DailyEventCampaignLayer::enterCampaign() {
  CampaignLayer::enterCampaign();
  const int32_t chances = campaign_ ? oneKeyChances(role(), campaign_->id) : 0;
  elements_.build(this, kInHub);
  elements_.onClick(Back, [this] { returnToHost(); });
  elements_.onClick(OneKey, [this, chances] { onOneKeyEvent(chances); });
  elements_.setEnabled(OneKey, chances >= 1);
}

void DailyEventCampaignLayer::onOneKeyEvent(int32_t chances) {
  const int32_t price = oneKeyPrice(player(), chances);
  if (!UICommon::checkAP(chances * firstFloor(*campaign_).ap) || !UICommon::checkMoney(price))
    return;
  UICommon::ask(strf("ONEKEY_EVENT_COMFIRM", price), this, [this] { winAtOnce(); });
}

void DailyEventCampaignLayer::winAtOnce() {
  send(MessageOneKeyDailyEvent{campaign_->id}, this, [this](auto& reply) {
    putRecord(role().dailyEventProgress, reply.progress);
    Overlays::grantRewards(reply.base, reply.rewards, RewardOccasion::OneKeyClear);
    enterCampaign();
  });
}

}  // namespace kelvara

#include "screens/modes/expedition/ExpeditionLayer.h"

#include "config/SpecialLevelShow.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/TowerMessages.h"
#include "screens/EventHub.h"
#include "screens/modes/expedition/ExpeditionRules.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EventClock.h"

namespace kelvara {

namespace {

// clang-format off
enum Id {
  Help, Rule, Top10, LastTop10, Shop, Countdown, Cost, Rank, TotalStars, NoticeBar, NoticeText,
  Stars, Challenge
};
// clang-format on

constexpr Element figure(Id id, Point place) {
  return text(id, 24, place).anchor({0, 0.5f}).colour(kAmber);
}
constexpr Element caption(const char* key, Point place) {
  return title(key, place).anchor({0, 0.5f}).scale(0.7f);
}
constexpr Element link(Id id, const char* key, float x) {
  return button(id, key, {x, 235}).textSize(24);
}

constexpr auto kPage = table(
    cornerButton(Help, "EVENT_HELP"),
    frame(kBoxFile, {320, 690}, {570, 110})
        .holding(text(Countdown, 20, {25, 80}).anchor({0, 0.5f}),
                 text("EXPEDITION_PP_COST", 24, {25, 32}).anchor({0, 0.5f}).fit({110, 0}),
                 figure(Cost, {140, 32}), caption("tlt_paiming", {320, 80}),
                 figure(Rank, {440, 80}), caption("tlt_totalStar", {320, 32}),
                 figure(TotalStars, {440, 32})),
    link(Rule, "RULE", 125), link(Top10, "TOP10", 320), link(LastTop10, "LASTTOP10", 515),
    button(Shop, "EXPEDITION_SHOP", {320, 165}).look("UI/Common/btn_h58XL_yellow.png").textSize(24),
    picture(kLockBarFile, {320, 480})
        .id(NoticeBar)
        .z(1)
        .hidden()
        .holding(text(NoticeText, 28, {280, 30})));

constexpr auto battlefield(float x, const char* banner, const char* look) {
  return group({x, 480}).holding(picture(banner, {}),
                                 picture("UI/Scene/icn_msnStr.png", {-40, -100}),
                                 figure(Stars, {-18, -100}).hidden(),
                                 button(Challenge, "CHALLENGE", {0, -170})
                                     .look(look, "UI/Common/btn_h58SG.png")
                                     .textSize(26)
                                     .disabled());
}

constexpr std::pair<Id, HubScreen> kLinks[] = {{Help, HubScreen::ExpeditionHelp},
                                               {Rule, HubScreen::ExpeditionRule},
                                               {Top10, HubScreen::ExpeditionTop10},
                                               {LastTop10, HubScreen::ExpeditionLastTop10},
                                               {Shop, HubScreen::ExpeditionShop}};

void onBtnEnter(int32_t battlefield) {
  client().battle.expeditionScene = battlefield;
  UICommon::enterLayer(LayerId::WorkdayEvent, LayerId::ExpeditionScene);
}

}  // namespace

bool ExpeditionLayer::init() {
  elements_.build(this, kPage);
  for (const auto& [button, screen] : kLinks)
    elements_.onClick(button, [opened = screen] { EventHub::open(opened); });
  for (int32_t index = 0; index < std::ssize(battlefields_); ++index) addBattlefield(index);
  return true;
}

void ExpeditionLayer::addBattlefield(int32_t index) {
  const std::string banner = fmt::format("UI/ActivityMenu/img_expedition{}.png", index + 1);
  const std::string look = fmt::format("UI/ActivityMenu/btn_expedition{}.png", index + 1);
  const float x = 125 + 195 * static_cast<float>(index);
  battlefields_[index].build(this, battlefield(x, banner.c_str(), look.c_str()));
  battlefields_[index].onClick(Challenge, [index] { onBtnEnter(index); });
}

void ExpeditionLayer::onEnter() {
  TitledLayer::onEnter();
  renew();
}

void ExpeditionLayer::renew() {
  window_ = SpecialLevelShow::instance().getExpeditionShow();
  // After a refusal the page shows what it knew before, and no error.
  send(MessageGetExpeditionPlayers{}, this, onQuietRefusal([this] { Refresh(); }),
       [this](auto& reply) {
         role().expedition = reply.info;
         Refresh();
       });
}

void ExpeditionLayer::Refresh() {
  if (!isOnStage()) return;
  const ExpeditionInfo& info = role().expedition;
  elements_.setText(Cost, ExpeditionManager::instance().costpp);
  elements_.setText(Rank, info.rank < 1 ? str("EXPEDITION_NO_RANK") : std::to_string(info.rank));
  elements_.setText(TotalStars, info.totalStars);

  const int32_t openLevel = common().OpenExpedition;
  const bool tooLow = player().level < openLevel, open = window_.running && !tooLow;
  elements_.setVisible(NoticeBar, !open);
  elements_.setText(NoticeText,
                    tooLow ? str("EXPEDITION_OPEN_LEVEL", openLevel) : str("EVENT_DISABLE"));
  for (int32_t index = 0; auto& field : battlefields_) {
    field.setEnabled(Challenge, open && ExpeditionManager::instance().getBattleFieldInfo(index));
    field.setVisible(Stars, open);
    field.setText(Stars, starsText(info, index++));
  }
  exec(0);
  schedule(&ExpeditionLayer::exec, 1);
}

void ExpeditionLayer::exec(float) {
  showEventClock(elements_, Countdown, window_);
  if (hasBegun(window_, SpecialLevelShow::instance().getExpeditionShow())) renew();
}

}  // namespace kelvara

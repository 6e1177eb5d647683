#include "screens/pvp/WeekendPVPLayer.h"

#include "base/Lookup.h"
#include "config/SpecialLevelShow.h"
#include "model/Player.h"
#include "net/ErrorKeys.h"
#include "net/messages/ArenaMessages.h"
#include "screens/EventHub.h"
#include "screens/rankings/PaperPage.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/EventClock.h"

namespace kelvara {

namespace {

enum Id { LastTop10, Rule, Top10, Shop, Panel, Clock, Cost, Rank, Points, Streak, Energy };

constexpr auto kPage =
    table(kArenaGround, headerButton(LastTop10, "LASTTOP10", 110), headerButton(Rule, "RULE", 250),
          headerButton(Top10, "TOP10", 390), headerButton(Shop, "WEEKEND_PVP_SHOP", 530));

constexpr std::pair<Id, HubScreen> kScreens[] = {{LastTop10, HubScreen::WeekendLastTop10},
                                                 {Rule, HubScreen::WeekendRule},
                                                 {Top10, HubScreen::WeekendTop10},
                                                 {Shop, HubScreen::WeekendShop}};

constexpr auto column(const char* titleKey, Id id, float x) {
  return table(picture("UI/ActivityMenu/img_titleBg169X40.png", {x, 75}),
               title(titleKey, {x, 75}).scale(0.6f), text(id, 24, {x, 25}));
}

constexpr auto kState =
    table(kInfoPanel.id(Panel).holding(panelText("", 110).id(Clock).fit({220, 0})),
          richText(Energy, 22, {115, 160}, {200, 28}).anchor({0.5f, 0.5f}));

constexpr auto kFigures =
    table(panelText("LEVEL_AP_COST", 340).fit({104, 0}), panelText("", 450).id(Cost).colour(kGold),
          column("tlt_paiming", Rank, 100), column("tlt_jifeng", Points, 296),
          column("tlt_liansheng", Streak, 492));

PVPEventInfo& info() { return role().pvpEvent; }
const PVPConfig* match() { return SpecialLevelShow::instance().getPVPConfig(); }

WindowTurn currentWindow() {
  return SpecialLevelShow::instance().getWeekendShow().value_or(EventShow{}).window;
}

}  // namespace

bool WeekendPVPLayer::init() {
  elements_.build(this, kPage);
  for (const auto& screen : kScreens)
    elements_.onClick(screen.first, [&screen] { EventHub::open(screen.second); });
  board_ = make<OpponentBoard>(OpponentBoard::Style{}, [this](int i) { onClickFight(i); });
  addChild(board_);
  return true;
}

void WeekendPVPLayer::onEnter() {
  TitledLayer::onEnter();
  renew();
}

void WeekendPVPLayer::renew() {
  window_ = currentWindow();
  refresh();
  send(MessageGetPVPPlayers{}, this, onCode("E_EVENT_CLOSE"_code, [] {}), [this](auto& reply) {
    info() = reply.info;
    if (isOnStage()) refresh();
  });
}

void WeekendPVPLayer::onExit() {
  unschedule(&WeekendPVPLayer::execEvent);
  state_.clear();
  showCommonBackground(true);
  TitledLayer::onExit();
}

void WeekendPVPLayer::refresh() {
  state_.clear();
  state_.build(this, kState);
  if (match()) {
    state_.build(state_[Panel], kFigures);
    state_.setText(Cost, match()->ap);
    state_.setText(Rank, info().rank < 1 ? str("PVP_NO_RANK") : std::to_string(info().rank));
    state_.setText(Points, info().points);
    state_.setText(Streak, info().combo - 1);
  }

  const auto worth = [](int i) {
    const int32_t* points = findAt(info().values, i);
    return points ? str("PVP_OPPO_PTS_GET", *points) : "";
  };
  board_->closeLineup();
  board_->show(info().opponents, worth, window_.running);

  elements_.setEnabled(Top10, window_.running);
  if (!window_.running) state_.build(this, closedBar());
  execEvent(0);
  schedule(&WeekendPVPLayer::execEvent, 1);
}

void WeekendPVPLayer::execEvent(float) {
  if (hasBegun(window_, currentWindow())) return renew();
  showEventClock(state_, Clock, window_);
  if (!info().opponents.empty()) state_.setText(Energy, strf("PVP_AP_LEFT", player().pp));
}

void WeekendPVPLayer::onClickFight(int opponent) {
  if (!match()) return leaveClosedEvent();
  if (opponent < std::ssize(info().opponents))
    challenge(BattleType::Weekend, opponent, match()->ap);
}

}  // namespace kelvara

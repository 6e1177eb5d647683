#include "screens/pvp/EntireCompeteLayer.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/ArenaMessages.h"
#include "screens/pvp/ArenaRules.h"
#include "screens/pvp/EntireCompeteDeckLayer.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EventClock.h"

namespace kelvara {

namespace {

// clang-format off
enum Id {
  Rank, Records, Cards, Defence, Dot, Points,
  Window, DayCount, Description, Join, NoOpponents
};
// clang-format on

constexpr auto kScreen =
    table(kArenaGround, headerButton(Rank, "TOP10", 95), headerButton(Records, "DAILY_REPLAY", 227),
          headerButton(Cards, "DAILY_CARDS", 359), defenceButton(Defence, Dot),
          frame("UI/Common/img_txtBg210x35.png", {520, 710}, {180, 35}),
          text("ENTIRE_COMPETE_POINTS2", 22, {440, 710}).anchor({0, 0.5f}),
          text(Points, 22, {600, 710}).anchor({1, 0.5f}).fit({88, 0}).colour(kGold));

constexpr auto kVisit = table(arenaPanel(Window, "ENTIRE_COMPETE_DAYCOUNT", DayCount, Description),
                              joinButton(Join, "ENTIRE_COMPETE_JOIN"),
                              text("ENTIRE_COMPETE_DESC", 24, {320, 400})
                                  .wrap({600, 0})
                                  .align(AlignX::Centre)
                                  .id(NoOpponents)
                                  .hidden());

constexpr std::pair<Id, int> kPages[] = {{Rank, LayerId::EntireCompeteRank},
                                         {Records, LayerId::EntireCompeteReplay},
                                         {Cards, LayerId::EntireCompeteCard}};

/// Not one of the server's codes, so the dialog shows its general error text.
constexpr int32_t kUnknownMode = -1;

EntireCompeteInfo& info() { return role().entireCompete; }
int32_t fee() { return common().EntireCompeteMoney; }

/// The event from the tables, or one that is never open if they have none.
const EntireCompeteConfig& event() {
  static const EntireCompeteConfig kNone;
  const auto& config = EntireCompeteManager::instance().config;
  return config ? *config : kNone;
}

}  // namespace

bool EntireCompeteLayer::init() {
  elements_.build(this, kScreen);
  board_ = make<OpponentBoard>(OpponentBoard::Style{.centred = true, .opensLineups = false},
                               [this](int i) { onClickFight(i); });
  addChild(board_);
  for (const auto& page : kPages)
    elements_.onClick(page.first,
                      [&page] { UICommon::enterLayer(LayerId::EntireCompete, page.second); });
  elements_.onClick(Defence, [this] { onClickDefensive(); });
  return true;
}

void EntireCompeteLayer::onEnter() {
  ReturnLayer::onEnter();
  visit_.build(this, kVisit);
  visit_.onClick(Join, [this] { onClickJoin(); });
  sendGetCompetePlayers();
  execTime(0);
  schedule(&EntireCompeteLayer::execTime, 1);
}

void EntireCompeteLayer::onExit() {
  unschedule(&EntireCompeteLayer::execTime);
  visit_.clear();
  defence_.close();
  ReturnLayer::onExit();
}

void EntireCompeteLayer::sendGetCompetePlayers() {
  window_ = windowOf(event(), DateTime::now());
  send(MessageEntireCompeteGet{}, this, [this](auto& reply) {
    const auto* mode = EntireCompeteManager::instance().getEntireCompeteMode(reply.mode);
    mode_ = mode ? std::optional(*mode) : std::nullopt;
    if (!mode) return UICommon::showMessageError(kUnknownMode);
    info() = reply.info;
    client().battle.entireMode = mode->type;
    refresh();
    checkDegDeckEmpty();
  });
}

void EntireCompeteLayer::refresh() {
  if (!isOnStage() || !mode_) return;
  refreshDesc();
  visit_.setVisible(Join, !info().joined);
  visit_.setVisible(NoOpponents, info().joined && info().opponents.empty());
  if (!info().joined) return board_->clear();
  board_->show(info().opponents, [](int i) {
    return str("ENTIRE_COMPETE_POINTS", static_cast<int32_t>(info().opponents[i].tail));
  });
}

void EntireCompeteLayer::refreshDesc() {
  setTitle(fmt::format("tlt_entire_compete{}", mode_->type + 1));
  const int32_t daily = event().dailycount;
  visit_.setText(DayCount, fmt::format("{}/{}", daily - info().battlesToday, daily));
  visit_.setText(Description, mode_->desc);
  elements_.setText(Points, info().points);
}

void EntireCompeteLayer::execTime(float) {
  const DateTime now = DateTime::now();
  visit_.setText(Window, windowText(event(), now));
  if (!defence_.get() && hasBegun(window_, windowOf(event(), now))) sendGetCompetePlayers();
}

void EntireCompeteLayer::checkDegDeckEmpty() {
  showDefenceDot(elements_[Dot], info().IsDeckEmpty());
}

void EntireCompeteLayer::onClickJoin() {
  if (!info().IsDeckEmpty())
    return UICommon::ask(strf("ENTIRE_COMPETE_COST_CONFIRM", fee()), this,
                         [this] { onJoinConfirm(); });
  UICommon::tell(str("E_ENTIRE_COMPETE_DEF_DECK_EMPTY"));
  checkDegDeckEmpty();
}

void EntireCompeteLayer::onJoinConfirm() {
  if (player().money < fee()) return UICommon::tell(str("E_NOT_ENOUGH_MONEY"));
  send(MessageJoinEntireCompete{}, this, [this] {
    player().money -= fee();
    info().joined = 1;
    if (!isOnStage()) return;
    if (!isInProggress(event(), DateTime::now())) return refresh();
    visit_.setVisible(Join, false);
    sendGetCompetePlayers();
  });
}

void EntireCompeteLayer::onClickFight(int opponent) {
  if (!mode_ || opponent >= std::ssize(info().opponents)) return;
  if (const char* refusal = whyNoFight(event(), *mode_, DateTime::now(), info().battlesToday,
                                       client().getPlayerCurrentDeckInfo()))
    return refuseForToday(str(refusal), [this] { sendGetCompetePlayers(); });
  client().battle.opponent = opponent;
  startBattle(BattleType::EntireCompete);
}

void EntireCompeteLayer::onClickDefensive() {
  if (!mode_) return sendGetCompetePlayers();
  auto* popup = make<EntireCompeteDeckLayer>();
  popup->setCompeteType(mode_->type);
  popup->setOnReturnCallback([this] {
    defence_.close();
    checkDegDeckEmpty();
  });
  defence_.open(this, popup, kArenaPopupZ);
}

}  // namespace kelvara

#include "screens/pvp/CompeteLayer.h"

#include "base/Lookup.h"
#include "base/Notifications.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/ArenaMessages.h"
#include "screens/deck/DefensiveDeckLayer.h"
#include "screens/pvp/ArenaRules.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

// clang-format off
enum Id {
  Rule, Top10, Records, Shop, Defence, Dot,
  Window, Cost, Description, Join, Ready, EndCooldown, Cooldown, NextList
};
// clang-format on

constexpr auto kScreen =
    table(kArenaGround, headerButton(Rule, "DAILY_REWARD", 110),
          headerButton(Top10, "DAILY_TOP10", 250), headerButton(Records, "DAILY_REPLAY", 390),
          headerButton(Shop, "DAILY_SHOP", 530), defenceButton(Defence, Dot));

constexpr auto kVisit =
    table(arenaPanel(Window, "LEVEL_AP_COST", Cost, Description), joinButton(Join, "DAILY_START"),
          text("COOLDOWN_TIME_OVER", 20, {150, 170}).id(Ready).hidden(),
          button(EndCooldown, "", {150, 170})
              .look("UI/Common/btn_h41L.png")
              .size({220, 41})
              .hidden()
              .holding(text("COOLDOWN_TIME1", 22, {16, 20}).anchor({0, 0.5f}).fit({126, 0}),
                       text(Cooldown, 20, {204, 20}).anchor({1, 0.5f}).colour(kGold)),
          text(NextList, 20, {600, 170}).anchor({1, 0.5f}).colour(kGreen));

}  // namespace

bool CompeteLayer::init() {
  elements_.build(this, kScreen);
  board_ = make<OpponentBoard>(OpponentBoard::Style{}, [this](int i) { onClickFight(i); });
  addChild(board_);
  elements_.onClick(Rule, [this] { enterModePage(LayerId::CompeteReward); });
  elements_.onClick(Top10, [this] {
    client().arena.scrollToTop = true;
    enterModePage(LayerId::CompeteTop10);
  });
  elements_.onClick(Records,
                    [] { UICommon::enterLayer(LayerId::Compete, LayerId::CompeteReplay); });
  elements_.onClick(Shop, [] {
    client().shop.shopKind = ShopKind::Arena;
    UICommon::visitLayer(LayerId::Compete, LayerId::ShopCommon);
  });
  elements_.onClick(Defence, [this] { onClickDefensive(); });
  return true;
}

void CompeteLayer::onEnter() {
  ReturnLayer::onEnter();
  visit_.build(this, kVisit);
  visit_.onClick(Join, [this] { onClickStart(); });
  visit_.onClick(EndCooldown, [this] { onClickRefresh(); });
  refreshDesc();
  checkDegDeckEmpty();
  ticks_ = 0;
  sendGetCompetePlayers();
  execTime(0);
  schedule(&CompeteLayer::execTime, 1);
  Notifications::instance().listen(this, "RefreshOpponents",
                                   [this](const auto&) { renewOpponents(); });
}

void CompeteLayer::onExit() {
  Notifications::instance().forget(this);
  unschedule(&CompeteLayer::execTime);
  visit_.clear();
  defence_.close();
  ReturnLayer::onExit();
}

DailyRankInfo& CompeteLayer::info() const { return role().dailyRanks[mode_.type]; }

void CompeteLayer::renewOpponents() {
  ticks_ = 0;
  if (!UICommon::isLeaving() && !UICommon::isShowingMessage() && !defence_.get())
    sendGetCompetePlayers();
}

void CompeteLayer::sendGetCompetePlayers() {
  send(MessageGetCompetePlayers{mode_.type}, this,
       [this](auto& reply) { onWebCompeteInfo(reply.type, reply.info); });
}

void CompeteLayer::onWebCompeteInfo(int32_t type, const DailyRankInfo& reply) {
  modeKnown_ |= CompeteConfig::instance().getCompeteMode(type, mode_);
  info() = reply;
  if (reply.type < 1)
    showJoinButton();
  else
    refresh();
}

void CompeteLayer::showJoinButton() {
  joined_ = false;
  if (!isOnStage()) return;
  board_->clear();
  for (const Id id : {Ready, EndCooldown, NextList}) visit_.setVisible(id, false);
  visit_.setVisible(Join, true);
  refreshDesc();
}

void CompeteLayer::refresh() {
  joined_ = true;
  if (!isOnStage()) return;
  if (info().type < 1 && info().opponents.empty()) return;
  visit_.setVisible(Join, false);
  refreshDesc();
  board_->show(info().opponents, [this](int i) {
    const int32_t* rank = findAt(info().points, i);
    return rank ? str("DAILY_SELF_RANK", *rank) : "";
  });
}

void CompeteLayer::refreshDesc() {
  setTitle(fmt::format("tlt_jingji{}", mode_.type + 1));
  if (!modeKnown_) return;
  visit_.setText(Window, windowText(mode_, DateTime::now()));
  visit_.setText(Cost, mode_.pp);
  visit_.setText(Description, mode_.desc);
}

void CompeteLayer::execTime(float) {
  const DateTime now = DateTime::now();
  if (modeKnown_) visit_.setText(Window, windowText(mode_, now));
  const int64_t cooldown = DateTime::timeSpan(player().arenaRefreshTime, now);
  cooldownOver_ = cooldown <= 0;
  if (!joined_) return;

  visit_.setVisible(Ready, cooldownOver_);
  visit_.setVisible(EndCooldown, !cooldownOver_);
  if (!cooldownOver_) visit_.setText(Cooldown, cooldownText(cooldown));

  const int32_t period = common().CompeteRefresh;
  visit_.setVisible(NextList, true);
  visit_.setText(NextList, str("COMPETE_REFRESH_TIME", period - ticks_));
  if (++ticks_ >= period) renewOpponents();
}

void CompeteLayer::checkDegDeckEmpty() {
  showDefenceDot(elements_[Dot], client().getPlayerCurrentDefDeckInfo().empty());
}

void CompeteLayer::onClickStart() {
  if (const char* refusal = whyNoJoin(mode_, client().getPlayerCurrentDeckInfo(),
                                      client().getPlayerCurrentDefDeckInfo())) {
    if (refusal == std::string_view(kNoDefensiveDeck)) checkDegDeckEmpty();
    return UICommon::tell(str(refusal));
  }
  send(MessageJoinCompete{mode_.type}, this, [this](auto& reply) {
    info() = reply.info;
    refresh();
  });
}

void CompeteLayer::onClickFight(int opponent) {
  if (const char* refusal =
          whyNoFight(mode_, DateTime::now(), cooldownOver_, client().getPlayerCurrentDeckInfo()))
    return UICommon::tell(str(refusal));
  if (!UICommon::checkBagHasRoom() || opponent >= info().getOpponentCount()) return;
  if (!challenge(BattleType::Arena, opponent, mode_.pp)) return;
  client().battle.competeType = mode_.type;
}

void CompeteLayer::onClickRefresh() {
  if (!UICommon::checkVipLevel(common().PVPIntervalVip)) return;
  UICommon::ask(strf("REFRESH_CONFIRM", common().PVPIntervalCost), this,
                [this] { onRefreshConfirm(); });
}

void CompeteLayer::onRefreshConfirm() {
  send(MessageRefreshPvpTime{}, this, [this](auto& reply) {
    player().money = reply.money;
    player().arenaRefreshTime = reply.arenaRefreshTime;
    refresh();
    if (isOnStage()) execTime(0);
  });
}

void CompeteLayer::onClickDefensive() {
  auto* popup = make<DefensiveDeckLayer>();
  popup->setCompeteType(mode_.type);
  popup->setOnReturnCallback([this] {
    defence_.close();
    checkDegDeckEmpty();
  });
  defence_.open(this, popup, kArenaPopupZ);
}

void CompeteLayer::enterModePage(int layer) {
  client().arena.competePage = 0;
  client().battle.competeType = mode_.type;
  UICommon::enterLayer(LayerId::Compete, layer);
}

}  // namespace kelvara

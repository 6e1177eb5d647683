#include "screens/pvp/CompetePages.h"

#include <utility>

#include "config/CompeteConfig.h"
#include "model/Player.h"
#include "net/messages/ArenaMessages.h"
#include "screens/Openers.h"
#include "screens/rankings/Ranking.h"
#include "screens/rankings/RewardTable.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"

namespace kelvara {

namespace {

enum Id { Rows, OtherPage };

constexpr auto kColumns = table(kRankHead, rankText(RankColumns::Name, 20, {220, 72.5f}).font(""),
                                rankText(RankColumns::Level, 24, {220, 30}), kLineupButton);

Ranking shownRanking(const ArenaLists& lists) {
  const bool aroundMe = lists.competePage != 0;
  Ranking ranking;
  for (const BattlePlayerInfo& side : aroundMe ? lists.competeAroundMe : lists.competeTop10) {
    const size_t index = ranking.rows.size();
    RankRow& row = ranking.add(rankRow(side));
    if (!aroundMe) continue;
    row.rank.reset();
    if (index < lists.competeAroundMeRanks.size()) row.rank = lists.competeAroundMeRanks[index];
  }
  return ranking;
}

}  // namespace

bool CompeteTop10Layer::init() {
  elements_.build(this, table(paperList(Rows), cornerButton(OtherPage, "").textSize(26)));
  elements_.onClick(OtherPage, [this] {
    client().arena.competePage = client().arena.competePage == 0 ? 1 : 0;
    updatePlayers();
  });
  return true;
}

void CompeteTop10Layer::onEnter() {
  ReturnLayer::onEnter();
  send(MessageCompeteTop10{client().battle.competeType}, this, [this](auto& reply) {
    ArenaLists& lists = client().arena;
    lists.competeTop10 = reply.top10;
    lists.competeAroundMe = reply.around;
    lists.competeAroundMeRanks = reply.aroundRanks;
    if (isOnStage()) updatePlayers();
  });
}

void CompeteTop10Layer::onExit() {
  lineup_.close();
  elements_.list(Rows)->clear();
  ReturnLayer::onExit();
}

void CompeteTop10Layer::updatePlayers() {
  ArenaLists& lists = client().arena;
  elements_.setText(OtherPage,
                    str(lists.competePage == 0 ? "DAILY_SELFTOP10_RANK" : "DAILY_TOP10_RANK"));
  const Ranking ranking = shownRanking(lists);
  // Nobody is around a player who has not joined. `clear` keeps the scroll position for the other
  // page.
  if (ranking.rows.empty()) return elements_.list(Rows)->clear();
  showRanking(
      elements_, Rows, ranking, {kColumns},
      [this](const BattlePlayerInfo& side) { lineup_.open(this, openers::lineup(side)); },
      std::exchange(lists.scrollToTop, false) ? CellList::ToTop : CellList::Keep);
}

bool CompeteRewardLayer::init() {
  elements_.build(this, paperList(Rows));
  return true;
}

void CompeteRewardLayer::onEnter() {
  ReturnLayer::onEnter();
  const int32_t type = client().battle.competeType;
  CompeteConfig::instance().calcReward(role().dailyRanks[type].rewardKey, reward_);
  showRewardTable(elements_, Rows, rewardSteps(reward_, nullptr), RewardIcons::Two, this,
                  std::exchange(shownType_, type) == type ? CellList::Keep : CellList::ToTop);
}

void CompeteRewardLayer::onExit() {
  elements_.list(Rows)->clear();
  ReturnLayer::onExit();
}

}  // namespace kelvara

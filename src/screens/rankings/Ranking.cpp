#include "screens/rankings/Ranking.h"

#include <algorithm>

#include "app/UpdateManager.h"
#include "model/Player.h"
#include "ui/widgets/PlayerHead.h"

namespace kelvara {

namespace {

using enum RankColumns::Id;
enum { Paper = kFirstOwnId, Rank };

constexpr auto kRow = kPaperRow.id(Paper).holding(
    picture("UI/Common/tlt_paiming.png", {50, 85}), title("tlt_paiming01", {50, 85}).scale(0.5f),
    text(Rank, 24, {50, 30}).anchor({0.5f, 0}).shadow(kBlack));

RankRow ownRow(const Ranking& ranking) {
  return {.name = player().name,
          .icon = player().headIcon,
          .level = player().level,
          .rank = ranking.ownRank,
          .points = ranking.ownPoints};
}

std::string serverName(int32_t id) {
  const auto server = UpdateManager::instance().getServer(id);
  return server ? fmt::format("{}-{}", server->id, server->name) : str("SERVER_NAME_UNKOWN");
}

/// The width that a text has before the next node on its line begins.
float roomFor(const Node* text) {
  constexpr float kGap = 6;
  const Rect own = text->boundingBox();
  float end = text->parent()->contentSize().width;
  for (const Node* other : text->parent()->children()) {
    const Rect box = other->boundingBox();
    const bool isBeside = box.y < own.y + own.height && own.y < box.y + box.height;
    if (isBeside && box.x > own.x) end = std::min(end, box.x);
  }
  return end - kGap - own.x;
}

void showRow(Elements& cell, const RankRow& row, const RankColumns& columns) {
  if (row.rank) cell.setText(Rank, *row.rank);
  cell.put(Head, playerHead(row.icon, row.vip));
  cell.setText(Level, str("PVP_OPPO_LEVEL", row.level));
  if (cell.has(Points) && row.points) cell.setText(Points, columns.pointsText(*row.points));
  if (cell.has(Server)) cell.setText(Server, serverName(row.serverId));
  cell.setText(Name, row.name);
  for (const int id : {Level, Name}) cell.get<Label>(id)->setRoom({roomFor(cell[id]), 0});
}

}  // namespace

RankRow& Ranking::add(RankRow row) {
  row.rank = static_cast<int32_t>(rows.size()) + 1;
  return rows.emplace_back(std::move(row));
}

RankRow rankRow(const BattlePlayerInfo& player) {
  return {.name = player.name, .icon = player.icon, .level = player.level, .lineup = player};
}

RankRow rankRow(const PlayerInfoTop10& record) {
  RankRow row = rankRow(record.player);
  row.points = record.points;
  return row;
}

RankRow rankRow(const GuildBossInfo& record) {
  return {.name = record.name, .icon = record.icon, .level = record.level, .points = record.points};
}

RankRow rankRow(const GlobalRankRecord& record) {
  return {.name = record.name,
          .icon = record.icon,
          .level = record.level,
          .vip = record.vip,
          .serverId = record.serverId,
          .points = record.points};
}

void showRanking(Elements& elements, int list, const Ranking& ranking, const RankColumns& columns,
                 std::function<void(const BattlePlayerInfo&)> showLineup, CellList::Place place) {
  std::vector<RankRow> rows = ranking.rows;
  const auto ownIndex = std::ssize(rows);
  if (ranking.needsOwnRow()) rows.push_back(ownRow(ranking));
  const auto show = [=](Elements& cell, const RankRow& row, int index) {
    const bool isOwn = index == ownIndex;
    if (isOwn) cell[Paper]->setPosition(0, columns.ownRowY);
    cell.build(cell[Paper], isOwn && !columns.ownTable.empty() ? columns.ownTable : columns.table);
    showRow(cell, row, columns);
    if (!cell.has(Lineup)) return;
    cell.setVisible(Lineup, row.lineup && row.name != player().name);
    cell.onClick(Lineup, [showLineup, &row] { showLineup(*row.lineup); });
  };
  elements.fill(list, std::move(rows), kRow, show, place);
}

}  // namespace kelvara

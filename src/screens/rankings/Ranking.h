#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "model/Guild.h"
#include "model/ModeInfo.h"
#include "model/SocialRecords.h"
#include "screens/rankings/PaperPage.h"
#include "ui/kit/Elements.h"
#include "ui/kit/Texts.h"

// The rows of every ranking: their data, whichever reply it came in, and how they show it.

namespace kelvara {

struct RankRow {
  std::string name;
  int32_t icon = 0, level = 0, vip = 0, serverId = 0;
  // What a reply lacks stays empty.
  std::optional<int32_t> rank = {};
  std::optional<int64_t> points = {};
  std::optional<BattlePlayerInfo> lineup = {};
};

struct Ranking {
  std::vector<RankRow> rows;
  // The player's own rank and points; only replies about a past event contain them.
  int32_t ownRank = 0;
  int64_t ownPoints = 0;

  /// Gives the row the next rank.
  RankRow& add(RankRow row);
  /// Whether the player gets a row of their own below the others.
  bool needsOwnRow() const { return !rows.empty() && ownRank > 10; }
};

RankRow rankRow(const BattlePlayerInfo& player);
RankRow rankRow(const PlayerInfoTop10& record);
RankRow rankRow(const GuildBossInfo& record);
RankRow rankRow(const GlobalRankRecord& record);

/// For a reply with `rows`. One of another form needs an overload of its own.
template <class Reply>
  requires requires(Reply reply) { reply.rows; }
Ranking rankingOf(const Reply& reply) {
  Ranking ranking;
  for (const auto& record : reply.rows) ranking.add(rankRow(record));
  if constexpr (requires { reply.rank; }) {
    ranking.ownRank = reply.rank;
    ranking.ownPoints = reply.points;
  }
  return ranking;
}

/// What a row shows besides the rank. Every table has `Head`, `Level` and `Name`.
struct RankColumns {
  enum Id { Head, Level, Name, Points, Server, Lineup, kFirstOwnId };

  std::span<const Element> table = {};
  std::string (*pointsText)(int64_t points) = nullptr;
  // Where the player's own row differs.
  std::span<const Element> ownTable = {};
  float ownRowY = kPaperRow.properties.place.y;
};

constexpr Element kRankHead = group(RankColumns::Head, {105, 15});
/// Not shown in a row with the player's own name.
constexpr Element kLineupButton = button(RankColumns::Lineup, "LINEUP", {505, 48})
                                      .look("UI/Common/btn_h57L_blue.png")
                                      .textSize(26)
                                      .inList();

/// A column of text, placed by its lower left corner.
constexpr Element rankText(RankColumns::Id id, float size, Point place) {
  return text(id, size, place).anchor({0, 0}).shadow(kBlack);
}

/// Level and name above the points.
inline constexpr auto kPointsColumns = table(kRankHead, rankText(RankColumns::Level, 24, {220, 70}),
                                             rankText(RankColumns::Name, 20, {285, 72.5f}).font(""),
                                             rankText(RankColumns::Points, 20, {220, 35}));

/// For rankings across servers.
inline constexpr auto kServerColumns =
    table(kRankHead, rankText(RankColumns::Name, 24, {220, 70}).font(""),
          rankText(RankColumns::Level, 24, {220, 25}),
          rankText(RankColumns::Server, 22, {570, 70}).anchor({1, 0}).fit({200, 0}).colour(kGold),
          rankText(RankColumns::Points, 22, {570, 25}).anchor({1, 0}));

/// Fills a `paperList`. `showLineup` is called when a row's `Lineup` button is clicked.
void showRanking(Elements& elements, int list, const Ranking& ranking, const RankColumns& columns,
                 std::function<void(const BattlePlayerInfo&)> showLineup,
                 CellList::Place place = CellList::ToTop);

}  // namespace kelvara

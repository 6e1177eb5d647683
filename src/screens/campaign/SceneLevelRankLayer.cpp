#include "screens/campaign/SceneLevelRankLayer.h"

#include "net/messages/CampaignMessages.h"
#include "screens/rankings/Ranking.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"

namespace kelvara {

namespace {

enum Id { Back, Rows };

constexpr auto kPopup =
    table(picture(kMaskFile, kCentre),
          picture("UI/Common/img_cmnBgL.png", kCentre)
              .holding(titleBar("tlt_rank", {320, 825}), sideFrames(890, {1.24f, 1.24f}),
                       paperList(Rows, 20, 750), backButton(Back).at({22, 795})));

constexpr auto kPlayer = table(kRankHead, rankText(RankColumns::Level, 24, {220, 25}),
                               rankText(RankColumns::Name, 24, {220, 70}).font("").colour(kAmber));

constexpr auto kStarTable =
    table(kPlayer, text("TOTAL_STAR", 24, {400, 70}).anchor({0, 0}).shadow(kBlack),
          picture("UI/Scene/icn_msnStr.png", {400, 25}).anchor({0, 0}),
          rankText(RankColumns::Points, 26, {440, 23}).colour(kAmber).shadow({46, 28, 1}));
constexpr RankColumns kByStars{kStarTable,
                               [](int64_t stars) { return fmt::format(" {:02}", stars); }};

constexpr auto kFloorTable =
    table(kPlayer, text("TOWER_PROGRESS_MAX", 24, {400, 65}).anchor({0, 0}).shadow(kBlack),
          richText(RankColumns::Points, 24, {400, 18}, {150, 40}));
constexpr RankColumns kByFloor{kFloorTable,
                               [](int64_t floor) { return strf("TOWER_FLOOR", floor); }};

/// The players from the first place up to a gap.
Ranking leaders(const PlayerLevelRank& ranking, int32_t PlayerRankInfo::* points) {
  Ranking rows;
  for (int32_t place = 0; ranking.getRankById(place).entryId >= 0; ++place) {
    const PlayerRankInfo player = ranking.getRankById(place);
    rows.add({.name = player.name,
              .icon = player.icon,
              .level = player.level,
              .points = player.*points});
  }
  return rows;
}

}  // namespace

bool SceneLevelRankLayer::init(Kind kind) {
  kind_ = kind;
  elements_.build(this, kPopup);
  elements_.onClick(Back, [this] { setVisible(false); });
  return true;
}

void SceneLevelRankLayer::sendUpdate() {
  setVisible(true);
  send(MessageLevelRank{kind_}, this, [this](auto& reply) {
    kind_ = reply.kind;
    const bool isTower = kind_ == Tower;
    const auto points = isTower ? &PlayerRankInfo::floor : &PlayerRankInfo::stars;
    showRanking(elements_, Rows, leaders(reply.ranking, points), isTower ? kByFloor : kByStars, {});
  });
}

}  // namespace kelvara

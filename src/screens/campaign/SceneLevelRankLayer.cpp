#include "screens/campaign/SceneLevelRankLayer.h"

#include "net/messages/CampaignMessages.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/PlayerHead.h"

namespace kelvara {

namespace {

enum Id { Back, Rows, Place, Head, Level, Name, ByStars, StarCount, ByFloor, Floor };

constexpr auto kPopup =
    table(picture(kMaskFile, kCentre),
          picture("UI/Common/img_cmnBgL.png", kCentre)
              .holding(titleBar("tlt_rank", {320, 825}), sideFrames(890, {1.24f, 1.24f}),
                       list(Rows, {18, 20}, {604, 750}, {.cell = {604, 139}}).noBounce(),
                       backButton(Back).at({22, 795})));

constexpr Element line(const char* key, Point place) { return text(key, 24, place).anchor({0, 0}); }

constexpr auto kRow = shadowed(
    kBlack,
    picture("UI/ActivityMenu/img_paper604X134.png", {0, 3})
        .anchor({0, 0})
        .holding(
            picture("UI/Common/tlt_paiming.png", {50, 85}),
            title("tlt_paiming01", {50, 85}).scale(0.5f),
            text("", 24, {50, 30}).id(Place).anchor({0.5f, 0}), group({105, 15}).id(Head),
            line("", {220, 25}).id(Level),
            line("", {220, 70}).id(Name).font("").fit({170, 0}).colour(kAmber),
            group({}).id(ByStars).holding(
                line("TOTAL_STAR", {400, 70}),
                picture("UI/Scene/icn_msnStr.png", {400, 25}).anchor({0, 0}),
                line("", {440, 23}).id(StarCount).textSize(26).colour(kAmber).shadow({46, 28, 1})),
            group({}).id(ByFloor).holding(line("TOWER_PROGRESS_MAX", {400, 65}),
                                          richText("", 24, {400, 18}, {150, 40}).id(Floor))));

/// The players from the first place up to a gap.
std::vector<PlayerRankInfo> leaders(const PlayerLevelRank& ranking) {
  std::vector<PlayerRankInfo> rows;
  for (int32_t place = 0; ranking.getRankById(place).entryId >= 0; ++place)
    rows.push_back(ranking.getRankById(place));
  return rows;
}

void showRow(Elements& row, const PlayerRankInfo& player, int place, int32_t kind) {
  row.setText(Place, std::to_string(place + 1));
  row.put(Head, playerHead(player.icon));
  row.setText(Level, str("PVP_OPPO_LEVEL", player.level));
  row.setText(Name, player.name);
  row.setVisible(ByStars, kind == SceneLevelRankLayer::Stars);
  row.setText(StarCount, fmt::format(" {:02}", player.stars));
  row.setVisible(ByFloor, kind == SceneLevelRankLayer::Tower);
  row.setText(Floor, strf("TOWER_FLOOR", player.floor));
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
  send(MessageLevelRank{kind_}, this, on<MessageReturnLevelRank>([this](auto& reply) {
         kind_ = reply.kind;
         elements_.fill(Rows, leaders(reply.ranking), kRow,
                        [kind = kind_](Elements& row, const PlayerRankInfo& player, int place) {
                          showRow(row, player, place, kind);
                        });
       }));
}

}  // namespace kelvara

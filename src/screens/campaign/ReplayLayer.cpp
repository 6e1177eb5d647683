#include "screens/campaign/ReplayLayer.h"

#include "model/Player.h"
#include "model/StoryRules.h"
#include "net/messages/ReplayMessages.h"
#include "screens/campaign/LevelPanel.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/PlayerHead.h"
#include "ui/widgets/SelectDlgLayer.h"

namespace kelvara {

namespace {

enum Id { Back, Filter, List, Ground, Head, Player, Time, Watch };

constexpr auto kRow = shadowed(
    kBlack, picture(Ground, {})
                .anchor({0, 0})
                .holding(group(Head, {25, 20}),
                         text(Player, 24, {140, 80}).anchor({0, 0.5f}).font("").fit({250, 0}),
                         text(Time, 20, {140, 40}).anchor({0, 0.5f}),
                         button(Watch, "", {400, 67})
                             .look("UI/Scene/btn_msnDfy.png")
                             .anchor({0, 0.5f})
                             .inList()
                             .holding(text("MAIL_BTN", 28, {0, -3}).from({0.5f, 0.5f}))));

constexpr auto kPopup = kLevelPanel.holding(
    levelFrames(Back), title("tlt_replay", {320, 700}).fit(kTitleRoom).anchor({0.5f, 0}),
    cornerButton(Filter, "").at({618, 725}).colour(kIvory), group(List, {20, 15}));
constexpr ReplayList::Style kPopupList{
    {600, 660}, 140, {3, 0}, touch::kPopup, ReplayOrigin::StoryMap};
constexpr Point kChoicePlace{0, -40};
constexpr const char* kFilterKeys[] = {"REPLAY_FILTER_0", "REPLAY_FILTER_1", "REPLAY_FILTER_2"};

constexpr Element kScreen = group(List, {18, 180});
constexpr ReplayList::Style kScreenList{
    {604, 550}, 139, {0, 3}, touch::kControl, ReplayOrigin::LevelRanking};
constexpr int32_t kFloorReplays = 3;  // instead of a difficulty

int screenOfBattle(int32_t type) {
  switch (type) {
    case BattleType::Tower:
      return LayerId::TowerBattle;
    case BattleType::Smash:
      return LayerId::SmashBattle;
    case BattleType::Rog:
      return LayerId::RogBattle;
    default:
      return LayerId::Difficulty;
  }
}

}  // namespace

bool ReplayList::init(const Style& style) {
  style_ = style;
  elements_.setBand(style.band);
  elements_.build(this,
                  list(List, {}, style.view, {.cell = {style.view.width, style.pitch}}).noBounce());
  return true;
}

void ReplayList::load(int32_t level, int32_t kind) {
  const auto show = [this, kind, type = client().battle.battleType](auto& reply) {
    replays_ = reply.replays;
    for (BattleReplay& replay : replays_) replay.battleType = type;
    isLoaded_ = true;
    elements_.fill(List, replays_, kRow,
                   [this, kind](Elements& row, const BattleReplay& replay, int index) {
                     showRow(row, replay, index, kind);
                   });
    if (replays_.empty()) UICommon::tell(str("REPLAY_NONE"));
  };
  send(MessageGetStoryBattleReplay{level, kind}, this, onRefusal([this] { replays_.clear(); }),
       show);
}

void ReplayList::clear() {
  elements_.list(List)->clear();
  replays_.clear();
  isLoaded_ = false;
}

void ReplayList::showRow(Elements& row, const BattleReplay& replay, int index, int32_t kind) {
  const BattlePlayerInfo& winner = replay.playerInfoDown;
  const DateTime& time = replay.time;
  row.setPicture(Ground, fmt::format("UI/Scene/img_bg{}.png", pictureOfDifficulty(kind)));
  row[Ground]->setPosition(style_.rowPlace);
  row.put(Head, playerHead(winner.icon));
  row.setText(Player, str("REPLAY_PLAYER_NAME", winner.level, winner.name));
  row.setText(Time, str("REPLAY_TIME", time.year, time.month, time.day, time.hour, time.minute));
  row.onClick(Watch, [this, index] { watch(index); });
}

void ReplayList::watch(int index) {
  const BattleReplay* replay = findAt(replays_, index);
  if (!replay) return;
  if (style_.origin == ReplayOrigin::StoryMap) client().story.gotoLevel = client().battle.levelId;
  startReplay(*replay, style_.origin);
}

bool SceneReplayLayer::init(const LevelInfo& level) {
  elements_.build(this, kPopup);
  elements_.put(List, list_ = make<ReplayList>(kPopupList));
  elements_.onClick(Back, [this] { removeFromParent(); });
  elements_.onClick(Filter, [this] { chooseFilter(); });

  level_ = level.id;
  const int last =
      static_cast<int>(std::min(level.difficulties.size(), std::size(kFilterKeys))) - 1;
  const int next = std::min(starsOf(role(), level.id), last);
  choices_ = next + 1;
  setFilter(next);
  return true;
}

void SceneReplayLayer::chooseFilter() {
  std::vector<std::string> names;
  for (int i = 0; i < choices_; ++i) names.push_back(str(kFilterKeys[i]));
  Node* choice = SelectDlgLayer::create(names, [this](int filter) { setFilter(filter); });
  choice->setPosition(kChoicePlace);
  addChild(choice);
}

void SceneReplayLayer::setFilter(int filter) {
  if (filter < 0 || filter == filter_) return;
  filter_ = filter;
  elements_.setText(Filter, str(kFilterKeys[filter]));
  list_->load(level_, filter);
}

bool ReplayLayer::init() {
  elements_.build(this, kScreen);
  elements_.put(List, list_ = make<ReplayList>(kScreenList));
  return true;
}

void ReplayLayer::onEnter() {
  ReturnLayer::onEnter();
  // After a replay the list is empty, since the screen was released and built again.
  if (!needsRefresh_ && list_->isLoaded()) return;
  SetLayerFromTo(selfId(), screenOfBattle(client().battle.battleType));
  list_->clear();
  list_->load(client().replays.replayLevelId, kFloorReplays);
}

}  // namespace kelvara

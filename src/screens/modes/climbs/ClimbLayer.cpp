#include "screens/modes/climbs/ClimbLayer.h"

#include "model/Player.h"
#include "net/ErrorKeys.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr Size kRowSize{640, 368};  // of two floors
constexpr float kBarY = 710;
constexpr int32_t kMostFloors = 10'000;  // that are shown
constexpr Colour kDimFigure{50, 50, 50}, kDimName{100, 100, 100};

constexpr auto progressBox(int id, float x) {
  return table(picture("UI/Common/img_txtBg210x35.png", {x, 713}),
               text(id, 20, {x - 90, 723}).anchor({0, 1}).wrap({180, 28}));
}

// The ids in a row: those of the right floor follow those of the left.
enum Part { Floor, Figure, Caption, Plate, Name, Fight, kParts, Wall = 2 * kParts };

struct Places {
  Point figure, caption, plate, name, button;
};

constexpr auto floorAt(int first, const Places& at) {
  return group(first + Floor, {})
      .holding(picture("UI/ActivityMenu/img_xpGldBg136x35.png", at.plate).id(first + Plate),
               picture(first + Figure, at.figure)
                   .anchor({0, 1})
                   .scale(1.1f)
                   .holding(richText(first + Caption, 24, at.caption, {150, 40}).anchor({0, 1})),
               text(first + Name, 20, at.name).fit({155, 0}),
               button(first + Fight, "FIGHT", at.button)
                   .look("UI/Common/btn_h57_yellow.png")
                   .size({155, 57})
                   .inList());
}

constexpr auto kRow =
    picture(Wall, {36, 0})
        .anchor({0, 0})
        .holding(floorAt(kParts, {{378, 355}, {-73, 63}, {340, 230}, {435.5f, 150}, {435, 105}}),
                 floorAt(0, {{65, 165}, {130, 68}, {250, 45}, {128.5f, -39}, {128, -84}}));

void showFloor(Elements& row, int first, const std::optional<FloorSlot>& slot) {
  if (!slot) return row.setVisible(first + Floor, false);
  row.setPicture(first + Figure, fmt::format("card/StandardS/{}.png", slot->icon));
  row.setColour(first + Figure, slot->dimmed ? kDimFigure : kWhite);
  row.setText(first + Caption, slot->caption);
  row.setText(first + Name, slot->name);
  row.setColour(first + Name, slot->dimmed ? kDimName : kGold);
  row.setVisible(first + Plate, slot->hasPlate);
  row.setVisible(first + Fight, slot->hasButton);
}

}  // namespace

Element ClimbLayer::barButton(int id, const char* key, float x) {
  // It takes touches before a FIGHT button that has been scrolled behind it.
  return button(id, key, {x, kBarY})
      .look("UI/Common/btn_h41SL.png")
      .size({127, 41})
      .textSize(22)
      .touch(touch::kReturn);
}

bool ClimbLayer::init() {
  elements_.build(this, table(picture(look_.background, {320, 447}).z(-1), sideFrames(848),
                              tableView(Floors, {0, 140}, {640, 612}).noBounce(),
                              progressBox(Progress, look_.progressX),
                              barButton(Rank, "TOP10", look_.rankX), barButton(Reset, "", 550)));
  elements_.onClick(Rank, [this] { onRankClick(); });
  elements_.onClick(Reset, [this] { onResetClick(); });
  return true;
}

void ClimbLayer::showFloors(const Extent& extent) {
  const auto heightOf = [](int32_t floors) {
    return kRowSize.height / 2 * static_cast<float>(std::min(floors, kMostFloors));
  };
  elements_.setRows(
      Floors, [rows = std::min(extent.rows, kMostFloors / 2)] { return rows; }, kRowSize, kRow,
      [this](Elements& row, int index) { showRow(row, index); });

  // The content must reach both the position that it scrolls from and the one that it scrolls to.
  TableView* floors = elements_.tableView(Floors);
  const int32_t from = std::exchange(shownFloor_, extent.floor).value_or(extent.floor);
  const float needed = heightOf(std::max(from, extent.floor)) + floors->viewSize().height;
  floors->setContentSize({kRowSize.width, std::max(heightOf(extent.floorsHigh), needed)});
  floors->setContentOffset({0, -heightOf(from)});
  if (from != extent.floor) floors->setContentOffset({0, -heightOf(extent.floor)}, true);
}

void ClimbLayer::showRow(Elements& row, int index) {
  row.setPicture(Wall, look_.wall);
  row[Wall]->parent()->setZ(index);  // the left floor reaches into the row below
  for (const int side : {0, 1}) {
    showFloor(row, side * kParts, look_.slot(role(), 2 * index + side));
    row.onClick(side * kParts + Fight, [this] { onBattleClick(); });
  }
}

bool RunLayer::init() {
  if (!ClimbLayer::init()) return false;
  elements_.build(this, table(barButton(Refresh, "", 410), cornerButton(Rules, "TLT_ACTDESC")));
  elements_.onClick(Refresh, [this] { onRefreshClick(); });
  elements_.onClick(
      Rules, [this] { UICommon::visitLayer(selfId(), LayerId::HelpPage, std::string(helpPage_)); });
  return true;
}

void RunLayer::onEnter() {
  ClimbLayer::onEnter();
  layout();
  fetchRun();
}

void RunLayer::layout() {
  const Run now = run();
  showFloors(
      {.rows = (now.progress + 1) / 2 + 2, .floorsHigh = now.progress + 4, .floor = now.floor});
  elements_.setText(Progress, str("SMASH_PROGRESS") + std::to_string(now.progress));
  elements_.setText(Reset, str("TOWER_RESET", now.resetsLeft));
  elements_.setText(Refresh, str("SHOP_REFRESH", now.refreshesLeft));
}

ReplyHandler RunLayer::onNothingToReset() {
  return onCode("E_CAMPAIGN_NONEED_RESET"_code, [this] { fetchRun(); }).thenError();
}

void RunLayer::onRefreshClick() {
  if (run().isOver) return UICommon::tell(str("E_CAMPAIGN_NEED_RESET"));
  if (player().money < run().refreshPrice) return UICommon::tell(str("E_NOT_ENOUGH_MONEY"));
  offerRefresh();
}

void RunLayer::onRankClick() { UICommon::enterLayer(selfId(), rankLayer_); }

}  // namespace kelvara

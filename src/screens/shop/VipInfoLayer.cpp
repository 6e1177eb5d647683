#include "screens/shop/VipInfoLayer.h"

#include <algorithm>

#include "config/Tables.h"
#include "config/TextStrings.h"
#include "model/Player.h"
#include "model/ShopRules.h"
#include "ui/kit/Furniture.h"
#include "ui/widgets/PlayerHead.h"

namespace kelvara {

namespace {

enum Id {
  Pages,
  Level,
  Bar,
  Points,
  Slash,
  Need,
  Gap,
  GapPre,
  GapIcon,
  GapPoints,
  GapAfter,
  GapLevel,
  Page,
  Heading,
  Privilege
};

constexpr float kPageHeight = 500;
constexpr Element kFigure = text("", 24, {}).colour(kYellow);

constexpr auto kScreen = table(
    picture("UI/ActivityMenu/img_paper591X162.png", {320, 660})
        .holding(picture("UI/StartMenu/img_lgnBarBg.png", {295.5f, 90}),
                 bar(Bar, "UI/StartMenu/img_lgnBar.png", {45.5f, 90}).anchor(kLeft).size({500, 16}),
                 picture("UI/Common/img_txtBg282x35.png", {295.5f, 45}).scale(1.35f, 1),
                 kFigure.at({285, 100}).anchor({1, 0}).id(Points),
                 kFigure.at({295.5f, 100}).anchor({0.5f, 0}).id(Slash),
                 kFigure.at({306, 100}).anchor({0, 0}).id(Need),
                 vipTitle("", {55, 115}, 0.5f).anchor(kLeft).id(Level),
                 group(Gap, {122, 45})
                     .holding(text("VIP_GAP_PRE", 24, {}).anchor(kLeft).id(GapPre),
                              picture("UI/Icon/icn_moneyS.png", {}).anchor(kLeft).id(GapIcon),
                              kFigure.anchor(kLeft).id(GapPoints),
                              text("VIP_GAP_AFTER", 24, {}).anchor(kLeft).id(GapAfter),
                              vipTitle("", {}, 0.5f).anchor(kLeft).id(GapLevel))),
    list(Pages, {18, 141}, {600, 430}, {{600, kPageHeight}}));

/// The parts of `Gap` from left to right, each with the room before it.
constexpr std::pair<Id, float> kGapLine[] = {
    {GapPre, 0}, {GapIcon, 0}, {GapPoints, 0}, {GapAfter, 2}, {GapLevel, 5}};

constexpr auto kPage = frame(kBoxFile, {40, 0}, {530, 490})
                           .anchor({0, 0})
                           .id(Page)
                           .holding(picture("UI/Vip/img_tltVipFg.png", {265, 460}),
                                    vipTitle("", {265, 460}, 0.5f).id(Heading));

constexpr auto privilegeAt(float y) {
  return table(picture("UI/Vip/img_blt.png", {40, y - 5}),
               richText(Privilege, 20, {55, y + 8}, {430, 0}));
}

void showPage(Elements& page, int32_t level) {
  const VipConfig& config = tables().getVipConfig(level);
  page.setVisible(Page, config.level == level);
  page.setText(Heading, vipTitleText(level) + TextStrings::getTitle("tlt_vipInf"));
  float y = 430;
  for (const std::string& privilege : config.texts) {
    Elements line;
    line.build(page[Page], privilegeAt(y));
    line.setText(Privilege, privilege);
    y -= line[Privilege]->contentSize().height + 8;
  }
}

}  // namespace

bool VipInfoLayer::init() {
  elements_.build(this, kScreen);
  elements_.setText(Slash, "/");
  return true;
}

void VipInfoLayer::onEnter() {
  RechargeScreen::onEnter();
  const int32_t level = player().vipLevel;
  const auto top = static_cast<int32_t>(tables().all().vipLevels.size()) - 1;
  showStanding(level, top);
  showPages(std::max(std::min(level, top), 1), top);
}

void VipInfoLayer::onExit() {
  elements_.list(Pages)->clear();
  RechargeScreen::onExit();
}

void VipInfoLayer::showStanding(int32_t level, int32_t top) {
  const bool canRise = level < top;
  const int64_t points = vipPoints(player());
  const int32_t need = tables().getVipConfig(canRise ? level + 1 : level).limit;
  elements_.setText(Level, vipTitleText(level));
  elements_.setText(Points, points);
  elements_.setText(Need, need);
  elements_.setProgress(
      Bar, canRise && need != 0 ? static_cast<float>(points) / static_cast<float>(need) : 1);
  elements_.setVisible(Gap, canRise);
  if (canRise) showGap(need - points, level + 1);
}

void VipInfoLayer::showGap(int64_t points, int32_t nextLevel) {
  elements_.setText(GapPoints, points);
  elements_.setText(GapLevel, vipTitleText(nextLevel));
  float x = 0;
  for (const auto& [id, room] : kGapLine) {
    elements_[id]->setPosition(x + room, 0);
    x += room + elements_[id]->contentSize().width;
  }
}

void VipInfoLayer::showPages(int32_t first, int32_t top) {
  elements_.fill(Pages, top - first + 1, kPage,
                 [first](Elements& page, int index) { showPage(page, first + index); });
}

}  // namespace kelvara

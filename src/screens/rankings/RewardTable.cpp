#include "screens/rankings/RewardTable.h"

#include "screens/rankings/PaperPage.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id { Paper, Step };

constexpr Element label(const char* key, float size, Point place) {
  return text(key, size, place).anchor({0, 0.5f}).shadow(kBlack);
}

struct Layout {
  Element step, caption;
  size_t mostIcons;
  float iconX, iconStep;
  bool centred = true;  // about `iconX`; otherwise the icons begin there
};

constexpr Element kStep = label("", 25, {35, 70}).id(Step).fit({130, 0});
constexpr Element kCaption = label("PVP_REWARD_REWARD", 24, {}).fit({72, 0});
constexpr Layout kTwo{kStep.fit({210, 0}), kCaption.at({250, 70}), 2, 397, 138};
constexpr Layout kThree{kStep, kCaption.at({170, 70}), 3, 356, 110};
constexpr Layout kKill{
    kStep.textSize(24).at({35, 80}).fit({70, 0}), kCaption.at({35, 50}), SIZE_MAX, 106, 120, false};
constexpr float kIconTop = 115;

constexpr auto kRow = table(kPaperRow.id(Paper));

std::string rankLabel(const RankReward& step) {
  constexpr int32_t kOpenEnd = 1'000'000;
  if (step.rankstart == step.rankend) return str("PVP_TOP_10_RANK", step.rankstart);
  if (step.rankend >= kOpenEnd) return str("PVP_REWARD_RANK2", step.rankstart);
  return str("PVP_REWARD_RANK1", step.rankstart, step.rankend);
}

void showStep(Elements& cell, const RewardStep& step, const Layout& layout, Node* page) {
  cell.build(cell[Paper], table(layout.step, layout.caption));
  cell.setText(Step, step.label);
  const size_t count = std::min(step.rewards.items.size(), layout.mostIcons);
  float x = layout.iconX;
  if (layout.centred) x -= layout.iconStep * (static_cast<float>(count) - 1) / 2;
  for (size_t i = 0; i < count; ++i, x += layout.iconStep) {
    RewardIcon* icon = RewardIcon::create(step.rewards.items[i], {.popupParent = page});
    if (!icon) continue;
    icon->setPosition(x, kIconTop);
    cell[Paper]->addChild(icon);
  }
}

}  // namespace

std::vector<RewardStep> rewardSteps(const SpecialReward& reward, const char* pointsKey) {
  std::vector<RewardStep> steps;
  if (pointsKey)
    for (const PtsReward& step : reward.points)
      steps.push_back({str(pointsKey, step.pts), step.rewards});
  for (const RankReward& step : reward.ranks) steps.push_back({rankLabel(step), step.rewards});
  return steps;
}

void showRewardTable(Elements& elements, int list, std::vector<RewardStep> steps, RewardIcons icons,
                     Node* page, CellList::Place place) {
  const Layout* usual = icons == RewardIcons::Two ? &kTwo : &kThree;
  const auto show = [usual, page](Elements& cell, const RewardStep& step) {
    showStep(cell, step, step.isKill ? kKill : *usual, page);
  };
  elements.fill(list, std::move(steps), kRow, show, place);
}

}  // namespace kelvara

#include "screens/modes/expedition/ExpeditionSceneScrollLayer.h"

#include "model/Player.h"
#include "screens/modes/expedition/ExpeditionRules.h"
#include "ui/kit/Elements.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Frame, Head, Cleared, Name };

constexpr int kIconBand = -5;

constexpr auto kIcon =
    table(button(Frame, "", {})
              .look("UI/Scene/btn_msnHed2.png")
              .anchor({0.5f, 0})
              .still()
              .inList()
              .holding(picture(Head, {58, 80}),
                       picture("UI/Scene/btn_msnHed2_2.png", {58, 68}).id(Cleared)),
          text(Name, 24, {0, 138}).anchor({0.5f, 0}).fit({220, 0}));
constexpr Colour kClearedName{128, 128, 128};
constexpr float kStarRow = 17;

constexpr Size kView{640, 960};
constexpr int kTileHeight = 1280;
constexpr int kMargin = 300;  // above the highest level, and visible below the next one

std::vector<float> starPlaces(int32_t stars) {
  if (stars == 3) return {-35, 0, 35};
  if (stars == 2) return {-20, 20};
  if (stars == 1) return {0};
  return {};
}

std::vector<const ExpeditionLevelInfo*> levelsUpTo(const ExpeditionBattleField& field, int last) {
  std::vector<const ExpeditionLevelInfo*> levels;
  for (const int32_t id : field.levels)
    if (std::ssize(levels) <= last)
      levels.push_back(ExpeditionManager::instance().getLevelInfo(id));
  return levels;
}

float getSceneHeight(const std::vector<const ExpeditionLevelInfo*>& levels) {
  int32_t height = kTileHeight;
  for (const ExpeditionLevelInfo* level : levels) height = std::max(height, level->y + kMargin);
  return static_cast<float>(height);
}

}  // namespace

bool ExpeditionMapIcon::init(const ExpeditionLevelInfo& level, bool enabled) {
  Elements elements(kIconBand);
  elements.build(this, kIcon);
  elements.setPicture(Head, fmt::format("card/Small/{}.png", level.icon));
  elements.setVisible(Cleared, !enabled);
  elements.setText(Name, level.name);
  elements.setColour(Name, enabled ? kWhite : kClearedName);
  const char* star = enabled ? "UI/Scene/icn_msnStrBg.png" : "UI/Scene/icn_msnStr.png";
  for (const float x : starPlaces(level.star)) elements.build(this, picture(star, {x, kStarRow}));
  elements.onClick(Frame, [this, &level, enabled] {
    if (!enabled) return UICommon::tell(str("EXPEDITION_ALREADY_CLEAR"));
    if (callback_) callback_(level);
  });
  return true;
}

bool ExpeditionSceneScrollLayer::init() {
  setDirection(Vertical);
  setBounces(false);
  setTouchPriority(touch::kMap);
  return ScrollView::init(kView);
}

void ExpeditionSceneScrollLayer::onEnter() {
  ScrollView::onEnter();
  refresh();
}

void ExpeditionSceneScrollLayer::onExit() {
  removeAllChildren();
  ScrollView::onExit();
}

void ExpeditionSceneScrollLayer::refresh() {
  const int32_t id = client().battle.expeditionScene;
  const ExpeditionBattleField* field = ExpeditionManager::instance().getBattleFieldInfo(id);
  if (!field) return;
  const int next = getEnabledLevelIndex(role().expedition, id);
  const auto levels = levelsUpTo(*field, next);
  const float height = getSceneHeight(levels);
  layBackground(field->bgstr, height);
  setContentSize(kView.width, height);

  for (int index = 0; const ExpeditionLevelInfo* level : levels) {
    ExpeditionMapIcon* icon = ExpeditionMapIcon::create(*level, index++ == next);
    icon->setCallback(pressed_);
    icon->setPosition(static_cast<float>(level->x), static_cast<float>(level->y));
    addChild(icon);
  }
  const auto wanted = static_cast<float>(kMargin - (levels.empty() ? 0 : levels.back()->y));
  setContentOffset({0, std::clamp(wanted, kView.height - height, 0.0f)}, true);
}

void ExpeditionSceneScrollLayer::layBackground(const std::string& file, float height) {
  // The lowest lies in front, since the picture may be higher than a tile.
  for (int y = 0; static_cast<float>(y) < height; y += kTileHeight)
    Elements().build(
        this,
        picture(file.c_str(), {kView.width / 2, static_cast<float>(y)}).anchor({0.5f, 0}).z(-y));
}

}  // namespace kelvara

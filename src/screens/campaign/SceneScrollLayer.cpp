#include "screens/campaign/SceneScrollLayer.h"

#include "model/Player.h"
#include "model/StoryRules.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Frame, Head, Name, Ground, Titles, Stars, StarCount };

constexpr const char* kStar = "UI/Scene/icn_msnStr.png";
constexpr const char* kNoStar = "UI/Scene/icn_msnStrBg.png";

constexpr int kIconBand = -5;
constexpr Size kMapView{640, 960}, kMapSize{640, 1490};
constexpr float kFocusHeight = 400;

constexpr auto iconOn(const char* frame) {
  return table(panel(frame, {0, 0})
                   .id(Frame)
                   .anchor({0.5f, 0})
                   .inList()
                   .holding(picture(Head, {0, 28}).anchor({0.5f, 0})),
               text(Name, 24, {0, 138}).anchor({0.5f, 0}).fit({230, 0}));
}
/// The places of a level's stars, by the number of its difficulties, from one.
constexpr float kStarPlaces[3][3] = {{0}, {-20, 20}, {-35, 0, 35}};

constexpr float kTitleStep = 160, kTitleMargin = 30, kNameLift = 20;
constexpr Element kArrow = picture("UI/Scene/img_arwh70.png", {0, 55}).anchor({0, 0.5f});
constexpr auto kStrip = table(
    picture("UI/Scene/img_msnSltBg.png", {0, 0}).id(Ground).anchor({0, 0}),
    list(Titles, {40, 0}, {560, 110}, {.cell = {kTitleStep, 110}, .sideways = true}).noBounce(),
    kArrow, kArrow.at({605, 55}).flipX());
constexpr auto kTitle =
    button(Frame, "", {2, 0})
        .anchor({0, 0})
        .still()
        .inList()
        .holding(text(Name, 24, {}).fit({146, 0}),
                 group(Stars, {}).holding(picture(kStar, {20, 22}).anchor({0, 0}),
                                          text(StarCount, 26, {58, 24})
                                              .anchor({0, 0})
                                              .fit({90, 0})
                                              .colour(kAmber)
                                              .shadow({46, 28, 1})));

/// The fewer fights a day a level allows, the grander its frame.
const char* frameOf(const LevelInfo& level) {
  if (isPlayedOnce(level)) return "UI/Scene/btn_msnHed3.png";
  return level.chance <= 9 ? "UI/Scene/btn_msnHed2.png" : "UI/Scene/btn_msnHed1.png";
}

}  // namespace

bool SceneMapIcon::init(const LevelInfo& level, Callback chosen) {
  if (level.difficulties.empty()) return false;
  Elements icon(kIconBand);
  icon.build(this, iconOn(frameOf(level)));
  icon.setPicture(Head, fmt::format("card/Small/{}.png",
                                    level.icon != 0 ? level.icon : level.difficulties[0].icon));
  icon[Head]->setPositionX(icon[Frame]->contentSize().width / 2);
  icon.setText(Name, level.name);

  const int stars = starsOf(role(), level.id);
  if (const auto count = std::ssize(level.difficulties); count <= std::ssize(kStarPlaces))
    for (int i = 0; i < count; ++i)
      icon.build(this, picture(i < stars ? kStar : kNoStar, {kStarPlaces[count - 1][i], 0}));

  icon.onClick(Frame, [&level, stars, chosen = std::move(chosen)] {
    if (stars > 0 && isPlayedOnce(level)) return UICommon::tell(str("E_BATTLE_ALREADY_CLEAR"));
    chosen(level);
  });
  return true;
}

bool SceneScrollLayer::init(SceneMapIcon::Callback chosen) {
  if (!CellList::init(kMapView, {})) return false;
  chosen_ = std::move(chosen);
  setContentSize(kMapSize);
  setBounces(false);
  setTouchPriority(touch::kMap);
  return true;
}

void SceneScrollLayer::refresh() {
  removeAllChildren();
  const LevelInfoManager& map = LevelInfoManager::instance();
  const BattleFieldInfo* chapter = map.getBattleFieldInfo(client().battle.battleFieldId);
  if (!chapter) return;
  Sprite* landscape = sprite(map.getBattleFieldSceneBg(chapter->bfid));
  landscape->setAnchorPoint(0, 0);
  addChild(landscape);

  const std::vector<const LevelInfo*> levels = reachableLevels(role(), *chapter);
  for (const LevelInfo* level : levels) {
    SceneMapIcon* icon = SceneMapIcon::create(*level, chosen_);
    if (!icon) continue;
    icon->setPosition(static_cast<float>(level->x), static_cast<float>(level->y));
    addChild(icon);
  }
  const auto height = static_cast<float>(heightInFocus(levels, client().battle.levelId));
  setContentOffset({0, std::clamp(kFocusHeight - height, minOffset().y, 0.0f)}, true);
}

bool ChapterTitleScrollLayer::init(std::function<void()> turned) {
  turned_ = std::move(turned);
  elements_.build(this, kStrip);
  setContentSize(elements_[Ground]->contentSize());
  setTouchPriority(elements_.band() + 1);
  setTouchEnabled(true);
  refresh();
  return true;
}

void ChapterTitleScrollLayer::refresh() {
  std::vector<BattleFieldInfo> chapters;
  float offset = 0;
  for (const auto& [id, chapter] : LevelInfoManager::instance().battleFields()) {
    if (id == client().battle.battleFieldId)
      offset = kTitleMargin - kTitleStep * static_cast<float>(chapters.size());
    chapters.push_back(chapter);
  }
  elements_.fill(
      Titles, std::move(chapters), kTitle,
      [this](Elements& cell, const BattleFieldInfo& chapter) { showTitle(cell, chapter); });
  elements_.list(Titles)->setContentOffset({offset, 0});
}

void ChapterTitleScrollLayer::showTitle(Elements& cell, const BattleFieldInfo& chapter) {
  const bool isOpen = client().checkBattleFieldEnable(&chapter);
  const bool isCurrent = chapter.bfid == client().battle.battleFieldId;
  const std::string look = LevelInfoManager::instance().getBattleFieldSceneTitleBg(chapter.bfid);
  GameButton* title = cell.button(Frame);
  backgrounds(title, look + "1.png", look + "3.png", look + "2.png");
  title->setEnabled(isOpen);
  title->setSelected(isCurrent);

  const Size size = title->contentSize();
  cell[Name]->setPosition(size.width / 2, size.height / 2 + (isOpen ? kNameLift : 0));
  cell.setText(Name, chapter.name);
  const ChapterStars stars = starsOf(role(), chapter);
  cell.setText(StarCount, fmt::format("{:02}/{:02}", stars.won, stars.all));
  cell.setVisible(Stars, isOpen);

  if (isCurrent) return;
  cell.onClick(Frame, [this, id = chapter.bfid] {
    client().battle.battleFieldId = id;
    elements_.list(Titles)->refresh();
    turned_();
  });
}

}  // namespace kelvara

#include "screens/modes/ConquestLayer.h"

#include "config/CommonConfig.h"
#include "model/ClientInfoManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { List, Entry };

struct Mode {
  int layer;
  const char *file, *titleKey;
  int32_t CommonConfig::*openLevel = nullptr;
};

// clang-format off
constexpr Mode kModes[] = {
    {LayerId::StoryMap,      "UI/Common/img_btl1_1.png", "tlt_juqing"},
    {LayerId::Tower,         "UI/Common/img_btl2_1.png", "tlt_tongtianta"},
    {LayerId::Compete,       "UI/Common/img_btl3_1.png", "tlt_jingji",         &CommonConfig::OpenDailyrank},
    {LayerId::VipLevel,      "UI/Common/img_btl4_1.png", "tlt_viplevel"},
    {LayerId::Rog,           "UI/Common/img_btl7_1.png", "tlt_rog",            &CommonConfig::RogLevel},
    {LayerId::Smash,         "UI/Common/img_btl5_1.png", "tlt_smash",          &CommonConfig::SmashLevel},
    {LayerId::EntireCompete, "UI/Common/img_btl6_1.png", "tlt_entire_compete", &CommonConfig::EntireLevel},
};
// clang-format on

// In restricted mode beginners see only the first modes.
constexpr size_t kBeginnerModes = 3;
constexpr int32_t kLastBeginnerLevel = 20;

constexpr Element kList = list(List, {13, 160}, {614, 570});
constexpr float kMiddle = 307, kRowHeight = 180, kHeight = kRowHeight * std::size(kModes);
constexpr float kStagger = 120;   // between two entries that slide
constexpr float kSlideWay = 474;  // on top of all staggers

std::span<const Mode> offeredModes(const ClientInfoManager& player) {
  const bool few = player.login.restrictedMode && player.role.base.level <= kLastBeginnerLevel;
  return {kModes, few ? kBeginnerModes : std::size(kModes)};
}

void enter(const Mode& mode) {
  const int32_t level = mode.openLevel ? CommonConfig::instance().*mode.openLevel : 0;
  if (ClientInfoManager::instance().role.base.level < level)
    return UICommon::tell(strf("LEVEL_OPEN_TIP", level));
  UICommon::enterLayer(LayerId::Conquest, mode.layer);
}

/// The titles stand in the right and the left half by turns.
GameButton* addEntry(Node* list, const Mode& mode, size_t row) {
  const float y = kHeight - kRowHeight * (static_cast<float>(row) + 0.5f);
  Elements elements;
  elements.build(list, button(Entry, "", {kMiddle, y}).look(mode.file).inList());
  elements.onClick(Entry, [&mode] { enter(mode); });
  GameButton* entry = elements.button(Entry);
  const auto [width, height] = entry->contentSize();
  const float side = row % 2 == 0 ? 0.75f : 0.25f;
  elements.build(entry, title(mode.titleKey, {width * side, height / 2}).scale(1.2f));
  return entry;
}

}  // namespace

bool ConquestLayer::init() {
  if (!ReturnLayer::init()) return false;
  elements_.build(this, kList);
  for (const Mode& mode : offeredModes(ClientInfoManager::instance())) {
    GameButton* entry = addEntry(elements_[List], mode, entries_.size());
    if (mode.layer == LayerId::StoryMap && !ClientInfoManager::instance().isTutorialFinished())
      Overlays::addTutorialListener(entry);
    entries_.push_back(entry);
  }
  return true;
}

void ConquestLayer::onEnter() {
  ReturnLayer::onEnter();
  elements_.list(List)->setContentHeight(kHeight);
  // A drag would take the story from under the tutorial's finger.
  elements_.list(List)->setTouchEnabled(ClientInfoManager::instance().isTutorialFinished());
}

void ConquestLayer::setAnimatePosition(float t) {
  const auto count = static_cast<float>(entries_.size());
  float shift = (kStagger * count + kSlideWay) * t - kStagger * (count - 1);
  for (Node* entry : entries_) {
    entry->setPosition(kMiddle + std::max(shift, 0.0f), entry->position().y);
    shift += kStagger;
  }
  ReturnLayer::setAnimatePosition(t);
}

}  // namespace kelvara

#include "screens/gear/RecycleLayer.h"

#include "config/CommonConfig.h"
#include "model/ClientInfoManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

struct Entry {
  int screen;  // also the id of its button
  const char *picture, *titleKey;
  int32_t CommonConfig::*level;
};

// clang-format off
constexpr Entry kEntries[] = {
    {LayerId::SellCard,         "UI/Common/img_rcl1_1.png", "tlt_sellcard",         &CommonConfig::SellCardLevel},
    {LayerId::SellInscription,  "UI/Common/img_rcl2_1.png", "tlt_sellinscription",  &CommonConfig::SellInscriptionLevel},
    {LayerId::ResetCardGrowup,  "UI/Common/img_rcl3_1.png", "tlt_resetcardgrowup",  &CommonConfig::ResetCardGrowupLevel},
    {LayerId::ResetCardBless,   "UI/Common/img_rcl4_1.png", "tlt_resetcardbless",   &CommonConfig::ResetCardBlessLevel},
    {LayerId::ResetCardEnchant, "UI/Common/img_rcl5_1.png", "tlt_resetcardenchant", &CommonConfig::ResetCardEnchantLevel},
};
// clang-format on

constexpr int kList = 0;
constexpr Element kArea = list(kList, {13, 160}, {614, 570});
constexpr float kRows = std::size(kEntries), kRowHeight = 180, kHomeX = 307;
constexpr float kStagger = 120;                 // by which an entry lags behind the one above
constexpr float kWay = kStagger * kRows + 474;  // of the last

/// At the progress `t` of the slide.
Point placeOf(int index, float t) {
  const auto below = kRows - 1 - static_cast<float>(index);  // entries
  return {kHomeX + std::max(kWay * t - kStagger * below, 0.0f), kRowHeight * (below + 0.5f)};
}

void enter(const Entry& entry) {
  const int32_t level = CommonConfig::instance().*entry.level;
  if (ClientInfoManager::instance().role.base.level < level)
    return UICommon::tell(strf("LEVEL_OPEN_TIP", level));
  UICommon::enterLayer(LayerId::Recycle, entry.screen);
}

}  // namespace

bool RecycleLayer::init() {
  if (!ReturnLayer::init()) return false;
  elements_.build(this, kArea);
  for (int i = 0; const Entry& entry : kEntries) {
    elements_.build(elements_[kList],
                    button(entry.screen, "", placeOf(i, 0)).look(entry.picture).inList());
    elements_.onClick(entry.screen, [&entry] { enter(entry); });
    Node* banner = elements_[entry.screen];
    const auto [width, height] = banner->contentSize();
    const float side = i++ % 2 == 0 ? 0.75f : 0.25f;
    elements_.build(banner, title(entry.titleKey, {width * side, height / 2}).scale(1.2f));
  }
  return true;
}

void RecycleLayer::onEnter() {
  ReturnLayer::onEnter();
  elements_.list(kList)->setContentHeight(kRowHeight * kRows);
}

void RecycleLayer::setAnimatePosition(float t) {
  for (int i = 0; const Entry& entry : kEntries)
    elements_[entry.screen]->setPosition(placeOf(i++, t));
  ReturnLayer::setAnimatePosition(t);
}

}  // namespace kelvara

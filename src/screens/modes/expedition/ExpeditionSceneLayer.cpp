#include "screens/modes/expedition/ExpeditionSceneLayer.h"

#include "model/Player.h"
#include "screens/campaign/MapTopBar.h"
#include "screens/modes/expedition/ExpeditionRules.h"
#include "screens/modes/expedition/ExpeditionSceneDetailLayer.h"
#include "screens/modes/expedition/ExpeditionSceneScrollLayer.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Map, TopBar, Back, Stars };

constexpr int kBackBand = touch::kMap - 1;  // takes touches before the map that scrolls behind it

constexpr auto kScreen = table(group(Map, {0, 0}).z(1), group(TopBar, {0, 960}).z(29),
                               backButton(Back).at({10, 835}).z(30).touch(kBackBand),
                               picture("UI/ActivityMenu/img_txtBg168X56.png", {546, 866})
                                   .z(30)
                                   .holding(picture("UI/Scene/icn_msnStr.png", {35, 28}),
                                            text(Stars, 24, {105, 28}).colour(kAmber)));
constexpr int kDetailZ = 31;

}  // namespace

void ExpeditionSceneLayer::onEnter() {
  ScreenLayer::onEnter();
  auto* map = make<ExpeditionSceneScrollLayer>();
  auto* detail = make<ExpeditionSceneDetailLayer>();
  map->setScenePressCallback(
      [detail](const ExpeditionLevelInfo& level) { detail->showWithLevelInfo(level); });

  elements_.build(this, kScreen);
  elements_.put(Map, map);
  elements_.put(TopBar, make<ExpeditionTopLayer>());
  page_.open(this, detail, kDetailZ);
  elements_.setText(Stars, starsText(role().expedition, client().battle.expeditionScene));
  elements_.onClick(Back,
                    [] { UICommon::enterLayer(LayerId::ExpeditionScene, LayerId::WorkdayEvent); });
}

void ExpeditionSceneLayer::onExit() {
  page_.close();
  elements_.clear();
  ScreenLayer::onExit();
}

}  // namespace kelvara

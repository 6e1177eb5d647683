#include "screens/campaign/SceneTopLayer.h"

#include "base/Format.h"
#include "config/ConfigManager.h"
#include "model/StoryRules.h"

namespace kelvara {

namespace {

enum Id { Level, Exp, ExpBar, AP, APBar, Countdown };

constexpr Element digits(Id id, Point place) {
  return title("", place).id(id).font("fonts/number2.plist");
}

constexpr Size kBarSize{200, 5};
constexpr auto kBar =
    picture("UI/Scene/img_msnTopBg.png", {0, 0})
        .anchor({0, 1})
        .holding(digits(Level, {64, 28}).colour(kAmber).scale(0.6f),
                 digits(Exp, {90, 20}).anchor({0, 0}).scale(0.4f),
                 bar(ExpBar, "UI/Scene/img_msnExpBar.png", {85, 12}).size(kBarSize),
                 digits(AP, {400, 20}).anchor({0, 0}).scale(0.4f),
                 bar(APBar, "UI/Scene/img_msnApBar.png", {393, 12}).size(kBarSize),
                 text("", 20, {593, 20}).id(Countdown).anchor({1, 0}).colour(kYellow));

}  // namespace

bool SceneTopLayer::init() {
  elements_.build(this, kBar);
  return true;
}

void SceneTopLayer::onEnter() {
  Node::onEnter();
  schedule(&SceneTopLayer::refresh, 1);
  refresh();
}

void SceneTopLayer::refresh(float) {
  const RoleBase& player = ClientInfoManager::instance().role.base;
  const auto showPart = [this](Id number, Id bar, int32_t part, int32_t whole) {
    elements_.setText(number, formatText("{}/{}", part, whole));
    elements_.setProgress(bar,
                          whole == 0 ? 1 : static_cast<float>(part) / static_cast<float>(whole));
  };
  const int32_t cap = ConfigManager::instance().getVipConfig(player.vipLevel).apMax;
  elements_.setText(Level, std::to_string(player.level));
  showPart(Exp, ExpBar, player.exp, ConfigManager::instance().getRoleExp(player.level)->exp);
  showPart(AP, APBar, player.ap, cap);
  const int64_t left = secondsToFullAP(player, cap, DateTime::now());
  elements_.setText(Countdown,
                    formatText("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60));
}

}  // namespace kelvara

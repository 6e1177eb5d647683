#include "screens/modes/expedition/ExpeditionTopLayer.h"

#include "base/Format.h"
#include "config/ConfigManager.h"
#include "model/ClientInfoManager.h"
#include "screens/modes/expedition/ExpeditionRules.h"

namespace kelvara {

namespace {

enum Id { Level, Exp, ExpBar, PP, PPBar, Refill };

constexpr Element digits(Id id, Point place) {
  return title("", place).font("fonts/number2.plist").id(id);
}
constexpr Size kGauge{200, 5};

constexpr auto kBar =
    picture("UI/Scene/img_msnTopBg2.png", {})
        .anchor({0, 1})
        .holding(digits(Level, {64, 28}).colour(kAmber).scale(0.6f),
                 digits(Exp, {90, 20}).anchor({0, 0}).scale(0.4f),
                 bar(ExpBar, "UI/Scene/img_msnExpBar.png", {85, 12}).size(kGauge),
                 digits(PP, {400, 20}).anchor({0, 0}).scale(0.4f),
                 bar(PPBar, "UI/Scene/img_msnApBar.png", {393, 12}).size(kGauge),
                 text("", 20, {593, 20}).anchor({1, 0}).colour(kYellow).id(Refill));

}  // namespace

bool ExpeditionTopLayer::init() {
  elements_.build(this, kBar);
  return true;
}

void ExpeditionTopLayer::onEnter() {
  Layer::onEnter();
  schedule(&ExpeditionTopLayer::refresh, 1);
  refresh(0);
}

void ExpeditionTopLayer::refresh(float) {
  ClientInfoManager::instance().updatePP();
  const RoleBase& base = ClientInfoManager::instance().role.base;
  const ConfigManager& config = ConfigManager::instance();
  const int32_t cap = config.getVipConfig(base.vipLevel).ppMax;
  const int64_t left = secondsToFullPP(base, cap, DateTime::now());
  elements_.setText(Level, std::to_string(base.level));
  showGauge(Exp, ExpBar, base.exp, config.getRoleExp(base.level)->exp);
  showGauge(PP, PPBar, base.pp, cap);
  elements_.setText(Refill,
                    formatText("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60));
}

void ExpeditionTopLayer::showGauge(int label, int bar, int32_t value, int32_t full) {
  elements_.setText(label, formatText("{}/{}", value, full));
  elements_.setProgress(bar, full == 0 ? 1 : static_cast<float>(value) / static_cast<float>(full));
}

}  // namespace kelvara

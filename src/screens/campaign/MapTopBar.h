#pragma once

#include "model/Energy.h"
#include "ui/kit/Elements.h"

namespace kelvara {

/// The bar above a map: the player's level and experience, the energy that fights there cost, and
/// the time until that is full. Its position is its upper left corner.
class MapTopBar : public Node {
 public:
  using EnergyOf = Energy (*)(const RoleBase&);

  MapTopBar(const char* ground, EnergyOf energy) : ground_(ground), energy_(energy) {}
  bool init();
  void onEnter() override;
  bool onTouchBegan(const Touch& touch) override;

 private:
  void refresh(float dt);
  void showGauge(int label, int bar, int32_t value, int32_t full);

  const char* ground_;
  EnergyOf energy_;
  Elements elements_;
};

struct SceneTopLayer : MapTopBar {
  SceneTopLayer() : MapTopBar("UI/Scene/img_msnTopBg.png", Energy::ap) {}
};

struct ExpeditionTopLayer : MapTopBar {
  ExpeditionTopLayer() : MapTopBar("UI/Scene/img_msnTopBg2.png", Energy::pp) {}
};

}  // namespace kelvara

#pragma once

#include <vector>

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The menu of battle modes: a column of banners that slide in one after the other.
class ConquestLayer : public ReturnLayer {
 public:
  ConquestLayer() : ReturnLayer(LayerId::Conquest, LayerId::Main, "tlt_btl") {}
  bool init() override;
  void onEnter() override;

  void setAnimatePosition(float t) override;

 private:
  std::vector<Node*> entries_;  // children of the list, from the top
};

}  // namespace kelvara

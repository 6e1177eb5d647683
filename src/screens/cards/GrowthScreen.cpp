#include "screens/cards/GrowthScreen.h"

#include "ui/scene/UICommon.h"

namespace kelvara {

void enterGrowthScreen(int from, int to, const Card& card) {
  if (auto* screen = UICommon::getLayer<GrowthScreen>(to)) screen->setSelect(card);
  UICommon::enterLayer(from, to, {}, false, true);
}

}  // namespace kelvara

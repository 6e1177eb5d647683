#pragma once

#include "screens/cards/CatalogueLayer.h"

namespace kelvara {

struct InscriptionGuideLayer : CatalogueLayer {
  InscriptionGuideLayer();
};

struct RuneGuideLayer : CatalogueLayer {
  RuneGuideLayer();
};

}  // namespace kelvara

#pragma once

#include <vector>

#include "screens/cards/FilterButton.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/widgets/DetailPopup.h"
#include "ui/widgets/GuideIcon.h"

namespace kelvara {

/// What differs between the catalogues of cards, skins, inscriptions and runes.
struct CatalogueKind {
  static constexpr int kBand = 0;  // the touch priority of the icons

  int layerId;
  Filters filters;  // without choices there is no button, and 0 lets everything through
  /// The ids that have a configuration and pass the filter, in their order.
  std::vector<int32_t> (*ids)(int32_t filter);
  GuideIcon* (*icon)(int32_t id);
  DetailPopup* (*detail)(int32_t id);
  int backId = LayerId::Menu;
  const char* titleKey = "tlt_tujian";
};

extern const CatalogueKind kCardCatalogue;
/// Those of `ids` that have a card configuration and pass `country`, a filter of `kCardCatalogue`.
std::vector<int32_t> cardsOfCountry(std::vector<int32_t> ids, int32_t country);

/// Everything of one kind that the game has, whether the player owns it or not.
class CatalogueLayer : public ReturnLayer {
 public:
  explicit CatalogueLayer(const CatalogueKind& kind)
      : ReturnLayer(kind.layerId, kind.backId, kind.titleKey), kind_(kind) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// Does nothing if the filter is in force already.
  void setFilter(int32_t filter);

 private:
  void updateGuide(int32_t filter);

  CatalogueKind kind_;
  int32_t filter_ = 0;
  FilterButton* filterButton_ = nullptr;  // a child
  PopupSlot<DetailPopup> detail_;
};

struct CardGuideLayer : CatalogueLayer {
  CardGuideLayer();
};

struct SkinGuideLayer : CatalogueLayer {
  SkinGuideLayer();
};

}  // namespace kelvara

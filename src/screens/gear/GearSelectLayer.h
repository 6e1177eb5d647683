#pragma once

#include "screens/gear/GearKind.h"

namespace kelvara {

/// The picker of inscriptions or runes. It lists those candidates of which the player holds any.
class GearSelectLayer : public PickerLayer {
 public:
  explicit GearSelectLayer(const GearKind& gear, const PickerShell& shell = kScreenShell)
      : PickerLayer(gear.picker, shell), gear_(gear) {}

 protected:
  /// For a bag.
  GearSelectLayer(const GearKind& gear, int layerId, const char* titleKey)
      : PickerLayer(gear.picker.as(layerId, titleKey), kBagShell), gear_(gear), isBag_(true) {}

 private:
  PickerList* createList() override;
  DetailPopup* createDetail(int64_t id, bool toConfirm) override;
  void fillBag(CardSelectInfo& bag) override;
  /// All candidates that pass the filter, sorted, even those that are disabled or not listed.
  std::vector<int64_t> selectable() const override;

  const GearKind& gear_;
  bool isBag_ = false;
};

/// Makes everything that the player holds a candidate of the picker. Given a card, it disables what
/// that card can't take.
void offerGear(CardSelectInfo& info, const GearKind& gear, const Role& role,
               const Card* card = nullptr);

struct InscriptionSelectLayer : GearSelectLayer {
  InscriptionSelectLayer() : GearSelectLayer(kInscriptions) {}
};
struct SellInscriptionSelectLayer : GearSelectLayer {
  SellInscriptionSelectLayer() : GearSelectLayer(kInscriptions, kSaleShell) {}
};
struct InscriptionViewLayer : GearSelectLayer {
  InscriptionViewLayer() : GearSelectLayer(kInscriptions, LayerId::InscriptionView, "tlt_glyph") {}
};

struct RuneSelectLayer : GearSelectLayer {
  RuneSelectLayer() : GearSelectLayer(kRunes) {}
};
struct SellRuneSelectLayer : GearSelectLayer {
  SellRuneSelectLayer() : GearSelectLayer(kRunes, kSaleShell) {}
};
struct RuneViewLayer : GearSelectLayer {
  RuneViewLayer() : GearSelectLayer(kRunes, LayerId::RuneView, "tlt_rune") {}
};

}  // namespace kelvara

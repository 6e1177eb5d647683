#pragma once

#include "screens/gear/GearKind.h"

namespace kelvara {

/// The picker of inscriptions or runes. It lists the candidates that have a count in its record.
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
  /// All candidates that pass the filter, in their order, whether listed and enabled or not.
  std::vector<int64_t> selectable() const override;

  const GearKind& gear_;
  bool isBag_ = false;
};

/// Makes all that the player holds the candidates of a picker. With a card, what it can't take is
/// disabled.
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

#pragma once

#include "screens/gear/GearKind.h"
#include "ui/widgets/DetailPopup.h"

namespace kelvara {

/// One inscription or rune with what its skill does.
class GearDetailLayer : public DetailPopup {
 public:
  /// `Plain` closes when its panel is touched. `ToSelect` has buttons instead: CONFIRM, which
  /// reports `DetailResult::Select`, and CANCEL.
  enum Form { Plain, ToSelect };

  bool init(const GearKind& kind, int32_t id, Form form = Plain);
};

template <const GearKind& kind, GearDetailLayer::Form form>
struct GearDetailOf : GearDetailLayer {
  static GearDetailOf* create(int32_t id, Callback callback = {}) {
    auto* popup = make<GearDetailOf>(kind, id, form);
    popup->setCallback(std::move(callback));
    return popup;
  }
};

using InscriptionDetailLayer = GearDetailOf<kInscriptions, GearDetailLayer::Plain>;
using InscriptionDetailSelectLayer = GearDetailOf<kInscriptions, GearDetailLayer::ToSelect>;
using RuneDetailLayer = GearDetailOf<kRunes, GearDetailLayer::Plain>;
using RuneDetailSelectLayer = GearDetailOf<kRunes, GearDetailLayer::ToSelect>;

}  // namespace kelvara

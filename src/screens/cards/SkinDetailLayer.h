#pragma once

#include "ui/widgets/DetailPopup.h"

namespace kelvara {

/// A skin in full size and, on request, what it gives to the card that wears it.
class SkinDetailLayer : public DetailPopup {
 public:
  SkinDetailLayer();
  virtual bool init(int32_t skin, Callback callback);

 protected:
  /// Puts one more button between the popup's own two.
  void addButton(const char* key, std::function<void()> clicked);

 private:
  void onBtnEffect();

  int32_t skin_ = 0;
};

template <class Detail = SkinDetailLayer>
Detail* skinDetail(int32_t skin, DetailPopup::Callback callback = {}) {
  return make<Detail>(skin, std::move(callback));
}

/// A skin that the card could wear. The added button reports `Change`.
struct SkinChangeDetailLayer : SkinDetailLayer {
  bool init(int32_t skin, Callback callback) override;
};

/// The skin that the card wears. The added button reports `Remove`, once the player has agreed to
/// the price.
struct SkinRemoveDetailLayer : SkinDetailLayer {
  bool init(int32_t skin, Callback callback) override;
};

}  // namespace kelvara

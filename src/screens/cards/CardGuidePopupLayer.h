#pragma once

#include <functional>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// The cards of the catalogue that the player has ever had, to pick one for a portrait or a flag.
/// It closes with the pick.
class CardGuidePopupLayer : public ModalLayer {
 public:
  using Callback = std::function<void(int cardId)>;

  static CardGuidePopupLayer* create(Callback picked) {
    return make<CardGuidePopupLayer>(std::move(picked));
  }
  bool init(Callback picked);

 private:
  void pick(int cardId);

  Callback picked_;
};

}  // namespace kelvara

#pragma once

#include <functional>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Lets the player pick a portrait or a flag from the cards they have ever owned, then closes.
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

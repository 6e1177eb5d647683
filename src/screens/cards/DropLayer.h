#pragma once

#include <functional>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// The shops and story levels from which a card or an evolve pill comes, with buttons to go there.
class DropLayer : public ModalLayer {
 public:
  enum Kind : int { OfCard, OfEvolvePill };

  static DropLayer* create(int kind, int32_t id) { return make<DropLayer>(kind, id); }
  bool init(int kind, int32_t id);
  void onEnter() override;

  /// Whether the player can go there; off in a battle. To be called before the popup is added.
  void setGotoEnable(bool enabled) { gotoEnabled_ = enabled; }
  /// Called on a tap beside the panel, which otherwise closes the popup.
  void setOnCloseCallback(std::function<void()> callback) { onClose_ = std::move(callback); }

 private:
  void onMask() override;

  int kind_ = OfCard;
  int32_t id_ = 0;
  bool gotoEnabled_ = true;
  std::function<void()> onClose_;
};

}  // namespace kelvara

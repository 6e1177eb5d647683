#pragma once

#include <functional>

#include "ui/kit/PopupLayer.h"

namespace kelvara {

/// The shops and story levels from which a card or an evolve pill comes, each with the way there.
/// Its opener removes it.
class DropLayer : public PopupLayer {
 public:
  enum Kind : int { OfCard, OfEvolvePill };

  static DropLayer* create(int kind, int32_t id) { return make<DropLayer>(kind, id); }
  DropLayer();
  bool init(int kind, int32_t id);
  void onEnter() override;

  /// To be called before the popup enters. Off in a battle.
  void setGotoEnable(bool enabled) { gotoEnabled_ = enabled; }
  /// Hears the taps beside the panel.
  void setOnCloseCallback(std::function<void()> callback) { onClose_ = std::move(callback); }

 protected:
  Node* getRoot() override;

 private:
  int kind_ = OfCard;
  int32_t id_ = 0;
  bool gotoEnabled_ = true;
  std::function<void()> onClose_;
};

}  // namespace kelvara

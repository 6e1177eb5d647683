#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Asks how many of something to buy, use or give. Its opener removes it, after either answer.
class AdjustPopupLayer : public ModalLayer {
 public:
  enum Kind { Buy, Use, Contribute, ContributeInSteps };  // the last has no text input
  using OnBuy = std::function<void(int itemId, int count)>;

  static AdjustPopupLayer* create(Kind kind, int itemId, int maximum) {
    return make<AdjustPopupLayer>(kind, itemId, maximum);
  }
  bool init(Kind kind, int itemId, int maximum);

  /// Called only with counts from 1 to the maximum.
  void setOnBuyCallback(OnBuy callback) { onBuy_ = std::move(callback); }
  void setOnCancelCallback(std::function<void()> callback) { onCancel_ = std::move(callback); }
  /// Sets the maximum to what is left of a limit, and the count to 1.
  void setCountParam(int used, int limit);
  void showTips(std::string_view text);

 private:
  /// The number in the box, which may be outside the range; 0 without one.
  int64_t count() const;
  void step(int by);
  void confirm();
  void onMask() override;

  OnBuy onBuy_;
  std::function<void()> onCancel_;
  int itemId_ = 0, range_ = 0;
};

}  // namespace kelvara

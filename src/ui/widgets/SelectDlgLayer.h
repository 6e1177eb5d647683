#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Offers a few texts to choose from, in columns of four. It closes with the answer.
class SelectDlgLayer : public ModalLayer {
 public:
  enum Buttons { Large, Small };  // room for eight and for twelve
  static constexpr int kNoChoice = -1;
  /// Called with the index of the chosen text, or `kNoChoice` after a tap outside the panel.
  using Callback = std::function<void(int choice)>;

  static SelectDlgLayer* create(const std::vector<std::string>& texts, Callback chosen,
                                Buttons buttons = Large) {
    return make<SelectDlgLayer>(texts, std::move(chosen), buttons);
  }
  bool init(const std::vector<std::string>& texts, Callback chosen, Buttons buttons);

  /// The centre of a button in the panel.
  static Point placeOf(int choice, int count, Buttons buttons);

 private:
  void onMask() override { choose(kNoChoice); }
  void choose(int choice);

  Callback chosen_;
};

}  // namespace kelvara

#include "screens/main/SuggestLayer.h"

namespace kelvara {

namespace {

enum Id { Input, Confirm, Cancel };

constexpr auto kPopup =
    panel("UI/Common/img_cmnBgS.png", kCentre)
        .holding(title("tlt_suggest", {255, 245}), confirmPair(Confirm, Cancel, 60),
                 editBox(Input, "UI/Common/input_bg.png", {255, 190}, {400, 72}, "SUGGESTION_TIP")
                     .anchor({0.5f, 1})
                     .colour({28, 0, 0})
                     .maxLength(50));

}  // namespace

bool SuggestLayer::init() {
  if (!ModalLayer::init(kPopup, touch::kPicker)) return false;
  elements_.onClick(Cancel, [this] { removeFromParent(); });
  elements_.onClick(Confirm, [this] {
    if (!elements_.text(Input).empty()) removeFromParent();
  });
  return true;
}

}  // namespace kelvara

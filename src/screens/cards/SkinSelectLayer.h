#pragma once

#include <functional>
#include <vector>

#include "model/Items.h"
#include "ui/widgets/IconGridPopup.h"

namespace kelvara {

/// The skins that the player holds for one card. Its opener removes it.
class SkinSelectLayer : public IconGridPopup {
 public:
  static constexpr int32_t kNoChoice = -1;
  /// Called with the skin to wear, or with `kNoChoice` after a tap beside the panel.
  using Callback = std::function<void(int32_t skin)>;

  SkinSelectLayer();
  /// Unless the popup is `clickable`, a tap on an icon only shows the details of the skin.
  static SkinSelectLayer* create(std::vector<SkinInfo> skins, int32_t worn, Callback chosen,
                                 bool clickable = true) {
    return make<SkinSelectLayer>(std::move(skins), worn, std::move(chosen), clickable);
  }
  bool init(std::vector<SkinInfo> skins, int32_t worn, Callback chosen, bool clickable);

 private:
  int iconCount() const override { return static_cast<int>(skins_.size()); }
  Node* makeIcon(int index) override;
  void onClickBG() override { report(kNoChoice); }
  void onClicked(int32_t skin);
  void report(int32_t skin) const;

  std::vector<SkinInfo> skins_;
  int32_t worn_ = 0;
  Callback chosen_;
  bool clickable_ = true;
  PopupSlot<Node> detail_;
};

}  // namespace kelvara

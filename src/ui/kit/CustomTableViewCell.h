#pragma once

#include "engine/TableView.h"
#include "ui/kit/Looks.h"

namespace kelvara {

/// A row that shows one of two pictures, as the tabs of a list do.
class CustomTableViewCell : public TableCell {
 public:
  static CustomTableViewCell* create() { return make<CustomTableViewCell>(); }

  /// Adds both pictures, in the lower left corner. A row that is reused must be emptied first.
  void setSprite(std::string_view normal, std::string_view highlighted) {
    normal_ = sprite(normal);
    highlighted_ = sprite(highlighted);
    for (Sprite* picture : {normal_, highlighted_}) {
      picture->setAnchorPoint(0, 0);
      addChild(picture);
    }
    setHeightLight(false);
  }
  void setHeightLight(bool on) {
    normal_->setVisible(!on);
    highlighted_->setVisible(on);
  }
  bool getHeightLightEnable() const { return highlighted_->isVisible(); }

  /// An id that the owner chooses, such as that of the page that a tab opens.
  void setCellId(int id) { id_ = id; }
  int getCellId() const { return id_; }

 private:
  Sprite *normal_ = nullptr, *highlighted_ = nullptr;
  int id_ = 0;
};

}  // namespace kelvara

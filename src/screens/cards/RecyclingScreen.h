#pragma once

#include <memory>
#include <span>

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// What differs between the screens of the sales and the resets.
struct RecyclingKind {
  int layerId;
  const char* titleKey;
  const char* background;
  int picker = LayerId::SellCardSelect;
};

/// A screen of the recycle hub: one button opens a picker, another sells or resets the picks.
class RecyclingScreen : public ReturnLayer {
 public:
  /// The ids that every table has. A subclass's own ids begin at `OwnIds`.
  enum Id { Select, Recycle, Background, OwnIds };

  void onEnter() override;
  void onExit() override;

 protected:
  RecyclingScreen(const RecyclingKind& kind, CardSelectInfo::Mode mode, int32_t maxCount,
                  std::span<const Element> table);

  /// Adds the candidates to a record that has none.
  virtual void offer(CardSelectInfo& info) = 0;
  virtual void showPicks() = 0;
  /// The click on `Recycle`, which is enabled while there are picks.
  virtual void recycle() = 0;

  void onSelect();
  /// Forgets the picks, which have been sold or reset.
  void clearPicks();

  const std::vector<int64_t>& picks() const { return info_->selected; }

 private:
  void refresh();

  RecyclingKind kind_;
  std::shared_ptr<CardSelectInfo> info_;
  bool toPicker_ = false;  // the picks are only kept on the way to the picker
};

// The rows that the tables of recycling screens share.

constexpr Element selectButton(const char* key, Point place) {
  return button(RecyclingScreen::Select, key, place).textSize(25).shadow(kBlack);
}

constexpr Element recycleButton(const char* key) {
  return button(RecyclingScreen::Recycle, key, {510, 185})
      .look("UI/Common/btn_h57L_yellow.png", "UI/Common/btn_h57LG.png")
      .shadow(kBlack)
      .spends();
}

/// A caption, the icon of a currency and the text `id` for its amount.
constexpr auto amountRow(int id, const char* key, const char* icon, float y, float scale = 0.9f) {
  return shadowed(kBlack, table(picture("UI/Common/img_txtBg210x35.png", {160, y}),
                                text(key, 22, {70, y + 10}).anchor({0, 1}).fit({50, 0}),
                                picture(icon, {135, y}).scale(scale),
                                text(id, 22, {160, y + 10}).anchor({0, 1})));
}

}  // namespace kelvara

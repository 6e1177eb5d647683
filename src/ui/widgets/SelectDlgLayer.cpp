#include "ui/widgets/SelectDlgLayer.h"

#include <algorithm>

namespace kelvara {

namespace {

enum Id { Panel, FirstChoice };
constexpr auto kPanel =
    panel("UI/Common/img_cmnBgM.png", kCentre).id(Panel).holding(title("tlt_select", {255, 355}));
constexpr Element kChoice = button({}, "", {}).textSize(25).centred();

constexpr int kRows = 4;
struct Rows {
  float top, step;
};
constexpr Rows kRowsByCount[kRows] = {{192, 0}, {232, 110}, {262, 90}, {272, 70}};

struct Columns {
  Element button;
  float left[3];  // of one, of two and of more columns
  float step;
};
constexpr Columns kColumnsByButtons[] = {
    {kChoice.look("UI/Common/btn_h57M.png", "UI/Common/btn_h57MG.png").fit({180, 50}),
     {255, 135, 135},
     245},
    {kChoice.look("UI/Common/btn_h41SL.png", "UI/Common/btn_h41SLG.png").fit({115, 36}),
     {255, 172, 90},
     165},
};

}  // namespace

bool SelectDlgLayer::init(const std::vector<std::string>& texts, Callback chosen, Buttons buttons) {
  ModalLayer::init(kPanel, touch::kDetail);
  chosen_ = std::move(chosen);
  const int count = static_cast<int>(texts.size());
  for (int choice = 0; choice < count; ++choice) {
    const int id = FirstChoice + choice;
    elements_.build(elements_[Panel],
                    kColumnsByButtons[buttons].button.id(id).at(placeOf(choice, count, buttons)));
    elements_.setText(id, texts[choice]);
    elements_.onClick(id, [this, choice] { choose(choice); });
  }
  return true;
}

Point SelectDlgLayer::placeOf(int choice, int count, Buttons buttons) {
  const Rows& rows = kRowsByCount[std::min(count, kRows) - 1];
  const Columns& columns = kColumnsByButtons[buttons];
  const auto column = static_cast<float>(choice / kRows), row = static_cast<float>(choice % kRows);
  return {columns.left[std::min((count - 1) / kRows, 2)] + columns.step * column,
          rows.top - rows.step * row};
}

void SelectDlgLayer::choose(int choice) {
  removeFromParent();
  if (chosen_) chosen_(choice);
}

}  // namespace kelvara

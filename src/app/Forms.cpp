#include "app/Forms.h"

namespace kelvara {

void onChoice(Elements& row, int id, std::function<void()> chosen) {
  row.button(id)->setBackground(NineSlice::create("UI/StartMenu/img_svrSltBg.png"),
                                Control::Highlighted);
  row.onClick(id, std::move(chosen));
}

}  // namespace kelvara

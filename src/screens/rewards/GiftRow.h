#pragma once

#include "screens/rewards/EventRow.h"

// What the rows of the sign-in page and those for invited friends have in common.

namespace kelvara {

struct GiftRow {
  /// The ids of a row's own parts begin at `Own`.
  enum Id { Icon, Description, Progress, Receive, Own };
};

constexpr Element receiveButton(int id) { return eventRowButton(id, "REWARD_RECEIVE", 70); }

template <class... Parts>
constexpr auto giftRow(float height, const Parts&... parts) {
  return picture("UI/BonusMenu/img_awdIcnBak.png", {0, height})
      .anchor({0, 1})
      .holding(text(GiftRow::Description, 24, {153.8f, 32.6f}).anchor(kLeft).fit({435, 0}),
               richText(GiftRow::Progress, 24, {153.8f, 78}, {200, 30.85f}).anchor({0, 1}),
               group(GiftRow::Icon, {30, 118}), receiveButton(GiftRow::Receive), parts...);
}

constexpr Element giftList(int id, float rowHeight) {
  return list(id, {17.5f, 141}, {605, 611}, {.cell = {605, rowHeight}}).touch(-1);
}

}  // namespace kelvara

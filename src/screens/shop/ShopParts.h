#pragma once

#include <string>

#include "ui/kit/Elements.h"
#include "ui/kit/Furniture.h"

namespace kelvara {

// What the shops have in common.

constexpr const char *kPlainButton = "UI/Common/btn_h58S.png",
                     *kYellowButton = "UI/Common/btn_h58S_yellow.png";

/// The small icon of a `RewardType` that serves as a currency; empty for any other.
const char* currencyIcon(int32_t type);

/// Whether the player holds that much of a `ShopCurrency`; if not, they are told. False without a
/// message for a currency that the shops don't take.
bool checkPurse(int32_t currency, int32_t price);

/// The picture that the server names for an offer, or the default one if the shop has no such file.
std::string offerPicture(const std::string& name);

/// What the card draw and the gift shop have in common: three tabs above a list of offers.
namespace offers {

enum Id { List, DrawTab, GiftTab, PayTab, Name, Description, Currency, Price, Buy, FirstOwnId };

constexpr Size kRowSize{583, 142};
constexpr Point kPicturePlace{72, 70};
constexpr Size kNameRoom{220, 36}, kDescriptionBox{270, 84};

constexpr auto row(const char* background) {
  return picture(background, {})
      .anchor({0, 0})
      .holding(text(Name, 24, {138, 114}).anchor(kLeft).fit(kNameRoom),
               text(Description, 20, {138, 96}).anchor({0, 1}).wrap(kDescriptionBox),
               text("E_SHOP_PRICE", 20, {462, 104}).anchor({1, 0.5f}),
               picture(Currency, {484, 104}), text(Price, 22, {504, 104}).anchor(kLeft),
               button(Buy, "BUY", {492, 48}).look("").fit({144, 0}).textSize(28).inList().spends());
}

/// `self` is the layer id of the screen, whose own tab is disabled.
void buildScreen(Elements& elements, Node* screen, int self);

void showRow(Elements& row, const std::string& name, const std::string& description,
             int32_t currency);
void showPrice(Elements& row, int32_t price);

}  // namespace offers

/// The line that counts down to new goods, and the button that gets them at once.
constexpr auto refreshBar(int id, float y) {
  return picture("UI/Common/img_txtBg279x35.png", {175, y})
      .holding(countdown(id, 24, {15, 15}).anchor({0, 0.5f}).fit({262, 0}));
}
constexpr Element refreshButton(int id) { return button(id, "", {530, 180}).textSize(24); }

void startRefreshCountdown(CountdownLabel* label, int32_t seconds);

/// Asks whether to pay `price` for new goods, if any refreshes are left. `renew` fetches the
/// refreshes of a new day.
void askForRefresh(int32_t refreshesLeft, int32_t price, Node* page, std::function<void()> refresh,
                   const std::function<void()>& renew);

}  // namespace kelvara

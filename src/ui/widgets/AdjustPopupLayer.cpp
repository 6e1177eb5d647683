#include "ui/widgets/AdjustPopupLayer.h"

#include <algorithm>
#include <cstdlib>

#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Count, Less, More, Most, Tip, Confirm, Cancel };

constexpr Element amountBox(float y) {
  return frame("UI/ActivityMenu/img_txtBg168X56.png", {42, y}, {424, 56}).anchor({0, 1});
}

constexpr auto typedAmount(const char* caption, const char* unit, float y) {
  return table(
      amountBox(y).holding(text(caption, 30, {84.8f, 28}),
                           editBox(Count, "UI/Common/input_blank.png", {212, 28}, {240, 48})
                               .textSize(36)
                               .colour(kGold)
                               .centred()
                               .maxLength(10)
                               .numeric(),
                           text(unit, 30, {339.2f, 28}).fit({130, 0}).colour(kGold)),
      text(Tip, 25, {255, 145}).wrap({420, 67}).centred().colour(kGold));
}

/// An amount that only the buttons change.
constexpr auto kGoldAmount =
    table(amountBox(310), text("GOLD", 30, {100, 300}).anchor({0, 1}).fit({130, 0}),
          text(Count, 36, {250, 300}).anchor({0, 1}).colour(kGold),
          text("WAN", 30, {380, 300}).anchor({0, 1}).fit({84, 0}).colour(kGold),
          text(Tip, 25, {56, 180}).anchor({0, 1}).wrap({407, 67}).colour(kGold));

constexpr auto content(const char* titleKey, const auto& amount, float stepsY) {
  const Element step = button({}, "", {}).look("UI/Common/btn_h41SL.png").textSize(36);
  const auto answer = [](int id, const char* key, float x) {
    return button(id, key, {x, 68}).look("UI/Common/btn_h57L_yellow.png").size({155, 57}).spends();
  };
  return panel("UI/Common/img_cmnBgM.png", {65, 660})
      .size({510, 386})
      .anchor({0, 1})
      .holding(title(titleKey, {255, 355}), amount, step.id(Less).at({105, stepsY}),
               step.id(More).at({255, stepsY}),
               button(Most, "GUILD_CONTRIBUTE_MAXNUMBER", {405, stepsY})
                   .look("UI/Common/btn_h41SL.png")
                   .textSize(24),
               answer(Confirm, "CONFIRM", 151), answer(Cancel, "CANCEL_APPLY", 370));
}

constexpr std::array kContentByKind = {
    content("tlt_buy", typedAmount("GIFT_BUY", "GIFT_NUM", 310), 215),
    content("tlt_use", typedAmount("ITEM_USE", "ITEM_NUM", 300), 200),
    content("tlt_guildcontribute", typedAmount("GOLD", "WAN", 310), 215),
    content("tlt_guildcontribute", kGoldAmount, 215)};

}  // namespace

bool AdjustPopupLayer::init(Kind kind, int itemId, int maximum) {
  ModalLayer::init(kContentByKind[kind], touch::kQuantity);
  itemId_ = itemId;
  setCountParam(0, maximum);

  elements_.setText(Less, "-");
  elements_.setText(More, "+");
  elements_.onClick(Less, [this] { step(-1); });
  elements_.onClick(More, [this] { step(1); });
  elements_.onClick(Most, [this] { elements_.setText(Count, range_); });
  elements_.onClick(Confirm, [this] { confirm(); });
  elements_.onClick(Cancel, [this] { onMask(); });
  return true;
}

void AdjustPopupLayer::setCountParam(int used, int limit) {
  range_ = limit - used;
  elements_.setText(Count, 1);
}

void AdjustPopupLayer::showTips(std::string_view text) { elements_.setText(Tip, text); }

int64_t AdjustPopupLayer::count() const {
  return std::strtoll(elements_.text(Count).c_str(), nullptr, 10);
}

void AdjustPopupLayer::step(int by) {
  elements_.setText(Count, std::max<int64_t>(std::min<int64_t>(count() + by, range_), 1));
}

void AdjustPopupLayer::confirm() {
  const int64_t chosen = count();
  if (chosen < 1 || chosen > range_) return UICommon::tell(str("BAD_FORMAT"));
  if (onBuy_) onBuy_(itemId_, static_cast<int>(chosen));
}

void AdjustPopupLayer::onMask() {
  if (onCancel_) onCancel_();
}

}  // namespace kelvara

#pragma once

#include <functional>

#include "screens/cards/RecyclingScreen.h"

namespace kelvara {

struct MessageReturnCardSell;

/// Sells any number of picks at once. A subclass says what they are and what they yield.
class SaleLayer : public RecyclingScreen {
 public:
  enum { Area = OwnIds, FirstYield };

 protected:
  struct Kind {
    RecyclingKind screen;
    CardSelectInfo::Mode mode;
    std::span<const Element> table;  // `saleRows`, and the rows that show the yield
    int32_t rare;                    // from this rarity on, the player must confirm
    const char* rareKey;
  };

  explicit SaleLayer(const Kind& kind);

  virtual int32_t highestPickedRarity() const = 0;
  virtual void sell() = 0;

  /// `icon` places its node from the upper left corner of its cell; null leaves the cell empty.
  void showIcons(int count, std::function<Node*(int index)> icon);

 private:
  void recycle() override;

  Kind kind_;
};

constexpr auto saleRows(const char* selectKey) {
  return table(selectButton(selectKey, {320, 285}), recycleButton("SELL"),
               list(SaleLayer::Area, {170, 350}, {300, 300}).noBounce());
}

/// Sells cards that are in no deck and not locked, for gold and tokens.
class SellCardLayer : public SaleLayer {
 public:
  SellCardLayer();

 private:
  void offer(CardSelectInfo& info) override;
  void showPicks() override;
  int32_t highestPickedRarity() const override;
  void sell() override;
  void onWebSellCard(const MessageReturnCardSell& reply);
};

}  // namespace kelvara

#pragma once

#include <string>

#include "ui/widgets/DetailPopup.h"

namespace kelvara {

/// Tells what an item is. A touch on its panel closes it as soon as the finger lands.
class ItemDetailBase : public DetailPopup {
 public:
  bool init();
  /// To be called before the popup enters.
  void initType(int32_t item) { item_ = item; }

  void onEnter() override;

 protected:
  struct Content {
    Node* icon;
    std::string description;
    std::string name = {};  // for an icon that shows none
  };
  virtual Content contentOf(int32_t item) const = 0;

 private:
  int32_t item_ = 0;
};

/// For a currency, pill or box; `initType` takes its `CommonSprite::Kind`.
class ItemDetailLayer : public ItemDetailBase {
 public:
  static ItemDetailLayer* create() { return make<ItemDetailLayer>(); }

 private:
  Content contentOf(int32_t kind) const override;
};

class FestivalMoneyDetailLayer : public ItemDetailBase {
  Content contentOf(int32_t id) const override;
};

class EvolvePillDetailLayer : public ItemDetailBase {
  Content contentOf(int32_t id) const override;
};

/// What the tables say about these items; empty where they say nothing.
std::string evolvePillDescription(int32_t id);
std::string festivalMoneyDescription(int32_t id);

}  // namespace kelvara

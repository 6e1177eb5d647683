#include "screens/shop/ShopLayer.h"

#include "model/Player.h"
#include "screens/shop/ShopCommonLayer.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/SelectDlgLayer.h"

namespace kelvara {

namespace {

enum Id { Switch };
constexpr Element kSwitch = cornerButton(Switch, "SWITCHSHOP").colour({253, 252, 12});

struct Choice {
  const char* key;
  int32_t kind;
};
constexpr Choice kChoices[] = {
    {"MESTERY_SHOP", ShopKind::Mystery},     {"BOSS_SHOP", ShopKind::Boss},
    {"WEEKEND_PVP_SHOP", ShopKind::Weekend}, {"DAILY_SHOP", ShopKind::Arena},
    {"GUILD_SHOP", ShopKind::Guild},         {"EXPEDITION_SHOP", ShopKind::Expedition},
};

}  // namespace

bool ShopLayer::init() {
  elements_.build(this, kSwitch);
  elements_.onClick(Switch, [this] { onSwitch(); });
  return true;
}

void ShopLayer::onEnter() {
  ReturnLayer::onEnter();
  shop_ = make<ShopCommonLayer>();
  shop_->showReturnButton(false);
  client().shop.shopKind = ShopKind::Mystery;
  page_.open(this, shop_);
}

void ShopLayer::onExit() {
  choice_.close();
  page_.close();
  shop_ = nullptr;
  ReturnLayer::onExit();
}

void ShopLayer::onSwitch() {
  std::vector<std::string> names;
  for (const Choice& choice : kChoices) names.push_back(str(choice.key));
  const auto chosen = [this](int choice) {
    if (choice != SelectDlgLayer::kNoChoice) switchShop(kChoices[choice].kind);
  };
  choice_.open(this, SelectDlgLayer::create(names, chosen, SelectDlgLayer::Small));
}

void ShopLayer::switchShop(int32_t kind) {
  client().shop.shopKind = kind;
  shop_->layout();
}

}  // namespace kelvara

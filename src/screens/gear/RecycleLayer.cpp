#include "screens/gear/RecycleLayer.h"

namespace kelvara {

namespace {

// clang-format off
constexpr BannerMenu::Banner kEntries[] = {
    {LayerId::SellCard,         "UI/Common/img_rcl1_1.png", "tlt_sellcard",         &CommonConfig::SellCardLevel},
    {LayerId::SellInscription,  "UI/Common/img_rcl2_1.png", "tlt_sellinscription",  &CommonConfig::SellInscriptionLevel},
    {LayerId::ResetCardGrowup,  "UI/Common/img_rcl3_1.png", "tlt_resetcardgrowup",  &CommonConfig::ResetCardGrowupLevel},
    {LayerId::ResetCardBless,   "UI/Common/img_rcl4_1.png", "tlt_resetcardbless",   &CommonConfig::ResetCardBlessLevel},
    {LayerId::ResetCardEnchant, "UI/Common/img_rcl5_1.png", "tlt_resetcardenchant", &CommonConfig::ResetCardEnchantLevel},
};
// clang-format on

}  // namespace

RecycleLayer::RecycleLayer() : BannerMenu(LayerId::Recycle, "tlt_recycle", kEntries) {}

}  // namespace kelvara

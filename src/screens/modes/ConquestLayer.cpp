#include "screens/modes/ConquestLayer.h"

#include "model/Player.h"
#include "ui/scene/Overlays.h"

namespace kelvara {

namespace {

// clang-format off
constexpr BannerMenu::Banner kModes[] = {
    {LayerId::StoryMap,      "UI/Common/img_btl1_1.png", "tlt_juqing"},
    {LayerId::Tower,         "UI/Common/img_btl2_1.png", "tlt_tongtianta"},
    {LayerId::Compete,       "UI/Common/img_btl3_1.png", "tlt_jingji",         &CommonConfig::OpenDailyrank},
    {LayerId::VipLevel,      "UI/Common/img_btl4_1.png", "tlt_viplevel"},
    {LayerId::Rog,           "UI/Common/img_btl7_1.png", "tlt_rog",            &CommonConfig::RogLevel},
    {LayerId::Smash,         "UI/Common/img_btl5_1.png", "tlt_smash",          &CommonConfig::SmashLevel},
    {LayerId::EntireCompete, "UI/Common/img_btl6_1.png", "tlt_entire_compete", &CommonConfig::EntireLevel},
};
// clang-format on

constexpr size_t kBeginnerModes = 3;

}  // namespace

ConquestLayer::ConquestLayer()
    : BannerMenu(LayerId::Conquest, "tlt_btl",
                 std::span(kModes).first(client().isRestrictedBeginner() ? kBeginnerModes
                                                                         : std::size(kModes))) {}

bool ConquestLayer::init() {
  if (!client().isTutorialFinished())
    Overlays::addTutorialListener(elements_.button(LayerId::StoryMap));
  return true;
}

}  // namespace kelvara

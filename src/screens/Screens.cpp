#include "ui/scene/Screens.h"

#include "app/LoginLayer.h"
#include "app/StartBGLayer.h"
#include "app/UpdateLayer.h"
#include "screens/battle/CardBattleLayer.h"
#include "screens/battle/effects/EffectTestLayer.h"
#include "screens/campaign/CampaignLayer.h"
#include "screens/campaign/DifficultyLayer.h"
#include "screens/campaign/ReplayLayer.h"
#include "screens/campaign/SceneLayer.h"
#include "screens/campaign/VipLevelDetailLayer.h"
#include "screens/campaign/VipLevelLayer.h"
#include "screens/campaign/WorkdayEventLayer.h"
#include "screens/cards/BagLayer.h"
#include "screens/cards/CardPieceViewLayer.h"
#include "screens/cards/CardViewLayer.h"
#include "screens/cards/CatalogueLayer.h"
#include "screens/cards/ResetCardLayer.h"
#include "screens/cards/SaleLayer.h"
#include "screens/cards/StrategyDetailLayer.h"
#include "screens/cards/StrategySelectLayer.h"
#include "screens/cards/growth/CardComposeLayer.h"
#include "screens/cards/growth/CardEvolveLayer.h"
#include "screens/cards/growth/CardGrowupLayer.h"
#include "screens/deck/EditPlayerDeckLayer.h"
#include "screens/deck/LineupLayer.h"
#include "screens/gear/GearGuideLayer.h"
#include "screens/gear/GearSelectLayer.h"
#include "screens/gear/InscriptionBlessLayer.h"
#include "screens/gear/RecycleLayer.h"
#include "screens/gear/RuneEnchantLayer.h"
#include "screens/gear/SellInscriptionLayer.h"
#include "screens/guild/GuildInstanceDetailLayer.h"
#include "screens/guild/GuildLayer.h"
#include "screens/guild/GuildOpenLayer.h"
#include "screens/guild/GuildWithoutLayer.h"
#include "screens/main/ConfigLayer.h"
#include "screens/main/MailDetailLayer.h"
#include "screens/main/MailLayer.h"
#include "screens/main/MainBGLayer.h"
#include "screens/main/MainBGTopLayer.h"
#include "screens/main/MainLayer.h"
#include "screens/main/MenuLayer.h"
#include "screens/modes/ClimbRankPages.h"
#include "screens/modes/ConquestLayer.h"
#include "screens/modes/climbs/Rog.h"
#include "screens/modes/climbs/Smash.h"
#include "screens/modes/climbs/Tower.h"
#include "screens/modes/expedition/ExpeditionSceneLayer.h"
#include "screens/pvp/BattleRecordLayer.h"
#include "screens/pvp/CompeteLayer.h"
#include "screens/pvp/CompetePages.h"
#include "screens/pvp/EntireCompeteLayer.h"
#include "screens/pvp/EntireCompetePages.h"
#include "screens/pvp/GlobalLayer.h"
#include "screens/pvp/WeekendPVPLayer.h"
#include "screens/pvp/WeekendPages.h"
#include "screens/rewards/ActivityLayer.h"
#include "screens/rewards/GiftCodeLayer.h"
#include "screens/rewards/InviteLayer.h"
#include "screens/rewards/RewardLayer.h"
#include "screens/shop/BuyCardDetailLayer.h"
#include "screens/shop/BuyCardLayer.h"
#include "screens/shop/GiftShopLayer.h"
#include "screens/shop/PayLayer.h"
#include "screens/shop/ShopCommonLayer.h"
#include "screens/shop/ShopLayer.h"
#include "screens/shop/VipInfoLayer.h"
#include "ui/kit/LayerId.h"
#include "ui/widgets/HelpLayer.h"
#include "ui/widgets/TutorialComicLayer.h"

namespace kelvara {

namespace {

// clang-format off
constexpr ScreenRow kRows[] = {
    {LayerId::Update,                   screen<UpdateLayer>, kStartBackground | kReleasable},
    {LayerId::Login,                    screen<LoginLayer>, kStartBackground | kReleasable},
    {LayerId::Battle,                   screen<CardBattleLayer>, kReleasable},
    {LayerId::Main,                     screen<MainLayer>, kAllFrames | kOwnBackground | kEndsDeckEditing},
    {LayerId::StoryMap,                 screen<SceneLayer>, kReleasable | kEndsDeckEditing},
    {LayerId::ExpeditionScene,          screen<ExpeditionSceneLayer>, kReleasable},
    {LayerId::Campaign,                 screen<CampaignLayer>, kAllFrames | kReleasable | kOwnBackground},
    {LayerId::BuyCard,                  screen<BuyCardLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::BuyCardDetail,            screen<BuyCardDetailLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::CardSelect,               screen<CardSelectLayer>, kAllFrames},
    {LayerId::ExpCardSelect,            screen<ExpCardSelectLayer>, kAllFrames},
    {LayerId::StrategyDetailDeckSelect, screen<StrategyDetailDeckSelectLayer>, kAllFrames},
    {LayerId::StrategyDeckSelect,       screen<StrategyDeckSelectLayer>, kAllFrames},
    {LayerId::CardGrowup,               screen<CardGrowupLayer>, kAllFrames | kEndsDeckEditing},
    {LayerId::CardCompose,              screen<CardComposeLayer>, kAllFrames | kEndsDeckEditing},
    {LayerId::EditPlayerDeck,           screen<EditPlayerDeckLayer>, kAllFrames},
    {LayerId::Mail,                     screen<MailLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::MailDetail,               screen<MailDetailLayer>},
    {LayerId::Difficulty,               screen<DifficultyLayer>},
    {LayerId::Replay,                   screen<ReplayLayer>},
    {LayerId::Reward,                   screen<RewardLayer>, kBottomFrame | kReleasable},
    {LayerId::WeekendPVP,               screen<WeekendPVPLayer>, kBottomFrame | kReleasable},
    {LayerId::WeekendPVPTop10,          screen<WeekendPVPTop10Layer>, kBottomFrame | kReleasable},
    {LayerId::WeekendPVPRule,           screen<WeekendPVPRuleLayer>, kBottomFrame | kReleasable},
    {LayerId::Lineup,                   screen<LineupLayer>},
    {LayerId::Menu,                     screen<MenuLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::Config,                   screen<ConfigLayer>},
    {LayerId::TutorialComic,            screen<TutorialComicLayer>, kReleasable},
    {LayerId::Bag,                      screen<BagLayer>},
    {LayerId::CardView,                 screen<CardViewLayer>, kAllFrames},
    {LayerId::StrategyView,             screen<StrategyViewLayer>, kAllFrames},
    {LayerId::SellCard,                 screen<SellCardLayer>},
    {LayerId::SellInscription,          screen<SellInscriptionLayer>},
    {LayerId::ResetCardGrowup,          screen<ResetCardGrowupLayer>},
    {LayerId::ResetCardBless,           screen<ResetCardBlessLayer>},
    {LayerId::ResetCardEnchant,         screen<ResetCardEnchantLayer>},
    {LayerId::Activity,                 screen<ActivityLayer>},
    {LayerId::Pay,                      screen<PayLayer>, kBottomFrame | kTopFrame | kReleasable},
    {LayerId::Compete,                  screen<CompeteLayer>},
    {LayerId::CompeteTop10,             screen<CompeteTop10Layer>},
    {LayerId::CompeteReward,            screen<CompeteRewardLayer>},
    {LayerId::CardGuide,                screen<CardGuideLayer>},
    {LayerId::InscriptionGuide,         screen<InscriptionGuideLayer>},
    {LayerId::WorkdayEvent,             screen<WorkdayEventLayer>, kBottomFrame | kOwnBackground | kEndsDeckEditing},
    {LayerId::VipInfo,                  screen<VipInfoLayer>},
    {LayerId::CompeteReplay,            screen<CompeteReplayLayer>},
    {LayerId::InscriptionView,          screen<InscriptionViewLayer>},
    {LayerId::ShopCommon,               screen<ShopCommonLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::GiftShop,                 screen<GiftShopLayer>},
    {LayerId::InscriptionSelect,        screen<InscriptionSelectLayer>, kAllFrames},
    {LayerId::SellInscriptionSelect,    screen<SellInscriptionSelectLayer>, kAllFrames},
    {LayerId::InscriptionBless,         screen<InscriptionBlessLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::CardEvolve,               screen<CardEvolveLayer>},
    {LayerId::RuneEnchant,              screen<RuneEnchantLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::CardPieceView,            screen<CardPieceViewLayer>, kAllFrames},
    {LayerId::RuneView,                 screen<RuneViewLayer>},
    {LayerId::RuneSelect,               screen<RuneSelectLayer>, kAllFrames},
    {LayerId::RuneGuide,                screen<RuneGuideLayer>},
    {LayerId::SkinGuide,                screen<SkinGuideLayer>},
    {LayerId::Conquest,                 screen<ConquestLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::Tower,                    screen<TowerLayer>},
    {LayerId::TowerBattle,              screen<TowerBattle>},
    {LayerId::SellCardSelect,           screen<SellCardSelectLayer>, kAllFrames},
    {LayerId::EffectTest,               screen<EffectTestLayer>, kReleasable},
    {LayerId::Guild,                    screen<GuildLayer>, kAllFrames | kEndsDeckEditing},
    {LayerId::GuildOpen,                screen<GuildOpenLayer>, kAllFrames | kReleasable | kEndsDeckEditing},
    {LayerId::GuildWithout,             screen<GuildWithoutLayer>},
    {LayerId::Invite,                   screen<InviteLayer>, kBottomFrame | kReleasable},
    {LayerId::GiftCode,                 screen<GiftCodeLayer>, kBottomFrame | kReleasable},
    {LayerId::GuildInstanceDetail,      screen<GuildInstanceDetailLayer>},
    {LayerId::Global,                   screen<GlobalLayer>, kAllFrames | kReleasable | kStays},
    {LayerId::HelpPage,                 screen<HelpPageLayer>},
    {LayerId::Help,                     screen<HelpLayer>, kBottomFrame | kReleasable},
    {LayerId::Shop,                     screen<ShopLayer>},
    {LayerId::VipLevel,                 screen<VipLevelLayer>},
    {LayerId::VipLevelDetail,           screen<VipLevelDetailLayer>},
    {LayerId::Recycle,                  screen<RecycleLayer>},
    {LayerId::Smash,                    screen<SmashLayer>},
    {LayerId::SmashBattle,              screen<SmashBattle>},
    {LayerId::SmashRank,                screen<SmashRankLayer>},
    {LayerId::SmashRankRule,            screen<SmashRankRuleLayer>},
    {LayerId::EntireCompete,            screen<EntireCompeteLayer>},
    {LayerId::EntireCompeteRank,        screen<EntireCompeteRankLayer>},
    {LayerId::EntireCompeteRankRule,    screen<EntireCompeteRankRuleLayer>},
    {LayerId::EntireCompeteReplay,      screen<EntireCompeteReplayLayer>},
    {LayerId::EntireCompeteCard,        screen<EntireCompeteCardLayer>},
    {LayerId::Rog,                      screen<RogLayer>},
    {LayerId::RogBattle,                screen<RogBattle>},
    {LayerId::RogRank,                  screen<RogRankLayer>},
    {LayerId::RogRankRule,              screen<RogRankRuleLayer>},
};

constexpr FrameRow kFrameRows[] = {
    {kBottomFrame, screenFrame<MainBGLayer>},
    {kTopFrame, screenFrame<MainBGTopLayer>},
    {kSideFrame, screenFrame<MainBGRLLayer>},
    {kStartBackground, screenFrame<StartBGLayer>},
};
// clang-format on

}  // namespace

std::span<const ScreenRow> gameScreens() { return kRows; }
std::span<const FrameRow> gameFrames() { return kFrameRows; }

}  // namespace kelvara

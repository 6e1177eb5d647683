#include "screens/guild/GuildWelfareLayer.h"

#include "config/Tables.h"
#include "model/GuildRules.h"
#include "model/Player.h"
#include "screens/guild/GuildParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Part { Rows, Icon, Name, Level, Reached, Description, Give, Lock, LockText };

constexpr float kRowHeight = 146.15f;
constexpr Element kPage = list(Rows, {17.5f, 141}, {605, 611}, {.cell = {605, kRowHeight}});

constexpr auto kRow = table(
    picture("UI/BonusMenu/img_awdIcnBak.png", {0, kRowHeight})
        .anchor({0, 1})
        .holding(picture(Icon, {80, 70}).scale(1.2f),
                 guildValue(Name, 24, {160, 128.1f}, {300, 30.85f}),
                 guildValue(Level, 18, {160, 84}, {300, 21}),
                 guildValue(Reached, 18, {160, 59}, {300, 21}),
                 guildValue(Description, 18, {160, 31}, {430, 21}),
                 button(Give, "GUILD_CONTRIBUTE", {515, 68})
                     .look("UI/Common/btn_h58XS.png", "UI/Common/btn_h58XSG.png")
                     .size({133, 58})
                     .inList()),
    picture(kLockBarFile, {305, 63})
        .id(Lock)
        .hidden()
        .holding(text(LockText, 24, {}).anchor({0, 0}).wrap({580, 60}).centred().shadow(kBlack)));

}  // namespace

bool ContributePopupLayer::init(int32_t welfareId) {
  if (!AdjustPopupLayer::init(ContributeInSteps, welfareId, common().GuildContributeMax))
    return false;
  showTips(str("GUILD_CONTRIBUTE_TIP"));
  return true;
}

void ContributePopupLayer::setOnContributeCallback(OnBuy callback) {
  setOnBuyCallback([callback = std::move(callback)](int welfareId, int units) {
    if (player().gold < goldOfUnits(units)) return UICommon::tell(str("NEED_GOLD"));
    callback(welfareId, units);
  });
}

bool GuildWelfareLayer::init() {
  elements_.build(this, kPage);
  return true;
}

void GuildWelfareLayer::onEnter() {
  GuildPage::onEnter();
  layout();
}

void GuildWelfareLayer::layout() {
  const auto show = [this, exp = GuildManager::instance().guild.welfare](Elements& row, int index) {
    if (const GuildWelfare* welfare = GuildConfig::instance().getGuildWelfare(index + 1))
      setGuildWelfare(row, *welfare, exp[index]);
  };
  elements_.fill(Rows, kWelfares, kRow, show, CellList::Keep);
}

void GuildWelfareLayer::setGuildWelfare(Elements& row, const GuildWelfare& welfare, int32_t exp) {
  row.setPicture(Icon, welfare.icon);
  row.onClick(Give, [this, id = welfare.id, isAtTop = welfare.isMaxLevel(exp)] {
    onBtnContribute(id, isAtTop);
  });
  const GuildWelfareLevel* level = welfare.getWelfareLevelFromExp(exp);
  if (!level) return;
  const GuildWelfareLevel* next = welfare.getWelfareLevelFromLevel(level->level + 1);
  row.setText(Name, welfare.name);
  row.setText(Level, guildLevelText(level->level));
  row.setText(Description, level->desc);
  row.setText(Reached, str("E_REWARD_PROGRESS2", fmt::format("{}/{}", next ? exp : level->exp,
                                                             next ? next->exp : level->exp)));

  GuildManager& own = GuildManager::instance();
  const Contribution state =
      contributionTo(welfare, own.guild, own.GetSelfMember(), player().vipLevel, DateTime::now());
  row.setEnabled(Give, state == Contribution::Open);
  row.setVisible(Lock, state == Contribution::Locked);
  row.setText(LockText, str("GUILD_UNLOCK_LEVEL", welfare.unlock));
}

void GuildWelfareLayer::onBtnContribute(int32_t welfareId, bool isAtTop) {
  if (!isAtTop) return onSignalContribute(welfareId);
  UICommon::ask(str("GUILD_CONTRIBUTE_MAX"), this,
                [this, welfareId] { onSignalContribute(welfareId); });
}

void GuildWelfareLayer::onSignalContribute(int32_t welfareId) {
  ContributePopupLayer* popup = popup_.open(this, ContributePopupLayer::create(welfareId));
  popup->setOnCancelCallback([this] { popup_.close(); });
  popup->setOnContributeCallback([this](int id, int units) {
    if (onContribute_) onContribute_(id, units);
    popup_.close();
  });
}

}  // namespace kelvara

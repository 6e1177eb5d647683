#include "screens/guild/GuildMemberLayer.h"

#include "base/Lookup.h"
#include "model/GuildRules.h"
#include "model/Player.h"
#include "screens/guild/GuildParts.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Part { Rows, Head, Name, Level, Office, Contributed, LastLogin, Manage, Claim };

constexpr Element kPage = guildRows(Rows);

constexpr auto kRow = kGuildRow.holding(
    guildRowHead(Head), guildValue(Name, 20, {160, 119}, {}).font("").fit({170, 0}).colour(kGold),
    guildValue(Level, 18, {337, 115}, {200, 21}), guildValue(Office, 18, {160, 85}, {200, 21}),
    guildLine("GUILD_CONTRIBUTE_VALUE", 18, {160, 59}, {90, 21}),
    guildValue(Contributed, 18, {250, 59}, {200, 21}).colour(kGold),
    guildValue(LastLogin, 18, {160, 33}, {350, 21}),
    guildBlueButton(Manage, "GUILD_OFFICE_SET", {500, 67}).textSize(24).inList(),
    guildBlueButton(Claim, "GUILD_CHAIRMAN_APPLY", {500, 67}).textSize(24).inList());

/// The names of the offices, by `Guild::OfficeID`.
constexpr const char* kOfficeKeys[] = {"GUILD_CHAIRMAN", "GUILD_VICE_CHAIRMAN",
                                       "GUILD_VICE_CHAIRMAN", "GUILD_MEMBER"};

GuildManager& own() { return GuildManager::instance(); }
int32_t playerId() { return player().playerId; }

}  // namespace

bool GuildMemberLayer::init() {
  elements_.build(this, kPage);
  elements_.setRows(
      Rows, [] { return static_cast<int>(own().members.size()); }, kGuildRowSize, kRow,
      [this](Elements& row, int index) {
        if (const GuildMember* member = findAt(own().members, index))
          setGuildMember(row, own().guild, *member);
      });
  return true;
}

void GuildMemberLayer::onEnter() {
  GuildPage::onEnter();
  layout();
}

void GuildMemberLayer::layout() {
  sortMembers(own().guild, own().members, playerId());
  elements_.tableView(Rows)->reload();
}

void GuildMemberLayer::setGuildMember(Elements& row, const Guild& guild,
                                      const GuildMember& member) {
  row.put(Head, guildHead(member.icon));
  row.setText(Name, member.name);
  row.setText(Level, guildLevelText(member.level));
  row.setText(Office, str("GUILD_OFFICE") + str(kOfficeKeys[guild.getMemberOffice(member.roleId)]));
  row.setText(Contributed, member.totalContribution);
  row.setText(LastLogin, str("GUILD_LAST_LOGIN") + member.lastLogin.toString());
  row.setVisible(Manage, mayManage(guild, playerId(), member.roleId));
  row.setVisible(Claim, mayClaimChair(guild, playerId(), member, DateTime::now()));
  row.onClick(Manage, [this, roleId = member.roleId] { onSignalOffice(roleId); });
  row.onClick(Claim, [this] {
    if (onOffice_) onOffice_(playerId(), Guild::Chairman);
  });
}

void GuildMemberLayer::onSignalOffice(int32_t roleId) {
  if (!findBy(own().members, &GuildMember::roleId, roleId)) return;
  auto* popup = popup_.open(this, OfficePopupLayer::create(own().GetSelfOffice(), roleId));
  popup->setOnOfficeCallback(onOffice_);
  popup->setOnKickCallback(onKick_);
}

}  // namespace kelvara

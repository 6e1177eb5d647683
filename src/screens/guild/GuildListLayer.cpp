#include "screens/guild/GuildListLayer.h"

#include "screens/guild/GuildParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Rows, Input, Search, Flag, Name, Level, MemberCount, Declaration, Join };

constexpr auto kListPage = table(tableView(Rows, {16, 138}, {604, 529}));

constexpr auto kSearchPage = table(frame(kBoxFile, {28, 660}, {585, 115})
                                       .anchor({0, 1})
                                       .holding(guildLine("GUILD_NAME", 20, {28, 65}, {90, 24}),
                                                guildNameInput(Input, {124, 73}, 142.5f),
                                                guildBlueButton(Search, "SEARCH", {498, 55})),
                                   tableView(Rows, {16, 138}, {604, 370}));

constexpr auto kRow = kGuildRow.holding(
    guildRowHead(Flag), guildValue(Name, 20, {160, 119}, {}).fit({150, 0}).colour(kGold),
    guildValue(Level, 18, {320, 115}, {100, 21}), guildValue(MemberCount, 18, {160, 85}, {100, 21}),
    guildLine("GUILD_DECL", 18, {160, 59}, {100, 21}),
    guildValue(Declaration, 18, {160, 35}, {300, 21}),
    guildBlueButton(Join, "", {500, 67}).inList().spends());

}  // namespace

bool GuildListLayer::init() {
  build(kListPage);
  return true;
}

void GuildListLayer::build(std::span<const Element> page) {
  elements_.build(this, page);
  elements_.setRows(
      Rows, [this] { return static_cast<int>(shown_.size()); }, kGuildRowSize, kRow,
      [this](Elements& row, int index) {
        setGuild(row, shown_[index], applies_.contains(shown_[index].id));
      });
}

void GuildListLayer::setGuildList(std::vector<Guild> guilds, GuildApplies applies) {
  guilds_ = std::move(guilds);
  applies_ = std::move(applies);
  layout();
}

void GuildListLayer::layout() {
  shown_ = guilds_;
  std::erase_if(shown_, [part = wanted()](const Guild& guild) {
    return guild.name.find(part) == std::string::npos;
  });
  elements_.tableView(Rows)->reload();
}

void GuildListLayer::setGuild(Elements& row, const Guild& guild, bool applied) {
  row.put(Flag, guildHead(guild.flag));
  row.setText(Name, guild.name);
  row.setText(Level, guildLevelText(guild.level));
  row.setText(MemberCount, str("GUILD_MEMBER_NUM") + std::to_string(guild.memberCount));
  row.setText(Declaration, guild.declaration);
  row.setText(Join, str(applied ? "CANCEL_APPLY" : "JOIN"));
  row.onClick(Join, [this, id = guild.id] { onSignalApply(id); });
}

void GuildListLayer::onSignalApply(int32_t guildId) {
  if (const Callback& callback = applies_.contains(guildId) ? onCancel_ : onApply_)
    callback(guildId);
}

bool GuildSearchLayer::init() {
  build(kSearchPage);
  elements_.onClick(Search, [this] { layout(); });
  return true;
}

std::string GuildSearchLayer::wanted() const { return elements_.text(Input); }

}  // namespace kelvara

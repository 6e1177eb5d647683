#pragma once

#include "model/GeneralRewardsReturn.h"
#include "net/messages/GuildMessages.h"
#include "server/GameWorld.h"

// The guilds of the local server. Their members and applicants are its made-up players.

namespace kelvara {

/// A guild with its members and applicants. `carriedA` is its wood, `carriedB` its stone.
using GuildRoll = MessageReturnGuildInfo;

struct Guilds {
  static constexpr const char* kName = "guilds";
  std::map<int32_t, GuildRoll> byId;
  int32_t lastId = 0;
  int32_t ownId = 0;                // 0 while the player has none
  std::vector<GuildApply> applies;  // the player's

  void start(GameWorld& world);
};

/// The sample's guild halls, which the tables call welfares, by id.
struct Hall {
  enum Id : int32_t { Feasts = 1, Coins, Books, Gifts, Banners };
};

/// The player's guild, with the player's own row up to date; null without a guild.
GuildRoll* ownGuild(GameWorld& world);
/// The same, but a player without a guild is refused.
GuildRoll& needGuild(GameWorld& world);
/// Like `ownGuild`, but an application that has waited a minute is accepted first.
GuildRoll* visitGuild(GameWorld& world);
GuildMember& ownMember(GameWorld& world, GuildRoll& roll);
MessageReturnGuildList guildList(GameWorld& world);

/// Puts a player without a guild into the first one, where they replace whoever held that office.
GuildRoll& joinGuild(GameWorld& world, Guild::OfficeID office = Guild::Member);
/// Founds a guild with the player as chairman and only member; a few others apply at once.
GuildRoll& foundGuild(GameWorld& world, const std::string& name, int32_t flag);
/// The guild ends with its last member. What the player had left to spend there is lost.
void leaveGuild(GameWorld& world);
/// The player's application, for a guild still to be named.
GuildApply ownApply(GameWorld& world);
GuildMember memberFrom(const GuildApply& apply);

/// The player's bonus from a hall, by its level and the player's office; 0 without a guild.
int32_t perkOf(GameWorld& world, Hall::Id hall);
/// Credits the player and the guild with the contribution, wood and stone among the gains.
void creditGuild(GameWorld& world, const GeneralRewardsReturn& gains);
/// The treasury decides the guild's level.
void addToTreasury(Guild& guild, int32_t money);

}  // namespace kelvara

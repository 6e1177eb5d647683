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
  static bool fields(auto& self, auto& io) {
    return io(self.byId, self.lastId, self.ownId, self.applies);
  }
};

/// The welfares of the sample's guilds, by their ids.
struct Hall {
  enum Id : int32_t { Feasts = 1, Coins, Books, Gifts, Banners };
};

/// The player's guild, with his own row up to date; null while he has none.
GuildRoll* ownGuild(GameWorld& world);
/// The player's guild, after the made-up chairmen have accepted him if he has waited a minute.
GuildRoll* visitGuild(GameWorld& world);
GuildMember& ownMember(GameWorld& world, GuildRoll& roll);
MessageReturnGuildList guildList(GameWorld& world);

/// Puts a player without a guild into the first one, in place of whoever held that office.
GuildRoll& joinGuild(GameWorld& world, Guild::OfficeID office = Guild::Member);
/// Founds a guild with the player as chairman and only member; a few others apply at once.
GuildRoll& foundGuild(GameWorld& world, const std::string& name, int32_t flag);
/// The guild ends with its last member. What the player had to spend there is lost.
void leaveGuild(GameWorld& world);
/// The player's application, without a guild.
GuildApply ownApply(GameWorld& world);
GuildMember memberFrom(const GuildApply& apply);

/// What the player has of a hall at its level and in his office; 0 without a guild.
int32_t perkOf(GameWorld& world, Hall::Id hall);
/// The guild's part in what was granted to the player.
void creditGuild(GameWorld& world, const GeneralRewardsReturn& gains);
/// The treasury decides the guild's level.
void addToTreasury(Guild& guild, int32_t money);

}  // namespace kelvara

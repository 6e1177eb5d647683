#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Service.h"
#include "model/Items.h"

namespace kelvara {

struct Guild {
  enum OfficeID : int32_t { Chairman, FirstViceChairman, SecondViceChairman, Member };

  std::string name, notice, declaration;
  int32_t id = 0;  // 0: the player has no guild
  int32_t level = 0;
  int32_t flag = 0;  // a card id
  int32_t money = 0;
  int32_t carriedA = 0, carriedB = 0;  // for the server only
  int32_t memberCount = 0;
  int32_t chairman = 0;                                   // a role id, like the next two
  int32_t firstViceChairman = 0, secondViceChairman = 0;  // 0 when vacant
  std::array<int32_t, 5> welfare = {};  // experience, by welfare; the fourth is the guild gift

  OfficeID getMemberOffice(int32_t roleId) const;

  static bool fields(auto& self, auto& io) {
    return io(self.id, self.name, self.level, self.flag, self.money, self.carriedA, self.carriedB,
              self.memberCount, self.notice, self.declaration, self.chairman,
              self.firstViceChairman, self.secondViceChairman, self.welfare);
  }
  bool operator==(const Guild&) const = default;
};

struct GuildMember {
  std::string name;
  int32_t roleId = 0;
  int32_t carried1 = 0;  // for the server only, like `carried4` and `carriedTime`
  int32_t level = 0;
  int32_t icon = 0;  // a card id
  int32_t carried4 = 0;
  int32_t contribution = 0;                 // to spend in the guild shop
  int32_t totalContribution = 0;            // ever made
  std::array<DateTime, 5> contributeTimes;  // the last contribution to each welfare
  DateTime lastLogin, carriedTime;

  /// How many of the last contributions were made on that day.
  int32_t timesContribute(const DateTime& day) const;

  static bool fields(auto& self, auto& io) {
    return io(self.roleId, self.name, self.carried1, self.level, self.icon, self.carried4,
              self.contribution, self.totalContribution, self.contributeTimes, self.lastLogin,
              self.carriedTime);
  }
  bool operator==(const GuildMember&) const = default;
};

/// An application to join a guild.
struct GuildApply {
  std::string name;
  int32_t roleId = 0;
  int32_t carried1 = 0;  // for the server only
  int32_t level = 0;
  int32_t icon = 0;  // a card id
  int32_t guildId = 0;
  DateTime time;

  static bool fields(auto& self, auto& io) {
    return io(self.roleId, self.name, self.carried1, self.level, self.icon, self.guildId,
              self.time);
  }
  bool operator==(const GuildApply&) const = default;
};

/// One row of the guild boss ranking; its rank is its place in the list.
struct GuildBossInfo {
  std::string name;
  int32_t carried = 0;  // for the server only
  int32_t level = 0;
  int32_t icon = 0;  // a card id
  int32_t points = 0;

  static bool fields(auto& self, auto& io) {
    return io(self.carried, self.name, self.level, self.icon, self.points);
  }
  bool operator==(const GuildBossInfo&) const = default;
};

/// The player's own guild, empty until a reply brings it. Screens update single fields after their
/// replies.
class GuildManager : public Service<GuildManager> {
 public:
  GuildManager() = default;

  Guild guild;
  std::vector<GuildMember> members;
  std::vector<GuildApply> applies;

  void parseMessage(const auto& reply) {
    guild = reply.guild;
    members = reply.members;
    applies = reply.applies;
  }
  void clear() { *this = GuildManager(); }

  /// Null when not in `members`.
  GuildMember* GetSelfMember();
  GuildMember* GetChairman();
  Guild::OfficeID GetSelfOffice() const;
};

/// What one member did in the guild instance.
struct MemberLevelProcess {
  int32_t roleId = 0;
  int32_t value = -1;
  std::map<int32_t, MLProcess> levels;

  /// Does nothing if the level has an entry already.
  void addProcess(int32_t level, int32_t a, int32_t b, int32_t c);

  bool operator==(const MemberLevelProcess&) const = default;
};

/// The progress of the guild in its instance, a dungeon for all members.
struct GuildInstanceInfo {
  int32_t value1 = 0;  // for the server only
  int32_t value2 = 0;  // sent back with the request for a battle
  DateTime time;
  std::map<int32_t, GIProcess> levels;            // by level id
  std::map<int32_t, MemberLevelProcess> members;  // by role id

  /// The HP left to the boss of the level; -1 for an unknown level.
  int32_t getHpByConfigId(int32_t configId) const;
  /// An empty record for a member without progress.
  MemberLevelProcess getMemberById(int32_t roleId) const;

  bool operator==(const GuildInstanceInfo&) const = default;
};

}  // namespace kelvara

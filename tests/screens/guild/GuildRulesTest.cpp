#include "model/GuildRules.h"
#include "net/ErrorKeys.h"
#include "screens/guild/GuildParts.h"
#include "tests/game/Game.h"

namespace kelvara {
namespace {

const Guild kGuild{
    .memberCount = 6, .chairman = 50, .firstViceChairman = 40, .secondViceChairman = 30};

std::vector<GuildMember> membersOf(std::initializer_list<int32_t> ids) {
  std::vector<GuildMember> members;
  for (const int32_t id : ids) members.push_back({.roleId = id});
  return members;
}

TEST(GuildRules, TheListEndsWithThePlayerAndThenTheOfficers) {
  std::vector<GuildMember> members = membersOf({30, 2, 50, 1, 40, 3});
  sortMembers(kGuild, members, 2);
  EXPECT_EQ(members, membersOf({3, 1, 2, 30, 40, 50}));
}

TEST(GuildRules, AKickedMemberLosesTheirSeatEvenIfTheListLacksThem) {
  Guild guild = kGuild;
  std::vector<GuildMember> members = membersOf({50, 40, 1});
  removeMember(guild, members, 30);
  EXPECT_EQ(guild, (Guild{.memberCount = 6, .chairman = 50, .firstViceChairman = 40}));
  removeMember(guild, members, 40);
  EXPECT_EQ(guild, (Guild{.memberCount = 5, .chairman = 50}));
  EXPECT_EQ(members, membersOf({50, 1}));
}

TEST(GuildRules, OfficesDecideWhoManagesAndHowSoonTheChairCanBeClaimed) {
  const Game game;
  for (const auto& [viewer, other, may] : {std::tuple{50, 40, true},
                                           {50, 50, false},
                                           {30, 1, true},
                                           {40, 30, false},
                                           {40, 50, false},
                                           {1, 2, false}})
    EXPECT_EQ(mayManage(kGuild, viewer, other), may) << viewer << " managing " << other;

  const DateTime now = DateTime::now();
  for (const auto& [viewer, days] : {std::pair{30, 3}, {1, 7}}) {
    const GuildMember chairman{.roleId = 50, .lastLogin = now.addDays(-days)};
    EXPECT_TRUE(mayClaimChair(kGuild, viewer, chairman, now));
    EXPECT_FALSE(mayClaimChair(kGuild, viewer, chairman, now.addSeconds(-1)));
    EXPECT_FALSE(mayClaimChair(kGuild, 50, chairman, now));
    EXPECT_FALSE(
        mayClaimChair(kGuild, viewer, {.roleId = 40, .lastLogin = chairman.lastLogin}, now));
  }
}

TEST(GuildRules, NamesAndTextsAreCheckedInOrderAndByCharacters) {
  const Game game;
  for (const auto& [name, error] : {std::pair<const char*, int>{"", "E_NAME_TOOSHORT"_code},
                                    {"a", "E_NAME_TOOSHORT"_code},
                                    {"ab", 0},
                                    {"一二三四五六", 0},
                                    {"abcdefg", "E_NAME_TOOLONG"_code},
                                    {"gamemaster", "E_NAME_BLOCKED"_code},
                                    {"a gamemaster", "E_NAME_HAVE_BLANK"_code}})
    EXPECT_EQ(guildNameError(name), error) << name;
  EXPECT_EQ(guildTextError("", 3), 0);
  EXPECT_EQ(guildTextError("дом", 3), 0);
  EXPECT_EQ(guildTextError("дома", 3), "E_GUILD_TOOLONG"_code);
  EXPECT_EQ(guildTextError("gamemaster", 3), "E_GUILD_BLOCKED"_code);
}

TEST(GuildRules, TheInstanceOpensByDayUntilItsWeekEnds) {
  const StageTimes times{
      .weekstarthour = 12, .weekendhour = 120, .daystarthour = 10, .dayendhour = 22};
  const auto may = [](int16_t day, int16_t hour, int16_t second = 0) {
    return DateTime(2024, 5, day, hour, 0, second);  // the 6th is a Monday
  };
  EXPECT_EQ(instanceWindow(times, may(7, 9)), (WindowTurn{false, may(7, 10), may(7, 22)}));
  EXPECT_TRUE(instanceWindow(times, may(7, 22)).running);
  EXPECT_FALSE(instanceWindow(times, may(7, 22, 1)).running);
  EXPECT_EQ(instanceWindow(times, may(11, 15)), (WindowTurn{false, may(13, 12), may(18, 0)}));

  const StageTimes overSunday{
      .weekstarthour = 120, .weekendhour = 12, .daystarthour = 10, .dayendhour = 22};
  EXPECT_TRUE(instanceWindow(overSunday, may(6, 11)).running);
  EXPECT_FALSE(instanceWindow(overSunday, may(6, 12)).running);
}

}  // namespace
}  // namespace kelvara

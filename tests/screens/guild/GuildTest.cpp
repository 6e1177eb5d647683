#include "engine/EditBox.h"
#include "model/GuildRules.h"
#include "net/ErrorKeys.h"
#include "screens/cards/CardGuidePopupLayer.h"
#include "screens/guild/OfficePopupLayer.h"
#include "server/Guilds.h"
#include "tests/game/Directly.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/screens/battle/Battles.h"
#include "ui/widgets/CardSpriteMini.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {
namespace {

using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAreArray;

struct GuildGame : Game {
  GuildGame() : Game(Stage::With) {}

  void enterAs(Guild::OfficeID office, const std::function<void(GuildRoll&)>& change = {}) {
    arrange([&](GameWorld& world) {
      GuildRoll& roll = joinGuild(world, office);
      if (change) change(roll);
    });
    open(LayerId::GuildOpen);
  }
  void turnTo(const char* key) {
    tap(str(key));
    stage.run(0.5f);
    settle();
  }
  void write(const std::string& text, size_t box = 0) {
    EditBox* input = all<EditBox>().at(box);
    input->setText("");
    tap(input);
    stage.type(text + "\n");
  }
  void pickFlag() {
    tap(str("GUILD_MODIFY_FLAG"));
    tap(all<CardSpriteMini>().at(2));
    EXPECT_THAT(all<CardGuidePopupLayer>(), IsEmpty());
  }
  void decide(const std::string& name, const char* choice, const char* question) {
    tapInRow(name, str("GUILD_OFFICE_SET"));
    tap(str(choice));
    confirm(str(question));
  }
  /// Expects the client to know the guild as the server does.
  void expectInStep() {
    GuildRoll held = server.with([](GameWorld& world) { return *ownGuild(world); });
    for (auto* members : {&held.members, &guild->members})
      for (GuildMember& member : *members)
        if (member.roleId == role().base.playerId) member.lastLogin = {};
    EXPECT_EQ(guild->guild, held.guild);
    EXPECT_THAT(guild->members, UnorderedElementsAreArray(held.members));
    EXPECT_EQ(guild->applies, held.applies);
    EXPECT_EQ(role().base.gold, serverRole().base.gold);
    EXPECT_EQ(role().base.money, serverRole().base.money);
  }
};

TEST(Guilds, APlayerSearchesAppliesWithdrawsAndIsAccepted) {
  GuildGame game;
  game.open(LayerId::GuildOpen);
  ASSERT_EQ(game.layer(), LayerId::GuildWithout);
  game.tapInRow("Embers", str("JOIN"));
  game.photograph("guild-list");
  game.tap(str("GUILD_SEARCH"));
  game.write("mbe");
  EXPECT_TRUE(game.shows("Rooks"));
  game.tap(str("SEARCH"));
  game.photograph("guild-search");
  EXPECT_FALSE(game.shows("Rooks"));
  game.tapInRow("Embers", str("CANCEL_APPLY"));
  EXPECT_THAT(game.server.with(guildList).applies, IsEmpty());

  game.tapInRow("Embers", str("JOIN"));
  game.server.with([](GameWorld& world) { world.state<Guilds>().applies.clear(); });
  game.tapInRow("Embers", str("CANCEL_APPLY"));
  game.dismiss(str("E_GUILD_NOT_HAS_APPLY"));
  EXPECT_FALSE(game.shows(str("CANCEL_APPLY")));

  game.open(LayerId::GuildOpen);
  game.tapInRow("Rooks", str("JOIN"));
  game.passTime(60);
  game.tap(str("BACK"));
  EXPECT_EQ(game.guild->guild.name, "Rooks");
}

TEST(Guilds, AFounderAcceptsAppointsKicksAndDismisses) {
  GuildGame game;
  game.open(LayerId::GuildOpen);
  game.tap(str("GUILD_CREATE"));
  game.photograph("guild-create");
  game.write("Rooks");
  game.tap(str("CREATE"));
  game.dismiss(str("E_GUILD_NAME_EXIST"));
  game.write("Owls");
  game.pickFlag();
  const int32_t flag = game.all<CardSpriteMini>().at(0)->card().id;
  game.tap(str("CREATE"));
  ASSERT_EQ(game.layer(), LayerId::Guild);
  EXPECT_EQ(game.guild->guild.flag, flag);
  game.expectInStep();

  const std::vector<GuildApply> applies = game.guild->applies;
  game.turnTo("GUILD_APPLY");
  game.photograph("guild-applicants");
  game.tapInRow(applies.at(0).name, str("GUILD_APPLY_AGREE"));
  game.tapInRow(applies.at(1).name, str("GUILD_APPLY_REFUSE"));
  EXPECT_FALSE(game.shows(applies[0].name) || game.shows(applies[1].name));
  game.turnTo("BACK");
  EXPECT_TRUE(game.shows(str("GUILD_MEMBER_NUM") + "2"));
  game.tap(str("GUILD_EXIT"));
  game.dismiss(str("GUILD_CHAIRMAN_EXIT"));

  game.turnTo("MEMBER_MANAGER");
  game.decide(applies[0].name, "GUILD_VICE_CHAIRMAN", "GUILD_VICECHAIRMAN_COMFIRM");
  EXPECT_TRUE(game.shows(str("GUILD_OFFICE") + str("GUILD_VICE_CHAIRMAN")));
  game.expectInStep();
  game.decide(applies[0].name, "GUILD_KICK", "GUILD_KICK_COMFIRM");
  EXPECT_FALSE(game.shows(applies[0].name));
  game.expectInStep();

  game.turnTo("BACK");
  game.tap(str("GUILD_EXIT"));
  game.confirm(str("GUILD_DISMISS_CONFIRM"));
  EXPECT_EQ(game.layer(), LayerId::GuildWithout);
  EXPECT_FALSE(game.shows("Owls"));
}

TEST(Guilds, TheChairmanChangesNoticeDeclarationFlagAndName) {
  GuildGame game;
  game.enterAs(Guild::Chairman);
  game.photograph("guild-info");
  game.write("gamemaster");
  game.tap(str("GUILD_NOTICE"));
  game.dismiss(str("E_GUILD_BLOCKED"));
  game.write(game.guild->guild.notice);
  game.tap(str("GUILD_NOTICE"));
  EXPECT_THAT(game.sent<MessageGuildSetNotice>(), IsEmpty());
  game.write("At nine");
  game.pickFlag();
  game.server.refuseNext("E_GUILD_NOT_PERMISSION"_code);
  game.tap(str("GUILD_NOTICE"));  // is refused, but the text stays in the box
  game.dismiss(str("E_GUILD_NOT_PERMISSION"));
  game.tap(str("GUILD_NOTICE"));
  game.tap(str("GUILD_NOTICE"));  // sends nothing: the text is unchanged
  EXPECT_THAT(game.sent<MessageGuildSetNotice>(), SizeIs(2));
  EXPECT_THAT(game.sent<MessageGuildSetFlag>(), SizeIs(1));
  game.tap(str("GUILD_RENAME"));
  game.write("Lamps", game.all<EditBox>().size() - 1);
  game.tap(str("CONFIRM"));
  game.confirm(strf("E_MONEY_RENAME", 500));
  EXPECT_TRUE(game.shows("Lamps"));
  game.stage.drag({320, 420}, {320, 620});
  game.settle();
  game.write("Onwards", 1);
  game.tap(str("GUILD_MODIFY_DECL"));
  EXPECT_EQ(game.guild->guild.notice, "At nine");
  EXPECT_EQ(game.guild->guild.declaration, "Onwards");
  game.expectInStep();
}

TEST(Guilds, APlayerRefusedAtTheEntryIsLedBack) {
  Game game;
  game.server.refuseNext("E_NOT_OPENED"_code);
  game.open(LayerId::GuildOpen);
  game.dismiss(str("E_NOT_OPENED"));
  EXPECT_EQ(game.layer(), LayerId::Main);
}

TEST(Guilds, AMemberOnlyLooksOnUntilTheyClaimTheChair) {
  GuildGame game;
  game.enterAs(Guild::Member, [](GuildRoll& roll) {
    roll.members[0].lastLogin = roll.members[0].lastLogin.addDays(-7);
  });
  EXPECT_FALSE(game.shows(str("GUILD_NOTICE")) || game.shows(str("GUILD_DECL_TIP")));
  game.turnTo("GUILD_APPLY");
  game.tap(str("GUILD_APPLY_AGREE"));
  EXPECT_THAT(game.sent<MessageGuildApplyDispose>(), IsEmpty());
  game.turnTo("BACK");
  game.turnTo("MEMBER_MANAGER");
  game.photograph("guild-members");
  EXPECT_FALSE(game.shows(str("GUILD_OFFICE_SET")));
  const std::string former = game.guild->GetChairman()->name;
  game.tapInRow(former, str("GUILD_CHAIRMAN_APPLY"));
  EXPECT_EQ(game.guild->GetSelfOffice(), Guild::Chairman);
  game.turnTo("BACK");
  game.write("Mine, all mine");
  game.turnTo("MEMBER_MANAGER");

  game.tapInRow(former, str("GUILD_OFFICE_SET"));
  game.photograph("guild-office");
  game.tap(str("GUILD_CHAIRMAN"));
  game.cancel(str("GUILD_CHAIRMAN_COMFIRM"));
  EXPECT_THAT(game.all<OfficePopupLayer>(), SizeIs(1));
  game.tap(str("GUILD_CHAIRMAN"));
  game.confirm(str("GUILD_CHAIRMAN_COMFIRM"));
  game.expectInStep();
  game.turnTo("BACK");
  EXPECT_TRUE(game.shows(game.guild->guild.notice))
      << "giving up the chair discards the unsent notice";
  game.tap(str("GUILD_EXIT"));
  game.confirm(str("GUILD_EXIT_CONFIRM"));
  EXPECT_EQ(game.layer(), LayerId::GuildWithout);
}

TEST(Guilds, OnlyTheFirstHasAChairmanWhoNeverComesBack) {
  Game game;
  const auto code = [&](const auto& request) { return askDirectly(game.server, request).first; };
  for (int32_t guild = 4; guild > 0; --guild) {
    EXPECT_EQ(code(MessageGuildApply{guild}), 0);
    game.passTime(8 * 86'400);
    code(MessageGuildInfo{});  // the application is accepted when the guild is next fetched
    EXPECT_EQ(code(MessageGuildSetOffice{game.role().base.playerId, Guild::Chairman}),
              guild == 1 ? 0 : "E_GUILD_NOT_PERMISSION"_code);
    code(MessageGuildExit{});
  }
}

TEST(Guilds, AViceChairmanKicksMembersAndAppointsNobody) {
  GuildGame game;
  game.enterAs(Guild::SecondViceChairman);
  const std::string member = game.guild->members.at(2).name;  // the list fills from the bottom
  game.turnTo("MEMBER_MANAGER");
  game.stage.drag({320, 250}, {320, 450});
  game.settle();
  game.tapInRow(member, str("GUILD_OFFICE_SET"));
  game.tap(str("GUILD_VICE_CHAIRMAN"));
  EXPECT_FALSE(game.shows(str("GUILD_VICECHAIRMAN_COMFIRM")));
  game.tap(str("GUILD_KICK"));
  game.confirm(str("GUILD_KICK_COMFIRM"));
  EXPECT_FALSE(game.shows(member));
  game.expectInStep();
}

TEST(Guilds, TheServerRefusesStrangersAndPlainMembers) {
  Game game;
  const auto code = [&](const auto& request) { return askDirectly(game.server, request).first; };
  const auto ofOfficers = [&] {
    return std::vector{code(MessageGuildSetNotice{"Mine"}), code(MessageGuildSetFlag{1}),
                       code(MessageGuildApplyDispose{1, true}), code(MessageGuildDismiss{})};
  };
  EXPECT_THAT(ofOfficers(), testing::Each("E_GUILD_NOT_HAS_GUILD"_code));
  EXPECT_EQ(code(MessageGuildInstanceRefresh{}), "E_GUILD_NOT_HAS_GUILD"_code);

  const int32_t chairman =
      game.server.with([](GameWorld& world) { return joinGuild(world).guild.chairman; });
  EXPECT_THAT(ofOfficers(), testing::Each("E_GUILD_NOT_PERMISSION"_code));
  EXPECT_EQ(code(MessageGuildKickPlayer{chairman}), "E_GUILD_NOT_PERMISSION"_code);
  EXPECT_EQ(code(MessageGuildSetOffice{game.role().base.playerId, Guild::Chairman}),
            "E_GUILD_NOT_PERMISSION"_code);
}

TEST(Guilds, AFullGuildAdmitsMoreOnceItHasTheHallOfBanners) {
  Game game;
  const auto admit = [&](int32_t level) {
    const int32_t applicant = game.server.with([&](GameWorld& world) {
      GuildRoll& roll = joinGuild(world, Guild::Chairman);
      roll.guild.level = level;
      roll.guild.memberCount = 30;
      return roll.applies.front().roleId;
    });
    return askDirectly(game.server, MessageGuildApplyDispose{applicant, true}).first;
  };
  EXPECT_EQ(admit(2), "E_GUILD_MEMBER_MAX"_code);
  EXPECT_EQ(admit(3), 0);
}

TEST(Guilds, ASlideStartsAgainAndThePageChangesAtItsEnd) {
  GuildGame game;
  game.enterAs(Guild::Member);
  game.stage.tap(str("MEMBER_MANAGER"));
  game.stage.run(0.3f);
  game.stage.tap(str("GUILD_WELFARE"));
  game.stage.run(0.3f);
  EXPECT_TRUE(game.shows(str("GUILD_EXIT")));
  game.stage.run(0.2f);
  EXPECT_TRUE(game.shows("Hall of Feasts"));
}

TEST(Guilds, GoldBecomesWelfareAndContributionForTheShop) {
  GuildGame game;
  game.arrange([](GameWorld& world) { world.base().gold = 35'000; });
  game.enterAs(Guild::Member, [](GuildRoll& roll) {
    roll.guild.welfare = {2100, 480};
    roll.guild.level = 1;
  });
  game.turnTo("GUILD_WELFARE");
  game.photograph("guild-welfare");
  EXPECT_TRUE(game.shows(str("GUILD_UNLOCK_LEVEL", 2)) && game.shows("2000/2000"));
  game.tapInRow("Hall of Feasts", str("GUILD_CONTRIBUTE"));
  game.cancel(str("GUILD_CONTRIBUTE_MAX"));

  game.tapInRow("Hall of Coins", str("GUILD_CONTRIBUTE"));
  for (int i = 0; i < 3; ++i) game.tap("+");
  game.photograph("guild-contribute");
  EXPECT_TRUE(dynamic_cast<Label*>(game.stage.find("4")));  // no box to type into
  game.tap(str("CONFIRM"));
  game.dismiss(str("NEED_GOLD"));
  game.tap("-");
  game.tap(str("CONFIRM"));
  EXPECT_TRUE(game.shows("519/2000"));
  EXPECT_EQ(game.role().base.gold, 5000);
  game.expectInStep();
  game.tapInRow("Hall of Coins", str("GUILD_CONTRIBUTE"));
  EXPECT_FALSE(game.shows(str("GUILD_CONTRIBUTE_TIP")));

  game.turnTo("BACK");
  EXPECT_THAT(game.sent<MessageGuildContribute>(), SizeIs(1));
  game.turnTo("GUILD_SHOP");
  game.photograph("guild-shop");
  EXPECT_TRUE(game.shows(str("CONTRIBUTE_COUNT", 39)));
}

TEST(Guilds, AfterMidnightTheChancesOfYesterdayAreRefusedOnlyOnce) {
  GuildGame game;
  game.enterAs(Guild::Member);
  send(MessageGuildInstanceStart{.stage = 1}, &game.scene(),
       onCode("E_GUILD_INSTANCE_ID_ERROR"_code, [] {}));
  game.settle();
  game.turnTo("GUILD_INSTANCE");
  EXPECT_EQ(game.role().base.guildInstanceChances, GuildInstanceConfig::instance().count)
      << "a refused fight costs none of today's chances";
  game.arrange([](GameWorld& world) { world.base().guildInstanceChances = 0; });
  game.tapInRow("Tide Vault", str("FIGHT"));
  game.passTime(24 * 3600);
  game.tap(str("FIGHT"));
  game.dismiss(str("E_GUILD_INSTANCE_CHANCE_NOT_ENOUGH"));
  EXPECT_TRUE(game.shows(strf("GUILD_INSTANCE_CHANCE", GuildInstanceConfig::instance().count)));
}

TEST(Guilds, NoFightsAreSoldThatComeTooLateOrForNothing) {
  GuildGame game;
  game.setTime(1, 22);
  game.enterAs(Guild::Member);
  game.turnTo("GUILD_INSTANCE");
  game.arrange([](GameWorld& world) { world.base().guildInstanceChances = 0; });
  game.tapInRow("Tide Vault", str("FIGHT"));
  const auto buyAfter = [&](int hours, const char* refusal) {
    game.tap(str("RESET_GUILD_INSTANCE_CHANCE"));
    game.passTime(hours * 3600);
    game.confirm(strf("RESET_INSTANCE_CHANCE_MESSAGE", 20, 2));
    game.dismiss(str(refusal));
  };
  buyAfter(1, "E_EVENT_CLOSE");
  EXPECT_TRUE(game.shows(str("GUILD_INSTANCE_DISABLE")));
  game.setTime(2, 12);
  game.stage.run(1.1f);
  buyAfter(0, "E_GUILD_INSTANCE_NONEED_RECOVER_CHANCE");
  EXPECT_TRUE(game.shows(strf("GUILD_INSTANCE_CHANCE", 2)));
  EXPECT_EQ(game.serverRole().base.money, 10'000);
}

TEST(Guilds, AFightWoundsTheBossOfTheInstanceAndChancesCanBeBought) {
  GuildGame game;
  Installed<GuildInstanceConfig> table(GuildInstanceConfig::instance());
  table->count = 1;
  const GuildInstanceDetailConfig& boss = *GuildInstanceConfig::instance().getInstanceById(1);
  const auto barWidth = [&] {
    return game.sprites("UI/ActivityMenu/img_bosHp.png").at(0)->contentSize().width;
  };
  game.arrange(makeMighty);
  game.enterAs(Guild::Member);
  game.turnTo("GUILD_INSTANCE");
  game.photograph("guild-instance");
  game.tapInRow(boss.name, str("FIGHT"));
  const float whole = barWidth();
  game.tap(str("LINEUP"));
  game.tap(str("COMMON_CLOSE"));
  game.tap(str("RESET_GUILD_INSTANCE_CHANCE"));
  game.dismiss(str("E_GUILD_INSTANCE_NONEED_RECOVER_CHANCE"));
  game.tap(str("FIGHT"));
  finishBattle(game);

  ASSERT_EQ(game.layer(), LayerId::GuildInstanceDetail);
  game.photograph("guild-stage");
  const int32_t dealt = game.player->display.guildInstanceResult;
  EXPECT_TRUE(game.shows(strf("E_GUILD_INSTANCE_ALREADY_DAMAGE", dealt)));
  EXPECT_LT(barWidth(), whole);
  game.tap(str("FIGHT"));
  game.dismiss(str("E_GUILD_INSTANCE_CHANCE_NOT_ENOUGH"));
  game.tap(str("RESET_GUILD_INSTANCE_CHANCE"));
  game.confirm(strf("RESET_INSTANCE_CHANCE_MESSAGE", 20, 1));
  EXPECT_TRUE(game.shows(strf("GUILD_INSTANCE_CHANCE", 1)));
  game.expectInStep();

  game.tap(str("BACK"));
  EXPECT_TRUE(game.shows(fmt::format("HP: {} / {}", boss.baseHP - dealt, boss.baseHP)));
  game.setTime(2, 8);
  game.tapInRow("Tide Vault", str("FIGHT"));
  EXPECT_EQ(barWidth(), whole);
  EXPECT_TRUE(game.shows(str("GUILD_INSTANCE_DISABLE")));

  // The popup of a drop is drawn above that notice.
  const std::vector<std::string> before = game.texts();
  game.tap(game.all<RewardIcon>().back()->picture());
  const std::vector<std::string> after = game.texts();
  ASSERT_GT(after.size(), before.size());
  EXPECT_TRUE(std::equal(before.begin(), before.end(), after.begin()));

  game.setTime(2, 9);
  game.stage.run(1.1f);
  EXPECT_FALSE(game.shows(str("GUILD_INSTANCE_DISABLE")));
}

TEST(Guilds, TheLastBlowRewardsTheGuildAndTheRulesLeadBack) {
  GuildGame game;
  Installed<GuildInstanceConfig> table(GuildInstanceConfig::instance());
  table->count = 1;
  table->stages.at(1).baseHP = 10;
  std::erase_if(table->stages, [](const auto& stage) { return stage.first != 1; });
  game.arrange(makeMighty);
  game.enterAs(Guild::Member);
  game.turnTo("GUILD_INSTANCE");
  game.tap(str("GUILD_INSTANCE_RULE"));
  EXPECT_EQ(game.layer(), LayerId::HelpPage);
  game.tap(str("BACK"));
  game.tapInRow("Ember Vault", str("FIGHT"));
  game.tap(str("FIGHT"));
  finishBattle(game);
  EXPECT_TRUE(game.shows("0 / 10"));
  game.tap(str("RESET_GUILD_INSTANCE_CHANCE"));
  game.confirm(strf("RESET_INSTANCE_CHANCE_MESSAGE", 20, 1));
  game.dismiss(str("E_GUILD_INSTANCE_HPZERO"));
  EXPECT_EQ(game.server.with([](GameWorld& world) { return ownGuild(world)->guild.carriedA; }), 50);
  EXPECT_EQ(game.role().base.money, game.serverRole().base.money);
  EXPECT_EQ(game.role().base.money, 10'020) << "the last blow brings 20, the refusal costs nothing";
}

}  // namespace
}  // namespace kelvara

#include <rapidjson/pointer.h>

#include <set>

#include "ClockFixture.h"
#include "Wire.h"
#include "base/Settings.h"
#include "config/ConfigManager.h"
#include "config/TextStrings.h"
#include "model/BattleReplay.h"
#include "tests/base/TempFolder.h"
#include "tests/config/TestFiles.h"

namespace kelvara {
namespace {

const Strategy kStrategy{7, 8, 9, 10, 11};
const Card kCard{12, 13, 1.5f, 2, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 0};

BattleReplay someBattle() {
  BattleReplay replay;
  replay.playerInfoDown = {"ab", 1, 2, 3, 4, 5, 6, kStrategy, {kCard}, 14};
  replay.randInfo.rolls = {100, 1, -5};
  replay.specialInfo = {15, {{true, 16, 17, 18, 19, 20, 21}}, {{false, 4, 10}}};
  replay.turnsOfStrategy = {3, 8};
  replay.time = year(2024);
  return replay;
}
const std::string kBattleBytes = wire(
    "sab w3 w4 w2 q7 w8 w9 w10 h11"
    " w1 q12 w13 f1.5 f2 w1 w2 w3 h10 w4 w9 w5 w6 w7 w8 h0 w5 w1 w6 w14"
    " s w0 w0 w0 q0 w0 w0 w0 h0 w0 w0 w0 w0 w0"
    " w3 b100 b1 b-5"
    " w1 b1 w16 w17 w18 w19 w20 w21 w1 b0 w4 w10 w15"
    " w2 w3 w8 d2024");

TEST(BattleReplay, TravelsWithEverythingThatDecidesTheBattle) {
  expectWire(someBattle(), kBattleBytes);
  expectWire(BattleCompeteReplay{"x", 1, 2, 3, 4, year(5), someBattle()},
             wire("w1 sx w4 d5 w2 w3") + kBattleBytes);
  expectWire(BattleEntireCompeteReplay{"x", 1, 2, 3, 4, 5, 6, 7, 8, 9, year(10), someBattle()},
             wire("w1 w2 sx w5 d10 w3 w4 w6 w7 w8 w9") + kBattleBytes);
}

TEST(BattleReplay, HasAJsonForm) {
  BattleReplay replay = someBattle();
  const std::string json = createToJson(replay);
  EXPECT_EQ(
      json,
      R"({"playerinfodown":{"name":"ab","icon":3,"hp":4,"level":2,"strategystartturn":5,)"
      R"("playerid":1,"serverid":6,"strategy":{"uid":7,"id":8,"level":9,"exp":10,"locked":11},)"
      R"("card":[{"uid":12,"id":13,"attack":1.5,"hp":2.0,"level":1,"exp":2,"stars":3,)"
      R"("locked":10,"bless":4,"lucky":9,"evolve":8,"inscription":5,"rune":6,"skin":7}]},)"
      R"("playerinfoup":{"name":"","icon":0,"hp":0,"level":0,"strategystartturn":0,"playerid":0,)"
      R"("serverid":0,"strategy":{"uid":0,"id":0,"level":0,"exp":0,"locked":0},"card":[]},)"
      R"("randinfo":{"vectorrandom":[100,1,-5]},)"
      R"("specialinfo":{"listextracard":[{"downplayer":true,"cardid":16,"cardlevel":17,)"
      R"("cardstar":18,"cardins":19,"cardrune":20,"cardskin":21}],)"
      R"("listvictoryconditon":[{"downplayer":false,"type":4,"value":10}]},)"
      R"("time":{"year":2024,"month":0,"day":0,"hour":0,"minute":0,"second":0},)"
      R"("turnofstrategy":[3,8]})");
  BattleReplay back;
  ASSERT_TRUE(parseFromJson(back, json));
  replay.playerInfoDown.tail = 0;  // these two aren't stored in JSON
  replay.specialInfo.dialogId = 0;
  EXPECT_EQ(back, replay);
}

/// The last battle, as the settings keep it.
class LastBattle : public ClockFixture {
 protected:
  bool loads(const rapidjson::Document& stored) {
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    stored.Accept(writer);
    settings->set(stored::kReplay, std::string(text.GetString()));
    BattleReplay replay;
    const bool isLoaded = manager.loadReplay(replay);
    EXPECT_EQ(replay != BattleReplay{}, isLoaded) << "a replay is loaded whole or not at all";
    return isLoaded;
  }

  Installed<Settings> settings;
  BattleReplayManager manager;
};

TEST_F(LastBattle, ComesBackWithTheTimeOfSaving) {
  BattleReplay back;
  EXPECT_FALSE(manager.loadReplay(back)) << "nothing is stored yet";

  BattleReplay fought;
  fought.turnsOfStrategy = {1};
  const BattleReplay inputs = someBattle();
  fought.saveReplayInfo(inputs.playerInfoUp, inputs.playerInfoUp, inputs.randInfo);
  EXPECT_TRUE(fought.turnsOfStrategy.empty()) << "the old turns belong to the previous battle";
  fought.setListTurnOfStrategyUsed({3, 8});
  fought.battleType = 11;
  manager.saveReplayClient(fought);

  ASSERT_TRUE(manager.loadReplay(back));
  EXPECT_EQ(back.time.toString(), "2023-11-14 22:13:20");
  EXPECT_EQ(back.randInfo, inputs.randInfo);
  EXPECT_EQ(back.turnsOfStrategy, (std::vector{3, 8}));
  EXPECT_EQ(back.battleType, 11) << "the battle type is stored in a setting of its own";
}

/// Collects the paths of all members in a value, at any depth. Of an array, only the first element.
void addPaths(const rapidjson::Value& value, const std::string& path,
              std::set<std::string>& paths) {
  if (!path.empty()) paths.insert(path);
  if (value.IsObject())
    for (const auto& member : value.GetObject())
      addPaths(member.value, path + '/' + member.name.GetString(), paths);
  if (value.IsArray() && !value.Empty()) addPaths(value[0], path + "/0", paths);
}

TEST_F(LastBattle, NeedsEveryMemberButThoseThatOldOnesLack) {
  const std::string json = createToJson(someBattle());
  rapidjson::Document stored;
  std::set<std::string> paths, dispensable;
  addPaths(stored.Parse(json.c_str()), "", paths);
  for (const std::string& path : paths) {
    const rapidjson::Pointer member(path.c_str());
    member.Get(stored.Parse(json.c_str()))->SetNull();
    EXPECT_FALSE(loads(stored)) << path << " is of another type";
    member.Erase(stored);
    if (loads(stored) && !path.ends_with("/0")) dispensable.insert(path);
  }
  EXPECT_EQ(dispensable, (std::set<std::string>{
                             "/playerinfodown/card/0/lucky", "/playerinfodown/card/0/rune",
                             "/playerinfodown/card/0/skin", "/specialinfo/listextracard/0/cardrune",
                             "/specialinfo/listextracard/0/cardskin"}));
}

TEST(BattleReplay, ReadsAScriptedBattle) {
  const std::string sides = R"(<Battle>
    <Player1 name="You" icon="1" level="2" HP="300" StrategyID="4" StrategyLevel="5" AI="6">
      <Card id="71" level="2" star="9" inscription="3"/>
    </Player1>
    <Player2 HP="10"/>
    <RandInfo><r v="50"/><r v="7"/></RandInfo>)";
  const TempFolder folder;
  ConfigTables tables;
  CardConfig& fox = tables.cards.emplace_back();
  fox.id = 71, fox.attack = 120.9f, fox.attackPerLevel = 10.7f, fox.maxStar = 3;
  const Installed<ConfigManager> config(tables);

  BattleReplay replay;
  EXPECT_TRUE(replay.load(folder.write("whole.xml", sides + R"(
    <SpecialInfo>
      <VictoryCondition type="4" value="10"/> <Dialog id="8"/> <Dialog id="9"/>
      <ExtraCard down="1" id="2" level="3" star="4" ins="5" rune="6" skin="7"/>
      <ExtraCard down="false" id="71"/>
    </SpecialInfo>
    <ListStr><t v="0"/><t v="3"/></ListStr></Battle>)")));
  Card card{.id = 71, .attack = 130, .level = 2, .stars = 3, .inscription = 3};
  EXPECT_EQ(replay.playerInfoDown,
            (BattlePlayerInfo{"You", 0, 2, 1, 300, 6, 0, {.id = 4, .level = 5}, {card}, 0}));
  EXPECT_EQ(replay.playerInfoUp.hp, 10);
  EXPECT_EQ(replay.randInfo.rolls, (std::vector<int8_t>{50, 7}));
  EXPECT_EQ(replay.specialInfo,
            (BattleSpecialInfo{8, {{true, 2, 3, 4, 5, 6, 7}, {.id = 71}}, {{false, 4, 10}}}));
  EXPECT_EQ(replay.turnsOfStrategy, std::vector<int32_t>{3});

  BattleReplay partly;
  EXPECT_FALSE(partly.load(folder.write("partly.xml", sides + "</Battle>")));
  EXPECT_EQ(partly.randInfo, replay.randInfo);
  EXPECT_FALSE(partly.load(folder / "missing.xml"));
}

TEST(BattleSpecialInfo, DescribesItsFirstCondition) {
  const TestFiles files{{{"fonts/TextStrings.xml", R"(<Any>
      <strings key="CONDITION_NONE" string="Win"/>
      <strings key="CONDITION_ENEMY_PLAYER_DIED" string="Defeat the player"/>
      <strings key="CONDITION_TURN_LIMIT" string="Within {} rounds"/>
      <strings key="CONDITION_ENEMY_CARD_DIED" string="Defeat {}"/>
      <strings key="CONDITION_SPECIAL_STRATEGY" string="Use {}"/>
      <strings key="CONDITION_SPECIAL_NO_STRATEGY" string="Without strategy"/></Any>)"}}};
  TextStrings::init();
  ConfigTables tables;
  tables.cards.emplace_back().id = 7;
  tables.cards.back().name = "Fox";
  tables.strategies.emplace_back().name = "Ambush";
  const Installed<ConfigManager> config(tables);

  BattleSpecialInfo special;
  EXPECT_EQ(special.getConditionDescription(), "Win");
  const std::tuple<int32_t, int32_t, const char*> cases[] = {{2, 5, "Defeat the player"},
                                                             {4, 10, "Within 10 rounds"},
                                                             {5, 7, "Defeat Fox"},
                                                             {5, 8, ""},
                                                             {7, 1, "Use Ambush"},
                                                             {7, 0, "Without strategy"},
                                                             {14, 1, ""},
                                                             {-1, 1, "Win"},
                                                             {4, -1, "Win"}};
  for (const auto& [type, value, text] : cases) {
    special.victoryConditions = {{true, type, value}, {true, 2, 0}};
    EXPECT_EQ(special.getConditionDescription(), text) << type << " " << value;
  }
}

TEST(BattleRandInfo, RollsInCircles) {
  BattleRandInfo rand;
  EXPECT_EQ(rand.getRandomValue(), 0);
  rand.rolls = {10, 20, 30};
  for (int32_t roll : {10, 20, 30, 10, 20}) EXPECT_EQ(rand.getRandomValue(), roll);
  EXPECT_TRUE(readFrom(written(rand), rand));
  EXPECT_EQ(rand.getRandomValue(), 10) << "a list that has just been read starts at its first roll";

  EXPECT_TRUE(parseFromJson(rand, R"({"vectorrandom":[300,-5]})"));
  EXPECT_EQ(rand.rolls, (std::vector<int8_t>{44, -5})) << "a roll is a byte";

  rand.makeRandomValue(256);
  EXPECT_EQ(rand.rolls.size(), 256);
  for (int8_t roll : rand.rolls) EXPECT_TRUE(roll >= 1 && roll <= 100);
}

}  // namespace
}  // namespace kelvara

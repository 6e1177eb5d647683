#include <gtest/gtest.h>

#include "TestFiles.h"
#include "config/CardPool.h"
#include "config/ConfigManager.h"
#include "config/TextStrings.h"

namespace kelvara {
namespace {

using Ids = std::vector<int32_t>;

/// A card of country 2 and wait 3, female, with a skill of prototype 9 at two stars, and the
/// inscriptions that may or may not go with it.
class GearConfigTest : public testing::Test {
 protected:
  GearConfigTest() {
    TextStrings::init();
    config->loadCardConfig("cards");
    config->loadSkillConfig("skills");
    config->loadInscriptionConfig("inscriptions");
    config->loadRuneConfig("runes");
    config->loadSkinConfig("skins");
  }

  TestFiles files{{
      {"fonts/TextStrings.xml",
       "<Any><strings key='INSCRIPTION_RANDOM_NAME' string='Surprise'/></Any>"},
      {"cards", R"(<CardRoot><Card ID="1" shili="2" Pre="3" Female="1">
        <Skills_2><S ID="100"/><S ID="12345"/></Skills_2></Card></CardRoot>)"},
      {"skills", R"(<SkillRoot>
        <S ID="100" Prototype="9"/>
        <S ID="101" Prototype="9" Name="Silence"/>
        <S ID="102" Prototype="69"/>
        <S ID="103" Prototype="3"/>
        <S ID="500" Prototype="500"><V Value="2"/></S>
        <S ID="503" Prototype="503"><V Value="1"/></S>
        <S ID="501" Prototype="501"><V Value="1"/></S>
        <S ID="504" Prototype="504"><V Value="0"/></S>
        <S ID="505" Prototype="505"><V Value="-3"/></S>
        <S ID="506" Prototype="505"><V Value="-2"/></S>
        <S ID="507" Prototype="505"/>
        <S ID="3000" Prototype="9"/></SkillRoot>)"},
      {"inscriptions", R"(<Any><InscriptionList>
        <Inscription id="0" rare="4"/>
        <Inscription id="101" rare="4" section="2" price="5"/>
        <Inscription id="102" rare="5" section="2"/>
        <Inscription id="103" rare="5" section="1"/>
        <Inscription id="500" rare="5" section="1"/>
        <Inscription id="505" rare="5" section="1"/>
        <Inscription id="101" rare="7"/>
        <Inscription id="1145" rare="4"/>
        <Inscription id="1147" rare="8"/>
        <Inscription id="1148" rare="9"/>
        <Inscription id="3000" rare="4"/></InscriptionList>
        <ConflictSkills><ConflictArray><Skill id="9"/><Skill id="69"/></ConflictArray>
        <ConflictArray><Skill id="3"/><Skill id="4"/></ConflictArray></ConflictSkills></Any>)"},
      {"runes",
       R"(<Any><RuneList><Rune id="0"/><Rune id="101" rare="2" price="3"/></RuneList></Any>)"},
      {"skins", R"(<Any><SkinList><Skin id="7" cardid="1" attack="10" hp="-5" name="Coat" rare="3"
        ani="4"><Skill ID="100"/><Skill ID="0"/><Skill ID="101"/></Skin></SkinList></Any>)"},
  }};
  Installed<ConfigManager> config;
};

TEST_F(GearConfigTest, ReadsWhatACardCanCarry) {
  EXPECT_EQ(*config->getInscriptionConfig(101), (InscriptionConfig{101, 4, 2, 5, "Silence"}));
  EXPECT_EQ(config->getInscriptionConfig(0)->name, "Surprise");
  EXPECT_EQ(config->getInscriptionConfig(1147)->name, "");
  EXPECT_EQ(*config->getInscriptionSkillSection(7), Ids{101})
      << "the list by rarity includes repeated rows";
  EXPECT_EQ(*config->getRuneConfig(101), (RuneConfig{101, 2, 3, "Silence"}));
  EXPECT_EQ(config->getRuneConfig(0)->name, "Surprise");
  EXPECT_EQ(*config->getSkinConfig(7), (SkinConfig{7, 1, 10, -5, 3, 4, "Coat", {100, 101}}));
  EXPECT_EQ(config->getSkinConfig(8), nullptr);

  for (const char* file : {"inscriptions", "runes", "skins"}) files[file] = "<Any/>";
  config->loadInscriptionConfig("inscriptions");
  config->loadRuneConfig("runes");
  config->loadSkinConfig("skins");
  const ConfigTables& tables = config->all();
  EXPECT_TRUE(tables.inscriptions.empty() && tables.inscriptionsByRarity.empty() &&
              tables.conflicts.empty() && tables.runes.empty() && tables.skins.empty());
}

TEST_F(GearConfigTest, WhatACardCannotTake) {
  const struct {
    int32_t star, otherSkill, newSkill;
    bool conflict;
  } cases[] = {
      {2, 0, 0, false},    {2, 0, 101, true},    // the same prototype as one of its skills
      {1, 0, 101, false},                        // at one star it lacks that skill
      {2, 0, 102, true},                         // one of the same group
      {1, 101, 102, true},                       // the same group as what it carries already
      {2, 0, 103, false},  {2, 0, 4444, false},  // no such skill
      {2, 0, 500, true},                         // its own country
      {2, 0, 503, false},  {2, 0, 501, true},    // its own sex
      {2, 0, 504, false},  {2, 0, 505, true},    // nothing left to wait
      {2, 0, 506, false},  {2, 0, 507, false},  {2, 506, 507, true},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(config->getBlessConflict(1, c.star, c.otherSkill, c.newSkill), c.conflict)
        << c.star << ' ' << c.otherSkill << ' ' << c.newSkill;
    EXPECT_EQ(config->getEnchantConflict(1, c.star, c.otherSkill, c.newSkill), c.conflict);
  }
  EXPECT_FALSE(config->getBlessConflict(2, 2, 0, 101)) << "an unknown card";

  Ids conflicts{1, 2, 3};
  EXPECT_TRUE(config->getBlessConflictList(1, 2, 0, conflicts));
  EXPECT_EQ(conflicts, (Ids{505, 500, 102, 101}));
}

TEST_F(GearConfigTest, RogPoolsGrowWithRarity) {
  const std::map<int32_t, Ids> pools = {{0, {101}},
                                        {1, {102, 103, 500, 505}},
                                        {2, {102, 103, 500, 505}},
                                        {3, {102, 103, 500, 505}},
                                        {4, {102, 103, 500, 505, 1147}}};
  EXPECT_EQ(config->all().rogInscriptions, pools);
  EXPECT_EQ(config->getRogRandomInscription(0, 4), Ids{});
  EXPECT_EQ(config->getRogRandomInscription(1, 5), Ids{});
  EXPECT_EQ(config->getRogRandomInscription(5, 4), pools.at(4));
  Ids four = config->getRogRandomInscription(4, 4);
  std::sort(four.begin(), four.end());
  EXPECT_EQ(std::unique(four.begin(), four.end()) - four.begin(), 4);
  EXPECT_TRUE(std::includes(pools.at(4).begin(), pools.at(4).end(), four.begin(), four.end()));
}

class RandomCardTest : public testing::Test {
 protected:
  RandomCardTest() {
    config->loadCardConfig("cards");
    pool->Load("pool");
  }

  TestFiles files{{
      {"cards", R"(<CardRoot>
        <C ID="12" Rare="4" shili="1"/><C ID="5" Rare="1" shili="2" Female="1"/>
        <C ID="40" Rare="4" shili="2"/><C ID="41" Rare="4"/><C ID="42" Rare="5"/>
        <C ID="43"/><C ID="300" Rare="4"/></CardRoot>)"},
      {"pool", R"(<Any><Abandon><Card id="41"/></Abandon><NotCopyable/><Broadcast/>
        <Conjure type="10"><Card id="300"/><Card id="999"/><Card id="5"/></Conjure>
        <Rog type="1"><Card id="1"/><Card id="2"/><Card id="3"/><Card id="4"/></Rog></Any>)"},
  }};
  Installed<ConfigManager> config;
  Installed<CardPool> pool;
};

TEST_F(RandomCardTest, ConjuresTheSameForTheSameRoll) {
  const struct {
    int32_t country, rarityType, sex, roll, card;
  } cases[] = {
      {4, 4, 2, 5, 40},                     // of 5, 12 and 40
      {4, 4, 2, 0, 5},   {4, 0, 2, 1, 40},  // rarity 4
      {4, 3, 2, 1, 5},                      // rarity 1
      {4, 5, 2, -1, 0},                     // no candidate, no roll
      {4, -1, 2, -1, 0}, {2, 4, 2, 1, 40},   {4, 4, 1, 7, 5},
      {4, 4, 0, 0, 12},  {10, 9, 9, 4, 300},  // a pool in its own order, without unknown cards
      {10, 9, 9, 5, 5},  {11, 4, 2, -1, 0},
  };
  for (const auto& c : cases) {
    int rolls = 0;
    const auto roll = [&] { return ++rolls, c.roll; };
    EXPECT_EQ(config->getBattleRandomCard(roll, c.country, c.rarityType, c.sex), c.card);
    EXPECT_EQ(rolls, c.roll < 0 ? 0 : 1) << c.country << ' ' << c.rarityType << ' ' << c.sex;
  }
  EXPECT_EQ(config->getBattleRandomCard(nullptr, 4, 4, 2), 0);
}

TEST_F(RandomCardTest, RogCardsLeaveOutTheExcluded) {
  EXPECT_EQ(config->getRogRandomCard(4, {1}, 1), (Ids{1, 2, 3, 4}))
      << "the pool is too small to leave cards out";
  Ids cards = config->getRogRandomCard(3, {1, 3}, 1);
  std::sort(cards.begin(), cards.end());
  EXPECT_EQ(cards, (Ids{2, 4}));
  EXPECT_EQ(config->getRogRandomCard(1, {1, 2, 3}, 1), Ids{4});
  EXPECT_EQ(config->getRogRandomCard(0, {}, 1), Ids{});
}

}  // namespace
}  // namespace kelvara

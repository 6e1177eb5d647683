#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(HealSkills, Cases) {
  check(
      {
          {.what = "the card with the lowest percentage of HP is healed",
           .setup = {.down = {{.skills = {{50, {10, 50, 100}}}}, {.hp = 3000}}},
           .events = "26 d1>d1",
           .changes = "d1 hp 660",
           .rolls = 1,
           .prepare =
               [](TestBattle& battle) {
                 battle.down(0).receiveDamage(400);
                 battle.down(1).receiveDamage(500);
               }},
          {.what = "in the enemy's turn an enemy is healed, here a random one with at most 99% HP",
           .setup = {.down = {{.attack = 0, .skills = {{50, {10, 0, 100, 0}}}}}, .up = {{}, {}}},
           .events = "26 d1>u1",
           .changes = "u1 hp 990",
           .rolls = 2,
           .prepare =
               [](TestBattle& battle) {
                 battle.playTo(2);
                 battle.up(0).receiveDamage(20);
                 battle.up(1).receiveDamage(1);
               }},
          {.what = "a heal for all cards may have its own effects for caster and targets",
           .setup = {.down = {{.skills = {{.type = 51, .values = {10, 10, 100}, .effect = 400}}},
                              {},
                              {}}},
           .events = "400>d1; 401>d2,d3; 13>d2,d3",
           .changes = "d2 hp 920, d3 hp 1000",
           .rolls = 1,
           .prepare =
               [](TestBattle& battle) {
                 battle.down(1).receiveDamage(100);
                 battle.down(2).receiveDamage(5);
               }},
          {.what = "a wounded caster heals less",
           .setup = {.down = {{.hp = 1001, .skills = {{52, {25, 100, 1}}}}}},
           .events = "26 d1>d1",
           .changes = "d1 hp 626",
           .rolls = 1,
           .prepare =
               [](TestBattle& battle) {
                 battle.down().receiveDamage(500);
                 battle.down().receiveAffliction(affliction::Wound, 50);
               }},
          {.what = "a dead card returns to the deck, unless it is cursed or of the other sex",
           .setup = {.down = {{.skills = {{53, {100, 2, 5}}}}, {}, {}, {.female = true}}},
           .events = "27>d2; 14 d2",
           .changes = "d2 in the deck",
           .rolls = 3,
           .prepare =
               [](TestBattle& battle) {
                 for (size_t i = 1; i < 4; ++i) battle.down(i).receiveDamageExecute();
                 battle.down(2).receiveAffliction(affliction::Curse, 1);
               }},
          {.what = "no card returns if the skill doesn't say how many",
           .setup = {.down = {{.skills = {{53, {100, 0}}}}, {}}},
           .rolls = 1,
           .prepare = [](TestBattle& battle) { battle.down(1).receiveDamageExecute(); }},
          {.what = "recovery removes poison, but not a taunt",
           .setup = {.down = {{.skills = {{54, {100, 1, 0}}}}}},
           .events = "45>d1",
           .changes = "d1 poison 0",
           .rolls = 1,
           .prepare =
               [](TestBattle& battle) {
                 battle.down().receiveAffliction(affliction::Poison, 5);
                 battle.down().receiveAffliction(affliction::Taunt, 1);
               }},
      });
}

TEST(HealSkills, OnThePlayers) {
  const TestSkill repair{55, {10, 1}};
  check({
      {.what = "a player regains a percentage of their maximum HP",
       .setup = {.down = {{.skills = {repair}}}, .hp = 999},
       .events = "2 d1",
       .changes = "d hp 598",
       .prepare = [](TestBattle& battle) { battle->getPlayerDown()->playerReceiveDamage(500); }},
      {.what = "a player with full HP isn't healed", .setup = {.down = {{.skills = {repair}}}}},
      {.what = "the enemy player is hit even if a card stands in the way",
       .setup = {.down = {{.attack = 300,
                           .skills = {{.type = 56, .values = {50, 100, 1}, .effect = 77}}}},
                 .up = {{}}},
       .events = "9 d1; 13",
       .changes = "u hp 9850",
       .rolls = 1},
  });
}

}  // namespace
}  // namespace kelvara

// Plays one battle and prints it: for people, or with --json a line for each event.

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

#include "base/Files.h"
#include "base/Log.h"
#include "config/CardConfig.h"
#include "config/ConfigManager.h"
#include "tools/battle/BattleRun.h"

namespace kelvara {
namespace {

struct Phrase {
  int32_t type;
  const char* text;  // {0} who acts, {1} whom it touches
};

constexpr Phrase kPhrases[] = {
    {event::CardHitsPlayer, "{0} attacks the enemy player"},
    {event::Pierce, "part of the hit goes through to the player"},
    {event::PlayerHealed, "{0} heals its player"},
    {event::StrategyCastRare, "the strategy is cast"},
    {event::StrategyCastFine, "the strategy is cast"},
    {event::StrategyCastPlain, "the strategy is cast"},
    {event::WallAttack, "{0} attacks the enemy player by a skill"},
    {event::CardHitsCard, "{0} attacks {1}"},
    {event::SingleDamage, "{0} strikes {1} with magic"},
    {event::MultiDamage, "{0} strikes {1} with magic"},
    {event::Burn, "{1} burns"},
    {event::Stun, "{1}: stunned"},
    {event::NoAttack, "{1}: can't attack"},
    {event::NoMagic, "{1}: can't use magic"},
    {event::AttackUp, "{1}: more attack"},
    {event::AttackDown, "{1}: less attack"},
    {event::Heal, "{1}: healed"},
    {event::Revive, "{1}: revived"},
    {event::NormalDamageReduced, "{0} softens the hit"},
    {event::DivineDamage, "{1}: divine damage"},
    {event::Drain, "{1}: drains"},
    {event::Ward, "{0} wards off a spell"},
    {event::MagicDamageReduced, "{0} softens the spell"},
    {event::Reflect, "{0} reflects a spell"},
    {event::Fire, "fire hits {1}"},
    {event::Execute, "{1}: execution"},
    {event::MaxHpUp, "{1}: more HP"},
    {event::Poison, "poison hits {1}"},
    {event::Recover, "{1}: afflictions cleared"},
    {event::Splash, "{0} spreads its attack over {1}"},
    {event::AttackChanged, "{1}: attack changed"},
    {event::RevengeReflect, "{0} returns the hit to {1}"},
    {event::Absorb, "{1}: grows by it"},
    {event::Wound, "{1}: wounded"},
    {event::Curse, "{1}: cursed"},
    {event::DeathStrike, "{0} strikes {1} in death"},
    {event::WaitChanged, "{1}: wait changed"},
    {event::ChainStart, "lightning hits {1}"},
    {event::ChainLeft, "lightning goes on to {1}"},
    {event::ChainRight, "lightning goes on to {1}"},
    {event::ChainHop, "lightning hits {1}"},
    {event::NoPassive, "{1}: passive skills silenced"},
    {event::SkillCopied, "{1}: copies a skill"},
    {event::ValuesCopied, "{1}: copies values"},
    {event::Combo, "{1}: a row of hits"},
    {event::Shield, "{1}: shielded"},
    {event::DeathPowerup, "{0} grows by a death"},
    {event::Sacrifice, "{1}: gives of its life"},
    {event::SacrificeGift, "{1}: receives the gift"},
    {event::PsychicDamage, "{0} strikes the mind of {1}"},
    {event::ConditionMet, "{0} is supported by its side"},
    {event::Barrage, "{0} strikes {1} again and again"},
    {event::Conjured, "{0} conjures {1}"},
    {event::ConjuredFromDead, "{0} conjures {1} from the dead"},
};

/// Tells the battle in sentences, and under each what it changed.
class Teller {
 public:
  void tell(const BattleRun& run, const GameEvent& event) {
    tellChanges(run);
    if (event.type == event::NewTurn) {
      fmt::print("\nTurn {}, {} side\n", run.logic.getCurrentTurn(),
                 run.logic.isTurnOfPlayerDown() ? "down" : "up");
    } else if (event.type == event::SkillName) {
      const SkillConfig* skill = ConfigManager::instance().getSkillConfig(event.value);
      fmt::print("  {}: {}\n", namesOf(event.cards), skill ? skill->name : "");
    }
    for (const Phrase& phrase : kPhrases)
      if (phrase.type == event.type)
        fmt::print("  {}\n", fmt::format(fmt::runtime(phrase.text), nameOf(event.card),
                                         event.cards.empty() ? "nobody" : namesOf(event.cards)));
  }

  void tellChanges(const BattleRun& run) {
    for (const BattlePlayer* side : {run.logic.getPlayerDown(), run.logic.getPlayerUp()}) {
      for (const CardList* cards : {&side->ownCards, &side->conjuredCards})
        for (const BattleCard* card : *cards)
          if (seen_.try_emplace(card).second) cards_.push_back(card);
      int32_t& hp = playerHp_.try_emplace(side, side->getPlayerHP()).first->second;
      tellValue(fmt::format("the {} player", side->isPlayerDown() ? "down" : "up"), "HP", hp,
                side->getPlayerHP());
    }
    for (const BattleCard* card : cards_) tellChanges(*card);
  }

 private:
  struct Values {
    int32_t state = BattleCard::InDeck, attack = 0, hp = 0;
  };

  void tellChanges(const BattleCard& card) {
    constexpr const char* kMoves[] = {"goes back to the deck", "comes to the hand",
                                      "enters the field", "falls", "is gone"};
    Values& old = seen_[&card];
    if (card.state == BattleCard::OnField && old.state == BattleCard::OnField)
      tellValue(nameOf(&card), "attack", old.attack, card.getAttack());
    if (card.state >= BattleCard::OnField && old.state == BattleCard::OnField)
      tellValue(nameOf(&card), "HP", old.hp, card.getHP());
    if (card.state != old.state) {
      fmt::print("    {} {}", nameOf(&card), kMoves[card.state]);
      if (card.state == BattleCard::OnField)
        fmt::print(" with attack {} and HP {}", card.getAttack(), card.getHP());
      fmt::print("\n");
    }
    old = {card.state, card.getAttack(), card.getHP()};
  }
  static void tellValue(const std::string& who, const char* what, int32_t& old, int32_t now) {
    if (now != old) fmt::print("    {}: {} {} ({:+})\n", who, what, now, now - old);
    old = now;
  }

  static std::string nameOf(const BattleCard* card) {
    if (!card) return "somebody";
    return fmt::format("{} ({})", card->config->name, card->owner->isPlayerDown() ? "down" : "up");
  }
  static std::string namesOf(std::span<BattleCard* const> cards) {
    std::string names;
    for (const BattleCard* card : cards) names += (names.empty() ? "" : ", ") + nameOf(card);
    return names;
  }

  std::map<const BattleCard*, Values> seen_;
  std::vector<const BattleCard*> cards_;  // in the order in which they appeared
  std::map<const BattlePlayer*, int32_t> playerHp_;
};

void tellEnd(const BattleRun& run) {
  const BattleLogic& logic = run.logic;
  if (!logic.isBattleEnd()) return fmt::print("\nNo end after {} steps.\n", run.steps);
  fmt::print("\nThe {} side wins in turn {}{}{}.\n", logic.isPlayerDownWin() ? "down" : "up",
             logic.getCurrentTurn(), logic.isTimeOver() ? ", the time is over" : "",
             logic.isPlayerDownWin() && !logic.isPlayerConditionSuccess()
                 ? ", but missed a condition"
                 : "");
}

struct Silence : Log {
  void write(std::string_view) override {}
};

int fail(const std::string& message) {
  fmt::print(stderr, "battle: {}\n", message);
  return 1;
}

int play(bool json, const std::string& data, const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return fail(fmt::format("can't read {}", path));
  const std::string text(std::istreambuf_iterator<char>(file), {});
  if (!std::filesystem::is_directory(data)) return fail(fmt::format("{} is no folder", data));
  BattleSetup setup;
  if (!parseFromJson(setup, text)) return fail(fmt::format("{} is no battle set-up", path));
  if (setup.build != "normal" && setup.build != "defence" && setup.build != "expedition")
    return fail(fmt::format("\"build\" can't be \"{}\"", setup.build));

  Files::instance().setSearchPaths({std::filesystem::absolute(data).string()});
  {
    const Installed<Log, Silence> noComplaints;  // a missing file is an empty table
    ConfigManager::instance().loadConfig("");
  }

  Teller teller;
  BattleRun run([&](const BattleRun& battle, const GameEvent& event) {
    json ? fmt::print("{}\n", eventLine(battle, event)) : teller.tell(battle, event);
  });
  run.start(setup);
  run.finish();
  if (json) {
    fmt::print("{}\n", endLine(run));
  } else {
    teller.tellChanges(run);
    tellEnd(run);
  }
  return 0;
}

}  // namespace
}  // namespace kelvara

int main(int count, char** arguments) {
  bool json = false;
  std::string data, setup;
  for (int i = 1; i < count; ++i) {
    const std::string argument = arguments[i];
    if (argument == "--json") {
      json = true;
    } else if (argument == "--data" && i + 1 < count) {
      data = arguments[++i];
    } else {
      setup = argument;
    }
  }
  if (data.empty() || setup.empty()) {
    fmt::print(stderr, "usage: battle [--json] --data DIR SETUP.json\n");
    return 2;
  }
  return kelvara::play(json, data, setup);
}

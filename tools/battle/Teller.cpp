#include "tools/battle/Teller.h"

#include <fmt/ostream.h>

#include <algorithm>

#include "config/Tables.h"

namespace kelvara {
namespace {

struct Phrase {
  int32_t type;
  const char* text;  // {0} who acts, {1} whom it touches; empty for what goes without saying
};

// Most events stand for an animation that several kinds of skills share, and come before the rolls
// that decide the outcome. So they are told in general words, and the changes below them say what
// really happened.
constexpr Phrase kPhrases[] = {
    {event::CardHitsPlayer, "{0} attacks the player"},
    {event::Pierce, "part of the hit goes through to the player"},
    {event::PlayerHealed, "{0} heals its player"},
    {event::CooldownChanged, ""},
    {event::WallAttack, "{0} strikes the enemy player"},
    {event::CardHitsCard, "{0} attacks {1}"},
    {event::CardDamaged, ""},
    {event::Refresh, ""},
    {event::CardMoved, ""},
    {event::Heal, "healing for {1}"},
    {event::Revive, "{1} is revived"},
    {event::NormalDamageReduced, "{0} softens the hit"},
    {event::Ward, "{0} wards off a spell"},
    {event::MagicDamageReduced, "{0} softens the spell"},
    {event::Reflect, "{0} reflects a spell"},
    {event::Fire, "fire hits {1}"},
    {event::Poison, "poison hits {1}"},
    {event::Splash, "{0} spreads its attack over {1}"},
    {event::RevengeReflect, "{0} returns the hit to {1}"},
    {event::DeathStrike, "{0} strikes {1} in death"},
    {event::ChainStart, "lightning hits {1}"},
    {event::ChainLeft, "lightning goes on to {1}"},
    {event::ChainRight, "lightning goes on to {1}"},
    {event::ChainHop, "lightning hits {1}"},
    {event::SkillCopied, "{1} copies a skill"},
    {event::ChainCast, ""},
    {event::ConditionMet, "{0} is supported by its side"},
    {event::HealAllCast, ""},
    {event::BarrageCast, ""},
    {event::ReflectedOnSelf, ""},
    {event::Conjured, "{0} conjures {1}"},
    {event::ConjuredFromDead, "{0} conjures {1} from the dead"},
};

// By state, and by type of affliction.
constexpr const char* kMoves[] = {"goes back to the deck", "comes to the hand", "enters the field",
                                  "falls", "is gone"};
constexpr const char* kAfflicted[affliction::Count] = {"burning",
                                                       "poisoned",
                                                       "carrying a bomb",
                                                       "unable to attack",
                                                       "unable to cast",
                                                       "stunned",
                                                       "wounded",
                                                       "cursed",
                                                       "without passive skills",
                                                       "weakening",
                                                       "drawing attacks",
                                                       "exposed to hits",
                                                       "exposed to magic",
                                                       "exposed to divine damage",
                                                       "unable to attack",
                                                       "unable to cast"};

const char* nameOf(const BattlePlayer& side) { return side.isPlayerDown() ? "down" : "up"; }

std::string nameOf(const BattleCard* card) {
  return card ? fmt::format("{} ({})", card->config->name, nameOf(*card->owner)) : "somebody";
}

std::string namesOf(std::span<BattleCard* const> cards) {
  std::string names;
  for (const BattleCard* card : cards) names += (names.empty() ? "" : ", ") + nameOf(card);
  return names.empty() ? "nobody" : names;
}

const char* phraseOf(const GameEvent& event) {
  const auto phrase = std::ranges::find(kPhrases, event.type, &Phrase::type);
  if (phrase != std::end(kPhrases)) return phrase->text;
  if (event.cards.empty() || (event.cards.size() == 1 && event.cards[0] == event.card)) return "";
  return event.card ? "{0} aims at {1}" : "an effect on {1}";
}

/// Empty for an event that needs no words.
std::string sentenceOf(const BattleLogic& logic, const GameEvent& event) {
  const BattlePlayer& side = *logic.getPlayerCurrent();
  const bool ofStrategy =
      logic.getCurrentPhase() == BattleLogic::Strategy && !event.card &&
      (event.type == event::StrategyCastPlain || event.type == event::StrategyCastFine ||
       event.type == event::StrategyCastRare);
  if (ofStrategy && side.strategy)
    return fmt::format("the {} player: {}", nameOf(side), side.strategy->config->name);
  if (event.type == event::SkillName)
    if (const SkillConfig* skill = tables().getSkillConfig(event.value))
      return fmt::format("{}: {}", namesOf(event.cards), skill->name);
  if (event.type == event::CardHitsCard && !event.card)
    return fmt::format("{} takes the hit instead", namesOf(event.cards));
  return fmt::format(fmt::runtime(phraseOf(event)), nameOf(event.card), namesOf(event.cards));
}

}  // namespace

void Teller::tell(const BattleRun& run, const GameEvent& event) {
  const BattleLogic& logic = run.logic;
  tellChanges(logic);
  if (event.type == event::NewTurn) {
    fmt::print(out_, "\nTurn {}, {} side\n", logic.getCurrentTurn(),
               nameOf(*logic.getPlayerCurrent()));
  } else if (const std::string sentence = sentenceOf(logic, event); !sentence.empty()) {
    fmt::print(out_, "  {}\n", sentence);
  }
  // Conjured cards come to the field before this event, but are only told of after it.
  if (event.type == event::Conjured || event.type == event::ConjuredFromDead)
    for (const BattleCard* card : event.cards) tellChanges(cards_.emplace_back(Known{card}));
}

void Teller::tellEnd(const BattleRun& run) {
  const BattleLogic& logic = run.logic;
  tellChanges(logic);
  if (!logic.isBattleEnd())
    return fmt::print(out_, "\nThe battle hasn't ended after {} steps.\n", run.steps);
  const bool won = logic.isPlayerDownWin();
  fmt::print(out_, "\nThe {} side wins in turn {}{}{}.\n", won ? "down" : "up",
             logic.getCurrentTurn(), logic.isTimeOver() ? ", at the turn limit" : "",
             won && !logic.isPlayerConditionSuccess() ? ", but missed a condition" : "");
}

void Teller::tellChanges(const BattleLogic& logic) {
  for (const BattlePlayer* side : {logic.getPlayerDown(), logic.getPlayerUp()}) {
    for (const BattleCard* card : side->chooseAllCards(nullptr))
      if (!card->isConjureCard() && std::ranges::find(cards_, card, &Known::card) == cards_.end())
        cards_.push_back({card});
    int32_t& hp = playerHp_.try_emplace(side, side->getPlayerHP()).first->second;
    tellValue(fmt::format("the {} player", nameOf(*side)), "HP", hp, side->getPlayerHP());
  }
  for (Known& known : cards_) tellChanges(known);
}

void Teller::tellChanges(Known& known) {
  const BattleCard& card = *known.card;
  const std::string name = nameOf(&card);
  const BattleCard::State before = std::exchange(known.state, card.state);
  if (before == BattleCard::OnField && card.state >= BattleCard::OnField)
    tellValue(name, "HP", known.hp, card.getHP());
  if (card.state != BattleCard::OnField) {
    if (card.state != before) fmt::print(out_, "    {} {}\n", name, kMoves[card.state]);
    return;
  }
  if (before != BattleCard::OnField) {
    known = {&card, card.state, card.getAttack(), card.getHP()};
    fmt::print(out_, "    {} {} with attack {} and HP {}\n", name, kMoves[card.state], known.attack,
               known.hp);
  }
  tellValue(name, "attack", known.attack, card.getAttack());
  tellValue(name, "shield", known.shield, std::max(card.getShield(), 0));
  for (int32_t type = 0; type < affliction::Count; ++type) {
    const bool now = card.getAffliction(type) > 0;
    if (std::exchange(known.afflicted[type], now) != now)
      fmt::print(out_, "    {} is {}{}\n", name, now ? "" : "no longer ", kAfflicted[type]);
  }
}

void Teller::tellValue(std::string_view who, std::string_view what, int32_t& known, int32_t now) {
  if (now != known) fmt::print(out_, "    {}: {} {} ({:+})\n", who, what, now, now - known);
  known = now;
}

}  // namespace kelvara

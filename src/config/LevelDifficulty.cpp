#include "config/LevelDifficulty.h"

#include "config/XmlTable.h"

namespace kelvara {

namespace {

/// Null when no choice has a chance.
template <class Choice>
const Choice* draw(const std::vector<Choice>& choices, int32_t roll) {
  int64_t sum = 0;
  for (const Choice& choice : choices) sum += choice.rate;
  if (sum <= 0) return nullptr;
  int64_t rest = roll % sum;
  for (const Choice& choice : choices)
    if ((rest -= choice.rate) <= 0) return &choice;
  return nullptr;
}

}  // namespace

void CardLevelInfo::read(const XmlElement& row) {
  if (!row.has("id")) {
    kind = RandomCard;
    fill(cards, row.children("RandomCard"));
    return;
  }
  id = row.number("id");
  level = row.number("level");
  star = row.number("star");
  ins = row.number("ins");
  fill(inscriptions, row.children("Inscription"));
  if (!inscriptions.empty()) kind = RandomInscription;
}

void CardLevelInfo::getCard(int32_t roll) {
  if (kind == RandomCard) {
    if (const LevelRandomCard* card = draw(cards, roll)) {
      id = card->id;
      level = card->level;
      star = card->star;
      ins = card->ins;
    }
  } else if (kind == RandomInscription) {
    if (const LevelRandomInscription* inscription = draw(inscriptions, roll)) ins = inscription->id;
  }
}

void BattleInfo::read(const XmlElement& row) { fill(cards, row.children("Card")); }

void LevelReward::read(const XmlElement& row) {
  row("gold", gold, "exp", exp, "pts", pts);
  fill(cards, row.children("Card"));
  fill(strategies, row.children("Strategy"));
}

void LevelEnemy::read(const XmlElement& row) {
  row("name", name, "icon", icon, "level", level, "HP", HP, "StrategyID", StrategyID,
      "StrategyLevel", StrategyLevel, "AI", AI);
  battle.read(row.child("Battle"));
  special.load(row.child("SpecialInfo"));
  reward.load(row.child("Reward"));
}

void LevelDifficulty::read(const XmlElement& row) {
  LevelEnemy::read(row);
  row("desc", desc, "ap", ap, "BackGround", BackGround);
  fill(conditions, row.children("Condition"));
  firstReward.load(row.child("FirstReward"));
}

void readBattleSide(BattlePlayerInfo& side, const XmlElement& battle) {
  battle("name", side.name, "icon", side.icon, "level", side.level, "HP", side.hp, "StrategyID",
         side.strategy.id, "StrategyLevel", side.strategy.level, "AI", side.strategyStartTurn);
  for (const XmlElement& card : battle.children("Card"))
    side.cards.push_back(makeCard(card.number("id"), card.number("level"), card.number("star"),
                                  card.number("ins"), card.number("rune"), card.number("skin")));
}

}  // namespace kelvara

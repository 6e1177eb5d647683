// The finders and choosers of a side. Which of them take a roll, and when, is part of the rules.

#include <algorithm>
#include <functional>

#include "battle/BattleLogic.h"
#include "battle/BattlePlayer.h"

namespace kelvara {
namespace {

constexpr auto any = [](const BattleCard*) { return true; };

template <class Test>
CardList select(const CardList& cards, Test test) {
  CardList selected;
  for (BattleCard* card : cards)
    if (std::invoke(test, card)) selected.push_back(card);
  return selected;
}

bool isLiving(const BattleCard* card) { return card && card->state == BattleCard::OnField; }

template <class Test = decltype(any)>
CardList living(const CardList& field, Test test = any) {
  return select(field, [&](const BattleCard* card) { return isLiving(card) && test(card); });
}

template <class Test = decltype(any)>
CardList dead(const CardList& tomb, Test test = any) {
  return select(
      tomb, [&](const BattleCard* card) { return card->state == BattleCard::Dead && test(card); });
}

template <class Value>
BattleCard* highest(const CardList& cards, Value value) {
  return cards.empty() ? nullptr : *std::ranges::max_element(cards, {}, value);
}

template <class Value>
BattleCard* lowest(const CardList& cards, Value value) {
  return cards.empty() ? nullptr : *std::ranges::min_element(cards, {}, value);
}

}  // namespace

// Finders

BattleCard* BattlePlayer::findCardByIndex(int32_t position) const {
  const auto place = std::ranges::find(fieldCards, position, &BattleCard::position);
  return place != fieldCards.end() && isLiving(*place) ? *place : nullptr;
}

BattleCard* BattlePlayer::findOppositeCard(const BattleCard* card) const {
  return card->position < 0 ? nullptr : getEnemyPlayer()->findCardByIndex(card->position);
}

CardList BattlePlayer::findOpposite3Cards(const BattleCard* card, bool mustHaveOpposite) const {
  if (!isLiving(card) || card->position < 0) return {};
  CardList cards(findCardByIndex(card->position));
  if (cards.empty() && mustHaveOpposite) return {};
  for (BattleCard* neighbour : findBesideCards(card)) cards.push_back(neighbour);
  return cards;
}

CardList BattlePlayer::findBesideCards(const BattleCard* card) const {
  if (!isLiving(card) || card->position < 0) return {};
  CardList cards(findCardByIndex(card->position - 1));
  if (BattleCard* right = findCardByIndex(card->position + 1)) cards.push_back(right);
  return cards;
}

CardList BattlePlayer::chooseCardsNeighbor(const BattleCard* card) const {
  if (card->position < 0) return {};
  return select(fieldCards, [&](const BattleCard* other) {
    return other->position == card->position - 1 || other->position == card->position + 1;
  });
}

CardList BattlePlayer::chooseCardsMoreContinuousSideInFiled(BattleCard* card) const {
  const CardList cards = living(fieldCards);
  const auto start = std::ranges::find(cards, card);
  if (start == cards.end()) return {};
  CardList right(card), left(card);
  for (auto next = start + 1; next != cards.end(); ++next) {
    if ((*next)->position != next[-1]->position + 1) break;
    right.push_back(*next);
  }
  for (auto next = start; next != cards.begin(); --next) {
    if (next[-1]->position != (*next)->position - 1) break;
    left.push_back(next[-1]);
  }
  return left.size() > right.size() ? left : right;
}

BattleCard* BattlePlayer::findCardOfTaunt() const {
  const auto place = std::ranges::find_if(
      fieldCards, [](const BattleCard* card) { return card->has(affliction::Taunt); });
  return place != fieldCards.end() && isLiving(*place) ? *place : nullptr;
}

BattleCard* BattlePlayer::chooseOneCardHpLowest() const {
  return lowest(living(fieldCards), &BattleCard::getHP);
}

BattleCard* BattlePlayer::chooseOneCardHpLowestPercent() const {
  return lowest(living(fieldCards), &BattleCard::getHPPercent);
}

BattleCard* BattlePlayer::chooseOneCardHpHighest() const {
  return highest(living(fieldCards), &BattleCard::getHP);
}

BattleCard* BattlePlayer::chooseOneCardAttackHighest() const {
  return highest(living(fieldCards), &BattleCard::getAttack);
}

BattleCard* BattlePlayer::chooseOneCardAttackHighest(const CardList& cards) {
  return highest(cards, &BattleCard::getAttack);
}

BattleCard* BattlePlayer::chooseOneCardSlowestInHand() const {
  return highest(select(handCards, [](const BattleCard* card) { return card->wait >= 0; }),
                 &BattleCard::wait);
}

BattleCard* BattlePlayer::chooseOneCardFastestInHand() const {
  return lowest(select(handCards, [](const BattleCard* card) { return card->wait < 99999; }),
                &BattleCard::wait);
}

BattleCard* BattlePlayer::chooseOneCardInFiledMoreThenHpAttack(int32_t hp, int32_t attack,
                                                               bool byHp,
                                                               const BattleCard* except) const {
  const CardList cards = living(fieldCards, [&](const BattleCard* card) {
    return card != except && card->getHP() > hp && card->getAttack() > attack;
  });
  return highest(cards, byHp ? &BattleCard::getHP : &BattleCard::getAttack);
}

CardList BattlePlayer::getAllCardsInField() const { return living(fieldCards); }

CardList BattlePlayer::getAllCardsInField(int32_t country) const {
  return living(fieldCards, [&](const BattleCard* card) { return card->country == country; });
}

CardList BattlePlayer::getAllCardsDied() const { return dead(tombCards); }

CardList BattlePlayer::getAllCardsLived() const {
  return select(ownCards, [](const BattleCard* card) { return card->state != BattleCard::Dead; });
}

CardList BattlePlayer::getAllCards(int32_t country) const {
  return select(ownCards, [&](const BattleCard* card) { return card->country == country; });
}

CardList BattlePlayer::getAllConjureCardsInField(const BattleCard* conjurer, int32_t id) const {
  return living(fieldCards, [&](const BattleCard* card) {
    return card->isConjureCard() && (!conjurer || (card->conjurer == conjurer && card->id == id));
  });
}

CardList BattlePlayer::chooseAllCards(const BattleCard* except) const {
  CardList cards = ownCards;
  for (BattleCard* card : conjuredCards) cards.push_back(card);
  cards.remove(except);
  return cards;
}

CardList BattlePlayer::chooseSameCountryAllCards(int32_t country, const BattleCard* except) const {
  return select(chooseAllCards(except),
                [&](const BattleCard* card) { return card->country == country; });
}

// Choosers

CardList BattlePlayer::chooseCards(int32_t n, CardList candidates) const {
  CardList chosen;
  for (; n > 0 && !candidates.empty(); --n) {
    const size_t place = logic->rollIndex(candidates.size());
    BattleCard* card = candidates[place];
    candidates[place] = candidates[candidates.size() - 1];
    candidates.pop_back();
    chosen.insert(std::ranges::upper_bound(chosen, card->position, {}, &BattleCard::position),
                  card);
  }
  return chosen;
}

BattleCard* BattlePlayer::chooseOneCardInField() const {
  // The roll picks an index below the number of living cards, but the index counts all cards on the
  // field, even those about to leave it. If it picks one of those, the next living card is chosen.
  size_t place = logic->rollIndex(living(fieldCards).size());
  while (place < fieldCards.size() && !isLiving(fieldCards[place])) ++place;
  return place < fieldCards.size() ? fieldCards[place] : nullptr;
}

BattleCard* BattlePlayer::chooseOneCardInHand() const {
  const size_t place = logic->rollIndex(handCards.size());
  return place < handCards.size() ? handCards[place] : nullptr;
}

BattleCard* BattlePlayer::chooseOneCardInDied() const {
  return tombCards.empty() ? nullptr : tombCards[logic->rollIndex(tombCards.size())];
}

BattleCard* BattlePlayer::chooseOneNeighborCard(int32_t position) const {
  if (position < 0) return nullptr;
  BattleCard* left = findCardByIndex(position - 1);
  BattleCard* right = findCardByIndex(position + 1);
  if (left && right) return logic->getRandomValue() <= 50 ? left : right;
  return left ? left : right;
}

CardList BattlePlayer::chooseCardsInField(int32_t n, const BattleCard* except) const {
  if (!except && n >= std::ssize(fieldCards)) return living(fieldCards);
  return chooseCards(n, living(fieldCards, [&](auto* card) { return card != except; }));
}

CardList BattlePlayer::chooseCardsSameCountryInField(int32_t n, int32_t country,
                                                     const BattleCard* except) const {
  return chooseCards(n, living(fieldCards, [&](const BattleCard* card) {
                       return card != except && card->country == country;
                     }));
}

CardList BattlePlayer::chooseCardsAfflicted(int32_t n) const {
  return chooseCards(n, living(fieldCards, [](auto* card) { return card->isAfflicted(); }));
}

CardList BattlePlayer::chooseCardsBetweenHP(int32_t n, int32_t low, int32_t high) const {
  return chooseCards(n, living(fieldCards, [&](const BattleCard* card) {
                       return low <= card->getHP() && card->getHP() <= high;
                     }));
}

CardList BattlePlayer::chooseCardsBetweenHPpercent(int32_t n, int32_t low, int32_t high) const {
  const float from = static_cast<float>(low) / 100.0f, to = static_cast<float>(high) / 100.0f;
  return chooseCards(n, living(fieldCards, [&](const BattleCard* card) {
                       return from <= card->getHPPercent() && card->getHPPercent() <= to;
                     }));
}

CardList BattlePlayer::chooseCardsHpNotFull(int32_t n, const BattleCard* except) const {
  return chooseCards(n, living(fieldCards, [&](const BattleCard* card) {
                       return card != except && !card->isFullHp();
                     }));
}

CardList BattlePlayer::chooseCardsInDied(int32_t n, const BattleCard* except) const {
  return chooseCards(n, dead(tombCards, [&](auto* card) { return card != except; }));
}

CardList BattlePlayer::chooseCardsInDiedOfCountry(int32_t n, int32_t country,
                                                  const BattleCard* except) const {
  return chooseCards(n, dead(tombCards, [&](const BattleCard* card) {
                       return card != except && card->country == country;
                     }));
}

CardList BattlePlayer::chooseCardsInDiedOfSex(int32_t n, bool female,
                                              const BattleCard* except) const {
  return chooseCards(n, dead(tombCards, [&](const BattleCard* card) {
                       return card != except && card->female == female;
                     }));
}

CardList BattlePlayer::chooseConjureCardsInField(int32_t n, const BattleCard* except) const {
  return chooseCards(n, living(fieldCards, [&](const BattleCard* card) {
                       return card != except && card->isConjureCard();
                     }));
}

CardList BattlePlayer::chooseCardsMagicSkills(bool besideOnly, int32_t kind,
                                              BattleCard* except) const {
  const CardList cards = besideOnly ? findBesideCards(except) : living(fieldCards);
  return chooseCards(1, select(cards, [&](BattleCard* card) {
                       if (card == except) return false;
                       if (kind == 0) return card->chooseOneMagicSkill() != nullptr;
                       return kind == 1 && card->chooseOneMagicConditionSkill() != nullptr;
                     }));
}

CardList BattlePlayer::chooseOppositeOrRandomCards(int32_t n, int32_t kind,
                                                   const BattleCard* card) const {
  const BattlePlayer& enemy = *card->owner->getEnemyPlayer();
  switch (kind) {
    case 0:
      return n < 2 ? findOppositeCard(card) : enemy.findOpposite3Cards(card, true);
    case 1:
      return enemy.chooseCardsInField(n, nullptr);
    case 2:
      return enemy.chooseOneCardHpLowest();
    case 3:
      return enemy.chooseOneCardAttackHighest();
    default:
      return enemy.chooseOneCardHpHighest();
  }
}

}  // namespace kelvara

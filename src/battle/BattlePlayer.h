#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "battle/CardList.h"
#include "battle/PrototypeStrategy.h"
#include "model/Card.h"

namespace kelvara {

class BattleLogic;
class PassiveSkillAura;
struct ExtraCard;

/// One side of a battle: its cards in their zones, the player behind them, and the choice of
/// targets among its cards.
class BattlePlayer {
 public:
  static constexpr int32_t kPlaces = 5;  // in the hand, and on the field

  BattlePlayer(BattleLogic& logic, int32_t playerId) : playerId(playerId), logic(&logic) {}

  // Set-up
  void initCards(const std::vector<Card>& cards, bool keepValues, int32_t bossIndex = -1,
                 int32_t bossCardHp = -1);
  /// Every card gets these skills in addition to its own.
  void initCards(const std::vector<Card>& cards, const std::vector<int32_t>& extraSkills);
  void initPlayerHP(int32_t hp) { playerHp_ = playerMaxHp_ = hp; }
  void initStrategy(int32_t id, int32_t level, int32_t startRound);
  void addExtraCard(const ExtraCard& extra);
  void startExtraCard();

  // Phases of the side's turn
  bool drawCardFromDeck();
  void summonCard();
  /// Counts down the strategy's cool-down; true when it is ready.
  bool execStrategyPre();
  void execStrategy();
  /// One step of the acting card; true when all cards have had their turn.
  bool execCardBattlePhase();
  /// The next step begins with the first card again.
  void resetCardBattlePhase() { currentCardIndex_ = -1; }
  /// Null while no card has its turn.
  BattleCard* getCurrentCardInBattle() const;
  /// Clears the field of cards that are no longer in play, and closes the gaps.
  void checkCardOnField();

  // Moves
  void specialSummonCard(BattleCard* card);
  /// Null when the field is full or the record's card is unknown.
  BattleCard* conjureCard(const Card& record, BattleCard* conjurer, bool keepValues);
  void dieCard(BattleCard* card);
  void reviveCard(BattleCard* card);
  void reviveCardToDeck(BattleCard* card);
  void sendBackCard(BattleCard* card);

  // The player
  /// The points taken, or -1 when a card took the damage instead.
  int32_t playerReceiveDamage(int32_t damage);
  void playerReceiveHeal(int32_t amount);
  /// Adds or removes a percentage change of the damage taken. Only the strongest increase and the
  /// strongest decrease apply.
  void changePlayerDamageRate(int32_t value, bool add);
  int32_t getPlayerHP() const { return playerHp_; }
  int32_t getPlayerMaxHP() const { return playerMaxHp_; }
  float getPlayerHPPercent() const;
  bool isPlayerDown() const { return playerId == 1; }
  BattlePlayer* getEnemyPlayer() const;

  /// From now on the strategy is cast on these turns only.
  void setStrategyCommand(std::vector<int32_t> turns);

  // Auras
  void auraAdd(PassiveSkillAura* aura) { auras_.push_back(aura); }
  void auraRemove(PassiveSkillAura* aura) { auras_.remove(aura); }
  void attackEffectAuraAdd(PassiveSkillAura* aura) { attackEffectAuras_.push_back(aura); }
  void attackEffectAuraRemove(PassiveSkillAura* aura) { attackEffectAuras_.remove(aura); }
  /// Lets each aura take in a card that enters the field.
  void checkAura(BattleCard* card);
  // The same, but only for the auras that raise the attack, or the HP.
  void checkAuraAttack(BattleCard* card);
  void checkAuraHp(BattleCard* card);
  void checkAttackEffectAura(BattleCard* attacker, BattleCard* target, int32_t value);

  // Finders. They take no roll; among equal cards they return the first.
  BattleCard* findOppositeCard(const BattleCard* card) const;
  BattleCard* findCardByIndex(int32_t position) const;
  /// For a `card` of the other side: the card opposite, then its left and right neighbours.
  CardList findOpposite3Cards(const BattleCard* card, bool mustHaveOpposite) const;
  CardList findBesideCards(const BattleCard* card) const;
  CardList chooseCardsNeighbor(const BattleCard* card) const;
  /// The card and the unbroken row to its left or to its right, whichever is longer.
  CardList chooseCardsMoreContinuousSideInFiled(BattleCard* card) const;
  BattleCard* findCardOfTaunt() const;
  BattleCard* chooseOneCardHpLowest() const;
  BattleCard* chooseOneCardHpLowestPercent() const;
  BattleCard* chooseOneCardHpHighest() const;
  BattleCard* chooseOneCardAttackHighest() const;
  static BattleCard* chooseOneCardAttackHighest(const CardList& cards);
  BattleCard* chooseOneCardSlowestInHand() const;
  BattleCard* chooseOneCardFastestInHand() const;
  /// The card with the highest HP if `byHp`, else attack, among those above both bounds.
  BattleCard* chooseOneCardInFiledMoreThenHpAttack(int32_t hp, int32_t attack, bool byHp,
                                                   const BattleCard* except) const;
  CardList getAllCardsInField() const;
  CardList getAllCardsInField(int32_t country) const;
  CardList getAllCardsDied() const;
  // Only cards that the side brought, wherever they are.
  CardList getAllCardsLived() const;
  CardList getAllCards(int32_t country) const;
  /// Those that `conjurer` made from the card `id`; all conjured ones if `conjurer` is null.
  CardList getAllConjureCardsInField(const BattleCard* conjurer, int32_t id) const;
  /// Every card of the side wherever it is, and its conjured ones.
  CardList chooseAllCards(const BattleCard* except) const;
  CardList chooseSameCountryAllCards(int32_t country, const BattleCard* except) const;
  int32_t getDiedCardAmount() const { return static_cast<int32_t>(tombCards.size()); }
  int32_t freePlaces() const { return kPlaces - static_cast<int32_t>(fieldCards.size()); }
  bool isCardsEmpty() const { return deckCards.empty() && handCards.empty() && fieldCards.empty(); }

  // Choosers. Each random pick takes a roll, even from a single candidate. Cards picked at
  // random are sorted by `position`.
  CardList chooseCards(int32_t n, CardList candidates) const;
  BattleCard* chooseOneCardInField() const;  // this and the next take a roll even without cards
  BattleCard* chooseOneCardInHand() const;
  BattleCard* chooseOneCardInDied() const;
  BattleCard* chooseOneNeighborCard(int32_t position) const;  // takes a roll only if there are two
  /// Without `except`, takes no roll when `n` covers the whole field.
  CardList chooseCardsInField(int32_t n, const BattleCard* except) const;
  CardList chooseCardsSameCountryInField(int32_t n, int32_t country,
                                         const BattleCard* except) const;
  CardList chooseCardsAfflicted(int32_t n) const;
  CardList chooseCardsBetweenHP(int32_t n, int32_t low, int32_t high) const;
  CardList chooseCardsBetweenHPpercent(int32_t n, int32_t low, int32_t high) const;
  CardList chooseCardsHpNotFull(int32_t n, const BattleCard* except) const;
  CardList chooseCardsInDied(int32_t n, const BattleCard* except) const;
  CardList chooseCardsInDiedOfCountry(int32_t n, int32_t country, const BattleCard* except) const;
  CardList chooseCardsInDiedOfSex(int32_t n, bool female, const BattleCard* except) const;
  CardList chooseConjureCardsInField(int32_t n, const BattleCard* except) const;
  /// A random card with a copyable magic skill. The search itself takes a roll for each such card.
  CardList chooseCardsMagicSkills(bool besideOnly, int32_t kind, BattleCard* except) const;
  /// Enemies of `card`, by `kind`: 0 the one opposite, with its neighbours if `n` is above 1; 1
  /// random ones; 2 the one with the lowest HP, 3 with the highest attack, otherwise with the
  /// highest HP.
  CardList chooseOppositeOrRandomCards(int32_t n, int32_t kind, const BattleCard* card) const;

  const int32_t playerId;  // 1 the local side, 2 its opponent
  BattleLogic* const logic;

  CardList deckCards;  // the front one is drawn next
  CardList handCards;
  CardList fieldCards;  // by position, which may have gaps until the end of the turn
  CardList tombCards;
  CardList ownCards;       // the cards that the side brought, in their original order
  CardList conjuredCards;  // alive

  std::unique_ptr<PrototypeStrategy> strategy;  // may be null
  bool strategyEnabled = true;
  bool strategyWaitStartRound = true;     // a ready strategy waits for its start round
  std::vector<int32_t> strategyUseTurns;  // when it was cast or, in a replay, must be

 private:
  BattleCard* makeCard(const Card& card, bool keepValues);
  void checkAurasOfType(int32_t type, BattleCard* card);
  void insertToEmptyPositionOnField(BattleCard* card);
  void dieConjureCard(BattleCard* card);
  bool takeFromTomb(BattleCard* card);
  /// Whether the strategy must be cast on this turn, which then leaves the list.
  bool checkStrategyCommand();

  int32_t playerHp_ = 500, playerMaxHp_ = 500;
  int32_t damageRate_ = 100;  // percent
  SmallList<int32_t> damageRateModifiers_;
  SmallList<PassiveSkillAura*> auras_, attackEffectAuras_;
  int32_t currentCardIndex_ = -1;  // of the acting card on the field
  int32_t strategyStartRound_ = 0;
  bool strategyReplay_ = false;
};

}  // namespace kelvara

#include "screens/deck/DeckDraft.h"

#include <algorithm>

#include "config/Tables.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/MarkedIcon.h"

namespace kelvara {

namespace {

std::array<int64_t, kDeckSlots> slotsOf(const Deck& deck) {
  std::array<int64_t, kDeckSlots> slots{};
  std::copy_n(deck.cards.begin(), std::min(deck.cards.size(), slots.size()), slots.begin());
  return slots;
}

}  // namespace

void DeckDraft::load(const Deck& stored) {
  copy(stored);
  for (int64_t& id : slots_)
    if (!source_->card(id)) id = 0;
  if (!strategy()) strategy_ = 0;
}

void DeckDraft::copy(const Deck& other) {
  name_ = other.name;
  slots_ = slotsOf(other);
  strategy_ = other.strategy;
  startTurn_ = other.strategyStartTurn;
}

void DeckDraft::tidy() {
  for (int64_t& id : slots_)
    if (const auto held = source_->card(id); held && source_->isDead(*held)) id = 0;
  if (!strategy()) resetStrategyStartTurn();
}

void DeckDraft::put(int slot, int64_t id) {
  if (isSlot(slot)) slots_[slot] = id;
}

void DeckDraft::swapCard(int slot, int other) {
  if (!isSlot(slot) || !isSlot(other)) return;
  // A slot that looks empty moves as an empty one, whatever id it held.
  for (const int each : {slot, other})
    if (!card(each)) slots_[each] = 0;
  std::swap(slots_[slot], slots_[other]);
}

void DeckDraft::pickStrategy(int64_t id) {
  strategy_ = id == strategy_ ? 0 : id;
  resetStrategyStartTurn();
}

void DeckDraft::chooseStartTurn(int choice) {
  const auto first = firstStartTurn();
  if (first && choice >= 0 && choice < kStartTurnChoices) startTurn_ = *first + choice;
}

void DeckDraft::offerCards(int slot, CardSelectInfo& task) const {
  task.selected.clear();
  task.candidates = source_->cardIds();
  task.disabled.clear();
  for (const int64_t id : slots_)
    if (id > 0) task.disabled.emplace(id, DisableReason::InBattle);

  // The replaced card frees its cost, and another card of its kind may follow.
  const std::optional<Card> replaced = card(slot);
  std::set<int32_t> kinds;
  for (const Card& held : cards()) kinds.insert(held.id);
  if (replaced) kinds.erase(replaced->id);
  const int32_t room =
      source_->room(std::max(calcCost() - (replaced ? replaced->getCost() : 0), 0));

  for (const int64_t id : task.candidates) {
    const std::optional<Card> candidate = source_->card(id);
    if (!candidate) continue;
    const auto mark = [&](int32_t reason) { task.disabled.emplace(id, reason); };  // first one wins
    if (source_->isDead(*candidate)) mark(DisableReason::Dead);
    if (kinds.contains(candidate->id)) mark(DisableReason::SameCard);
    if (const int32_t excess = candidate->getCost() - room; excess > 0)
      mark(DisableReason::with(DisableReason::OverCost, excess));
  }
}

bool DeckDraft::canBeFilled() const {
  CardSelectInfo task;
  offerCards(0, task);
  return source_->slotCount() > 0 && std::ranges::any_of(task.candidates, [&](int64_t id) {
           return !task.disabled.contains(id);
         });
}

void DeckDraft::offerStrategies(CardSelectInfo& task) const {
  task.selected = {strategy_};
  task.candidates = source_->strategyIds();
  task.disabled.clear();
  for (const int64_t id : task.candidates) {
    const std::optional<Strategy> candidate = source_->strategy(id);
    if (const auto level = candidate ? source_->lockingLevel(*candidate) : std::nullopt)
      task.disabled.emplace(id, DisableReason::with(DisableReason::SlotLocked, *level));
  }
}

Deck DeckDraft::toDeck() const {
  Deck deck{.name = name_, .strategy = strategy_, .strategyStartTurn = startTurn_};
  if (!isEmpty()) deck.cards.assign(slots_.begin(), slots_.end());
  return deck;
}

void DeckDraft::commit(Deck& stored) const { stored.update(toDeck()); }

bool DeckDraft::differsFrom(const Deck& stored) const {
  return slots_ != slotsOf(stored) || strategy_ != stored.strategy ||
         startTurn_ != stored.strategyStartTurn || name_ != stored.name;
}

std::optional<Card> DeckDraft::card(int slot) const {
  return isSlot(slot) ? source_->card(slots_[slot]) : std::nullopt;
}

std::vector<Card> DeckDraft::cards() const {
  std::vector<Card> found;
  for (const int64_t id : slots_)
    if (const auto held = source_->card(id)) found.push_back(*held);
  return found;
}

bool DeckDraft::isEmpty() const {
  return std::ranges::none_of(slots_, [](int64_t id) { return id > 0; });
}

bool DeckDraft::showsCard() const {
  for (int slot = 0; slot < source_->slotCount(); ++slot)
    if (card(slot)) return true;
  return false;
}

int32_t DeckDraft::calcCost() const { return tables().calcCost(cards()); }

std::optional<int32_t> DeckDraft::firstStartTurn() const {
  const std::optional<Strategy> held = strategy();
  const auto* config = held ? tables().getStrategyConfig(held->id) : nullptr;
  if (!config) return {};
  return config->cooldown + config->cooldownPerLevel * (held->level - 1) + 1;
}

int DeckDraft::startTurnChoice() const {
  return std::max(startTurn_ - firstStartTurn().value_or(startTurn_), 0);
}

std::string shownDeckName(const std::string& name, int index) {
  return name.empty() || name == " " ? str("E_DECK_DEFAULT_NAME", index + 1) : name;
}

}  // namespace kelvara

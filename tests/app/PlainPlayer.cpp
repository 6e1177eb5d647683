#include "tests/app/PlainPlayer.h"

#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/GrowthRules.h"
#include "model/StoryRules.h"
#include "net/messages/CardMessages.h"
#include "net/messages/DeckMessages.h"
#include "net/messages/MainMessages.h"

namespace kelvara {

namespace {

constexpr int32_t kDifficulties = 3, kHeroDraw = 2;
constexpr int32_t kRubiesToDraw = 380;  // enough remains for the great arena's fee

bool isFighter(const Card& card) {
  return tables().getCardConfig(card.id)->type == CardConfig::Normal;
}

}  // namespace

PlainPlayer::PlainPlayer(uint32_t luck) : random_(luck) {
  game_.setTime(6, 18);
  ask(MessageEndFirstTutorial{});
  prepare();
}

bool PlainPlayer::playOn() {
  if (!std::exchange(hasLost_, false) && nextStage() <= kStages && fightStage(nextStage(), 0))
    return true;
  // After a defeat or the story's end: the first star still missing, else the last stage won.
  for (int32_t difficulty = 1; difficulty < kDifficulties; ++difficulty)
    for (int32_t stage = 1; stage < nextStage(); ++stage)
      if (starsOf(role_, stage) == difficulty && tries_[{stage, difficulty}]++ < 2 &&
          fightStage(stage, difficulty))
        return true;
  for (int32_t stage = nextStage() - 1; stage > 0; --stage)
    if (fightStage(stage, 0)) return true;
  return false;
}

bool PlainPlayer::fightStage(int32_t stage, int32_t difficulty) {
  if (!fight(MessageBattleStart{0, stage, difficulty}, MessageBattleEnd{0, stage, difficulty}))
    return false;
  hasLost_ = starsOf(role_, stage) == 0;
  defeats_ += hasLost_;
  prepare();
  return true;
}

void PlainPlayer::prepare() {
  while (role_.base.money >= kRubiesToDraw && ask(MessageBuyCard{kHeroDraw})) continue;
  const Deck deck = bestDeck();
  field(deck);
  // One book at a time, to the rarest card that can still learn.
  for (const int64_t uid : deck.cards) {
    if (hasTopLevel(role_.getCard(uid))) ask(MessageCardEvolve{uid});
    for (const auto& [book, card] : std::map(role_.cards))
      if (!isFighter(card)) ask(MessageCardGrowup{uid, {book}});
  }
}

void PlainPlayer::field(const Deck& deck) {
  DeckInfo decks = role_.decks;
  decks.decks[0] = deck;
  EXPECT_TRUE(ask(MessageUpdatePlayerDeck{decks}));
}

void PlainPlayer::wait(int seconds) {
  seconds_ += seconds;
  game_.passTime(seconds);
  game_.server.with(regenerate);
}

std::vector<Card> PlainPlayer::strongest(std::vector<Card> cards, int32_t cost, int32_t slots) {
  constexpr int32_t kCheap = 4;
  std::ranges::stable_sort(cards, std::greater(),
                           [](const Card& card) { return std::pair(rarityOf(card), card.level); });
  std::vector<Card> chosen;
  for (const Card& card : cards) {
    if (slots == 0 || card.getCost() + kCheap * (slots - 1) > cost) continue;
    chosen.push_back(card);
    cost -= card.getCost();
    --slots;
  }
  return chosen;
}

Deck PlainPlayer::bestDeck(const Admits& admits) const {
  std::vector<Card> cards;
  for (const auto& [uid, card] : role_.cards)
    if (isFighter(card) && (!admits || admits(card))) cards.push_back(card);
  Deck deck;
  for (const Card& card : strongest(cards, role_.base.deckCost, role_.base.deckSlots))
    deck.cards.push_back(card.uid);
  if (!role_.strategies.empty()) deck.strategy = role_.strategies.begin()->first;
  return deck;
}

int32_t PlainPlayer::nextStage() const {
  int32_t stage = 1;
  while (stage <= kStages && starsOf(role_, stage) > 0) ++stage;
  return stage;
}

}  // namespace kelvara

#include "config/CommonConfig.h"
#include "config/ConfigManager.h"
#include "screens/deck/PlayerDecks.h"
#include "tests/game/Game.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Marks = std::map<int64_t, int32_t>;

/// A player with cards 1 to 6 whose kind is also their cost: 3, 7, 3, 7, 5, 6.
struct DeckRules : testing::Test {
  DeckRules() {
    ConfigTables tables;
    for (const int32_t kind : {3, 5, 6, 7}) {
      CardConfig& config = tables.cards.emplace_back();
      config.id = config.cost = kind;
    }
    tables.strategies = {{.id = 1, .cooldown = 2, .cooldownPerLevel = 1}, {.id = 2, .piece = 30}};
    for (const int32_t slots : {4, 4, 5, 5, 6}) tables.roleLevels.emplace_back().slot = slots;
    tables.vipLevels = {{0, {}}, {1, {}}, {2, {}}};
    *config = ConfigManager(std::move(tables));

    int64_t uid = 0;
    for (const int32_t kind : {3, 7, 3, 7, 5, 6})
      ++uid, role.cards[uid] = {.uid = uid, .id = kind, .hp = 9};
    role.strategies = {{11, {.uid = 11, .id = 1, .level = 3}}, {12, {.uid = 12, .id = 2}}};
    role.base.level = 2;
    role.base.deckSlots = 5;
    role.base.deckCost = 12;
    role.decks.decks[0].cards = {1, 2};
  }

  Marks marks(const DeckSource& from, const Deck& deck, int slot) {
    DeckDraft draft(from);
    draft.load(deck);
    CardSelectInfo task;
    draft.offerCards(slot, task);
    return task.disabled;
  }

  Installed<ConfigManager> config;
  Installed<CommonConfig> common;
  Role role;
  DeckSource source{role};
  DeckDraft draft{source};
};

constexpr int32_t overBy(int32_t excess) { return 4 + excess * 65536; }

TEST_F(DeckRules, ADeckTravelsWithEightSlotsOrNone) {
  const std::pair<std::vector<int64_t>, std::vector<int64_t>> cases[] = {
      {{1, 99, 2}, {1, 0, 2, 0, 0, 0, 0, 0}},
      {{0, 0, 0, 0, 0, 0, 0, 1, 2, 3}, {0, 0, 0, 0, 0, 0, 0, 1}},
      {{99, 0, -1}, {}},
  };
  for (const auto& [stored, sent] : cases) {
    draft.load({.name = "Wall", .extraWord = 7, .strategy = 99, .cards = stored});
    EXPECT_EQ(draft.toDeck(), (Deck{.name = "Wall", .cards = sent}));
  }
}

TEST_F(DeckRules, TheReplacedCardFreesItsCostAndItsKind) {
  const Deck deck{.cards = {1, 2}};
  EXPECT_EQ(marks(source, deck, 0), (Marks{{1, 1}, {2, 1}, {4, 2}, {6, overBy(1)}}));
  EXPECT_EQ(marks(source, deck, 2),
            (Marks{{1, 1}, {2, 1}, {3, 2}, {4, 2}, {5, overBy(3)}, {6, overBy(4)}}));
}

TEST_F(DeckRules, TheExpeditionKnowsDeadCardsButNoCostCap) {
  role.expedition.woundedCards = {{.id = 7, .hp = 0}, {.id = 3, .hp = 4}};
  const ExpeditionDeckSource wounded(role);
  const Deck deck{.cards = {1, 2}};
  EXPECT_EQ(marks(wounded, deck, 2), (Marks{{1, 1}, {2, 1}, {3, 2}, {4, 128}}));

  DeckDraft survivors(wounded);
  survivors.load(deck);
  survivors.tidy();
  ASSERT_EQ(survivors.cards().size(), 1u);
  EXPECT_EQ(survivors.card(0)->hp, 4);
}

TEST_F(DeckRules, EveryChangeOfStrategyForgetsTheStartTurn) {
  draft.load({.strategy = 11, .strategyStartTurn = 10});
  EXPECT_EQ(draft.firstStartTurn(), 5);
  EXPECT_EQ(draft.startTurnChoice(), 5) << "turn 10 lies beyond the four choices";
  draft.chooseStartTurn(2);
  draft.chooseStartTurn(-1);
  EXPECT_EQ(draft.toDeck().strategyStartTurn, 7);

  CardSelectInfo task;
  draft.offerStrategies(task);
  EXPECT_THAT(task.selected, ElementsAre(11));
  EXPECT_EQ(task.disabled, (Marks{{12, 16 + 30 * 65536}}));

  draft.pickStrategy(12);
  EXPECT_EQ(draft.toDeck(), Deck{.strategy = 12});
  draft.pickStrategy(12);
  EXPECT_EQ(draft.toDeck(), Deck{});
}

TEST_F(DeckRules, TheNextSlotComesWithTheFirstRecordThatHasMore) {
  EXPECT_EQ(source.nextSlotLevel(), 5);
  role.base.deckSlots = 6;
  EXPECT_EQ(source.nextSlotLevel(), std::nullopt);
}

TEST_F(DeckRules, WhatLeavingTakes) {
  using enum PlayerDecks::Leaving;
  role.decks.decks[1].name = "Second";
  PlayerDecks decks(role);
  EXPECT_EQ(decks.leaving(), Free);
  decks.viewed().swapCard(0, 4);
  EXPECT_EQ(decks.leaving(), Save);
  decks.view(1);
  EXPECT_EQ(decks.leaving(), Refused);
  EXPECT_FALSE(decks.canUseViewed());

  decks.loadDeck(0);
  EXPECT_EQ(decks.leaving(), AskAndSave);
  EXPECT_EQ(decks.viewed().toDeck(), (Deck{.name = "Second", .cards = {1, 2, 0, 0, 0, 0, 0, 0}}))
      << "the stored deck, not the edited one";
  decks.useViewed();
  decks.loadDeck(2);
  EXPECT_EQ(decks.leaving(), Refused);
}

TEST_F(DeckRules, ASaveKeepsLeadingWordsAndTheDefence) {
  role.decks.decks[0].extraWord = 7;
  role.decks.defensiveDeck = {.extraWord = 8, .cards = {5}};
  role.decks.current = 4'000'000'000;
  PlayerDecks decks(role);
  decks.view(-1);
  decks.view(4);
  EXPECT_EQ(decks.viewedIndex(), 3) << "the player's last deck";

  const DeckInfo sent = decks.request().decks;
  EXPECT_EQ(sent.decks[0].extraWord, -1);
  EXPECT_THAT(sent.decks[1].cards, IsEmpty());
  EXPECT_EQ(sent.defensiveDeck, role.decks.defensiveDeck);
  setDeckInfo(role.decks, sent);
  EXPECT_EQ(role.decks.decks[0].extraWord, 7);
  EXPECT_FALSE(decks.checkNeedUpdate());
}

TEST_F(DeckRules, WhatTheLockedTabOffers) {
  using enum ExtraDeckOffer::Kind;
  common->ExtraDeckPrice = {100, 200, 300};
  common->ExtraDeckVip = {1, 2, 3};
  role.base.vipLevel = 1;
  const std::tuple<int32_t, bool, ExtraDeckOffer> cases[] = {
      {0, true, {ForSale, 100}}, {1, true, {NeedsVip, 2}}, {2, true, {Closed}},
      {2, false, {NeedsVip, 3}}, {3, false, {Closed}},
  };
  for (const auto& [bought, onScreen, offer] : cases) {
    role.base.extraDeckCount = bought;
    EXPECT_EQ(extraDeckOffer(role.base, onScreen), offer) << bought;
  }
}

}  // namespace
}  // namespace kelvara

#include "base/Random.h"
#include "config/CommonConfig.h"
#include "config/ConfigManager.h"
#include "config/LevelInfoManager.h"
#include "model/CardRules.h"
#include "model/GrowthRules.h"
#include "model/StoryRules.h"
#include "net/messages/CardMessages.h"
#include "net/messages/DeckMessages.h"
#include "net/messages/MainMessages.h"
#include "server/Battles.h"
#include "tests/game/Directly.h"
#include "tests/game/Game.h"

namespace kelvara {
namespace {

constexpr int32_t kStages = 24, kDifficulties = 3, kHeroDraw = 2;
constexpr int kBattleSeconds = 90;  // with the taps before and after it

const CardConfig& configOf(const Card& card) {
  return *ConfigManager::instance().getCardConfig(card.id);
}

/// Plays the story without screens and without cunning: buys nothing, claims no gift, and knows no
/// skill. Between battles he draws, fields his strongest cards and trains them.
class PlainPlayer {
 public:
  explicit PlainPlayer(uint32_t luck) : random_(luck) { ask(MessageEndFirstTutorial{}); }

  const Role& role() const { return role_; }
  int battles = 0, defeats = 0;

  /// False when the server lets him fight nowhere.
  bool playOn() {
    while (ask(MessageBuyCard{kHeroDraw})) continue;
    chooseDeck();
    train();
    if (!std::exchange(hasLost_, false) && fight(nextStage(), 0)) return true;
    // After a defeat or the story's end: the first star that he lacks, else the last stage he won.
    for (int32_t difficulty = 1; difficulty < kDifficulties; ++difficulty)
      for (int32_t stage = 1; stage < nextStage(); ++stage)
        if (starsOf(role_, stage) == difficulty && tries_[{stage, difficulty}]++ < 2 &&
            fight(stage, difficulty))
          return true;
    for (int32_t stage = nextStage() - 1; stage > 0; --stage)
      if (fight(stage, 0)) return true;
    return false;
  }

  int32_t nextStage() const {
    int32_t stage = 1;
    while (stage <= kStages && starsOf(role_, stage) > 0) ++stage;
    return stage;
  }

 private:
  /// Nothing for a refusal.
  template <class Request>
  std::optional<typename Request::Reply> ask(const Request& request) {
    const auto [code, reply] = askDirectly(game_.server, request);
    role_ = game_.serverRole();
    return code == 0 ? std::optional(reply) : std::nullopt;
  }

  bool fight(int32_t stage, int32_t difficulty) {
    const MessageBattleStart start{.level = stage, .difficulty = difficulty};
    const auto reply = stage <= kStages ? ask(start) : std::nullopt;
    if (!reply) return false;
    const BattleOutcome outcome = playOut(planBattle(start, *reply, role_));
    EXPECT_TRUE(ask(MessageBattleEnd{0, stage, difficulty, outcome}));
    ++battles;
    hasLost_ = difficulty == 0 && starsOf(role_, stage) == 0;
    defeats += hasLost_;
    game_.passTime(kBattleSeconds);
    game_.server.with(regenerate);
    return true;
  }

  /// The best cards for which the cost allows to fill the other slots with cheap ones.
  void chooseDeck() {
    constexpr int32_t kCheap = 4;
    std::vector<Card> cards;
    for (const auto& [uid, card] : role_.cards)
      if (configOf(card).type == CardConfig::Normal) cards.push_back(card);
    std::ranges::stable_sort(cards, std::greater(), [](const Card& card) {
      return std::pair(rarityOf(card), card.level);
    });
    DeckInfo decks = role_.decks;
    Deck& deck = decks.decks[0];
    deck.cards.clear();
    int32_t cost = role_.base.deckCost, slots = role_.base.deckSlots;
    for (const Card& card : cards) {
      if (slots == 0 || configOf(card).cost + kCheap * (slots - 1) > cost) continue;
      deck.cards.push_back(card.uid);
      cost -= configOf(card).cost;
      --slots;
    }
    if (!role_.strategies.empty()) deck.strategy = role_.strategies.begin()->first;
    EXPECT_TRUE(ask(MessageUpdatePlayerDeck{decks}));
  }

  /// One book at a time, to the rarest card that can still learn.
  void train() {
    for (const int64_t uid : std::vector(role_.decks.decks[0].cards)) {
      if (hasTopLevel(role_.getCard(uid))) ask(MessageCardEvolve{uid});
      for (const auto& [book, card] : std::map(role_.cards))
        if (configOf(card).type != CardConfig::Normal) ask(MessageCardGrowup{uid, {book}});
    }
  }

  Game game_{Game::Newcomer};
  Installed<Random, RepeatableRandom> random_;
  Role role_ = game_.serverRole();
  bool hasLost_ = false;
  std::map<std::pair<int32_t, int32_t>, int> tries_;
};

struct Evening : testing::TestWithParam<uint32_t> {};
INSTANTIATE_TEST_SUITE_P(Luck, Evening, testing::Range(0u, 800'000u, 100'000u));

TEST_P(Evening, APlainPlayerWinsTheStoryAndOpensEveryMode) {
  PlainPlayer player(GetParam());
  const CommonConfig& opens = CommonConfig::instance();
  const auto minutesUntil = [&](const char* goal, auto isReached) {
    while (!isReached() && player.battles < 300)
      if (!player.playOn()) {
        ADD_FAILURE() << "no energy or chance is left before " << goal;
        break;
      }
    const int minutes = player.battles * kBattleSeconds / 60;
    fmt::print("{}: minute {}, level {}, stage {}, {} defeats on the way\n", goal, minutes,
               player.role().base.level, player.nextStage(), player.defeats);
    return minutes;
  };
  const auto level = [&](int32_t at) { return [&, at] { return player.role().base.level >= at; }; };

  EXPECT_LE(minutesUntil("the arena", level(opens.OpenDailyrank)), 30);
  EXPECT_LE(minutesUntil("the story's end", [&] { return player.nextStage() > kStages; }), 150);
  EXPECT_LE(minutesUntil("the last mode", level(opens.EntireLevel)), 240);
}

TEST(SampleStory, AllItsPiecesMakeACard) {
  Game game;
  for (const auto& [id, level] : LevelInfoManager::instance().levels())
    for (const LevelDifficulty& difficulty : level.difficulties)
      for (const GeneralRewardInfo& reward : rewardsOf(difficulty, true).items)
        if (reward.type == RewardType::CardPiece)
          EXPECT_GT(piecesNeeded(reward.cardPiece.id), 0) << id;
}

}  // namespace
}  // namespace kelvara

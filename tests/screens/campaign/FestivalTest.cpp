#include "model/RoleChanges.h"
#include "net/messages/RewardMessages.h"
#include "screens/EventHub.h"
#include "screens/campaign/ExchangeDraft.h"
#include "screens/rewards/RewardRules.h"
#include "tests/game/Rewards.h"
#include "tests/screens/cards/Collection.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/RewardIcon.h"
#include "ui/widgets/RewardPopups.h"

namespace kelvara {
namespace {

using testing::ElementsAre;

constexpr const char* kPlus = "UI/Festival/img_add.png";
constexpr int64_t kFirstTwin = 105, kSecondTwin = 900;

void addTwin(GameWorld& world) {
  Card twin = world.role().getCard(kFirstTwin);
  twin.uid = kSecondTwin;
  addCard(world.role(), twin);
}

void openFestival(Game& game) {
  game.player->notices.festivalEventOpen = true;
  game.openPage(HubPage::Festival);
}

void chooseThird(Game& game) {
  ASSERT_EQ(game.all<ChestBoxPopupLayer>().size(), 1u);
  const auto icons = game.all<RewardIcon>();
  game.tap(icons[icons.size() - 2]->picture());  // the third of the chest's four
  game.tap(str("CONFIRM"));
}

TEST(Festival, AnOfferIsPaidWithFestivalMoneyAndTwoDifferentCards) {
  Game game(Stage::With);
  game.arrange(addTwin);
  openFestival(game);
  game.photograph("festival");
  game.stage.drag({280, 300}, {280, 325});
  game.settle();
  const auto scrolled = [&] { return game.all<TableView>().back()->depth(); };
  const float depth = scrolled();
  const auto order = [&] {
    game.tapInRow("Two for a hero", str("FESTIVAL_EXCHANGE"));
    game.confirm(strf("EXCHANGE_COMFIRM", "Two for a hero"));
  };
  for (const size_t open : {2, 1}) {
    order();
    game.dismiss(str("E_EXCHANGE_COST_NOT_ENOUGH"));
    ASSERT_EQ(game.sprites(kPlus).size(), open);
    game.tap(game.sprites(kPlus)[0]);
    ASSERT_EQ(game.layer(), LayerId::CardSelect);
    ASSERT_EQ(game.all<CardSprite>().size(), open)
        << "a card that is already picked isn't offered again";
    game.tap(game.all<CardSprite>()[0]);
    EXPECT_EQ(scrolled(), depth) << "the list reopens where it was left";
  }
  order();
  chooseThird(game);
  skipRewards(game);

  const auto request = game.sent<MessageFestivalEventExchange>().at(0);
  EXPECT_EQ(request.choice, 2);
  EXPECT_THAT(request.cards, ElementsAre(kFirstTwin, kSecondTwin, -1, -1));
  EXPECT_EQ(game.role().festivalMoney[1].count, 50);
  EXPECT_FALSE(game.role().cards.contains(kSecondTwin));
  EXPECT_TRUE(game.role().cards == game.serverRole().cards);
  EXPECT_TRUE(game.shows(strf("ACTIVITY_GIFT_COUNT", 0, 1)));
}

TEST(Festival, ACardThatHasJoinedADeckPaysForNothing) {
  Game game;
  game.arrange([](GameWorld& world) {
    std::erase_if(world.role().cards, [](const auto& held) { return held.first > kFirstTwin; });
    addTwin(world);
  });
  openFestival(game);
  game.tap(game.sprites(kPlus)[0]);
  game.tap(cardIcon(game, kFirstTwin));
  ASSERT_EQ(game.sprites(kPlus).size(), 1u);
  game.tap(game.sprites(kPlus)[0]);
  game.open(LayerId::EditPlayerDeck);
  game.tap(128, 385);
  game.tap(cardIcon(game, kFirstTwin));
  game.tap(str("INTO_DECK"));
  game.tap(str("BACK"));
  openFestival(game);
  EXPECT_EQ(game.sprites(kPlus).size(), 2u);
}

TEST(Festival, AStepWithAChestIsClaimedAndLeavesTheList) {
  Game game;
  openFestival(game);
  game.tapInRow("Win 10 stars", str("REWARD_RECEIVE"));
  chooseThird(game);
  skipRewards(game);
  EXPECT_EQ(game.sent<MessageReceiveEventReward>().at(0).choice, 2);
  EXPECT_FALSE(game.shows("Win 10 stars"));
  EXPECT_TRUE(game.shows("Win 30 stars"));
  EXPECT_FALSE(game.shows(str("REWARD_RECEIVE")));
}

TEST(Festival, APickStaysWithItsOfferAndItsPage) {
  Game game;
  const CardRewardInfo wanted{.id = 5};
  EventExchangeOffer offer{.id = 7, .count = 1};
  offer.cost.pushCard(wanted, 1);
  ExchangeDraft draft;
  const auto pick = [&](int backTo) {
    draft.resume(HubPage::Festival);
    draft.pickFor({1, offer.id, 0}, wanted, game.role())->selected = {kFirstTwin};
    draft.resume(backTo);
    return draft.cardsFor(offer, 1, game.role());
  };
  EXPECT_THAT(pick(HubPage::ExchangeShop), ElementsAre(0));
  EXPECT_THAT(pick(HubPage::Festival), ElementsAre(kFirstTwin));
  EXPECT_THAT(draft.cardsFor(offer, 0, game.role()), ElementsAre(0));
  Role later = game.role();
  later.cards[kFirstTwin].locked = 1;
  EXPECT_THAT(draft.cardsFor(offer, 1, later), ElementsAre(0));

  EXPECT_EQ(whyNotExchange(offer, {kFirstTwin}), nullptr);
  offer.count = -1;
  EXPECT_STREQ(whyNotExchange(offer, {kFirstTwin}), "E_EXCHANGE_COUNT_NOT_ENOUGH");
  offer.cost.items.insert(offer.cost.items.begin(), {.type = RewardType::Gold, .value = 1});
  EXPECT_STREQ(whyNotExchange(offer, {-1, kFirstTwin}), "E_EXCHANGE_COST_NOT_ENOUGH");
}

TEST(Festival, WhenAStepCanBeClaimed) {
  const EventReward event{.start = DateTime(int64_t{1000})};
  const EventRewardInfo step{.param1 = 10, .unlockLevel = 5};
  const EventRewardProgress reached{.value = 10, .time = event.start};
  EXPECT_EQ(stateOf(step, event, reached, 5), StepState::Receivable);
  EXPECT_EQ(stateOf(step, event, reached, 4), StepState::InProgress);
  EXPECT_EQ(stateOf(step, event, {.value = 9, .time = event.start}, 5), StepState::InProgress);
  EXPECT_EQ(stateOf(step, event, {.value = 10, .time = event.start.addSeconds(-1)}, 5),
            StepState::InProgress);
  EXPECT_EQ(stateOf({.param1 = 10, .countLimit = 5}, event, reached, 5), StepState::UsedUp);
}

}  // namespace
}  // namespace kelvara

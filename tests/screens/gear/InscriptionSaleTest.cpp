#include "net/messages/CardMessages.h"
#include "tests/game/Rewards.h"
#include "tests/screens/cards/Collection.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {
namespace {

using ::testing::IsEmpty;
using ::testing::UnorderedElementsAre;

void pickAll(Game& game) {
  game.open(LayerId::SellInscription);
  game.tap(str("SELECT_INCRIPTION"));
  game.tap(str("SELECT_ALL"));
  game.tap(str("CONFIRM"));
}

TEST(InscriptionSale, SellsUpToItsRarityAfterAWarning) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    world.role().inscriptions.clear();
    // Three with the rarities 1, 6 and 7, the random one, and one that is used up.
    for (const InscriptionInfo held :
         {InscriptionInfo{401, 3}, {12, 1}, {403, 1}, {0, 1}, {591, 0}})
      addItem(world.role().inscriptions, held);
  });
  const int32_t crystals = game.role().base.crystal;
  pickAll(game);
  game.photograph("inscription-sale");
  EXPECT_TRUE(game.shows("5010"));
  game.tap(str("SELL"));
  game.confirm(str("INSCRIPTION_SELL_HAVE_RARE_INSP"));
  skipRewards(game);

  EXPECT_THAT(game.sent<MessageInscriptionSell>().at(0).inscriptions,
              UnorderedElementsAre(401, 12));
  EXPECT_THAT(game.all<InscriptionSprite>(), IsEmpty());
  EXPECT_EQ(game.role().base.crystal, crystals + 5010);
  EXPECT_FALSE(game.role().inscriptions.contains(12));
  EXPECT_EQ(game.role(), game.serverRole());
}

TEST(InscriptionSale, GoesOnPastASoldOneThatIsNotHeld) {
  Game game;
  game.arrange([](GameWorld& world) {
    world.role().inscriptions = {{401, {401, 1}}, {591, {591, 1}}, {2501, {2501, 1}}};
  });
  pickAll(game);
  game.role().inscriptions.erase(591);
  game.tap(str("SELL"));
  skipRewards(game);
  EXPECT_FALSE(isEnabled(game, "SELL"));
  EXPECT_EQ(game.role(), game.serverRole());
}

}  // namespace
}  // namespace kelvara

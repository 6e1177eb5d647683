#include "engine/EditBox.h"
#include "net/messages/BlessMessages.h"
#include "net/messages/GuildMessages.h"
#include "tests/screens/cards/Collection.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {
namespace {

/// The first tap leads to another screen; the second comes before it is there.
struct Haste {
  const char* name;
  void (*prepare)(Game&);
  const char *first, *second;
  bool (*endsWell)(Game&);
};

void joinArena(Game& game) {
  game.open(LayerId::Compete);
  game.tap(str("DAILY_START"));
}
bool fights(Game& game) { return game.layer() == LayerId::Battle; }

/// Everything is chosen for a blessing; the screen slides in.
void returnToBless(Game& game) {
  game.arrange([](GameWorld& world) { world.role().inscriptions = {{0, {0, 2}}}; });
  game.open(LayerId::InscriptionBless);
  game.tap(str("SELECT_MOTHERCARD"));
  game.tap(game.all<CardSprite>().at(0));
  game.tap(str("SELECT_SONCARDINSCRIPTION"));
  game.stage.tap(game.all<ItemSprite>().at(0));
  game.runUntil([&] { return game.layer() == LayerId::InscriptionBless; });
  EXPECT_TRUE(isEnabled(game, "INSCRIPTION_BLESS"));
}
bool blessedNobody(Game& game) { return game.sent<MessageCardBless>().empty(); }

const Haste kHastes[] = {
    {"BackAfterAPaidFight", joinArena, "CHALLENGE", "BACK", fights},
    {"TheFrameAfterAPaidFight", joinArena, "CHALLENGE", "tlt_shouye", fights},
    {"ABlessingAfterTheWayBack",
     [](Game& game) {
       returnToBless(game);
       game.settle();
     },
     "BACK", "INSCRIPTION_BLESS", blessedNobody},
    {"ABlessingOnTheWayInAndOut", returnToBless, "tlt_shouye", "INSCRIPTION_BLESS", blessedNobody},
    {"TheFrameAfterAPaidDraw", [](Game& game) { game.open(LayerId::BuyCard); }, "BUY", "tlt_shouye",
     [](Game& game) { return game.layer() == LayerId::BuyCardDetail; }},
    {"AGuildAfterTheSame",
     [](Game& game) {
       game.open(LayerId::GuildOpen);
       game.tap(str("GUILD_CREATE"));
       game.tap(game.all<EditBox>().at(0));
       game.stage.type("Owls\n");
     },
     "CREATE", "CREATE", [](Game& game) { return game.sent<MessageGuildCreate>().size() == 1; }},
};

bool tap(Game& game, const std::string& key) {
  return game.stage.tap(key.starts_with("tlt_") ? TextStrings::getTitle(key) : str(key.c_str()));
}

class HastyTaps : public testing::TestWithParam<Haste> {};

TEST_P(HastyTaps, CostNothing) {
  const Haste& haste = GetParam();
  Game game;
  haste.prepare(game);
  ASSERT_TRUE(tap(game, haste.first));
  game.stage.run(0.05f);
  ASSERT_TRUE(tap(game, haste.second));
  game.settle();
  EXPECT_TRUE(haste.endsWell(game)) << game.layer();
}

INSTANTIATE_TEST_SUITE_P(Whole, HastyTaps, testing::ValuesIn(kHastes),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace kelvara

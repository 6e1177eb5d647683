#include <regex>

#include "engine/Textures.h"
#include "tests/app/Launch.h"
#include "tests/game/Rewards.h"
#include "tests/screens/cards/Collection.h"
#include "ui/kit/SkeletonAnimation.h"

namespace kelvara {
namespace {

/// The game's files as others made them: the sheets, particles, painted digits, skeletons and scene
/// files are in forms that the engine can't read, and every card and skin has a skeleton.
class ForeignFiles : public LocalFiles {
 public:
  explicit ForeignFiles(const LocalFiles& files) : LocalFiles(files) { forget(); }
  ~ForeignFiles() { forget(); }

  std::optional<std::string> read(std::string_view path) override {
    static const std::regex kForeign(R"(.*(\.plist|\.atlas|\.ccbi|skeleton\.xml|spine/.*))");
    if (std::regex_match(path.begin(), path.end(), kForeign))
      return R"({"hash": "1 2 3", "bones": [{"name": "root"}]})";
    const auto bytes = LocalFiles::read(path);
    if (path == "config/CardBaseInfo.xml")
      return std::regex_replace(*bytes, std::regex("<Card "), R"(<Card SpineId="-1" )");
    if (path == "config/Skin.xml")
      return std::regex_replace(*bytes, std::regex(R"(ani="0")"), R"(ani="1")");
    return bytes;
  }

 private:
  static void forget() {
    purgeCaches();
    SkeletonDataCache::purgeSharedSkeletonDataCache();
  }
};

TEST(ForeignForms, APlayerLogsInDrawsCardsAndSeesThem) {
  Installed<ConfigManager> tables;
  Launch game(Stage::With);
  ownCards(game, {10, 11});
  changeCard(game, 1, [](Card& card) { card.skin = 1; });
  Installed<Files, ForeignFiles> files(*game.local);
  game.expectMissing("does not begin with");
  game.rememberVeteran();
  game.startToLogin();
  game.photograph("foreign-login");
  EXPECT_TRUE(game.shows("traveller") && game.shows("Harbour"));
  game.tapEnter();
  ASSERT_EQ(game.layer(), LayerId::Main);

  game.open(LayerId::BuyCard);
  game.tapInRow("Great muster", str("BUY"));
  ASSERT_TRUE(game.runUntil([&] { return game.shows(str("CONTINUE_BUY")); }));
  EXPECT_THAT(game.sound->heard(), testing::Not(testing::HasSubstr("Gamble.mp3")))
      << "when all cards appear at once, the sound of a single card isn't played";
  skipRewards(game);  // the tokens
  game.photograph("foreign-draw");
  const auto drawn = game.all<CardSprite>();
  ASSERT_EQ(drawn.size(), 10u);
  const std::string picture = fmt::format("card/Standard/{}.png", drawn[0]->card().id);
  game.tap(drawn[0]);
  EXPECT_EQ(game.sprites(picture).size(), 1u);

  game.open(LayerId::CardView);
  const auto openArt = [&](int64_t uid, const std::string& still) {
    game.tap(cardIcon(game, uid));
    game.tap(175, 620);
    game.photograph(fmt::format("foreign-card-{}", uid));
    EXPECT_EQ(game.sprites(still).size(), 2u) << "one in the card's frame and one at full size";
  };
  openArt(1, "card/skin/Standard/1.png");
  game.tap(str("COMMON_RETURN"));
  game.tap(str("CARD_CLOSE"));
  openArt(2, "card/Standard/11.png");
}

}  // namespace
}  // namespace kelvara

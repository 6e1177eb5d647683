#include "engine/EditBox.h"
#include "screens/Openers.h"
#include "screens/cards/CatalogueLayer.h"
#include "tests/screens/cards/Collection.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {
namespace {

using ::testing::IsEmpty;

constexpr const char* kSilhouette = "UI/Card/img_headMask.png";

TEST(Catalogue, VeilsUnknownCardsAndFiltersByCountry) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) { world.role().guideCards = {1, 2, 13}; });
  game.open(LayerId::CardGuide);
  game.photograph("card-catalogue");
  EXPECT_EQ(game.sprites(kSilhouette).size(), game.all<GuideIcon>().size() - 3);

  chooseFilter(game, "SORT_WORD_SHU");
  EXPECT_TRUE(game.shows("Finn"));
  EXPECT_FALSE(game.shows("Brann"));

  game.open(LayerId::SkinGuide);
  game.open(LayerId::CardGuide);
  EXPECT_TRUE(game.shows("Brann")) << "every visit starts without a filter";
}

TEST(Catalogue, PreviewsACardAtOtherStarsAndLevels) {
  Game game(Stage::With);
  game.open(LayerId::CardGuide);
  game.tap(game.all<GuideIcon>().at(0)->picture());
  const struct {
    const char *stars, *level;
    int32_t shownStars, shownLevel;
  } cases[] = {{"9", "0", 1, 1}, {"", "x", 1, 1}, {"5", "99", 5, 99}};
  for (const auto& entry : cases) {
    game.all<EditBox>().at(0)->setText(entry.stars);
    game.all<EditBox>().at(1)->setText(entry.level);
    game.tap(str("CONFIRM"));
    const Card& shown = game.all<CardSprite>().back()->card();
    EXPECT_EQ(shown.stars, entry.shownStars);
    EXPECT_EQ(shown.level, entry.shownLevel);
    EXPECT_EQ(game.all<EditBox>().at(0)->text(), std::to_string(entry.shownStars));
  }
  game.photograph("card-preview");
  game.tap(str("CARD_CLOSE"));
  EXPECT_THAT(game.all<DetailPopup>(), IsEmpty());
}

TEST(Catalogue, ShowsWhatASkinGives) {
  Game game(Stage::With);
  game.open(LayerId::SkinGuide);
  game.photograph("skin-catalogue");
  game.tap(game.all<SkinSprite>().at(5));
  game.tap(str("SKIN_EFFECT"));
  EXPECT_TRUE(game.shows(strf("SKIN_ATK", 60)));
  game.tap(str("SKIN_EFFECT"));
  EXPECT_FALSE(game.shows(strf("SKIN_ATK", 60)));
  game.tap(str("COMMON_RETURN"));
  EXPECT_THAT(game.all<DetailPopup>(), IsEmpty());
}

TEST(Catalogue, ItsPopupPicksAmongTheKnownCards) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) { world.role().guideCards = {2, 13}; });
  std::vector<int> picked;
  const auto note = [&](int id) { picked.push_back(id); };
  game.stage.show(openers::cardCatalogue(note));
  game.tap(320, 900);
  game.stage.show(openers::cardCatalogue(note));
  game.photograph("card-catalogue-popup");
  ASSERT_EQ(game.all<GuideIcon>().size(), 2u);
  game.tap(game.all<GuideIcon>().back()->picture());
  EXPECT_THAT(picked, ::testing::ElementsAre(13));
  EXPECT_THAT(game.all<GuideIcon>(), IsEmpty());
}

}  // namespace
}  // namespace kelvara

#include "config/Tables.h"
#include "tests/game/Game.h"
#include "ui/kit/SkeletonAnimation.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/CardSpriteMini.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/ItemSprite.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {
namespace {

using Part = CardSprite::Part;
using testing::ElementsAre;

constexpr int32_t kKaleth = 10, kInscription = 403, kRune = 5031;

Card adorned() { return makeCard(kKaleth, 30, 3, kInscription, kRune); }

template <class Icon>
Icon* show(Game& game, Icon* icon, Point place = kCentre, float scale = 1) {
  icon->setPosition(place);
  icon->setScale(scale);
  return game.stage.show(icon);
}

/// The events that an icon has sent since the last call.
class Events {
 public:
  explicit Events(Control* icon) {
    icon->addHandler(~0, [this](Control*, int event) { events_.push_back(event); });
  }
  std::vector<int> operator()() { return std::exchange(events_, {}); }

 private:
  std::vector<int> events_;
};

/// "x y scale", or "-" for a hidden part.
std::string placeOf(const CardSprite* card, Part part) {
  const Node* node = card->part(part);
  if (!node->isVisible()) return "-";
  return fmt::format("{} {} {}", node->position().x, node->position().y, node->scale());
}

std::vector<float> xsOf(const std::vector<Sprite*>& sprites) {
  std::vector<float> xs;
  for (const Sprite* sprite : sprites) xs.push_back(sprite->position().x);
  return xs;
}

TEST(CardSprite, LongNamesShrink) {
  Game game;
  const auto scaleOf = [](const char* name) {
    ConfigTables named = tables().all();
    for (CardConfig& kind : named.cards) kind.name = name;
    const Installed<ConfigManager> config(named);
    return CardSprite::create(adorned(), false)->part(Part::Name)->children()[0]->scale();
  };
  EXPECT_EQ(scaleOf("一二三四"), 1);
  EXPECT_LT(scaleOf("Röwan"), 1);
  EXPECT_EQ(scaleOf("Murk"), 1);
  struct Abroad : Surroundings {
    int32_t language() const override { return 2; }
  };
  const Installed<Surroundings, Abroad> abroad;
  EXPECT_LT(scaleOf("Murk"), 1) << TextStrings::getName("Murk");
}

TEST(CardSprite, PartsThatATypeDoesNotNameKeepTheirPlace) {
  Game game;
  CardSprite* card = show(game, CardSprite::create(adorned(), false));
  const struct {
    int type;
    const char *attack, *wait, *name, *rune, *portrait;
    size_t badges;
  } kSteps[] = {
      {0, "-115 -182 0.55", "110 -179 0.55", "135 150 1", "-140 -97 0.55", "-", 1},
      {3, "-95 -175 0.6", "95 -172 0.6", "125 145 1.3", "-130 -90 0.65", "-", 1},
      {0, "-115 -182 0.5", "110 -179 0.5", "125 145 1.3", "-130 -90 0.65", "-", 1},
      {1, "-", "-", "-", "-", "0 0 2", 0},
      {2, "-50 -162 0.75", "-", "125 200 1.3", "-", "-", 0},
      {4, "-50 -162 0.75", "-", "125 200 1.3", "-", "-", 0},
  };
  for (const auto& step : kSteps) {
    SCOPED_TRACE(step.type);
    card->setCardSpriteType(step.type);
    EXPECT_EQ(placeOf(card, Part::Attack), step.attack);
    EXPECT_EQ(placeOf(card, Part::Wait), step.wait);
    EXPECT_EQ(placeOf(card, Part::Name), step.name);
    EXPECT_EQ(placeOf(card, Part::Rune), step.rune);
    EXPECT_EQ(placeOf(card, Part::Portrait), step.portrait);
    EXPECT_EQ(game.sprites("UI/Card/Rare4.png").size(), step.badges);
  }
}

TEST(CardSprite, LosesItsBadgeOffStageUntilTheNextSwitch) {
  Game game;
  const RetainRef card = show(game, CardSprite::create(kKaleth));
  card->removeFromParent(false);
  game.stage.show(card.get());
  EXPECT_TRUE(game.sprites("UI/Card/Rare4.png").empty());
  card->setCardSpriteType(CardSprite::Deck);
  EXPECT_EQ(game.sprites("UI/Card/Rare4.png").size(), 1u);
}

TEST(CardSprite, LooksFollowTheCard) {
  Game game;
  Card card = adorned();
  card.hp = 999999;
  EXPECT_EQ(placeOf(CardSprite::create(card, true), Part::HP), "-115 -216 0.55");
  card.hp = 1000000;
  const CardSprite* giant = CardSprite::create(card, true);
  EXPECT_EQ(placeOf(giant, Part::HP), "-115 -221 0.7");
  EXPECT_EQ(giant->part(Part::Name)->colour(), (Colour{218, 112, 59}));

  card.extraFlag = 15;
  CardSprite* pieces = show(game, CardSprite::create(card, true));
  pieces->setCardSpriteType(CardSprite::Deck);
  EXPECT_TRUE(game.shows("15"));
  EXPECT_FALSE(game.shows("Lv. 30"));
  EXPECT_EQ(placeOf(pieces, Part::Country), "-");

  card.id = 800;  // without a configuration
  const CardSprite* stranger = CardSprite::create(card, false);
  EXPECT_EQ(stranger->contentSize(), giant->contentSize());
  EXPECT_EQ(stranger->part(Part::Name)->colour(), (Colour{244, 240, 226}));
  EXPECT_EQ(stranger->part(Part::Wait)->text(), "0");
}

TEST(CardSprite, ASkinReplacesTheArtOfBothSizesAndTheHead) {
  const struct {
    int32_t skin;
    bool bigPicture;
    const char *art, *head;
  } cases[] = {
      {0, false, "card/StandardS/10.png", "card/Small/10.png"},
      {0, true, "card/Standard/10.png", "card/Small/10.png"},
      {1, false, "card/skin/StandardS/1.png", "card/skin/Small/1.png"},
      {1, true, "card/skin/Standard/1.png", "card/skin/Small/1.png"},
  };
  Game game;
  for (const auto& each : cases) {
    Card card = adorned();
    card.skin = each.skin;
    CardSprite* sprite = show(game, CardSprite::create(card, each.bigPicture));
    EXPECT_EQ(game.sprites(each.art).size(), 1u) << each.art;
    sprite->setCardSpriteType(CardSprite::Head);
    EXPECT_EQ(game.sprites(each.head).size(), 1u) << each.head;
    sprite->removeFromParent();
  }
}

TEST(CardSprite, MovingArtFadesWithItsCard) {
  Game game;
  ConfigTables animated = tables().all();
  for (CardConfig& card : animated.cards) card.animationId = 77;
  const Installed<ConfigManager> moving(std::move(animated));
  const auto figure = makeRef<Figure>();
  figure->frames["body"] = {};
  SkeletonDataCache::sharedSkeletonDataCache().addSkeletonData(figure.get(), "card/spine/77");
  show(game, CardSprite::create(kKaleth))->setOpacity(100);
  EXPECT_EQ(game.all<Skeleton>().at(0)->displayedOpacity(), 100);
  SkeletonDataCache::purgeSharedSkeletonDataCache();
}

TEST(CardSprite, StarsStandOnWholePoints) {
  Game game;
  CardSprite* card = show(game, CardSprite::create(kKaleth, 1, 5));
  card->setShowStars(true);
  card->setCardSpriteType(CardSprite::Head);
  EXPECT_THAT(xsOf(game.sprites(kStarFile)), ElementsAre(-75, -37, 0, 37, 74));
  card->removeFromParent();
  show(game, CardSpriteMini::create(kKaleth, 1, 3, CardSpriteMini::WithStars));
  EXPECT_THAT(xsOf(game.sprites(kStarFile)), ElementsAre(31, 49, 67));
}

TEST(CardSprite, TheFirstReasonStaysAndOnlyClicksEnd) {
  Game game;
  CardSprite* card = show(game, CardSprite::create(kKaleth), kCentre, 0.5f);
  Events events(card);
  card->enableLongPress(true);
  card->setCardEnabled(false, DisableReason::with(DisableReason::OverCost, 77));
  card->setCardEnabled(false, DisableReason::Dead);
  EXPECT_TRUE(game.shows("77"));
  EXPECT_FALSE(game.shows(str("DEAD")));
  EXPECT_EQ(game.stage.find(str("OVERCOST"))->parent()->scale(), 2);
  game.stage.tap(kCentre);
  game.stage.hold(kCentre, 1.1f);
  EXPECT_THAT(events(), ElementsAre(1, 1, 512));

  card->setCardEnabled(true);
  EXPECT_FALSE(game.shows("77"));
  game.stage.tap(kCentre + Point{0, 100});
  EXPECT_THAT(events(), ElementsAre(1, 32));
  card->setCardSpriteType(CardSprite::Head);
  game.stage.tap(kCentre + Point{0, 100});
  EXPECT_THAT(events(), ElementsAre()) << "the tap misses a head, which is smaller";
}

TEST(CardSpriteInDeck, FollowsTheFingerOnlyWhenDraggable) {
  Game game;
  CardSpriteInDeck* slot = show(game, CardSpriteInDeck::create());
  Events events(slot);
  game.stage.drag(kCentre, {320, 600});
  EXPECT_THAT(events(), ElementsAre(1, 64));
  EXPECT_EQ(slot->position(), kCentre);

  slot->setDraggable(true);
  game.stage.tap(kCentre);
  EXPECT_THAT(events(), ElementsAre(1, 32, 4));
  game.stage.drag(kCentre, {320, 600});
  EXPECT_THAT(events(), ElementsAre(1, 64, 4));
  EXPECT_EQ(slot->position(), (Point{320, 600}));
  EXPECT_EQ(slot->z(), 0);
}

TEST(CardSpriteMini, ShowsPortraitsThatBelongToNoCard) {
  Game game;
  for (const int id : {999, 1001, 987654})
    show(game, CardSpriteMini::create(id, CardSpriteMini::WithStars));
  EXPECT_EQ(game.sprites("card/Small/1001.png").size(), 1u);
  EXPECT_EQ(game.sprites(kUnknownHeadFile).size(), 2u);
  EXPECT_EQ(game.sprites(kPlainBorderFile).size(), 3u);
  EXPECT_TRUE(game.sprites(kStarFile).empty());
}

TEST(StrategySprite, HasRoomForOneStatusMark) {
  Game game;
  StrategySprite* slot = show(game, StrategySprite::create({}, StrategySprite::Panel));
  EXPECT_FALSE(game.shows("Lv. 0"));
  slot->setStrategyEnabled(false, DisableReason::with(DisableReason::SlotLocked, 35));
  slot->setStrategyEnabled(false, DisableReason::InBattle);
  EXPECT_TRUE(game.shows(str("SLOT_UNLOCK_LEVEL", 35)));
  EXPECT_FALSE(game.shows(str("INBATTLE")));
  slot->setStrategyEnabled(true);
  EXPECT_FALSE(game.shows(str("SLOT_UNLOCK_LEVEL", 35)));
  EXPECT_TRUE(game.sprites("UI/Scene/tag_msnLck.png").empty());
}

TEST(ItemSprite, GearNeedsItsTableAndKeepsItsStamps) {
  Game game;
  EXPECT_FALSE(InscriptionSprite::create(77777, 1, ItemSprite::Plate));
  EXPECT_FALSE(RuneSprite::create(77777, 1, ItemSprite::Plate));
  EXPECT_FALSE(SkinSprite::create(77777, 1, ItemSprite::Plate));
  EXPECT_EQ(InscriptionSprite::create(0, 1, ItemSprite::Plate)->name(),
            str("INSCRIPTION_RANDOM_NAME"));

  auto* icon = show(game, InscriptionSprite::create(kInscription, 4, ItemSprite::PlateWithCount));
  Events events(icon);
  EXPECT_EQ(game.sprites("UI/Card/img_glpHed6.png").size(), 1u);
  EXPECT_TRUE(game.shows(str("X_COUNT", 4)));
  show(game, InscriptionSprite::create(kInscription, 1234, ItemSprite::PlateWithCount), {99, 99});
  EXPECT_LE(game.stage.find(str("X_COUNT", 1234))->contentSize().width, 36)
      << "a long count is shrunk to fit";
  icon->showCount(false);
  EXPECT_FALSE(game.shows(str("X_COUNT", 4)));
  icon->setItemEnabled(false, DisableReason::SameSkill);
  icon->setItemEnabled(false, DisableReason::SameSkill);
  game.stage.tap(kCentre);
  icon->setItemEnabled(true);
  game.stage.tap(kCentre);
  EXPECT_THAT(events(), ElementsAre(1, 1, 32));
  EXPECT_EQ(game.sprites("UI/Enhance/tag_samSkl.png").size(), 1u);

  show(game, FestivalMoneySprite::create(0, 9, ItemSprite::PlateWithCount));
  EXPECT_FALSE(game.shows(str("X_COUNT", 9)));
}

TEST(Icons, SitForTheirPictures) {
  Game game(Stage::With);
  Node* sheet = game.stage.show(Node::create());
  for (int type = 0; type < 4; ++type) {
    CardSprite* card = CardSprite::create(adorned(), true);
    attach(sheet, card, {160.0f + 320 * (type % 2), 720.0f - 480 * (type / 2)}, 0.95f);
    card->setShowStars(true);
    card->setCardSpriteType(type);
  }
  game.photograph("card-types");

  sheet->removeAllChildren();
  float x = -46;
  for (const int32_t reason : {1, 2, DisableReason::with(DisableReason::OverCost, 7), 64, 128}) {
    CardSprite* card = attach(sheet, CardSprite::create(kKaleth), {x += 122, 850}, 0.36f);
    card->setCardSpriteType(CardSprite::Deck);
    card->setCardEnabled(false, reason);
    attach(sheet, CardSpriteMini::create(kKaleth, 1, 5, static_cast<int>(x / 122)), {x, 690});
  }
  attach(sheet, InscriptionSprite::create(kInscription, 4, 1), {76, 570})
      ->setItemEnabled(false, 32);
  attach(sheet, RuneSprite::create(kRune, 12, 1), {198, 570})->select(true);
  attach(sheet, SkinSprite::create(1, 1, 3), {320, 570});
  attach(sheet, EvolvePillSprite::create(1, 1, 0), {442, 570});
  attach(sheet, StrategySprite::create({.id = 1, .level = 7}, StrategySprite::Icon), {564, 570});
  attach(sheet, StrategySprite::create({.id = 2, .level = 7}, StrategySprite::Panel), {320, 380})
      ->setStrategyIndeck(true);
  attach(sheet, StrategySprite::create({.id = 3, .level = 1}, StrategySprite::Panel), {320, 220})
      ->setStrategyEnabled(false, DisableReason::with(DisableReason::SlotLocked, 35));
  game.photograph("icon-marks");
}

}  // namespace
}  // namespace kelvara

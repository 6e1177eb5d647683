#include <regex>

#include "base/Files.h"
#include "config/SmashRog.h"
#include "config/Tables.h"
#include "screens/EventHub.h"
#include "screens/cards/SkillList.h"
#include "server/TimedEvents.h"
#include "tests/game/Game.h"
#include "ui/kit/LabelRichText.h"

namespace kelvara {
namespace {

constexpr const char* kName = "银色月光下的骑士";  // eight ideographs

/// Expects the text to lie between these two x positions of the screen.
void expectBetween(Game& game, float left, const std::string& text, float right) {
  const Node* label = game.stage.find(text);
  ASSERT_NE(label, nullptr) << text << " isn't shown; the screen shows "
                            << testing::PrintToString(game.texts());
  const Rect box = label->worldBox();
  EXPECT_TRUE(box.x >= left && box.x + box.width <= right)
      << text << " lies from " << box.x << " to " << box.x + box.width;
}

TEST(LongTexts, StayInTheirPlaces) {
  Game game;
  game.arrange([](GameWorld& world) {
    world.base().money = 1'234'567;
    world.base().gold = 123'456'789;
    world.base().apPill = 12'345'678;
    world.role().decks.decks[0].name = kName;
  });
  game.open(LayerId::Bag);
  expectBetween(game, 515, "1234567", 595);  // where the plus begins
  expectBetween(game, 515, "123456789", 640);
  expectBetween(game, 440, str("COMMON_COUNT2", 12'345'678), 620);
  game.open(LayerId::EditPlayerDeck);
  expectBetween(game, 42, kName, 156);
}

TEST(LongTexts, AStrategysNameEndsBeforeItsLevel) {
  constexpr const char* kWord = "Stormwindwatcher";
  Game game;
  ConfigTables longer = tables().all();
  for (StrategyConfig& strategy : longer.strategies) strategy.name = kWord;
  const Installed<ConfigManager> config(longer);
  game.open(LayerId::StrategyView);
  const Node* level = game.stage.find("Lv. 3");
  ASSERT_NE(level, nullptr) << testing::PrintToString(game.texts());
  expectBetween(game, 110, kWord, level->worldBox().x);  // between the icon and the level
}

TEST(LongTexts, StayOnTheirButtonsInOtherLanguages) {
  const Installed<TextStrings> translated;
  Game game;
  const std::string texts = Files::instance().read("fonts/TextStrings.xml").value();
  std::filesystem::create_directories(game.files.path("fonts"));
  const std::regex word(" string=\"([^\"{%]+)\"");
  game.files.write("fonts/TextStrings.xml", std::regex_replace(texts, word, " string=\"$1$1\""));
  game.files.files->purge();
  TextStrings::init();
  ASSERT_EQ(str("BACK"), "BackBack");
  for (const int layer : {LayerId::Menu, LayerId::Guild, LayerId::CardGrowup}) {
    game.open(layer);
    for (GameButton* button : game.all<GameButton>()) {
      const Label* title = button->getTitleLabel();
      if (!title || !button->background()) continue;
      EXPECT_LE(title->contentSize().width, button->contentSize().width) << title->text();
    }
  }
}

/// Expects no rich text in the node to be higher than that.
void expectNoHigher(const Node* node, float height) {
  if (const auto* text = dynamic_cast<const LabelRichText*>(node)) {
    EXPECT_LE(text->contentSize().height, height) << text->text();
  }
  for (const Node* child : node->children()) expectNoHigher(child, height);
}

TEST(LongTexts, WhatASkillDoesEndsAboveTheNextSkill) {
  Game game;
  std::vector<int32_t> ids;
  for (const auto& [id, skill] : tables().all().skills) ids.push_back(id);
  CellList* list = CellList::create({550, 210});
  showSkills(*list, ids);
  const auto& rows = list->container()->children();
  ASSERT_GT(rows.size(), 1u);
  expectNoHigher(list->container(), rows[0]->position().y - rows[1]->position().y);
}

TEST(LongTexts, WhatAnItemIsForEndsBelowItsName) {
  Game game;
  game.open(LayerId::Bag);
  const CellList* bag = game.all<CellList>().at(0);
  ASSERT_EQ(std::ssize(bag->container()->children()), bag->count());
  expectNoHigher(bag->container(), 45);  // two lines
}

TEST(LongTexts, StayWithinTheTabsOfDecks) {
  constexpr const char* kNames[] = {kName, "Defenders of Dune", "The Knights of Brinehold"};
  constexpr float kEdge = 21;  // the lower edge of the tab's plate
  Game game;
  game.arrange([&](GameWorld& world) {
    for (size_t deck = 0; deck < std::size(kNames); ++deck)
      world.role().decks.decks[deck].name = kNames[deck];
  });
  game.open(LayerId::EditPlayerDeck);
  for (const char* name : kNames) {
    const Node* label = game.stage.find(name);
    ASSERT_NE(label, nullptr) << name;
    EXPECT_GT(label->boundingBox().y, kEdge) << name;
  }
}

constexpr const char* kTitle = "Lantern festival: gifts for all wardens of the sea";
constexpr const char* kText =
    "Ten cards for the price of nine, on every day of the festival from 12 to 14 and from 18 to "
    "21, and one of them is of rank S or better.";

/// Gives everything that the server names and describes a long name and a long description.
void lengthenOffers(GameWorld& world) {
  for (auto& [type, event] : world.state<TimedEvents>().events) {
    event.title = kTitle;
    for (EventRewardInfo& step : event.rewardInfos) step.require = kTitle;
    for (EventExchangeOffer& offer : event.exchangeInfos) offer.title = kTitle;
  }
  for (ActivityInfo& activity : world.player.settings.activities) {
    activity.name = kTitle;
    activity.text = kText;
  }
  for (ShopInfo& offer : world.player.settings.shop.infos) {
    offer.name = kTitle;
    offer.description = kText;
  }
}

/// Expects that no visible text covers a part of another.
void expectApart(Game& game) {
  constexpr float kMargin = 3;  // above and below the letters of a line
  const std::vector<Label*> labels = game.all<Label>();
  for (const Label* one : labels)
    for (const Label* other : labels) {
      if (one <= other || one->text().empty() || other->text().empty()) continue;
      const Rect shared =
          one->worldBox().intersection(one->clipBox()).intersection(other->worldBox());
      EXPECT_FALSE(shared.width > kMargin && shared.height > kMargin)
          << one->text() << " lies on " << other->text();
    }
}

TEST(LongTexts, OfEventsAndOffersStayApart) {
  Game game;
  game.setTime(2, 19);
  game.arrange(lengthenOffers);
  for (const int layer : {LayerId::Activity, LayerId::BuyCard}) {
    game.open(layer);
    expectApart(game);
  }
  game.openPage(HubPage::Festival);
  expectApart(game);
}

TEST(LongTexts, OfRulesStayInTheirFrame) {
  constexpr float kLowerEdge = 630;
  Game game;
  Installed<SmashManager> event(SmashManager::instance());
  event->config->desc = kText;
  game.open(LayerId::SmashRankRule);
  const Node* rules = game.stage.find(kText);
  ASSERT_NE(rules, nullptr);
  for (const Node* line : rules->children())
    EXPECT_GE(line->worldBox().y, kLowerEdge) << line->text();
}

}  // namespace
}  // namespace kelvara

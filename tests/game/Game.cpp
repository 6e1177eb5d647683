#include "tests/game/Game.h"

#include <algorithm>
#include <set>

#include "app/StartBGLayer.h"
#include "base/Lookup.h"
#include "config/RewardManager.h"
#include "config/SpecialLevelShow.h"
#include "engine/Sprite.h"
#include "engine/Textures.h"
#include "screens/Openers.h"
#include "server/answers/RewardAnswers.h"

namespace kelvara {

namespace {

constexpr float kPopupMoves = 0.25f;  // seconds

/// All screens but the first, which the scene would otherwise enter by itself.
std::span<const ScreenRow> screensAfterLogin() { return gameScreens().subspan(1); }

void collect(Node* node, std::vector<Node*>& nodes) {
  if (!node->isVisible()) return;
  nodes.push_back(node);
  // A test that counts the cards or badges of a screen doesn't mean those of the frames around it.
  if (dynamic_cast<FrameLayer*>(node) && !dynamic_cast<StartBGLayer*>(node)) return;
  for (Node* child : node->children()) collect(child, nodes);
}

bool isComplaint(const std::string& line) {
  return std::ranges::any_of(std::array{": no such ", ": no animation", ": no armature", ", line ",
                                        "does not fit", "is broken", "is not added"},
                             [&](const char* words) { return line.find(words) != line.npos; });
}

}  // namespace

Game::Game(Player who, Stage::Pictures pictures)
    : GameStage(pictures, screensAfterLogin(), gameFrames()) {
  files.log->lines.clear();
  client->server = {.id = 1, .name = "Harbour", .url = server.url()};
  arrange([who](GameWorld& world) {
    if (who == Veteran) return;
    world.role() = world.newcomer;
    world.base().firstBattle = world.base().tutorialProgress = 1;
  });
}

Game::~Game() {
  for (const std::string& line : std::set(files.log->lines.begin(), files.log->lines.end())) {
    const auto names = [&](const std::string& name) { return line.find(name) != line.npos; };
    if (isComplaint(line) && std::ranges::none_of(mayMiss_, names)) ADD_FAILURE() << line;
  }
  // The screens must leave while everything that they may call on exit still exists.
  web->reset();
  stage.director().runScene(Scene::create());
  stage.frame();
}

void Game::arrange(const std::function<void(GameWorld&)>& change) {
  server.with(change);
  logIn();
}

void Game::logIn() {
  const MessageReturnLogin reply = server.with([](GameWorld& world) {
    regenerate(world);
    countLogin(world);
    world.player.serverTime = world.now();
    return world.player;
  });
  player->setServerTime(reply.serverTime);
  player->role = reply.role;
  player->notices.deckSlotsSeen = reply.role.base.openSlots();
  player->login.accountId = reply.accountId;
  player->login.loginValue = reply.loginValue;
  player->shop.shopItems = reply.settings.shop.infos;
  player->shop.shopDiscounts = reply.settings.shop.discounts;
  SpecialLevelShow::instance().activities = reply.settings.activities;
  SpecialLevelShow::instance().slotShop = reply.settings.slotShop;
  SpecialLevelShow::instance().exchangeShop = reply.settings.exchangeShop;
  // No banners for what was unlocked before the test began.
  RewardManager::instance().getAllUnlockedReward(player->role, guild->guild,
                                                 client->announcedRewards);
}

void Game::setTime(int weekday, int hour, int minute) {
  const DateTime start(startTime());
  stage.clock().now = start.addDays(weekday - start.getDayOfWeek())
                          .addHours(hour - start.hour)
                          .addMinutes(minute - start.minute)
                          .getTime_t();
}

void Game::open(int layer, const ScreenParam& param) {
  // The scene would silently ignore an unknown screen.
  ASSERT_TRUE(findBy(gameScreens(), &ScreenRow::id, layer))
      << "screen " << layer << " has no row in screens/Screens.cpp";
  UICommon::enterLayer(this->layer(), layer, param);
  settle();
}

void Game::openPage(int page) {
  openers::setEventPage(page);
  open(LayerId::WorkdayEvent);
}

void Game::tap(const std::string& text) {
  look();
  EXPECT_TRUE(stage.tap(text)) << '"' << text << "\" can't be tapped; the screen shows "
                               << testing::PrintToString(texts());
  settle();
}

void Game::tap(const Node* node) {
  look();
  EXPECT_TRUE(stage.tap(node)) << "the node is missing, hidden or out of view";
  settle();
}

void Game::tap(float x, float y) {
  const Point at = stage.director().runningScene()->toWorld({x, y});
  look();
  stage.tap(at.x, at.y);
  settle();
}

void Game::tapInRow(const std::string& rowText, const std::string& text) {
  for (Node* row = stage.find(rowText); row && !dynamic_cast<ScrollView*>(row);
       row = row->parent()) {
    if (row->parent() && dynamic_cast<ScrollView*>(row->parent())) break;  // holds all rows
    if (Node* target = stage.find(text, row)) return tap(target);
  }
  ADD_FAILURE() << "no \"" << text << "\" beside \"" << rowText << "\" in "
                << testing::PrintToString(texts());
}

void Game::answerBox(const std::string& text, const char* key) {
  ASSERT_TRUE(runUntil([&] { return shows(text); }, 2))
      << '"' << text << "\" never appears; the screen shows " << testing::PrintToString(texts());
  EXPECT_TRUE(answer(text, key)) << text;
  settle();
}

void Game::settle() {
  const auto rests = [this] {
    const LoginScene* running = LoginScene::getLoginScene();
    return !http->isDelivering() && !(running && running->isSwitching());
  };
  do {
    ASSERT_TRUE(runUntil(rests)) << "a reply or a change of screen is still pending";
    stage.run(kPopupMoves);
  } while (!rests());
}

bool Game::runUntil(const std::function<bool()>& condition, float seconds) {
  for (; !condition(); seconds -= Director::kFrameInterval) {
    if (seconds < 0) return false;
    stage.frame();
  }
  return true;
}

std::vector<Node*> Game::nodes() {
  std::vector<Node*> shown;
  collect(stage.director().runningScene(), shown);
  return shown;
}

std::vector<std::string> Game::texts() {
  std::vector<std::string> shown;
  for (Node* node : nodes())
    if (!node->text().empty()) shown.push_back(node->text());
  return shown;
}

std::vector<Sprite*> Game::sprites(const std::string& file) {
  const RetainRef<Texture> texture = TextureCache::instance().load(file);
  std::vector<Sprite*> found = all<Sprite>();
  std::erase_if(found,
                [&](const Sprite* sprite) { return !texture || sprite->texture() != texture; });
  return found;
}

Role Game::serverRole() {
  return server.with([](GameWorld& world) { return world.role(); });
}

}  // namespace kelvara

// A player who acts at random, on a bad connection. RANDOM_PLAY="seed actions" makes the test play
// longer and list what it never reached; with a third word it prints each action before it acts.

#include <fmt/ranges.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <random>
#include <set>
#include <sstream>
#include <typeinfo>

#include "config/Tables.h"
#include "engine/Control.h"
#include "engine/ScrollView.h"
#include "model/RoleChanges.h"
#include "net/messages/All.h"
#include "screens/Openers.h"
#include "screens/deck/EditPlayerDeckLayer.h"
#include "server/Guilds.h"
#include "tests/app/Launch.h"
#include "tests/game/Agreement.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Tour.h"
#include "ui/kit/PopupLayer.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UIUtil.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/DetailPopup.h"
#include "ui/widgets/IconGridPopup.h"

namespace kelvara {
namespace {

constexpr int kActionsOfASitting = 500;  // then a new game begins, with a new player
constexpr int kActionsOfAnOuting = 100;  // then the player must find the way home

/// What lasts from one sitting to the next.
struct Experience {
  std::map<std::string, int> tries;  // by what was touched
  std::set<int> screens, requests;
  int actions = 0, agreements = 0, newcomers = 0;
  bool tells = false;
};

template <int32_t floor>
void climbRog(GameWorld& world) {
  lendDeck(world.role());
  world.role().rog.floor = world.role().rog.progress = floor;
}

/// What a veteran may have achieved, but random play wouldn't within one sitting.
constexpr void (*kFortunes[])(GameWorld&) = {
    makeMighty,
    [](GameWorld& world) {  // second copies to compose, and enough pieces for more
      for (int32_t id = 1; id <= 36; ++id) {
        Card twin = makeCard(id, 1, 1);
        twin.uid = newUid(world);
        addCard(world.role(), twin);
        addItem(world.role().cardPieces, {id, 100});
      }
    },
    [](GameWorld& world) {  // cards that take runes, skins and a chosen inscription
      for (auto& [uid, card] : world.role().cards) {
        card.makeInfo(card.id, 60, tables().getCardConfig(card.id)->maxStar);
        card.evolve = 7;
        card.lucky = card.id % 2 * 10'000;
      }
      for (int32_t id = 1; id <= 6; ++id) addItem(world.role().skins, {id, 1});
      world.base().deckCost = 200;
    },
    [](GameWorld& world) {  // levels and floors that are cleared without a fight
      for (auto& [id, level] : world.role().levelProgress) level.cleared = {1, 1, 1};
      world.base().towerTopFloor = world.role().smash.progress = 12;
    },
    [](GameWorld& world) {  // campaigns that are over until they are reset
      for (const int32_t id : {1101, 1103, 1105})
        putRecord(world.role().campaignProgress, {.id = id, .nextFloor = 99, .time = world.now()});
    },
    climbRog<5>,   // where one card is chosen
    climbRog<16>,  // an inscription, after a fee
    [](GameWorld& world) { world.role().entireCompete.decks.fill(world.role().decks.decks[0]); },
    [](GameWorld& world) { world.player.settings.slotShop.maxmoneycount = 1; },
    [](GameWorld& world) { world.base().ap = 2000; },
};

/// Where the player may be put: the pages of the hub, and screens that open without a parameter.
std::vector<Stop> entrances() {
  std::vector<Stop> stops;
  for (const Stop& stop : tourStops())
    if (stop.page != HubPage::None && !stop.subscreen) stops.push_back(stop);
  for (const int layer :
       {LayerId::Main, LayerId::Menu, LayerId::Tower, LayerId::Compete, LayerId::VipLevel,
        LayerId::Smash, LayerId::EntireCompete, LayerId::CardPieceView, LayerId::CardCompose,
        LayerId::InscriptionBless, LayerId::Invite})
    stops.push_back({.layer = layer});
  // These are chosen more often, since much lies behind them.
  for (const int layer : {LayerId::StoryMap, LayerId::Rog, LayerId::GuildOpen, LayerId::CardView,
                          LayerId::RuneEnchant})
    stops.insert(stops.end(), 3, {.layer = layer});
  return stops;
}

/// The device that is played on. Scenes are scaled when their shape isn't that of its screen.
class Device {
 public:
  explicit Device(Size screen) {
    Director::instance().setFrameSize(screen);
    UIUtil::_init = false;
    UIUtil::lazyInit();
  }
  ~Device() { UIUtil::_init = false; }
  /// Where a point of the scene lies on this device.
  static Point at(Point place) { return kCentre + (place - kCentre) * UIUtil::_sceneScale; }
};
/// Each sitting uses the next one: a tablet, a tall phone, and others of the game's own shape.
constexpr Size kDevices[] = {{1536, 2048}, {640, 960}, {1080, 2400}, {640, 960}};

class RandomPlayer : public Launch {
 public:
  RandomPlayer(unsigned seed, Experience& experience, bool isNewcomer, Size screen)
      : device_(screen), dice_(seed), experience_(experience), isNewcomer_(isNewcomer) {
    setTime(1 + below(6), below(24));
    isNewcomer_ ? arriveAsNewcomer() : returnAsVeteran();
  }

  ~RandomPlayer() {
    for (const int id : requestIds()) experience_.requests.insert(id);
  }

  /// The game may end by the player's wish, or by the server's.
  bool hasEnded() { return stage.director().hasEnded(); }

  void act() {
    static constexpr Habit kHabits[] = {
        {"tap", 800, &RandomPlayer::tapSomething},
        {"tap anywhere", 30, &RandomPlayer::tapAnywhere},
        {"long press", 25, &RandomPlayer::pressLong},
        {"drag", 70, &RandomPlayer::dragSomething},
        {"wait", 30, &RandomPlayer::idle},
        {"back key", 4, &RandomPlayer::pressBack},
        {"background", 6, &RandomPlayer::lookAway},
        {"days pass", 2, &RandomPlayer::stayAway},
        {"spoilt reply", 6, &RandomPlayer::spoilReply},
        {"refusal", 6, &RandomPlayer::refuse},
        {"late reply", 6, &RandomPlayer::holdReplies},
        {"logout", 2, &RandomPlayer::logOut},
    };
    ++experience_.actions;
    if (lateFor_ > 0 && --lateFor_ == 0) http->setHeld(false);
    if (screen() <= LayerId::Login) return logInAgain();
    if (screen() == LayerId::Main && !isNewcomer_ && below(5) == 0 && isSettled() &&
        leadsTo(kShop, LayerId::BuyCard))
      return setOut();
    if (stage.director().textInput() && below(2)) typeSomething();
    const Habit& habit = kHabits[choose(kHabits, &Habit::weight)];
    tell(habit.name);
    (this->*habit.run)();
    // Sometimes the next touch comes in the middle of what this one began.
    pass(below(5) == 0 ? kSlowFrame : screen() == LayerId::Battle ? 2 : 0.5f);
  }

  /// Whether Home, BACK and answers alone lead home on a good connection. The main screen counts
  /// only when nothing covers it: its buttons must lead to the shop and back.
  bool findsHome() {
    constexpr int kPatience = 200;  // enough for all of a newcomer's lessons
    http->setHeld(false);
    server.failNext(GameServer::Fault::None);
    server.refuseNext(0);
    for (int step = 0; step < kPatience && !hasEnded(); ++step) {
      if (screen() <= LayerId::Login) {
        logInAgain();
        continue;
      }
      const bool isFree = stage.shows(TextStrings::getTitle("tlt_shouye")) && all<Popup>().empty();
      if (isFree && leadsTo(kHome, LayerId::Main) && leadsTo(kShop, LayerId::BuyCard) &&
          leadsTo(kHome, LayerId::Main))
        return true;
      clearTheWay(step % 3 == 2);
      if (screen() == LayerId::Battle) pass(2);
    }
    return hasEnded();
  }

  /// Goes to a place that random taps would seldom reach. Nothing may cover the current screen.
  void setOut() {
    if (hasEnded() || isNewcomer_) return;
    const std::vector<Stop> stops = entrances();
    const Stop& stop = stops[below(stops.size())];
    if (stop.page != HubPage::None) openers::setEventPage(stop.page);
    UICommon::enterLayer(LayerId::Main, stop.layer);
    pass(1);
  }

  /// Client and server must agree after every action that leaves nothing pending, even on a bad
  /// connection: a lost request is sent again, or the player logs in again. Only a refusal without
  /// a reason may leave the client behind.
  void compareRoles() {
    if (hasDisagreed_ || !isSettled()) return;
    const std::vector<std::string> differences = disagreements(*this);
    if (differences.empty()) {
      ++experience_.agreements;
      if (excusedAt_ && server.received().size() > *excusedAt_) excusedAt_.reset();
    } else if (!excusedAt_) {
      hasDisagreed_ = true;
      const std::vector<int> ids = requestIds();
      ADD_FAILURE() << fmt::format(
          "client and server differ after action {} on screen {} and the requests {}:\n{}",
          experience_.actions, screen(),
          fmt::join(ids.end() - std::min<size_t>(ids.size(), 20), ids.end(), " "),
          fmt::join(differences, "\n"));
    }
  }

  /// After a change of screen, no popup of an earlier visit may be left, and no list with rows may
  /// look empty.
  void lookAround() {
    const bool hasArrived = std::exchange(lastScreen_, screen()) != screen();
    if (!isSettled()) return;
    for (Node* node : nodes())
      if (dynamic_cast<Popup*>(node) && !popups_.insert(node).second && hasArrived)
        ADD_FAILURE() << typeid(*node).name() << " is still open on screen " << screen();
    for (const CellList* list : all<CellList>())
      if (hasArrived && isBlank(*list))
        ADD_FAILURE() << typeid(*list).name() << " shows no rows on screen " << screen();
  }

  int screen() { return LoginScene::getLoginScene() ? layer() : LayerId::None; }

 private:
  struct Habit {
    const char* name;
    double weight;
    void (RandomPlayer::*run)();
  };
  struct Target {
    Rect box;
    std::string name;
    double weight;
    bool inFrame;
  };

  static constexpr float kSlowFrame = 0.1f;  // seconds; few frames make an action cheap

  const Device device_;
  const Point kHome = device_.at({64, 50}), kShop = device_.at({576, 50}),
              kEnter = device_.at({320, 88}), kBeside = device_.at({320, 915}),
              kFirstSlot = device_.at({128, 570}), kFilter = device_.at({570, 790});

  void arriveAsNewcomer() {
    signUp();
    setQuickPassword("sesame");
  }

  void returnAsVeteran() {
    const auto type = static_cast<BattleType::Code>(below(BattleType::Rog + 1));
    const bool fightsForGuild = type >= BattleType::GuildBoss && type <= BattleType::GuildInstance;
    server.with([&](GameWorld& world) {
      world.player.globalRanking = 1;
      for (const auto fortune : kFortunes)
        if (below(2)) fortune(world);
      if (fightsForGuild || below(4) == 0) return;
      below(3) ? joinGuild(world, below(2) ? Guild::Member : Guild::Chairman)
               : foundGuild(world, "Larks", 1);
    });
    rememberVeteran();
    start();
    if (!findsHome()) return;
    // Random play seldom meets all conditions of a mode, so many sittings begin in a battle.
    if (below(2) || type == BattleType::Campaign) return setOut();
    readyForBattle(*this, type);
    startBattle(type);
  }

  std::vector<int> requestIds() {
    std::vector<int> ids;
    for (const std::string& bytes : server.received()) {
      SocketPackageIn package(bytes);
      if (const auto header = parseRequestHeader(package)) ids.push_back(header->typeId);
    }
    return ids;
  }

  /// The server is ahead until a reply has come, a battle has ended, its rewards have been shown,
  /// and the question whether to send again is answered.
  bool isSettled() {
    return !hasEnded() && screen() > LayerId::Battle && !scene().isSwitching() && !web->isBusy() &&
           lateFor_ == 0 && !http->isDelivering() && !scene().overlays().rewards->parent() &&
           all<UIMessage>().empty();
  }

  static bool isBlank(const CellList& list) {
    for (int index = 0; index < list.count(); ++index)
      if (const Node* cell = list.cell(index); cell && cell->isShown()) return false;
    return list.count() > 0;
  }

  /// The tutorial's step, with its target where that lies on this device.
  std::optional<TutorialInfo> step() {
    if (!Launch::step()) return {};
    TutorialInfo here = *Launch::step();
    here.target = device_.at(here.target);
    return here;
  }

  /// Allows differences until the roles agree again after a later request.
  void excuseClient() { excusedAt_ = server.received().size(); }

  // --- Chance and time

  int below(size_t limit) { return static_cast<int>(dice_() % limit); }
  Point within(Rect box) {
    const auto part = [this] { return static_cast<float>(1 + below(99)) / 100; };
    return {box.x + box.width * part(), box.y + box.height * part()};
  }
  Point anywhere() { return {static_cast<float>(below(640)), static_cast<float>(below(960))}; }
  size_t choose(const auto& choices, auto weight) {
    std::vector<double> weights;
    for (const auto& choice : choices) weights.push_back(choice.*weight);
    return std::discrete_distribution<size_t>(weights.begin(), weights.end())(dice_);
  }

  void pass(float seconds) {
    for (; seconds > 0.001f && !hasEnded(); seconds -= kSlowFrame) {
      if (++frames_ % 10 == 0) passTime(1);
      stage.director().frame(std::min(seconds, kSlowFrame));
      experience_.screens.insert(screen());
    }
  }

  void tell(std::string_view what) {
    if (experience_.tells)
      fmt::print(stderr, "{} on {}: {}\n", experience_.actions, screen(), what);
  }

  // --- What can be touched

  /// Controls and lists take touches; what a list shows is tapped by its texts.
  void collect(Node* node, bool inList, bool inFrame, std::vector<Target>& targets) {
    if (!node->isVisible()) return;
    inFrame |= dynamic_cast<FrameLayer*>(node) != nullptr;
    const auto* control = dynamic_cast<Control*>(node);
    if (control ? control->isEnabled() : node->isTouchEnabled() || (inList && hasText(node))) {
      const Rect box = visiblePart(node);
      if (box.width > 0 && box.height > 0) {
        // A frame's buttons are the same on every screen.
        std::string name = fmt::format("{} {} at {:.0f},{:.0f}", inFrame ? -1 : screen(),
                                       typeid(*node).name(), box.x / 20, box.y / 60);
        const bool leaves = control && stage.find(str("BACK"), node);
        const double weight = (leaves    ? 0.1
                               : control ? 1
                                         : 0.3) /
                              std::sqrt(1 + experience_.tries[name]);
        targets.push_back({box, std::move(name), weight, inFrame});
      }
    }
    inList = !control && (inList || dynamic_cast<ScrollView*>(node));
    for (Node* child : node->children()) collect(child, inList, inFrame, targets);
  }
  static bool hasText(const Node* node) { return !node->text().empty(); }
  static Rect visiblePart(const Node* node) {
    return node->worldBox().intersection(node->clipBox()).intersection({0, 0, 640, 960});
  }

  /// Prefers what was tried less often. Every third time it chooses among the foremost, where
  /// popups have their buttons.
  Point somewhereTouchable(bool inFrame = false) {
    constexpr int kForemost = 4;
    std::vector<Target> targets;
    collect(stage.director().runningScene(), false, false, targets);
    if (inFrame) std::erase_if(targets, [](const Target& target) { return !target.inFrame; });
    if (targets.empty()) return anywhere();
    if (std::ssize(targets) > kForemost && below(3) == 0)
      targets.erase(targets.begin(), targets.end() - kForemost);
    const Target& target = targets[choose(targets, &Target::weight)];
    ++experience_.tries[target.name];
    tell(target.name);
    return within(target.box);
  }

  void touch(Point at, float seconds) {
    stage.director().touches().began(at);
    pass(seconds);
    stage.director().touches().ended(at);
  }
  float moment() { return 0.05f + static_cast<float>(below(101)) / 1000; }

  /// Taps as people do: briefly, and often once or twice more before they can have seen the effect,
  /// at the same place or in the frames.
  void tap(Point at) {
    touch(at, moment());
    while (below(3) == 0) {
      pass(0.1f + static_cast<float>(below(51)) / 100);
      if (hasEnded()) return;
      touch(below(3) ? at : somewhereTouchable(true), moment());
    }
  }
  bool tap(const char* key) {
    const Node* text = stage.find(str(key));
    if (text) tap(within(visiblePart(text)));
    return text != nullptr;
  }

  // --- The way home

  bool leadsTo(Point button, int destination) {
    if (hasEnded() || screen() == LayerId::Battle) return false;
    touch(button, moment());
    pass(1);
    return screen() == destination;
  }

  /// Answers a question, does what the guide or a battle asks for, or closes what is foremost: by
  /// its button, or with `beside` by a tap beside it.
  void clearTheWay(bool beside) {
    static constexpr const char* kWaysOut[] = {"BACK",          "CANCEL",        "CARD_CLOSE",
                                               "COMMON_CLOSE",  "COMMON_RETURN", "SKIP_ANIM",
                                               "SKIP_STRATEGY", "AUTO_BATTLE"};
    if (hasEnded() || screen() <= LayerId::Login) return;
    if (const auto boxes = all<MessageLayer>(); !boxes.empty()) {
      if (stage.shows(str("CURRENT_DECK_EMPTY"))) return fillDeck();
      const bool confirms = !stage.shows(str("EXIT_GAME")) && below(2);
      return press(stage.find(str(confirms ? "CONFIRM" : "CANCEL"), boxes.back()));
    }
    if (step()) return press(step()->target);
    const auto tips = sprites("UI/Common/img_clsTip.png");  // "Tap here to close"
    if (!tips.empty()) return press(tips.back());
    const Node* way = nullptr;
    for (const Node* node : nodes()) {
      const auto says = [node](const char* key) { return node->text() == str(key); };
      if (dynamic_cast<const Popup*>(node))
        way = nullptr;  // what was found before lies below it
      else if (std::ranges::any_of(kWaysOut, says) || (!way && says("CONFIRM")))
        way = node;
    }
    press(beside ? nullptr : way);
  }
  /// Without a button, taps beside everything.
  void press(const Node* button) {
    tell(button ? "press " + button->text() : "press nothing");
    press(button ? within(visiblePart(button)) : kBeside);
  }
  void press(Point at) {
    touch(at, moment());
    pass(0.5f);
  }
  /// When the current deck is empty: uses the deck that is shown, or puts a card into it.
  void fillDeck() {
    press(nullptr);
    press(stage.find(str("USE_CUR_DECK")));
    press(kFirstSlot);
    press(kFilter);
    press(stage.find(str("SORT_WORD_ALL")));
    if (const auto cards = all<CardSprite>(); !cards.empty()) press(cards.back());
    press(stage.find(str("INTO_DECK")));
  }

  // --- Habits

  void tapSomething() {
    if (hasEnded()) return;
    if (stage.shows(str("EXIT_GAME")) && tap("CANCEL")) return;
    if (below(3) == 0 && tap("CONFIRM")) return;
    if (screen() > LayerId::Login && step() && below(3)) {
      tell(step()->text);
      return tap(step()->target);
    }
    // Otherwise a run would hardly ever go on: most buttons of this screen undo it.
    if (screen() == LayerId::Rog && below(3) == 0 && tap("FIGHT")) return;
    if (screen() == LayerId::Battle && below(4) == 0 && tap("AUTO_BATTLE")) return;
    tap(below(20) == 0 ? anywhere() : somewhereTouchable());
  }
  void tapAnywhere() { tap(anywhere()); }
  void pressLong() { touch(somewhereTouchable(), 1.2f); }
  void dragSomething() {
    const Point from = somewhereTouchable();
    Point to = anywhere();
    if (below(2)) to.x = from.x;
    TouchDispatcher& touches = stage.director().touches();
    touches.began(from);
    for (const float part : {0.1f, 0.5f, 1.0f}) {
      touches.moved({std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part)});
      pass(kSlowFrame);
    }
    below(10) == 0 ? touches.cancelled() : touches.ended(to);
    pass(0.3f);  // until a list has come back from beyond its edge
  }
  void typeSomething() {
    static constexpr const char* kTexts[] = {"Robin\n",
                                             "7\n",
                                             "99999999999\n",
                                             "-1\n",
                                             "\b\b\b\b\b\b\b\b\n",
                                             "星の旅人",
                                             "{} %s <b>\n",
                                             " \n",
                                             "a name that is far too long for its field\n"};
    tell("typing");
    stage.type(kTexts[below(std::size(kTexts))]);
  }
  void idle() { pass(3); }
  void pressBack() { stage.back(); }
  void away(int seconds) {
    stage.director().enterBackground();
    passTime(seconds);
    stage.director().enterForeground();
  }
  void lookAway() { away(below(600)); }
  void stayAway() { away(below(3 * 24 * 3600)); }
  void spoilReply() {
    using enum GameServer::Fault;
    server.failNext(std::array{Dropped, Status500, Garbage, WrongClass}[below(4)]);
  }
  /// Never for lack of money in the tutorial: that would lead newcomers to the recharge screen.
  void refuse() {
    constexpr int kFirst = 6, kNoMoney = "E_NOT_ENOUGH_MONEY"_code;
    refuseWith(isNewcomer_ ? kFirst + below(40) : below(2) ? kNoMoney : kFirst + below(100));
  }
  void refuseWith(int code) {
    server.refuseNext(code);
    excuseClient();
  }
  void holdReplies() {
    http->setHeld(true);
    lateFor_ = 2 + below(12);
  }
  void logOut() { below(2) ? refuseWith("E_UNLOGIN"_code) : handOver(); }
  /// Somebody else registers on this device.
  void handOver() {
    http->setHeld(false);
    lateFor_ = 0;
    server.failNext(GameServer::Fault::None);
    server.refuseNext(0);
    Launch::logOut();
    Game::tap(client->account.name);
    Game::tap(str("REGISTER"));
    const int number = ++experience_.newcomers;
    registerPlayer(fmt::format("wren{}", number), fmt::format("Robin{}", number));
    setQuickPassword("sesame");
    isNewcomer_ = true;
  }

  /// One step of the login: closes a message box or the news, or else taps the button.
  void logInAgain() {
    tell("login");
    server.refuseNext(0);  // the refusal was meant for a player in the game
    if (stage.shows(str("EXIT_GAME")))
      tap("CANCEL");
    else if (!tap("CONFIRM") && !tap("COMMON_CLOSE"))
      tap(kEnter);
    pass(1);
  }

  std::mt19937 dice_;
  Experience& experience_;
  bool isNewcomer_;
  int frames_ = 0;
  int lateFor_ = 0;                  // for how many more actions replies are held back
  std::optional<size_t> excusedAt_;  // the number of requests received by then
  bool hasDisagreed_ = false;
  int lastScreen_ = LayerId::None;
  std::set<RetainRef<Node>> popups_;  // all that were seen so far
};

template <class... Requests>
void printUnreached(const Experience& experience, Types<Requests...>) {
  fmt::print("{} actions, {} comparisons of the roles\nscreens never reached:", experience.actions,
             experience.agreements);
  for (const ScreenRow& row : gameScreens())
    if (!experience.screens.contains(row.id)) fmt::print(" {}", row.id);
  fmt::print("\nrequests never sent:");
  for (const int id : std::set{Requests::typeId...})
    if (!experience.requests.contains(id)) fmt::print(" {}", id);
  fmt::print("\n");
}

TEST(RandomPlay, BreaksNothingAndAlwaysFindsHome) {
  unsigned seed = 4;
  int actions = 1500;
  std::string tells;
  const char* setting = std::getenv("RANDOM_PLAY");
  if (setting) std::istringstream(setting) >> seed >> actions >> tells;

  Experience experience{.tells = !tells.empty()};
  std::mt19937 seeds(seed);
  for (int sitting = 0; experience.actions < actions; ++sitting) {
    RandomPlayer game(static_cast<unsigned>(seeds()), experience, sitting % 8 == 1,
                      kDevices[sitting % std::size(kDevices)]);
    for (int done = 1; done <= kActionsOfASitting && !game.hasEnded(); ++done) {
      game.act();
      game.compareRoles();
      game.lookAround();
      if (done % kActionsOfAnOuting != 0) continue;
      if (!game.findsHome()) {
        ADD_FAILURE() << fmt::format("no way home after action {} from screen {}, which shows {}",
                                     experience.actions, game.screen(),
                                     fmt::join(game.texts(), " | "));
        break;
      }
      game.setOut();
    }
  }
  EXPECT_GT(experience.agreements, actions / 5) << "the roles are hardly ever compared";
  if (setting) printUnreached(experience, AllMessages{});
}

}  // namespace
}  // namespace kelvara

// Somebody who plays without a plan, on a bad line. RANDOM_PLAY="seed actions" makes him play
// longer and tell what he never reached; with a third word he names each action before he does it.

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <random>
#include <set>
#include <sstream>
#include <typeinfo>

#include "engine/Control.h"
#include "engine/ScrollView.h"
#include "net/messages/All.h"
#include "server/Guilds.h"
#include "tests/app/Launch.h"
#include "tests/game/ReadyForBattle.h"
#include "ui/scene/StartBattle.h"

namespace kelvara {
namespace {

constexpr int kActionsOfASitting = 500;  // then the veteran is as rich again as he was
constexpr int kActionsOfAnOuting = 125;  // then he must find his way home

/// What lasts from one sitting to the next.
struct Experience {
  std::map<std::string, int> tries;  // by what was touched
  std::set<int> screens, requests;
  int actions = 0;
  bool tells = false;
};

class RandomPlayer : public Launch {
 public:
  RandomPlayer(unsigned seed, Experience& experience) : dice_(seed), experience_(experience) {
    setTime(1 + below(6), below(24));
    const auto type = static_cast<BattleType::Code>(below(BattleType::Rog + 1));
    const bool fightsForGuild = type >= BattleType::GuildBoss && type <= BattleType::GuildInstance;
    server.with([&](GameWorld& world) {
      world.player.globalRanking = 1;
      if (below(2)) makeMighty(world);
      if (below(3) && !fightsForGuild) joinGuild(world, below(2) ? Guild::Member : Guild::Chairman);
    });
    rememberVeteran();
    start();
    // Chance seldom meets all that a mode asks for, so most sittings begin in one of its battles.
    if (below(4) == 0 || type == BattleType::Campaign || !findsHome()) return;
    readyForBattle(*this, type);
    startBattle(type);
  }

  ~RandomPlayer() { noteRequests(); }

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
        {"logout", 1, &RandomPlayer::logOut},
    };
    ++experience_.actions;
    if (lateFor_ > 0 && --lateFor_ == 0) http->setHeld(false);
    if (screen() <= LayerId::Login) return logInAgain();
    if (stage.director().textInput() && below(2)) typeSomething();
    const Habit& habit = kHabits[choose(kHabits, &Habit::weight)];
    tell(habit.name);
    (this->*habit.run)();
    // Sometimes the next touch comes in the middle of what this one began.
    pass(below(5) == 0 ? kSlowFrame : screen() == LayerId::Battle ? 2 : 0.5f);
  }

  /// On a good line. The main screen counts only when nothing covers it: its buttons lead to the
  /// shop and back.
  bool findsHome() {
    constexpr int kPatience = 150, kLongestTry = 30;
    http->setHeld(false);
    server.failNext(GameServer::Fault::None);
    server.refuseNext(0);
    for (int step = 0; step < kPatience && !hasEnded(); ++step) {
      if (screen() <= LayerId::Login) {
        logInAgain();
        continue;
      }
      if (leadsTo(kHome, LayerId::Main) && leadsTo(kShop, LayerId::BuyCard) &&
          leadsTo(kHome, LayerId::Main))
        return true;
      for (int tap = 0; tap <= std::min(step, kLongestTry) && screen() > LayerId::Login; ++tap) {
        // Who has emptied his deck is let go nowhere else before he has filled it.
        step % 4 == 3 && tap == 1 ? touch(kDecks) : tapSomething();
        pass(screen() == LayerId::Battle ? 3 : 0.5f);
      }
    }
    return hasEnded();
  }

  /// From the main screen to where few would stray by chance.
  void setOut() {
    static constexpr int kEntrances[] = {
        LayerId::Main,     LayerId::StoryMap,      LayerId::StoryMap,     LayerId::Tower,
        LayerId::Compete,  LayerId::VipLevel,      LayerId::Rog,          LayerId::Smash,
        LayerId::CardView, LayerId::EntireCompete, LayerId::WorkdayEvent, LayerId::WorkdayEvent,
        LayerId::Menu,     LayerId::GuildOpen,     LayerId::GuildOpen,    LayerId::WorkdayEvent};
    if (hasEnded()) return;
    UICommon::enterLayer(LayerId::Main, kEntrances[below(std::size(kEntrances))]);
    pass(1);
  }

  /// The server keeps only the latest.
  void noteRequests() {
    for (const std::string& bytes : server.received()) {
      SocketPackageIn package(bytes);
      if (const auto header = parseRequestHeader(package))
        experience_.requests.insert(header->typeId);
    }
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
  };

  static constexpr float kSlowFrame = 0.1f;  // seconds; few frames make an action cheap
  static constexpr Point kHome{64, 50}, kDecks{192, 50}, kShop{576, 50}, kEnter{320, 88};

  // --- Chance and time

  int below(size_t limit) { return static_cast<int>(dice_() % limit); }
  Point within(Rect box) {
    const auto part = [this] { return static_cast<float>(20 + below(61)) / 100; };
    return {box.x + box.width * part(), box.y + box.height * part()};
  }
  Point anywhere() { return {static_cast<float>(below(640)), static_cast<float>(below(960))}; }
  size_t choose(const auto& choices, auto weight) {
    std::vector<double> weights;
    for (const auto& choice : choices) weights.push_back(choice.*weight);
    return std::discrete_distribution<size_t>(weights.begin(), weights.end())(dice_);
  }

  void pass(float seconds) {
    for (; seconds > kSlowFrame / 2 && !hasEnded(); seconds -= kSlowFrame) {
      if (++frames_ % 10 == 0) passTime(1);
      stage.director().frame(kSlowFrame);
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
      const Rect box =
          node->worldBox().intersection(node->clipBox()).intersection({0, 0, 640, 960});
      if (box.width > 0 && box.height > 0) {
        // A frame's buttons are the same on every screen, and lead away from it.
        std::string name = fmt::format("{} {} at {:.0f},{:.0f}", inFrame ? -1 : screen(),
                                       typeid(*node).name(), box.x / 20, box.y / 60);
        const bool leaves = inFrame || (control && stage.find(str("BACK"), node));
        const double weight = (leaves    ? 0.1
                               : control ? 1
                                         : 0.3) /
                              std::sqrt(1 + experience_.tries[name]);
        targets.push_back({box, std::move(name), weight});
      }
    }
    inList = !control && (inList || dynamic_cast<ScrollView*>(node));
    for (Node* child : node->children()) collect(child, inList, inFrame, targets);
  }
  static bool hasText(const Node* node) { return !node->text().empty(); }

  /// The less often it was tried the likelier; every third time it is among the foremost, where
  /// the buttons of popups are.
  Point somewhereTouchable() {
    constexpr int kForemost = 4;
    std::vector<Target> targets;
    collect(stage.director().runningScene(), false, false, targets);
    if (targets.empty()) return anywhere();
    if (std::ssize(targets) > kForemost && below(3) == 0)
      targets.erase(targets.begin(), targets.end() - kForemost);
    const Target& target = targets[choose(targets, &Target::weight)];
    ++experience_.tries[target.name];
    tell(target.name);
    return within(target.box);
  }

  void touch(Point at, float seconds = 0) {
    stage.director().touches().began(at);
    pass(seconds);
    stage.director().touches().ended(at);
  }

  bool leadsTo(Point button, int destination) {
    if (hasEnded() || screen() == LayerId::Battle) return false;
    touch(button);
    pass(1);
    return screen() == destination;
  }

  // --- Habits

  void tapSomething() {
    if (hasEnded()) return;
    if (stage.shows(str("EXIT_GAME")) && stage.tap(str("CANCEL"))) return;
    if (below(3) == 0 && stage.tap(str("CONFIRM"))) return;
    if (screen() == LayerId::Battle && below(4) == 0 && stage.tap(str("AUTO_BATTLE"))) return;
    touch(below(20) == 0 ? anywhere() : somewhereTouchable());
  }
  void tapAnywhere() { touch(anywhere()); }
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
  void refuse() { server.refuseNext(below(2) ? "E_NOT_ENOUGH_MONEY"_code : 6 + below(100)); }
  void holdReplies() {
    http->setHeld(true);
    lateFor_ = 2 + below(12);
  }
  void logOut() { server.refuseNext("E_UNLOGIN"_code); }

  /// One step of it: whatever box or news stands in the way, then the button.
  void logInAgain() {
    tell("login");
    if (stage.shows(str("EXIT_GAME")))
      stage.tap(str("CANCEL"));
    else if (!stage.tap(str("CONFIRM")) && !stage.tap(str("COMMON_CLOSE")))
      touch(kEnter);
    pass(1);
  }

  std::mt19937 dice_;
  Experience& experience_;
  int frames_ = 0;
  int lateFor_ = 0;  // actions
};

template <class... Requests>
void printUnreached(const Experience& experience, Types<Requests...>) {
  fmt::print("{} actions\nscreens never reached:", experience.actions);
  for (const ScreenRow& row : gameScreens())
    if (!experience.screens.contains(row.id)) fmt::print(" {}", row.id);
  fmt::print("\nrequests never sent:");
  for (const int id : std::set{Requests::typeId...})
    if (!experience.requests.contains(id)) fmt::print(" {}", id);
  fmt::print("\n");
  std::fflush(stdout);  // a long run may be broken off
}

TEST(RandomPlay, BreaksNothingAndAlwaysFindsHome) {
  unsigned seed = 1;
  int actions = 2000;
  std::string tells;
  const char* setting = std::getenv("RANDOM_PLAY");
  if (setting) std::istringstream(setting) >> seed >> actions >> tells;

  Experience experience{.tells = !tells.empty()};
  for (std::mt19937 seeds(seed); experience.actions < actions;) {
    RandomPlayer game(static_cast<unsigned>(seeds()), experience);
    for (int done = 1; done <= kActionsOfASitting && !game.hasEnded(); ++done) {
      game.act();
      if (done % kActionsOfAnOuting != 0) continue;
      game.noteRequests();
      if (!game.findsHome()) {
        ADD_FAILURE() << "stuck after action " << experience.actions << " on screen "
                      << game.screen() << " among " << testing::PrintToString(game.texts());
        break;
      }
      game.setOut();
    }
    if (setting) printUnreached(experience, AllMessages{});
  }
}

}  // namespace
}  // namespace kelvara

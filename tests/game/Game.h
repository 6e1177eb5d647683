#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <string>
#include <vector>

#include "base/Settings.h"
#include "model/Guild.h"
#include "server/GameServer.h"
#include "tests/game/GameStage.h"
#include "tests/game/LockstepHttp.h"
#include "tests/game/SoundLog.h"
#include "ui/kit/SoundManager.h"

namespace kelvara {

/// The game's real screens, none of them open yet, with a player logged in at the local server. The
/// test fails when the game asks for a text, picture, sound, element or answer that doesn't exist.
///
///   Game game;
///   game.open(LayerId::Mail);
///   game.tapInRow("Welcome to Kelvara", str("MAIL_BTN"));
///   EXPECT_TRUE(game.shows(str("MAIL_RECEIVE")));
class Game : public GameStage {
 public:
  /// The newcomer has a name and has fought the first battle; the veteran has unlocked everything.
  enum Player { Newcomer, Veteran };
  explicit Game(Player who = Veteran, Stage::Pictures pictures = Stage::Without);
  explicit Game(Stage::Pictures pictures) : Game(Veteran, pictures) {}
  ~Game();

  // --- Set-up

  /// Changes what the server holds, and logs in again so that the client holds the same.
  void arrange(const std::function<void(GameWorld&)>& change);
  /// Moves the clock of both sides to that hour of this week; Monday is 0, and the test begins
  /// on 1.
  void setTime(int weekday, int hour, int minute = 0);
  void passTime(int64_t seconds) { stage.clock().now += seconds; }
  /// Log lines that contain `name` don't fail the test.
  void expectMissing(std::string name) { mayMiss_.push_back(std::move(name)); }

  // --- What a player does. Each lets the game settle, and fails the test when it can't be done.

  void open(int layer, const ScreenParam& param = {});
  /// Opens the event hub on a `HubPage`.
  void openPage(int page);
  void tap(const std::string& text);
  void tap(const Node* node);
  void tap(float x, float y);  // in the scene's coordinates, even if it is scaled
  /// Taps `text` in the row, cell or panel that also shows `rowText`.
  void tapInRow(const std::string& rowText, const std::string& text);
  /// Answers the message box that shows `text`: CONFIRM, CANCEL, or a tap for a notice.
  void confirm(const std::string& text) { answerBox(text, "CONFIRM"); }
  void cancel(const std::string& text) { answerBox(text, "CANCEL"); }
  void dismiss(const std::string& text) { answerBox(text, nullptr); }
  /// Runs until no reply is due and no screen changes, and a moment longer for popups and boxes.
  void settle();
  /// False when the condition has not come true after `seconds` of the game's time.
  bool runUntil(const std::function<bool()>& condition, float seconds = 30);

  // --- What can be seen

  int layer() { return scene().getCurrenLayerID(); }
  bool shows(const std::string& text) { return stage.shows(text); }
  /// All visible nodes outside the frames, in drawing order: for widgets without a text, and for
  /// failure messages.
  std::vector<Node*> nodes();
  template <class Widget>
  std::vector<Widget*> all();
  std::vector<std::string> texts();
  /// The visible sprites with that picture, given by its full path.
  std::vector<Sprite*> sprites(const std::string& file);

  Role& role() { return player->role; }
  Role serverRole();
  /// The requests of a class that the server got, the oldest first.
  template <class Request>
  std::vector<Request> sent() const;

  Installed<Settings> settings;
  Installed<GuildManager> guild;
  Installed<Sound, SoundLog> sound;
  Installed<SoundManager> soundManager;
  GameServer server;
  Installed<Http, LockstepHttp> http;

 private:
  void logIn();
  void answerBox(const std::string& text, const char* key);

  std::vector<std::string> mayMiss_;
};

template <class Widget>
std::vector<Widget*> Game::all() {
  std::vector<Widget*> found;
  for (Node* node : nodes())
    if (auto* widget = dynamic_cast<Widget*>(node)) found.push_back(widget);
  return found;
}

template <class Request>
std::vector<Request> Game::sent() const {
  std::vector<Request> requests;
  for (const std::string& bytes : server.received()) {
    SocketPackageIn package(bytes);
    const auto header = parseRequestHeader(package);
    if (header && header->typeId == Request::typeId) parse(requests.emplace_back(), package);
  }
  return requests;
}

}  // namespace kelvara

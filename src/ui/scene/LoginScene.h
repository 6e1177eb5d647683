#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>

#include "engine/Scene.h"
#include "net/WebClient.h"
#include "ui/kit/LayerId.h"
#include "ui/scene/Screens.h"
#include "ui/scene/UIMessage.h"
#include "ui/scene/WebRequireLayer.h"

namespace kelvara {

struct OverlayLayers;

/// The scene in which the whole game runs. It builds each screen when it is first needed, keeps it,
/// and changes from one to the next, one at a time. It also shows the message boxes in their order,
/// and blocks touches while a request is pending.
class LoginScene : public Scene, public WebScene {
 public:
  static LoginScene* createScene(std::span<const ScreenRow> screens = gameScreens(),
                                 std::span<const FrameRow> frames = gameFrames());
  /// The running game scene, or null.
  static LoginScene* getLoginScene();

  LoginScene();
  ~LoginScene() override;
  bool init(std::span<const ScreenRow> screens, std::span<const FrameRow> frames);
  void onEnter() override;
  void onExit() override;

  // --- Screens

  /// Requests a change to the screen `to`. During another change it waits, and a later request
  /// replaces it. Nothing happens when a screen isn't ready to be left. Otherwise the current
  /// screen gets no more touches, and leaves once no request to the server is pending. `from` is
  /// the screen that asks, or `None` for a frame or popup. Both `None` and the main screen make
  /// BACK forget all earlier openers. With `setReturn` the BACK button of `to` leads to `from`.
  /// `allowDestroy` ends the actions and timers of the screen that is left, if it is releasable.
  void enterLayer(int from, int to, const ScreenParam& param, bool allowDestroy, bool setReturn);
  /// Goes from a popup to the screen `to`. If that is the current screen, it is left and entered
  /// again, to show what has been chosen for it.
  void enterAnew(int to);
  /// Prepares all screens for a change to the screen `to`. False when one of them keeps the player;
  /// see `ScreenLayer::prepareToLeave`.
  bool prepareToLeave(int to) const;
  /// Null for an id without a screen.
  ScreenLayer* getLayer(int id);
  /// Releases a screen that is not on stage.
  void clearLayer(int id);
  int getCurrenLayerID() const { return current_; }
  /// The screen at which all requested changes will end, or the current one.
  int destination() const;
  /// Whether a change of screens is in progress or requested.
  bool isSwitching() const { return switch_ != Switch::Idle || next_.id != LayerId::None; }
  /// Whether the current screen is about to be left. False while it is only sliding in.
  bool isLeaving() const;

  // --- Frames

  /// Updates the player's figures in the frames on stage.
  void updateFrames();
  /// Screens with a background of their own hide the common one while they are open.
  void showBG(bool shown);
  void showTicker(bool shown);
  void startBGLayerAnimation();
  void endBGLayerAnimation();
  /// Whether the start background has begun to move, or isn't there.
  bool isBGLayerAnimation1End() const;

  /// For the functions of `Overlays`.
  OverlayLayers& overlays() { return *overlays_; }

  // --- Message boxes

  void messageBox(MessageType type, const std::string& text, MessageCallback callback,
                  const std::string& title);
  bool hasMessageBox() const { return !messages_.empty(); }
  /// Opens at once and above all others; a second one while it is open is dropped. CONFIRM ends the
  /// game.
  void systemMessageBox(MessageType type, const std::string& text, const std::string& title);

  // --- For the transport

  void startWebRequire(int32_t typeId) override;
  void endWebRequire(int32_t typeId, const std::function<void()>& then) override;
  void askRetry(const std::function<void(bool)>& answer) override;
  void defaultProcessMessage(const Response& response) override;
  void replyHandled() override;
  void reStart() override;

 private:
  enum class Switch { Idle, Leaving, Swap, Entering };
  struct Wish {
    int id = LayerId::None;
    bool allowDestroy = false;
    bool anew = false;  // leave and enter it again if it is the current screen
  };

  void exec(float dt);
  void execSwitch(float dt);
  void startSwitch();
  void swapScreens();
  void enterNext();
  void endSwitch();
  void closePopups();
  void exchangeMainBGLayer(int from, int to);
  void releaseScreens(int entered);
  void execClearCache(float dt);
  void onBackKey();

  /// An unknown id gives a row without factory and flags.
  ScreenRow row(int id) const;
  /// Built on first use; null for a flag without a row.
  FrameLayer* getFrame(uint8_t flag);

  std::span<const ScreenRow> rows_;
  std::map<int, RetainRef<ScreenLayer>> screens_;  // by id
  std::span<const FrameRow> frameRows_;
  std::map<uint8_t, RetainRef<FrameLayer>> frames_;  // by flag

  Switch switch_ = Switch::Idle;
  int current_ = LayerId::None;
  Wish next_, queued_;

  std::unique_ptr<OverlayLayers> overlays_;

  MessageQueue messages_;
  RetainRef<UISystemMessage> systemBox_ = make<UISystemMessage>();
  WebRequireSign waiting_;
};

}  // namespace kelvara

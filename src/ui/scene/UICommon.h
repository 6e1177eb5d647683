#pragma once

#include <functional>
#include <string>

#include "ui/kit/ScreenLayer.h"
#include "ui/scene/UIMessage.h"

namespace kelvara {

class Scene;

/// What every screen may use. Without a running game scene nothing is shown.
namespace UICommon {

// A box keeps `receiver` alive until it is answered; the receiver may have left the stage by then.

/// A notice, closed by a tap.
void tell(const std::string& text, Node* receiver = nullptr, std::function<void()> then = {});
/// A question; `then` runs when the player confirms.
void ask(const std::string& text, Node* receiver, std::function<void()> then);
void showMessage(MessageType type, const std::string& text, Node* receiver,
                 MessageCallback callback, const std::string& title = "");

/// Whether a box is open, or waits for another one to close.
bool isShowingMessage();

/// Shows the text of a result code. Some codes also make an offer, or restart or end the game.
void showMessageError(int resultCode);
/// Offers of a refill for money.
void showRecoverAP(const std::string& text);
void showRecoverPP(const std::string& text);
void showShareLayer(const std::string& text);

// Conditions. One that isn't met tells the player why, or offers what is missing.

bool checkLevel(int32_t level);
bool checkVipLevel(int32_t level);
bool checkAP(int32_t cost);
bool checkMoney(int32_t price);
bool checkInGuild();
/// To be called before anything that may bring cards. Only an overfull bag fails.
bool checkBagHasRoom();

/// See `LoginScene::enterLayer`. `from` is the screen that asks, `None` for a frame or popup.
void enterLayer(int from, int to, const ScreenParam& param = {}, bool allowDestroy = false,
                bool setReturn = false);
/// Enters a screen whose BACK button then leads to `from`.
void visitLayer(int from, int to, const ScreenParam& param = {});
/// See `LoginScene::enterAnew`.
void enterAnew(int to);
/// Enters the recharge screen, whose BACK button then leads here, but never into a battle.
void openRecharge();
/// Whether the player is on the way to another screen.
bool isLeaving();

/// The screen of that id, built if need be; null when it isn't a `Screen`.
ScreenLayer* getLayer(int id);
template <class Screen>
Screen* getLayer(int id) {
  return dynamic_cast<Screen*>(getLayer(id));
}

/// Starts the whole game over, with a new start scene.
void reStart();
/// Sets what creates the start scene. Without it, a restart opens the game scene again.
void setStartScene(std::function<Scene*()> create);
void endGame();
/// For a player who wants to leave: ends the game once unfinished work is saved or given up.
void leaveGame();
/// Sends the server the last battle, for its error log.
void sendErrorLog();
/// Drops animations, and the pictures that nothing shows.
void clearCache();

}  // namespace UICommon

}  // namespace kelvara

#pragma once

/// The order in which touches are offered: lower numbers first, among equals the last to enter the
/// stage. So one band serves the mask, the panel and the buttons of a popup. Its lists are one step
/// lower, to see touches on the buttons in them; a popup that opens above it takes a lower band.
namespace kelvara::touch {

constexpr int kControl = 1;  // the buttons of a screen
constexpr int kMap = -100;   // before the levels on it, so that it can be dragged by them
constexpr int kTextField = -128;
constexpr int kReturn = -201;  // the BACK button of a screen
constexpr int kStage = -301;   // a level, before its battle
constexpr int kPopup = -401;
constexpr int kQuantity = -501;
constexpr int kPicker = -602;   // grids of icons to choose from
constexpr int kDeck = -801;     // line-ups and deck editors that lie above a screen
constexpr int kDetail = -901;   // one card or item, and the list of choices
constexpr int kRewards = -941;  // what the player has received, above card details
constexpr int kTutorial = -950;
constexpr int kMessage = -1000;
constexpr int kWait = -2000;
constexpr int kSystemMessage = -2002;  // a player who waits for the server can still leave the game

}  // namespace kelvara::touch

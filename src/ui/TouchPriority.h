#pragma once

/// Who is asked first about a touch: the lower, the earlier. A popup's controls stand one step
/// before the popup itself, which keeps all other touches from the screen below.
namespace kelvara::touch {

constexpr int kScreen = 0;
constexpr int kControl = 1;
constexpr int kReturn = -201;  // the BACK button of a screen
constexpr int kPopup = -401;
constexpr int kGrid = -602;    // popups that open above others: pickers and catalogues
constexpr int kChoice = -901;  // the list of choices
constexpr int kMessage = -1000;
constexpr int kSystemMessage = -1002;
constexpr int kWait = -2000;

}  // namespace kelvara::touch

#pragma once

#include <functional>
#include <string>
#include <vector>

#include "model/BattlePlayerInfo.h"
#include "ui/kit/Elements.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/PopupSlot.h"

// The parts that the two arenas, the weekend match and the bosses share.

namespace kelvara {

constexpr auto eventGround(const char* file) {
  return table(picture(file, {320, 447}),
               frame("UI/Tower/img_twrBgMsk.png", {0, 753}, {640, 80}).anchor({0, 1}),
               sideFrames(848));
}

constexpr auto kArenaGround = eventGround("UI/BackGround/jjc.jpg");

constexpr Element kInfoPanel =
    picture("UI/ActivityMenu/img_paper591X162.png", {320, 510}).anchor({0.5f, 0});

/// A button of the row above the panel.
constexpr Element headerButton(int id, const char* key, float x) {
  return button(id, key, {x, 710})
      .look("UI/Common/btn_h41SL.png", "UI/Common/btn_h41SLG.png")
      .textSize(22);
}

/// A text on the panel's upper line.
constexpr Element panelText(const char* key, float x) {
  return text(key, 20, {x, 105}).anchor({0, 0});
}

/// What an arena's panel holds: its clock, a figure on a plate, and the mode's description.
constexpr auto arenaPanel(int clock, const char* figureKey, int figure, int description) {
  return kInfoPanel.holding(panelText("", 30).id(clock).colour(kGreen),
                            picture("UI/Common/img_txtBg210x35.png", {345, 100}).anchor({0, 0}),
                            panelText(figureKey, 355).fit({140, 0}),
                            panelText("", 545).id(figure).anchor({1, 0}).colour(kGold),
                            text(description, 20, {30, 81}).anchor({0, 1}).wrap({530, 70}));
}

constexpr Element joinButton(int id, const char* key) {
  return button(id, key, {320, 400}).look("UI/Common/btn_h57M.png").textSize(26).hidden();
}

/// The corner button of the defensive deck, with a dot while that deck is empty.
constexpr auto defenceButton(int id, int dot) {
  return cornerButton(id, "DEFENSIVE_DECK")
      .size({160, 63})
      .colour(kYellow)
      .holding(picture(kDotFile, {150, 55}).id(dot).z(10).hidden());
}
void showDefenceDot(Node* dot, bool isDeckEmpty);

/// The cards of the first three opponents.
class OpponentBoard : public Node {
 public:
  struct Style {
    bool centred = false;  // otherwise fewer than three start at the left
    bool opensLineups = true;
  };
  /// What a card says below the name.
  using Standing = std::function<std::string(int index)>;

  /// `onFight` is called with the opponent's index in the list.
  bool init(Style style, std::function<void(int index)> onFight);
  void onExit() override;

  void show(const std::vector<BattlePlayerInfo>& opponents, const Standing& standing,
            bool mayFight = true);
  void clear() { cards_.clear(); }
  void closeLineup() { lineup_.close(); }

 private:
  Style style_;
  std::function<void(int)> onFight_;
  Elements cards_;
  PopupSlot<Node> lineup_;
};

constexpr int kArenaPopupZ = 10;

/// Starts a battle that costs PP. False, with the offer of a refill, when the player has too few.
bool challenge(int32_t battleType, int opponent, int32_t ppCost);

}  // namespace kelvara

#pragma once

#include "ui/kit/Furniture.h"
#include "ui/kit/TouchPriority.h"

// What the VIP stages and those of a guild's instance have in common.

namespace kelvara {

/// Each row is one `LevelSprite`.
constexpr Element stageList(int id) {
  return list(id, {17.5f, 141}, {605, 611}, {.cell = {605, 160}});
}
constexpr auto stageRow(int stage) { return table(group(stage, {303, 80})); }

constexpr auto stageButtons(int lineup, int fight) {
  constexpr const char* kGrey = "UI/Common/btn_h57LG.png";
  return table(
      button(lineup, "LINEUP", {200, 180}).look("UI/Common/btn_h57L_blue.png", kGrey),
      button(fight, "FIGHT", {440, 180}).look("UI/Common/btn_h57L_yellow.png", kGrey).spends());
}

constexpr Element kStagePaper =
    picture("UI/ActivityMenu/img_paper591X162.png", {320, 530}).anchor({0.5f, 0});

// What a stage drops.
constexpr Element kDropBox = frame(kBoxFile, {80, 370}, {500, 260}).anchor(kLeft);
constexpr int kDropsInRow = 4, kDropBand = touch::kStage - 2;
constexpr Element dropSlot(int slot) {
  const int column = slot % kDropsInRow, row = slot / kDropsInRow;
  return group({40 + 110 * static_cast<float>(column), 240 - 120 * static_cast<float>(row)});
}

}  // namespace kelvara

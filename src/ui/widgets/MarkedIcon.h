#pragma once

#include <cstdint>

#include "ui/kit/TouchIcon.h"

namespace kelvara {

/// Why a card, strategy or item can't be picked. Two of the reasons carry a number.
struct DisableReason {
  enum Code : int32_t {
    InBattle = 1,
    SameCard = 2,
    OverCost = 4,     // with the cost
    SlotLocked = 16,  // with the level that opens it
    LowEvolve = 32,
    SameSkill = 64,
    Dead = 128,
  };
  static constexpr int32_t with(Code code, int32_t number) { return code + (number << 16); }
  static constexpr int32_t codeOf(int32_t reason) { return reason & 0xFFFF; }
  static constexpr int32_t numberOf(int32_t reason) { return reason >> 16; }
};

/// An icon on which a picker leaves its marks. They keep their own size on an icon that is scaled
/// before it is marked.
class MarkedIcon : public TouchIcon {
 public:
  /// Shows or removes the select mark. It has nothing to do with the control's selected state.
  void select(bool selected);
  bool isSelect() const { return selectMark_; }

 protected:
  /// The slanted stamp of a reason's code; null for one that has none.
  static Node* stamp(int32_t code);
  /// `offset` is relative to the icon's middle.
  Node* addMark(Node* mark, Point offset = {});
  /// Puts a mark on the icon that tells why it can't be picked. There is room for one: the first
  /// stays. Null adds none.
  void setStatusMark(Node* mark, Point offset = {5, -30});
  void removeStatusMark();
  bool hasStatusMark() const { return statusMark_; }
  void showInDeck(bool inDeck);
  /// Veils the icon with the picture `file` and turns its clicks off; or turns them on again, and
  /// removes the veil and the status mark.
  void setVeiled(bool veiled, const char* file, Point offset = {});

  bool selectMarkKeepsSize_ = true;

 private:
  Node *selectMark_ = nullptr, *statusMark_ = nullptr, *veil_ = nullptr;
};

}  // namespace kelvara

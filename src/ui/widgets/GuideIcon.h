#pragma once

#include <functional>

#include "ui/kit/TouchIcon.h"

namespace kelvara {

/// Cards and inscriptions on offer share one numbering, in which inscriptions start here.
constexpr int32_t kFirstInscriptionOffer = 1'000'000;

/// A cell of a catalogue, placed by its upper left corner. A tap reports a number.
class GuideIcon : public Node {
 public:
  /// A null picture leaves the cell empty.
  static GuideIcon* create(TouchIcon* picture, int reported, int touchPriority) {
    return make<GuideIcon>(picture, reported, touchPriority);
  }
  bool init(TouchIcon* picture, int reported, int touchPriority);

  void setCallback(std::function<void(int)> callback) { callback_ = std::move(callback); }
  TouchIcon* picture() const { return picture_; }

 private:
  std::function<void(int)> callback_;
  TouchIcon* picture_ = nullptr;  // a child
};

/// Reports the id of its card.
class UICardGuideIcon : public GuideIcon {
 public:
  enum NameStyle : int { NoName, OnPlate, PlainName };

  static UICardGuideIcon* create(int cardId, int nameStyle, bool pieceTag, int touchPriority,
                                 Colour nameColour = kWhite, float fontSize = 20) {
    return make<UICardGuideIcon>(cardId, nameStyle, pieceTag, touchPriority, nameColour, fontSize);
  }
  /// The silhouette of a card that the player has never had.
  static UICardGuideIcon* createUnknown(int cardId, int nameStyle, bool pieceTag, int touchPriority,
                                        Colour nameColour, float fontSize = 20);
  bool init(int cardId, int nameStyle, bool pieceTag, int touchPriority, Colour nameColour,
            float fontSize);
};

/// Reports the id of its inscription plus `kFirstInscriptionOffer`.
class InscriptionGuideIcon : public GuideIcon {
 public:
  static InscriptionGuideIcon* create(int id, int touchPriority) {
    return make<InscriptionGuideIcon>(id, touchPriority);
  }
  bool init(int id, int touchPriority);
};

}  // namespace kelvara

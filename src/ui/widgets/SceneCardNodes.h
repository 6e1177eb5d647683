#pragma once

#include <functional>
#include <vector>

#include "model/Card.h"
#include "ui/widgets/SceneNodes.h"

// The cards in the scene files of a draw.

namespace kelvara {

class CardSprite;

/// Shows one card, which fades when the scene file fades this node.
class SceneBuyCardShow : public Sprite {
 public:
  using Sprite::init;
  using OnClick = std::function<void(const Card&)>;

  bool init(const Card& card);
  void setOpacity(uint8_t opacity) override;

 protected:
  /// Leaves the node empty when fewer cards were drawn.
  void showDrawn(const std::vector<Card>& drawn, size_t index, bool bigPicture, OnClick clicked);
  void show(const Card& card, bool bigPicture);

  CardSprite* card_ = nullptr;
};

/// The card of a single draw. A click on it is a step of the tutorial.
struct SceneBuyCardShow1 : SceneBuyCardShow {
  using Sprite::init;
  bool init(const std::vector<Card>& drawn, OnClick clicked);
};

/// One of ten cards; `index` counts from 0.
struct SceneBuyCardShow10 : SceneBuyCardShow {
  using Sprite::init;
  bool init(const std::vector<Card>& drawn, size_t index, OnClick clicked);

  /// The bindings for all ten cards.
  static std::vector<SceneBinding> bindings(const std::vector<Card>& drawn, const OnClick& clicked);
};

}  // namespace kelvara

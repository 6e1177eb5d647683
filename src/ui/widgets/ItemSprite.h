#pragma once

#include <string>

#include "ui/widgets/MarkedIcon.h"

namespace kelvara {

/// The square picture of an item in a frame, with its name. Its anchor is its middle.
class ItemSprite : public MarkedIcon {
 public:
  /// Where the name goes: on a plate below the frame, on that plate beside the count, across the
  /// middle of the picture, or across the bottom.
  enum LabelStyle : int { Plate, PlateWithCount, Across, Foot };

  void showCount(bool shown);
  void showName(bool shown);
  void showBorder(bool shown);
  /// A disabled icon sends long presses, but no clicks. `reason` is a `DisableReason`: those of
  /// gear also stamp the icon, and the stamps stay when it is enabled again.
  void setItemEnabled(bool enabled, int32_t reason = 0);
  void setOpacity(uint8_t opacity) override;

  int32_t id() const { return id_; }
  const std::string& name() const { return name_; }

 protected:
  struct Look {
    std::string name, picture, border;  // a file may be empty
    float nameShadow = 1;
    bool shrinksToPicture = false;  // in the styles without a plate
  };
  void build(int32_t id, const Look& look, int32_t count, int labelStyle);
  void addCount(const std::string& text);

 private:
  int32_t id_ = 0;
  std::string name_;
  // Descendants
  Node *content_ = nullptr, *ground_ = nullptr, *border_ = nullptr;
  Node *nameLabel_ = nullptr, *countLabel_ = nullptr;
};

/// Adds `create` to an icon that is made from an id, a count and a label style.
template <class Self>
class ItemSpriteOf : public ItemSprite {
 public:
  /// Null for an inscription, rune or skin that the tables lack.
  static Self* create(int32_t id, int32_t count, int labelStyle) {
    return make<Self>(id, count, labelStyle);
  }
};

class EvolvePillSprite : public ItemSpriteOf<EvolvePillSprite> {
 public:
  static std::string nameOf(int32_t id);
  static std::string pictureOf(int32_t id);
  bool init(int32_t id, int32_t count, int labelStyle);
};

/// It never shows its count.
class FestivalMoneySprite : public ItemSpriteOf<FestivalMoneySprite> {
 public:
  static std::string nameOf(int32_t id);
  static std::string pictureOf(int32_t id);
  bool init(int32_t id, int32_t count, int labelStyle);
};

/// Id 0 is the random inscription; there is a random rune too.
class InscriptionSprite : public ItemSpriteOf<InscriptionSprite> {
 public:
  bool init(int32_t id, int32_t count, int labelStyle);
};

class RuneSprite : public ItemSpriteOf<RuneSprite> {
 public:
  bool init(int32_t id, int32_t count, int labelStyle);
};

class SkinSprite : public ItemSpriteOf<SkinSprite> {
 public:
  bool init(int32_t id, int32_t count, int labelStyle);

  // The colours of the name, the same for all kinds of skins.
  static constexpr Colour getWordColor(int /*kind*/) { return kWhite; }
  static constexpr Colour getStrokeColor(int /*kind*/) { return kBlack; }
};

/// A currency, a pill or a box; its id is its kind.
class CommonSprite : public ItemSprite {
 public:
  // clang-format off
  enum Kind : int32_t {
    Money, Gold, Token, Ginseng, Ganoderma, Honor, Contribute, Exp, Tiger, Jade, Dragon, Crystal,
    RandomBox, ChestBox, Unknown
  };
  // clang-format on

  static CommonSprite* create(int32_t kind, int32_t count = 0, bool showBorder = true) {
    return make<CommonSprite>(kind, count, showBorder);
  }
  bool init(int32_t kind, int32_t count, bool showBorder);
};

}  // namespace kelvara

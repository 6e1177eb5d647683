#pragma once

#include <array>
#include <optional>

#include "battle/CardAffliction.h"
#include "model/Card.h"
#include "ui/widgets/MarkedIcon.h"

namespace kelvara {

class CLabelNumber;
class FontLabel;
class Skeleton;
class Sprite;
struct CardConfig;

/// The picture of a card: one of the collection, or one in battle whose values it follows. It has
/// the size of its frame, and its anchor is its middle.
class CardSprite : public MarkedIcon {
 public:
  enum Type : int { Full, Head, Field, Deck };
  enum class Part {
    Frame,
    Art,
    Name,
    HeadGround,
    Portrait,
    AttackIcon,
    InscriptionIcon,
    RuneIcon,
    HPIcon,
    CostIcon,
    WaitIcon,
    Country,
    PieceFrame,
    PieceNumber,
    StarColumn,
    StarRow,
    Attack,
    HP,
    Cost,
    Wait,
    Level,
    Inscription,
    Rune,
    Count
  };

  /// The battle card must outlive the widget's moves and updates. Null gives an empty control.
  static CardSprite* create(BattleCard* card, bool bigPicture) {
    return make<CardSprite>(card, bigPicture);
  }
  static CardSprite* create(const Card& card, bool bigPicture) {
    return make<CardSprite>(card, bigPicture);
  }
  static CardSprite* create(int cardId, int level = 1, int stars = 1);
  bool init(BattleCard* card, bool bigPicture);
  bool init(const Card& card, bool bigPicture);

  // --- Looks

  /// A type moves only some of the parts: the others stay where the previous type put them.
  void setCardSpriteType(int type);
  void setShowCardImage(bool shown);
  /// Once the border is plain it stays so.
  void setShowSmallBorder(bool byRarity, bool shown);
  /// The rarity badge. Leaving the stage removes it.
  void showRareSprite(bool shown);
  /// Whether the next switch to `Head` shows the stars.
  void setShowStars(bool shown) { showStars_ = shown; }
  void setRotateX(float degrees) { setTilt(degrees, 0); }
  void setRotateY(float degrees) { setTilt(0, degrees); }
  void setOpacity(uint8_t opacity) override;

  /// See `DisableReason`. A disabled card still sends long presses, but no clicks.
  void setCardEnabled(bool enabled, int32_t reason = 0);
  void setCardIndeck(bool inDeck) { showInDeck(inDeck); }
  void setCardLock(bool locked);

  // --- In battle. Motions follow the battle's speed as it is when they start; delays don't.

  /// Numbers and status icons. A card that loses HP shakes, unless `immediate`.
  void updateCardValues(bool immediate, bool alternativeShake = false);
  void updateCardIcons();
  /// Swings the card sideways; a lifted card stays still.
  void playSwingEffect();
  /// These two are the motions of a card that is hit, and of one that attacks.
  void playSwingEffect2();
  void playAnimationEffect();
  void stopSwingEffect() { rest(); }
  void stopAnimationEffect() { rest(); }
  /// Lifts the card towards its opponent while it acts.
  void setCardActiveState(bool active);

  /// With `checkState`, a card that is on the field when it arrives takes the type `Field`.
  void runActionMoveTo(Point target, float delay = 0, bool showAtEnd = true,
                       bool checkState = false);
  /// These two overshoot a little: diagonally, and sideways.
  void runActionMoveTo2(Point target, bool upperSide, float delay, bool showAtEnd, bool checkState);
  void runActionMoveTo3(Point target, bool upperSide, float delay, bool showAtEnd, bool checkState);
  void runActionMoveToDie(Point target, float delay);
  /// Forgets the battle card at once, then fades out and removes itself.
  void runActionConjureDestory(float delay);

  void setShowPrepareTurns(bool shown, bool withHourglass);
  void showPrepareSprite(bool shown);
  void updatePrepareTurns();
  /// Turns the hourglass over and back, and then shows the new wait.
  void startSandClockAnimation();
  /// `BattleBoard` notes here that the card was conjured.
  void setConjured(bool conjured) { conjured_ = conjured; }

  /// In battle this is the card as it was when the sprite was made, without attack and HP.
  const Card& card() const { return card_; }
  BattleCard* battleCard() const { return battleCard_; }
  int cardSpriteType() const { return type_; }
  bool isAffliction(int type) const;
  bool isMoving() const { return moving_; }
  bool isConjured() const { return conjured_; }
  /// What swings and lifts. Its origin rests in the middle of the widget.
  Node* content() const { return content_; }
  /// Null for one that this card lacks.
  Node* part(Part part) const { return parts_[static_cast<size_t>(part)]; }

  bool isTouchInside(const Touch& touch) const override;
  void onExit() override;

 private:
  /// Stealth or a shield, and what is seen for a moment when it ends.
  struct Cover {
    Node *icon = nullptr, *breaking = nullptr;
  };
  struct CoverLook;

  template <class T>
  T* add(Part part, T* node);
  void build(bool bigPicture);
  Node* buildArt(bool bigPicture);
  void buildPortrait();
  void buildStars();
  void buildNumbers();
  void buildGear();
  void arrange(size_t column);
  void arrangeStarColumn(float x, float step, float scale);
  int32_t rarity() const;
  int32_t pictureId() const;
  bool isPiece() const { return card_.extraFlag > 0; }

  void updateAffliction(int type);
  void updateCover(Cover& cover, const CoverLook& look, bool active);
  void rest();
  void playKeyFrames(const char* name, const char* file, bool flipY);
  void overshoot(Point target, Point beyond, float delay, bool showAtEnd, bool checkState);
  void move(Action* way, float delay, bool showAtEnd, bool checkState);

  BattleCard* battleCard_ = nullptr;
  Card card_;
  const CardConfig* config_ = nullptr;
  int type_ = Full;
  bool lowerSide_ = true, bigHP_ = false, showStars_ = false;
  bool moving_ = false, conjured_ = false;

  // Descendants
  Node *outer_ = nullptr, *content_ = nullptr;
  std::array<Node*, static_cast<size_t>(Part::Count)> parts_{};
  CLabelNumber *attack_ = nullptr, *hp_ = nullptr;
  FontLabel *wait_ = nullptr, *bombCounter_ = nullptr;
  Sprite* border_ = nullptr;
  Skeleton* skeleton_ = nullptr;
  Node *badge_ = nullptr, *hourglass_ = nullptr, *lock_ = nullptr;
  std::array<Node*, affliction::Count> afflictions_{};
  Cover stealth_, shield_;
};

/// The card in a slot of a deck, or an empty slot. The screen decides what a drop means.
class CardSpriteInDeck : public CardSprite {
 public:
  /// Sent after every touch of a draggable card, a tap too. After a cancelled drag the card is back
  /// where it began.
  static constexpr int kDragEnd = DragOutside;

  static CardSpriteInDeck* create(const Card& card) { return make<CardSpriteInDeck>(card, false); }
  static CardSpriteInDeck* create();

  void setDraggable(bool draggable) { draggable_ = draggable; }

  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  /// Not while it is moving to its slot: it would be dropped halfway.
  bool canBeDragged() const { return draggable_ && !isMoving(); }
  void drop();

  bool draggable_ = false;
  std::optional<Point> dragStart_;  // its place before the drag; none without a drag
};

}  // namespace kelvara

#pragma once

#include "ui/scene/SpeechBox.h"
#include "ui/scene/TutorialInfo.h"

namespace kelvara {

/// The figure of a card with an expression on its face, and an animation that plays now and then.
class EnmotionCardSprite : public Node {
 public:
  /// Null for a card without a picture.
  static EnmotionCardSprite* create(int32_t cardId) { return make<EnmotionCardSprite>(cardId); }
  bool init(int32_t cardId);

  void setEnmotion(int32_t expression);
  /// Repeats the animation, with a pause before each time.
  void setEnmotionAnimation(int32_t animation);
  /// Plays the first ten frames of an animation now, and not again.
  void playOnce(int32_t animation);

 private:
  void startAnimation(float dt);
  void endAnimation(float dt);

  Elements elements_;
  int32_t cardId_ = 0, animation_ = 0;
  bool repeats_ = false;
};

/// The box in which the tutorial speaks.
class TutorialDialogNode : public SpeechBox {
 public:
  static TutorialDialogNode* create() { return make<TutorialDialogNode>(); }
  bool init() { return SpeechBox::init(280, 80); }

  void setSentence(const TutorialInfo& step);
  /// Removes the speaker.
  void clear() { elements_.put(Speaker, nullptr); }
};

}  // namespace kelvara

#pragma once

#include <array>
#include <functional>
#include <vector>

#include "config/DialogTextInfoManager.h"
#include "ui/kit/ScreenLayer.h"
#include "ui/scene/SpeechBox.h"

namespace kelvara {

/// One line of the story, with the figure and the name of its speaker.
class DialogNode : public SpeechBox {
 public:
  static DialogNode* create() { return make<DialogNode>(); }
  bool init();

  void setSentence(const DialogSentenceInfo& sentence);

 private:
  enum { Name = FirstOwnId };
};

/// Plays one dialogue: every tap brings a line in at the bottom and pushes the earlier ones up.
class DialogLayer : public ScreenLayer {
 public:
  bool init();

  /// To be called on stage. A dialogue that was read before, or has no lines, ends at once.
  void showDialog(int32_t id, std::function<void()> finished);
  /// Leaves the stage, then calls `finished`.
  void endDialog();

  bool onTouchBegan(const Touch& touch) override;

 private:
  void nextDialogNode();

  std::array<DialogNode*, 3> boxes_{};  // the first takes the next line
  std::vector<DialogSentenceInfo> sentences_;
  size_t shown_ = 0;
  std::function<void()> finished_;
};

}  // namespace kelvara

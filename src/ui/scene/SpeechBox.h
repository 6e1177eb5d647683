#pragma once

#include <string_view>

#include "ui/kit/Elements.h"

namespace kelvara {

class Armature;

/// What the boxes of the story and of the tutorial share: a moving frame, a line that fades in
/// opposite its speaker, and a voice.
class SpeechBox : public Node {
 protected:
  /// `Ground` holds all others. `Speaker` is a group behind the frame.
  enum Id { Ground, Speaker, Line, FirstOwnId };

  /// Frame and line lie `drop` points lower than in the story.
  bool init(float lineWidth, float drop);
  /// Also removes the last speaker.
  void say(std::string_view line, std::string_view dubbing, bool speakerIsLeft);
  /// Hides a text until the frame has opened.
  static void fadeInLate(Node* text);

  Elements elements_;

 private:
  Armature* frame_ = nullptr;
  float drop_ = 0;
};

}  // namespace kelvara

#pragma once

#include <functional>
#include <string>

#include "ui/Elements.h"
#include "ui/ScreenLayer.h"

namespace kelvara {

enum class MessageType : int { Tap, ConfirmCancel };
enum class MessageReturnType : int { Confirm, Cancel };
using MessageCallback = std::function<void(MessageReturnType)>;

/// The box for questions and notices. The game scene shows it, fills it again for the next one, and
/// hears every answer.
class UIMessage : public ScreenLayer {
 public:
  static UIMessage* create() { return make<UIMessage>(); }
  bool init();

  /// An empty title is the usual one. The text may have marked sections.
  void initMessage(MessageType type, const std::string& text, const std::string& title,
                   MessageCallback callback);

  bool StartAnimateIn() override;
  bool UpdateAnimateIn(float dt) override;
  void EndAnimateIn() override { shown_ = true; }
  bool StartAnimateOut() override;
  bool UpdateAnimateOut(float dt) override;
  bool onTouchBegan(const Touch&) override;

 private:
  /// Only while it stands still: a double tap gives one answer.
  void answer(MessageReturnType answer);
  void setProgress(float t);

  Elements elements_;
  MessageType type_ = MessageType::Tap;
  MessageCallback callback_;
  bool shown_ = false;
  float elapsed_ = 0;
};

/// The question above everything else, such as that of the back key.
class UISystemMessage : public ScreenLayer {
 public:
  static UISystemMessage* create() { return make<UISystemMessage>(); }
  bool init();
  void initMessage(MessageType type, const std::string& text, const std::string& title,
                   MessageCallback callback);
  bool onTouchBegan(const Touch&) override { return true; }

 private:
  Elements elements_;
  MessageCallback callback_;
};

}  // namespace kelvara

#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

enum class MessageType : int32_t { Tap, ConfirmCancel };
enum class MessageReturnType : int32_t { Confirm, Cancel };
using MessageCallback = std::function<void(MessageReturnType)>;

/// A title, a text and perhaps two buttons, on a mask that takes every touch. The game scene keeps
/// one of each kind and fills it again for the next message.
class MessageLayer : public ScreenLayer {
 public:
  /// An empty title is the usual one.
  virtual void initMessage(MessageType type, const std::string& text, const std::string& title,
                           MessageCallback callback);
  bool onTouchBegan(const Touch&) override { return true; }

 protected:
  void build(const Element& body, int priority);
  virtual void answer(MessageReturnType answer);

 private:
  MessageCallback callback_;
};

/// The box for questions and notices, whose text may have marked sections. It grows and shrinks,
/// and can be answered only while it stands still: a double tap gives one answer.
class UIMessage : public MessageLayer {
 public:
  static UIMessage* create() { return make<UIMessage>(); }
  bool init();
  void initMessage(MessageType type, const std::string& text, const std::string& title,
                   MessageCallback callback) override;

  bool StartAnimateIn() override { return startAnimation(); }
  bool UpdateAnimateIn(float dt) override;
  void EndAnimateIn() override { shown_ = true; }
  bool StartAnimateOut() override { return startAnimation(); }
  bool UpdateAnimateOut(float dt) override;
  bool onTouchBegan(const Touch&) override;

 private:
  void answer(MessageReturnType answer) override;
  bool startAnimation();
  /// `progress` goes from 0, when the box is gone, to 1, its full size.
  void showProgress(float progress);

  MessageType type_ = MessageType::Tap;
  bool shown_ = false;
  float elapsed_ = 0;
};

struct MessageBoxInfo {
  MessageType type;
  std::string title, text;
  MessageCallback callback;
};

/// The messages of the game scene. One box shows them all, one after another.
class MessageQueue {
 public:
  /// The box opens as a child of `scene`.
  MessageQueue(Node& scene, int z) : scene_(scene), z_(z) {}
  void add(MessageBoxInfo message) { messages_.push_back(std::move(message)); }
  bool empty() const { return messages_.empty(); }
  /// Called every frame.
  void exec(float dt);

 private:
  enum class State { Idle, Shown, Entering, Leaving };

  void open();
  void answer(MessageReturnType answer);

  Node& scene_;
  const int z_;
  RetainRef<UIMessage> box_ = UIMessage::create();
  State state_ = State::Idle;
  std::deque<MessageBoxInfo> messages_;  // the first is open unless `state_` is idle
};

/// Asks whether to leave the game; the back key opens it. It lies above everything but the banners,
/// and only its buttons answer it.
class UISystemMessage : public MessageLayer {
 public:
  bool init();
};

}  // namespace kelvara

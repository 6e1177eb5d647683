#include "engine/Action.h"

#include <cmath>

#include "engine/Scheduler.h"

namespace kelvara {

namespace {

Point between(Point from, Point to, float progress) {
  return {std::lerp(from.x, to.x, progress), std::lerp(from.y, to.y, progress)};
}

/// Some may be null because their `create` failed.
void dropNull(std::vector<RetainRef<Action>>& actions) {
  std::erase_if(actions, [](const auto& action) { return !action; });
}

}  // namespace

bool Action::init(float duration) {
  duration_ = std::max(duration, 0.0f);
  return true;
}

void Action::start(Node* target) {
  target_ = target;
  elapsed_ = 0;
  started_ = true;
  onStart();
}

float Action::advance(float dt) {
  elapsed_ += dt;
  if (elapsed_ < duration_ - kTimeTolerance) {
    update(elapsed_ / duration_);
    return kRunning;
  }
  update(1);
  return std::max(elapsed_ - duration_, 0.0f);
}

bool MoveTo::init(float duration, Point target) {
  to_ = target;
  return Action::init(duration);
}
void MoveTo::onStart() { from_ = target()->position(); }
void MoveTo::update(float progress) { target()->setPosition(between(from_, to_, progress)); }

bool MoveBy::init(float duration, Point way) {
  way_ = way;
  return Action::init(duration);
}
void MoveBy::onStart() { from_ = last_ = target()->position(); }
void MoveBy::update(float progress) {
  // If something else has moved the node since, this move is shifted along.
  if (const Point now = target()->position(); now != last_) from_ = from_ + (now - last_);
  target()->setPosition(from_ + way_ * progress);
  last_ = target()->position();
}

bool ScaleTo::init(float duration, float x, float y) {
  to_ = {x, y};
  return Action::init(duration);
}
void ScaleTo::onStart() { from_ = {target()->scaleX(), target()->scaleY()}; }
void ScaleTo::update(float progress) {
  const Point scale = between(from_, to_, progress);
  target()->setScale(scale.x, scale.y);
}

bool RotateTo::init(float duration, float degrees) {
  to_ = degrees;
  return Action::init(duration);
}
void RotateTo::onStart() {
  from_ = target()->rotation();
  way_ = std::remainder(to_ - from_, 360.0f);
}
void RotateTo::update(float progress) {
  target()->setRotation(progress == 1 ? to_ : from_ + way_ * progress);
}

bool RotateBy::init(float duration, float degrees) {
  way_ = degrees;
  return Action::init(duration);
}
void RotateBy::onStart() { from_ = {target()->rotationX(), target()->rotationY()}; }
void RotateBy::update(float progress) {
  target()->setRotation(from_.x + way_ * progress, from_.y + way_ * progress);
}

bool FadeTo::init(float duration, uint8_t opacity) {
  to_ = opacity;
  return Action::init(duration);
}
void FadeTo::onStart() { from_ = target()->opacity(); }
void FadeTo::update(float progress) {
  target()->setOpacity(static_cast<uint8_t>(std::lround(std::lerp(from_, to_, progress))));
}

bool Call::init(std::function<void()> function) {
  function_ = std::move(function);
  return Action::init(0);
}
void Call::update(float) {
  if (function_) function_();
}

bool Sequence::init(std::vector<RetainRef<Action>> actions) {
  dropNull(actions);
  float duration = 0;
  for (Action* action : actions) duration += action->duration();
  actions_ = std::move(actions);
  return Action::init(duration);
}

void Sequence::start(Node* target) {
  Action::start(target);
  current_ = 0;
  if (!actions_.empty()) actions_[0]->start(target);
}

float Sequence::advance(float dt) {
  elapsed_ += dt;
  while (current_ < actions_.size()) {
    dt = actions_[current_]->advance(dt);
    if (dt == kRunning) return kRunning;
    // The step may have stopped this sequence.
    if (!target()) return 0;
    if (++current_ < actions_.size()) actions_[current_]->start(target());
  }
  return dt;
}

bool Spawn::init(std::vector<RetainRef<Action>> actions) {
  dropNull(actions);
  float duration = 0;
  for (Action* action : actions) duration = std::max(duration, action->duration());
  actions_ = std::move(actions);
  return Action::init(duration);
}

void Spawn::start(Node* target) {
  Action::start(target);
  ended_.assign(actions_.size(), false);
  for (Action* action : actions_) action->start(target);
}

float Spawn::advance(float dt) {
  elapsed_ += dt;
  float left = dt;
  for (size_t i = 0; i < actions_.size() && target(); ++i) {
    if (ended_[i]) continue;
    const float rest = actions_[i]->advance(dt);
    ended_[i] = rest != kRunning;
    left = std::min(left, rest);
  }
  return left;
}

bool Repeat::init(Action* action, int times) {
  action_ = action;
  times_ = times;
  return action && Action::init(action->duration() * static_cast<float>(std::max(times, 0)));
}

void Repeat::start(Node* target) {
  Action::start(target);
  left_ = times_;
  action_->start(target);
}

float Repeat::advance(float dt) {
  elapsed_ += dt;
  while (left_ != 0) {
    const float rest = action_->advance(dt);
    if (rest == kRunning) return kRunning;
    if (!target()) return 0;
    if (left_ > 0 && --left_ == 0) return rest;
    action_->start(target());
    // An endless repetition of an action that takes no time only runs once a frame.
    if (left_ < 0 && rest >= dt) return kRunning;
    dt = rest;
  }
  return dt;
}

void Repeat::stop() {
  Action::stop();
  action_->stop();
}

}  // namespace kelvara

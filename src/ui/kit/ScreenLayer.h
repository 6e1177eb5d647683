#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <variant>

#include "engine/Layer.h"
#include "model/CardSelectInfo.h"
#include "ui/kit/Elements.h"
#include "ui/kit/LayerId.h"

namespace kelvara {

struct ScreenRow;

/// What the opener of a screen hands to it: an id, a name, or the record in which a picker finds
/// its task and leaves what was picked. It may wait in a queue: nothing in it can end meanwhile.
using ScreenParam =
    std::variant<std::monostate, int64_t, std::string, std::shared_ptr<CardSelectInfo>>;

/// The base of every screen and popup, with what the game scene asks of them.
class ScreenLayer : public Layer {
 public:
  /// Called when the screen is asked for, before any animation.
  virtual void setParam(const ScreenParam&) {}
  virtual ScreenParam getParam() const { return {}; }

  // The way in and out. `Start` tells whether there is an animation; `Update` then runs every frame
  // for as long as it returns true.
  virtual bool StartAnimateIn() { return false; }
  virtual bool UpdateAnimateIn(float /*dt*/) { return false; }
  virtual void EndAnimateIn() {}
  virtual bool StartAnimateOut() { return false; }
  virtual bool UpdateAnimateOut(float /*dt*/) { return false; }
  virtual void EndAnimateOut() {}

  /// The screen's own id and that of the screen to which it returns.
  void SetLayerFromTo(int self, int back) { selfId_ = self, backId_ = back; }
  int selfId() const { return selfId_; }
  int backId() const { return backId_; }

  /// Whether the screen must stay: it has told the player why, or finishes its work first and then
  /// asks for `next` itself. Every screen that the scene keeps is asked, also those that are not on
  /// stage: the deck editor's work goes on in its pickers.
  virtual bool refusesToLeave(const ScreenRow& /*next*/) { return false; }

 protected:
  Elements elements_;

 private:
  int selfId_ = LayerId::None, backId_ = LayerId::None;
};

}  // namespace kelvara

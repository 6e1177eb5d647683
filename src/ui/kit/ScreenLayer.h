#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <variant>

#include "engine/Layer.h"
#include "model/CardSelectInfo.h"
#include "ui/kit/Elements.h"
#include "ui/kit/LayerId.h"
#include "ui/kit/PopupSlot.h"

namespace kelvara {

struct ScreenRow;
struct ShopStruct;

/// What the opener of a screen hands to it: an id, a name, the record in which a picker finds its
/// task and leaves what was picked, or new offers. It may wait in a queue: nothing in it can end
/// meanwhile.
using ScreenParam =
    std::variant<std::monostate, int64_t, std::string, std::shared_ptr<CardSelectInfo>,
                 std::shared_ptr<const ShopStruct>>;

/// The base of every screen and popup, with what the game scene asks of them.
class ScreenLayer : public Layer {
 public:
  /// The one that it inherits would make a plain layer: screens come from `make<MyScreen>()`.
  static Layer* create() = delete;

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
  /// Ends a way back that an opener has asked for.
  virtual void forgetOpener() {}
  /// Where a detour from this screen leads back to; `here` is its id. Other than that for a screen
  /// that can't be entered without its task.
  virtual int endOfDetour(int here) const { return here; }
  int selfId() const { return selfId_; }
  int backId() const { return backId_; }

  /// Before the player turns to `next`: saves or drops what he has begun, and shows what he has
  /// paid for. False when he must stay for that: he sees why, or the screen asks for `next` itself
  /// once it is done. Every screen that the scene keeps is prepared, also those that are not on
  /// stage: the deck editor's work goes on in its pickers. So are the pages and popups on them.
  virtual bool prepareToLeave(const ScreenRow& next);

  void onEnter() override;
  void onExit() override;
  void setVisible(bool visible) override;

  /// Makes this a page that lives in a host, which is told when the player wants to go back.
  void setOnReturnCallback(std::function<void()> callback) { toHost_ = std::move(callback); }

 protected:
  /// False when there is no host to go back to.
  bool returnToHost();

  /// The page that a host shows: `page_.open(this, make<RulesPage>())`.
  PopupSlot<ScreenLayer> page_;
  Elements elements_;

 private:
  std::function<void()> toHost_;
  int selfId_ = LayerId::None, backId_ = LayerId::None;
};

}  // namespace kelvara

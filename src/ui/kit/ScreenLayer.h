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

/// What the opener of a screen passes to it: an id, a name, the record that gives a picker its task
/// and takes what was picked, or new offers. Since the screen may keep it for a long time, the
/// parameter owns what it refers to.
using ScreenParam =
    std::variant<std::monostate, int64_t, std::string, std::shared_ptr<CardSelectInfo>,
                 std::shared_ptr<const ShopStruct>>;

/// The base of every screen and popup, with what the game scene asks of them.
class ScreenLayer : public Layer {
 public:
  /// The inherited one would make a plain layer: screens come from `make<MyScreen>()`.
  static Layer* create() = delete;

  /// Called when the screen is requested, before any animation.
  virtual void setParam(const ScreenParam&) {}
  virtual ScreenParam getParam() const { return {}; }

  // The animations on entering and leaving. `Start` returns whether there is one; `Update` then
  // runs every frame for as long as it returns true.
  virtual bool StartAnimateIn() { return false; }
  virtual bool UpdateAnimateIn(float /*dt*/) { return false; }
  virtual void EndAnimateIn() {}
  virtual bool StartAnimateOut() { return false; }
  virtual bool UpdateAnimateOut(float /*dt*/) { return false; }
  virtual void EndAnimateOut() {}

  /// The screen's own id and that of the screen to which it returns.
  void SetLayerFromTo(int self, int back) { selfId_ = self, backId_ = back; }
  /// Makes BACK lead to the screen's usual target again, instead of to an opener.
  virtual void forgetOpener() {}
  /// The screen to return to after a detour from this one, whose id is `here`. Overridden by
  /// screens that can't simply be entered again.
  virtual int endOfDetour(int here) const { return here; }
  int selfId() const { return selfId_; }
  int backId() const { return backId_; }

  /// Called before the player goes to `next`: saves or drops unfinished work, and shows what was
  /// paid for. False when the player has to stay for that: either they see why, or the screen goes
  /// to `next` itself once it is done. Every screen that the scene keeps is asked, even off stage,
  /// since the deck editor's work continues in its pickers. So are the pages and popups on them.
  virtual bool prepareToLeave(const ScreenRow& next);

  void onEnter() override;
  void onExit() override;
  void setVisible(bool visible) override;

  /// Makes this a page within a host; `callback` runs when the player wants to go back.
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

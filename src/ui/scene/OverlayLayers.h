#pragma once

#include <map>
#include <memory>

#include "ui/kit/PopupSlot.h"
#include "ui/scene/DialogLayer.h"
#include "ui/scene/RewardMessageLayer.h"
#include "ui/scene/RewardPopupLayer.h"
#include "ui/scene/TutorialLayer.h"

namespace kelvara {

/// What the game scene keeps for `Overlays`.
struct OverlayLayers {
  RetainRef<TutorialLayer> tutorial;  // on stage from its first use on, shown or hidden
  bool isRequestGuided = false;       // the tutorial was shown when the last request was first sent
  int32_t refusedLesson = 0;          // the last one in which a request was refused
  std::map<int32_t, int32_t> lessonStarts;  // how often each lesson has begun
  /// The click handlers of the tutorial, by control. A handler's number expires with the control.
  std::map<const Control*, std::weak_ptr<int>> tutorialHooks;
  PopupSlot<DialogLayer> dialog;
  RetainRef<RewardMessageLayer> rewards = RewardMessageLayer::create();
  RetainRef<RewardPopupLayer> banners = RewardPopupLayer::create();
};

}  // namespace kelvara

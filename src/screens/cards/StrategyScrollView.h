#pragma once

#include "model/Items.h"
#include "screens/cards/PickerList.h"

namespace kelvara {

/// Strategies in rows, each with one button unless it is disabled. The list handles GROWUP itself,
/// and reports the other buttons to its owner.
class StrategyScrollView : public PickerList {
 public:
  enum RowButton { Select, Change, Remove, Growup };
  using Chosen = std::function<void(int64_t uid, RowButton button)>;

  static StrategyScrollView* create(std::vector<Strategy> strategies, int band) {
    return make<StrategyScrollView>(std::move(strategies), band);
  }
  bool init(std::vector<Strategy> strategies, int band);
  void onEnter() override;

  /// Makes the rows choose the strategy of a deck. `current` is the one it has now, 0 for none.
  /// To be called before the list is added.
  void offerForDeck(int64_t current, Chosen chosen);
  /// Disables exactly these of the rows built so far, without showing why.
  void updateDisabled(std::map<int64_t, int32_t> disabled);

 private:
  MarkedIcon* buildIcon(int index) override;
  RowButton buttonOf(const Strategy& strategy) const;
  void askGrowup(const Strategy& strategy);
  void growup(int64_t uid);

  std::vector<Strategy> strategies_;
  int64_t current_ = 0;
  Chosen chosen_;
};

}  // namespace kelvara

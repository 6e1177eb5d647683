#pragma once

#include "model/Items.h"
#include "screens/cards/PickerList.h"

namespace kelvara {

/// Strategies in rows, each with one button unless it is disabled. GROWUP is the list's own
/// business; the others tell the owner.
class StrategyScrollView : public PickerList {
 public:
  enum RowButton { Select, Change, Remove, Growup };
  using Chosen = std::function<void(int64_t uid, RowButton button)>;

  static StrategyScrollView* create(std::vector<Strategy> strategies, int band) {
    return make<StrategyScrollView>(std::move(strategies), band);
  }
  bool init(std::vector<Strategy> strategies, int band);
  void onEnter() override;

  /// To be called before the list is added: its rows then choose the strategy of a deck, whose
  /// present one is `current`, 0 for none.
  void offerForDeck(int64_t current, Chosen chosen);
  /// Veils exactly these of the rows that were built, without telling why.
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

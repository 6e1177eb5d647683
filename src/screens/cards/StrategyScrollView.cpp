#include "screens/cards/StrategyScrollView.h"

#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/Player.h"
#include "net/messages/CardMessages.h"
#include "ui/kit/Elements.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {

namespace {

enum Id { Name, Cost, Description, RowEnd };

constexpr Rect kArea{15, 160, 605, 580};
constexpr CellGrid kGrid{{605, 152}};

constexpr auto kRow = table(text(Name, 26, {190, 110}).fit({150, 36}).colour(kGold),
                            text(Cost, 18, {165, 90}).anchor({0, 1}),
                            richText(Description, 18, {165, 65}, {260, 0}).fit({0, 60}));

constexpr Element rowButton(const char* key, const char* file = "UI/Common/btn_h58XS.png") {
  return button(RowEnd, key, {520, 65}).look(file).inList();
}
/// The buttons of the rows, by `RowButton`.
constexpr Element kButtons[] = {rowButton("SELECT_STRATEGY"), rowButton("CHANGE_STRATEGY"),
                                rowButton("REMOVE_STRATEGY", "UI/Common/btn_h58S_yellow.png"),
                                rowButton("GROWUP")};

const StrategyConfig* configOf(const Strategy& strategy) {
  return tables().getStrategyConfig(strategy.id);
}

}  // namespace

bool StrategyScrollView::init(std::vector<Strategy> strategies, int band) {
  strategies_ = std::move(strategies);
  setPosition(kArea.x, kArea.y);
  return PickerList::init(uidsOf(strategies_), {kArea.width, kArea.height}, kGrid, band);
}

void StrategyScrollView::onEnter() {
  PickerList::onEnter();
  offerToTutorial(1);
}

void StrategyScrollView::offerForDeck(int64_t current, Chosen chosen) {
  current_ = current;
  chosen_ = std::move(chosen);
}

void StrategyScrollView::updateDisabled(std::map<int64_t, int32_t> disabled) {
  marks_.disabled = std::move(disabled);
  for (int i = 0; i < count(); ++i)
    if (auto* row = static_cast<StrategySprite*>(icon(i)))
      row->setStrategyEnabled(!marks_.disabled.contains(ids()[i]));
}

StrategyScrollView::RowButton StrategyScrollView::buttonOf(const Strategy& strategy) const {
  if (!chosen_) return Growup;
  if (current_ == 0) return Select;
  return strategy.uid == current_ ? Remove : Change;
}

MarkedIcon* StrategyScrollView::buildIcon(int index) {
  const Strategy& strategy = strategies_[index];
  StrategySprite* row = StrategySprite::create(strategy, StrategySprite::Panel);
  row->setAnchorPoint(0, 0);

  Elements elements(band());
  if (const StrategyConfig* config = configOf(strategy)) {
    elements.build(row, kRow);
    elements.setText(Name, config->name);
    elements.setText(Cost, str("STRATEGYGROWUP_GOLD", strategyGrowupGold(strategy)));
    elements.setText(Description, str("STRATEGY_DESC",
                                      tables().getStrategyDescription(*config, strategy.level)));
  }

  if (const int32_t* reason = findIn(marks_.disabled, strategy.uid)) {
    row->setStrategyEnabled(false, *reason);
  } else {
    const RowButton button = buttonOf(strategy);
    elements.build(row, kButtons[button]);
    elements.onClick(RowEnd, [this, strategy, button] {
      button == Growup ? askGrowup(strategy) : chosen_(strategy.uid, button);
    });
    // The tutorial may point at this button instead of the whole row.
    if (button == Select && index == 0 && !client().isTutorialFinished())
      Overlays::addTutorialListener(elements.button(RowEnd));
  }
  if (marks_.inDeck.contains(strategy.uid)) row->setStrategyIndeck(true);
  return row;
}

void StrategyScrollView::askGrowup(const Strategy& strategy) {
  const StrategyConfig* config = configOf(strategy);
  if (!config) return;
  if (const char* why = whyStrategyCantGrow(strategy, player())) return UICommon::tell(str(why));
  const std::string question = fmt::format("STRATEGYGROWUP_COMFIRM{}", config->gold);
  UICommon::ask(strf(question.c_str(), strategyGrowupGold(strategy), strategy.level + 1), this,
                [this, uid = strategy.uid] { growup(uid); });
}

void StrategyScrollView::growup(int64_t uid) {
  send(MessageStrategyGrowup{uid}, this, [this](auto& reply) {
    player().gold = reply.gold;
    player().money = reply.money;
    player().crystal = reply.crystal;
    role().strategies[reply.strategy.uid] = reply.strategy;
    for (Strategy& shown : strategies_)
      if (shown.uid == reply.strategy.uid) shown = reply.strategy;
    refresh();
  });
}

}  // namespace kelvara

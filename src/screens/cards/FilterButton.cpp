#include "screens/cards/FilterButton.h"

#include "base/Lookup.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/DetailPopup.h"

namespace kelvara {

namespace {
enum Id { Sort };
}  // namespace

bool FilterButton::init(const Filters& filters, int band, Chosen chosen) {
  filters_ = filters;
  chosen_ = std::move(chosen);
  elements_.build(this, cornerButton(Sort, "").colour(kIvory).shadow(filters.shadow).touch(band));
  elements_.onClick(Sort, [this] { onBtnSortOpen(); });
  return true;
}

void FilterButton::onExit() {
  dialog_.close();
  Node::onExit();
}

void FilterButton::showFilterWord(int32_t filter) {
  const Filters::Choice* choice = findBy(filters_.choices, &Filters::Choice::value, filter);
  elements_.setText(Sort, choice ? str(choice->key) : "");
}

void FilterButton::onBtnSortOpen() {
  std::vector<std::string> words;
  for (const Filters::Choice& choice : filters_.choices) words.push_back(str(choice.key));
  const auto chosen = [this](int index) { onSortReturn(index); };
  dialog_.open(parent(), SelectDlgLayer::create(words, chosen, filters_.buttons), DetailPopup::kZ);
}

void FilterButton::onSortReturn(int index) {
  const Filters::Choice* choice = findAt(filters_.choices, index);
  if (choice && choice->value) chosen_(*choice->value);
}

}  // namespace kelvara

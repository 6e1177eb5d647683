#include "screens/gear/GearKind.h"

#include "ui/kit/Texts.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

constexpr Filters::Choice kInscriptionFilters[] = {
    {"SORT_WORD_ALL", 8},          {"SORT_WORD_INSCRIPTION1", 1}, {"SORT_WORD_INSCRIPTION2", 2},
    {"SORT_WORD_INSCRIPTION3", 3}, {"SORT_WORD_INSCRIPTION4", 4}, {"SORT_WORD_INSCRIPTION5", 5},
    {"SORT_WORD_INSCRIPTION6", 6}, {"SORT_WORD_INSCRIPTION7", 7}};

/// No rune is rarer than 3.
constexpr Filters::Choice kRuneFilters[] = {{"SORT_WORD_ALL", 4},    {"SORT_WORD_RUNE1", 1},
                                            {"SORT_WORD_RUNE2", 2},  {"SORT_WORD_RUNE3", 3},
                                            {"SORT_WORD_RUNE4", {}}, {"SORT_WORD_RUNE5", {}},
                                            {"SORT_WORD_RUNE6", {}}, {"SORT_WORD_RUNE7", {}}};

template <class Icon>
ItemSprite* iconOf(int32_t id, int32_t count, int labelStyle) {
  return Icon::create(id, count, labelStyle);
}

}  // namespace

constinit const GearKind kInscriptions{
    .rules = kInscriptionRules,
    .icon = iconOf<InscriptionSprite>,
    .colour = inscriptionColour,
    .unknownName = [] { return std::string("??"); },
    .randomDescriptionKey = "INSCRIPTION_RANDOM_DESC",
    .picker = {.layerId = LayerId::InscriptionSelect,
               .titleKey = "tlt_selectinsp",
               .tooManyKey = "E_INSCRIPTION_SONMAX",
               .filters = {.choices = kInscriptionFilters, .buttons = SelectDlgLayer::Large}},
    .listBounces = true};

constinit const GearKind kRunes{
    .rules = kRuneRules,
    .icon = iconOf<RuneSprite>,
    .colour = runeColour,
    .unknownName = [] { return str("RUNE_NONE"); },
    .randomDescriptionKey = "RUNE_RANDOM_DESC",
    .picker = {.layerId = LayerId::RuneSelect,
               .titleKey = "tlt_selectRune",
               .tooManyKey = "E_RUNE_SONMAX",
               .filters = {.choices = kRuneFilters, .buttons = SelectDlgLayer::Large}},
    .listBounces = false};

Node* gearNamePlate(const GearKind& kind, int32_t id, Point anchor) {
  const std::optional<Gear> gear = kind.rules.find(id);
  Sprite* plate = sprite("UI/Card/img_writing_bg.png");
  plate->setAnchorPoint(anchor.x, anchor.y);
  Label* name = gear ? iconLabel(gear->name, 24, kind.colour(gear->rarity))
                     : iconLabel(kind.unknownName(), 24);
  const Size size = plate->contentSize();
  fitted(attach(plate, shadow(name), middleOf(plate)), {size.width - 6, size.height - 4});
  return plate;
}

}  // namespace kelvara

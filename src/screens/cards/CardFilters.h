#pragma once

#include "model/CardRules.h"
#include "screens/cards/FilterButton.h"

/// The filters for lists of cards.
namespace kelvara::cardFilters {

// clang-format off
constexpr Filters::Choice
    kAll   {"SORT_WORD_ALL", CardFilter::All},
    kS     {"SORT_WORD_S",   CardFilter::Rarity + 4},
    kA     {"SORT_WORD_A",   CardFilter::Rarity + 3},
    kB     {"SORT_WORD_B",   CardFilter::Rarity + 2},
    kC     {"SORT_WORD_C",   CardFilter::Rarity + 1},
    kD     {"SORT_WORD_D",   CardFilter::Rarity + 0},
    kWei   {"SORT_WORD_WEI", CardFilter::Country + 0},
    kShu   {"SORT_WORD_SHU", CardFilter::Country + 1},
    kWu    {"SORT_WORD_WU",  CardFilter::Country + 2},
    kQun   {"SORT_WORD_QUN", CardFilter::Country + 3},
    kMale  {"SORT_MALE",     CardFilter::Male},
    kFemale{"SORT_FEMALE",   CardFilter::Female};

inline constexpr Filters::Choice
    kOfBag[]        = {kAll, kS, kA, kB, kC, kD, kWei, kShu, kWu, kQun, kMale, kFemale},
    kOfPieces[]     = {kAll, kS, kA, kWei, kShu, kWu, kQun, kMale, kFemale},
    kOfExpedition[] = {kAll, kS, kA, kB, kC, kD, kMale, kFemale, kQun};
// clang-format on

}  // namespace kelvara::cardFilters

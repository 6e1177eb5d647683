#pragma once

#include <vector>

#include "ui/kit/Elements.h"

namespace kelvara {

/// A list for the skills of a card or a skin. `place` is its lower left corner.
constexpr Element skillList(int id, Point place, float height) {
  return list(id, place, {550, height});
}

/// Fills the list with the skills that have a name.
void showSkills(CellList& list, const std::vector<int32_t>& ids);

}  // namespace kelvara

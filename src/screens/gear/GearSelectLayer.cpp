#include "screens/gear/GearSelectLayer.h"

#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "screens/cards/CardOffers.h"
#include "screens/gear/GearDetailLayer.h"

namespace kelvara {

namespace {

constexpr float kListWidth = 575;
constexpr CellGrid kGrid{{115, 145}, 5};
constexpr Point kIconPlace{0, 35};

/// Shows each icon with its count from the picker's record.
class GearScrollView : public PickerList {
 public:
  bool init(const GearKind& gear, std::vector<int64_t> ids, const Rect& area, int band) {
    gear_ = &gear;
    if (!PickerList::init(std::move(ids), {area.width, area.height}, kGrid, band)) return false;
    setPosition(area.x, area.y);
    setBounces(gear.listBounces);
    return true;
  }

 private:
  MarkedIcon* buildIcon(int index) override {
    const int64_t id = ids()[index];
    ItemSprite* icon =
        gear_->icon(static_cast<int32_t>(id), marks_.held.at(id), ItemSprite::PlateWithCount);
    icon->setAnchorPoint(0, 0);
    icon->setPosition(kIconPlace);
    if (const int32_t* reason = findIn(marks_.disabled, id)) icon->setItemEnabled(false, *reason);
    return icon;
  }

  const GearKind* gear_ = nullptr;
};

/// Without a skill, only random gear has an icon.
bool hasIcon(int64_t id) {
  return id == kRandomGear || tables().getSkillConfig(static_cast<int32_t>(id));
}

}  // namespace

std::vector<int64_t> GearSelectLayer::selectable() const {
  std::vector<int32_t> ids =
      gear_.rules.filtered({info().candidates.begin(), info().candidates.end()}, info().filter,
                           gear_.picker.filters.all());
  gear_.rules.sort(ids);
  return {ids.begin(), ids.end()};
}

PickerList* GearSelectLayer::createList() {
  std::vector<int64_t> ids = selectable();
  std::erase_if(
      ids, [this](int64_t id) { return valueOr(findIn(info().held, id)) < 1 || !hasIcon(id); });
  return make<GearScrollView>(gear_, std::move(ids), listArea(kListWidth), band());
}

DetailPopup* GearSelectLayer::createDetail(int64_t id, bool) {
  if (isBag_ && !gear_.rules.held(role()).contains(id)) return nullptr;
  return make<GearDetailLayer>(gear_, static_cast<int32_t>(id));
}

void GearSelectLayer::fillBag(CardSelectInfo& bag) { offerGear(bag, gear_, role()); }

void offerGear(CardSelectInfo& info, const GearKind& gear, const Role& role, const Card* card) {
  clearOffer(info);
  info.filter = gear.picker.filters.all();
  info.held = gear.rules.held(role);
  for (const auto& [key, count] : info.held) {
    info.candidates.insert(key);
    if (!card) continue;
    const auto id = static_cast<int32_t>(key);
    if (const auto row = gear.rules.find(id); row && row->rarity > gear.rules.topRarity(*card))
      info.disabled[id] = DisableReason::LowEvolve;
    else if (gear.rules.clashes(*card, id))
      info.disabled[id] = DisableReason::SameSkill;
  }
}

}  // namespace kelvara

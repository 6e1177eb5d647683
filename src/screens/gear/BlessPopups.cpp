#include "screens/gear/BlessPopups.h"

#include <set>

#include "ui/widgets/GuideIcon.h"

namespace kelvara {

bool InspConflictPopupLayer::init(const std::vector<int32_t>& ids) {
  const std::set<int32_t> distinct(ids.begin(), ids.end());
  ids_.assign(distinct.begin(), distinct.end());
  return true;
}

Node* InspConflictPopupLayer::makeIcon(int index) {
  return InscriptionGuideIcon::create(ids_[index], band());
}

bool BlessTenShowLayer::init(const std::vector<int32_t>& ids, Callback callback) {
  ids_ = ids;
  callback_ = std::move(callback);
  return true;
}

Node* BlessTenShowLayer::makeIcon(int index) {
  GuideIcon* icon = InscriptionGuideIcon::create(ids_[index], band());
  icon->setCallback(callback_);
  return icon;
}

}  // namespace kelvara

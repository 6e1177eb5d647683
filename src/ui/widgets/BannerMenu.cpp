#include "ui/widgets/BannerMenu.h"

#include "config/Tables.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr int kList = LayerId::None;  // which no banner has
constexpr Element kArea = list(kList, {13, 160}, {614, 570});
constexpr float kMiddle = 307, kRowHeight = 180;
constexpr float kStagger = 120;   // by which a banner lags behind the one above
constexpr float kSlideWay = 474;  // on top of all staggers

}  // namespace

BannerMenu::BannerMenu(int self, const char* titleKey, std::span<const Banner> banners)
    : ReturnLayer(self, LayerId::Main, titleKey), banners_(banners) {
  elements_.build(this, kArea);
  elements_.list(kList)->setContentHeight(kRowHeight * static_cast<float>(banners.size()));
  for (size_t row = 0; row < banners.size(); ++row) {
    const Banner& banner = banners_[row];
    elements_.build(elements_[kList],
                    button(banner.layer, "", placeOf(row, 0)).look(banner.picture).inList());
    elements_.onClick(banner.layer, [this, &banner] { enter(banner); });
    // The titles alternate between the right and the left half.
    const auto [width, height] = elements_[banner.layer]->contentSize();
    const Point place{width * (row % 2 == 0 ? 0.75f : 0.25f), height / 2};
    elements_.build(elements_[banner.layer],
                    title(banner.titleKey, place).fit({0.38f * width, 0}).scale(1.2f));
  }
}

void BannerMenu::onEnter() {
  ReturnLayer::onEnter();
  elements_.list(kList)->scrollTo(0);
}

void BannerMenu::setAnimatePosition(float t) {
  for (size_t row = 0; row < banners_.size(); ++row)
    elements_[banners_[row].layer]->setPosition(placeOf(row, t));
  ReturnLayer::setAnimatePosition(t);
}

void BannerMenu::enter(const Banner& banner) const {
  if (!banner.openLevel || UICommon::checkLevel(common().*banner.openLevel))
    UICommon::enterLayer(selfId(), banner.layer);
}

Point BannerMenu::placeOf(size_t row, float t) const {
  const float way = kStagger * static_cast<float>(banners_.size()) + kSlideWay;
  const float lead = kStagger * static_cast<float>(banners_.size() - 1 - row);
  const float height = elements_.list(kList)->contentSize().height;
  return {kMiddle + std::max(way * t - lead, 0.0f),
          height - kRowHeight * (static_cast<float>(row) + 0.5f)};
}

}  // namespace kelvara

#pragma once

#include <span>

#include "config/CommonConfig.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// A column of banners that lead to screens. They come in from the right, the top one first.
class BannerMenu : public ReturnLayer {
 public:
  struct Banner {
    int layer;  // also the id of its button
    const char *picture, *titleKey;
    int32_t CommonConfig::* openLevel = nullptr;
  };

  /// `banners` must outlive the menu.
  BannerMenu(int self, const char* titleKey, std::span<const Banner> banners);
  void onEnter() override;

  void setAnimatePosition(float t) override;

 private:
  void enter(const Banner& banner) const;
  /// Where a banner stands at the progress `t` of the slide.
  Point placeOf(size_t row, float t) const;

  std::span<const Banner> banners_;
};

}  // namespace kelvara

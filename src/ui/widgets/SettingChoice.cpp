#include "ui/widgets/SettingChoice.h"

#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Panel, Heading, Choice };

constexpr auto kPopup = panel("UI/Common/img_cmnBgS.png", kCentre)
                            .id(Panel)
                            .holding(richText(Heading, 24, {}, {510, 24}).anchor({0.5f, 0.5f}));
constexpr Element kChoice = button(Choice, "", {}).look("UI/Common/btn_h41L.png").textSize(20);

// These places are fractions of the panel's size.
constexpr Point kHeadingPlace{0.5f, 0.7f};
constexpr Point kChoicePlaces[] = {{0.25f, 0.45f}, {0.75f, 0.45f}, {0.25f, 0.2f}};

}  // namespace

bool SettingChoice::init(const Kind& kind, int32_t current) {
  if (!ModalLayer::init(kPopup)) return false;
  const Size size = elements_[Panel]->contentSize();
  const auto inPanel = [&](Point part) { return Point{part.x * size.width, part.y * size.height}; };
  elements_[Heading]->setPosition(inPanel(kHeadingPlace));
  elements_.setText(Heading, strf(kind.headingKey, str(kind.nameKey(current))));
  const Point* place = kChoicePlaces;
  for (const int32_t value : kind.values) {
    Elements choice(elements_.band());
    choice.build(elements_[Panel], kChoice.at(inPanel(*place++)));
    choice.setText(Choice, str(kind.nameKey(value)));
    choice.onClick(Choice, [=, this, change = kind.change] {
      if (value != current) change(value);
      removeFromParent();
    });
  }
  return true;
}

}  // namespace kelvara

#include "screens/main/NavigationButton.h"

#include <algorithm>

#include "base/Format.h"
#include "config/TextStrings.h"
#include "engine/FontLabel.h"
#include "ui/kit/Looks.h"

namespace kelvara {

constexpr float kMargins = 10;  // beside a title that is as wide as its button

GameButton* navigationButton(const NavigationLook& look, int picture, std::string_view titleKey) {
  const auto file = [&](int state) {
    return fmt::format("UI/MainMenu/{}{}_{}.png", look.family, picture, state);
  };
  GameButton* button = GameButton::create();
  backgrounds(button, file(1), {}, look.selectable ? file(3) : "");
  button->setBackground(NineSlice::create(file(2)), Control::Highlighted);
  button->setAnchorPoint(0, 0);
  button->setZoomsOnTouch(false);
  button->setSoundType(1);

  Node* title = FontLabel::create(TextStrings::getTitle(titleKey), "fonts/font2.fnt");
  const Size size = button->contentSize();
  title->setPosition(look.titleX * size.width, 0.22f * size.height);
  title->setScale(std::min(look.titleScale, (size.width - kMargins) / title->contentSize().width));
  button->addChild(title, 1);
  return button;
}

}  // namespace kelvara

#include "ui/ModalLayer.h"

#include "engine/Director.h"

namespace kelvara {

bool ModalLayer::init(const ModalPanel& panel, std::span<const Element> content) {
  const Element mask = button(Element::kNone, "", Director::instance().visibleCentre())
                           .look("UI/Common/bgmask.png")
                           .textSize(0)
                           .still()
                           .touch(panel.priority);
  auto* veil = static_cast<GameButton*>(build(mask));
  veil->onClick([this] { onMask(); });
  addChild(veil);

  // A button as well, which keeps touches on the panel from the veil.
  panel_ = static_cast<GameButton*>(build(mask.look(panel.file).size(panel.size).at(panel.place)));
  addChild(panel_);

  for (Element element : content) {
    if (element.kind == Element::Button) element.priority = panel.priority - 1;
    elements_.build(panel_, {&element, 1});
  }
  return true;
}

}  // namespace kelvara

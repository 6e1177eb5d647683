#include "app/UIBillboard.h"

#include "app/Forms.h"
#include "app/Paragraphs.h"
#include "config/Tables.h"
#include "net/ClientManager.h"

namespace kelvara {

namespace {

enum Id { Root, Pages, Close };

constexpr auto kBillboard =
    table(picture(kMaskFile, kCentre),
          noticeBoard(Root, Pages, title("tlt_annc", {}).font("fonts/font3.fnt").scale(1.2f),
                      button(Close, "COMMON_CLOSE", {307, 50})));

const char* fileOf(int32_t region) {
  if (region == Region::IosCh) return "config/Billboard1.xml";
  return region == Region::AndroidCh ? "config/Billboard.xml" : "config/Billboard2.xml";
}

}  // namespace

bool UIBillboard::init(std::function<void()> closed) {
  closed_ = std::move(closed);
  ConfigManager::instance().loadBillboardInfo(fileOf(ClientManager::instance().region()));
  setTouchEnabled(true);

  elements_.build(this, kBillboard);
  elements_.onClick(Close, [this] { disappear(); });
  showContent();
  return true;
}

Node* UIBillboard::getRoot() { return elements_[Root]; }

void UIBillboard::onBeginDisappear() {
  if (closed_) closed_();
}

void UIBillboard::showContent() {
  Paragraphs pages(elements_.list(Pages));
  float depth = 40;
  for (const Billboard& page : tables().all().billboards) {
    const float headingHeight = pages.heading(page.title, depth);
    depth += 15;
    for (const auto& [text, size] : page.contents) {
      const Element line = richText("", Paragraphs::textSize(size), {2, depth}, {530, 0});
      depth += pages.add(line, text)->contentSize().height + 10;
    }
    depth += headingHeight;
    pages.add(picture("UI/Common/img_line303X2.png", {128, depth - 20}).anchor({0, 0}));
    depth += 50;
  }
  pages.finish(depth);
}

}  // namespace kelvara

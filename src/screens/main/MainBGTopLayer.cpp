#include "screens/main/MainBGTopLayer.h"

#include "config/Tables.h"
#include "model/Energy.h"
#include "model/Player.h"
#include "screens/Openers.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/RefillOffers.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/PlayerHead.h"

namespace kelvara {

namespace {

// clang-format off
enum Id {
  Head, Vip, Level, Name, Gold, Money, ExpBar, Pay,
  ApBar, ApValue, ApSlash, ApCap, ApRefill,
  PpBar, PpValue, PpSlash, PpCap, PpRefill
};
// clang-format on

constexpr Element figure(Id id, float size, Point place) {
  return text(id, size, place).anchor({0, 0});
}

/// The slash and the cap follow the value, however wide that is.
constexpr auto fraction(Id value, Id slash, Id cap, Point place) {
  return table(figure(value, 20, place), figure(slash, 20, place), figure(cap, 20, place));
}

constexpr Element touchArea(Id id, Point place, Size size) {
  return panel("ccbPic/img_2x2.png", place).id(id).size(size).anchor({0, 0});
}

constexpr Element plus(Point place) { return picture("UI/MainMenu/btnplus.png", place); }

constexpr auto kBar = table(
    picture("UI/MainMenu/bgup.png", {0, 960}).anchor({0, 1}).z(-2),
    bar(ExpBar, "UI/MainMenu/ExpBar.png", {158, 903}).size({294, 5}),
    bar(ApBar, "UI/MainMenu/ApBar.png", {158, 852}).size({90, 5}),
    bar(PpBar, "UI/MainMenu/EngBar.png", {335, 852}).size({90, 5}),
    fraction(ApValue, ApSlash, ApCap, {160, 860}), fraction(PpValue, PpSlash, PpCap, {340, 860}),
    touchArea(ApRefill, {120, 835}, {175, 60}), touchArea(PpRefill, {295, 835}, {175, 60}),
    picture("UI/MainMenu/img_mainFgTB.png", {0, 827}).anchor({0, 0}), plus({610, 922}),
    plus({269, 865}), plus({445, 865}), touchArea(Pay, {640, 960}, {170, 70}).anchor({1, 1}),
    group(Head, {62, 900}).scale(0.5f),
    title(Vip, {105, 935}).font("fonts/font3.fnt").anchor({1, 0.5f}).scale(0.5f),
    figure(Level, 26, {135, 915}).anchor({0.5f, 0}).colour(kAmber),
    figure(Name, 22, {165, 915}).font(""), figure(Gold, 22, {515, 850}).fit({118, 0}),
    figure(Money, 22, {515, 910}).fit({78, 0}).colour({255, 206, 58}));

struct EnergyRow {
  Energy (*of)(const RoleBase&);
  Id bar, value, slash, cap, refill;
  int digits;  // at least
  const char* fullKey;
  void (*offerRefill)();
};

constexpr EnergyRow kEnergies[] = {
    {Energy::ap, ApBar, ApValue, ApSlash, ApCap, ApRefill, 2, "RECOVER_AP_NO_NEED",
     [] { UICommon::showRecoverAP(apOffer("RECOVER_AP_USE_MONEY2")); }},
    {Energy::pp, PpBar, PpValue, PpSlash, PpCap, PpRefill, 1, "RECOVER_PP_NO_NEED",
     [] { UICommon::showRecoverPP(ppOffer("RECOVER_PP_USE_MONEY2")); }},
};

constexpr int kBand = -1;
constexpr float kStep = 0.01f;  // seconds

float filled(int32_t value, int32_t full) {
  return full > 0 ? static_cast<float>(value) / static_cast<float>(full) : 1;
}

void placeAfter(Node* label, const Node* before) {
  label->setPositionX(before->position().x + before->contentSize().width + 2);
}

void offerRefill(const EnergyRow& row) {
  const Energy energy = row.of(player());
  if (energy.points < energy.cap)
    row.offerRefill();
  else
    UICommon::tell(str(row.fullKey));
}

}  // namespace

bool MainBGTopLayer::init() {
  elements_.setBand(kBand);
  elements_.build(this, kBar);
  for (const EnergyRow& row : kEnergies) {
    elements_.setText(row.slash, "/");
    elements_.onTouchDown(row.refill, [&row] { offerRefill(row); });
  }
  elements_.onClick(Pay, UICommon::openRecharge);
  schedule(&MainBGTopLayer::exec, kStep);
  return true;
}

void MainBGTopLayer::onEnter() {
  FrameLayer::onEnter();
  updatePlayerInfo();
}

void MainBGTopLayer::updatePlayerInfo() {
  const RoleBase& base = player();
  showHead(base.headIcon);
  elements_.setText(Vip, vipTitleText(base.vipLevel));
  elements_.setText(Level, base.level);
  elements_.setProgress(ExpBar, filled(base.exp, tables().getRoleExp(base.level)->exp));
  elements_.setText(Name, base.name);
  elements_.setText(Gold, base.gold);
  elements_.setText(Money, base.money);
  for (size_t energy = 0; energy < shown_.size(); ++energy) updateBar(energy);
}

void MainBGTopLayer::showHead(int32_t cardId) {
  if (std::exchange(head_, cardId) == cardId) return;
  CardSprite* head = CardSprite::create(cardId);
  elements_.put(Head, head);
  if (!head) return;
  head->setCardSpriteType(CardSprite::Head);
  head->setShowSmallBorder(false, false);
  head->setTouchPriority(kBand);
  head->onClick([this] {
    // The panel would be closed as soon as the next screen enters.
    if (!UICommon::isLeaving()) parent()->addChild(openers::playerPanel());
  });
}

void MainBGTopLayer::exec(float) {
  for (size_t energy = 0; energy < shown_.size(); ++energy)
    if (shown_[energy] != kEnergies[energy].of(player()).points) updateBar(energy);
}

void MainBGTopLayer::updateBar(size_t energy) {
  const EnergyRow& row = kEnergies[energy];
  const Energy held = row.of(player());
  int32_t& shown = shown_[energy];
  shown = shown < 0 ? held.points : std::clamp(held.points, shown - 1, shown + 1);
  elements_.setProgress(row.bar, filled(shown, held.cap));
  elements_.setText(row.value, fmt::format("{:0{}}", shown, row.digits));
  elements_.setText(row.cap, held.cap);
  placeAfter(elements_[row.slash], elements_[row.value]);
  placeAfter(elements_[row.cap], elements_[row.slash]);
}

bool MainBGRLLayer::init() {
  elements_.build(this, sideFrames(848));
  return true;
}

}  // namespace kelvara

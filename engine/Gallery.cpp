#include "engine/Gallery.h"

#include <fmt/format.h>

#include "engine/Animate.h"
#include "engine/Button.h"
#include "engine/EditBox.h"
#include "engine/FontLabel.h"
#include "engine/Particles.h"
#include "engine/ProgressTimer.h"
#include "engine/SceneFile.h"
#include "engine/Skeleton.h"
#include "engine/Sprite.h"
#include "engine/TableView.h"

namespace kelvara {

namespace {

constexpr Colour kGold{255, 214, 120}, kSoft{190, 205, 235};

template <class T>
T* put(Node* parent, T* node, Point at, int z = 0) {
  node->setPosition(at);
  parent->addChild(node, z);
  return node;
}

void caption(Node* page, std::string_view text, Point at) {
  Label* label = put(page, Label::create(text, "", 15), at);
  label->setAnchorPoint(0, 0.5f);
  label->setColour(kSoft);
}

void addSprites(Node* page) {
  caption(page, "Sprites: plain, flipped, tilted, turned out of the plane, tinted, additive",
          {24, 866});
  float x = 64 - 102;
  const auto card = [&] {
    Sprite* sprite = put(page, Sprite::create("card/Small/1001.png"), {x += 102, 806});
    sprite->setScale(0.8f);
    return sprite;
  };
  card();
  card()->setFlipX(true);
  card()->setRotation(12);
  card()->setTilt(0, 50);
  card()->setColour({255, 140, 120});
  card()->setBlend(Blend::Additive);
}

NineSlice* field(Node* page, Point at, Size size) {
  NineSlice* slice = put(page, NineSlice::create("UI/Common/img_cntBg9Slc.png"), at);
  slice->setPreferredSize(size);
  return slice;
}

void addSlices(Node* page) {
  caption(page, "Nine-slices", {24, 744});
  field(page, {54, 690}, {60, 60});
  field(page, {160, 690}, {130, 80});
  put(page, NineSlice::create("UI/Common/img_bdr9.png", {0, 0, 41, 41}, {11, 11, 19, 19}),
      {160, 690})
      ->setPreferredSize(110, 60);
}

void addTexts(Node* page) {
  caption(page, "Labels: left, centred, right; shadow; bitmap fonts", {240, 744});
  constexpr std::string_view kText = "Every card has its price\nКарта 每张牌";
  float x = 300;
  for (const AlignX align : {AlignX::Left, AlignX::Centre, AlignX::Right}) {
    field(page, {x, 690}, {122, 80});
    put(page, Label::create(kText, "", 14, {106, 0}, align), {x, 690});
    x += 128;
  }
  Label* shadow = put(page, Label::create("Shadow", "", 30), {84, 620});
  shadow->setColour(kGold);
  shadow->setShadow(1, 2, {170, 50, 30});
  put(page, FontLabel::create("Bitmap title", "fonts/font1.fnt"), {310, 620});
  put(page, FontLabel::create("12:34/56", "fonts/number2.plist"), {544, 620});
}

NineSlice* buttonPicture(std::string_view name) {
  return NineSlice::create(fmt::format("UI/Common/{}.png", name));
}

void addButtons(Node* page) {
  caption(page, "Buttons: normal, highlighted, selected, disabled", {24, 576});
  float x = 90;
  for (const std::string_view name : {"Normal", "Pressed", "Selected", "Disabled"}) {
    Label* title = Label::create(name, "", 22);
    title->setShadow(1, 1, {2, 3, 8});
    Button* button = put(page, Button::create(title, buttonPicture("btn_h58XS")), {x, 530});
    button->setBackground(buttonPicture("btn_h58S_yellow"), Control::Selected);
    button->setBackground(buttonPicture("btn_h58XSG"), Control::Disabled);
    button->setTitleColour(kGold, Control::Highlighted);
    button->setPreferredSize(133, 58);
    button->setHighlighted(name == "Pressed");
    button->setSelected(name == "Selected");
    button->setEnabled(name != "Disabled");
    x += 153;
  }
}

constexpr Size kRow{280, 62};

struct Row : TableCell {
  static Row* create() { return make<Row>(); }
  bool init() {
    put(this, NineSlice::create("UI/ActivityMenu/img_paper604X134.png"),
        {kRow.width / 2, kRow.height / 2})
        ->setPreferredSize(kRow.width - 6, kRow.height - 6);
    name = put(this, Label::create("", "", 20), {70, kRow.height / 2});
    name->setShadow(1, 1, kBlack);
    return true;
  }
  Label* name = nullptr;
};

struct RowList : TableView {
  bool init() {
    const auto cell = [this](int index) {
      Row* row = reuse<Row>();
      row->name->setText(fmt::format("Row {}", index));
      return row;
    };
    TableView::init({kRow.width, 140}, {[] { return 12; }, [](int) { return kRow; }, cell});
    setFillsFromTop(true);
    reload();
    setContentOffset(contentOffset() + Point{0, kRow.height / 2});
    return true;
  }
};

void addLists(Node* page) {
  caption(page, "Lists, half scrolled", {24, 480});
  put(page, make<RowList>(), {24, 324});

  ScrollView* scroll = put(page, ScrollView::create({290, 140}), {326, 324});
  scroll->setDirection(ScrollView::Horizontal);
  scroll->setContentSize({600, 140});
  for (int i = 0; i < 5; ++i)
    put(scroll, Sprite::create(fmt::format("card/StandardS/{}.png", i < 3 ? 1001 + i : 1)),
        {60.0f + 120 * static_cast<float>(i), 70})
        ->setScale(0.75f);
  scroll->setContentOffset({-70, 0});
}

void addBars(Node* page) {
  caption(page, "Progress: 0, 35, 100 per cent; a cut texture; typing", {24, 304});
  float y = 276;
  for (const float percentage : {0.0f, 35.0f, 100.0f}) {
    put(page, Sprite::create("UI/BattleMenu/img_btlHpBarBg.png"), {130, y});
    ProgressTimer* bar = put(
        page, ProgressTimer::create(Sprite::create("UI/BattleMenu/img_btlHpBar.png")), {130, y});
    bar->setMidpoint({0, 0});
    bar->setChangeRate({1, 0});
    bar->setPercentage(percentage);
    y -= 30;
  }
  Sprite* cut = put(page, Sprite::create("UI/StartMenu/img_lgnBar.png"), {266, 276});
  cut->setAnchorPoint(0, 0.5f);
  cut->setTextureRect({0, 0, 250, 16});
  EditBox* box = put(page, EditBox::create({250, 40}, NineSlice::create("UI/Common/input_bg.png")),
                     {391, 230});
  box->setFontColour({60, 30, 10});
  box->setPlaceholder("Type here");
}

void addMotion(Node* page) {
  caption(page, "Frames, particles, skeletons and a scene file", {24, 182});
  FrameCache::instance().addSheet("Effect/plist/Stun.plist");
  const auto animation = makeRef<Animation>();
  for (int i = 1; i <= 16; ++i)
    if (SpriteFrame* frame = FrameCache::instance().frame(fmt::format("Stun_{:02}.png", i)))
      animation->add(frame);
  animation->delay = 0.08f;
  put(page, Sprite::create(), {72, 90})
      ->runAction(RepeatForever::create(Animate::create(animation)));

  put(page, Particles::create("Effect/plist/ptc01.plist"), {320, 20}, 1);

  Skeleton* bird = put(page,
                       Skeleton::create(Skeleton::load("spine/BG_daylight_bird.json",
                                                       "spine/BG_daylight_bird.atlas", 0.8f)),
                       {180, 90});
  bird->setAnimation(0, "animation", true);

  Armature* victory = put(page,
                          Armature::create("Effect/dragon/btlVct/skeleton.xml",
                                           "Effect/dragon/btlVct/texture.xml", "btlVct"),
                          {350, 90});
  victory->setScale(0.5f);
  victory->play("btnVct", 0, -1, 0);

  SceneLibrary library;
  library.bind("tag_stp", [] { return Sprite::create("UI/Common/img_inbattle.png"); });
  SceneFile* scene = put(page, library.read("ccbPic/ccbi/eft_stp.ccbi"), {540, 90});
  scene->setCompleteListener([scene](std::string_view) { scene->play({}, 1.5f); });
}

}  // namespace

bool Gallery::init() {
  put(this, Sprite::create("UI/MainMenu/img_mainBg.png"), {320, 480}, -1);
  put(this, Sprite::create("UI/Common/img_cmnTltBg.png"), {320, 920});
  put(this, FontLabel::create("Gallery", "fonts/font1.fnt"), {320, 920});
  addSprites(this);
  addSlices(this);
  addTexts(this);
  addButtons(this);
  addLists(this);
  addBars(this);
  addMotion(this);
  return true;
}

}  // namespace kelvara

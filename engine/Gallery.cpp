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
          {24, 872});
  const auto card = [&](float x) {
    return put(page, Sprite::create("card/Small/1001.png"), {x, 816});
  };
  card(70);
  card(170)->setFlipX(true);
  card(270)->setRotation(15);
  card(370)->setTilt(0, 50);
  card(470)->setColour({255, 140, 120});
  card(570)->setBlend(Blend::Additive);
  for (Node* child : page->children())
    if (child->contentSize() == Size{100, 100}) child->setScale(0.86f);
}

void addSlices(Node* page) {
  caption(page, "Nine-slices", {24, 752});
  put(page, NineSlice::create("UI/Common/img_cntBg9Slc.png"), {54, 704});
  put(page, NineSlice::create("UI/Common/img_cntBg9Slc.png"), {160, 704})
      ->setPreferredSize(120, 76);
  put(page, NineSlice::create("UI/Common/img_bdr9.png", {0, 0, 41, 41}, {11, 11, 19, 19}),
      {160, 704})
      ->setPreferredSize(104, 60);
}

void addTexts(Node* page) {
  caption(page, "Labels: left, centred, right; shadow; bitmap fonts", {240, 752});
  constexpr std::string_view kText = "Every card has a price. Каждая карта. 每张牌都有代价";
  float x = 300;
  for (const AlignX align : {AlignX::Left, AlignX::Centre, AlignX::Right}) {
    put(page, NineSlice::create("UI/Common/img_cntBg9Slc.png"), {x, 700})
        ->setPreferredSize(122, 84);
    put(page, Label::create(kText, "", 14, {110, 0}, align), {x, 700});
    x += 126;
  }
  Label* shadow = put(page, Label::create("Shadow", "", 30), {80, 636});
  shadow->setColour(kGold);
  shadow->setShadow(1, 2, kBlack);
  put(page, FontLabel::create("Bitmap title", "fonts/font1.fnt"), {300, 636});
  put(page, FontLabel::create("12:34 / 56", "fonts/number2.plist"), {530, 636});
}

NineSlice* buttonPicture(std::string_view name) {
  return NineSlice::create(fmt::format("UI/Common/{}.png", name));
}

void addButtons(Node* page) {
  caption(page, "Buttons: normal, highlighted, selected, disabled", {24, 596});
  float x = 90;
  for (const std::string_view name : {"Normal", "Pressed", "Selected", "Disabled"}) {
    Label* title = Label::create(name, "", 22);
    title->setShadow(1, 1, {2, 3, 8});
    Button* button = put(page, Button::create(title, buttonPicture("btn_h58XS")), {x, 552});
    button->setBackground(buttonPicture("btn_h57L_yellow"), Control::Selected);
    button->setBackground(buttonPicture("btn_h58XSG"), Control::Disabled);
    button->setTitleColour(kGold, Control::Highlighted);
    button->setFitsTitle(false);
    button->setHighlighted(name == "Pressed");
    button->setSelected(name == "Selected");
    button->setEnabled(name != "Disabled");
    x += 153;
  }
}

void addLists(Node* page) {
  caption(page, "Lists, half scrolled", {24, 504});
  const auto row = [](std::string_view picture, Size size, int index) {
    Node* node = Node::create();
    NineSlice* back = put(node, NineSlice::create(picture), {size.width / 2, size.height / 2});
    back->setPreferredSize(size.width - 6, size.height - 6);
    Label* label =
        put(node, Label::create(fmt::format("Row {}", index), "", 20), {70, size.height / 2}, 1);
    label->setColour({60, 30, 10});
    return node;
  };

  constexpr Size kRow{280, 62};
  TableView* table = nullptr;
  TableRows rows;
  rows.count = [] { return 12; };
  rows.size = [=](int) { return kRow; };
  rows.cell = [=](int index) {
    TableCell* cell = TableCell::create();
    cell->addChild(row("UI/ActivityMenu/img_paper604X134.png", kRow, index));
    return cell;
  };
  table = put(page, TableView::create({280, 150}, rows), {24, 340});
  table->setFillsFromTop(true);
  table->reload();
  table->setContentOffset(table->contentOffset() + Point{0, 34});

  ScrollView* scroll = put(page, ScrollView::create({290, 150}), {326, 340});
  scroll->setDirection(ScrollView::Horizontal);
  scroll->setContentSize({600, 150});
  for (int i = 0; i < 5; ++i)
    put(scroll, Sprite::create(fmt::format("card/StandardS/{}.png", i < 3 ? 1001 + i : 1)),
        {60.0f + 120 * static_cast<float>(i), 75})
        ->setScale(0.75f);
  scroll->setContentOffset({-70, 0});
}

void addBars(Node* page) {
  caption(page, "Progress: 0, 35, 100 per cent; a cut texture; typing", {24, 318});
  float y = 292;
  for (const float percentage : {0.0f, 35.0f, 100.0f}) {
    put(page, Sprite::create("UI/BattleMenu/img_btlHpBarBg.png"), {130, y});
    ProgressTimer* bar = put(
        page, ProgressTimer::create(Sprite::create("UI/BattleMenu/img_btlHpBar.png")), {130, y});
    bar->setMidpoint({0, 0});
    bar->setChangeRate({1, 0});
    bar->setPercentage(percentage);
    y -= 30;
  }
  Sprite* cut = put(page, Sprite::create("UI/StartMenu/img_lgnBar.png"), {260, 292});
  cut->setAnchorPoint(0, 0.5f);
  cut->setTextureRect({0, 0, 300, 16});
  EditBox* box = put(page, EditBox::create({250, 40}, NineSlice::create("UI/Common/input_bg.png")),
                     {390, 248});
  box->setPlaceholder("Type here");
}

void addMotion(Node* page) {
  caption(page, "Frames, particles, skeletons and a scene file", {24, 204});
  FrameCache::instance().addSheet("Effect/plist/Stun.plist");
  const auto animation = makeRef<Animation>();
  for (int i = 1; i <= 16; ++i)
    if (SpriteFrame* frame = FrameCache::instance().frame(fmt::format("Stun_{:02}.png", i)))
      animation->add(frame);
  animation->delay = 0.08f;
  put(page, Sprite::create(), {80, 110})
      ->runAction(RepeatForever::create(Animate::create(animation)));

  put(page, Particles::create("Effect/plist/ptc01.plist"), {320, 20}, 1);

  Skeleton* bird = put(page,
                       Skeleton::create(Skeleton::load("spine/BG_daylight_bird.json",
                                                       "spine/BG_daylight_bird.atlas", 0.8f)),
                       {215, 110});
  bird->setAnimation(0, "animation", true);

  Armature* victory = put(page,
                          Armature::create("Effect/dragon/btlVct/skeleton.xml",
                                           "Effect/dragon/btlVct/texture.xml", "btlVct"),
                          {382, 110});
  victory->setScale(0.6f);
  victory->play("btnVct", 0, -1, 0);

  SceneLibrary library;
  library.bind("tag_stp", [] { return Sprite::create("UI/Common/img_inbattle.png"); });
  SceneFile* scene = put(page, library.read("ccbPic/ccbi/eft_stp.ccbi"), {556, 60});
  scene->setCompleteListener([scene](std::string_view) { scene->play({}, 1.5f); });
}

}  // namespace

bool Gallery::init() {
  put(this, Sprite::create("UI/MainMenu/img_mainBg.png"), {320, 480}, -1);
  put(this, Sprite::create("UI/Common/img_cmnTltBg.png"), {320, 926});
  put(this, FontLabel::create("Gallery", "fonts/font1.fnt"), {320, 926});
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

#include "ui/kit/Elements.h"

#include "base/Log.h"
#include "config/TextStrings.h"
#include "engine/EditBox.h"
#include "engine/FontLabel.h"
#include "ui/kit/CursorTextField.h"
#include "ui/kit/LabelRichText.h"
#include "ui/kit/Motions.h"

namespace kelvara {

namespace {

using Properties = ElementProperties;

/// A cell of a list or table, with what was built in it.
struct Row : TableCell {
  static Row* create() { return make<Row>(); }
  void build(int band, std::span<const Element> table) {
    elements.clear();
    elements.setBand(band);
    elements.build(this, table);
  }
  Elements elements;
  std::shared_ptr<const Elements::ShowCell> show;  // keeps the records that handlers refer to
};

struct Bar : Sprite {
  Size full;
};

std::string textOf(const Properties& e) { return *e.key ? TextStrings::getString(e.key) : ""; }

const char* fontOf(const Properties& e) { return e.font ? e.font : TextStrings::getFontName(); }

Sprite* buildPicture(const Properties& e) {
  Sprite* picture = *e.file ? sprite(e.file) : Sprite::create();
  picture->setFlipX(e.flipX);
  return picture;
}

Bar* buildBar(const Properties& e) {
  auto* bar = make<Bar>();
  bar->setPicture(e.file);
  bar->full = e.size == Size{} ? bar->contentSize() : e.size;
  bar->setTextureRect({0, 0, bar->full.width, bar->full.height});
  return bar;
}

NineSlice* buildFrame(const Properties& e) {
  NineSlice* frame = NineSlice::create(e.file);
  if (e.size != Size{}) frame->setPreferredSize(e.size);
  return frame;
}

template <class Text>
Label* buildText(const Properties& e) {
  auto* label = make<Text>(textOf(e), fontOf(e), e.textSize, e.size, e.alignX, e.alignY);
  label->setRoom(e.room);
  return shadow(label, e.shadowColour, e.shadowSize);
}

FontLabel* buildTitle(const Properties& e) {
  FontLabel* title = FontLabel::create(*e.key ? TextStrings::getTitle(e.key) : "", e.font);
  title->setRoom(e.room.width);
  return title;
}

LabelRichText* buildRichText(const Properties& e, int band) {
  auto* label = LabelRichText::create(textOf(e), fontOf(e), e.textSize, e.size, e.lineSpacing);
  label->setTouchPriority(e.touchPriority.value_or(band));
  label->setRoom(e.room.height > 0 ? e.room.height : e.size.height);
  if (e.alignX == AlignX::Centre) label->setAlignmentCenter();
  if (e.alignY == AlignY::Centre) label->setVerticalAlignmentCenter();
  return label;
}

GameButton* buildButton(const Properties& e, int band) {
  GameButton* button = GameButton::create(textOf(e), fontOf(e), e.textSize);
  shadow(button->getTitleLabel(), e.shadowColour, e.shadowSize);
  button->getTitleLabel()->setRoom(e.room);
  button->setTitleColour(e.colour);
  backgrounds(button, e.file, e.disabledFile, e.selectedFile);
  if (e.size != Size{}) button->setPreferredSize(e.size);
  if (e.room == Size{} && *e.file) button->getTitleLabel()->setRoom(roomOn(button->contentSize()));
  button->setTouchPriority(e.touchPriority.value_or(band));
  button->setEnabled(e.enabled);
  button->setZoomsOnTouch(e.zooms);
  button->setEnableTouchMove(e.inList);
  button->setSpends(e.spends);
  return button;
}

EditBox* buildBox(const Properties& e, int band) {
  EditBox* box = EditBox::create(e.size, NineSlice::create(e.file));
  box->setFont(fontOf(e), e.textSize);
  box->setFontColour(e.colour);
  box->setPlaceholder(textOf(e));
  box->setMaxLength(e.maxLength);
  box->setPassword(e.password);
  if (e.numeric) box->setInputMode(EditBox::InputMode::Numeric);
  if (e.alignX == AlignX::Centre) box->setTextAnchor({0.5f, 0.5f});
  box->setTouchPriority(e.touchPriority.value_or(band));
  return box;
}

CursorTextField* buildField(const Properties& e, int band) {
  auto* field =
      CursorTextField::textFieldWithPlaceHolder(textOf(e), fontOf(e), e.textSize, e.colour);
  field->setDesignedSize(e.size);
  field->setIsPsw(e.password);
  if (e.maxLength > 0) field->setLimitNum(e.maxLength);
  field->setTouchPriority(e.touchPriority.value_or(std::min(touch::kTextField, band - 1)));
  field->setRoom(e.room);
  return field;
}

TableView* emptyTable(Size view) {
  return TableView::create(
      view, {[] { return 0; }, [](int) { return Size{}; }, [](int) { return Row::create(); }});
}

ScrollView* buildList(ScrollView* list, const Properties& e, int band) {
  list->setBounces(e.bounces);
  list->setTouchPriority(e.touchPriority.value_or(band - 1));
  return list;
}

Node* buildKind(const Properties& e, int band) {
  switch (e.kind) {
    case Properties::Picture:
      return buildPicture(e);
    case Properties::Bar:
      return buildBar(e);
    case Properties::Frame:
      return buildFrame(e);
    case Properties::Text:
      return buildText<Label>(e);
    case Properties::Countdown:
      return buildText<CountdownLabel>(e);
    case Properties::RichText:
      return buildRichText(e, band);
    case Properties::Title:
      return buildTitle(e);
    case Properties::Button:
      return buildButton(e, band);
    case Properties::Box:
      return buildBox(e, band);
    case Properties::Field:
      return buildField(e, band);
    case Properties::List:
      return buildList(CellList::create(e.size, e.grid), e, band);
    case Properties::Table:
      return buildList(emptyTable(e.size), e, band);
    case Properties::Group:
      break;
  }
  return Node::create();
}

Node* buildNode(const Properties& e, Size around, int band) {
  Node* node = buildKind(e, band);
  node->setPosition(e.place.x + e.placeFrom.x * around.width,
                    e.place.y + e.placeFrom.y * around.height);
  node->setAnchorPoint(e.anchor);
  node->setScale(e.scale.x, e.scale.y);
  node->setRotation(e.rotation);
  node->setZ(e.z);
  node->setVisible(e.visible);
  node->setColour(e.colour);
  node->setOpacity(e.opacity);
  if (e.spinSeconds > 0) node->runAction(spin(e.spinSeconds));
  return node;
}

}  // namespace

void Elements::build(Node* parent, std::span<const Element> table) {
  std::vector<Node*> around = {parent};  // by level
  for (const auto& [element] : table) {
    around.resize(element.level + 1);
    Node* node = buildNode(element, around.back()->contentSize(), band_);
    if (element.id) byId_[*element.id] = node;
    if (element.level == 0) outermost_.emplace_back(node);
    around.back()->addChild(node);
    around.push_back(node);
  }
}

void Elements::clear() {
  byId_.clear();
  for (Node* node : std::exchange(outermost_, {})) node->removeFromParent();
}

void Elements::fill(int id, int count, std::span<const Element> table, ShowCell show,
                    CellList::Place place) {
  auto buildCell = [band = band_, table = std::vector(table.begin(), table.end()),
                    show = std::make_shared<const ShowCell>(std::move(show))](int index) {
    Row* row = Row::create();
    row->show = show;
    row->build(band, table);
    (*show)(row->elements, index);
    return row;
  };
  if (CellList* cells = list(id)) cells->fill(count, std::move(buildCell), place);
}

void Elements::setRows(int id, std::function<int()> count, Size rowSize,
                       std::span<const Element> table, ShowCell show) {
  TableView* view = tableView(id);
  if (!view) return;
  view->setRows({.count = std::move(count),
                 .size = [rowSize](int) { return rowSize; },
                 .cell =
                     [view, band = band_, table = std::vector(table.begin(), table.end()),
                      show = std::move(show)](int index) {
                       Row* row = view->reuse<Row>();
                       row->build(band, table);
                       show(row->elements, index);
                       return row;
                     }});
}

Elements* Elements::row(int id, int index) const {
  const TableView* view = tableView(id);
  const CellList* cells = list(id);
  auto* row = dynamic_cast<Row*>(view ? view->cellAt(index) : cells ? cells->cell(index) : nullptr);
  return row ? &row->elements : nullptr;
}

void Elements::put(int id, Node* widget) {
  Node* group = (*this)[id];
  if (!group) return;
  group->removeAllChildren();
  if (widget) group->addChild(widget);
}

void Elements::onClick(int id, std::function<void()> handler) {
  if (auto* control = get<Control>(id)) control->onClick(std::move(handler));
}

void Elements::onTouchDown(int id, std::function<void()> handler) {
  if (auto* control = get<Control>(id))
    control->addHandler(Control::TouchDown,
                        [handler = std::move(handler)](Control*, int) { handler(); });
}

void Elements::setText(int id, std::string_view text) {
  if (auto* field = get<CursorTextField>(id)) return field->setText(text);
  if (auto* label = get<Label>(id)) label->setText(text);
  if (auto* label = get<LabelRichText>(id)) label->setText(text);
  if (auto* title = get<FontLabel>(id)) title->setText(text);
  if (auto* button = get<GameButton>(id)) button->setTitle(text);
  if (auto* box = get<EditBox>(id)) box->setText(text);
}

std::string Elements::text(int id) const {
  if (const auto* field = get<TextField>(id)) return field->input();
  const Node* node = (*this)[id];
  return node ? node->text() : "";
}

void Elements::setColour(int id, Colour colour) {
  if (auto* button = get<GameButton>(id)) return button->setTitleColour(colour);
  if (Node* node = (*this)[id]) node->setColour(colour);
}

void Elements::setProgress(int id, float part) {
  const float shown = part > 0 ? std::min(part, 1.0f) : 0;  // also for 0 / 0
  if (auto* bar = get<Bar>(id))
    bar->setTextureRect({0, 0, bar->full.width * shown, bar->full.height});
}

void Elements::setPicture(int id, std::string_view file) {
  auto* picture = get<Sprite>(id);
  if (picture && !picture->setPicture(file)) picture->setTexture(nullptr);
}

void Elements::setVisible(int id, bool visible) {
  if (Node* node = (*this)[id]) node->setVisible(visible);
}

void Elements::setEnabled(int id, bool enabled) {
  if (auto* control = get<Control>(id)) control->setEnabled(enabled);
}

Node* Elements::operator[](int id) const {
  const auto found = byId_.find(id);
  if (found != byId_.end()) return found->second;
  log("{}: no such element", id);
  return nullptr;
}

}  // namespace kelvara

#include "ui/widgets/ItemSprite.h"

#include "config/Tables.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

constexpr float kTextSize = 20;
constexpr Point kPlatePlace{0, -60}, kCountPlace{30, -65};
constexpr Size kCountRoom{36, 0};

struct NameRoom {
  Point place;
  Size size;
};
// The room for names, by label style. On the plate they stand below its middle.
constexpr NameRoom kNameRooms[] = {
    {{0, -65}, {106, 28}}, {{-20, -65}, {60, 28}}, {{0, 0}, {86, 48}}, {{0, -33}, {86, 38}}};

struct CommonKind {
  const char *nameKey, *file;
};
// The names and pictures, by `CommonSprite::Kind`.
constexpr CommonKind kCommonKinds[] = {
    {"MONEY", "UI/Icon/icn_money.png"},
    {"GOLD", "UI/Icon/icn_gold.png"},
    {"TOKEN", "UI/Icon/icn_token.png"},
    {"TILIWAN", "UI/Icon/icn_tiliwan.png"},
    {"JINGLIWAN", "UI/Icon/icn_jingliwan.png"},
    {"HONOR_POINT", "UI/Icon/icn_honor.png"},
    {"CONTRIBUTE_POINT", "UI/Icon/icn_contribute.png"},
    {"EXPERIENCE", "UI/Icon/icn_exp.png"},
    {"TIGER_POINT", "UI/Icon/icn_tiger.png"},
    {"JADE_POINT", "UI/Icon/icn_jade.png"},
    {"DRAGON_POINT", "UI/Icon/icn_dragon.png"},
    {"CRYSTAL_POINT", "UI/Icon/icn_crystal.png"},
    {"RANDOM_BOX", "UI/Icon/icn_treasure2.png"},
    {"CHEST_BOX", "UI/Icon/icn_treasure.png"},
    {"UNKNOW", kUnknownHeadFile},
};
static_assert(std::size(kCommonKinds) == CommonSprite::Unknown + 1);

Sprite* spriteOrNone(const std::string& file) {
  return file.empty() ? Sprite::create() : sprite(file);
}

}  // namespace

void ItemSprite::build(int32_t id, const Look& look, int32_t count, int labelStyle) {
  id_ = id;
  name_ = look.name;
  content_ = attach(this, Node::create());
  ground_ = attach(content_, sprite(kHeadGroundFile));
  border_ = attach(content_, spriteOrNone(look.border));
  const Node* picture = attach(content_, spriteOrNone(look.picture));

  const bool plate = labelStyle == Plate || labelStyle == PlateWithCount;
  const Size size = (look.shrinksToPicture && !plate ? picture : border_)->contentSize();
  setContentSize(size == Size{} ? ground_->contentSize() : size);
  content_->setPosition(middleOf(this));

  if (plate) attach(content_, sprite(kNamePlateFile), kPlatePlace);
  if (labelStyle >= 0 && labelStyle < std::ssize(kNameRooms)) {
    const auto& [place, room] = kNameRooms[labelStyle];
    nameLabel_ =
        attach(content_, fitted(iconLabel(name_, kTextSize, kWhite, look.nameShadow), room), place);
  }
  if (labelStyle == PlateWithCount && count > 0) addCount(str("X_COUNT", count));
}

void ItemSprite::addCount(const std::string& text) {
  countLabel_ =
      attach(content_, fitted(iconLabel(text, kTextSize, kBrown, 0), kCountRoom), kCountPlace);
}

void ItemSprite::showCount(bool shown) {
  if (countLabel_) countLabel_->setVisible(shown);
}

void ItemSprite::showName(bool shown) {
  if (nameLabel_) nameLabel_->setVisible(shown);
}

void ItemSprite::showBorder(bool shown) {
  ground_->setVisible(shown);
  border_->setVisible(shown);
}

void ItemSprite::setItemEnabled(bool enabled, int32_t reason) {
  enableClicks(enabled);
  const int32_t code = DisableReason::codeOf(reason);
  const bool stamped = code == DisableReason::SameSkill || code == DisableReason::LowEvolve;
  if (!enabled && stamped && !content_->childByTag(code)) content_->addChild(stamp(code), 0, code);
}

void ItemSprite::setOpacity(uint8_t opacity) {
  MarkedIcon::setOpacity(opacity);
  for (Node* child : content_->children()) child->setOpacity(opacity);
}

std::string EvolvePillSprite::nameOf(int32_t id) {
  return TextStrings::getString(fmt::format("EVOLVE_PILL{}", id));
}

std::string EvolvePillSprite::pictureOf(int32_t id) {
  return fmt::format("UI/Icon/EvolvePill{}.png", id);
}

bool EvolvePillSprite::init(int32_t id, int32_t count, int labelStyle) {
  build(id, {.name = nameOf(id), .picture = pictureOf(id), .border = kPlainBorderFile}, count,
        labelStyle);
  return true;
}

std::string FestivalMoneySprite::nameOf(int32_t id) {
  return TextStrings::getString(fmt::format("FESTIVAL_MONEY{}", id));
}

std::string FestivalMoneySprite::pictureOf(int32_t id) {
  return fmt::format("UI/Festival/FestivalMoney{}.png", id);
}

bool FestivalMoneySprite::init(int32_t id, int32_t /*count*/, int labelStyle) {
  build(id, {.name = nameOf(id), .picture = pictureOf(id), .border = kPlainBorderFile}, 0,
        labelStyle);
  return true;
}

bool InscriptionSprite::init(int32_t id, int32_t count, int labelStyle) {
  const InscriptionConfig* config = tables().getInscriptionConfig(id);
  const SkillConfig* skill = tables().getSkillConfig(id);
  if (!config || (id != 0 && !skill)) return false;
  const std::string grade = config->rarity > 0 ? std::to_string(config->rarity - 1) : "";
  const Look look{.name = id == 0 ? str("INSCRIPTION_RANDOM_NAME") : skill->name,
                  .picture = fmt::format("UI/Card/img_glpHed{}.png", grade),
                  .border = fmt::format("UI/Card/img_hedBd{}.png", grade),
                  .nameShadow = 2,
                  .shrinksToPicture = true};
  build(id, look, count, labelStyle);
  return true;
}

bool RuneSprite::init(int32_t id, int32_t count, int labelStyle) {
  const RuneConfig* config = tables().getRuneConfig(id);
  if (!config || (id > 0 && !tables().getSkillConfig(id))) return false;
  const int32_t rarity = config->rarity;
  const Look look{.name = config->name,
                  .picture = rarity > 0 ? fmt::format("UI/Card/img_rune{}.png", rarity - 1) : "",
                  .border = rarity > 0 ? borderFile(rarity + 4) : "",
                  .nameShadow = 2,
                  .shrinksToPicture = true};
  build(id, look, count, labelStyle);
  return true;
}

bool SkinSprite::init(int32_t id, int32_t count, int labelStyle) {
  const SkinConfig* config = tables().getSkinConfig(id);
  if (!config) return false;
  const Look look{.name = config->name,
                  .picture = fmt::format("card/Skin/Small/{}.png", id),
                  .border = borderFile(4),
                  .nameShadow = 2,
                  .shrinksToPicture = true};
  build(id, look, count, labelStyle);
  return true;
}

bool CommonSprite::init(int32_t kind, int32_t count, bool showBorder) {
  const auto& [nameKey, file] = kCommonKinds[kind >= 0 && kind < Unknown ? kind : Unknown];
  build(kind, {.name = str(nameKey), .picture = file, .border = kPlainBorderFile}, 0, Across);
  ItemSprite::showBorder(showBorder);
  if (count > 0) addCount(str("COMMON_COUNT", count));
  return true;
}

}  // namespace kelvara

#include "ui/widgets/IconParts.h"

#include <fmt/format.h>

#include <cmath>

#include "base/Files.h"
#include "config/Tables.h"
#include "ui/kit/Texts.h"

namespace kelvara {

Colour inscriptionColour(int32_t rarity) {
  constexpr Colour kCopper{218, 112, 59};
  constexpr Colour kColours[] = {{200, 200, 200}, {77, 233, 119}, {78, 145, 244},
                                 {140, 95, 240},  kCopper,        kCopper,
                                 kCopper,         kCopper,        {255, 26, 30}};
  return valueOr(findAt(kColours, int64_t{rarity} - 1), kWhite);
}

Colour runeColour(int32_t rarity) {
  constexpr Colour kColours[] = {{45, 229, 166}, {229, 229, 45}, {228, 45, 45}};
  return valueOr(findAt(kColours, int64_t{rarity} - 1), kWhite);
}

std::string colouredInscriptionName(int32_t id) {
  const InscriptionConfig* config = tables().getInscriptionConfig(id);
  if (!config) return "";
  const auto [red, green, blue] = inscriptionColour(config->rarity);
  return strf("BLESS_SKILL_COLOR", red * 1'000'000 + green * 1000 + blue, config->name);
}

Sprite* spriteOr(std::string_view file, std::string_view fallback) {
  Sprite* wanted = Files::instance().exists(file) ? Sprite::create(file) : nullptr;
  return wanted ? wanted : sprite(fallback);
}

std::string borderFile(int32_t rarity) { return fmt::format("UI/Card/img_hedBd{}.png", rarity); }

Label* iconLabel(std::string_view text, float size, Colour colour, float shadowSize) {
  Label* label = Label::create(text, TextStrings::getFontName(), size);
  label->setColour(colour);
  return shadow(label, kBlack, shadowSize);
}

Label* fitted(Label* label, Size room) {
  label->setRoom(room);
  return label;
}

void addNamePlate(Node* icon, Label* label) {
  Sprite* plate = attach(icon, sprite(kNamePlateFile), {-2, -86});
  plate->setAnchorPoint(0, 1);
  attach(plate, fitted(label, kPlateRoom), {54, 19});
}

void addStarRow(Node* parent, int32_t stars, Point middle, float scale) {
  constexpr int32_t kMostStars = 5;
  stars = std::min(stars, kMostStars);
  const float step = 25 * scale;
  float x = middle.x - step / 2 * static_cast<float>(stars - 1);
  for (int32_t i = 0; i < stars; ++i, x += step) {
    x = std::trunc(x);
    attach(parent, sprite(kStarFile), {x, middle.y}, scale);
  }
}

Card shownCard(int32_t id, int32_t level, int32_t stars) {
  Card card{.id = id, .level = level, .stars = stars};
  card.makeInfo(id, level, stars);
  return card;
}

}  // namespace kelvara

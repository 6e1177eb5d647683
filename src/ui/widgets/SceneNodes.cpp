#include "ui/widgets/SceneNodes.h"

#include <fmt/format.h>

#include <set>
#include <utility>

#include "ui/kit/Elements.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

constexpr int kLongestStreak = 15;

constexpr Element kMultiplier = title("", {2, 2}).font("fonts/number1.fnt").colour({247, 226, 37});
constexpr Element kStreak =
    title("", {10, 3}).font("fonts/number.fnt").scale(0.4f).anchor({1, 0.5f}).fit({54, 0});

bool showText(Node* node, const Element& look, std::string_view text) {
  Elements elements;
  elements.build(node, look.id(0));
  elements.setText(0, text);
  return true;
}

bool showStamp(Node* node, const char* file, const char* key) {
  Sprite* stamp = sprite(file);
  stamp->setPosition(2, 2);
  node->addChild(stamp);
  const auto [width, height] = stamp->contentSize();
  Elements().build(stamp, text(key, 26, {width * 0.48f, height / 2})
                              .fit({width * 0.9f, 0})
                              .colour(kBlack)
                              .shadow(kShadow, 0)
                              .rotation(-15));
  return true;
}

std::string multiplierText(float multiplier) { return fmt::format("X {:.2f}", multiplier); }

}  // namespace

SceneFile* readScene(std::string_view file, const std::vector<SceneBinding>& bindings,
                     std::function<void()> ended) {
  SceneLibrary library;
  std::set<std::string_view> built;
  for (const SceneBinding& binding : bindings)
    library.bind(binding.className, [&] {
      built.insert(binding.className);
      return binding.loader();
    });
  SceneFile* scene = library.read(file);
  for (const SceneBinding& binding : bindings)
    if (binding.place && !built.contains(binding.className))
      attach(scene, binding.loader(), *binding.place, binding.scale);
  if (ended) scene->setCompleteListener([ended = std::move(ended)](std::string_view) { ended(); });
  return scene;
}

bool ScenePicture::init(std::string_view file) {
  setCascadeOpacity(true);
  addChild(sprite(file));
  return true;
}

bool SceneBattlePassed::init() { return showStamp(this, "UI/BattleMenu/tag_pas.png", "PAS"); }

bool SceneBattleUnpass::init() { return showStamp(this, "UI/BattleMenu/tag_unPas.png", "UNPAS"); }

bool ScenePVPPtsParam::init(float multiplier) {
  return showText(this, kMultiplier, multiplierText(multiplier));
}

bool ScenePVPExpParam::init(float multiplier) {
  std::string text = multiplierText(multiplier);
  if (text.ends_with('0')) text.pop_back();
  return showText(this, kMultiplier, text);
}

bool SceneComboNumber::init(int winStreak) {
  return showText(this, kStreak, std::to_string(winStreak == 1 ? kLongestStreak : winStreak - 1));
}

}  // namespace kelvara

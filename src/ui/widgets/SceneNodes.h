#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/SceneFile.h"
#include "engine/Sprite.h"

// Nodes that put something of the game into the animation of a scene file. Each gets what it shows
// from whoever reads the file:
//
//   addChild(readScene("ccbPic/ccbi/eft_stp.ccbi", {{"tag_stp", loader<ScenePVPGoldParam>(1.5f)}},
//                      [this] { goOn(); }));

namespace kelvara {

/// Says what to build for the parts of one class.
struct SceneBinding {
  std::string className;
  std::function<Node*()> loader;
  /// Where to add the node if the file has no such part.
  std::optional<Point> place = {};
  float scale = 1;
};

/// The arguments are those of the node's `init`.
template <class SceneNode, class... Args>
std::function<Node*()> loader(Args... args) {
  return [=] { return make<SceneNode>(args...); };
}

/// Reads a scene file and starts its animation. `ended` runs when that ends, even if the file is
/// missing.
SceneFile* readScene(std::string_view file, const std::vector<SceneBinding>& bindings = {},
                     std::function<void()> ended = {});

/// Marks the place of a button on the login screen, which finds the node in `slot`.
struct SceneLoginButtonNode : Sprite {
  using Sprite::init;
  bool init(Node** slot) {
    *slot = this;
    return true;
  }
};

/// A picture that fades with its part.
struct ScenePicture : Sprite {
  using Sprite::init;
  bool init(std::string_view file);
};

/// The picture of the button that enters the game.
struct SceneLoginButtonNode4 : ScenePicture {
  bool init() override { return ScenePicture::init("UI/StartMenu/btn_strGam.png"); }
};

// Why a battle was lost.
struct SceneBattleFailTimeOver : ScenePicture {
  bool init() override { return ScenePicture::init("UI/BattleMenu/txt_falCdt1.png"); }
};
struct SceneBattleFailPlayerDied : ScenePicture {
  bool init() override { return ScenePicture::init("UI/BattleMenu/txt_falCdt2.png"); }
};

// The stamp on the condition of a victory.
struct SceneBattlePassed : Sprite {
  bool init() override;
};
struct SceneBattleUnpass : Sprite {
  bool init() override;
};

// The multiplier of a reward.
struct ScenePVPPtsParam : Sprite {
  using Sprite::init;
  bool init(float multiplier);
};
using ScenePVPGoldParam = ScenePVPPtsParam;
/// The multiplier of experience, without a trailing 0.
struct ScenePVPExpParam : Sprite {
  using Sprite::init;
  bool init(float multiplier);
};

/// A node that shows only what the file describes.
using SceneEffect = Sprite;

/// The winning streak in the weekend match.
struct SceneComboNumber : Sprite {
  using Sprite::init;
  /// Takes the server's count: one more than the wins. A count of 1 is shown as 15, the
  /// longest streak.
  bool init(int winStreak);
};

}  // namespace kelvara

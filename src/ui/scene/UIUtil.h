#pragma once

namespace kelvara {

/// How far the scenes shrink so that the whole design area stays visible on this screen.
struct UIUtil {
  /// Measures the screen on its first call, and again after `_init` was reset.
  static void lazyInit();

  static bool _init;
  static bool _bWallVertical;  // the scene leaves bars above and below, not at the sides
  static float _sceneScale;    // at most 1
};

}  // namespace kelvara

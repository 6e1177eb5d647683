#pragma once

namespace kelvara {

/// How far the scenes shrink so that the whole design area stays visible on this screen.
struct UIUtil {
  /// Measures the screen on its first call, and once more after `_init` was taken back.
  static void lazyInit();

  static bool _init;
  static bool _bWallVertical;  // the bars that are left lie above and below
  static float _sceneScale;    // at most 1
};

}  // namespace kelvara

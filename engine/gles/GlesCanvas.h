#pragma once

#include <GLES2/gl2.h>

#include <memory>
#include <set>

#include "engine/BatchCanvas.h"

namespace kelvara {

class GlesTexture;

/// Draws with OpenGL ES 2 into the bound frame buffer of the host's context; the host shows the
/// picture. A frame doesn't rely on any state that the host has left, and leaves nothing bound or
/// enabled, as in a new context.
class GlesCanvas : public BatchCanvas {
 public:
  /// For the context that is current on this thread, which must also be current in all later calls
  /// and in the destructor. Null, with the reason in the log, when there is none or it can't be
  /// used. Call `setView` before the first frame.
  static std::unique_ptr<GlesCanvas> create();
  ~GlesCanvas() override;

  /// For when the old context was lost and another one is current: recreates everything that was in
  /// it. False, with the reason in the log, when nothing can be drawn there.
  bool renew();

  Picture picture() override;
  RetainRef<Texture> makeTexture(const Picture& picture, PixelFormat format,
                                 std::string_view file) override;
  void begin() override;
  void present() override;

 private:
  GlesCanvas() = default;
  void drawBatch(const Texture* texture, Blend blend, std::span<const Vertex> corners,
                 std::span<const uint16_t> triangles) override;
  void clipPixels(const PixelRect& area) override;

  /// 0, with a log line, when it can't be made.
  GLuint upload(const Picture& picture, PixelFormat format);

  GLuint program_ = 0;
  GLint mostPixels_ = 0;  // along a texture's side
  /// All live textures. They refer to this set weakly, so that those that outlive the canvas can
  /// tell.
  std::shared_ptr<std::set<GlesTexture*>> textures_ = std::make_shared<std::set<GlesTexture*>>();
  RetainRef<Texture> white_;  // for quads without a texture
};

}  // namespace kelvara

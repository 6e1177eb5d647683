#pragma once

#include <GLES2/gl2.h>

#include <memory>
#include <set>

#include "engine/BatchCanvas.h"

namespace kelvara {

class GlesTexture;

/// Draws with OpenGL ES 2 into the host's context and its bound frame buffer; the host shows the
/// picture. A frame relies on no state that the host has left. After it nothing is bound or
/// switched on, as in a new context.
class GlesCanvas : public BatchCanvas {
 public:
  /// For the context that is current on this thread, as it must be in every call and in the end.
  /// Null, with the reason in the log, when there is none or it can't be used. The first frame
  /// needs a `setView`.
  static std::unique_ptr<GlesCanvas> create();
  ~GlesCanvas() override;

  /// The old context is gone, and another one is current: makes all that was in it once more.
  /// False, with the reason in the log, when nothing can be drawn there.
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
  /// All that are alive. Those that outlive the canvas find it gone.
  std::shared_ptr<std::set<GlesTexture*>> textures_ = std::make_shared<std::set<GlesTexture*>>();
  RetainRef<Texture> white_;  // for quads without a texture
};

}  // namespace kelvara

#include "engine/gles/GlesCanvas.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "engine/Textures.h"

namespace kelvara {

class GlesTexture : public Texture {
 public:
  GlesTexture(const Picture& picture, PixelFormat format, std::string_view file,
              const std::shared_ptr<std::set<GlesTexture*>>& all)
      : Texture(picture.width, picture.height), format(format), file_(file), all_(all) {
    if (file.empty()) pixels_ = picture;
    all->insert(this);
  }
  ~GlesTexture() override {
    const auto all = all_.lock();
    if (all && all->erase(this)) glDeleteTextures(1, &name);
  }

  /// What it was made from, to make it again; nothing when its file is gone.
  std::optional<Picture> picture() const {
    return file_.empty() ? pixels_ : TextureCache::instance().read(file_);
  }

  const PixelFormat format;
  GLuint name = 0;  // stays so when it can't be made

 private:
  const std::string file_;
  Picture pixels_;  // without a file
  const std::weak_ptr<std::set<GlesTexture*>> all_;
};

namespace {

enum Attribute : GLuint { Place, Texel, Tint, AttributeCount };

constexpr const char* kVertexShader = R"(
uniform vec2 size;
attribute vec2 place, texel;
attribute vec4 tint;
varying vec2 at;
varying vec4 colour;
void main() {
  at = texel;
  colour = tint;
  gl_Position = vec4(place / size * vec2(2, -2) + vec2(-1, 1), 0, 1);
})";

// Less than high precision can't tell the texels of a large sheet apart.
constexpr const char* kFragmentShader = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D picture;
varying vec2 at;
varying vec4 colour;
void main() { gl_FragColor = texture2D(picture, at) * colour; })";

void attachShader(GLuint program, GLenum kind, const char* source) {
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  glAttachShader(program, shader);
  glDeleteShader(shader);  // takes effect when the program is deleted
}

/// 0, with the reason in the log, when it can't be made.
GLuint makeProgram() {
  if (!glGetString(GL_VERSION)) {
    log("Nothing can be drawn: the calling thread has no OpenGL ES context");
    return 0;
  }
  const GLuint program = glCreateProgram();
  attachShader(program, GL_VERTEX_SHADER, kVertexShader);
  attachShader(program, GL_FRAGMENT_SHADER, kFragmentShader);
  glBindAttribLocation(program, Place, "place");
  glBindAttribLocation(program, Texel, "texel");
  glBindAttribLocation(program, Tint, "tint");
  glLinkProgram(program);
  GLint linked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  if (linked) return program;
  char reason[500] = "";
  glGetProgramInfoLog(program, sizeof reason, nullptr, reason);
  log("Nothing can be drawn: the shaders don't link: {}", reason);
  glDeleteProgram(program);
  return 0;
}

}  // namespace

std::unique_ptr<GlesCanvas> GlesCanvas::create() {
  std::unique_ptr<GlesCanvas> canvas(new GlesCanvas);
  if (!canvas->renew()) return nullptr;
  Picture white(1, 1);
  std::ranges::fill(white.rgba, 255);
  canvas->white_ = canvas->makeTexture(white, PixelFormat::Rgba8888, {});
  return canvas;
}

GlesCanvas::~GlesCanvas() {
  const auto textures = std::exchange(textures_, nullptr);  // none deletes itself any more
  // A context that was lost took all with it, and in the next the names may mean something else.
  if (!glIsProgram(program_) || glGetAttribLocation(program_, "texel") != Texel) return;
  glDeleteProgram(program_);
  for (const GlesTexture* texture : *textures) glDeleteTextures(1, &texture->name);
}

bool GlesCanvas::renew() {
  program_ = makeProgram();
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &mostPixels_);
  for (GlesTexture* texture : *textures_) {
    const auto picture = program_ ? texture->picture() : std::nullopt;
    texture->name = picture ? upload(*picture, texture->format) : 0;
  }
  return program_ != 0;
}

Picture GlesCanvas::picture() {
  flush();
  Picture picture(width(), height());
  glPixelStorei(GL_PACK_ALIGNMENT, 4);
  glReadPixels(0, 0, width(), height(), GL_RGBA, GL_UNSIGNED_BYTE, picture.rgba.data());
  // OpenGL's lowest row comes first.
  for (int y = 0; y < height() / 2; ++y)
    std::swap_ranges(picture.at(0, y), picture.at(0, y) + width() * 4,
                     picture.at(0, height() - 1 - y));
  return picture;
}

RetainRef<Texture> GlesCanvas::makeTexture(const Picture& picture, PixelFormat format,
                                           std::string_view file) {
  const auto texture = makeRef<GlesTexture>(picture, format, file, textures_);
  texture->name = upload(picture, format);
  return texture;
}

GLuint GlesCanvas::upload(const Picture& picture, PixelFormat format) {
  const auto& [width, height, rgba] = picture;
  GLuint name = 0;
  if (picture.isWhole() && std::max(width, height) <= mostPixels_) {
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    // Without these, textures whose sides aren't powers of two can't be drawn.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (format == PixelFormat::Rgba4444)
      glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4,
                   packed4444(rgba).data());
    else
      glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                   rgba.data());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glBindTexture(GL_TEXTURE_2D, 0);
  }
  if (!name) log("No texture of {} x {} can be made", width, height);
  return name;
}

void GlesCanvas::drawBatch(const Texture* texture, Blend blend, std::span<const Vertex> corners,
                           std::span<const uint16_t> triangles) {
  const GLuint name = static_cast<const GlesTexture*>(texture ? texture : white_.get())->name;
  if (!name) return;
  glBindTexture(GL_TEXTURE_2D, name);
  // The picture itself stays opaque.
  if (blend == Blend::Normal)
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  else
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
  const Vertex& first = corners.front();
  glVertexAttribPointer(Place, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &first.at);
  glVertexAttribPointer(Texel, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &first.u);
  glVertexAttribPointer(Tint, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), &first.r);
  glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(triangles.size()), GL_UNSIGNED_SHORT,
                 triangles.data());
}

void GlesCanvas::clipPixels(const PixelRect& area) {
  glScissor(area.x, height() - area.y - area.height, area.width, area.height);
}

void GlesCanvas::begin() {
  for (const GLenum unwanted : {GL_CULL_FACE, GL_DEPTH_TEST, GL_STENCIL_TEST,
                                GL_SAMPLE_ALPHA_TO_COVERAGE, GL_SAMPLE_COVERAGE})
    glDisable(unwanted);
  glEnable(GL_BLEND);
  glEnable(GL_SCISSOR_TEST);
  glBlendEquation(GL_FUNC_ADD);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glViewport(0, 0, width(), height());

  glUseProgram(program_);
  glUniform2f(glGetUniformLocation(program_, "size"), static_cast<float>(width()),
              static_cast<float>(height()));
  glActiveTexture(GL_TEXTURE0);
  // The vertices are in our own memory, not in a buffer.
  glBindBuffer(GL_ARRAY_BUFFER, 0);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
  for (GLuint attribute = 0; attribute < AttributeCount; ++attribute)
    glEnableVertexAttribArray(attribute);

  BatchCanvas::begin();
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void GlesCanvas::present() {
  BatchCanvas::present();
  for (GLuint attribute = 0; attribute < AttributeCount; ++attribute)
    glDisableVertexAttribArray(attribute);
  glBindTexture(GL_TEXTURE_2D, 0);
  glUseProgram(0);
  glDisable(GL_BLEND);
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace kelvara

/*
 * Gathers pictures, texts, boxes and polygons as coloured quads in screen pixels and sends them to
 * OpenGL ES 2 in as few draws as their order allows. Between `begin` and `end`, each drawing call
 * gets its texture or mask, asks `start` for a batch and adds corners; `flush` draws the batches.
 * The top of `states_` places and tints, the top of `clips_` cuts. Getting a mask or a kept figure
 * may flush and clear an atlas, so that has to come before `start`. Colours are multiplied by
 * their opacity throughout.
 */
#include "engine/gl/GlCanvas.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstddef>
#include <cstring>
#include <utility>

#include "engine/Frames.h"
#include "engine/Log.h"
#include "engine/Programs.h"
#include "engine/gl/NewTexture.h"

namespace {
// Four corners each make 65536, so the indices run from 0 to 65535.
constexpr int kQuadsADraw = 16384;  // as many as 16-bit indices can name

// `screen` holds 2 / width and 2 / height: pixel 0 goes to -1 and pixel `width` to 1, with y
// upwards.
constexpr const char* kVertexStage = R"(
attribute vec2 place, onPicture;
attribute vec4 color;
uniform vec2 screen;
varying vec2 spot;
varying vec4 multiplied;
void main() {
  gl_Position = vec4(place * screen - 1.0, 0.0, 1.0);
  spot = onPicture;
  multiplied = color;
})";

constexpr const char* kFragmentStart = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec2 spot;
varying vec4 multiplied;
uniform sampler2D picture;
)";

// Smaller pictures of a texture are taken later than the GPU would, so that what is nearly as large as drawn stays sharp.
constexpr const char* kPlain = "void main() { gl_FragColor = texture2D(picture, spot, -0.7) * multiplied; }";

// Textures and colours are multiplied by their opacity; looks are written as if they weren't.
constexpr const char* kLookStart = R"(
uniform vec2 size;
vec4 straight(vec4 c) { return c.a > 0.0 ? vec4(c.rgb / c.a, c.a) : c; }
vec4 at(vec2 p) { return straight(texture2D(picture, p, -0.7)); }
#define tint straight(multiplied)
)";
// A look gives an ordinary colour; it is multiplied by its opacity here, as the blending set in
// `begin` expects.
constexpr const char* kLookEnd = R"(
void main() {
  vec4 c = clamp(look(), 0.0, 1.0);
  gl_FragColor = vec4(c.rgb * c.a, c.a);
})";

GLuint stage(GLenum kind, const std::string& text, const std::string& name) {
  const GLuint shader = glCreateShader(kind);
  const char* source = text.c_str();
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (!good) {
    char log[1000] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    cclog("error:program:" + name + " can't be built: " + log);
  }
  return shader;
}

// Multiplies two values of 0 to 255 as if 255 were 1, rounded: 255 with 255 stays 255, and 200
// with 128 gives 100.
uint8_t times(int a, int b) { return uint8_t((a * b + 127) / 255); }

// `t` is clamped because `nineParts` asks for rows outside the box too, where a fade sticks out;
// they take the colour of the nearer edge.
Color mix(Color a, Color b, float t) {
  t = std::clamp(t, 0.f, 1.f);
  const auto between = [t](int x, int y) { return uint8_t(std::lround(float(x) + float(y - x) * t)); };
  return {between(a.r, b.r), between(a.g, b.g), between(a.b, b.b), between(a.a, b.a)};
}

/// Whether textures of any size may have smaller pictures of themselves.
bool canShrink() {
  // glGetString may give null, which counts as not having the word.
  const auto has = [](GLenum what, const char* word) {
    const auto* text = reinterpret_cast<const char*>(glGetString(what));
    return text && std::strstr(text, word);
  };
  return has(GL_VERSION, "OpenGL ES 3") || has(GL_EXTENSIONS, "GL_OES_texture_npot");
}

/// Adds to a picture of half the size what the rows of the larger one from there on give, an even number of them but for the last.
void halve(const Pixels& whole, int from, int rows, Pixels& half) {
  half.width = std::max(1, whole.width / 2);
  half.height = std::max(1, whole.height / 2);
  // The last part fills up to the full height. For a picture one row high, (0 + 1) / 2 would be 0
  // and the row would be lost; of an odd height such as 5, the last row is left out.
  const int end = from + rows < whole.height ? (from + rows) / 2 : half.height;
  half.rgba.reserve(size_t(half.width) * size_t(half.height) * 4);
  half.rgba.resize(size_t(half.width) * size_t(end) * 4);
  // Steps in bytes to the right and lower neighbour. With a single column or row the step is 0, so
  // a pixel is averaged with itself instead of reading past the end.
  const size_t right = whole.width > 1 ? 4 : 0, below = whole.height > 1 ? size_t(whole.width) * 4 : 0;
  for (int y = from / 2; y < end; y++) {
    const uint8_t* p = &whole.rgba[size_t(y) * 2 * size_t(whole.width) * 4];
    uint8_t* to = &half.rgba[size_t(y) * size_t(half.width) * 4];
    for (int x = 0; x < half.width; x++, p += 2 * right, to += 4)
      for (size_t i = 0; i < 4; i++) to[i] = uint8_t((p[i] + p[i + right] + p[i + below] + p[i + right + below] + 2) / 4);
  }
}

Rect grow(Rect r, float by) { return {r.x - by, r.y - by, r.w + 2 * by, r.h + 2 * by}; }
// Eighths of a pixel, so that nearly equal sizes share a mask: 10 and 10.05 both give 80.
int64_t part(float pixels) { return std::lround(pixels * 8); }  // sizes in keys

// The first number of each mask key, which keeps kinds apart even if the numbers after it agree.
enum Shape : int64_t { kCorner, kOrnament, kLetter, kGrain, kWhite };
}  // namespace

// Batches point to this, not to the id, so an entry has to stay at its address while quads for it
// are gathered. The id may be that of the ordinary program, when the named one is missing or can't
// be linked.
struct GlCanvas::Built {
  GLuint id = 0;
  const Program* look = nullptr;  // nothing for the ordinary one
  int version = 0;
};

// What `text` leaves with the TextLines for later frames. The pieces are copies of places on the
// mask atlas, worthless once that is cleared; so `generation` is compared, as are the scale and
// the part of the text that is wanted.
struct GlCanvas::DrawnText {
  struct Piece {
    MaskAtlas::Place mask;
    Vec2 at;  // its upper left corner, in pixels from that of the text, y down
    int color;
  };
  float scale;
  int generation;
  Rect wanted;
  std::vector<Piece> pieces;
};

GlCanvas::GlCanvas() {
  glGenBuffers(1, &buffer_);
  glGenBuffers(1, &indices_);
  std::vector<uint16_t> indices;
  // Each quad is two triangles, 0 1 2 and 0 2 3; the second quad gets 4 5 6 and 4 6 7. The indices
  // are the same for all batches and are sent just once.
  for (int quad = 0; quad < kQuadsADraw; quad++)
    for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(uint16_t(quad * 4 + corner));
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
  // Has to be there before any named program, since `build` falls back on it.
  program_ = build("");
}

GlCanvas::~GlCanvas() {
  for (auto& [name, program] : built_) glDeleteProgram(program->id);
  for (auto& film : films_) glDeleteTextures(1, &film.texture);
  const GLuint buffers[] = {buffer_, indices_};
  glDeleteBuffers(2, buffers);
}

// Gives the entry for a name and compiles when there is no program yet or the look has a new
// version. The entry itself is reused, so whoever holds a pointer to it draws with the new program
// from then on.
GlCanvas::Built* GlCanvas::build(const std::string& name) {
  auto& built = built_[name];
  const Program* look = name.empty() ? nullptr : programs::find(name);
  if (!built) built = std::make_unique<Built>();
  // Without a look an entry that has an id stands as it is, so a missing name is logged once and
  // then draws with the ordinary program.
  if (built->id && (!look || built->version == look->version)) return built.get();
  if (!name.empty() && !look) {
    cclog("error:program:" + name + " not found");
    built->id = built_[""]->id;
    return built.get();
  }
  // Batches reach the program through this entry, so they would otherwise be drawn with the new
  // id.
  flush();  // what was gathered for its older version
  built->id = glCreateProgram();
  built->look = look;
  built->version = look ? look->version : 0;
  const GLuint stages[] = {stage(GL_VERTEX_SHADER, kVertexStage, name),
                           stage(GL_FRAGMENT_SHADER, kFragmentStart + (look ? kLookStart + look->look + kLookEnd : std::string(kPlain)), name)};
  for (GLuint shader : stages) {
    glAttachShader(built->id, shader);
    glDeleteShader(shader);  // with the program
  }
  // Binding counts from the next linking on, so it comes before glLinkProgram. The numbers are
  // those that `send` gives to glVertexAttribPointer.
  glBindAttribLocation(built->id, 0, "place");
  glBindAttribLocation(built->id, 1, "onPicture");
  glBindAttribLocation(built->id, 2, "color");
  glLinkProgram(built->id);
  GLint good = 0;
  glGetProgramiv(built->id, GL_LINK_STATUS, &good);
  // The version stays noted, so a broken look isn't compiled again until it changes. `send` still
  // offers the look's values, which OpenGL ignores because the ordinary program has no place for
  // them.
  if (!good && look) built->id = built_[""]->id;
  return built.get();
}

void GlCanvas::program(const std::string& name) { program_ = build(name); }

void GlCanvas::begin(int width, int height, Size world) {
  for (unsigned name : Texture::gpuLeftovers()) glDeleteTextures(1, &name);
  Texture::gpuLeftovers().clear();
  // Pixels for one unit of the world: 1600 pixels over 800 units give 2. Masks are made for this
  // scale, so a new one makes them all useless.
  if (const float scale = float(width) / world.w; scale != scale_ || width != width_) {
    atlas_.clear();
    scale_ = scale;
  }
  width_ = width;
  height_ = height;
  late_.clear();
  sendAhead();
  draws_ = 0;
  filmsShown_ = 0;
  // `kept` sets the count back to 0. After more than 1000 frames without it the texture goes,
  // which at 2048 by 2048 with 4 bytes a pixel is 16 MB.
  if (figures_ && ++figuresIdle_ > 1000) figures_.reset();  // the map with the crowd is long gone
  // The bottom of both stacks: the world scaled to pixels from the lower left corner, and the
  // whole screen without slanting edges.
  states_ = {{Affine{scale_, 0, 0, scale_, 0, 0}, {}}};
  clips_ = {{{0, 0, float(width), float(height)}, {}}};
  glViewport(0, 0, width, height);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_BLEND);
  // The source isn't multiplied again, as its colours already are. A colour with opacity 0 but
  // some red, green or blue therefore adds light to what is below, which is how `colorOf` makes
  // light.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

/// Sends the next part of what screens will show, so that no frame has to send it all.
void GlCanvas::sendAhead() {
  // So many pixels a frame: a picture of 2048 by 2048 needs 16 frames for its full size alone, at
  // 128 rows each.
  constexpr int kPixels = 512 * 512;
  if (!ahead_) {
    ahead_ = frames::takeAhead();
    sent_ = {};
  }
  // `textureOf` may have finished the same texture during the last frame; then nothing is sent and
  // it is just let go below.
  if (ahead_ && !ahead_->gpuName) send(*ahead_, sent_, kPixels);
  if (!ahead_ || !ahead_->gpuName) return;
  ahead_->forgetPixels();
  ahead_ = nullptr;
}

void GlCanvas::end() { flush(); }

// Each state holds the product of all above it, so the top one is enough to place and tint a
// corner.
void GlCanvas::enter(const Affine& toParent, Color color) { states_.push_back({now().toPixels * toParent, now().color * color}); }

// Packed with red in the lowest byte, multiplied by the state's colour and then by its opacity:
// 200, 100, 0 at opacity 128 become 100, 50, 0, 128. Light gets opacity 0, so it adds without
// covering.
uint32_t GlCanvas::colorOf(Color c) const {
  c = c * now().color;
  return uint32_t(times(c.r, c.a)) | uint32_t(times(c.g, c.a)) << 8 | uint32_t(times(c.b, c.a)) << 16 | uint32_t(now().light ? 0 : c.a) << 24;
}

// True when nothing is turned, mirrored or grown, so that a pixel of a mask falls on one pixel of
// the screen. In other cases rounding to pixels would make moving things jump.
bool GlCanvas::upright() const {
  const Affine& m = now().toPixels;
  return m.b == 0 && m.c == 0 && std::abs(m.a - scale_) < 0.001f && std::abs(m.d - scale_) < 0.001f;
}

Rect GlCanvas::onPixels(Rect r) const {
  if (!upright()) return r;
  const Affine& m = now().toPixels;
  const auto snap = [](float v, float scale, float move) { return (std::round(v * scale + move) - move) / scale; };
  const float left = snap(r.x, m.a, m.tx), low = snap(r.y, m.d, m.ty);
  return {left, low, snap(r.x + r.w, m.a, m.tx) - left, snap(r.y + r.h, m.d, m.ty) - low};
}

// Gathering

bool GlCanvas::start(unsigned texture, Size pictureSize, Rect pixels) {
  // `pixels` must enclose all that will be added, because the order of drawing is judged by it.
  // After false nothing shows, and the caller must add nothing, as `batch_` wasn't chosen for it.
  const Clip& clip = clips_.back();
  const Rect seen = pixels.cut(clip.box);
  if (seen.w <= 0 || seen.h <= 0) return false;
  cutting_ = !clip.edges.empty() || !(seen == pixels);

  // The squares it lies on, of 64 by 64 over the screen
  const auto square = [](float at, int size) { return std::clamp(int(at * 64 / float(size)), 0, 63); };
  const int left = square(seen.x, width_), right = square(seen.x + seen.w, width_);
  const int low = square(seen.y, height_), high = square(seen.y + seen.h, height_);
  // One bit for each column from left to right. On a screen 1280 wide, pixels 100 to 300 lie on
  // columns 5 to 15, which gives 11 bits shifted by 5.
  const uint64_t columns = (~uint64_t(0) >> (63 - (right - left))) << left;

  // Into the earliest fitting batch that nothing after it forbids
  batch_ = nullptr;
  // Goes from the newest batch back. A fitting batch is noted before its squares are tested, since
  // quads within one batch keep their order; behind a batch that shares a square the search ends,
  // or the new quad would be drawn below it. So an icon, a text over it and an icon elsewhere take
  // two batches.
  for (size_t i = used_; i-- > 0;) {
    Batch& batch = batches_[i];
    if (batch.texture == texture && batch.program == program_) batch_ = &batch;
    if (std::any_of(&batch.cover.rows[size_t(low)], &batch.cover.rows[size_t(high)] + 1, [&](uint64_t row) { return row & columns; })) break;
  }
  if (!batch_) {
    // `used_` counts the batches in play; those beyond it are kept for their memory.
    if (used_ == batches_.size()) batches_.emplace_back();
    batch_ = &batches_[used_++];
    batch_->texture = texture;
    batch_->program = program_;
    batch_->pictureSize = pictureSize;
    batch_->cover = {};
    batch_->corners.clear();
  }
  for (int row = low; row <= high; row++) batch_->cover.rows[size_t(row)] |= columns;
  return true;
}

// Needs a `start` that returned true. Corners are tested only if the bounds stick out of the clip
// or it has slanting edges; a quad wholly inside a plain box goes in uncut.
void GlCanvas::add(const Quad& quad) {
  const Clip& clip = clips_.back();
  const bool whole = !cutting_ || (clip.edges.empty() && std::all_of(quad.begin(), quad.end(), [&](auto& corner) { return clip.box.contains(corner.at); }));
  if (!whole) return addCut(quad);
  batch_->corners.insert(batch_->corners.end(), quad.begin(), quad.end());
}

// Cuts the quad by one edge after another, each time keeping the part on the inner side, and makes
// quads of what remains. If nothing remains, the loops run empty.
void GlCanvas::addCut(const Quad& quad) {
  const Clip& clip = clips_.back();
  const Rect& box = clip.box;
  // An edge is a, b, c with a * x + b * y + c at least 0 inside. For a left side at 10, x = 12
  // gives 2 and x = 7 gives -3.
  const Edge sides[] = {{1, 0, -box.x}, {-1, 0, box.x + box.w}, {0, 1, -box.y}, {0, -1, box.y + box.h}};
  static std::vector<Corner> shape, cut;  // keep their memory
  shape.assign(quad.begin(), quad.end());
  for (size_t i = 0; i < 4 + clip.edges.size(); i++) {
    const Edge& edge = i < 4 ? sides[i] : clip.edges[i - 4];
    const auto inside = [&](const Corner& corner) { return corner.at.x * edge.a + corner.at.y * edge.b + edge.c; };
    cut.clear();
    for (size_t k = 0; k < shape.size(); k++) {
      const Corner &from = shape[k], &to = shape[(k + 1) % shape.size()];
      const float a = inside(from), b = inside(to);
      if (a >= 0) cut.push_back(from);
      // Both ends on one side means no crossing. Past this line a and b differ, so the division is
      // sound: 2 and -6 cross at a quarter of the way.
      if ((a >= 0) == (b >= 0)) continue;
      const float t = a / (a - b);
      Corner middle{from.at + (to.at - from.at) * t, from.on + (to.on - from.on) * t, 0};
      for (int shift = 0; shift < 32; shift += 8) {
        // The four channels are mixed one by one, so that none carries over into the next.
        const float x = float(from.color >> shift & 255), y = float(to.color >> shift & 255);
        middle.color |= uint32_t(std::lround(x + (y - x) * t)) << shift;
      }
      cut.push_back(middle);
    }
    shape.swap(cut);
  }
  // A fan around the first corner, two triangles to a quad. Five corners give 0 1 2 3 and 0 3 4 4,
  // where the doubled corner makes the second triangle empty.
  for (size_t i = 1; i + 1 < shape.size(); i += 2) {
    const Corner& last = shape[std::min(i + 2, shape.size() - 1)];
    batch_->corners.insert(batch_->corners.end(), {shape[0], shape[i], shape[i + 1], last});
  }
}

// Draws in the order the batches were made, which the search in `start` counts on. Afterwards
// `batch_` is no longer in play, so `start` has to be called again before adding.
void GlCanvas::flush() {
  for (size_t i = 0; i < used_; i++) send(batches_[i], width_, height_);
  used_ = 0;
}

// Also used by `keep` for the figures' texture, hence the size as a parameter instead of the
// screen's.
void GlCanvas::send(const Batch& batch, int width, int height) {
  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  for (GLuint i : {0u, 1u, 2u}) glEnableVertexAttribArray(i);
  glUseProgram(batch.program->id);
  glUniform2f(glGetUniformLocation(batch.program->id, "screen"), 2 / float(width), 2 / float(height));
  if (batch.program->look) {
    glUniform2f(glGetUniformLocation(batch.program->id, "size"), batch.pictureSize.w, batch.pictureSize.h);
    for (auto& [name, values] : batch.program->look->values) {
      const GLint place = glGetUniformLocation(batch.program->id, name.c_str());
      if (values.size() == 1) glUniform1fv(place, 1, values.data());
      if (values.size() == 2) glUniform2fv(place, 1, values.data());
      if (values.size() == 3) glUniform3fv(place, 1, values.data());
      if (values.size() == 4) glUniform4fv(place, 1, values.data());
    }
  }
  glBindTexture(GL_TEXTURE_2D, batch.texture);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(batch.corners.size() * sizeof(Corner)), batch.corners.data(), GL_STREAM_DRAW);
  // The indices reach no further than 16384 quads, so for each further piece the attributes start
  // later in the buffer. 20000 quads take two draws, of 16384 and 3616.
  for (size_t from = 0; from < batch.corners.size(); from += size_t(kQuadsADraw) * 4) {
    const auto at = [from](size_t field) { return reinterpret_cast<const void*>(from * sizeof(Corner) + field); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, at)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, on)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner), at(offsetof(Corner, color)));
    const size_t quads = std::min(batch.corners.size() - from, size_t(kQuadsADraw) * 4) / 4;
    glDrawElements(GL_TRIANGLES, GLsizei(quads * 6), GL_UNSIGNED_SHORT, nullptr);
    draws_++;
  }
}

// `make` runs only if the atlas lacks the key. The place returned holds until the atlas is
// cleared, so callers use or copy it before they ask for another mask.
template <class Make> const MaskAtlas::Place& GlCanvas::mask(const MaskAtlas::Key& key, Make make) {
  if (const auto* known = atlas_.find(key)) return *known;
  const Mask made = make();
  if (const auto* added = atlas_.add(key, made)) return *added;
  flush();  // full: draw what needs the old shapes, then begin anew
  atlas_.clear();
  return *atlas_.add(key, made);
}

// Pictures and polygons

unsigned GlCanvas::textureOf(const Texture& texture) {
  if (texture.gpuName) return texture.gpuName;
  late_.push_back(texture.file);
  Upload whole;
  // Sends all that is left at once. If it is the texture being sent ahead, its own progress is
  // taken up, so the rows already there aren't sent twice.
  send(texture, &texture == ahead_.get() ? sent_ : whole, INT_MAX);
  texture.forgetPixels();
  return texture.gpuName;
}

// Sends rows until about `most` pixels are gone, and notes in `upload` where to go on. `gpuName`
// is set at the very end, so a texture that has one is complete.
void GlCanvas::send(const Texture& texture, Upload& upload, int most) {
  // Stands in for a picture without pixels, so that its texture gets a name too and isn't tried
  // again at each use.
  static const Pixels kNothing{1, 1, {0, 0, 0, 0}};
  static const bool shrinks = canShrink();
  const bool smaller = shrinks && !texture.small && !texture.file.ends_with(".jpg");  // those are grounds, which fill the screen
  const GLenum format = texture.small ? GL_RGB : GL_RGBA, type = texture.small ? GL_UNSIGNED_SHORT_5_6_5 : GL_UNSIGNED_BYTE;
  if (upload.name) {
    glBindTexture(GL_TEXTURE_2D, upload.name);
  } else {
    upload.name = newTexture();
    if (smaller) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);  // tells what room it needs
  }
  // Rows of 16-bit pixels needn't fill 4 bytes: 5 pixels are 10 bytes, and with 4 OpenGL would
  // look for the next row at 12.
  glPixelStorei(GL_UNPACK_ALIGNMENT, texture.small ? 2 : 4);
  while (most > 0 && !texture.gpuName) {
    // Level 0 comes from the texture itself, each further one from the half made while the level
    // before was sent.
    const Pixels& pixels = upload.level ? upload.picture : texture.pixels().rgba.empty() ? kNothing : texture.pixels();
    if (!upload.rows) glTexImage2D(GL_TEXTURE_2D, upload.level, GLint(format), pixels.width, pixels.height, 0, format, type, nullptr);
    // An even number of rows, at least 2, because `halve` takes them in pairs; only the end of a
    // picture may be odd. At 900 pixels wide, 262144 pixels give 291 rows, cut to 290.
    const int rows = std::min(std::max(2, most / pixels.width / 2 * 2), pixels.height - upload.rows);
    const uint8_t* p = &pixels.rgba[size_t(upload.rows) * size_t(pixels.width) * 4];
    std::vector<uint16_t> packed(texture.small ? size_t(rows) * size_t(pixels.width) : 0);
    for (auto& pixel : packed) {
      // Five bits of red, six of green, five of blue; opacity is dropped.
      pixel = uint16_t(p[0] >> 3 << 11 | p[1] >> 2 << 5 | p[2] >> 3);
      p += 4;
    }
    const void* sent = texture.small ? static_cast<const void*>(packed.data()) : p;
    glTexSubImage2D(GL_TEXTURE_2D, upload.level, 0, upload.rows, pixels.width, rows, format, type, sent);
    if (smaller) halve(pixels, upload.rows, rows, upload.half);
    upload.rows += rows;
    most -= rows * pixels.width;
    if (upload.rows < pixels.height) continue;
    // Goes on down to a single pixel, as 8 by 4, 4 by 2, 2 by 1, 1 by 1: OpenGL treats a texture
    // with this filter as incomplete if a level is missing.
    if (smaller && pixels.width * pixels.height > 1) {
      upload.picture = std::exchange(upload.half, {});
      upload.level++;
      upload.rows = 0;
    } else {
      texture.gpuName = upload.name;
    }
  }
}

// A frame without a texture is drawn from its look, with its label shrunk or grown to fit and
// centred on the place; one with a texture becomes a single quad.
void GlCanvas::picture(const Frame& frame, Rect place, Color tint) {
  if (!frame.texture) {
    box(*frame.look, place, frame.color * tint);
    if (!frame.label) return;
    // The smaller ratio, so that the label fits both ways: a frame of 100 by 50 shown at 200 by 50
    // keeps its label at 1.
    const float scale = std::min(place.w / frame.size.w, place.h / frame.size.h);
    const Size label = frame.label->size();
    enter({scale, 0, 0, scale, place.middle().x, place.middle().y}, tint);
    text(*frame.label, {-label.w / 2, -label.h / 2, label.w, label.h});
    leave();
    return;
  }
  // Leaves a gap for now instead of holding up the frame with the sending; `Window::picture` turns
  // this off.
  if (leavesOut && frame.texture->mayWait && !frame.texture->gpuName) return;
  const unsigned texture = textureOf(*frame.texture);
  const Size whole = frame.texture->size();
  if (!start(texture, whole, now().toPixels.around(place))) return;
  const Rect& p = frame.part;
  const float left = p.x / whole.w, right = (p.x + p.w) / whole.w, top = p.y / whole.h, low = (p.y + p.h) / whole.h;
  std::array<Vec2, 4> on{{{left, top}, {right, top}, {right, low}, {left, low}}};
  // The part lies on the texture turned by a quarter: the upper left corner of the place takes
  // what lies at the upper right of the part.
  if (frame.turned) std::rotate(on.begin(), on.begin() + 1, on.end());
  addRect(place, on, colorOf(tint), colorOf(tint));
}

/// `on`: what of the texture goes to the corners, from the upper left one clockwise.
void GlCanvas::addRect(Rect r, const std::array<Vec2, 4>& on, uint32_t top, uint32_t bottom) {
  const Affine& m = now().toPixels;
  // The matrix is applied to one corner and the two sides; the other corners are sums. World y
  // goes up, so `first + y` is the upper left.
  const Vec2 first = m * Vec2{r.x, r.y}, x = Vec2{m.a, m.b} * r.w, y = Vec2{m.c, m.d} * r.h;
  add({{{first + y, on[0], top}, {first + x + y, on[1], top}, {first + x, on[2], bottom}, {first, on[3], bottom}}});
}

void GlCanvas::pixels(const uint8_t* rgba, int width, int height, Rect place) {
  // Each call in a frame takes the next texture, because batches are drawn later and a second film
  // would overwrite the first. Films called in the same order each frame meet their old size, and
  // the texture's room is reused.
  if (filmsShown_ == films_.size()) films_.push_back({newTexture()});
  Film& film = films_[filmsShown_++];
  glBindTexture(GL_TEXTURE_2D, film.texture);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  if (film.width == width && film.height == height) glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
  else glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
  film.width = width;
  film.height = height;
  if (start(film.texture, {float(width), float(height)}, now().toPixels.around(place)))
    addRect(place, {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}}, colorOf({}), colorOf({}));
}

bool GlCanvas::sees(Rect box) const {
  const Rect seen = now().toPixels.around(box).cut(clips_.back().box);
  return seen.w > 0 && seen.h > 0;
}

void GlCanvas::quads(const std::vector<Vertex>& corners) {
  static std::vector<Corner> placed;
  placed.resize(corners.size());
  Corner* next = placed.data();
  // Plain colour comes from the middle of a white mask of 3 by 3, where smoothing meets no
  // neighbours. Polygons thus share the texture of texts and boxes, and can share a batch with
  // them.
  const auto& white = mask({kWhite}, [] { return Mask{3, 3, std::vector<uint8_t>(9, 255)}; });
  const Vec2 on{(white.u + white.uEnd) / 2, (white.v + white.vEnd) / 2};
  const Affine& m = now().toPixels;
  const bool plain = now().color == Color{};
  const uint32_t opaque = now().light ? 0 : 0xff000000;
  float left = INFINITY, right = -INFINITY, low = INFINITY, high = -INFINITY;
  for (auto& [at, unused, color] : corners) {
    const Vec2 pixel = m * at;
    left = std::min(left, pixel.x), right = std::max(right, pixel.x), low = std::min(low, pixel.y), high = std::max(high, pixel.y);
    // Most corners are either full or clear, and need no multiplying.
    const bool full = plain && color.a == 255;
    *next++ = {pixel, on, color.a == 0 ? 0 : full ? uint32_t(color.r | color.g << 8 | color.b << 16) | opaque : colorOf(color)};
  }
  // While `keep` runs a figure's drawing, the corners go to its own batch, without clip or screen.
  if (keeping_) {
    keeping_->insert(keeping_->end(), placed.begin(), placed.end());
    return;
  }
  if (!start(atlas_.texture(), {float(MaskAtlas::kSize), float(MaskAtlas::kSize)}, {left, low, right - left, high - low})) return;
  if (!cutting_) {
    batch_->corners.insert(batch_->corners.end(), placed.begin(), placed.end());
    return;
  }
  for (size_t i = 0; i + 3 < placed.size(); i += 4) add({placed[i], placed[i + 1], placed[i + 2], placed[i + 3]});
}

// A figure grown to 1.1 is kept at 1.25, since 4.4 - 0.05 rounds up to 5 quarters; at 1 it stays
// at 4 quarters, and the least is one.
void GlCanvas::kept(const KeptKey& key, bool mirrored, const std::function<void()>& draw) {
  // In steps of a quarter, so that a map on its way to another size doesn't draw new ones in each frame
  const float grown = std::hypot(now().toPixels.a, now().toPixels.b) / scale_, scale = scale_ * std::max(1.f, std::ceil(grown * 4 - 0.05f)) / 4;
  if (!figures_) figures_ = std::make_unique<FigureAtlas>();
  figuresIdle_ = 0;
  const auto* known = figures_->find(key, scale);
  const auto& [box, x, y] = known ? *known : keep(key, scale, draw);
  Rect place{box.x / scale, box.y / scale, box.w / scale, box.h / scale};
  // Mirrors around the node's own origin: 2 to 12 becomes -12 to -2. The kept picture serves both
  // ways, with left and right swapped below.
  if (mirrored) place.x = -place.x - place.w;
  constexpr float kSize = FigureAtlas::kSize;
  // A width of 0 is what `keep` gives for a figure without corners or one too large for the
  // texture.
  if (box.w <= 0 || !start(figures_->texture(), {kSize, kSize}, now().toPixels.around(place))) return;
  // The GPU drew this texture with y upwards, so unlike in sent pictures the lower edge has the
  // smaller coordinate.
  float left = float(x) / kSize, right = left + box.w / kSize;
  const float low = float(y) / kSize, top = low + box.h / kSize;
  if (mirrored) std::swap(left, right);
  addRect(place, {{{left, top}, {right, top}, {right, low}, {left, low}}}, colorOf({}), colorOf({}));
}

/// Draws into the texture of figures, besides what is gathered for the screen.
const FigureAtlas::Place& GlCanvas::keep(const KeptKey& key, float scale, const std::function<void()>& draw) {
  static const FigureAtlas::Place kNothing;
  // Corners from `quads` point to the white spot of the mask atlas, so that texture and the
  // ordinary program are all this batch needs.
  Batch batch{atlas_.texture(), built_[""].get(), {}, {}, {}};
  keeping_ = &batch.corners;
  // Scale alone, without the node's place, turn or tint, so one picture serves all who share the
  // key; `kept` adds the rest when it shows it.
  states_.push_back({{scale, 0, 0, scale, 0, 0}, {}});
  draw();
  states_.pop_back();
  keeping_ = nullptr;
  if (batch.corners.empty()) return kNothing;
  const auto [left, right] = std::minmax_element(batch.corners.begin(), batch.corners.end(), [](auto& a, auto& b) { return a.at.x < b.at.x; });
  const auto [low, top] = std::minmax_element(batch.corners.begin(), batch.corners.end(), [](auto& a, auto& b) { return a.at.y < b.at.y; });
  // Corners from 3.4 to 8.2 give a box from 2 to 10, 8 wide. The clear rim keeps neighbours from
  // showing through when the picture is smoothed.
  Rect box{std::floor(left->at.x) - 1, std::floor(low->at.y) - 1, 0, 0};  // with a clear pixel around it
  box.w = std::ceil(right->at.x) + 1 - box.x;
  box.h = std::ceil(top->at.y) + 1 - box.y;
  const auto* place = figures_->begin(key, scale, box);
  if (!place) {
    flush();  // full: draw what needs the old pictures, then begin anew
    figures_->clear();
    place = figures_->begin(key, scale, box);
  }
  if (!place) return kNothing;  // larger than the whole texture
  // From pixels around the node's origin to the place reserved on the texture.
  for (auto& corner : batch.corners) corner.at += Vec2{float(place->x) - box.x, float(place->y) - box.y};
  send(batch, FigureAtlas::kSize, FigureAtlas::kSize);
  figures_->drawn();
  // `FigureAtlas::begin` set the viewport to its own texture, and `drawn` gives back just the
  // frame buffer.
  glViewport(0, 0, width_, height_);
  return *place;
}

// Takes corners in threes; one or two left over at the end are ignored. Their `on` runs from 0 to
// 1 across the frame's part, not the whole texture.
void GlCanvas::triangles(const Frame* frame, const std::vector<Vertex>& corners) {
  if (corners.size() < 3) return;
  const Affine& m = now().toPixels;
  float left = INFINITY, right = -INFINITY, low = INFINITY, high = -INFINITY;
  for (auto& corner : corners) {
    const Vec2 at = m * corner.at;
    left = std::min(left, at.x), right = std::max(right, at.x), low = std::min(low, at.y), high = std::max(high, at.y);
  }
  unsigned texture = atlas_.texture();
  Size whole{float(MaskAtlas::kSize), float(MaskAtlas::kSize)};
  Vec2 start0, across, down;  // where the picture lies on the texture
  if (frame && frame->texture) {
    texture = textureOf(*frame->texture);
    whole = frame->texture->size();
    const Rect& p = frame->part;
    start0 = {p.x / whole.w, p.y / whole.h};
    across = {p.w / whole.w, 0};
    down = {0, p.h / whole.h};
    // The same quarter turn as in `picture`: a step to the right on the frame is a step down on
    // the texture, a step down is one to the left.
    if (frame->turned) {
      start0 = start0 + across;
      std::swap(across, down);
      down = down * -1;
    }
  } else {
    const auto& white = mask({kWhite}, [] { return Mask{3, 3, std::vector<uint8_t>(9, 255)}; });
    // `across` and `down` stay 0, so each corner takes the white spot whatever its `on` says.
    start0 = {(white.u + white.uEnd) / 2, (white.v + white.vEnd) / 2};
  }
  if (!start(texture, whole, {left, low, right - left, high - low})) return;
  for (size_t i = 0; i + 2 < corners.size(); i += 3) {
    Quad quad;
    for (size_t k = 0; k < 4; k++) {
      // The third corner is taken twice, so a triangle passes as a quad and the common indices
      // serve it.
      const Vertex& corner = corners[i + std::min<size_t>(k, 2)];
      quad[k] = {m * corner.at, start0 + across * corner.on.x + down * corner.on.y, colorOf(corner.color)};
    }
    add(quad);
  }
}

// Texts

Rect GlCanvas::wanted(const TextLines& lines, Rect place) const {
  constexpr size_t kLong = 500;  // letters
  constexpr float kStep = 300;   // so that a text on its way isn't prepared anew in each frame
  if (lines.glyphs().size() <= kLong) return {0, 0, INFINITY, INFINITY};
  const Rect seen = now().toPixels.inverted().around(clips_.back().box);
  // The 1 keeps a value a hair below a step, such as -0.01, from falling back to -300.
  const auto below = [](float at) { return std::floor((at + 1) / kStep) * kStep; };
  const float left = below(seen.x - place.x), top = below(place.y + place.h - seen.y - seen.h);
  // Rounding down may lose nearly a step at the left and another in the width, so two are added: a
  // view from 250 on, 700 wide, gives 0 to 1200.
  return {left, top, below(seen.w) + 2 * kStep, below(seen.h) + 2 * kStep};
}

// Lays out the masks of one text as pieces in pixels, without place or colour, so moving or
// tinting the text needs no new ones. The generation is noted before the first mask is asked for;
// if the atlas is cleared on the way, `text` sees the difference.
std::shared_ptr<GlCanvas::DrawnText> GlCanvas::prepare(const TextLines& lines, float scale, Rect wanted) {
  const TextLook& look = lines.look();
  auto drawn = std::make_shared<DrawnText>(DrawnText{scale, atlas_.generation(), wanted, {}});
  // Letters reach beyond their point, so some just outside the wanted part are taken along.
  const Rect near = grow(wanted, 2 * look.size);
  const float drop = std::max(1.f, std::round(look.size * scale / 14));
  // All shadows come first, then all outlines, so that none falls on a neighbouring letter.
  for (int color = 0; color < 3; color++) {  // shadows, outlines, letters
    const float outline = color < 2 && look.outline.a > 0 ? look.outlineWidth * scale : 0;
    if ((color == 0 && look.shadow.a == 0) || (color == 1 && outline == 0)) continue;
    for (auto& glyph : lines.glyphs()) {
      if (!near.contains(glyph.at)) continue;
      const Vec2 at = glyph.at * scale;
      // 10.3 goes to 10.25: the whole 10 is for placing, the 0.25 is drawn into the mask and is
      // part of its key.
      const float whole = std::floor(at.x * 4 + 0.5f) / 4, shift = whole - std::floor(whole);  // letters stand on quarters of a pixel
      const auto& letter = mask({kLetter, int64_t(&lines.font()), glyph.id, part(look.size * scale), part(outline), part(shift)}, [&] {
        return masks::letter(lines.font(), glyph.id, look.size * scale, outline, shift);
      });
      if (letter.width > 0)
        drawn->pieces.push_back({letter, {std::floor(whole) + float(letter.left), std::round(at.y) - float(letter.top) + (color == 0 ? drop : 0)}, color});
    }
  }
  return drawn;
}

void GlCanvas::text(const TextLines& lines, Rect place) {
  const TextLook& look = lines.look();
  const Rect box = grow(place, look.outlineWidth + look.size / 4);
  if (!sees(box)) return;
  const Affine& m = now().toPixels;
  // Grown texts get letters of their own, in steps, so that a pulse doesn't draw new ones in each frame.
  const float grown = std::hypot(m.a, m.b) / scale_, scale = scale_ * (grown > 1.2f ? std::min(std::ceil(grown * 2) / 2, 4.f) : 1);
  auto drawn = std::static_pointer_cast<DrawnText>(lines.drawn);
  // Grown to 1.1 a text keeps the screen's scale, at 1.3 it gets letters made for 1.5, and beyond
  // 4 they are stretched.
  const Rect letters = wanted(lines, place);
  // The second try starts with a newly cleared atlas. The limit ends the loop even if the text's
  // masks don't fit together.
  for (int tries = 0; tries < 2 && (!drawn || drawn->scale != scale || drawn->generation != atlas_.generation() || !(drawn->wanted == letters)); tries++)
    lines.drawn = drawn = prepare(lines, scale, letters);  // once more if the atlas was cleared on the way
  if (!start(atlas_.texture(), {float(MaskAtlas::kSize), float(MaskAtlas::kSize)}, m.around(box))) return;
  const uint32_t colors[] = {colorOf(look.shadow), colorOf(look.outline), colorOf(look.color)};
  Vec2 first = m * Vec2{place.x, place.y + place.h};
  if (upright()) first = {std::round(first.x), std::round(first.y)};
  // Pieces count in pixels of the scale they were made for, so dividing by it brings letters made
  // at 1.5 back to a growth of 1.3.
  const Vec2 x = Vec2{m.a, m.b} * (1 / scale), y = Vec2{m.c, m.d} * (-1 / scale);  // a pixel to the right, one down
  for (auto& piece : drawn->pieces) {
    const auto& p = piece.mask;
    const Vec2 corner = first + x * piece.at.x + y * piece.at.y, right = x * float(p.width), down = y * float(p.height);
    const uint32_t color = colors[piece.color];
    add({{{corner, {p.u, p.v}, color},
          {corner + right, {p.uEnd, p.v}, color},
          {corner + right + down, {p.uEnd, p.vEnd}, color},
          {corner + down, {p.u, p.vEnd}, color}}});
  }
}

// Boxes

void GlCanvas::box(const BoxLook& look, Rect place, Color own) {
  // Layers lie over each other in their order. The light from outside is kept, joined with each
  // layer's own and put back at the end.
  const bool light = now().light;
  for (auto& layer : look.layers) {
    const Rect inner = onPixels(grow({place.x + layer.offset.x, place.y + layer.offset.y, place.w, place.h}, -layer.inset));
    if (inner.w <= 0 || inner.h <= 0) continue;
    setLight(light || layer.light);
    if (layer.kind <= BoxLook::Kind::Edge) nineParts(layer, inner, layer.own ? own : Color());
    else if (layer.kind == BoxLook::Kind::Grain) grain(layer, inner, layer.own ? own : Color());
    else ornaments(layer, inner, layer.own ? own : Color());
  }
  setLight(light);
}

void GlCanvas::addMask(const MaskAtlas::Place& p, Rect r, uint32_t top, uint32_t bottom, bool mirrorX, bool mirrorY) {
  float left = p.u, right = p.uEnd, high = p.v, low = p.vEnd;
  if (mirrorX) std::swap(left, right);
  if (mirrorY) std::swap(high, low);
  addRect(r, {{{left, high}, {right, high}, {right, low}, {left, low}}}, top, bottom);
}

// Draws a box from a single corner mask as a grid of three by three quads; with an edge of 0 it is
// filled.
void GlCanvas::nineParts(const BoxLook::Layer& layer, Rect r, Color own) {
  const float edge = layer.kind == BoxLook::Kind::Edge ? std::max(1.f, std::round(layer.width * scale_)) : 0;
  const float fade = layer.fade * scale_;
  // At most half the shorter side, so that corners don't overlap: 20 on a box of 30 by 100 becomes
  // 15.
  const float radius = std::min({layer.radius, r.w / 2, r.h / 2}) * scale_;
  const auto& corner =
      mask({kCorner, int64_t(layer.shape), part(radius), part(edge), part(fade)}, [&] { return masks::corner(layer.shape, radius, edge, fade); });
  const float out = std::ceil(fade) / scale_;
  const Rect all = grow(r, out);
  if (!start(atlas_.texture(), {float(MaskAtlas::kSize), float(MaskAtlas::kSize)}, now().toPixels.around(all))) return;

  // The corner is mirrored to the other three; its last pixel, taken in the middle, repeats between them.
  const float size = (float(corner.width) - 0.5f) / scale_, last = 0.5f / MaskAtlas::kSize;
  // If the corner with its fade is larger than half the box, it is cut there, and `u` and `v` stop
  // at the same share of the mask.
  const float wide = std::min(size, all.w / 2), high = std::min(size, all.h / 2);
  const float u = corner.u + (corner.uEnd - last - corner.u) * wide / size, v = corner.v + (corner.vEnd - last - corner.v) * high / size;
  const float xs[] = {all.x, all.x + wide, all.x + all.w - wide, all.x + all.w}, us[] = {corner.u, u, u, corner.u};
  const float ys[] = {all.y + all.h, all.y + all.h - high, all.y + high, all.y}, vs[] = {corner.v, v, v, corner.v};
  const Affine& m = now().toPixels;
  Corner grid[4][4];
  for (int row = 0; row < 4; row++) {
    // The share of the way from top to bottom; rows in the fade lie outside 0 to 1 and are clamped
    // by `mix`.
    const uint32_t color = colorOf(mix(layer.top, layer.bottom, (r.y + r.h - ys[row]) / r.h) * own);
    for (int column = 0; column < 4; column++) grid[row][column] = {m * Vec2{xs[column], ys[row]}, {us[column], vs[row]}, color};
  }
  for (int row = 0; row < 3; row++)
    for (int column = 0; column < 3; column++) {
      // The middle of an outline is empty, so it isn't drawn. Quads without width or height, as
      // between two corners that meet, are passed over too.
      const bool hollow = edge > 0 && row == 1 && column == 1;
      if (hollow || xs[column] >= xs[column + 1] || ys[row] <= ys[row + 1]) continue;
      add({{grid[row][column], grid[row][column + 1], grid[row + 1][column + 1], grid[row + 1][column]}});
    }
}

void GlCanvas::ornaments(const BoxLook::Layer& layer, Rect r, Color own) {
  const Ornament& ornament = *layer.ornament;
  const bool stretched = layer.kind >= BoxLook::Kind::Bottom;  // and large, so it needn't be sharp
  // The key needs no scale, because `begin` clears the atlas when that changes; the version makes
  // a changed ornament a new mask.
  const auto& p = mask({kOrnament, int64_t(&ornament), ornament.version}, [&] {
    // A stretched ornament 1200 units wide is made 1000 pixels wide at most, whatever the screen's
    // scale.
    return masks::ornament(ornament, stretched ? std::min(scale_, 1000 / ornament.size.w) : scale_);
  });
  const uint32_t top = colorOf(layer.top * own), bottom = colorOf(layer.bottom * own);
  const float w = float(p.width) / scale_, h = float(p.height) / scale_;
  Rect place = r;
  if (layer.kind == BoxLook::Kind::Middle) place = onPixels({r.x + (r.w - w) / 2, r.y + (r.h - h) / 2, w, h});
  if (layer.kind == BoxLook::Kind::Foot) place = onPixels({r.x + (r.w - w) / 2, r.y, w, h});
  if (layer.kind == BoxLook::Kind::Bottom) place.h = ornament.size.h;
  if (!start(atlas_.texture(), {float(MaskAtlas::kSize), float(MaskAtlas::kSize)}, now().toPixels.around(place))) return;
  if (layer.kind != BoxLook::Kind::Corners) return addMask(p, place, top, bottom);
  // The mask shows the upper left corner, and the others are its mirror images.
  for (const bool right : {false, true})
    for (const bool low : {false, true})
      addMask(p, {right ? r.x + r.w - w : r.x, low ? r.y : r.y + r.h - h, w, h}, low ? bottom : top, low ? bottom : top, right, low);
}

void GlCanvas::grain(const BoxLook::Layer& layer, Rect r, Color own) {
  constexpr int kTile = 192;
  const auto& p = mask({kGrain}, [] { return masks::grain(kTile); });
  if (!start(atlas_.texture(), {float(MaskAtlas::kSize), float(MaskAtlas::kSize)}, now().toPixels.around(r))) return;
  const uint32_t color = colorOf(layer.top * own);
  const float tile = kTile / scale_;
  // Tiles run from the upper left. The last ones are cut along with their part of the mask, not
  // squeezed: 300 pixels take 192 and 108.
  for (float top = 0; top < r.h; top += tile)
    for (float left = 0; left < r.w; left += tile) {
      MaskAtlas::Place piece = p;
      const float w = std::min(tile, r.w - left), h = std::min(tile, r.h - top);
      piece.uEnd = p.u + (p.uEnd - p.u) * w / tile;
      piece.vEnd = p.v + (p.vEnd - p.v) * h / tile;
      addMask(piece, {r.x + left, r.y + r.h - top - h, w, h}, color, color);
    }
}

void GlCanvas::clip(Rect box) {
  const Affine& m = now().toPixels;
  Clip clip = clips_.back();
  // The box around the turned clip, which `start` uses for its bounds; cutting it with the one
  // before keeps clips inside each other.
  clip.box = clip.box.cut(m.around(box));
  // After turns other than by quarters the box's sides slant, so they are added as edges. After a
  // quarter turn a and d are 0, and the box alone is exact.
  if ((m.b != 0 || m.c != 0) && (m.a != 0 || m.d != 0)) {
    const Vec2 corners[] = {m * Vec2{box.x, box.y}, m * Vec2{box.x + box.w, box.y}, m * Vec2{box.x + box.w, box.y + box.h}, m * Vec2{box.x, box.y + box.h}};
    const float side = m.a * m.d - m.b * m.c < 0 ? -1 : 1;  // mirrored boxes run the other way round
    for (int i = 0; i < 4; i++) {
      const Vec2 from = corners[i], along = corners[(i + 1) % 4] - from;
      // The inner side is positive: from (0, 0) along (10, 0) the point (5, 3) gives 30. The
      // values aren't distances, but `addCut` needs just their sign and ratio.
      clip.edges.push_back({-along.y * side, along.x * side, (along.y * from.x - along.x * from.y) * side});
    }
  }
  clips_.push_back(std::move(clip));
}

Pixels GlCanvas::read() const {
  Pixels frame{width_, height_, std::vector<uint8_t>(size_t(width_) * size_t(height_) * 4)}, upright = frame;
  glPixelStorei(GL_PACK_ALIGNMENT, 4);
  glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, frame.rgba.data());
  const auto row = [this](int y) { return long(y) * width_ * 4; };
  // OpenGL gives the lowest row first and Pixels begins with the top one, so the rows are turned
  // over.
  for (int y = 0; y < height_; y++) std::copy_n(frame.rgba.begin() + row(height_ - 1 - y), row(1), upright.rgba.begin() + row(y));
  // The screen is opaque, whatever opacity the frame buffer holds.
  for (size_t i = 3; i < upright.rgba.size(); i += 4) upright.rgba[i] = 255;
  return upright;
}

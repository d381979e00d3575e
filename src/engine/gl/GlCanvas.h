#pragma once
#include <array>
#include <map>
#include <memory>

#include "engine/Canvas.h"
#include "engine/Pixels.h"
#include "engine/Skin.h"
#include "engine/gl/FigureAtlas.h"
#include "engine/gl/MaskAtlas.h"

class Texture;

/// The canvas on OpenGL ES 2. Everything becomes textured quads in window pixels, y up. Quads of one texture and program are
/// gathered into one draw, also past others that they don't overlap; clipping cuts the quads and costs no draw.
class GlCanvas : public Canvas {
 public:
  /// Needs a current GL context, also at its end.
  GlCanvas();
  ~GlCanvas() override;

  /// Starts a frame on a window of so many pixels that shows so much of the world.
  void begin(int width, int height, Size world);
  /// Draws what was gathered.
  void end();
  /// The pictures that went to the GPU in the last frame because it shows them: whatever is read ahead isn't among them.
  const std::vector<std::string>& latePictures() const { return late_; }
  /// How many draws the last frame took.
  int draws() const { return draws_; }
  /// Whether pictures that are on their way to the GPU are left out, as while somebody plays; else they are sent whole.
  bool leavesOut = true;
  /// The drawn frame; before the window shows it.
  Pixels read() const;

  void picture(const Frame& frame, Rect place, Color tint) override;
  void box(const BoxLook& look, Rect place, Color own) override;
  void text(const TextLines& lines, Rect place) override;
  void triangles(const Frame* frame, const std::vector<Vertex>& corners) override;
  void quads(const std::vector<Vertex>& corners) override;
  void kept(const KeptKey& key, bool mirrored, const std::function<void()>& draw) override;
  bool sees(Rect box) const override;
  void pixels(const uint8_t* rgba, int width, int height, Rect place) override;
  void setLight(bool on) override { states_.back().light = on; }
  void enter(const Affine& toParent, Color color) override;
  void leave() override { states_.pop_back(); }
  void program(const std::string& name) override;
  void clip(Rect box) override;
  void unclip() override { clips_.pop_back(); }

 private:
  struct Corner {
    Vec2 at, on;
    uint32_t color;  // multiplied by its opacity
  };
  using Quad = std::array<Corner, 4>;  // in turn around it
  struct State {
    Affine toPixels;
    Color color;
    bool light = false;
  };
  struct Edge {  // inside where x * a + y * b + c >= 0
    float a, b, c;
  };
  struct Clip {
    Rect box;
    std::vector<Edge> edges;  // of turned boxes
  };
  struct Built;
  /// Which squares of the screen are covered, to know what overlaps.
  struct Cover {
    std::array<uint64_t, 64> rows{};
  };
  struct Batch {
    unsigned texture;
    Built* program;
    Size pictureSize;
    Cover cover;
    std::vector<Corner> corners;
  };
  struct DrawnText;
  struct Film {  // the texture of a picture that changes all the time
    unsigned texture = 0;
    int width = 0, height = 0;
  };

  /// Gets ready for quads within that box; false if nothing of them can be seen.
  bool start(unsigned texture, Size pictureSize, Rect pixels);
  void add(const Quad& quad);
  void addCut(const Quad& quad);
  void flush();
  /// Hands quads to the GPU, which draws them on a target of so many pixels.
  void send(const Batch& batch, int width, int height);
  const FigureAtlas::Place& keep(const KeptKey& key, float scale, const std::function<void()>& draw);
  void addRect(Rect place, const std::array<Vec2, 4>& on, uint32_t top, uint32_t bottom);
  /// A rectangle with the part of the atlas that goes onto it, in the node's space.
  void addMask(const MaskAtlas::Place& mask, Rect place, uint32_t top, uint32_t bottom, bool mirrorX = false, bool mirrorY = false);
  void nineParts(const BoxLook::Layer& layer, Rect place, Color own);
  void ornaments(const BoxLook::Layer& layer, Rect place, Color own);
  void grain(const BoxLook::Layer& layer, Rect place, Color own);
  /// The part of a text whose letters are wanted, from its upper left corner, y down: all of a short one, of a long one what is seen.
  Rect wanted(const TextLines& lines, Rect place) const;
  std::shared_ptr<DrawnText> prepare(const TextLines& lines, float scale, Rect wanted);
  template <class Make> const MaskAtlas::Place& mask(const MaskAtlas::Key& key, Make make);

  const State& now() const { return states_.back(); }
  uint32_t colorOf(Color color) const;
  /// True if the node stands upright in the window's own scale, so that edges can lie on whole pixels.
  bool upright() const;
  Rect onPixels(Rect place) const;
  unsigned textureOf(const Texture& texture);
  /// How far a picture is on its way to the GPU.
  struct Upload {
    unsigned name = 0;
    int level = 0, rows = 0;  // 0 is the picture itself, each further level half as large
    Pixels picture, half;     // of this level, if it isn't the first, and as much as there is of the next
  };
  /// Sends its next part, about so many pixels; with the last one the texture is there. The smaller levels are made on the way: the GPU
  /// would do so in one go, and on many phones halt for it.
  void send(const Texture& texture, Upload& upload, int most);
  void sendAhead();
  Built* build(const std::string& name);

  int width_ = 0, height_ = 0, draws_ = 0;
  float scale_ = 1;  // pixels of a world unit
  std::vector<State> states_;
  std::vector<Clip> clips_;
  std::vector<Batch> batches_;
  size_t used_ = 0;  // batches of this frame; the others keep their memory for the next one
  Batch* batch_ = nullptr;
  bool cutting_ = false;
  std::map<std::string, std::unique_ptr<Built>> built_;
  Built* program_ = nullptr;
  std::shared_ptr<const Texture> ahead_;  // goes to the GPU before it is drawn, a part a frame
  Upload sent_;                           // of it
  std::vector<std::string> late_;
  std::vector<Film> films_;
  size_t filmsShown_ = 0;  // in this frame
  MaskAtlas atlas_;
  std::unique_ptr<FigureAtlas> figures_;
  int figuresIdle_ = 0;                      // frames since one was last shown
  std::vector<Corner>* keeping_ = nullptr;  // where quads go while a picture to be kept is made
  unsigned buffer_ = 0, indices_ = 0;
};

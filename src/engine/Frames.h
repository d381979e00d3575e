#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Font.h"
#include "engine/Geometry.h"
#include "engine/Pixels.h"

/// A picture file. Its pixels are read when first asked for, reach the GPU when first drawn, and leave it with the last
/// frame that shows them.
class Texture {
 public:
  /// `small` halves the memory on the GPU at the cost of colours; what was see-through becomes black.
  explicit Texture(std::string file, bool small = false) : file(std::move(file)), small(small) {}
  ~Texture();
  const std::string file;
  const bool small;
  /// The picture, read again if it was forgotten; empty when the file can't be read.
  const Pixels& pixels() const;
  void forgetPixels() const { pixels_.reset(); }
  bool isRead() const { return pixels_ != nullptr; }
  /// Hands over the picture, read elsewhere.
  void take(Pixels pixels) const;
  /// In pixels.
  Size size() const;
  /// Whether something is to be seen at a pixel, counted from the upper left corner.
  bool covers(int x, int y) const;

  mutable unsigned gpuName = 0;                  // given by the canvas
  mutable bool mayWait = false;                  // isn't drawn before it has reached the GPU in parts
  static std::vector<unsigned>& gpuLeftovers();  // names that are free again, for the canvas

 private:
  mutable std::unique_ptr<Pixels> pixels_;
  mutable std::vector<bool> covered_;
  mutable std::optional<Size> size_;
};

/// A named picture: a part of a texture, or a drawn tile (a look of the skin with a colour and a text) in its place.
struct Frame {
  std::string name;
  Size size;
  std::shared_ptr<const Texture> texture;  // nothing for a drawn tile
  Rect part;                               // in pixels of the texture, from its upper left corner, as it lies there
  bool turned = false;                     // lies in the texture turned clockwise by a quarter
  const BoxLook* look = nullptr;           // drawn tile: the skin's look,
  Color color;                             //   its main colour
  std::shared_ptr<const TextLines> label;  //   and what stands on it, if anything

  /// Whether something is to be seen there, in shares of the size from the lower left corner.
  bool covers(Vec2 share) const;
};

/// The pictures that are loaded, by name. Sizes and names are known without a GPU.
namespace frames {
/// Loads the frames of a sheet, named with or without its ending; false and a log line if there is none.
/// Their list is the file "SHEET.frames", see src/game/config/README.md; a picture without a list is a sheet of one frame.
bool load(const std::string& sheet, bool small = false);
/// Loads a single picture without a halt: its pixels are read beside the main thread. Then `done` is called, at once for
/// a loaded one, and it shows some frames later, when all of it is on the GPU. One that can't be read leaves a log line only.
void loadBeside(const std::string& picture, bool small, std::function<void()> done);
/// Lets the pictures of these loaded sheets be read beside the main thread while the game is drawn, so that the first screen that
/// shows them needn't wait. They come before those that were named earlier.
void readAhead(const std::vector<std::string>& sheets);
/// The next of those that has been read and isn't on the GPU yet, or nothing. The canvas asks once a frame, and takes it there.
std::shared_ptr<const Texture> takeAhead();
void unload(const std::string& sheet);
/// The loaded frame, a picture file of that name, or nothing. Whoever holds it shows it.
std::shared_ptr<const Frame> find(std::string_view name);
/// Whether that sheet is loaded.
bool loaded(const std::string& sheet);
}  // namespace frames

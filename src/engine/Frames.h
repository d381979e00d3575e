#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"

/// A named picture: a part of a texture, or a drawn tile (a look of the skin with a colour and a character) in its place.
struct Frame {
  std::string name;
  Size size;
  std::string texture;   // file of the texture; empty for a drawn tile
  Rect part;             // in pixels of the texture, from its upper left corner
  bool turned = false;   // lies on its side in the texture
  std::string look;      // drawn tile: the skin's look,
  Color color;           //   its main colour
  std::string character; //   and what stands on it
};

/// The pictures that are loaded, by name. Sizes and names are known without a GPU; pixels are read when first drawn.
namespace frames {
/// Loads the frames of a sheet ("x" or "x.png" has its list in the search paths); false and a log line if there is none.
bool load(const std::string& sheet);
void unload(const std::string& sheet);
/// The loaded frame, a picture file of that name, or nothing. Whoever holds it shows it.
std::shared_ptr<const Frame> find(std::string_view name);
/// How many still show a picture of that sheet.
int shownOf(const std::string& sheet);
/// Whether that sheet is loaded.
bool loaded(const std::string& sheet);
}  // namespace frames

#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"

/// A drawing of brush strokes that boxes wear: in their corners, in the middle or all over them.
struct Ornament {
  struct Point {
    Vec2 at;  // y up
    float width;
  };
  Size size;
  std::vector<std::vector<Point>> strokes;  // lines from point to point
  std::vector<std::vector<Point>> areas;    // filled outlines
  int version = 0;                          // another one after each loading: what was drawn of it is old then
};

/// How a box is drawn: layers over each other, the lowest first.
struct BoxLook {
  enum class Kind { Fill, Edge, Grain, Corners, Middle, Foot, Bottom, Spread };
  enum class Shape { Round, Hollow, Cut };
  struct Layer {
    Kind kind = Kind::Fill;
    Color top, bottom;         // runs from one to the other
    bool own = false;          // multiplied with the colour that the drawn thing brings along
    bool light = false;        // adds its light to what lies below
    Shape shape = Shape::Round;
    float radius = 0;          // of the corners
    float width = 1;           // of an edge
    float fade = 0;            // how softly it ends, as a shadow does
    float inset = 0;           // from the box's edge to the layer's
    Vec2 offset;
    const Ornament* ornament = nullptr;
  };
  std::vector<Layer> layers;
};

/// How text is drawn.
struct TextLook {
  std::string font = "text";
  float size = 20;
  Color color{0, 0, 0}, outline{0, 0, 0, 0}, shadow{0, 0, 0, 0};
  float outlineWidth = 0;
};

/// The looks of the game by name, from the skin file; a missing look is logged once and reads as a plain one.
/// References stay good for the life of the program, also when another file changes the look.
namespace skin {
/// Reads all files of that name in the search paths, the first one last; later files override looks of the same name.
bool load(const std::string& file);
const BoxLook& box(std::string_view name);
/// The look in a state ("button" has "button:pressed" and "button:disabled"), or the ordinary one.
const BoxLook& box(std::string_view name, std::string_view state);
const TextLook& text(std::string_view name);
const TextLook& text(std::string_view name, std::string_view state);
/// Whether there is a look of that name.
bool hasBox(std::string_view name);
bool hasText(std::string_view name);
/// A colour of the palette by name, or "#rrggbb"; "@60" behind it makes it 60 % opaque.
Color color(std::string_view name);
}  // namespace skin

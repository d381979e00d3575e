#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/Geometry.h"

/// How a box is drawn: rounded, with a gradient from top to bottom, an edge and a shadow.
struct BoxLook {
  Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0}, edge{0, 0, 0, 0}, shadow{0, 0, 0, 0};
  float radius = 0, edgeWidth = 0, shadowSize = 0;
  Vec2 shadowOffset;
};

/// How text is drawn.
struct TextLook {
  float size = 20;
  Color color, outline{0, 0, 0, 0}, shadow{0, 0, 0, 0};
  float outlineWidth = 0;
  bool bold = false;
};

/// The looks of the game by name, from the skin file; a missing look is logged once and reads as a plain one.
namespace skin {
/// Reads a skin file found through the search paths; later files override looks of the same name.
bool load(const std::string& file);
const BoxLook& box(std::string_view name);
/// The look while the widget is pressed or can't be used ("button" has "button:pressed", "button:disabled"), or the ordinary one.
const BoxLook& box(std::string_view name, std::string_view state);
const TextLook& text(std::string_view name);
/// A colour of the palette by name, or "#rrggbb[aa]".
Color color(std::string_view name);
}  // namespace skin

#pragma once
#include <map>
#include <string>
#include <vector>

/// A look that the GPU gives to what a node draws.
struct Program {
  std::string look;                                  // the text of its function
  std::map<std::string, std::vector<float>> values;  // of its uniforms, one to four numbers each; the last ones set hold for the whole frame
  int version = 0;                                   // counts the changes of `look`
};

/// GPU programs by name, for Node::setProgram. They can be named without a GPU and are built when first drawn with.
namespace programs {
/// Adds a program, or changes it. `look` is GLSL ES 1.00 with a function `vec4 look()` that gives the colour of a spot. It has
/// `vec2 spot` (its place on the picture, 0 to 1), `vec4 tint`, `vec4 at(vec2 spot)` (the picture's colour there) and
/// `vec2 size` (the picture's, in pixels). Boxes and texts count as white pictures.
void add(const std::string& name, const std::string& look);
/// The program of that name, or nothing.
Program* find(const std::string& name);
}  // namespace programs

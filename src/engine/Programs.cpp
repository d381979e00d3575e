/*
 * Holds all programs in one map, made on first use; entries are never erased, so pointers from
 * find stay valid.
 */
#include "engine/Programs.h"

namespace {
std::map<std::string, Program>& all() {
  static std::map<std::string, Program> programs{
      {"grey", {"vec4 look() { vec4 c = at(spot) * tint; return vec4(vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), c.a); }", {}, 1}},
      // Covers all but the picture's shape.
      {"hole", {"vec4 look() { return vec4(tint.rgb, tint.a * (1.0 - at(spot).a)); }", {}, 1}},
  };
  return programs;
}
}  // namespace

void programs::add(const std::string& name, const std::string& look) {
  // Makes the entry if the name is new. Values set before stay; the version tells of the change.
  Program& program = all()[name];
  program.look = look;
  program.version++;
}

Program* programs::find(const std::string& name) {
  const auto program = all().find(name);
  return program == all().end() ? nullptr : &program->second;
}

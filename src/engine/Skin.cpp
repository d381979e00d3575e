/*
 * Reads skin files line by line into maps of colours, texts, boxes and ornaments, and answers
 * lookups from them. A header line starts an entry, and indented lines add layers to the last box
 * or strokes and areas to the last ornament. Names inside a file are resolved while its lines are
 * read, so what a line refers to must be defined before it, and a colour changed later doesn't
 * reach looks already read. Lookups from outside fall back to a plain look instead of failing.
 */
#include "engine/Skin.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>

#include "engine/Faults.h"
#include "engine/Files.h"
#include "engine/Font.h"
#include "engine/TextFile.h"

namespace {
// `std::less<>` lets a `string_view` be looked up without making a string. Entries of a map stay
// where they are when others are added, which the returned references and the layers' ornament
// pointers rely on: replace entries in place, don't erase them.
template <class T> using ByName = std::map<std::string, T, std::less<>>;
ByName<BoxLook> boxes;
ByName<TextLook> texts;
ByName<Ornament> ornaments;
ByName<Color> colors;

// The strict lookup for names within a skin file. `fail` must not return, since the next line
// would read past the end of the map.
template <class T> const T& known(const ByName<T>& all, std::string_view name) {
  const auto found = all.find(name);
  if (found == all.end()) TextLine::fail("there is no \"" + std::string(name) + "\"");
  return found->second;
}

Color readColor(std::string_view word) {
  const size_t at = word.find('@');
  const auto name = word.substr(0, at);
  Color color;
  // All six hex digits must be consumed; otherwise the word is looked up as a palette name.
  if (uint32_t rgb = 0; name.size() == 7 && name[0] == '#' && std::from_chars(&name[1], &name[1] + 6, rgb, 16).ptr == &name[1] + 6)
    color = {uint8_t(rgb >> 16), uint8_t(rgb >> 8), uint8_t(rgb)};
  else color = known(colors, name);
  // Scales the alpha that the colour already has: 200 with "@50" becomes 100, and with "@150" it
  // stops at 255.
  if (at != word.npos) color.a = uint8_t(std::clamp(float(color.a) * TextLine::toNumber(word.substr(at + 1)) / 100, 0.f, 255.f));
  return color;
}

// A third number overrides the width passed in; "line" passes its common width, so single points
// can still differ from it.
Ornament::Point readPoint(std::string_view word, float width = 0) {
  const auto parts = TextLine::split(word, ',');
  if (parts.size() < 2) TextLine::fail("\"" + std::string(word) + "\" is no point");
  return {{TextLine::toNumber(parts[0]), TextLine::toNumber(parts[1])}, parts.size() > 2 ? TextLine::toNumber(parts[2]) : width};
}

/// What the lines of a box begin with.
constexpr std::pair<std::string_view, BoxLook::Kind> kKinds[] = {
    {"fill", BoxLook::Kind::Fill},     {"edge", BoxLook::Kind::Edge}, {"grain", BoxLook::Kind::Grain},   {"corners", BoxLook::Kind::Corners},
    {"middle", BoxLook::Kind::Middle}, {"foot", BoxLook::Kind::Foot}, {"bottom", BoxLook::Kind::Bottom}, {"spread", BoxLook::Kind::Spread}};
constexpr std::pair<std::string_view, BoxLook::Shape> kShapes[] = {
    {"round", BoxLook::Shape::Round}, {"hollow", BoxLook::Shape::Hollow}, {"cut", BoxLook::Shape::Cut}};

BoxLook::Layer readLayer(TextLine& line) {
  const auto word = line.word();
  const auto kind = std::find_if(std::begin(kKinds), std::end(kKinds), [&](auto& k) { return k.first == word; });
  if (kind == std::end(kKinds)) TextLine::fail("a box has no \"" + std::string(word) + "\"");
  BoxLook::Layer layer;
  layer.kind = kind->second;
  layer.own = line.flag("own");
  layer.light = line.flag("light");
  // The order of the enum matters here: kinds from `Corners` on name an ornament before their
  // colours. The layer points into the map, so redefining the ornament later changes this layer
  // too.
  if (layer.kind >= BoxLook::Kind::Corners) layer.ornament = &known(ornaments, line.word());
  layer.top = readColor(line.word());
  layer.bottom = line.more() ? readColor(line.word()) : layer.top;
  // If a line gives several shapes, the last one in `kShapes` wins. The copy `shape = shape` is
  // there because C++17 lambdas can't capture a structured binding directly.
  for (auto& [name, shape] : kShapes)
    line.take(name, [&, shape = shape](auto value) {
      layer.shape = shape;
      layer.radius = TextLine::toNumber(value);
    });
  line.take("width", layer.width);
  line.take("fade", layer.fade);
  line.take("inset", layer.inset);
  line.take("at", [&](auto value) { layer.offset = readPoint(value).at; });
  return layer;
}

void readText(TextLook& look, TextLine& line) {
  line.take("font", [&](auto value) { look.font = value; });
  line.take("size", look.size);
  line.take("color", [&](auto value) { look.color = readColor(value); });
  line.take("shadow", [&](auto value) { look.shadow = readColor(value); });
  line.take("outline", [&](auto value) {
    const auto parts = TextLine::split(value, ',');
    if (parts.size() != 2) TextLine::fail("an outline is a colour and a width");
    look.outline = readColor(parts[0]);
    look.outlineWidth = TextLine::toNumber(parts[1]);
  });
}

/// A line through the points without corners.
std::vector<Ornament::Point> smooth(const std::vector<Ornament::Point>& points) {
  // A Catmull-Rom curve: each piece runs from `b` (t = 0) to `c` (t = 1), with the neighbours `a`
  // and `d` setting its direction. At both ends the missing neighbour is replaced by the end point
  // itself. The width goes evenly from point to point: from 1 to 3 it is 2 at step 5.
  constexpr int kSteps = 10;
  const auto blend = [](float a, float b, float c, float d, float t) {
    return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
  };
  std::vector<Ornament::Point> line;
  for (size_t i = 0; i + 1 < points.size(); i++) {
    const auto &a = points[i ? i - 1 : 0], &b = points[i], &c = points[i + 1], &d = points[std::min(i + 2, points.size() - 1)];
    for (int step = 0; step < kSteps; step++) {
      const float t = float(step) / kSteps;
      line.push_back({{blend(a.at.x, b.at.x, c.at.x, d.at.x, t), blend(a.at.y, b.at.y, c.at.y, d.at.y, t)}, b.width + (c.width - b.width) * t});
    }
  }
  // The steps stop at t = 0.9, so the end point is added here; three points give 2 * 10 + 1 = 21.
  // Needs a point to exist, which `readPart` ensures.
  line.push_back(points.back());
  return line;
}

/// A part of an ornament: "line 2 0,0 10,0", "brush 0,0,1 10,4,3 20,0,1" or "area 0,0 10,0 5,8".
void readPart(Ornament& ornament, TextLine& line) {
  const auto kind = line.word();
  const float width = kind == "line" ? line.number() : 0;
  std::vector<Ornament::Point> points;
  while (line.more()) points.push_back(readPoint(line.word(), width));
  if (points.size() < 2) TextLine::fail("it takes two points or more");
  if (kind == "line") ornament.strokes.push_back(points);
  else if (kind == "brush") ornament.strokes.push_back(smooth(points));
  else if (kind == "area") ornament.areas.push_back(points);
  else TextLine::fail("an ornament has no \"" + std::string(kind) + "\"");
}

/// The look to begin with: that of another name, if the line says so.
template <class T> T like(const ByName<T>& all, TextLine& line) {
  // Returns a copy, so later changes to the other look don't follow.
  T look;
  line.take("like", [&](auto value) { look = known(all, value); });
  return look;
}

/// A look with its own colour settled.
void settle(BoxLook& look, Color own) {
  // Runs at the header, thus only on layers taken over by "like"; indented ones that follow keep
  // their `own`. Clearing the flag keeps the colour from being multiplied in a second time.
  for (auto& layer : look.layers) {
    if (!layer.own) continue;
    for (Color* color : {&layer.top, &layer.bottom}) *color = *color * own;
    layer.own = false;
  }
}

template <class T> const T& find(const ByName<T>& all, std::string_view name) {
  if (auto look = all.find(name); look != all.end()) return look->second;
  // One map for each type of look. An entry is fresh only at the first request, so each name is
  // told once, and its reference stays good. `all` is searched first, so a look loaded later takes
  // over.
  static ByName<T> missing;
  const auto [plain, fresh] = missing.try_emplace(std::string(name));
  if (fresh) tellMissing("look", name);
  return plain->second;
}

template <class T> const T& find(const ByName<T>& all, std::string_view name, std::string_view state) {
  if (state.empty()) return find(all, name);
  // "button" with "pressed" looks for "button:pressed". A missing state isn't reported, only a
  // missing plain look.
  const auto look = all.find(std::string(name) + ":" + std::string(state));
  return look != all.end() ? look->second : find(all, name);
}

bool readSkin(const std::string& file) {
  static int version = 0;
  // Counts files, not calls of `load`, and starts at 1, so it differs from the 0 of an ornament
  // that was never read.
  version++;
  BoxLook* box = nullptr;  // what indented lines belong to
  Ornament* ornament = nullptr;
  return readLines(file, [&](TextLine& line) {
    if (line.indented && box) return box->layers.push_back(readLayer(line));
    if (line.indented && ornament) return readPart(*ornament, line);
    // Cleared before the header is read, so that at most one of the two is set and lines after an
    // unreadable header don't land in the entry before it.
    box = nullptr;
    ornament = nullptr;
    const auto kind = line.word();
    const std::string name(line.word());
    if (kind == "color") {
      colors[name] = readColor(line.word());
    } else if (kind == "font") {
      const std::string font(line.word());
      if (!Font::add(name, font, line.more() ? int(line.number()) : 0)) TextLine::fail("the font can't be used");
    } else if (kind == "text") {
      // Stored only once the whole line is read, so a line that fails leaves the old look as it
      // was.
      TextLook look = like(texts, line);
      readText(look, line);
      texts[name] = look;
    } else if (kind == "box") {
      // Replaces all layers of an earlier box of that name, unless "like" names the box itself:
      // the copy is made before the assignment.
      box = &(boxes[name] = like(boxes, line));
      line.take("own", [&](auto value) { settle(*box, readColor(value)); });
    } else if (kind == "ornament") {
      ornament = &(ornaments[name] = {});
      // Braces evaluate from left to right, so the two numbers are read in the order of the line.
      ornament->size = {line.number(), line.number()};
      ornament->version = version;
    } else {
      TextLine::fail("a skin has no \"" + std::string(kind) + "\"");
    }
  });
}
}  // namespace

bool skin::load(const std::string& file) {
  auto files = Files::fullPaths(file);
  if (files.empty()) files = {file};  // which is then told to be missing
  bool good = true;
  // Goes backwards so that the first path has the last word. `&=` doesn't cut short: the remaining
  // files are read even after one has failed.
  for (auto one = files.rbegin(); one != files.rend(); ++one) good &= readSkin(*one);
  return good;
}

const BoxLook& skin::box(std::string_view name) { return find(boxes, name); }
const BoxLook& skin::box(std::string_view name, std::string_view state) { return find(boxes, name, state); }
const TextLook& skin::text(std::string_view name) { return find(texts, name); }
const TextLook& skin::text(std::string_view name, std::string_view state) { return find(texts, name, state); }
bool skin::hasBox(std::string_view name) { return boxes.find(name) != boxes.end(); }
bool skin::hasText(std::string_view name) { return texts.find(name) != texts.end(); }

Color skin::color(std::string_view name) {
  // Uses the reader of the skin files, which throws on an unknown name; here that becomes a report
  // and a default colour.
  try {
    return readColor(name);
  } catch (const std::runtime_error&) {
    tellMissing("color", name);
    return {};
  }
}

#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Geometry.h"

struct Frame;
struct BoxLook;
class TextLines;

/// A corner of a triangle: place, spot on the picture (0 to 1, from its upper left corner) and colour.
struct Vertex {
  Vec2 at, on;
  Color color;
};

/// Names a picture that the canvas keeps: whose it is, which is held on to, and which of his.
struct KeptKey {
  std::shared_ptr<const void> of;
  int number = 0;
};

/// Where nodes draw. It stands in the drawing node's space, tint and opacity; calls are gathered into few draws.
/// The only part of the engine that touches the video driver.
class Canvas {
 public:
  virtual ~Canvas() = default;

  /// A picture, or a drawn tile standing for one, stretched to the place.
  virtual void picture(const Frame& frame, Rect place, Color tint = {}) = 0;
  /// A box in a look of the skin; `own` colours those layers that ask for it.
  virtual void box(const BoxLook& look, Rect place, Color own = {}) = 0;
  /// Lines of text, their first line at the top of the place.
  virtual void text(const TextLines& lines, Rect place) = 0;
  /// Triangles, three corners each, with a picture or, without one, in plain colours.
  virtual void triangles(const Frame* frame, const std::vector<Vertex>& corners) = 0;
  /// Shapes in plain colours, as parts of four corners each in turn around them; a triangle has its last corner twice. The fast
  /// way for figures of many parts.
  virtual void quads(const std::vector<Vertex>& corners) = 0;
  /// For what stands many times: `draw` is called once to make a picture of its `quads`, for the window's pixels; from then on it is one
  /// quad. `mirrored` turns that picture left to right.
  virtual void kept(const KeptKey& key, bool mirrored, const std::function<void()>& draw) = 0;
  /// Whether anything drawn in that box could be seen now.
  virtual bool sees(Rect box) const = 0;
  /// A picture that changes all the time, such as a film's: four bytes a pixel (red, green, blue, alpha) from its upper left corner.
  virtual void pixels(const uint8_t* rgba, int width, int height, Rect place) = 0;
  /// Whether what is drawn from now on adds its light to what lies below, as fire does; ends with the node.
  virtual void setLight(bool on) = 0;

  // What the walk over the nodes sets
  /// Enters a node: its transform, its tint and opacity, and the GPU program of its own picture.
  virtual void enter(const Affine& toParent, Color color) = 0;
  virtual void leave() = 0;
  virtual void program(const std::string& name) = 0;
  /// Cuts off everything outside of the box until `unclip`; boxes inside each other cut more.
  virtual void clip(Rect box) = 0;
  virtual void unclip() = 0;
};

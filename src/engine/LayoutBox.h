#pragma once
#include <cstdint>
#include <optional>

#include "engine/Geometry.h"

class Node;

/// Room kept free along the edges of a container.
struct Edges {
  float top = 0, right = 0, bottom = 0, left = 0;
};

/// How a node is placed in its parent and places its own children. A node without one stands where code puts it.
/// What code moves or resizes by hand stays so: a new layout only adds by how much the node's place has moved.
struct LayoutBox {
  /// Width (x) or height (y).
  struct Axis {
    float part = 0;        // of the parent's size; 0: a size of its own
    bool stretch = false;  // takes all the room across the flow of its parent
    bool fit = false;      // as large as what it holds

    // What the last layout found
    bool placed = false;
    float want = 0;             // the size it would like
    float given = 0, from = 0;  // the size and the left or lower edge it got
  };
  /// A corner, edge or the middle (0 to 1 of both sizes) where node and parent meet, and a distance from there.
  struct Spot {
    Vec2 corner{0.5f, 0.5f}, offset;
  };
  enum class Flow : uint8_t { Free, Row, Column, Grid };

  // Its place in the parent. With `at`, `full` or `share` it stands outside of the parent's flow.
  std::optional<Spot> at;
  bool full = false;          // covers the parent
  std::optional<Vec2> share;  // position as a share of the parent's size
  float grow = 0;             // its portion of what the others in the row or column leave
  bool solid = false;         // never resized, only placed
  bool wraps = false;         // takes the width there is and finds its height itself
  bool cell = false;          // a row template, shown only in copies
  std::optional<Vec2> lean;   // where it stands in a larger place; the parent's `align` unless set
  Axis x, y;

  // Its children
  Flow flow = Flow::Free;
  Edges pad;
  Vec2 gap;
  int columns = 0;          // of a grid; 0: as many as fit
  Vec2 align{0.5f, 0.5f};   // where children gather in room that nobody takes
};

/// Lays out what asked for it at and below this node. Runs before each drawing; call it to measure earlier.
/// The node's own size stands, unless it fits its content and has no parent.
void arrange(Node& root);

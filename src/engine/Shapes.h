#pragma once
#include <vector>

#include "engine/Canvas.h"

/// Flat shapes as parts for `Canvas::quads`, with soft edges in place of steps.
namespace shapes {
using Mesh = std::vector<Vertex>;

/// A filled polygon, hollow corners allowed, with a gradient from its highest to its lowest point. One that gets an outline needs no soft edge.
void fill(Mesh& mesh, const std::vector<Vec2>& outline, Color top, Color bottom, bool soft = true);
/// A line through the points, closed if asked; it fades to both sides like ink.
void line(Mesh& mesh, const std::vector<Vec2>& points, bool closed, float width, Color color);
/// A light that goes from the colour in the middle to another at its rim.
void glow(Mesh& mesh, Vec2 middle, const std::vector<Vec2>& rim, Color inner, Color outer);
}  // namespace shapes

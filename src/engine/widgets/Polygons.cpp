/*
 * Collects all polygons in one mesh as they are added, and draws it in one go. An edge goes in
 * after its own filling, so it lies on top.
 */
#include "engine/widgets/Polygons.h"

void Polygons::add(const std::vector<Vec2>& corners, Color fill, float edgeWidth, Color edge) {
  shapes::fill(mesh_, corners, fill, fill, edgeWidth <= 0);
  if (edgeWidth > 0) shapes::line(mesh_, corners, true, edgeWidth, edge);
}

void Polygons::draw(Canvas& canvas) {
  if (!mesh_.empty()) canvas.quads(mesh_);
}

void Polygons::copyLooks(const Node& from) {
  Node::copyLooks(from);
  mesh_ = static_cast<const Polygons&>(from).mesh_;
}

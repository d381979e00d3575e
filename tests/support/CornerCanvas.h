/*
 * Gathers the vertices given to `quads` in drawing order, so a test can check geometry without a
 * renderer. Nothing empties the list between drawings.
 */
#pragma once
#include <vector>

#include "engine/Canvas.h"

/// A canvas without a picture that keeps the corners of the shapes drawn on it.
struct CornerCanvas : Canvas {
  std::vector<Vertex> corners;
  void quads(const std::vector<Vertex>& more) override { corners.insert(corners.end(), more.begin(), more.end()); }
  // Draws each time instead of reusing an earlier result, so that the corners inside are gathered
  // too.
  void kept(const KeptKey&, bool, const std::function<void()>& draw) override { draw(); }
  // Everything counts as visible, so no shape is left out for its place.
  bool sees(Rect) const override { return true; }
  void triangles(const Frame*, const std::vector<Vertex>&) override {}
  void picture(const Frame&, Rect, Color) override {}
  void box(const BoxLook&, Rect, Color) override {}
  void text(const TextLines&, Rect) override {}
  void pixels(const uint8_t*, int, int, Rect) override {}
  void setLight(bool) override {}
  void enter(const Affine&, Color) override {}
  void leave() override {}
  void program(const std::string&) override {}
  void clip(Rect) override {}
  void unclip() override {}
};

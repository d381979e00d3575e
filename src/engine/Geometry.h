#pragma once
#include <cstdint>

/// A point or a distance; y points up.
struct Vec2 {
  float x = 0, y = 0;
  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator*(float f) const { return {x * f, y * f}; }
  Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  bool operator==(const Vec2&) const = default;
  float length() const;
};

struct Size {
  float w = 0, h = 0;
  bool operator==(const Size&) const = default;
};

/// A box by its lower left corner and its size.
struct Rect {
  float x = 0, y = 0, w = 0, h = 0;
  bool operator==(const Rect&) const = default;
  bool contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x <= x + w && p.y <= y + h; }
  Vec2 middle() const { return {x + w / 2, y + h / 2}; }
  /// The part that lies in both; empty (w or h 0) when they don't meet.
  Rect cut(const Rect& other) const;
};

struct Color {
  uint8_t r = 255, g = 255, b = 255, a = 255;
  bool operator==(const Color&) const = default;
  /// What this colour is in the light of the other.
  Color operator*(Color o) const { return {part(r, o.r), part(g, o.g), part(b, o.b), part(a, o.a)}; }

 private:
  static uint8_t part(int a, int b) { return uint8_t((a * b + 127) / 255); }
};

/// A move, turn, stretch and mirror of the plane.
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
  Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// First `inner`, then this.
  Affine operator*(const Affine& inner) const;
  /// The way back; a transform that flattens everything has none and gives the identity.
  Affine inverted() const;
  /// The upright box around the transformed box.
  Rect around(const Rect& box) const;
};

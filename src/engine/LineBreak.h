#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

/// A character of a text, or a thing that stands among them, and how far from it the next one stands.
struct Letter {
  char32_t character;
  uint32_t glyph;
  float advance;
};

/// Where the lines of a text begin. Width 0 breaks at "\n" only, otherwise lines also break where a reader of Chinese or Latin
/// expects it.
std::vector<size_t> lineStarts(const std::vector<Letter>& letters, float width);

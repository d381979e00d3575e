#pragma once
#include <array>
#include <map>

#include "engine/gl/Masks.h"
#include "engine/gl/Shelves.h"

/// One texture with the shapes of all looks and texts, each drawn once for the window's real pixels.
class MaskAtlas {
 public:
  /// What a shape is made from; equal keys mean equal shapes.
  using Key = std::array<int64_t, 6>;
  struct Place {
    float u = 0, v = 0, uEnd = 0, vEnd = 0;  // on the texture
    int width = 0, height = 0, left = 0, top = 0;  // as in Mask
  };

  MaskAtlas();
  ~MaskAtlas();
  unsigned texture() const { return texture_; }
  /// The shape of that key, or nothing.
  const Place* find(const Key& key) const;
  /// Adds a shape; nothing if there is no room left. A shape larger than the whole texture counts as empty.
  const Place* add(const Key& key, const Mask& mask);
  /// Forgets all shapes; what was drawn with them must be on its way to the GPU.
  void clear();
  /// Changes with each `clear`.
  int generation() const { return generation_; }

  static constexpr int kSize = 2048;

 private:
  unsigned texture_ = 0;
  int generation_ = 0;
  Shelves shelves_{kSize};
  std::map<Key, Place> places_;
};

#pragma once
#include <map>
#include <optional>

#include "engine/Canvas.h"
#include "engine/gl/Shelves.h"

/// One texture with pictures that the GPU itself has drawn, for what stands many times.
class FigureAtlas {
 public:
  struct Place {
    Rect box;        // where it lies on the node, in pixels
    int x = 0, y = 0;  // its lower left corner on the texture
  };

  FigureAtlas();
  ~FigureAtlas();
  unsigned texture() const { return texture_; }
  /// The picture of that key, for so many pixels a unit, or nothing.
  const Place* find(const KeptKey& key, float scale) const;
  /// Finds room for a picture and turns drawing to it until `drawn`; nothing if there is no room left.
  const Place* begin(const KeptKey& key, float scale, Rect box);
  void drawn();
  /// Forgets all pictures; what was drawn with them must be on its way to the GPU.
  void clear();

  static constexpr int kSize = 2048;

 private:
  using Key = std::pair<std::pair<std::shared_ptr<const void>, int>, int>;
  static Key whole(const KeptKey& key, float scale);

  unsigned texture_ = 0, target_ = 0;
  int screen_ = 0;
  Shelves shelves_{kSize};
  std::map<Key, Place> places_;
};

/*
 * Packs masks into one luminance-alpha texture and remembers by key where each lies. `find` only
 * asks the map, while `add` uploads and records; null from `add` means the texture is full, until
 * `clear` frees it.
 */
#include "engine/gl/MaskAtlas.h"

#include <algorithm>

#include "engine/gl/NewTexture.h"

MaskAtlas::MaskAtlas() : texture_(newTexture()) {
  const std::vector<uint8_t> empty(size_t(kSize) * kSize * 2);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_LUMINANCE_ALPHA, kSize, kSize, 0, GL_LUMINANCE_ALPHA, GL_UNSIGNED_BYTE, empty.data());
}

MaskAtlas::~MaskAtlas() { glDeleteTextures(1, &texture_); }

const MaskAtlas::Place* MaskAtlas::find(const Key& key) const {
  const auto place = places_.find(key);
  return place == places_.end() ? nullptr : &place->second;
}

const MaskAtlas::Place* MaskAtlas::add(const Key& key, const Mask& mask) {
  // An empty shape is recorded too, so that `find` gives a place of width 0 for it and not null,
  // which means unknown.
  if (mask.cover.empty() || mask.width + 2 > kSize || mask.height + 2 > kSize) return &(places_[key] = {});
  // Rows of shapes, each with an empty pixel around it, so that neighbours don't bleed into it.
  if (!shelves_.place(mask.width + 2, mask.height + 2)) return nullptr;
  const int x0 = shelves_.x, y0 = shelves_.y;
  // The zero border is sent along, since `clear` leaves old pixels in the texture.
  std::vector<uint8_t> pixels(size_t(mask.width + 2) * size_t(mask.height + 2) * 2);
  for (int y = 0; y < mask.height; y++)
    for (int x = 0; x < mask.width; x++) {
      auto* pixel = &pixels[size_t((y + 1) * (mask.width + 2) + x + 1) * 2];
      pixel[0] = pixel[1] = mask.cover[size_t(y * mask.width + x)];  // colours are multiplied by their opacity
    }
  glBindTexture(GL_TEXTURE_2D, texture_);
  // A mask 5 wide has rows of 14 bytes; the default alignment of 4 would step 16.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x0, y0, mask.width + 2, mask.height + 2, GL_LUMINANCE_ALPHA, GL_UNSIGNED_BYTE, pixels.data());
  const auto share = [](int pixel) { return float(pixel) / kSize; };
  Place place{share(x0 + 1), share(y0 + 1), share(x0 + 1 + mask.width), share(y0 + 1 + mask.height), mask.width, mask.height, mask.left, mask.top};
  return &(places_[key] = place);
}

// Pointers from `find` and `add` dangle after this.
void MaskAtlas::clear() {
  places_.clear();
  shelves_.clear();
  generation_++;
}

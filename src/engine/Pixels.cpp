/*
 * Reads picture files into tightly packed rows with colours multiplied by opacity, and writes such
 * pictures out. SDL surfaces are freed by their holders on every way out.
 */
#include "engine/Pixels.h"

#include <SDL_image.h>

#include <cstring>
#include <memory>

#include "engine/Files.h"
#include "engine/Faults.h"

namespace {
using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;
}

std::optional<Pixels> Pixels::read(const std::string& file) {
  auto picture = readPath(Files::fullPath(file));
  if (!picture) tellMissing("texture", file);
  return picture;
}

std::optional<Pixels> Pixels::readPath(const std::string& path) {
  const Surface raw(IMG_Load(path.c_str()), SDL_FreeSurface);
  // A failed load gives no surface here either, so one check below covers both steps.
  const Surface rgba(raw ? SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr, SDL_FreeSurface);
  if (!rgba) return {};
  const size_t width = size_t(rgba->w) * 4;
  Pixels picture{rgba->w, rgba->h, std::vector<uint8_t>(width * size_t(rgba->h))};
  for (int y = 0; y < rgba->h; y++) {
    uint8_t* row = picture.rgba.data() + width * size_t(y);
    // Goes row by row because SDL may pad its rows: `pitch` can exceed `width`, which counts bytes
    // here.
    std::memcpy(row, static_cast<const uint8_t*>(rgba->pixels) + y * rgba->pitch, width);
    // Adding 127 rounds: 200 at opacity 128 gives 25727 / 255 = 100.
    for (uint8_t* p = row; p != row + width; p += 4)
      if (const int a = p[3]; a < 255)
        for (int i = 0; i < 3; i++) p[i] = uint8_t((p[i] * a + 127) / 255);
  }
  return picture;
}

bool Pixels::writePng(const std::string& path) const {
  const Surface surface(
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(rgba.data()), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
  return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}

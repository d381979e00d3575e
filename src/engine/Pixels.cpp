#include "engine/Pixels.h"

#include <SDL_image.h>

#include <memory>

#include "engine/Files.h"
#include "engine/Log.h"

namespace {
using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;
}

std::optional<Pixels> Pixels::read(const std::string& file) {
  auto picture = readPath(Files::fullPath(file));
  if (!picture) cclog("error:texture:" + file + " not found");
  return picture;
}

std::optional<Pixels> Pixels::readPath(const std::string& path) {
  const Surface raw(IMG_Load(path.c_str()), SDL_FreeSurface);
  const Surface rgba(raw ? SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr, SDL_FreeSurface);
  if (!rgba) return {};
  Pixels picture{rgba->w, rgba->h, {}};
  picture.rgba.reserve(size_t(rgba->w) * size_t(rgba->h) * 4);
  for (int y = 0; y < rgba->h; y++) {
    const auto* row = static_cast<const uint8_t*>(rgba->pixels) + y * rgba->pitch;
    for (const auto* p = row; p != row + rgba->w * 4; p += 4) {
      const auto times = [a = p[3]](int c) { return uint8_t((c * a + 127) / 255); };
      picture.rgba.insert(picture.rgba.end(), {times(p[0]), times(p[1]), times(p[2]), p[3]});
    }
  }
  return picture;
}

bool Pixels::writePng(const std::string& path) const {
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(rgba.data()), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
  return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}

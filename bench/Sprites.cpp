/*
 * Draws the same 10,000 sprites in two ways, to show what the engine's scene graph costs beside
 * plain SDL. Both read the sheet that sheet() writes to the temporary folder, and both take their
 * places from placeOf. The engine finds a sprite by its name in the list of frames, while the SDL
 * side works out the same square by itself.
 */
#include <GLES2/gl2.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Window.h"
#include "engine/widgets/Image.h"

// 10,000 sprites of one sheet through the scene graph, and the same ones through SDL's renderer. Both wait for the last pixel.
namespace {
constexpr int kSprites = 10000, kSide = 16;

// Scatters the sprites but keeps them whole on the 960 by 640 screen: x stays below 944 and y
// below 624, a side of 16 less. Sprite 100 lands at (868, 364).
Vec2 placeOf(int sprite) { return {float(sprite * 37 % 944), float(sprite * 91 % 624)}; }

/// A sheet of four by four coloured squares with soft edges.
std::string sheet() {
  const std::string folder = "/tmp/";
  Pixels pixels{4 * kSide, 4 * kSide, {}};
  // The sheet is 64 pixels wide, so i / 64 is the row. Where i % 16 is 0, in the left column of
  // each square, alpha is 128, which gives the blending something to do.
  for (int i = 0; i < 16 * kSide * kSide; i++) pixels.rgba.insert(pixels.rgba.end(), {uint8_t(i), uint8_t(i / 64), 128, uint8_t(i % kSide ? 255 : 128)});
  pixels.writePng(folder + "bench-sprites.png");
  std::string list;
  for (int i = 0; i < 16; i++)
    list += "part sprite" + std::to_string(i) + " " + std::to_string(i % 4 * kSide) + " " + std::to_string(i / 4 * kSide) + " 16 16\n";
  Files::write(folder + "bench-sprites.frames", list);
  return folder + "bench-sprites";
}

void SpritesThroughTheSceneGraph(benchmark::State& state) {
  Window window("", {960, 640}, true);
  frames::load(sheet());
  auto& director = Director::get();
  auto scene = make<Scene>();
  for (int i = 0; i < kSprites; i++) {
    auto image = make<Image>("sprite" + std::to_string(i % 16));
    // placeOf gives a corner, which SDL takes as it is; here half a side is added, so (868, 364)
    // becomes (876, 372).
    image->setPosition(placeOf(i) + Vec2{8, 8});
    scene->add(std::move(image));
  }
  director.replace(std::move(scene));
  for (auto _ : state) {
    director.frame(1 / 45.f);
    window.draw();
    glFinish();
  }
  director.reset();
}

void SpritesThroughSdl(benchmark::State& state) {
  // SDL reads these hints when video starts and when the renderer is made, so they must be set
  // before.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 960, 640, SDL_WINDOW_OPENGL);
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
  SDL_RendererInfo info;
  SDL_GetRendererInfo(renderer, &info);
  // A hint is only a wish; the label tells which driver was really taken.
  state.SetLabel(info.name);
  Pixels pixels = *Pixels::read(sheet() + ".png");
  SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, pixels.width, pixels.height);
  SDL_UpdateTexture(texture, nullptr, pixels.rgba.data(), pixels.width * 4);
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  for (auto _ : state) {
    SDL_RenderClear(renderer);
    for (int i = 0; i < kSprites; i++) {
      // Row and column repeat after 16 sprites, as the names do above: sprite 21 takes the square
      // at (16, 16), which is "sprite5".
      const SDL_Rect from{i % 4 * kSide, i / 4 % 4 * kSide, kSide, kSide}, to{int(placeOf(i).x), int(placeOf(i).y), kSide, kSide};
      SDL_RenderCopy(renderer, texture, &from, &to);
    }
    SDL_RenderPresent(renderer);
    glFinish();
  }
  SDL_DestroyTexture(texture);
  SDL_DestroyRenderer(renderer);
  SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
}  // namespace

BENCHMARK(SpritesThroughTheSceneGraph)->Unit(benchmark::kMillisecond);
BENCHMARK(SpritesThroughSdl)->Unit(benchmark::kMillisecond);

#pragma once
#include <memory>
#include <string>

#include "engine/Geometry.h"
#include "engine/Pixels.h"

class GlCanvas;
struct SDL_Window;

/// The window with all that goes in and out: fingers and typing, and the drawn scene.
class Window {
 public:
  /// Opens a window, or where it can't be seen only its picture. Throws if there is no display or no OpenGL ES 2.
  Window(const std::string& title, Size size, bool offscreen = false);
  ~Window();
  /// In pixels.
  Size size() const;

  /// Hands on what the player did since the last call; false once the window was closed.
  bool input();
  /// Draws the running scene and shows it, unless the window is minimised.
  void draw();
  /// Draws the running scene and gives its picture.
  Pixels picture();
  GlCanvas& canvas() { return *canvas_; }

 private:
  void drawScene();
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  std::unique_ptr<GlCanvas> canvas_;
};

/*
 * Keeps a plain pointer to the one field that gets typing and switches SDL's text input with it,
 * so a field must detach before it is destroyed.
 */
#include "engine/Keyboard.h"

#include <SDL.h>

#include "engine/Director.h"

namespace {
Keyboard::Field* attached = nullptr;
}

void Keyboard::attach(Field& field) {
  attached = &field;
  SDL_StartTextInput();
}

void Keyboard::detach(Field& field) {
  // When another field attached first, the late detach of the old one must not end its typing.
  if (attached != &field) return;
  attached = nullptr;
  SDL_StopTextInput();
}

void Keyboard::setCursor(Rect world) {
  static SDL_Rect last;
  SDL_Window* window = SDL_GetKeyboardFocus();
  if (!window) return;
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  const Size screen = Director::get().visibleSize();
  const float x = float(width) / screen.w, y = float(height) / screen.h;
  // SDL counts y downwards: in a world 720 high and a window of 1440, a cursor at y 100 with
  // height 20 gets (720 - 100 - 20) * 2 = 1200.
  const SDL_Rect now{int(world.x * x), int((screen.h - world.y - world.h) * y), int(world.w * x), int(world.h * y)};
  if (!SDL_RectEquals(&now, &last)) SDL_SetTextInputRect(&(last = now));
}

Keyboard::Field* Keyboard::field() { return attached; }

#include "engine/Keyboard.h"

#include <SDL.h>

namespace {
Keyboard::Field* attached = nullptr;
}

void Keyboard::attach(Field& field) {
  attached = &field;
  SDL_StartTextInput();
}

void Keyboard::detach(Field& field) {
  if (attached != &field) return;
  attached = nullptr;
  SDL_StopTextInput();
}

Keyboard::Field* Keyboard::field() { return attached; }

#pragma once
#include <cstdio>

#include "engine/Director.h"

/// How walks and tests find their way over the screens.
namespace walk {
/// The open screen of that class, wherever it is on the running scene, or nothing.
template <class T> T* shown(Node* below = Director::get().running()) {
  if (!below || !below->visible()) return nullptr;
  if (auto* screen = dynamic_cast<T*>(below)) return screen;
  for (Node* child : below->childList())
    if (auto* screen = shown<T>(child)) return screen;
  return nullptr;
}
template <class T> bool isShown() { return shown<T>() != nullptr; }

/// Taps a node of that screen as a finger would; false, and a line that says so, if it can't be touched.
template <class T> bool tap(const char* name) {
  Node* node = shown<T>() ? shown<T>()->find(name) : nullptr;
  const bool taken = node && Director::get().touches().tap(*node) == node;
  if (!taken) std::printf("%s can't be tapped\n", name);
  return taken;
}
}  // namespace walk

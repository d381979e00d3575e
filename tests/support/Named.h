#pragma once
#include <stdexcept>

#include "engine/widgets/Text.h"

/// The node of that name below another one, and below it the next. Fails the test if there is none, and says which.
template <class... More> Node& named(const Node& top, std::string_view name, More... more) {
  Node* node = top.find(name);
  if (!node) throw std::runtime_error(top.name() + " has no " + std::string(name));
  if constexpr (sizeof...(more) > 0) return named(*node, more...);
  else return *node;
}
/// The same on a screen that should be shown.
template <class... More> Node& named(const Node* top, std::string_view name, More... more) {
  if (!top) throw std::runtime_error("no screen is shown that could have a " + std::string(name));
  return named(*top, name, more...);
}

/// What a text node says; with names, the one that `named` finds by them.
inline std::string textOf(const Node& node) { return dynamic_cast<const Text&>(node).text(); }
template <class Screen, class... Names> std::string textOf(const Screen& screen, std::string_view name, Names... below) {
  return textOf(named(screen, name, below...));
}

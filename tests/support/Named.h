#pragma once
#include <stdexcept>

#include "engine/Node.h"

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

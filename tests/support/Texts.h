#pragma once
#include "engine/widgets/Text.h"

/// The visible texts of that name below a node, in the order in which they are shown.
inline std::vector<std::string> texts(Node& node, std::string_view name) {
  std::vector<std::string> found;
  for (Node* child : node.childList()) {
    if (!child->visible()) continue;
    if (auto* text = dynamic_cast<Text*>(child); text && child->name() == name) found.push_back(text->text());
    const auto below = texts(*child, name);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

#pragma once
#include <memory>
#include <string>

#include "engine/LayoutBox.h"
#include "engine/layout/Bound.h"

/// Makes nodes of layout files. Each file is read once.
namespace layouts {
/// The nodes of a layout below one that covers its parent; a layout of one nameless node is that node itself.
/// The name is that of the file below "config", or "res/NAME.csb" for the layout NAME in whatever folder.
/// Throws with file, line and reason if the file is missing or broken.
std::unique_ptr<Node> make(const std::string& name);
/// Forgets the files read so far, as after an update.
void clear();

/// Adds a layout to a node, lays it out and binds it: `auto banner = layouts::add<config::layers::banner>(*this);`
template <class Layout> Layout add(Node& parent, int z = 0) {
  Layout layout;
  Node& node = *parent.add(make(Layout::kLayout), z);
  arrange(parent);
  layout.bind(node);
  return layout;
}
}  // namespace layouts

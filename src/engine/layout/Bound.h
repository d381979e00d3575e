#pragma once
#include "engine/Node.h"

/// What the structs made from layouts bind their fields with.
namespace bound {
/// The child of that name; throws "Node:NAME is not found".
Node& child(Node& parent, const char* name);
/// Holds a node as the kind the layout says it is; throws if it is another.
template <class T> void self(Ref<T>& field, Node& node);
template <class T> void child(Ref<T>& field, Node& parent, const char* name);

/// The node as a field of that type, bound with what is in it.
template <class Field> Field as(Node& node) {
  Field field;
  if constexpr (requires { field.bind(node); }) field.bind(node);
  else self(field, node);
  return field;
}
/// A copy of a row template or of any other node of a layout, shown, and placed by its new parent.
std::unique_ptr<Node> copy(const Node& model);
/// Adds such a copy to a node: `auto card = bound::add(*cardPanel, cardcell);`
template <class Field> Field add(Node& parent, const Field& model) { return as<Field>(*parent.add(copy(*model))); }
}  // namespace bound

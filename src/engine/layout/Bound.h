#pragma once
#include "engine/Node.h"

/// What the structs made from layouts bind their fields with.
namespace bound {
/// The child of that name; throws "Node:NAME is not found".
Node& child(Node& parent, const char* name);
/// Holds a node as the kind the layout says it is; throws if it is another.
template <class T> void self(Ref<T>& field, Node& node);
template <class T> void child(Ref<T>& field, Node& parent, const char* name);
}  // namespace bound

#pragma once
#include <vector>

#include "engine/Node.h"

namespace qel {
/// The masks of open windows that close them when touched.
std::vector<Ref<Node>> closingMasks();
}  // namespace qel

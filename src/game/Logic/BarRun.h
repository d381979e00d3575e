#pragma once
#include <functional>

#include "engine/widgets/Bar.h"

namespace qel {
/// Runs a bar to a percentage; `then` is called once, at the end or when the next run takes over.
void runBar(Bar& bar, float percent, float seconds, std::function<void()> then);
}  // namespace qel

#pragma once
#include <functional>

#include "engine/Node.h"
#include "engine/Value.h"
#include "game/Tools/Hook.h"

/// Screens that common widgets lead to but don't know. Whoever builds such a screen sets its function.
namespace qel::ui::openers {
/// Shows the card of a player from the reply to "GetCommonUser".
inline Hook<void(const Value& user)> userPanel{"userPanel"};
}  // namespace qel::ui::openers

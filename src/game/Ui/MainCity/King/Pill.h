#pragma once
#include <functional>

#include "game/Tools/Table.h"

class Text;

/// The disguise pill: it gives the king a hero's face and his troops some strength for a while.
namespace qel::ui::pill {
/// The entity of the one that works now, 0 for none.
int64_t active();
/// What the answer to taking one asks first.
std::string question(const std::string& name);
/// Has a label count down to its end if it has one ahead; then the pill counts as gone without asking the server, and `ended` is
/// called. False if there is nothing to count.
bool doCounting(Text& label, std::function<void()> ended);
}  // namespace qel::ui::pill

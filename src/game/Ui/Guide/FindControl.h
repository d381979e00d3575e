#pragma once
#include <string_view>

#include "engine/Node.h"

namespace qel::ui {
/// Finds a control by names on the way down to it, "mysteryShop/btn_2_yinbi", at any depth; "topBar" is the header bar in front. Gives the
/// first shown one, in a panel the first that takes touches, or nothing.
Ref<Node> findControl(Node& below, std::string_view way);
}  // namespace qel::ui

#pragma once
#include <functional>

#include "game/Data/CHeroInfo.h"

namespace qel::ui {
/// Says of one of the player's heroes whether he stands in the troop that counts: the saved one or one being edited.
using InTroop = std::function<bool(const data::CHeroInfo& hero)>;
/// Whether all heroes that a fate asks for are there.
bool checkHeroFataActive(const std::vector<int64_t>& reqIds, const InTroop& inTroop);
}  // namespace qel::ui

#pragma once
#include <functional>

#include "game/Data/CHeroInfo.h"
#include "layouts/parts/rightPanel_group.h"

namespace qel::ui {
/// Says of one of the player's heroes whether he stands in the troop that counts: the saved one or one being edited.
using InTroop = std::function<bool(const data::CHeroInfo& hero)>;
/// Whether all heroes that a fate asks for are there.
bool checkHeroFataActive(const std::vector<int64_t>& reqIds, const InTroop& inTroop);

using FateRow = config::parts::rightPanel_group::groupListView_cell_t;
/// Shows a fate of that kind of hero: who takes part, and whether it holds for the troop.
void showFate(FateRow& row, const Row& fate, int64_t sysHeroId, const InTroop& inTroop = [](auto& hero) { return bool(hero.bInFormation); });
}  // namespace qel::ui

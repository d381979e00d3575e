#pragma once
#include <optional>

#include "layouts/parts/heroCell.h"
#include "layouts/parts/heroHead.h"

namespace data {
struct CHeroInfo;
}

namespace qel::ui {
using HeroCell = config::parts::heroCell;

/// Shows a kind of hero on a cell. Stars count from 0 as in records; without them the cell has none.
void showHero(const HeroCell& cell, int64_t sysHeroId, std::optional<int64_t> star = {}, int64_t armyEntId = 0);
/// Shows one of the player's heroes, and whether he stands in the troop.
void showHero(const HeroCell& cell, const data::CHeroInfo& hero);
/// Shows the head of a kind of hero, with the troops that he has by himself or others.
void showHead(const config::parts::heroHead& cell, int64_t sysHeroId, int64_t armyEntId = 0);
}  // namespace qel::ui

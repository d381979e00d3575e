#pragma once
#include <vector>

#include "engine/Value.h"
#include "game/Tools/Table.h"
#include "layouts/parts/awardRow.h"

namespace qel::ui {
/// One thing that an award brings.
struct Award {
  Key entId;
  int64_t count = 0, most = 0;  // `most` where chance decides how many
};
using Awards = std::vector<Award>;
constexpr int64_t kIngots = 30020023;  // the thing that stands for ingots among awards
/// What a drop pack brings, at least or "1~3", and what the server lists as [itemId, itemNum].
Awards awardsOf(int64_t dropPackId, bool upTo = false);
Awards awardsOf(const Value& itemList);
/// The same from a record's collection of such things.
template <class Items> requires requires(Items items) { items.begin()->second->itemNum; } Awards awardsOf(const Items& items) {
  Awards awards;
  for (auto& [itemId, item] : items) awards.push_back({itemId, item->itemNum});
  return awards;
}

/// How far the player is with an award, as the server counts it.
enum class AwardState { Taken = 0, NotYet = 1, Ready = 2 };

/// Fills the item cells of a row with things that came or may come, and hides those that are left over.
void showThings(const std::vector<Ref<Node>>& cells, const Awards& things, bool glow = false);
/// The same with awards that are taken in this window. Cells that wait for it may glow.
void showAwards(const std::vector<Ref<Node>>& cells, const Awards& awards, bool glow = false);

/// Fills a row of awards: what it is for, what it brings, and a mark or the button that fits its state. `goes` tells whether a
/// button leads to where an award that isn't reached can be earned.
void showAward(const config::parts::awardRow& row, const std::string& title, const Awards& awards, AwardState state, bool goes = false);
}  // namespace qel::ui

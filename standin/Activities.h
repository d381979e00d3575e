#pragma once
#include "Player.h"

/// The status of all activities, as the player was told of it: 1 or 2 where something waits. Where "quiet" was chosen, nothing
/// opens by itself.
struct Activities {
  Value status;
  KEPT(status)
  explicit Activities(Player& me);
};

/// Changes the status of an activity and tells him.
void setActivity(Player& me, const std::string& name, int64_t status);
/// Today in the game's own calendar, counted from 1970.
int64_t dayNow();
/// When activities end that run for some days.
int64_t inFourDays();
/// He has bought ingots for money: some activities count them.
void noteRecharge(Player& me, int64_t ingots);
/// What a drop pack brings, as awards list it: [itemId, itemNum].
Value awardItems(int64_t packId);
/// Gives him what such a list names.
void gainAll(Player& me, const Value& itemList);

#pragma once
#include "Player.h"

/// The status of all activities, as the player was told of it.
struct Activities : MayBeLost {
  Value status;
  explicit Activities(Player& me);
};

/// Has the status of an activity follow from what waits in it. He is told when it changes.
void activityStatus(const std::string& activity, int64_t (*status)(Player& me));
/// The status of most: whether something waits.
constexpr int64_t kRuns = 1, kWaits = 2;

/// What lights a red point in the city, by the numbers that tell it.
enum class Calls { Arena = 1, Tavern, Cards, Contest = 5, Mine, Fief };
/// Has it shine as long as something waits there.
void redPoint(Calls place, bool (*waits)(Player& me));

/// The day of a time in the game's own calendar, counted from 1970, and today.
int64_t dayOf(int64_t time);
int64_t dayNow();
/// Today's weekday there, 1 Monday to 7 Sunday.
int64_t weekday();
/// What there is by now of what the whole of today brings.
int64_t byNow(int64_t ofDay);
/// How many days he has been here, with today.
int64_t daysHere(const Player& me);

/// Activities that run for some days begin anew when they have ended, as often as he is here.
constexpr int64_t kRoundDays = 5;
inline int64_t roundOf(const Player& me) { return (daysHere(me) - 1) / kRoundDays; }
/// When the one of today ends.
int64_t roundEnd(const Player& me);

/// He has bought ingots for money.
void noteRecharge(Player& me, int64_t ingots);
/// What he has paid for and spent in one of those rounds.
int64_t ingotsPaid(Player& me, int64_t round);
int64_t ingotsSpent(Player& me, int64_t round);

/// How often a day a token lets him climb the tower again, or search for god equipment: the higher nobles several times.
int64_t tokensADay(const Player& me);

/// What a drop pack brings, as awards list it: [itemId, itemNum].
Value awardItems(int64_t packId);
/// Gives him what such a list names.
void gainAll(Player& me, const Value& itemList);

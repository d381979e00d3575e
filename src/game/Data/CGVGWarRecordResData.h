#pragma once
#include "game/Data/CData.h"

namespace data {
struct CGVGActiveNum : Record<CGVGActiveNum> {
  INTS(id, num)
};

/// What one participant achieved: siege damage, food carried, kills, activity.
struct CGVGWarRankData : Record<CGVGWarRankData> {
  INTS(userId, countryId, hp, food, win, activeSorce, extraRwd)
  TEXTS(userName)
  Keyed<CGVGActiveNum> actNums{this, "actNums", "id"};
  void init() override { forget({&actNums}); }
};

/// The outcome of a war: the best of both sides and what the sides won and lost.
struct CGVGWarRecordData : Record<CGVGWarRecordData> {
  One<CGVGWarRankData> winKillRank{this, "winKillRank"}, winGongChengRank{this, "winGongChengRank"}, winFoodRank{this, "winFoodRank"};
  One<CGVGWarRankData> failKillRank{this, "failKillRank"}, failGongChengRank{this, "failGongChengRank"}, failFoodRank{this, "failFoodRank"};
  INTS(winCountryId, winFortressNum, winKillNum, winAward, winSilver, winFood)
  INTS(failCountryId, failFortressNum, failKillNum, failAward, failSilver, failFood)
  INTS(atkDefense, defDefense, remainDefense)  // city defence: taken away, added, left
  INTS(daBenYing, continueSeconds)             // ended by breaking a main camp; length of the war
  void init() override { forget(); }
};

/// The result of a finished war for the player.
struct CGVGWarRecordResData : Record<CGVGWarRecordResData> {
  One<CGVGWarRecordData> record{this, "record"};
  One<CGVGWarRankData> my{this, "my"};
  INTS(win, isAtk)
  INTS(currJoinNum, maxAwdNum)  // awards taken today and their limit
  CGVGWarRecordResData() { announces({10374}); }
  void init() override { forget(); }
};
}  // namespace data

#pragma once
#include <vector>

#include "engine/Value.h"

/// A line-up is a table: who leads it (`userId`, `teamName`, `guildName`, `icon`, `level`, `teamPower`), its `units`, and `wall`, the
/// strength of the city wall behind them, if there is one. A unit is a hero as "GetHeroList" has him, with his `place` in the
/// formation: 1 to 9, the front row first. An enemy of the tables has `npcHeroId`, too.

/// Lets two line-ups fight by their values: the body of "GetCombatRes" without `combatId` and `combatType`. `winType` is 1 if `a` won.
/// The same seed gives the same fight. Fights in which certain things must happen: FightRecord.h.
Value fight(const Value& a, const Value& b, unsigned seed);

/// A player's troop: `user` is the `userInfo` of "GetUser", `troop` that of "GetTroop", `heroes` the list of "GetHeroList".
Value lineUp(const Value& user, const Value& troop, const Value& heroes);
/// Heroes of these kinds (0: nobody) and that level on the places of the first formation.
Value lineUp(const Value& user, const std::vector<int64_t>& kinds, int level);
/// The troop of anybody else, by his `userId` and `usrLv`: such heroes as players of that level have. What it is worth, `teamPower`, is his
/// power, wherever it is shown.
Value lineUp(const Value& person);
/// The enemy of a row of NPCDefine: of a stage, a tower floor, an instance. All in all he is as strong as the `combatPower` there.
Value npcLineUp(int64_t npcId);
/// A hero of NPCHero on his place in somebody's troop.
Value npcUnit(int64_t npcHeroId, int place);
/// A line-up with so much of its values and of its men, in percent.
Value withShare(Value side, int64_t values, int64_t men = 100);

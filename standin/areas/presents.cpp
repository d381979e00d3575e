// Presents for a king's level, floors of the tower, the growth fund, and ladders of ingots for fights and wars.
#include <algorithm>
#include <set>

#include "standin/Activities.h"
#include "standin/Deeds.h"
#include "standin/Requests.h"

namespace {
using Ids = std::set<int64_t>;
Value listOf(const Ids& ids) { return Value::list({ids.begin(), ids.end()}); }

/// What he has had. A newcomer has had nothing.
struct Presents {
  // Each set holds the numbers of what was claimed: levels, floors, counts of buyers, or ids of
  // rungs.
  Ids levels, floors, fundLevels, fundBuyers, rungs;
  // Not among the kept fields, since login empties it anyway.
  Ids told;  // ladders on which something waits
  bool fund = false;
  // All buyers of the fund, not his own purchases; it grows at midnight and when he buys.
  int64_t buyers = 120;
  KEPT(levels, floors, fundLevels, fundBuyers, rungs, fund, buyers)
  explicit Presents(Player& me) {
    if (me.hasPast()) levels = {10}, rungs = {1, 2, 3};
  }
};

/// Gives him the award of a table's row that he has reached and not had.
void claim(Ids& had, const Row& row, int64_t needs, int64_t reached) {
  // The insert stands last, so a claim that fails the earlier tests leaves no trace. At level 20 a
  // claim for 30 is refused and can be made later. The callers hand out the award only after this
  // returns.
  if (!row || needs > reached || !had.insert(needs).second) throw Refusal(1000);
}

template <class Waits> bool anyWaits(TableName table, Waits waits) {
  for (auto row : tables.requireConfig(table))
    if (waits(row)) return true;
  return false;
}

/// 1 where a level's ingots wait, 2 where those for all buyers do, 3 for both.
int64_t fundStatus(Player& me) {
  const auto& had = me.of<Presents>();
  const auto level = me.user["usrLv"].num();
  const auto waits = [](const Ids& had, int64_t needs, int64_t reached) { return needs <= reached && !had.contains(needs); };
  const bool levels = anyWaits("config/Data/main/growcashaward", [&](const Row& row) { return waits(had.fundLevels, row.num("level"), level); });
  const bool buyers = anyWaits("config/Data/main/grownumaward", [&](const Row& row) { return waits(had.fundBuyers, row.num("num"), had.buyers); });
  // Without the fund the answer is 0, whatever he has reached.
  return had.fund ? levels + 2 * buyers : 0;
}
int64_t levelStatus(Player& me) {
  const auto& had = me.of<Presents>().levels;
  return anyWaits("config/Data/main/levelaward", [&](const Row& row) { return row.num("Id") <= me.user["usrLv"].num() && !had.contains(row.num("Id")); });
}

// Turns an unknown level or number into a refusal before anything is claimed.
Row only(const std::vector<Row>& rows) {
  if (rows.empty()) throw Refusal(1000);
  return rows.front();
}

/// What counts on a ladder of ingots.
const std::map<int64_t, const char*> kLadders{{12, "GoldAttack"}, {21, "WarFood"}, {22, "WarSiege"}, {23, "WarKill"}, {31, "Fief"}};

// Every childPresendType in the table needs an entry in kLadders, or at() throws.
bool isReached(Player& me, const Row& rung) { return hasReached(me, kLadders.at(rung.num("childPresendType")), rung.num("num")); }

/// The ladders that owe him something.
Ids owing(Player& me) {
  Ids ladders;
  // Several rungs may wait on one ladder; the set names it once.
  for (auto rung : tables.requireConfig("config/Data/main/CashPresent"))
    if (!me.of<Presents>().rungs.contains(rung.num("id")) && isReached(me, rung)) ladders.insert(rung.num("childPresendType"));
  return ladders;
}

const Area presents([] {
  atMidnight([](Player& me) {
    // Looks with find, so that only kings who already have Presents are counted up.
    if (auto* had = me.find<Presents>()) had->buyers += me.world.chance(20, 60);  // others buy the fund, too
  });
  activityStatus("levelAwardStatus", levelStatus);
  activityStatus("growAwardStatus", fundStatus);
  on("GetLevelAwardView", [](Player& me, const Value&) { return Value{{"gainLevel", listOf(me.of<Presents>().levels)}}; });
  on("GainLevelAward", [](Player& me, const Value& ask) {
    const auto row = tables.takeConfig("config/Data/main/levelaward", ask["level"]);
    // The level serves as the row's id, as what must be reached and as the mark of the claim, so
    // levelStatus finds it again under Id.
    claim(me.of<Presents>().levels, row, ask["level"].num(), me.user["usrLv"].num());
    me.open(row.num("dropEntId"));
    return Value{{"level", ask["level"]}};
  });
  on("GetTowerStageAwardView", [](Player& me, const Value&) { return Value{{"gainStageId", listOf(me.of<Presents>().floors)}}; });
  on("GainTowerStageAward", [](Player& me, const Value& ask) {
    const auto row = tables.takeConfig("config/Data/main/towerstageaward", ask["stageId"]);
    claim(me.of<Presents>().floors, row, ask["stageId"].num(), me.user["towerStageId"].num());
    me.open(row.num("dropEntId"));
    return Value{{"stageId", ask["stageId"]}};
  });

  on("GetGrowAwardView", [](Player& me, const Value&) {
    const auto& had = me.of<Presents>();
    return Value{{"gainCashList", listOf(had.fundLevels)}, {"gainNumList", listOf(had.fundBuyers)}, {"sumNum", had.buyers}, {"buyTag", had.fund}};
  });
  on("BuyGrowAward", [](Player& me, const Value&) {
    auto& had = me.of<Presents>();
    // Needs a vipLv of 2 or more, and the fund can be bought only once.
    if (me.user["vipLv"].num() < 2 || had.fund) throw Refusal(1000);
    me.pay(ent::yuanbao, 1000);
    had.fund = true;
    had.buyers++;
    return Value{{"buyNum", had.buyers}};
  });
  on("GainGrowCashAward", [](Player& me, const Value& ask) {
    auto& had = me.of<Presents>();
    const auto row = only(tables.takeConfigByProperty("config/Data/main/growcashaward", "level", ask["level"]));
    // Without the fund he counts as level 0, so claim refuses each level above that.
    claim(had.fundLevels, row, ask["level"].num(), had.fund ? me.user["usrLv"].num() : 0);
    me.gain(ent::yuanbao, row.num("cash"));
    return Value{{"level", ask["level"]}};
  });
  on("GainGrowNumAward", [](Player& me, const Value& ask) {
    auto& had = me.of<Presents>();
    const auto row = only(tables.takeConfigByProperty("config/Data/main/grownumaward", "num", ask["num"]));
    // The same way, without the fund no buyers count for him.
    claim(had.fundBuyers, row, ask["num"].num(), had.fund ? had.buyers : 0);
    me.open(row.num("dropEntId"));
    return Value{{"num", ask["num"]}};
  });

  on("GetCashPresentView", [](Player& me, const Value& ask) {
    // Which ladders each page shows. Each number here must also be in kLadders.
    static const std::map<int64_t, std::vector<int64_t>> kinds{{1, {12}}, {2, {21, 22, 23}}, {3, {31}}};
    const auto kind = kinds.find(ask["presentType"].num());
    if (kind == kinds.end()) throw Refusal(1000);
    Value nums = Value::list();
    // hasrwdIds holds the rungs claimed on all the ladders, not just on this one.
    for (const auto ladder : kind->second)
      nums.push({{"presentChildType", ladder}, {"curNum", howFar(me, kLadders.at(ladder))}, {"hasrwdIds", listOf(me.of<Presents>().rungs)}});
    return Value{{"presentType", ask["presentType"]}, {"isOpen", 1}, {"nums", nums}};
  });
  on("RwdCashPresent", [](Player& me, const Value& ask) {
    const auto rung = tables.takeConfig("config/Data/main/CashPresent", ask["id"]);
    // The rung is marked as had only after it has proved to be reached, and before the ingots are
    // given.
    if (!rung || !isReached(me, rung) || !me.of<Presents>().rungs.insert(ask["id"].num()).second) throw Refusal(1000);
    me.gain(ent::yuanbao, rung.num("award"));
    return ask;
  });
  // Forgets what he was told, so that the next change reports whatever still waits.
  atLogin([](Player& me) { me.later(1000, [](Player& me) { me.of<Presents>().told.clear(); }, "present"); });
  atChange([](Player& me) {
    auto& told = me.of<Presents>().told;
    const auto ladders = owing(me);
    // Tells him only if a ladder is new: from 21 to 21 and 23 there is a message, from 21 and 23
    // back to 21 there is none. Both sets are sorted, as includes requires.
    if (!std::ranges::includes(told, ladders)) me.push("HasCashRwdMsg", {{"presentChildType", listOf(ladders)}});
    // Set even without a message, so a ladder that was cleared and fills again counts as new.
    told = ladders;
  });
});
}  // namespace

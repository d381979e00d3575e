// The ladder of the arena: the higher somebody stands, the stronger he is.
#include <cmath>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/KeptFights.h"
#include "standin/Paper.h"
#include "standin/Requests.h"

namespace {
// Plays a ladder of 6000 places for each player on his own: his rank is kept in Arena, while
// whoever stands elsewhere is made by holderOf from the number of the place. A userId is kFirstId
// plus the place, so fightWith can turn it back into a rank. The opponents come from draw;
// fightWith and defend hold the fight, move the rank and file the result through report. In the
// evening settle copies the rank to `oldRank`, which GainArenaAward pays for.
constexpr int64_t kLast = 6000, kFirstId = 700000;
enum : int64_t { kWon = 1, kLost, kDefended, kLostDefence };  // `winType` of a report

struct Arena {
  int64_t rank = kLast, oldRank = kLast, best = kLast;
  int64_t freeNum = 0, feeNum = 0;
  bool rewarded = true;
  int64_t settles = 0;
  Value opponents;
  Rows reports{"reportId"};
  explicit Arena(const Player& me) {
    if (me.hasPast()) rank = 125, oldRank = 130, best = 120, freeNum = 8, rewarded = false;
    // `settles` is still 0 here, so this only sets the next evening and leaves the ranks and
    // `rewarded` as they are. A player without a past thus has no award before his first evening.
    settle();
  }
  KEPT(rank, oldRank, best, freeNum, feeNum, rewarded, settles, opponents, reports)
  void renew() { freeNum = feeNum = 0; }
  /// At nine in the evening of China the ranks count for the next award.
  void settle() {
    constexpr int64_t kHour = 3600000, kDay = 24 * kHour, kNine = 13 * kHour;
    if (settles) oldRank = rank, rewarded = false;
    // The next 13:00 UTC that lies strictly ahead: at 12:00 the sum is 23 hours, no whole day, and
    // gives 13:00 today; at 13:00 it is 24 hours and gives 13:00 tomorrow.
    settles = (deviceTime() + kDay - kNine) / kDay * kDay + kNine;
  }
};

/// Who stands on a place: of level 80 on the first, of level 8 on the last that counts. He is of the country and guild of somebody known.
Value holderOf(World& world, int64_t rank) {
  constexpr int64_t kKnown = 42;
  // The level falls with the logarithm of the rank: place 100 gives 72 * 4.605 / 8.700 = 38.1, cut
  // to 38, and so level 42.
  const auto level = 80 - int64_t(72 * std::log(double(rank)) / std::log(double(kLast)));
  const Value& comrade = world.of<Crowd>().people.get(2001 + rank % kKnown);
  Value holder{{"userId", kFirstId + rank},
               {"userName", playerName(rank)},
               {"icon", playerIcon(rank)},
               {"countryId", comrade["countryId"]},
               {"usrLv", std::max<int64_t>(5, level)}};
  if (comrade.has("guildName")) holder.set("guildName", comrade["guildName"]);
  return holder;
}

/// Five by chance of those who stand not too far above him, the nearest first; where there are fewer, those right below, too.
void draw(Player& me) {
  constexpr size_t kDrawn = 5;
  constexpr int64_t kFew = 10;
  auto& arena = me.of<Arena>();
  // From rank 125 he may meet those up to 31 places above. From rank 3 there are only 2, so the
  // loop must stop at two steps, and 4, 5 and 6 fill the row.
  const int64_t above = std::min(arena.rank - 1, std::max(kFew, arena.rank / 4));
  std::set<int64_t> steps;
  while (steps.size() < std::min(kDrawn, size_t(above))) steps.insert(me.world.chance(1, above));
  std::vector<int64_t> ranks;
  for (const int64_t step : steps) ranks.push_back(arena.rank - step);
  for (int64_t below = arena.rank + 1; ranks.size() < kDrawn; ++below) ranks.push_back(below);
  arena.opponents = Value::list();
  for (const int64_t rank : ranks) {
    Value holder = holderOf(me.world, rank), kinds;
    const Value troop = lineUp(holder);
    for (auto& hero : troop["units"].items()) kinds.push(hero["sysHeroId"]);
    holder.remove("usrLv");
    holder.set("rankId", rank), holder.set("powerNum", troop["teamPower"]), holder.set("troop", {{"heroIds", kinds}});
    arena.opponents.push(holder);
  }
}

/// Has a fight for a place among his reports.
void report(Player& me, const Value& who, int64_t power, const std::string& combatId, int64_t winType, int64_t oldRank) {
  auto& arena = me.of<Arena>();
  // `newRankId` is read from the arena, so the caller must move the rank first and hand over the
  // old one.
  Value report{
      {"combatId", combatId}, {"winType", winType}, {"oldRankId", oldRank}, {"newRankId", arena.rank}, {"powerNum", power}, {"combatTime", deviceTime()}};
  for (auto name : {"userId", "userName", "icon", "countryId"}) report.set(name, who[name]);
  arena.reports.add(report);
}

/// Somebody from below tries for his place, and gives him his own for it.
void defend(Player& me) {
  auto& arena = me.of<Arena>();
  const Value mine = troopOf(me);
  // From rank 125 the challenger comes from 126 to 131. On the last place the range is empty, but
  // chance still gives 1, and the check for kLast then stops at 6001.
  const int64_t old = arena.rank, place = old + me.world.chance(1, std::min(kLast - old, std::max<int64_t>(3, old / 20)));
  if (place > kLast || !mine["units"].size()) return;
  const Value who = holderOf(me.world, place), theirs = lineUp(who), record = fight(theirs, mine, unsigned(me.world.chance(0, 1'000'000)));
  // The challenger is the first side of this fight, so a `winType` of 1 means that the player
  // lost.
  const bool lost = record["winType"].num() == 1;
  if (lost) arena.rank = place, draw(me);
  report(me, who, theirs["teamPower"].num(), keepReported(me.world, record, 90), lost ? kLostDefence : kDefended, old);
}

std::string fightWith(Player& me, int64_t userId) {
  auto& arena = me.of<Arena>();
  if (userId <= kFirstId || userId > kFirstId + kLast) throw Refusal(1000);
  const auto place = userId - kFirstId, old = arena.rank;
  const Value who = holderOf(me.world, place), theirs = lineUp(who);
  const auto [record, won] = fightNpc(me, theirs);
  const auto id = keepReported(me.world, record, 90);
  // A win over somebody further down must not cost him his own place.
  if (won) arena.rank = std::min(arena.rank, place);
  report(me, who, theirs["teamPower"].num(), id, won ? kWon : kLost, old);
  if (arena.rank < arena.best) {
    // From a best of 120 to rank 100 it is 1 + 20 * 20 / 120 = 4; from 6000 to 1 it is 20. The sum
    // and the message need the old best, so it is overwritten only afterwards.
    const auto ingots = 1 + 20 * (arena.best - arena.rank) / arena.best;  // a few, however far it is from the last to the first
    const Value best{{"oldBestRank", arena.best}, {"newBestRank", arena.rank}, {"addCash", ingots}};
    me.gain(ent::yuanbao, ingots);
    arena.best = arena.rank;
    me.later(1500, [best](Player& me) { me.push("ArenaPersonalBest", best); });
  }
  if (won && arena.rank == 1 && old > 1) me.of<Paper>().tell(Paper::Champion, {{"username", me.user["userName"]}});
  if (won) draw(me);
  return id;
}

const Area arena([] {
  atMidnight(&Arena::renew);
  // Without an Arena the answer is the one its constructor would give: an award waits only for a
  // player with a past.
  redPoint(Calls::Arena, [](Player& me) { return me.find<Arena>() ? !me.find<Arena>()->rewarded : me.hasPast(); });
  atTime([](Player& me) { return me.find<Arena>() ? me.find<Arena>()->settles : 0; }, [](Player& me) {
    // Settling comes first, so a place lost to the challenger does not lessen this evening's
    // award.
    me.of<Arena>().settle();
    defend(me);
  });
  on("GetArenaView", [](Player& me, const Value& ask) {
    auto& arena = me.of<Arena>();
    if (ask["refresh"].truthy() || !arena.opponents.size()) draw(me);
    return Value{{"freeNum", arena.freeNum}, {"feeNum", arena.feeNum},     {"award", arena.rewarded ? 1 : 0},
                 {"myRankId", arena.rank},   {"oldRankId", arena.oldRank}, {"enemy", arena.opponents}};
  });
  on("GainArenaAward", [](Player& me, const Value&) {
    auto& arena = me.of<Arena>();
    if (std::exchange(arena.rewarded, true)) throw Refusal("今日奖励已领取!");
    for (Row band : tables.requireConfig("config/Data/ArenaAward"))
      if (band.num("minRankId") <= arena.oldRank && arena.oldRank <= band.num("maxRankId")) me.open(band.num("itemId1"));
  });
  on("ArenaCombat", [](Player& me, const Value& ask) {
    auto& arena = me.of<Arena>();
    requireTroop(me);
    if (arena.freeNum < tables.getSysParaValue("ARENA_MAX_TIMES").num()) {
      ++arena.freeNum;
    } else {
      // The price goes by the number of paid fights today, so the length of the list is also their
      // limit.
      const auto prices = tables.takeConfig("config/Data/main/SysPara", "ARENA_CASH").ids("paraValue");
      if (arena.feeNum >= int64_t(prices.size())) throw Refusal("今日挑战次数已用完！");
      me.pay(ent::yuanbao, prices[size_t(arena.feeNum++)]);
    }
    return Value{{"CombatId", fightWith(me, ask["targetUserId"].num())}};
  });
  on("GetCombatReport", [](Player& me, const Value&) {
    auto& reports = me.of<Arena>().reports;
    for (const Value all = reports.list(); auto& report : all.items())
      if (!isKept(me.world, report["combatId"])) reports.remove(report["reportId"]);
    return Value{{"report", reports.list()}};
  });
  on("ArenaRevenge", [](Player& me, const Value& ask) { return Value{{"CombatId", fightWith(me, ask["targetUserId"].num())}}; });
});
}  // namespace

int64_t bestRankOf(Player& me) { return me.of<Arena>().best; }

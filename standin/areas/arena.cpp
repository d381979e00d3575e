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
constexpr int64_t kLast = 6000, kFirstId = 700000;

struct Arena {
  int64_t rank = kLast, oldRank = kLast, best = kLast;
  int64_t freeNum = 0, feeNum = 0;
  bool rewarded = true;
  int64_t drawn = 0, settles = 0;
  Value opponents;
  Rows reports{"reportId"};
  explicit Arena(const Player& me) {
    if (me.hasPast()) rank = 125, oldRank = 130, best = 120, freeNum = 8, rewarded = false;
    settle();
  }
  KEPT(rank, oldRank, best, freeNum, feeNum, rewarded, drawn, settles, opponents, reports)
  void renew() { freeNum = feeNum = 0; }
  /// At nine in the evening of China the ranks count for the next award.
  void settle() {
    constexpr int64_t kHour = 3600000, kDay = 24 * kHour, kNine = 13 * kHour;
    if (settles) oldRank = rank, rewarded = false;
    settles = (deviceTime() + kDay - kNine) / kDay * kDay + kNine;
  }
};

/// Who stands on a place: of level 80 on the first, of level 8 on the last that counts.
Value holderOf(int64_t rank) {
  const auto level = 80 - int64_t(72 * std::log(double(rank)) / std::log(double(kLast)));
  return {{"userId", kFirstId + rank},
          {"userName", playerName(rank)},
          {"icon", playerIcon(rank)},
          {"countryId", rank % 3 + 1},
          {"usrLv", std::max<int64_t>(5, level)}};
}

/// Five players who stand higher, others when they are drawn again; for the first those right below.
void draw(Arena& arena) {
  arena.opponents = Value::list();
  const auto step = std::max<int64_t>(1, arena.rank / 20);
  for (int64_t i = 1; i <= 5; ++i) {
    const auto rank = arena.rank == 1 ? 1 + i : arena.rank - i * step + arena.drawn % step;
    if (rank < 1 || rank == arena.rank) continue;
    Value holder = holderOf(rank), kinds;
    const Value troop = lineUp(holder);
    for (auto& hero : troop["units"].items()) kinds.push(hero["sysHeroId"]);
    holder.remove("usrLv");
    holder.set("rankId", rank), holder.set("powerNum", troop["teamPower"]), holder.set("troop", {{"heroIds", kinds}});
    arena.opponents.push(holder);
  }
  ++arena.drawn;
}

std::string fightWith(Player& me, int64_t userId) {
  auto& arena = me.of<Arena>();
  if (userId <= kFirstId || userId > kFirstId + kLast) throw Refusal(1000);
  const auto place = userId - kFirstId, old = arena.rank;
  const Value who = holderOf(place), theirs = lineUp(who);
  const auto [record, won] = fightNpc(me, theirs);
  const auto id = keepReported(me.world, record, 90);
  if (won) arena.rank = std::min(arena.rank, place);
  Value report{{"combatId", id},          {"winType", won ? 1 : 2},          {"oldRankId", old},
               {"newRankId", arena.rank}, {"powerNum", theirs["teamPower"]}, {"combatTime", deviceTime()}};
  for (auto name : {"userId", "userName", "icon", "countryId"}) report.set(name, who[name]);
  arena.reports.add(report);
  if (arena.rank < arena.best) {
    const auto ingots = 1 + 20 * (arena.best - arena.rank) / arena.best;  // a few, however far it is from the last to the first
    const Value best{{"oldBestRank", arena.best}, {"newBestRank", arena.rank}, {"addCash", ingots}};
    me.gain(ent::yuanbao, ingots);
    arena.best = arena.rank;
    me.later(1500, [best](Player& me) { me.push("ArenaPersonalBest", best); });
  }
  if (won && arena.rank == 1 && old > 1) me.of<Paper>().tell(Paper::Champion, {{"username", me.user["userName"]}});
  if (won) draw(arena);
  return id;
}

const Area arena([] {
  atMidnight(&Arena::renew);
  redPoint(Calls::Arena, [](Player& me) { return me.find<Arena>() ? !me.find<Arena>()->rewarded : me.hasPast(); });
  atTime([](Player& me) { return me.find<Arena>() ? me.find<Arena>()->settles : 0; }, [](Player& me) { me.of<Arena>().settle(); });
  on("GetArenaView", [](Player& me, const Value& ask) {
    auto& arena = me.of<Arena>();
    if (ask["refresh"].truthy() || !arena.opponents.size()) draw(arena);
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
      const auto prices = tables.takeConfig("config/Data/main/SysPara", "ARENA_CASH").ids("paraValue");
      if (arena.feeNum >= int64_t(prices.size())) throw Refusal("今日挑战次数已用完！");
      me.pay(ent::yuanbao, prices[size_t(arena.feeNum++)]);
    }
    return Value{{"CombatId", fightWith(me, ask["targetUserId"].num())}};
  });
  on("GetCombatReport", [](Player& me, const Value&) { return Value{{"report", me.of<Arena>().reports.list()}}; });
  on("ArenaRevenge", [](Player& me, const Value& ask) { return Value{{"CombatId", fightWith(me, ask["targetUserId"].num())}}; });
});
}  // namespace

int64_t bestRankOf(Player& me) { return me.of<Arena>().best; }

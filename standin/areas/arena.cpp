// The ladder of the arena. Whom one challenges decides which fight comes.
#include "engine/Clock.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"
#include "standin/StagedFights.h"

namespace {
constexpr int64_t kFree = 10, kFirstId = 5000;

struct Arena {
  int64_t rank = 125, oldRank = 130, best = 120;
  int64_t freeNum = 8, feeNum = 0;
  bool rewarded = false;
  int64_t drawn = 0;
  Value opponents;
  Rows reports{"reportId"};
  KEPT(rank, oldRank, best, freeNum, feeNum, rewarded, drawn, opponents, reports)
};

struct Opponent {
  const char* name;
  std::vector<int64_t> kinds;
  int level;
};
const Opponent kOpponents[] = {
    {"夏侯元让", {80003004, 80003001, 80003008, 80003009, 80002004}, 30}, {"孙仲谋", {80004007, 80004014, 80004006, 80004004, 80005001}, 90},
    {"袁本初", {80003003, 80003004, 80003007, 80002004, 80003009}, 50},   {"公孙伯珪", {80003001, 80002001, 80002003, 80003008, 80001004}, 40},
    {"马孟起", {80004012, 80003006, 80004008, 80003009, 80004015}, 45},   {"刘景升", {80002002, 80003005, 80001001, 80002004, 80003009}, 25},
    {"张伯岐", {80001002, 80001003, 80002003, 80001004, 80001001}, 35},   {"董仲颖", {80002001, 80004009, 80003008, 80003009, 80002002}, 48},
};

/// Five players who stand higher; the next five when they are drawn again.
void draw(Arena& arena) {
  arena.opponents = Value::list();
  for (int64_t i = 0; i < 5; ++i) {
    const auto number = arena.drawn++ % int64_t(std::size(kOpponents));
    const auto& who = kOpponents[number];
    arena.opponents.push({{"userId", kFirstId + number}, {"userName", who.name}, {"rankId", std::max<int64_t>(1, arena.rank - 7 * (i + 1))},
                          {"countryId", number % 5 + 1}, {"icon", std::to_string(number + 1)}, {"powerNum", who.level * 900},
                          {"troop", {{"heroIds", Value::list({who.kinds.begin(), who.kinds.end()})}}}});
  }
}

std::string fightWith(Player& me, int64_t userId) {
  auto& arena = me.of<Arena>();
  const auto number = size_t(userId - kFirstId);
  if (number >= std::size(kOpponents)) throw Refusal(1000);
  const auto& who = kOpponents[number];
  const Value mine = troopOf(me), theirs = lineUp({{"userId", userId}, {"userName", who.name}}, who.kinds, who.level);
  const bool whole = mine["units"].size() == 5 && me.troop["formationId"].num() == 11301001;  // what is staged needs its places
  const Value record = whole && number == 1 ? lostFight(mine, theirs) : whole && number == 2 ? skillsFight(mine, theirs)
                                                                      : fight(mine, theirs, unsigned(me.world.chance(0, 1'000'000)));
  const bool won = record["winType"].num() == 1;
  const auto id = keepFight(me.world, record, 90);

  const Value* enemy = nullptr;
  for (auto& other : arena.opponents.items())
    if (other["userId"].num() == userId) enemy = &other;
  const auto old = arena.rank;
  if (won && enemy) arena.rank = std::min(arena.rank, (*enemy)["rankId"].num());
  arena.reports.add({{"combatId", id}, {"winType", won ? 1 : 2}, {"oldRankId", old}, {"newRankId", arena.rank}, {"userId", userId}, {"userName", who.name},
                     {"icon", std::to_string(number + 1)}, {"powerNum", who.level * 900}, {"countryId", int64_t(number) % 5 + 1}, {"combatTime", deviceTime()}});
  if (arena.rank < arena.best) {
    const Value best{{"oldBestRank", arena.best}, {"newBestRank", arena.rank}, {"addCash", arena.best - arena.rank}};
    me.gain(ent::yuanbao, arena.best - arena.rank);
    arena.best = arena.rank;
    me.later(1500, [best](Player& me) { me.push("ArenaPersonalBest", best); });
  }
  if (won) draw(arena);
  return id;
}

const Area arena([] {
  on("GetArenaView", [](Player& me, const Value& ask) {
    auto& arena = me.of<Arena>();
    if (ask["refresh"].truthy() || arena.opponents.isNothing()) draw(arena);
    return Value{{"freeNum", arena.freeNum}, {"feeNum", arena.feeNum}, {"award", arena.rewarded ? 1 : 0}, {"myRankId", arena.rank},
                 {"oldRankId", arena.oldRank}, {"enemy", arena.opponents}};
  });
  on("GainArenaAward", [](Player& me, const Value&) {
    auto& arena = me.of<Arena>();
    if (std::exchange(arena.rewarded, true)) throw Refusal("今日奖励已领取!");
    for (Row band : tables.requireConfig("config/Data/ArenaAward"))
      if (band.num("minRankId") <= arena.oldRank && arena.oldRank <= band.num("maxRankId")) me.open(band.num("itemId1"));
  });
  on("ArenaCombat", [](Player& me, const Value& ask) {
    auto& arena = me.of<Arena>();
    if (arena.freeNum < kFree) {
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

// The gold mine beside its map: reports, calls, contest and rankings.
#include "standin/GoldNews.h"

#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/DecidedFight.h"
#include "standin/GoldField.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kSecond = 1000, kMinute = 60000, kGoldMineFight = 98, kFoe = 80021;

Value other(Player& me, int64_t n) { return me.world.of<Crowd>().people.get(2001 + n % 120); }

/// The same as one of the player's guild.
Value mate(Player& me, int64_t n) {
  Value one = other(me, n);
  one.set("guildId", me.user["guildId"]);
  one.set("guildName", me.user["guildName"]);
  return one;
}

/// What a battle that is over brought: a record to watch, or gold and experience.
void end(Player& me, Value& report, bool replay, bool won) {
  if (replay) {
    report.set("combatId", keepFight(me.world, decidedFight(me, kFoe, won), kGoldMineFight));
    report.set("combatExpireTime", deviceTime() + 30 * kMinute);
    return;
  }
  report.set("goldNum", 350);
  report.set("usrExp", 24);
  report.set("heroExp", 120);
}

/// The large area that the player's country shares, or the next one.
int64_t areaOf(const Player& me, bool next) { return (me.user["countryId"].num() == 3) != next ? 3 : 2; }

/// Guild mates fight in the player's own area, and dig in the next one.
Value call(Player& me, int64_t kind, int64_t n) {
  const char* words[] = {"[^%s]发现[%3级山贼]，速来讨伐！", "[^%s]的据点正遭到围攻，请各位盟友前来协防！", "[^%s]占据了[@5级金矿]，盟友快来一起采集！"};
  const int64_t area = areaOf(me, kind == 3);
  const Value who = other(me, GoldField::whoIsIn(area, n));
  std::string text = words[kind - 1];
  text.replace(text.find("%s"), 2, who["userName"].text());
  return {{"inviteType", kind}, {"id", area}, {"targetId", who["userId"]}, {"context", text},
          {"invoter", Value{{"userId", who["userId"]}, {"name", who["userName"]}, {"power", who["power"]}, {"icon", who["icon"]}}}};
}

/// The daily ranking: 45 players, the asker at place 37.
constexpr int64_t kRanked = 45, kMyRank = 37;
Value::List ranking(Player& me, int64_t country) {
  Value::List rows;
  for (int64_t rank = 1; rank <= kRanked; rank++) {
    const Value who = rank == kMyRank ? personOf(me) : other(me, rank);
    if (country && who["countryId"].num() != country) continue;
    Value row{{"rankId", rank}, {"goldNum", 65000 - rank * 1234}, {"guildName", who["guildName"].text()}};
    for (auto field : {"countryId", "userName", "vipLv", "icon", "power"}) row.set(field, who[field]);
    rows.push_back(row);
  }
  return rows;
}

Value rankingPage(const Value::List& rows, int64_t number, int64_t rank) {
  Value reply{{"curPageNo", number}, {"maxNum", rows.size()}, {"myRankId", rank}};
  if (const Value found = page(Value::list(rows), number); found.size()) reply.set("rankList", found);
  return reply;
}

Value country(Player& me, int64_t id, int64_t gold) {
  Value ranks = Value::list();
  for (int64_t type = 1; type <= 3; type++) ranks.push(Value{{"type", type}, {"userName", type == 2 && id == me.user["countryId"].num() ? me.user["userName"] : other(me, id * 3 + type)["userName"]}, {"num", type == 3 ? 12300 : 30 - type * id}});
  return {{"countryId", id}, {"totalGoldNum", gold}, {"atkNum", 210 + id * 17}, {"atkWinNum", 120 + id * 5}, {"destroyNum", 30 - id}, {"moveCityNum", 64 + id}, {"assistNum", 40 + id * 3}, {"ranks", ranks}};
}

std::pair<int64_t, int64_t> countriesOf(int64_t area) {
  const Row row = tables.takeConfig("config/Data/main/OreArea", area);
  return row ? std::pair(row.num("countryId1"), row.num("countryId2")) : std::pair<int64_t, int64_t>(1, 2);
}

const Area goldnews([] {
  for (auto reports : {&GoldNews::mine, &GoldNews::guild})
    atTime(reports, "endTime", [](Player& me, Value& report) { end(me, report, report["id"].num() % 2, report["atk"]["userId"] == me.user["userId"]); });
  const auto reports = [](Rows& rows) { return rows.size() ? Value{{"reports", rows.list()}} : Value::table(); };
  on("GetMyCombatReport", [=](Player& me, const Value&) { return reports(me.of<GoldNews>().mine); });
  on("GetGuildCombatReport", [=](Player& me, const Value&) {
    auto& news = me.of<GoldNews>();
    if (!news.guild.size() && me.user["guildId"].num()) news.addPast(me, false);
    return reports(news.guild);
  });
  on("GetCombatReportById", [](Player& me, const Value& ask) {
    auto& news = me.of<GoldNews>();
    Value found = Value::list();
    for (auto& id : ask["ids"].items()) {
      const Value& report = news.mine.get(id.num());
      found.push(!report.isNothing() ? report : !news.guild.get(id.num()).isNothing() ? news.guild.get(id.num()) : Value{{"id", id}, {"del", 1}});
    }
    return Value{{"report", found}};
  });
  on("GoldInvoteGuild", [](Player& me, const Value& ask) {
    if (!me.user["guildId"].num()) throw Refusal("您还没有加入公会！");
    Value mine = call(me, std::clamp<int64_t>(ask["inviteType"].num(), 1, 3), 0);
    mine.set("id", ask["goldMineId"]);
    mine.set("targetId", ask.has("targetId") ? ask["targetId"] : me.user["userId"]);
    mine.set("invoter", Value{{"userId", me.user["userId"]}, {"name", me.user["userName"]}, {"power", personOf(me)["power"]}, {"icon", me.user["icon"]}});
    me.of<GoldNews>().calls.push_back(mine);
  });
  on("GetGoldInvotes", [](Player& me, const Value& ask) {
    Value found = Value::list();
    for (auto& call : me.of<GoldNews>().calls)
      for (auto& type : ask["inviteTypes"].items())
        if (call["inviteType"] == type) found.push(call);
    return found.size() ? Value{{"invotes", found}} : Value::table();
  });

  on("GetGoldShop", [](Player& me, const Value&) {
    auto& news = me.of<GoldNews>();
    Value items = Value::list();
    for (auto& [id, task] : news.tasks) items.push(Value{{"id", id}, {"curNum", task["curNum"]}, {"rwd", task["rwd"]}});
    Value body{{"items", items}, {"goldNum", news.tasks.get(1)["curNum"]}};
    if (news.contest == 0) body.set("endTime", news.endTime);
    return body;
  });
  on("GainGoldItem", [](Player& me, const Value& ask) {
    Value& task = me.of<GoldNews>().tasks[ask["id"]];
    const Row row = tables.takeConfig("config/Data/main/GoldItemShop", ask["id"].num());
    if (task["rwd"].truthy() || task["curNum"].num() < row.num("num1")) throw Refusal(1000);
    task.set("rwd", 1);
    if (ask.has("entId")) me.gain(ask["entId"]);
    else me.open(row.num("itemId"));
  });
  on("GetGoldRank", [](Player& me, const Value& ask) { return rankingPage(ranking(me, ask["countryId"].num()), ask["pageNo"].num(), kMyRank); });
  on("SearchGoldRank", [](Player& me, const Value& ask) {
    const auto rows = ranking(me, ask["countryId"].num());
    const auto found = std::find_if(rows.begin(), rows.end(), [&](const Value& row) { return row["userName"] == ask["name"]; });
    if (found == rows.end()) return Value::table();
    return Value{{"res", rankingPage(rows, (found - rows.begin()) / 10 + 1, (*found)["rankId"].num())}};
  });
  on("GetGoldActView", [](Player& me, const Value& ask) {
    auto& news = me.of<GoldNews>();
    const auto [first, second] = countriesOf(ask["goldMineId"].num());
    return Value{{"endTime", news.endTime}, {"goldCountry1", country(me, first, news.gold[0])}, {"goldCountry2", country(me, second, news.gold[1])},
                 {"myGold", Value{{"atkNum", 12}, {"atkWinNum", 7}, {"destroyNum", 1}, {"assistNum", 3}, {"totalGoldNum", 23456}}}};
  });
  on("GetGoldActRank", [](Player& me, const Value& ask) {
    Value rows = Value::list();
    for (int64_t rank = 1; rank <= 25; rank++)
      rows.push(Value{{"rankId", rank}, {"userName", rank == 14 ? me.user["userName"] : other(me, rank * ask["type"].num())["userName"]}, {"num", 300 - rank * 7}, {"award", 1800 - rank * 60}});
    return Value{{"rankds", rows}};
  });
});
}  // namespace

GoldNews::GoldNews(Player& me) {
  for (const Row row : tables.requireConfig("config/Data/main/GoldItemShop")) {
    constexpr int64_t kDone[] = {0, 650, 1, 4};
    const int64_t kind = row.num("itemShopType");
    tasks.add({{"id", row.num("id")}, {"kind", kind}, {"curNum", kind < 4 ? kDone[kind] : 0}, {"rwd", 0}});
  }
  addPast(me, true);
  for (int64_t i = 0; i < 7; i++) calls.push_back(call(me, 1 + i % 3, i * 4));
}

void GoldNews::addPast(Player& me, bool his) {
  for (int64_t i = 0; i < 13; i++) {
    const bool attacked = i % 3 != 1, win = i % 2;
    const int64_t area = areaOf(me, i % 4 == 3);
    Value enemy = other(me, GoldField::whoIsIn(area, i * 2));
    for (int64_t n = i * 2 + 1; !his && enemy["guildId"] == me.user["guildId"]; n++) enemy = other(me, GoldField::whoIsIn(area, n));
    const Value foe = side(enemy, 1 + i % 3), we = side(his ? personOf(me) : mate(me, i * 7), 1 + i % 3);
    Value report{{"id", 100 + i * 2 + his}, {"goldMineId", area}, {"startTime", deviceTime() - (14 - i) * 11 * kMinute}, {"win", win}, {"atk", attacked ? we : foe}, {"def", attacked ? foe : we}};
    end(me, report, i % 4 == 0, win == attacked);
    if (i == 8) report.set("killNum", 5);
    (his ? mine : guild).add(report);
  }
}

Value GoldNews::side(const Value& person, int64_t armyType) {
  Value side{{"armyType", armyType}};
  for (auto name : {"userId", "userName", "icon", "countryId", "power"}) side.set(name, person[name]);
  if (person["guildId"].num()) side.set("guildId", person["guildId"]), side.set("guildName", person["guildName"]);
  return side;
}

Value& GoldNews::add(Player& me, Value report) {
  const bool his = report["atk"]["userId"] == me.user["userId"] || report["def"]["userId"] == me.user["userId"];
  report.set("id", 200 + mine.size() + guild.size());
  Value& added = (his ? mine : guild).add(report);
  me.push("CReportMsg", {{"userId", his ? me.user["userId"] : report["atk"]["userId"]}, {"id", Value::list({report["id"]})}});
  return added;
}

void GoldNews::battle(Player& me, const Value& atk, const Value& def) {
  constexpr int64_t kTime = 30 * kSecond;
  add(me, {{"goldMineId", goldMineId}, {"startTime", deviceTime()}, {"endTime", deviceTime() + kTime}, {"win", true}, {"atk", atk}, {"def", def}});
}

void GoldNews::count(Player& me, int64_t kind, int64_t by) {
  Value ids = Value::list();
  int64_t num = 0;
  for (auto& [id, task] : tasks) {
    if (task["kind"].num() != kind) continue;
    const int64_t target = tables.takeConfig("config/Data/main/GoldItemShop", id).num("num1");
    const bool before = task["curNum"].num() >= target;
    num = raise(task, "curNum", by);
    if (!before && num >= target) ids.push(id);
  }
  if (ids.size() && goldMineId) me.push("GoldShopFinishMsg", {{"ids", ids}, {"num", num}});
}

void GoldNews::enter(Player& me, int64_t area) {
  constexpr int64_t kBegin = 15 * kSecond, kLasts = 3 * kMinute;
  goldMineId = area;
  if (contest >= 0 || endTime) return;
  endTime = deviceTime() + kBegin + kLasts;
  me.later(kBegin, [](Player& me) {
    auto& news = me.of<GoldNews>();
    news.contest = 0;
    if (news.goldMineId) me.push("NotifyEvent", {{"notifyType", "GoldActStart"}});
    news.contestStep(me);
  }, "gold contest");
  me.later(45 * kSecond, [](Player& me) {
    auto& news = me.of<GoldNews>();
    if (me.user["guildId"].num()) news.battle(me, side(mate(me, 14)), side(other(me, 15), 2));
    news.calls.push_back(call(me, 3, 21));
    if (news.goldMineId) me.push("InvoteMsg", {{"inviteType", 3}});
  }, "gold call");
}

/// Both countries dig on, and the player with them.
void GoldNews::contestStep(Player& me) {
  if (deviceTime() >= endTime) {
    contest = 1;
    if (goldMineId) me.push("NotifyEvent", {{"notifyType", "GoldActEnd"}});
    return;
  }
  gold[0] += me.world.chance(300, 1500), gold[1] += me.world.chance(300, 1500);
  count(me, 1, 40);
  const auto [first, second] = countriesOf(goldMineId);
  if (goldMineId) me.push("GoldWinStateMsg", {{"countryId1", first}, {"gold1", gold[0]}, {"countryId2", second}, {"gold2", gold[1]}});
  me.later(5 * kSecond, [](Player& me) { me.of<GoldNews>().contestStep(me); }, "gold contest");
}
